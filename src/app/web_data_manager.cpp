#include "app/web_data_manager.h"

#include "app/all_mall.h"
#include "app/friend_requests.h"
#include "app/game_global.h"
#include "app/lobby_requests.h"
#include "app/timed_records.h"
#include "core/mlog.h"
#include "core/resource_manager.h"
#include "core/time_window.h"
#include "data/records/define.h"
#include "data/tables/currencies.h"
#include "net/game/after_login.h"
#include "net/game/wire.h"
#include "net/messages/lobby.h"

using engine::Pending;
using net::LoginStep;

namespace {

struct PacketReceiveGetWebDataPromotionCharacter : BaseBillingReceivePacket {
  std::vector<PromotionCharacterInfo> _lstItem;
  void JsonToPacket(data::JsonNode root) override {
    BaseReceivePacket::JsonToPacket(root);
    root.read("lstData", _lstItem);
  }
};

struct PacketSendGetWebDataPromotionCharacter : BaseBillingSendPacket {
  using Reply = PacketReceiveGetWebDataPromotionCharacter;
  int64_t userKey;
  void fields(auto&& f) { FIELDS(userKey); }
};

struct PacketGetGeniusLadderRankerListPacket : BaseFriendReceivePacket {
  LadderRankerInfo ladderRankerInfo;
  void JsonToPacket(data::JsonNode root) override {
    BaseReceivePacket::JsonToPacket(root);
    ladderRankerInfo.ParseJson(root);
  }
};

struct PacketSendGetGeniusLadderRankerListPacket : BaseFriendSendPacket {
  using Reply = PacketGetGeniusLadderRankerListPacket;
  int32_t season, round;
  void fields(auto&& f) { FIELDS(season, round); }
};

WebDataManager& held() { return WebDataManager::instance(); }

void nameRankers(const web::Outcome<ReceiveGetUsersInfoPacket>& reply) {
  if (!reply || !held()._ladderRankerInfo) return;
  auto& rankers = held()._ladderRankerInfo->ladderRankerList;
  for (const UserInfo& user : reply->lstUserInfo)
    if (const auto ranker = std::ranges::find(rankers, user._userkey64, &LadderRanker::accountSeq);
        ranker != rankers.end()) {
      ranker->nickName = user.nickname;
      ranker->guildName = user.guildseq > 0 ? user.guildname : "";
    }
}

void takeRankers(const web::Outcome<PacketGetGeniusLadderRankerListPacket>& reply) {
  if (!reply || !net::isConnected()) return;
  held()._ladderRankerInfo = reply->ladderRankerInfo;
  const auto& rankers = reply->ladderRankerInfo.ladderRankerList;
  WebNetworkMgr::SendGetUsersInfo(nameRankers, WebNetworkMgr::userKeys(rankers, &LadderRanker::accountSeq),
                                  web::locked);
}

// Whether one hint stands for the whole type, whatever the id, as for money and experience.
bool hasOneHint(int32_t itemType) {
  using enum Define::ITEM_TYPE::Type;
  return currencyOf(itemType) || itemType == ITEM_TYPE_USER_EXP || itemType == ITEM_TYPE_USER_GAMBLER_EXP;
}

int32_t winningRate(const std::vector<WeekWinningItem>& rates, int32_t group) {
  const auto found = std::ranges::find(rates, group, &WeekWinningItem::ItemGroup);
  return found == rates.end() ? 0 : found->TotalWinRates;
}

template <class T>
const T* firstOf(const std::vector<T>& list, const auto& matches) {
  const auto found = std::ranges::find_if(list, matches);
  return found == list.end() ? nullptr : &*found;
}

using Login = P_GC_LOGIN_USER_INFO;
const net::AfterLogin images{LoginStep::displayImages,
                             [](const Login&) { held().SendMiscPostDisplayImageList(); }};
const net::AfterLogin hotTimes{LoginStep::skillMixHotTime,
                               [](const Login&) { held().SendGetSkillMixHottime(); }};
const net::AfterLogin hints{LoginStep::itemGetInfo, [](const Login&) { held().SendItemGetInfo(); }};
struct GuideTimes {
  int64_t knownUntil = TimeWindow::endless;
};
// Events that begin with a new day may not be told before, and servers may be a little behind.
int64_t nextEvents() {
  const int64_t today = TimeManager::NowDayTime() + TimeManager::MIN_SEC;
  return now() < today ? today : today + TimeManager::DAY_SEC;
}
const TimedRecord guides{{.ask = [] { held().SendUserGuidePopup(); },
                          .end = [] { return gameState<GuideTimes>().knownUntil; },
                          .login = LoginStep::userGuidePopups}};

// The other kinds are handled beside what they change: the malls, the store's offers, the missions.
const net::OnMessage outdated{[](const P_GC_REFRESH_WEB_DATA& notice) {
  using Kind = Define::WEB_REFRESH_TYPE;
  if (notice.webRefreshType == Kind::DISPLAY_IMAGE_INFO) held().SendMiscPostDisplayImageList();
  if (notice.webRefreshType == Kind::SKILLMIX_HOTTIME) held().SendGetSkillMixHottime();
  if (notice.webRefreshType == Kind::ITEM_GET_INFO) held().SendItemGetInfo();
  if (notice.webRefreshType == Kind::USER_GUIDE_POPUP) held().SendUserGuidePopup();
}};

}  // namespace

