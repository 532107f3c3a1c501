// One side's fire in the middle of the board: the food over it, the gauge of its heat, and a balloon with the
// numbers, which a tap opens.
#pragma once

#include "engine/object.h"
#include "maps/camp/camp_model.h"

class MatchStage;

class CampTeamInfo : public engine::Component {
 public:
  void Init(MatchStage& stage, CampModel::Side side);  // shows the pot as it is
  void update() override;

 private:
  using Place = engine::Ref<engine::Object>;
  struct Gauge {
    Place root;
    float halfWidth = 0;
    float placeOf(int32_t temperature) const;
  };

  const CampModel& model() const;
  const CampModel::COOK_INFO& pot() const { return model().pots[side_]; }
  std::vector<int32_t> thresholds() const;
  void setPicture(std::string_view part, const std::string& picture) const;
  void showChange(const PotChanges& change);
  void SetCook();
  void SetFood() const;
  void SetCookTurnCount() const;
  engine::Pending SetTemperature(float seconds);
  engine::Routine moveArrows(float seconds);
  engine::Routine SetFirePower();
  engine::Routine SetCookStatus(int32_t status);
  void VisibleDetailSlider(bool flag);

  engine::Ref<MatchStage> stage_;
  CampModel::Side side_ = CampModel::own;
  Place food_, fire_, balloon_;
  std::array<Gauge, 2> gauges_;  // on the board, and in the balloon
  bool visible_detail_info_ = false;
};
