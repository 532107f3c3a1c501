#include "tuning/map/tuning_state.h"

#include "app/all_mall.h"
#include "app/remembered.h"
#include "app/timed_records.h"
#include "core/saved.h"
#include "data/records/define.h"
#include "data/records/rows_mall.h"
#include "data/records/rows_map_tuning.h"
#include "data/records/rows_shop.h"
#include "data/tables/data_manager.h"
#include "items/owned/inventory.h"
#include "items/owned/mailbox.h"
#include "net/messages/map_tuning.h"
#include "rules/alert_marks.h"
#include "rules/landmark_texts.h"

namespace {

// Who has built nothing yet is asked for like an event that isn't planned: the servers may know it later.
const TimedRecord board{{.ask = NetworkProcess::Send_CG_REFRESH_BLOCK_ENHANCE_INFO,
                         .end =
                             [] {
                               const bool isEmpty = tuning::blocks()._dicEnhanceInfo.empty();
                               return isEmpty ? 0 : tuning::season().endTime;
                             },
                         .login = net::LoginStep::blockEnhance}},
    season{{.ask = NetworkProcess::Send_CG_REFRESH_BLOCK_ENHANCE_SCHEDULE,
            .end = [] { return tuning::season().endTime; },
            .login = net::LoginStep::blockEnhance}};

const net::OnMessage boardTold{[](const P_GC_REFRESH_BLOCK_ENHANCE_INFO& told) {
  MAP_TUNING_DATA& held = tuning::blocks() = {};
  for (const USER_BLOCK_ENHANCE_INFO& block : told.info)
    if (block.level >= 1) held.AddOrUpdate(block);
  held.landMarkGachaPoint = told.gachaPoint;
}};
const net::OnMessage seasonTold{[](const P_GC_REFRESH_BLOCK_ENHANCE_SCHEDULE& told) {
  const int64_t before = std::exchange(tuning::season(), told.current).startTime;
  // The blocks were asked for first, and may be those of the last season.
  if (before > 0 && before != told.current.startTime) NetworkProcess::Send_CG_REFRESH_BLOCK_ENHANCE_INFO();
  marksChanged()();
}};
const MarkSource newSeason{
    Mark::mapTuning, [] { return tuning::season().mapAbilityID != remembered::tuningSeasonSeen; }, true};

const net::OnMessage upgraded{[](const P_GC_BLOCK_ENHANCE_UPGRADE& reply) {
  tuning::blocks().AddOrUpdate(reply.info);
  inventory().AddOrUpdateOtherItem(reply.itemInfo);
}};
const net::OnMessage cleared{
    [](const P_GC_BLOCK_ENHANCE_CLEAR& reply) { tuning::blocks()._dicEnhanceInfo.erase(reply.blockId); }};
// The client never asks for this reset, and the next login brings what it has changed.
const net::OnMessage allCleared{[](const P_GC_BLOCK_ENHANCE_CLEAR_ALL&) {}};

const net::OnMessage drawn{[](const P_GC_ENHANCED_LANDMARK_BUY& reply) {
  tuning::blocks().landMarkGachaPoint = reply.landMarkGachaPoint;
  inventory().AddOrUpdateOtherItem(reply.itemInfo);
  NetworkProcess::Send_CG_USER_MAIL_LIST();  // which brings what was drawn
}};
const net::OnMessage levelledUp{[](const P_GC_ENHANCED_LANDMARK_UPGRADE& reply) {
  inventory().AddOrUpdateLandMarkItem(reply.landmark);
  inventory().AddOrUpdateOtherItem(reply.brick);
}};
const net::OnMessage brokenThrough{[](const P_GC_ENHANCED_LANDMARK_BREAKTHROUGH& reply) {
  inventory().AddOrUpdateLandMarkItem(reply.landmark);
  inventory().AddOrUpdateOtherItem(reply.piece);
  tuning::blocks().AddOrUpdate(reply.blockEnhanceInfo);
}};
const net::OnMessage placed{[](const P_GC_ENHANCED_LANDMARK_EQUIP& reply) {
  tuning::blocks().AddOrUpdate(reply.equipLandMark);
  tuning::blocks().AddOrUpdate(reply.unequipLandMark);
}};
const net::OnMessage piecesSold{[](const P_GC_ENHANCED_LANDMARK_PIECE_SELL& reply) {
  for (const USER_ITEM_OTHER& piece : reply.pieceItem) inventory().AddOrUpdateOtherItem(piece);
  inventory().AddOrUpdateOtherItem(reply.brickItem);
}};

// Writes the numbers as a JSON array.
std::string listed(const std::vector<int64_t>& numbers) {
  std::string text = "[";
  for (const int64_t number : numbers) text += (text.size() > 1 ? "," : "") + std::to_string(number);
  return text + "]";
}

}  // namespace

