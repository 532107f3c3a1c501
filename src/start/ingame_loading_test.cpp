#include "start/ingame_loading.h"

#include "app/friend_manager.h"
#include "app/game_global.h"
#include "app/guild_manager.h"
#include "app/interleague_manager.h"
#include "app/test_room.h"
#include "app/web_data_manager.h"
#include "data/records/play_type_category.h"
#include "data/tables/data_manager.h"
#include "engine/settings.h"
#include "start/loading_tips.h"
#include "testing/playing.h"
#include "text/text_of.h"

namespace {

using TipType = LOADING_TIP_INFO_TYPE;

LadderRanker ranker(int32_t rank, const char* name) {
  return {.rank = rank,
          .ladderSeason = 4,
          .diceList = {1},
          .character = 3,
          .nickName = name,
          .guildName = "Owls"};
}

struct Loading : Playing {
  IngameLoading& show() {
    if (screen) screen->destroy();
    screen = SceneFlow::showLoadingScreen({});
    pass(0.1);
    return *screen->get<IngameLoading>();
  }
  engine::Ref<engine::Object> screen;
};

TEST_F(Loading, ShowsEveryTip) {
  guild()._lstLastWeekRanker.clear();
  for (int number = 0; number < 3; ++number)
    guild()._lstLastWeekRanker.emplace_back().guildname = "Guild " + std::to_string(number);
  FriendManager& others = FriendManager::instance();
  waitUntil([&] { return others._lstLastWeekRanker.size() == 3; });
  others._lstLastWeekRanker[2].nickname = "Climber";
  others._lstLastWeekRankerAsset[2].nickname = "Miser";
  WebDataManager::instance()._ladderRankerInfo = {{ranker(7, "Seventh"), ranker(2, "Second")}};
  for (const LoadingTipInfo& tip : tables()._loadingTipInfoList) {
    if (tip.type == TipType::NATIONAL_WAR_INFO) continue;  // the war has a screen of its own
    EXPECT_TRUE(fitsNow(tip));
    show().ShowRun();  // removes the tip that was chosen at random
    screen->get<IngameLoading>()->SetLoadingTip(tip);
    pass(0.1);
    picture(tip.tip_stringIndex.str());
    EXPECT_TRUE(shows(text::of(tip.tip_stringIndex.view())));
    EXPECT_EQ(bool(shows("Climber")), tip.type == TipType::SEASON_RANK);
    EXPECT_EQ(bool(shows("Miser")), tip.type == TipType::ASSET_RANK);
    EXPECT_EQ(bool(shows("Guild 2")), tip.type == TipType::GUILD_RANK);
    EXPECT_EQ(bool(shows("Second")), tip.type == TipType::RANKER);
  }
}

TEST_F(Loading, CountsOnlyTheWayIntoAMatch) {
  testRoom().mapID = 5;
  for (const int32_t next : {SCENE_GAME, SCENE_LOBBY, SCENE_NONE}) {
    global()._nextScene = next;
    show();
  }
  EXPECT_EQ(engine::settings::getInt("5_MAP_PLAY_COUNT"), 1);
}

TEST_F(Loading, OfTheNationalWarShowsBothSides) {
  InterleagueManager& war = InterleagueManager::instance();
  war._warMode = war_mode::FACTION_BATTLE;
  war._myNationGroup = war_group::B;
  war._warMatchGroups = {{.group_id = war_group::A, .nickName = "Ann"},
                         {.group_id = war_group::B, .nickName = "Bob"}};
  war._enemyNationGroup = war_group::A;
  war._warGroupRecord = {{war_group::A, 120}, {war_group::B, 98}};
  global().chooseMatch(Define::PLAY_TYPE::PLAY_TYPE_NATIONAL_WAR_TEAM);
  global()._nextScene = SCENE_GAME;
  show();
  global()._nextScene = SCENE_NONE;
  picture("loading_war");
  EXPECT_EQ(textOf("txt_count_right"), "120");
  EXPECT_EQ(textOf("txt_count_left"), "98");
  EXPECT_EQ(textOf("left/lb_nick_2"), "Ann");
  EXPECT_EQ(textOf("right/lb_nick_2"), "Bob");
  EXPECT_TRUE(sees("right/me_tag"));
  EXPECT_FALSE(sees("left/me_tag"));
  EXPECT_TRUE(shows("Every win counts"));
}

}  // namespace
