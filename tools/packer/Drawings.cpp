/*
 * Finds the SVG drawings below a folder by texture name and reads their size and stretch grid on
 * demand. The constructor only lists paths; a file is parsed when its name is first asked for, and
 * the result is kept for later calls.
 */
#include "Drawings.h"

#include <sstream>

#include "Files.h"
#include "Recipes.h"
#include "platform/runtime/Xml.h"

namespace packer {

namespace fs = std::filesystem;

namespace {

// Reading ends at the first thing that is no number, so the numbers need spaces between them, not
// commas. Empty text gives an empty list.
runtime::Value::List numbersIn(const char* text) {
  runtime::Value::List numbers;
  std::istringstream in(text);
  for (double number; in >> number;) numbers.push_back(number);
  return numbers;
}

Drawings::Facts read(const fs::path& file) {
  const runtime::XmlDocument xml(readFile(file));
  const pugi::xml_node root = xml.root();
  const runtime::Value view = numbersIn(root.attribute("viewBox").value());
  // Without a width or height of its own, the root takes those of its viewBox: "0 0 40 30" gives
  // 40 x 30.
  Drawings::Facts facts{root.attribute("width").as_double(view.at(2).toNumber()),
                        root.attribute("height").as_double(view.at(3).toNumber()),
                        numbersIn(root.attribute("data-grid").value())};
  if (!facts.grid.empty() && facts.grid.size() != 4)
    throw std::runtime_error("data-grid takes four numbers");
  return facts;
}

}  // namespace

Drawings::Drawings(const fs::path& content) {
  for (const auto& entry : fs::recursive_directory_iterator(content)) {
    const fs::path& file = entry.path();
    if (file.extension() != ".svg") continue;
    fs::path folder = file.parent_path();
    if (folder.extension() == ".skeleton") continue;
    std::string prefix;
    // Takes the extension off the folder first: a drawing in ui/main.atlas gets the prefix made
    // from "ui/main".
    if (folder.extension() == ".atlas")
      prefix = framePrefix(folder.replace_extension().lexically_relative(content).generic_string());
    files_[prefix + file.stem().string()] = file;
  }
}

Drawings::Facts Drawings::of(const std::string& name) const {
  const auto file = files_.find(name);
  if (file == files_.end()) return {};
  // The paths don't change after construction and need no lock. Holding it while reading keeps two
  // threads from parsing the same file; if reading throws, nothing is stored and the next call
  // tries again.
  const std::lock_guard lock(mutex_);
  if (!known_.contains(name))
    known_.emplace(name, inFile(file->second, [&] { return read(file->second); }));
  return known_.at(name);
}

}  // namespace packer
