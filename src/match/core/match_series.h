// Whether matches of a kind follow each other by themselves.
#pragma once

#include "data/records/kinds.h"
#include "match/core/match_input.h"

// The text that says that such matches don't follow each other by themselves; "" where they do.
inline const char* whyNoSeries(PlayKind playType) {
  return MatchInput::IsAutoMatchGame(playType) ? "" : "automatch_toast_kind";
}
