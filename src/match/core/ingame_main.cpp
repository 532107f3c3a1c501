#include "match/core/ingame_main.h"

#include "app/game_global.h"
#include "match/local/dummy_server.h"
