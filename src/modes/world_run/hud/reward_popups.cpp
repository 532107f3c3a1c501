// What the world run's season pays, and what it has just paid the player.
#include "data/tables/data_manager.h"
#include "items/player_display.h"
#include "modes/world_run/hud/reward_cells.h"
#include "modes/world_run/shared/world_run_manager.h"
#include "ui/kit.h"
#include "ui/parts/label_layout.h"
#include "widgets/grid.h"

namespace {

using items::Part;
using Label = Bound<widget::Label>;

// --- all rewards

struct Band {
  std::string title;
  int32_t medal = 0;  // in place of the title; 0: none
  bool isMine = false;
  // A view into the table's row, not a copy: the band must not outlive the tables.
  std::span<const REWARD_ITEM_INFO> rewards;
};

// Needs the rows in ascending order of rankMax, since a row names just its last rank and its first
// follows from the row before. With a row ending at 3 followed by one ending at 10, the second
// becomes "4 - 10".
std::vector<Band> rankBands() {
  std::vector<Band> bands;
  const int32_t rank = worldRun().userWorldRunRankInfo.MyRank();
  // Stays null without a rank, and then no row below is marked. The mark compares addresses, so
  // the search has to return a row of this same table.
  const RANK_REWARD_RUN_INFO* own = rank > 0 ? tables().FindRankRewardRunInfo(rank) : nullptr;
  int32_t before = 0;
  for (const RANK_REWARD_RUN_INFO& row : tables().RankRewardRunInfos) {
    const int32_t last = row.rankMax;
    // From 1 to 2 the difference is 1, so the band holds rank 2 alone and gets a single number as
    // its title.
    const bool isOne = last - before <= 1;
    const int32_t first = isOne ? last : before + 1;
    // A medal goes to a band of one rank only; a range keeps its title even if it ends on a rank
    // that has a medal.
    bands.push_back(
        {isOne ? text::of("r_RankStringIndex3", last) : text::of("r_RankStringIndex", first, last),
         isOne && util::hasMedal(last) ? last : 0, &row == own, row.rewardItemInfos});
    before = last;
  }
  return bands;
}

// Works like the rank bands, but the mark follows the floors cleared, not the one being played.
// The medal stays 0, so each row shows its title.
std::vector<Band> stageBands() {
  std::vector<Band> bands;
  const int32_t cleared = worldRun().userWorldRunInfo.GetClearStage();
  const STAGE_REWARD_RUN_INFO* own = tables().FindStageRewardRunInfo(cleared);
  for (const STAGE_REWARD_RUN_INFO& row : tables().StageRewardRunInfos)
    bands.push_back(
        {text::of("Worldrun_reward_floor_mark", row.stageMax), 0, &row == own, row.rewardItemInfos});
  return bands;
}

class run_popup_reward_info_list : public ListRow<Band> {
 public:
  // Sets each part on or off explicitly, so a row shown again for another band keeps no mark or
  // medal from before.
  void Show(const Band& band) override {
    my_->setActive(band.isMine);
    lb_title_->object().setActive(band.medal == 0);
    lb_title_->setText(band.title);
    rankTexture_->object().setActive(band.medal > 0);
    if (band.medal > 0) util::SetRankIco(rankTexture_, band.medal);
    run::showRewards(*rewardGrid_, band.rewards);
  }

 private:
  Label lb_title_{this, "reward/lb_title"};
  Bound<widget::Grid> rewardGrid_{this, "reward/rewardGrid"};
  Bound<widget::Texture> rankTexture_{this, "reward/rankTexture"};
  Part my_{this, "reward/my"};
};
const TemplateClass<run_popup_reward_info_list> infoRow{"run_popup_reward_info_list",
                                                        "RUN_POPUP_REWARD_INFO_LIST"};

class POPUP_run_popup_reward_info : public POPUP_Base {
  enum class EState { Rank, Stage };

 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack();
    // Must be assigned before the first tab is opened at the end of this method, because that call
    // is what fills the list.
    tabs_.opened = [this](EState state) {
      const bool isRank = state == EState::Rank;
      title_->setText(text::of(isRank ? "Worldrun_reward_rank_title_2" : "Worldrun_reward_floor_title_2"));
      rows_.set(isRank ? rankBands() : stageBands());
      // A player without a band of their own has no such row, and the list is left where it is.
      if (const auto mine = rows_.find([](const Band& band) { return band.isMine; })) rows_.scrollTo(*mine);
    };
    tabs_.open(EState::Rank);
  }

 private:
  Tabs<EState> tabs_{this, {{EState::Rank, "tab/tab_final"}, {EState::Stage, "tab/tab_stage"}}};
  Label title_{this, "tab_rank/label"};
  Rows<run_popup_reward_info_list> rows_{this, "Scroll View", "Prefab/Run/UI/RUN_POPUP_REWARD_INFO_LIST"};
};
const Popup<POPUP_run_popup_reward_info> info{"POPUP_run_popup_reward_info"};

// --- the player's own

class POPUP_run_popup_reward_result : public PopupWith<P_GC_WORLD_RUN_REWARD> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    // Going back takes the same way as the close button, so okAction is run in both cases.
    InitBack([this] { OnButton_btn_close(); });

    // The message holds the floor being played: 8 means 7 cleared. The lower bound keeps a stage
    // of 0 from becoming -1.
    const int32_t rank = arg().rank, cleared = std::max(arg().info.stage - 1, 0);
    // Null without a rank, and also for a rank that no row covers. In both cases the rank section
    // is hidden and showRank gets 0, which it writes as "-".
    const RANK_REWARD_RUN_INFO* forRank = rank > 0 ? tables().FindRankRewardRunInfo(rank) : nullptr;
    rank_reward_->setActive(forRank != nullptr);
    run::showRank(*ico_rank_, *lb_rank_, forRank ? rank : 0);
    if (forRank) run::showRewards(*rankRewardGrid_, forRank->rewardItemInfos);

    lb_stage_->setText(text::of("worldrun_floor_number", cleared));
    if (const STAGE_REWARD_RUN_INFO* forStage = tables().FindStageRewardRunInfo(cleared))
      run::showRewards(*stageRewardGrid_, forStage->rewardItemInfos);
    // The order matters: the table closes the gap of a hidden rank section once the grids are
    // filled, and the frame then measures the finished table.
    table_->reposition();
    if (const auto frame = bg_list_->get<GUIWidgetResizer>()) frame->Refresh();
  }

 private:
  void OnButton_btn_close() {
    // Runs while the popup still exists, as _PopupInfo belongs to it.
    if (_PopupInfo.okAction) _PopupInfo.okAction();
    PopupManager::ClosePopupExImmediately(&object());
  }

  Bound<widget::Grid> rankRewardGrid_{this, "Table/rank_reward/rankRewardGrid"},
      stageRewardGrid_{this, "Table/stage_reward/stageRewardGrid"};
  Label lb_stage_{this, "Table/stage_reward/lb_stage"}, lb_rank_{this, "grade/lb_rank"};
  Bound<widget::Texture> ico_rank_{this, "grade/ico_rank"};
  Part rank_reward_{this, "Table/rank_reward"}, bg_list_{this, "bg_list"};
  Bound<widget::Table> table_{this, "Table"};
};
const Popup<POPUP_run_popup_reward_result> result{"POPUP_run_popup_reward_result"};

}  // namespace
