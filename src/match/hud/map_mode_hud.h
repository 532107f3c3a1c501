// Small pieces that the themes of the maps and the raids put on the screen of a match. Stands on the match
// controller's object.
#pragma once

#include "engine/object.h"

class MatchStage;

// How far the boss of a raid has been seen to grow. Reached by `main.state<RaidBoss>()`.
struct RaidBoss {
  int64_t playerID = -1;
  int32_t _raidBossLevel = 0;
};

class MapModeHud : public engine::Component {
 public:
  static MapModeHud& of(MatchStage& stage);

  // Over the piece, unless it is there already.
  void ShowItemAlertByBlockBuff(int64_t playerId, std::string_view alertName) const;
  engine::Routine UpdateGuildRaidBossLevelUp(int64_t bossPlayerId, int32_t bossId, int32_t level);
  void UpdateGuardianPointLevel(engine::Object& goRoot, int32_t level) const;  // its fire; 0: none

  void created() override;

 private:
  void showBossLevel(int64_t bossPlayerId, int32_t level) const;
  void showState() const;
  void OnPassRegion(int32_t blockId, int64_t id) const;

  engine::Ref<MatchStage> _stage;
};