namespace tuning {

const USER_BLOCK_ENHANCE_INFO* GetBlockEnhanceInfo(int32_t blockId) {
  const auto held = blocks()._dicEnhanceInfo.find(blockId);
  return held == blocks()._dicEnhanceInfo.end() ? nullptr : &held->second;
}

const USER_BLOCK_ENHANCE_INFO* GetEquipLandmarkBlockInfo(int32_t landmarkItemId) {
  for (const auto& [id, block] : blocks()._dicEnhanceInfo)
    if (block.landmarkId == landmarkItemId) return &block;
  return nullptr;
}

bool isAtMaxLevel(const USER_BLOCK_ENHANCE_INFO& block) {
  const auto* row = tables().GetBlockEnhanceLevelExpInfo(block.blockId);
  return row && block.level >= 1 && block.level >= row->MaxLevel();
}

bool CanEquipLandmark() {
  return std::ranges::any_of(blocks()._dicEnhanceInfo,
                             [](const auto& entry) { return isAtMaxLevel(entry.second); });
}

const ITEM_LANDMARK* landmarkOf(ItemKind itemType, int32_t id) {
  if (itemType == Define::ITEM_TYPE::ITEM_TYPE_LANDMARK) return tables().ItemLandmarks.find(id);
  return itemType == Define::ITEM_TYPE::ITEM_TYPE_LANDMARK_PIECE ? ITEM_LANDMARK::firstOfType(id) : nullptr;
}

std::vector<int64_t> ownedLandmarkTypes() {
  std::vector<int64_t> types;
  for (const auto& [seq, owned] : inventory()._landMarkItemList)
    if (const auto* row = tables().ItemLandmarks.find(owned.iteminfo_ID)) types.push_back(row->type);
  return types;
}

std::vector<int64_t> brickOffers() {
  std::vector<int64_t> offers;
  for (const MALL_INFO& offer : allMall().GetMallInfoList(Define::MALL_TYPE::MALL_TYPE_BRICK, 0))
    if (tables().BrickMallList.find(offer.productID)) offers.push_back(offer.seq);
  return offers;
}

bool isNews(const char* settingKey, const std::vector<int64_t>& now) {
  return Saved<std::string>(settingKey).get() != listed(now);
}

void markAsSeen(const char* settingKey, const std::vector<int64_t>& now) {
  if (isNews(settingKey, now)) Saved<std::string>(settingKey).set(listed(now));
}

std::string abilityText(const ITEM_LANDMARK& landmark, int32_t level) {
  return landmarkAbility(landmark, level) + "\n";
}

}  // namespace tuning

namespace NetworkProcess {

net::Sent Send_CG_BLOCK_ENHANCE_UPGRADE(int32_t blockId, int32_t blockAbilityId) {
  return net::send(P_CG_BLOCK_ENHANCE_UPGRADE{._blockId = blockId, ._blockAbilityId = blockAbilityId});
}

net::Sent Send_CG_BLOCK_ENHANCE_CLEAR(int32_t blockId) {
  return net::send(P_CG_BLOCK_ENHANCE_CLEAR{._blockId = blockId});
}

net::Sent SEND_CG_ENHANCED_LANDMARK_BUY(int32_t count) {
  return net::send(P_CG_ENHANCED_LANDMARK_BUY{.buyCount = count});
}

net::Sent Send_CG_ENHANCED_LANDMARK_UPGRADE(int64_t seq) {
  return net::send(P_CG_ENHANCED_LANDMARK_UPGRADE{.landmarkItemSeq = seq});
}

net::Sent Send_CG_ENHANCED_LANDMARK_BREAKTHROUGH(int64_t seq) {
  return net::send(P_CG_ENHANCED_LANDMARK_BREAKTHROUGH{.landmarkItemSeq = seq});
}

net::Sent Send_CG_ENHANCED_LANDMARK_EQUIP(int32_t blockId, int32_t itemId) {
  return net::send(P_CG_ENHANCED_LANDMARK_EQUIP{.blockId = blockId, .landmarkItemId = itemId});
}

net::Sent SEND_CG_ENHANCED_LANDMARK_PIECE_SELL(const std::array<int64_t, 10>& itemSeq,
                                               const std::array<int64_t, 10>& itemCnt) {
  return net::send(P_CG_ENHANCED_LANDMARK_PIECE_SELL{.itemSeq = itemSeq, .itemCnt = itemCnt});
}

net::Sent Send_CG_REFRESH_BLOCK_ENHANCE_INFO() { return net::send(P_CG_REFRESH_BLOCK_ENHANCE_INFO()); }
net::Sent Send_CG_REFRESH_BLOCK_ENHANCE_SCHEDULE() {
  return net::send(P_CG_REFRESH_BLOCK_ENHANCE_SCHEDULE());
}

}  // namespace NetworkProcess
