// Plays without a plan: taps what can be tapped, types, drags, presses back and sometimes loses the
// connection. Everything that `Playing` checks is checked after each step.
#pragma once

#include <random>

#include "testing/playing.h"

class RandomPlayer : public Playing {
 protected:
  // From where the game stands. The same seed takes the same steps; the first failure ends it and tells the
  // last.
  void playAtRandom(uint64_t seed, int steps);
  std::vector<std::string> neverSeen() const;  // classes of screens, popups and rows

 private:
  void step();
  void use(engine::Object& object);
  engine::Ref<engine::Object> leastUsed();
  void noteWhatIsShown();
  int below(int end) { return static_cast<int>(chance_() % end); }

  std::mt19937_64 chance_;
  std::map<std::string, int> uses_;  // by path
  std::set<const engine::ComponentType*> seen_;
  std::vector<std::string> done_;
};
