/*
 * Checks which local reminders get planned, by watching the calls that reach the messaging plugin
 * instead of waiting for a push. The tests either fill reminderFacts() by hand and call
 * LocalPushController directly, or let the server send tournament messages and look at what the
 * game plans from them. Of a planned call they read argument 0 as the id, argument 2 as the delay
 * in seconds and argument 4 as a text.
 */
#include "platform/front/local_push.h"

#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_attendance.h"
#include "data/tables/data_manager.h"
#include "engine/settings.h"
#include "net/messages/tournament.h"
#include "platform/desktop/back_end.h"
#include "platform/front/player_helpers.h"
#include "testing/playing.h"

namespace {

using Front = Playing;
using testing::HasSubstr;

TEST_F(Front, RemindersFollowTheirRules) {
  const int64_t now = ::now(), week = TimeManager::WEEK_DAY * TimeManager::DAY_SEC;
  using Tournament = ReminderFacts::Tournament;
  using State = Define::TOURNAMENT_STATE;
  using namespace LocalPushController;
  // Each row sets a single fact and leaves the rest at their defaults, so a planned id can only
  // stem from that fact. The rows come in pairs or triples that pin a limit: an expedition ending
  // in 65 seconds is planned, one ending in 64 is not; a guild dispatch whose second time lies
  // exactly a week back is planned, one second less is not.
  const struct {
    ReminderFacts facts;
    bool isPushOn;
    int32_t planned;  // 0: none
  } cases[] = {
      {{.expeditionEndTime = now + 65}, true, EXPEDITION_PUSH_INDEX},
      {{.expeditionEndTime = now + 64}, true, 0},
      {{.expeditionEndTime = now + 65}, false, 0},
      {{.expeditionCanGoButWaits = [] { return true; }}, true, CANGOBUTWAIT_EXPEDITION_PUSH_INDEX},
      {{.expeditionCanGoButWaits = [] { return false; }}, true, 0},
      {{.expeditionCanGoButWaits = [] { return true; }}, false, 0},
      {{.guildDispatch = {{now + 900, now - week}}}, true, GUILD_DISPATCH_PUSH_INDEX},
      {{.guildDispatch = {{now + 900, now - week + 1}}}, true, 0},
      {{.guildDispatch = {{now + 900, now - week}}}, false, 0},
      {{.tournament = Tournament{1, State::TST_DOING_TOURNAMENT, 2, now + 900}}, true, TOURNAMENT_PUSH_INDEX},
      {{.tournament = Tournament{1, State::TST_DOING_TOURNAMENT, 2, now + 900}}, false, 0},
      {{.tournament = Tournament{1, State::TST_PREPARE_DOING_TOURNAMENT, 2, now + 900, 2, 0}},
       true,
       TOURNAMENT_PUSH_INDEX},
      {{.tournament = Tournament{1, State::TST_PREPARE_DOING_TOURNAMENT, 2, now + 900, 2, 0}}, false, 0},
      {{.tournament = Tournament{1, State::TST_PREPARE_DOING_TOURNAMENT, 2, now + 900, 1, 0}}, true, 0}};
  for (const auto& one : cases) {
    // Names the row by its index when an expectation fails.
    SCOPED_TRACE(&one - cases);
    // Stays 0 when no call arrives, which is what the rows without a reminder expect.
    int32_t planned = 0;
    // The handler refers to this round's variable, so it has to be installed anew in every round.
    desktop::replace("MessagePlugin.SendLocalPush", [&](const desktop::Call& call) {
      planned = int32_t(call.integer(0));
      return desktop::nothing;
    });
    // Assigning the whole struct also wipes what the row before had set.
    reminderFacts() = one.facts;
    // The setting counts the other way round from the flag: 0 lets pushes through, 2 stops them.
    engine::settings::setInt("PushSet", one.isPushOn ? 0 : 2);
    LocalPushController::PushContentsOn();
    EXPECT_EQ(planned, one.planned);
  }
}

TEST_F(Front, ATournamentsNextStageIsRemindedOfUntilItIsCancelled) {
  const int64_t now = ::now();
  P_GC_TOURNAMENT_INFO info;
  info.maxStageCount = 1;
  info.timestampForRegistrationBegin = now - 200;
  info.timestampForRegistrationEnd = now - 100;
  // The only stage starts together with the matches, 900 seconds ahead, while registration is
  // already over.
  info.timestampForDoingMatchBegin = info.timestampForStageBegin[0] = now + 900;
  info.timestampForDoingMatchEnd = info.timestampForStageEnd[0] = now + 1500;
  info.timestampForShowResultBegin = now + 1500;
  info.timestampForShowResultEnd = now + 2000;
  // The player's own standing is asked for separately; this reply puts them in the tournament
  // without a match result.
  servers().replace([](servers::Player& player, const P_CG_TOURNAMENT_PLAYER_INFO&) {
    P_GC_TOURNAMENT_PLAYER_INFO play;
    play.tindex = 0;
    play.stage = 1;
    player.send(play);
  });
  desktop::recordCalls();
  player().send(info);
  pass(0.5);
  // The delay is counted from the moment of planning, a little after now was taken, hence the
  // tolerance of 2 seconds.
  EXPECT_NEAR(desktop::heard("MessagePlugin.SendLocalPush").at(0).integer(2), 900, 2);
  player().send(P_GC_TOURNAMENT_CANCEL());
  pass(0.5);
  // Looks at the last call to the plugin of whatever kind, so planning again after the
  // cancellation would fail here too.
  EXPECT_EQ(desktop::heard("MessagePlugin.").back().method, "CancelLocalPush");
}

TEST_F(Front, WhoHasWonATournamentsRoundIsRemindedOfTheNextWhileTheOthersStillPlay) {
  const int64_t now = ::now();
  P_GC_TOURNAMENT_INFO info;
  info.maxStageCount = 2;
  info.timestampForRegistrationBegin = now - 200;
  info.timestampForRegistrationEnd = now - 150;
  info.timestampForDoingMatchBegin = now - 100;
  info.timestampForDoingMatchEnd = now + 1500;
  // The later round has the lower index: the one at index 1 runs from 100 seconds ago until 800
  // seconds ahead, and the one at index 0 follows at 900.
  info.timestampForStageBegin = {now + 900, now - 100};
  info.timestampForStageEnd = {now + 1500, now + 800};
  info.timestampForShowResultBegin = now + 1500;
  info.timestampForShowResultEnd = now + 2000;
  servers().replace([](servers::Player& player, const P_CG_TOURNAMENT_PLAYER_INFO&) {
    P_GC_TOURNAMENT_PLAYER_INFO play;
    play.tindex = 0;
    play.stage = 1;
    play.matchResult = Define::TOURNAMENT_MATCH_RESULT::TMR_WIN;
    player.send(play);
  });
  desktop::recordCalls();
  player().send(info);
  pass(0.5);
  const auto planned = desktop::heard("MessagePlugin.SendLocalPush");
  ASSERT_FALSE(planned.empty());
  // Only the last plan is judged, so earlier ones may differ. It must point at the round 900
  // seconds ahead, not at the one still running.
  EXPECT_NEAR(planned.back().integer(2), 900, 2);
}

TEST_F(Front, ANewcomersRemindersThatLieAheadTakeTheFirstIds) {
  const auto rows = tables().GetNewbieLocalPushInfoList(1);
  ASSERT_EQ(rows.size(), 3u);
  // Puts the player 100 seconds past the first row's time, so that only the other two rows still
  // lie ahead.
  const int64_t since = rows[0]->pushSecond + 100;
  // The second number less the third gives now() - since, the moment from which the rows' seconds
  // are counted.
  reminderFacts().newbieMission = {{1, now() - since + 500, 500}};
  desktop::recordCalls();
  engine::settings::setInt("PushSet", 2);
  LocalPushController::SetPushNewbieMission();
  EXPECT_TRUE(desktop::heard("MessagePlugin.SendLocalPush").empty());
  engine::settings::setInt("PushSet", 0);
  LocalPushController::SetPushNewbieMission();
  const auto planned = desktop::heard("MessagePlugin.SendLocalPush");
  ASSERT_EQ(planned.size(), 2u);
  for (const int n : {0, 1}) {
    // Ids are given out by place among the reminders left, not by row: row 1 gets the first id and
    // row 2 the one after it.
    EXPECT_EQ(planned[n].integer(0), LocalPushController::NEWBIE_MISSION_PUSH_INDEX + n);
    EXPECT_EQ(planned[n].integer(2), rows[n + 1]->pushSecond - since);
    EXPECT_THAT(planned[n].text(4), HasSubstr(util::NickName()));
  }
}

TEST_F(Front, AReminderByTheCalendarComesWithTheFullMinute) {
  desktop::recordCalls();
  // The call happens somewhere between these two readings, and the limits below allow for a second
  // that turns over meanwhile.
  const int64_t before = std::time(nullptr);
  LocalPushController::SetLocalPush_AddMinute(7, "title", "text", 10);
  const int64_t after = std::time(nullptr);
  const int64_t delay = desktop::heard("MessagePlugin.SendLocalPush").at(0).integer(2);
  // Asked for at 12:00:20, ten minutes lead to 12:10:00, a delay of 580 seconds: more than nine
  // minutes, at most ten.
  EXPECT_GE(delay + after - before, 9 * TimeManager::MIN_SEC);
  EXPECT_LE(delay, 10 * TimeManager::MIN_SEC);
  // The arrival must fall on a multiple of 60 seconds. If the clock ticked once during the call, a
  // remainder of 1 is still right.
  EXPECT_LE((after + delay) % TimeManager::MIN_SEC, after - before);
}

}  // namespace
