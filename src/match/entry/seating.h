// What holds for each match that begins, whoever forms its room.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

struct GameUser;

// False when nobody plays, a player or a seat is named twice, or there is no such seat.
bool isSeating(const std::vector<std::shared_ptr<GameUser>>& seats);

// The room of a match that is being played or loaded is not replaced under it.
bool isOutOfPlace(std::string_view message);

// Leads to the lobby and says so there.
void failToStart(const std::string& why);
