#pragma once

#include <filesystem>

#include "platform/runtime/Value.h"

namespace packer {

runtime::Bytes readFile(const std::filesystem::path& path);
runtime::Value readJson(const std::filesystem::path& path);
runtime::Bytes toBytes(std::string_view text);

/// Every file below a folder but hidden ones, in the order of their names; a file is its own.
std::vector<std::filesystem::path> filesBelow(const std::filesystem::path& path);

/// Runs `work` and puts the name of the file before the message of what it throws.
template <class Work>
auto inFile(const std::filesystem::path& file, Work work) {
  try {
    return work();
  } catch (const std::exception& error) {
    throw std::runtime_error(file.filename().string() + ": " + error.what());
  }
}

}  // namespace packer
