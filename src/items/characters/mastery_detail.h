// What mastery and transcendence add to a character, as its details tell it.
#pragma once

#include "data/records/mastery_records.h"
#include "items/icons/item_parts.h"

struct CHAR_TRANSCEND_ABILITY_INFO;

// For a transcended character; null if the tables don't know its ability.
void showTranscendence(widget::Label& title, widget::Label& text, const CHAR_TRANSCEND_ABILITY_INFO* ability);

// Hidden when mastery adds nothing.
class CharacterMasteryDetailInfo : public engine::Component {
 public:
  void Refresh(const USER_MASTERY_EQUIP_INFO* masteryCharacter);  // its rate is in whole percent
  // Turns the server's hundredths into whole percent, cut off as in the match.
  static USER_MASTERY_EQUIP_INFO inWholePercent(USER_MASTERY_EQUIP_INFO mastery);

 private:
  Bound<widget::Label> lblMasteryInfo_{this, "mastery_info", mayBeMissing},
      lblMasteryAbility_{this, "mastery_ability", mayBeMissing};
};
