// Long lists go to the client in pages. It asks for the next page by the last serial number that it has:
//
//   sendPageAfter(player, &P_GC_USER_TITLE_LIST::itemList, titles, request.lastSeq);
//
// or by the page's number, from 0:
//
//   sendPage(player, &P_GC_PET_LIST::info, pets, request.reqPageNum);
#pragma once

#include <algorithm>
#include <ranges>

#include "servers/player.h"

namespace servers {

// `records` are sorted by serial number.
template <class Reply, class Record, size_t size>
void sendPageAfter(const Player& player, std::array<Record, size> Reply::* page, const auto& records,
                   int64_t lastSeq) {
  Reply reply;
  reply.maxCount = static_cast<int32_t>(records.size());
  const auto first = std::ranges::upper_bound(records, lastSeq, {}, &Record::seq);
  std::copy_n(first, std::min<size_t>(size, records.end() - first), (reply.*page).begin());
  player.send(reply);
}

template <class Reply, class Record, size_t size>
void sendPage(const Player& player, std::array<Record, size> Reply::* page, const auto& records,
              int32_t number) {
  const auto count = static_cast<int32_t>(records.size()), perPage = static_cast<int32_t>(size);
  Reply reply;
  reply.reqPageNum = std::max(number, 0);
  reply.maxPageNum = std::max(count - 1, 0) / perPage;
  const int64_t first = int64_t{reply.reqPageNum} * perPage;
  std::ranges::copy(records | std::views::drop(first) | std::views::take(perPage), (reply.*page).begin());
  player.send(reply);
}

}  // namespace servers
