/*
 * Once per real second, renews the time left and the button's visibility, and returns without
 * touching either if there is no subscription.
 */
#include "items/subscription_time.h"

#include "app/privileges.h"
#include "core/time_manager.h"
#include "items/icons/item_parts.h"
#include "rules/deck_locks.h"
#include "widgets/label.h"

engine::Routine items::showSubscriptionTime(widget::Label& left, engine::Object& extend) {
  while (util::IsSubscribeSkillCard()) {
    extend.setActive(util::canExtendSubscription());
    left.setText(timeLeftText(privilegeInfo().subscribe_limitTime - now()));
    co_await engine::realSeconds(1);
  }
}
