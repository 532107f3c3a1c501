// What the ladders pay: by round and rank, by grade, as honours, for the best damage, and in the hardcore mode.
#include "app/content_records.h"
#include "app/event_states.h"
#include "app/game_global.h"
#include "app/schedules.h"
#include "core/time_manager.h"
#include "data/records/rank_rules.h"
#include "data/records/rows_mode.h"
#include "data/records/rows_rank.h"
#include "data/tables/data_manager.h"
#include "rules/ladder_grades.h"
#include "society/rankings/ranking_args.h"
#include "society/rankings/ranking_model.h"
#include "society/rankings/ranking_rows.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/popup_types.h"

namespace {

using items::Part;
using Label = Bound<widget::Label>;
using BracketRows = Rows<ITEM_lobby_popup_ranking_reward_list>;
constexpr const char* bracketRow = "Prefab/LOBBY_POPUP_RANKING_REWARD_LIST";

const USER_GAME_RECORD& record() { return global().gameRecordInfo; }

std::string dayAndTime(int64_t time) {
  const CalendarTime at = TimeManager::ToLocalTime(time);
  return text::format("{0:00}/{1:00} {2:00}:{3:00}:{4:00}", at.month, at.day, at.hour, at.minute, at.second);
}
// Nothing for a season that is not planned yet.
std::string GetTimeToString(int64_t start, int64_t end) {
  return start <= 0 || end <= 0 ? "" : text::of("EventChar_Time", dayAndTime(start), dayAndTime(end));
}
std::string timeOf(const Schedules::Round* round) {
  return round ? GetTimeToString(round->startTime, round->endTime) : "";
}

// --- the ladder

class POPUP_lobby_popup_ranking_reward : public PopupWith<LadderRewardArg> {
 public:
  void OnInitialized() override;

 private:
  enum TAB_TYPE { PART_1 = 1, PART_2, PART_3, PART_4, SEASON };

  void Refresh(int32_t part);
  std::string rewardTime(int32_t part) const;
  std::vector<RewardBracket> brackets(int32_t season, int32_t part);
  RewardBracket shareBracket(const LADDER_RANK_REWARD_INFO& row);
  RewardBracket gradeBracket(const LADDER_RANK_REWARD_INFO& row) const;

  Part goNewbieTab_{this, "tab/new"}, goNormalTab_{this, "tab/normal"}, view_{this, "btn_view"};
  Tabs<TAB_TYPE> tabNewbieLadder_{this,
                                  {{PART_1, "tab/new/tab_part1"},
                                   {PART_2, "tab/new/tab_part2"},
                                   {PART_3, "tab/new/tab_part3"},
                                   {PART_4, "tab/new/tab_season"}}};
  Tabs<TAB_TYPE> tabLadder_{this,
                            {{PART_1, "tab/normal/tab_part1"},
                             {PART_2, "tab/normal/tab_part2"},
                             {PART_3, "tab/normal/tab_part3"},
                             {PART_4, "tab/normal/tab_part4"},
                             {SEASON, "tab/normal/tab_season"}}};
  BracketRows rows_{this, "reward/Scroll View", bracketRow};
  Label lblRoundTime_{this, "part_info/timeinfo_part"}, lblRewardTime_{this, "part_info/timeinfo_reward"};

