#pragma once

#include "scene/home/ui/HomePart.h"

namespace yolkmote {

/// A group whose two entries, NAME0 and NAME1, show a list by turns.
class Ticker : public HomePart {
 public:
  static constexpr uint32_t INTERVAL = 5000;

  /// Once a second.
  void advanceTime();

 protected:
  Ticker(HomeScene& home, std::string_view path, std::string entryName)
      : HomePart(home, path), entryName_(std::move(entryName)) {}

  virtual size_t count() const = 0;
  /// Writes one of the list into an entry. What it answers follows when the entry has faded in.
  virtual Later<void()> fill(const std::string& entry, size_t index) = 0;

  std::string entryAt(size_t step) const { return entryName_ + std::to_string(step % 2); }
  /// Fades over to the next of the list, if there are several.
  void next();

  size_t step_ = 0;  ///< of the next turn

 private:
  const std::string entryName_;
  uint32_t nextTime_ = 0;
};

}  // namespace yolkmote
