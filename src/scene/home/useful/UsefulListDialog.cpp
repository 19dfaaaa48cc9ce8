/*
 * Lists the held useful items that can be used at home and swaps the list for a detail when a row
 * is tapped. showUsefuls collects the entries and hands them to rows, whose callback from
 * layoutBuilt fills each row. That callback goes through showIcon, which notes the picture names
 * so that dispose can drop those textures.
 */
#include "scene/home/useful/UsefulListDialog.h"

#include "common/YolkmoteUtil.h"
#include "data/GameSetting.h"
#include "data/compati/ItemParam.h"
#include "data/player/UsefulPart.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "engine/resources/TextureCollector.h"
#include "scene/shop/ShopEntrance.h"
#include "ui/items/UsefulDetailDialog.h"

namespace yolkmote {

void UsefulListDialog::show(bool removeIconCache) {
  push<UsefulListDialog>(removeIconCache);
}

UsefulListDialog::UsefulListDialog(bool removeIconCache, const std::string& layout)
    : ModalScene({.layout = layout}), removeIconCache_(removeIconCache) {}

void UsefulListDialog::dispose() {
  if (removeIconCache_) {
    // The exchange empties icons_ before the loop, so a second dispose finds no names left to
    // clear.
    for (const std::string& icon : std::exchange(icons_, {})) TextureCollector::clearAtName(icon);
  }
  TextureCollector::clearAtName("benri0");
  ModalScene::dispose();
}

void UsefulListDialog::layoutBuilt(const BuildResult&) {
  rows.setup(
      *this, "list", "_UsefulListItem", {.empty = "empty"}, [this](Row& row, const Entry& entry) {
        showIcon(row, YolkmoteUtil::getItemIconName(entry.kind, entry.id));
        row.setText("name", YolkmoteUtil::getItemName(entry.kind, entry.id));
        row.setText("num", std::to_string(UserDataWrapper::usefulPart().getNumUseful(entry.id)));
        row.onTap("button", [this, id = entry.id] {
          // reopener() is called at the tap, and the closure keeps only its result and the id, so
          // nothing in it needs this dialog after the close.
          closeThen(always([id, back = reopener()] { UsefulDetailDialog::show(id, back); }));
        });
      });
  onTap("btnGoShop", offerUsefulShop);
  backOnTap("btn_back");
  onUpdate([this] { rows.refresh(); });
}

void UsefulListDialog::showUsefuls() {
  std::vector<Entry> entries;
  for (const auto& [id, held] : UserDataWrapper::usefulPart().getUsefulMap()) {
    // An item must pass both tests: not private, and usable at home.
    if (!GameSetting::isPrivately(ItemParam::KIND_USEFUL, id) &&
        GameSetting::getUseful(id)->isUsable(UsefulDef::USABLE_HOME))
      entries.push_back({ItemParam::KIND_USEFUL, id});
  }
  pose("dialogSprite", GameSetting::getRule().usefulShopShortcut ? "pos1" : "pos0");
  rows.show(std::move(entries));
}

void UsefulListDialog::showIcon(Row& row, const std::string& name) {
  icons_.insert(name);
  row.setPicture("icon", name);
}

void UsefulListDialog::shown() {
  if (Engine::getGuideTalkPanel()) resumeNoticeTutorial(NoticeFlagData::NOTICE_FIRST_ITEM_INFO);
}

Later<void()> UsefulListDialog::reopener() const {
  return always([] { show(); });
}

void UsefulListDialog::backButtonCallback() {
  if (!Engine::getGuideTalkPanel()) close();
}

}  // namespace yolkmote
