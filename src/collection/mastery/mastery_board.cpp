/*
 * Holds the rules behind the mastery boards, without any drawing: which kinds exist, what a run
 * costs, how boards are sorted, which mission applies and how far the rewards have come. Most
 * functions read the tables and the inventory afresh at each call and keep nothing. Rewards is the
 * exception: it copies its numbers from a row and a board when it is made, so a new one is needed
 * after the board has changed.
 */
#include "collection/mastery/mastery_board.h"

#include "data/records/define.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_item.h"
#include "data/tables/data_manager.h"
#include "items/owned/inventory.h"
#include "items/wallet_checks.h"
#include "text/text_of.h"
#include "ui/popup_types.h"

namespace mastery {
namespace {

using TYPE = Define::MASTERY_TYPE;
using ITEM = Define::ITEM_TYPE;

// The position of an entry is its type, as kindOf and the screen index this table directly. A new
// kind has to go in at the place of its value.
constexpr Kind allKinds[] = {
    {TYPE::GOODS, PopupType::MASTERY_GUIDE, GLOBAL_DATA::MASTERY_GOODS_ABILITY, "%", "Mastery_buff_increase",
     "Mastery_goodsbuff", "Mastery_goodsbuff", "Mastery_period_goodsbuff", "Mastery_period_max"},
    {TYPE::SKILLCARD, PopupType::MASTERY_SKILLCARD_GUIDE, GLOBAL_DATA::MASTERY_SKILLCARD_ABILITY, "%",
     "mastery_skill_permanencebuff", "Mastery_skillbuff", "Mastery_skillbuff", "Mastery_period_skillbuff",
     "Mastery_period_max"},
    {TYPE::CHARACTER, PopupType::MASTERY_CHARACTER_GUIDE, GLOBAL_DATA::MASTERY_CHARACTER_ABILITY, "",
     "mastery_character_permanencebuff", "Mastery_characterbuff", "Mastery_characterbuff",
     "Mastery_period_characterbuff", "Mastery_period_max_c"},
    {TYPE::DICE, PopupType::MASTERY_DICE_GUIDE, GLOBAL_DATA::MASTERY_DICE_ABILITY, "",
     "mastery_dice_permanencebuff", "mastery_dicebuff_tooltip", "mastery_period_dicebuff_tooltip",
     "mastery_period_dicebuff_tooltip", "Mastery_period_max_d"}};
static_assert(std::ranges::is_sorted(allKinds, {}, &Kind::type) && std::size(allKinds) == TYPE::MAX,
              "a kind is found by its type");

bool hasOwnFragments(const MASTERY_INFO* row) {
  return fragmentsFor(MASTERY_CURRENCY_TYPE::FRAGMENT, row->_masteryId) > 0;
}

Mission missionIn(const auto& table, int32_t missionId) {
  Mission mission{.row = table.find(missionId)};
  mission.isCurrent = mission.row != nullptr;
  if (!mission.isCurrent) mission.row = table.find(1);
  // Each row overwrites the value, so the limit of the last row in the table's order remains.
  for (const MASTERY_MISSION& row : table) mission.highestBuff = row._apply_max;
  return mission;
}

}  // namespace

std::span<const Kind> kinds() { return allKinds; }

// Null for a type outside the table, so callers must check before use.
const Kind* kindOf(const MASTERY_INFO& row) {
  return row._masteryType >= 0 && row._masteryType < TYPE::MAX ? &allKinds[row._masteryType] : nullptr;
}

// Topaz is no fragment and counts as 0. Master fragments fit any board, so masteryId matters for
// FRAGMENT alone.
int64_t fragmentsFor(MASTERY_CURRENCY_TYPE currency, int32_t masteryId) {
  if (currency == MASTERY_CURRENCY_TYPE::TOPAZ) return 0;
  return currency == MASTERY_CURRENCY_TYPE::FRAGMENT
             ? inventory().GetMasteryFragmentsCount(ITEM::ITEM_TYPE_FRAGMENT, masteryId)
             : inventory().GetOtherItemCount(ITEM::ITEM_TYPE_MASTERY_MASTER_FRAGMENT, -1);
}

// Fragments need a stock of at least one, while topaz is checked against the price in the board's
// row. An unknown board can't be paid for.
bool CheckCurrency(MASTERY_CURRENCY_TYPE currency, int32_t masteryId) {
  if (currency != MASTERY_CURRENCY_TYPE::TOPAZ) return fragmentsFor(currency, masteryId) > 0;
  const MASTERY_INFO* row = tables().GetMasteryInfo(masteryId);
  return row && util::CheckWallet(row->_buyFragmentItemType, row->_buyFragmentItemValue);
}

std::vector<Chapter> chaptersOf(int32_t masteryType) {
  const auto open = tables().GetOpenMasteryTable(masteryType);
  int64_t latest = 0;
  for (const MASTERY_INFO* row : open) latest = std::max<int64_t>(latest, row->_openDate);
  std::vector<Chapter> chapters;
  // Boards that share the latest opening date are all new: with dates 10, 20 and 20, the last two
  // are.
  for (const MASTERY_INFO* row : open) chapters.push_back({row, row->_openDate >= latest});
  // Sorted in descending order by the whole tuple: new boards first, then those with fragments of
  // their own, then later dates, and the higher id where all else is equal.
  std::ranges::sort(chapters, std::greater(), [](const Chapter& one) {
    return std::tuple(one.isNew, hasOwnFragments(one.row), int64_t{one.row->_openDate}, one.row->_masteryId);
  });
  return chapters;
}

Mission missionOf(int32_t masteryType, const USER_MASTERY_INFO& board) {
  switch (masteryType) {
    case TYPE::GOODS:
      return missionIn(tables()._dicMasteryMission, board.missionID);
    case TYPE::SKILLCARD:
      return missionIn(tables()._dicMasterySkillCardMission, board.missionID);
    case TYPE::CHARACTER:
      return missionIn(tables()._dicMasteryCharacterMission, board.missionID);
    // Dice boards come here, and so would any type not named above.
    default:
      return missionIn(tables()._dicMasteryDiceMission, board.missionID);
  }
}

// The third step is the ability. The rest of the class relies on the three points rising from step
// to step.
Rewards::Rewards(const MASTERY_INFO& row, const USER_MASTERY_INFO& board)
    : points_{row.masteryRunRewardInfos[0].masteryPoint, row.masteryRunRewardInfos[1].masteryPoint,
              row.abilityRewardPoint},
      taken_(board.rewardValue),
      nodes_(board.EnableNodeCount()) {}

// The step to be taken next, or -1 when all are taken. taken_ is compared with the points
// themselves: with points 5, 15 and 25, a value of 5 means the first is done and gives 1.
int Rewards::next() const {
  if (taken_ >= point(abilityStep)) return -1;
  if (taken_ < point(0)) return 0;
  return taken_ < point(1) ? 1 : abilityStep;
}

// With points 5, 15 and 25, taken_ at 5 and 12 lit nodes, step 0 is Completed, step 1 is Disable
// for want of nodes and step 2 is DeActive because step 1 comes first. At 15 nodes step 1 turns
// Active.
RewardState Rewards::state(int step) const {
  if (next() < 0) return RewardState::Completed;
  if (next() < step) return RewardState::DeActive;
  if (taken_ >= point(step)) return RewardState::Completed;
  return nodes_ >= std::max(point(step), 1) ? RewardState::Active : RewardState::Disable;
}

std::vector<RewardState> Rewards::states() const { return {state(0), state(1), state(abilityStep)}; }

MasteryAbilityText textOf(int32_t abilityId, const MASTERY_INFO& row) {
  const MASTERY_ABILITY_INFO* ability = tables().GetMasteryAbilityInfo(abilityId);
  // An unknown id yields a readable text instead of a failure, so the label shows which id is
  // absent.
  if (!ability) return {"", text::format("Not Found AbilityId: {0}", abilityId)};
  const bool isOfDice = row._masteryType == TYPE::DICE;
  // The leading :: picks the function outside this namespace, which words the ability; the dice
  // row is looked up for dice boards alone.
  return ::textOf(*ability, isOfDice ? tables()._itemDiceMap.find(row._itemType) : nullptr);
}

// Sorted by id, so the result doesn't depend on the order of the table.
std::vector<int32_t> abilitiesOf(int32_t masteryId) {
  std::vector<int32_t> ids;
  for (const MASTERY_ABILITY_PROB& chance : tables()._masteryAbilityProbs)
    if (chance.id == masteryId) ids.push_back(chance.abilityId);
  std::ranges::sort(ids);
  return ids;
}

int64_t abilityPriceOf(const MASTERY_INFO& row) {
  const Kind* kind = kindOf(row);
  // Without a kind there is no price to look up, and the largest number keeps the change from
  // seeming affordable.
  return kind ? setting(kind->abilityPrice) : std::numeric_limits<int64_t>::max();
}

std::string pictureOf(const MASTERY_INFO& row) { return "Sprite" + std::string(row._imgResource.view()); }

}  // namespace mastery