  std::span<const Schedules::Round> scheduleData_;
  bool isNewbie_ = false;
  bool isRanker_ = false;  // the player is paid by rank, not by share or grade
};
const Popup<POPUP_lobby_popup_ranking_reward> ladderRewards{"POPUP_lobby_popup_ranking_reward"};

void POPUP_lobby_popup_ranking_reward::OnInitialized() {
  PopupWith::OnInitialized();
  InitBack([this] { Close(); });
  items::onTap(*view_, *this, [this] { open({.popupType = PopupType::RANK_REWARD_HONOR}); });
  isNewbie_ = ladder::IsLadderNewbie();
  isRanker_ = (isNewbie_ || PopupRankingModel::IsNewNormal()) && arg()._myRank >= 1 &&
              arg()._myRank <= ladder::lastNumberedRank(record().ladderType);
  view_->setActive(!isNewbie_);
  goNewbieTab_->setActive(isNewbie_);
  goNormalTab_->setActive(!isNewbie_);

  scheduleData_ = schedules()._currentSchedule();
  const Schedules::Round* running = scheduleData_.empty() ? nullptr : schedules().GetCurrentScheduleInfo();
  const int32_t part = running ? 1 + int32_t(running - scheduleData_.data()) : 1;
  for (auto* tabs : {&tabNewbieLadder_, &tabLadder_}) tabs->opened = [this](TAB_TYPE tab) { Refresh(tab); };
  (isNewbie_ ? tabNewbieLadder_ : tabLadder_).open(static_cast<TAB_TYPE>(part));
}

void POPUP_lobby_popup_ranking_reward::Refresh(int32_t part) {
  const Schedules::Round* round = part <= std::ssize(scheduleData_) ? &scheduleData_[part - 1] : nullptr;
  lblRoundTime_->setText(timeOf(round));
  lblRewardTime_->setText(rewardTime(part));
  rows_.set(brackets(round ? round->season : record().ladderSeason, part));
  if (const auto mine = rows_.find([](const RewardBracket& bracket) { return bracket.isMyInfo; }))
    rows_.scrollTo(*mine);
}

// A round is paid in the next one, a season in the next season.
std::string POPUP_lobby_popup_ranking_reward::rewardTime(int32_t part) const {
  if (part < std::ssize(scheduleData_)) return timeOf(&scheduleData_[part]);
  return isNewbie_ ? text::of("newbi_rank_reward_date") : timeOf(&schedules()._nextGeniusSchedule.front());
}

std::vector<RewardBracket> POPUP_lobby_popup_ranking_reward::brackets(int32_t season, int32_t part) {
  std::vector<RewardBracket> all;
  for (const auto* row : tables().GetLadderRewardInfoList(season, part, true, isNewbie_))
    all.push_back({rankRangeText(row->rankMin, row->rankMax), row->rewardItemInfo,
                   isRanker_ && holdsRank(*row, arg()._myRank)});
  for (const auto* row : tables().GetLadderRewardInfoList(season, part, false, isNewbie_))
    all.push_back(isNewbie_ ? shareBracket(*row) : gradeBracket(*row));
  return all;
}

// The table has shares in hundredths of a percent.
RewardBracket POPUP_lobby_popup_ranking_reward::shareBracket(const LADDER_RANK_REWARD_INFO& row) {
  const int32_t rank = arg()._myRank, total = arg()._totalCount;
  const double share = total > 0 ? 10000.0 * rank / total : 0;
  const bool isMine = !isRanker_ && rank >= 1 && row.rankMin < share && share <= row.rankMax;
  return {text::of("rank_rate", text::format("{0:F2}", row.rankMax / 100.0)), row.rewardItemInfo, isMine};
}

RewardBracket POPUP_lobby_popup_ranking_reward::gradeBracket(const LADDER_RANK_REWARD_INFO& row) const {
  const int32_t grade = row.rankMin, subGrade = LADDER_RANK_REWARD_INFO_EXTENSION::GetSubGrade(row);
  const bool hasSteps = ladder::IsSubGradeActive(grade);
  const bool isMine = !isRanker_ && grade == record().ladder_grade &&
                      (!hasSteps || subGrade == ladder::CurrentLadderSubGrade());
  return {gradeText(grade, hasSteps ? subGrade : 0), row.rewardItemInfo, isMine};
}

// --- the honours of the best

class ITEM_lobby_popup_ranker_reward : public ListRow<RANKER_HONOR_REWARD> {
 public:
  void Show(const RANKER_HONOR_REWARD& reward) override {
    rank_->setText(reward.grade < 1 ? rankRangeText(reward.minRank, reward.maxRank)
                                    : strings().GetLadderGradeString(reward.grade));
    for (size_t i = 0; i < slots_.size(); ++i) {
      const RANKER_HONOR_REWARD_INFO& honour = reward.rankerRewardInfo[i];
      const bool isThere = !honour.rewardName.view().empty() && honour.rewardName.view() != "-1";
      slots_[i]->setActive(isThere);
      if (!isThere) continue;
      names_[i]->setText(text::of(honour.rewardName.view()));
      pictures_[i]->setPath(
          StringManager::GetFullTextureName(UITEXTURE_PATH_TYPE::SHOP, honour.rewardResource.view()));
    }
    grid_->reposition();
  }

