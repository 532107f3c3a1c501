// What the chats of the lobby, of matches and of spectators have in common.
#pragma once

#include <cstdint>
#include <deque>
#include <string>

#include "data/records/names.h"

// A line of any chat, with its sender's name in the colour of their VIP grade.
std::string MakeChatString(std::string_view text, std::string_view nickname, int32_t vipGrade, int32_t sex);

// A line of the game's own among those of players. It begins with a sign that nobody can write, or a player called
// "Notice" would speak for the operators.
std::string gamesLine(std::string_view line);

// What a player has written, without markup and banned words. It is cut after `longest` bytes; a line that is
// to be sent is passed whole, because its length is checked on sending.
std::string cleanedChat(std::string_view written, size_t longest = data::longestWritten);

// Allows at most three lines in ten seconds.
class SendLimit {
 public:
  int64_t secondsToWait();  // 0: a line may be sent
  void spend();

 private:
  std::deque<double> sent_;  // real time
};
