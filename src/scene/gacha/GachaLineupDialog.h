#pragma once

#include "data/compati/RecordClasses.h"
#include "ui/kit/Lists.h"
#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// What a machine can give, kind by kind, and how likely.
class GachaLineupDialog : public ModalScene {
 public:
  static void show(int32_t id);

  explicit GachaLineupDialog(Ptr<GachaDef> def)
      : ModalScene({.layout = "GachaLineupDialog", .type = TYPE_CAPTURED_COVER}),
        def_(std::move(def)) {}

 private:
  /// A prize, or without one the heading of its kind.
  struct Line {
    int32_t kind;
    Ptr<ScreeningGachaItemParam> prize;
  };

  void layoutBuilt(const BuildResult&) override;
  std::vector<Line> lines() const;

  const Ptr<GachaDef> def_;
  Rows<Line> rows_;
};

}  // namespace yolkmote
