// What the messages about the buffs on blocks change, and when.
#pragma once

class ingame_main;
struct PACKET_GAME_BASE;

// The bets that a house card lays are collected as their messages arrive, and land together.
void PlayNeedHouseEffectAnimation(ingame_main& main, const PACKET_GAME_BASE& packet);
