// Plays every script of src/maps as the player on seat 1, as the opponent on seat 2 and as a spectator.
#include <filesystem>
#include <fstream>

#include "engine/assets.h"
#include "match/core/calm.h"
#include "match/script/test_script.h"
#include "testing/sight.h"
#include "widgets/label.h"

namespace {

namespace fs = std::filesystem;

struct Showing {
  fs::path script;
  std::string me;
};
void PrintTo(const Showing& showing, std::ostream* out) { *out << showing.script << " as " << showing.me; }

// Directory iteration has no fixed order, so the scripts are sorted to keep the tests in the same
// order on each run. Two scripts give six showings.
std::vector<Showing> showings() {
  std::vector<fs::path> scripts;
  std::error_code noFolder;  // run from elsewhere: gtest fails a suite without any instance
  for (const auto& entry : fs::recursive_directory_iterator("src/maps", noFolder))
    if (entry.path().extension() == ".txt" && entry.path().stem() != "CMakeLists")
      scripts.push_back(entry.path());
  std::ranges::sort(scripts);
  std::vector<Showing> all;
  for (const fs::path& script : scripts)
    for (const char* me : {"1", "2", "watcher"}) all.push_back({script, me});
  return all;
}

struct Themes : ScriptedMatch, testing::WithParamInterface<Showing> {
  static constexpr double patience = 20;  // seconds until a cue has to come true

  // Carries out one cue. The argument is split at its first slash: "A/b/c" looks for the path
  // "b/c" in "A", and "A" alone has an empty path. An empty text accepts whatever the object says.
  void act(ScriptLine cue) {
    const size_t slash = cue.argument.find('/');
    const std::string name = cue.argument.substr(0, slash);
    const std::string path = slash == std::string::npos ? "" : cue.argument.substr(slash + 1);
    const std::string text = cue.takeText("text", "");
    const auto says = [&](const engine::Object& object) {
      const auto label = object.get<widget::Label>();
      return text.empty() || (label && label->text().find(text) != std::string::npos);
    };
    const auto isShown = [&] { return shown(name, path) && says(*shown(name, path)); };

    if (cue.word == "picture") {
      if (GetParam().me != "1" && cue.isFor("everybody")) return;  // one of each is enough
      picture(GetParam().script.stem().string() + '_' + cue.argument + '_' + GetParam().me);
    } else if (cue.word == "tapBlock") {
      pass(0.5);
      tapBlock(static_cast<int32_t>(cue.number()));  // a question takes no tap at first
    } else if (cue.word == "never") {
      // Gives the thing up to 60 seconds to turn up, but stops early once the match is calm.
      // Running out of time is no failure here; only being shown at the end is.
      passUntil([&] { return isShown() || isCalm(*script->match()); }, 60);
      pass(0.1);
      ASSERT_FALSE(isShown()) << cue.where() << " is shown";
    } else if (cue.word == "hidden") {
      ASSERT_TRUE(passUntil([&] { return !isShown(); }, patience)) << cue.where() << " stays shown";
    } else {
      // Words not named above land here too: they wait until the thing is shown, and "tap" then
      // also taps it.
      ASSERT_TRUE(passUntil(isShown, patience)) << cue.where() << " is not shown";
      if (cue.word == "tap") {
        pass(0.5);
        tap(name, path);
      }  // what has just opened is still moving
    }
  }
};

TEST_P(Themes, PlayTheirScript) {
  std::ostringstream text;
  text << std::ifstream(GetParam().script).rdbuf();
  engine::assets::recordMissing(true);
  script = ScriptPlayer::begin(text.str(), GetParam().me);
  script->hasActor = true;
  // The script halts at each cue until it is reset. The loop ends when the script is done or when
  // 180 seconds bring neither a cue nor the end, which the assertion below tells apart.
  while (passUntil([this] { return script->isDone() || script->cue; }, 180) && script->cue) {
    // A fatal assertion only leaves the function it stands in, so without this macro the test
    // would go on after a failed cue.
    ASSERT_NO_FATAL_FAILURE(act(*script->cue));
    script->cue.reset();
  }
  ASSERT_TRUE(script->isDone()) << "the script stands at " << script->where();
  pass(1);
  EXPECT_THAT(sight::missingContent(), testing::IsEmpty());

  std::vector<std::string> sent, unfit;
  const auto asked = script->requestsSinceEntry();
  const auto& awaited = script->awaited();
  for (size_t i = 0; i < asked.size(); ++i) {
    sent.push_back(scriptLineOf(*asked[i]));
    // Requests are matched by position: with two awaited lines, a third request is unfit whatever
    // it holds.
    if (i >= awaited.size() || !awaited[i].describes(*asked[i])) unfit.push_back(sent.back());
  }
  EXPECT_THAT(unfit, testing::IsEmpty()) << "not awaited so, of " << testing::PrintToString(sent);
}

// GoogleTest needs unique names made of letters, digits and underscores, so script file names must
// keep to these and must not repeat, even in different folders.
INSTANTIATE_TEST_SUITE_P(All, Themes, testing::ValuesIn(showings()), [](const auto& one) {
  return one.param.script.stem().string() + "_as_" + one.param.me;
});

}  // namespace
