#pragma once

#include <string>
#include <vector>

namespace phone {

enum class AdKind { BANNER, INTERSTITIAL, FILM, OFFERWALL };

/// An event of a company's library. Without a level of its own it tells the placement.
struct AdEvent {
  std::string code, level;
};
using AdEvents = std::vector<AdEvent>;

/// How a company handles one kind of advertisement.
struct AdProduct {
  AdKind kind;
  bool loadsItself = false;  ///< from the start on, and again after each show
  AdEvents loaded, loadFailed, opened, closed;
  // Films only.
  AdEvents ended;
  AdEvents skipped;     ///< none: there is no way to skip
  AdEvents showFailed;  ///< none: a film that fails is just not ready at the show
};

struct AdCompany {
  std::string key;
  std::vector<AdProduct> products;
  AdEvents connected, connectFailed;
  bool showsBannerOnLoad = false;
  /// Points that are told are gone; otherwise they stay until they are spent.
  bool tellsPointsOnce = false;
  std::string pointsTold, pointsFailed, spent, spendFailed;
};

/// By the id of its extension; null for none.
const AdCompany* adCompanyOf(const std::string& extensionId);

}  // namespace phone
