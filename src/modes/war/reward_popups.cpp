// What the season pays, what the player has got of it, and the war's guides.
#include "app/game_global.h"
#include "items/player_display.h"
#include "modes/war/prizes.h"
#include "modes/war/war_rewards.h"
#include "ui/guide_popup.h"
#include "ui/kit.h"
#include "widgets/grid.h"

namespace {

using Label = Bound<widget::Label>;
using items::Part;
using war::Prizes, war::RewardKind;

// --- the season's rewards

struct Row {
  RewardKind kind;
  war::RewardTier tier;
};

class ITEM_national_war_popup_ranking_reward_list : public ListRow<Row> {
 public:
  void Show(const Row& row) override {
    lblRankOrWinCount_->setText(text::of(titleKey(row), row.tier.value));
    goNow_->setActive(row.tier.isMine);
    goWinReward_.show(row.tier.forWinners);
    goLoseReward_.show(row.tier.forLosers);
  }

 private:
  static const char* titleKey(const Row& row) {
    if (row.kind == RewardKind::rank) return "s2687";
    if (war::isBattle()) return row.tier.value < 1 ? "war_fb_reward_list_0" : "war_fb_reward_list";
    return row.tier.isTop ? "war_win_count_over" : "Tournament_39";
  }

  Label lblRankOrWinCount_{this, "reward/lb_rank"};
  Prizes goWinReward_{this, "reward/reward_win"}, goLoseReward_{this, "reward/reward_lose"};
  Part goNow_{this, "reward/now"};
};
const TemplateClass<ITEM_national_war_popup_ranking_reward_list> rewardRow{
    "ITEM_national_war_popup_ranking_reward_list", "NATIONAL_WAR_POPUP_RANKING_REWARD_LIST"};

class POPUP_national_war_popup_ranking_reward : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack();
    tabs_.button(RewardKind::wins)
        .SetLabel(text::of(war::isBattle() ? "war_fb_reward_tap" : "war_win_reward_tap"));
    tabs_.opened = [this](RewardKind kind) { SetTab(kind); };
    tabs_.open(RewardKind::wins);
  }

 private:
  void SetTab(RewardKind kind) {
    mlRankOrWinCount_->setText(text::of(kind == RewardKind::rank ? "war_rank_tap_name"
                                        : war::isBattle()        ? "war_fb_reward_list_title"
                                                                 : "war_win_tap_name"));
    std::vector<Row> rows;
    for (war::RewardTier& tier : war::rewardTiers(kind)) rows.push_back({kind, std::move(tier)});
    gridReuse_.set(std::move(rows));
  }

  Tabs<RewardKind> tabs_{this,
                         {{RewardKind::wins, "tab/tab_multiplier"}, {RewardKind::rank, "tab/tab_rank"}}};
  Label mlRankOrWinCount_{this, "scroll/category/label"};
  Rows<ITEM_national_war_popup_ranking_reward_list> gridReuse_{
      this, "scroll/Scroll View", "Prefab/GUI/NationalWar/NATIONAL_WAR_POPUP_RANKING_REWARD_LIST"};
};
const Popup<POPUP_national_war_popup_ranking_reward> rewards{"POPUP_national_war_popup_ranking_reward"};

// --- the player's own, after the season

// The best three see what their rank has brought beside what their wins have.
class POPUP_national_war_popup_rank_result : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { OnButton_btn_close(); });
    const war_user_record& own = war::season()._warMyRanking;
    const bool isBest = util::hasMedal(own.ranking);
    const bool isArena = war::season().isArena();
    title_->setText(text::of(war::isBattle() ? "war_fb_reward_popup_name"
                             : isArena       ? "matchup_arena_lobby_button_1"
                                             : "war_win_guide_name_3"));
    winsTitle_->setText(text::of(war::isBattle() ? "war_fb_reward_tap" : "war_win_reward_tap"));
    ranked_->setActive(isBest);
    if (isBest) {
      util::SetRank(*rank_, own.ranking, false);
      goMyRankingReward_.show(war::rewardsForRank(own.ranking));
    }
    wins_->setText(war::scoreText(own.win));
    const auto forWins = war::rewardsForWins(own.win);
    goMyWinCountReward_.show(forWins);
    const bool hasReward = !forWins.empty() || !war::rewardsForRank(own.ranking).empty();
    mail_->setText(text::of(hasReward ? "ranking_in_mail" : "war_no_reward"));
    sides_->reposition();
  }

 private:
  void OnButton_btn_close() {
    warResultShown.set(true);
    Cancel();
    if (global().isIn(SCENE::SCENE_NATIONAL_WAR)) global().ChangeScene(SCENE::SCENE_NATIONAL_WAR);
  }

  Label title_{this, "Anchor/title/label"}, winsTitle_{this, "rewards/reward_myteam/lb_myteam_best"},
      wins_{this, "rewards/reward_myteam/lb_wins"}, mail_{this, "mail"};
  Bound<widget::Grid> sides_{this, "rewards"};
  Part ranked_{this, "rewards/reward_mybest"}, rank_{this, "rewards/reward_mybest/grade_mybest"};
  Prizes goMyRankingReward_{this, "rewards/reward_mybest/items"},
      goMyWinCountReward_{this, "rewards/reward_myteam/items"};
};
const Popup<POPUP_national_war_popup_rank_result> result{"POPUP_national_war_popup_rank_result"};

// --- the guides

struct POPUP_national_war_popup_ranking_guide : POPUP_GuideBase {};
struct POPUP_national_war_popup_ranking_guide_team : POPUP_GuideBase {};
struct POPUP_national_war_popup_restrict_guide : POPUP_GuideBase {};
const Popup<POPUP_national_war_popup_ranking_guide> guide{"POPUP_national_war_popup_ranking_guide"};
const Popup<POPUP_national_war_popup_ranking_guide_team> teamGuide{
    "POPUP_national_war_popup_ranking_guide_team"};
const Popup<POPUP_national_war_popup_restrict_guide> restrictGuide{"POPUP_national_war_popup_restrict_guide"};

}  // namespace
