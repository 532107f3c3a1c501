// The fairy's own road beside the board, where she stands on it, and the wishes that the player has spent.
#pragma once

#include "engine/object.h"

class ingame_main;
struct BaseBlockLink;
struct FAIRY_TALE_BLOCK_ABILITY_DATA;

struct FairyTaleBlock {
  int32_t Id = 0;
  int32_t Next = 0;
  bool isDangerous = false;  // marked so by the board, whatever ability it has
  int32_t AbilityId = 0;
  int32_t Level = 1;
  bool IsActive = false;

  bool IsStartBlock() const { return Id == 0; }
  const FAIRY_TALE_BLOCK_ABILITY_DATA* GetAbilityData() const;
  bool IsGood() const;
  bool IsBad() const;
  std::string GetAbilityBlockTitle() const;  // keys; empty without a row
  std::string GetAbilityDescByLevel(int32_t level) const;
  std::string pictoName() const;  // empty: the tables have none for it
};

// The wishes that the player has made: each can be made once in a match, and only one in a round.
struct FairyTaleSpecialAbilityData {
  std::vector<int32_t> UsedAbilityIds;
  int32_t UsedGameCycle = 0;

  bool isSpent(int32_t id) const { return std::ranges::count(UsedAbilityIds, id) > 0; }
  bool IsValid(int32_t id, int32_t currentGameCycle) const {
    return !isSpent(id) && currentGameCycle != UsedGameCycle;
  }
};

struct FairyTaleModel {
  static FairyTaleModel& of(ingame_main& main);
  static const FairyTaleModel& of(const ingame_main& main);

  std::vector<FairyTaleBlock> blocks;  // by id; none on other maps
  int32_t currentBlockId = 0;
  int32_t suggestedDice = 0;
  FairyTaleSpecialAbilityData CurrentAbilityData;

  const FairyTaleBlock* GetBlock(int32_t id) const;
  FairyTaleBlock* GetBlock(int32_t id) {
    return const_cast<FairyTaleBlock*>(std::as_const(*this).GetBlock(id));
  }
  int32_t GetEndBlockIdByStep(int32_t startBlockId, int32_t step) const;
};

// Numbers the markers of the road, from its start on, and gives them by id.
std::vector<engine::Ref<BaseBlockLink>> numberFairyRoad(const ingame_main& main);

// --- moments
struct WishMade {};  // by the player at this device; the server has not answered yet
struct FairyWalks {
  int32_t from, step;
};
struct FairyWarps {
  int32_t from, to;
};
struct FairyBlockChanges {
  int32_t id;
  bool isNews;
};
