// What players may call themselves, their pets and their guild.
#pragma once

#include "rules/refusal.h"

Refusal whyNotNickname(const std::string& name);  // a player's or a pet's
Refusal whyNotGuildName(std::string_view name);
