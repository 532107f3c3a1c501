#include "app/guild_manager.h"
#include "guild/management/guild_info_popup.h"
#include "guild/shared/test_headquarters.h"
#include "net/messages/chat.h"
#include "net/messages/guild.h"
#include "servers/test_client.h"
#include "society/chat/guild_chat_manager.h"
#include "testing/device_zone.h"
#include "text/text_of.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "widgets/toggle.h"

namespace {

using testing::SizeIs;
using Grade = servers::GuildMember::Grade;

struct GuildManagement : GuildVisits {
  int64_t some(int32_t grade) {  // the first of that grade, apart from the player
    return std::ranges::find_if(
               guild().members,
               [&](const auto& one) { return one.grade == grade && one.accountSeq != player().id; })
        ->accountSeq;
  }
  int32_t gradeOf(int64_t account) { return guild().member(account)->grade; }
  void openManagement() {
    enter();
    tap("guild_guild_management");
  }
  void press(const char* button, int64_t member) {
    scrollTo("tab1/on/ScrollView", {button, nameOf(member)});
    tap({button, nameOf(member)});
  }
};

TEST_F(GuildManagement, TheMasterPromotesDemotesBanishesAndHandsOver) {
  openManagement();
  picture("manage");
  const int64_t user = some(Grade::GUILD_USER_USER);
  press("btn_admin", user);
  picture("promote");
  tap("btn_ok");
  EXPECT_EQ(gradeOf(user), Grade::GUILD_USER_ADMIN);
  press("btn_del_disable", user);
  EXPECT_TRUE(shows("@GUILD_MANAGE_ADMIN_DELETE"));
  press("btn_admin_out", user);
  tap("btn_ok");
  EXPECT_EQ(gradeOf(user), Grade::GUILD_USER_USER);
  press("btn_del", user);
  tap("btn_ok");
  picture("banished_member");
  EXPECT_EQ(guild().member(user), nullptr);
  EXPECT_EQ(::guild().GetGuildUserInfo(user), nullptr);

  back();
  tap("guild_guild_management");  // from the top of the list
  const int64_t admin = some(Grade::GUILD_USER_ADMIN);
  press("btn_master", admin);
  tap("btn_ok");
  pass(1);
  EXPECT_EQ(gradeOf(admin), Grade::GUILD_USER_MASTER);
  EXPECT_EQ(popups(), 0) << "there is nothing left to manage";
}

TEST_F(GuildManagement, AChangeLeavesTheListWhereItIs) {
  openManagement();
  const auto& members = ::guild()._lstGuildUserInfo;
  const int64_t last = members.back().account_seq, neighbour = members[members.size() - 2].account_seq;
  ASSERT_FALSE(sees({"btn_admin", nameOf(neighbour)}));
  press("btn_admin", last);
  tap("btn_ok");
  pass(1);
  EXPECT_TRUE(canTap({"btn_admin", nameOf(neighbour)}));
}

TEST_F(GuildManagement, WhoHasLeftMeanwhileLeavesTheListWithTheNextTry) {
  openManagement();
  const int64_t user = some(Grade::GUILD_USER_USER);
  scrollTo("tab1/on/ScrollView", {"btn_del", nameOf(user)});
  std::erase_if(guild().members, [user](const auto& one) { return one.accountSeq == user; });
  tap({"btn_del", nameOf(user)});
  tap("btn_ok");
  pass(1);
  EXPECT_EQ(::guild().GetGuildUserInfo(user), nullptr);
}

TEST_F(GuildManagement, ShowsTheMembersAlsoWhileTheHeadquartersLoadThem) {
  openManagement();
  tap("tab2");
  servers().delay("/guild/GuildUserInfoList", 1.5);
  P_HC_GUILD_NOTIFICATION_LOGIN news;
  news.accountSeq = some(Grade::GUILD_USER_USER);
  GuildChatManager::Instance().On_HC_GUILD_NOTIFICATION_LOGIN(news);
  pass(0.1);
  tap("tab1");
  pass(4);
  EXPECT_TRUE(shows(std::to_string(guild().members.size()) + " / 30"));
}

TEST_F(GuildManagement, NamesDontColourTheQuestions) {
  const int64_t user = some(Grade::GUILD_USER_USER);
  servers().find(user)->userInfo.nickName = "[ff0000]Red[-]";
  openManagement();
  scrollTo("tab1/on/ScrollView", {"btn_del", "Red"});
  tap({"btn_del", "Red"});
  picture("odd_name");
  EXPECT_TRUE(shows(text::of("GUILD_MANAGE_DELETE", "Red")));
  EXPECT_EQ(::guild().GetGuildUserInfo(user)->nickname, "Red");
  tap("btn_ok");
  EXPECT_EQ(guild().member(user), nullptr);
}

TEST_F(GuildManagement, AnAdminOnlyBanishesPlainMembers) {
  guild().member(some(Grade::GUILD_USER_ADMIN))->grade = Grade::GUILD_USER_MASTER;
  guild().member(player().id)->grade = Grade::GUILD_USER_ADMIN;
  openManagement();
  EXPECT_FALSE(sees("btn_admin") || sees("btn_admin_out") || sees("btn_master"));
  const std::string master = nameOf(some(Grade::GUILD_USER_MASTER));
  scrollTo("tab1/on/ScrollView", master);
  EXPECT_FALSE(sees({"btn_del", master}));
  press("btn_del", some(Grade::GUILD_USER_USER));
  picture("manage_admin");
  tap("btn_cancel");
  EXPECT_TRUE(sees("btn_del"));
  EXPECT_FALSE(sees("btn_admin"));
  tap("tab2");
  EXPECT_FALSE(sees("btn_change_guildname"));
}

TEST_F(GuildManagement, ARefusedSwitchGoesBack) {
  openManagement();
  servers().replace("/guild/GuildUpdateJoinFlag",
                    [](const servers::WebRequest&) { return servers::failure(-9999); });
  tap("join_off");
  picture("join_refused");
  EXPECT_TRUE(::guild()._ownerGuildInfo->join_flag);
  while (popups() > 1) tap("btn_ok");
  EXPECT_TRUE(the("join_on").get<widget::Toggle>()->value());
  EXPECT_FALSE(the("join_off").get<widget::Toggle>()->value());
  servers().restore();
  tap("join_off");
  EXPECT_FALSE(guild().takesMembers);
  EXPECT_FALSE(::guild()._ownerGuildInfo->join_flag);
}

TEST_F(GuildManagement, FindsAndInvitesPlayers) {
  servers::TestClient client(servers());
  servers::Player& bob = client.logIn("Bob");
  bob.userInfo.nickName = "Bob";
  bob.userInfo.guildSeq = 0;
  openManagement();
  tap("tab2");
  picture("manage_guild");
  type("invite/Input", "Bob");
  tap("btn_search");
  picture("found");
  tap("btn_add");
  tap("btn_ok");
  EXPECT_TRUE(shows(text::of("GUILD_MANAGE_INVITE_MSG2", "Bob")));
  EXPECT_THAT(bob.state<servers::GuildEvents>().all, SizeIs(1));
  type("invite/Input", "Nobody1");
  tap("btn_search");
  EXPECT_TRUE(shows("@r_account_error_1"));
}

TEST_F(GuildManagement, MadePeopleAcceptAnInvitation) {
  const servers::Player& invited = servers().person(100);
  openManagement();
  tap("tab2");
  type("invite/Input", invited.userInfo.nickName.view());
  tap("btn_search");
  tap("btn_add");
  tap("btn_ok");
  pass(3);
  EXPECT_TRUE(guild().member(invited.id));
}

TEST_F(GuildManagement, ASearchWithoutAnAnswerSaysNothingAboutThePlayer) {
  openManagement();
  tap("tab2");
  type("invite/Input", "Bob");
  servers().replace("/friend/GetUsersInfoByNickName",
                    [](const servers::WebRequest&) { return servers::failure(-9999); });
  tap("btn_search");
  picture("search_failed");
  EXPECT_FALSE(shows("@r_account_error_1"));
  while (popups() > 1) tap("btn_ok");
  EXPECT_EQ(textOf("invite/Input"), "Bob");
}

TEST_F(GuildManagement, MatchTimesGoByTheClockOfTheDevice) {
  const KoreanZone zone;
  enter();
  constexpr int64_t hour = 3600;
  GuildWeekRankInfo& week = *::guild()._guildSchedule;
  week.thisWeekStartTime = 4 * 24 * hour;  // a Monday
  week.thisWeekEndTime = week.thisWeekStartTime + 24 * hour;
  week.rewardHour = 1;
  week.matchableSeconds = {{{11 * hour, 13 * hour}, {20 * hour, 22 * hour}, {-1, -1}, {-1, -1}}};
  open(PopupType::GUILD_POPUP_HOTTIME);
  picture("match_times_korea");
  for (const char* time : {"Monday 20:00 to 22:00", "Tuesday 05:00 to 07:00", "Tuesday, 10:00"})
    EXPECT_TRUE(shows(time)) << time;
  EXPECT_FALSE(shows(text::of("guild_hottime_round", 3)));
}

TEST_F(GuildManagement, WritesTheNoticeAndANewName) {
  openManagement();
  tap("tab2");
  tap("btn_modify");
  type("pivot/Input", "Dice at nine!");
  picture("write_notice");
  tap("GUILD_POPUP_WRITE/pivot/btn_ok");
  EXPECT_EQ(guild().notice, "Dice at nine!");
  EXPECT_TRUE(shows("Dice at nine!"));
  ::guild().SendGuildNoticeWrite(std::string(5000, 'a'));
  pass(0.5);
  EXPECT_EQ(guild().notice, "Dice at nine!") << "nobody can type that much";
  tap("btn_ok");

  tap("btn_change_guildname");
  picture("rename");
  type("insert_nick/Input", "A");
  tap("btn_ok_price");
  EXPECT_TRUE(shows(text::of("GUILD_CREATE_NAME_LIMIT", 2, 12)));
  tap("btn_ok");
  type("insert_nick/Input", "SixSails");
  tap("btn_ok_price");
  servers::guilds(servers()).find(2)->name = "SixSails";
  tap("btn_ok");
  picture("name_taken");
  EXPECT_TRUE(shows("@fail_change_guild_name"));
  type("insert_nick/Input", "NightOwls");
  tap("btn_ok_price");
  tap("btn_ok");
  EXPECT_EQ(guild().name, "NightOwls");
  EXPECT_TRUE(shows("@success_change_guild_name"));
  EXPECT_EQ(popups(), 1);
}

TEST_F(GuildManagement, MembersWriteOnTheBoard) {
  enter();
  tap("btn_guild_history/bg");
  picture("board_empty");
  tap("btn_write");
  tap("GUILD_POPUP_WRITE/pivot/btn_ok");
  EXPECT_TRUE(shows("@GUILD_WRITE_EMPTY"));
  type("pivot/Input", "Who plays tonight?");
  picture("write_post");
  tap("GUILD_POPUP_WRITE/pivot/btn_ok");
  picture("board");
  EXPECT_TRUE(shows("Who plays tonight?"));

  servers().replace("/guild/GuildBoardList",
                    [](const servers::WebRequest&) { return servers::failure(-9999); });
  tap("btn_write");
  type("pivot/Input", "I do!");
  tap("GUILD_POPUP_WRITE/pivot/btn_ok");
  picture("board_lost");
  EXPECT_THAT(guild().board, SizeIs(2));
  EXPECT_FALSE(sees("GUILD_POPUP_WRITE")) << "or it would be written twice";
}

// The headquarters load the members often, and the list is empty meanwhile.
TEST_F(GuildManagement, MembersAreThereWhileTheyAreLoaded) {
  enter();
  ::guild()._lstGuildUserInfo.clear();
  open(PopupType::GUILD_MEMBER_LIST);
  EXPECT_TRUE(std::ranges::any_of(::guild()._lstGuildUserInfo, [this](const auto& member) {
    return sees({"GUILD_MEMBER_LIST", member.nickname});
  }));
  back();
  open(PopupType::GUILD_POPUP_BOARD);
  tap("btn_write");
  type("pivot/Input", "Who plays tonight?");
  ::guild()._lstGuildUserInfo.clear();
  tap("GUILD_POPUP_WRITE/pivot/btn_ok");
  EXPECT_EQ(textOf("GUILD_POPUP_BOARD_LIST/lv_name/name"), nameOf(player().id));
}

struct GuildPopups : GuildManagement {
  void showAll(const std::string& mark) {
    enter();
    for (const PopupType::Type popup : {PopupType::GUILD_MEMBER_LIST, PopupType::GUILD_POPUP_BOARD}) {
      open(popup);
      picture(mark + "popup_" + std::to_string(popup));
      back();
    }
    open(PopupType::GUILD_POPUP_HOTTIME);
    picture(mark + "match_times");
    EXPECT_TRUE(shows(text::of("guild_hottime_round", 1)));
    back();
    open({.popupType = PopupType::GUILD_POPUP_LEVEL_UP, .arg = 3});
    picture(mark + "level_up");
    EXPECT_EQ(textOf("txt_level"), "3");
    EXPECT_TRUE(shows(text::of("guild_level_emblem_2")));
    back();
    tap("guild_level");
    tap("btn_arrow_R");
    picture(mark + "level_effects");
    EXPECT_TRUE(shows(text::of("s_guild_level_effect", 4)));
    EXPECT_TRUE(shows(text::of("guild_level_stamp")));
    back();
    GuildInfo ranked = *::guild()._ownerGuildInfo;
    ranked.guildname = "SixSails";
    ranked.rank = 3;
    ranked.week_rankname = ::guild()._guildSchedule->curRankName;
    open({.popupType = PopupType::GUILD_INFO, .arg = GuildInfoArg{ranked}});
    picture(mark + "guild_info");
    EXPECT_EQ(textOf("guild_title/Label"), "SixSails");
    EXPECT_EQ(textOf("guild_master/master/name"), ranked.nickname);
    EXPECT_THAT(textOf("rank/label_rank"), testing::HasSubstr("3"));
    tap("btn_view");
    picture(mark + "guild_members");
    tap("PI_IMG/edge");
    back();
    back();
    tap("guild_guild_management");
    picture(mark + "manage");
    tap("tab2");
    picture(mark + "manage_guild");
    back();
    tap("btn_guild_agit_edit/btn_off");
    pass(1);
    picture(mark + "skins");
    back();
  }
};
TEST_F(GuildPopups, ShowTheGuildItsLevelsAndItsWeek) { showAll(""); }

struct GuildPopupsInKorean : GuildPopups {
  GuildPopupsInKorean() {
    language = "kr";
    account = servers::AccountKind::hoarder;
  }
};
TEST_F(GuildPopupsInKorean, TheirTextsFit) { showAll("kr_"); }

}  // namespace
