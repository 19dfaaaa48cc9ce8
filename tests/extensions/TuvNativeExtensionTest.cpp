#include "extensions/TuvNativeExtension.h"

#include <gmock/gmock.h>

#include "support/ScriptedPhone.h"

using namespace yolkmote;
using runtime::always;
using testing::ElementsAre;

namespace {

class TuvNativeExtensionTest : public testing::Test {
 protected:
  ScriptedPhone phone{phone::Platform::IOS, {"tuvnative.ane"}};
  TuvNativeExtension extension;
};

TEST_F(TuvNativeExtensionTest, AStatusGoesToTheCallbackOfItsFamily) {
  phone.report("iap_purchaseSucceeded");  // nobody listens yet
  std::vector<std::string> heard;
  const auto hear = [&](const std::string& family) {
    return always([&heard, family](const std::string& code, const std::string& level) {
      heard.push_back(family + " " + code + " " + level);
    });
  };
  extension.setupIAPCallback(hear("purchase"));
  extension.setupIADCallback(hear("banner"));
  extension.setupNDBCallback(hear("dialog"));
  extension.setupLogCallback(hear("log"));
  phone.report("iap_priceList", "/a:1");
  phone.report("iad_bannerLoadFailed", "x");
  phone.report("ndb_buttonClicked", "2");
  phone.report("logging", "y");
  phone.report("ia", "too short");
  phone.report("other", "z");
  EXPECT_THAT(heard, ElementsAre("purchase iap_priceList /a:1", "banner iad_bannerLoadFailed x",
                                 "dialog ndb_buttonClicked 2", "log logging y"));
}

TEST_F(TuvNativeExtensionTest, ADialogHasAsManyButtonsAsTexts) {
  phone.answers["showNativeDialog"] = true;
  extension.showNativeDialog("title", "text", "a");
  extension.showNativeDialog("title", "text", "a", "b");
  extension.showNativeDialog("title", "text", "a", "", "c");
  EXPECT_THAT(phone.takeCalls(),
              ElementsAre("showNativeDialog(title,text,a)", "showNativeDialog(title,text,a,b)",
                          "showNativeDialog(title,text,a,,c)"));
}

}  // namespace
