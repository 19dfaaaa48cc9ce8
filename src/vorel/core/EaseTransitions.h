#pragma once

namespace vorel {

/// The curves that the framework adds to the display framework's own: the families "Quad", "Cubic",
/// "Quart", "Quint", "Sine", "Expo" and "Circ".
class EaseTransitions {
 public:
  static void setup();
};

}  // namespace vorel
