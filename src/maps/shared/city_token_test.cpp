/*
 * Plays the themes of maps 130 and 131 by script lines and taps, and checks what is shown and
 * which requests go out. Each test starts from beginTurn(), which gives the first player one city
 * and two things to put on it.
 */
#include "engine/clip.h"
#include "match/cards/skill_card_hud.h"
#include "match/script/test_script.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

struct TokensForCities : ScriptedMatch {
  bool plays(std::string_view name, std::string_view clip) const {
    return shown(name) && shown(name)->get<engine::ClipPlayer>()->playing(clip);
  }
  // Begins the first player's turn. They have one city, and may put two of the map's things on it.
  void beginTurn(const std::string& map, const std::string& told) {
    begin("room mapID=" + map +
          "\nblock 2 owner=1 grade=2\nGIVE_TURN toId=1 remainedCycle=20 diceNum=2\n"
          "PAUSE_TURN playerID=1 bIs=false\n" +
          told + " playerID=1 enableUse=1 enableCount=2\nwait 2");
    // Drops what the opening itself has requested, so that a test can list its own requests
    // exactly.
    requests();
  }
};

TEST_F(TokensForCities, FrostStaysWhileACityIsPicked) {
  beginTurn("130", "USE_ICE");
  tap("btn_theme");
  pass(0.5);
  tap("btn_SkillCancel");
  pass(0.5);
  tap("btn_theme");
  // Longer than a whole thaw, which takes between 1 and 3.2 seconds after a cancel as the end of
  // this test shows; frost still tied to the first pick would be gone by now.
  pass(4);
  picture("beach_frost");
  EXPECT_TRUE(shown("FX_Freezing")) << "although the last pick's frost has begun to thaw";
  tap("btn_SkillCancel");
  pass(1);
  EXPECT_TRUE(shown("FX_Freezing"));
  pass(2.2);
  EXPECT_FALSE(shown("FX_Freezing"));
}

TEST_F(TokensForCities, AFreezeIsRefusedWithAWordWhileACardIsAimed) {
  beginTurn("130", "USE_ICE");
  // IceBlock, which must bring no toast, goes first: the toast of the Skill case could otherwise
  // still be up.
  for (const auto kind : {SkillCardHud::EType::IceBlock, SkillCardHud::EType::Skill}) {
    SkillCardHud::of(main())->busy = kind;
    tap("HUD_01", "scroll_btn_point_badge");
    pass(0.5);
    EXPECT_EQ(shown("INGAME_ALERT_TREASURE_ISLAND").alive(), kind == SkillCardHud::EType::Skill);
  }
}

TEST_F(TokensForCities, ATicketIsSoldOnlyOnceItHasACity) {
  beginTurn("131", "USE_CIRCUS_TICKET");
  // An even _orderNum, such as 2, gives state_1 during the pick and state_2 once a city is tapped;
  // an odd one gives state_3 and state_4.
  const bool isBlue = player(1).PlayInfo()._orderNum % 2 == 0;
  tap("btn_theme");
  pass(0.5);
  picture("circus_ticket");
  EXPECT_TRUE(plays("Circus_ticketing", isBlue ? "state_1" : "state_3"));
  SkillCardHud::of(main())->HudVisible(true);
  pass(0.2);  // as when another window has had the screen
  EXPECT_FALSE(shown("Circus_ticketing"));
  EXPECT_THAT(requests(), ElementsAre(HasSubstr("SELECT_CIRCUS"), HasSubstr("CANCEL_SELECT_CIRCUS")));

  tap("btn_theme");
  pass(0.5);
  tapBlock(2);
  pass(0.2);
  EXPECT_TRUE(plays("Circus_ticketing", isBlue ? "state_2" : "state_4"));
  EXPECT_TRUE(plays("parts_tiket_in", "ingame_circus_tiket_build"));
}

TEST_F(TokensForCities, OnlyWhoHasTheTurnIsSeenToPick) {
  // Player 2 sends the same status twice: during player 1's turn it must show no sign, and after
  // GIVE_TURN toId=2 it must.
  const std::string picks = "SHARED_STATUS playerID=2 status=SELECT_CIRCUS_TARGET_CITY\nwait 0.5";
  beginTurn("131", "USE_CIRCUS_TICKET");
  play(picks);
  picture("circus_others_pick");
  EXPECT_FALSE(shown("THEME_WAITING"));
  play("GIVE_TURN toId=2 remainedCycle=20 diceNum=2\n" + picks);
  EXPECT_TRUE(shown("THEME_WAITING"));
}

}  // namespace
