// What the attendance boards are made of: a day of a stamp card, and a bonus on the month's gauge.
#pragma once

#include "data/records/account_progress.h"
#include "items/icons/item_parts.h"
#include "ui/replies.h"

struct ATTEND_BONUS_INFO;
struct MEMBERSHIP_STAMP_INFO;
struct USER_MEMBERSHIP_INFO;
struct REWARD_ITEM_INFO;
struct WEEK_STAMP_INFO;

constexpr float STAMP_MONTH_DAYS = 28;

class ITEM_month_stamp : public engine::Component {
 public:
  void Initialize(const USER_WEEK_STAMP_INFO& userWeekStampInfo, const WEEK_STAMP_INFO& weekStampInfo);
  void Initialize(const USER_MEMBERSHIP_INFO& userMembershipInfo,
                  const MEMBERSHIP_STAMP_INFO& membershipStamp);
  void PlayStamp();

 private:
  void show(int32_t day, int32_t taken, bool canTake, const REWARD_ITEM_INFO& reward);

  items::Part goStamp_{this, "Pivot/ico_stamp"}, goVip_{this, "Pivot/vip"},
      goFrameViolet_{this, "Pivot/frame_v"}, goFrameGreen_{this, "Pivot/frame_g"},
      icon_{this, "Pivot/PI_ALLTYPE"};
  Bound<widget::Label> lblVip_{this, "Pivot/vip/label"}, lblCount_{this, "Pivot/Count/label"};
};

class ITEM_stamp_reward : public engine::Component {
 public:
  // Takes its place along the gauge, by its day.
  void Initialize(const USER_MONTH_STAMP_ATTEND_BONUS& month, const ATTEND_BONUS_INFO& bonus);
  void UpdateAnimation();  // the bonus was collected just now
  void UpdateScale();      // the last cell is larger

 private:
  static constexpr float START_POSITION = 16, GAUGE_WIDTH = 562;

  items::Part complete_{this, "Item/complete"}, goReceiveEffect_{this, "Item/item_on/PI_REWARD_EFFECT"},
      goItem_{this, "Item"}, icon_{this, "Item/item_on/PI_ITEM"};
  Bound<widget::Label> rewardCountLabel_{this, "Item/item_on/lb_num"}, numDayLabel_{this, "num_day"};
};

// Plays the sound of a stamp, and tells the player that its reward came by mail.
void celebrateStamp();

// A tap hides its button. It comes back if the servers refuse the request.
template <class Reply>
engine::Routine offerAgain(net::Sent sent, engine::Ref<engine::Object> button, bool (*canTake)()) {
  if (!co_await reply<Reply>(sent) && button) button->setActive(canTake());
}
