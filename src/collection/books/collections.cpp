/*
 * Tracks, for each collection that wasn't over when the list was built, whether the player owns
 * what it asks for and whether its reward was taken. The server names the taken ones page by page,
 * and a claim's reply names one more. Both end in SuccessCollectData, which sets the flags, looks
 * through the inventory again and tells the alert marks that something changed. UpdatePartsData
 * does the looking for one collection and leaves the serial number of the item it found.
 */
#include "collection/books/collections.h"

#include "data/records/define.h"
#include "data/records/rows_collection.h"
#include "data/records/rows_skillcard_upgrade.h"
#include "data/tables/data_manager.h"
#include "items/owned/inventory.h"
#include "net/game/numbered_pages.h"
#include "net/messages/crafting.h"
#include "rules/alert_marks.h"

namespace {

using ITEM = Define::ITEM_TYPE;

template <class Item>
using Found = std::vector<const Item*>;

// Keeps only the items that pass. When none does, it keeps all of them and answers false.
template <class Item>
bool narrow(Found<Item>& items, auto&& passes) {
  Found<Item> passing;
  std::ranges::copy_if(items, std::back_inserter(passing), passes);
  // The full list stays for the next condition. With three cards and none of the wanted
  // enchantment, all three are still tried for transcendence.
  if (passing.empty()) return false;
  items = std::move(passing);
  return true;
}

// The state is asked for inside the lambda, so building this object at start-up doesn't touch it.
const MarkSource reward{Mark::collection, [] { return collections().IsExistCollection(); }};

// Flags are only set here, not cleared, so each page adds to those before it. When turnPage
// answers true, the reply to page 2 requests page 3.
const net::OnMessage page{[](const P_GC_COLLECT_ITEM_LIST& list) {
  std::vector<int32_t> taken;
  for (const USER_COLLECT_ITEM_INFO& record : list.itemList)
    if (record.id > 0) taken.push_back(record.id);
  collections().SuccessCollectData(taken);
  if (net::turnPage(list)) NetworkProcess::Send_CG_COLLECT_ITEM_LIST(list.reqPageNum + 1);
}};

const net::OnMessage claimed{
    [](const P_GC_USE_COLLECT_ITEM& reply) { collections().SuccessCollectData(reply.id); }};

}  // namespace

net::Sent NetworkProcess::Send_CG_COLLECT_ITEM_LIST(int32_t reqPageNum) {
  return net::send(P_CG_COLLECT_ITEM_LIST{.reqPageNum = reqPageNum});
}

net::Sent NetworkProcess::Send_CG_USE_COLLECT_ITEM(int32_t index, int64_t itemSeq) {
  return net::send(P_CG_USE_COLLECT_ITEM{.id = index, .itemSeq = itemSeq});
}

// --- one of them

bool CollectInfo::isRunning() const {
  return TimeWindow{_info->startTime, _info->startEnd}.isOpen(TimeWindow::withoutEnd);
}

void CollectInfo::UpdatePartsData() {
  // Starts from nothing, so an item that is gone since the last look doesn't leave its serial
  // number behind.
  _isCollectCondition1 = _isCollectCondition2 = _isCollectCondition3 = false;
  _collectCondition = -1;
  if (_info->itemId > 0 && _info->collectType == ITEM::ITEM_TYPE_SKILLCARD) lookForCard();
  if (_info->itemId > 0 && _info->collectType == ITEM::ITEM_TYPE_GOODS) lookForGoods();
  // Condition 1 is needed in both cases. With condition 2 failed and condition 3 met, a
  // conditionStatus of 1 gives true and 0 gives false.
  const bool others = _info->conditionStatus > 0 ? _isCollectCondition2 || _isCollectCondition3
                                                 : _isCollectCondition2 && _isCollectCondition3;
  _isCollect = _isCollectCondition1 && others;
}

