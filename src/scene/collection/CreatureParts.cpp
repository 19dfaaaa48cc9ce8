/*
 * Turns a creature's definition and the player's progress into texts, pictures and poses on the
 * named parts of a layout. The text helpers and the two fillers treat creatures that are not of
 * TYPE_NUMBERING apart, so that no number shows for them. Apart from the tap handler that
 * setupFeatureButton installs, nothing is kept between calls, so callers fill again after a
 * change.
 */
#include "scene/collection/CreatureParts.h"

#include "common/YolkmoteUtil.h"
#include "data/YolkoActUtil.h"
#include "data/player/UserDataWrapper.h"
#include "data/player/YolkmotePart.h"
#include "vorel/display/GeneralGauge.h"

namespace yolkmote {

bool byNumber(const Ptr<YolkmoteDef>& a, const Ptr<YolkmoteDef>& b) {
  // The id settles equal numbers: number 5 with id 20 comes before number 5 with id 31.
  return std::tie(a->number, a->id) < std::tie(b->number, b->id);
}

std::string largeIconName(const YolkmoteDef& creature) {
  return YolkmoteUtil::getYolkmoteRsrcIconName(creature.rsrc);
}

std::string numberText(const std::string& key, const YolkmoteDef& creature) {
  return creature.type == YolkmoteDef::TYPE_NUMBERING ? uiText(key, creature.number) : "";
}

std::string paddedNumber(const YolkmoteDef& creature) {
  return uiText("common.number",
                StringUtil::decimalFormat(uiText("common.number.format"), creature.number));
}

std::string numberAndName(const YolkmoteDef& creature) {
  if (creature.type != YolkmoteDef::TYPE_NUMBERING) return creature.name;
  return uiText("friendPresent.num.yolkmote", creature.number, creature.name);
}

void showTile(Parts& parts, const YolkmoteDef& creature, const std::string& group) {
  parts.setText(group + "number", paddedNumber(creature));
  // The number text is set for every creature, so hiding its group is what keeps it off an
  // unnumbered tile.
  parts.setShown(group + "numberGroup", creature.type == YolkmoteDef::TYPE_NUMBERING);
  parts.setText(group + "name", creature.getWrappedName());
  parts.setPicture(group + "icon", YolkmoteUtil::getCollectionIconName(creature.id));
}

void showPortrait(Parts& parts, const YolkmoteDef& creature) {
  parts.setPicture("icon", largeIconName(creature));
  parts.pose("icon",
             UserDataWrapper::yolkmotePart().isCooked(creature.id) ? "enabled" : "disabled");
  parts.setText("numberGroup.number", numberText("common.number", creature));
  parts.setShown("numberGroup", creature.type == YolkmoteDef::TYPE_NUMBERING);
  parts.setText("name", creature.name);
}

void showProgress(Parts& parts, int32_t current, int32_t target) {
  // The cast avoids integer division: 3 of 4 gives 0.75. 7 of 5 is capped at 1.0 while the text
  // still reads 7, and a target of 0 leaves the bar empty instead of dividing by it.
  const double done = target > 0 ? std::min(1.0, static_cast<double>(current) / target) : 0;
  parts.part<vorel::GeneralGauge>("gauge.bar")->setPercent(done);
  parts.setText("num", std::to_string(current));
  parts.setText("max", std::to_string(target));
}

void setupFeatureButton(Parts& parts, std::string_view path, int32_t states,
                        std::function<void(int32_t)> tapped) {
  // The lock outranks other bits, and any remaining bit gives "disable". The handler keeps the
  // states of this moment, so the button has to be set up again whenever they may have changed.
  parts.pose(path, states & YolkoActUtil::STATE_LOCKED ? "lock" : states ? "disable" : "enable");
  parts.onTap(path, [states, tapped = std::move(tapped)] { tapped(states); });
}

}  // namespace yolkmote
