// The right side of the screen on which guilds are joined: the chosen one, and the ways into it.
#pragma once

#include "data/records/web_guild.h"
#include "items/icons/item_parts.h"
#include "rules/refusal.h"

class GUIguild_createRight : public engine::Component {
 public:
  void Initialize(std::function<void()> foundGuild);  // runs when the player wants one of their own
  void Refresh(std::optional<GuildInfo> guild);       // none: nothing is chosen
  bool isForInvited = false;                          // the list shows guilds that have invited the player

 private:
  Refusal whyNotJoin() const;
  void OnButton_btn_join();

  std::optional<GuildInfo> guildInfo_;
  items::Part goSelect_{this, "select"}, goNoneSelect_{this, "none_select"}, back_{this, "select/btn_back"},
      join_{this, "select/btn_join"}, members_{this, "select/guild_master/btn_view"},
      create_{this, "btn_create"};
  Bound<widget::Texture> txGuildFlag_{this, "select/guild_title/national_flag/flag"};
  Bound<widget::Label> lblGuildName_{this, "select/guild_title/lb_name"},
      lblGuildLevel_{this, "select/guild_title/lv"},
      lblGuildMasterNick_{this, "select/guild_master/master/name"},
      lblGuildMemberCount_{this, "select/guild_master/member/name"},
      lblGuildAbout_{this, "select/guild_info/Label"};
};
