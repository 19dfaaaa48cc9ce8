#pragma once

#include "data/compati/YolkmoteDefs.h"
#include "ui/kit/Parts.h"

/// How the cards and tiles of creatures are filled.
namespace yolkmote {

/// The order of the collection: by number, then by id.
bool byNumber(const Ptr<YolkmoteDef>& a, const Ptr<YolkmoteDef>& b);

std::string largeIconName(const YolkmoteDef& creature);
/// The text of the key with the creature's number; empty for one that has none.
std::string numberText(const std::string& key, const YolkmoteDef& creature);
/// Its number with leading zeros, as tiles show it.
std::string paddedNumber(const YolkmoteDef& creature);
/// The name alone for one that has no number.
std::string numberAndName(const YolkmoteDef& creature);

/// "icon", "number" and "name" of a small tile; `group` ends with a dot, or is empty.
void showTile(Parts& parts, const YolkmoteDef& creature, const std::string& group = "");
/// The same three of a card, whose icon has the states "enabled" and "disabled".
void showPortrait(Parts& parts, const YolkmoteDef& creature);
/// "gauge", "num" and "max": the way to a recipe or note, of which the player may have no record.
void showProgress(Parts& parts, int32_t current, int32_t target);

/// A button that looks as the states of YolkoActUtil say, by "lock", "disable" or "enable". It
/// takes taps in every look, so that it can tell what is in the way.
void setupFeatureButton(Parts& parts, std::string_view path, int32_t states,
                        std::function<void(int32_t states)> tapped);

}  // namespace yolkmote
