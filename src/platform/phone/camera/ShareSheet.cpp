/*
 * Simulates a phone's share sheet. The extension's share functions gather text and picture from
 * their arguments into a Post and open a modal view with a preview and two buttons. Both buttons
 * and the back action end in one closure, which writes the post to files if it was shared, tells
 * the caller and disposes the view. The files get names that are still free in the storage folder.
 */
#include "platform/phone/camera/ShareSheet.h"

#include "platform/phone/Screen.h"
#include "platform/phone/SimulatedContext.h"
#include "platform/quorral/textures/Texture.h"
#include "platform/runtime/Clock.h"
#include "platform/runtime/Device.h"
#include "platform/runtime/Files.h"

namespace phone {

namespace {

constexpr double SHEET_TOP = 436;
constexpr Rectangle PREVIEW = {32, SHEET_TOP + 100, 240, 426};

void addPreview(View& sheet, const Ptr<runtime::Bitmap>& picture) {
  const auto image =
      sheet.addChild(std::make_shared<quorral::Image>(quorral::Texture::fromBitmap(picture)));
  // The smaller factor fits the whole picture into the frame without distortion: 480 x 480 gives
  // min(0.5, 0.8875) = 0.5, so it fills the width and leaves room above and below.
  const double scale =
      std::min(PREVIEW.width / picture->width(), PREVIEW.height / picture->height());
  image->alignPivot();
  image->setScaleX(scale);
  image->setScaleY(scale);
  image->setX(PREVIEW.x + PREVIEW.width / 2);
  image->setY(PREVIEW.y + PREVIEW.height / 2);
}

void publish(const Post& post) {
  // A film goes before the picture, which is then only its first frame. The text gets a file of
  // its own in either case.
  if (post.film) {
    keepOnPhone("shared", ".mp4", *post.film);
  } else if (post.picture) {
    keepOnPhone("shared", ".png", post.picture->encodePng());
  }
  if (!post.text.empty()) keepOnPhone("shared", ".txt", {post.text.begin(), post.text.end()});
}

/// Android's sheet takes the focus and tells nothing; that of iOS tells how it ended.
class ShareExtension : public SimulatedContext {
 public:
  ShareExtension(Platform platform, std::shared_ptr<SimulatedDevice> device)
      : SimulatedContext(std::move(device)), isAndroid_(platform == Platform::ANDROID) {
    const auto share = [this](const Arguments& items) { return open(items); };
    functions_ = {{"isSupported", [](auto&) { return true; }},
                  {"setLogEnabled", nothing},
                  {"shareItems", share},
                  {"shareTailored", share}};
  }

 private:
  Value open(const Arguments& items) {
    Post post;
    // The arguments may come in whatever order; of several texts or several objects the last one
    // counts.
    for (const Value& item : items) {
      if (item.isText()) post.text = item.asText();
      if (item.isObject()) post.picture = item.as<runtime::Bitmap>();
    }
    openShareSheet(*device_, std::move(post), isAndroid_, runtime::guard(this, [this](bool shared) {
      // On Android the end of the sheet is not reported to the program.
      if (!isAndroid_) report(shared ? "SHARED" : "CANCELED");
    }));
    return nullptr;
  }

  const bool isAndroid_;
};

}  // namespace

std::optional<std::string> keepOnPhone(const std::string& folder, const std::string& ending,
                                       const runtime::Bytes& content) {
  const runtime::Folder& storage = runtime::folders().storage;
  // The time in milliseconds makes a free name likely, and counting up makes it certain when two
  // files fall into the same one. The lambda reads number by reference, so every later name()
  // gives the name the loop settled on.
  int64_t number = runtime::unixMillis();
  const auto name = [&] { return "phone/" + folder + "/" + std::to_string(number) + ending; };
  while (storage.exists(name())) ++number;
  try {
    storage.write(name(), content);
  } catch (const runtime::FileError& error) {
    runtime::device::debugPrint(error.what());
    return std::nullopt;
  }
  runtime::device::debugPrint("The phone has written " + storage.resolve(name()));
  return name();
}

void openShareSheet(SimulatedDevice& device, Post post, bool takesFocus, Later<void(bool)> closed) {
  const auto sheet = std::make_shared<View>(
      "shareSheet", View::Manner{.place = View::BOTTOM, .isModal = true, .takesFocus = takesFocus});
  sheet
      ->addChild(
          std::make_shared<quorral::Quad>(View::WIDTH, View::HEIGHT - SHEET_TOP, View::PAPER))
      ->setY(SHEET_TOP);
  sheet->addText("Share", {0, SHEET_TOP + 20, View::WIDTH, 60}, 34);
  if (post.picture) addPreview(*sheet, post.picture);
  // Beside a preview the text starts at 32 + 240 + 20 = 292, otherwise at the preview's own left
  // edge, 32.
  const double left = post.picture ? PREVIEW.right() + 20 : PREVIEW.x;
  sheet->addText(post.text, {left, PREVIEW.y, View::WIDTH - PREVIEW.x - left, PREVIEW.height}, 22);

  // The sheet holds this closure through onBack and its buttons, so it captures a plain pointer: a
  // shared one would make the sheet own itself.
  const auto close = [view = sheet.get(), post, closed](bool isShared) {
    if (isShared) publish(post);
    closed(isShared);
    // dispose() is called from a closure that belongs to the sheet, so the sheet must outlive this
    // call.
    runtime::keepForNow(view->self());
    view->dispose();
  };
  sheet->onBack = [close] { close(false); };
  // The button copies onBack, which therefore has to be set before.
  sheet->addButton("cancel", "Cancel", {32, 1010, 272, 88}, sheet->onBack);
  sheet->addButton("share", "Share", {336, 1010, 272, 88}, [close] { close(true); });
  device.screen().open(sheet);
}

std::unique_ptr<NativeContext> openShareExtension(Platform platform,
                                                  std::shared_ptr<SimulatedDevice> device) {
  return std::make_unique<ShareExtension>(platform, std::move(device));
}

}  // namespace phone
