#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/runtime/Value.h"

namespace skeleton {

/// A piece of a document that an artist wrote. It knows where it stands, and every complaint about
/// it says so. It refers to the document's value, which must outlive it.
class SkeletonDescription {
 public:
  SkeletonDescription(const runtime::Value& value, std::string place)
      : value_(value), place_(std::move(place)) {}

  /// Throws DataError.
  [[noreturn]] void fail(const std::string& message) const;
  /// Complains about entries that nobody would read, since they are mostly misspelt.
  void only(std::initializer_list<std::string_view> keys) const;

  bool isNull() const { return value_.isNull(); }
  bool isText() const { return value_.isText(); }
  float number() const;
  std::string text() const;
  std::vector<float> numbers() const;
  /// The index of the text among the names.
  int32_t oneOf(const std::vector<std::string>& names) const;
  std::vector<SkeletonDescription> items() const;

  bool has(std::string_view key) const { return map().contains(key); }
  /// Null where there is no such entry.
  SkeletonDescription operator[](std::string_view key) const;
  std::vector<std::pair<std::string, SkeletonDescription>> entries() const;
  float number(std::string_view key, float otherwise) const;
  std::string text(std::string_view key, const std::string& otherwise) const;
  bool truth(std::string_view key, bool otherwise) const;
  int32_t oneOf(std::string_view key, const std::vector<std::string>& names,
                int32_t otherwise = 0) const;

 private:
  const runtime::Value::Map& map() const;
  template <class Read>
  std::invoke_result_t<Read> checked(Read read) const;

  const runtime::Value& value_;
  std::string place_;
};

}  // namespace skeleton
