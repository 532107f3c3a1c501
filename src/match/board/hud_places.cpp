#include "match/board/hud_places.h"

#include <array>
#include <span>

#include "app/game_global.h"
#include "match/core/ingame_main.h"
#include "rules/play_type_helper.h"

namespace {

// By the distance from the own seat to the asked one.
std::span<const int32_t> places(int32_t seats, bool isTeam, int32_t ownSeat) {
  static constexpr int32_t two[] = {0, 2}, three[] = {0, 2, 3}, four[] = {0, 1, 2, 3};
  static constexpr std::array<std::array<int32_t, 4>, 4> ofTeams{
      {{0, 2, 1, 3}, {0, 3, 1, 2}, {0, 2, 3, 1}, {0, 1, 3, 2}}};
  if (seats == 2) return two;
  if (seats == 3) return three;
  if (seats != 4 || ownSeat >= 4) return {};
  return isTeam ? std::span<const int32_t>(ofTeams.at(ownSeat)) : four;
}

}  // namespace

int32_t GetHUDIndex(const ingame_main& main, int64_t accountSeq) {
  if (!global().isInMatch()) return -1;
  const auto seatOf = [&](int64_t account) {
    const auto found = std::ranges::find(global().Users, account,
                                         [](const auto& user) { return user->_userInfo->accountSeq; });
    return found == global().Users.end() ? -1 : static_cast<int32_t>(found - global().Users.begin());
  };
  // Who only looks on sees the table from the first seat.
  const int32_t own = std::max(seatOf(main.CurrentMyPlayerID), 0);
  const int32_t asked = seatOf(accountSeq);
  const auto* kind = PlayTypeHelper::GetPlayTypeCategory(global().RoomInfo.playType);
  if (asked == own) return 0;
  if (asked == -1 || !kind) return -1;
  const auto order = places(kind->maxUserCount, kind->isTeam, own);
  if (std::ssize(order) <= std::max(asked, own)) return -1;
  const auto seats = static_cast<int32_t>(order.size());
  return order[(asked - own + seats) % seats];
}

const Player* onFirstPanel(const ingame_main& main) {
  for (const auto& player : main._players)
    if (GetHUDIndex(main, player->PlayerID()) == 0) return player.get();
  return nullptr;
}

const Player* nearPlayer(const ingame_main& main) {
  return main.IsWatcher() ? onFirstPanel(main) : main.Viewer();
}
