#include "app/game_global.h"
#include "app/tickets.h"
#include "guild/shared/guild_requests.h"
#include "items/owned/mailbox.h"
#include "net/messages/guild.h"
#include "net/messages/guild_raid.h"
#include "net/messages/matching.h"
#include "rules/board/raid_score.h"
#include "servers/guild.h"
#include "servers/guild_raid.h"
#include "servers/mailbox.h"
#include "servers/match/hosted_match.h"
#include "servers/owned_loadout.h"
#include "testing/playing.h"
#include "text/text_of.h"
#include "ui/direct_move_manager.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace {

struct GuildRaid : Playing {
  void openEntry() {
    record().teams[0] = servers::wornTeam(player());
    NetworkProcess::Send_CG_GUILD_RAID_USER_INFO();
    pass(0.5);
    open(PopupType::GUILD_RAID_SETTING);
    pass(1);
  }
  void borrow(const char* slot) {
    tap(slot);
    tap("list_right/PI");
    tap("btn_equip");
    pass(0.5);
  }
  std::string guildsPoints(const char* name) {
    open(PopupType::GUILD_RAID_RANKING);
    pass(0.5);
    picture(name);
    const std::string points = textOf("my/guild_point");
    back();
    return points;
  }
  servers::RaidRecord& record() { return player().state<servers::RaidRecord>(); }
  size_t asked() { return servers().heard<P_CG_GUILD_RAID_MATCH>().size(); }
};

TEST_F(GuildRaid, ATeamWithALentItemFightsTheBossAndTheRankingChanges) {
  const std::string before = guildsPoints("raid_ranking_before");
  openEntry();
  picture("raid_entry");
  tap("GoodsSlot");
  picture("raid_lent_goods");
  tap("list_right/PI");
  tap("btn_equip");
  pass(0.5);
  borrow("SkillSlot");
  picture("raid_borrowed");
  tap("btn_start");
  waitUntil([this] { return scene() == SCENE_GAME; }, 30);
  ASSERT_EQ(asked(), 1u);
  const P_CG_GUILD_RAID_MATCH request = servers().heard<P_CG_GUILD_RAID_MATCH>()[0];
  EXPECT_EQ(request.presetId, 1);
  EXPECT_GT(request.supportGoods.iteminfo_ID, 0);
  EXPECT_GT(request.supportSkillOwnerAccountSeq, 0);
  pass(3);
  picture("raid_match");
  player().send(P_GC_USE_RANK_REWARD_GUILD{.commonCoin = 10});  // the guild's week has ended meanwhile

  const auto match = servers::HostedMatch::of(player());
  waitUntil([&] { return match->waiting() == servers::HostedMatch::Waiting::roll; }, 60);
  EXPECT_TRUE(sees("INGAME_BTN_TREASURE_ASSISTANCE"));
  match->cheat(player(), "mm 1 0 2500000");
  pass(5);
  picture("raid_boss_has_paid");
  EXPECT_EQ(textOf("game_money_new/Table/txt_num"), "3");
  match->GiveUp(match->seats()[1].id);
  pass(12);
  picture("raid_won");
  EXPECT_EQ(textOf("frame_win/text_money"), "3");
  back();
  waitUntil([this] { return scene() != SCENE_GAME; }, 30);
  waitFor("@guild_week_result");
  tap("btn_ok");
  EXPECT_NE(guildsPoints("raid_ranking_after"), before);
  open(PopupType::GUILD_RAID_RANKING);
  pass(0.5);
  tap("btn_personal");
  picture("raid_ranking_after_the_fight");
  EXPECT_EQ(textOf("my/raid_point"), "3");
  back();
  openEntry();
  picture("raid_entry_after");
  EXPECT_EQ(textOf("raid_info/point"), "3");
}

TEST_F(GuildRaid, ATeamIsPutTogetherAndChosenForABoss) {
  openEntry();
  tap("btn_itemsetting");
  picture("raid_teams");
  tap("deck_2");
  picture("raid_team_empty");
  tap("PI_GOODS_05");
  EXPECT_TRUE(shows("@goods_slot_noti_01"));
  tap("character/off");
  picture("raid_characters");
  tap("list_right/PI");
  tap("btn_equip");
  pass(0.5);
  tap("SkillSlot_01");
  picture("raid_cards");
  back();
  tap("btn_setting_save");
  picture("raid_fill_question");
  tap("btn_ok");
  picture("raid_team_filled");
  tap("btn_preset");
  pass(0.5);
  picture("raid_bosses");
  EXPECT_TRUE(record().teams[1].IsValidate()) << "what was not saved yet is sent on the way";
  tap("RaidSlot_01/preset/btn_preset_2");
  tap("RaidSlot_01/preset/btn_preset_3");
  picture("raid_team_incomplete");
  tap("btn_cancel");
  back();
  pass(0.5);
  tap("btn_start");
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_GAME; }, 30);
  EXPECT_EQ(servers().heard<P_CG_GUILD_RAID_MATCH>().at(0).presetId, 2);
}

