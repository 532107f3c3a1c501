#include "match/effects/shared_status.h"

#include <gtest/gtest.h>

#include "app/game_global.h"
#include "engine/world.h"
#include "match/board/match_stage.h"
#include "match/effects/player_marks.h"
#include "match/local/local_match.h"
#include "match/pieces/alert_control.h"
#include "net/game/gc_match_events.h"

namespace {

TEST(SharedStatus, IsSaidOverThePieceForAWhileAndHoldsUpWhatFollows) {
  GameGlobal::DoReset();
  engine::World world;
  beginLocalMatch(localMatch(LocalMatchKind::two));
  for (int i = 0; i < 40; ++i) world.frame(0.05);
  ingame_main& main = *world.findComponent<ingame_main>();
  const int64_t other = main._players.back()->PlayerID();
  const auto tell = [&](std::string_view status, double seconds) {
    auto message = std::make_unique<P_GC_SHARED_STATUS>();
    message->type = P_GC_SHARED_STATUS::ID;
    message->playerID = other;
    message->status = status;
    main.Receiver(std::move(message));
    for (; seconds > 0; seconds -= 0.05) world.frame(0.05);
  };
  const auto alerts = main.object().get<MatchStage>()->GetCharAlert(other);

  tell("INGAME_STATUS_ALERT_JAILBREAK_DOUBLE_OVER", 1.5);
  ASSERT_TRUE(alerts->CurAlert());
  EXPECT_TRUE(alerts->CurAlert()->active());
  EXPECT_FALSE(main.isIdle());
  tell("INGAME_STATUS_ALERT_LOAN", 1);
  EXPECT_TRUE(main.isIdle());
  EXPECT_EQ(alerts->CurAlert()->name(), "INGAME_STATUS_ALERT_LOAN");

  PlayerMarks& marks = *main.object().get<PlayerMarks>();
  tell("TRICKSTAR_TARGET_[[3,100],[5,200]]", 0.2);
  ASSERT_EQ(marks.GetTrickStarTarget(other).size(), 2U);
  EXPECT_EQ(marks.GetTrickStarTarget(other)[1].blockId, 5);
  EXPECT_EQ(marks.GetTrickStarTarget(other)[1].order, 2);
  tell("TRICKSTAR_TARGET_[[3,", 0.2);  // cannot be read: nothing changes
  EXPECT_EQ(marks.GetTrickStarTarget(other).size(), 2U);
  GameGlobal::DoReset();
}

}  // namespace
