// A row of a list of materials: how many the player has of one kind, and for how long.
#pragma once

#include "data/records/user_items.h"
#include "ui/rows.h"

class ITEM_Craft : public ListRow<USER_ITEM_OTHER> {
 public:
  void Show(const USER_ITEM_OTHER& material) override;

 private:
  Bound<widget::Label> lblName_{this, "Title/label"}, lblRemainTime_{this, "date"},
      lblCount_{this, "count/label"};
  Bound<widget::Texture> texIco_{this, "ico"};
};
