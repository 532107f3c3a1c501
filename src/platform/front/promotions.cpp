/*
 * Sends promotion requests and asks for the lists of image notices and banners, all as GET
 * requests through get(). getList() adds the path, game, country and language that the two lists
 * have in common, and itemsOf() turns their raw reply text into items. The static objects tie this
 * to the game's course: after login the reward is asked for and the level is told, and a level-up
 * tells the new level. The reply about the reward leads to a request for the mail list.
 */
#include "platform/front/promotions.h"

#include "app/game_global.h"
#include "app/player_status.h"
#include "app/web_pages.h"
#include "data/records/rows_mall.h"
#include "items/owned/mailbox.h"
#include "net/game/after_login.h"
#include "net/game/wire.h"
#include "net/messages/lobby.h"
#include "platform/sdk/info_settings.h"
#include "platform/sdk/json.h"

using Brevant::knowsServices;
using Brevant::TesslyInfoSettings;

namespace {

// WebNetworkMgr fills these packets by position, with the SendType going to the base. A member
// that is added or moved here has to be moved in those braces as well.
struct PacketSendPromoReward : BasePromotionSendPacket {
  using Reply = PacketReceivePromoReward;
  std::string sys;
  int64_t account;
  std::string clientSecret, uid, mcc;
  void fields(auto&& f) { FIELDS(sys, account, clientSecret, uid, mcc); }
};

struct PacketSendPromoUpdate : BasePromotionSendPacket {
  using Reply = PacketReceivePromoUpdate;
  // Here uid comes before clientSecret, the other way round than in PacketSendPromoReward. Both
  // are strings, so the compiler would not notice a swap.
  std::string sys, uid, clientSecret;
  int32_t type, value, value2;
  void fields(auto&& f) { FIELDS(sys, uid, clientSecret, type, value, value2); }
};

struct PacketSendImageNotice : BaseNuboSendPacket {
  using Reply = PacketReceiveImageNotice;
  int32_t lv, vip;
  std::string uid;
  void fields(auto&& f) { FIELDS(lv, vip, uid); }
};

struct PacketSendBanner : BaseNuboSendPacket {
  using Reply = PacketReceiveBanner;
};

// Request::Reply ties a packet to its answer, so the callback's type follows from the request that
// is passed.
template <class Request>
auto get(Request request, web::Finished<typename Request::Reply> finishCb = {}) {
  request._isGetMethod = true;
  return web::send(std::move(request), web::unlocked, std::move(finishCb));
}

// Asks for a list. The country and the language are always the same.
template <class Request>
auto getList(Request request, const char* path) {
  request.ForceUrl = path;
  request.gcode = TesslyInfoSettings::gameCode;
  request.mcc = 99;
  request.lan = "KO";
  return get(std::move(request));
}

// The count only decides whether the list is read, not how far: a count of 0 gives no items even
// if the list has some, while a count of 1 with two elements gives both.
template <class Item>
std::vector<Item> itemsOf(std::string_view text, const char* list) {
  const Tessly::Json root = Tessly::Json::parse(text);
  std::vector<Item> items;
  if (root["result"]["count"].toInt() >= 1)
    for (const auto& element : root["result"][list].elements()) items.emplace_back(element);
  return items;
}

void reportLevel(int32_t level) {
  constexpr int32_t levelReached = 1;
  if (knowsServices()) WebNetworkMgr::SendPromoUpdate(levelReached, level, 0);
}

// Nothing refers to these three objects by name. They work by being constructed, which hands their
// handlers to the login steps and to the level-up message.
const net::AfterLogin rewardAsked{net::LoginStep::promoReward,
                                  [](const P_GC_LOGIN_USER_INFO&) { SendPromoReward(); }};
const net::AfterLogin levelTold{net::LoginStep::promoUpdate,
                                [](const P_GC_LOGIN_USER_INFO&) { reportLevel(global().GetMyLevel()); }};
// Takes the level from the message, so it does not matter whether global() has been updated yet.
const net::OnMessage levelRose{[](const P_GC_USER_LEVEL_UP& reached) { reportLevel(reached.level); }};

}  // namespace

void PacketReceiveImageNotice::RawTextToPacket(std::string_view text) {
  lstItem = itemsOf<Brevant::ImageNotice>(text, "imageNotice");
}

void PacketReceiveBanner::RawTextToPacket(std::string_view text) {
  lstItem = itemsOf<Brevant::Banner>(text, "banner");
}

web::Sent<PacketReceivePromoReward> WebNetworkMgr::SendPromoReward(
    web::Finished<PacketReceivePromoReward> finishCb) {
  const TesslyInfoSettings& platform = TesslyInfoSettings::Instance();
  // The account goes along twice: as the plain number in account and encrypted in uid.
  return get(PacketSendPromoReward{SendType::promotionreward, platform.Server.sys, global().account_Seq,
                                   TesslyInfoSettings::ClientSecretKey(), util::encryptedAccount(),
                                   platform.Account.mcc},
             std::move(finishCb));
}

web::Sent<PacketReceivePromoUpdate> WebNetworkMgr::SendPromoUpdate(int32_t type, int32_t value,
                                                                   int32_t value2) {
  return get(PacketSendPromoUpdate{SendType::promotionupdate, TesslyInfoSettings::Instance().Server.sys,
                                   util::encryptedAccount(), TesslyInfoSettings::ClientSecretKey(), type,
                                   value, value2});
}

web::Sent<PacketReceiveImageNotice> WebNetworkMgr::SendImageNotice() {
  return getList(PacketSendImageNotice{SendType::ImageNotice, global().GetMyLevel(), util::vipGrade(),
                                       util::encryptedAccount()},
                 "image-notice/list");
}

web::Sent<PacketReceiveBanner> WebNetworkMgr::SendBanner() {
  return getList(PacketSendBanner{SendType::Banner}, "banner/list");
}

// The mail list is asked for without looking at the content of the reply. Where knowsServices() is
// false, neither request is sent.
void SendPromoReward() {
  if (knowsServices())
    WebNetworkMgr::SendPromoReward([](const auto&) { NetworkProcess::Send_CG_USER_MAIL_LIST(); });
}
