// The popup that lists the groups of a bracket's present stage. A tap leads to that group.
#pragma once

#include "data/records/define.h"
#include "ui/kit.h"

class GroupListPopup : public POPUP_Base {
 public:
  void OnInitialized() override;

 protected:
  // --- what differs from tournament to tournament
  virtual int32_t groupCount() const = 0;
  virtual void askGroup(int32_t group) = 0;  // its table draws the bracket's screen

 private:
  struct GroupButton : ListRow<int32_t> {
    Bound<widget::Label> name{this, "Label"};
    void Show(const int32_t& group) override { name->setText(text::of("Tournament_56", group)); }
  };
  Rows<GroupButton> groups_{this, "ScrollView", "btn_group"};
};
