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
  bool offersMapPresets() const { return _goMapPresetBtn->activeInHierarchy(); }

 private:
  engine::Routine slide(bool open);
  void showPanels();

  using Part = items::Part;
  Part drawer_{this, "user_info"}, frame_{this, "user_info/frame"}, backdrop_{this, "bg_black"};
  Part _guiSkillInfo{this, "user_info/skill"}, _guiCharacterInfo{this, "user_info/character"},
      _guiDiceInfo{this, "user_info/dice"}, _guiGoodsInfo{this, "user_info/goods"},
      _guiMapPresetInfo{this, "user_info/map_info"};
  Part _goUserEquipBtn{this, "user_info/btn_open"}, _goUserEquipBtnOn{this, "user_info/btn_open/on"},
      _goMapPresetBtn{this, "user_info/btn_preset"}, _goMapPresetBtnOn{this, "user_info/btn_preset/on"};
  Bound<widget::Label> deckName_{this, "user_info/btn_open/label"};
  Content content_ = Content::none;
};
