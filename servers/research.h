// Research: capsules by chapter, and the notes that they fill. A chapter opens once the player owns what it
// is about; a guild's is open to its members.
#pragma once

#include "data/records/research_records.h"
#include "servers/player.h"

namespace servers {

int32_t& capsulesOf(Player& player, int32_t chapterId);  // how many are held
// None before its chapter is open.
USER_RESEARCH_NOTE_INFO* noteOf(Player& player, int32_t chapterId, int32_t idx);

USER_NOTE_INFO abilitiesOf(Player& player);  // what a match and a profile are told

}  // namespace servers
