/*
 * Runs the permission requests of the game against a scripted phone, once as iOS and once as
 * Android. A test sets the states the phone reports with have, starts a request with hear as its
 * listener, and answers the game's dialog with answerDialog, which also lets the frames pass that
 * the request needs. The code that arrives is kept in result. On Android the tests also look at
 * the calls made to the phone and send its events back by hand.
 */
#include "engine/PermissionRequestWrapper.h"

#include <gmock/gmock.h>

#include "data/device/DataStorage.h"
#include "extensions/ARExtension.h"
#include "platform/quorral/text/TextField.h"
#include "support/EngineTest.h"
#include "support/ScriptedPhone.h"
#include "ui/dialogs/LocalMessageDialog.h"

using namespace yolkmote;
using phone::Permission;
using phone::Platform;
using runtime::always;
using testing::ElementsAre;
using AR = ARExtension;

namespace {

/// The engine takes its extensions from the phone, so the phone comes first.
struct PhoneFirst {
  explicit PhoneFirst(Platform platform)
      : phone(platform, {"com.tallowfin.SmartARNativeExtension"}) {}
  ScriptedPhone phone;
};

// Bases are built from left to right and destroyed in reverse, so the phone is there before the
// engine starts and until it is gone. Swapping the two would break that.
class PermissionRequestTest : protected PhoneFirst, public EngineTest {
 protected:
  explicit PermissionRequestTest(Platform platform)
      : PhoneFirst(platform), EngineTest(640, 1136, static_cast<int32_t>(platform)) {}
  // The body runs before the bases are destroyed, so the storage shuts down while engine and phone
  // still exist.
  ~PermissionRequestTest() override { DataStorage::shutdown(); }

  void have(int32_t camera, int32_t cameraRoll, int32_t microphone = 0) {
    phone.answers = {{"getCameraPermissionStatusAR", camera},
                     {"getCameraRollPermissionStatusAR", cameraRoll},
                     {"getRecordAudioPermissionStatusAR", microphone}};
  }
  // Clears the last result first, so a request that doesn't answer leaves NOTHING and can't pass
  // with the code of the one before.
  Later<void(int32_t)> hear() {
    result = NOTHING;
    return always([this](int32_t code) { result = code; });
  }

  // Looks through the tree depth first and gives null when no child has the name.
  static Ptr<quorral::DisplayObject> find(quorral::DisplayObjectContainer& in,
                                          const std::string& name) {
    for (int32_t i = 0; i < in.numChildren(); ++i) {
      const auto child = in.getChildAt(i);
      if (child->name() == name) return child;
      auto* inner = dynamic_cast<quorral::DisplayObjectContainer*>(child.get());
      if (auto found = inner ? find(*inner, name) : nullptr) return found;
    }
    return nullptr;
  }

  /// Answers the game's dialog; gives the key of its text, empty when there is no dialog.
  std::string answerDialog(bool yes) {
    // The first second lets the dialog open, the last one lets it close and the phone's answer
    // arrive. With no dialog, the result may still come during the first.
    run(1);
    const auto dialog = std::dynamic_pointer_cast<LocalMessageDialog>(Engine::getTopScene());
    if (!dialog) return "";
    const auto message = std::dynamic_pointer_cast<quorral::TextField>(find(*dialog, "message"));
    // Read before the answer, which may take the dialog apart.
    const std::string text = message->text();
    if (yes) {
      find(*dialog, "btn0")->dispatchEventWith(quorral::Event::TRIGGERED);
    } else {
      // A no goes through the back key's callback, not through a second button.
      dialog->backButtonCallback();
    }
    run(1);
    return text;
  }

