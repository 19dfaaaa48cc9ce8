#include "FileList.h"

#include "Recipes.h"
#include "util/ObjectUtil.h"

namespace packer {

using runtime::Value;

namespace {

bool isNeededLater(const std::string& file) {
  if (file.starts_with("rsrc/efx_spine/")) return file.find("-tap_spine") == std::string::npos;
  return file.starts_with("rsrc/yolkmote/") || file.starts_with("rsrc/zadevov/");
}

}  // namespace

Value listFetchedFiles(const runtime::Folder& package, const std::set<std::string>& files,
                       const std::string& language) {
  Value::List list;
  for (const std::string& file : files) {
    if (!file.starts_with("rsrc/")) continue;
    const std::string own = placeIn(language, file);
    const bool hasLocale = own != file && files.contains(own);
    if (!hasLocale && !isNeededLater(file)) continue;
    const runtime::Bytes bytes = package.read(hasLocale ? own : file).value();
    list.push_back(Value::Map{{"path", file},
                              {"size", static_cast<int32_t>(bytes.size())},
                              {"hash", yolkmote::ObjectUtil::hashValueExt(bytes)},
                              {"hasLocale", hasLocale}});
  }
  return list;
}

}  // namespace packer
