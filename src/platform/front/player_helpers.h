// Small things that many screens ask about the player, and the pages and guides that they open.
#pragma once

#include <functional>
#include <string>

#include "data/records/banners.h"
#include "data/records/kinds.h"

struct P_GC_MATCH_CHANNEL_STATS;

namespace util {

std::string NickName();
bool IsClearIngameTutorial();
bool CanWinningBoastToast();
constexpr int64_t latencyUntilKnown = 200;
std::string GetPingSpriteName(int64_t latency);
int32_t GetRecommendMatchingGuideMapID(const P_GC_MATCH_CHANNEL_STATS& stats, PlayKind playType);

void ShowCustomerCenterPopup();
void ShowCouponPage();
void ShowOtherAccountPopup();
// The next sign-in asks for an account. Without `then` the player is led to the title.
void logOutToChooseAgain(std::function<void()> then = {});

// --- the movie that shows an item
MovieUrlInfo GetMovieUrl(ItemKind itemType, int32_t id);  // an empty one where there is none
void OpenWebMovie(const MovieUrlInfo& urlInfo);           // only one is open at a time

}  // namespace util
