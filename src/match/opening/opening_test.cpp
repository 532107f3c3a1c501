#include "app/interleague_manager.h"
#include "app/ladder_users.h"
#include "app/schedules.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "match/script/test_script.h"
#include "widgets/label.h"
#include "widgets/sprite.h"

namespace {

using enum Define::PLAY_TYPE::Type;
using testing::ElementsAre;
using testing::IsEmpty;

struct Introduction : ScriptedMatch {
  static constexpr const char* board = "INGAME_POPUP_CHOOSE_FIRST_PLAYER";
  // Begins the match, and waits until the cards lie open.
  void open(int32_t playType, const std::string& more) {
    script = ScriptPlayer::begin("room opening=1 playType=" + std::to_string(playType) + ' ' + more);
    ASSERT_TRUE(passUntil([] { return engine::World::current().findComponent<ingame_main>().alive(); }));
    ASSERT_TRUE(passUntil([this] { return shown(board).alive(); }));
    pass(2.6);
  }
  std::string text(const std::string& holder, const std::string& name) const {
    const auto part = shown(board)->findDeep(holder)->findDeep(name);
    return part->activeInHierarchy() ? std::string(part->get<widget::Label>()->text()) : "(hidden)";
  }
  void expectToEnd() {
    EXPECT_THAT(requests(), IsEmpty());
    ASSERT_TRUE(passUntil([this] { return !script->requests().empty(); }, 10));
    EXPECT_THAT(requests(), ElementsAre("CG_LOADING_SUCCESS"));
    frame();
    EXPECT_FALSE(shown(board));
  }
};

TEST_F(Introduction, ShowsFourWithTheirOrderAndHonours) {
  auto& best = gameState<LadderUsers>()._listLadderUser;
  for (const auto [id, rank] : {std::pair(1, 2), {2, 57}, {3, 101}}) {
    best.emplace_back()._userkey64 = id;
    best.back().rank = rank;
  }
  open(PLAY_TYPE_FREE_INDIVIDUAL_4,
       "daySkillSettingIndex=0 userHardcore=0,0,0,1\nseat 1 channelTicket.iteminfo_ID=1 ladder_grade=3\n"
       "seat 2 guildName=Rollers decoEquipInfo.topRankerCnt=3 character.iteminfo_char_ID=11");
  const std::string second = "HUD_0" + std::to_string(stage().GetHUDIndex(2) + 1);
  EXPECT_EQ(text(second, "text_player_name"), player(2).NickName());
  const auto partOf = [this](int64_t id, std::string_view part) {
    const std::string panel = "HUD_0" + std::to_string(stage().GetHUDIndex(id) + 1);
    return shown(board)->findDeep(panel)->findDeep(part);
  };
  const auto rankingOf = [&](int64_t id) { return partOf(id, "ranking_info"); };
  EXPECT_TRUE(partOf(1, "use_ticket")->active());
  EXPECT_FALSE(rankingOf(1)->find("label")->active()) << "a medal tells the rank";
  EXPECT_EQ(rankingOf(2)->find("label")->get<widget::Label>()->text(), "57");
  EXPECT_FALSE(rankingOf(3)->active()) << "the list ends with 100";
  for (const auto& one : main()._players) {
    const std::string number = std::to_string(stage().GetHUDIndex(one->PlayerID()) + 1);
    EXPECT_EQ(text("img_card_back_hud_0" + number, "text_num"),
              one->OrderNum == 1 ? "(hidden)" : std::to_string(one->OrderNum));
    EXPECT_EQ(shown(board)->findDeep("HUD_0" + number)->findDeep("balloon_item")->active(),
              one->OrderNum >= 3);
  }
  picture("opening_1_four");
  ASSERT_TRUE(passUntil([this] { return shown("INGAME_ALERT_TODAY_SKILLCARD").alive(); }));
  pass(0.7);
  picture("opening_2_today");
  expectToEnd();
  EXPECT_FALSE(shown("INGAME_ALERT_TODAY_SKILLCARD")) << "the start money comes in its place";
  pass(2);
  EXPECT_TRUE(shown("INGAME_ALERT_WAITING_OPPONENT"));
}

TEST_F(Introduction, TellsOfTheHotTimeAndLetsARankerGlow) {
  TimeManager::SetUTCStandard(TimeManager::ToUTCTime("2026-06-01") + 20 * 3600);
  LADDER_SCHEDULE_INFO& round = schedules()._geniusSchedule[0];
  round.season = 1;
  round.round = 2;
  round.startTime = 0;
  round.endTime = now() + 1000;
  const std::string lastRound =
      " rewardLadderType=2 rewardLadderSeason=1 rewardLadderRound=1 rewardLadderRank=";
  open(PLAY_TYPE_GRADE_INDIVIDUAL_2_ROOKIE, "\nseat 1" + lastRound + "4\nseat 2" + lastRound + "3");
  EXPECT_TRUE(shown("hottime_alert"));
  const auto glow = shown("FX_Choose_Gold");
  ASSERT_TRUE(glow);
  EXPECT_EQ(glow->parent()->parent()->name(), "HUD_0" + std::to_string(stage().GetHUDIndex(2) + 1));
  picture("opening_7_hot_time");
  expectToEnd();
}

TEST_F(Introduction, TwoNationsMeet) {
  InterleagueManager::instance()._myNationGroup = war_group::A;
  open(PLAY_TYPE_NATIONAL_WAR_INDIVIDUAL,
       "SkillInfo[0].account_seq=1 SkillInfo[0].war_skill_index=1\nseat 1 _warGroupId=0\nseat 2 "
       "_warGroupId=1");
  EXPECT_TRUE(shown("HUD_01", "balloon_me"));
  const auto flagOf = [this](int64_t id) {
    const std::string panel = "HUD_0" + std::to_string(stage().GetHUDIndex(id) + 1);
    return shown(board)->findDeep(panel)->findDeep("flag_red")->get<widget::Sprite>()->name();
  };
  EXPECT_EQ(flagOf(1), "war_ui_red");
  EXPECT_EQ(flagOf(2), "war_ui_blue");
  picture("opening_8_duel_of_nations");
  ASSERT_TRUE(passUntil([this] { return shown("INGAME_ALERT_NATIONAL_SKILLCARD").alive(); }));
  pass(0.7);
  picture("opening_9_nations_card");
  expectToEnd();
}

TEST_F(Introduction, NamesThePartnerWhereverTheyStand) {
  const auto isPartner = [this](int64_t id) {
    const std::string panel = "HUD_0" + std::to_string(stage().GetHUDIndex(id) + 1);
    return shown(board)->findDeep(panel)->findDeep("partner")->active();
  };
  open(PLAY_TYPE_FREE_TEAM_4, "userHardcore=0,1,0,0\nseat 2 guildName=Rollers");
  for (const auto& [id, expected] : {std::pair(1, false), {2, true}, {3, false}, {4, false}})
    EXPECT_EQ(isPartner(id), expected) << id;
  picture("opening_10_partner");
  expectToEnd();
}

TEST_F(Introduction, GuildsFaceEachOther) {
  open(PLAY_TYPE_GRADE_TEAM_4_GUILD_MAJOR,
       "me=4\nseat 1 guildName=Rollers\nseat 2 guildName=Rollers\nseat 3 guildName=Doubles\nseat 4 "
       "guildName=Doubles");
  EXPECT_EQ(text("HUD_02", "text_player_name"), player(4).NickName());
  EXPECT_EQ(text("HUD_03", "text_player_name"), player(3).NickName());
  EXPECT_EQ(text("blue", "blue_team_text"), "Doubles");
  picture("opening_3_guilds");
  expectToEnd();
}

TEST_F(Introduction, NationsShareAPanel) {
  InterleagueManager::instance()._myNationGroup = war_group::B;
  open(PLAY_TYPE_NATIONAL_WAR_TEAM,
       "me=3\nseat 1 _warGroupId=0\nseat 2 _warGroupId=0\nseat 3 _warGroupId=1\nseat 4 _warGroupId=1");
  EXPECT_EQ(text("HUD_01", "text_player_name2"), player(4).NickName());
  EXPECT_EQ(text("HUD_03", "text_player_name"), player(1).NickName());
  picture("opening_4_nations");
  expectToEnd();
}

TEST_F(Introduction, TheRaidsBossMakesAnEntrance) {
  open(PLAY_TYPE_GUILD_RAID_INDIVIDUAL,
       "guildRaidBossId=1 mapID=200\nseat 1 guildName=Rollers skillList.skillList[0].iteminfo_skill_ID=4\n"
       "seat 2 _isGuildRaidBoss=1");
  picture("opening_5_raid");
  ASSERT_TRUE(passUntil([this] { return shown("INGAME_GUILD_RAID_BOSS_APPEAR").alive(); }));
  pass(1.2);
  picture("opening_6_boss");
  EXPECT_FALSE(shown("img_SkillCard"));
  expectToEnd();
  EXPECT_TRUE(shown("img_SkillCard"));
}

TEST_F(Introduction, AnUnknownBossKeepsNobodyWaiting) {
  open(PLAY_TYPE_GUILD_RAID_INDIVIDUAL, "guildRaidBossId=99");
  expectToEnd();
}

}  // namespace
