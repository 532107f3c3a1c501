// Why a card cannot be used, in the player's words.
#pragma once

#include <optional>
#include <string>

class Player;
struct HeldCard;

// None for a restriction without a text, and when the card's row lacks the number that the text quotes.
std::optional<std::string> reasonText(const HeldCard& card, const Player* owner, int32_t restriction);

// What transcendence adds to a card's reach or rounds in this match.
enum class TranscendBonus { STAT_SUT_TURN_COUNT_UP = 7, STAT_SELECT_BLOCK_COUNT_UP = 9 };
int32_t transcendBonus(const Player* owner, int32_t skillId, TranscendBonus kind);
