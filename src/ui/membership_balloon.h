// Tells members, beside something that their class makes cheaper or better, which class that is.
//
//   util::showMembershipBalloon(*pivot, membership.GetBenefits(benefit) != nullptr);
#pragma once

#include "ui/bound.h"
#include "widgets/sprite.h"

struct MEMBERSHIP_INFO;

class ITEM_membership_balloon_info : public engine::Component {
 public:
  void Initialized(int32_t classType);

 private:
  Bound<widget::Sprite> icon_{this, "Balloon/Icon"};
};

namespace util {
void showClassIcon(widget::Sprite& icon, const MEMBERSHIP_INFO& row);        // the small one
ITEM_membership_balloon_info& LoadMembershipBalloon(engine::Object& pivot);  // made once
// Shows or hides the balloon with the player's class. It is made when it is first needed.
void showMembershipBalloon(engine::Object& pivot, bool isShown);
}  // namespace util
