// About the team tag match: what a season has brought, the rules and the times.
#include "app/game_global.h"
#include "core/time_manager.h"
#include "items/icons/reward_slots.h"
#include "items/owned/mailbox.h"
#include "net/messages/team_tag.h"
#include "rules/alert_marks.h"
#include "tournament/shared/tournament_texts.h"
#include "tournament/team_tag/team_tag_state.h"
#include "ui/kit.h"
#include "widgets/grid.h"

namespace {

using Label = Bound<widget::Label>;

const TEAM_TAG_USER_INFO& own() { return global()._teamTagUserInfo; }

// --- what the season has brought; it is in the mail

class POPUP_team_tag_popup_reward : public PopupWith<P_GC_TEAM_TAG_TOURNAMENT_REWARD> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack(
        [this] {
          marksChanged()();
          Close();
        },
        "btn_ok");
    score_->setText(std::to_string(own()._score));
    record_->setText(teamTag::recordText());
    rate_->setText(teamTag::winRateText());
    rewards_.show(items::rewardsOf(arg()._rewardInfo));
    table_->reposition();
    NetworkProcess::Send_CG_USER_MAIL_LIST();
  }

 private:
  Bound<widget::Grid> table_{this, "reward/table"};
  Label score_{this, "Label_Scores"}, record_{this, "record/table/record"}, rate_{this, "record/table/rate"};
  items::RewardSlots rewards_{
      this, "reward/table/reward_{0..4}", {.icon = "Pivot/PI_ALLTYPE", .label = "Pivot/Count/label"}};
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
  enum Line { LEAGUE_TIME, APPLY_TIME, MATCH_TIME, ROUND_LIMIT_TIME, RESULT_TIME, REWARD_TIME };

  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); });
    const TEAM_TAG_TOURNAMENT& tournament = schedules()._teamTagInfo._teamTagTournament;
    const TEAM_TAG_TOURNAMENT_MATCH_TIME_INFO& day = schedules()._teamTagInfo._matchTimeInfos.front();
    const std::string everyDay = text::of("tag_everyday") + " ";
    const auto show = [this](Line line, const std::string& text) { labels_[line]->setText(text); };
    show(LEAGUE_TIME, date(tournament._teamTagStartTime) + " ~ " + date(tournament._teamTagEndTime));
    show(APPLY_TIME, everyDay + clock(day._registStartTime) + " ~ " + clock(day._registEndTime));
    show(MATCH_TIME, everyDay + clock(day._matchStartTime));
    show(ROUND_LIMIT_TIME, std::to_string(tournament._roundBreakTIme) + " " + text::of("tag_minute"));
    show(RESULT_TIME, text::of("tt_result_end_time", clock(day._resultGuideEndTime)));
    show(REWARD_TIME,
         matchTimeText(tournament._rewardStartTime) + " ~ " + matchTimeText(tournament._rewardEndTime));
    joining_->setText(joiningText("tag_joining", tournament._matchingWaitTime));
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

  BoundList<widget::Label> labels_{this, "GameObject/List_{0..5}/Label_Time"};
  Label joining_{this, "joining"};
};
const Popup<POPUP_team_tag_popup_schedule> schedule{"POPUP_team_tag_popup_schedule"};

}  // namespace
