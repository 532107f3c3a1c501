/*
 * Holds the recipes and chains that can be crafted, counts the player's items against their parts
 * and tells what can be made. The constructor builds groups and chains from the tables, and the
 * server's records and the player's own successes then move their counts. RefreshAll gathers the
 * owned parts anew, but only after ownedItemsChanged was set. The questions about rewards read the
 * result of the last count and not the inventory, so a count has to come before them.
 */
#include "tuning/craft/complete_items.h"

#include <ranges>

#include "app/remembered.h"
#include "collection/books/collections.h"
#include "collection/cards/skill_editions.h"
#include "core/owned_items.h"
#include "core/time_window.h"
#include "data/records/define.h"
#include "data/records/rows_channel.h"
#include "data/tables/currencies.h"
#include "data/tables/data_manager.h"
#include "engine/flag_text.h"
#include "engine/log.h"
#include "items/owned/after_mail.h"
#include "items/owned/inventory.h"
#include "items/owned/material_lists.h"
#include "items/owned/wallet_rules.h"
#include "rules/alert_marks.h"
#include "rules/level_locks.h"

using enum Define::ITEM_TYPE::Type;

namespace {

constexpr auto bounds = TimeWindow::withoutStartAndEnd;
TimeWindow windowOf(const COMPLETE_ITEM_INFO& row) {
  return TimeWindow{row.startTime, row.startEnd}.openEnded();
}
TimeWindow windowOf(const MAKE_ITEM_INFO& row) { return TimeWindow{row.startTime, row.endTime}.openEnded(); }

// A player can't hand in the Vey that the rookies' channel asks of those who enter it.
int64_t spareVey() {
  const CHANNEL_GRADE_INFO* channel =
      tables().GetChannelGradeInfo(Define::PLAY_TYPE::PLAY_TYPE_GRADE_INDIVIDUAL_3_ROOKIE);
  // With 1000 Vey and a minimum of 300, 700 can be spent; with 200 it is 0 and not -100. Without a
  // row for the channel nothing is held back.
  return std::max<int64_t>(0, util::GetWalletCount(ITEM_TYPE_VEY) - (channel ? channel->limitVeyMin : 0));
}

std::vector<USE_MAKE_ITEM_PARTS> ownedOf(const MAKE_ITEM_PARTS_INFO& part) {
  // Vey has to be asked for before the other currencies, or the whole wallet could count and not
  // just the spare part.
  if (part.itemType == ITEM_TYPE_VEY) return {{0, part.itemType, spareVey()}};
  if (currencyOf(part.itemType)) return {{0, part.itemType, util::GetWalletCount(part.itemType)}};
  std::vector<USE_MAKE_ITEM_PARTS> owned;
  const auto collect =
      part.decideFlag == 1 ? materials::GetCurrentItemList : materials::GetCurrentItemListIncludeEquip;
  // A slot without an item type gets an empty list, which sums to 0 and so is enough for a wanted
  // value of 0.
  if (part.itemType > 0) collect(part.itemType, part.itemInfoID, part.grade, part.enchantValue, owned);
  return owned;
}

bool canBeHad(const CompleteGroup& group) {
  return std::ranges::any_of(group._listCompleteInfo, [](const auto& recipe) {
    return recipe->isRunning() && recipe->canBeClaimed();
  });
}

// In a limited chain only the step whose turn it is counts; in an endless one any step will do. A
// next index that no step has gives no step, and so nothing to make. RefreshMakeItemCount leaves
// the endless chains out, so their steps count here only once UpdatePartsData was called on them
// elsewhere.
bool canMakeAStep(const CompleteItemManager& items) {
  const auto canMakeNext = [](const auto& chain) {
    const MakeItemData* step = chain->isRunning() ? chain->step(chain->_nextOrderIndex) : nullptr;
    return step && step->IsComplete();
  };
  const auto canMakeAny = [](const auto& chain) {
    return chain->isRunning() && std::ranges::any_of(chain->_makeItemDetailList, &MakeItemData::IsComplete);
  };
  return std::ranges::any_of(items.limitedChains(), canMakeNext) ||
         std::ranges::any_of(items.endlessChains(), canMakeAny);
}

// Made as often as it may be; a limit of 0 is none.
bool isUsedUp(int32_t limit, int32_t made) { return limit > 0 && made >= limit; }

// Marks in the lobby, and a new count when mails have brought something.
const MarkSource craftingMark{Mark::crafting,
                              [] {
                                return !isBelowContentLevel(Define::CONTENT_LEVEL_LIMIT::LL_CRAFT) &&
                                       completeItems().IsExistReward();
                              },
                              true};
// Stays off as long as there is any recipe group, even one in which nothing can be made.
const MarkSource transformMark{
    Mark::skillEdition,
    [] { return completeItems().groups().empty() && SkillTransforms::IsExistSkillTransform(); }, true};
// RefreshAll returns at once unless ownedItemsChanged is set, so mails that changed nothing cost
// no count.
const AfterMailBox recount{[] { completeItems().RefreshAll(); }};

}  // namespace

