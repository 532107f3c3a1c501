// The rows of the ladders' lists: a player, and what a range of ranks is paid.
#pragma once

#include "data/records/rows_lobby_event.h"
#include "data/records/rows_mode.h"
#include "items/icons/user_widgets.h"
#include "society/rankings/prize_row.h"
#include "ui/rows.h"

struct RankingEntry {
  enum class Type { LADDER, ASSET, DAMAGE, HARDCORE };

  UserInfo user;
  Type type = Type::LADDER;
  std::optional<int32_t> previousRank = {};  // of the best damage, in the round before
};

// A player's picture, name, guild and whether it is the player at this device.
class RankedPlayer {
 public:
  explicit RankedPlayer(engine::Component* row, std::string_view me = "my_ranking",
                        bool meMayBeMissing = false)
      : picture_{row, "PI_IMG"},
        name_{row, "lb_name"},
        guild_{row, "lb_guild"},
        me_{row, me, meMayBeMissing} {}
  void show(const UserInfo& user);

 private:
  items::Part picture_;
  Bound<widget::Label> name_, guild_;
  items::Part me_;
  std::optional<engine::Vec3> nameAt_;  // as the template has it
};

class ITEM_lobby_popup_ranking_list : public ListRow<RankingEntry> {
 public:
  void Show(const RankingEntry& entry) override;

 private:
  void SetGradeInfo(const RankingEntry& entry);
  void showDamageChange(const RankingEntry& entry);

  RankedPlayer player_{this, "my_ranking", mayBeMissing};
  items::Part goIcoLp_{this, "ico_lp"}, goIcoHardcoreLp_{this, "ico_hardlp"}, goIcoVey_{this, "ico_vey"},
      goNoScore_{this, "lb_noscore"}, goGradeLadder_{this, "grade/grade_best"},
      goGradeAsset_{this, "grade/grade_vey"}, goGradeHardcore_{this, "grade/grade_hardcore"},
      goGradeDamage_{this, "grade/grade_bestblow"};
  Bound<widget::Label> lblPoint_{this, "lb_score"}, assetFirst_{this, "grade/grade_vey/RankFirst"},
      assetRank_{this, "grade/grade_vey/Rank"}, damageFirst_{this, "grade/grade_bestblow/RankFirst"},
      lblDamageRank_{this, "grade/grade_bestblow/Rank"},
      lblDamageChange_{this, "grade/grade_bestblow/ranking_state/Label_ranknum"},
      lblDamageState_{this, "grade/grade_bestblow/ranking_state/Label_state"};
  Bound<widget::Texture> assetIcon_{this, "grade/grade_vey/ico_rank"},
      damageIcon_{this, "grade/grade_bestblow/ico_rank"};
  Bound<widget::Sprite> damageArrow_{this, "grade/grade_bestblow/ranking_state/Sprite_arrow"};
};

struct RewardBracket {
  std::string text;
  std::array<REWARD_ITEM_INFO, 5> rewards;
  bool isMyInfo = false;
};

class ITEM_lobby_popup_ranking_reward_list : public ListRow<RewardBracket> {
 public:
  void Show(const RewardBracket& bracket) override;

 private:
  Bound<widget::Label> lblLadderRank_{this, "genius/lb_rank"};
  items::Part goMy_{this, "genius/now"};
  PrizeRow rewards_{this, "genius/reward/reward{0..4}", "PI_ITEM", "lb_count", "genius/reward"};
};

// --- the team tag match

class ITEM_team_tag_popup_ranking_list : public ListRow<UserInfo> {
 public:
  void Show(const UserInfo& user) override;

 private:
  RankedPlayer player_{this, "my_ranking", mayBeMissing};
  Bound<widget::Label> lblPoint_{this, "lb_score"};
  items::Part goGradeLadder_{this, "grade/grade_best"};
};

struct TeamTagBracket {
  std::optional<TEAM_TAG_REWARD_INFO> info;  // none: the player has no reward
  bool isMy = false;
};

class ITEM_team_tag_popup_ranking_reward_list : public ListRow<TeamTagBracket> {
 public:
  void Show(const TeamTagBracket& bracket) override;

 private:
  Bound<widget::Label> lblPoint_{this, "object/point"};
  items::Part goMy_{this, "sprite_bg_mine"};
  PrizeRow rewards_{this, "object/reward/reward_0{0..4}", "item", "lb_num", "object/reward"};
};

std::string gradeText(int32_t grade, int32_t subGrade);  // "Gold 3"; 0: a grade without steps
std::string rankRangeText(int64_t min, int64_t max);     // "4 - 10", or the one rank
std::string leastDamageText(int64_t score);              // what a bracket of the best damage begins at
RewardBracket bracketOf(const HARDCORE_REWARD_DATA& row, bool isMyInfo);
