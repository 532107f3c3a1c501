// The war's restrictions as small icons, lit when they are chosen. A tap opens the choice.
#pragma once

#include "items/icons/item_parts.h"

struct WAR_RESTRICT_INFO;

class GUIWarRestrictButton : public engine::Component {
 public:
  void UpdateState();  // shows the player's choice, or nothing where the war has no restrictions
  void UpdateState(int32_t currentState);  // the same, but hidden while no matches are played
  // Shows these restrictions, all lit. Taps do nothing.
  void UpdateState(const std::vector<const WAR_RESTRICT_INFO*>& restrictInfos);

 private:
  BoundList<engine::Object> slots_{this, "buff_list/buff{1..3}"}, on_{this, "buff_list/buff{1..3}/buff_on"},
      off_{this, "buff_list/buff{1..3}/buff_off"};
  BoundList<widget::Texture> onIcon_{this, "buff_list/buff{1..3}/buff_on/Texture_icon"},
      offIcon_{this, "buff_list/buff{1..3}/buff_off/Texture_icon"};
  items::Part goRestrictBuffList_{this, "buff_list"}, label_{this, "Label", mayBeMissing};
};
