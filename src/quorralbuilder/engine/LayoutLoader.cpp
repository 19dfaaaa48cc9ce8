/*
 * Parses embedded layout texts into the caller's slots, either all at once or each on its first
 * load.
 */
#include "quorralbuilder/engine/LayoutLoader.h"

#include <algorithm>

#include "platform/runtime/Json.h"

namespace quorralbuilder {

using runtime::Value;

// Both maps are kept by reference and must outlive the loader.
LayoutLoader::LayoutLoader(const Texts& embedded, Layouts& layouts, bool preload)
    : embedded_(embedded), layouts_(layouts) {
  if (!preload) return;
  for (const auto& [name, text] : embedded) layouts_[name] = runtime::parseJson(text);
}

// A null slot means not parsed yet. Without preloading, a name needs its slot in advance, or this
// throws even if there is a text for it.
Value LayoutLoader::load(const std::string& name) {
  const auto slot = layouts_.find(name);
  if (slot == layouts_.end()) throw std::logic_error("Layout class has no property " + name);
  if (slot->second.isNull()) {
    const auto text = embedded_.find(name);
    if (text == embedded_.end()) throw std::logic_error("Embedded class has no property " + name);
    slot->second = runtime::parseJson(text->second);
  }
  return slot->second;
}

// Finds the name by comparing whole texts; of two equal ones, the first name in order is loaded.
Value LayoutLoader::loadByClass(const std::string& text) {
  const auto entry = std::find_if(embedded_.begin(), embedded_.end(),
                                  [&](const auto& embedded) { return embedded.second == text; });
  if (entry == embedded_.end()) throw std::logic_error("Layout data cannot be null!");
  return load(entry->first);
}

}  // namespace quorralbuilder
