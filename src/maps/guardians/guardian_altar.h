// The altar in the middle of the board: a fire for each guardian, which grows with the viewer's points, and
// the circle of the guardian whose ability is on offer. Also the labels that tell the points.
#pragma once

#include "engine/object.h"

class MatchStage;
class alert_control;
struct GuardianModel;
struct P_GC_EFFECT_SCRIPT;
struct P_GC_UPDATE_GUARDIAN_ABILITY;

class GuardianAltar : public engine::Component {
 public:
  void created() override;
  static std::string nameOf(int32_t guardianType);  // of its pictures; empty for no guardian

 private:
  using Place = engine::Ref<engine::Object>;
  const GuardianModel& model() const;
  int32_t viewersPoints(int32_t guardianType) const;
  void showAsItIs();
  engine::Routine playEffect(P_GC_EFFECT_SCRIPT p);
  engine::Routine showGain(P_GC_EFFECT_SCRIPT p);

  Place fireOf(int32_t guardianType) const;
  void showFires(bool areLit) const;
  engine::Routine CoShowGetGuardianPointEffect(int32_t guardianType, int32_t guardianPoint,
                                               engine::Vec3 from);

  Place circleOf(int32_t guardianType, int32_t abilityId) const;
  engine::Routine activate(Place circle) const;
  engine::Routine bringIn(Place circle) const;
  engine::Routine showNewAbility(P_GC_UPDATE_GUARDIAN_ABILITY p);

  void ToggleShowBlockGuardianPowerUI();
  void UpdateBlockGuardianPoint() const;
  void ShowGuardianPoints(alert_control& alerts, int32_t guardianType, int32_t guardianPoint,
                          float offset) const;

  engine::Ref<MatchStage> stage_;
  bool isShowBlockGuardianPointUI_ = false;
};
