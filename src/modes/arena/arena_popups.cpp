// What the arena is about, and what its season pays.
#include "items/icons/reward_slots.h"
#include "items/player_display.h"
#include "modes/war/war_rewards.h"
#include "ui/guide_popup.h"
#include "ui/kit.h"
#include "widgets/grid.h"

namespace {

// It adds nothing to its base; the type is there so that the popup can be registered under a name
// of its own.
struct POPUP_match_up_arena_popup_ranking_guide : POPUP_GuideBase {};
const Popup<POPUP_match_up_arena_popup_ranking_guide> guide{"POPUP_match_up_arena_popup_ranking_guide"};

// Nothing opens it: the season's end shows the result of the national war.
struct POPUP_match_up_arena_popup_rank_result : POPUP_GuideBase {};
const Popup<POPUP_match_up_arena_popup_rank_result> result{"POPUP_match_up_arena_popup_rank_result"};

// One row of the list: everything that is paid for one rank or for one number of wins.
struct RewardStep {
  bool isRank = false;
  int32_t value = 0;  // the rank, or the number of wins
  // Set for the first step of either tab, but Row::Show reads it only for wins, where it picks the
  // text for that many wins or more.
  bool isHighest = false;
  std::vector<REWARD_ITEM_INFO> rewards = {};
};

class ITEM_match_up_arena_popup_ranking_reward_list : public ListRow<RewardStep> {
 public:
  void Show(const RewardStep& step) override;

 private:
  Bound<widget::Label> lblWincount_{this, "reward/lb_multiplier"};
  items::Part goRank_{this, "reward/rank"};
  Bound<widget::Grid> grRewards_{this, "reward/reward"};
  items::RewardSlots goRewards_{this, "reward/reward/reward{0..4}", {.icon = "PI_ITEM", .label = "lb_count"}};
};
using Row = ITEM_match_up_arena_popup_ranking_reward_list;
const TemplateClass<Row> row{"ITEM_match_up_arena_popup_ranking_reward_list",
                             "MATCH_UP_ARENA_POPUP_RANKING_REWARD_LIST"};

// A rank and a number of wins share the row, so one of the two parts is switched off each time; a
// row that is used again would otherwise keep the other one.
void Row::Show(const RewardStep& step) {
  lblWincount_->object().setActive(!step.isRank);
  goRank_->setActive(step.isRank);
  if (step.isRank)
    util::SetRank(*goRank_, step.value);
  else
    lblWincount_->setText(text::of(step.isHighest ? "war_win_count_over" : "s_ranking_win", step.value));
  goRewards_.show(step.rewards);
  // Done last, since the number of rewards can differ from step to step.
  grRewards_->reposition();
}

class POPUP_match_up_arena_popup_ranking_reward : public POPUP_Base {
 public:
  void OnInitialized() override;

 private:
  enum class TabType { Rank, WinCount };
  void show(TabType tab);

  Tabs<TabType> btnTabs_{this, {{TabType::Rank, "tab/tab_rank"}, {TabType::WinCount, "tab/tab_wincount"}}};
  Rows<Row> gridReuse_{this, "scroll/Scroll View",
                       "Prefab/GUI/MatchUpArena/MATCH_UP_ARENA_POPUP_RANKING_REWARD_LIST"};
};
const Popup<POPUP_match_up_arena_popup_ranking_reward> rewards{"POPUP_match_up_arena_popup_ranking_reward"};

void POPUP_match_up_arena_popup_ranking_reward::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack();
  // The handler is set before the first tab is opened, because it is what fills the list.
  btnTabs_.opened = [this](TabType tab) { show(tab); };
  btnTabs_.open(TabType::Rank);
}

// Rewards with the same value are gathered into one step, even if they don't follow each other.
// The values 20, 20 and 10 give two steps: 20 with two rewards, marked as the highest, and 10 with
// one.
void POPUP_match_up_arena_popup_ranking_reward::show(TabType tab) {
  const bool isRank = tab == TabType::Rank;
  const int32_t type = isRank ? war_reward_type::mua_rank_reward : war_reward_type::mua_win_count_reward;
  std::vector<RewardStep> steps;  // in the order of the season's list, which begins with the most wins
  for (const war_reward& reward : war::season()._warRewardsInfo) {
    if (reward.reward_type != type) continue;
    auto step = std::ranges::find(steps, reward.value, &RewardStep::value);
    // step is at the end here, so the insert appends. Its result has to be kept, as growing the
    // vector invalidates the old iterator. steps.empty() is read before the insert, so it is true
    // for the first step only.
    if (step == steps.end())
      step = steps.insert(step, {.isRank = isRank, .value = reward.value, .isHighest = steps.empty()});
    step->rewards.push_back(war::ToRewardItemInfo(reward));
  }
  gridReuse_.set(std::move(steps));
}

}  // namespace
