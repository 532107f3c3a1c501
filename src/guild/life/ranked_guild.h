// How the rankings of guilds name a guild.
#pragma once

struct GuildInfo;
namespace widget {
class Label;
}

namespace guildlife {

// One that is gone has no master, and its name says so.
void showNames(widget::Label& name, widget::Label& master, const GuildInfo& guild);

}  // namespace guildlife
