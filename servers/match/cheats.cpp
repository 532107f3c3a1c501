// Commands with which testers steer a match:
//
//   fd 3 4          the faces that all throws show from now on; "fd 0 0" ends it
//   mm 0 -1 50000   money from one seat to another; -1 is the bank
//   ts 7            a card for the own hand
#include <sstream>

#include "data/tables/data_manager.h"
#include "net/messages/lobby.h"
#include "servers/answer.h"
#include "servers/match/hosted_match.h"

namespace servers {

void HostedMatch::cheat(Player& player, const std::string& command) {
  const auto isOpponent = [&](const Attendee& one) {
    return one.isPerson && one.id != player.id && one.account->kind != AccountKind::other;
  };
  if (std::ranges::any_of(attendees_, isOpponent)) return;
  std::istringstream words(command);
  std::string name;
  int64_t first = 0, second = 0, amount = 0;
  words >> name;
  if (name == "fd" && words >> first >> second) {
    const bool areFaces = std::min(first, second) >= 1 && std::max(first, second) <= 6;
    diceNum1 = areFaces ? static_cast<int32_t>(first) : 0;
    diceNum2 = areFaces ? static_cast<int32_t>(second) : 0;
  } else if (name == "mm" && words >> first >> second >> amount) {
    const auto idAt = [&](int64_t slot) { return slot == -1 ? -1 : seats().at(slot).id; };
    if (std::max(first, second) >= std::ssize(seats()) || std::min(first, second) < -1 || first == second)
      return;
    const int64_t from = idAt(first), most = from == -1 ? 1'000'000'000'000'000 : infoOf(from)._playMoney;
    if (amount > 0) transfer(from, idAt(second), std::min(amount, most), 0);
  } else if (name == "ts" && words >> first && first == static_cast<int32_t>(first) &&
             CardScript::of(static_cast<int32_t>(first))) {
    lend(player.id, static_cast<int32_t>(first));
  }
}

namespace {

const Answer cheat{[](Player& player, const P_CG_CHEAT_COMMAND& request) {
  if (const auto match = HostedMatch::of(player)) match->cheat(player, request.command.str());
}};

}  // namespace
}  // namespace servers
