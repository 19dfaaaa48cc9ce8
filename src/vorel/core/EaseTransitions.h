/*
 * Pairs the call that registers the curve families with the names by which a tween can ask for a
 * curve. The constants are plain text and register nothing themselves, so setup() has to run
 * before one of them is looked up. VorelGlobal sees to that when its state is first used.
 */
#pragma once

namespace vorel {

/// The curves that the framework adds to the display framework's own: the families "Quad", "Cubic",
/// "Quart", "Quint", "Sine", "Expo" and "Circ".
class EaseTransitions {
 public:
  // Runs inside the initialization of VorelGlobal's state, so it must not call VorelGlobal itself.
  static void setup();

  // Each name is "ease", then In, Out, InOut or OutIn, then a family. The family part is spelled
  // as in setup(), so "easeInQuad" belongs to "Quad"; renaming a family there means changing its
  // four constants here.
  static constexpr const char* EASE_IN_QUAD = "easeInQuad";
  static constexpr const char* EASE_OUT_QUAD = "easeOutQuad";
  static constexpr const char* EASE_IN_OUT_QUAD = "easeInOutQuad";
  static constexpr const char* EASE_OUT_IN_QUAD = "easeOutInQuad";
  static constexpr const char* EASE_IN_CUBIC = "easeInCubic";
  static constexpr const char* EASE_OUT_CUBIC = "easeOutCubic";
  static constexpr const char* EASE_IN_OUT_CUBIC = "easeInOutCubic";
  static constexpr const char* EASE_OUT_IN_CUBIC = "easeOutInCubic";
  static constexpr const char* EASE_IN_QUART = "easeInQuart";
  static constexpr const char* EASE_OUT_QUART = "easeOutQuart";
  static constexpr const char* EASE_IN_OUT_QUART = "easeInOutQuart";
  static constexpr const char* EASE_OUT_IN_QUART = "easeOutInQuart";
  static constexpr const char* EASE_IN_QUINT = "easeInQuint";
  static constexpr const char* EASE_OUT_QUINT = "easeOutQuint";
  static constexpr const char* EASE_IN_OUT_QUINT = "easeInOutQuint";
  static constexpr const char* EASE_OUT_IN_QUINT = "easeOutInQuint";
  static constexpr const char* EASE_IN_SINE = "easeInSine";
  static constexpr const char* EASE_OUT_SINE = "easeOutSine";
  static constexpr const char* EASE_IN_OUT_SINE = "easeInOutSine";
  static constexpr const char* EASE_OUT_IN_SINE = "easeOutInSine";
  static constexpr const char* EASE_IN_EXPO = "easeInExpo";
  static constexpr const char* EASE_OUT_EXPO = "easeOutExpo";
  static constexpr const char* EASE_IN_OUT_EXPO = "easeInOutExpo";
  static constexpr const char* EASE_OUT_IN_EXPO = "easeOutInExpo";
  static constexpr const char* EASE_IN_CIRC = "easeInCirc";
  static constexpr const char* EASE_OUT_CIRC = "easeOutCirc";
  static constexpr const char* EASE_IN_OUT_CIRC = "easeInOutCirc";
  static constexpr const char* EASE_OUT_IN_CIRC = "easeOutInCirc";
};

}  // namespace vorel
