#pragma once

namespace yolkmote {

/// How the game's text inputs, buttons, sliders and scroll bars look. A control whose user object
/// has AR_SCENE under "scene" gets the look of the AR camera.
namespace controlStyles {
constexpr const char* SCENE = "scene";
constexpr const char* AR_SCENE = "ARScene";

void install();
void remove();
}  // namespace controlStyles

}  // namespace yolkmote
