#include "data/records/play_type_category.h"
#include "match/script/test_script.h"

namespace {

struct DroppedGifts : ScriptedMatch {
  // In a kind of match in which gifts fall.
  void beginRanked() {
    begin("room playType=" + std::to_string(Define::PLAY_TYPE::PLAY_TYPE_GRADE_INDIVIDUAL_2_ROOKIE));
  }
  bool hasGift(int32_t block) const { return stage().GetRegion(block)->find("gift_box_0").alive(); }
};

TEST_F(DroppedGifts, LieUntilSomebodyComes) {
  beginRanked();
  play(
      "DROP_ITEM itemCount=2 itemList[0].blockID=2 itemList[0].itemID=1 itemList[1].blockID=4 "
      "itemList[1].itemID=1\nanew");
  EXPECT_TRUE(hasGift(2) && hasGift(4));
  play("MOVE_FORWARD playerID=2 step=4 fakeStep=4 causeType=-1\nwait 0.3");
  EXPECT_TRUE(hasGift(2)) << "passing is not enough";
  EXPECT_FALSE(hasGift(4) || shown("INGAME_POPUP_EVENT_TOAST"));
  picture("gift_on_the_board");
  play("MOVE_FORWARD playerID=1 step=2 fakeStep=2 causeType=-1\nwait 0.3");
  EXPECT_TRUE(!hasGift(2) && shown("INGAME_POPUP_EVENT_TOAST"));
  picture("gift_taken");
}

TEST_F(DroppedGifts, AreCollectedInPassingButNotFromUnderIce) {
  beginRanked();
  send(
      "DROP_ITEM itemCount=3 itemList[0].blockID=2 itemList[0].itemID=1 itemList[1].blockID=4 "
      "itemList[1].itemID=1 itemList[2].blockID=5 itemList[2].itemID=1");
  pass(0.6);
  picture("gifts_falling");
  pass(1.2);
  picture("gifts_landed");
  EXPECT_TRUE(shown("eff_gift_landing"));
  play(
      "ADD_BUFF_TO_BLOCK blockID=4 buffType=573 turnCount=3 triggerPlayerID=2\n"
      "ADD_BUFF_TO_BLOCK blockID=5 buffType=28 turnCount=3 triggerPlayerID=2\n"
      "ADD_BUFF_TO_CHAR targetPlayerID=1 buffType=83 turnCount=3\n"
      "MOVE_FORWARD playerID=1 step=5 fakeStep=5 causeType=-1\nwait 0.3");
  EXPECT_FALSE(hasGift(2));
  EXPECT_TRUE(hasGift(4));
  EXPECT_TRUE(hasGift(5));
}

}  // namespace
