#include "journeys/harness/Inspection.h"

#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "journeys/harness/Sight.h"
#include "platform/tolvane/controls/ScrollBar.h"
#include "platform/tolvane/controls/TrackControl.h"
#include "ui/guide/GuideTalkPanel.h"
#include "ui/menu/ResidentMenuUI_Yolkmote.h"
#include "util/StringUtil.h"
#include "vorel/text/ApplicationContext.h"
#include "vorel/text/ColorTextField.h"

namespace inspection {

using quorral::DisplayObject;
using quorral::Point;
using quorral::Rectangle;
using runtime::Ptr;
using runtime::toText;
using yolkmote::Engine;

namespace {

constexpr double LEAST_TEXT = 18, LEAST_CONTROL = 80, STRIP_TOP = 996;
/// What rounding and soft edges may add or take.
constexpr double SLACK = 0.5;
/// How much of a picture's edge may be without colour.
constexpr double SOFT_EDGE = 4;

using Faults = std::vector<std::string>;

void note(Faults& faults, const std::string& fault, const DisplayObject& object,
          const std::string& details) {
  faults.push_back(fault + ": " + sight::pathOf(object) + " (" + details + ")");
}

// ---- wording -------------------------------------------------------------------------------

/// A text that is missing shows as "?some.key" or "%some.key"; one that nobody filled has "%1".
bool showsKey(const std::string& text) {
  if (sight::findBlank(text) != text.npos) return true;
  const auto isLetter = [](char c) { return std::isalpha(static_cast<unsigned char>(c)) != 0; };
  for (size_t i = 0; i + 2 < text.size(); ++i) {
    const bool beginsWord = i == 0 || !std::isalnum(static_cast<unsigned char>(text[i - 1]));
    if (beginsWord && (text[i] == '?' || text[i] == '%') && isLetter(text[i + 1])) return true;
  }
  const size_t dot = text.find('.');
  const auto isOfKey = [&](char c) { return isLetter(c) || c == '.' || c == '_'; };
  return dot != text.npos && dot > 1 && isLetter(text[dot + 1]) &&
         std::ranges::all_of(text, isOfKey);
}

bool isJapanese(char16_t unit) {
  return (unit >= u'ぁ' && unit <= u'ヺ') || (unit >= 0x4E00 && unit <= 0x9FFF);
}

bool showsJapanese(const DisplayObject& field, std::string text) {
  if (field.name() == "playerName") return false;
  text = yolkmote::StringUtil::replaceAll(text, "日本語", "");
  if (yolkmote::UserDataWrapper::isInitialized()) {
    const std::string name = yolkmote::player().getPlayerName();
    if (!name.empty()) text = yolkmote::StringUtil::replaceAll(text, name, "");
  }
  return std::ranges::any_of(runtime::toUtf16(text), isJapanese);
}

// ---- texts ---------------------------------------------------------------------------------

using Glyphs = std::vector<vorel::CharLocationInfo>;

/// Fewer glyphs find room in its box than in an endless one.
bool isCut(const Glyphs& glyphs, const Glyphs& all) {
  const auto isSeen = [](const auto& info) { return info.glyph->key != ' '; };
  return std::ranges::count_if(glyphs, isSeen) < std::ranges::count_if(all, isSeen);
}

bool isHiragana(char16_t unit) {
  return unit >= u'ぁ' && unit <= u'ゟ';
}

bool isLetter(char16_t unit) {
  return (unit < 0x80 && std::isalnum(unit)) || (unit >= 0xC0 && unit < 0x2000) ||
         isJapanese(unit) || unit == u'ー' || unit == u'々';
}

/// Japanese has no blanks, but what is no hiragana begins a word after hiragana, and particles end
/// one. Thai has none either, and its lines begin with an onset.
bool isBetweenWords(char16_t before, char16_t after) {
  constexpr std::u16string_view PARTICLES = u"はがをにでとものへやかてねよ";
  if (!isLetter(before) || !isLetter(after) || runtime::isThaiOnset(after)) return true;
  return isHiragana(before) && (!isHiragana(after) || PARTICLES.find(before) != PARTICLES.npos);
}

/// These two end a word group, unless they begin a word in hiragana.
bool beginsWithParticle(std::u16string_view line) {
  return (line[0] == u'で' || line[0] == u'か') && (line.size() < 2 || !isHiragana(line[1]));
}

/// The first place where a line that ended for want of room is hard to read on from: inside a word,
/// before a single letter or a particle, or before the last word of a centred sentence. Empty for
/// none.
std::string findBadBreak(const Glyphs& glyphs, std::u16string_view text, bool isCentered) {
  const auto topOf = [](const auto& info) { return info.y - info.glyph->top * info.scale; };
  const auto at = [&](size_t i) { return static_cast<size_t>(glyphs[i].idx); };
  size_t begin = 0;
  for (size_t i = 1; i < glyphs.size(); ++i) {
    if (std::abs(topOf(glyphs[i]) - topOf(glyphs[i - 1])) < 1) continue;
    const std::u16string_view line = text.substr(at(begin), at(i) - at(begin)),
                              rest = text.substr(at(i), text.find(u'\n', at(i)) - at(i));
    begin = i;
    if (line.find(u'\n') != line.npos) continue;
    const bool isLastWord = isCentered && line.back() == ' ' &&
                            rest.find_first_of(u" \u00A0") == rest.npos &&
                            std::ranges::count(line, u' ') > 2;
    if (!isBetweenWords(line.back(), rest[0]) || std::ranges::count_if(rest, isLetter) < 2 ||
        beginsWithParticle(rest) || isLastWord) {
      return runtime::toUtf8(line) + "/" + runtime::toUtf8(rest);
    }
  }
  return "";
}

void inspectLines(Faults& faults, vorel::ColorTextField& field) {
  constexpr double ENDLESS = 100'000;
  const auto font = vorel::PartialBitmapFont::find(field.fontName());
  const bool isGrowing = field.autoSize() == "vertical";
  if (!font || !(isGrowing || field.autoSize() == "none")) return;
  font->setOnelineMode(field.onelineMode());
  font->setLetterSpacing(field.letterSpacing());
  const auto glyphsIn = [&](double width, double height) {
    return font->layoutText(width, height, field.text(), *field.format()->clone(),
                            {.autoScale = field.autoScale()});
  };
  const Rectangle box = field.getBounds(&field);
  const Glyphs glyphs = glyphsIn(box.width, isGrowing ? ENDLESS : box.height);
  if (isCut(glyphs, glyphsIn(ENDLESS, ENDLESS)))
    note(faults, "cut text", field, "\"" + sight::textOf(field) + "\"");
  const std::string lines =
      findBadBreak(glyphs, runtime::toUtf16(vorel::ApplicationContext::replaceText(field.text())),
                   field.format()->horizontalAlign() == "center");
  if (!lines.empty()) note(faults, "bad line break", field, "\"" + lines + "\"");
}

void inspectText(Faults& faults, quorral::TextField& field) {
  const std::string text = sight::textOf(field), quoted = "\"" + text + "\"";
  if (showsKey(text)) note(faults, "text key", field, quoted);
  if (Engine::getLocale() == "en" && showsJapanese(field, text))
    note(faults, "Japanese", field, quoted);
  if (auto* ours = dynamic_cast<vorel::ColorTextField*>(&field)) inspectLines(faults, *ours);
  const Point foot = field.localToGlobal({0, 0}),
              head = field.localToGlobal({0, field.format()->size()});
  const double size = std::hypot(head.x - foot.x, head.y - foot.y);
  if (size < LEAST_TEXT - SLACK) note(faults, "tiny text", field, quoted + " at " + toText(size));
}

// ---- controls ------------------------------------------------------------------------------

/// The enabled controls that take touches, but for those under something that covers the screen.
void collectControls(DisplayObject& object, bool isSeen, std::vector<DisplayObject*>& controls) {
  if (!object.visible() || !object.touchable()) return;
  isSeen = isSeen && object.alpha() > 0;
  const auto* container = dynamic_cast<quorral::DisplayObjectContainer*>(&object);
  if (isSeen && sight::isControl(object) && sight::isEnabled(object)) controls.push_back(&object);
  // A slider's knob and track are no controls of their own.
  if (dynamic_cast<tolvane::TrackControl*>(&object)) return;
  if (container) {
    for (const auto& child : container->children()) collectControls(*child, isSeen, controls);
    return;
  }
  const Rectangle area = sight::areaOf(object);
  if (area.width >= Engine::sceneWidth() - SLACK && area.height >= STRIP_TOP) controls.clear();
}

/// How far the control takes touches along a line through its middle, where its size is in doubt.
double reachOf(DisplayObject& control, const Point& middle, const Point& step, double size) {
  if (size >= LEAST_CONTROL) return size;
  double reach = 0;
  for (double way = -LEAST_CONTROL + SLACK; way < LEAST_CONTROL; ++way) {
    const Point place = {middle.x + step.x * way, middle.y + step.y * way};
    if (control.hitTest(control.globalToLocal(place))) ++reach;
  }
  return std::max(reach, size);
}

void inspectPlace(Faults& faults, DisplayObject& control) {
  const auto& menu = yolkmote::ResidentMenuUI_Yolkmote::getInstance();
  if (!menu || !menu->stage() || !sight::isWithin(&control, *Engine::getSceneContainer()) ||
      sight::isWithin(&control, *menu)) {
    return;
  }
  const Rectangle area = sight::areaOf(control);
  const double bottom = area.bottom() - Engine::sceneY();
  if (bottom > STRIP_TOP + SLACK && sight::find(sight::named("spAdBG"), menu.get()))
    note(faults, "in the banners' strip", control, "down to " + toText(bottom));
  for (const char* name : {"backButton", "roomButton"}) {
    const auto button = sight::find(sight::named(name), menu.get());
    const Rectangle both = button ? area.intersection(sight::areaOf(*button)) : Rectangle();
    if (both.width > SLACK && both.height > SLACK) note(faults, "under the menu", control, name);
  }
}

/// The control with the plates and badges around it.
const DisplayObject& groupOf(const DisplayObject& control) {
  const DisplayObject* group = &control;
  while (group->parent() && sight::all(sight::isControl, group->parent()).size() == 1)
    group = group->parent();
  return *group;
}

/// Something else lies over the control's edge. Other controls may share the soft edge of its
/// picture, a page may cover the foot of its tab, a lock hangs on what it locks, and the guide's
/// arrow touches what it means.
void inspectEdge(Faults& faults, DisplayObject& control) {
  const Rectangle area = sight::areaOf(control);
  const DisplayObject& group = groupOf(control);
  const auto guide = Engine::getGuideTalkPanel();
  const auto belongs = [&](DisplayObject& object) {
    return sight::isWithin(&object, group) || sight::controlOf(object) ||
           object.name().ends_with("Lock") || (guide && sight::isWithin(&object, *guide));
  };
  const auto isDrawn = [&](DisplayObject& object) {
    return &object == &control || !dynamic_cast<quorral::DisplayObjectContainer*>(&object);
  };
  const auto drawn = sight::all(isDrawn);
  auto above = std::ranges::find(drawn, &control, &Ptr<DisplayObject>::get);
  for (; above != drawn.end(); ++above) {
    const Rectangle cover = sight::areaOf(**above), both = area.intersection(cover);
    const bool isPage = cover.width > 2 * area.width;
    if (std::min(both.width, both.height) > SOFT_EDGE && both != cover && !isPage &&
        !belongs(**above))
      return note(faults, "partly covered", control, "by " + sight::pathOf(**above));
  }
}

void inspectControl(Faults& faults, DisplayObject& control) {
  const Rectangle bounds = control.getBounds(nullptr);
  const Point middle = {bounds.x + bounds.width / 2, bounds.y + bounds.height / 2};
  // What is scrolled half out of sight is looked at when it is back.
  if (!sight::areaOf(control).contains(middle)) return;
  const double width = reachOf(control, middle, {1, 0}, bounds.width),
               height = reachOf(control, middle, {0, 1}, bounds.height);
  // A list is dragged by its rows; its bar only tells where it is.
  if (std::min(width, height) < LEAST_CONTROL - SLACK &&
      !dynamic_cast<tolvane::ScrollBar*>(&control))
    note(faults, "small control", control, toText(width) + " x " + toText(height));
  const auto hit = sight::objectAt(middle);
  if (!sight::isWithin(hit.get(), control))
    note(faults, "covered control", control, "by " + (hit ? sight::pathOf(*hit) : "a mask"));
  inspectEdge(faults, control);
  inspectPlace(faults, control);
}

}  // namespace

Faults ofTexts() {
  Faults faults;
  for (const auto& field : sight::all(sight::saying(""))) {
    if (!sight::areaOf(*field).isEmpty()) inspectText(faults, *field->self<quorral::TextField>());
  }
  return faults;
}

Faults ofControls() {
  Faults faults;
  std::vector<DisplayObject*> controls;
  collectControls(quorral::Display::current().stage(), true, controls);
  for (DisplayObject* control : controls) inspectControl(faults, *control);
  return faults;
}

}  // namespace inspection
