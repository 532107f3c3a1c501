#include "servers/play_boxes.h"

#include "data/records/define.h"
#include "data/records/rows_item.h"
#include "data/tables/data_manager.h"
#include "net/messages/play_boxes.h"
#include "servers/draws.h"
#include "servers/mailbox.h"
#include "servers/servers.h"
#include "servers/trade.h"

namespace servers {

namespace {

using enum PACKET_ERROR_CODE::Type;
using ITEM = Define::ITEM_TYPE;

constexpr int64_t rechargeSeconds = 1800, mostKeys = 5, eventSeconds = 3 * day;
constexpr int32_t gaugeOfWin = 40, gaugeOfLoss = 20, gaugeForDiamond = 10, eventSlot = 4;

// A kind's id is its type; its reward is a row of Item_Random_Box.
const ITEM_PLAYBOX_INFO kinds[] = {{1, PLAYBOX_TYPE::NORMAL, 100, PLAYBOX_KEY_TYPE::NORMAL, 1, 11, {}, {}},
                                   {2, PLAYBOX_TYPE::LUXURY, 200, PLAYBOX_KEY_TYPE::NORMAL, 2, 12, {}, {}},
                                   {3, PLAYBOX_TYPE::RARE, 300, PLAYBOX_KEY_TYPE::NORMAL, 4, 13, {}, {}},
                                   {4, PLAYBOX_TYPE::EVENT, 100, PLAYBOX_KEY_TYPE::EVENT, 1, 14, {}, {}}};
// Keys cost gift points. Who has too few pays with diamonds, and from the third key on more.
constexpr ITEM_PLAYBOX_KEY_PRICE_INFO inPoints{1, 9999, ITEM::ITEM_TYPE_SOCIAL, 100};
constexpr ITEM_PLAYBOX_KEY_PRICE_INFO firstKeys{1, 2, ITEM::ITEM_TYPE_CASH, 10};
constexpr ITEM_PLAYBOX_KEY_PRICE_INFO laterKeys{3, 9999, ITEM::ITEM_TYPE_CASH, 20};

USER_ITEM_PLAYBOX newBox(Player& player, int32_t slot, int32_t type, int32_t gauge = 0) {
  const int64_t now = player.servers.clock.now();
  return {
      player.nextSeq(), type, slot, player.id, type, gauge, now, slot == eventSlot ? now + eventSeconds : 0};
}

void sendBoxes(Player& player) {
  P_GC_PLAYBOX_USER_DATA told;
  told.userItemPlayBoxArray = player.state<PlayBoxes>().boxes;
  player.send(told);
}

void recharge(Player& player) {
  USER_ITEM_PLAYBOX_KEY& keys = player.state<PlayBoxes>().keys[0];
  const int64_t now = player.servers.clock.now();
  while (keys.key_count < mostKeys && keys.recharge_base_time + rechargeSeconds <= now) {
    keys.recharge_base_time += rechargeSeconds;
    ++keys.key_count;
  }
  if (keys.key_count >= mostKeys) keys.recharge_base_time = now;
}

void sendKeys(Player& player) {
  recharge(player);
  P_GC_PLAYBOX_KEY_USER_DATA told;
  told.userItemPlayBoxKeyArray = player.state<PlayBoxes>().keys;
  player.send(told);
}

bool buyKeys(Player& player, USER_ITEM_PLAYBOX_KEY& keys, int32_t count) {
  if (keys.key_type != PLAYBOX_KEY_TYPE::NORMAL) return false;
  if (!pay(player, inPoints.currency, int64_t{inPoints.price} * count)) {
    int64_t price = 0;
    for (int32_t key = 1; key <= count; ++key)
      price += keys.buy_count + key <= firstKeys.max_buy_count ? firstKeys.price : laterKeys.price;
    if (!pay(player, ITEM::ITEM_TYPE_CASH, price)) return false;
    keys.buy_count += count;
  }
  keys.key_count += count;
  tellWallet(player);
  return true;
}

const Answer countKeys{[](Player& player, const P_CG_PLAYBOX_KEY_REFRESH&) {
  sendKeys(player);
  player.send(P_GC_PLAYBOX_KEY_REFRESH());
}};

const Answer charge{[](Player& player, const P_CG_PLAYBOX_CHARGE_GAUGE& request) {
  USER_ITEM_PLAYBOX* box = findOwned(player.state<PlayBoxes>().boxes, request.box_seq);
  const int32_t missing = box ? kinds[box->id - 1].open_gauge - box->gauge : 0;
  if (missing < 1 || !pay(player, ITEM::ITEM_TYPE_CASH, (missing + gaugeForDiamond - 1) / gaugeForDiamond))
    return player.refuse(ERROR_PLAYBOX_CHARGE_GAUGE);
  box->gauge += missing;
  sendBoxes(player);
  P_GC_PLAYBOX_CHARGE_GAUGE reply;
  reply.walletInfo = player.wallet;
  reply.userItemPlayBox = *box;
  player.send(reply);
}};

const Answer open{[](Player& player, const P_CG_PLAYBOX_OPEN& request) {
  PlayBoxes& held = player.state<PlayBoxes>();
  USER_ITEM_PLAYBOX* box = findOwned(held.boxes, request.box_seq);
  if (!box || (box->slot == eventSlot && box->expire_date < player.servers.clock.now()))
    return player.refuse(ERROR_PLAYBOX_OPEN, Define::PLAYBOX_SUB_ERROR::ERR_PLAYBOX_OPEN);
  const ITEM_PLAYBOX_INFO& kind = kinds[box->id - 1];
  if (box->gauge < kind.open_gauge) return player.refuse(ERROR_PLAYBOX_OPEN_NOT_ENOUGHT_GAUGE);
  recharge(player);
  USER_ITEM_PLAYBOX_KEY& keys = held.keys[kind.key_type - 1];
  if (keys.key_count < kind.key_count && !buyKeys(player, keys, kind.key_count - keys.key_count))
    return player.refuse(ERROR_PLAYBOX_OPEN_NOT_ENOUGHT_KEY);
  keys.key_count -= kind.key_count;
  keys.use_count += kind.key_count;
  *box = {};

  P_GC_PLAYBOX_OPEN reply;
  size_t count = 0;
  for (const int32_t index : tables()._itemRandomBoxtMap.find(kind.reward)->prob_index)
    if (index > 0) reply.rewardMailInfo[count++] = mail(player, drawFromBox(player, index));
  sendKeys(player);
  sendBoxes(player);
  player.send(reply);
}};

}  // namespace

PlayBoxes::PlayBoxes(Player& player) {
  const int64_t now = player.servers.clock.now();
  keys = {{{PLAYBOX_KEY_TYPE::NORMAL, 3, now}, {PLAYBOX_KEY_TYPE::EVENT, 1, now}}};
  if (player.kind != AccountKind::sample && player.kind != AccountKind::hoarder) return;
  boxes = {newBox(player, 1, PLAYBOX_TYPE::NORMAL, 100), newBox(player, 2, PLAYBOX_TYPE::LUXURY, 120),
           newBox(player, 3, PLAYBOX_TYPE::RARE, 300), newBox(player, eventSlot, PLAYBOX_TYPE::EVENT, 100)};
}

void tellPlayBoxes(Player& player) {
  P_GC_PLAYBOX_DATA rules;
  rules.configDic = {gaugeForDiamond, rechargeSeconds, 1, mostKeys};
  rules.itemPlayBoxKeyPriceInfoArray = {inPoints, firstKeys, laterKeys};
  rules.itemPlayBoxInfoArray.assign(std::begin(kinds), std::end(kinds));
  player.send(rules);
  sendKeys(player);
  sendBoxes(player);
}

namespace {
const OnLogin told{tellPlayBoxes};
}  // namespace

void fillPlayBoxes(Player& player, bool hasWon) {
  auto& boxes = player.state<PlayBoxes>().boxes;
  for (USER_ITEM_PLAYBOX& box : boxes)
    if (box.seq != 0)
      box.gauge = std::min(box.gauge + (hasWon ? gaugeOfWin : gaugeOfLoss), kinds[box.id - 1].open_gauge);
  if (player.record.isBeingPlaced()) return sendBoxes(player);
  const auto free = std::ranges::find(boxes, 0, &USER_ITEM_PLAYBOX::seq);
  const auto slot = static_cast<int32_t>(free - boxes.begin()) + 1;
  if (slot < eventSlot) *free = newBox(player, slot, 1 + player.record.ladderPlayCount % PLAYBOX_TYPE::RARE);
  sendBoxes(player);
}

}  // namespace servers
