// What the lobby's panels decide, without a widget.
#pragma once

#include <optional>
#include <span>

#include "app/popup_type.h"
#include "app/visited_contents.h"
#include "society/rankings/ranking_args.h"

struct P_GC_USE_RANK_REWARD_LADDER;
struct P_GC_USER_DAMAGE_LADDER_REWARD;

namespace hub {

using Content = UIDefine::UIInstantNewIconType;
inline bool wasVisited(Content::Type content) {
  return visitedContents().HasVisitInstantNewIconContents(content);
}

bool isOpenSpecialShop();

// How much of the way from this level to the next is done, from 0 to 1; none at the last level.
std::optional<double> experienceRatio();

int64_t duelistPassEnd();
bool canShowDuelistPass();

// --- the ladder
std::optional<std::string> rankingBadge();  // what the ranking button tells

struct LadderResult {
  PopupType::Type popupType;
  LadderResultArg arg;
};
std::optional<LadderResult> resultOf(const P_GC_USE_RANK_REWARD_LADDER& reward);
std::optional<LadderResult> resultOf(const P_GC_USER_DAMAGE_LADDER_REWARD& reward);

// --- Vey
bool needsFreeCharge();
void openVeyMall();  // or tells why not

// --- adverts
struct DiamondAds {
  bool canShow = false;
  std::optional<int64_t> next;  // when the first advert that has to wait is ready
};
DiamondAds diamondAds();
bool isShopAdReady();
bool hasStampAd();
int64_t GetADsEndTime();
bool isStampAdDue();
void markStampAdSeen();

// --- urgent offers
bool mayGetUrgentOffers();                 // players below a level of the table have none
std::optional<int64_t> urgentOffersEnd();  // when the first of the running offers ends
std::optional<int64_t> newbieOfferEnd();   // until when a newcomer may buy the offer for newcomers

}  // namespace hub
