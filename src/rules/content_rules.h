// What is asked before something opens: whether it is on at the moment, and whether its data and adverts have come.
#pragma once

#include <cstdint>

struct LADDER_SCHEDULE_INFO;

// While the whole list of adverts is being fetched none can be shown: gameState<AdRequests>().
struct AdRequests {
  bool _isRequestFullAdList = false;
};

namespace util {

bool CanTrialMode();

bool IsValidLadderScheduleTime(const LADDER_SCHEDULE_INFO* info);  // whether the schedule is not over yet

bool IsShowIngameAd();  // the player has watched the advert for which the tutorial lends a character
bool IsNetError();      // too little of the lobby's data has arrived

}  // namespace util
