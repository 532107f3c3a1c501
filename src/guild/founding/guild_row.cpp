#include "guild/founding/guild_row.h"

#include "items/player_display.h"
#include "text/text_of.h"
#include "ui/template_class.h"

namespace {
const TemplateClass<ITEM_guild_list> registered{"ITEM_guild_list", "ITEM_GUILD_LIST"};
}

void ITEM_guild_list::Show(const GuildChoice& choice) {
  const std::string name = choice.guild.guildname;
  select_->setActive(choice.isSelected);
  search_->setActive(!choice.invitation);
  invite_->setActive(choice.invitation.has_value());
  util::SetNationalFlag(*flag_, choice.guild.mcc, false);
  name_->setText(name);
  master_->setText(choice.guild.nickname);
  text_->setText(choice.invitation ? text::of("GUILD_INVITE", name) : "");
}
