#include "modes/war/war_texts.h"

#include "core/time_manager.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/popup_base.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/questions.h"
#include "widgets/label.h"
#include "widgets/progress_bar.h"

int32_t war::leadingSide() {
  const int32_t red = season().recordOf(war_group::A).win_count,
                blue = season().recordOf(war_group::B).win_count;
  return red == blue ? war_group::eof : red > blue ? war_group::A : war_group::B;
}

bool war::hasUnseenResult() {
  const war_user_record& own = season()._warMyRanking;
  return !warResultShown.exists() && (own.lose >= 0 || own.win != 0);
}

std::string war::scoreText(int64_t count) {
  return text::of(isBattle() ? "war_fb_point" : "s_ranking_win", count);
}

void war::placeName(const widget::Label& name, bool hasGuild, float aboveGuild) {
  engine::Vec3 at = name.object().position();
  at.y = hasGuild ? aboveGuild : 0;
  name.object().setPosition(at);
}

std::string war::playTimeText() {
  if (!season().isNationalWar()) return text::of("loading");
  const auto moment = [](int32_t state) {
    const CalendarTime at = TimeManager::ToLocalTime(season().GetWarScheduleTime(state));
    return text::format("{0} {1:D2}:{2:D2}:{3:D2}", strings().GetDayOfWeekStringSingle(at), at.hour,
                        at.minute, at.second);
  };
  return moment(war_state::start) + " ~ " + moment(war_state::wait);
}

void war::showCardProgress(widget::ProgressBar& bar, widget::Label& percent) {
  const int32_t most = season().GetNationalWarMaxPlayCountSKillInfo();
  const int32_t played = season().matchesTowardsLastCard();
  bar.setValue(float(played) / float(most));
  percent.setText(std::to_string(int64_t{played} * 100 / most) + "%");
}

engine::Routine war::tellAfterError(std::string key) {
  if (const POPUP_Base* error = PopupManager::GetPopupRoot(PopupType::OK)) co_await closed(error->object());
  PopupManager::ShowToastID(key);
}
