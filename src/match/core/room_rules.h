// What the kind of the room's match means for its screen.
#pragma once

#include <cstdint>
#include <optional>

int32_t playType();  // a Define::PLAY_TYPE

bool IsFreeOfVey();        // nothing in it costs Vey
bool IsForOwnVey();        // else the Vey in it is only lent, or there is none
bool IsAgainstComputer();  // by the player's own choice: nobody else would be left waiting
bool IsRaidMatch();        // a guild against bosses
bool IsTournamentMatch();  // of any tournament, the team tag one included
bool IsWatchedMatch();     // the player at this device only looks on

// On which side of the team tag match somebody plays; none for who plays on neither.
enum class TeamTagSide : uint8_t { blue, red };
std::optional<TeamTagSide> teamTagSide(int64_t playerID);
