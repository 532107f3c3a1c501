/*
 * Works out what a piece of equipment is worth, can do and is called, from the server's record and
 * the tables. The level is not stored but derived from the experience at each call. The list of
 * rates is stored: Initialize reads it for the level of that moment, so it has to run again once
 * the level has changed. Where an entry is missing, row() and levelOrNothing() supply a
 * substitute, so that the simple getters need no check.
 */
#include "items/owned/goods.h"

#include "app/game_global.h"
#include "app/holdings.h"
#include "core/mlog.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_event.h"
#include "engine/log.h"
#include "engine/numbers.h"
#include "engine/text_parts.h"
#include "items/owned/imprint_rule.h"
#include "text/display_names.h"
#include "text/string_manager.h"

namespace {

const ITEM_GOODS* loggedRow(int32_t itemInfoID) {
  const ITEM_GOODS* row = tables()._itemGoodsMap.find(itemInfoID);
  if (!row) engine::logError("Get ItemGoods failed. invalid ItemInfo ID : " + std::to_string(itemInfoID));
  return row;
}

// Levels count from 1 and the entries from 0, so level 3 is at [2]. Unknown goods give an empty
// span without a log.
std::span<const GOODS_LEVEL_INFO> levelsOf(int32_t itemInfoID) {
  const ITEM_GOODS* row = tables()._itemGoodsMap.find(itemInfoID);
  if (!row) return {};
  return tables()._goodsLevelInfo.find(row->levelIndex);
}

}  // namespace

bool Goods::isKnown(int32_t itemInfoID, bool isIgnoreLog) {
  if (tables()._itemGoodsMap.contains(itemInfoID)) return true;
  if (!isIgnoreLog) MLog::LogCritical("Goods.Create failed. ID:" + std::to_string(itemInfoID));
  return false;
}

void Goods::Initialize() {
  _lstRate.clear();
  const int32_t level = _level();
  const auto& rates = row().rate;
  if (level < 1 || level > std::ssize(rates) || rates[level - 1].empty())
    return MLog::LogCritical("Invalid goods rate length. itemInfoID : " + std::to_string(_id()));
  // A part that is no number is logged and left out, so "10,x,30" leaves 10 and 30, and the 30
  // moves to second place.
  for (const std::string_view rate : engine::splitAt(rates[level - 1].view(), ","))
    if (const auto number = engine::toNumber<int32_t>(rate))
      _lstRate.push_back(*number);
    else
      MLog::LogCritical("Invalid goods rate. itemInfoID : " + std::to_string(_id()));
}

const ITEM_GOODS* Goods::_itemGoodsOrigin() const { return loggedRow(_userItemGoods.iteminfo_ID); }

const ITEM_GOODS* Goods::_itemGoodsTrial() const {
  const ITEM_GOODS* trial = loggedRow(_trialID());
  return trial ? trial : _itemGoodsOrigin();
}

// With the row gone, _id() gives the ID of the substitute; levels are therefore looked up by the
// record's own iteminfo_ID.
const ITEM_GOODS& Goods::row() const {
  const ITEM_GOODS* found = _itemGoodsOrigin();
  return found ? *found : tables()._itemGoodsMap[-1];
}

const GOODS_LEVEL_INFO* Goods::_levelInfo() const {
  const auto levels = levelsOf(_userItemGoods.iteminfo_ID);
  if (levels.empty()) {
    engine::logError(text::format("Get Goods Level Info failed. ID:{0}, LevelIndex:{1}",
                                  _userItemGoods.iteminfo_ID, row().levelIndex));
    return nullptr;
  }
  const int32_t level = _level();
  // ExpToLevel gives at most the number of entries, so only 0 has to be kept away from the index.
  return level < 1 ? nullptr : &levels[level - 1];
}

GOODS_LEVEL_INFO Goods::levelOrNothing() const {
  const GOODS_LEVEL_INFO* level = _levelInfo();
  return level ? *level : GOODS_LEVEL_INFO();
}

int64_t Goods::_enchantPrice() const { return tables()._goodsDataInfo->enchant_pricevalue * _enchantExp(); }
int32_t Goods::_enchantPriceType() { return tables()._goodsDataInfo->enchant_pricetype; }

int32_t Goods::ExpToLevel(int32_t itemInfoID, int64_t exp) {
  const auto levels = levelsOf(itemInfoID);
  // Goes down from the top to the highest level whose limitExp is reached, which needs limits in
  // rising order. With limits 0, 100 and 300, an exp of 150 gives level 2 and 300 gives level 3.
  // An exp below the first limit, or a lack of entries, ends in the log and 0.
  for (size_t level = levels.size(); level >= 1; --level)
    if (exp >= levels[level - 1].limitExp) return static_cast<int32_t>(level);
  return LogErrorExpToLevel(itemInfoID, exp);
}

int32_t Goods::LogErrorExpToLevel(int32_t itemInfoID, int64_t exp) {
  engine::logError(text::format("goods level is 0. id:{0}, exp:{1}", itemInfoID, exp));
  return 0;
}

