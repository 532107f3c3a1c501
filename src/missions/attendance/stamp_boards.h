// The week's stamp card and the gauge of the month's bonuses, below any page that has their parts.
#pragma once

#include "missions/attendance/stamp_cells.h"
#include "ui/countdown.h"
#include "widgets/progress_bar.h"

struct P_GC_USE_WEEK_STAMP;
struct P_GC_USE_MONTH_STAMP_ATTEND_BONUS;

class StampBoards {
 public:
  explicit StampBoards(engine::Component* owner);

  // `host` runs the countdowns. It has to stay active while another tab hides the boards themselves.
  void Initialize(engine::Component& host);
  enum class Board { week, month };
  // Calls `ended` with the board whose time is over.
  void countDown(std::function<void(Board)> ended);
  void stop() {
    week_.end();
    month_.end();
  }
  void showCards();  // as they are now

  // Replies, which the owner passes on.
  void stamped(const P_GC_USE_WEEK_STAMP& reply);
  void collected(const P_GC_USE_MONTH_STAMP_ATTEND_BONUS& reply);

 private:
  static constexpr float PROGRESSBAR_THUMB_LOCAL_POSITION = 7;

  void selectRows();
  void showWeek();
  void showMonth();
  void showBonuses();
  void showTimes();
  engine::Routine tellAtEnd(Board board, std::function<void(Board)> ended);
  engine::Routine placeThumb();
  void OnCheckWeek();
  void OnCheckMonth();

  engine::Component* owner_;
  engine::Component* host_ = nullptr;
  std::vector<const WEEK_STAMP_INFO*> weekStampInfoList_;
  std::vector<const ATTEND_BONUS_INFO*> attendBonusInfoList_;
  std::vector<engine::Ref<ITEM_stamp_reward>> markers_;
  engine::RoutineHandle week_, month_;

  BoundList<engine::Object> days_;
  items::Part checkWeek_, checkMonth_, grid_, thumb_;
  Countdown weekTime_, monthTime_;
  Bound<widget::Label> allDays_;
  Bound<widget::ProgressBar> bar_;
};
