// Some lists come in numbered pages, and each page is asked for when the one before has come.
#pragma once

#include <algorithm>
#include <cstdint>

namespace net {

// Whether to ask for the next page. Pages may hold nothing and others still follow, so only their number ends a
// list whose last page a server names too high.
bool isFollowed(const auto& page) {
  constexpr int32_t most = 500;
  return page.reqPageNum < std::min(page.maxPageNum, most);
}

}  // namespace net
