// What mastery a card has in a match: that of the first card of its type that the player has equipped.
#pragma once

#include <optional>

#include "items/owned/skill_card.h"

class Player;

// None for a type that is not equipped, or not mastered.
std::optional<SkillCard::MasteryData> GetSkillCardMastery(const Player& player,
                                                          const USER_ITEM_SKILL& userItemSkill);
