// Short shows on and over the board that messages wait for, and the places that a map's theme gives them.
// Stands on the match controller's object.
#pragma once

#include <map>

#include "engine/object.h"

class MatchStage;

class BoardShows : public engine::Component {
 public:
  using Place = engine::Ref<engine::Object>;
  static BoardShows& of(MatchStage& stage);

  // Gifts fly to every block of the player; over when the last one has set off.
  engine::Routine ShowSpecialGiftEvenEffect(int64_t playerID, engine::Vec3 from);

  // --- the four guardians; by block_guardian::GUARDIAN_TYPE
  std::map<int32_t, Place> _goGuardiansFires;
  struct Circles {
    Place rare, plain;
  };
  std::map<int32_t, Circles> _goGuardiansCircles;
  int32_t _guardianAbilityId = 0;  // the one that is about to be used
  // Over when the point has arrived at its guardian's fire.
  engine::Routine CoShowGetGuardianPointEffect(int32_t guardianType, int32_t guardianPoint,
                                               engine::Vec3 from);
  engine::Routine showGuardianCircle(int32_t abilityId, bool isUsed);

  // --- the clockwork
  std::map<int32_t, int64_t> _ownMatBlocks;  // whose each mat is
  void glowMatsOf(int64_t playerID) const;
  void ActiveMatTowerAbility(int32_t activeTowerAbility, std::string_view aniName) const;

  void created() override;

 private:
  engine::Ref<MatchStage> _stage;
};