// --- parts

void OwnedParts::UpdatePartsData() {
  isComplete_ = true;
  for (size_t part = 0; part < count; ++part) {
    // Every slot is filled even after one has fallen short, since operator[] hands out the lists
    // of all ten. Only the comparison on the next line is skipped from then on.
    owned_[part] = ownedOf((*wanted_)[part]);
    isComplete_ = isComplete_ && GetPartsCount(part) >= (*wanted_)[part].itemValue;
  }
}

int64_t OwnedParts::GetPartsCount(size_t part) const {
  int64_t sum = 0;
  for (const USE_MAKE_ITEM_PARTS& owned : owned_.at(part)) sum += owned.itemValue;
  return sum;
}

bool CompleteInfo::isRunning() const { return windowOf(*_complete_item_info).isOpen(bounds); }
bool CompleteInfo::isOver() const { return windowOf(*_complete_item_info).isOver(bounds); }

// The pointer leads into the chain's own list and is lost when that list grows or shrinks.
MakeItemData* MakeItemGroup::step(int32_t orderIndex) {
  for (MakeItemData& step : _makeItemDetailList)
    if (step._makeItemDetailInfo->index == orderIndex) return &step;
  return nullptr;
}

size_t MakeItemGroup::stepsMade() const {
  // Has to come before the search: in a table that counts from 0 the first step would match and
  // pass for made. UpdateSuccessMakeItemGroup would then read one step too far, and past the end
  // of a chain with a single step.
  if (_orderIndex == 0) return 0;
  for (size_t i = 0; i < _makeItemDetailList.size(); ++i)
    if (_makeItemDetailList[i]._makeItemDetailInfo->index == _orderIndex) return i + 1;
  return 0;
}

bool MakeItemGroup::isRunning() const { return windowOf(*_makeItemInfo).isOpen(bounds); }

// --- the whole

CompleteItemManager::CompleteItemManager() {
  // Groups and chains keep pointers to the tables' rows, so the tables must outlive this manager
  // and their rows must not move.
  load(tables()._completeItemLimitInfoList, CompleteGroup::NORMAL_LIMIT);
  load(tables()._completeItemLimitSkillCardInfoList, CompleteGroup::SKILL_LIMIT);
  load(tables()._completeItemNoLimitInfoList, CompleteGroup::UNLIMITED);

  const auto loadChains = [](const auto& rows, std::vector<Chain>& chains) {
    for (const MAKE_ITEM_INFO& row : rows) {
      // Chains are loaded only here, so one that opens later is not in the lists until a new
      // manager is built.
      if (!windowOf(row).isOpen(bounds)) continue;
      const auto steps = tables().GetMakeItemDetailInfo(row.detailIndex);
      if (steps.empty()) continue;
      const auto chain = std::make_shared<MakeItemGroup>();
      chain->_makeItemInfo = &row;
      for (const MAKE_ITEM_DETAIL_INFO& step : steps) chain->_makeItemDetailList.emplace_back(step);
      // The first step is next until a record of the server says otherwise.
      chain->_nextOrderIndex = steps.front().index;
      chains.push_back(chain);
    }
  };
  loadChains(tables()._makeItemInfoLimitList, makeItemLimitList_);
  loadChains(tables()._makeItemInfoNoLimitList, makeItemNoLimitList_);

  // The split keys are views into this string, so it has to live through the loop. Saved text such
  // as "a;b;" ends in an empty piece, which is left out.
  const std::string seen = remembered::recipesSeen;
  for (const auto key : std::views::split(seen, ';'))
    if (!key.empty()) seenRecipes_.emplace_back(key.begin(), key.end());
  // Without this the first RefreshAll would return early and leave every recipe incomplete.
  ownedItemsChanged = true;
}

