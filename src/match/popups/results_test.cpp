// The ends of many kinds of matches, in front of the drawn board.
#include "app/game_global.h"
#include "app/test_room.h"
#include "app/tournament_state.h"
#include "core/sound_manager.h"
#include "engine/settings.h"
#include "match/core/recording_server.h"
#include "match/local/test_match.h"
#include "match/popups/result_popup.h"
#include "net/messages/match_turn.h"
#include "rules/play_rules.h"
#include "rules/play_type_helper.h"
#include "start/launch.h"
#include "testing/pictures.h"

namespace {

// One kind of match and how it ends. `trialStage` is 0 outside of trials, and an empty `frame`
// means that all four frames must stay hidden.
struct End {
  int32_t playType;
  bool isWin;
  int32_t trialStage;
  const char* frame;  // the only one that is shown; a cup has none and names its players
};

struct Results : DrawnMatch, testing::WithParamInterface<End> {
  Results() {
    engine::settings::setText("LOCAL_LANGUAGE", "en");
    loadLanguage();
  }
};

// Gives every kind of match the same rich set of rows, so that each template finds whatever it
// shows, and then checks only the parts that the template has.
TEST_P(Results, HaveTheirPiecesFrameAndMusic) {
  const End end = GetParam();
  const int64_t me = match()->CurrentMyPlayerID;
  RecordingServer::takeOver(*match());
  // Enough that the 20 points of a loss can be taken in full, which leaves 30.
  match()->PreRankpointLadder = 50;
  testRoom().playType = end.playType;
  testRoom().roomGameMoney = 10'000'000;

  cup().info.emplace();
  global().ownRecords().UserMembershipInfo = {
      .groupID = 1, .classType = Define::MEMBERSHIP_CLASS_TYPE::CLASS_R, .currentPoint = 45};

  P_GC_GAME_END message;
  message.roomInitPlaySuccess = true;
  message.trialStage = end.trialStage;
  // The list may have more rows than there are players. Those that the loop below doesn't fill
  // keep -1 and so belong to nobody.
  for (auto& row : message.playResultInfoList) row._playerId = -1;
  int seat = 0;
  for (auto& player : match()->_players) {
    BATTLE_RESULT_PLAYER_INFO& row = message.playResultInfoList[seat++];
    row._playerId = player->PlayerID();
    // Everybody else gets the opposite of the player at this device: in a won match only the own
    // row wins, in a lost one all rows but the own.
    row._isWin = (row._playerId == me) == end.isWin;
    row._originalVey = 250'000'000;
    row._currentVey = row._isWin ? 312'000'000 : 188'000'000;
    row._ladderpoint = row._isWin ? 30 : -20;
    row._exp = 40;
    row._guildRaidPointBefore = 12'000'000;
    row._guildRaidPoint = 1'284'000'000;
    row._nationalWarPoint = 7;
    row._isBreakThroughVey = true;
    row._breakThroughVey = 12'000'000;
    row._bettingVey = 4'000'000;
    row._merit = row._isWin ? Define::MERIT_TYPE::MERIT_VERY_GOOD : Define::MERIT_TYPE::MERIT_BAD;
    row._duelistPoint = 45;
    row._lpBurningRate = 10;
    // All losers are bankrupt, which gives reason() a cause to name, whichever side the own player
    // is on.
    player->Bankruptcy = !row._isWin;
    player->BankruptCause = 1;
    player->BankruptCauseID = 1;  // a card
  }
  receive(message, me);
  // Long enough for amounts that count up to arrive; the score of a raid is compared in full
  // below.
  pass(12);
  const auto popup = world.findComponent<popup_result>();
  ASSERT_TRUE(popup);
  pictures::take("result_" + std::to_string(end.playType) + (end.isWin ? "_won" : "_lost"));
  const std::string own = end.isWin ? "character/win/char_pivot" : "character/lose/char_pivot";
  // Templates differ in their places. One that is missing is passed over, but one that exists must
  // have a figure in it.
  for (const std::string& place :
       {std::string("player_01/char/char_pivot"), std::string("player_02/char/char_pivot"), own,
        std::string("character/other_1/char_pivot")})
    if (const auto shown = popup->object().find(place)) EXPECT_GT(shown->childCount(), 0u) << place;
  // By now either the first piece or the quiet one after it may be playing. Both names begin
  // alike, so only the beginning is compared.
  EXPECT_THAT(SoundManager::GetSound(true).GetCurrentAudioClip()->name,
              testing::StartsWith(end.isWin ? "BGM_Result_Win" : "BGM_Result_Lose"));
  // Trials are left out, since the kind of match alone doesn't decide about the button there.
  if (const auto again = popup->object().find("btn_quick_start"); again && end.trialStage == 0)
    EXPECT_EQ(again->active(), util::CanQuickMatch(end.playType));
  // The new total of 1,284,000,000 is expected, not the gain over the 12,000,000 from before,
  // which would be 1,272,000,000.
  if (PlayTypeHelper::IsPlayGuildRaid(end.playType))
    EXPECT_EQ(popup->object().find("frame_win/text_money")->get<widget::Label>()->text(), "1D284");
  for (const char* frame : {"frame_win", "frame_lose", "frame_win_nationalwar", "frame_lose_nationalwar"}) {
    // A frame that the template lacks counts as hidden, so the same check fits all templates.
    const auto place = popup->object().find(frame);
    EXPECT_EQ(place && place->active(), std::string_view(frame) == end.frame) << frame;
  }
}

using Type = Define::PLAY_TYPE;
// Two kinds go against expectation: a lost raid still shows frame_win, where its score stands, and
// a national war between individuals uses the ordinary frame_lose, not the one for teams.
INSTANTIATE_TEST_SUITE_P(
    Kinds, Results,
    testing::Values(End{Type::PLAY_TYPE_FREE_INDIVIDUAL_2, true, 0, "frame_win"},
                    End{Type::PLAY_TYPE_FREE_INDIVIDUAL_2, false, 0, "frame_lose"},
                    End{Type::PLAY_TYPE_FREE_INDIVIDUAL_3, true, 2, "frame_win"},  // a trial
                    End{Type::PLAY_TYPE_FREE_INDIVIDUAL_3, false, 2, "frame_lose"},
                    End{Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_PRO, true, 0, "frame_win"},
                    End{Type::PLAY_TYPE_GRADE_TEAM_4_PRO, true, 0, "frame_win"},
                    End{Type::PLAY_TYPE_GRADE_TEAM_4_PRO, false, 0, "frame_lose"},
                    End{Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_GUILD_MAJOR, true, 0, "frame_win"},
                    End{Type::PLAY_TYPE_TOURNAMENT_INDIVIDUAL, true, 0, ""},
                    End{Type::PLAY_TYPE_NATIONAL_WAR_TEAM, true, 0, "frame_win_nationalwar"},
                    End{Type::PLAY_TYPE_NATIONAL_WAR_TEAM, false, 0, "frame_lose_nationalwar"},
                    End{Type::PLAY_TYPE_NATIONAL_WAR_INDIVIDUAL, false, 0, "frame_lose"},
                    End{Type::PLAY_TYPE_GUILD_RAID_INDIVIDUAL, true, 0, "frame_win"},
                    End{Type::PLAY_TYPE_GUILD_RAID_INDIVIDUAL, false, 0, "frame_win"},
                    End{Type::PLAY_TYPE_MATCHUP_ARENA_INDIVIDUAL, false, 0, "frame_lose"}));

}  // namespace
