// The collections: who owns an item as it is asked for gets the reward by mail, once. And the books' winning
// rates of the week.
#include "data/records/define.h"
#include "data/records/rows_collection.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_skillcard_upgrade.h"
#include "data/tables/data_manager.h"
#include "net/messages/crafting.h"
#include "servers/mailbox.h"
#include "servers/pages.h"
#include "servers/servers.h"
#include "servers/trade.h"

namespace servers {
namespace {

using ITEM = Define::ITEM_TYPE;

struct Albums {
  std::vector<USER_COLLECT_ITEM_INFO> claimed;
};

// Beside the item itself, a goal may set two conditions. A condition that is not set counts as met.
bool fits(const COLLECT_ITEM_INFO& goal, bool meetsSecond, bool meetsThird) {
  const bool second = meetsSecond || goal.condition2 < 1;
  const bool third = meetsThird || goal.condition3 < 1;
  const bool isOneEnough = goal.conditionStatus > 0;
  return isOneEnough ? second || third : second && third;
}

bool fits(const COLLECT_ITEM_INFO& goal, const USER_ITEM_SKILL& card) {
  const auto* ability = SKILLCARD_TRANSCEND_ABILITY_TABLE::of(card.transcendAbilityID1);
  return card.iteminfo_skill_ID == goal.itemId &&
         fits(goal, card.enchantAbilityID == goal.condition2, ability && ability->type == goal.condition3);
}

bool fits(const COLLECT_ITEM_INFO& goal, const USER_ITEM_GOODS& goods) {
  return goods.iteminfo_ID == goal.itemId && levelOf(goods) >= goal.goodsLevel &&
         fits(goal, goods.transcend_grade >= goal.condition2, goods.transcend_ability == goal.condition3);
}

bool isMet(Player& player, const COLLECT_ITEM_INFO& goal, int64_t seq) {
  auto& owned = player.state<Belongings>();
  if (goal.collectType == ITEM::ITEM_TYPE_SKILLCARD) {
    const auto* card = findOwned(owned.skillCards, seq);
    return card && fits(goal, *card);
  }
  const auto* goods = goal.collectType == ITEM::ITEM_TYPE_GOODS ? findOwned(owned.goods, seq) : nullptr;
  return goods && fits(goal, *goods);
}

const Answer list{[](Player& player, const P_CG_COLLECT_ITEM_LIST& request) {
  sendPage(player, &P_GC_COLLECT_ITEM_LIST::itemList, player.state<Albums>().claimed, request.reqPageNum);
}};

const Answer claim{[](Player& player, const P_CG_USE_COLLECT_ITEM& request) {
  auto& claimed = player.state<Albums>().claimed;
  const COLLECT_ITEM_INFO* goal = tables()._collectItemInfoList.find(request.id);
  const int64_t now = player.servers.clock.now();
  if (!goal || now < goal->startTime || now >= goal->startEnd ||
      std::ranges::count(claimed, request.id, &USER_COLLECT_ITEM_INFO::id) > 0 ||
      !isMet(player, *goal, request.itemSeq))
    return player.refuse(PACKET_ERROR_CODE::ERROR_USE_COLLECT_ITEM);
  claimed.push_back({.id = request.id, .endtime = goal->startEnd});
  mail(player, goal->rewardInfo);
  P_GC_USE_COLLECT_ITEM reply;
  reply.id = request.id;
  player.send(reply);
}};

// How often this week's winners had each kind of item with them, in percent. The books are sorted by it.
const WebAnswer winningRates("/middleware/Winrates/get_winning_rates", [](const WebRequest& request) {
  const auto itemType = static_cast<int32_t>(request.number("itemType"));
  boost::json::array list;
  const auto add = [&](int32_t kind) {
    constexpr int32_t remarkable = 75;
    const int32_t rate = 20 + kind * 37 % 61;  // made up: from 20 to 80
    list.push_back({{"ItemType", itemType},
                    {"ItemGroup", kind},
                    {"TotalWinRates", rate},
                    {"Descstring", rate >= remarkable ? "book_week_best" : ""}});
  };
  if (itemType == ITEM::ITEM_TYPE_GOODS)
    for (const GoodsBookInfo& row : tables()._goodsBookInfoList) add(row.type);
  else
    for (const SkillCardBookInfo& row : tables()._skillCardBookInfoList) add(row.equip_group);
  return success({{"list", list}});
});

}  // namespace
}  // namespace servers