TEST_F(GuildRaid, ItsSeasonEndsAndPaysWhereverThePlayerIs) {
  record().info.guildAddScore = 40 * util::scorePerRaidPoint;
  GUILD_RAID_SCHEDULE& season = servers().state<servers::RaidSeason>().times;
  season.runTime = servers().clock.now() + 20;
  season.coolTime = season.runTime + 10;
  season.rewardTime = season.endTime = season.coolTime + 120;
  restart();
  openEntry();
  waitUntil([&] { return servers().clock.now() > season.runTime; }, 20);
  tap("btn_start");
  picture("raid_season_ended_start");
  EXPECT_TRUE(shows(text::of("NONE_GUILD_RAID_TIME")));
  while (popups() > 0) back();
  servers().refuse<P_CG_GUILD_RAID_REWARD>(PACKET_ERROR_CODE::ERROR_GUILD_RAID_REWARD);
  go(SCENE_SHOP);
  pass(10);
  servers().restore();
  waitFor(text::of("guild_raid_result"), 70);
  pass(1);
  picture("raid_season_paid");
  EXPECT_TRUE(PopupManager::GetPopupRoot(PopupType::GUILD_RAID_RANKING_REWARD_RESULT));
  EXPECT_EQ(mailbox()._lstMail.size(), player().state<servers::Mailbox>().mails.size());
  back();
  pass(130);
  EXPECT_EQ(tickets().UserGuildRaidInfo.guildAddScore, 0);
  openEntry();
  picture("raid_next_season");
  EXPECT_EQ(textOf("raid_info/point"), "0");
}

TEST_F(GuildRaid, WhoIsPutOutOfTheGuildAtItsEntryHearsWhyItDoesNotStart) {
  openEntry();
  servers::Guild& own = *servers::guilds(servers()).of(player());
  servers::guilds(servers()).banish(own, player(), player());
  waitFor("@GUILD_EVENT_BANISH");
  tap("btn_ok");
  tap("btn_start");
  picture("raid_banished_start");
  EXPECT_TRUE(shows(text::of("none_guilduser_raid")));
}

TEST_F(GuildRaid, EverySaveIsAnswered) {
  openEntry();
  tap("btn_itemsetting");
  tap("btn_setting_save");
  picture("raid_teams_unchanged");
  EXPECT_TRUE(shows("@raid_teams_unchanged"));
  pass(5);
  tap("SkillSlot_01");
  tap("list_left/PI");
  tap("btn_equip");
  pass(0.5);
  tap("btn_setting_save");
  picture("raid_teams_saved");
  EXPECT_TRUE(shows("@preset_alert_05"));
  tap("btn_setting_close");
  pass(0.5);
  picture("raid_teams_left");
  EXPECT_FALSE(sees("btn_setting_save"));
  EXPECT_TRUE(sees("btn_start"));
}

TEST_F(GuildRaid, ATeamThatIsBeingChangedOutlivesNews) {
  openEntry();
  tap("btn_itemsetting");
  tap("SkillSlot_01");
  tap("list_left/PI");
  tap("btn_equip");
  pass(0.5);
  NetworkProcess::Send_CG_GUILD_RAID_USER_INFO();
  pass(1);
  const int64_t before = record().teams[0].skillcardSeq[0];
  tap("btn_setting_save");
  pass(0.5);
  EXPECT_NE(record().teams[0].skillcardSeq[0], before);
}

TEST_F(GuildRaid, ALentCardThatItsOwnerHasExchangedIsTold) {
  openEntry();
  borrow("SkillSlot");
  for (const auto& member : servers::guilds(servers()).of(player())->members) {
    auto& cards = servers().find(member.accountSeq)->state<servers::Belongings>().skillCards;
    std::ranges::reverse(cards);
  }
  tap("btn_start");
  pass(0.5);
  picture("raid_card_gone");
  EXPECT_TRUE(shows("@raid_borrowed_gone"));
  EXPECT_EQ(asked(), 0u);
  tap("btn_start");
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_GAME; }, 30);
}

TEST_F(GuildRaid, WhateverAnswersTheTeamsTheBossesComeAtOnce) {
  servers().replace([this](servers::Player& player, const P_CG_GUILD_RAID_EQUIP& request) {
    record().teams = request._equipInfo;
    player.send(P_GC_GUILD_RAID_SUPPORT_ITEM());
  });
  openEntry();
  tap("btn_itemsetting");
  tap("deck_2");
  tap("btn_setting_save");
  tap("btn_ok");
  tap("btn_preset");
  pass(1);
  picture("raid_bosses_at_once");
  EXPECT_TRUE(sees("RaidSlot_01"));
  EXPECT_TRUE(record().teams[1].IsValidate());
}

