/*
 * Simulates a phone's camera by filling functions_ with named functions, which answer at once or
 * report an event later. What belongs to the running camera lives in visit_, made by "initAR" and
 * dropped by "finishAR"; a recording lives in recording_ in the same way. Delayed work uses these
 * two without checking them, so it is guarded by the object it needs. The troubles set on the
 * device decide which requests are refused or stay without an answer.
 */
#include "platform/phone/camera/CameraExtension.h"

#include "platform/phone/Screen.h"
#include "platform/phone/SimulatedContext.h"
#include "platform/phone/camera/Lens.h"
#include "platform/phone/camera/Recognizer.h"
#include "platform/phone/camera/Recording.h"
#include "platform/phone/camera/ShareSheet.h"
#include "platform/quorral/core/Display.h"
#include "platform/quorral/events/WindowEvent.h"
#include "platform/runtime/Files.h"
#include "platform/runtime/Window.h"

namespace phone {

namespace {

using quorral::Display;
using quorral::WindowEvent;
using runtime::Bitmap;

constexpr uint32_t COVER_KEY = 113;  // F2
constexpr uint32_t START_MILLIS = 300, STILL_MILLIS = 200, CONSENT_MILLIS = 500;
// The pause between two pictures of a film, also used to let the focus return after the consent.
constexpr uint32_t PICTURE_MILLIS = 1000 / Recording::PICTURES_PER_SECOND;
constexpr int32_t AUTHORIZED = 0, NOT_DETERMINED = 2, DENIED = 3, NOT_CHECKED = 4;

/// The camera while it is on.
struct Visit {
  // Optional so that another lens can be built in its place, as a Lens has a constant member and
  // can't be assigned. A visit begins with the back lens.
  std::optional<Lens> lens{std::in_place, false};
  Recognizer recognizer;
  bool isPaused = false;
  // Filled by a capture and emptied by the "getCaptureAR" that fetches it.
  runtime::Bytes still;

  const runtime::Life& life() const { return life_; }
  // A new visit takes the same storage as the one before, so its address can't tell them apart;
  // this member is made anew with it.
  runtime::Life life_;
};

class CameraExtension : public SimulatedContext {
 public:
  CameraExtension(Platform platform, std::shared_ptr<SimulatedDevice> device)
      : SimulatedContext(std::move(device)), isAndroid_(platform == Platform::ANDROID) {
    definePermissions();
    defineCamera();
    defineTargets();
    defineFilms();
  }

 private:
  using Action = std::function<void(const Arguments&)>;

  /// A function without an answer.
  void define(const std::string& name, Action action) {
    functions_[name] = [action](const Arguments& arguments) {
      action(arguments);
      return Value();
    };
  }
  /// One that does nothing while the camera is off.
  void defineWhileOn(const std::string& name, Action action) {
    // The check is made at the call, not at the definition. While the camera is off, the call is
    // dropped without an event.
    define(name, [this, action](const Arguments& arguments) {
      if (visit_) action(arguments);
    });
  }
  void afterWhile(uint32_t millis, Later<void()> work) {
    after(millis, [work] { work(); });
  }

  // ---- permissions ---------------------------------------------------------------------------

  void definePermissions() {
    // Each function takes its own copy of the permission, since the loop's variables are gone when
    // it is called.
    for (const auto& [name, permission] :
         {std::pair{"getCameraPermissionStatusAR", Permission::CAMERA},
          {"getCameraRollPermissionStatusAR", Permission::CAMERA_ROLL},
          {"getRecordAudioPermissionStatusAR", Permission::MICROPHONE}})
      functions_[name] = [this, asked = permission](auto&) { return statusOf(asked); };
    define("requestPermissionAR", [this](auto& arguments) { ask(arguments.at(0).asBool()); });
    // Allows everything even if the phone refuses requests, and reports nothing; the program sees
    // the change when it asks for a status.
    define("openPermissionAR", [this](auto&) { allowAll(); });
    define("getPushNotificatePermissionStatus",
           [this](auto&) { report("get_push_notificate_event", refuses() ? "false" : "true"); });
  }

  bool refuses() const { return device_->has(Trouble::REFUSE); }

  int32_t statusOf(Permission permission) const {
    // An allowance counts before a refusal. With neither, the answer is 4 on Android and 2
    // elsewhere.
    if (device_->isAllowed(permission)) return AUTHORIZED;
    if (refuses()) return DENIED;
    return isAndroid_ ? NOT_CHECKED : NOT_DETERMINED;
  }

  void ask(bool wasAskedBefore) {
    // A repeated request that is refused gets just this event, without a result. The first refused
    // one gets the result "false".
    if (refuses() && wasAskedBefore)
      return report("result_requested_permissions_induction_permission_event");
    if (!refuses()) allowAll();
    report("result_requested_permissions_event", refuses() ? "false" : "true");
  }

