/*
 * Plays matches with the board drawn and checks what each piece shows: its character's body, the
 * owner mark below it and the ring of a ladder ranker. The scripted tests seat the players with
 * begin, send messages with play and read sprites under the piece's render object. The last test
 * goes through the online client instead, so the rank comes from the player's record.
 */
#include "app/schedules.h"
#include "core/game_state.h"
#include "data/records/rows_decoration.h"
#include "engine/sprite_renderer.h"
#include "match/board/fixed_character.h"
#include "match/entry/match_making.h"
#include "match/entry/test_online.h"
#include "match/pieces/ingame_character.h"
#include "match/script/test_script.h"
#include "text/format.h"

namespace {

struct Pieces : ScriptedMatch {
  engine::Object& model(int64_t id) const { return *stage().GetIngameCharacter(id)->RenderObject(); }
};

TEST_F(Pieces, EachPlayerWalksAsTheirOwnCharacter) {
  begin(
      "room seats=4\nseat 1 character.iteminfo_char_ID=11\nseat 2 character.iteminfo_char_ID=12\n"
      "seat 3 character.iteminfo_char_ID=3\nseat 4 character.iteminfo_char_ID=10");
  std::set<std::string> sheets;
  for (const int id : {1, 2, 3, 4}) {
    // The players walk 1, 3, 5 and 7 steps, so no two of them walk equally far.
    play(text::format("MOVE_FORWARD playerID={0} step={1} fakeStep={1} causeType=-1", id, id * 2 - 1));
    sheets.insert(model(id).find("main/body")->get<engine::SpriteRenderer>()->poses.at(0));
  }
  // A set drops equal names, so 4 means that no two pieces share a sprite sheet.
  EXPECT_EQ(sheets.size(), 4u);
  picture("four_characters");
}

TEST_F(Pieces, EveryPieceCanGetOneBody) {
  // Must be set before begin, which creates the pieces: both then get body 5, though seat 1 asks
  // for 1.
  gameState<FixedCharacter>().fixCharID = 5;
  begin("seat 1 character.iteminfo_char_ID=1\nseat 2 character.iteminfo_char_ID=5");
  const auto picturesOf = [this](int64_t id, std::string_view part) {
    std::vector<std::string> pictures;
    for (const auto& one : model(id).find(part)->allInChildren<engine::SpriteRenderer>())
      pictures.push_back(one->picture());
    return pictures;
  };
  const auto bodyOf = [&](int64_t id) { return picturesOf(id, "main/body"); };
  EXPECT_EQ(bodyOf(1), bodyOf(2));
  EXPECT_THAT(picturesOf(1, "main/owner"), testing::ElementsAre("ingame/owner_red"));
  EXPECT_THAT(picturesOf(2, "main/owner"), testing::ElementsAre("ingame/owner_blue"));
  // Without the fixed character the seats' own 1 and 5 count again once the match is shown anew.
  gameState<FixedCharacter>() = {};
  play("anew");
  EXPECT_NE(bodyOf(1), bodyOf(2));
  gameState<FixedCharacter>().fixCharID = 99;  // who has no body gets the common one
  play("anew");
  EXPECT_THAT(bodyOf(2), testing::Not(testing::IsEmpty()));
  EXPECT_TRUE(stage().GetIngameCharacter(2)->UseDefaultCharPrefab);
}

struct RankerPiece : testing::Test, OnlineClient {};

TEST_F(RankerPiece, TheBestOfTheLastRoundWearARing) {
  LADDER_SCHEDULE_INFO& now = schedules()._geniusSchedule[0];
  now.season = 1;
  now.round = 2;
  now.startTime = 0;
  now.endTime = servers.clock.now() + 1000;
  me.record.rewardLadderType = Define::LADDER_TYPE_NORMAL;
  // The reward is for season 1, round 1, while the schedule runs season 1, round 2: the round just
  // before.
  me.record.rewardLadderSeason = me.record.rewardLadderRound = 1;
  me.record.rewardLadderRank = 3;
  askForPracticeMatch();
  passUntil([this] { return main() && main()->_isLoadEnd; });
  std::vector<int64_t> wearers;
  for (const auto& root : world.roots())
    for (const auto& piece : root->allInChildren<ingame_character>(true))
      if (piece->CharLadderRankEffectAni) wearers.push_back(piece->PlayerID);
  EXPECT_EQ(wearers, std::vector{me.id});
}

}  // namespace
