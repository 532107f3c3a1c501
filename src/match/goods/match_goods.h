// Equipment at work. What a player wears and how often it still works stands in their EquipInfo and PlayInfo;
// here are the look-ups in those, and the moments in which the handlers have it shown.
#pragma once

#include <cstdint>
#include <set>
#include <vector>

#include "data/records/define.h"
#include "rules/goods_alerts.h"

class Player;
struct ITEM_GOODS;
struct P_GC_INVOKE_ABILITY;
struct USER_ITEM_GOODS;

constexpr int32_t goodsSlots = Define::MAX_EQUIP_GOODS, shownGoodsSlots = Define::MAX_EQUIP_GOODS_HALF;
constexpr bool isGoodsSlot(int32_t slot) { return slot >= 0 && slot < goodsSlots; }

struct WornGoods {
  const USER_ITEM_GOODS* record = nullptr;
  int32_t slot = -1;  // -1: lent for a guild's raid
  explicit operator bool() const { return record != nullptr; }
};
WornGoods wornInSlot(const Player& player, int32_t slot);
WornGoods findWorn(const Player& player, int32_t goodsId);
int32_t activeCountOf(const Player& player, WornGoods goods);
int32_t previousCountOf(const Player& player, WornGoods goods);
// The slot that is shown at this place of the panel; -1: there is no such place.
int32_t ConvertGoodsSlot(const Player& player, int32_t position);
const ITEM_GOODS* goodsRow(int32_t goodsId);

int32_t alertTypeOf(const ITEM_GOODS& goods);  // a GOODS_ALERT_TYPE; -1: they work unseen

// What the message tells of. Of its flags, the first that is set decides.
enum class InvokedAbility { targetOfCard, ofBoss, ofCharacter, diceControl, researchNote, plain };
InvokedAbility kindOfAbility(const P_GC_INVOKE_ABILITY& message);

// Whose pieces stand under a shield: main.notes<GoodsShields>().
struct GoodsShields {
  std::set<int64_t> againstLoans, againstItems;
};

// --- moments

struct GoodsAboutToRun {};
struct GoodsChanged {};  // somebody's counts, slots or covers

struct GoodsAlert {
  int64_t playerID;
  const ITEM_GOODS* goods;
  int32_t type = GOODS_ALERT_TYPE::DEFAULT;
  int32_t transcendAbilityId = 0, imprintId = 0, imprintLevel = 0;
  int32_t remainTime = -1;  // the count after a charge; -1: as many as the goods have when new
  bool isMasteryProtection = false;
};

struct GoodsDefend {  // before the alerts of both sides
  int64_t playerID;
  const ITEM_GOODS* goods;
  int32_t imprintId, imprintLevel;
};

struct GoodsListAlertParam {
  const ITEM_GOODS* itemGoods;  // none for an id that no table knows
  bool isMasteryProtection, isSameActiveCount;
};
struct DecreaseGoodsTriggerSkillInfo {
  int64_t playerId = -1, targetPlayerId = -1;
  int32_t causeSkillId = -1;
};
struct GoodsRecounted {
  std::vector<GoodsListAlertParam> goods;
  DecreaseGoodsTriggerSkillInfo cause;
  bool isOnPanel;  // only the first of them is shown, by its owner's panel
};

struct DropItemAbilityWorks {
  int64_t playerID;
};
