#include "app/friend_manager.h"
#include "app/game_global.h"
#include "app/guild_manager.h"
#include "app/schedules.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_character.h"
#include "data/records/rows_goods.h"
#include "data/tables/data_manager.h"
#include "lobby/match_setting/game_setting_arg.h"
#include "net/messages/lobby.h"
#include "servers/friends.h"
#include "testing/playing.h"
#include "text/text_of.h"
#include "ui/popup_info.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/user_info_arg.h"

namespace {

using enum Define::DETAIL_INFO_TYPE::Type;

struct Profile : Playing {
  void openOf(const servers::Player& user, UserInfoArg::InfoType type = UserInfoArg::InfoType::NORMAL) {
    open({.popupType = PopupType::USER_INFO, .arg = UserInfoArg{user.id, type}});
  }
  static std::string nameOfCharacter(int32_t id) {
    return text::of(tables()._itemCharacterMap.find(id)->nameIndex.view());
  }
  static std::string nameOfGoods(int32_t id) {
    return text::of(tables()._itemGoodsMap.find(id)->name.view());
  }
};

TEST_F(Profile, ATapOnAPlayerShowsWhoTheyAreAndWhatTheyPlayWith) {
  servers::Player& friendly = servers().person(0);
  friendly.userInfo.tournament1stCount = 2;
  friendly.equip.goodsList.goodsList[0].iteminfo_ID = 7;
  open(PopupType::COMMUNITY);
  tap({"PI_IMG/edge", friendly.userInfo.nickName.str()});
  picture("profile_friend");
  EXPECT_EQ(textOf("title/label_name"), friendly.userInfo.nickName.str());
  EXPECT_EQ(textOf("title/Level/lb_season_lv"), "(4)");
  EXPECT_TRUE(sees("SkillSlot_01"));
  EXPECT_EQ(textOf("character/lb_name"), nameOfCharacter(friendly.equip.character.iteminfo_char_ID));
  tap("tab_tournament");
  picture("profile_trophies");
  EXPECT_EQ(textOf("icon_trophy1/Label"), "2");
  tap("img_char");
  picture("profile_character");
  back();
  tap("dice_main/PI_DICE");
  back();
  tap("SkillSlot_01");
  back();
  tap("item_01/PI_HEXA");
  picture("profile_equipment");
  EXPECT_TRUE(shows(nameOfGoods(7)));
  back();
  EXPECT_EQ(popups(), 2);
}

TEST_F(Profile, CardsAreHiddenFromStrangers) {
  servers::Player& stranger = servers().person(40);
  stranger.userInfo.detail_info_type = DETAIL_INFO_TYPE_PRIVATE;
  stranger.userInfo.nickName = "[00FF00]A\x02very long name";
  openOf(stranger);
  picture("profile_stranger");
  EXPECT_FALSE(sees("SkillSlot_01"));
  EXPECT_TRUE(shows("Only friends and guild mates"));
  EXPECT_FALSE(sees("title/btn_stat")) << "it changes the player's own decorations";
  tap("switch_icon");
  EXPECT_TRUE(shows("@profile_goods_sub"));
}

TEST_F(Profile, TheOwnCardsCanBeHiddenAndShown) {
  openOf(player());
  picture("profile_own");
  tap("radio/off");
  EXPECT_EQ(player().userInfo.detail_info_type, DETAIL_INFO_TYPE_PRIVATE);
  EXPECT_TRUE(sees("SkillSlot_01"));
  const auto rank = [this](const char* thing) { return the(thing).get<widget::Widget>()->drawRank(); };
  EXPECT_GT(rank("tooltip/bg"), rank("SkillSlot_01/SKILLCARD_SMALL_LIST")) << "the hint lies over the cards";
  tap("tab_tournament");
  EXPECT_FALSE(sees("radio/tooltip"));
  tap("radio/on");
  EXPECT_EQ(player().userInfo.detail_info_type, DETAIL_INFO_TYPE_PUBLIC);
}

TEST_F(Profile, ANewPinShowsAtOnce) {
  openOf(player());
  tap("title/btn_stat");
  tap("btn_deco_list");
  tap("Pin");
  tap("Heart Pin");
  tap("btn_apply");
  back();
  picture("profile_pin");
  EXPECT_TRUE(sees("title/pin_button"));
}

TEST_F(Profile, ShowsWhatWasTakenIntoTheGuildsRaid) {
  schedules().UserGuildRaidSchedule.season = 1;
  servers().replace("/guild/GuildRaidUsePreset", [](const servers::WebRequest&) {
    return servers::success({{"usePreset",
                              {{"accountSeq", 1},
                               {"characterID", 1},
                               {"diceID", 12},
                               {"skillID1", 99998},
                               {"skillID2", 1},
                               {"goodsID1", 99999},
                               {"goodsID2", 7}}}});
  });
  for (const char* missing : {"skillId", "goodsId"})
    expectError(std::string("[SetRaidPresetInfo] ") + missing);
  servers().person(3).equip.dice.iteminfo_dice_ID = 1;
  servers().person(3).equip.character.iteminfo_char_ID = 3;
  openOf(servers().person(3), UserInfoArg::InfoType::RAID);
  picture("profile_raid");
  EXPECT_EQ(textOf("character/lb_name"), nameOfCharacter(1));
  EXPECT_EQ(textOf("dice_main/lb_name"), "Golden Dice");
  tap("SkillSlot_02");
  EXPECT_TRUE(sees("COMMON_POPUP_SKILL_LARGE"));
  back();
  tap("item_02/PI_HEXA");
  EXPECT_TRUE(shows(nameOfGoods(7)));
}

TEST_F(Profile, InvitesGuildMatesOutOfTheHeadquarters) {
  servers::Player& mate = servers().person(3);
  mate.record.ladderPlayCount = 4;
  go(SCENE_GUILD_AGIT);
  pass(5);
  for (int step = 0; step < 3; ++step) tap("guide/bg");
  openOf(mate);
  picture("profile_invite");
  tap("btn_game_invite/box");
  EXPECT_TRUE(shows("ranked"));
  back();
  mate.record.ladderPlayCount = 5;
  openOf(mate);
  tap("btn_game_invite/box");
  pass(1);
  picture("profile_invited");
  EXPECT_TRUE(PopupManager::GetPopupRoot(PopupType::POPUP_GAME_SETTING));
  EXPECT_FALSE(PopupManager::GetPopupRoot(PopupType::USER_INFO));
  PopupManager::CloseAllPopup();
  pass(1);
  auto& week = *guild()._guildSchedule;
  week.matchableSeconds = {};
  week.matchableSeconds[0] = {0, 7 * TimeManager::DAY_SEC};
  openOf(mate);
  picture("profile_guild_match");
  tap("btn_guild_invite/box");
  pass(1);
  picture("profile_guild_invited");
  EXPECT_TRUE(gameState<AgitData>().isGuildMatch);
}

struct ProfileInKorean : Profile {
  ProfileInKorean() {
    language = "kr";
    account = servers::AccountKind::hoarder;
  }
};
TEST_F(ProfileInKorean, FitsItsWindow) {
  openOf(player());
  picture("profile_kr");
}

TEST_F(Profile, OfNobodyClosesAtOnce) {
  expectError("Invalid userseq");
  open(PopupType::USER_INFO);
  pass(1);
  EXPECT_EQ(popups(), 0);
}

}  // namespace
