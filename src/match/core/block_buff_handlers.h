// What the messages about the buffs on blocks change, and when.
#pragma once

class ingame_main;
struct PACKET_GAME_BASE;

// A house card changes the bets of several blocks, each by a message of its own. All but the last are collected
// as they arrive, and land together.
void PlayNeedHouseEffectAnimation(ingame_main& main, const PACKET_GAME_BASE& packet);
