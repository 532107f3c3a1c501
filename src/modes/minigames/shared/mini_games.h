// What both mini-games do. Plays, best scores and the chosen characters stand in app/content_records.h, the
// other requests in app/mini_game_requests.h.
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "net/game/wire.h"

class Character;

namespace minigames {

// The first, second or third that was chosen for the game, from 0; none when the player no longer has it.
std::shared_ptr<Character> chosenCharacter(int32_t place);
std::string portraitOf(const Character* character);  // a picture's path, empty without a character

}  // namespace minigames

namespace NetworkProcess {

// With the characters of `miniGames().miniGameInfo`. When a screen hears the answer, P_GC_MINIGAME_START, the
// plays that are left and the characters' times of rest have been stored from it.
net::Sent Send_CG_MINIGAME_START(int32_t miniGameType);

}  // namespace NetworkProcess
