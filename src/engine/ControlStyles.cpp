#include "engine/ControlStyles.h"

#include "engine/Engine.h"
#include "engine/resources/TextureCollector.h"
#include "platform/quorral/display/Image.h"
#include "platform/runtime/Shutdown.h"
#include "platform/tolvane/controls/ScrollBar.h"
#include "platform/tolvane/controls/Slider.h"
#include "platform/tolvane/controls/TextArea.h"
#include "vorel/text/ApplicationContext.h"
#include "vorel/text/PartialBitmapFont.h"

namespace yolkmote::controlStyles {

namespace {

using quorral::Image;
using quorral::Quad;
using quorral::Rectangle;
using quorral::TextFormat;
using tolvane::Button;
using tolvane::ScrollBar;
using tolvane::Slider;

constexpr const char* FACE = "std";
constexpr const char* BUTTON_FONT = "std-button";
constexpr uint32_t TEXT_COLOR = 0x333333, WHITE = 0xFFFFFF;

bool belongsToArScene(const tolvane::Control& control) {
  const auto scene = control.userObject().find(SCENE);
  return scene != control.userObject().end() && scene->second == Value(AR_SCENE);
}

Ptr<Image> sliced(const Ptr<Texture>& texture, const Rectangle& grid) {
  auto image = std::make_shared<Image>(texture);
  image->setScale9Grid(grid);
  return image;
}

Ptr<Quad> plain(double width, double height, uint32_t color) {
  return std::make_shared<Quad>(width, height, color);
}

// Texts

void fillWithWhite(tolvane::TextInput& input) {
  if (input.width() == 0) input.setWidth(180);
  if (input.height() == 0) input.setHeight(50);
  input.setBackgroundSkin(plain(input.width(), input.height(), WHITE));
}

void styleTextInput(tolvane::TextInput& input) {
  TextFormat format(vorel::ApplicationContext::getFontName(FACE), 30, TEXT_COLOR);
  format.setBold(true);
  input.editor()->format()->copyFrom(format);
  input.setGap(10);
  fillWithWhite(input);
}

void styleTextArea(tolvane::TextArea& area) {
  const TextFormat format(vorel::ApplicationContext::getFontName(FACE), 30, TEXT_COLOR);
  area.editor()->format()->copyFrom(format);
  fillWithWhite(area);
}

// Buttons

void styleButton(Button& button) {
  constexpr int32_t SIZE = 14;
  // One font for the labels of all buttons.
  if (!vorel::PartialBitmapFont::find(BUTTON_FONT)) {
    const auto font = vorel::PartialBitmapFont::createFont(FACE, SIZE);
    font->setName(BUTTON_FONT);
    quorral::TextField::registerCompositor(font, BUTTON_FONT);
  }
  button.labelFormat()->copyFrom(TextFormat(BUTTON_FONT, SIZE, WHITE));
  if (button.width() != 0 && button.height() != 0) {
    button.setDefaultSkin(plain(10, 10, 0x333333));
    button.setSkinForState(Button::DOWN, plain(10, 10, 0x666666));
  }
  button.setPaddingBottom(6);
  button.setScaleWhenDown(1.1);
}

// Sliders

struct SliderTextures {
  Ptr<Texture> thumb, minimum, maximum;
};

void dress(Slider& slider, const SliderTextures& textures) {
  Button &thumb = *slider.thumb(), &minimum = *slider.minimumTrack(),
         &maximum = *slider.maximumTrack();
  minimum.setScaleWhenDown(1);
  if (slider.direction() != Slider::HORIZONTAL) {
    thumb.setDefaultSkin(plain(30, 15, 0xFF0000));
    thumb.setSkinForState(Button::DOWN, plain(34, 19, 0xFF8888));
    minimum.setDefaultSkin(plain(8, 100, 0x00FFEE));
    minimum.setSkinForState(Button::DOWN, plain(8, 100, 0x88EEAA));
    return;
  }
  thumb.setDefaultSkin(std::make_shared<Image>(textures.thumb));
  minimum.setDefaultSkin(sliced(textures.minimum, {12, 10, 1, 1}));
  slider.setTrackLayoutMode("split");
  const auto& end = textures.maximum;
  maximum.setDefaultSkin(end ? sliced(end, {end->width() / 2, end->height() / 2, 1, 1}) : nullptr);
  maximum.setScaleWhenDown(1);
}

void styleSlider(Slider& slider) {
  const auto textures = std::make_shared<SliderTextures>();
  const runtime::Later<void()> finish =
      guard(&slider, [&slider, textures] { dress(slider, *textures); });
  const auto load = [&](const char* name, Ptr<Texture> SliderTextures::*field) {
    TextureCollector::loadTexture(name, always([=](const Ptr<Texture>& texture) {
                                    (*textures).*field = texture;
                                    if (textures->thumb && textures->minimum && textures->maximum)
                                      Engine::addSequentialCallback(finish);
                                  }));
  };
  if (belongsToArScene(slider)) {
    load("ar0@light", &SliderTextures::thumb);
    load("ar0@bar_light01", &SliderTextures::maximum);
    load("ar0@bar_light02", &SliderTextures::minimum);
  } else {
    textures->maximum = Engine::assetManager().getTexture("assets-empty");
    load("setting0@soundbtn", &SliderTextures::thumb);
    load("setting0@soundbar01", &SliderTextures::minimum);
  }
}

// Scroll bars

ScrollBar::PartFactory pictureButton(const std::string& name) {
  return [name] {
    auto button = std::make_shared<Button>();
    button->setDefaultSkin(sliced(Engine::assetManager().getTexture(name), {11, 22, 1, 2}));
    return button;
  };
}

void styleScrollBar(ScrollBar& bar) {
  const bool isAr = belongsToArScene(bar);
  bar.setThumbFactory(pictureButton(isAr ? "assets-scrollbar04" : "assets-scrollbar_front"));
  bar.setPaddingTop(1);
  bar.setPaddingBottom(1);
  bar.setMinimumTrackFactory(pictureButton(isAr ? "assets-scrollbar03" : "assets-scrollbar_back"));
}

}  // namespace

void install() {
  tolvane::Control::setStyle<tolvane::TextArea>(styleTextArea);
  tolvane::Control::setStyle<tolvane::TextInput>(styleTextInput);
  tolvane::Control::setStyle<Button>(styleButton);
  tolvane::Control::setStyle<Slider>(styleSlider);
  tolvane::Control::setStyle<ScrollBar>(styleScrollBar);
  runtime::atShutdown(remove);
}

void remove() {
  tolvane::Control::setStyle<tolvane::TextArea>(nullptr);
  tolvane::Control::setStyle<tolvane::TextInput>(nullptr);
  tolvane::Control::setStyle<Button>(nullptr);
  tolvane::Control::setStyle<Slider>(nullptr);
  tolvane::Control::setStyle<ScrollBar>(nullptr);
  quorral::TextField::registerCompositor(nullptr, BUTTON_FONT);
}

}  // namespace yolkmote::controlStyles
