#include "ui/parts/clip_parts.h"

#include "engine/log.h"
#include "ui/parts/object_tools.h"
#include "ui/parts/test_parts.h"

namespace {

using namespace engine;
using namespace widget;
using testing::ElementsAre;

struct ClipParts : PartsScreen {};

TEST_F(ClipParts, ClipsFollowEachOtherAndReachCode) {
  load(R"(<clip name="a" length="0.3"><event time="0.1" method="OnEvnet1"/></clip>
    <clip name="b" length="0.3"><event time="0.1" method="OnEvnet5"/>
      <event time="0.2" method="OnEventCharacterScaleMax"/></clip>
    <component class="AniControlSequence" _arrAnimation="b|a"/><component class="CommonAniEventHandler"/>
    <component class="LockIconAniEventHandler"/><component class="ActivationEventController"/>)");
  std::string told;
  the<CommonAniEventHandler>()._cbEvent1 = [&] { told += '1'; };
  the<CommonAniEventHandler>()._cbEvent5 = [&] { told += '5'; };
  the<LockIconAniEventHandler>()._cbCharacterScaleMax = [&] { told += 'x'; };
  the<ActivationEventController>()._action = [&] { told += '+'; };
  top->setActive(false);
  the<AniControlSequence>().ActiveAndPlay();
  frame(12);
  EXPECT_EQ(told, "+5x1");
}

TEST_F(ClipParts, SoundsComeAfterTheirDelayAndWithTheirClip) {
  // Sounds that nobody has made tell when they are asked for.
  std::vector<std::string> asked;
  const int listener = addLogListener([&](const LogEntry& entry) {
    if (const size_t name = entry.text.find("Sound/"); name != entry.text.npos)
      asked.emplace_back(entry.text.substr(name));
  });
  load(R"(<clip name="open" length="1"/>
    <component class="AttachSound"><_soundDatas _soundClip="FX_Late" _delayTime="1"/></component>
    <component class="AnimationAttatchSound"><_soundDatas _animationClip="open" _soundClip="FX_Open"/></component>)");
  frame(7);
  showAgain();
  frame(7);
  EXPECT_THAT(asked, ElementsAre());
  frame(5);
  for (int twice = 0; twice < 2; ++twice) {
    the<ClipPlayer>().play("open");
    frame(15);
  }
  EXPECT_THAT(asked, ElementsAre("Sound/FX_Late", "Sound/FX_Open", "Sound/FX_Open"));
  removeLogListener(listener);
}

TEST_F(ClipParts, AStorySceneLastsAsLongAsItsClips) {
  load(R"(<object path="Camera/img_panel/update_animation"><clip name="{a,b}" length="1.5"/></object>
    <component class="UIStoryScene_1"/>)");
  the<UIStoryScene_1>().Initialize();
  EXPECT_EQ(the<UIStoryScene_1>().EndTime(), 3);
}

TEST_F(ClipParts, ASkipJumpsAndIsToldOnce) {
  auto& player = anchor.add<ClipPlayer>();
  player.add(Clip::parse(R"(<clip name="ingame_my_turn" length="5"/>)"));
  AnimationSkipController skip;
  int told = 0;
  skip.SetCallback([&](const std::string&) { ++told; });
  skip.AddSkipEvent(player, "ingame_my_turn");
  skip.Start();
  player.play("ingame_my_turn");
  frame();
  EXPECT_EQ(told, 0);
  skip.CurrentAnimationSkip(player);
  frame(2);
  EXPECT_EQ(told, 1);
}

}  // namespace
