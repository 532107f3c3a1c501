// What the messages that start a match share: who sits where, what is played for, and the way out when it
// can't start.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "app/game_global.h"

// The players that a start names. `fillExtras(seat, entry)` adds what not every kind of start tells of them.
template <class Start, class FillExtras>
std::vector<std::shared_ptr<GameUser>> takenSeats(const Start& start, const FillExtras& fillExtras) {
  std::vector<std::shared_ptr<GameUser>> seats;
  for (size_t entry = 0; entry < start.playInfo.size(); ++entry) {
    if (start.playInfo[entry]._slotIndex == -1) continue;
    GameUser& seat = *seats.emplace_back(std::make_shared<GameUser>());
    *seat._userInfo = start.userInfo[entry];
    *seat._equipInfo = start.equipInfo[entry];
    seat._playInfo = start.playInfo[entry];
    seat._gameRecordInfo = start.gameRecordInfo[entry];
    fillExtras(seat, entry);
  }
  return seats;
}

void beginMatch(const auto& start, ROOM_INFO room, RoomState::Seats players) {
  room.roomGameStart = start.startMoney;
  room.roomGameMoney = start.gameMoney;
  room.multiplyValue = start.multiplyValue;
  global().beginMatch(std::move(room), std::move(players));
}

// False when nobody plays, a player or a seat is named twice, or there is no such seat.
bool areSeatsValid(const std::vector<std::shared_ptr<GameUser>>& seats);

// True, with a line in the log, while a match is played or loaded: the message must not replace its room. Who
// comes back into a match or watches one is told its room meanwhile.
bool refuseDuringMatch(std::string_view message);

// Logs the reason, leaves the room and tells the player that the match could not start. Who is in the match's
// scene already, or on the way to it, is led to the lobby first.
void failToStart(const std::string& why);
void tellOfFailedStart();  // to who is on the way out of the match's scene
