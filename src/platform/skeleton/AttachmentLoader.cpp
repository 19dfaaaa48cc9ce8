/*
 * Supplies the attachments that a skeleton asks for, either drawn from an atlas or covering one
 * whole texture. The atlas loader looks up a drawing by path for each region or mesh and throws
 * when there is none, while the texture loader fills one region in its constructor and hands it to
 * each attachment it makes. Both inherit the making of bounding boxes and paths, which need only a
 * name.
 */
#include "platform/skeleton/AttachmentLoader.h"

#include "platform/runtime/ByteStream.h"

namespace skeleton {

Ptr<BoundingBoxAttachment> AttachmentLoader::newBoundingBox(const Skin&, const std::string& name) {
  return std::make_shared<BoundingBoxAttachment>(name);
}

Ptr<PathAttachment> AttachmentLoader::newPath(const Skin&, const std::string& name) {
  return std::make_shared<PathAttachment>(name);
}

const AtlasRegion& AtlasAttachmentLoader::region(const std::string& name,
                                                 const std::string& path) const {
  // The path alone picks the drawing; the name serves the error text.
  if (const AtlasRegion* region = atlas_->find(path)) return *region;
  throw runtime::DataError("the atlas has no drawing \"" + path + "\" for the attachment \"" +
                           name + "\"");
}

Ptr<RegionAttachment> AtlasAttachmentLoader::newRegion(const Skin&, const std::string& name,
                                                       const std::string& path) {
  return std::make_shared<RegionAttachment>(name, region(name, path));
}

Ptr<MeshAttachment> AtlasAttachmentLoader::newMesh(const Skin&, const std::string& name,
                                                   const std::string& path) {
  return std::make_shared<MeshAttachment>(name, region(name, path));
}

TextureAttachmentLoader::TextureAttachmentLoader(Ptr<runtime::Object> texture, float width,
                                                 float height) {
  auto page = std::make_shared<AtlasPage>();
  page->width = region_.width = region_.originalWidth = width;
  page->height = region_.height = region_.originalHeight = height;
  page->texture = std::move(texture);
  // This comes last, because the move leaves `page` null.
  region_.page = std::move(page);
}

Ptr<RegionAttachment> TextureAttachmentLoader::newRegion(const Skin&, const std::string& name,
                                                         const std::string& path) {
  auto attachment = std::make_shared<RegionAttachment>(name, region_);
  attachment->path = path;
  attachment->width = region_.width;
  attachment->height = region_.height;
  // Has to follow the two size assignments, since the offsets depend on them.
  attachment->updateOffset();
  return attachment;
}

Ptr<MeshAttachment> TextureAttachmentLoader::newMesh(const Skin&, const std::string& name,
                                                     const std::string&) {
  return std::make_shared<MeshAttachment>(name, region_);
}

}  // namespace skeleton
