// What the program does before its first scene, whether a person plays or a test.
#pragma once

void loadLanguage();  // the stored one, with its texts; needs no world
// The player's choice, else the device's; with the texts that are needed before anything is downloaded.
void CheckLanguage();
void launchGame();   // in a new world, with the built-in content and before any scene
void startClient();  // the whole way instead: logos, version check, download, title

// From now on the log goes into the game's home; the one of the start before stays beside it. Where no file
// can be written, or another start has the home, the terminal has to do.
void logToHome();
