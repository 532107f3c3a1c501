// Which theme a map has, and what the rules of the board read from the theme's rows. What a theme shows
// stands in its own folder.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "match/core/board_block.h"

class Player;
struct MAP_ABILITY_INFO;

// Most of these are a map and its harder twin.
bool IsMasquerade(const ingame_main& main);
bool IsFairyTale(const ingame_main& main);
bool IsPhantom(const ingame_main& main);
bool IsWedding(const ingame_main& main);
bool IsToy(const ingame_main& main);
bool IsWestern(const ingame_main& main);
bool IsStarWars(const ingame_main& main);
bool IsCamp(const ingame_main& main);
bool IsDive(const ingame_main& main);
bool IsDrX(const ingame_main& main);
bool IsGuildRaidRedVeyLand(const ingame_main& main);

// Whether the map's own rule raises a toll by this buff, so that the theme's effect shows it.
bool IsThemeTollUp(const ingame_main& main, int32_t causeType, const BUFF_INFO& buff);

// --- the circus: those with an even place in the order of turns share one, those with an odd place the other
BoardBlock::Type GetCircusType(const Player& player);
int32_t CircusLevel(const ingame_main& main, int32_t cityCount);
int32_t CircusLevel(const ingame_main& main, BoardBlock::Type circusType);
int64_t GetCircusToll(const ingame_main& main, BoardBlock::Type circusType);

// --- the school of magic: a card is worth one value early in the match and another one late
struct USE_MAGIC_CARD_BUFF {
  explicit USE_MAGIC_CARD_BUFF(const MAP_ABILITY_INFO& row);
  int32_t GetValue(int32_t turn) const { return _turn < turn ? _beforValue : _afterValue; }
  int32_t _turn = 0, _beforValue = 0, _afterValue = 0;
};
std::optional<USE_MAGIC_CARD_BUFF> UseMagicCardBuffInfo(const ingame_main& main, bool isSpecial);

int32_t GetCampAbilityId(const ingame_main& main, int32_t blockId);  // a row of the camps; -1: no camp
std::vector<int32_t> GetMatTowerActiveMats(const ingame_main& main, int32_t towerType);
int32_t GetPirateSwordNumber(int32_t blockId);  // the side of the barrel that faces the block
float GetBossLevelUpScale(int32_t level);
