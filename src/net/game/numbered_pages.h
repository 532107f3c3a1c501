// Some lists come in pages, and each page is asked for when the one before has come.
#pragma once

#include <utility>

#include "net/messages/packet_base.h"

namespace net {

// Told of a page that has come, and whether it is the last. True: the caller asks for `next` at once. A server may
// never name a last page, or lead back to one that has come.
bool turnPage(const PACKET_BASE& page, bool isLast, std::pair<int64_t, int64_t> next);

// Pages may hold nothing and others still follow, so only their numbers tell.
bool turnPage(const auto& page) {
  return turnPage(page, page.reqPageNum >= page.maxPageNum, {page.reqPageNum, 0});
}

// Told of each request: whoever else asks for a page begins its list anew.
void noteBegunLists(const PACKET_BASE& request);

}  // namespace net
