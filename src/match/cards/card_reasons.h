// Why a card cannot be used, in the player's words.
#pragma once

#include <optional>
#include <string>

#include "data/records/transcend_ability_type.h"

class Player;
struct HeldCard;

// The key of a restriction's text, which may quote numbers. Empty for one of a newer server.
std::string keyOfRestriction(int32_t restriction);

// None for a restriction without a text, and when the card's row lacks the number that the text quotes.
std::optional<std::string> reasonText(const HeldCard& card, const Player* owner, int32_t restriction);

// What transcendence adds to a card in this match; `kind` is a SKILL_TRANSCEND_ABILITY_TYPE.
int32_t transcendBonus(const Player* owner, int32_t skillId, int32_t kind);
