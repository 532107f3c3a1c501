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
  ITEM_UserPic& picture() const;

  items::Part _itemUserPic{this, "PI_IMG"}, _goGradeLadder{this, "grade/grade_best"},
      _goMe{this, "my_ranking"};
  Bound<widget::Label> _lblGuildName{this, "lb_guild"}, _lblNick{this, "lb_name"},
      _lblPoint{this, "lb_score"};
};
