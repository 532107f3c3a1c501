// How both sides stand, slid over whatever is shown.
#pragma once

// The wins are those that InterleagueManager holds. `isFinal`: the season is over.
void showWarBanner(bool isFinal);
