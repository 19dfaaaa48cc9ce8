#pragma once

#include "data/compati/Record.h"

/// The game's own advertisements.
namespace yolkmote {

struct PromotionVideoDef : RecordOf<PromotionVideoDef, 119> {
  int32_t id = 0;
  int32_t movie = 0;
  int32_t endcard = 0;  ///< 0 or less: none
  bool landscape = false;
  std::string urlApple;
  std::string urlGoogle;
  std::string link;                ///< label of the end card's button
  MaybeList<std::string> locales;  ///< null: all
  RECORD_FIELDS(id, movie, endcard, landscape, urlApple, urlGoogle, link, locales)
};

/// A banner of the menu bar.
struct PromotionBannerSettingDef : RecordOf<PromotionBannerSettingDef, 120> {
  int32_t id = 0;
  MaybeList<int32_t> allowCountriyCodes;       ///< 0 stands for all
  MaybeList<std::string> allowCountryLocales;  ///< "all" stands for all
  std::string bannerID;
  bool visible = false;
  int32_t startTimeSecs = 0;      ///< -1: no start
  int32_t limitTimeSecs = 0;      ///< exclusive
  std::string endTimeStr;         ///< "HHMM", every day; empty: none
  int8_t browserType = 0;         ///< 1: the system's browser, else the web view
  MaybeList<std::string> webURL;  ///< by platform; the first where it is missing or empty
  RECORD_FIELDS(id, allowCountriyCodes, allowCountryLocales, bannerID, visible, startTimeSecs,
                limitTimeSecs, endTimeStr, browserType, webURL)
};

/// The fields that the banner has too mean the same.
struct PromotionInterstitialSettingDef : RecordOf<PromotionInterstitialSettingDef, 127> {
  int32_t id = 0;
  MaybeList<int32_t> allowCountriyCodes;
  MaybeList<std::string> allowCountryLocales;
  MaybeList<std::string> imageIDs;  ///< take turns
  bool visible = false;
  int32_t startTimeSecs = 0;
  int32_t limitTimeSecs = 0;
  std::string endTimeStr;
  int8_t browserType = 0;
  MaybeList<std::string> webURL;
  int32_t rate = 0;  ///< percent
  int32_t intervalSec = 0;
  RECORD_FIELDS(id, allowCountriyCodes, allowCountryLocales, imageIDs, visible, startTimeSecs,
                limitTimeSecs, endTimeStr, browserType, webURL, rate, intervalSec)
};

}  // namespace yolkmote
