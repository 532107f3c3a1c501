// Asks for the player's place and the bracket anew whenever a stage begins, wherever the player is.
#pragma once

void CheckStageUpdate();  // from the present stage on; an announcement begins it anew
void CheckLeagueTournamentStageUpdate();
