#include "items/dice_rows/dice_settings.h"

#include "data/records/records.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_item.h"
#include "data/tables/data_manager.h"
#include "rules/dice_rules.h"

namespace {
const engine::ComponentClass<GUIDiceSo> registered{"GUIDiceSo"};
}  // namespace

int64_t GUIDiceSo::GetWorkmanshipPrice(int32_t eDiceHole, const ITEM_DICE& dice) {
  return eDiceHole == 0 ? dice.holePrice_1 : eDiceHole == 1 ? dice.holePrice_2 : dice.holePrice_3;
}

int64_t GUIDiceSo::GetHolePrice() { return setting(GLOBAL_DATA::INSERT_DICE_TO_HOLE_PRICE); }

void GUIDiceSo::fields(engine::FieldVisitor& f) {
  f("EItemType", EItemType);
  f("_workmanShipNeedItemType", _workmanShipNeedItemType);
  f("tooltipWaitForSeconds", tooltipWaitForSeconds);
  f("ownerVieportPoint", ownerVieportPoint);
  f("tooltipPositionPadding", tooltipPositionPadding);
  f("_tooltipNormalColor", _tooltipNormalColor);
  f("_tooltipGrayColor", _tooltipGrayColor);
  f("normalColor", normalColor);
  f("redColor", redColor);
  f("_holeAbilityOverlapColor", _holeAbilityOverlapColor);
  f("_holeAbilityNameNormalColor", _holeAbilityNameNormalColor);
  f("_holeAbilityValueNormalColor", _holeAbilityValueNormalColor);
  f("_btnHoleName_0", _btnHoleName_0);
  f("_btnHoleName_1", _btnHoleName_1);
  f("_maxString", _maxString);
  f("_noHoleName", _noHoleName);
  f("_lockBgSpriteName", _lockBgSpriteName);
  f("_hiddenLockBgSpriteName", _hiddenLockBgSpriteName);
  f("_openBgSpriteName", _openBgSpriteName);
  f("_hiddenOpenBgSpriteName", _hiddenOpenBgSpriteName);
  f("_openIcoSpriteName", _openIcoSpriteName);
  f("_hiddenOpenIcoSpriteName", _hiddenOpenIcoSpriteName);
}

std::string util::GetDiceHoleCountString(const USER_ITEM_DICE& dice) {
  return diceHoleText(tables()._itemDiceMap.find(dice.iteminfo_dice_ID), ExtensionDefine::GetHoleCount(dice));
}

std::string util::diceHoleText(const ITEM_DICE* kind, int32_t open) {
  return kind && open >= kind->holeCount ? LoadSo<GUIDiceSo>()._maxString : std::to_string(open);
}