void CompleteItemManager::load(const auto& rows, CompleteGroup::GroupType type) {
  for (const COMPLETE_ITEM_INFO& row : rows) {
    // A limited recipe whose end is this very second is already over. Unlimited ones are loaded
    // whatever their end says.
    if (type != CompleteGroup::UNLIMITED && row.startEnd <= now()) continue;
    const CompleteGroup::Id id{type, row.groupId};
    // The type is part of the id: group 5 of NORMAL_LIMIT and group 5 of SKILL_LIMIT stay apart.
    auto group = std::ranges::find(groups_, id, &CompleteGroup::id);
    if (group == groups_.end())
      group = groups_.insert(group, {type, row.groupId, row.startTime, row.startEnd});
    group->_listCompleteInfo.push_back(std::make_shared<CompleteInfo>(row));
  }
}

void CompleteItemManager::Init() {
  // Only the note of which records have come is emptied. Success counts and the groups looked at
  // stay as they are.
  completeRecords = makeRecords = {};
  _is_dirty = false;
  RefreshAll();
}

void CompleteItemManager::RefreshAll() {
  engine::log(std::string("RefreshAll, isRefresh : ") + engine::flagText(ownedItemsChanged));
  // The flag is lowered before the counting, so a change that is reported meanwhile is kept for
  // the next call.
  if (!std::exchange(ownedItemsChanged, false)) return;
  RefreshCompleteItemCount();
  collections().RefreshCollectItemCount();
  RefreshMakeItemCount();
  skillEditions().RefreshSkilEditionCount();
  skillTransforms().RefreshSkillTransformCount();
}

// --- recipes

std::shared_ptr<CompleteInfo> CompleteItemManager::GetCompleteInfo(std::string_view key) const {
  for (const CompleteGroup& group : groups_)
    for (const auto& recipe : group._listCompleteInfo)
      if (recipe->_complete_item_info->index == key) return recipe;
  return nullptr;
}

// A recipe may stand in several groups; what is made of it counts in each.
std::vector<std::shared_ptr<CompleteInfo>> CompleteItemManager::everyRecipe(std::string_view key) const {
  // Takes at most one recipe from each group, so a key that stood twice in one group would count
  // there once.
  std::vector<std::shared_ptr<CompleteInfo>> found;
  for (const CompleteGroup& group : groups_) {
    const auto recipe = std::ranges::find_if(
        group._listCompleteInfo, [&](const auto& one) { return one->_complete_item_info->index == key; });
    if (recipe != group._listCompleteInfo.end()) found.push_back(*recipe);
  }
  return found;
}

bool CompleteItemManager::IsConsumeCompleteInfo(std::string_view key) const {
  const auto recipe = GetCompleteInfo(key);
  return recipe && recipe->_complete_item_info->isConsumed > 0;
}

void CompleteItemManager::SuccessCompleteData(std::string_view key) {
  for (const auto& made : everyRecipe(key)) {
    // Counts without waiting for a record of the server. With a limit of 3, the third success sets
    // _isClear.
    ++made->_success_count;
    if (isUsedUp(made->_complete_item_info->limitCount, made->_success_count)) made->_isClear = true;
  }
  // Called directly and not through RefreshAll, so it counts whether or not ownedItemsChanged is
  // set, and leaves that flag for the others.
  RefreshCompleteItemCount();
}

void CompleteItemManager::SetCompleteItemFromServer(const USER_MISSION_COMPLETE_ITEM_INFO& record) {
  completeRecords.add(record.seq);
  for (const auto& recipe : everyRecipe(record.mission_index.view())) {
    const int32_t limit = recipe->_complete_item_info->limitCount;
    // The server's number is absolute and replaces the local count, so a record that comes twice
    // does no harm. Without a limit the local count stays.
    if (limit > 0) recipe->_success_count = record.success_value;
    if (isUsedUp(limit, record.success_value)) recipe->_isClear = true;
    // With a limit of 3, a recipe that is over goes after 3 successes and stays after 2; without a
    // limit it goes at any record. The list from everyRecipe shares ownership, so the recipe
    // outlives its removal. The group stays, even if it is now empty.
    if (recipe->isOver() && recipe->_success_count >= limit)
      for (CompleteGroup& group : groups_) std::erase(group._listCompleteInfo, recipe);
  }
}

