#pragma once

#include "platform/quorral/textures/Texture.h"
#include "platform/runtime/Value.h"

namespace yolkmote {

/// The middle of a decoded picture, round and with the line around it that avatars have. Null stays
/// null.
runtime::Ptr<quorral::Texture> roundPicture(const runtime::Ptr<quorral::Texture>& picture);

/// The same of a picture's file. It is decoded and cut once for all who show it; null when it can't
/// be decoded.
void loadRoundPicture(const runtime::Bytes& file,
                      runtime::Later<void(runtime::Ptr<quorral::Texture>)> callback);

}  // namespace yolkmote
