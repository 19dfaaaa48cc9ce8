#pragma once

#include <cstdint>
#include <map>
#include <stdexcept>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "platform/runtime/Object.h"

namespace runtime {

using Bytes = std::vector<uint8_t>;

/// What every checked accessor of Value throws on a wrong shape.
class ValueError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

/// The one free-form value: JSON documents, tween data, protocol answers. Copies are cheap, since
/// bytes, lists and maps are shared and never change once a Value holds them: to change one, copy
/// the plain container out, change it, and make a new Value of it.
class Value {
 public:
  using List = std::vector<Value>;
  using Map = std::map<std::string, Value, std::less<>>;
  using IntMap = std::map<int32_t, Value>;

  Value() = default;
  Value(std::nullptr_t) {}
  Value(bool truth) : data_(truth) {}
  Value(int32_t number) : data_(number) {}
  Value(uint32_t number) : data_(static_cast<double>(number)) {}
  Value(double number) : data_(number) {}
  Value(const char* text) : data_(std::string(text)) {}
  Value(std::string_view text) : data_(std::string(text)) {}
  Value(std::string text) : data_(std::move(text)) {}
  Value(Bytes bytes) : data_(std::make_shared<const Bytes>(std::move(bytes))) {}
  Value(Ptr<const Bytes> bytes);
  Value(List list) : data_(std::make_shared<const List>(std::move(list))) {}
  Value(Map map) : data_(std::make_shared<const Map>(std::move(map))) {}
  Value(IntMap map) : data_(std::make_shared<const IntMap>(std::move(map))) {}
  template <class T, class = std::enable_if_t<std::is_base_of_v<Object, T>>>
  Value(Ptr<T> object) {
    if (object) data_ = Ptr<Object>(std::move(object));
  }

  bool isNull() const { return data_.index() == 0; }
  bool isBool() const { return std::holds_alternative<bool>(data_); }
  bool isInt() const { return std::holds_alternative<int32_t>(data_); }
  bool isNumber() const { return isInt() || std::holds_alternative<double>(data_); }
  bool isText() const { return std::holds_alternative<std::string>(data_); }
  bool isBytes() const { return std::holds_alternative<Ptr<const Bytes>>(data_); }
  bool isList() const { return std::holds_alternative<Ptr<const List>>(data_); }
  bool isMap() const { return std::holds_alternative<Ptr<const Map>>(data_); }
  bool isIntMap() const { return std::holds_alternative<Ptr<const IntMap>>(data_); }
  bool isObject() const { return std::holds_alternative<Ptr<Object>>(data_); }

  /// The checked accessors: each throws ValueError when the value is of another kind.
  bool asBool() const;
  int32_t asInt() const;    ///< also a number without a fraction
  double asNumber() const;  ///< an int or a number
  const std::string& asText() const;
  const Bytes& asBytes() const;
  const Ptr<const Bytes>& asSharedBytes() const;
  const List& asList() const;
  const Map& asMap() const;
  const IntMap& asIntMap() const;
  template <class T>
  Ptr<T> as() const {
    if (auto object = maybe<T>()) return object;
    mismatch("another object");
  }
  /// The object when it is a T, else null.
  template <class T>
  Ptr<T> maybe() const {
    const auto* object = std::get_if<Ptr<Object>>(&data_);
    return object ? std::dynamic_pointer_cast<T>(*object) : nullptr;
  }

  /// The element of a list or the entry of a map; null where there is none. Throws on other kinds,
  /// but a null value answers null, so that optional parts can be read in one line.
  const Value& operator[](std::string_view key) const;
  const Value& operator[](const char* key) const { return (*this)[std::string_view(key)]; }
  const Value& at(int32_t index) const;
  bool has(std::string_view key) const;
  /// Elements of a list, entries of a map, 0 for everything else.
  int32_t size() const;

  /// Lenient reading, for documents and settings: any value that can be read so, else the default.
  int32_t toInt(int32_t otherwise = 0) const;
  double toNumber(double otherwise = 0) const;
  bool toBool(bool otherwise = false) const;
  std::string toText(std::string_view otherwise = "") const;

  /// The value as log lines and formatted texts show it: lists joined by ",", objects by class.
  std::string print() const;

  /// Same kind and same content; objects, when they are the same object. An int equals a number.
  friend bool operator==(const Value& a, const Value& b);

 private:
  [[noreturn]] void mismatch(const char* wanted) const;

  std::variant<std::monostate, bool, int32_t, double, std::string, Ptr<const Bytes>,
               Ptr<const List>, Ptr<const Map>, Ptr<const IntMap>, Ptr<Object>>
      data_;
};

}  // namespace runtime
