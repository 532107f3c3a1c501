// The mats in the colours of their sides, and the two towers with their soldiers.
#pragma once

#include <map>

#include "engine/object.h"

class MatchStage;
struct P_GC_UPDATE_MAT_INFO;

class ClockworkBoard : public engine::Component {
 public:
  void Init(MatchStage& stage);                 // and shows the model as it is
  int32_t teamIndexOf(int64_t playerId) const;  // 0 red, 1 blue, -1 for who has no piece

  engine::Routine CoChangeMatColor(P_GC_UPDATE_MAT_INFO p);
  engine::Routine coActiveMatTowerAbility(int32_t abilityId);
  void ActiveMatTowerAbility(int32_t activeTowerAbility, std::string_view aniName) const;
  void glowMatsOf(int64_t playerID) const;

 private:
  void color(int32_t matId, int64_t owner);
  std::vector<int32_t> GetMatTowerActiveMats(int32_t towerType) const;
  engine::Pending playSoldier(int32_t matId, const std::string& name);

  engine::Ref<MatchStage> stage_;
  std::map<int32_t, std::string> colors_;  // as they are shown, by mat
};
