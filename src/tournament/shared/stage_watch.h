// Whenever a stage begins, wherever the player is: forgets the last one's result, but for a defeat that is still to be
// told, and asks for the bracket anew. The contest's own screens ask by themselves.
#pragma once

void CheckStageUpdate();  // from the present stage on; an announcement begins it anew
void CheckLeagueTournamentStageUpdate();
