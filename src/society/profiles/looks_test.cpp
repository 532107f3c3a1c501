#include "app/game_global.h"
#include "core/context.h"
#include "data/records/define.h"
#include "items/owned/inventory.h"
#include "net/messages/decoration.h"
#include "net/messages/login.h"
#include "net/messages/national_war.h"
#include "net/messages/shop.h"
#include "servers/owned_items.h"
#include "servers/trade.h"
#include "society/profiles/national_flag_arg.h"
#include "testing/playing.h"
#include "ui/direct_move_manager.h"
#include "ui/popup_info.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace {

using testing::SizeIs;

struct Looks : Playing {
  static constexpr const char* field = "insert_nick/Input";
};

TEST_F(Looks, ANewNicknameShowsInTheLobby) {
  const int64_t before = player().wallet.cash_value;
  open(PopupType::NICKNAME_INPUT), picture("nickname");
  struct Case {
    const char *name, *answer;
  };
  for (const Case& one :
       {Case{"", "has 2 to 12"}, {"A", "has 2 to 12"}, {"A B", "\" \""}, {"a@b#c", "\"#\""}}) {
    type(field, one.name), tap("btn_ok_price");
    EXPECT_TRUE(shows(one.answer)) << one.name;
  }
  type(field, "Roller"), tap("btn_ok_price"), picture("nickname_chosen");
  EXPECT_THAT(servers().heard<P_CG_BUY_ITEM_CHANGE_NICKNAME>(), SizeIs(0));
  tap("btn_ok");
  EXPECT_EQ(popups(), 0);
  EXPECT_EQ(player().userInfo.nickName, "Roller");
  EXPECT_EQ(player().wallet.cash_value, before - 300);
  EXPECT_TRUE(shows("Roller"));
}

TEST_F(Looks, TheWindowsTitleIsInSightWhileOneTypes) {
  const auto height = [this] { return the("moveObj/title").worldPosition().y; };
  open(PopupType::NICKNAME_INPUT), tap("btn_ok_price");
  const float usual = height();
  ASSERT_TRUE(shows("has 2 to 12"));
  tap(field), pass(0.5), picture("nickname_typing");
  EXPECT_FALSE(shows("has 2 to 12")) << "it would cover the title";
  EXPECT_GT(height(), usual);
}

TEST_F(Looks, TheShortcutToTheNicknameComesBackToThePlayersPage) {
  DirectMoveManager::Instance().StartMove(DirectMoveManager::COMMON,
                                          UIDefine::DIRECT_MOVE_TYPE::CHANGE_NICKNAME);
  type(field, "Roller"), picture("nickname_shortcut"), back();
  EXPECT_TRUE(canTap("btn_change_nick"));
}

TEST_F(Looks, ATakenNicknameLeadsBackToTheFirstStep) {
  servers::grant(player(), Define::ITEM_TYPE::ITEM_TYPE_CHANGE_NICKNAME, 1, 1);
  restart();
  servers().refuse<P_CG_BUY_ITEM_CHANGE_NICKNAME>(PACKET_ERROR_CODE::ERROR_CHECK_NICKNAME_FILTER);
  open(PopupType::NICKNAME_INPUT), type(field, "Roller"), tap("btn_ok_ticket"), tap("btn_ok");
  EXPECT_TRUE(shows("can't be used"));
  servers().restore();
  type(field, "Roller2"), tap("btn_ok_ticket"), tap("btn_ok");
  EXPECT_EQ(player().userInfo.nickName, "Roller2");
  EXPECT_EQ(servers::amountOf(player(), Define::ITEM_TYPE::ITEM_TYPE_CHANGE_NICKNAME, 1), 0);
}

TEST_F(Looks, ATicketOfAnyIdIsSpentInPlaceOfDiamonds) {
  USER_ITEM_OTHER ticket;
  ticket.seq = 991, ticket.itemtype = Define::ITEM_TYPE::ITEM_TYPE_CHANGE_NICKNAME;
  ticket.iteminfo_ID = 7, ticket.value = 1;
  inventory().AddOrUpdateOtherItem(ticket);
  open(PopupType::NICKNAME_INPUT), type(field, "Roller"), tap("btn_ok_ticket"), tap("btn_ok");
  const auto heard = servers().heard<P_CG_BUY_ITEM_CHANGE_NICKNAME>();
  ASSERT_THAT(heard, SizeIs(1));
  EXPECT_EQ(heard[0].userItemSeq, 991);
  EXPECT_EQ(heard[0].productID, -1);
}

TEST_F(Looks, TheFirstFlagIsFreeAndAnotherOneCosts) {
  global().OwnerInfo.mcc = player().userInfo.mcc = -1;
  open(PopupType::NATIONAL_FLAG_SETTING), picture("flags");
  tap("btn_ok");
  EXPECT_TRUE(shows("Choose a country first"));
  tap("Japan"), tap("btn_ok");
  EXPECT_EQ(player().userInfo.mcc, 440);

  const int64_t before = player().wallet.topaz_vlaue;
  open(PopupType::NATIONAL_FLAG_SETTING), tap("Taiwan"), picture("flag_change"), tap("btn_change"),
      tap("btn_ok");
  EXPECT_EQ(player().userInfo.mcc, 466);
  EXPECT_EQ(global().OwnerInfo.mcc, 466);
  EXPECT_EQ(player().wallet.topaz_vlaue, before - 100);
  EXPECT_EQ(popups(), 0);
  picture("flag_in_the_lobby");
}

