#pragma once

// Sprite is the plain container and stands beside its base.
#include "platform/quorral/display/DisplayObjectContainer.h"
