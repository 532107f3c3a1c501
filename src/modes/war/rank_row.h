// A player in the war's ranking; the best three have a medal. Template "NationalWar/ITEM_NATIONAL_WAR_RANK".
#pragma once

#include "app/war_records.h"
#include "items/icons/user_widgets.h"
#include "ui/rows.h"

class ITEM_national_war_rank : public ListRow<war_user_detail> {
 public:
  void Show(const war_user_detail& userInfo) override;
  void Initialized();  // the player at this device, also when they have no place yet

 private:
  void show(int32_t ranking, int32_t win, const std::string& name, const std::string& guild);

  items::Part itemUserPic_{this, "PI_IMG"}, goGradeLadder_{this, "grade/grade_best"},
      goMe_{this, "my_ranking"};
  Bound<widget::Label> lblGuildName_{this, "lb_guild"}, lblNick_{this, "lb_name"},
      lblPoint_{this, "lb_score"};
};
