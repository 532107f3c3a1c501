#include "net/game/numbered_pages.h"

#include <map>

#include "core/game_state.h"
#include "net/game/request_kinds.h"

namespace {

struct ListUnderWay {
  std::map<std::pair<int64_t, int64_t>, int> asked;  // each page, since the list was begun
  bool isFollowing = false;                          // the next page is being asked for
};

struct ListsUnderWay {
  std::map<int32_t, ListUnderWay> byPage;  // by the message
};

}  // namespace

// Twice a page may be asked for: the pages of the run before may still come.
bool net::turnPage(const PACKET_BASE& page, bool isLast, std::pair<int64_t, int64_t> next) {
  constexpr size_t most = 500;
  auto& lists = gameState<ListsUnderWay>().byPage;
  if (!isLast) {
    ListUnderWay& list = lists[page.type];
    if (list.asked.size() < most && ++list.asked[next] <= 2) return list.isFollowing = true;
  }
  lists.erase(page.type);
  return false;
}

void net::noteBegunLists(const PACKET_BASE& request) {
  auto& lists = gameState<ListsUnderWay>().byPage;
  for (auto& [page, list] : lists)
    if (requests::answers(*findMessageKind(page), messageKind(request)) &&
        !std::exchange(list.isFollowing, false))
      return void(lists.erase(page));
}
