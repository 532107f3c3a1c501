#include "lobby/match_setting/loadout_section.h"

#include "app/game_global.h"
#include "app/holdings.h"
#include "app/mission_link.h"
#include "items/loadouts/deck_button.h"
#include "lobby/match_setting/dice_panel.h"
#include "lobby/match_setting/loadout_panels.h"
#include "net/messages/owned_items.h"
#include "rules/play_type_helper.h"
#include "ui/kit.h"
#include "ui/replies.h"

namespace {

const SectionAt<LoadoutSection> section{SectionOrder::loadout, "AnchorLeft/popup_user_info"};

}  // namespace

void LoadoutSection::Initialize() {
  for (const auto& [button, content] :
       {std::pair(&goUserEquipBtn_, Content::equip), {&goMapPresetBtn_, Content::mapPreset}})
    items::onTap(**button, *this, [this, content] { show(content == content_ ? Content::none : content); });
  items::onTap(*backdrop_, *this, [this] { show(Content::none); });
  goMapPresetBtn_->setActive(hasDecksByMap());
  on<P_GC_EQUIP_USER_ITEM_SKILLCARD>(*this, [this](const P_GC_EQUIP_USER_ITEM_SKILLCARD& reply) {
    tellDeck(reply.index);
    showPanels();
  });
}

void LoadoutSection::Refresh(const MatchChoice& choice) {
  object().setActive(!PlayTypeHelper::IsPlayTypeMatchUpArena(choice._playType));
  showPanels();
}

bool LoadoutSection::closeDrawer() {
  if (!isOpen()) return false;
  show(Content::none);
  return true;
}

// The panels are filled when they come into sight.
void LoadoutSection::showPanels() {
  deckName_->setText(deckName(holdings().SkillDeckInfo.index));
  frame_->setActive(isOpen());
  const bool isEquip = content_ == Content::equip;
  for (const Part* panel : {&guiSkillInfo_, &guiCharacterInfo_, &guiDiceInfo_, &guiGoodsInfo_})
    (*panel)->setActive(isEquip);
  guiMapPresetInfo_->setActive(content_ == Content::mapPreset);
  if (content_ == Content::mapPreset && !guiMapPresetInfo_->get<GUIMapPreset>())
    guiMapPresetInfo_->add<GUIMapPreset>().Initialize();
  if (!isEquip) return;

  const USER_EQUIP_INFO& equip = global().EquipInfo;
  guiSkillInfo_->getOrAdd<GUISkillInfo>().Show();
  guiCharacterInfo_->getOrAdd<GUICharacterInfo>().Show();
  guiGoodsInfo_->getOrAdd<GUIGoodsInfo>().Show();
  auto& dice = guiDiceInfo_->getOrAdd<GUIDiceInfo>();
  dice.tapped = showOwnDice;
  dice.Show(equip.dice, equip.secondDice);
}

void LoadoutSection::show(Content content) {
  const bool wasOpen = isOpen();
  if (!wasOpen && content != Content::none && drawerOpens) drawerOpens();
  content_ = content;
  goUserEquipBtnOn_->setActive(content == Content::equip);
  goMapPresetBtnOn_->setActive(content == Content::mapPreset);
  backdrop_->setActive(isOpen());
  if (isOpen()) showPanels();
  if (content == Content::mapPreset)
    MissionLink::get().noticeAlways(Define::MISSION_LOG_TYPE::MLT_MAP_PRESET_POPUP_OPEN);
  if (isOpen() == wasOpen) return;
  if (const auto presets = guiMapPresetInfo_->get<GUIMapPreset>(); presets && wasOpen)
    presets->SendMapPreset();
  start(slide(isOpen()));
}

engine::Routine LoadoutSection::slide(bool open) {
  co_await playHeld(drawer_, open ? "instance_user_info_open" : "instance_user_info_close");
  if (!open) showPanels();
}
