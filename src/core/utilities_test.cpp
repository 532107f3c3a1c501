/*
 * Tests small helpers: texts for chances and colors, search patterns, a dictionary, typed values
 * in a context, object trees and clips. Pure functions are run through tables of inputs and
 * expected results. Helpers that work on objects need a world, and its frames have to run before
 * routines go on or removed objects are really gone.
 */
#include <gmock/gmock.h>

#include "core/clip_sequences.h"
#include "core/color_texts.h"
#include "core/context.h"
#include "core/initial_consonants.h"
#include "core/object_trees.h"
#include "core/owned_items.h"
#include "core/pattern.h"
#include "core/probability.h"
#include "engine/sprite_renderer.h"
#include "engine/world.h"
#include "widgets/label.h"
#include "widgets/panel.h"

namespace {

using engine::Object;
using engine::Ref;
using testing::ElementsAre;
using testing::Pair;

TEST(Probability, IsWrittenAsAPercentage) {
  // In these cases the legacy form has three or four decimals, while the other drops trailing
  // zeros: 0.07 gives 7.000% and 7%. Tiny chances stay above zero in both, so 1e-9 is 0.0001% in
  // the legacy form.
  const struct {
    double chance;
    const char *text, *legacy;
  } cases[] = {{0, "0%", "0.000%"},
               {0.07, "7%", "7.000%"},
               {0.125, "12.5%", "12.500%"},
               {0.00125, "0.125%", "0.125%"},
               {0.0012345, "0.12345%", "0.1234%"},
               {0.00123456, "0.1234%", "0.1234%"},
               {0.00123551, "0.1236%", "0.1235%"},
               {0.000001234567, "0.0001234%", "0.0001%"},
               {0.0123004, "1.23004%", "1.2301%"},
               {0.01999967, "2%", "1.9999%"},
               {1e-9, "0.0000001%", "0.0001%"}};
  for (const auto& [chance, text, legacy] : cases) {
    EXPECT_EQ(util::GetProbValue(chance), text);
    EXPECT_EQ(util::GetProbValueLegacy(chance), legacy);
  }
}

TEST(Probability, ChoosesByWeight) {
  const std::pair<int, float> entries[] = {{7, 1}, {8, 0}, {9, 3}};
  std::map<int, int> picks;
  for (int i = 0; i < 2000; ++i) ++picks[util::Choose(entries).first];
  // The weights add up to 4, so the 1 stands for a quarter of 2000 picks. The tolerance is more
  // than three standard deviations, which makes a failure by chance rare.
  EXPECT_NEAR(picks[7], 500, 70);
  EXPECT_EQ(picks[8], 0);
  // When all weights are 0, the last entry is chosen.
  EXPECT_EQ(util::Choose(std::vector{0.f, 0.f, 0.f}), 2);
  // Values outside the range are not clamped: 15 lies at 1.5 times the range from 0 to 10, and 100
  // + 1.5 * 100 is 250.
  EXPECT_EQ(util::Remap(15.0, 0, 10, 100, 200), 250);
}

TEST(InitialConsonants, StandForTheirSyllables) {
  // A lone consonant becomes the range of all syllables that begin with it. Blanks, whole
  // syllables, vowels, clusters such as ㄳ and Latin letters add nothing.
  const std::pair<const char*, const char*> cases[] = {
      {"ㄱ ㄴ", "[가-깋][나-닣]"}, {"가ㄴ", "[나-닣]"}, {"ㅎ", "[하-힣]"}, {"ㄳㅏa", ""}};
  for (const auto& [word, pattern] : cases) EXPECT_EQ(util::GetPattern(word), pattern);
  // The two consonants match 검색, in the middle of the word.
  EXPECT_TRUE(Pattern(util::GetPattern("ㄱㅅ")).isFoundIn("빠른검색"));
}

TEST(ColorTexts, AreReadOrBlack) {
  // Takes exactly eight hexadecimal digits, in either case; one too few or a wrong one gives
  // opaque black.
  const std::pair<const char*, const char*> cases[] = {
      {"ff000080", "FF000080"}, {"FF00008", "000000FF"}, {"FF0000ZZ", "000000FF"}, {"", "000000FF"}};
  for (const auto& [text, read] : cases)
    EXPECT_EQ(util::GetHexStrFormColor(util::GetColorFromHexStr(text)), read);
  EXPECT_EQ(util::GetHexStrFormColor(util::GetColorFromHexStr_notAlpha("00FF00")), "00FF00FF");
}

TEST(CustomDictionary, KeepsTheOrderOfArrival) {
  CustomDictionary<int64_t, int> items;
  for (const int key : {900, 3, 41, 7}) items.Add(key, 0);
  items.Remove(3);
  // Writing to a present key keeps its place, whereas 3, removed and set again, moves to the end.
  items[900] = 1;
  items[3] = 2;
  // Clearing the original and changing the copy shows that they share no entries.
  auto copy = items;
  items.clear();
  copy.at(41) = 5;
  EXPECT_THAT(std::vector(copy.begin(), copy.end()),
              ElementsAre(Pair(900, 1), Pair(41, 5), Pair(7, 0), Pair(3, 2)));
  EXPECT_TRUE(items.find(7) == items.end());
}

// Stores an object of a derived class by value, by shared pointer and by plain pointer, and a
// component by handle, then asks for each as a base. What doesn't fit the type asked for gives the
// default or an empty handle.
TEST(Context, GivesDerivedClassesAsTheirBase) {
  struct Item {
    int id = 0;
  };
  struct Dice : Item {};
  engine::World world;
  auto& label = Object::create("label").add<widget::Label>();
  const auto dice = std::make_shared<Dice>(Dice{{4}});
  Context context;
  context.Set("value", *dice), context.Set("shared", dice), context.Set("pointer", dice.get());
  context.Set("handle", Ref<widget::Widget>(label)), context.Set("none", static_cast<Item*>(nullptr));

  EXPECT_EQ(context.GetValue<Item>("value").id, 4);
  EXPECT_EQ(context.GetValue<std::shared_ptr<Item>>("shared"), dice);
  EXPECT_EQ(context.GetValue<const Item*>("pointer"), dice.get());
  // A stored null counts as missing, so the default comes back.
  EXPECT_EQ(context.GetValue<Item*>("none", dice.get()), dice.get());
  EXPECT_EQ(context.GetValue<Ref<engine::Component>>("handle").get(), &label);
  // The handle was stored as one to a Widget; the object behind it decides that it can be read as
  // a Label but not as a Panel.
  EXPECT_EQ(context.GetValue<Ref<widget::Label>>("handle").get(), &label);
  EXPECT_FALSE(context.GetValue<Ref<widget::Panel>>("handle"));
  EXPECT_EQ(context.GetValue("value", -1), -1);
}

struct Utilities : testing::Test {
  engine::World world;
  Object& top = Object::create("top");

