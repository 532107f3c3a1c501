// What the phantoms' map has on its board: the phantoms on their blocks, and a tombstone for each side.
#pragma once

#include <map>

#include "maps/phantom/phantom_model.h"
#include "ui/bound.h"

class MatchStage;

// A whole number as a row of pictures, copies of its child "NumberPrefab".
class SpriteCountSystem : public engine::Component {
 public:
  int32_t Value() const { return currentValue_; }
  void setValue(int32_t value);

 private:
  std::vector<engine::Ref<engine::Object>> sprites_;
  int32_t currentValue_ = -1;
};

class PhantomTombstone : public engine::Component {
 public:
  void Initialize(const ingame_main& main, int32_t side);
  void show(const PhantomModel::Side& side, bool mayFlash);
  void PlayFx();

 private:
  Bound<engine::Object> number_{this, "main/Grid"}, gauge_{this, "main/gauge"};
  std::vector<const PHANTOM_ABILITY_DATA*> abilities_;
  int32_t transitionValue_ = 0;  // the anger at which it scowls; 0: never
  int32_t lastCauseType_ = 0;
};

class PhantomMapView : public engine::Component {
 public:
  void Initialize(MatchStage& stage);
  void showAnger(bool mayFlash);
  engine::Routine PlayFxAsync(int32_t side);
  void update() override;

 private:
  void showPhantom(int32_t blockId, int32_t level) const;

  engine::Ref<MatchStage> stage_;
  std::vector<int32_t> levels_;  // as they are shown, by block
  std::map<int32_t, int32_t> shownAnger_;
  std::map<int32_t, engine::Ref<PhantomTombstone>> tombstones_;
};
