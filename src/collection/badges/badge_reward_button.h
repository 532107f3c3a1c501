// A reward of the badge collection. While it is due, a tap on its icon takes it; a stamp tells that it is
// taken.
#pragma once

#include "items/icons/item_parts.h"
#include "ui/popup_info.h"

struct BADGE_REWARD_INFO;

class BadgeRewardButton {
 public:
  struct Paths {
    std::string icon, stamp, dueMark, count;
  };
  BadgeRewardButton(engine::Component* owner, const Paths& paths)
      : icon_{owner, paths.icon},
        stamp_{owner, paths.stamp},
        dueMark_{owner, paths.dueMark},
        count_{owner, paths.count} {}

  void show(const BADGE_REWARD_INFO& row) const;
  void playStamp() const;  // for a reward that has just been taken

 private:
  items::Part icon_, stamp_, dueMark_;
  Bound<widget::Label> count_;
};

// Tells what a reward has brought. Once that is closed, `stamp` runs.
PopupInfo takenReward(int32_t rewardIndex, std::function<void()> stamp);
