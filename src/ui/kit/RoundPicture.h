#pragma once

#include "platform/quorral/textures/Texture.h"

namespace yolkmote {

/// The middle of a decoded picture, round and with the line around it that avatars have. Null stays
/// null.
runtime::Ptr<quorral::Texture> roundPicture(const runtime::Ptr<quorral::Texture>& picture);

}  // namespace yolkmote
