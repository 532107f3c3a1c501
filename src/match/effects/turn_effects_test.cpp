#include "match/script/test_effects.h"

namespace {

TEST_F(MessageEffects, ABubbleAboutToBurstIsToldToWhoHasTheTurn) {
  begin("ADD_BUFF_TO_BLOCK blockID=8 buffType=551 triggerPlayerID=2 turnCount=3 causeType=-1\nwait 1");
  const auto tells = [&](const std::string& turn) {
    const auto isTold = [this] { return reads("is about to burst!"); };
    send(turn);
    pass(0.3);
    passUntil([&] { return isTold() || main().isIdle(); }, 8);
    if (isTold()) {
      pass(0.5);
      picture("bubble_notice");
    }
    settle();
    return isTold();
  };
  EXPECT_FALSE(tells("GIVE_TURN playerID=1 toId=2"));
  EXPECT_FALSE(tells("GIVE_TURN playerID=2 toId=1")) << "it stays for another turn";
  EXPECT_FALSE(tells("GIVE_TURN playerID=1 toId=2"));
  EXPECT_TRUE(tells("GIVE_TURN playerID=2 toId=1"));
}

TEST_F(MessageEffects, WhoseEndOfAutoPlayIsIgnoredIsToldOfTheNewConnection) {
  begin("GIVE_TURN toId=1 remainedCycle=20\nAUTO_PLAY playerID=1 on=1\nwait 1");
  main().OnAutoPlay(false);
  EXPECT_FALSE(shown("alert_reconnect"));
  send("GIVE_TURN playerID=1 toId=2 remainedCycle=18");
  pass(1);
  EXPECT_TRUE(shown("alert_reconnect"));
  picture("auto_play_ignored");
}

}  // namespace
