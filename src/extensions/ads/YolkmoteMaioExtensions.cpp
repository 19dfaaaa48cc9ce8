#include "extensions/ads/YolkmoteMaioExtensions.h"

#include "engine/Engine.h"
#include "extensions/ads/AdSdk.h"
#include "platform/runtime/Json.h"
#include "platform/runtime/Shutdown.h"

namespace yolkmote {

namespace {

struct Maio {
  std::optional<AdSdk> sdk;  ///< once it is started
  std::string zoneId;
  VideoFinish finish{VideoMedia::ADS_VIDEO_MAIO};
};
runtime::Lasting<Maio> maio;

}  // namespace

void YolkmoteMaioExtensions::initMaioExtension(const std::string& mediaId,
                                               const std::string& zoneId) {
  AdSdk& sdk = maio->sdk.emplace("MaioExtension");
  maio->zoneId = zoneId;
  sdk.on("onFinishedAd", [](const std::string& payload) {
    maio->finish.report(runtime::parseJson(payload)["skipped"].asBool());
  });
  sdk.on("onFailed", [](const std::string& reason) {
    Engine::traceLog("Maio failed reason :" + reason);
    maio->finish.skipped();
  });
  sdk.call("start", {mediaId});
}

bool YolkmoteMaioExtensions::canShowMaio() {
  return maio->sdk && maio->sdk->isReady(AdSdk::VIDEO, maio->zoneId);
}

void YolkmoteMaioExtensions::showdisplayMaio(VideoCallback callback) {
  maio->finish.await(std::move(callback));
  if (maio->sdk) maio->sdk->show(AdSdk::VIDEO, maio->zoneId);
}

}  // namespace yolkmote
