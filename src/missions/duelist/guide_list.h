// The guide's missions, in a zigzag along a path, and the gauge below it that ends at the current one.
#pragma once

#include "ui/bound.h"
#include "ui/ui_grid_reuse.h"

class UIDuelistGuideMissionList : public UIGridReuse {
 public:
  engine::Vec2 Offset{150, 85};  // by which every second mission stands further right and lower

  void Initialize(ItemActive fill, bool isDelayInstantiate = false) override;
  float CellLength() const { return UIGridReuse::CellLength(); }

 protected:
  int EndLineIndex() const override;
  void CalcStartLineIndex() override;
  engine::Vec3 GetItemPos(int index) const override;
  float GetMoveAmount(int index, LINE_PIVOT pivot) const override;
};

class UIDuelistGuideProgressBar : public engine::Component {
 public:
  void Initialize(int max);
  void setVisible(bool on);
  engine::Vec3 ClearPosition() const { return clearPivot_->worldPosition(); }
  void UpdatePosition(engine::Vec3 worldPosition);

 private:
  Bound<engine::Object> thumb_{this, "gauge_icon"}, clear_{this, "gauge_bar/gauge_clear"},
      clearPivot_{this, "gauge_bar/gauge_clear/pivot"};
  Bound<widget::Widget> ground_{this, "gauge_bar/gauge_bg"}, fill_{this, "gauge_bar/gauge"};
};
