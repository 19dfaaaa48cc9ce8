#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "platform/runtime/Object.h"
#include "platform/runtime/Text.h"
#include "platform/runtime/Value.h"

namespace runtime {

/// How a C++ type is read from a Value and written into one; layouts are lenient about numbers.
template <class T>
struct Convert {
  static Value to(T value) { return Value(static_cast<double>(value)); }
  static T from(const Value& value) {
    static_assert(std::is_floating_point_v<T>);
    return static_cast<T>(value.toNumber());
  }
};
template <>
struct Convert<Value> {
  static Value to(const Value& value) { return value; }
  static Value from(const Value& value) { return value; }
};
template <>
struct Convert<bool> {
  static Value to(bool value) { return value; }
  static bool from(const Value& value) { return value.toBool(); }
};
template <>
struct Convert<int32_t> {
  static Value to(int32_t value) { return value; }
  static int32_t from(const Value& value) { return value.toInt(); }
};
template <>
struct Convert<uint32_t> {
  static Value to(uint32_t value) { return value; }
  static uint32_t from(const Value& value) {
    const double number = value.toNumber();
    return number >= 0 && number < 4294967296.0 ? static_cast<uint32_t>(number)
                                                : static_cast<uint32_t>(toInt(number));
  }
};
template <>
struct Convert<std::string> {
  static Value to(const std::string& value) { return value; }
  static std::string from(const Value& value) { return value.toText(); }
};
template <class T>
struct Convert<Ptr<T>> {
  static Value to(Ptr<T> value) {
    return Value(std::const_pointer_cast<std::remove_const_t<T>>(std::move(value)));
  }
  static Ptr<T> from(const Value& value) {
    return value.isNull() ? nullptr : Ptr<T>(value.as<std::remove_const_t<T>>());
  }
};
template <class T>
struct Convert<std::optional<T>> {
  static Value to(const std::optional<T>& value) {
    return value ? Convert<T>::to(*value) : Value();
  }
  static std::optional<T> from(const Value& value) {
    return value.isNull() ? std::nullopt : std::optional<T>(Convert<T>::from(value));
  }
};
template <class T>
struct Convert<std::vector<T>> {
  static Value to(const std::vector<T>& values) {
    Value::List list;
    for (const T& value : values) list.push_back(Convert<T>::to(value));
    return list;
  }
  static std::vector<T> from(const Value& value) {
    std::vector<T> values;
    if (value.isNull()) return values;
    for (const Value& element : value.asList()) values.push_back(Convert<T>::from(element));
    return values;
  }
};

/// A property that layouts and tweens reach by name.
struct Property {
  std::function<Value(const Object&)> get;
  std::function<void(Object&, const Value&)> set;  ///< empty when the property is read-only
};

/// Describes a class for everyone who meets it by name: the layout builder, tweens, localization.
/// Made with Describe, once for each class, in its static classInfo().
class ClassInfo {
 public:
  ClassInfo(std::string name, const ClassInfo* base);

  /// The qualified name that layouts use, such as "quorral.display.Image".
  const std::string& name() const { return name_; }

  /// Own and inherited properties; null when there is none of that name.
  const Property* find(std::string_view property) const;
  const std::map<std::string, Property, std::less<>>& properties() const { return properties_; }

  bool needsArguments() const { return constructors_.count(0) == 0; }
  /// Throws ValueError when the class can't be made from these arguments.
  Ptr<Object> create(const Value::List& arguments = {}) const;

 private:
  template <class T>
  friend class Describe;

  std::string name_;
  std::map<std::string, Property, std::less<>> properties_;
  /// By the number of arguments.
  std::map<size_t, std::function<Ptr<Object>(const Value::List&)>> constructors_;
};

/// Builds the ClassInfo of T. A class that has a constructor without arguments can always be made
/// so; further constructors are named by the types of their arguments.
template <class T>
class Describe {
 public:
  Describe(std::string name, const ClassInfo& base) : info_(std::move(name), &base) {
    if constexpr (std::is_default_constructible_v<T> && !std::is_abstract_v<T>) constructor<>();
  }

  template <class... Args>
  Describe& constructor() {
    info_.constructors_[sizeof...(Args)] = [](const Value::List& arguments) {
      return make<Args...>(arguments, std::index_sequence_for<Args...>());
    };
    return *this;
  }

  /// For a class that would show nothing without its arguments: documents must name them.
  Describe& needsArguments() {
    info_.constructors_.erase(0);
    return *this;
  }

  template <class Got, class Owner, class Taken, class Other>
  Describe& property(const std::string& name, Got (Owner::*get)() const,
                     void (Other::*set)(Taken)) {
    property(name, get);
    info_.properties_[name].set = [set](Object& object, const Value& value) {
      (static_cast<T&>(object).*set)(Convert<std::decay_t<Taken>>::from(value));
    };
    return *this;
  }

  /// A read-only property.
  template <class Got, class Owner>
  Describe& property(const std::string& name, Got (Owner::*get)() const) {
    info_.properties_[name] = {
        [get](const Object& object) {
          return Convert<std::decay_t<Got>>::to((static_cast<const T&>(object).*get)());
        },
        {}};
    return *this;
  }

  /// A public data member.
  template <class Field, class Owner>
  Describe& property(const std::string& name, Field Owner::*field) {
    info_.properties_[name] = {[field](const Object& object) {
                                 return Convert<Field>::to(static_cast<const T&>(object).*field);
                               },
                               [field](Object& object, const Value& value) {
                                 static_cast<T&>(object).*field = Convert<Field>::from(value);
                               }};
    return *this;
  }

  operator ClassInfo() const { return info_; }

 private:
  template <class... Args, size_t... I>
  static Ptr<Object> make([[maybe_unused]] const Value::List& arguments,
                          std::index_sequence<I...>) {
    return std::make_shared<T>(Convert<std::decay_t<Args>>::from(arguments[I])...);
  }

  ClassInfo info_;
};

/// The classes that may be named in documents. Filled by explicit calls at the start.
namespace classes {
void add(const ClassInfo& info);
/// Null for a name that nobody added.
const ClassInfo* find(std::string_view name);
}  // namespace classes

}  // namespace runtime
