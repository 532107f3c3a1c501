// Two draws from a box that holds each prize once: for luxury points, and for newcomers. The prizes come by
// mail.
#include "data/records/define.h"
#include "data/records/rows_gacha.h"
#include "data/records/rows_mall.h"
#include "data/tables/data_manager.h"
#include "net/messages/gacha.h"
#include "net/messages/shop.h"
#include "servers/draws.h"
#include "servers/malls.h"
#include "servers/servers.h"
#include "servers/strict.h"
#include "servers/trade.h"

namespace servers {
namespace {

using enum PACKET_ERROR_CODE::Type;
using ITEM = Define::ITEM_TYPE;

// Draws a prize that is not in `taken` yet, and adds it there.
int32_t take(Player& player, std::vector<Prize> prizes, std::span<int32_t> taken) {
  std::erase_if(prizes, [&](const Prize& prize) { return std::ranges::count(taken, prize.id) > 0; });
  const int32_t drawn = drawFrom(prizes, player.chance).id;
  *std::ranges::find(taken, 0) = drawn;
  return drawn;
}

// --- for luxury points

const Answer luxury{[](Player& player, const P_CG_BUY_MILEAGE_MALL& request) {
  const MALL_INFO* entry =
      onSale(player, Define::MALL_TYPE::MALL_TYPE_MILEAGE, request.mallSeq, request.productID);
  const MILEAGE_MALL_INFO* product = tables().GetMileageMallInfo(request.productID);
  if (!entry || !product) return player.refuse(ERROR_BUY_MILEAGE_MALL);
  std::vector<Prize> prizes;
  for (const MILEAGE_MALL_PROB_INFO& row : tables().MileageMallProbDic)
    if (row.relatedProductID == request.productID) prizes.push_back({row.rewardID, 0, row.prob});
  USER_MALL_INFO& bought = purchasesOf(player, *entry);
  const int64_t price =
      product->mileagePrice[std::min<size_t>(bought.buyCount, product->mileagePrice.size() - 1)];
  if (size_t(bought.buyCount) >= std::min(prizes.size(), bought.rewardedIDs.size()) ||
      !pay(player, product->priceType, price, product->priceID))
    return player.refuse(ERROR_BUY_MILEAGE_MALL);

  P_GC_BUY_MILEAGE_MALL reply;
  reply.mallSeq = request.mallSeq;
  reply.productID = request.productID;
  reply.rewardID = take(player, prizes, bought.rewardedIDs);
  const MILEAGE_MALL_PROB_INFO& prize =
      *tables().MileageMallProbDic.find({request.productID, reply.rewardID});
  reply.userMailInfo = mail(player, {prize.itemType, prize.itemInfoID, prize.itemValue,
                                     product->mailSenderIndex, product->mailMessageIndex});
  reply.userMallInfo = countPurchase(player, *entry);
  reply.consumedItem = countedItem(player, product->priceType, product->priceID);
  reply.walletInfo = player.wallet;
  player.send(reply);
}};

// --- the newcomers' box

// Of one draw, and of ten.
constexpr BOX_GACHA_INFO prices{{ITEM::ITEM_TYPE_CASH, 0, 10}, {ITEM::ITEM_TYPE_CASH, 0, 90}};

struct Box {
  USER_BOX_GACHA_INFO info{.season = 1};
};

template <class Reply>
void sendBox(Player& player) {
  Reply reply;
  reply.info = player.state<Box>().info;
  player.send(reply);
}

const Answer schedule{[](Player& player, const P_CG_BOX_GACHA_SCHEDULE&) {
  P_GC_BOX_GACHA_SCHEDULE reply;
  reply.scheduleInfo = prices;
  player.send(reply);
  if (player.state<Box>().info.runCnt > 0 && hearsUnasked(player))
    sendBox<P_GC_REFRESH_BOX_GACHA_INFO>(player);
}};

const Answer contents{
    [](Player& player, const P_CG_REFRESH_BOX_GACHA_INFO&) { sendBox<P_GC_REFRESH_BOX_GACHA_INFO>(player); }};

const Answer draw{[](Player& player, const P_CG_BOX_GACHA_RUN& request) {
  USER_BOX_GACHA_INFO& box = player.state<Box>().info;
  const ITEM_BASE& price = request.gachaCount == 1 ? prices.itemOne : prices.itemTen;
  const bool canDraw =
      (request.gachaCount == 1 || request.gachaCount == 10) && request.gachaCount <= box.CurrentItemCount();
  if (!canDraw || !pay(player, price.itemType, price.itemValue)) return player.refuse(ERROR_BOX_GACHA);
  std::vector<Prize> prizes;
  for (const BOX_GACHA_PROB& row : tables().BoxGachaProbs) prizes.push_back({row.index, 0, row.prob});
  for (int32_t i = 0; i < request.gachaCount; ++i)
    mail(player, tables().BoxGachaProbs.find(take(player, prizes, box.ids))->rewardItemInfo);
  box.runCnt += request.gachaCount;
  tellWallet(player);
  sendBox<P_GC_BOX_GACHA_RUN>(player);
}};

const Answer refill{[](Player& player, const P_CG_BOX_GACHA_RESET&) {
  USER_BOX_GACHA_INFO& box = player.state<Box>().info;
  if (box.CurrentItemCount() > 0) return player.refuse(ERROR_BOX_GACHA);
  box = {.season = box.season + 1};
  sendBox<P_GC_BOX_GACHA_RESET>(player);
}};

}  // namespace
}  // namespace servers
