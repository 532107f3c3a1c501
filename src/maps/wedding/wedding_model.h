// The wedding: one bouquet, good or bad, lies on a block or is carried by a player, and each player has two
// gifts to use. It is main.state<WeddingModel>().
#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <vector>

#include "data/records/theme_ability_id.h"
#include "match/core/missed_turns.h"

class ingame_main;

struct Bouquet {
  enum WEDDING_BOUQUET_TYPES : int32_t { None, Good, Bad };

  int32_t AbilityId = -1;
  int32_t BouquetType = None;
  int32_t OwnerBlockId = -1;  // one of these two at most
  int64_t OwnerPlayerId = -1;
  int32_t ActiveCount = 0;

  bool IsAttachedPlayer() const { return OwnerPlayerId != -1; }
  bool IsAttachedBlock() const { return OwnerBlockId != -1; }
  bool IsAttach() const { return IsAttachedPlayer() || IsAttachedBlock(); }
  static int32_t typeOf(int32_t abilityId) { return themeAbilityKind(abilityId); }
  void setAbility(int32_t abilityId);  // one that the table lacks leaves the type as it was
  void AttachToPlayer(int64_t playerId) {
    OwnerPlayerId = playerId;
    OwnerBlockId = -1;
  }
  void AttachToBlock(int32_t blockId) {
    OwnerPlayerId = -1;
    OwnerBlockId = blockId;
  }
  void Detach() {
    AttachToBlock(-1);
    ActiveCount = 0;
  }
  int32_t blockIn(const ingame_main& main) const;  // where it lies or its holder stands; -1: nowhere
};

struct WeddingModel {
  Bouquet bouquet;

  // The server announces who takes the bouquet from its block before a piece has come there.
  struct Snapshot {
    int64_t OwnerPlayerId;
    int32_t ActiveCount;
  };
  std::optional<Snapshot> _snapshot;
  HeardTurn heardTurn;  // the last one

  // The blocks from which the viewer can take the good bouquet from an opponent, or pass the bad one on to
  // one. Empty when the viewer can do neither.
  std::vector<int32_t> guideBlocks(const ingame_main& main) const;

  // --- the gifts of who plays at this device, by their ids
  static std::vector<int32_t> giftsOf(const ingame_main& main);  // the map's, as far as the table has them
  std::map<int32_t, int32_t> SubAbilityInfo, SubAbilityRestriction;
  bool UsedSubAbility = false;  // none can be used now
};

// Moments; the model has changed already.
struct BouquetSpawns {
  Bouquet before;
};
struct BouquetChanges {
  Bouquet before;
};
struct BouquetFlies {
  int64_t from, to;
};
struct BouquetIsTaken {  // from its block; nobody waits
  int32_t blockId;
};
struct BouquetOpens {  // and is gone then
  Bouquet before;
  int32_t abilityId;  // what it does, which the tables may lack
};