int32_t WebDataManager::GetImageType(int32_t mallType, int32_t index) {
  using enum ImageType::Type;
  constexpr int32_t banners[] = {BannerLimit,    BannerVIP,  BannerIAP,
                                 EscalationMall, MonthlyGem, MonthlyGem_3Days};
  constexpr int32_t draws[] = {GachaCharacter, GachaSkill, GachaGoods};
  std::span<const int32_t> slots;
  if (mallType == Define::MALL_TYPE::MALL_TYPE_BANNER) slots = banners;
  if (mallType == Define::MALL_TYPE::MALL_TYPE_GACHA) slots = draws;
  if (index >= 0 && index < std::ssize(slots)) return slots[index];
  MLog::LogError("GetImageType(), Not Found Mall Type: " + std::to_string(mallType) + ", " +
                 std::to_string(index));
  return GachaCharacter;
}

// --- loading

Pending WebDataManager::LoadPromotionCharacterInfo() {
  constexpr int64_t timeToPay = 600;  // seconds before its end in which an offer is no longer made
  return web::send(
      PacketSendGetWebDataPromotionCharacter{SendType::GetWebDataPromotionCharacter, global().account_Seq},
      web::unlocked, [](const auto& reply) {
        if (!reply) return;
        held()._lstPromotionCharacterInfo = reply->_lstItem;
        for (PromotionCharacterInfo& offer : held()._lstPromotionCharacterInfo)
          offer.end_datetime -= timeToPay;
      });
}

Pending WebDataManager::SendMiscPostDisplayImageList() {
  return WebNetworkMgr::SendMiscPostDisplayImageList([](const auto& reply) {
    if (reply) held()._lstMiscDisplayImageInfo = reply->imageInfoList;
  });
}

Pending WebDataManager::SendGetSkillMixHottime() {
  const auto keep = [](const auto& reply) {
    if (reply && net::isConnected()) held()._lstSkillMixHottime = reply->skillMixHottimeList;
  };
  return WebNetworkMgr::SendMiscSkillCardMixHottimeList(keep, web::unlocked);
}

Pending WebDataManager::SendMyCardPackRank() {
  const auto keep = [](const auto& reply) {
    if (reply && net::isConnected()) held()._lstMyCardPackRankInfo = reply->lst;
  };
  return WebNetworkMgr::SendMiscMyCardPackRank(keep, 1, web::unlocked);
}

