// The cards whose transcend abilities have just worked, in the middle of the screen: those with the same
// abilities together, one group after the other.
#pragma once

#include "engine/object.h"

class MatchStage;
struct P_GC_ACTIVE_SKILLCARD_TRANSCEND_ABILITY;

class ingame_alert_skillcard_transcend : public engine::Component {
 public:
  // Over when all groups have been seen; at once for a message without an ability.
  static engine::Pending Show(MatchStage& stage, const P_GC_ACTIVE_SKILLCARD_TRANSCEND_ABILITY& p);

 private:
  struct AbilityData {
    int32_t skillId, transcendId, ability1, ability2;
    std::string shortStringKey;
  };
  using Group = std::vector<AbilityData>;

  void SetTranscendData(const P_GC_ACTIVE_SKILLCARD_TRANSCEND_ABILITY& p);
  engine::Routine CoPlayAlert();
  void SetSkillInfo(size_t index, const AbilityData* ability) const;  // none: the place stays empty
  std::string GetAniName(size_t applyCount) const;

  engine::Ref<MatchStage> stage_;
  int64_t triggerPlayerId_ = -1;
  std::vector<Group> groups_;
  engine::RoutineHandle playing_;
};
