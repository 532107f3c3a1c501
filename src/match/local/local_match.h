// Matches on this device: two people who share it, or one against the computer.
#pragma once

#include "app/room_state.h"

enum class LocalMatchKind { two, computer, demo };  // demo: the computer plays both seats
LocalMatch localMatch(LocalMatchKind kind);

void beginLocalMatch(const LocalMatch& match);

// For the command line: "--match two", "computer" or "demo" begins with a match, "--seed N" makes chance
// repeat itself. Takes its words out. Throws std::invalid_argument with a text for the user.
std::optional<LocalMatch> matchAskedFor(std::vector<std::string>& words);
uint64_t parseSeed(const std::string& text);
