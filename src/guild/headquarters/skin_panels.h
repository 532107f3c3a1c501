// The panels of the headquarters' skin mode: the list of looks, and the one that is tried on.
#pragma once

#include "guild/headquarters/guild_skins.h"
#include "ui/rows.h"
#include "widgets/button.h"
#include "widgets/label.h"
#include "widgets/texture.h"

class GUIAgit;

// A group of skins. Template "Prefab/GUI/Guild/GUILD_AGIT_SKIN_ICON".
class ITEM_guild_skin_icon : public ListRow<GuildSkinGroup> {
 public:
  void Show(const GuildSkinGroup& group) override;
  void SetSelected(bool on) const { _goSelect->setActive(on); }

 private:
  Bound<widget::Texture> _texIcon{this, "skin_icon"};
  Bound<engine::Object> _goSelect{this, "seleck_line"}, _goLock{this, "lock"}, _goEquip{this, "state_equip"},
      _goNew{this, "new"};
};

class GUIAgitGuildSkinMenu : public engine::Component {
 public:
  void Initialize(GUIAgit& owner);
  void Refresh();
  void SetDefaultSelectedIndex();  // the group of the skin that the guild wears

  const GuildSkinGroup* _selectedData() const;  // null without any skins

 private:
  void OnClickItem(const GuildSkinGroup& group);

  engine::Ref<GUIAgit> _owner;
  int32_t _selectedIndex = 0;
  Rows<ITEM_guild_skin_icon> rows_{this, "PivotAni/ScrollView", "Prefab/GUI/Guild/GUILD_AGIT_SKIN_ICON"};
};

class GUIAgitGuildSkinInfo : public engine::Component {
 public:
  void Initialize(GUIAgit& owner);
  void Refresh();
  void SetDefaultDataIndex();
  int32_t shownSkin() const;  // its id

 private:
  const GUILD_SKIN_INFO* _info() const;
  void showMission(const MissionManager::Mission& mission);
  void SetArrow();
  void step(int32_t by);
  void OnButton_btn_equip();
  void OnButton_btn_reward() const;
  void OnButton_btn_skin_open() const;

  engine::Ref<GUIAgit> _owner;
  int32_t _guildSkinInfoIndex = 0;  // in the chosen group

  using Part = Bound<engine::Object>;
  Bound<widget::Label> _lblSkinName{this, "GUILD_AGIT_EDIT_POPUP/popup/bg_top/skin_title"},
      _lblSkinDesc{this, "GUILD_AGIT_EDIT_POPUP/popup/bg_top/info_popup/Label"},
      _lblBuff{this, "GUILD_AGIT_EDIT_POPUP/popup/skin_eff/Table/skin_eff_txt"},
      _lblMission{this, "GUILD_AGIT_EDIT_POPUP/popup/mission/mission_txt"},
      _lblMissionReward{this, "GUILD_AGIT_EDIT_POPUP/popup/mission/reward"},
      progress_{this, "GUILD_AGIT_EDIT_POPUP/popup/mission/btn_off/count"};
  Part info_{this, "GUILD_AGIT_EDIT_POPUP/popup/bg_top/btn_info"},
      _goSkinDesc{this, "GUILD_AGIT_EDIT_POPUP/popup/bg_top/info_popup"},
      _goEmptyBuff{this, "GUILD_AGIT_EDIT_POPUP/popup/skin_eff/Table/skin_eff_txt_empty"},
      _goMission{this, "GUILD_AGIT_EDIT_POPUP/popup/mission"},
      _goMissionEmpty{this, "GUILD_AGIT_EDIT_POPUP/popup/mission_empty"},
      _alltype{this, "GUILD_AGIT_EDIT_POPUP/popup/mission/mission_icon_bg/PI_ICON"},
      _goRewardProgress{this, "GUILD_AGIT_EDIT_POPUP/popup/mission/btn_off"},
      _goRewardOn{this, "GUILD_AGIT_EDIT_POPUP/popup/mission/btn_on"},
      _goRewardOpen{this, "GUILD_AGIT_EDIT_POPUP/popup/mission/btn_open"},
      _goRewardComplete{this, "GUILD_AGIT_EDIT_POPUP/popup/mission/btn_complete"},
      _goRewardCompleteStamp{this, "GUILD_AGIT_EDIT_POPUP/popup/mission/mission_icon_bg/complete"},
      _goBtnEquip{this, "GUILD_AGIT_EDIT_POPUP/popup/btn_install"},
      _goBtnEquipped{this, "GUILD_AGIT_EDIT_POPUP/popup/btn_ok"},
      _goBtnLock{this, "GUILD_AGIT_EDIT_POPUP/popup/btn_lock"},
      _goBtnLeft{this, "GUILD_AGIT_EDIT_POPUP/popup/btn_left"},
      _goBtnLeftDisable{this, "GUILD_AGIT_EDIT_POPUP/popup/btn_left_dis"},
      _goBtnRight{this, "GUILD_AGIT_EDIT_POPUP/popup/btn_right"},
      _goBtnRightDisable{this, "GUILD_AGIT_EDIT_POPUP/popup/btn_right_dis"};
};
