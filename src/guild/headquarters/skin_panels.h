// The panels of the headquarters' skin mode: the list of looks, and the one that is tried on.
#pragma once

#include "guild/headquarters/guild_skins.h"
#include "ui/rows.h"
#include "widgets/button.h"
#include "widgets/label.h"
#include "widgets/texture.h"

// Only named here: the panels take it by reference and keep it in a Ref, so the header needs no
// definition of it.
class GUIAgit;

// A group of skins. Template "Prefab/GUI/Guild/GUILD_AGIT_SKIN_ICON".
class ITEM_guild_skin_icon : public ListRow<GuildSkinGroup> {
 public:
  void Show(const GuildSkinGroup& group) override;
  // Const because it changes the bound object and no field of the row. The row doesn't remember
  // whether it is selected, so whoever moves the selection has to switch the old row off as well.
  void SetSelected(bool on) const { goSelect_->setActive(on); }

 private:
  // The strings are looked up below the row's prefab, so they have to match its children letter by
  // letter, "seleck_line" included.
  Bound<widget::Texture> texIcon_{this, "skin_icon"};
  Bound<engine::Object> goSelect_{this, "seleck_line"}, goLock_{this, "lock"}, goEquip_{this, "state_equip"},
      goNew_{this, "new"};
};

// Holds the choice of a group. GUIAgitGuildSkinInfo holds the choice of one skin inside that
// group, so the two panels together say which skin is tried on.
class GUIAgitGuildSkinMenu : public engine::Component {
 public:
  void Initialize(GUIAgit& owner);
  void Refresh();
  void SetDefaultSelectedIndex();  // the group of the skin that the guild wears

  const GuildSkinGroup* _selectedData() const;  // null without any skins

 private:
  void OnClickItem(const GuildSkinGroup& group);

  engine::Ref<GUIAgit> owner_;
  // Starts at the first group. It is 0 without any skins too, so the index alone doesn't prove
  // that there is a group.
  int32_t selectedIndex_ = 0;
  Rows<ITEM_guild_skin_icon> rows_{this, "PivotAni/ScrollView", "Prefab/GUI/Guild/GUILD_AGIT_SKIN_ICON"};
};

class GUIAgitGuildSkinInfo : public engine::Component {
 public:
  void Initialize(GUIAgit& owner);
  void Refresh();
  void SetDefaultDataIndex();
  int32_t shownSkin() const;  // its id

 private:
  const GUILD_SKIN_INFO* skinOnTrial() const;
  void showMission(const MissionManager::Mission& mission);
  void SetArrow();
  void step(int32_t by);
  void OnButton_btn_equip();
  void OnButton_btn_reward() const;
  void OnButton_btn_skin_open() const;

  engine::Ref<GUIAgit> owner_;
  // Means nothing without the group: after another group is chosen, the same number stands for
  // another skin, or for none.
  int32_t guildSkinInfoIndex_ = 0;  // in the chosen group

  using Part = Bound<engine::Object>;
  // Some labels lie inside parts that are bound below: lblSkinDesc_ in goSkinDesc_, lblMission_
  // and lblMissionReward_ in goMission_, progress_ in goRewardProgress_. Their text can be seen
  // only while that part is active.
  Bound<widget::Label> lblSkinName_{this, "GUILD_AGIT_EDIT_POPUP/popup/bg_top/skin_title"},
      lblSkinDesc_{this, "GUILD_AGIT_EDIT_POPUP/popup/bg_top/info_popup/Label"},
      lblBuff_{this, "GUILD_AGIT_EDIT_POPUP/popup/skin_eff/Table/skin_eff_txt"},
      lblMission_{this, "GUILD_AGIT_EDIT_POPUP/popup/mission/mission_txt"},
      lblMissionReward_{this, "GUILD_AGIT_EDIT_POPUP/popup/mission/reward"},
      progress_{this, "GUILD_AGIT_EDIT_POPUP/popup/mission/btn_off/count"};
  // The reward buttons and the stamp are all children of goMission_, and vanish with it;
  // goMissionEmpty_ stands beside it and can take its place.
  Part info_{this, "GUILD_AGIT_EDIT_POPUP/popup/bg_top/btn_info"},
      goSkinDesc_{this, "GUILD_AGIT_EDIT_POPUP/popup/bg_top/info_popup"},
      goEmptyBuff_{this, "GUILD_AGIT_EDIT_POPUP/popup/skin_eff/Table/skin_eff_txt_empty"},
      goMission_{this, "GUILD_AGIT_EDIT_POPUP/popup/mission"},
      goMissionEmpty_{this, "GUILD_AGIT_EDIT_POPUP/popup/mission_empty"},
      alltype_{this, "GUILD_AGIT_EDIT_POPUP/popup/mission/mission_icon_bg/PI_ICON"},
      goRewardProgress_{this, "GUILD_AGIT_EDIT_POPUP/popup/mission/btn_off"},
      goRewardOn_{this, "GUILD_AGIT_EDIT_POPUP/popup/mission/btn_on"},
      goRewardOpen_{this, "GUILD_AGIT_EDIT_POPUP/popup/mission/btn_open"},
      goRewardComplete_{this, "GUILD_AGIT_EDIT_POPUP/popup/mission/btn_complete"},
      goRewardCompleteStamp_{this, "GUILD_AGIT_EDIT_POPUP/popup/mission/mission_icon_bg/complete"},
      goBtnEquip_{this, "GUILD_AGIT_EDIT_POPUP/popup/btn_install"},
      goBtnEquipped_{this, "GUILD_AGIT_EDIT_POPUP/popup/btn_ok"},
      goBtnLock_{this, "GUILD_AGIT_EDIT_POPUP/popup/btn_lock"},
      goBtnLeft_{this, "GUILD_AGIT_EDIT_POPUP/popup/btn_left"},
      goBtnLeftDisable_{this, "GUILD_AGIT_EDIT_POPUP/popup/btn_left_dis"},
      goBtnRight_{this, "GUILD_AGIT_EDIT_POPUP/popup/btn_right"},
      goBtnRightDisable_{this, "GUILD_AGIT_EDIT_POPUP/popup/btn_right_dis"};
};