int32_t Goods::MaxLevel(int32_t itemInfoID) {
  if (!tables()._itemGoodsMap.contains(itemInfoID))
    MLog::LogCritical("Goods MaxLevel failed. itemInfoID:" + std::to_string(itemInfoID));
  return static_cast<int32_t>(levelsOf(itemInfoID).size());
}

int64_t Goods::LevelToExpMin(int32_t itemInfoID, int32_t level) {
  const auto levels = levelsOf(itemInfoID);
  // A level above the last counts as the last. Levels below 1 are caught first, because a negative
  // one would turn into a huge size_t.
  return level < 1 || levels.empty() ? 0 : levels[std::min<size_t>(level, levels.size()) - 1].limitExp;
}

int64_t Goods::LevelToExpMax(int32_t itemInfoID, int32_t level) {
  // The last point before the next level: with limits 0, 100 and 300 that is 299 for level 2. The
  // top level has no next one and gives its own limit, 300.
  return level < MaxLevel(itemInfoID) ? LevelToExpMin(itemInfoID, level + 1) - 1 : MaxExp(itemInfoID);
}

std::string Goods::_name() const { return std::string(strings().GetString(row().name.view())); }

std::string Goods::_nameByEdition() const {
  return IsEdition() ? util::editionName(global().OwnerInfo.nickName.view(), _name()) : _name();
}

GoodsDesc Goods::description() const {
  return {.itemInfoID = _id(),
          .level = _level(),
          .transcendGrade = _transcendGrade(),
          .transcendAbilityID = _transcendAbility(),
          .termTimeLimit = _userItemGoods.limittime};
}

std::string Goods::_desc() const { return strings().GetGoodsDesc(description()); }

std::string Goods::_desc_noTranscend() const {
  GoodsDesc plain = description();
  // Only the ability is cleared; the transcend grade stays.
  plain.transcendAbilityID = 0;
  return strings().GetGoodsDesc(plain);
}

std::string Goods::_icoPath() const {
  return StringManager::GetTextureNameFromItemType(Define::ITEM_TYPE::ITEM_TYPE_GOODS, _id());
}

std::string Goods::_trialString() const { return std::string(strings().GetString(row().trialString.view())); }

int32_t Goods::_activeCount() const {
  const auto* event = tables().GetGoodsEventStatBuff(_id(), _star(), now());
  return row().activeCount + (event ? event->activeCount : 0);
}

int32_t Goods::_transcendAbilityProb() const {
  const auto* event = tables()._mapGoodsStatBuffInfoMap.find(_id());
  // Unlike the active count, the event's value replaces the row's and is not added to it, up to
  // but not including the end time.
  return event && now() < TimeManager::ToUTCTime(event->collect_end_time.view())
             ? event->collect_transcendProbID
             : row().transcendProbID;
}

int64_t Goods::HologramTime() const { throw std::logic_error("Not supported Goods HologramTime"); }
// Calls the base version by name, so this setter throws even in a class that overrides only
// HologramTime().
void Goods::setHologramTime(int64_t) { Goods::HologramTime(); }

int32_t Goods::GetEquipSlotIndex() const {
  if (_seq() <= 0) return -1;  // empty slots have such numbers, too, and must not be found
  const auto& worn = global().EquipInfo.goodsList.goodsList;
  const auto slot = std::ranges::find(worn, _seq(), &USER_ITEM_GOODS::seq);
  return slot == worn.end() ? -1 : static_cast<int32_t>(slot - worn.begin());
}

bool Goods::IsTranscendMaterial() const {
  // The flag alone is not enough: one of the two tables must have an entry as well, the first by
  // item ID or the second by grade.
  return row().isTranscendMaterial != 0 && (tables()._goodsTranscendFixConsumeMap.contains(_id()) ||
                                            tables()._goodsTranscendConsumeMap.contains(_grade()));
}

bool Goods::IsTermLimitTime() const { return now() < _userItemGoods.limittime; }
bool Goods::IsTermLimitGoods() const { return tables()._itemGoodsTimeLimitMap.contains(_id()); }

bool Goods::CanImprint() const {
  return IsMaxExp() && takesImprint(ImprintType::Goods, _grade(), _edition());
}

int32_t Goods::ImprintLevel() const {
  // Added in 64 bits so that the sum cannot overflow, then kept from going below 0: a level of 3
  // with a control of -5 gives 0.
  return static_cast<int32_t>(
      std::max<int64_t>(0, int64_t(_userItemGoods.imprintLevel) + ImprintLevelControl));
}

std::string Goods::ImprintControlLog() const {
  return text::format("o:{0} c:{1}", _userItemGoods.imprintLevel, ImprintLevelControl);
}

const data::TableList<GOODS_INVENTORY_INFO>& Goods::storageSteps() {
  return tables()._goodsInventoryInfoList;
}
int32_t Goods::storageSize() { return holdings().InventoryCount.max_goods; }
