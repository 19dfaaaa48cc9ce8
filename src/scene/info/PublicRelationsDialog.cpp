#include "scene/info/PublicRelationsDialog.h"

#include "engine/resources/TextureCollector.h"
#include "platform/runtime/Files.h"
#include "ui/kit/OnTouch.h"
#include "ui/share/PRShareDialog.h"
#include "vorel/core/VorelGlobal.h"

namespace yolkmote {

namespace {
/// The name comes from a mail.
bool namesPicture(const std::string& name) {
  return !name.empty() && !runtime::folders().package.resolve(name).empty() &&
         !runtime::folders()
              .package.resolve(vorel::VorelGlobal::makePathFromName(name, ".png"))
              .empty();
}
}  // namespace

void PublicRelationsDialog::show(const std::string& message, const std::string& imagePath,
                                 int32_t identifiedPresentId, Later<void()> callback) {
  push<PublicRelationsDialog>(message, namesPicture(imagePath) ? imagePath : "",
                              identifiedPresentId, callback);
}

PublicRelationsDialog::PublicRelationsDialog(std::string message, std::string imagePath,
                                             int32_t identifiedPresentId,
                                             const Later<void()>& callback)
    : ModalScene({.layout = "PublicRelationsDialog",
                  .menu = VISIBLE_ON_LOWER_SPRITE,
                  .type = TYPE_CAPTURED_COVER},
                 callback),
      message_(std::move(message)),
      imagePath_(std::move(imagePath)),
      identifiedPresentId_(identifiedPresentId) {}

void PublicRelationsDialog::layoutBuilt(const BuildResult&) {
  setText("message", message_);
  setPicture("image", imagePath_);
  onTouch(part("bg"), quorral::TouchPhase::ENDED, [this] { share(); });
}

void PublicRelationsDialog::share() {
  part("bg")->setTouchable(false);
  const auto& picture = part<quorral::Image>("image")->texture();
  PRShareDialog::show(identifiedPresentId_, picture ? picture->bitmap() : nullptr,
                      guard(this, [this] { close(); }));
}

void PublicRelationsDialog::dispose() {
  if (!isDisposed() && !imagePath_.empty()) TextureCollector::clearAtName(imagePath_);
  ModalScene::dispose();
}

}  // namespace yolkmote
