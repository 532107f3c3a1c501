/*
 * Fills the dice part of the player card: two small cells for the main and the second dice, the
 * sockets, and a tooltip for each of the two. The tooltips are not filled with the card but in
 * SetDiceStatus(), when a cell is tapped, so they tell the abilities as the match has changed them
 * by then. For the main dice the path runs from fillAbilities() through valueNow() to the text of
 * a line. Arrays with two places are indexed by isSecondDice: false is the main dice, true the
 * second.
 */
#include "app/game_global.h"
#include "data/records/research_records.h"
#include "data/records/rows_mastery.h"
#include "data/tables/data_manager.h"
#include "items/dice_rows/dice_holes.h"
#include "items/dice_rows/dice_tooltip.h"
#include "items/dice_rows/small_dice.h"
#include "items/owned/goods.h"
#include "match/core/ingame_main.h"
#include "match/core/trial_stats.h"
#include "match/player_card/card_parts.h"
#include "match/player_card/card_sections.h"
#include "text/change_texts.h"
#include "text/string_manager.h"
#include "text/text_of.h"

using namespace player_card;
using Ability = Define::ABILITY_TYPE;

namespace {

constexpr int32_t kind = Define::ITEM_TYPE::ITEM_TYPE_DICE;
constexpr TrialStat diceTrial{.ownUp = 7, .enemyDown = 8};
constexpr int32_t GT_SUSPICIOUS_WATCH = 154;

const USER_ITEM_DICE& diceOf(const Player& player, bool isSecondDice) {
  return isSecondDice ? player.EquipInfo().secondDice : player.EquipInfo().dice;
}
const ITEM_DICE* rowOf(const USER_ITEM_DICE& dice) {
  return tables()._itemDiceMap.find(dice.iteminfo_dice_ID);
}

// A line stays for its research alone, even without a value. An unused row comes with a negative
// type, no value and no research, and is hidden before its name would be looked up.
void fillLine(engine::Object& line, int32_t type, const std::string& value, int32_t research) {
  line.setActive(!value.empty() || research > 0);
  if (!line.active()) return;
  say(line, "label", strings().GetAbilityName(type));
  say(line, "lb_stat", value);
  sayResearch(line, research);
}

}  // namespace

void CardDice::fill() {
  for (const bool isSecondDice : {false, true}) {
    auto& cell = ITEM_dice_small::at(*cells_[isSecondDice]);
    cell.Init(
        diceOf(*player_, isSecondDice), isSecondDice,
        [this](const USER_ITEM_DICE&, bool second) { SetDiceStatus(second); }, true);
    cell.UpdateHoloGram();
  }
  Refresh_ItemDiceHole();
}

// Tip and selection are set together in SetDiceStatus() and have to be undone together, or a cell
// would stay marked with no tip open.
void CardDice::closeTips() {
  for (const auto& tip : tips_) tip->setActive(false);
  for (const auto& cell : cells_) ITEM_dice_small::at(*cell).SetSelect(false);
}

void CardDice::Refresh_ItemDiceHole() { showSockets(*sockets_, *holeEmptyGo_, &diceOf(*player_, false)); }

// Of the second dice only the name is told.
void CardDice::SetDiceStatus(bool isSecondDice) {
  // Without a player or a row for the dice the tap ends here, before anything is selected or
  // shown.
  const ITEM_DICE* row = player_ ? rowOf(diceOf(*player_, isSecondDice)) : nullptr;
  if (!row) return;
  engine::Object& tip = *tips_[isSecondDice];
  ITEM_dice_small::at(*cells_[isSecondDice]).SetSelect(true);
  tip.setActive(true);
  say(tip, "info/head/lb_name", text::of(row->nameIndex.view()));
  if (!isSecondDice) {
    show(tip, "info/head/research", fillAbilities(*row));
    hole_->getOrAdd<ITEM_POPUP_dice_popup_desc_tooltip_hole>().Initialize(diceOf(*player_, false));
    fillMastery();
  }
  openTip(tip);
}

// Only an event gives this ability, and only to holograms.
std::string CardDice::microControlText(const ITEM_DICE& row) const {
  const USER_ITEM_DICE& dice = diceOf(*player_, false);
  // An empty text is the sign for no such ability; fillLine() then hides the line unless there is
  // research to show.
  if (diceArePlain() || !dice.IsHologram()) return "";
  const auto* event = tables()._mapDiceStatBuffInfoMap.find({row.itemInfoID, dice.ShownGrade()});
  if (!event) return "";
  return text::format("{0}%", ExtensionDefine::GetStatValueAll(*event, Ability::ABILITY_DICE_MICRO_CONTROL,
                                                               ExtensionDefine::GetHoleCount(dice)));
}