void CompleteItemManager::RefreshCompleteItemCount() {
  engine::log("RefreshCompleteItemCount");
  for (const CompleteGroup& group : groups_)
    for (const auto& recipe : group._listCompleteInfo) recipe->UpdatePartsData();
}

bool CompleteItemManager::IsExistComplete(CompleteTab tab) const {
  return std::ranges::count(groups_, tab, &CompleteGroup::tab) > 0;
}

int32_t CompleteItemManager::GetCompleteCount(CompleteTab tab) const {
  // Counts kinds and not groups: three groups of NORMAL_LIMIT and one of SKILL_LIMIT give 2 for
  // EVENT.
  std::array<bool, CompleteGroup::MAX_GROUP_TYPE> kinds{};
  for (const CompleteGroup& group : groups_)
    if (group.tab() == tab) kinds.at(group._groupType) = true;
  return int32_t(std::ranges::count(kinds, true));
}

// --- chains

CompleteItemManager::Chain CompleteItemManager::GetMakeItemGroup(std::string_view key) const {
  // The limited chains are searched first, so they win if a key stands in both lists.
  for (const auto* chains : {&makeItemLimitList_, &makeItemNoLimitList_})
    for (const Chain& chain : *chains)
      if (chain->_makeItemInfo->index == key) return chain;
  return nullptr;
}

bool CompleteItemManager::IsConsumeMakeItemDetail(std::string_view key) const {
  const Chain chain = GetMakeItemGroup(key);
  return chain && chain->_makeItemInfo->isConsumed > 0;
}

void CompleteItemManager::UpdateSuccessMakeItemGroup(std::vector<Chain>& chains,
                                                     const USER_MAKE_ITEM_INFO& record) {
  const auto found = std::ranges::find_if(
      chains, [&](const Chain& chain) { return chain->_makeItemInfo->index == record.mission_index.view(); });
  // A key that is not in this list changes nothing, which lets SetMakeItemFromServer try both
  // lists with the same record.
  if (found == chains.end()) return;
  MakeItemGroup& chain = **found;
  chain._currentSuccessCount = record.success_value;
  chain._orderIndex = record.order_index;
  if (isUsedUp(chain._makeItemInfo->limitCount, record.success_value)) {
    // This may destroy the chain that the reference above names, so nothing may touch it
    // afterwards.
    chains.erase(found);
    return;
  }
  const size_t made = chain.stepsMade();
  // With the indexes 1, 2 and 3, a record of 1 gives position 1, where step 2 stands. After 3 the
  // position equals the size, and an unknown 7 gives 0 steps made; both end as 0. A record of 0
  // means that none is made, and the first step is next.
  const bool isKnown = record.order_index == 0 || (made > 0 && made < chain._makeItemDetailList.size());
  chain._nextOrderIndex = isKnown ? chain._makeItemDetailList[made]._makeItemDetailInfo->index : 0;
}

void CompleteItemManager::SetMakeItemFromServer(const USER_MAKE_ITEM_INFO& record) {
  makeRecords.add(record.seq);
  UpdateSuccessMakeItemGroup(makeItemLimitList_, record);
  UpdateSuccessMakeItemGroup(makeItemNoLimitList_, record);
}

void CompleteItemManager::SuccessMakeItemGroup(const USER_MAKE_ITEM_INFO& record) {
  // This copy keeps the chain alive when the update takes it out of its list, so the callee must
  // be given the list and not this pointer.
  const Chain chain = GetMakeItemGroup(record.mission_index.view());
  if (!chain) return;
  const bool isLimited = std::ranges::count(makeItemLimitList_, chain) > 0;
  UpdateSuccessMakeItemGroup(isLimited ? makeItemLimitList_ : makeItemNoLimitList_, record);
  RefreshMakeItemCount();
}

void CompleteItemManager::RefreshMakeItemCount() {
  engine::log("RefreshMakeItemCount");
  for (const Chain& chain : makeItemLimitList_)
    for (MakeItemData& step : chain->_makeItemDetailList) step.UpdatePartsData();
}

// --- whether something can be had

bool CompleteItemManager::IsExistReward() const {
  // AddSelectGroup notes only unlimited groups, so looking at a group on EVENT never silences it
  // here.
  return IsNewReward(CompleteTab::EVENT) || IsNewReward(CompleteTab::ALWAYS) || canMakeAStep(*this) ||
         std::ranges::any_of(skillTransforms()._listTransformSkill, &SkillTransform::isWaiting);
}

