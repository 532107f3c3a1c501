#include "app/game_global.h"
#include "net/messages/login.h"
#include "society/profiles/national_flag_arg.h"
#include "testing/playing.h"
#include "ui/popup_info.h"
#include "ui/popup_types.h"

namespace {

using NationalFlag = Playing;

TEST_F(NationalFlag, TheFirstFlagIsFreeAndAnotherOneCosts) {
  global().ownRecords().OwnerInfo.mcc = player().userInfo.mcc = -1;
  const int64_t before = player().wallet.topaz_vlaue;
  open(PopupType::NATIONAL_FLAG_SETTING);
  picture("flags");
  tap("btn_ok");
  EXPECT_TRUE(shows("Choose a country first"));
  tap("Japan");
  tap("btn_ok");
  EXPECT_EQ(player().userInfo.mcc, 440);
  EXPECT_EQ(player().wallet.topaz_vlaue, before);

  open(PopupType::NATIONAL_FLAG_SETTING);
  tap("Taiwan");
  picture("flag_change");
  tap("btn_change");
  tap("btn_ok");
  EXPECT_EQ(player().userInfo.mcc, 466);
  EXPECT_EQ(global().OwnerInfo.mcc, 466);
  EXPECT_EQ(player().wallet.topaz_vlaue, before - 100);
  EXPECT_EQ(popups(), 0);
  picture("flag_in_the_lobby");
}

TEST_F(NationalFlag, AGuildsFlagIsHandedToWhoAsked) {
  int32_t chosen = 0;
  open({.popupType = PopupType::NATIONAL_FLAG_SETTING,
        .arg = NationalFlagArg{NationalFlagArg::TYPE::GUILD, [&](int32_t mcc) { chosen = mcc; }}});
  tap("Japan");
  tap("btn_ok");
  EXPECT_EQ(chosen, 440);
  EXPECT_THAT(servers().heard<P_CG_UPDATE_USER_MCC>(), testing::SizeIs(0)) << "the player's own stays";
}

struct NationalFlagInKorean : Playing {
  NationalFlagInKorean() {
    language = "kr";
    account = servers::AccountKind::hoarder;
  }
};
TEST_F(NationalFlagInKorean, FitsItsWindow) {
  open(PopupType::NATIONAL_FLAG_SETTING);
  picture("flags_kr");
}

}  // namespace
