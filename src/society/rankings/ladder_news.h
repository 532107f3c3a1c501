// What the lobby asks the ladder's service at each visit.
#pragma once

#include "app/rank_requests.h"

// The best of the ladder and the player's own place, for the lobby's button and the next match. `told` runs
// once the place is known.
engine::Routine SendLadderRankList(std::function<void()> told);

// These ask for a list of the ladder and keep it in `ladderUsers()`. The first two are for the player's own
// ladder, and also tell where they stand.
web::Sent<PacketReceiveGetNewbieLadderRankList> askBeginnersLadder(bool isLock = web::locked);
web::Sent<PacketReceiveGetGeniusLadderRankList> askOwnLadder(bool isLock = web::locked);
// For a beginner, who is not in it.
web::Sent<PacketReceiveGetGeniusLadderRankList> askLadder(int32_t season, bool isLock = web::locked);
