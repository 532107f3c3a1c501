// A fighter of the arena with their wins.
#pragma once

#include "items/icons/item_parts.h"

// Declared only, since references are enough here; the source file includes the records.
struct USER_INFO;
struct war_user_detail;

class ITEM_match_up_arena_rank : public engine::Component {
 public:
  void Initialize(const war_user_detail& userInfo, bool isMy);
  void Initialize(const USER_INFO& userInfo, int32_t winCount);  // the player, without a rank

 private:
  // The common form of both records, so that show needs to know neither of them. rank and pin are
  // -1 for a player who comes from the account.
  struct Fighter {
    int64_t rank, userSeq;
    int32_t mcc, pin, winCount;
    std::string name, guild;
  };
  void show(const Fighter& fighter, bool isMy);

  items::Part itemUserPic_{this, "rank/user_info/ITEM_USER_PIC"}, goNoneScore_{this, "rank/lb_noscore"},
      goGrade_{this, "rank/grade/grade_best"}, goMy_{this, "rank/my_ranking"};
  Bound<widget::Label> lblName_{this, "rank/user_info/lb_name"},
      lblGuildName_{this, "rank/user_info/lb_guild"}, goScore_{this, "rank/lb_score"};
};
