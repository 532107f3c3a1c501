#include "servers/match/worn_goods.h"

#include "data/records/rows_goods.h"
#include "data/tables/data_manager.h"
#include "engine/numbers.h"
#include "servers/owned_items.h"

namespace servers {

namespace {

// The types that are missing here need a mini battle or a golden cow.
bool isFor(int32_t goodsType, GoodsUse use) {
  using enum GoodsUse;
  // From 83 on stand the types of the highest editions.
  static const std::map<int32_t, GoodsUse> uses{
      {1, startMoney},  {2, lessToll},    {3, diceControl},  {4, lessTax},      {5, startPay},
      {6, theft},       {7, lessBail},    {8, cityToll},     {9, resortToll},   {11, moreLoan},
      {12, lessBail},   {13, startPay},   {14, diceControl}, {15, lessToll},    {17, lessTax},
      {18, startMoney}, {19, theft},      {20, diceControl}, {21, resortToll},  {22, startPay},
      {23, colourToll}, {24, cityToll},   {83, startMoney},  {84, diceControl}, {85, startPay},
      {86, cityToll},   {87, resortToll}, {88, startPay},    {89, diceControl}, {90, lessToll},
      {91, startMoney}, {92, startPay},   {93, colourToll},  {94, cityToll}};
  const auto found = uses.find(goodsType);
  return found != uses.end() && found->second == use;
}

GoodsPower readPower(std::string_view rate) {
  const auto numbers = engine::filledParts(rate, ",");
  if (numbers.size() < 2) return {};
  return {engine::toNumber<int32_t>(numbers[0]).value_or(0),
          engine::toNumber<int32_t>(numbers[1]).value_or(0)};
}

}  // namespace

GoodsPower powerOf(const USER_ITEM_GOODS& piece, GoodsUse use) {
  const ITEM_GOODS* row = tables()._itemGoodsMap.find(piece.iteminfo_ID);
  const ITEM_GOODS_SUB* second = tables()._itemGoodsSubMap.find(piece.iteminfo_ID);
  const int64_t level = levelOf(piece);
  const bool isTrialOver = piece.trialtime == 0;
  if (!row || isTrialOver || level < 1 || level > std::ssize(row->rate)) return {};
  if (isFor(row->type, use)) return readPower(row->rate[level - 1].view());
  // The second effect of a piece is that of another type.
  return second && isFor(second->subType, use) ? readPower(second->rate[level - 1].view()) : GoodsPower();
}

}  // namespace servers