bool CompleteItemManager::IsExistReward(CompleteTab tab) const {
  if (tab == CompleteTab::CONTINUE) return canMakeAStep(*this);
  if (tab == CompleteTab::VALUATION)
    return std::ranges::any_of(skillTransforms()._listTransformSkill, canGoOn);
  return std::ranges::any_of(
      groups_, [&](const CompleteGroup& group) { return group.tab() == tab && canBeHad(group); });
}

bool CompleteItemManager::IsNewReward(CompleteTab tab) const {
  // Nothing on these tabs can be marked as looked at, so new and existing are the same. The call
  // does not come back here, as IsExistReward with a tab never asks IsNewReward.
  if (tab == CompleteTab::CONTINUE || tab == CompleteTab::VALUATION) return IsExistReward(tab);
  return std::ranges::any_of(groups_, [&](const CompleteGroup& group) {
    return group.tab() == tab && !IsCheckGroup(group.id()) && canBeHad(group);
  });
}

bool CompleteItemManager::CanGetReward(std::string_view key, CompleteTab tab) const {
  // The first recipe with this key on the tab decides; a twin in a later group is not asked.
  for (const CompleteGroup& group : groups_)
    for (const auto& recipe : group._listCompleteInfo)
      if (group.tab() == tab && recipe->_complete_item_info->index == key)
        return recipe->isRunning() && recipe->IsComplete();
  return false;
}

void CompleteItemManager::AddSelectGroup(CompleteGroup::Id group) {
  // The list lives only in memory; saveSeen writes the recipes and not the groups.
  if (group.first == CompleteGroup::UNLIMITED && !IsCheckGroup(group)) seenGroups_.push_back(group);
}

// --- stones

const TRANSFORM_SKILL_MATERIAL_INFO* transformPrice() { return tables()._transformSkillMaterialInfo.at(0); }

int64_t ownedTransformStones() {
  const TRANSFORM_SKILL_MATERIAL_INFO* price = transformPrice();
  const OtherItem* held =
      price ? inventory().GetOtherItem(ITEM_TYPE_TRANSFROM_MATERIAL, price->_reqItem.itemInfoID) : nullptr;
  return held ? held->value : 0;
}

bool hasTransformStones() {
  const TRANSFORM_SKILL_MATERIAL_INFO* price = transformPrice();
  // The price is tested first because it may be null. Without one the answer is no, however many
  // stones there are.
  return price && ownedTransformStones() >= price->_reqItem.itemValue;
}

bool canValuate(const SkillTransform& transform) { return transform.isWaiting() && hasTransformStones(); }
// A card that is ready needs no stones; one that waits needs enough for a filling.
bool canGoOn(const SkillTransform& transform) { return transform.isReady() || canValuate(transform); }

// --- recipes that were seen

void CompleteItemManager::AddConfirmList(std::string_view key) {
  // Leaving early spares a write to the device when nothing has changed.
  if (std::ranges::count(seenRecipes_, key) > 0) return;
  seenRecipes_.emplace_back(key);
  saveSeen();
}

void CompleteItemManager::RemoveConfirmList(std::string_view key) {
  if (std::erase(seenRecipes_, key) > 0) saveSeen();
}

// A key must not contain a semicolon, or the constructor would read it back as two. An empty list
// removes the entry and stores no empty text.
void CompleteItemManager::saveSeen() {
  std::string keys;
  for (const std::string& key : seenRecipes_) keys += key + ";";
  if (keys.empty())
    remembered::recipesSeen.forget();
  else
    remembered::recipesSeen.set(keys);
}

void CompleteItemManager::UpdateConfirm(CompleteTab shown) {
  for (const CompleteGroup& group : groups_)
    for (const auto& recipe : group._listCompleteInfo) {
      // NONE stands for all tabs.
      const bool isShown = shown == CompleteTab::NONE || shown == group.tab();
      // On a shown tab a recipe outside its time keeps whatever was remembered. On the other tabs
      // nothing is added, but a recipe that lacks parts is still forgotten, so it can be noted
      // afresh once it is complete again.
      if (isShown && !recipe->isRunning()) continue;
      const std::string& key = recipe->_complete_item_info->index;
      if (!recipe->IsComplete())
        RemoveConfirmList(key);
      else if (isShown)
        AddConfirmList(key);
    }
}
