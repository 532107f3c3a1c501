/*
 * Opens a small scene chosen by name, for trying dice throws, dice bounces or team colours on
 * their own. openBench takes the --bench option, finds the matching builder, creates the app and
 * the world, and lets the builder fill that world before the loop runs. buildBench uses the same
 * builders but creates neither app nor world, so that is left to its caller.
 */
#include "devtools/bench.h"

#include "devtools/dice_bench.h"
#include "devtools/inspector.h"
#include "devtools/scene_tests.h"
#include "engine/assets.h"
#include "engine/switches.h"
#include "match/board/board_place.h"
#include "ui/main_camera.h"
#include "widgets/label.h"
#include "widgets/listener.h"
#include "widgets/make.h"
#include "widgets/panel.h"
#include "widgets/root.h"

namespace devtools {

namespace {

using engine::Object;

// The name matters beyond display: buildColors finds its corner by the name given here.
void anchor(Object& screen, std::string_view name, widget::Side side) {
  auto& anchor = widget::addChild(screen, name).add<widget::Anchor>();
  anchor.side = side;
  anchor.place();
}

// The cameras of a match, and a screen with two of its corners.
Object& addScreen() {
  addMainCamera().background = engine::Color::hex(boardGrass);
  addDiceAndUiCameras();
  Object& screen = Object::create("UIRoot");
  screen.setLayer(engine::layerByName("UI"));
  screen.add<widget::Root>();
  screen.add<widget::Panel>();
  anchor(screen, "AnchorBottom", widget::Side::bottom);
  anchor(screen, "AnchorTopLeft", widget::Side::topLeft);
  return screen;
}

void buildThrow() {
  addScreen();
  Object::create("TestThrowDice").add<TestThrowDice>();
}

// Replays the bounce by switching the die off and on again after each pause, until the die is
// gone. It holds a Ref, which can be tested for that, instead of a plain reference.
engine::Routine bounceAgain(engine::Ref<DiceBounceGenerator> die) {
  constexpr double pause = 3;
  while (die) {
    co_await engine::seconds(pause);
    // The die may have been destroyed during the wait, so it is tested again before use.
    if (!die) break;
    die->setEnabled(false);
    die->setEnabled(true);
  }
}

void buildBounce() {
  addScreen();
  Object& table = Object::create("DiceList");
  table.setAngles({-45, 0, 0});
  using Player = DiceBounceGenerator::PlayerType;
  for (const auto& [name, player, left] :
       {std::tuple("dice_Tr", Player::Player1, -0.3f), std::tuple("dice_Tr2", Player::Player2, 0.3f)}) {
    Object& place = Object::create(std::string(name) + "_place", &table);
    place.setPosition({left, 0, 0});
    Object& bench = Object::create(name, &place);
    auto& clips = bench.add<engine::ClipPlayer>();
    constexpr int drawn = 3;  // the fourth way has the third one's clip
    for (int way = 1; way <= DiceBounceGenerator::ways; ++way) {
      // The file name carries the prefix dice_throw_, while the clip is added under the name
      // without that argument. For way 4 the file uses min(4, 3) = 3, but the added name still
      // uses 4, so each way can be played by its own number.
      const std::string file = DiceBounceGenerator::clipOf(player, std::min(way, drawn), "dice_throw_");
      if (const auto clip = engine::assets::clip("Effect/anim/" + file))
        clips.add(clip, DiceBounceGenerator::clipOf(player, way));
    }
    bench.setActive(false);  // inactive until all fields are set
    auto& die = bench.add<DiceBounceGenerator>();
    die.playerType = player;
    die.bounceEffectA = {"Effect/Prefab/dice/dice_effect_bounce_01_0"};
    die.bounceEffectB = {"Effect/Prefab/dice/dice_effect_bounce"};
    bench.setActive(true);
    table.setLayer(engine::layerByName("Dice"), true);
    // The routine is started free of the die, because it disables that die itself and has to go on
    // afterwards.
    engine::startFree(bounceAgain(die), "bounceAgain");
  }
}

void buildColors() {
  Object& screen = addScreen();
  Object& bench = Object::create("CharacterTeamColorTest");
  bench.setPosition({-1.5f, 0, 0});
  bench.setActive(false);  // inactive until all fields are set
  auto& colors = bench.add<CharacterTeamColorTest>();
  colors.test_characters.assign(4, "Prefab/INGAME_CURSOR_TURN");
  bench.setActive(true);

  Object& refresh = widget::addChild(*screen.find("AnchorTopLeft"), "Refresh");
  // Half the button's size of 100 inward from the corner, so a button centred here stays on the
  // screen.
  refresh.setPosition({50, -50, 0});
  auto& button = widget::addSprite(refresh, "common", "button_green");
  button.setSize(100, 100);
  auto& label = widget::addChild(refresh, "label").add<widget::Label>();
  label.setDepth(1);
  label.setSize(90, 40);
  label.setText("Refresh");
  widget::addWidgetCollider(refresh);
  // The lambda refers to the component itself, which belongs to the bench object and so outlives
  // this function.
  widget::Listener::of(refresh).click.set([&colors](Object&) { colors.Refresh(); }, &colors);
}

// Used both when the option is taken and in the error for an unknown name, so it has to match the
// keys in benchOf.
constexpr const char* benchNames = "throw, bounce or colors";
using Build = void (*)();

// An unknown name throws instead of giving null, so callers can use the result without a test.
Build benchOf(std::string_view name) {
  // The keys are views of string literals, which last as long as the program.
  static const std::map<std::string_view, Build> benches{
      {"throw", buildThrow}, {"bounce", buildBounce}, {"colors", buildColors}};
  const auto found = benches.find(name);
  if (found == benches.end()) throw std::invalid_argument(std::string("--bench takes ") + benchNames);
  return found->second;
}

}  // namespace

void buildBench(std::string_view name) { benchOf(name)(); }

std::optional<int> openBench(engine::AppOptions& options) {
  const auto name = engine::takeValue(options.rest, "--bench", benchNames);
  // An empty result tells the caller that no bench was asked for, as opposed to an exit code from
  // one that ran.
  if (!name) return {};
  // Looked up before the app is created, so a wrong name fails before there is anything to open.
  const Build build = benchOf(*name);
  options.title = *name;
  engine::App app(options);
  // Declared after the app and so destroyed before it; the builder's objects need it to exist
  // first.
  engine::World world;
  startInspector();
  build();
  return app.run(world);
}

}  // namespace devtools
