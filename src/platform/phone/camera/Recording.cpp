/*
 * Films the stage at a fixed rate. A call of takePicture() compares the time since begin() with
 * the number of pictures counted so far, renders the stage into a texture if one is due, reads
 * that back into a bitmap and hands it to the video writer. The first call sets up writer, texture
 * and bitmaps in the size of the view port at that moment.
 */
#include "platform/phone/camera/Recording.h"

#include "platform/quorral/core/Display.h"
#include "platform/quorral/rendering/ReadTarget.h"
#include "platform/runtime/Clock.h"

namespace phone {

using quorral::Display;
using runtime::Bitmap;

void Recording::begin() {
  const quorral::Rectangle& shown = Display::current().viewPort();
  const auto width = static_cast<int32_t>(shown.width), height = static_cast<int32_t>(shown.height);
  canvas_ = quorral::Texture::target(width, height);
  first_ = std::make_shared<Bitmap>(width, height, false);
  latest_ = std::make_shared<Bitmap>(width, height, false);
  writer_.emplace(runtime::VideoWriter::Settings{
      .width = width, .height = height, .picturesPerSecond = PICTURES_PER_SECOND});
  began_ = runtime::getTimer();
}

void Recording::takePicture() {
  if (!writer_) begin();
  // After a slow frame the picture is repeated, for a second at most.
  const int64_t due = int64_t{runtime::getTimer() - began_} * PICTURES_PER_SECOND / 1000 + 1;
  if (taken_ >= due) return;
  // first_ is drawn into only once, so firstPicture() keeps showing the start of the film.
  Bitmap& picture = taken_ == 0 ? *first_ : *latest_;
  quorral::Stage& stage = Display::current().stage();
  quorral::Painter& painter = Display::current().painter();
  painter.beginTarget(*canvas_, {0, 0, stage.stageWidth(), stage.stageHeight()});
  stage.render(painter);
  quorral::readTarget(painter, picture);
  painter.endTarget();
  // After a gap of 3 s, due is 46 while taken_ may be 1: taken_ jumps to 31 and 15 copies are
  // written.
  for (taken_ = std::max(taken_, due - PICTURES_PER_SECOND); taken_ < due; ++taken_)
    writer_->addPicture(picture);
}

}  // namespace phone
