/*
 * Looks up masteries and the numbers of rewards they give. Masteries can be listed by type once
 * they are open, or found by their id or by the item they belong to; the last way takes characters
 * through the data manager's character groups first. The reward counts for characters and dice
 * share one helper, which turns a missing row into 0.
 */
#include "data/tables/mastery_tables.h"

#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_mastery.h"
#include "data/tables/data_manager.h"
#include "data/tables/table_reading.h"

using data::by;
using data::firstWhere;

MasteryTables::MasteryTables()
    : _dicMasteryInfo(by<&MASTERY_INFO::_masteryId>),
      _dicMasteryMission(by<&MASTERY_GOODS_MISSION::_id>),
      _dicMasteryProb(by<&MASTERY_PROB::_id>),
      _dicMasteryMasterFragment(by<&MASTERY_MASTER_FRAGMENT::id>),
      _dicMasteryAbilityInfo(by<&MASTERY_ABILITY_INFO::id>),
      _dicMasterySkillCardMission(by<&MASTERY_SKILLCARD_MISSION::_id>),
      _dicMasteryCharacterMission(by<&MASTERY_CHARACTER_MISSION::_id>),
      _dicMasteryCharacterReward(by<&MASTERY_CHARACTER_REWARD::grade>),
      _dicMasteryCharacterTranscend(by<&MASTERY_CHARACTER_TRANSCEND::transcend>),
      _dicMasteryDiceMission(by<&MASTERY_DICE_MISSION::_id>),
      _dicMasteryDiceReward(by<&MASTERY_DICE_REWARD::grade>),
      _dicMasteryDiceHole(by<&MASTERY_DICE_HOLE::holeCount>) {}

MasteryTables::~MasteryTables() = default;

std::vector<const MASTERY_INFO*> MasteryTables::GetOpenMasteryTable(int32_t masteryType) const {
  // Read once before the scan, so that all masteries are measured against the same moment.
  const int64_t now = ::now();
  return data::allWhere(_dicMasteryInfo, [&](const MASTERY_INFO& mastery) {
    // The opening moment itself already counts as open, and a date of -1 lies before any present
    // time, so such a mastery is always open.
    return (masteryType == Define::MASTERY_TYPE::ALL || mastery._masteryType == masteryType) &&
           mastery._openDate <= now;
  });
}

const MASTERY_INFO* MasteryTables::GetMasteryInfo(int32_t masteryId) const {
  return _dicMasteryInfo.find(masteryId);
}

const MASTERY_INFO* MasteryTables::GetMasteryInfoByType(int32_t masteryType, int32_t type) const {
  // Masteries are stored under the group of a character, so its own id has to be replaced before
  // the search. If character 6 goes back to 5, asking for 6 finds the mastery with _itemType 5.
  // Other types are compared as they are.
  if (masteryType == Define::MASTERY_TYPE::CHARACTER) type = tables().GetCharacterGroup(type);
  // Opening dates are not looked at here, so the result may be a mastery that is not open yet. ALL
  // has no special meaning either; the type must match exactly.
  return firstWhere(_dicMasteryInfo, [&](const MASTERY_INFO& mastery) {
    return mastery._masteryType == masteryType && mastery._itemType == type;
  });
}

const MASTERY_PROB* MasteryTables::GetMasteryProb(int32_t probId) const {
  return _dicMasteryProb.find(probId);
}

const MASTERY_ABILITY_INFO* MasteryTables::GetMasteryAbilityInfo(int32_t abilityId) const {
  return _dicMasteryAbilityInfo.find(abilityId);
}

// The index is the row's position in the list, not a key. -1 keeps a missing row apart from a row
// whose count is 0.
int32_t MasteryTables::GetMasteryGoodsTranscend(int32_t index) const {
  const MASTERY_GOODS_TRANSCEND* row = _masteryGoodsTranscendList.at(index);
  return row ? row->count : -1;
}

namespace {

// Works for any table whose find gives a pointer to a row with a rewardCount, whatever the row
// type. A caller cannot tell a missing key from a row with 0 rewards.
int32_t rewardCount(const auto& table, int32_t key) {
  const auto* row = table.find(key);
  return row ? row->rewardCount : 0;
}

}  // namespace

int32_t MasteryTables::GetMasteryCharacterRewardCount(int32_t characterGrade) const {
  return rewardCount(_dicMasteryCharacterReward, characterGrade);
}
int32_t MasteryTables::GetMasteryCharacterTranscendCount(int32_t transcend) const {
  return rewardCount(_dicMasteryCharacterTranscend, transcend);
}
// The enchant level is used directly as the grade that keys the dice rewards.
int32_t MasteryTables::GetMasteryDiceRewardCount(int32_t diceEnchant) const {
  return rewardCount(_dicMasteryDiceReward, diceEnchant);
}
int32_t MasteryTables::GetMasteryDiceHoleCount(int32_t holeCount) const {
  return rewardCount(_dicMasteryDiceHole, holeCount);
}
