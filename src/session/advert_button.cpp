#include "session/advert_button.h"

#include "data/records/rows_ads.h"
#include "data/tables/data_manager.h"
#include "items/icons/item_parts.h"
#include "session/ads_manager.h"
#include "text/string_manager.h"
#include "text/text_of.h"

AdvertButton::AdvertButton(engine::Component* owner, const std::string& path)
    : owner_(owner),
      button_(owner, path),
      icon_(owner, path + "/icon_ad"),
      iconWhenSpared_(owner, path + "/icon_remove_ad") {}

AdvertButton::AdvertButton(engine::Component* owner, const std::string& path, Lock lock)
    : AdvertButton(owner, path) {
  cover_.emplace(owner, std::move(lock));
}

AdvertButton::Cover::Cover(engine::Component* owner, Lock terms)
    : lock(std::move(terms)), object(owner, lock.path), timer(owner, lock.path + "/" + lock.timer) {
  if (lock.notice) notice.emplace(owner, lock.path + "/" + lock.notice);
  if (!lock.timeLeft) lock.timeLeft = [](int64_t left) { return strings().TimeToStr(left, true); };
}

void AdvertButton::onTap(std::function<void()> action) {
  items::onTap(*button_, *owner_, [this, action = std::move(action)] {
    if (!isLocked()) action();
  });
}

void AdvertButton::refresh() {
  shownIcon_.Initialize(*icon_, *iconWhenSpared_);
  shownIcon_.Refresh();
  if (!cover_) return;
  cover_->object->setActive(false);
  cover_->isAfterLast = false;
  cover_->timer.stop();
}

void AdvertButton::refresh(const ADS_INFO* advert, std::function<void()> changed) {
  refresh();
  if (!cover_) return;
  const USER_ADVERTISING_INFO* counter = advert ? AdsManager::counterOf(advert->type) : nullptr;
  if (tables().CanShowAds(advert, counter)) return;
  cover_->object->setActive(true);

  // The last second of either time still belongs to the wait.
  const bool isBetweenTwo = DataManager::IsInRepeat(advert, counter);
  if (!isBetweenTwo && !DataManager::IsInReset(counter)) return;
  cover_->isAfterLast = !isBetweenTwo;
  const int64_t end = (isBetweenTwo ? counter->repeatTime : counter->resetTime) + 1;
  if (cover_->notice)
    (*cover_->notice)->setText(text::of(isBetweenTwo ? cover_->lock.betweenTwo : cover_->lock.afterLast));
  cover_->timer.until(end, cover_->lock.timeLeft, [owner = owner_, changed = std::move(changed)] {
    AdsManager::Send_CG_ADVERTISING_LIST(*owner, changed);
  });
}
