// When this week's guild matches are, by the clock of the device.
#include "app/guild_manager.h"
#include "core/time_manager.h"
#include "core/time_window.h"
#include "rules/event_times.h"
#include "text/string_manager.h"
#include "ui/kit.h"

namespace {

class POPUP_guild_popup_hottime : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack();
    Refresh();
  }

 private:
  void Refresh() {
    const auto& week = guild()._guildSchedule;
    const auto local = [](int64_t time) { return TimeManager::ToUTCTime(TimeManager::ToLocalTime(time)); };
    const auto dayOf = [&](int64_t time) {
      return strings().GetDayOfWeekString(TimeManager::ToDayOfWeek(time));
    };
    const auto clockOf = [&](int64_t time) { return strings().TimeToStrHM(time % TimeManager::DAY_SEC); };
    const std::vector<TimeWindow> matches = week ? util::guildMatchTimes(*week) : std::vector<TimeWindow>();
    for (size_t i = 0; i < turns_.size(); ++i) {
      turns_[i]->setActive(i < matches.size());
      if (i >= matches.size()) continue;
      const int64_t start = local(matches[i].start), end = local(matches[i].end);
      rounds_[i]->setText(text::of("guild_hottime_round", i + 1));
      times_[i]->setText(text::of("guild_hottime_time", dayOf(start), clockOf(start), clockOf(end)));
    }
    const int64_t reward = week ? local(util::guildRewardTime(*week)) : 0;
    reward_->setText(week ? text::of("guild_hottime_reward", dayOf(reward), clockOf(reward)) : "-");
  }

  BoundList<engine::Object> turns_{this, "TurnBox/grid/turn{1..4}"};
  BoundList<widget::Label> rounds_{this, "TurnBox/grid/turn{1..4}/TurnLabel"},
      times_{this, "TurnBox/grid/turn{1..4}/TimeLabel"};
  Bound<widget::Label> reward_{this, "ReWardTime/TimeLabel"};
};
const Popup<POPUP_guild_popup_hottime> registered{"POPUP_guild_popup_hottime"};

}  // namespace
