// Whenever a stage begins, wherever the player is: forgets the last one's result, and asks for the player's
// place and the bracket anew.
#pragma once

void CheckStageUpdate();  // from the present stage on; an announcement begins it anew
void CheckLeagueTournamentStageUpdate();
