#pragma once

#include "platform/runtime/Value.h"
#include "platform/skeleton/AttachmentLoader.h"

namespace skeleton {

/// Reads binary skeleton files in their 3.5 layout. One reader serves all models of a skeleton: it
/// reads the file once and then hands out copies that differ in nothing but their skins.
class SkeletonBinary {
 public:
  static constexpr int32_t BONE_ROTATE = 0, BONE_TRANSLATE = 1, BONE_SCALE = 2, BONE_SHEAR = 3;
  static constexpr int32_t SLOT_ATTACHMENT = 0, SLOT_COLOR = 1;
  static constexpr int32_t PATH_POSITION = 0, PATH_SPACING = 1, PATH_MIX = 2;
  static constexpr int32_t CURVE_LINEAR = 0, CURVE_STEPPED = 1, CURVE_BEZIER = 2;

  explicit SkeletonBinary(Ptr<AttachmentLoader> attachmentLoader);

  void setAttachmentLoader(Ptr<AttachmentLoader> loader) { attachmentLoader_ = std::move(loader); }
  /// Multiplies places and lengths.
  float getScale() const { return scale_; }
  void setScale(float scale) { scale_ = scale; }

  /// Throws DataError for a file that is broken or of another layout.
  Ptr<SkeletonData> readSkeletonData(const runtime::Bytes& bytes);
  /// Another copy of what readSkeletonData() read.
  Ptr<SkeletonData> readSkinData() const;

 private:
  Ptr<AttachmentLoader> attachmentLoader_;
  float scale_ = 1;
  /// Never handed out, so that no model's changes get into later copies.
  Ptr<const SkeletonData> skeletonData_;
};

}  // namespace skeleton
