/*
 * Plays practice matches through the client's own screens against hosted servers and checks what
 * the player sees and what the servers receive. The fixture fills the three card slots before the
 * match starts, then waits until the match is loaded and cards can be played. The tests build on
 * that start: one aims, cancels and sends cards, one swaps the replies of a stubbed web service,
 * and one uses a character's skill beside the hand.
 */
#include "core/deployment.h"
#include "data/records/rows_character.h"
#include "data/tables/data_manager.h"
#include "data/tables/test_rows.h"
#include "match/board/match_stage.h"
#include "match/cards/skill_card_hud.h"
#include "match/cards/skill_card_view.h"
#include "match/entry/match_making.h"
#include "match/history/used_history.h"
#include "match/pieces/dice_control.h"
#include "net/messages/match_cards.h"
#include "servers/match/hosted_match.h"
#include "testing/playing.h"

namespace {

using testing::HasSubstr;
using testing::StartsWith;

struct HostedCards : Playing {
  static constexpr int32_t push = 4, steadyHand = 8, gift = 1;

  void enter() {
    auto& cards = player().equip.skillList.skillList;
    cards[0].iteminfo_skill_ID = push;
    cards[1].iteminfo_skill_ID = steadyHand;
    cards[2].iteminfo_skill_ID = gift;
    askForPracticeMatch();
    // The predicate also stores the match it finds, so main is set once this wait succeeds; the
    // helpers below dereference it and need enter() first.
    waitUntil([&] { return (main = world().findComponent<ingame_main>()) && main->_isLoadEnd; }, 30);
    waitForMyTurn();
  }
  // Offers that open meanwhile are left to run out.
  void waitForMyTurn() {
    waitUntil([&] { return main->isIdle() && hand().ProcessSkillCardActive(); }, 120);
    pass(1.2);
  }
  // The place is an index into the hand as it is now, not a card ID: once push at 0 is spent,
  // steadyHand moves from 1 to 0.
  void use(size_t place) {
    tap(hand().cards().at(place)->object().findDeep("txt_name"));
    tap("btn_use");
    pass(1);
  }
  bool hasUsed(int64_t playerID) const {
    return std::ranges::any_of(main->notes<UsedHistory>().entries, [&](const auto& entry) {
      return std::get<UsedSkillInfo>(entry).triggerPlayerId == playerID;
    });
  }
  SkillCardHud& hand() const { return *SkillCardHud::of(*main); }
  MatchStage& stage() const { return *main->object().get<MatchStage>(); }

  engine::Ref<ingame_main> main;
};

TEST_F(HostedCards, AreAimedCancelledUsedAndLookedUp) {
  enter();
  const Player& rival = *main->_players.at(1);
  use(1);
  picture("at_a_block");
  tap("btn_SkillCancel");
  use(0);
  picture("at_a_player");
  const int32_t stood = rival.CurrentBlockId();
  tap(stage().GetHUD(rival.PlayerID()));
  waitUntil([&] { return main->isIdle(); });
  // Two blocks back on a ring of 24; adding 22 keeps the sum from going negative, so 1 leads to
  // 23.
  EXPECT_EQ(rival.CurrentBlockId(), (stood + 22) % 24);
  tap("skillcard_01");
  EXPECT_EQ(textOf("player_02/text_player_name"), rival.NickName());
  picture("looked_up");
  back();
  EXPECT_FALSE(sees("player_02/text_player_name"));

  EXPECT_FALSE(stage()._diceControl->IsRollBtnLock);
  main->OnDiceButton(0, false);
  waitForMyTurn();
  use(0);
  // Two blocks ahead, wrapping past the last one: from 23 the goal is 1.
  const int32_t goal = (main->Viewer()->CurrentBlockId() + 2) % 24;
  tapAt(engine::Vec2(engine::Camera::ofLayer(stage().GetRegion(goal)->layer())
                         ->worldToScreen(stage().GetRegion(goal)->worldPosition())));
  waitUntil([&] { return main->Viewer()->CurrentBlockId() == goal; });

  main->OnAutoPlay(true);
  waitUntil([&] { return hasUsed(rival.PlayerID()); }, 300);
  pass(0.6);
  picture("of_the_computer");
  // Push and steadyHand were sent; the cancelled aim must not add a third request.
  EXPECT_EQ(servers().heard<P_CG_USE_SKILLCARD>().size(), 2u);
}

TEST_F(HostedCards, TheAdviceServiceIsAskedOnlyWhereItIsNamed) {
  const char* const path = "/predict/skill";
  servers::WebReply advice = servers::json({{"skill", gift}});
  // The handler holds advice by reference, so assigning to it later changes the next reply.
  servers().replace(path, [&](const servers::WebRequest&) { return advice; });
  enter();
  EXPECT_THAT(servers().heard(path), testing::IsEmpty());

  deployment().values["card_advice"] = servers().address();
  const auto ask = [&] {
    P_GC_SKILL_STATE state;
    state.playerID = player().id;
    player().send(state);
    // The match may still be idle from before, so the packet gets a moment to arrive first.
    pass(0.2);
    waitUntil([&] { return main->isIdle(); });
    return handOf(*main, player().id).recommendSkill;
  };
  EXPECT_EQ(ask(), gift);
  const std::string body = servers().heard(path).at(0).body;
  EXPECT_THAT(body, StartsWith(R"({"mapID":1,"remainedTurns":)"));
  EXPECT_THAT(body, HasSubstr(R"("goldCow":{"OwnerIndex":0,"Step":0},"map":[{"id":0,"type":1,"owner":-1,)"));
  EXPECT_THAT(body, HasSubstr(R"("skills":[{"id":4},{"id":8},{"id":1}],"teamType":)"));
  // Readable JSON that names no skill gives -1, while the cut-off JSON below leaves no
  // recommendation at all.
  advice = {.body = "{}"};
  EXPECT_EQ(ask(), -1);
  advice = {.body = "[1"};
  EXPECT_EQ(ask(), std::nullopt);
}

TEST_F(HostedCards, TheCharactersSkillWorksOnceBesideThem) {
  constexpr int32_t withAWalk = 2;
  player().equip.character.hidden_card = withAWalk;
  player().equip.character.grade = 6;
  player().equip.character.exp = 1'000'000;
  edit(*tables().GetCharacterSkillInfoBySkillId(withAWalk)).charLevel = 0;
  enter();
  const int32_t stood = main->Viewer()->CurrentBlockId();
  tap("btn_character_skill");
  pass(0.5);
  tap("btn_use");
  waitUntil([&] { return main->Viewer()->CurrentBlockId() == stood + 3; });
  waitForMyTurn();
  // The character's skill takes no place in the hand, so all three cards remain.
  EXPECT_EQ(hand().GetSkillCount(), 3);
  EXPECT_EQ(handOf(*main, player().id).charSkill->useRestriction, servers::CardRules::SUT_ALEADY_USE_SKILL);
}

}  // namespace
