// A button that shows an advert for a reward. Players who have paid for being spared adverts see another icon
// on it. A lock may cover it while the player has to wait for the next one, and tell the reason and the time:
//
//   AdvertButton advert_{this, "skip/Grid/btn_ad", {.path = "skip/Grid/btn_ad/lock"}};
//
//   advert_.onTap([this] { AdsManager::watch(*this, kind, [this](const auto&) { Close(); }); });
//   advert_.refresh(tables().GetAdsInfo(kind), [this] { Refresh(); });
#pragma once

#include <optional>

#include "ui/bound.h"
#include "ui/countdown.h"
#include "ui/parts/object_tools.h"

struct ADS_INFO;

class AdvertButton {
 public:
  struct Lock {
    std::string path;
    const char* notice = "lb_notice";  // a label below it that tells the reason; null where there is none
    const char* timer = "lb_timer";
    const char* betweenTwo = "cool_ad_time";  // the reasons
    const char* afterLast = "reset_ad_time";
    Countdown::Format timeLeft = {};  // days or a clock, if none is given
  };

  AdvertButton(engine::Component* owner, const std::string& path);
  AdvertButton(engine::Component* owner, const std::string& path, Lock lock);

  engine::Object& operator*() const { return *button_; }
  engine::Object* operator->() const { return &*button_; }

  void onTap(std::function<void()> action);  // a locked button does nothing
  void refresh();                            // unlocks the button
  // Locked where the player has to wait. `changed` runs once that is over and the counts have come anew.
  void refresh(const ADS_INFO* advert, std::function<void()> changed);
  bool isLocked() const { return cover_ && cover_->object->active(); }
  bool isLockedAfterLast() const { return isLocked() && cover_->isAfterLast; }  // until the counts begin anew

 private:
  struct Cover {
    Cover(engine::Component* owner, Lock terms);
    Lock lock;
    Bound<engine::Object> object;
    std::optional<Bound<widget::Label>> notice;
    Countdown timer;
    bool isAfterLast = false;
  };

  engine::Component* owner_;
  Bound<engine::Object> button_, icon_, iconWhenSpared_;
  UIFreeAdvertisingIcon shownIcon_;
  std::optional<Cover> cover_;
};
