// The guilds' week, for the buttons that count down to it.
#pragma once

// Once the known week is over, asks for the next one, again each minute until it is told.
void followGuildWeek();
