// Some lists come in numbered pages, and each page is asked for when the one before has come.
#pragma once

#include <algorithm>

#include "data/records/codec.h"

namespace net {

// Whether to ask for the next page. A server may name a last page far behind the list's end, so a page whose
// records are all alike, which is an empty one, is the last.
template <class Page, class Record, size_t size>
bool isFollowed(const Page& page, const std::array<Record, size>& records) {
  const auto first = data::encode(records.front());
  return page.reqPageNum < page.maxPageNum &&
         std::ranges::any_of(records, [&](const Record& record) { return data::encode(record) != first; });
}

}  // namespace net
