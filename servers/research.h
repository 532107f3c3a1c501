// Research: the player fills the notes of a chapter with capsules. A chapter opens soon after the player has got
// the item that it is about, a guild's chapter for all members.
#pragma once

#include "data/records/research_records.h"
#include "servers/player.h"

namespace servers {

int32_t& capsulesOf(Player& player, int32_t chapterId);  // how many are held
// None before its chapter is open.
USER_RESEARCH_NOTE_INFO* noteOf(Player& player, int32_t chapterId, int32_t idx);

USER_NOTE_INFO abilitiesOf(Player& player);  // of the notes that are complete, for matches and profiles

}  // namespace servers
