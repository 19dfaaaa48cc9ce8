#pragma once

#include "data/compati/YolkmoteDefs.h"
#include "platform/runtime/Later.h"

/// What the cards of a creature let the player do with it. Each act has its states, the bits of
/// YolkoActUtil that are in the way, and either happens or explains the first of them.
namespace yolkmote {

class Screen;
using runtime::Later;

/// A message with one button, for the keys of its text and its title.
void explain(const std::string& key, const std::string& titleKey);
/// Tells the level at which friends come.
void explainFriendLock(const std::string& titleKey);
bool areFriendsLocked();

/// That of its recipe note, or else its own; null when it has neither.
Ptr<KitchenwareDef> kitchenwareOf(const YolkmoteDef& creature);
int32_t cookStates(const YolkmoteDef& creature);
/// Without what only the shortage card minds: that the creature is uncountable, and that the event
/// of a failure's note is over.
int32_t tryCookStates(const YolkmoteDef& creature);
/// `boughtNote` is called when the missing note was bought from here.
void cook(const Ptr<YolkmoteDef>& creature, int32_t states, Later<void()> boughtNote);

int32_t presentStates(const YolkmoteDef& creature);
/// For one who has none to give: leads to the kitchen if he can cook it, else tells him so.
void showCookingGuideDialog(const YolkmoteDef& creature);
/// Opens the list of friends; with none to give, offers to cook one.
void present(const Ptr<YolkmoteDef>& creature, int32_t states);

/// The keys in which the cards differ when they refuse a wish.
struct WantTexts {
  const char* title = "yolkmoteShortage.wanted.title";
  const char* uncountable = "yolkmoteShortage.wanted.uncountable.desc";
};
int32_t wantStates(const YolkmoteDef& creature);
/// Takes the first empty slot, or asks which one to overwrite.
void want(Screen& screen, const Ptr<YolkmoteDef>& creature, int32_t states, Later<void()> written,
          const WantTexts& texts = {});

// The three steps of writing a wanted slot; id 0 empties it.
Ptr<Packet> wantedRequest(int32_t slot, int32_t yolkmoteId);
void takeWantedAnswer(const Value& slots);
void tellWanted(int32_t yolkmoteId, const Later<void()>& closed);

}  // namespace yolkmote
