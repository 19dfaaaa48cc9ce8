#pragma once

#include <set>
#include <typeinfo>

#include "data/compati/Fields.h"
#include "data/compati/Record.h"

/// Makes a struct one that the server can keep. Fields are stored by name, so one that is added
/// later begins with its first value. They may be whole numbers, truths, enums, texts, bytes,
/// Values, records, other kept structs, and vectors, sets, optionals, IdMaps and TextMaps of these.
///
///   struct Roulette {
///     int32_t type = 0;
///     std::vector<int32_t> boosters;
///     KEPT(Roulette, type, boosters)
///   };
#define KEPT(name, ...)                         \
  static constexpr const char* KEPT_AS = #name; \
  RECORD_FIELDS(__VA_ARGS__)

namespace yolkmote::server {

namespace packing {

using wire::isA;

/// Logs that what was kept under the name can't be read any more.
void reportUnreadable(std::string_view name, const std::exception& error);

template <class T>
Value pack(const T& field) {
  if constexpr (std::is_integral_v<T> || std::is_enum_v<T>) {
    static_assert(sizeof(T) <= sizeof(int32_t));
    return static_cast<int32_t>(field);
  } else if constexpr (std::is_same_v<T, Value> || std::is_same_v<T, std::string> ||
                       std::is_same_v<T, Bytes> || isA<T, std::shared_ptr>) {
    return field;
  } else if constexpr (isA<T, std::optional>) {
    return field ? pack(*field) : Value();
  } else if constexpr (isA<T, std::map>) {
    std::conditional_t<std::is_integral_v<typename T::key_type>, Value::IntMap, Value::Map> map;
    for (const auto& [key, element] : field) map[key] = pack(element);
    return map;
  } else if constexpr (isA<T, std::vector> || isA<T, std::set>) {
    Value::List list;
    for (const auto& element : field) list.push_back(pack(element));
    return list;
  } else {
    Value::Map map;
    wire::forEachField(const_cast<T&>(field), [&](std::string_view name, const auto& each) {
      map.emplace(name, pack(each));
    });
    return map;
  }
}

template <class T>
void unpack(const Value& value, T& field) {
  if constexpr (std::is_integral_v<T> || std::is_enum_v<T>) {
    field = static_cast<T>(value.asInt());
  } else if constexpr (std::is_same_v<T, Value>) {
    field = value;
  } else if constexpr (std::is_same_v<T, std::string>) {
    field = value.asText();
  } else if constexpr (std::is_same_v<T, Bytes>) {
    field = value.asBytes();
  } else if constexpr (isA<T, std::shared_ptr>) {
    field = value.maybe<typename T::element_type>();
  } else if constexpr (isA<T, std::optional>) {
    field.reset();
    if (!value.isNull()) unpack(value, field.emplace());
  } else if constexpr (isA<T, std::map>) {
    field.clear();
    if constexpr (std::is_integral_v<typename T::key_type>) {
      for (const auto& [key, element] : value.asIntMap()) unpack(element, field[key]);
    } else {
      for (const auto& [key, element] : value.asMap()) unpack(element, field[key]);
    }
  } else if constexpr (isA<T, std::vector> || isA<T, std::set>) {
    field.clear();
    for (const Value& packed : value.asList()) {
      typename T::value_type element{};
      unpack(packed, element);
      field.insert(field.end(), std::move(element));
    }
  } else {
    // A field that was of another type once begins anew, and the rest is as it was.
    wire::forEachField(field, [&](std::string_view name, auto& each) {
      if (!value.has(name)) return;
      try {
        auto read = each;
        unpack(value[name], read);
        each = std::move(read);
      } catch (const std::exception& error) {
        reportUnreadable(name, error);
      }
    });
  }
}

}  // namespace packing

/// Holds one of each kept struct, unpacked when it is first asked for.
class Shelf {
 public:
  Shelf() = default;
  explicit Shelf(const Value& packed) : packed_(packed) {}

  template <class T>
  T& get() {
    if (void* object = findOpen(T::KEPT_AS, typeid(T))) return *static_cast<T*>(object);
    const auto object = std::make_shared<T>();
    packing::unpack(packed_[T::KEPT_AS], *object);
    open_[T::KEPT_AS] = {object, &typeid(T), [](const void* held) {
                           return packing::pack(*static_cast<const T*>(held));
                         }};
    return *object;
  }

  Value pack() const;

 private:
  struct Open {
    Ptr<void> object;
    const std::type_info* type;
    Value (*pack)(const void*);
  };

  /// Throws when two structs have one name.
  void* findOpen(const char* name, const std::type_info& type) const;

  Value packed_;
  TextMap<Open> open_;
};

}  // namespace yolkmote::server
