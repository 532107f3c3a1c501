// What strengthens a dice: a strip of badges, and the tooltip that tells of each.
#pragma once

#include "data/records/mastery_records.h"
#include "data/records/user_items.h"
#include "items/icons/item_parts.h"
#include "ui/popup_base.h"
#include "widgets/grid.h"

struct EVENT_DICE_STAT_BUFF_INFO;
struct MASTERY_ABILITY_INFO;

// None for a dice that the tables don't know.
std::optional<std::string> masteryAbilityText(const MASTERY_ABILITY_INFO& ability, int32_t diceId);
// By how much a mastery board strengthens the dice's abilities, and what missions add to it. Empty for nothing.
std::string masteryRateText(const USER_MASTERY_INCREASE_INFO& increase);
std::string masteryMissionText(const USER_MASTERY_INCREASE_INFO& increase);

engine::Routine untilBoostEnds(USER_ITEM_DICE dice);  // an event's boost, which makes the dice a hologram

struct DiceFacts {
  engine::Ref<engine::Object> owner = {};  // the tooltip stands beside it
  std::optional<USER_ITEM_DICE> userItemDice = {};
  items::Notes listResearchNote = {};
  std::optional<USER_MASTERY_EQUIP_INFO> masteryEquipInfo = {};
  bool isLock = true;  // a touch anywhere closes the tooltip

  bool isHologram() const { return userItemDice && userItemDice->IsHologram(); }
};

class ITEM_dice_icon : public engine::Component {
 public:
  static ITEM_dice_icon& at(engine::Object& place) {
    return items::placed<ITEM_dice_icon>(place, "Prefab/GUI/Dice/ITEM_DICE_ICON");
  }
  void Initialize(DiceFacts facts, engine::Object& btnGo);  // the button comes and goes with the strip
  void Refresh();

 private:
  engine::Routine Update_Hologram();

  Bound<widget::Table> table_{this, "Table"};
  items::Part iconHologram_{this, "Table/ico_hologram"}, iconCarve_{this, "Table/ico_carve"},
      iconResearch_{this, "Table/ico_research"}, iconMastery_{this, "Table/ico_mastery"};
  DiceFacts arg_;
  engine::Ref<engine::Object> button_;
};

// Two sections of the tooltip. The popup for carving shows them in another layout, for which each has a
// second function.
class ITEM_POPUP_dice_popup_desc_tooltip_hologram : public engine::Component {
 public:
  void Initialize(const std::optional<USER_ITEM_DICE>& userItemDice);
  void Initialize_DicePopupCarveInfo(const std::optional<USER_ITEM_DICE>& userItemDice);

 private:
  const EVENT_DICE_STAT_BUFF_INFO* begin(const std::optional<USER_ITEM_DICE>& dice,
                                         engine::Ref<widget::Label> time);
  static engine::Routine Update_HologramTime(engine::Ref<widget::Label> label, int64_t end);

  Bound<widget::Label> time_{this, "time"}, carveTime_{this, "top_title/info/Table/time", mayBeMissing};
  Bound<widget::Table> table_{this, "ability"};
  BoundList<widget::Label> abilities_{this, "ability/lb_desc_{01..03}"},
      bonuses_{this, "ability/lb_hole_bonus_desc_{01..03}"},
      carveBonuses_{this, "ability_carve/lblName_{01..03}", mayBeMissing};
};

class ITEM_POPUP_dice_popup_desc_tooltip_hole : public engine::Component {
 public:
  void Initialize(const std::optional<USER_ITEM_DICE>& userItemDice);
  void Initialize_DicePopupCarveInfo(const USER_ITEM_DICE& userItemDice);

 private:
  Bound<widget::Table> table_{this, "Table"};
  BoundList<engine::Object> holes_{this, "Table/{01..03}/ITEM_DICE_HOLE_LIST"},
      carveHoles_{this, "ability{0..2}/ITEM_DICE_HOLE_LIST", mayBeMissing};
  BoundList<widget::Label> holeName_{this, "Table/{01..03}/lb_desc"},
      holeValues_{this, "Table/{01..03}/lb_value"}, carveNames_{this, "ability{0..2}/lblName", mayBeMissing},
      carveTexts_{this, "ability{0..2}/lblDesc", mayBeMissing},
      carveValues_{this, "ability{0..2}/lblNowAbility", mayBeMissing};
};

class POPUP_dice_popup_desc_tooltip : public PopupWith<DiceFacts> {
 public:
  void OnInitialized() override;
  void Refresh();

 private:
  void showMastery();
  void SetPosition();
  engine::Routine Update_Hologram();

  using Part = items::Part;
  Part goLeft_{this, "left_bg"}, goRight_{this, "right_bg"}, goLock_{this, "lock"};
  Part hologram_{this, "Table/title_hologram"}, hole_{this, "Table/title_hole"},
      research_{this, "Table/title_research"}, mastery_{this, "Table/title_mastery"},
      abilityTitleObj_{this, "Table/title_mastery/Table/ability_title"};
  Bound<widget::Table> table_{this, "Table"}, researchTable_{this, "Table/title_research/ability"},
      masteryTable_{this, "Table/title_mastery/Table"};
  Bound<widget::Label> notes_{this, "Table/title_research/ability/lb_desc"},
      mainAbility_{this, "Table/title_mastery/Table/lb_main_ability"},
      missionBuff_{this, "Table/title_mastery/Table/lb_buff_desc"},
      abilityDesc_{this, "Table/title_mastery/Table/lb_ability_desc"};
};