TEST_F(Looks, AGuildsFlagIsHandedToWhoAsked) {
  int32_t chosen = 0;
  open({.popupType = PopupType::NATIONAL_FLAG_SETTING,
        .arg = NationalFlagArg{NationalFlagArg::TYPE::GUILD, [&](int32_t mcc) { chosen = mcc; }}});
  tap("Japan"), tap("btn_ok");
  EXPECT_EQ(chosen, 440);
  EXPECT_THAT(servers().heard<P_CG_USER_NATION_CHANGE>(), SizeIs(0));
}

TEST_F(Looks, DecorationsAreChosenByKindAndWorn) {
  global().OwnerInfo.mcc = player().userInfo.mcc = 440;
  open(PopupType::POPUP_DECORATE_INVENTORY), picture("decorations");
  tap("Bunny Evening"), tap("btn_apply");
  EXPECT_EQ(player().equip.decoEquipInfo.ids[Define::DECO_TYPE::BACKGROUND - 1], 2);
  tap("btn_deco_list"), picture("decoration_kinds"), tap("Pin"), tap("Heart Pin"), tap("btn_apply");
  EXPECT_EQ(player().equip.decoEquipInfo.ids[Define::DECO_TYPE::PIN_BUTTON - 1], 3);
  tap("No Pin"), tap("btn_apply");
  EXPECT_EQ(player().equip.decoEquipInfo.ids[Define::DECO_TYPE::PIN_BUTTON - 1], 0);
  tap("btn_deco_list"), tap("Country"), tap("Taiwan"), picture("decoration_flags"), tap("btn_apply_price"),
      tap("btn_ok");
  EXPECT_EQ(player().userInfo.mcc, 466);
  tap("icon_info"), picture("decoration_guide"), back(), back(), picture("lobby_decorated");
}

TEST_F(Looks, TheDefaultIsInUseAlsoWhenTheServerCallsItByItsId) {
  player().equip.decoEquipInfo.ids[Define::DECO_TYPE::BACKGROUND - 1] = 11;
  restart();
  open(PopupType::POPUP_DECORATE_INVENTORY);
  EXPECT_TRUE(sees({"equip", "My character"}));
  EXPECT_TRUE(sees("btn_apply/backgorund/bg_black"));
}

TEST_F(Looks, ARefusedDecorationIsToldAndCanBeTriedAgain) {
  servers().refuse<P_CG_DECO_EQUIP>(PACKET_ERROR_CODE::ERROR_DECO_EQUIP);
  open(PopupType::POPUP_DECORATE_INVENTORY), tap("Bunny Evening"), tap("btn_apply");
  EXPECT_TRUE(shows("decoration could not be used"));
  servers().restore(), tap("btn_apply");
  EXPECT_EQ(player().equip.decoEquipInfo.ids[Define::DECO_TYPE::BACKGROUND - 1], 2);
}

TEST_F(Looks, ADecorationWhoseTimeIsOverIsOfferedAgain) {
  for (USER_ITEM_OTHER& item : player().state<servers::Keepsakes>().others)
    if (item.itemtype == Define::ITEM_TYPE::ITEM_TYPE_DECORATION && item.iteminfo_ID == 2)
      item.limittime = 1000;
  restart();
  open(PopupType::POPUP_DECORATE_INVENTORY), pass(1), picture("decoration_over");
  tap("Bunny Evening");
  EXPECT_TRUE(shows("Use this decoration again"));
  tap("btn_buy");
  EXPECT_THAT(servers().heard<P_CG_DECO_MONTHLY_FREE>(), SizeIs(1));
  EXPECT_FALSE(shows("Time is over"));
}

TEST_F(Looks, ABackgroundIsSeenInFullSize) {
  Context context;
  context.AddContextData("Id", int32_t{2});
  open({.popupType = PopupType::PREVIEW_LOBBY_BACKGROUND, .arg = context}), picture("decoration_preview");
  tap("btn_close");
  EXPECT_EQ(popups(), 0);
}

struct LooksInKorean : Looks {
  LooksInKorean() { language = "kr", account = servers::AccountKind::hoarder; }
};

TEST_F(LooksInKorean, FitTheirWindows) {
  for (const auto& [popup, name] : {std::pair{PopupType::NICKNAME_INPUT, "nickname_kr"},
                                    {PopupType::NATIONAL_FLAG_SETTING, "flags_kr"},
                                    {PopupType::POPUP_DECORATE_INVENTORY, "decorations_kr"},
                                    {PopupType::LOBBY_DECORATE_GUIDE, "decoration_guide_kr"}}) {
    open(popup), picture(name);
    PopupManager::CloseAllPopup(), pass(1);
  }
}

}  // namespace
