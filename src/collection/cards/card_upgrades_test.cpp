/*
 * Plays the tabs that improve cards: enchant, mix, imprint, transcend and edition mix. It checks
 * that membership points are asked for and charged, that the guides open again from their button,
 * and that the Korean texts are pictured with a large account.
 */
#include "collection/cards/test_upgrades.h"
#include "servers/stamps.h"

namespace {

struct KoreanHoardersUpgrades : CardUpgrades {
  KoreanHoardersUpgrades() {
    account = servers::AccountKind::hoarder;
    language = "kr";
  }
};

TEST_F(CardUpgrades, AMemberMayPayWithPoints) {
  const auto withPoints = [this](const char* button) {
    tap(button);
    tap("Checkbox");
    tap("btn_ok");
    pass(1);
  };
  openTab("enchant");
  // The server's membership and the game's copy are set together, so both start from the same
  // points.
  global().ownRecords().UserMembershipInfo = player().state<servers::Membership>().info = memberWithPoints;
  pick("rocket");
  tap(material(9));
  picture("member_enchant");
  withPoints("btn_once_enchant");
  EXPECT_TRUE(servers().heard<P_CG_ENCHANT_SKILL>().at(0).useMembership);
  tap("btn_tab_mix");
  tap("@mix_rocket");
  tap("btn_auto");
  picture("member_mix");
  withPoints("btn_mix");
  // The result of the mix has to be confirmed before another tab can be tapped.
  tap("btn_confirm");
  EXPECT_TRUE(servers().heard<P_CG_MIX_SKILLCARD>().at(0).useMembership);
  tap("btn_tab_imprint");
  tap(row(0));
  picture("member_imprint");
  EXPECT_TRUE(sees("MEMBERSHIP_BALLOON_PIVOT_IMPRINT/Balloon"));
  tap("btn_tab_transcend");
  pick("jackpot");
  tap(row(0));
  picture("member_transcend");
  withPoints("btn_transcend/btn_transcend");
  EXPECT_TRUE(servers().heard<P_CG_TRANSCEND_SKILLCARD>().at(0).useMembership);
  // Enchant, mix and transcend are paid, the imprint is only looked at. Three times 20 is 60, so 5
  // remain of 65 points.
  EXPECT_EQ(global().UserMembershipInfo.currentPoint, 5) << "each has cost 20";
}

TEST_F(CardUpgrades, EachTabHasItsGuide) {
  openCards();
  tap("AnchorTopLeft/btn_guide");
  for (const std::string tip : {"1", "2", "3"}) {
    EXPECT_TRUE(sees("overlay/equip_" + tip));
    tapAt({640, 30});
  }
  for (const std::string tab : {"mix", "enchant", "transcend", "edition", "imprint"}) {
    // The button and the overlay of the edition tab differ in name, and the imprint's overlay
    // carries the number of its step.
    tap("btn_tab_" + tab + (tab == "edition" ? "_mix" : ""));
    tap("AnchorTopLeft/btn_guide");
    picture("guide_" + tab);
    EXPECT_TRUE(sees("overlay/" + tab + (tab == "imprint" ? "_1" : "")));
    tapAt({600, 300});
  }
  tap("btn_tab_enchant");
  tap(row(0));
  tap("btn_start_deck_desc");
  picture("guide_enchant_steps");
  back();
  EXPECT_FALSE(sees("tutorial/inks"));
}

TEST_F(KoreanHoardersUpgrades, FitTheirTabs) {
  openTab("enchant");
  tap(row(0));
  tap("btn_auto");
  pass(2);
  picture("kr_enchant");
  tap("btn_once_enchant");
  picture("kr_enchant_question");
  // The question is left unanswered, so no card is used up here.
  back();
  tap("btn_start_deck_desc");
  picture("kr_enchant_steps");
  tap("TouchClose/BC");
  tap("btn_tab_mix");
  picture("kr_mix_list");
  tap("@mix_lucky");
  tap("btn_auto");
  picture("kr_mix");
  tap("btn_tab_transcend");
  tap(row(0));
  // The first tap chooses the card to improve. The list then offers materials, so the same row now
  // stands for one of those.
  tap(row(0));
  pass(2);
  picture("kr_transcend");
  tap("btn_tab_edition_mix");
  picture("kr_editions");
  EXPECT_TRUE(shows("@editionmix_ready"));
}

}  // namespace
