#include "data/records/define.h"
#include "items/owned/inventory.h"
#include "net/messages/shop.h"
#include "servers/owned_items.h"
#include "servers/trade.h"
#include "testing/playing.h"
#include "ui/direct_move_manager.h"
#include "ui/popup_types.h"

namespace {

using testing::SizeIs;

struct Nickname : Playing {
  static constexpr const char* field = "insert_nick/Input";
};

TEST_F(Nickname, ANewNicknameShowsInTheLobby) {
  const int64_t before = player().wallet.cash_value;
  open(PopupType::NICKNAME_INPUT);
  picture("nickname");
  struct Case {
    const char *name, *answer;
  };
  for (const Case& one :
       {Case{"", "has 2 to 12"}, {"A", "has 2 to 12"}, {"A B", "\"Space\""}, {"a@b#c", "\"#\""}}) {
    type(field, one.name);
    tap("btn_ok_price");
    EXPECT_TRUE(shows(one.answer)) << one.name;
  }
  type(field, "Roller");
  tap("btn_ok_price");
  picture("nickname_chosen");
  EXPECT_THAT(servers().heard<P_CG_BUY_ITEM_CHANGE_NICKNAME>(), SizeIs(0));
  tap("btn_ok");
  EXPECT_EQ(popups(), 0);
  EXPECT_EQ(player().userInfo.nickName, "Roller");
  EXPECT_TRUE(shows("Roller"));
  open(PopupType::NICKNAME_INPUT);
  type(field, "Roller");
  tap("btn_ok_price");
  tap("btn_ok");
  EXPECT_TRUE(shows("@s1948"));
  EXPECT_EQ(player().wallet.cash_value, before - 300) << "paid once";
}

TEST_F(Nickname, TheWindowsTitleIsInSightWhileOneTypes) {
  const auto height = [this] { return the("moveObj/title").worldPosition().y; };
  open(PopupType::NICKNAME_INPUT);
  tap("btn_ok_price");
  const float usual = height();
  ASSERT_TRUE(shows("has 2 to 12"));
  tap(field);
  pass(0.5);
  picture("nickname_typing");
  EXPECT_FALSE(shows("has 2 to 12")) << "it would cover the title";
  EXPECT_GT(height(), usual);
}

TEST_F(Nickname, ATapBesideTheWindowFirstEndsTheTyping) {
  open(PopupType::NICKNAME_INPUT);
  type(field, "Roller");
  tapAt({100, 300});
  EXPECT_EQ(popups(), 1);
  EXPECT_EQ(textOf(field), "Roller");
  pass(1);
  tapAt({100, 300});
  EXPECT_EQ(popups(), 0);
}

TEST_F(Nickname, TheShortcutToTheNicknameComesBackToThePlayersPage) {
  DirectMoveManager::Instance().StartMove(DirectMoveManager::COMMON,
                                          UIDefine::DIRECT_MOVE_TYPE::CHANGE_NICKNAME);
  type(field, "Roller");
  picture("nickname_shortcut");
  back();
  EXPECT_TRUE(canTap("btn_change_nick"));
}

TEST_F(Nickname, ATakenNicknameLeadsBackToTheFirstStep) {
  servers::grant(player(), Define::ITEM_TYPE::ITEM_TYPE_CHANGE_NICKNAME, 1, 1);
  restart();
  servers().refuse<P_CG_BUY_ITEM_CHANGE_NICKNAME>(PACKET_ERROR_CODE::ERROR_CHECK_NICKNAME_FILTER);
  open(PopupType::NICKNAME_INPUT);
  type(field, "Roller");
  tap("btn_ok_ticket");
  tap("btn_ok");
  EXPECT_TRUE(shows("can't be used"));
  servers().restore();
  type(field, "Roller2");
  tap("btn_ok_ticket");
  tap("btn_ok");
  EXPECT_EQ(player().userInfo.nickName, "Roller2");
  EXPECT_EQ(servers::amountOf(player(), Define::ITEM_TYPE::ITEM_TYPE_CHANGE_NICKNAME, 1), 0);
}

TEST_F(Nickname, ATicketOfAnyIdIsSpentInPlaceOfDiamonds) {
  constexpr int32_t ticket = Define::ITEM_TYPE::ITEM_TYPE_CHANGE_NICKNAME, anyId = 7;
  servers::grant(player(), ticket, 1, anyId);
  const int64_t seq = servers::countedItem(player(), ticket, anyId).seq;
  restart();
  open(PopupType::NICKNAME_INPUT);
  type(field, "Roller");
  tap("btn_ok_ticket");
  tap("btn_ok");
  const auto heard = servers().heard<P_CG_BUY_ITEM_CHANGE_NICKNAME>();
  ASSERT_THAT(heard, SizeIs(1));
  EXPECT_EQ(heard[0].userItemSeq, seq);
  EXPECT_EQ(heard[0].productID, -1);
  EXPECT_EQ(servers::amountOf(player(), ticket, anyId), 0);
}

struct NicknameInKorean : Playing {
  NicknameInKorean() {
    language = "kr";
    account = servers::AccountKind::hoarder;
  }
};
TEST_F(NicknameInKorean, FitsItsWindow) {
  open(PopupType::NICKNAME_INPUT);
  picture("nickname_kr");
}

}  // namespace