// What the match has made of an ability's value.
int64_t CardDice::valueNow(int32_t type, int64_t value) const {
  // A value of 20 with a stack rate of 50 and a trial balance of 5 becomes 20 + 10 + 5 = 35. The
  // division drops fractions: 15 at the same rate gains 7. A value of 0 is not raised, so an
  // ability the dice lack does not appear through the stack rate.
  if (value > 0)
    value += value * player_->PlayInfo()._itemAdditionalValue._abilityStackRate / 100 +
             trialBalance(*main_, *player_, diceTrial);
  // For dice control the figure worked out above counts by its sign alone. If it is positive, the
  // sum of the player's two buff values replaces it, and the event's buff is not added.
  if (value > 0 && type == Ability::ABILITY_DICE_CONTROL)
    return int64_t{player_->DiceControlBuffValue} + player_->AbilityDiceControlBuffValue;
  return value +
         tables().GetDiceEventStatBuff(type, diceOf(*player_, false), global().RoomInfo.roomStartTime);
}

bool CardDice::fillAbilities(const ITEM_DICE& row) {
  const bool isLimited = diceArePlain();
  const auto researchOf = [&](int32_t type) {
    return player_->ResearchNoteInfo().GetAbilityNoteValue(kind, row.itemInfoID, type);
  };
  constexpr int32_t micro = Ability::ABILITY_DICE_MICRO_CONTROL, ownRows = 4;
  // Micro control has the fifth line to itself, after the four from the dice's own row, and is
  // filled whether or not those are in use.
  fillLine(*stats_[ownRows], micro, microControlText(row), researchOf(micro));
  bool isResearched = researchOf(micro) > 0;

  for (int32_t r = 0; r < ownRows; ++r) {
    const auto [type, value] =
        tables().GetDiceAbility(row.abilityIndex, r, diceOf(*player_, false).enchant_value);
    std::string shown;
    if (type >= 0 && value != 0) {
      const bool isControl = r == 0 && type == Ability::ABILITY_DICE_CONTROL;
      const int64_t now = valueNow(type, value);
      shown = isControl ? controlText(now) : text::format("{0}%", now);
      // Replaces a value that would have been shown, so the line stays and reads 0%; a row without
      // an ability remains empty.
      if (isLimited) shown = "0%";
    }
    const int32_t research = isLimited || type < 0 ? 0 : researchOf(type);
    fillLine(*stats_[r], type, shown, research);
    isResearched |= research > 0;
  }
  return isResearched && !isLimited;
}

// The dice control, with what imprints add in green, and what they and a watch take in red.
std::string CardDice::controlText(int64_t value) const {
  // Both sums carry their sign: minus is 0 or below, which is why a watch's rate is subtracted
  // from it. Imprints of -4 and a watch with a rate of 6 make -10. Several watches add up, and a
  // sum of 0 is not written.
  const int32_t plus = sumOfImprints(player_->imprintPlusDiceControlValues);
  int64_t minus = sumOfImprints(player_->imprintMinusDiceControlValues);
  for (const USER_ITEM_GOODS& record : player_->EquipInfo().goodsList.goodsList) {
    const auto goods = record.iteminfo_ID > 0 ? Goods::Create(record, false, 0, true) : nullptr;
    if (goods && goods->_type() == GT_SUSPICIOUS_WATCH && goods->_lstRate.size() >= 2)
      minus -= goods->_lstRate[1];
  }
  std::string shown = text::format("[E4BA59]{0}%[-]", value);
  if (plus > 0) shown += " " + text::changeText(plus);
  if (minus < 0) shown += " " + text::changeText(minus);
  return shown;
}

void CardDice::fillMastery() {
  const USER_MASTERY_EQUIP_INFO& mastery = player_->EquipInfo().masteryDice;
  const MASTERY_ABILITY_INFO* ability = tables().GetMasteryAbilityInfo(mastery.masteryAbilityId);
  // Hidden when the tables know no such mastery, so the texts below may rely on the ability being
  // there.
  mastery_->setActive(ability);
  if (!ability) return;
  sayOrHide(*mastery_, "lb_main_ability", masteryRateText(mastery.increaseInfo));
  sayOrHide(*mastery_, "lb_buff_desc", masteryMissionText(mastery.increaseInfo));
  sayOrHide(*mastery_, "lb_abiility_desc",
            masteryAbilityText(*ability, diceOf(*player_, false).iteminfo_dice_ID).value_or(""));
}
