/*
 * Checks over running frames that particles take their queue from the panel above them and their
 * emitting shape from two gauges, and that finished effects switch off and come back. Places are
 * given in layout units and compared in world units.
 */
#include "ui/parts/effect_parts.h"

#include "ui/parts/test_parts.h"
#include "widgets/progress_bar.h"

namespace {

using namespace engine;
using namespace widget;

struct EffectParts : PartsScreen {};

TEST_F(EffectParts, ParticlesFollowTheirPanelAndTheirGauge) {
  load(R"(<sprite path="below" sprite="common/white"/>
    <progress path="{now,before}" width="212"/>
    <panel path="panel" depth="50"><sprite path="own" sprite="common/white"/>
      <particles path="sparks" at="72,0" texture="Sprite/effect_star">
      <component class="ParticleScaleAlphaAdditive"/><component class="ParticlePanelQueueSync"/>
      <component class="ParticleGaugeMatcher" targetGauge="now" forwardGauge="before"/></particles></panel>)");
  auto& sparks = the<ParticleSystem>("panel/sparks");
  frame();
  // The component has no callback that does this. It comes before the values are set, so their
  // changes have to reach updateShape() through the handlers.
  the<ParticleGaugeMatcher>("panel/sparks").Initialize();
  the<ProgressBar>("now").setValue(0.8f);
  the<ProgressBar>("before").setValue(0.5f);
  Screen::draw();
  frame(2);
  EXPECT_GT(sparks.material().queue, 3000);
  EXPECT_EQ(sparks.material().queue, the<Panel>("panel").firstQueue());
  EXPECT_TRUE(sparks.material().texture());
  // The particles stand at 72, and 72 / 360 = 0.2 in the world; the factor 360 below turns world
  // lengths back into layout units.
  EXPECT_NEAR(sparks.material().get<Color>("_Center").r, 0.2f, 0.001f);
  // In the world, 30% of the gauge's 200 units, and 30 right of its middle.
  const Matrix toWorld = sparks.object().toWorld();
  EXPECT_NEAR(toWorld.direction(sparks.shapeScale).x * 360, 60, 0.1f);
  EXPECT_NEAR(toWorld.direction(sparks.shapePosition).x * 360, 30, 0.1f);
}

TEST_F(EffectParts, FinishedEffectsSwitchOffAndPlayAgain) {
  Object& effect = Object::create("effect");
  Object &once = Object::create("once", &effect), &endless = Object::create("endless", &effect);
  once.add<ParticleSystem>();
  endless.add<ParticleSystem>().loop = true;
  effect.add<ParticleSystemAutoDeactive>();
  frame(25);
  EXPECT_TRUE(!once.active() && endless.active());
  // enabled() comes with a switch from off to on, so the object has to go off first.
  effect.setActive(false);
  effect.setActive(true);
  frame(2);
  EXPECT_TRUE(once.active());
}

}  // namespace
