#include "match/hud/start_money.h"

#include "app/test_room.h"
#include "match/hud/test_hud.h"
#include "text/bitmap_money.h"

namespace {

TEST_F(MatchHudTest, TellsWhatIsPlayedFor) {
  ROOM_INFO& room = testRoom();
  room.playType = Define::PLAY_TYPE::PLAY_TYPE_GRADE_INDIVIDUAL_2_ROOKIE;
  room.roomGameMoney = 10'000;
  StartMoney& money = *main->object().get<StartMoney>();
  const engine::Pending shown = money.start(money.Play());
  pass(5);
  EXPECT_TRUE(shown.done());
  const auto figure = world.find("MatchUIRoot/INGAME_UI_ROOT/AnchorTop/bg_turn_new/game_money_new/Table");
  ASSERT_TRUE(figure);
  const auto amount = figure->find("txt_num")->get<widget::Label>();
  EXPECT_EQ(amount->text(), StringManager::GetStringFromMoney(10'000));
  USER_PLAY_INFO& mine = main->ExpectPlayer(1).PlayInfo();
  mine._breakThroughVeyValue = 15;
  mine._overLimitBreakThroughVeyValue = 5;
  money.TellRaisedGameMoney();
  EXPECT_EQ(amount->text(), StringManager::GetStringFromMoney(12'000));
}

TEST_F(Panels, TellTheSameVeyAsThePlatesThatCountTheStartMoneyOutOfIt) {
  begin(room(Define::PLAY_TYPE::PLAY_TYPE_GRADE_INDIVIDUAL_2_ROOKIE) + "seat 1 _veyMoney=50000000");
  send("APPLY_START_ITEM startItemValue[0]=-1,-1,-1,-1 startItemValue[1]=-1,-1,-1,-1");
  ASSERT_TRUE(passUntil([this] { return has(1, "move_vey"); }));
  EXPECT_EQ(says(1, "main/txt_vey"), text::bitmapMoney(60'000'000));
  for (; has(1, "move_vey"); frame()) EXPECT_EQ(says(1, "main/txt_vey"), says(1, "move_vey/move_txt_vey"));
  EXPECT_EQ(says(1, "main/txt_vey"), text::bitmapMoney(50'000'000));
}

TEST_F(Panels, CountNoMoneyInBeforeATournament) {
  begin(room(Define::PLAY_TYPE::PLAY_TYPE_TOURNAMENT_INDIVIDUAL));
  send("APPLY_START_ITEM startItemValue[0]=-1,-1,-1,-1 startItemValue[1]=-1,-1,-1,-1");
  pass(0.3);
  EXPECT_THAT(requests(), testing::Contains(testing::HasSubstr("READY_OK")));
  EXPECT_EQ(labelOf("game_money_new", "Table/txt_time"), strings().GetString("s3392"));
}

}  // namespace
