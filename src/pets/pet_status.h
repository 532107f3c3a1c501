// Health, agility and intelligence of a pet, each against the most that its disposition allows.
#pragma once

#include "items/icons/item_parts.h"
#include "pets/pet_panel.h"
#include "widgets/progress_bar.h"

class UIPetStatus : public GUIPetChildPanel {
 public:
  void Initialize() override;
  void Release() override {}
  void UpdateContent() override;

 private:
  struct UIStatusItem {
    UIStatusItem(engine::Component* panel, const std::string& root)
        : gauge{panel, root + "/gauge_bar"},
          title{panel, root + "/propensity"},
          value{panel, root + "/gauge_bar/status_value"} {}
    void SetStatusValue(int32_t points, int32_t max) const;
    Bound<widget::ProgressBar> gauge;
    Bound<widget::Label> title, value;
  };
  std::array<UIStatusItem, 3> items_{UIStatusItem{this, "stamina"}, {this, "talent"}, {this, "iq"}};
};

class UIPetStatusAdditional : public UIPetStatus {};
