#include <sanitizer/lsan_interface.h>

#include "platform/quorral/textures/TextureAtlas.h"
#include "platform/runtime/Files.h"
#include "platform/skeleton/Atlas.h"
#include "support/Damage.h"
#include "support/DisplayTest.h"
#include "support/Media.h"

namespace quorral {
namespace {

using runtime::Bitmap;
using runtime::Bytes;

class DamagedFilesTest : public DisplayTest {};

TEST_F(DamagedFilesTest, AreReadOrRefused) {
  const runtime::Folder build("build", runtime::Folder::Access::ReadOnly);
  const std::string photo =
      testsupport::makeMedia("photo.jpg", "-f lavfi -i testsrc=s=64x48 -frames:v 1");
  const auto page = Texture::fromBitmap(std::make_shared<Bitmap>(1552, 341));
  const auto readPicture = [](const Bytes& bytes) { Bitmap::decodeNow(bytes); };
  const auto readPhoto = [](const Bytes& bytes) {
    const __lsan::ScopedDisabler theLibraryLeaksBrokenOnes;
    Bitmap::decodeNow(bytes);
  };
  const auto readAtlas = [&](const Bytes& bytes) {
    const TextureAtlas atlas(page, bytes);
    for (const std::string& name : atlas.getNames("")) atlas.getTexture(name);
  };
  const auto readSkeletonAtlas = [](const Bytes& bytes) {
    const skeleton::Atlas atlas(std::string(bytes.begin(), bytes.end()));
    for (const auto& region : atlas.regions()) skeleton::TextureMap{region};
  };
  const struct {
    std::string file;
    std::function<void(const Bytes&)> read;
  } cases[] = {
      {"package/rsrc/utensil/utensil-1.png", readPicture},
      {photo.substr(photo.find('/') + 1), readPhoto},
      {"package/embedded/Loading1.xml", readAtlas},
      {"package/rsrc/yolkmote/3/yolkmote-3-manually_spine.atlas", readSkeletonAtlas},
  };
  for (const auto& [file, read] : cases) {
    const Bytes whole = build.read(file).value();
    EXPECT_NO_THROW(read(whole)) << file;
    const int32_t refused = readDamaged(whole, 500, read);
    EXPECT_GT(refused, 0) << file;
    EXPECT_LT(refused, 500) << file;
  }
}

}  // namespace
}  // namespace quorral
