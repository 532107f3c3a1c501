// Spreads a pet's points over its three values, and sends it to its training.
#pragma once

#include "items/icons/item_parts.h"
#include "pets/pet_panel.h"

class UIPetTraining_Status : public GUIPetChildPanel {
 public:
  void Initialize() override;
  void Release() override { OnHide(); }
  void UpdateContent() override;
  void OnHide() override;

 private:
  struct StatusItem {
    StatusItem(engine::Component* panel, const std::string& root)
        : label{panel, root + "/label_bg/count"},
          plus{panel, root + "/btn_plus"},
          minus{panel, root + "/btn_minus"},
          max{panel, root + "/btn_max"} {}
    void UpdateText() const;
    Bound<widget::Label> label;
    items::Part plus, minus, max;
    int32_t base = 0, increase = 0;
  };

  void UpdateStatus(StatusItem& item, int32_t value, bool isWarning);
  void showTotals();
  int32_t UsedStatusPoint() const;
  int32_t GetRemainerStatusPoint() const;
  void OnStartTraining(bool isImmediate);

  // Health, agility and intelligence. The template calls health "stamina"; a pet's own stamina isn't trained.
  std::array<StatusItem, 3> statusCounts_{StatusItem{this, "stamina"}, {this, "talent"}, {this, "iq"}};
  Bound<widget::Label> trainingTime_{this, "bottom_info/time/remain_time"},
      petStatusPoint_{this, "bottom_info/Hold_stat_point/status_point"},
      availableStatusPoint_{this, "bottom_info/use_stat_point/status_point"},
      priceLabel_{this, "bottom_btn/btn_immediate_completion/lblPrice"};
  Bound<widget::Texture> priceIcon_{this, "bottom_btn/btn_immediate_completion/ico_flour"};
  items::Part atOnce_{this, "bottom_btn/btn_immediate_completion"}, start_{this, "bottom_btn/btn_stat_learn"},
      lockImmediateObj_{this, "bottom_btn/btn_immediate_completion/box_disable"},
      lockStatusObj_{this, "bottom_btn/btn_stat_learn/box_disable"};
};
