// The tournaments explained: the calendar, the groups, what a number of wins brings, the rules.
#include "app/tournament_state.h"
#include "core/dates.h"
#include "core/time_manager.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "items/icons/alltype_icon.h"
#include "text/string_manager.h"
#include "tournament/shared/tournament_kind.h"
#include "ui/kit.h"

namespace {

const TOURNAMENT_INFO& cup() { return tournaments().tournamentInfo; }
const LEAGUE_TOURNAMENT_INFO& league() { return tournaments()._leagueTournamentInfo; }

const LEAGUE_TOURNAMENT_COMMON_INFO* leagueTexts() {
  return DataManager::get()._leagueTournamentCommonMap.find(league().limitMode);
}

// --- the calendar

struct RoundTimes {
  std::string round;
  int64_t begin = 0, end = 0;
};

struct tournament_popup_calendar_round_list : ListRow<RoundTimes> {
  Bound<widget::Label> _lbRound{this, "Label"}, _lbStartDate{this, "start_time"},
      _lbEndDate{this, "end_time"};

  void Show(const RoundTimes& times) override {
    _lbRound->setText(times.round);
    _lbStartDate->setText(written(times.begin)), _lbEndDate->setText(written(times.end));
  }
  static std::string written(int64_t time) {
    return data::dateText(time + TimeManager::GetLocalDateDiffMinutesUTC() * TimeManager::MIN_SEC)
        .substr(0, 16);
  }
};
const TemplateClass<tournament_popup_calendar_round_list> roundRow{"tournament_popup_calendar_round_list",
                                                                   "TOURNAMENT_POPUP_CALENDAR_ROUND_LIST"};

class POPUP_tournament_popup_calendar : public PopupWith<TournamentKind> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack();
    for (const auto& mode : _modeInfos) mode->setActive(false);
    if (arg() == TournamentKind::league) {
      if (league().info && league().timeInfo) ShowLeague();
    } else if (cup().info) {
      ShowCup();
    }
  }

 private:
  void ShowCup() {
    const P_GC_TOURNAMENT_INFO& info = *cup().info;
    _leagueMode->setActive(false);
    _lbTitle->setText(text::of(info.sDescription.str()));
    _lblCount->setText(text::of("Tournament_37", info.maxPlayerCount));
    const auto day = [](int64_t time) {
      const CalendarTime at = TimeManager::ToLocalTime(time);
      return text::of("Tournament_38", at.month, at.day);
    };
    _lbTerm->setText(day(info.timestampForRegistrationBegin) + " ~ " + day(info.timestampForShowResultEnd));
    ShowMap(info.mapID);
    std::vector<RoundTimes> rounds;
    for (int32_t stage = 0; stage < info.maxStageCount; ++stage)
      rounds.push_back({stage == 0 ? text::of("Tournament_22")
                                   : text::of("s_Tournament_Round", info.maxStageCount - stage),
                        info.timestampForStageBegin[stage], info.timestampForStageEnd[stage]});
    _grid.set(std::move(rounds));
  }

  void ShowLeague() {
    _recruit->setActive(false), _time->setActive(false), _leagueMode->setActive(true);
    if (const auto* texts = leagueTexts()) _lbTitle->setText(text::of(texts->tournamentDesc.str()));
    if (league().limitMode >= 0 && league().limitMode < std::ssize(_modeInfos))
      _modeInfos[league().limitMode]->setActive(true);
    ShowMap(league().info->mapID);
    std::vector<RoundTimes> rounds;
    for (int32_t stage = 0; stage < league().GetMaxStage(); ++stage)
      rounds.push_back({stage == 0 ? text::of("Tournament_22")
                                   : text::of("league_tournament_round_format_6", 1 << (stage + 1)),
                        league().timeInfo->stageStartTime[stage], league().timeInfo->stageEndTime[stage]});
    _grid.set(std::move(rounds));
  }

  void ShowMap(int32_t mapID) {
    const MAP_BASE_INFO* map = DataManager::get().GetMapBaseInfo(mapID);
    if (!map) return;
    _lbMapName->setText(text::of(map->name.str()));
    _texMap->setPath("Sprite/setting_map/" + map->spritePath.str());
  }

  Bound<widget::Label> _lbTitle{this, "title/Label"}, _lblCount{this, "bottom/recuit/label_num"};
  Bound<widget::Label> _lbTerm{this, "bottom/time/label_num"}, _lbMapName{this, "bottom/map/label_name"};
  Bound<widget::Texture> _texMap{this, "bottom/map/img_map"};
  Bound<engine::Object> _recruit{this, "bottom/recuit"}, _time{this, "bottom/time"},
      _leagueMode{this, "bottom/mode"};
  BoundList<engine::Object> _modeInfos{this, "bottom/mode/mode_{0..4}"};
  Rows<tournament_popup_calendar_round_list> _grid{
      this, "ScrollView", "Prefab/GUI/Tournament/TOURNAMENT_POPUP_CALENDAR_ROUND_LIST"};
};
const Popup<POPUP_tournament_popup_calendar> calendar{"POPUP_tournament_popup_calendar"};

