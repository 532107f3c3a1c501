// The list from which a raid's team or its lent items are chosen.
#pragma once

#include "items/icons/item_parts.h"
#include "ui/parts/sliding_panel.h"
#include "ui/rows.h"

class Goods;
class SkillCard;

struct RaidItem {
  int32_t itemType = 0;  // a Define::ITEM_TYPE
  int64_t seq = 0;
  int64_t lender = 0;    // the account; 0: the player owns it
  bool isTaken = false;  // a lent item that is used up, or that the team can't wear

  std::shared_ptr<Goods> goods() const;  // null for an item that is gone
  std::shared_ptr<SkillCard> card() const;
  bool isBanned() const;
};

class GuildRaidEquipItem : public ListRow<RaidItem> {
 public:
  void Show(const RaidItem& item) override;
  void select(bool on, std::function<void()> equip);

 private:
  items::Part icon_{this, "PI"}, goSelect_{this, "select"}, goEquipBtn_{this, "select/btn_equip"},
      goInfoBtn_{this, "select/btn_info"}, bgBlack_{this, "BgBlack"},
      goSupportRegstUser_{this, "support_username"};
  Bound<widget::Label> labelName_{this, "info_name/Label"}, lender_{this, "support_username/Label"};
};

class RaidItemList : public SlidingPanel {
 public:
  std::function<void(const RaidItem&)> equip;
  std::function<void()> closeTapped;  // or a place beside it

  void show(std::string_view side, std::string_view titleKey, std::vector<RaidItem> items, bool isModal);
  void hide() override;

 private:
  Rows<GuildRaidEquipItem> rows_{this, "ScrollView", "Prefab/TESTMODE_ITEM_LIST"};
  items::Part close_{this, "btn_close"}, outside_{this, "outside"};
  Bound<widget::Label> title_{this, "lb_title"};
  std::pair<int64_t, int64_t> selected_;  // the item and who lends it: two mates' items may have one number
};
