#pragma once

#include <cstdint>

/// The rules of helping with a friend's cooking, for the game and its server.
namespace yolkmote {

struct KitchenwareData;
struct RuleDef;
struct UsefulDef;

/// The item assists, is not in that slot yet, and doesn't work against the slot's target.
bool canAssist(const UsefulDef& item, const KitchenwareData& slot);
int32_t assistFriendliness(const UsefulDef& item, const RuleDef& rule);

}  // namespace yolkmote
