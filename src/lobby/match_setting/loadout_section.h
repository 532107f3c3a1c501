// The drawer at the left edge. It holds either the loadout or the decks by map.
#pragma once

#include "items/icons/item_parts.h"
#include "lobby/match_setting/setting_sections.h"

class LoadoutSection : public SettingSection {
 public:
  enum class Content { none, equip, mapPreset };

  void Initialize() override;
  void Refresh(const MatchChoice& choice) override;
  bool closeDrawer() override;

  void show(Content content);
  bool isOpen() const { return content_ != Content::none; }
  bool offersMapPresets() const { return goMapPresetBtn_->activeInHierarchy(); }

 private:
  engine::Routine slide(bool open);
  void showPanels();

  using Part = items::Part;
  Part drawer_{this, "user_info"}, frame_{this, "user_info/frame"}, backdrop_{this, "bg_black"};
  Part guiSkillInfo_{this, "user_info/skill"}, guiCharacterInfo_{this, "user_info/character"},
      guiDiceInfo_{this, "user_info/dice"}, guiGoodsInfo_{this, "user_info/goods"},
      guiMapPresetInfo_{this, "user_info/map_info"};
  Part goUserEquipBtn_{this, "user_info/btn_open"}, goUserEquipBtnOn_{this, "user_info/btn_open/on"},
      goMapPresetBtn_{this, "user_info/btn_preset"}, goMapPresetBtnOn_{this, "user_info/btn_preset/on"};
  Bound<widget::Label> deckName_{this, "user_info/btn_open/label"};
  Content content_ = Content::none;
};