TEST_F(GuildRaid, ARefusedStartCanBeTriedAgain) {
  openEntry();
  servers().refuse<P_CG_GUILD_RAID_MATCH>(PACKET_ERROR_CODE::ERROR_GUILD_RAID_MATCH);
  tap("btn_start");
  tap("btn_ok");
  pass(0.5);
  picture("raid_refused");
  EXPECT_TRUE(shows("@ERROR_GUILD_RAID_MATCH"));
  EXPECT_EQ(asked(), 1u);
  while (popups() > 1) back();
  servers().restore();
  tap("btn_start");
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_GAME; }, 30);
}

TEST_F(GuildRaid, ANoticeInPlaceOfAMatchLeavesTheStartFree) {
  openEntry();
  servers().replace([](servers::Connection& connection, const P_CG_GUILD_RAID_MATCH&) {
    P_GC_MATCHING_NOTICE notice;
    notice.cause = Define::MatchingNoticeCause::MNC_START_FAILED;
    connection.send(notice);
  });
  tap("btn_start");
  tap("btn_ok");
  pass(1);
  picture("raid_notice");
  while (popups() > 1) back();
  EXPECT_TRUE(canTap("btn_start"));
}

TEST_F(GuildRaid, ALostConnectionIsTold) {
  openEntry();
  servers().delay<P_CG_GUILD_RAID_MATCH>(servers::Servers::forever);
  tap("btn_start");
  tap("btn_ok");
  servers().cut();
  waitFor(connectionLost);
}

TEST_F(GuildRaid, AShortcutThatIsUnderWayGoesOnFromHere) {
  go(SCENE_SHOP);
  while (sees("guide/bg")) tap("guide/bg");
  tap("btn_tab_material");
  USER_EQUIP_INFO& worn = global().ownRecords().EquipInfo;  // a shortcut goes on only with such dice
  worn.dice.enchant_value = 5;
  worn.secondDice.iteminfo_dice_ID = 2;
  DirectMoveManager& moves = DirectMoveManager::Instance();
  moves.StartMove(DirectMoveManager::COMMON, UIDefine::DIRECT_MOVE_TYPE::SHOP_RECOMMEND);
  ASSERT_TRUE(moves.HasWork());
  openEntry();
  EXPECT_FALSE(moves.HasWork());
  EXPECT_TRUE(sees("btn_tab_week/on")) << "it has arrived";
}

TEST_F(GuildRaid, TwoTapsCostOneTicket) {
  openEntry();
  const int32_t before = record().info.ticketCnt;
  const engine::Vec2 start = sight::middleOf(the("btn_start"));
  servers().delay<P_CG_GUILD_RAID_MATCH>(8);
  tap("btn_start");
  tap("btn_ok");
  tapAt(start);
  waitUntil([this] { return canTap("btn_start") || scene() == SCENE_GAME; });
  EXPECT_EQ(scene(), SCENE_GAME);
  EXPECT_EQ(asked(), 1u);
  EXPECT_EQ(record().info.ticketCnt, before - 1);
}

struct KoreanGuildRaid : GuildRaid {
  KoreanGuildRaid() { language = "kr"; }
};

TEST_F(KoreanGuildRaid, Fits) {
  openEntry();
  picture("kr_raid_entry");
  tap("SkillSlot");
  picture("kr_raid_lent");
  back();
  tap("btn_itemsetting");
  picture("kr_raid_teams");
  tap("dice_main");
  picture("kr_raid_dice");
  back();
  tap("btn_preset");
  picture("kr_raid_bosses");
  back();
  pass(0.5);
  tap("btn_start");
  picture("kr_raid_without_help");
}

TEST_F(GuildRaid, ATeamThatHasLostACardIsCompletedBeforeItFights) {
  record().teams[0] = servers::wornTeam(player());
  record().teams[0].skillcardSeq[4] = 987'654'321;
  NetworkProcess::Send_CG_GUILD_RAID_USER_INFO();
  pass(0.5);
  open(PopupType::GUILD_RAID_SETTING);
  pass(1);
  tap("btn_start");
  tap("btn_ok");
  EXPECT_TRUE(shows(text::of("raid_start_popup_02")));
  tap("btn_ok");
  pass(1);
  picture("raid_lost_card");
  tap("btn_setting_save");
  tap("btn_ok");
  tap("btn_setting_save");
  pass(0.5);
  EXPECT_TRUE(shows("@preset_alert_05"));
  EXPECT_TRUE(servers::ownsAll(player(), record().teams[0]) && record().teams[0].IsValidate());
}

}  // namespace
