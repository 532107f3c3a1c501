// What the arena is about, and what its season pays.
#include "app/interleague_manager.h"
#include "items/icons/alltype_icon.h"
#include "items/player_display.h"
#include "text/string_manager.h"
#include "ui/guide_popup.h"
#include "ui/kit.h"
#include "widgets/grid.h"

namespace {

struct POPUP_match_up_arena_popup_ranking_guide : POPUP_GuideBase {};
const Popup<POPUP_match_up_arena_popup_ranking_guide> guide{"POPUP_match_up_arena_popup_ranking_guide"};

// Nothing opens it: the season's end shows the result of the national war.
struct POPUP_match_up_arena_popup_rank_result : POPUP_GuideBase {};
const Popup<POPUP_match_up_arena_popup_rank_result> result{"POPUP_match_up_arena_popup_rank_result"};

struct RewardStep {
  std::vector<war_reward> rewards;  // for the same rank, or the same number of wins
  bool isHighest = false;
};

class ITEM_match_up_arena_popup_ranking_reward_list : public ListRow<RewardStep> {
 public:
  void Show(const RewardStep& step) override;

 private:
  Bound<widget::Label> lblWincount_{this, "reward/lb_multiplier"};
  items::Part goRank_{this, "reward/rank"};
  Bound<widget::Grid> grRewards_{this, "reward/reward"};
  BoundList<engine::Object> goRewards_{this, "reward/reward/reward{0..4}"},
      icons_{this, "reward/reward/reward{0..4}/PI_ITEM"};
  BoundList<widget::Label> lblRewardsCount_{this, "reward/reward/reward{0..4}/lb_count"};
};
using Row = ITEM_match_up_arena_popup_ranking_reward_list;
const TemplateClass<Row> row{"ITEM_match_up_arena_popup_ranking_reward_list",
                             "MATCH_UP_ARENA_POPUP_RANKING_REWARD_LIST"};

void Row::Show(const RewardStep& step) {
  const war_reward& first = step.rewards.front();
  const bool isRank = first.reward_type == war_reward_type::mua_rank_reward;
  lblWincount_->object().setActive(!isRank), goRank_->setActive(isRank);
  if (isRank)
    util::SetRank(*goRank_, first.value);
  else
    lblWincount_->setText(text::of(step.isHighest ? "war_win_count_over" : "s_ranking_win", first.value));
  for (size_t i = 0; i < goRewards_.size(); ++i) {
    const bool isThere = i < step.rewards.size() && step.rewards[i].item_type != 0;
    goRewards_[i]->setActive(isThere);
    if (!isThere) continue;
    const war_reward& reward = step.rewards[i];
    ITEM_alltype_icon::at(*icons_[i])
        .Initialize({.itemType = reward.item_type,
                     .itemInfoID = reward.item_id,
                     .grade = static_cast<int32_t>(reward.item_value)});
    lblRewardsCount_[i]->setText(strings().GetCountStringFromItemType(reward.item_type, reward.item_value));
  }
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
  btnTabs_.opened = [this](TabType tab) { show(tab); };
  btnTabs_.open(TabType::Rank);
}

void POPUP_match_up_arena_popup_ranking_reward::show(TabType tab) {
  const int32_t type =
      tab == TabType::Rank ? war_reward_type::mua_rank_reward : war_reward_type::mua_win_count_reward;
  std::vector<RewardStep> steps;  // in the order of the season's list
  for (const war_reward& reward : InterleagueManager::instance()._warRewardsInfo) {
    if (reward.reward_type != type) continue;
    auto step =
        std::ranges::find(steps, reward.value, [](const RewardStep& one) { return one.rewards[0].value; });
    if (step == steps.end()) step = steps.insert(steps.end(), {.rewards = {}, .isHighest = steps.empty()});
    step->rewards.push_back(reward);
  }
  gridReuse_.set(std::move(steps));
}

}  // namespace
