/*
 * Writes the names of a guild and its master into two labels, with substitutes when `guild_seq` is
 * below 1.
 */
#include "guild/life/ranked_guild.h"

#include "app/guild_manager.h"
#include "text/text_of.h"
#include "widgets/label.h"

void guildlife::showNames(widget::Label& name, widget::Label& master, const GuildInfo& guild) {
  const bool isThere = guild.guild_seq >= 1;
  name.setUseArial(true);
  master.setUseArial(true);
  name.setText(isThere ? guild.guildname : text::of("guild_ranked_none"));
  master.setText(isThere ? guild.nickname : "-");
}