  void allowAll() {
    for (const auto each : {Permission::CAMERA, Permission::CAMERA_ROLL, Permission::MICROPHONE})
      device_->allow(each);
  }

  // ---- the camera ----------------------------------------------------------------------------

  void defineCamera() {
    functions_["createAR"] = nothing;
    functions_["startAR"] = nothing;  // it is on since "initAR"
    define("exit", [](auto&) { Display::current().quit(); });
    functions_["initAR"] = [this](auto&) { return start(); };
    functions_["changeCameraAR"] = [this](auto&) { return turnAround(); };
    functions_["renderAR"] = [this](const Arguments& arguments) {
      return render(*arguments.at(0).as<Bitmap>());
    };
    // The still is moved out, so a second call gets empty bytes until the next capture. With the
    // camera off the answer is an empty value.
    functions_["getCaptureAR"] = [this](auto&) {
      return visit_ ? Value(std::exchange(visit_->still, {})) : Value();
    };
    defineWhileOn("pauseAR", [this](auto&) { setPaused(true); });
    defineWhileOn("resumeAR", [this](auto&) { setPaused(false); });
    defineWhileOn("finishAR", [this](auto&) { finish(); });
    defineWhileOn("captureRequestAR", [this](auto&) { capture(); });
    // Not tied to the camera being on: a picture can be saved after "finishAR".
    define("saveAR", [this](auto& arguments) { save(arguments); });
  }

  Value createdBlock() const {
    // Needs a visit. The back lens on Android gives 1280, 720, 90, 1920, 1080.
    const int32_t rotation = !isAndroid_ ? 0 : visit_->lens->isFront() ? 270 : 90;
    return blockOf({Lens::WIDTH, Lens::HEIGHT, rotation, Lens::STILL_WIDTH, Lens::STILL_HEIGHT});
  }

  Value start() {
    // A second "initAR" replaces the running visit, and with it the targets, the pause and an
    // unfetched still.
    visit_.emplace();
    // The listeners are added once and look up visit_ at each key, so they serve later visits too.
    // Added per visit, they would pile up.
    if (!std::exchange(hearsKeys_, true)) {
      for (const char* type : {WindowEvent::KEY_DOWN, WindowEvent::KEY_UP}) {
        Display::current().windowEvents().addEventListener(
            type, runtime::guard(this, [this](quorral::Event& event) {
              if (visit_ && static_cast<WindowEvent&>(event).input.key == COVER_KEY)
                visit_->recognizer.setCovered(event.type == WindowEvent::KEY_DOWN);
            }));
      }
    }
    // The program gets the block first and this event 300 ms later.
    afterWhile(START_MILLIS, runtime::guard(&*visit_, [this] { report("ready_ar_event"); }));
    return createdBlock();
  }

  Value turnAround() {
    if (!visit_) return nullptr;
    const bool isFront = !visit_->lens->isFront();
    // Just the lens changes; targets, search and pause stay. The block is made afterwards because
    // its rotation depends on the new side.
    visit_->lens.emplace(isFront);
    return createdBlock();
  }

  Value render(Bitmap& frame) {
    // Returns before update(), so a pause doesn't use up the news of a landing.
    if (!visit_ || visit_->isPaused) return nullptr;
    // A covered lens gives an opaque dark frame, and the recognizer still answers for it.
    visit_->recognizer.isCovered() ? frame.fill(0xFF181210) : visit_->lens->drawFrame(frame);
    return visit_->recognizer.update();
  }

  void setPaused(bool paused) {
    visit_->isPaused = paused;
    report(paused ? "pause_ar_event" : "resume_complete_ar_event");
  }

  void finish() {
    visit_.reset();
    // An unfinished film is dropped without being kept, but poster_ stays for sharing an earlier
    // one.
    recording_.reset();
    report("finished_ar_event");
    report("finished_complete_ar_event");
  }

  void capture() {
    if (device_->has(Trouble::NO_ANSWER)) return;
    afterWhile(STILL_MILLIS, runtime::guard(&*visit_, [this] {
                 // Taken after the delay, so a change of lens in between counts. Android gets the
                 // still as the sensor lies, others get it upright, with width and height
                 // exchanged. It is stored before the event that makes the program fetch it.
                 visit_->still = visit_->lens->still(!isAndroid_);
                 report("capture_complete_ar_event", isAndroid_ ? "" : "stillChangeWidthHeight");
               }));
  }

  /// A bitmap, or words of alpha, red, green and blue with a width and a height.
  void save(const Arguments& arguments) {
    if (device_->has(Trouble::NO_ANSWER)) return;
    auto picture = arguments.at(0).maybe<Bitmap>();
    if (!picture) {
      picture = std::make_shared<Bitmap>(arguments.at(1).asInt(), arguments.at(2).asInt(), false);
      const runtime::Bytes& words = arguments[0].asBytes();
      // The copy below trusts this size: with more words than the bitmap holds it would write past
      // its end.
      if (words.size() != picture->size()) throw std::invalid_argument("a picture of another size");
      // Each opaque pixel takes the next one's alpha.
      std::copy(words.begin() + 1, words.end(), picture->data());
    }
    // A picture that couldn't be kept gives no event.
    if (keepOnPhone("camera-roll", ".png", picture->encodePng())) report("save_complete_ar_event");
  }

