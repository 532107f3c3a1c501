// What the two popups in which bets are placed have alike: the player's purse, the time left, and the
// questions to the server whenever something may have changed.
#pragma once

#include "items/icons/item_parts.h"
#include "tournament/betting/betting_purse.h"
#include "tournament/observer_helper.h"
#include "ui/kit.h"
#include "ui/replies.h"

class BettingPopup : public POPUP_Base {
 public:
  void OnInitialized() override;

 protected:
  using Info = TournamentBettingInfo;
  using Mode = Info::Mode;
  using State = Info::State;

  // --- what differs between the two popups
  virtual Mode::Type mode() const = 0;
  virtual void draw() = 0;
  virtual std::vector<int64_t> changes() const = 0;   // when to ask anew: matches begin or end
  virtual bool isMatchLate() const { return false; }  // asks until one has begun that should have

  void Refresh();
  void RequestBettingInfo();
  void SetBettingPool();
  State::Type state() const { return Info::BettingState(mode()); }
  static void watch(ObserverHelper::TYPE type, const auto& player) {
    observerHelper().JoinForObserver(type, player.gameserverID, player.roomStartTime, player.gameroomID);
  }
  static constexpr int64_t tellingDelay = 10;  // seconds until the server tells that a match begins or ends
  static int64_t matchBegin(const auto& schedule, size_t stage) {
    return schedule.timestampForStageBegin[stage] + schedule.timeForWaiting[stage];
  }
  static bool isPlaying(const auto& player) { return player.roomStartTime > 0 && player.playingGame; }
  Refusal whyNotWatch() const;

 private:
  template <class Told>
  void hearInfo();
  engine::Routine request();
  engine::Routine CoRefreshTime();
  engine::Routine UpdateMatchTimeRefresh();

  Bound<widget::Label> lblPoolPoint_{this, "bettingPool/point/text_bg/point/point_value"},
      lblSchedule_{this, "time_txt"}, lblTime_{this, "time/time_number"},
      lblBottomDesc_{this, "Label_bottom"};
  items::Part charge_{this, "bettingPool/point"}, plus_{this, "bettingPool/point/text_bg/plus"},
      goLpIcon_{this, "bettingPool/point/text_bg/point/point_icon"},
      goCheeringIcon_{this, "bettingPool/point/text_bg/point/point_icon_cheering_coins"};
  bool isAsking_ = false;  // while the player waits for the answer
  bool hasBet_ = false;    // the player reads that the bet is placed, which no other toast may replace
};
