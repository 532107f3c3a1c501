// What designers tune about dice outside the match: util::LoadSo<GUIDiceSo>().
#pragma once

#include "data/records/define.h"
#include "data/settings/settings_asset.h"
#include "engine/component.h"
#include "engine/math.h"

struct ITEM_DICE;
struct USER_ITEM_DICE;

struct GUIDiceSo : engine::Component {
  int EItemType = Define::ITEM_TYPE::ITEM_TYPE_GOLD;                      // the currency for carving
  int _workmanShipNeedItemType = Define::ITEM_TYPE::ITEM_TYPE_DICE_DUST;  // the currency for opening a socket
  float tooltipWaitForSeconds = 3;
  float ownerVieportPoint = 0.48f;  // the tooltip of a dice to the right of this stands on its left
  float tooltipPositionPadding = 20;
  engine::Color _tooltipNormalColor{1, 1, 1, 1}, _tooltipGrayColor{0.5f, 0.5f, 0.5f, 1};
  // Colours of a price; red when the player can't pay it.
  engine::Color normalColor{1, 1, 1, 1}, redColor{1, 0.55f, 0.5f, 1};
  engine::Color _holeAbilityNameNormalColor{1, 1, 1, 1}, _holeAbilityValueNormalColor{1, 0.79f, 0.24f, 1},
      _holeAbilityOverlapColor{1, 0.45f, 0.4f, 1};
  // String keys: to carve, and to replace what is carved.
  std::string _btnHoleName_0 = "각인", _btnHoleName_1 = "변환";
  std::string _maxString = "MAX", _noHoleName = "non_dice_carve_ability";
  std::string _lockBgSpriteName = "socket_locked", _openBgSpriteName = "socket",
              _openIcoSpriteName = "socket_plus";
  std::string _hiddenLockBgSpriteName = "socket_gold_locked", _hiddenOpenBgSpriteName = "socket_gold",
              _hiddenOpenIcoSpriteName = "socket_plus";

  static int64_t GetWorkmanshipPrice(int32_t eDiceHole, const ITEM_DICE& dice);
  static int64_t GetHolePrice();
  void fields(engine::FieldVisitor& f) override;
};

namespace util {
std::string GetDiceHoleCountString(const USER_ITEM_DICE& dice);  // of its open sockets
std::string diceHoleText(const ITEM_DICE* kind, int32_t open);   // another word when all of them are open
}  // namespace util
