#include "lobby/hub/hub_rules.h"

#include "app/content_records.h"
#include "app/game_global.h"
#include "app/ladder_users.h"
#include "app/player_status.h"
#include "app/remembered.h"
#include "app/schedules.h"
#include "app/web_data_manager.h"
#include "commerce/packages/timed_offers.h"
#include "core/sound_manager.h"
#include "core/time_manager.h"
#include "core/time_window.h"
#include "data/records/rows_ads.h"
#include "data/records/rows_rank.h"
#include "data/records/rows_shop.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "items/icons/reward_slots.h"
#include "items/owned/wallet_rules.h"
#include "lobby/lobby_feeds.h"
#include "net/messages/rankings.h"
#include "rules/content_rules.h"
#include "rules/duelist_rules.h"
#include "rules/event_times.h"
#include "rules/ladder_grades.h"
#include "session/ads_manager.h"
#include "society/rankings/ranking_model.h"
#include "text/string_manager.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/questions.h"

namespace hub {

namespace {

int32_t roundsInSeason(int32_t ladderType) {
  if (ladderType == Define::LADDER_TYPE_NORMAL) return int32_t(schedules()._geniusSchedule.size());
  if (ladderType == Define::LADDER_TYPE_NEWBIE) return int32_t(schedules()._newbieSchedule.size());
  return 0;
}

ADVERTISING_TYPE::Type stampAd() {
  return util::IsNewbieStampUser() ? ADVERTISING_TYPE::AD_DAILY_NEWBIE_STAMP
                                   : ADVERTISING_TYPE::AD_DAILY_NORMAL_STAMP;
}

// A mail's text may be longer than a reward has room for. Such a one is left out.
template <int N>
void takeKey(data::Text<N>& key, const std::string& text) {
  if (data::Text<N>::fits(text)) key = text;
}

}  // namespace

bool isOpenSpecialShop() {
  return global().WalletInfo.event_cash > 0 && std::ranges::any_of(tables()._eventCashShopList, isOnSale);
}

std::optional<double> experienceRatio() {
  const int32_t level = global().GetMyLevel();
  if (level >= util::GetUserMaxLevel()) return {};
  const int64_t exp = global().OwnerInfo.exp;
  const int64_t floor = tables().UserLevelToExp(level), next = tables().UserLevelToExp(level + 1);
  if (floor == next) {
    engine::logError("userExpAmount is zero. userExp:" + std::to_string(exp) +
                     ", userLevel:" + std::to_string(level));
    return 0;
  }
  const double ratio = (double(exp) - double(floor)) / double(next - floor);
  return ratio < 0.01 ? 0 : ratio;
}

int64_t duelistPassEnd() { return util::GetDuelistPassEndtime(duelistPass().UserDuelistInfo); }

bool canShowDuelistPass() {
  return ExtensionDefine::CanShow(duelistPass().UserDuelistInfo, duelistPassEnd());
}

// --- the ladder

std::optional<std::string> rankingBadge() {
  const USER_GAME_RECORD& record = global().gameRecordInfo;
  if (!schedules().GetCurrentScheduleInfo()) return {};
  if (record.isBeingPlaced())
    return text::of("Time_Capsule27", record.ladderPlayCount, record.placementMatches);
  if (ladderUsers()._myRank < 1) return {};
  const std::string grade = strings().GetLadderGradeString(record.ladder_grade);
  if (record.ladderType != Define::LADDER_TYPE_NORMAL || !ladder::IsCurrentSubGradeActive()) return grade;
  return grade + "-" + std::to_string(ladder::CurrentLadderSubGrade());
}

std::optional<LadderResult> resultOf(const P_GC_USE_RANK_REWARD_LADDER& reward) {
  const int32_t rounds = roundsInSeason(reward.ladderType);
  if (reward.success != 0 || reward.round < 1 || reward.round > rounds) return {};
  LadderResult result{reward.round == rounds ? PopupType::RANKING_SEASON_END : PopupType::LAST_SEASON_RANKING,
                      {.ladderType = reward.ladderType,
                       .grade = reward.grade,
                       .season = reward.season,
                       .round = reward.round,
                       .rank = reward.rank,
                       .totalCount = reward.peopleCount,
                       .ladderPoint = reward.score}};
  for (size_t i = 0; i < reward.userMailInfo.size(); ++i) {
    const USER_MAIL_INFO& mail = reward.userMailInfo[i];
    REWARD_ITEM_INFO& item = result.arg.rewardItem[i];
    item = items::rewardOf(mail);
    takeKey(item.nameIndex, mail.nickName.str());
    takeKey(item.messageIndex, mail.message.str());
  }
  return result;
}

std::optional<LadderResult> resultOf(const P_GC_USER_DAMAGE_LADDER_REWARD& reward) {
  if (reward.success != 0) return {};
  const bool isRanked = PopupRankingModel::isPaidByDamageRank(reward.rank);
  const LADDER_RANK_SCORE_REWARD* row = nullptr;
  if (isRanked) {
    row = tables().GetDamageLadderRewardByRank(reward.season, reward.rank);
  } else {
    const auto rows = tables().GetDamageLadderRewardInfo(reward.season);
    const int32_t index = tables().GetDamageLadderSearchRangeIndex(reward.season, reward.score);
    if (index >= 0 && index < std::ssize(rows)) row = &rows[index];
  }
  if (!row) return {};
  return LadderResult{PopupType::LAST_SEASON_RANKING,
                      {.rankingType = LadderResultArg::BEST_DAMAGE,
                       .season = reward.season,
                       .rank = isRanked ? reward.rank : -1,
                       .ladderPoint = reward.score,
                       .rewardItem = row->rewardItemInfo}};
}

// --- Vey

bool needsFreeCharge() { return util::hasLessVeyThan(UIDefine::FREE_CHARGE_LIMIT_VEY); }

void openVeyMall() {
  if (refused(ladder::whyNotVeyMall())) return;
  SoundManager::PlayEffect("Voice_Lobby_RizoduvTouch");
  PopupManager::ShowPopupEx({.popupType = PopupType::RIZODUV});
}

// --- adverts

DiamondAds diamondAds() {
  DiamondAds ads;
  const auto waitsUntil = [&](int64_t lastSecond) {
    ads.next = std::min(ads.next.value_or(lastSecond + 1), lastSecond + 1);
  };
  for (const int32_t type : AdsManager::diamondAdverts) {
    const ADS_INFO* row = AdsManager::diamondAdvert(type);
    if (!row || !lobbyFeeds().canAds(type)) continue;
    const USER_ADVERTISING_INFO* info = global()._ads.GetUserAdvertisingInfoOrNull(type);
    if (tables().CanShowAds(row, info)) ads.canShow = true;
    if (info && DataManager::IsInRepeat(row, info)) waitsUntil(info->repeatTime);
    if (info && DataManager::IsInReset(info)) waitsUntil(info->resetTime);
  }
  return ads;
}

bool isShopAdReady() {
  if (wasVisited(Content::RECOMMEND_MALL_MATERIAL)) return false;
  for (const int32_t type : AdsManager::materialAdverts) {
    if (!lobbyFeeds().canAds(type)) continue;
    const ADS_INFO* row = tables().GetAdsInfo(type);
    if (row && tables().CanShowAds(row, global()._ads.GetUserAdvertisingInfoOrNull(type))) return true;
  }
  return false;
}

bool hasStampAd() {
  return tables()._adsConfigInfo->showAds != -1 && lobbyFeeds().canAds(stampAd()) &&
         std::ranges::count(tables()._adsInfoList, stampAd(), &ADS_INFO::type) > 0;
}

int64_t GetADsEndTime() { return tables().GetAdsResetTime(stampAd()); }

bool isStampAdDue() {
  int32_t lastStamp = 0;
  for (const ADS_INFO& row : tables()._adsInfoList)
    if (row.type == stampAd() && row.IsOpen(now())) lastStamp = std::max(lastStamp, row.value);
  const USER_ADVERTISING_INFO* info = global()._ads.GetUserAdvertisingInfoOrNull(stampAd());
  return (!info || info->value < lastStamp) && remembered::stampAdSeen < GetADsEndTime() &&
         !wasVisited(Content::STAMP_AD);
}

void markStampAdSeen() { remembered::stampAdSeen.set(GetADsEndTime()); }

// --- urgent offers

bool mayGetUrgentOffers() {
  return global().GetMyLevel() >= tables().GetUiDefineValue(UIDefine::LIMIT_SELECT_POPUP_STORE_LEVEL);
}

std::optional<int64_t> urgentOffersEnd() {
  if (!mayGetUrgentOffers()) return {};
  const std::vector<URGENCY_POPUP_STORE> offers = GetUrgencyPopupStoreList(true);
  if (offers.empty()) return {};
  return std::ranges::min(offers, {}, &URGENCY_POPUP_STORE::EndDate).EndDate;
}

std::optional<int64_t> newbieOfferEnd() {
  if (!mayGetUrgentOffers() || GetUrgencyNewbiePopupStoreList().empty()) return {};
  return util::newbieOfferEnd();
}

}  // namespace hub