Pending WebDataManager::SendItemGetInfo() {
  return WebNetworkMgr::SendMiscPostItemGetInfoList([](const auto& reply) {
    if (reply) held()._lstItemGetInfo = reply->itemGetInfoList;
  });
}

Pending WebDataManager::SendUserGuidePopup() {
  return WebNetworkMgr::SendMiscPostUserGuidePopupList([](const auto& reply) {
    if (!reply) return;
    held()._lstUserGuidePopup = reply->userGuidePopupList;
    gameState<GuideTimes>().knownUntil =
        std::min(firstEnd(reply->userGuidePopupList, &USER_GUIDE_POPUP::endDate), nextEvents());
    held().InitUserGuidePopupGroup(reply->userGuidePopupList);
  });
}

void WebDataManager::SendGetLadderRankerInfo(int32_t season, int32_t round) {
  _ladderRankerInfo.reset();
  web::send(PacketSendGetGeniusLadderRankerListPacket{SendType::GetGeniusLadderRankerList, season, round},
            web::locked, takeRankers);
}

// --- look-ups

bool WebDataManager::IsPromotionCharacterShowTime() const {
  return std::ranges::any_of(_lstPromotionCharacterInfo, [](const PromotionCharacterInfo& offer) {
    return offer.HasLangType(ResourceManager::LangType()) &&
           TimeWindow{offer.start_datetime, offer.end_datetime}.isOpen(TimeWindow::withoutEnd);
  });
}

const MISC_DISPLAY_IMAGE_INFO* WebDataManager::GetDisplayImageInfo(int32_t imageType,
                                                                   int32_t productId) const {
  return firstOf(_lstMiscDisplayImageInfo, [&](const auto& image) {
    return image.infoType == imageType && image.productId == productId;
  });
}

const ITEM_GET_INFO* WebDataManager::GetItemGetInfo(ItemKind itemType, int32_t itemInfoID) const {
  if (hasOneHint(itemType)) itemInfoID = -1;
  return firstOf(_lstItemGetInfo, [&](const auto& hint) {
    return hint.itemType == itemType && hint.itemInfoID == itemInfoID;
  });
}

void WebDataManager::InitUserGuidePopupGroup(const std::vector<USER_GUIDE_POPUP>& popups) {
  dicUserGuidePopupGroup_.clear();
  for (const USER_GUIDE_POPUP& popup : popups)
    if (popup.bannerGroup >= 0) dicUserGuidePopupGroup_[popup.bannerGroup].push_back(popup);
}

const std::vector<USER_GUIDE_POPUP>* WebDataManager::GetUserGuidePopupGroupList(int32_t group) const {
  if (const auto found = dicUserGuidePopupGroup_.find(group); found != dicUserGuidePopupGroup_.end())
    return &found->second;
  MLog::Log("유저 가이드 팝업에 해당 그룹에 데이터가 없습니다. group : " + std::to_string(group));
  return nullptr;
}

const ESCALATION_MALL_INFO* WebDataManager::GetEscalationMallInfoByGroup(int32_t group) const {
  const auto found = _mapEscalationMallInfo.find(group);
  if (found == _mapEscalationMallInfo.end()) return nullptr;
  return firstOf(found->second, [&](const ESCALATION_MALL_INFO& product) {
    return product.userInfo(_lstEscalationMallBuyInfo).buyCount < product.buyLimit && product.isUse &&
           IsInTime(product);
  });
}

bool WebDataManager::IsInTime(const ESCALATION_MALL_INFO& info) {
  return AllMall::isOnSale(info.startDate, info.endDate);
}

int32_t WebDataManager::GetSkillCardWinningRate(int32_t type) const {
  return winningRate(_lstSkillWinningInfo, type);
}
int32_t WebDataManager::GetGoodsWinningRate(int32_t type) const {
  return winningRate(_lstGoodsWinningInfo, type);
}
