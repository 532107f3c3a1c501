#include "match/script/test_script.h"

namespace {

using MatchEndingTest = ScriptedMatch;
using Type = Define::PLAY_TYPE;

TEST_F(MatchEndingTest, OnlyAPracticeThatBreaksLeadsOut) {
  const std::string broken = "MATCHING_NOTICE cause=3";
  begin("room views=0 playType=" + std::to_string(Type::PLAY_TYPE_AI_2) + "\nMATCHING_NOTICE cause=1");
  EXPECT_FALSE(global().Users.empty());
  global().RoomInfo.playType = Type::PLAY_TYPE_FREE_INDIVIDUAL_2;
  play(broken);
  EXPECT_FALSE(global().Users.empty());
  global().RoomInfo.playType = Type::PLAY_TYPE_AI_2;
  send(broken), frame();
  EXPECT_TRUE(global().Users.empty());
  EXPECT_EQ(global()._nextScene, GameGlobal::SCENE::SCENE_LOBBY);
}

}  // namespace
