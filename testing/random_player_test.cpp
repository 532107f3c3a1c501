#include "testing/random_player.h"

namespace {

int fromEnvironment(const char* name, int otherwise) {
  const char* given = std::getenv(name);
  return given != nullptr ? std::atoi(given) : otherwise;
}

TEST_F(RandomPlayer, FindsNothingWrong) {
  playAtRandom(fromEnvironment("PAVLEK_SEED", 1), fromEnvironment("PAVLEK_STEPS", 150));
  std::string names;
  for (const std::string& name : neverSeen()) names += ' ' + name;
  std::printf("The random player never saw:%s\n", names.c_str());
}

}  // namespace
