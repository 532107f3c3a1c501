// About the team tag match: its ranking, what the points of a season bring, the rules and the times.
#include "app/game_global.h"
#include "app/rank_requests.h"
#include "core/time_manager.h"
#include "data/tables/data_manager.h"
#include "items/icons/alltype_icon.h"
#include "items/owned/mailbox.h"
#include "lobby/gui_lobby.h"
#include "net/messages/team_tag.h"
#include "society/rankings/ranking_rows.h"
#include "society/rankings/reward_slots.h"
#include "text/string_manager.h"
#include "tournament/team_tag/team_tag_state.h"
#include "ui/kit.h"

namespace {

using Label = Bound<widget::Label>;

const TEAM_TAG_USER_INFO& own() { return GameGlobal::Instance()._teamTagUserInfo; }

std::string recordText() {
  return text::of("tag_record", own()._winCount + own()._loseCount, own()._winCount, own()._loseCount);
}

std::string winRateText() {
  const int32_t all = own()._winCount + own()._loseCount;
  const float rate = all == 0 ? 0 : static_cast<float>(own()._winCount) / static_cast<float>(all) * 100;
  return text::of("tag_win_rate", static_cast<int32_t>(std::nearbyint(rate)));  // halves to the even one
}

std::vector<TEAM_TAG_REWARD_INFO> rewardsFromTheTop() {
  std::vector<TEAM_TAG_REWARD_INFO> rows;
  for (const TEAM_TAG_REWARD_INFO& row : DataManager::get()._dicTeamTagRewardInfos) rows.push_back(row);
  std::ranges::sort(rows, std::greater(), &TEAM_TAG_REWARD_INFO::_point);
  return rows;
}

// --- the ranking

class POPUP_team_tag_popup_ranking : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); });
    items::onTap(*allRewards_, *this,
                 [this] { openChild({.popupType = PopupType::TEAM_TAG_RANKING_REWARD}); });
    _lblMyPoint->setText(std::to_string(own()._score));
    _lblRecord->setText(recordText()), _lblRecordRate->setText(winRateText());
    if (const auto rows = rewardsFromTheTop(); !rows.empty()) best_.show(rows.front()._rewardInfos);
    users_.set({});
    start(LoadRankData(), "LoadRankData");
  }

 private:
  engine::Routine LoadRankData() {
    constexpr int32_t season = 1;
    const auto reply = co_await WebNetworkMgr::SendGetTeamTagRankList({}, season, web::unlocked);
    if (!reply) co_return;
    std::vector<UserInfo> users = reply->rankInfo.lstUserInfo;
    std::erase_if(users, [](const UserInfo& user) { return user.rankpoint < 0; });
    std::ranges::stable_sort(users, {}, &UserInfo::rank);
    users_.set(std::move(users));
  }

  items::Part allRewards_{this, "info/reward_info/btn_reward_view"};
  Label _lblMyPoint{this, "info/grade_info/grade/placement/count"},
      _lblRecord{this, "info/grade_info/label_Record"},
      _lblRecordRate{this, "info/grade_info/label_RecordRate"};
  RewardSlots best_{this, "info/reward_info/reward/reward_0{1..5}", "item", "lb_num",
                    "info/reward_info/reward"};
  Rows<ITEM_team_tag_popup_ranking_list> users_{
      this, "ranking/list/Scroll View", "Prefab/TEAM_TAG_POPUP_RANKING_LIST", "ranking/error_network"};
};
const Popup<POPUP_team_tag_popup_ranking> ranking{"POPUP_team_tag_popup_ranking"};

// --- what the points bring

class POPUP_team_tag_popup_ranking_reward : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); });
    const std::vector<TEAM_TAG_REWARD_INFO> rows = rewardsFromTheTop();
    const auto reached =
        std::ranges::find_if(rows, [](const auto& row) { return row._point <= own()._score; });
    TeamTagBracket mine{.info = {}, .isMy = true};
    if (reached != rows.end()) mine.info = *reached;
    items::placed<ITEM_team_tag_popup_ranking_reward_list>(*_goMyReward,
                                                           "Prefab/TEAM_TAG_POPUP_RANKING_REWARD_LIST")
        .Show(mine);
    std::vector<TeamTagBracket> shown;
    for (const TEAM_TAG_REWARD_INFO& row : rows) shown.push_back({.info = row});
    rows_.set(std::move(shown));
  }

 private:
  items::Part _goMyReward{this, "myReward"};
  Rows<ITEM_team_tag_popup_ranking_reward_list> rows_{this, "reward/Scroll View",
                                                      "Prefab/TEAM_TAG_POPUP_RANKING_REWARD_LIST"};
};
const Popup<POPUP_team_tag_popup_ranking_reward> rankingReward{"POPUP_team_tag_popup_ranking_reward"};