  void pass(double seconds) {
    // Stops at half a frame rather than at 0, so rounding errors left by the subtractions don't
    // add a frame.
    for (; seconds > 0.05; seconds -= 0.1) world.frame(0.1);
  }
  engine::ClipPlayer& playerWith(std::initializer_list<const char*> names) {
    auto& player = top.add<engine::ClipPlayer>();
    // The clips move nothing and last 1 s each, so only their names and times matter.
    for (const char* name : names) player.add(engine::Clip::parse("<clip length='1'/>"), name);
    return player;
  }
};

TEST_F(Utilities, ChildrenLeaveTheTreeAtOnce) {
  const Ref<Object> first = Object::create("row", &top);
  Object::create("head", &top), Object::create("row", &top);
  EXPECT_EQ(util::GetRootedPath(first.get()), "/top/row");
  // Removes both rows from the tree at once, although the objects themselves live until a frame
  // has run, as the check of `first` at the end shows.
  util::DestoryChildren(top, "row");
  // Ends the test here on failure, because the next line needs the child.
  ASSERT_EQ(top.childCount(), 1u);
  EXPECT_EQ(util::GetFullPath(&top.child(0)), "top/head");
  util::DestroyChildrenDetached(top);
  EXPECT_EQ(top.childCount(), 0u);
  pass(0.1);
  EXPECT_FALSE(first);
}

TEST_F(Utilities, AMirroredModelTellsAllItsMaterials) {
  auto& hidden = Object::create("hat", &top).add<engine::SpriteRenderer>();
  // Hidden parts have to be reached too, or the hat would keep the old factor when it is shown
  // later.
  hidden.object().setActive(false);
  util::FlipMesh(top, true, {2, 3, 4});
  EXPECT_EQ(top.scale(), engine::Vec3(-2, 3, 4));
  EXPECT_EQ(hidden.material().values.get<float>("_PivotFactor"), -2);
}

TEST_F(Utilities, ClipsPlayOneAfterAnother) {
  auto& player = playerWith({"in", "out"});
  // Indexes count from 0: 1 is the second clip, and 2, past the end, adds an empty text.
  EXPECT_EQ(util::GetAnimationClip(1, player) + util::GetAnimationClip(2, player), "out");
  int finished = 0;
  // Without a player the callback isn't called; otherwise the count at the end would be 2.
  engine::startFree(util::ProgressivePlayAnimation({}, {"in"}, [&](auto&) { ++finished; }));
  engine::startFree(
      util::ProgressivePlayAnimation(player, {"in", "absent", "out"}, [&](auto&) { ++finished; }));
  // The missing clip takes no time: `in` fills the first second and `out` the next, so 1.5 s lies
  // within `out` and 2.5 s after the end.
  pass(1.5);
  EXPECT_TRUE(player.playing("out"));
  EXPECT_EQ(finished, 0);
  pass(1);
  EXPECT_EQ(finished, 1);
}

TEST_F(Utilities, AnObjectIsShownWhileItsStatePlays) {
  playerWith({"idle", "flash"});
  auto& machine = top.add<engine::StateMachine>();
  machine.states = {{"idle", "", ""}, {"flash", "", ""}};
  const auto show = [&](const char* state) {
    engine::startFree(util::DelayDeactiveByAnimator(top, machine, state));
  };
  // A state that the machine doesn't have hides the object at once.
  show("absent");
  EXPECT_FALSE(top.active());
  // Shows the object again; the clip lasts 1 s, so it is still visible at 0.8 s and hidden at 1.2
  // s.
  show("flash"), pass(0.8);
  EXPECT_TRUE(top.active());
  pass(0.4);
  EXPECT_FALSE(top.active());
  show("flash"), machine.play("idle"), pass(0.1);
  EXPECT_FALSE(top.active()) << "the state was left early";
}

}  // namespace
