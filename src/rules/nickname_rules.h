// What a player may call themselves, or a pet.
#pragma once

#include "rules/refusal.h"

Refusal whyNotNickname(const std::string& name);
