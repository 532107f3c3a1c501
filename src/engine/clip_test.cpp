#include "engine/clip.h"

#include <gmock/gmock.h>

#include "engine/world.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

struct Lamp : Component {
  float glow = 0;
  Color color;
  int changes = 0;
  std::vector<std::string> heard;
  void fields(FieldVisitor& f) override {
    f("glow", glow);
    f("color", color);
  }
  void fieldsChanged() override { ++changes; }
  void Hear(std::string what) {
    heard.push_back(what + "@" + std::to_string(std::lround(object().position().x)));
    if (what == "stop") object().get<ClipPlayer>()->stop();
    if (what == "again") object().get<ClipPlayer>()->replay("other");
    if (what == "hold") object().get<ClipPlayer>()->state("held")->speed = 0;
    if (what == "hide") object().setActive(false);
    if (what == "die") object().destroyNow();
  }
};
const ComponentClass<Lamp> registered{"Lamp", {{"Hear", &Lamp::Hear}}};

struct ClipTest : testing::Test {
  World world;
  Object& object = Object::create("lamp");
  Lamp& lamp = object.add<Lamp>();
  ClipPlayer& player = object.add<ClipPlayer>();
  void add(std::string_view text) { player.add(Clip::parse(text)); }
  std::vector<std::string> heard() { return std::exchange(lamp.heard, {}); }
  ClipTest() {
    add(R"(<clip name="go"> <move at.x="linear 0:0 1:10"/> <event time="0" method="Hear" argument="a"/>
        <event time="0.5" method="Hear" argument="b"/> <event time="0.5" method="Hear" argument="c"/>
        <event time="1" method="Hear" argument="d"/> </clip>)");
    add(R"(<clip name="other" length="0.5"> <event time="0.25" method="Hear" argument="o"/> </clip>)");
  }
};

TEST_F(ClipTest, MovesPlacesActivityAndFields) {
  Object& bulb = Object::create("bulb", &object);
  add(R"(<clip name="all">
      <move color="0:#ff000000 1:#ff0000" glow="0:1 1:3"/>
      <move path="bulb" scale="0:1 1:2" at="0:1,2 1:3,4" angles="linear 0:0,0,0 1:0,0,90"
            active="0:1 0.5:0"/></clip>)");
  bulb.setPosition({0, 0, 7});
  player.sample("all", 0.5f);
  EXPECT_EQ(lamp.color, Color(1, 0, 0, 0.5f));
  EXPECT_EQ(lamp.glow, 2);
  EXPECT_EQ(lamp.changes, 1);
  EXPECT_EQ(bulb.scale(), Vec3(1.5f, 1.5f, 1.5f));
  EXPECT_EQ(bulb.position(), Vec3(2, 3, 7));
  EXPECT_NEAR(bulb.angles().z, 45, 1e-3);
  EXPECT_FALSE(bulb.active());
  EXPECT_FALSE(player.playing());
  player.sample("all", 0.45f);
  EXPECT_TRUE(bulb.active()) << "until its key";
}

TEST_F(ClipTest, OneLineMovesSeveral) {
  add(R"(<clip name="all"><move path="bulb_{1..2}" at.x="0:5"/></clip>)");
  for (const char* name : {"bulb_1", "bulb_2", "bulb_3"}) Object::create(name, &object);
  player.sample("all", 0);
  EXPECT_EQ(object.find("bulb_1")->position().x, 5);
  EXPECT_EQ(object.find("bulb_2")->position().x, 5);
  EXPECT_EQ(object.find("bulb_3")->position().x, 0);
}

TEST_F(ClipTest, AClipWithoutLengthSetsItsPose) {
  add(R"(<clip name="set"><move at.x="0:5"/></clip>)");
  player.play("set");
  world.frame(0.1);
  EXPECT_EQ(object.position().x, 5);
}

