// Tutorials about content that opens at a level of the player.
#pragma once

#include <span>

struct TutorialGate {
  std::string_view tutorial;
  int32_t content;  // a Define::CONTENT_LEVEL_LIMIT
};

// Whether the player's level opens the tutorial. One without a gate is always open.
bool isTutorialOpen(std::span<const TutorialGate> gates, std::string_view tutorial);
