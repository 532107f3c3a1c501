// Which tip the loading screen shows.
#pragma once

#include "data/records/rows_tip.h"
#include "data/records/web_ranking.h"

bool fitsNow(const LoadingTipInfo& tip);  // this player, this map, this time, and what it shows is known

// Draws one of the tips that fit now, by their weights; the table's first when none does, and null when the
// table is empty.
const LoadingTipInfo* GetLoadingTip();
void countPlayOnThisMap();  // some tips wait for a number of them
const LoadingTipInfo* firstLoadingTip(int32_t type);

std::vector<LadderRanker> bestLadderRankers();  // the players of rank 1 to 3
