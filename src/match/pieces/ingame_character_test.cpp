/*
 * Starts a second animation 0.3 seconds into the first and expects the body to stay shrunk to
 * nothing, untouched by the first one's end.
 */
#include "match/pieces/ingame_character.h"

#include "match/script/test_script.h"

namespace {

struct IngameCharacterTest : ScriptedMatch {};

TEST_F(IngameCharacterTest, AnAnimationThatWasCutShortDoesNotEndTheNextOne) {
  begin("room seats=2");
  stage().start(stage().PlayCharAnimation(1, "bad", true));
  pass(0.3);
  stage().start(stage().PlayCharAnimation(1, "warp_open", false));
  pass(1);
  const auto body = stage().GetIngameCharacter(1)->RenderObject()->find("main/body");
  EXPECT_NEAR(body->scale().x, 0, 0.01);
}

}  // namespace
