#include "data/records/rows_map.h"
#include "match/popups/ingame_popup_manager.h"
#include "match/script/test_script.h"
#include "widgets/label.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

struct TieDrawTest : ScriptedMatch {
  void draw(const std::string& room, const std::string& players) {
    begin("room seats=4 " + room + "\nDRAW drawPlayerIDList=" + players);
    requests();
  }
  static std::string card(const std::string& part) { return "INGAME_POPUP_DRAW_CARD/" + part; }
  std::string textOn(const std::string& place, const std::string& part) const {
    const auto label = shown(place, card(part));
    return label ? std::string(label->get<widget::Label>()->text()) : "";
  }
};

TEST_F(TieDrawTest, IsPlayedToItsEnd) {
  draw("me=1", "1,2,4,-1");
  play("DRAW_SELECT_CARD playerID=2 selectCardIdx=0\nwait 1");
  EXPECT_EQ(textOn("draw_card_3p_0", "HUD/name_bar/text_player_name"), player(2).NickName());
  picture("tie_1_picking");
  tap("draw_card_3p_1", card("card"));
  EXPECT_THAT(requests(),
              ElementsAre(testing::AllOf(HasSubstr("CG_DRAW_SELECT_CARD"), HasSubstr("select=1"))));

  play("DRAW_SELECT_CARD playerID=1 selectCardIdx=1");
  tap("draw_card_3p_2", card("card"));
  pass(main().MapLogicInfo().normalPopupTime + 2);
  EXPECT_THAT(requests(), IsEmpty()) << "one card for each";

  // The pick of the third was never told; of equal numbers the first wins.
  send("DRAW_RESULT drawPlayerIDList=1,2,4,-1 drawCardNumList=7,5,7,-1");
  pass(2);
  EXPECT_EQ(textOn("draw_card_3p_0", "card/img_card_front/text_num"), "5");
  EXPECT_EQ(textOn("draw_card_3p_2", "card/img_card_front/text_num"), "7");
  EXPECT_TRUE(shown("draw_card_3p_1", card("crown")));
  EXPECT_FALSE(shown("draw_card_3p_2", card("crown")));
  picture("tie_2_result");
  settle();
  EXPECT_FALSE(shown("INGAME_POPUP_DRAW"));
  EXPECT_FALSE(shown("img_blackbox"));
  EXPECT_EQ(ingame_popup_manager::of(main()).CurPopupType(), INGAME_POPUP_TYPE::NONE);
}

TEST_F(TieDrawTest, TheServerPicksForWhoLetsTheTimeRunOut) {
  draw("me=1 teams=1", "1,2,3,4");
  play("DRAW_SELECT_CARD playerID=2 selectCardIdx=3\nDRAW_SELECT_CARD playerID=3 selectCardIdx=0");
  pass(main().MapLogicInfo().normalPopupTime - 1);
  EXPECT_THAT(requests(), IsEmpty());
  picture("tie_3_four");
  pass(2);
  EXPECT_THAT(requests(), ElementsAre(HasSubstr("select=-1")));
}

TEST_F(TieDrawTest, StaysTheOpenPopupForWhoWatchesAndDoesNotLeaveAfterAll) {
  draw("me=watcher", "1,2,-1,-1");
  engine::Input::get().press(engine::Key::escape);
  pass(0.5);
  tap("INGAME_POPUP_EXIT", "btn_cancel");
  pass(1);
  EXPECT_FALSE(shown("INGAME_POPUP_EXIT"));
  EXPECT_TRUE(shown("img_blackbox"));
  EXPECT_EQ(ingame_popup_manager::of(main()).CurPopupType(), INGAME_POPUP_TYPE::DRAW);
  send("DRAW_RESULT drawPlayerIDList=1,2,-1,-1 drawCardNumList=7,5,-1,-1");
  settle();
  EXPECT_FALSE(shown("img_blackbox"));
  EXPECT_EQ(ingame_popup_manager::of(main()).CurPopupType(), INGAME_POPUP_TYPE::NONE);
}

TEST_F(TieDrawTest, WhoIsNotLevelPicksNothingAndACardThatIsNotThereIsLogged) {
  draw("me=3", "1,2,-1,-1");
  tap("draw_card_0", card("card"));
  pass(main().MapLogicInfo().normalPopupTime + 2);
  EXPECT_THAT(requests(), IsEmpty());
  play("DRAW_SELECT_CARD playerID=2 selectCardIdx=2");
  EXPECT_THAT(errors(), ElementsAre(HasSubstr("no card 2")));
}

}  // namespace
