#pragma once

namespace runtime {
struct InputEvent;
}

namespace quorral {

class Painter;

/// What the system lays over the program: it is no part of the stage, so neither the program's
/// locks nor its suspension concern it, and no picture of the stage shows it.
class Overlay {
 public:
  virtual ~Overlay() = default;

  /// Sees all input first, with positions in stage points; true keeps it from the program.
  virtual bool takes(const runtime::InputEvent& input) = 0;
  /// Once a frame.
  virtual void advance() = 0;
  /// Whether changes must be drawn although the program is suspended.
  virtual bool needsPictures() const = 0;
  virtual void render(Painter& painter) = 0;
};

}  // namespace quorral
