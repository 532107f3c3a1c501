// What players may call themselves, their pets and their guild.
#pragma once

#include "rules/refusal.h"

struct SHOP_INFO;

Refusal whyNotNickname(const std::string& name);  // a player's or a pet's
Refusal whyNotGuildName(std::string_view name);
int32_t mostGuildLetters();

const SHOP_INFO* nicknameOffer();  // what the shop takes for a new nickname; null while none is on sale
