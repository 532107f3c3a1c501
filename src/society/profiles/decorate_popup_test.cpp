#include "app/game_global.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_decoration.h"
#include "data/tables/data_manager.h"
#include "net/messages/decoration.h"
#include "net/messages/login.h"
#include "rules/alert_marks.h"
#include "rules/worn_decorations.h"
#include "servers/owned_items.h"
#include "servers/trade.h"
#include "testing/playing.h"
#include "ui/popup_info.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "widgets/texture.h"

namespace {

using Decorations = Playing;

TEST_F(Decorations, DecorationsAreChosenByKindAndWorn) {
  global().ownRecords().OwnerInfo.mcc = player().userInfo.mcc = 440;
  open(PopupType::POPUP_DECORATE_INVENTORY);
  picture("decorations");
  tap("Bunny Evening");
  tap("btn_apply");
  EXPECT_EQ(player().equip.decoEquipInfo.ids[Define::DECO_TYPE::BACKGROUND - 1], 2);
  tap("btn_deco_list");
  picture("decoration_kinds");
  tap("Pin");
  tap("Heart Pin");
  tap("btn_apply");
  EXPECT_EQ(player().equip.decoEquipInfo.ids[Define::DECO_TYPE::PIN_BUTTON - 1], 3);
  tap("No Pin");
  tap("btn_apply");
  EXPECT_EQ(player().equip.decoEquipInfo.ids[Define::DECO_TYPE::PIN_BUTTON - 1], 0);
  tap("btn_deco_list");
  tap("Country");
  tap("Taiwan");
  picture("decoration_flags");
  tap("btn_apply_price");
  tap("btn_ok");
  EXPECT_EQ(player().userInfo.mcc, 466);
  tap("icon_info");
  picture("decoration_guide");
  back();
  back();
  picture("lobby_with_decoration_worn");
}

TEST_F(Decorations, TheFirstCountryIsFree) {
  const int64_t topaz = player().wallet.topaz_vlaue;
  open(PopupType::POPUP_DECORATE_INVENTORY);
  tap("btn_deco_list");
  tap("Country");
  tap("Taiwan");
  tap("btn_apply");
  tap("btn_ok");
  EXPECT_EQ(player().userInfo.mcc, 466);
  EXPECT_EQ(player().wallet.topaz_vlaue, topaz);
  tap("Japan");
  tap("btn_apply_price");
  EXPECT_TRUE(shows("100 Topaz"));
  tap("btn_ok");
  EXPECT_EQ(player().wallet.topaz_vlaue, topaz - 100);
}

TEST_F(Decorations, OneThatEndsIsTakenOffDuringTheVisit) {
  for (USER_ITEM_OTHER& item : player().state<servers::Keepsakes>().others)
    if (item.itemtype == Define::ITEM_TYPE::ITEM_TYPE_DECORATION && item.iteminfo_ID == 2)
      item.limittime = now() + 40;
  restart();
  open(PopupType::POPUP_DECORATE_INVENTORY);
  tap("Bunny Evening");
  tap("btn_apply");
  back();
  EXPECT_EQ(ownDecoration(Define::DECO_TYPE::BACKGROUND), 2);
  waitUntil([] { return ownDecoration(Define::DECO_TYPE::BACKGROUND) == 0; }, 45);
}

TEST_F(Decorations, TheDefaultIsInUseAlsoWhenTheServerCallsItByItsId) {
  player().equip.decoEquipInfo.ids[Define::DECO_TYPE::BACKGROUND - 1] = 11;
  restart();
  open(PopupType::POPUP_DECORATE_INVENTORY);
  EXPECT_EQ(textOf(the("equip").parent()->find("bg/name/label")), "My character");
  EXPECT_TRUE(sees("btn_apply/backgorund/bg_black"));
}

TEST_F(Decorations, ARefusedDecorationIsToldAndCanBeTriedAgain) {
  servers().refuse<P_CG_DECO_EQUIP>(PACKET_ERROR_CODE::ERROR_DECO_EQUIP);
  open(PopupType::POPUP_DECORATE_INVENTORY);
  tap("Bunny Evening");
  tap("btn_apply");
  EXPECT_TRUE(shows("decoration could not be used"));
  servers().restore();
  tap("btn_apply");
  EXPECT_EQ(player().equip.decoEquipInfo.ids[Define::DECO_TYPE::BACKGROUND - 1], 2);
}

TEST_F(Decorations, ADecorationWhoseTimeIsOverIsOfferedAgain) {
  for (USER_ITEM_OTHER& item : player().state<servers::Keepsakes>().others)
    if (item.itemtype == Define::ITEM_TYPE::ITEM_TYPE_DECORATION &&
        (item.iteminfo_ID == 2 || item.iteminfo_ID == 3))
      item.limittime = 1000;
  restart();
  constexpr int32_t notOwned = 11;
  for (const int32_t id : {2, 3, notOwned}) util::UpdateDecorateNotify(id, true);
  open(PopupType::POPUP_DECORATE_INVENTORY);
  pass(1);
  picture("decoration_over");
  EXPECT_TRUE(shows("@deco_over"));
  tap("Bunny Evening");
  EXPECT_TRUE(shows("Use this decoration again"));
  tap("btn_buy");
  EXPECT_THAT(servers().heard<P_CG_DECO_MONTHLY_FREE>(), testing::SizeIs(1));
  EXPECT_FALSE(shows("@deco_over"));
  tap("btn_deco_list");
  tap("Pin");
  tap("Heart Pin");
  EXPECT_TRUE(shows("Its time has run out.")) << "only the monthly one can be renewed";
  EXPECT_FALSE(util::IsDecorateNotify()) << "all have been looked at";
}

TEST_F(Decorations, ABackgroundIsSeenInFullSize) {
  open({.popupType = PopupType::PREVIEW_LOBBY_BACKGROUND, .arg = int32_t{2}});
  picture("decoration_preview");
  EXPECT_EQ(the("guide_img/lobby_bg").get<widget::Texture>()->path(),
            tables().DecorationItems.find(2)->resourcePaths[0].str());
  tap("btn_close");
  EXPECT_EQ(popups(), 0);
}

struct DecorationsInKorean : Playing {
  DecorationsInKorean() {
    language = "kr";
    account = servers::AccountKind::hoarder;
  }
};
TEST_F(DecorationsInKorean, FitsItsWindow) {
  open(PopupType::POPUP_DECORATE_INVENTORY);
  picture("decorations_kr");
  PopupManager::CloseAllPopup();
  pass(1);
  open(PopupType::LOBBY_DECORATE_GUIDE);
  picture("decoration_guide_kr");
}

}  // namespace
