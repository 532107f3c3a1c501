// The rows of the test mode's lists: an item to equip, and a ranker whose loadout can be taken over.
#pragma once

#include "data/records/web_ranking.h"
#include "items/icons/item_parts.h"
#include "lobby/test_mode/test_loadout.h"
#include "ui/rows.h"

struct TestItem {
  TEST_MODE_SETTING_STATE kind;
  int32_t id;
};

class TestModeItem : public ListRow<TestItem> {
 public:
  void Show(const TestItem& item) override;
  void SelectedItem(bool isSelect, std::function<void()> equip);

 private:
  void OnButton_View_Info() const;

  items::Part icon_{this, "PI"}, goSelect_{this, "select"}, goEquipBtn_{this, "select/btn_equip"},
      goInfoBtn_{this, "select/btn_info"};
  Bound<widget::Label> labelName_{this, "info_name/Label"};
};

struct TestRanker {
  UserInfo user;
  int32_t rank = -1;
};

class ITEM_ladder_ranker_list : public ListRow<TestRanker> {
 public:
  void Show(const TestRanker& ranker) override;
  void Select(bool isSelect) { goSelect_->setActive(isSelect); }

 private:
  items::Part itemUserPic_{this, "PI_IMG"}, goGradeLadder_{this, "grade/grade_best"},
      goSelect_{this, "select"};
  Bound<widget::Label> lblGuildName_{this, "lb_guild"}, lblNick_{this, "lb_name"};
};
