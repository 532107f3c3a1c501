// All that a loadout holds, each item in its place: a character, those that help it, a dice, nine skill
// cards, and four pieces of equipment with another four that each belong to one of them.
#pragma once

#include "data/records/user_equip.h"
#include "items/icons/item_parts.h"
#include "items/loadouts/loadout_item.h"
#include "rules/refusal.h"

struct LoadoutSlot {
  TournamentItem::EItem kind = TournamentItem::None;
  int32_t index = 0;  // of dice, 1 is the second one
  bool operator==(const LoadoutSlot&) const = default;
};

struct ShownLoadout {
  LoadoutItem character, dice, secondDice;
  std::vector<LoadoutItem> team;  // as many as there are places
  std::array<LoadoutItem, 9> cards;
  std::array<LoadoutItem, 8> goods;
  std::array<bool, 8> isLocked{};  // of the places for equipment
  bool isRivals = false;           // its empty places are not for the player to fill
  bool operator==(const ShownLoadout&) const = default;
};

constexpr int32_t mainGoodsSlots = USER_EQUIP_ITEM_GOODS::SUB_SLOT_1;
bool isOwnGoodsSlotOpen(int32_t slot);  // whether the slot is open in the player's normal equipment
// What a loadout holds in a slot without an item: 0, or -1 while the slot is closed.
int64_t emptyGoodsSlot(int32_t slot);

// The places of a loadout. Stands on an object that is made of "frames/loadout_panels".
class LoadoutPanels : public engine::Component {
 public:
  std::function<void(LoadoutSlot)> tapped;
  // Once it is set, cards and equipment can be dragged.
  std::function<void(LoadoutSlot target, LoadoutSlot origin)> swapped;

  void show(const ShownLoadout& loadout);
  void select(LoadoutSlot slot);
  void ClearSelect();

 private:
  void showCharacter(const LoadoutItem& item);
  void showTeam(const ShownLoadout& loadout);
  void showDice(const ShownLoadout& loadout);
  void showDice(const LoadoutItem& item, int32_t index, bool isRivals);
  void showCards(const ShownLoadout& loadout);
  void showGoods(const ShownLoadout& loadout);
  int32_t SortedIndex(int32_t index) const;
  engine::Object& cardPlace(size_t slot) const;

  using Part = items::Part;
  Part goOn_{this, "character/on"}, goOff_{this, "character/off"}, portrait_{this, "character/on/txt_img"},
      goSelect_{this, "character/select"}, goLeadIcon_{this, "character/off/lead_icon"};
  BoundList<engine::Object> team_{this, "character/grid/character_list_{0..2}", mayBeMissing};
  Part dice_{this, "dice/dice_main/PI_DICE"}, secondDice_{this, "dice/dice_second/PI_DICE", mayBeMissing},
      holes_{this, "dice/grid"}, holeEmptyGo_{this, "dice/carve_empty"};
  Bound<widget::Label> uiLabelMainDice_{this, "dice/dice_main/lb_name"},
      uiLabelSecondDice_{this, "dice/dice_second/lb_name", mayBeMissing};
  BoundList<engine::Object> startDeck_{this, "skill/Start_deck/grid/SkillSlot_0{1..3}"},
      addDeck_{this, "skill/Add_deck/grid/SkillSlot_0{4..9}"},
      goods_{this, "goods/goods_slot/slot/PI_GOODS_0{1..8}"},
      linked_{this, "goods/goods_slot/slot_line_on/slot_line_0{1..4}"},
      unlinked_{this, "goods/goods_slot/slot_line_off/slot_line_0{1..4}"};
  std::vector<bool> isTeamPlaceFilled_;
};
