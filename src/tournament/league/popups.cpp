// The league tournament explained: its guide, what each stage brings, and the groups of a stage.
#include <numeric>

#include "app/tournament_state.h"
#include "core/stored_setting_keys.h"
#include "data/tables/data_manager.h"
#include "engine/clip.h"
#include "items/icons/alltype_icon.h"
#include "text/string_manager.h"
#include "tournament/shared/lobby_ways.h"
#include "ui/kit.h"
#include "widgets/grid.h"

namespace {

const LEAGUE_TOURNAMENT_INFO& league() { return tournaments()._leagueTournamentInfo; }

// --- the guide: a tap leads to the next page, the last one to the tournament

class POPUP_league_tournament_popup_guide : public PopupWith<LeagueTournamentGuideArg> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    const bool isLimitMode = arg().isLimitMode;
    clickCount_ = 0;
    items::onTap(*goTouchArea_, *this, [this] { OnButton_btn_Next(); });
    for (size_t i = 0; i < pages_.size(); ++i)
      pages_[i]->setText(
          text::of((isLimitMode ? "limit_tour_guide_" : "tournament_guide_") + std::to_string(i + 1)));
    Saved<int32_t>{isLimitMode ? StoredSettingKeys::LIMIT_TOURNAMENT_GUIDE_POPUP
                               : StoredSettingKeys::LEAGUE_TOURNAMENT_GUIDE_POPUP}
        .set(1);
  }

 private:
  void OnButton_btn_Next() {
    if (++clickCount_ >= pages_.size()) {
      Close();
      return enterLeagueTournament();  // as the lobby's button; the guide doesn't come again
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
        : _goRoot{owner, place},
          _lblName{owner, place + "/lb_rank"},
          _uiGrid{owner, place + "/reward"},
          rewards{owner, place + "/reward/reward{0..4}"},
          _allTypeIcon{owner, place + "/reward/reward{0..4}/PI_ITEM"},
          _lblCount{owner, place + "/reward/reward{0..4}/lb_count"} {}
    Bound<engine::Object> _goRoot;
    Bound<widget::Label> _lblName;
    Bound<widget::Grid> _uiGrid;
    BoundList<engine::Object> rewards, _allTypeIcon;
    BoundList<widget::Label> _lblCount;
  };

  // The player's own, or the best ones of a bracket that the player isn't in.
  static const LEAGUE_TOURNAMENT_REWARD_INFO* rowOf(int32_t stage) {
    constexpr int64_t nobody = -1;
    const auto& own = league()._tournamentPlayInfo;
    const auto& shown = league().matchTableInGroup;
    const bool isElsewhere = !own || !own->isApplyed ||
                             (shown && shown->tournamentGroupNumber == 0 && own->tournamentGroupNumber != 0);
    const int64_t rank = isElsewhere ? 1 : own->rank, people = isElsewhere ? nobody : own->peopleCount;
    return DataManager::get().GetLeagueTournamentRewardInfo(
        stage, rank, people, rank >= 1 && rank <= Define::RANK_TOP_COUNT, league().limitMode);
  }

  void SetData(size_t stage) {
    const Stage& list = stages_[stage];
    const auto* row = rowOf(static_cast<int32_t>(stage));
    list._goRoot->setActive(row != nullptr);
    if (!row) return;
    list._lblName->setText(text::of("league_tour_reward_" + std::to_string(stage + 1)));
    for (size_t i = 0; i < row->rewardItemInfoList.size(); ++i) {
      const REWARD_ITEM_INFO& reward = row->rewardItemInfoList[i];
      list.rewards[i]->setActive(reward.reward_ItemType > 0);
      if (reward.reward_ItemType <= 0) continue;
      ITEM_alltype_icon::at(*list._allTypeIcon[i]).Initialize(reward);
      list._lblCount[i]->setText(StringManager::Instance().GetCountStringFromItemType(
          reward.reward_ItemType, reward.reward_iteminfo_value));
    }
    list._uiGrid->reposition();
  }

  Bound<widget::Grid> uiGrid_{this, "Grid"};
  std::array<Stage, 5> stages_{Stage(this, "Grid/List0"), Stage(this, "Grid/List1"),
                               Stage(this, "Grid/List2"), Stage(this, "Grid/List3"),
                               Stage(this, "Grid/List4")};
};
const Popup<POPUP_league_tournament_popup_reward> rewards{"POPUP_league_tournament_popup_reward"};

// --- the groups of the bracket that is shown

struct LeagueGroupButton : ListRow<int32_t> {
  Bound<widget::Label> name{this, "Label"};
  void Show(const int32_t& group) override { name->setText(text::of("Tournament_56", group)); }
};

class POPUP_league_tournament_popup_match_table : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack();
    std::vector<int32_t> groups;
    if (league().matchTableInfo && league().matchTableInGroup)
      groups.resize(std::clamp(league().matchTableInfo->groupCount, 0, Define::MAX_TOURNAMENT_GROUPS));
    std::iota(groups.begin(), groups.end(), 1);
    grid_.tapped = [this](const int32_t& group) {
      if (const auto& shown = league().matchTableInGroup)
        NetworkProcess::Send_CG_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP(league().stage(), group,
                                                                      shown->tournamentGroupNumber);
      Close();
    };
    grid_.set(std::move(groups));
  }

 private:
  Rows<LeagueGroupButton> grid_{this, "ScrollView", "btn_group"};
};
const Popup<POPUP_league_tournament_popup_match_table> matchTable{
    "POPUP_league_tournament_popup_match_table"};

}  // namespace