  void defineTargets() {
    defineWhileOn("resetRecognizerAR", [this](auto&) { visit_->recognizer.reset(); });
    defineWhileOn("toggleRecognizerAR",
                  [this](auto& on) { visit_->recognizer.setEnabled(on.at(0).asBool()); });
    defineWhileOn("addTargetAR", [this](auto& id) { visit_->recognizer.add(id.at(0).asInt()); });
    defineWhileOn("removeTargetAR",
                  [this](auto& id) { visit_->recognizer.remove(id.at(0).asInt()); });
    defineWhileOn("startAppearanceAR",
                  [this](auto& id) { visit_->recognizer.startAppearance(id.at(0).asInt()); });
    defineWhileOn("unprojectAR", [this](const Arguments& arguments) {
      // The program sends whole numbers: 5000 / 10000 is a rate of 0.5. FIXED_ONE is a double, so
      // the fraction isn't cut off.
      visit_->recognizer.place(arguments.at(0).asInt(),
                               {arguments.at(1).asInt() / Recognizer::FIXED_ONE,
                                arguments.at(2).asInt() / Recognizer::FIXED_ONE});
    });
  }

  // ---- films ---------------------------------------------------------------------------------

  void defineFilms() {
    functions_["isSupportedScreenRecord"] = [this](auto&) {
      return !device_->has(Trouble::NO_RECORDING);
    };
    define("setupScreenRecord", [this](auto&) { askForConsent(); });
    define("startScreenRecord", [this](auto&) { startRecording(); });
    define("stopScreenRecord", [this](auto&) { stopRecording(); });
    // The first argument is the film's path in the storage and the second the text. The poster is
    // the latest film's, whatever path is given.
    define("shareScreenRecord", [this](const Arguments& arguments) {
      openShareSheet(*device_,
                     {arguments.at(1).asText(), poster_,
                      runtime::folders().storage.read(arguments.at(0).asText())},
                     true);
    });
  }

  /// Answers whether the recording may begin.
  bool reportSetUp() {
    const bool isDenied = refuses() || device_->has(Trouble::NO_RECORDING);
    report(isDenied ? "canceled_screen_recording_event" : "setuped_screen_recording_event");
    return !isDenied;
  }

  void askForConsent() {
    const auto question = std::make_shared<View>("recordingConsent",
                                                 View::Manner{.isModal = true, .takesFocus = true});
    question->addText("The screen will be recorded.", {40, 500, 560, 120}, 32, View::PAPER);
    device_->screen().open(question);
    // The question closes itself after 500 ms, and the result follows one picture's time later.
    after(CONSENT_MILLIS, [this, question] {
      question->dispose();
      after(PICTURE_MILLIS, [this] { reportSetUp(); });  // the focus is back by then
    });
  }

  void startRecording() {
    // On Android the result was reported after the consent, so it isn't repeated here. Elsewhere
    // this is where a refusal stops the recording.
    if (!isAndroid_ && !reportSetUp()) return;
    // Replaces a recording that wasn't stopped, so that its chain of pictures doesn't run beside
    // the new one.
    recording_.emplace();
    keepRecording();
  }

  void keepRecording() {
    afterWhile(PICTURE_MILLIS, runtime::guard(&*recording_, [this] {
                 // Orders the next picture before taking this one, so a failure in takePicture()
                 // doesn't break the chain. The chain ends with the recording that guards it.
                 keepRecording();
                 recording_->takePicture();
               }));
  }

  void stopRecording() {
    std::optional<std::string> film;
    // The first picture comes one interval after the start. A recording stopped sooner has none
    // and counts as canceled, as does a film that couldn't be kept.
    if (recording_ && recording_->firstPicture()) {
      poster_ = recording_->firstPicture();
      film = keepOnPhone("camera-roll", ".mp4", recording_->finish());
    }
    film ? report("stoped_screen_recording_event", *film)
         : report("canceled_screen_recording_event");
    // Comes last, since the poster and the film are taken from the recording.
    recording_.reset();
  }

  const bool isAndroid_;
  bool hearsKeys_ = false;
  // Empty while the camera is off.
  std::optional<Visit> visit_;
  std::optional<Recording> recording_;
  Ptr<Bitmap> poster_;  ///< of the latest film
};

}  // namespace

std::unique_ptr<NativeContext> openCameraExtension(Platform platform,
                                                   std::shared_ptr<SimulatedDevice> device) {
  return std::make_unique<CameraExtension>(platform, std::move(device));
}

}  // namespace phone
