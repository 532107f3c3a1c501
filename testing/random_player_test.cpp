#include "testing/random_player.h"

namespace {

int fromEnvironment(const char* name, int otherwise) {
  const char* given = std::getenv(name);
  return given != nullptr ? std::atoi(given) : otherwise;
}

TEST_F(RandomPlayer, FindsNothingWrong) {
  playAtRandom(fromEnvironment("PAVLEK_SEED", 1), fromEnvironment("PAVLEK_STEPS", 150));
}

// From the logos on, so that it signs in as a person does and gets back in after a lost connection.
struct LongWalk : RandomPlayer {
  LongWalk() {
    using enum servers::AccountKind;
    startsAsAWhole = true;
    account = std::array{newPlayer, sample, hoarder}[seed % 3];
    language = seed % 2 == 0 ? "kr" : "en";
  }
  const unsigned seed = fromEnvironment("PAVLEK_SEED", 1);
};

TEST_F(LongWalk, FindsNothingWrong) {
  playAtLength(seed, fromEnvironment("PAVLEK_MINUTES", 3));
  std::string names;
  for (const std::string& name : neverSeen()) names += ' ' + name;
  std::printf("The random player never saw:%s\n", names.c_str());
}

}  // namespace
