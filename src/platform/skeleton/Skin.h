#pragma once

#include <map>
#include <string_view>

#include "platform/skeleton/Attachment.h"

namespace skeleton {

/// Attachments by slot and name.
class Skin {
 public:
  /// Lets a look-up take a view, so that it copies no text.
  struct Order {
    using is_transparent = void;
    bool operator()(const auto& a, const auto& b) const {
      return a.first != b.first ? a.first < b.first : a.second < b.second;
    }
  };
  using Attachments = std::map<std::pair<int32_t, std::string>, Ptr<Attachment>, Order>;

  explicit Skin(std::string name) : name_(std::move(name)) {}
  /// A skin with attachments of its own.
  Ptr<Skin> clone() const;

  const std::string& name() const { return name_; }
  void set(int32_t slot, const std::string& name, Ptr<Attachment> attachment);
  /// Null where there is none.
  Ptr<Attachment> find(int32_t slot, std::string_view name) const;
  const Attachments& attachments() const { return attachments_; }

 private:
  std::string name_;
  Attachments attachments_;
};

}  // namespace skeleton
