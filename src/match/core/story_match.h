// Whether the match is a stage of the story, which sets this. Reached by `gameState<StoryMatch>()`.
#pragma once

struct StoryMatch {
  bool isPlaying = false;
  bool isTutorial = false;  // one of the stages that teach the game
  bool isResultReceived = false;
};
