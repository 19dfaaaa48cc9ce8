#pragma once

#include "platform/phone/SimulatedContext.h"
#include "platform/phone/ads/AdCompanies.h"

namespace phone {

class View;

/// The library of an advertising company, simulated: nothing leaves the machine. All companies
/// have the same functions, in which a kind is "banner", "interstitial", "rewardedvideo" or
/// "offerwall", and differ in their events.
///
///   start(key, …)          connects, and loads what loads itself
///   load(kind, placement, …)
///   isReady(kind, …)
///   show(kind, …)          0 when it was ready, else 1; a banner appears as soon as it is loaded
///   placeBanner(x, y, width)      in pixels; otherwise it stands at the bottom
///   hideBanner()
///   getPoints(), spendPoints(points)
///   configure(name, …), complete(request)      mean nothing to a simulation
class AdNetwork : public SimulatedContext {
 public:
  AdNetwork(std::shared_ptr<SimulatedDevice> device, const AdCompany& company, Platform platform);
  ~AdNetwork() override;

 protected:
  /// One kind of advertisement, from its load to the end of its show.
  struct Slot {
    const AdProduct& product;
    std::string placement;
    bool isAskedFor = false, isLoading = false, isLoaded = false;
    runtime::Ptr<View> view;
  };

  Slot& slot(AdKind kind) { return slots_.at(kind); }
  void load(Slot& slot);
  bool isReady(Slot& slot);
  void setBannerWanted(bool wanted);
  /// Uses up what was loaded.
  void open(Slot& slot, runtime::Ptr<View> view);
  void close(Slot& slot, const AdEvents& events);

  const AdCompany& company_;

 private:
  Slot& slotNamed(const Value& kind);
  void tell(const AdEvents& events, const std::string& placement = "");
  void start(const std::string& key);
  void updateBanner();
  bool show(Slot& slot);
  bool showFilm(Slot& film);
  void tellPoints();
  void spendPoints(int32_t points);

  const bool isAndroid_;
  std::map<AdKind, Slot> slots_;
  bool isStarted_ = false, isBannerWanted_ = false;
  Arguments bannerPlace_;
};

/// The extension of an advertising company; null for an id that the platform doesn't have.
std::unique_ptr<NativeContext> openAdNetwork(const std::string& extensionId, Platform platform,
                                             const std::shared_ptr<SimulatedDevice>& device);

}  // namespace phone
