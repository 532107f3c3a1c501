// The channel screen's ways into the guild's matches and into its raid.
#pragma once

#include "items/icons/item_parts.h"
#include "ui/countdown.h"

class GUIChannelGuildButton : public engine::Component {
 public:
  void Initialize();
  void Refresh();  // at once, and from then on each second
  void OnButton_btn_guild_league();

 private:
  engine::Routine Co_Update();
  void RefreshGuildMatch();
  void RefreshGuildMatchPlayCount();
  engine::Routine ShowGuildMatchPopup();

  items::Part goOff_{this, "off"}, goTicketInfo_{this, "normal/ico_ticket"},
      lacksVey_{this, "guild_match_vey_limited"};
  Bound<widget::Label> lblStamina_{this, "normal/ico_ticket/label_num"},
      lblRemainedChargeTime_{this, "normal/ico_ticket/label_time"},
      lblRemainedMatchTime_{this, "next_round/Label"}, stake_{this, "stake"};
  engine::Subscriptions guildNews_;  // heard from the first match on that the player sets up
};

class GUIChannelGuildRaidButton : public engine::Component {
 public:
  void Initialize();
  void Refresh();
  void OnButton_btn_guild_raid();

 private:
  items::Part goNormal_{this, "normal"}, goOff_{this, "off"}, goLock_{this, "lock"}, goLimit_{this, "limit"},
      goBossTime_{this, "normal/boss_time"};
  Bound<widget::Texture> txTicketIco_{this, "normal/ico_ticket"};
  Bound<widget::Label> lblTicketCount_{this, "normal/ico_ticket/label_num"}, stake_{this, "stake"},
      limitText_{this, "limit/label_desc"}, bossTime_{this, "normal/boss_time/lb_raid_remain_time"};
};
