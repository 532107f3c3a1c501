#include "commerce/shared/mall_requests.h"

#include "app/account_setting_keys.h"
#include "app/all_mall.h"
#include "app/game_global.h"
#include "app/profile_notice.h"
#include "app/server_times.h"
#include "commerce/shared/draw_state.h"
#include "core/saved.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_shop.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "items/owned/account_updates.h"
#include "items/owned/boosts.h"
#include "items/owned/character_titles.h"
#include "items/owned/equipping.h"
#include "items/owned/inventory.h"
#include "items/owned/mailbox.h"
#include "items/purchase_dialogs.h"
#include "net/messages/gacha.h"
#include "net/messages/map_tuning.h"
#include "net/messages/membership.h"
#include "net/messages/offers.h"
#include "net/messages/pets.h"
#include "net/messages/powder_mall.h"
#include "net/messages/shop.h"
#include "pets/shared/pet_manager.h"
#include "rules/alert_marks.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/popup_manager.h"

using namespace NetworkProcess;

namespace {

// --- what purchases bring

void take(std::span<const USER_ITEM_CHARACTER> characters, bool unlocksHiddenCards = false) {
  for (const USER_ITEM_CHARACTER& character : characters) {
    if (character.seq <= 0) continue;
    util::takeNew(character);
    if (unlocksHiddenCards) unlockHiddenCardOf(character);
  }
  titles::RefreshNewCharacterTitle();
}

void take(std::span<const USER_ITEM_SKILL> cards) {
  for (const USER_ITEM_SKILL& card : cards)
    if (card.seq > 0) util::takeNew(card);
}

void take(std::span<const USER_ITEM_GOODS> pieces) {
  for (const USER_ITEM_GOODS& goods : pieces)
    if (goods.seq > 0) util::takeNew(goods);
}

void take(const USER_ITEM_OTHER& item) { inventory().AddOrUpdateOtherItem(item); }

void take(std::span<const USER_MAIL_INFO> mails) { mailbox().AddMail(mails); }

// --- the shop

bool isInShop() { return global().isIn(GameGlobal::SCENE::SCENE_SHOP); }

const net::OnMessage charactersBought{[](const P_GC_BUY_ITEM_CHARACTER& reply) {
  USER_BUY_TICKET_INFO& held = holdings().userBuyTicketInfo;
  held.continueBuyCharCount = reply.ticketInfo.continueBuyCharCount;
  held.buylimittime_char = reply.ticketInfo.buylimittime_char;
  held.buyfirstTicket_char = reply.ticketInfo.buyfirstTicket_char;
  take(reply.userItemInfo);
  ProcessMallData(reply.productID, 0);
}};

const net::OnMessage cardsBought{[](const P_GC_BUY_ITEM_SKILLCARD& reply) {
  take(reply.userItemInfo);
  ProcessMallData(reply.productID, 0);
}};

const net::OnMessage goodsBought{[](const P_GC_BUY_ITEM_GOODS& reply) {
  take(reply.userItemInfo);
  ProcessMallData(reply.productID, 0);
}};

const net::OnMessage otherBought{[](const P_GC_BUY_ITEM_OTHER& reply) {
  take(reply.userItemInfo);
  ProcessMallData(reply.productID, 0);
}};

const net::OnMessage moneyBought{[](const P_GC_BUY_ITEM_WALLET& reply) {
  ReceiveUserChargeInfo(reply.userChargeInfo);
  ProcessMallData(reply.productID, 0);
  // The shop and the lobby show messages of their own.
  if (!isInShop() && !global().isIn(GameGlobal::SCENE::SCENE_LOBBY))
    util::tellPurchase(StringManager::GetProductName(reply.productID));
}};

const net::OnMessage packageBought{[](const P_GC_BUY_ITEM_PACKAGE& reply) {
  ReceivePrivilege(reply.privilegeInfo);
  take(reply.userMailInfo);
  if (isInShop()) return;
  const SHOP_PACKAGE_INFO* package = tables().GetShopPackageInfo(reply.productID);
  util::tellPurchase(package ? StringManager::GetDisplayString(package->nameIndex, package->rewardItemInfo)
                             : "");
}};

const net::OnMessage renamed{[](const P_GC_BUY_ITEM_CHANGE_NICKNAME& reply) {
  global().ownRecords().OwnerInfo.nickName = std::string_view(reply.nickName);
  engine::log(
      text::format("Packet_GC.PACKET_GC.GC_BUY_ITEM_CHANGE_NICKNAME:{0}", std::string_view(reply.nickName)));
  if (reply.otherItemInfo.seq > 0) inventory().UpdateOtherItem(reply.otherItemInfo);
  Send_CH_USER_INFO_CHANGED();
}};

// --- the malls

const net::OnMessage veyMall{[](const P_GC_BUY_VEY_MALL& reply) {
  allMall().UpdateUserMallInfo(reply.userMallInfo);
  ProcessMallData(reply.productID, 0);
  Send_CG_USER_MAIL_LIST();
}};

const net::OnMessage giftMall{[](const P_GC_BUY_GIFT_MALL& reply) {
  Saved<int64_t>(StoredSettingKeys::GIFT_MALL_USE_TIME()).set(now());
  gameState<ServerTimes>().ResetTime_Gift = reply.resetTime;
  ReceiveUserChargeInfo(reply.userChargeInfo);
  ProcessMallData(reply.productID, 0);
  Send_CG_USER_MAIL_LIST();
}};

const net::OnMessage oldMall{[](const P_GC_BUY_MILEAGE_OLDMALL& reply) {
  allMall().UpdateUserMallInfo(reply.userMallInfo);
  ProcessMallData(-1, -1);
  Send_CG_USER_MAIL_LIST();
}};

const net::OnMessage mileageMall{[](const P_GC_BUY_MILEAGE_MALL& reply) {
  take(reply.consumedItem);
  allMall().UpdateUserMallInfo(reply.userMallInfo);
  ProcessMallData(reply.productID, reply.rewardID);
  Send_CG_USER_MAIL_LIST();
}};

const net::OnMessage topazMall{[](const P_GC_BUY_TOPAZ_MALL& reply) {
  allMall().UpdateUserMallInfo(reply.userMallInfo);
  Send_CG_USER_MAIL_LIST();
}};
const net::OnMessage walletMall{[](const P_GC_BUY_WALLET_MALL& reply) {
  allMall().UpdateUserMallInfo(reply.userMallInfo);
  take({&reply.userMailInfo, 1});
}};
const net::OnMessage bannerMall{[](const P_GC_BUY_BANNER_MALL& reply) {
  allMall().UpdateUserMallInfo(reply.userMallInfo);
  take(reply.userMailInfo);
}};
const net::OnMessage recommendMall{[](const P_GC_BUY_RECOMMEND_MALL& reply) {
  allMall().UpdateUserMallInfo(reply.userMallInfo);
  take(reply.userMailInfo);
}};
const net::OnMessage brickMall{[](const P_GC_BUY_BRICK_MALL& reply) {
  allMall().UpdateUserMallInfo(reply.userMallInfo);
  take(reply.brickItemInfo);
  Send_CG_USER_MAIL_LIST();
}};

const net::OnMessage petMall{[](const P_GC_PET_BUY_RECOMMEND_MALL& reply) {
  allMall().UpdateUserMallInfo(reply.userMallInfo);
  pets().AddOrUpdate(reply.userPetInfo);
  inventory().AddOrUpdateOtherItem(reply.otherItemInfo);
  marksChanged()();
}};

const net::OnMessage powderRefreshed{
    [](const P_GC_REFRESH_POWDER_MALL& reply) { ReceiveUserPowderMallInfo(reply.userPowderMallInfo); }};
const net::OnMessage powderSlot{
    [](const P_GC_BUY_SLOT_POWDER_MALL& reply) { ReceiveUserPowderMallInfo(reply.userPowderMallInfo); }};
const net::OnMessage powderItem{[](const P_GC_BUY_ITEM_POWDER_MALL& reply) {
  ReceiveUserPowderMallInfo(reply.userPowderMallInfo);
  Send_CG_USER_MAIL_LIST();
}};

// --- the draws

void payDraw(const auto& reply) {
  allMall().UpdateUserMallInfo(reply.userMallInfo);
  DrawState::AddOrUpdateGachaTicket(reply.gachaTicketInfo);
  drawState().AddOrUpdateGachaMileage(reply.gachaMileageInfo);
  ProcessMallData(reply.productID, 0);
}

const net::OnMessage charactersDrawn{[](const P_GC_BUY_GACHA_MALL_CHARACTER& reply) {
  take(reply.userItemInfo, true);
  payDraw(reply);
}};
const net::OnMessage cardsDrawn{[](const P_GC_BUY_GACHA_MALL_SKILLCARD& reply) {
  take(reply.userItemInfo);
  payDraw(reply);
}};
const net::OnMessage goodsDrawn{[](const P_GC_BUY_GACHA_MALL_GOODS& reply) {
  take(reply.userItemInfo);
  payDraw(reply);
}};
const net::OnMessage otherDrawn{[](const P_GC_BUY_GACHA_MALL_OTHER& reply) {
  take(reply.userItemInfo);
  allMall().UpdateUserMallInfo(reply.userMallInfo);
}};

const net::OnMessage drawnFree{[](const P_GC_USE_VIP_PRIVILEGE& reply) {
  ReceivePrivilege(reply.privilegeInfo);
  take(reply.userItemInfo_Character);
  take(reply.userItemInfo_Skill);
  take(reply.userItemInfo_goods);
}};

// An offer may end while the player is asked about it. A server that refuses it breaks the connection.
bool isSaleOver(int64_t mallSeq) {
  const auto* entry =
      data::firstWhere(allMall()._lstMallInfo, [=](const MALL_INFO& one) { return one.seq == mallSeq; });
  return entry && !AllMall::IsInTime(*entry);
}

template <class Request>
net::Sent buyFromMall(Request request, const char* sender, int64_t mallSeq, int32_t productID) {
  if (isSaleOver(mallSeq)) {
    PopupManager::ShowToastID("shop_0980");
    return {};
  }
  engine::log(text::format("{0} : {1} : {2} ", sender, mallSeq, productID));
  request.mallSeq = mallSeq;
  request.productID = productID;
  return net::send(request);
}

}  // namespace

