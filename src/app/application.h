// What the program as a whole forgets before a new login, and the tutorial that is played in a match.
#pragma once

// After a lost connection: forgets what the last login has left, for the next one.
void ClearVariables();

void PlayTutorialInGame(bool isShowOtherAccountButton);
bool IsShowOtherAccountButton();  // in that tutorial
bool IsGuideTutorialInProcess();
