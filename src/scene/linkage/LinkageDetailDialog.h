#pragma once

#include "ui/kit/ModalScene.h"

namespace yolkmote {

struct LinkageDef;

/// One campaign: the player's code or what unlocks it, and the way to the partner.
class LinkageDetailDialog : public ModalScene {
 public:
  static void show(int32_t id);

  explicit LinkageDetailDialog(Ptr<LinkageDef> def)
      : ModalScene({.layout = "LinkageDetailDialog"}), def_(std::move(def)) {}

 protected:
  void layoutBuilt(const BuildResult&) override;

 private:
  std::string code() const;  ///< empty while there is none
  void openLink() const;

  const Ptr<LinkageDef> def_;
};

}  // namespace yolkmote
