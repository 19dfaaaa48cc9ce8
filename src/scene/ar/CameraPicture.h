#pragma once

#include "extensions/ARExtension.h"
#include "platform/quorral/display/Image.h"

namespace yolkmote {

/// The live picture, as all who stand on it know it. Places on it are told in rates of its
/// displayed size.
struct CameraPicture {
  static constexpr double MAX_AR_TARGET_SCALE = 2.8;

  /// Of something at this distance that the player has made `own` times as large.
  static double scaleAt(double cameraDistance, double own = 1) {
    return cameraDistance > 0 ? std::min(MAX_AR_TARGET_SCALE, own * 0.05 / cameraDistance)
                              : MAX_AR_TARGET_SCALE;
  }
  quorral::Point toPlace(quorral::Point rates) const {
    const quorral::Rectangle size = image->bounds();
    return {size.width * rates.x, size.height * rates.y};
  }
  quorral::Point toRates(quorral::Point place) const {
    const quorral::Rectangle size = image->bounds();
    return {place.x / size.width, place.y / size.height};
  }
  /// The rates of the middle of the screen.
  quorral::Point middle() const {
    return {0.5 - ar.getCameraImageOffsetXY().x / image->bounds().width, 0.5};
  }
  /// A target of its own for somebody.
  int32_t addTarget() {
    ar.addTarget(++lastTargetId);
    return lastTargetId;
  }

  ARExtension& ar;
  Ptr<quorral::Image> image;
  bool isFacing = false;      ///< the front camera is in use
  bool isRecognizing = true;  ///< creatures stand on the scene, and are no stickers
  bool isRecording = false;
  int32_t lastTargetId = 0;
};

}  // namespace yolkmote
