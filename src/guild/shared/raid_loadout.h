// Prepares for guild raids: the player's four teams, and the items that members lend each other. The guild's
// side menu lends with it, the popup before a raid borrows:
//
//   loadout_ = object().getOrAdd<GUIGuildRaidItemSetting>();
//   loadout_->Init({*preset_, *support_, *left_, *right_}, GUIGuildRaidItemSetting::Use::lending);
//   loadout_->ShowPreset(1);
//   on<P_GC_GUILD_RAID_EQUIP_INFO>(*this, [this](const auto&) { loadout_->SetInfo(); });
#pragma once

#include "app/guild_support_items.h"
#include "data/records/kinds.h"
#include "guild/shared/raid_item_list.h"
#include "guild/shared/raid_teams.h"
#include "net/game/wire.h"

struct RaidSlot {
  int32_t itemType = 0;  // 0: none
  size_t index = 0;
  bool operator==(const RaidSlot&) const = default;
};

// A button for one of the player's teams, counted from 0: locked, chosen or neither.
void showTeamButton(engine::Object& button, int32_t deck, bool isChosen);
bool refuseLockedTeam(int32_t deck);  // true: that team is locked, and the player was told

// Shows one team. Its template is "frames/raid_team".
class RaidTeamPanel : public engine::Component {
 public:
  std::function<void(RaidSlot)> tapped;

  void show(const raid::Team& team);
  void select(RaidSlot slot);
  void showTabs(int32_t chosen, const std::function<void(int32_t)>& choose);

 private:
  void showCharacter(int64_t seq);
  void showDice(int64_t seq);
  void showGoods(const raid::Team& team);

  using Part = items::Part;
  Part characterOn_{this, "character/on"}, characterOff_{this, "character/off"},
      character_{this, "character/on/txt_img"}, characterSelect_{this, "character/select"},
      leadIcon_{this, "character/off/lead_icon"};
  Part dice_{this, "dice/dice_main/ITEM_DICE_SMALL"}, holes_{this, "dice/dice_second/grid"},
      noHoles_{this, "dice/dice_second/carve_empty"};
  Bound<widget::Label> diceName_{this, "dice/dice_main/lb_name"};
  BoundList<engine::Object> goods_{this, "goods/goods_slot/PI_GOODS_0{1..8}"},
      linked_{this, "goods/slot_line_on/slot_line_0{1..4}"},
      unlinked_{this, "goods/slot_line_off/slot_line_0{1..4}"},
      startDeck_{this, "skill/Start_deck/grid/SkillSlot_0{1..3}"},
      addDeck_{this, "skill/Add_deck/grid/SkillSlot_0{4..9}"}, tabs_{this, "card_deck/deck_{1..4}"};
};

// Two slots, "GoodsSlot" and "SkillSlot", for equipment and a skill card.
class RaidSupportSlots : public engine::Component {
 public:
  std::function<void(ItemKind itemType)> tapped;
  void show(const RaidItem& goods, const RaidItem& card);
  void select(ItemKind itemType);

 private:
  items::Part goods_{this, "GoodsSlot"}, card_{this, "SkillSlot"};
};

class GUIGuildRaidItemSetting : public engine::Component {
 public:
  enum class Use { lending, borrowing };
  struct Parts {
    engine::Object &preset, &support, &leftList, &rightList;
  };
  using Support = std::pair<GuildRaidSupportGoods, GuildRaidSupportSkill>;

  std::function<void()> leaveTeams;  // the close button beside the teams

  void Init(const Parts& parts, Use use);
  void SetInfo();  // as the server has it; what the player has changed and not sent stays
  void Close();

  // --- teams, by their number from 1
  void ShowPreset(int32_t slotIndex);
  bool hasUnsentTeams() const;
  net::Sent SendRaidEquip();
  // If no team is complete, asks whether to fill all of them. True when they were filled: the player should
  // see them before leaving.
  engine::Task<bool> offerToFillTeams();
  bool UpdateCloseList();  // false: none was open

  // --- lent items
  engine::Routine ShowSupport();              // the items that the player lends
  engine::Task<bool> confirmUnsentSupport();  // false: the player stays, to lend what is chosen
  void ResetSupportItem();  // gives back lent equipment if the team wears such a piece itself
  // False when a lender has taken something back meanwhile, with which the servers refuse the raid. The player is
  // told.
  engine::Task<bool> stillBorrows();
  Support GetSelectGuildRaidSupportItem() const;

 private:
  enum class RaidSettingType { NONE, PRESET, SUPPORT };

  engine::Task<bool> confirm(std::string_view key);
  engine::Task<bool> confirmFilling();  // of a team's empty places
  raid::Team& team() { return tempUserRaidEquipInfo_[curRaidPresetIndex_]; }
  RaidTeamPanel& panel() const { return goPreset_->getOrAdd<RaidTeamPanel>(); }
  RaidSupportSlots& slots() const { return goSupport_->getOrAdd<RaidSupportSlots>(); }
  RaidItemList& list(bool isRight) const { return goItemList_[isRight]->getOrAdd<RaidItemList>(); }
  bool isListOpen() const { return list(false).isShown() || list(true).isShown(); }

  void SetRaidPresetDeck(int32_t deck);
  void showTeam();
  void OnButton_btn_setting_empty();
  engine::Routine OnButton_btn_setting_save();
  void AutoSetting(int32_t deck);
  void tapSlot(RaidSlot slot);
  void openList(ItemKind itemType, std::vector<RaidItem> items);
  void closeList();
  engine::Routine equip(RaidItem item);
  void putIntoTeam(const RaidItem& item);

  void loadSupport();
  engine::Routine showBorrowedItems();
  void SetRaidSupportItem();
  void ShowGuildRaidSupportList(ItemKind itemType);
  std::vector<RaidItem> lentByOthers(ItemKind itemType) const;
  void OnButton_btn_raid_support_item_register();

  engine::Ref<engine::Object> goPreset_, goSupport_;
  std::array<engine::Ref<engine::Object>, 2> goItemList_;  // left, right
  // The teams as the server has them, and as the player sets them up.
  std::array<raid::Team, raid::teamCount> cacheUserRaidEquipInfo_, tempUserRaidEquipInfo_;
  RaidItem goods_, card_, lentGoods_, lentCard_;  // what is chosen, and what the server has stored
  RaidSlot slot_;                                 // the slot that the open list fills
  int32_t curRaidPresetIndex_ = 0;
  RaidSettingType raidSettingType_ = RaidSettingType::NONE;
  Use use_ = Use::lending;
};
