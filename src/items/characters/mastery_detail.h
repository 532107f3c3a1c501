// What mastery adds to a character. Hidden when that is nothing.
#pragma once

#include "data/records/mastery_records.h"
#include "items/icons/item_parts.h"

class CharacterMasteryDetailInfo : public engine::Component {
 public:
  void Refresh(const USER_MASTERY_EQUIP_INFO* masteryCharacter);  // its rate is in whole percent
  // Turns the server's hundredths into whole percent. A half goes to the even neighbour.
  static USER_MASTERY_EQUIP_INFO inWholePercent(USER_MASTERY_EQUIP_INFO mastery);

 private:
  Bound<widget::Label> lblMasteryInfo_{this, "mastery_info", mayBeMissing},
      lblMasteryAbility_{this, "mastery_ability", mayBeMissing};
};
