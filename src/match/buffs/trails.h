// Things that fly over the board from one point to another, in a second. Each begins at once; who wants to
// can wait until it has arrived and what it does there is over.
//
//   co_await Trails::of(stage).StartTrailEffect(from, to, "Effect/Prefab/eff_inspiration_trail");
#pragma once

#include <map>

#include "engine/object.h"

class MatchStage;

constexpr double betweenTrails = 0.08;  // seconds, where one flies to each of many blocks

class Trails : public engine::Component {
 public:
  using Effect = engine::Ref<engine::Object>;
  using Point = engine::Vec3;  // in the world
  static Trails& of(MatchStage& stage);

  // Both are templates: `effect` flies, `destEffect` is seen at the destination.
  engine::Pending StartTrailEffect(Point start, Point dest, std::string effect, std::string destEffect = {});
  // With the trail of the golden cow, or of the cake that stands in for it.
  engine::Pending StartTrailEffect(Point start, Point dest);
  engine::Pending StartTrailToBlockEffect(Point start, Point dest);  // a gift
  // Nothing while the cow is at none of its four steps.
  engine::Pending StartGoldCowTrailEffect(Point start, Point dest);
  engine::Pending StartCowkingTrailEffect(Point start, Point dest, int64_t owner);
  // Over when the shot has arrived. Team 0 shoots in red, 1 in blue.
  engine::Pending StartCanonTrailEffect(const engine::Object& from, engine::Object& to, int32_t teamIndex,
                                        std::string trailEffect, std::string standEffect);

  // A free object of that template, or a new one. It is the caller's until it is hidden.
  Effect take(const std::string& path, engine::Object* parent = nullptr);
  static engine::Routine fly(Effect trail, Point start, Point dest);  // and hides the trail there

  void created() override;

 private:
  engine::Routine run(Point start, Point dest, std::string trail, std::string stand, int32_t colorIndex);
  engine::Routine shoot(Point start, Effect to, int32_t teamIndex, std::string trail, std::string stand);
  bool isCake() const;
  std::string goldCowTrail() const;

  engine::Ref<MatchStage> stage_;
  std::map<std::string, std::vector<Effect>> trailEffectMap_;  // by template
};
