#pragma once

#include "engine/hook.h"

// The guild service no longer knows the player's guild, or the player as its member.
inline engine::Hook<void()> loseGuild;
