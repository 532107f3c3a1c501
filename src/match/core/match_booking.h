// What a match has brought the account, written down at its end or when the player leaves it.
#pragma once

#include <cstdint>
#include <optional>

struct BATTLE_RESULT_PLAYER_INFO;

struct JackpotBeforeMatch {
  std::optional<int32_t> points;  // until the result has shown the gauge rising from there
};

void bookResult(const BATTLE_RESULT_PLAYER_INFO& result);
