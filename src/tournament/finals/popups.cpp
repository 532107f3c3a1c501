// The final tournament explained: its three games, and what a number of wins brings.
#include "app/schedules.h"
#include "app/tournament_state.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "text/map_picture.h"
#include "tournament/shared/tournament_texts.h"
#include "tournament/shared/win_rewards.h"

namespace {

// Fills two popups from the stored tournament info: a calendar with start, end and map of each
// game, and the rewards by number of wins. The calendar writes its labels once when it opens,
// while the reward popup only answers the questions of WinRewardsPopup. The info is optional, so
// both read it through this function and test for it before relying on it.
const std::optional<P_GC_FINAL_TOURNAMENT_INFO>& info() { return finals()._info; }

class POPUP_final_tournament_popup_calendar : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack();
    const auto& times = schedules()._scheduleFinalTournamentTimeInfo;
    // InitBack has already run at this point, so the popup has its back handling even when there
    // is nothing to fill in.
    if (!info() || !times) return;
    lbTitle_->setText(text::of(info()->sDescription.str()));
    joining_->setText(joiningText("cup_joining", times->timeForWaiting.front()));
    // Game 0 goes to Round1, game 2 to Round3. The widgets and both lists of stage times are read
    // with the same index, so they need an entry for every map.
    for (size_t game = 0; game < info()->mapID.size(); ++game) {
      lbStartDate_[game]->setText(matchTimeText(times->timestampForStageBegin[game]));
      lbEndDate_[game]->setText(matchTimeText(times->timestampForStageEnd[game]));
      const MAP_BASE_INFO* map = tables().GetMapBaseInfo(info()->mapID[game]);
      // A map missing from the tables costs only its picture and name; the dates are already
      // written and the later games still follow.
      if (!map) continue;
      txMap_[game]->setPath(mapPicture(*map));
      lbMapName_[game]->setText(text::of(map->name.str()));
    }
  }

 private:
  Bound<widget::Label> lbTitle_{this, "title/Label"}, joining_{this, "joining"};
  BoundList<widget::Label> lbStartDate_{this, "Round{1..3}/lb_start"}, lbEndDate_{this, "Round{1..3}/lb_end"},
      lbMapName_{this, "Round{1..3}/map/Label_map"};
  BoundList<widget::Texture> txMap_{this, "Round{1..3}/map/img_map"};
};
const Popup<POPUP_final_tournament_popup_calendar> calendar{"POPUP_final_tournament_popup_calendar"};

class POPUP_final_tournament_popup_reward : public WinRewardsPopup {
  int32_t mostWins() const override {
    // Held to the last reward row: a stageCount of 3 with four rows gives 3, with three rows it
    // gives 2. Without the info the answer is -1, below even zero wins.
    return info() ? std::clamp<int32_t>(info()->stageCount, 0, std::ssize(info()->rewardInfo) - 1) : -1;
  }
  std::string title(int32_t wins) const override {
    return text::of("final_tour_reward_" + std::to_string(wins));
  }
  std::vector<REWARD_ITEM_INFO> rewards(int32_t wins) const override {
    // Row 0 belongs to zero wins, so wins is the index itself. The info must be present and wins
    // must lie between 0 and mostWins().
    return items::rewardsOf(info()->rewardInfo[wins]);
  }
};
const Popup<POPUP_final_tournament_popup_reward> rewards{"POPUP_final_tournament_popup_reward"};

}  // namespace
