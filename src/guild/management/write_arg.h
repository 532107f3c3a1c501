#pragma once

// What the popup GUILD_POPUP_WRITE writes: a post for the members' board, or what stands about the guild.
enum class GuildWriting { BOARD, NOTICE, ABOUT };
