// The tournaments explained: the calendar, the groups, what a number of wins brings, the rules.
#include "app/tournament_state.h"
#include "core/time_manager.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "text/map_picture.h"
#include "tournament/shared/tournament_kind.h"
#include "tournament/shared/tournament_texts.h"
#include "tournament/shared/win_rewards.h"

namespace {

// --- the calendar

struct RoundTimes {
  std::string round;
  int64_t begin = 0, end = 0;
};

struct tournament_popup_calendar_round_list : ListRow<RoundTimes> {
  Bound<widget::Label> round{this, "Label"}, begin{this, "start_time"}, end{this, "end_time"};

  void Show(const RoundTimes& times) override {
    round->setText(times.round);
    begin->setText(matchTimeText(times.begin));
    end->setText(matchTimeText(times.end));
  }
};
const TemplateClass<tournament_popup_calendar_round_list> roundRow{"tournament_popup_calendar_round_list",
                                                                   "TOURNAMENT_POPUP_CALENDAR_ROUND_LIST"};

class POPUP_tournament_popup_calendar : public PopupWith<TournamentKind> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack();
    for (const auto& mode : modeInfos_) mode->setActive(false);
    if (arg() == TournamentKind::league) {
      if (league().info && league().timeInfo) ShowLeague();
    } else if (cup().info) {
      ShowCup();
    }
  }

 private:
  void ShowCup() {
    const P_GC_TOURNAMENT_INFO& info = *cup().info;
    leagueMode_->setActive(false);
    lbTitle_->setText(text::of(info.sDescription.str()));
    lblCount_->setText(text::of("Tournament_37", info.maxPlayerCount));
    const auto day = [](int64_t time) {
      const CalendarTime at = TimeManager::ToLocalTime(time);
      return text::of("Tournament_38", at.month, at.day);
    };
    lbTerm_->setText(day(info.timestampForRegistrationBegin) + " ~ " + day(info.timestampForShowResultEnd));
    ShowMap(info.mapID);
    std::vector<RoundTimes> rounds;
    for (int32_t stage = 0; stage < info.maxStageCount; ++stage)
      rounds.push_back(
          {stage == 0 ? text::of("Tournament_22") : text::of("s_Tournament_Round", cupRound(stage + 1)),
           info.timestampForStageBegin[stage], info.timestampForStageEnd[stage]});
    grid_.set(std::move(rounds));
    ShowJoining(cup().stageTimes());
  }

  void ShowLeague() {
    recruit_->setActive(false);
    time_->setActive(false);
    leagueMode_->setActive(true);
    if (const auto* texts = leagueTexts()) lbTitle_->setText(text::of(texts->tournamentDesc.str()));
    if (league().limitMode >= 0 && league().limitMode < std::ssize(modeInfos_))
      modeInfos_[league().limitMode]->setActive(true);
    ShowMap(league().info->mapID);
    std::vector<RoundTimes> rounds;
    for (int32_t stage = 0; stage < league().GetMaxStage(); ++stage)
      rounds.push_back({stage == 0 ? text::of("Tournament_22")
                                   : text::of("league_tournament_round_format_6", playersInStage(stage + 1)),
                        league().timeInfo->stageStartTime[stage], league().timeInfo->stageEndTime[stage]});
    grid_.set(std::move(rounds));
    ShowJoining(league().stageTimes());
  }

  void ShowJoining(const std::optional<StageTimes>& stage) {
    if (stage) joining_->setText(joiningText("cup_joining", stage->joinsEnd - stage->begin));
  }

  void ShowMap(int32_t mapID) {
    const MAP_BASE_INFO* map = tables().GetMapBaseInfo(mapID);
    if (!map) return;
    lbMapName_->setText(text::of(map->name.str()));
    texMap_->setPath(mapPicture(*map));
  }

  Bound<widget::Label> lbTitle_{this, "title/Label"}, lblCount_{this, "bottom/recuit/label_num"};
  Bound<widget::Label> lbTerm_{this, "bottom/time/label_num"}, lbMapName_{this, "bottom/map/label_name"};
  Bound<widget::Label> joining_{this, "joining"};
  Bound<widget::Texture> texMap_{this, "bottom/map/img_map"};
  Bound<engine::Object> recruit_{this, "bottom/recuit"}, time_{this, "bottom/time"},
      leagueMode_{this, "bottom/mode"};
  BoundList<engine::Object> modeInfos_{this, "bottom/mode/mode_{0..4}"};
  Rows<tournament_popup_calendar_round_list> grid_{
      this, "ScrollView", "Prefab/GUI/Tournament/TOURNAMENT_POPUP_CALENDAR_ROUND_LIST"};
};
const Popup<POPUP_tournament_popup_calendar> calendar{"POPUP_tournament_popup_calendar"};

// --- the groups of the present stage; a tap leads to that group

class POPUP_tournament_popup_match_table : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack();
    const int32_t count = cup().info && cup().matchTableInfo ? cup().matchTableInfo->groupCount : 0;
    std::vector<int32_t> groups(std::clamp(count, 0, Define::MAX_TOURNAMENT_GROUPS));
    std::iota(groups.begin(), groups.end(), 1);
    groups_.tapped = [this](int32_t group) {
      if (cup().info)
        NetworkProcess::Send_CG_TOURNAMENT_MATCHTABLE_IN_GROUP(
            std::min(cup().stage(), cup().info->maxStageCount), group);
      Close();  // the reply draws the bracket's screen
    };
    groups_.set(std::move(groups));
  }

 private:
  struct GroupButton : ListRow<int32_t> {
    Bound<widget::Label> name{this, "Label"};
    void Show(const int32_t& group) override { name->setText(text::of("Tournament_56", group)); }
  };
  Rows<GroupButton> groups_{this, "ScrollView", "btn_group"};
};
const Popup<POPUP_tournament_popup_match_table> matchTable{"POPUP_tournament_popup_match_table"};

// --- the rewards

class POPUP_tournament_popup_reward : public WinRewardsPopup {
  int32_t mostWins() const override { return cup().info ? cup().info->maxStageCount : -1; }
  std::string title(int32_t wins) const override {
    if (wins == 0) return text::of("Tournament_74");
    return wins == mostWins() ? text::of("Tournament_90") : text::of("Tournament_75", wins);
  }
  std::vector<REWARD_ITEM_INFO> rewards(int32_t wins) const override {
    const auto& all = cup().rewardList[wins];
    return {all.begin(), all.end()};
  }
};
const Popup<POPUP_tournament_popup_reward> rewards{"POPUP_tournament_popup_reward"};

// --- the rules

class POPUP_tournament_popup_rule : public PopupWith<TournamentKind> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack();
    const auto& theFinal = finals()._info;
    if (arg() == TournamentKind::cup && cup().info)
      lbDescription_->setText(text::of(cup().info->sRule.str()));
    if (arg() == TournamentKind::league && leagueTexts()) {
      lbDescription_->setAlignment(widget::Alignment::left);
      lbDescription_->setText(text::of(leagueTexts()->tournamentRule.str()));
    }
    if (arg() == TournamentKind::final && theFinal) lbDescription_->setText(text::of(theFinal->sRule.str()));
  }

 private:
  Bound<widget::Label> lbDescription_{this, "description/label"};
};
const Popup<POPUP_tournament_popup_rule> rule{"POPUP_tournament_popup_rule"};

}  // namespace
