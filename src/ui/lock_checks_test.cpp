#include "ui/lock_checks.h"

#include "testing/playing.h"

namespace {

struct LockChecks : Playing {};

TEST_F(LockChecks, AGuildNameIsRefusedForItsFirstProblem) {
  for (const auto& [name, reason] :
       {std::pair{"[", "A guild's name has 2 to 12 letters."}, {"a#b[c", "\"[\" can't be used here."}}) {
    EXPECT_FALSE(util::IsPossibleGuildName(name));
    waitFor(reason);
    tap("btn_ok");
  }
  EXPECT_TRUE(util::IsPossibleGuildName("주사위왕국의기사단"));
}

}  // namespace
