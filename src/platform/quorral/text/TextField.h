#pragma once

#include "platform/quorral/display/DisplayObjectContainer.h"
#include "platform/quorral/display/Mesh.h"
#include "platform/quorral/text/TextFormat.h"

namespace quorral {

struct TextOptions {
  bool autoScale = false;         ///< smaller until the text fits
  std::string autoSize = "none";  ///< "horizontal", "vertical", "bothDirections"
  bool wordWrap = true;
  double padding = 0;
};

/// Turns a text into meshes; registered under the font names that it serves. All others are served
/// by one that draws each text as a picture of its own.
class TextCompositor : public runtime::Object {
 public:
  /// Fills the field's container with meshes for a text in a box of the given size. Answers
  /// the room that the lines take.
  virtual Rectangle fillMeshes(DisplayObjectContainer& meshes, double width, double height,
                               const std::string& text, const TextFormat& format,
                               const TextOptions& options) = 0;
};

/// A box with a text, composed when it is looked at after a change.
class TextField : public DisplayObjectContainer {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  TextField() : TextField(100, 30, "") {}
  TextField(double width, double height, std::string text)
      : TextField(width, height, std::move(text), nullptr) {}
  TextField(double width, double height, std::string text, Ptr<TextFormat> format);

  const std::string& text() const { return text_; }
  virtual void setText(const std::string& text);
  const Ptr<TextFormat>& format() const { return format_; }
  virtual void setFormat(Ptr<TextFormat> format);  ///< copied
  bool autoScale() const { return options_.autoScale; }
  void setAutoScale(bool autoScale);
  const std::string& autoSize() const { return options_.autoSize; }
  virtual void setAutoSize(const std::string& autoSize);
  bool wordWrap() const { return options_.wordWrap; }
  void setWordWrap(bool wordWrap);
  double padding() const { return options_.padding; }
  void setPadding(double padding);
  bool border() const { return border_ != nullptr; }
  void setBorder(bool border);

  double width() const override;
  void setWidth(double width) override;  ///< of the box; the text is laid out anew
  double height() const override;
  void setHeight(double height) override;
  /// The room that the lines take, whatever their letters, in the parent's space. In a box of that
  /// size they stay as they are.
  Rectangle textBounds() const;

  /// The text is composed at the next look; until then only this mark is set.
  virtual void setRequiresRecomposition();

  Rectangle getBounds(const DisplayObject* targetSpace) const override;
  Ptr<DisplayObject> hitTest(const Point& local) override;
  void render(Painter& painter) override;

  /// Compositors by font name; null takes one off.
  static void registerCompositor(Ptr<TextCompositor> compositor, const std::string& fontName);
  static Ptr<TextCompositor> getCompositor(const std::string& fontName);

 protected:
  void recomposeIfNeeded() const;
  /// Lays the text out into meshes(); the game's text fields replace it. What it changes in the
  /// format or the box asks for no further composition.
  virtual void composeText();
  const Ptr<Sprite>& meshes() const { return meshes_; }

  double boxWidth_, boxHeight_;
  Rectangle lines_;  ///< what composeText() has laid out, in the space of meshes()
  TextOptions options_;

 private:
  void layoutBorder();

  std::string text_;
  Ptr<TextFormat> format_;
  Ptr<Sprite> meshes_, border_;
  bool stale_ = true;
};

}  // namespace quorral
