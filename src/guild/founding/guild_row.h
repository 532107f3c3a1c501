// A guild to choose: one that was recommended or found, or one that invites the player.
#pragma once

#include "data/records/guild_records.h"
#include "data/records/web_guild.h"
#include "items/icons/item_parts.h"
#include "ui/rows.h"

struct GuildChoice {
  GuildInfo guild;  // of an invitation only number, name and country
  std::optional<USER_GUILD_EVENT_INFO> invitation = {};
  bool isSelected = false;
};

class ITEM_guild_list : public ListRow<GuildChoice> {
 public:
  void Show(const GuildChoice& choice) override;
  items::Part refuse{this, "type_invite/btn_allX"};

 private:
  items::Part select_{this, "select"}, search_{this, "type_search"}, invite_{this, "type_invite"};
  Bound<widget::Texture> flag_{this, "national_flag/flag"};
  Bound<widget::Label> name_{this, "type_search/label_guildname"}, master_{this, "type_search/label_name"},
      text_{this, "type_invite/label_guildname"};
};
