/*
 * Checks that a scripted team match leaves the partner as the suggestion, and that a guild's team
 * mode leaves none.
 */
#include "match/core/friend_suggestion.h"

#include "core/game_state.h"
#include "match/script/test_script.h"

namespace {

struct SuggestedFriend : ScriptedMatch {};

TEST_F(SuggestedFriend, ThePartnerInATeamIsSuggestedAsAFriend) {
  // The viewer sits in seat 3 and shares a side with seat 4.
  begin("room teams=1 me=3 views=0\nseat 4 decoEquipInfo.ids[2]=12");
  const auto& partner = gameState<FriendSuggestion>()._requestFriends;
  ASSERT_TRUE(partner);
  EXPECT_EQ(partner->user.accountSeq, 4);
  EXPECT_EQ(partner->pinId, 12);
}

TEST_F(SuggestedFriend, NoGuildMateIsSuggested) {
  begin("room views=0 playType=" + std::to_string(Define::PLAY_TYPE::PLAY_TYPE_GRADE_TEAM_4_GUILD_MINOR));
  EXPECT_FALSE(gameState<FriendSuggestion>()._requestFriends);
}

}  // namespace
