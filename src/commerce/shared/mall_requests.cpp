/*
 * Sends the requests for purchases and draws and applies the server's replies to the account.
 * Requests that name a mall entry go through buyFromMall, which stops one whose sale period is
 * over before it reaches the network. On the way back, each reply type handled here has its own
 * net::OnMessage object at namespace scope, so it does not depend on a screen being open. Such a
 * handler first stores what the reply carries, through the `take` overloads and the managers that
 * own the data, then lets others react through ProcessMallData or a request for the mail list.
 * Telling the player, through a `tellBought` overload, comes last.
 */
#include "commerce/shared/mall_requests.h"

#include "app/all_mall.h"
#include "app/game_global.h"
#include "app/profile_notice.h"
#include "app/remembered.h"
#include "app/server_times.h"
#include "commerce/adverts/spot_ads.h"
#include "commerce/shared/draw_state.h"
#include "core/mlog.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_mall.h"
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
#include "ui/news.h"
#include "ui/popup_manager.h"

using namespace NetworkProcess;

namespace {

// --- what purchases bring

void take(std::span<const USER_ITEM_CHARACTER> characters, bool unlocksHiddenCards = false) {
  // A reply may hold entries without an item. They have a seq of 0 or less and must not reach the
  // inventory.
  for (const USER_ITEM_CHARACTER& character : characters) {
    if (character.seq <= 0) continue;
    util::takeNew(character);
    // Only characters that come from a mall draw pass true. Those bought in the shop or got by the
    // VIP privilege leave the hidden cards alone.
    if (unlocksHiddenCards) unlockHiddenCardOf(character);
  }
  // Runs once, after the loop, so that the titles are worked out with every new character already
  // in place.
  titles::RefreshNewCharacterTitle();
}

// Overload resolution picks the right `take` from the type of the reply's field, so a handler only
// has to name the field.
void take(std::span<const USER_ITEM_SKILL> cards) {
  for (const USER_ITEM_SKILL& card : cards)
    if (card.seq > 0) util::takeNew(card);
}

void take(std::span<const USER_ITEM_GOODS> pieces) {
  for (const USER_ITEM_GOODS& goods : pieces)
    if (goods.seq > 0) util::takeNew(goods);
}

// Takes a single item and does not look at its seq, unlike the overloads above. It adds or
// updates, so it also serves for a stack that a purchase has used up in part, as in the mileage
// mall.
void take(const USER_ITEM_OTHER& item) { inventory().AddOrUpdateOtherItem(item); }

void take(std::span<const USER_MAIL_INFO> mails) { mailbox().AddMail(mails); }

// --- what the player is told of them, whichever scene or window is open by then

std::string nameOf(const auto* product) {
  // A product that the tables do not know gets an empty name, so callers may pass on the result of
  // a lookup without testing it.
  return product ? StringManager::GetDisplayString(product->nameIndex.view(), product->rewardItemInfo) : "";
}

// Compares product IDs only and returns the first match, or null. The caller must therefore choose
// the table or group that the reply belongs to.
const auto* productOf(const auto& reply, const auto& table) {
  return data::firstWhere(table, [&](const auto& row) { return row.productID == reply.productID; });
}

// Null if the list has no such entry. The list can be replaced between a request and its reply, so
// every caller has to test the result.
const MALL_INFO* entryOf(int64_t mallSeq) {
  return data::firstWhere(allMall()._lstMallInfo, [=](const MALL_INFO& one) { return one.seq == mallSeq; });
}

void tellBought(const P_GC_BUY_ITEM_WALLET& reply) {
  MLog::Log(text::format("GC_BUY_ITEM_WALLET:product id: {0}", reply.productID));
  const SHOP_INFO* product = tables().GetShopInfo(reply.productID);
  // Gold is told with another text, but only if the player is in the lobby when the reply arrives.
  // In other scenes it gets the same text as the rest.
  const bool isGold = product && product->rewardItemInfo.reward_ItemType == Define::ITEM_TYPE::ITEM_TYPE_GOLD;
  const std::string name = nameOf(product);
  // The product ID is copied into the action, because the action runs when the window is closed
  // and the reply no longer exists by then.
  tellNews({.message = isGold && global().isIn(GameGlobal::SCENE::SCENE_LOBBY)
                           ? name + '\n' + text::of("s2286")
                           : util::boughtText(name),
            .okAction = [id = reply.productID] {
              ShowToastBuyProductWithReward(Define::PRODUCT_TYPE::PRODUCT_TYPE_SHOP_LIST, id);
            }});
}

void tellBought(const P_GC_BUY_ITEM_PACKAGE& reply) {
  util::tellPurchase(nameOf(tables().GetShopPackageInfo(reply.productID)));
}

void tellBought(const P_GC_BUY_BANNER_MALL& reply) {
  util::tellPurchase(nameOf(tables().GetShopPackageInfo(reply.productID)));
}

void tellBought(const P_GC_BUY_TOPAZ_MALL& reply) {
  util::tellPurchase(StringManager::GetTopazName(reply.productID));
}

void tellBought(const P_GC_BUY_WALLET_MALL& reply) {
  util::tellPurchase(StringManager::GetWalletName(reply.productID));
}

// Shared by two reply types, since a recommended product can also be answered by the pet reply.
// The advert check is handed over as an action and is not run here.
void tellRecommended(int32_t productID) {
  util::tellPurchase(StringManager::GetRecommendName(productID),
                     [] { spotAds().CheckSpotAds(SpotAdsCtrl::BUY_RECOMMEND, 1); });
}

void tellBought(const P_GC_BUY_RECOMMEND_MALL& reply) { tellRecommended(reply.productID); }

// The shop sells eggs, too.
void tellBought(const P_GC_PET_BUY_RECOMMEND_MALL& reply) {
  // One reply type serves two shops, and the type of the mall entry tells them apart. If the entry
  // is missing or of another type, the product is looked up among those of the pet shop, and
  // nothing is shown if it is not there either.
  const MALL_INFO* entry = entryOf(reply.mallSeq);
  if (entry && entry->mallType == Define::MALL_TYPE::MALL_TYPE_RECOMMEND)
    return tellRecommended(reply.productID);
  if (const auto* product = productOf(reply, tables()._recommendMallMap.find(RECOMMEND_MALL_INFO::ofPetShop)))
    PopupManager::ShowToast(util::boughtText(nameOf(product)));
}

// The text names no product, so the reply is not read and the parameter only selects the overload.
void tellBought(const P_GC_BUY_MILEAGE_OLDMALL&) {
  tellNews({.message = text::of("COMPELTE_BUY_MILEAGE_MALL")});
}

void tellBought(const P_GC_BUY_BRICK_MALL& reply) {
  // Without a row there is no name to put into the text, so the player is told nothing.
  if (const auto* product = tables().BrickMallList.find(reply.productID))
    tellNews({.message = text::of("RIZODUV_BUY_SUCCESS", nameOf(product))});
}

void tellBought(const P_GC_BUY_VEY_MALL& reply) {
  const MALL_INFO* entry = entryOf(reply.mallSeq);
  // The products are grouped by mall index, which only the entry knows. Without the entry the
  // product cannot be looked up, so this logs a warning and gives up the message; the purchase
  // itself is already stored by then.
  if (!entry) return engine::logWarning("Has no AllMall Data: " + std::to_string(reply.mallSeq));
  if (const auto* product = productOf(reply, tables()._rizoduvMap.find(entry->mallIndex)))
    tellNews({.message = text::of("RIZODUV_BUY_SUCCESS", nameOf(product)),
              .okAction = [] { spotAds().CheckSpotAds(SpotAdsCtrl::BUY_RIZODUV, 1); }});
}

// --- the shop

const net::OnMessage charactersBought{[](const P_GC_BUY_ITEM_CHARACTER& reply) {
  // Copies the three fields about characters one by one, so that the rest of the stored ticket
  // info keeps its values.
  USER_BUY_TICKET_INFO& held = holdings().userBuyTicketInfo;
  held.continueBuyCharCount = reply.ticketInfo.continueBuyCharCount;
  held.buylimittime_char = reply.ticketInfo.buylimittime_char;
  held.buyfirstTicket_char = reply.ticketInfo.buyfirstTicket_char;
  take(reply.userItemInfo);
  // Comes after `take`, so that whatever this sets off finds the new characters in the inventory.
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
  // The new balance is stored first, so that neither ProcessMallData nor the message works with
  // the amount from before the purchase.
  ReceiveUserChargeInfo(reply.userChargeInfo);
  ProcessMallData(reply.productID, 0);
  tellBought(reply);
}};

const net::OnMessage packageBought{[](const P_GC_BUY_ITEM_PACKAGE& reply) {
  ReceivePrivilege(reply.privilegeInfo);
  // The contents of a package arrive as mails. They go to the mailbox, not to the inventory.
  take(reply.userMailInfo);
  tellBought(reply);
}};

const net::OnMessage renamed{[](const P_GC_BUY_ITEM_CHANGE_NICKNAME& reply) {
  global().ownRecords().OwnerInfo.nickName = std::string_view(reply.nickName);
  engine::log(
      text::format("Packet_GC.PACKET_GC.GC_BUY_ITEM_CHANGE_NICKNAME:{0}", std::string_view(reply.nickName)));
  // The item that paid for the new name is updated only if the reply brings one; a seq of 0 means
  // that there is none.
  if (reply.otherItemInfo.seq > 0) inventory().UpdateOtherItem(reply.otherItemInfo);
  // Sent after the own record has changed, so that the new name is already in place when others
  // are told of a change.
  Send_CH_USER_INFO_CHANGED();
}};

// --- the malls

const net::OnMessage veyMall{[](const P_GC_BUY_VEY_MALL& reply) {
  // The purchase count has to be stored before anything else reacts, because prices and limits are
  // worked out from it, as in purchaseIndex and isSoldOut.
  allMall().UpdateUserMallInfo(reply.userMallInfo);
  ProcessMallData(reply.productID, 0);
  // The handler takes no goods from the reply, so the mail list is asked for anew.
  Send_CG_USER_MAIL_LIST();
  tellBought(reply);
}};

const net::OnMessage giftMall{[](const P_GC_BUY_GIFT_MALL& reply) {
  // Two times are kept: the player's own moment of use, by the client's clock, and the time of the
  // next reset, as the server gives it.
  remembered::giftMallUsedAt.set(now());
  gameState<ServerTimes>().ResetTime_Gift = reply.resetTime;
  ReceiveUserChargeInfo(reply.userChargeInfo);
  ProcessMallData(reply.productID, 0);
  Send_CG_USER_MAIL_LIST();
}};

const net::OnMessage oldMall{[](const P_GC_BUY_MILEAGE_OLDMALL& reply) {
  allMall().UpdateUserMallInfo(reply.userMallInfo);
  // This purchase is announced without a product or a reward, so both IDs are -1.
  ProcessMallData(-1, -1);
  Send_CG_USER_MAIL_LIST();
  tellBought(reply);
}};

const net::OnMessage mileageMall{[](const P_GC_BUY_MILEAGE_MALL& reply) {
  // The stack that paid is updated before the announcement, so that what the player can still
  // afford is counted from what is left.
  take(reply.consumedItem);
  allMall().UpdateUserMallInfo(reply.userMallInfo);
  // Here the second argument is a real reward ID, because a mileage box gives one of several
  // prizes. Purchases of a plain product pass 0.
  ProcessMallData(reply.productID, reply.rewardID);
  Send_CG_USER_MAIL_LIST();
}};

const net::OnMessage topazMall{[](const P_GC_BUY_TOPAZ_MALL& reply) {
  allMall().UpdateUserMallInfo(reply.userMallInfo);
  Send_CG_USER_MAIL_LIST();
  tellBought(reply);
}};
const net::OnMessage walletMall{[](const P_GC_BUY_WALLET_MALL& reply) {
  allMall().UpdateUserMallInfo(reply.userMallInfo);
  // The reply has a single mail, not a list, so it is wrapped in a span of length one to fit the
  // overload.
  take({&reply.userMailInfo, 1});
  tellBought(reply);
}};
const net::OnMessage bannerMall{[](const P_GC_BUY_BANNER_MALL& reply) {
  allMall().UpdateUserMallInfo(reply.userMallInfo);
  take(reply.userMailInfo);
  tellBought(reply);
}};
const net::OnMessage recommendMall{[](const P_GC_BUY_RECOMMEND_MALL& reply) {
  allMall().UpdateUserMallInfo(reply.userMallInfo);
  take(reply.userMailInfo);
  tellBought(reply);
}};
const net::OnMessage brickMall{[](const P_GC_BUY_BRICK_MALL& reply) {
  allMall().UpdateUserMallInfo(reply.userMallInfo);
  // A brick is taken straight from the reply, and the mail list is asked for as well.
  take(reply.brickItemInfo);
  Send_CG_USER_MAIL_LIST();
  tellBought(reply);
}};

const net::OnMessage petMall{[](const P_GC_PET_BUY_RECOMMEND_MALL& reply) {
  allMall().UpdateUserMallInfo(reply.userMallInfo);
  pets().AddOrUpdate(reply.userPetInfo);
  inventory().AddOrUpdateOtherItem(reply.otherItemInfo);
  // The marks are worked out again only after both the pet and the item are stored; called
  // earlier, they would miss them.
  marksChanged()();
  tellBought(reply);
}};

const net::OnMessage powderRefreshed{
    [](const P_GC_REFRESH_POWDER_MALL& reply) { ReceiveUserPowderMallInfo(reply.userPowderMallInfo); }};
const net::OnMessage powderSlot{
    [](const P_GC_BUY_SLOT_POWDER_MALL& reply) { ReceiveUserPowderMallInfo(reply.userPowderMallInfo); }};
// Each powder reply brings the state of that mall, which one function stores. Only buying an item
// also asks for the mails.
const net::OnMessage powderItem{[](const P_GC_BUY_ITEM_POWDER_MALL& reply) {
  ReceiveUserPowderMallInfo(reply.userPowderMallInfo);
  Send_CG_USER_MAIL_LIST();
}};

// --- the draws

void payDraw(const auto& reply) {
  // The bookkeeping that draws of characters, cards and goods share. It works for each reply type
  // with these four fields. ProcessMallData stays last, so that count, ticket and mileage are all
  // new when others react.
  allMall().UpdateUserMallInfo(reply.userMallInfo);
  DrawState::AddOrUpdateGachaTicket(reply.gachaTicketInfo);
  drawState().AddOrUpdateGachaMileage(reply.gachaMileageInfo);
  ProcessMallData(reply.productID, 0);
}

const net::OnMessage charactersDrawn{[](const P_GC_BUY_GACHA_MALL_CHARACTER& reply) {
  // The drawn items are taken before payDraw, because payDraw ends with the announcement and the
  // items must be there by then.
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
  // One reply serves all kinds of free draws. Each list goes to its own overload, and entries
  // without an item are skipped there, so the handler need not know which kind was drawn.
  ReceivePrivilege(reply.privilegeInfo);
  take(reply.userItemInfo_Character);
  take(reply.userItemInfo_Skill);
  take(reply.userItemInfo_goods);
}};

// An offer may end while the player is asked about it. A server that refuses it breaks the connection.
bool isSaleOver(int64_t mallSeq) {
  // An entry that is not in the list does not count as over. The request is then sent and the
  // server decides.
  const MALL_INFO* entry = entryOf(mallSeq);
  return entry && !AllMall::IsInTime(*entry);
}

// Fills in the two fields that all mall requests have in common; the caller sets any others
// beforehand. `sender` is the caller's __func__, so that the log shows which request it was.
template <class Request>
net::Sent buyFromMall(Request request, const char* sender, int64_t mallSeq, int32_t productID) {
  // The player sees a toast, and the caller gets an empty net::Sent, since nothing was sent.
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

// Shop products are named by their ID alone. There is no mall entry, so no sale period is checked
// here.
net::Sent Send_CG_BUY_ITEM(int32_t productID) {
  engine::log(text::format("sendBuyPacket : {0}", productID));
  return net::send(P_CG_BUY_ITEM{.productID = productID});
}

net::Sent Send_CG_BUY_ITEM_PACKAGE(int32_t productID) {
  engine::log(text::format("sendBuyItemPacakgePacket : {0}", productID));
  return net::send(P_CG_BUY_ITEM_PACKAGE{.productID = productID});
}

net::Sent Send_CG_BUY_ITEM_CHANGE_NICKNAME(int32_t productID, int64_t userItemSeq,
                                           std::string_view nickName) {
  P_CG_BUY_ITEM_CHANGE_NICKNAME request;
  // Tested before the name is assigned, because the field in the request has limited room.
  if (!request.nickName.fits(nickName)) return {};
  request.productID = productID;
  request.userItemSeq = userItemSeq;
  request.nickName = nickName;
  return net::send(request);
}

// Only the ticket fields are set here; mallSeq and productID are added by buyFromMall.
net::Sent Send_CG_BUY_GACHA_MALL(int64_t mallSeq, int32_t productID, int32_t ticketID, int32_t ticketCount) {
  return buyFromMall(P_CG_BUY_GACHA_MALL{.ticketID = ticketID, .ticketCnt = ticketCount}, __func__, mallSeq,
                     productID);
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
// Names neither an entry nor a product, so it bypasses buyFromMall and its check of the sale
// period.
net::Sent Send_CG_BUY_GIFT_MALL() { return net::send(P_CG_BUY_GIFT_MALL()); }

net::Sent Send_CG_BUY_BRICK_MALL(int64_t mallSeq, int32_t productID) {
  return buyFromMall(P_CG_BUY_BRICK_MALL(), __func__, mallSeq, productID);
}

net::Sent Send_CG_USE_VIP_PRIVILEGE(int32_t useVipPrivilegeType) {
  return net::send(P_CG_USE_VIP_PRIVILEGE{.vipPrivilegeType = useVipPrivilegeType});
}

net::Sent Send_CG_REFRESH_POWDER_MALL(bool isDayPassed) {
  return net::send(P_CG_REFRESH_POWDER_MALL{.isDayChanged = isDayPassed});
}

net::Sent Send_CG_BUY_SLOT_POWDER_MALL(int32_t slotIndex) {
  return net::send(P_CG_BUY_SLOT_POWDER_MALL{.slotIndex = slotIndex});
}

net::Sent Send_CG_BUY_ITEM_POWDER_MALL(int32_t slotIndex, int32_t probIndex, int32_t itemIndex) {
  return net::send(
      P_CG_BUY_ITEM_POWDER_MALL{.slotIndex = slotIndex, .probIndex = probIndex, .itemIndex = itemIndex});
}

}  // namespace NetworkProcess
