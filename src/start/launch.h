// What the program does before its first scene, whether a person plays or a test.
#pragma once

void loadLanguage();   // the stored one, with its texts; needs no world
void LoadDataFirst();  // the texts that are needed before anything is downloaded
void launchGame();     // in a new world, with the built-in content and before any scene
void startClient();    // in place of all that: logos, version check, download, title
