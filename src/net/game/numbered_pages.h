// Some lists come in pages, and each page is asked for when the one before has come.
#pragma once

#include <map>

#include "core/game_state.h"

namespace net {

template <class Page>
struct PagesAsked {
  std::map<std::pair<int64_t, int64_t>, int> times;  // each page, since the list was last at its end
};

// Whether to ask for the next page, when this one says that it is the last or not; to be called once for each. A
// server may never name a last page, or lead back to one that has come. Twice a page may be asked for: the list may
// have been begun anew meanwhile.
template <class Page>
bool isFollowed(const Page&, bool isLast, std::pair<int64_t, int64_t> next) {
  constexpr size_t most = 500;
  auto& asked = gameState<PagesAsked<Page>>().times;
  if (!isLast && asked.size() < most && ++asked[next] <= 2) return true;
  asked.clear();
  return false;
}

// Pages may hold nothing and others still follow, so only their numbers tell.
bool isFollowed(const auto& page) {
  return isFollowed(page, page.reqPageNum >= page.maxPageNum, {page.reqPageNum, 0});
}

}  // namespace net
