// Health, agility and intelligence of a pet, each against the most that its disposition allows.
#pragma once

#include "items/icons/item_parts.h"
#include "pets/pet_panel.h"
#include "widgets/progress_bar.h"

class UIPetStatus : public GUIPetChildPanel {
 public:
  void Initialize(const Context& context) override;
  void Release() override {}
  void UpdateContent() override;

 private:
  struct UIStatusItem {
    UIStatusItem(engine::Component* panel, const std::string& root)
        : _progressBar{panel, root + "/gauge_bar"},
          _title{panel, root + "/propensity"},
          _statusValue{panel, root + "/gauge_bar/status_value"} {}
    void SetStatusValue(int32_t value, int32_t max) const;
    Bound<widget::ProgressBar> _progressBar;
    Bound<widget::Label> _title, _statusValue;
  };
  std::array<UIStatusItem, 3> items_{UIStatusItem{this, "stamina"}, {this, "talent"}, {this, "iq"}};
};
class UIPetStatusAdditional : public UIPetStatus {};
