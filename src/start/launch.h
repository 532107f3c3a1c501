// What the program does before its first scene, whether a person plays or a test.
#pragma once

void loadLanguage();  // the stored one, with its texts; needs no world
void launchGame();    // in a new world