TEST_F(ClipTest, EveryEventFiresInOrderWithThePoseOfItsTimeHoweverLongTheFrame) {
  for (const float scale : {1.f, 10.f}) {
    world.time.scale = scale;
    EXPECT_TRUE(player.play("go"));
    for (int i = 0; i < 12; ++i) world.frame(0.15);
    EXPECT_THAT(heard(), ElementsAre("a@0", "b@5", "c@5", "d@10"));
    EXPECT_EQ(object.position().x, 10);  // the last pose stays
    EXPECT_FALSE(player.playing());
    EXPECT_EQ(player.state("go")->time, 0);
  }
  player.state("go")->wrap = Wrap::loop;
  player.play("go");
  world.frame(0.1);
  heard();
  world.frame(0.25);  // two and a half rounds
  EXPECT_THAT(heard(), ElementsAre("a@0", "b@5", "c@5", "d@10", "a@0", "b@5", "c@5", "d@10", "a@0"));
}

TEST_F(ClipTest, ALoopOfANanosecondEndsEachFrame) {
  add(R"(<clip name="short" length="0.000000001" wrap="loop"><event time="0" method="Hear" argument="s"/></clip>)");
  player.play("short");
  world.frame(1);
  world.frame(1);
  EXPECT_TRUE(player.playing("short"));
}

TEST_F(ClipTest, PlaysInReverse) {
  player.state("go")->time = 1;
  player.state("go")->speed = -1;
  player.play("go");
  world.frame(0);
  EXPECT_EQ(object.position().x, 10);
  world.frame(0.6);
  EXPECT_NEAR(object.position().x, 4, 1e-3);
  world.frame(0.6);
  EXPECT_THAT(heard(), ElementsAre("d@10", "c@5", "b@5", "a@0"));
  EXPECT_FALSE(player.playing());
}

TEST_F(ClipTest, OneAtATimeAndTheOthersQueue) {
  EXPECT_FALSE(player.play("unknown"));
  EXPECT_FALSE(player.queue("unknown"));
  player.play("go");
  world.frame(0.3);
  EXPECT_TRUE(player.play("go"));  // does not rewind
  EXPECT_NEAR(player.state("go")->time, 0.3, 1e-6);
  player.queue("other");
  player.queue("go");
  EXPECT_TRUE(player.playing("other"));
  world.frame(1);
  EXPECT_TRUE(player.state("other")->enabled);
  world.frame(1);
  EXPECT_THAT(heard(), ElementsAre("a@0", "b@5", "c@5", "d@10", "o@10"));
  EXPECT_TRUE(player.state("go")->enabled);
  player.queue("other", ClipPlayer::Queue::now);
  EXPECT_FALSE(player.playing("go"));
  EXPECT_TRUE(player.playing("other"));
  world.frame(0.3);
  EXPECT_TRUE(player.replay("other"));
  EXPECT_EQ(player.state("other")->time, 0);
}

TEST_F(ClipTest, WhoWaitsForAClipGoesOnWhenItCannot) {
  std::vector<std::string> over;
  const auto waitFor = [&](std::string name) {
    return startFree([](ClipPlayer* player, std::string name, std::vector<std::string>* over) -> Routine {
      co_await player->run(name);
      over->push_back(name);
    }(&player, name, &over));
  };
  waitFor("unknown");
  EXPECT_THAT(over, ElementsAre("unknown"));
  waitFor("go");
  world.frame(0.9);
  EXPECT_THAT(over, ElementsAre("unknown"));
  waitFor("other");
  EXPECT_THAT(over, ElementsAre("unknown"));
  world.frame(0.1);
  EXPECT_THAT(over, ElementsAre("unknown", "go"));
  world.frame(0.6);
  EXPECT_THAT(over, ElementsAre("unknown", "go", "other"));
  waitFor("go");
  object.setActive(false);
  world.frame(0.1);
  EXPECT_THAT(over, ElementsAre("unknown", "go", "other", "go"));
  EXPECT_TRUE(player.playing("go"));  // the clip goes on when the object is shown again
}

TEST_F(ClipTest, WhatComesWithTheObjectComesAnewWithIt) {
  add(R"(<clip name="come"> <move at.x="linear 0:0 1:10"/> </clip>)");
  add(R"(<clip name="called"> <move at.x="linear 0:20 1:30"/> </clip>)");
  player.defaultClip = "come";
  player.playAutomatically = true;
  const auto showAgain = [&] {
    object.setActive(false);
    object.setActive(true);
    world.frame(0.1);
  };
  showAgain();
  world.frame(0.8);
  showAgain();
  EXPECT_NEAR(object.position().x, 1, 0.01);
  player.play("called");
  world.frame(0.5);
  showAgain();
  EXPECT_NEAR(object.position().x, 26, 0.01);
}

