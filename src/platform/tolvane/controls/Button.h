#pragma once

#include "platform/quorral/events/Touch.h"
#include "platform/quorral/text/TextField.h"
#include "platform/tolvane/controls/LayoutGroup.h"

namespace tolvane {

/// A skin with a label and an icon, each of which may differ from state to state. A tap is sent as
/// Event::TRIGGERED, which bubbles.
class Button : public Control {
 public:
  static constexpr const char* UP = "up";
  static constexpr const char* DOWN = "down";
  static constexpr const char* HOVER = "hover";
  static constexpr const char* DISABLED = "disabled";

  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  Button();
  void setEnabled(bool enabled) override;

  const std::string& label() const { return label_; }
  void setLabel(const std::string& label) { change(label_, label); }
  /// How the label is written; change it at any time.
  const Ptr<quorral::TextFormat>& labelFormat() const { return labelFormat_; }
  void setLabelFormat(const Ptr<quorral::TextFormat>& format);

  /// Fills the button. Null for a state shows the default skin.
  Ptr<DisplayObject> defaultSkin() const { return skinForState(""); }
  void setDefaultSkin(Ptr<DisplayObject> skin) { setSkinForState("", std::move(skin)); }
  Ptr<DisplayObject> skinForState(const std::string& state) const { return skins_.find(state); }
  void setSkinForState(const std::string& state, Ptr<DisplayObject> skin);
  /// Stands before the label in its own size.
  Ptr<DisplayObject> defaultIcon() const { return iconForState(""); }
  void setDefaultIcon(Ptr<DisplayObject> icon) { setIconForState("", std::move(icon)); }
  Ptr<DisplayObject> iconForState(const std::string& state) const { return icons_.find(state); }
  void setIconForState(const std::string& state, Ptr<DisplayObject> icon);

  double gap() const { return gap_; }  ///< between icon and label
  void setGap(double gap) { change(gap_, gap); }
  double paddingTop() const { return paddingTop_; }
  void setPaddingTop(double padding) { change(paddingTop_, padding); }
  double paddingBottom() const { return paddingBottom_; }
  void setPaddingBottom(double padding) { change(paddingBottom_, padding); }
  /// Grows about its middle while it is pressed.
  double scaleWhenDown() const { return scaleWhenDown_; }
  void setScaleWhenDown(double scale) { change(scaleWhenDown_, scale); }

  const std::string& currentState() const { return state_; }

 protected:
  void refresh() override;
  const runtime::ClassInfo* styleKind() const override { return &Button::classInfo(); }
  /// Every change of the state passes here.
  virtual void changeState(const std::string& state);
  /// A completed tap.
  virtual void trigger();
  /// The looks to try in turn; the last is the default one.
  virtual std::vector<std::string> looks() const { return {state_, ""}; }

 private:
  /// Objects by state, with the sizes that they had before the button stretched them.
  class Looks {
   public:
    void set(const std::string& state, Ptr<DisplayObject> object);
    Ptr<DisplayObject> find(const std::string& state) const;
    /// Shows the first that there is in `face` and takes the others out.
    Ptr<DisplayObject> show(quorral::Sprite& face, const std::vector<std::string>& states);
    Size naturalSize(const DisplayObject& object) const;

   private:
    struct Look {
      Ptr<DisplayObject> object;
      Size size;
    };
    std::map<std::string, Look> byState_;
    Ptr<DisplayObject> shown_;
  };

  void onTouch(const quorral::TouchEvent& event);
  void follow(const quorral::Touch& touch);
  Size textSize();
  void arrangeLabel(DisplayObject* icon);

  std::string state_ = UP, label_;
  Ptr<quorral::Sprite> face_;  ///< what grows under the finger
  Looks skins_, icons_;
  Ptr<quorral::TextFormat> labelFormat_;
  Ptr<quorral::TextField> text_;
  double gap_ = 6, paddingTop_ = 0, paddingBottom_ = 0, scaleWhenDown_ = 1;
  int32_t touchId_ = -1;
};

}  // namespace tolvane