// Each condition that is met narrows the search. The claim names the first item that is left.
void CollectInfo::lookForCard() {
  Found<SkillCard> found;
  for (const auto& card : inventory()._skillCardList)
    if (card->iteminfo_skill_ID() == _info->itemId) found.push_back(card.get());
  if (found.empty()) return;
  const auto isEnchanted = [this](const SkillCard* card) {
    return card->enchant_ability_id() == _info->condition2;
  };
  const auto isTranscended = [this](const SkillCard* card) {
    // An ability without a row in the table fails the condition.
    const auto* ability = SKILLCARD_TRANSCEND_ABILITY_TABLE::of(card->UserItemSkill().transcendAbilityID1);
    return ability && ability->type == _info->condition3;
  };
  _isCollectCondition1 = true;
  // A condition below 1 isn't asked for and counts as met. Condition 3 is tried only on the cards
  // that condition 2 left.
  _isCollectCondition2 = _info->condition2 < 1 || narrow(found, isEnchanted);
  _isCollectCondition3 = _info->condition3 < 1 || narrow(found, isTranscended);
  // The list has a first item here, because narrow never empties it and the case without a card
  // returned above.
  _collectCondition = found.front()->seq();
}

// The level is part of the first search, so a piece below it doesn't even meet condition 1.
void CollectInfo::lookForGoods() {
  Found<Goods> found;
  for (const auto& goods : inventory()._lstGoods)
    if (goods->_id() == _info->itemId && goods->_level() >= _info->goodsLevel) found.push_back(goods.get());
  if (found.empty()) return;
  const auto isTranscended = [this](const Goods* goods) {
    return goods->_transcendGrade() >= _info->condition2;
  };
  // While no piece has the wanted grade, a higher ability than the wanted one counts too.
  const auto isAble = [this](const Goods* goods) {
    const int32_t ability = goods->_transcendAbility();
    return ability == _info->condition3 || (!_isCollectCondition2 && ability > _info->condition3);
  };
  _isCollectCondition1 = true;
  // Has to be settled before condition 3, because isAble reads it. With grade 3 wanted and only
  // grade 2 owned it is false, and an ability of 5 then passes where 4 is wanted.
  _isCollectCondition2 = _info->condition2 < 1 || narrow(found, isTranscended);
  _isCollectCondition3 = _info->condition3 < 1 || narrow(found, isAble);
  _collectCondition = found.front()->_seq();
}

// --- all of them

Collections::Collections() {
  // Each entry points at its table row, so the rows must outlive the list. A collection that
  // hasn't begun yet is kept, and isRunning sorts it out later.
  for (const COLLECT_ITEM_INFO& row : tables()._collectItemInfoList)
    if (row.startEnd > now()) _collectItemInfoList.push_back({._info = &row});
  RefreshCollectItemCount();
}

void Collections::RefreshCollectItemCount() {
  for (CollectInfo& goal : _collectItemInfoList) goal.UpdatePartsData();
}

// Ids that aren't in the list are passed over, which happens for collections that were over before
// the list was built.
void Collections::SuccessCollectData(std::span<const int32_t> collectIds) {
  for (CollectInfo& goal : _collectItemInfoList)
    if (std::ranges::count(collectIds, goal._info->index) > 0) goal._isGetReward = true;
  RefreshCollectItemCount();
  marksChanged()();
}

// The result points into the list and holds only while no entry is added or removed. An unknown id
// gives null.
const CollectInfo* Collections::GetCollectInfo(int32_t collectId) const {
  const auto found = std::ranges::find(_collectItemInfoList, collectId,
                                       [](const CollectInfo& goal) { return goal._info->index; });
  return found == _collectItemInfoList.end() ? nullptr : &*found;
}

bool Collections::isAnyRunning() const {
  return std::ranges::any_of(_collectItemInfoList, &CollectInfo::isRunning);
}

bool Collections::IsExistCollection() const {
  return std::ranges::any_of(_collectItemInfoList, [](const CollectInfo& goal) {
    if (!goal.isRunning() || goal._isGetReward) return false;
    // The stored conditions are as old as the last refresh. A copy is brought up to date instead,
    // which keeps this method const and the stored entry unchanged.
    CollectInfo present = goal;
    present.UpdatePartsData();
    return present._isCollect;
  });
}
