// The ranking popup's widgets. Its template has two bodies: one for the normal ladder with four rankings, and
// one for beginners and for players who are still being placed.
#pragma once

#include "society/rankings/grade_emblem.h"
#include "society/rankings/ranking_rows.h"
#include "ui/countdown.h"
#include "widgets/image.h"

using RankingRows = Rows<ITEM_lobby_popup_ranking_list>;

// A gauge of two colours, of which the page shows one.
struct RankingGauge {
  void show(float filled) const {
    sprite->object().setActive(true);
    sprite->setFillAmount(std::clamp(filled, 0.f, 1.f));
  }
  Bound<widget::Sprite> sprite;
};

struct NormalRankingViewComponents {
  using Part = items::Part;
  using Label = Bound<widget::Label>;
  engine::Component* const popup;

  Part Go{popup, "ranking_ui_new"};
  RankingRows list{popup, "ranking_ui_new/ranking/list/Scroll View", "Prefab/LOBBY_POPUP_RANKING_LIST"};
  Part GoNetworkError{popup, "ranking_ui_new/ranking/error_network"},
      NoneRanking{popup, "ranking_ui_new/ranking/lb_none_ranking"},
      NoneRankingGenius{popup, "ranking_ui_new/ranking/lb_none_ranking/label_genius"},
      NoneRankingChallenger{popup, "ranking_ui_new/ranking/lb_none_ranking/label_challenger"},
      NoneRankingMaster{popup, "ranking_ui_new/ranking/lb_none_ranking/label_master"};
  Label NoneRankingDamage{popup, "ranking_ui_new/ranking/lb_none_ranking/label_damage"};

  // --- the ladder and the best damage
  Part GoInfo{popup, "ranking_ui_new/info"}, GradeInfo{popup, "ranking_ui_new/info/grade_info"},
      IconLp{popup, "ranking_ui_new/info/grade_info/lp_info/rank_info/ico_lp"},
      IconDamage{popup, "ranking_ui_new/info/grade_info/lp_info/rank_info/ico_vey_bestblow"},
      GuideButton{popup, "ranking_ui_new/info/btn_guide"},
      GoGuideBalloon{popup, "ranking_ui_new/info/btn_guide/guide_info_balloon"},
      GoMyRankButton{popup, "ranking_ui_new/info/grade_info/group_myrank/btn_my_rank"},
      GoMyRankGroup{popup, "ranking_ui_new/info/grade_info/group_myrank"},
      GoBestDamageGroup{popup, "ranking_ui_new/info/grade_info/bestblow"},
      rewardView{popup, "ranking_ui_new/info/grade_info/reward_info/btn_reward_view"};
  Label guideText{popup, "ranking_ui_new/info/btn_guide/guide_info_balloon/Label_info_balloon"},
      LblLadderPoint{popup, "ranking_ui_new/info/grade_info/lp_info/rank_info/lb_score"},
      NextGradeGaugeLabel{popup, "ranking_ui_new/info/grade_info/lp_info/gauge/label_gauge"},
      NextGradeRewardLabel{popup, "ranking_ui_new/info/grade_info/reward_info/label_title"};
  RankingGauge NextGradeGaugeSprite{{popup, "ranking_ui_new/info/grade_info/lp_info/gauge/gauge_bar_color"}},
      NextBestDamageGaugeSprite{
          {popup, "ranking_ui_new/info/grade_info/lp_info/gauge/gauge_bar_color_bestblow"}};
  GradeEmblem LadderGrade{popup, "ranking_ui_new/info/grade_info/group_myrank/grade"};
  Label BestDamageRankLabel{popup, "ranking_ui_new/info/grade_info/bestblow/lb_rank"};
  Part BestDamageRankFirst{popup, "ranking_ui_new/info/grade_info/bestblow/ico_rank"};
  PrizeRow rewards{popup, "ranking_ui_new/info/grade_info/reward_info/reward/reward_0{1..5}", "item",
                   "lb_num", "ranking_ui_new/info/grade_info/reward_info/reward"};

  // --- the wealthiest
  Part GroupMyVey{popup, "ranking_ui_new/info/group_myVey"};
  Label LblMyVey{popup, "ranking_ui_new/info/group_myVey/MyVey/label_myVey"},
      LblMyRankPoint{popup, "ranking_ui_new/info/group_myVey/rankinfo/info_rank/label_mystate"};

  // --- the hardcore mode
  Part GoInfoHardcore{popup, "ranking_ui_new/info_hardcore"},
      HardcoreRank{popup, "ranking_ui_new/info_hardcore/rankinfo/ranking"},
      GoHardcoreBest{popup, "ranking_ui_new/info_hardcore/best_record"},
      GoHardcoreCurrent{popup, "ranking_ui_new/info_hardcore/current_record"},
      hardcoreRewards{popup, "ranking_ui_new/info_hardcore/btn_reward_view"};
  Label LblHardcorePoint{popup, "ranking_ui_new/info_hardcore/lp_info/rank_info/lb_score"},
      hardcoreWins{popup, "ranking_ui_new/info_hardcore/rankinfo/label_win"};
};

struct NewbieRankingViewComponents {
  using Part = items::Part;
  using Label = Bound<widget::Label>;
  engine::Component* const popup;

  Part Go{popup, "ranking_ui"}, GoTab{popup, "ranking_ui/tab"}, GoRank{popup, "ranking_ui/ranking"},
      GoNetworkError{popup, "ranking_ui/ranking/error_network"};
  RankingRows list{popup, "ranking_ui/ranking/list/Scroll View", "Prefab/LOBBY_POPUP_RANKING_LIST"};
  Part GoBatch{popup, "ranking_ui/guide"}, guide{popup, "ranking_ui/info/grade_info/btn_guide"},
      match{popup, "ranking_ui/info/grade_info/btn_match"},
      rewardView{popup, "ranking_ui/info/reward_info/btn_reward_view"};
  GradeEmblem LadderGrade{popup, "ranking_ui/info/grade_info/grade"};
  Label batchCount{popup, "ranking_ui/info/grade_info/grade/placement/count"},
      rank{popup, "ranking_ui/info/grade_info/rank/lb_rank"},
      LblLadderPoint{popup, "ranking_ui/info/grade_info/lp_info/lb_score"};
  Part GoRankPercent{popup, "ranking_ui/info/grade_info/rank/label_percent"};
  PrizeRow rewards{popup, "ranking_ui/info/reward_info/reward/reward_0{1..5}", "item", "lb_num",
                   "ranking_ui/info/reward_info/reward"};
};

// What an open page tells the popup around it.
struct RankingHead {
  std::string title, description;
  int64_t endTime = 0;  // 0: the ranking has no end
};
