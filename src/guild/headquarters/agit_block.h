// What floats above a place of the headquarters: the name of who stands there, what they say, and the signs
// of the raid's bosses.
#pragma once

#include "guild/headquarters/agit_bubble.h"

// Template "Prefab/GUI/Guild/ITEM_AGIT_BLOCK".
class ITEM_agit_block : public engine::Component {
 public:
  void Initialize(bool isOnPodium, int place);  // shows nothing
  void SetName(std::string_view name, bool isMe = false, bool isBoss = false);
  void ShowBubble(std::string_view msg);
  void ShowActiveRaid() { goActiveRaid_->setActive(true); }
  void ShowBestRaid(int32_t season);  // the three best guilds of that raid
  void HideRaid();

 private:
  engine::Routine Co_ShowBestRaid(int32_t season);

  Bound<widget::Label> lblName_{this, "lblName"};
  Bound<engine::Object> bubble_{this, "PI_BUBBLE"}, goActiveRaid_{this, "Raid/GUILD_RAID_ALERT_AGIT_BOSS"},
      goBestRaid_{this, "Raid/ITEM_AGIT_BUBBLE"};
  Bound<widget::Label> best_{this, "Raid/ITEM_AGIT_BUBBLE/txt"};
};
