/*
 * Builds, for one language, the list of resource files with size, hash and whether the language
 * has its own version. A file gets in when it has such a version or is needed later; the facts are
 * cached by real path, so languages that share a file share the reading.
 */
#include "FileList.h"

#include "Recipes.h"
#include "util/ObjectUtil.h"
#include "util/Program.h"

namespace packer {

using runtime::Value;

namespace {

bool isNeededLater(const std::string& file) {
  if (file.starts_with("rsrc/efx_spine/")) return file.find("-tap_spine") == std::string::npos;
  return file.starts_with("rsrc/yolkmote/") || file.starts_with("rsrc/zadevov/");
}

}  // namespace

const Value::Map& FileList::factsOf(const std::string& file) {
  const auto [facts, isNew] = facts_.try_emplace(file);
  if (isNew) {
    const runtime::Bytes bytes = package_.read(file).value();
    facts->second = {{"size", static_cast<int32_t>(bytes.size())},
                     {"hash", yolkmote::ObjectUtil::hashValueExt(bytes)}};
  }
  return facts->second;
}

Value FileList::in(const std::string& language) {
  const std::string locale = yolkmote::Program::resourceLocaleFor(language);
  Value::List list;
  for (const std::string& file : files_) {
    if (!file.starts_with("rsrc/")) continue;
    const std::string own = placeIn(locale, file);
    // An unchanged path means that the language has no place of its own for this file.
    const bool hasLocale = own != file && files_.contains(own);
    if (!hasLocale && !isNeededLater(file)) continue;
    // Size and hash come from the language's version, but the path stays the common one. The entry
    // is a copy, so the two keys added below don't get into the cache.
    Value::Map entry = factsOf(hasLocale ? own : file);
    entry["path"] = file;
    entry["hasLocale"] = hasLocale;
    list.push_back(entry);
  }
  return list;
}

}  // namespace packer