  static constexpr int32_t NOTHING = 99;
  int32_t result = NOTHING;
};

// ---- iOS -----------------------------------------------------------------------------------

class IosPermissionTest : public PermissionRequestTest {
 protected:
  IosPermissionTest() : PermissionRequestTest(Platform::IOS) {}
};

TEST_F(IosPermissionTest, AsksForWhatIsOpenAndSendsTheRestToTheSettings) {
  // Each row gives the two states, what the player will allow, then the dialog and the result
  // expected. With 2 and 2 one dialog covers both, and a single refusal rejects the request. With
  // 3 and 2 the dialog names the camera roll alone; allowing it still ends at the settings because
  // of the camera, while refusing it is a plain reject.
  const struct {
    int32_t camera, cameraRoll;
    bool allowsCamera, allowsRoll;
    std::string dialog;
    int32_t result;
  } cases[] = {
      {0, 0, true, true, "", AR::PERMISSION_ACCEPT},
      {3, 0, true, true, "", AR::PERMISSION_INDUCTION_APP_CONFIG},
      {2, 2, true, true, "?%ar.permissionRequest", AR::PERMISSION_ACCEPT},
      {2, 2, false, true, "?%ar.permissionRequest", AR::PERMISSION_REJECT},
      {2, 2, true, false, "?%ar.permissionRequest", AR::PERMISSION_REJECT},
      {2, 3, true, true, "?%ar.permissionRequest.camera", AR::PERMISSION_INDUCTION_APP_CONFIG},
      {3, 2, true, true, "?%ar.permissionRequest.cameraRoll", AR::PERMISSION_INDUCTION_APP_CONFIG},
      {3, 2, true, false, "?%ar.permissionRequest.cameraRoll", AR::PERMISSION_REJECT},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(std::to_string(each.camera) + " " + std::to_string(each.cameraRoll));
    have(each.camera, each.cameraRoll);
    phone.willAllow = {{Permission::CAMERA, each.allowsCamera},
                       {Permission::CAMERA_ROLL, each.allowsRoll}};
    PermissionRequestWrapper::requestAR(hear());
    EXPECT_EQ(answerDialog(true), each.dialog);
    EXPECT_EQ(result, each.result);
  }
}

TEST_F(IosPermissionTest, EndsWithoutTheSystemWhereThePlayerOrThePhoneSaysNo) {
  have(2, 2);
  PermissionRequestWrapper::requestAR(hear());
  answerDialog(false);
  EXPECT_EQ(result, AR::PERMISSION_REJECT);
  PermissionRequestWrapper::requestStorage(hear());
  EXPECT_EQ(answerDialog(true), "?%ar.permissionRequest.cameraRoll");
  EXPECT_EQ(result, AR::PERMISSION_ERROR) << "the phone can't ask";
  phone.hasCamera = false;
  PermissionRequestWrapper::requestAR(hear());
  // Read with no frame in between: without a camera the request ends inside the call.
  EXPECT_EQ(result, AR::PERMISSION_NOT_SUPPORT);
}

// ---- Android -------------------------------------------------------------------------------

class AndroidPermissionTest : public PermissionRequestTest {
 protected:
  AndroidPermissionTest() : PermissionRequestTest(Platform::ANDROID) {}
};

TEST_F(AndroidPermissionTest, TheCameraIsExplainedTheFirstTimeInAnyCase) {
  have(0, 0, 0);
  PermissionRequestWrapper::requestAR(hear());
  // Throws away the calls made so far, so that the check below sees just what the answer to the
  // dialog sets off.
  phone.takeCalls();
  EXPECT_EQ(answerDialog(true), "?%ar.permissionRequest.android");
  EXPECT_THAT(phone.takeCalls(), ElementsAre("requestPermissionAR(false)"));
  // The request stays open until this event arrives, so the test has to send it.
  phone.report("result_requested_permissions_event", "true");
  EXPECT_EQ(result, AR::PERMISSION_ACCEPT);

  // The same states as before, but the explanation has been given once, so the result is there
  // without a frame.
  PermissionRequestWrapper::requestAR(hear());
  EXPECT_EQ(result, AR::PERMISSION_ACCEPT) << "without a dialog";
  // A microphone state of 3 brings the dialog back although the camera is at 0, and the phone is
  // then called with true instead of false.
  have(0, 0, 3);
  PermissionRequestWrapper::requestAR(hear());
  phone.takeCalls();
  answerDialog(true);
  EXPECT_THAT(phone.takeCalls(), ElementsAre("requestPermissionAR(true)"));
  phone.report("result_requested_permissions_induction_permission_event");
  EXPECT_EQ(result, AR::PERMISSION_INDUCTION_APP_CONFIG);
}

TEST_F(AndroidPermissionTest, TheStorageCanBeAskedForOnceOrAfterARefusal) {
  phone.willAllow = {{Permission::CAMERA_ROLL, false}};
  have(0, 4);
  // The extra argument chooses the text about sharing.
  PermissionRequestWrapper::requestStorage(hear(), true);
  EXPECT_EQ(answerDialog(true), "?%ar.permissionRequest.share");
  EXPECT_EQ(result, AR::PERMISSION_REJECT);
  PermissionRequestWrapper::requestStorage(hear());
  // No dialog is answered here; the result is there when the call returns. Once the state changes
  // from 4 to 3, the request below can ask again.
  EXPECT_EQ(result, AR::PERMISSION_INDUCTION_APP_CONFIG) << "not a second time";
  have(0, 3);
  phone.willAllow = {{Permission::CAMERA_ROLL, true}};
  PermissionRequestWrapper::requestStorage(hear());
  answerDialog(true);
  EXPECT_EQ(result, AR::PERMISSION_ACCEPT);
}

TEST_F(AndroidPermissionTest, TheDialogOfTheSettingsOpensThem) {
  PermissionRequestWrapper::showInductionAppConfigDialog("why");
  phone.takeCalls();
  EXPECT_EQ(answerDialog(true), "why");
  EXPECT_THAT(phone.takeCalls(), ElementsAre("openPermissionAR"));
}

}  // namespace
