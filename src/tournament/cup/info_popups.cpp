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
      rounds.push_back({stage == 0 ? text::of("Tournament_22")
                                   : text::of("s_Tournament_Round", info.maxStageCount - stage),
                        info.timestampForStageBegin[stage], info.timestampForStageEnd[stage]});
    grid_.set(std::move(rounds));
  }

  void ShowLeague() {
    recruit_->setActive(false), time_->setActive(false), leagueMode_->setActive(true);
    if (const auto* texts = leagueTexts()) lbTitle_->setText(text::of(texts->tournamentDesc.str()));
    if (league().limitMode >= 0 && league().limitMode < std::ssize(modeInfos_))
      modeInfos_[league().limitMode]->setActive(true);
    ShowMap(league().info->mapID);
    std::vector<RoundTimes> rounds;
    for (int32_t stage = 0; stage < league().GetMaxStage(); ++stage)
      rounds.push_back({stage == 0 ? text::of("Tournament_22")
                                   : text::of("league_tournament_round_format_6", 1 << (stage + 1)),
                        league().timeInfo->stageStartTime[stage], league().timeInfo->stageEndTime[stage]});
    grid_.set(std::move(rounds));
  }

  void ShowMap(int32_t mapID) {
    const MAP_BASE_INFO* map = DataManager::get().GetMapBaseInfo(mapID);
    if (!map) return;
    lbMapName_->setText(text::of(map->name.str()));
    texMap_->setPath("Sprite/setting_map/" + map->spritePath.str());
  }

  Bound<widget::Label> lbTitle_{this, "title/Label"}, lblCount_{this, "bottom/recuit/label_num"};
  Bound<widget::Label> lbTerm_{this, "bottom/time/label_num"}, lbMapName_{this, "bottom/map/label_name"};
  Bound<widget::Texture> texMap_{this, "bottom/map/img_map"};
  Bound<engine::Object> recruit_{this, "bottom/recuit"}, time_{this, "bottom/time"},
      leagueMode_{this, "bottom/mode"};
  BoundList<engine::Object> modeInfos_{this, "bottom/mode/mode_{0..4}"};
  Rows<tournament_popup_calendar_round_list> grid_{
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
    grid_.tapped = [this](const int32_t& group) {
      if (!cup().info) return;
      NetworkProcess::Send_CG_TOURNAMENT_MATCHTABLE_IN_GROUP(
          std::min(cup().stage(), cup().info->maxStageCount), group);
      Close();
    };
    grid_.set(std::move(groups));
  }

 private:
  Rows<GroupButton> grid_{this, "ScrollView", "btn_group"};
};
const Popup<POPUP_tournament_popup_match_table> matchTable{"POPUP_tournament_popup_match_table"};

// --- the rewards

class POPUP_tournament_popup_reward : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack();
    items::onTap(*goButtonLeft_, *this, [this] { SetData(currentWinCount_ - 1); });
    items::onTap(*goButtonRight_, *this, [this] { SetData(currentWinCount_ + 1); });
    if (cup().info) SetData(cup().info->maxStageCount);
  }

 private:
  void SetData(int32_t winCount) {
    if (!cup().info) return;
    const int32_t all = cup().info->maxStageCount;
    currentWinCount_ = std::clamp(winCount, 0, all);
    lblWinCount_->setText(currentWinCount_ == 0     ? text::of("Tournament_74")
                          : currentWinCount_ == all ? text::of("Tournament_90")
                                                    : text::of("Tournament_75", currentWinCount_));
    const StringManager& texts = StringManager::Instance();
    const auto& rewards = cup().rewardList[currentWinCount_];
    for (size_t i = 0; i < rewards.size(); ++i) {
      const REWARD_ITEM_INFO& reward = rewards[i];
      gameObject_[i]->setActive(reward.reward_ItemType > 0);
      if (reward.reward_ItemType <= 0) continue;
      lblName_[i]->setText(texts.GetItemTypeString(reward.reward_ItemType, reward.reward_iteminfoID));
      lblCount_[i]->setText(
          texts.GetCountStringFromItemType(reward.reward_ItemType, reward.reward_iteminfo_value));
      ITEM_alltype_icon::at(*icon_[i]).Initialize(reward);
    }
    goButtonLeft_->setActive(currentWinCount_ > 0), goButtonRight_->setActive(currentWinCount_ < all);
  }

  Bound<engine::Object> goButtonLeft_{this, "btn_left"}, goButtonRight_{this, "btn_right"};
  Bound<widget::Label> lblWinCount_{this, "win/Label"};
  BoundList<engine::Object> gameObject_{this, "Grid/item{1..5}"}, icon_{this, "Grid/item{1..5}/PI_ALLTYPE"};
  BoundList<widget::Label> lblName_{this, "Grid/item{1..5}/club_reward"},
      lblCount_{this, "Grid/item{1..5}/Label"};
  int32_t currentWinCount_ = 0;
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
      lbDescription_->setText(text::of(cup().info->sRule.str()));
    if (arg() == TournamentKind::league && leagueTexts())
      lbDescription_->setText(text::of(leagueTexts()->tournamentRule.str()));
    if (arg() == TournamentKind::final && theFinal) lbDescription_->setText(text::of(theFinal->sRule.str()));
  }

 private:
  Bound<widget::Label> lbDescription_{this, "description/label"};
};
const Popup<POPUP_tournament_popup_rule> rule{"POPUP_tournament_popup_rule"};

}  // namespace
