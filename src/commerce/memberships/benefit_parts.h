// What both windows about memberships have: a list of benefits, and a panel that explains one of them.
#pragma once

#include "data/records/rows_membership.h"
#include "items/icons/item_parts.h"
#include "ui/rows.h"

struct Benefit : MEMBERSHIP_BENEFITS {
  bool isNew = false;  // members of its class do not have it this month
};

class ITEM_common_popup_membership_benefit_list : public ListRow<Benefit> {
 public:
  void Show(const Benefit& benefit) override;

 private:
  Bound<widget::Texture> icon_{this, "icon"};
  Bound<widget::Label> label_{this, "Label"};
  items::Part new_{this, "New"};
};

class POPUP_common_popup_membership_benefit_detail : public engine::Component {
 public:
  void created() override;
  void Show(const Benefit& benefit);

 private:
  Bound<widget::Texture> icon_{this, "BENEFIT_INFO/icon"};
  Bound<widget::Label> title_{this, "BENEFIT_INFO/Label_Title"}, text_{this, "BENEFIT_INFO/Label"};
  items::Part dim_{this, "Dim"};
};

std::vector<Benefit> benefitsOf(int32_t groupId, int32_t classType);
