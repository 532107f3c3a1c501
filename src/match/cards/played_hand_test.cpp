// The hand in a match at the stand-in's game server.
#include "match/cards/skill_card_hud.h"
#include "match/cards/skill_card_view.h"
#include "match/core/ingame_main.h"
#include "match/entry/match_making.h"
#include "match/local/local_match.h"
#include "match/popups/ingame_popup_manager.h"
#include "net/messages/match_cards.h"
#include "testing/playing.h"

namespace {

struct PlayedHand : Playing {};

TEST_F(PlayedHand, ACardSaysWhyItRestsAndAFourthAsksForADiscard) {
  constexpr int32_t paint = 5;  // needs a city of one's own
  player().equip.skillList.skillList[0].iteminfo_skill_ID = paint;
  askForPracticeMatch();
  const auto match = [&] { return world().findComponent<ingame_main>(); };
  const auto mayRoll = [&] {
    return match() && match()->IsOwnerTurn() && !match()->_isPausedTurn && match()->isIdle() &&
           match()->CurTurnPhase == ingame_main::TURN_PHASE::BEFORE_SKILL_PHASE;
  };
  waitUntil(mayRoll, 90);
  pass(1.5);
  picture("hand");
  const auto hand = SkillCardHud::of(*match());
  ASSERT_EQ(hand->GetSkillCount(), 3);
  hand->cards()[0]->object().setName("first");
  tap("first/main");
  waitFor("@Skill_200");
  picture("played_card_says_why");
  back();
  EXPECT_FALSE(hand->VisibleSkillCard());

  const auto& popups = ingame_popup_manager::of(*match());
  waitUntil(
      [&] {
        if (popups.CurPopupType() == INGAME_POPUP_TYPE::SKILLCARD_DUMP) return true;
        if (const auto offer = popups.CurPopupObject()) offer->Cancel();
        if (mayRoll()) match()->OnDiceButton(0, false);
        return false;
      },
      240);
  pass(0.5);
  const int32_t drawn = hand->cards().at(3)->SkillID();
  tap("skillcard_location_01");
  picture("played_discard");
  tap("btn_ok/drop");
  waitUntil(mayRoll);
  EXPECT_EQ(servers().heard<P_CG_REMOVE_SKILLCARD>().at(0).skillIdx, 0);
  ASSERT_EQ(hand->GetSkillCount(), 3);
  EXPECT_EQ(hand->cards()[2]->SkillID(), drawn);
  picture("after_discard");
}

}  // namespace
