// What the program as a whole forgets before a new login, and which tutorial is played.
#pragma once

#include <string>

// Forgets what the last login has left, when its connection is lost, so that the next login starts clean.
void ClearVariables();

void PlayTutorialInGame(bool isShowOtherAccountButton);
bool IsShowOtherAccountButton();  // in that tutorial
bool IsGuideTutorialInProcess();  // whether a screen of the lobby is giving a lesson
// Keeps a lesson that only this device counts from coming again.
void noteLessonHeard(const std::string& lesson);