namespace NetworkProcess {

net::Sent Send_CG_BUY_ITEM(int32_t productID) {
  engine::log(text::format("sendBuyPacket : {0}", productID));
  P_CG_BUY_ITEM request;
  request.productID = productID;
  return net::send(request);
}

net::Sent Send_CG_BUY_ITEM_PACKAGE(int32_t productID) {
  engine::log(text::format("sendBuyItemPacakgePacket : {0}", productID));
  P_CG_BUY_ITEM_PACKAGE request;
  request.productID = productID;
  return net::send(request);
}

net::Sent Send_CG_BUY_ITEM_CHANGE_NICKNAME(int32_t productID, int64_t userItemSeq,
                                           std::string_view nickName) {
  P_CG_BUY_ITEM_CHANGE_NICKNAME request;
  if (!request.nickName.fits(nickName)) return {};
  request.productID = productID;
  request.userItemSeq = userItemSeq;
  request.nickName = nickName;
  return net::send(request);
}

net::Sent Send_CG_BUY_GACHA_MALL(int64_t mallSeq, int32_t productID, int32_t ticketID, int32_t ticketCount) {
  P_CG_BUY_GACHA_MALL request;
  request.ticketID = ticketID;
  request.ticketCnt = ticketCount;
  return buyFromMall(request, __func__, mallSeq, productID);
}

net::Sent Send_CG_BUY_VEY_MALL(int64_t mallSeq, int32_t productID) {
  return buyFromMall(P_CG_BUY_VEY_MALL(), __func__, mallSeq, productID);
}
net::Sent Send_CG_BUY_MILEAGE_OLDMALL(int64_t mallSeq, int32_t productID) {
  return buyFromMall(P_CG_BUY_MILEAGE_OLDMALL(), __func__, mallSeq, productID);
}
net::Sent Send_CG_BUY_MILEAGE_MALL(int64_t mallSeq, int32_t productID) {
  return buyFromMall(P_CG_BUY_MILEAGE_MALL(), __func__, mallSeq, productID);
}
net::Sent Send_CG_BUY_TOPAZ_MALL(int64_t mallSeq, int32_t productID) {
  return buyFromMall(P_CG_BUY_TOPAZ_MALL(), __func__, mallSeq, productID);
}
net::Sent Send_CG_BUY_WALLET_MALL(int64_t mallSeq, int32_t productID) {
  return buyFromMall(P_CG_BUY_WALLET_MALL(), __func__, mallSeq, productID);
}
net::Sent Send_CG_BUY_BANNER_MALL(int64_t mallSeq, int32_t productID) {
  return buyFromMall(P_CG_BUY_BANNER_MALL(), __func__, mallSeq, productID);
}
net::Sent Send_CG_BUY_RECOMMEND_MALL(int64_t mallSeq, int32_t productID) {
  return buyFromMall(P_CG_BUY_RECOMMEND_MALL(), __func__, mallSeq, productID);
}
net::Sent Send_CG_BUY_GIFT_MALL() { return net::send(P_CG_BUY_GIFT_MALL()); }

net::Sent Send_CG_BUY_BRICK_MALL(int64_t mallSeq, int32_t productID) {
  return buyFromMall(P_CG_BUY_BRICK_MALL(), __func__, mallSeq, productID);
}

net::Sent Send_CG_USE_VIP_PRIVILEGE(int32_t useVipPrivilegeType) {
  P_CG_USE_VIP_PRIVILEGE request;
  request.vipPrivilegeType = useVipPrivilegeType;
  return net::send(request);
}

net::Sent Send_CG_REFRESH_POWDER_MALL(bool isDayPassed) {
  P_CG_REFRESH_POWDER_MALL request;
  request.isDayChanged = isDayPassed;
  return net::send(request);
}

net::Sent Send_CG_BUY_SLOT_POWDER_MALL(int32_t slotIndex) {
  P_CG_BUY_SLOT_POWDER_MALL request;
  request.slotIndex = slotIndex;
  return net::send(request);
}

net::Sent Send_CG_BUY_ITEM_POWDER_MALL(int32_t slotIndex, int32_t probIndex, int32_t itemIndex) {
  P_CG_BUY_ITEM_POWDER_MALL request;
  request.slotIndex = slotIndex;
  request.probIndex = probIndex;
  request.itemIndex = itemIndex;
  return net::send(request);
}

}  // namespace NetworkProcess
