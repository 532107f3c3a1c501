// The partner of the last match of teams, whom the lobby offers as a friend. Reached by `gameState`.
#pragma once

#include <optional>

#include "data/records/user_account.h"

class ingame_main;

struct FriendSuggestion {
  struct Partner {
    USER_INFO user;
    int32_t pinId = 0;
  };
  std::optional<Partner> _requestFriends;
};

// Where strangers are put into a team: not in tournaments, wars or a guild's matches.
void suggestPartnerAsFriend(const ingame_main& main);
