// What a list says while its answer is lost, and that it fills once there is one, without another tap.
#include "modes/world_run/shared/world_run_manager.h"
#include "net/web/web_codes.h"
#include "testing/playing.h"
#include "ui/popup_types.h"

namespace {

struct LostList {
  const char *name, *answer;
  PopupType::Type popup;
  const char* tab = nullptr;
};

struct LostLists : Playing, testing::WithParamInterface<LostList> {
  LostLists() { startsByItself = false; }
  void lose(const char* answer) {
    servers().replace(answer, [](const servers::WebRequest&) { return servers::WebReply{.status = 500}; });
  }
  void readFailures() {
    for (pass(1); canTap("Anchor/btn_ok"); pass(1)) tap("Anchor/btn_ok");
  }
};

TEST_P(LostLists, SayThatTheyAreLoadingUntilTheyHaveCome) {
  const auto [name, answer, popup, tab] = GetParam();
  lose(answer);
  start();
  worldRun().userWorldRunInfo.stage = 5;
  open(popup);
  readFailures();
  if (tab) tap(tab);
  EXPECT_TRUE(shows("@loading"));
  picture(std::string("lost_") + name);
  servers().restore();
  waitUntil([this] { return !shows("@loading"); }, 60);
}
INSTANTIATE_TEST_SUITE_P(
    Lists, LostLists,
    testing::Values(LostList{"requests", "/friend/GetFriendRequestList", PopupType::COMMUNITY, "tab3"},
                    LostList{"team_tag", "/friend/GetTeamTagRankList", PopupType::TEAM_TAG_RANKING},
                    LostList{"world_run", "/friend/GetWorldRunRankList", PopupType::LOBBY_POPUP_RUN},
                    LostList{"badge_gifts", "/friend/GetAllFriendList", PopupType::BADGE_GIFT_FRIENDS},
                    LostList{"luxury", "/misc/MiscMallInfoAll", PopupType::LUXURY_SHOP},
                    LostList{"bricks", "/misc/MiscMallInfoAll", PopupType::MAP_TUNING_LANDMARK_GACHA,
                             "tab_brick_shop"}),
    [](const auto& one) { return std::string(one.param.name); });

// A service may be a second behind, and say that there is nothing yet.
struct EmptyLists : LostLists {};
TEST_F(EmptyLists, FillOnceThereIsSomething) {
  constexpr const char* ranking = "/friend/GetTeamTagRankList";
  servers().replace(ranking, [](const servers::WebRequest&) { return servers::success(); });
  start();
  open(PopupType::TEAM_TAG_RANKING);
  pass(1);
  EXPECT_TRUE(sees("ranking/error_network"));
  servers().restore();
  waitUntil([this] { return !sees("ranking/error_network"); }, 90);
}

struct LostEmblems : LostLists {};
TEST_F(LostEmblems, OpenOnceTheyHaveCome) {
  // While the guild service can't be reached at all, the player is led out.
  servers().replace("/guild/GuildEmblem", [](const auto&) { return servers::failure(ResultType::DB_ERROR); });
  start();
  go(SCENE_GUILD_AGIT);
  readFailures();
  while (sees("guide/bg")) tap("guide/bg");
  tap("btn_guild_emblem/bg");
  pass(1);
  EXPECT_EQ(popups(), 0);
  EXPECT_TRUE(shows("@loading"));
  servers().restore();
  pass(40);
  tap("btn_guild_emblem/bg");
  pass(1);
  EXPECT_EQ(popups(), 1);
}

}  // namespace
