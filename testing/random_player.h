// Plays without a plan: taps what can be tapped, types, drags, presses back and sometimes loses the
// connection. Everything that `Playing` checks is checked after each step.
#pragma once

#include <random>

#include "testing/playing.h"
#include "testing/seen_classes.h"

class RandomPlayer : public Playing {
 protected:
  RandomPlayer() { allowFlaw("popup_lose_cause/pivot"); }  // a tap slides it off the screen

  // Plays so many steps from where the game stands. The same seed takes the same steps. The first failure
  // ends it, and the last steps are printed.
  void playAtRandom(uint64_t seed, int steps);
  // Plays for so many minutes of the game's clock. It sits through some of its matches, and goes on after a
  // failure.
  void playAtLength(uint64_t seed, int minutes);
  std::vector<std::string> neverSeen() const { return seen_.missing(); }
  // What this player does before anything else. False: nothing now.
  virtual bool doesFirst() { return false; }
  int below(int end) { return static_cast<int>(chance_() % end); }
  static int fromEnvironment(const char* name, int otherwise);

 private:
  void play(uint64_t seed, int mostFindings, const std::function<bool()>& goesOn);
  void tellLastSteps(uint64_t seed);
  void watchProgress();
  void step();
  void follow();  // not always to the end
  void use(engine::Object& object);
  engine::Ref<engine::Object> leastUsed(const std::function<bool(const engine::Object&)>& counts);
  bool wantsMatch();

  std::mt19937_64 chance_;
  std::map<std::string, int> uses_;  // by path
  SeenClasses seen_;
  std::vector<std::string> done_;

  bool hasTime_ = false, staysInMatch_ = false;
  int32_t lastScene_ = SCENE_NONE;
  int matchesEnded_ = 0;
  // Times of the servers' clock, which goes on over a restart.
  int64_t lastTurnAt_ = 0, lastChoiceAt_ = 0, lastMatchAt_ = 0;
  std::map<int32_t, int> visits_;  // by scene
};
