// What floats above a place of the headquarters: the name of who stands there, what they say, and the signs
// of the raid's bosses.
#pragma once

#include "guild/headquarters/agit_bubble.h"

// Template "Prefab/GUI/Guild/ITEM_AGIT_BLOCK".
class ITEM_agit_block : public engine::Component {
 public:
  void Initialize();  // shows nothing
  void SetName(std::string_view name, bool isMe = false, bool isBoss = false);
  void ShowBubble(std::string_view msg);
  void ShowActiveRaid() { _goActiveRaid->setActive(true); }
  engine::Routine ShowBestRaid(int32_t season);  // the three best guilds of that raid

 private:
  Bound<widget::Label> _lblName{this, "lblName"};
  Bound<engine::Object> _bubble{this, "PI_BUBBLE"}, _goActiveRaid{this, "Raid/GUILD_RAID_ALERT_AGIT_BOSS"},
      _goBestRaid{this, "Raid/ITEM_AGIT_BUBBLE"};
  Bound<widget::Label> best_{this, "Raid/ITEM_AGIT_BUBBLE/txt"};
};
