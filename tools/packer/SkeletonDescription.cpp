/*
 * Reads an artist's document piece by piece and turns a failed read into an error that names the
 * place. Each piece carries the path by which it was reached: operator[], items() and entries()
 * hand out further pieces with a longer path, and the typed reads end the walk. A null piece
 * counts as an empty list or map, so a caller may step into a section that was left out and simply
 * find nothing. The pieces hold references into the document, which has to stay unchanged
 * meanwhile.
 */
#include "SkeletonDescription.h"

#include "platform/runtime/ByteStream.h"

namespace skeleton {

using runtime::Value;

// The return type keeps a reference where `read` returns one, so items() and map() work on the
// document's own list or map and not on a copy.
template <class Read>
std::invoke_result_t<Read> SkeletonDescription::checked(Read read) const {
  try {
    return read();
  } catch (const runtime::ValueError& error) {
    fail(error.what());
  }
}

void SkeletonDescription::fail(const std::string& message) const {
  throw runtime::DataError(place_ + ": " + message);
}

void SkeletonDescription::only(std::initializer_list<std::string_view> keys) const {
  for (const auto& [key, value] : map()) {
    if (std::ranges::find(keys, key) == keys.end()) fail("\"" + key + "\" is unknown here");
  }
}

float SkeletonDescription::number() const {
  return static_cast<float>(checked([&] { return value_.asNumber(); }));
}

std::string SkeletonDescription::text() const {
  return checked([&] { return value_.asText(); });
}

std::vector<float> SkeletonDescription::numbers() const {
  std::vector<float> numbers;
  for (const SkeletonDescription& item : items()) numbers.push_back(item.number());
  return numbers;
}

int32_t SkeletonDescription::oneOf(const std::vector<std::string>& names) const {
  const auto found = std::ranges::find(names, text());
  if (found == names.end()) fail("there is no \"" + text() + "\"");
  return static_cast<int32_t>(found - names.begin());
}

std::vector<SkeletonDescription> SkeletonDescription::items() const {
  std::vector<SkeletonDescription> items;
  if (value_.isNull()) return items;
  for (const Value& item : checked([&]() -> const Value::List& { return value_.asList(); })) {
    const std::string name = item.isMap() ? item["name"].toText() : "";
    // Without a name the index from 0 stands in the path: the third item of skeleton/bones is
    // skeleton/bones/2.
    items.emplace_back(item, place_ + "/" + (name.empty() ? std::to_string(items.size()) : name));
  }
  return items;
}

const Value::Map& SkeletonDescription::map() const {
  static const Value::Map NO_ENTRIES;
  if (value_.isNull()) return NO_ENTRIES;
  return checked([&]() -> const Value::Map& { return value_.asMap(); });
}

SkeletonDescription SkeletonDescription::operator[](std::string_view key) const {
  // Static, since the piece returned keeps a reference to it.
  static const Value NOTHING{};
  return {has(key) ? value_[key] : NOTHING, place_ + "/" + std::string(key)};
}

std::vector<std::pair<std::string, SkeletonDescription>> SkeletonDescription::entries() const {
  std::vector<std::pair<std::string, SkeletonDescription>> entries;
  for (const auto& [key, value] : map()) entries.push_back({key, {value, place_ + "/" + key}});
  return entries;
}

// The default is for a missing key only; an entry that is there, even null, is read.
float SkeletonDescription::number(std::string_view key, float otherwise) const {
  return has(key) ? (*this)[key].number() : otherwise;
}

std::string SkeletonDescription::text(std::string_view key, const std::string& otherwise) const {
  return has(key) ? (*this)[key].text() : otherwise;
}

bool SkeletonDescription::truth(std::string_view key, bool otherwise) const {
  if (!has(key)) return otherwise;
  const SkeletonDescription entry = (*this)[key];
  return entry.checked([&] { return entry.value_.asBool(); });
}

int32_t SkeletonDescription::oneOf(std::string_view key, const std::vector<std::string>& names,
                                   int32_t otherwise) const {
  return has(key) ? (*this)[key].oneOf(names) : otherwise;
}

}  // namespace skeleton