// --- the groups of the present stage

struct GroupButton : ListRow<int32_t> {
  Bound<widget::Label> name{this, "Label"};
  void Show(const int32_t& group) override { name->setText(text::of("Tournament_56", group)); }
};

class POPUP_tournament_popup_match_table : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack();
    if (!cup().matchTableInfo || !cup().info) return;
    std::vector<int32_t> groups(
        std::clamp(cup().matchTableInfo->groupCount, 0, Define::MAX_TOURNAMENT_GROUPS));
    std::iota(groups.begin(), groups.end(), 1);
    _grid.tapped = [this](const int32_t& group) {
      if (!cup().info) return;
      NetworkProcess::Send_CG_TOURNAMENT_MATCHTABLE_IN_GROUP(
          std::min(cup().stage(), cup().info->maxStageCount), group);
      Close();
    };
    _grid.set(std::move(groups));
  }

 private:
  Rows<GroupButton> _grid{this, "ScrollView", "btn_group"};
};
const Popup<POPUP_tournament_popup_match_table> matchTable{"POPUP_tournament_popup_match_table"};

// --- the rewards

class POPUP_tournament_popup_reward : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack();
    items::onTap(*_goButtonLeft, *this, [this] { SetData(_currentWinCount - 1); });
    items::onTap(*_goButtonRight, *this, [this] { SetData(_currentWinCount + 1); });
    if (cup().info) SetData(cup().info->maxStageCount);
  }

 private:
  void SetData(int32_t winCount) {
    if (!cup().info) return;
    const int32_t all = cup().info->maxStageCount;
    _currentWinCount = std::clamp(winCount, 0, all);
    _lblWinCount->setText(_currentWinCount == 0     ? text::of("Tournament_74")
                          : _currentWinCount == all ? text::of("Tournament_90")
                                                    : text::of("Tournament_75", _currentWinCount));
    const StringManager& texts = StringManager::Instance();
    const auto& rewards = cup().rewardList[_currentWinCount];
    for (size_t i = 0; i < rewards.size(); ++i) {
      const REWARD_ITEM_INFO& reward = rewards[i];
      _gameObject[i]->setActive(reward.reward_ItemType > 0);
      if (reward.reward_ItemType <= 0) continue;
      _lblName[i]->setText(texts.GetItemTypeString(reward.reward_ItemType, reward.reward_iteminfoID));
      _lblCount[i]->setText(
          texts.GetCountStringFromItemType(reward.reward_ItemType, reward.reward_iteminfo_value));
      ITEM_alltype_icon::at(*_icon[i]).Initialize(reward);
    }
    _goButtonLeft->setActive(_currentWinCount > 0), _goButtonRight->setActive(_currentWinCount < all);
  }

  Bound<engine::Object> _goButtonLeft{this, "btn_left"}, _goButtonRight{this, "btn_right"};
  Bound<widget::Label> _lblWinCount{this, "win/Label"};
  BoundList<engine::Object> _gameObject{this, "Grid/item{1..5}"}, _icon{this, "Grid/item{1..5}/PI_ALLTYPE"};
  BoundList<widget::Label> _lblName{this, "Grid/item{1..5}/club_reward"},
      _lblCount{this, "Grid/item{1..5}/Label"};
  int32_t _currentWinCount = 0;
};
const Popup<POPUP_tournament_popup_reward> rewards{"POPUP_tournament_popup_reward"};

// --- the rules

class POPUP_tournament_popup_rule : public PopupWith<TournamentKind> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack();
    const auto& theFinal = tournaments()._finalTournamentInfo._info;
    if (arg() == TournamentKind::cup && cup().info)
      _lbDescription->setText(text::of(cup().info->sRule.str()));
    if (arg() == TournamentKind::league && leagueTexts())
      _lbDescription->setText(text::of(leagueTexts()->tournamentRule.str()));
    if (arg() == TournamentKind::final && theFinal) _lbDescription->setText(text::of(theFinal->sRule.str()));
  }

 private:
  Bound<widget::Label> _lbDescription{this, "description/label"};
};
const Popup<POPUP_tournament_popup_rule> rule{"POPUP_tournament_popup_rule"};

}  // namespace
