// What a match has brought the account, written down at its end or when the player leaves it.
#pragma once

struct BATTLE_RESULT_PLAYER_INFO;

void bookResult(const BATTLE_RESULT_PLAYER_INFO& result);
