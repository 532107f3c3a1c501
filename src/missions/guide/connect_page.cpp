// Rewards for staying: four steps that light up with the time spent in the game.
#include "core/sound_manager.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_attendance.h"
#include "engine/clip.h"
#include "engine/log.h"
#include "items/icons/alltype_icon.h"
#include "missions/guide/connect_reward.h"
#include "missions/shared/guide_page.h"
#include "net/messages/attendance.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"

namespace {

// Three lines join four steps, so the last step has none. The ranges in the widget paths repeat
// both counts and must change with them.
constexpr int steps = 4, lines = 3;

class BANNER_GUIDE_CONNECT : public GuidePage {
 public:
  void created() override {
    items::onTap(*goCheck_, *this, [this] {
      if (!isClaiming_) start(SendPacket());
    });
    // During a claim the page isn't redrawn, for Refresh would restart the watch and draw over the
    // stamps. SendPacket refreshes at its end and shows the news then.
    on<P_GC_USER_CONNECT_KEEP_REWARD_INFO>(*this, [this](const P_GC_USER_CONNECT_KEEP_REWARD_INFO&) {
      if (!isClaiming_) Refresh();
    });
  }
  void Show(const USER_GUIDE_POPUP&) override {
    // If a claim ended before its last lines, the flag would stay set and the button dead, so each
    // showing clears it.
    isClaiming_ = false;
    Refresh();
  }

 private:
  void Refresh();
  void UpdateProgress();
  engine::Routine watch();
  engine::Routine SendPacket();
  // rewardID works as the number of claimed steps: with 2, steps 0 and 1 are complete and step 2
  // is not.
  bool isComplete(int step) const { return step < connectReward().info.rewardID; }

  BoundList<engine::Object> goLineOnArray_{this, "line_on/line_0{1..3}"},
      icons_{this, "step_0{1..4}/PI_ICON"}, goComplete_{this, "step_0{1..4}/complete"},
      goBlockOn_{this, "step_0{1..4}/img_block_on"}, goBlockOff_{this, "step_0{1..4}/img_block_off"};
  BoundList<widget::Label> numLabel_{this, "step_0{1..4}/num"}, timeLabel_{this, "step_0{1..4}/time"};
  Bound<widget::Label> time_{this, "label_time"}, remainTimeTitleLabel_{this, "label_time/label_title"};
  Bound<engine::Object> goCheck_{this, "check"};
  // How many steps were reached when the page was last drawn; watch compares it with the current
  // number to notice a new one.
  int32_t reached_ = 0;
  bool isClaiming_ = false;
};
const GuidePageClass<BANNER_GUIDE_CONNECT> page{Define::USER_GUIDE_POPUP::CONNECT_REWARD,
                                                "BANNER_GUIDE_CONNECT"};
using Page = BANNER_GUIDE_CONNECT;

// Fills in rewards and times from the rows, then restarts watch, which draws the progress. With
// fewer than four rows it leaves before indexing them; rows past the fourth aren't shown.
void Page::Refresh() {
  const auto rows = connectReward().steps();
  if (std::ssize(rows) < steps)
    return engine::logError("BANNER_GUIDE_CONNECT : _connectRewardInfoList.Count < (int)STEP_TYPE.Max");
  for (int step = 0; step < steps; ++step) {
    const REWARD_ITEM_INFO& reward = rows[step]->rewardItemInfo;
    ITEM_alltype_icon::at(*icons_[step]).Initialize(reward);
    numLabel_[step]->setText(
        strings().GetCountStringFromItemType(reward.reward_ItemType, reward.reward_iteminfo_value));
    std::string time = strings().TimeToStrHourMin(rows[step]->count_Second);
    std::erase(time, ' ');
    timeLabel_[step]->setText(time);
  }
  restart(watch(), "watch");
}

// Draws the steps from the reached and the claimed number. With 3 reached and 1 claimed, step 0 is
// stamped, steps 1 and 2 are lit, step 3 is neither, the three lines are on and the button shows.
void Page::UpdateProgress() {
  goCheck_->setActive(false);
  for (const auto& line : goLineOnArray_) line->setActive(false);
  for (int step = 0; step < steps; ++step) {
    const bool isReached = step < reached_;
    goBlockOn_[step]->setActive(isReached && !isComplete(step));
    goBlockOff_[step]->setActive(isReached && isComplete(step));
    goComplete_[step]->setActive(isReached && isComplete(step));
    if (isReached && !isComplete(step)) goCheck_->setActive(true);
    if (isReached && step < lines) goLineOnArray_[step]->setActive(true);
  }
}

// The steps light up by themselves, and a new day closes the guide. A step that can't be reached before the
// day ends is no longer announced.
engine::Routine Page::watch() {
  // Steps reached before the page opened are drawn here, ahead of the loop, so they make no sound.
  reached_ = connectReward().reached();
  UpdateProgress();
  while (true) {
    if (const int32_t reached = connectReward().reached(); reached != reached_) {
      reached_ = reached;
      SoundManager::PlayEffect("FX_Goods_Equip");
      UpdateProgress();
    }
    const int64_t left = connectReward().untilNext(), reset = connectReward().info.nextResetTime;
    const int64_t untilReset = std::max<int64_t>(0, reset - now());
    // With 300 seconds to the next step and 20 to the reset, the step doesn't come today and the
    // clock counts the 20. A reset below 1 sets no bound, so a step still ahead counts.
    const bool comesToday = left > 0 && (reset < 1 || left < untilReset);
    remainTimeTitleLabel_->setText(
        text::of(comesToday ? "Access_time_reward_timeleft" : "Access_time_reward_end"));
    time_->setText(Countdown::daysOrClock(comesToday ? left : untilReset));
    // untilReset is also 0 when no reset time is known, so the first test keeps the guide from
    // closing then.
    if (reset > 0 && untilReset < 1) {
      PopupManager::ShowToastID("time_reward_check_end");
      if (POPUP_Base* guide = PopupManager::GetPopupRoot(PopupType::USER_GUIDE_POPUP)) guide->Close();
      co_return;
    }
    co_await engine::seconds(0.2);
  }
}

engine::Routine Page::SendPacket() {
  isClaiming_ = true;
  // Noted before the request, because the reply raises rewardID and these steps would then count
  // as complete.
  std::vector<int> claimed;
  // A table with more rows than the page has steps can take reached_ past four, so the smaller
  // number bounds the widgets' index.
  for (int step = 0; step < std::min<int>(steps, reached_); ++step)
    if (!isComplete(step)) claimed.push_back(step);
  if (co_await reply<P_GC_USER_CONNECT_KEEP_REWARD>(NetworkProcess::Send_CG_USER_CONNECT_KEEP_REWARD())) {
    // A step reached during the stamps would make watch redraw the progress and show the remaining
    // stamps at once.
    stop("watch");
    goCheck_->setActive(false);
    for (const int step : claimed) {
      goComplete_[step]->setActive(true);
      SoundManager::PlayEffect("FX_Goods_Equip");
      co_await util::WaitAnimation(goComplete_[step], "ico_stamp_in");
      goBlockOff_[step]->setActive(true);
      goBlockOn_[step]->setActive(false);
    }
    PopupManager::ShowToastID("item_info_in_mail");
  }
  // A missing reply ends here too, so the button can be tried again. Refresh then starts the watch
  // anew from the stored record.
  isClaiming_ = false;
  Refresh();
}

}  // namespace
