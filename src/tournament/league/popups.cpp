// The league tournament explained: its guide, and what each stage brings.
#include "app/tournament_state.h"
#include "data/tables/data_manager.h"
#include "engine/clip.h"
#include "items/icons/reward_slots.h"
#include "tournament/league/league_requests.h"
#include "tournament/shared/lobby_ways.h"
#include "ui/guide_popup.h"
#include "ui/kit.h"
#include "widgets/grid.h"

namespace {

// --- the guide: a tap leads to the next page, the last one to the tournament

class POPUP_league_tournament_popup_guide : public PopupWith<LeagueTournamentGuideArg> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack([this] { Close(); });
    Set_CbClickBackBoard([this] { OnButton_btn_Next(); });  // a wide screen goes beyond the touch area
    const bool isLimitMode = arg().isLimitMode;
    clickCount_ = 0;
    items::onTap(*goTouchArea_, *this, [this] { OnButton_btn_Next(); });
    for (size_t i = 0; i < pages_.size(); ++i)
      pages_[i]->setText(
          text::of((isLimitMode ? "limit_tour_guide_" : "tournament_guide_") + std::to_string(i + 1)));
    arg().wasSeen().set(1);
  }

 private:
  void OnButton_btn_Next() {
    if (++clickCount_ >= pages_.size()) {
      Close();
      return enterLeagueTournament();  // as the lobby's button does once the guide was seen
    }
    if (const auto clips = object().get<engine::ClipPlayer>()) {
      clips->stop();
      clips->queue("league_tournament_guide_text_" + std::to_string(clickCount_));
    }
  }

  Bound<engine::Object> goTouchArea_{this, "TouchArea"};
  BoundList<widget::Label> pages_{this, "text/text/label_{1..2}"};
  size_t clickCount_ = 0;
};
const Popup<POPUP_league_tournament_popup_guide> guide{"POPUP_league_tournament_popup_guide"};

// --- the rewards

class POPUP_league_tournament_popup_reward : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack();
    for (size_t stage = 0; stage < stages_.size(); ++stage) SetData(stage);
    uiGrid_->reposition();
  }

 private:
  struct Stage {
    Stage(engine::Component* owner, const std::string& place)
        : root{owner, place},
          name{owner, place + "/lb_rank"},
          grid{owner, place + "/reward"},
          rewards{owner, place + "/reward/reward{0..4}", {.icon = "PI_ITEM", .label = "lb_count"}} {}
    Bound<engine::Object> root;
    Bound<widget::Label> name;
    Bound<widget::Grid> grid;
    items::RewardSlots rewards;
  };

  // For the player's own rank, or for the first one while a bracket is shown that the player isn't in.
  static const LEAGUE_TOURNAMENT_REWARD_INFO* rowOf(int32_t stage) {
    constexpr int64_t nobody = -1;
    const bool isElsewhere = showsOthersBracket();
    const auto& own = league()._tournamentPlayInfo;
    const int64_t rank = isElsewhere ? 1 : own->rank, people = isElsewhere ? nobody : own->peopleCount;
    return tables().GetLeagueTournamentRewardInfo(stage, rank, people, isTopRank(rank), league().limitMode);
  }

  void SetData(size_t stage) {
    const Stage& list = stages_[stage];
    const auto* row = rowOf(static_cast<int32_t>(stage));
    list.root->setActive(row != nullptr);
    if (!row) return;
    list.name->setText(text::of("league_tour_reward_" + std::to_string(stage + 1)));
    list.rewards.show(row->rewardItemInfoList);
    list.grid->reposition();
  }

  Bound<widget::Grid> uiGrid_{this, "Grid"};
  std::array<Stage, 5> stages_{Stage(this, "Grid/List0"), Stage(this, "Grid/List1"),
                               Stage(this, "Grid/List2"), Stage(this, "Grid/List3"),
                               Stage(this, "Grid/List4")};
};
const Popup<POPUP_league_tournament_popup_reward> rewards{"POPUP_league_tournament_popup_reward"};

// --- the groups. Nothing opens it: the bracket's arrows lead from one group to the next.

struct POPUP_league_tournament_popup_match_table : POPUP_GuideBase {};
const Popup<POPUP_league_tournament_popup_match_table> matchTable{
    "POPUP_league_tournament_popup_match_table"};

}  // namespace