Routine playAt(Phase phase, ClipPlayer& player) {
  co_await at(phase);
  player.replay("come");
}

TEST_F(ClipTest, WhatBeginsLateInAFrameIsDrawnInItsFirstPose) {
  struct Placer : Component {
    void lateUpdate() override { object().setPosition({object().position().x, 7, 0}); }
  };
  object.add<Placer>();
  add(R"(<clip name="come"> <move at.x="linear 0:20 1:30" at.y="0:0"/>
      <event time="0" method="Hear" argument="come"/> </clip>)");
  for (const Phase phase : {Phase::animation, Phase::lateUpdate}) {
    object.setPosition({});
    startFree(playAt(phase, player), "play");
    world.frame(0.1);
    EXPECT_EQ(object.position().x, 20);
    if (phase == Phase::animation) EXPECT_EQ(object.position().y, 7);
    EXPECT_THAT(heard(), ElementsAre());
    world.frame(0.1);
    EXPECT_NEAR(object.position().x, 21, 0.01);
    EXPECT_THAT(heard(), ElementsAre("come@20"));
  }
}

TEST_F(ClipTest, AnEventMayTakeOver) {
  add(R"(<clip name="held" length="1"> <event time="0.2" method="Hear" argument="hold"/>
      <event time="0.4" method="Hear" argument="later"/> </clip>)");
  player.play("held");
  world.frame(0.1);
  world.frame(2);
  world.frame(2);
  EXPECT_THAT(heard(), ElementsAre("hold@0"));
  player.state("held")->speed = 1;
  world.frame(2);
  EXPECT_THAT(heard(), ElementsAre("later@0"));

  for (const char* what : {"stop", "again", "hide", "die"}) {
    player.add(Clip::parse("<clip name='x' length='1'> <event time='0.2' method='Hear' argument='" +
                           std::string(what) +
                           "'/> <event time='0.3' method='Hear' argument='lost'/> </clip>"));
    object.setActive(true);
    player.play("x");
    world.frame(0.1);
    const Ref<Object> alive(object);
    const auto before = lamp.heard.size();
    world.frame(0.9);
    if (alive) EXPECT_EQ(lamp.heard.size(), before + 1) << what;
  }
}

TEST_F(ClipTest, CopiesHaveTheSameClipsAndStartByThemselves) {
  player.defaultClip = "other";
  player.playAutomatically = true;
  Object& copy = object.instantiate();
  EXPECT_TRUE(copy.get<ClipPlayer>()->playing("other"));
  EXPECT_TRUE(copy.get<ClipPlayer>()->has("go"));
  EXPECT_FALSE(player.playing());
}

TEST(ClipText, SaysWhatIsWrong) {
  std::string events;
  for (int i = 0; i < 1000; ++i) events += "<event time='0' method='m'/>";
  const std::pair<std::string, const char*> cases[] = {
      {"<clip><move at='0:1 x'/></clip>", "at=\"0:1 x\": \"x\" is no key"},
      {"<clip><move at='1:1 0:2'/></clip>", "order of time"},
      {"<clip><move at='0:1,2 1:2'/></clip>", "different numbers"},
      {"<clip><move color='0:#12'/></clip>", "no colour"},
      {"<clip wrap='often'/>", "once or loop"},
      {"<clip length='1'><event time='2' method='Late'/></clip>", "event Late comes after"},
      {"<clip><event method='Late'/></clip>", "has no time"},
      {"<clip><turn/></clip>", "no <turn>"},
      {"<clip><move path='a{0..99}' at='0:1,2'/>" + events + "</clip>", "too many events"},
      {"<clip", "tag"},
  };
  for (const auto& [text, problem] : cases) {
    try {
      Clip::parse(text);
      ADD_FAILURE() << text;
    } catch (const std::invalid_argument& error) {
      EXPECT_THAT(error.what(), HasSubstr(problem)) << text;
    }
  }
}

}  // namespace
}  // namespace engine
