#pragma once

#include "Picture.h"

namespace packer {

/// A picture on its way into an atlas, and where it came to lie.
struct Frame {
  std::string name;
  Picture picture;

  /// What is left of the picture without its transparent margin.
  int32_t trimX = 0, trimY = 0;
  int32_t width = 0, height = 0;
  /// Where that part lies on the page.
  int32_t x = 0, y = 0;
};

/// Places the frames two pixels apart and draws them onto one page of at most 2048 x 2048; first it
/// trims them, unless `whole`. Around a frame that is filled up to its edge, the edge is repeated
/// one pixel outwards, so that pictures drawn side by side or scaled show no seam.
Picture makePage(std::vector<Frame>& frames, bool whole = false);

/// The atlas document. frameX and frameY are 0 or negative: the way from the left upper corner of
/// the part on the page back to that of the whole picture.
std::string atlasXml(const std::string& imagePath, const std::vector<Frame>& frames);

/// The atlas text that skeletons use.
std::string atlasText(const std::string& imagePath, const Picture& page,
                      const std::vector<Frame>& frames);

}  // namespace packer