 private:
  Label rank_{this, "lb_rank"};
  BoundList<engine::Object> slots_{this, "reward/reward{0..4}"};
  BoundList<widget::Label> names_{this, "reward/reward{0..4}/lb_name"};
  BoundList<widget::Texture> pictures_{this, "reward/reward{0..4}/img"};
  Bound<widget::Grid> grid_{this, "reward"};
};
const TemplateClass<ITEM_lobby_popup_ranker_reward> honour{"ITEM_lobby_popup_ranker_reward",
                                                           "ITEM_LOBBY_POPUP_RANKER_REWARD"};

class POPUP_lobby_popup_ranker_reward : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); });
    const auto& rows = tables()._rankerHonorRewardEffect;
    rows_.set({rows.begin(), rows.end()});
  }

 private:
  Rows<ITEM_lobby_popup_ranker_reward> rows_{this, "reward/Scroll View",
                                             "Prefab/ITEM_LOBBY_POPUP_RANKER_REWARD"};
};
const Popup<POPUP_lobby_popup_ranker_reward> honours{"POPUP_lobby_popup_ranker_reward"};

// --- the best damage

class POPUP_lobby_popup_ranking_damage_reward : public PopupWith<USER_DAMAGE_LADDER_INFO> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack([this] { Close(); });
    const auto timeOfSeason = [](Schedules::Season season) {
      return GetTimeToString(season.start, season.end);
    };
    seasonTimeLabel_->setText(timeOfSeason(schedules().GetCurrentSeasonBestDamageTime()));
    rewardTimeLabel_->setText(timeOfSeason(schedules().GetNextSeasonBestDamageTime()));
    rows_.set(brackets());
  }

 private:
  std::vector<RewardBracket> brackets() {
    const USER_DAMAGE_LADDER_INFO& own = arg();
    const bool isRanked = PopupRankingModel::isPaidByDamageRank(own.rank);
    const int32_t ownIndex =
        isRanked ? -1 : tables().GetDamageLadderSearchRangeIndex(own.season, own.maxDamage);
    std::vector<RewardBracket> all;
    for (const LADDER_RANK_SCORE_REWARD& row : tables().GetDamageLadderRewardInfo(own.season)) {
      const bool isForScore = row.minRank < 1 || row.maxRank < 1;
      const bool isMine = isRanked ? !isForScore && holdsRank(row, own.rank) : std::ssize(all) == ownIndex;
      all.push_back({isForScore ? leastDamageText(row.score) : rankRangeText(row.minRank, row.maxRank),
                     row.rewardItemInfo, isMine});
    }
    return all;
  }

  Label seasonTimeLabel_{this, "part_info/timeinfo_part"},
      rewardTimeLabel_{this, "part_info/timeinfo_reward"};
  BracketRows rows_{this, "reward/Scroll View", bracketRow};
};
const Popup<POPUP_lobby_popup_ranking_damage_reward> damageRewards{"POPUP_lobby_popup_ranking_damage_reward"};

// --- the hardcore mode

class POPUP_lobby_popup_ranking_hardcore_reward : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); });
    const int32_t season = ladder::GetHardcoreRewardSeason(hardcore().UserHardcoreInfo.hardcoreSeason - 1);
    std::vector<RewardBracket> all;
    for (const HARDCORE_REWARD_DATA& row : tables().HardcoreRewards.find(season))
      all.push_back(bracketOf(row, false));
    rows_.set(std::move(all));

    // The mode's season lasts as long as the ladder's, with all its rounds.
    constexpr int64_t week = 7 * TimeManager::DAY_SEC;
    const auto [start, end] = schedules().GetCurrentGeniusScheduleInfo()
                                  ? Schedules::GetSeasonBestDamageTime(schedules()._geniusSchedule)
                                  : Schedules::Season();
    seasonTimeLabel_->setText(GetTimeToString(start, end));
    rewardTimeLabel_->setText(GetTimeToString(end, end + week));
  }

 private:
  Label seasonTimeLabel_{this, "part_info/timeinfo_part"},
      rewardTimeLabel_{this, "part_info/timeinfo_reward"};
  BracketRows rows_{this, "reward/Scroll View", bracketRow};
};
const Popup<POPUP_lobby_popup_ranking_hardcore_reward> hardcoreRewards{
    "POPUP_lobby_popup_ranking_hardcore_reward"};

}  // namespace
