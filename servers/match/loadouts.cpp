#include "servers/match/loadouts.h"

#include "data/records/define.h"
#include "data/records/rows_character.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_guild.h"
#include "data/records/rows_item.h"
#include "data/records/rows_mall.h"
#include "data/tables/data_manager.h"
#include "net/messages/login.h"
#include "net/messages/matching.h"
#include "servers/lent_items.h"
#include "servers/map_tuning.h"
#include "servers/mastery.h"
#include "servers/match/hosted_match.h"
#include "servers/owned_loadout.h"
#include "servers/research.h"
#include "servers/servers.h"

namespace servers {

namespace {

constexpr int32_t startItemType = Define::ITEM_TYPE::ITEM_TYPE_INSTANCE;

struct Order {
  std::vector<int32_t> items{};
  std::vector<int64_t> fromStock{};
  std::map<int32_t, int64_t> prices{};  // by currency
  GuildItems ofGuild{};
  std::optional<USER_EQUIP_INFO> lent{};
  bool isHardcore = false;
  bool isBare = false;  // neither research nor mastery strengthens it
};

USER_ITEM_OTHER* stock(Player& player, int64_t seq) {
  for (USER_ITEM_OTHER& item : player.state<Keepsakes>().others)
    if (item.seq == seq && item.itemtype == startItemType && item.value > 0) return &item;
  return nullptr;
}

bool canPay(Player& player, const Order& order) {
  return std::ranges::all_of(order.prices, [&](const auto& price) {
    const auto& [currency, amount] = price;
    return amountOf(player, currency) >= amount;
  });
}

bool pay(Player& player, const Order& order) {
  if (!canPay(player, order)) return false;
  for (const int64_t seq : order.fromStock) {
    USER_ITEM_OTHER* item = stock(player, seq);
    if (!item) return false;
    --item->value;
    tellItem(player, *item);
  }
  std::erase_if(player.state<Keepsakes>().others,
                [](const USER_ITEM_OTHER& item) { return item.itemtype == startItemType && item.value < 1; });
  for (const auto& [currency, amount] : order.prices) pay(player, currency, amount);
  if (!order.prices.empty()) tellWallet(player);
  return true;
}

USER_EQUIP_INFO lentEquipment(const USER_TEST_EQUIP_INFO& test) {
  USER_EQUIP_INFO equip;
  equip.character = {.seq = -1,
                     .iteminfo_char_ID = test.characterID,
                     .grade = test.characterGrade,
                     .exp = test.characterExp};
  equip.dice = test.dice;
  if (test.dice.dice_id[0] > 0) equip.secondDice = {.seq = -1, .iteminfo_dice_ID = test.dice.dice_id[0]};
  for (size_t i = 0; i < test.skillList.size(); ++i)
    if (test.skillList[i] > 0) equip.skillList.skillList[i] = lentCard(test.skillList[i]);
  for (size_t i = 0; i < test.goodsList.size(); ++i)
    if (test.goodsList[i] > 0)
      equip.goodsList.goodsList[i] = {.seq = -1,
                                      .iteminfo_ID = test.goodsList[i],
                                      .grade = test.goodsGradeList[i],
                                      .exp = test.goodsExpList[i]};
  return equip;
}

const Answer testMatch{[](Player& player, const P_CG_TESTMODE_MATCH& request) {
  const USER_TEST_EQUIP_INFO& test = request.testEquipInfo;
  if (!HostedMatch::of(player) && tables()._itemCharacterMap.contains(test.characterID) &&
      tables()._itemDiceMap.contains(test.dice.iteminfo_dice_ID)) {
    player.state<Order>() = {.items = {test.instanceItemList.begin(), test.instanceItemList.end()},
                             .lent = lentEquipment(test),
                             .isBare = true};
    if (HostedMatch::open(player.servers, Define::PLAY_TYPE::PLAY_TYPE_AI_2, request.mapID, {&player}))
      return;
    forgetOrder(player);
  }
  player.refuse(PACKET_ERROR_CODE::ERROR_AUTO_MATCH);
}};

// Half of an ability's value is a percentage of the start money, a fifth one of the tolls.
void addGuildItem(const GUILD_SHOP_BUFF_INDEX& effect, Loadout& loadout) {
  using Ability = Define::ABILITY_TYPE;
  if (effect.sys_Buff_ID == Define::SYS_BUFF_EVENT::SYS_BUFF_BONUS_EXP)
    loadout.moreExperience += effect.sys_Value;
  if (effect.ability_Type == Ability::ABILITY_START_MONEY_BONUS)
    loadout.moneyBonus += effect.ability_Value * 5;
  if (effect.ability_Type == Ability::ABILITY_DEAL_TOLL_INCREASE)
    loadout.moreCityToll += effect.ability_Value / 5;
}

// --- decks by map

// A map for which the player has chosen the second or third deck is played with it. The first one, which the
// client calls the usual, stands for the deck in use: it is also the one of maps that were never changed.
USER_EQUIP_INFO equipmentOn(Player& player, int32_t mapID) {
  USER_EQUIP_INFO equip = player.equip;
  const auto row = std::ranges::find(equip.mapPresetInfo, mapID, [](const auto& one) { return one[0]; });
  if (row != equip.mapPresetInfo.end() && (*row)[1] >= 1) takeDeck(player, (*row)[1], equip);
  return equip;
}

const OnUserInfo presets{[](Player& player, P_GC_LOGIN_USER_INFO& login) {
  auto& rows = player.equip.mapPresetInfo;
  const std::vector<int32_t> maps = tables().GetMapList();
  for (size_t i = 0; i < std::min(maps.size(), rows.size()); ++i) rows[i][0] = maps[i];
  login.equipInfo.mapPresetInfo = rows;
}};

const Answer savePresets{[](Player& player, const P_CG_MAP_PRESET_EQUIP& request) {
  for (const auto& [map, deck] : request.mapPresetInfo)
    if (deck < 0 || deck >= std::ssize(player.decks.seq_list))
      return player.refuse(PACKET_ERROR_CODE::ERROR_MAP_PRESET_EQUIP);
  P_GC_MAP_PRESET_EQUIP reply;
  reply.mapPresetInfo = player.equip.mapPresetInfo = request.mapPresetInfo;
  player.send(reply);
}};

}  // namespace

bool orderStartItems(Player& player, const std::array<int32_t, 4>& bought,
                     const std::array<int64_t, 4>& owned, const GuildItems& ofGuild) {
  forgetOrder(player);
  const auto& offered = vipOf(player).instanceItem;
  Order order{.ofGuild = ofGuild};
  for (size_t slot = 0; slot < bought.size(); ++slot) {
    if (owned[slot] > 0) {
      const USER_ITEM_OTHER* item = stock(player, owned[slot]);
      if (!item) return false;
      if (item->iteminfo_ID == StartItem::secondDice)
        continue;  // this ticket is spent when the dice are thrown
      order.items.push_back(item->iteminfo_ID);
      order.fromStock.push_back(item->seq);
    } else if (bought[slot] > 0) {
      order.items.push_back(bought[slot]);
      if (player.privilege.freeInstanceItemIAP && bought[slot] != StartItem::secondDice) continue;
      if (offered[slot].iteminfoID_instance != bought[slot]) return false;
      order.prices[offered[slot].sell_ItemType] += offered[slot].sell_value;
    }
  }
  if (!canPay(player, order)) return false;
  player.state<Order>() = order;
  return true;
}

void forgetOrder(Player& player) { player.state<Order>() = {}; }

void lendFor(Player& player, const USER_EQUIP_INFO& equip, bool isHardcore) {
  player.state<Order>().lent = equip;
  player.state<Order>().isHardcore = player.state<Order>().isBare = isHardcore;
}

Loadout takeLoadout(Player& player, int32_t mapID) {
  const Order order = std::exchange(player.state<Order>(), {});
  Loadout loadout{order.lent.value_or(equipmentOn(player, mapID))};
  loadout.equip.decoEquipInfo = player.equip.decoEquipInfo;  // they are worn with lent items, too
  loadout.isHardcore = order.isHardcore;
  if (!order.isBare) {
    addMasteries(player, loadout.equip);
    loadout.notes = abilitiesOf(player);
  }
  leaveOutTuning(loadout.equip, mapID);
  if (!pay(player, order)) return loadout;
  std::ranges::transform(order.items, loadout.equip.instance.begin(), [](int32_t item) {
    return EQUIP_INSTANCE_ITEM_INFO{.itemType = startItemType, .itemInfoID = item};
  });
  for (const int32_t item : order.items) {
    if (item == StartItem::takeOver) loadout.moreTakeOvers = 1;
    if (item == StartItem::firstDouble) loadout.beginsWithDouble = true;
    if (item == StartItem::bonusMoney) loadout.moneyBonus = 100;
    if (item == StartItem::firstCity) loadout.beginsWithCity = true;
    if (item == StartItem::secondDice && !order.lent) SecondDice::giveTicket(player);
  }
  for (const GUILD_SHOP_BUFF_INDEX* effect : useGuildItems(player, order.ofGuild))
    addGuildItem(*effect, loadout);
  return loadout;
}

}  // namespace servers
