// What the program as a whole forgets before a new login, and which tutorial is played.
#pragma once

// Forgets what the last login has left, when its connection is lost, so that the next login starts clean.
void ClearVariables();

void PlayTutorialInGame(bool isShowOtherAccountButton);
bool IsShowOtherAccountButton();  // in that tutorial
bool IsGuideTutorialInProcess();  // whether a screen of the lobby is giving a lesson
