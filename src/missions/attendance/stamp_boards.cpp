#include "missions/attendance/stamp_boards.h"

#include "app/game_global.h"
#include "core/time_manager.h"
#include "data/records/rows_attendance.h"
#include "engine/log.h"
#include "missions/attendance/attendance_requests.h"
#include "net/messages/attendance.h"
#include "rules/stamp_rules.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "widgets/make.h"

using ExtensionDefine::CanReceive, ExtensionDefine::isOver;

StampBoards::StampBoards(engine::Component* owner)
    : owner_(owner),
      days_{owner, "box_7day/ITEM_STAMP_0{1..7}"},
      checkWeek_{owner, "box_7day/Check"},
      checkMonth_{owner, "box_28day/Check"},
      grid_{owner, "box_28day/gauge/Grid"},
      thumb_{owner, "box_28day/gauge/gauge_bar/eff_reward_graph"},
      weekTime_{owner, "box_7day/time/time"},
      monthTime_{owner, "box_28day/time/time"},
      allDays_{owner, "box_28day/allday/num_allday"},
      bar_{owner, "box_28day/gauge/gauge_bar"} {}

void StampBoards::Initialize(engine::Component& host) {
  host_ = &host;
  showCards();
  items::onTap(*checkWeek_, *owner_, [this] { OnCheckWeek(); });
  items::onTap(*checkMonth_, *owner_, [this] { OnCheckMonth(); });
}

void StampBoards::showCards() {
  selectRows();
  showWeek();
  showMonth();
}

void StampBoards::selectRows() {
  // A card keeps the rewards with which it began. The next one has those of the player's present period.
  const USER_WEEK_STAMP_INFO& week = stamps().userWeekStampInfo;
  const int32_t type = isOver(week) ? global().userStampInfo.type : week.type;
  if (auto rows = util::weekStamps(type)) weekStampInfoList_ = std::move(*rows);
  if (auto rows = util::attendBonuses(stamps().userMonthStampAttendRewardInfo.type))
    attendBonusInfoList_ = std::move(*rows);
}

// --- the week

void StampBoards::showWeek() {
  const USER_WEEK_STAMP_INFO& week = stamps().userWeekStampInfo;
  if (weekStampInfoList_.size() < days_.size())
    engine::logError("The week's stamps have only " + std::to_string(weekStampInfoList_.size()) + " days");
  for (size_t day = 0; day < days_.size(); ++day) {
    days_[day]->setActive(day < weekStampInfoList_.size());
    if (day < weekStampInfoList_.size())
      days_[day]->getOrAdd<ITEM_month_stamp>().Initialize(week, *weekStampInfoList_[day]);
  }
  checkWeek_->setActive(CanReceive(week) && !weekStampInfoList_.empty());
}

void StampBoards::OnCheckWeek() {
  if (!CanReceive(stamps().userWeekStampInfo)) return;
  checkWeek_->setActive(false);
  host_->start(offerAgain<P_GC_USE_WEEK_STAMP>(NetworkProcess::Send_CG_USE_WEEK_STAMP(), checkWeek_,
                                               [] { return CanReceive(stamps().userWeekStampInfo); }));
}

void StampBoards::stamped(const P_GC_USE_WEEK_STAMP& reply) {
  selectRows();
  const int32_t count = reply.info.stampCount;
  if (count < 1 || count > std::ssize(weekStampInfoList_) || count > int32_t(days_.size())) {
    engine::logError("There is no stamp " + std::to_string(count) + " on the week's card");
  } else {
    days_[count - 1]->getOrAdd<ITEM_month_stamp>().PlayStamp();
    celebrateStamp();
  }
  showMonth();
  showTimes();
}

// --- the month

void StampBoards::showMonth() {
  const USER_MONTH_STAMP_ATTEND_BONUS& month = stamps().userMonthStampAttendRewardInfo;
  showBonuses();
  allDays_->setText(std::to_string(month.accumulateDay));
  constexpr float begun = 0.001f;  // on the first day the bar moves its thumb, too
  bar_->setValue(month.accumulateDay == 0 ? 0
                                          : float(month.accumulateDay - 1) / (STAMP_MONTH_DAYS - 1) + begun);
  if (month.accumulateDay == 0) host_->start(placeThumb());
  checkMonth_->setActive(CanReceive(month));
}

void StampBoards::showBonuses() {
  constexpr int overThePage = 300;
  for (const auto& marker : markers_)
    if (marker) marker->object().destroy();
  markers_.clear();
  for (const ATTEND_BONUS_INFO* bonus : attendBonusInfoList_) {
    const auto made = widget::addTemplate(*grid_, "Prefab/ITEM_STAMP_REWARD");
    if (!made) break;
    widget::addDepth(*made, overThePage);
    auto& marker = made->getOrAdd<ITEM_stamp_reward>();
    marker.Initialize(stamps().userMonthStampAttendRewardInfo, *bonus);
    markers_.emplace_back(&marker);
  }
  if (!markers_.empty()) markers_.back()->UpdateScale();
}

// In the next frame, because the bar moves its thumb itself when its value changes.
engine::Routine StampBoards::placeThumb() {
  co_await engine::nextFrame();
  engine::Vec3 place = thumb_->position();
  place.x = PROGRESSBAR_THUMB_LOCAL_POSITION;
  thumb_->setPosition(place);
}

void StampBoards::OnCheckMonth() {
  if (!CanReceive(stamps().userMonthStampAttendRewardInfo)) return;
  checkMonth_->setActive(false);
  host_->start(offerAgain<P_GC_USE_MONTH_STAMP_ATTEND_BONUS>(
      NetworkProcess::Send_CG_USE_MONTH_STAMP_ATTEND_BONUS(), checkMonth_,
      [] { return CanReceive(stamps().userMonthStampAttendRewardInfo); }));
}

void StampBoards::collected(const P_GC_USE_MONTH_STAMP_ATTEND_BONUS& reply) {
  const int32_t bonus = reply.info.rewardID;
  if (bonus >= 1 && bonus <= std::ssize(markers_) && markers_[bonus - 1]) {
    markers_[bonus - 1]->UpdateAnimation();
    celebrateStamp();
  }
  checkMonth_->setActive(CanReceive(stamps().userMonthStampAttendRewardInfo));
  showTimes();
}

// --- the time until the boards start over

// Read anew each time, because the reply to a stamp may bring another end.
static int64_t endOf(StampBoards::Board board) {
  return board == StampBoards::Board::week ? stamps().userWeekStampInfo.resetNextTime
                                           : stamps().userMonthStampAttendRewardInfo.resetNextTime;
}

engine::Routine StampBoards::tellAtEnd(Board board, std::function<void(Board)> ended) {
  if (now() >= endOf(board)) co_return;
  co_await engine::until([board] { return now() >= endOf(board); });
  showCards();
  ended(board);
}

void StampBoards::showTimes() {
  // The next card has no end yet: it comes with its first stamp, or when the servers have it.
  const auto remain = [](int64_t left) {
    return left > 0 ? text::of("Attend_remain_time", strings().TimeToStr(left, true)) : "";
  };
  weekTime_.until(endOf(Board::week), remain);
  monthTime_.until(endOf(Board::month), remain);
}

void StampBoards::countDown(std::function<void(Board)> ended) {
  stop();
  showTimes();
  week_ = host_->start(tellAtEnd(Board::week, ended));
  month_ = host_->start(tellAtEnd(Board::month, ended));
}
