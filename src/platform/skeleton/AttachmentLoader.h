#pragma once

#include "platform/skeleton/Skin.h"

namespace skeleton {

/// Makes the attachments of a skeleton that is being read. Null leaves an attachment out.
class AttachmentLoader {
 public:
  virtual ~AttachmentLoader() = default;
  virtual Ptr<RegionAttachment> newRegion(const Skin& skin, const std::string& name,
                                          const std::string& path) = 0;
  virtual Ptr<MeshAttachment> newMesh(const Skin& skin, const std::string& name,
                                      const std::string& path) = 0;
  virtual Ptr<BoundingBoxAttachment> newBoundingBox(const Skin& skin, const std::string& name);
  virtual Ptr<PathAttachment> newPath(const Skin& skin, const std::string& name);
};

/// Finds the drawings in an atlas; throws DataError for one that it lacks.
class AtlasAttachmentLoader : public AttachmentLoader {
 public:
  explicit AtlasAttachmentLoader(Ptr<const Atlas> atlas) : atlas_(std::move(atlas)) {}
  Ptr<RegionAttachment> newRegion(const Skin& skin, const std::string& name,
                                  const std::string& path) override;
  Ptr<MeshAttachment> newMesh(const Skin& skin, const std::string& name,
                              const std::string& path) override;

 private:
  const AtlasRegion& region(const std::string& name, const std::string& path) const;

  Ptr<const Atlas> atlas_;
};

/// Shows one whole texture, whatever the path. Regions get the texture's size.
class TextureAttachmentLoader : public AttachmentLoader {
 public:
  TextureAttachmentLoader(Ptr<runtime::Object> texture, float width, float height);
  Ptr<RegionAttachment> newRegion(const Skin& skin, const std::string& name,
                                  const std::string& path) override;
  Ptr<MeshAttachment> newMesh(const Skin& skin, const std::string& name,
                              const std::string& path) override;

 private:
  AtlasRegion region_;
};

}  // namespace skeleton
