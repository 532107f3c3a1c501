#include "ui/parts/animation_parts.h"

#include "engine/broker.h"
#include "match/script/test_script.h"
#include "widgets/panel.h"

namespace {

struct AnimationParts : ScriptedMatch {};

TEST_F(AnimationParts, ClipsAreChosenAmongThoseThatThereAre) {
  engine::Object& thing = engine::Object::create("thing");
  auto& clips = thing.add<engine::ClipPlayer>();
  const auto clip = engine::Clip::parse(R"(<clip name="a" length="1"/>)");
  clips.add(clip);
  clips.add(clip, "c");
  auto& selector = thing.add<RandomAnimationSelector>();
  selector._randomAnimationList = "a|b|c";
  selector.PlayRandomAnimation(2);
  EXPECT_FALSE(clips.playing());
  selector.PlayRandomAnimation(1);
  EXPECT_TRUE(clips.playing("c"));
}

TEST_F(AnimationParts, TheMiddleOfTheScreenFadesWhenItIsTold) {
  using Fade = UIFadeController;
  begin();
  const auto middle = stage()._uiRoot->find("Anchor/Panel")->get<widget::Panel>();
  const auto after = [&](MessageFade message) {
    engine::Broker::common().publish(message);
    pass(0.4);
    return middle->alpha();
  };
  EXPECT_EQ(after({Fade::EMessages::None, Fade::EFades::FadeOut}), 1);
  EXPECT_EQ(after({Fade::EMessages::IngameUIRootAnchorCenter, Fade::EFades::FadeOut}), 0);
  EXPECT_EQ(after({Fade::EMessages::IngameUIRootAnchorCenter, Fade::EFades::FadeIn}), 1);
}

}  // namespace
