#pragma once

// What the popup GUILD_POPUP_WRITE writes: a post on the board, the guild's notice, or its description.
enum class GuildWriting { BOARD, NOTICE, ABOUT };