// --- what the season has brought; it is in the mail

class POPUP_team_tag_popup_reward : public PopupWith<P_GC_TEAM_TAG_TOURNAMENT_REWARD> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack(
        [this] {
          if (GUIlobby* lobby = GUIlobby::current()) lobby->RefreshSideMenu();
          Close();
        },
        "btn_ok");
    score_->setText(std::to_string(own()._score));
    record_->setText(recordText()), rate_->setText(winRateText());
    const auto& rewards = arg()._rewardInfo;
    for (size_t i = 0; i < rewards.size(); ++i) {
      places_[i]->setActive(rewards[i].itemType > 0);
      if (rewards[i].itemType <= 0) continue;
      ITEM_alltype_icon::at(*icons_[i]).Initialize(rewards[i]);
      counts_[i]->setText(
          StringManager::Instance().GetCountStringFromItemType(rewards[i].itemType, rewards[i].itemValue));
    }
    table_->reposition();
    NetworkProcess::Send_CG_USER_MAIL_LIST();
  }

 private:
  Bound<widget::Grid> table_{this, "reward/table"};
  Label score_{this, "Label_Scores"}, record_{this, "record/table/record"}, rate_{this, "record/table/rate"};
  BoundList<engine::Object> places_{this, "reward/table/reward_{0..4}"},
      icons_{this, "reward/table/reward_{0..4}/Pivot/PI_ALLTYPE"};
  BoundList<widget::Label> counts_{this, "reward/table/reward_{0..4}/Pivot/Count/label"};
};
const Popup<POPUP_team_tag_popup_reward> reward{"POPUP_team_tag_popup_reward"};

// --- the rules

class POPUP_team_tag_popup_rule : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); });
    description_->setText(text::of("tag_match_rule"));
  }

 private:
  Label description_{this, "Anchor/description/label"};
};
const Popup<POPUP_team_tag_popup_rule> rule{"POPUP_team_tag_popup_rule"};

// --- the times. Each day is like the first.

class POPUP_team_tag_popup_schedule : public POPUP_Base {
 public:
  enum E_TAG_SCEHDULE { LEAGUE_TIME, APPLY_TIME, MATCH_TIME, ROUND_LIMIT_TIME, RESULT_TIME, REWARD_TIME };

  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); });
    const TEAM_TAG_TOURNAMENT& tournament = schedules()._teamTagInfo._teamTagTournament;
    const TEAM_TAG_TOURNAMENT_MATCH_TIME_INFO& day = schedules()._teamTagInfo._matchTimeInfos.front();
    const std::string everyDay = text::of("tag_everyday") + " ";
    const auto show = [this](E_TAG_SCEHDULE line, const std::string& text) { labels_[line]->setText(text); };
    show(LEAGUE_TIME, date(tournament._teamTagStartTime) + " ~ " + date(tournament._teamTagEndTime));
    show(APPLY_TIME, everyDay + clock(day._registStartTime) + " ~ " + clock(day._registEndTime));
    show(MATCH_TIME, everyDay + clock(day._matchStartTime));
    show(ROUND_LIMIT_TIME, std::to_string(tournament._roundBreakTIme) + " " + text::of("tag_minute"));
    show(RESULT_TIME, text::of("tt_result_end_time", clock(day._resultGuideEndTime)));
    show(REWARD_TIME,
         dateAndClock(tournament._rewardStartTime) + " ~ " + dateAndClock(tournament._rewardEndTime));
  }

 private:
  static std::string date(int64_t time) {
    const CalendarTime at = TimeManager::ToLocalTime(time);
    return text::format("{0:D4}-{1:D2}-{2:D2}", at.year, at.month, at.day);
  }
  static std::string clock(int64_t time) {
    const CalendarTime at = TimeManager::ToLocalTime(time);
    return text::format("{0:D2}:{1:D2}", at.hour, at.minute);
  }
  static std::string dateAndClock(int64_t time) { return date(time) + " " + clock(time); }

  BoundList<widget::Label> labels_{this, "GameObject/List_{0..5}/Label_Time"};
};
const Popup<POPUP_team_tag_popup_schedule> schedule{"POPUP_team_tag_popup_schedule"};

}  // namespace
