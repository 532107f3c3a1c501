// Some lists come in numbered pages, and each page is asked for when the one before has come.
#pragma once

#include "core/game_state.h"

namespace net {

template <class Page>
struct PagesAsked {
  int count = 0;  // since the list was last at its end
};

// Whether to ask for the next page; to be called once for each. Pages may hold nothing and others still follow, so
// only their numbers end a list. A server may name its last page too high, or give all the same number.
template <class Page>
bool isFollowed(const Page& page) {
  constexpr int most = 500;
  int& asked = gameState<PagesAsked<Page>>().count;
  const bool isLast = page.reqPageNum >= page.maxPageNum || asked >= most;
  asked = isLast ? 0 : asked + 1;
  return !isLast;
}

}  // namespace net
