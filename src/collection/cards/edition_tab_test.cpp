/*
 * Plays through the editions as a player does, by tabs, taps and typed searches, and compares
 * marks, card counts and the server's cards with what should result. The cases cover locked parts,
 * a refused request, a scene change during the effect and a lost connection.
 */
#include "collection/cards/test_upgrades.h"
#include "net/messages/errors.h"
#include "tuning/craft/complete_items.h"

namespace {

using Error = PACKET_ERROR_CODE;

constexpr int32_t pirate = 34;

TEST_F(CardUpgrades, ACompleteEditionIsMarkedUntilItsPartsAreLocked) {
  EXPECT_TRUE(sees("btn_inventory/new"));
  openTab("edition_mix");
  EXPECT_TRUE(sees("btn_tab_edition_mix/new"));
  const auto lockAll = [](bool isLocked) {
    for (const cards::Card& card : inventory()._skillCardList) card->setLock(isLocked);
    // Marks the items as changed, so the tab's lateUpdate packs its rows again within the short
    // wait that follows.
    completeItems().Dirty();
  };
  EXPECT_TRUE(shows("@editionmix_ready"));
  lockAll(true);
  pass(0.2);
  EXPECT_FALSE(shows("@editionmix_ready") || sees("btn_tab_edition_mix/new"));
  lockAll(false);
  pass(0.2);
  EXPECT_TRUE(shows("@editionmix_ready"));
}

TEST_F(CardUpgrades, AnEditionIsMadeOfItsPartsEvenIfThePlayerLeavesItsEffect) {
  openTab("edition_mix");
  picture("edition_list");
  const size_t before = serversCards().size(), pirates = owned(pirate);
  const auto choose = [this] {
    tap(the("pivot_right").inChildren<UIGridReuse>()->GetRowObjectByIndex(0));
    for (const char* part : {"jackpot", "catch", "bag of"}) {
      if (!sees("search/input")) tap("btn_Search");
      type("search/input", part);
      tap(row(0));
    }
    tap("input/btn_close");
  };
  // The refusal clears the chosen parts, so after it the edition is chosen from the start.
  servers().refuse<P_CG_USE_SKILLCARD_EDITION_ITEM>(Error::ERROR_USE_MISSION_COMPLETE_ITEM);
  choose();
  picture("edition_parts");
  tap("@editionmix_make");
  tap("btn_ok");
  tap("@editionmix_back");
  servers().restore();
  choose();
  tap("@editionmix_make");
  tap("btn_ok");
  waitFor("@item_info_edition_made");
  pass(0.6);
  picture("edition_made");
  tap("btn_ok");
  EXPECT_EQ(owned(pirate), pirates + 1);
  // Three parts go and the reward comes: -3 + 1 = -2.
  EXPECT_EQ(inventory()._skillCardList.size(), before - 2);

  tap("@edition_legends");
  tap(the("pivot_right").inChildren<UIGridReuse>()->GetRowObjectByIndex(0));
  tap(row(0));
  tap(row(0));
  tap("@editionmix_make");
  agreeAndPass(0.7);
  picture("edition_running");
  // Leaves while the effect runs. The server has already made the card, so the counts must still
  // agree.
  global().ChangeScene(GameGlobal::SCENE::SCENE_LOBBY);
  pass(3);
  // Two parts for one card this time: -2 - 2 + 1 = -3.
  EXPECT_EQ(inventory()._skillCardList.size(), before - 3);
  EXPECT_EQ(popups(), 0);
  expectBothSidesAgree();
}

TEST_F(CutUpgrades, AnEditionIsNotRepeated) {
  openTab("edition_mix");
  tap("@edition_legends");
  tap(the("pivot_right").inChildren<UIGridReuse>()->GetRowObjectByIndex(0));
  tap(row(0));
  tap(row(0));
  cutAfter<P_CG_USE_SKILLCARD_EDITION_ITEM>("Make it");
}

}  // namespace
