#include "commerce/billing/grant_reply.h"

#include "app/all_mall.h"
#include "app/event_states.h"
#include "collection/characters/character_popups.h"
#include "commerce/billing/billing_controller.h"
#include "commerce/shared/mall_requests.h"
#include "data/records/rows_duelist.h"
#include "data/records/rows_shop.h"
#include "data/tables/data_manager.h"
#include "items/owned/inventory.h"
#include "items/owned/item_lists.h"
#include "items/owned/mailbox.h"
#include "net/messages/shop.h"
#include "net/web/web_codes.h"
#include "platform/front/analytics.h"
#include "session/ads_manager.h"
#include "text/text_of.h"
#include "ui/news.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace billing {

namespace {

using namespace NetworkProcess;
using Granted = PacketReceiveGiveMeInAppItem;

void say(const char* key) { ShowMessage(text::of(key)); }
void sayError(const std::string& detail) { ShowMessage(text::of("BILLING_ERROR_MESSAGE", detail)); }

constexpr int32_t noReceipt = -110, alreadyLogged = -111;  // the platform's errors

void tellRefusal(const Granted& reply) {
  const int32_t code = reply.tesslyErrorCode;
  if (reply.result == ResultType::ALREADY_GIVEN_INAPP_ITEM) return say("ALREADY_GIVEN_INAPP_ITEM");
  if (reply.result == ResultType::MONTHLY_GEM_ALREADY_BOUGHT)
    return PopupManager::ShowToastID("MONTHLY_GEM_ALREADY_BOUGHT");
  if (code == alreadyLogged) return say("BILLING_EXISTS_PAYMENT_LOG");
  if (code == noReceipt) return say("BILLING_NOT_EXISTS_RECEIPT");
  const bool saysAll = code > noReceipt && code < 0;  // with any other code the result may tell more
  sayError("TE:" + std::to_string(code) + (saysAll ? "" : "/WE:" + std::to_string(reply.result)));
}

void refreshPurchases() {
  Send_CG_UPDATE_IAP_INFO();
  Send_CG_UPDATE_WALLET_INFO();
  Send_CG_USER_MEMBERSHIP_INFO(false);  // what is paid counts for the next class
  SendGetWebUserBillingInfo();
}

void showCharacter(const std::optional<Granted::PromoCharData>& granted) {
  inventory()._IsPromotionCharacterBuyState = true;
  Send_CG_USER_ITEM_CHARACTER_LIST();
  if (!granted) return;
  const CharacterPtr character = Character::Create(
      {.seq = granted->createdSeq, .iteminfo_char_ID = granted->charItemInfoID, .grade = granted->charGrade});
  if (character->characterInfo)
    tellNews(
        {.popupType = PopupType::COMMON_GACHA_RESULT,
         .arg = CharacterDrawResultArg{._MovieName = "char_gacha_1_2.mp4", ._lstCharacter = {character}}});
  say("CHARCTER_BILLING_SUCCESS");
}

void tellWherePassRewardsAre(std::string_view sku) {
  const auto* package = data::firstWhere(tables().iapPackageMap,
                                         [&](const IAP_PACKAGE_INFO& row) { return isSoldAs(row, sku); });
  if (!package) return;
  const auto* pass = data::firstWhere(tables().DuelistPassIDMatchInfos,
                                      [&](const auto& row) { return row.productID == package->productID; });
  if (!pass) return;
  PopupManager::ShowToastTitleByStringManager("VIP_CN_String_33",
                                              pass->eDuelistPassID == EDuelistPassID::Special
                                                  ? "receive_rewards_guide_desc_1"
                                                  : "receive_rewards_guide_desc_2",
                                              PopupManager::TOAST::TITLE_COMMON);
}

// Which offer comes next follows from those that were bought.
engine::Routine offerNextStep() {
  co_await SendGetWebEscalationBuyInfo();
  refreshPurchases();
  say("BILLING_SUCCESS");
}

void ProcessSpecificType(const Granted& reply) {
  switch (reply.specificType) {
    case Granted::PROMOTION_CHARACTER:
      return showCharacter(reply.promoCharData);
    case Granted::ESCALATION_STORE:
      return void(engine::startFree(offerNextStep(), "offerNextStep"));
    case Granted::LEVELUP_PACKAGE:
      return say("level_purchase_success");
    case Granted::DUELIST_PACKAGE:
      return tellWherePassRewardsAre(reply.product_id);
    case Granted::SUBSCRIPTION_SKILLCARD_EQUIP:
      return say("change_skillcard_purchase_ok");
    case Granted::AD_FREE:
      Send_CG_UPDATE_IAP_INFO();
      AdsManager::Send_CG_ADVERTISING_LIST();
      return say("BILLING_SUCCESS");
    default:
      if (const auto& mall = reply.mallData; mall && mall->isMallDataProcess) {
        if (!mall->isSuccess) return;
        if (mall->resultUserMallInfo) allMall().UpdateUserMallInfo(*mall->resultUserMallInfo);
      }
      say("BILLING_SUCCESS");
  }
}

}  // namespace

void ShowMessage(std::string message) { tellNews({.message = std::move(message)}); }

void OnReceiveGiveMeInAppItem(const std::string& paymentKey, const web::Outcome<Granted>& reply) {
  billingState().lastGranted = reply.ReceivePacket ? std::optional(reply->product_id) : std::nullopt;
  // Although there is no success to report, the purchase may have been granted: the reply can be lost, or say
  // that it was granted before. So everything is loaded again. Offers treat only a lost reply as a purchase.
  const bool mayBeThere =
      !reply && (!reply.ReceivePacket || reply->result == ResultType::ALREADY_GIVEN_INAPP_ITEM ||
                 reply->tesslyErrorCode == alreadyLogged);
  if (reply || mayBeThere) AllMall::SendGetUserProductBonusList();  // one may have been used up
  if (mayBeThere) {
    Send_CG_USER_MAIL_LIST();
    refreshPurchases();
    AdsManager::Send_CG_ADVERTISING_LIST();
    SendGetWebEscalationBuyInfo();
    allMall()._lstUserMallInfo.clear();
    net::send(P_CG_USER_MALL_INFO_LIST());
  }
  if (!reply.ReceivePacket) return sayError("EX:" + constantName(reply._wwwErrorCode) + ":no reply");
  if (!reply) return tellRefusal(*reply);
  Send_CG_USER_MAIL_LIST();
  RUVPluginHelper::SendEvent(InAppLog::Purchase, RUVPluginHelper::PurchaseInfo{paymentKey, reply->product_id,
                                                                               reply->priceDollar, "USD"});
  ProcessSpecificType(*reply);
  if (reply->specificType != Granted::ESCALATION_STORE) refreshPurchases();
}

}  // namespace billing
