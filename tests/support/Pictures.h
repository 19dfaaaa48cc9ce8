#pragma once

#include <string>

#include "platform/runtime/Bitmap.h"

/// What the window shows now, also written to build/pictures/NAME.png to be looked at.
runtime::Ptr<runtime::Bitmap> takePicture(const std::string& name);
