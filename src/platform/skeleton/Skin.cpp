/*
 * Copies skins and finds or replaces their attachments, each held under its slot and name.
 */
#include "platform/skeleton/Skin.h"

namespace skeleton {

Ptr<Skin> Skin::clone() const {
  auto copy = std::make_shared<Skin>(name_);
  for (const auto& [key, attachment] : attachments_) {
    // The source is already sorted, so each entry belongs at the end and the hint saves a search.
    copy->attachments_.emplace_hint(copy->attachments_.end(), key, attachment->clone());
  }
  return copy;
}

void Skin::set(int32_t slot, const std::string& name, Ptr<Attachment> attachment) {
  attachments_[{slot, name}] = std::move(attachment);
}

Ptr<Attachment> Skin::find(int32_t slot, std::string_view name) const {
  const auto found = attachments_.find(std::pair(slot, name));
  return found == attachments_.end() ? nullptr : found->second;
}

}  // namespace skeleton
