/*
 * Swaps characters during a scripted match and checks the piece, the panel, the skill card, the
 * turn mark and the hold on money. The first tests go through the server's command, the way a
 * substitute comes in. The last one calls ChangeCharacter directly, with a body prepared under the
 * piece.
 */
#include "match/buffs/character_swaps.h"

#include "data/records/user_equip.h"
#include "engine/assets.h"
#include "match/aiming/test_cards.h"
#include "match/cards/skill_buttons.h"
#include "match/core/held_cards.h"
#include "match/core/match_holds.h"
#include "match/pieces/buff_effect_control.h"
#include "match/pieces/ingame_character.h"
#include "widgets/texture.h"

namespace {

// Player 1 starts as character 1 of grade 0. Substitute 0 is character 4 of grade 3, and
// substitute 1 is the starting character again, so a swap to 1 must bring the first face back.
struct CharacterSwaps : ScriptedCards {
  void SetUp() override {
    begin(
        "seat 1 enableHiddenCard=1 character.iteminfo_char_ID=1 character.grade=0 "
        "characterSub[0].seq=1 characterSub[0].iteminfo_char_ID=4 characterSub[0].grade=3 "
        "characterSub[1].seq=2 characterSub[1].iteminfo_char_ID=1 characterSub[1].grade=0\n"
        "seat 2 _currentBlockId=3\nGIVE_TURN toId=1 remainedCycle=9 diceNum=2 diceId=1");
  }
  void change(int index, bool isAnimation) {
    send(text::format("EFFECT_SCRIPT playerID=1 _effectType=20 addValues={0},{1}", index, int{isAnimation}));
  }
  engine::Ref<engine::Object> portrait() const { return stage().GetHUD(1)->find("main/img_portrait"); }
  bool hasTurnMark() const {
    const auto mark = stage().GetMarkerItem(1).turn;
    return mark && mark->activeInHierarchy();
  }
  bool holdsMoney() const { return main().notes<MatchHolds>()._isWaitChangedCharacter; }
};

TEST_F(CharacterSwaps, ChangePiecePanelEquipmentAndSkill) {
  const auto body = stage().GetIngameCharacter(1)->RenderObject();
  const std::string face = portrait()->get<widget::Texture>()->path();
  ASSERT_FALSE(shown("btn_character_skill"));
  change(0, true);
  // Half a second is the middle of the animated swap: the panel shows its change and money is
  // still held.
  pass(0.5);
  EXPECT_TRUE(holdsMoney() && shown("team_change"));
  picture("swap_begun");
  settle();
  pass(0.4);
  picture("swap_done");
  EXPECT_FALSE(holdsMoney() || shown("team_change"));
  EXPECT_NE(stage().GetIngameCharacter(1)->RenderObject(), body);
  EXPECT_NE(portrait()->get<widget::Texture>()->path(), face);
  EXPECT_EQ(portrait()->scale().x, 1);
  EXPECT_EQ(player(1).EquipInfo().character.iteminfo_char_ID, 4);
  EXPECT_TRUE(shown("btn_character_skill") && hasTurnMark());
  EXPECT_EQ(handOf(main(), 1).charSkill->skillId, 15);

  // The skill card is opened first, so that the next swap takes the skill away while its card is
  // in use.
  tap("btn_character_skill");
  pass(0.4);
  change(1, false);
  pass(0.6);                           // to one without a skill
  EXPECT_FALSE(shown("Empty_Click"));  // the card of the old skill was open
  EXPECT_FALSE(holdsMoney() || shown("btn_character_skill") || handOf(main(), 1).charSkill);
  EXPECT_EQ(portrait()->get<widget::Texture>()->path(), face);
  EXPECT_TRUE(hasTurnMark());
}

TEST_F(CharacterSwaps, WaitUntilTheMoneyIsCounted) {
  // The loss drives the player into a loan, whose display keeps the swap waiting.
  player(1).UpdateVey(-1'000'000);
  pass(0.2);
  ASSERT_TRUE(shown("INGAME_LOAN_OUT"));
  change(0, true);
  pass(0.5);
  EXPECT_FALSE(shown("team_change"));
  // The change on the panel may begin only after the loan display has gone, which the next check
  // confirms.
  EXPECT_TRUE(passUntil([this] { return shown("team_change").alive(); }, 5));
  EXPECT_FALSE(shown("INGAME_LOAN_OUT"));
  settle();
}

using LentCharacter = ScriptedMatch;

TEST_F(LentCharacter, TheViewersPieceBecomesThePreparedOne) {
  begin("room seats=2\nADD_BUFF_TO_CHAR targetPlayerID=1 buffType=57 turnCount=2 causeType=1001");
  const auto piece = stage().GetIngameCharacter(1);
  const engine::Ref<engine::Object> prepared =
      engine::assets::instantiate("Character/INGAME_CHARACTER_05", &piece->object());
  ASSERT_TRUE(prepared);
  // ChangeCharacter is given only a number, so the piece has to find this hidden child by itself.
  // The check below wants that very object as its body, not a copy.
  prepared->setName("render_object_ad");
  prepared->setActive(false);
  const engine::Pending over = stage().start(ChangeCharacter(stage(), 5));
  ASSERT_TRUE(passUntil([&] { return over.done(); }, 5));
  EXPECT_TRUE(piece->RenderObject() == prepared && piece->IsShown());
  // The buff came before the swap, so its effect must have moved to the new body.
  EXPECT_TRUE(stage().GetCharEffect(1)->IsShown(0, "eff_skill_Slow"));
}

}  // namespace
