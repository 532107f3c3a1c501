// What the game server says while a match's board is still being built. It is heard once everybody sits.
#pragma once

class ingame_main;

void keepEarlyMessages(ingame_main& main);
void hearEarlyMessages(ingame_main& main);
