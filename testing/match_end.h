// Ends the player's match in a test: the others give up, or the player does.
#pragma once

#include "servers/match/hosted_match.h"
#include "testing/playing.h"

inline void endMatch(Playing& test, bool isWon) {
  const auto match = servers::HostedMatch::of(test.player());
  test.waitUntil([&] { return match->waiting() == servers::HostedMatch::Waiting::roll; }, 60);
  for (const auto& seat : match->seats())
    if ((seat.id == test.player().id) != isWon) match->GiveUp(seat.id);
  test.waitUntil([&] { return test.sees("btn_lobby") || test.shows("@match_tap_to_close"); }, 60);
  test.pass(1);
}
