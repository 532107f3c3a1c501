// Follows the tournaments' schedules while the player is in the lobby or a scene beside it: the lobby's
// buttons count down to what comes next, and who has a match is called to the waiting room.
//
// Scenes beside the lobby begin the first two by themselves. The lobby begins all three, and anew when a
// tournament has changed.
#pragma once

class SceneMessageEx;

void CheckTournamentRemainTime(SceneMessageEx& scene);
void CheckLeagueTournamentRemainTime(SceneMessageEx& scene);
void CoFinalTournamentRemainTime(SceneMessageEx& scene);  // only in the lobby
