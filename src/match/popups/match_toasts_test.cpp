#include "match/popups/match_toasts.h"

#include "match/pieces/alert_control.h"
#include "match/popups/test_popups.h"

namespace {

struct MatchToastsTest : ScriptedPopups {};

TEST_F(MatchToastsTest, LendTheirPanelToAnAlertUntilItGoes) {
  begin();
  const auto alerts = stage().GetCharAlert(2);
  const auto bubble = alerts->OnShowAlert("INGAME_STATUS_ALERT_LOAN");
  const auto mount = bubble->parent();
  MatchToasts::of(main()).UIAlertMoveToDepth100PanelParentAndDisableToRevert(*bubble);
  pass(0.5);
  EXPECT_EQ(bubble->parent(), popups().panel());
  alerts->Off("INGAME_STATUS_ALERT_LOAN");
  pass(1);
  EXPECT_EQ(bubble->parent(), mount);
}

TEST_F(MatchToastsTest, LetThatOfTheMapGoFirst) {
  begin();
  MatchToasts& toasts = MatchToasts::of(main());
  toasts._goMapAbilityToastPopup = engine::Object::create("toast of the map");
  toasts.ShowCommonToastPopup("s1685", "s1686", 2);
  pass(1.5);
  EXPECT_FALSE(shown("INGAME_ALERT_TREASURE_ISLAND"));
  pass(0.5);
  EXPECT_TRUE(shown("INGAME_ALERT_TREASURE_ISLAND"));
}

TEST_F(MatchToastsTest, AreDroppedWhileTheCardsOfATieAreDrawn) {
  begin();
  ASSERT_TRUE(popups().ShowFresh(INGAME_POPUP_TYPE::DRAW));
  MatchToasts::of(main()).ShowCommonToastPopup("s1685", "s1686", 2);
  pass(0.5);
  EXPECT_FALSE(shown("INGAME_ALERT_TREASURE_ISLAND"));
}

TEST_F(MatchToastsTest, AreNotMissedBehindOneThatAPopupHasClosed) {
  constexpr const char* toast = "INGAME_ALERT_TREASURE_ISLAND";
  begin();
  MatchToasts& toasts = MatchToasts::of(main());
  toasts.WaitAndShowToast("s1685", "s1686", 2);
  pass(0.2);
  EXPECT_TRUE(shown(toast));
  const auto exit = popups().Show(INGAME_POPUP_TYPE::EXIT);
  EXPECT_FALSE(shown(toast));
  exit->SimpleCancel();
  pass(0.2);
  toasts.WaitAndShowToast("s1685", "s1686", 2);
  pass(0.2);
  EXPECT_TRUE(shown(toast));
}

TEST_F(MatchToastsTest, TellWhichCharmWorks) {
  constexpr const char* toast = "INGAME_ALERT_TREASURE_ISLAND";
  begin();
  MatchToasts& toasts = MatchToasts::of(main());
  toasts.showCharmOf(1);  // a card
  toasts.showCharmOf(100'999);
  pass(0.1);
  EXPECT_FALSE(shown(toast));
  toasts.showCharmOf(100'001);
  pass(0.1);
  EXPECT_EQ(labelOf(toast, "main/text_title"), "Clover");
}

}  // namespace
