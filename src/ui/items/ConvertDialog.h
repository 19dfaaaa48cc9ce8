#pragma once

#include "data/compati/ItemParam.h"
#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// Tells which prizes were turned into something else, one page each.
class ConvertDialog : public ModalScene {
 public:
  using Params = std::vector<Ptr<ConvertParam>>;

  /// Calls back at once when `params` holds no conversion.
  static void show(const Params& params, Later<void()> callback = {});
  static bool existsConvertedItem(const Params& params);
  static bool isConversion(const Ptr<ConvertParam>& param);
  /// The acquired records of an answer, with null for each that is no ConvertParam.
  static Params among(const std::vector<Value>& acquired);
  /// Fills a card "items.conversion".
  static void describe(Parts& parts, const std::string& card, const ConvertParam& conversion);

  ConvertDialog(Params params, const Later<void()>& callback);
  void backButtonCallback() override;

 private:
  void layoutBuilt(const BuildResult&) override;

  Params conversions_;
};

}  // namespace yolkmote
