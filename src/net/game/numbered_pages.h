// Some lists come in pages, and each page is asked for when the one before has come.
#pragma once

#include "core/game_state.h"

namespace net {

template <class Page>
struct PagesAsked {
  int count = 0;  // since the list was last at its end
};

// Whether to ask for the next page, when this one says that it is the last or not; to be called once for each. A
// server may never name a last page.
template <class Page>
bool isFollowed(const Page&, bool isLast) {
  constexpr int most = 500;
  int& asked = gameState<PagesAsked<Page>>().count;
  isLast |= asked >= most;
  asked = isLast ? 0 : asked + 1;
  return !isLast;
}

// Pages may hold nothing and others still follow, so only their numbers tell.
bool isFollowed(const auto& page) { return isFollowed(page, page.reqPageNum >= page.maxPageNum); }

}  // namespace net
