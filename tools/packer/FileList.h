#pragma once

#include <set>

#include "platform/runtime/Files.h"

namespace packer {

/// Tells the master data which files the game takes from the server and checks: what differs
/// between the languages, and the larger things that no screen needs before the login.
class FileList {
 public:
  FileList(const runtime::Folder& package, std::set<std::string> files)
      : package_(package), files_(std::move(files)) {}

  runtime::Value in(const std::string& language);

 private:
  /// Size and hash; each file is read once for all languages.
  const runtime::Value::Map& factsOf(const std::string& file);

  const runtime::Folder& package_;
  const std::set<std::string> files_;
  std::map<std::string, runtime::Value::Map> facts_;
};

}  // namespace packer
