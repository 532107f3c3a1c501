// What the program as a whole does for a login, the tutorial and the limits on playing time.
#pragma once

#include <string>

// After a lost connection: forgets what the last login has left, for the next one.
void ClearVariables();

void PlayTutorialInGame(bool isShowOtherAccountButton);
bool IsShowOtherAccountButton();  // in that tutorial
bool IsGuideTutorialInProcess();

std::string GetDeviceID();
