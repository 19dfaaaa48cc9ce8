#pragma once

#include "ui/kit/Parts.h"

namespace yolkmote {

/// An amount of one of the game's two currencies.
struct Price {
  enum Currency { MONEY, METAL };
  Currency currency = MONEY;
  int32_t amount = 0;

  static Price money(int32_t amount) { return {MONEY, amount}; }
  static Price metal(int32_t amount) { return {METAL, amount}; }
  /// By the kind of an item: every kind of metal is METAL, anything else MONEY.
  static Price of(int32_t itemKind, int32_t amount);

  int32_t held() const;
  int32_t lacking() const { return std::max(amount - held(), 0); }
  bool isAffordable() const { return lacking() == 0; }
  std::string icon() const { return currency == METAL ? "home1@goldegg" : "home1@yp"; }

  /// Takes it from the player, bought currency first, and rolls the counter.
  void pay() const;
  /// The shop of its currency.
  void openShop(Later<void()> bought = {}) const;

  /// The amount, and unless `icon` is empty its picture.
  void show(Parts& parts, std::string_view text, std::string_view icon = "") const;
  /// Shows and wires the ways to more while the player has too little, and hides them otherwise:
  /// "chargeButton" and, for metal where the layout has it, "offerwallButton". `changed` is called
  /// after each purchase there. Answers whether the offerwall is among them.
  bool offerMore(Parts& parts, Later<void()> changed = {}) const;
  static bool hasOfferwall();
};

}  // namespace yolkmote
