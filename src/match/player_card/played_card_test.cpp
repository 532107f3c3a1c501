// The player's card in a match at the stand-in's game server.
#include "match/board/match_stage.h"
#include "match/core/ingame_main.h"
#include "match/entry/match_making.h"
#include "testing/playing.h"

namespace {

struct PlayedCard : Playing {};

TEST_F(PlayedCard, TellsHowWellTheOwnDiceAreSteered) {
  askForPracticeMatch();
  const auto match = [&] { return world().findComponent<ingame_main>(); };
  waitUntil([&] { return match() && match()->_isLoadEnd; }, 30);
  waitUntil([&] { return match()->isIdle() && match()->IsOwnerTurn() && !match()->_isPausedTurn; }, 120);
  tap(match()->object().get<MatchStage>()->GetHUD(match()->ViewerID())->find("main/bg_moneyinfo"));
  tap("dice/PI_DICE_01");
  picture("hosted_card");
  EXPECT_THAT(textOf("tootip_dice_01/stat01/lb_stat"), testing::ContainsRegex("[1-9][0-9]*%"));
}

}  // namespace
