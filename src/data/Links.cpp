/*
 * Replaces the placeholder "{server}" in the links and the "others" texts of a GameDef. It writes
 * into the records themselves, so whoever shares them sees the change.
 */
#include "data/Links.h"

#include "data/compati/FeatureDefs.h"
#include "data/compati/GameDef.h"
#include "data/compati/PromotionDefs.h"

namespace yolkmote {

namespace {

void forEach(auto& records, auto visit) {
  for (const auto& [id, record] : records) {
    // An id can stand for a null record, which is skipped so that visitors may take a reference.
    if (record) visit(*record);
  }
}

}  // namespace

void fillInLinks(GameDef& def, const std::string& server) {
  const auto fill = [&](std::string& link) {
    link = runtime::replaceFirst(std::move(link), "{server}", server);
  };
  const auto fillAll = [&](MaybeList<std::string>& links) {
    if (links) std::ranges::for_each(*links, fill);
  };
  if (def.dict) {
    for (auto& [key, text] : def.dict->others) fill(text);
  }
  if (def.initDict) {
    for (auto& [key, value] : def.initDict->others) {
      // Values that aren't texts stay as they are, so numbers can still be read as numbers.
      if (!value.isText()) continue;
      std::string text = value.asText();
      fill(text);
      // The text was filled in as a copy and has to be stored back.
      value = text;
    }
  }
  forEach(def.linkageMap, [&](LinkageDef& linkage) { fillAll(linkage.linkUrl); });
  forEach(def.bannerTable, [&](PromotionBannerSettingDef& banner) { fillAll(banner.webURL); });
  forEach(def.interTable, [&](PromotionInterstitialSettingDef& ad) { fillAll(ad.webURL); });
  // These links are single strings, not lists, so they are filled one by one.
  forEach(def.promotionVideoMap, [&](PromotionVideoDef& video) {
    fill(video.urlApple);
    fill(video.urlGoogle);
  });
}

}  // namespace yolkmote
