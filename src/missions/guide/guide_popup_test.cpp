#include "app/web_data_manager.h"
#include "core/time_manager.h"
#include "missions/guide/test_guide.h"
#include "net/messages/lobby_events.h"
#include "net/messages/login.h"
#include "platform/desktop/back_end.h"
#include "rules/alert_marks.h"
#include "ui/popup_types.h"
#include "ui/texture_manager.h"

namespace {

using Kind = Define::USER_GUIDE_POPUP;

TEST_F(EventGuide, IsReachedFromTheLobbyAndShowsWhatRuns) {
  EXPECT_TRUE(isMarked(Mark::event));
  tap("btn_today_guide");
  pass(1);
  picture("event_guide");
  EXPECT_TRUE(shows("@guide_rps"));
  for (const char* title : {"@guide_connect", "@guide_new_dice", "@guide_shop"}) {
    scrollTo("left/ScrollView", title);
    tap(title);
    pass(1);
    picture(title);
  }
  tap("btn_link");
  pass(1);
  EXPECT_EQ(scene(), SCENE_SHOP);
}

TEST_F(EventGuide, ListsTheEventsAlsoAfterAListThatWasLostAtTheLogin) {
  servers().replace("/misc/MiscUserGuidePopup",
                    [](const servers::WebRequest&) { return servers::WebReply{.status = 500}; });
  restart();
  EXPECT_TRUE(WebDataManager::instance()._lstUserGuidePopup.empty());
  servers().restore();
  pass(20);
  tap("btn_today_guide");
  pass(1);
  picture("event_guide_after_a_lost_list");
  EXPECT_TRUE(shows("@guide_rps"));
}

TEST_F(EventGuide, ListsAnEventWhoseSeasonIsToldLate) {
  servers().delay<P_CG_LUCKY_DRAW_SCHEDULE>(10);
  restart();
  openAt(Kind::ROCK_PAPER_SCISSORS);
  EXPECT_FALSE(shows("@guide_lucky"));
  waitFor("@guide_lucky", 15);
  EXPECT_TRUE(sees("right/rps"));  // the player goes on with the page that is open
}

TEST_F(EventGuide, AsksBeforeItOpensAPageOfTheWeb) {
  auto& told = WebDataManager::instance()._lstUserGuidePopup;
  USER_GUIDE_POPUP page = told.front();
  page.id = 99;
  page.naviType = Kind::URL_DIRECT_LINK;
  page.enURL = "http://127.0.0.1/news";
  told.push_back(page);
  desktop::recordCalls();
  openAt(Kind::URL_DIRECT_LINK);
  EXPECT_TRUE(desktop::heard("System.openURL").empty());
  const size_t left =
      servers().heard<P_CG_DELAYED_PINGPONG>().size();  // told whenever the game is left for a while
  tap("btn_ok");
  pass(0.5);
  EXPECT_EQ(servers().heard<P_CG_DELAYED_PINGPONG>().size(), left + 1);
  const auto opened = desktop::heard("System.openURL");
  ASSERT_EQ(opened.size(), 1u);
  EXPECT_EQ(opened[0].text(0), "http://127.0.0.1/news");
}

TEST_F(EventGuide, ABannerThatComesLateDoesNotCoverWhatWasChosenSince) {
  TextureManager::s3Address() = servers().address() + "/images/";
  const std::string path = "/images/" + std::string(TextureManager::GetServerString()) + "/en/shop.png";
  servers().replace(path, [](const servers::WebRequest&) {
    const auto png = engine::Picture{79, 42, std::vector<uint32_t>(79 * 42, 0xFF80C040)}.encodePng();
    return servers::WebReply{.body = {png.begin(), png.end()}};
  });
  servers().delay(path, 1);
  WebDataManager& web = WebDataManager::instance();
  web._lstMiscDisplayImageInfo = {
      {.infoType = WebDataManager::ImageType::UserGuidePopup, .productId = 7, .bannerImage = "shop.png"}};
  web._lstUserGuidePopup.back().bannerID = 7;
  open(PopupType::USER_GUIDE_POPUP);
  scrollTo("left/ScrollView", "@guide_shop");
  tap("@guide_shop");
  EXPECT_TRUE(sees("right/loading"));
  tap("@guide_item_missions");
  pass(2);
  picture("late_banner");
  EXPECT_FALSE(sees("right/loading") || sees("selecte_item/img"));
  tap("@guide_shop");
  pass(0.5);
  picture("banner");
  EXPECT_TRUE(sees("selecte_item/img"));
}

TEST_F(EventGuide, NewsOfOtherGamesLeaveThePageAlone) {
  open(PopupType::USER_GUIDE_POPUP);
  scrollTo("left/ScrollView", "@guide_connect");
  tap("@guide_connect");
  pass(0.5);
  for (const bool areListed : {true, false}) {
    player().send(P_GC_REFRESH_GP_GACHA_INFO());
    player().send(P_GC_REFRESH_LUCKY_DRAW_INFO());
    pass(0.5);
    EXPECT_TRUE(sees("step_01") && sees({"bg_select", "@guide_connect"})) << areListed;
    std::erase_if(WebDataManager::instance()._lstUserGuidePopup, [](const USER_GUIDE_POPUP& entry) {
      return entry.naviType == Kind::GP_GACHA || entry.naviType == Kind::LUCKY_DRAW;
    });
  }
}

TEST_F(EventGuide, AKindThatIsNotListedLeavesTheChoiceToThePlayer) {
  open({.popupType = PopupType::USER_GUIDE_POPUP, .arg = int32_t(Kind::TIME_REWARD)});
  picture("unlisted");
  EXPECT_FALSE(sees("selecte_item/btn_link") || sees("bg_select"));
  tap("@guide_rps");
  pass(0.5);
  EXPECT_TRUE(sees("btn_Chanllenge"));
}

TEST_F(EventGuide, AnotherPageOpensWhenTheEventThatWasAskedForEnds) {
  for (USER_GUIDE_POPUP& entry : WebDataManager::instance()._lstUserGuidePopup)
    if (entry.naviType == Kind::ROCK_PAPER_SCISSORS) entry.endDate = now() + 5;
  openAt(Kind::ROCK_PAPER_SCISSORS);
  pass(15);
  picture("event_over");
  EXPECT_FALSE(sees("right/rps"));
  EXPECT_TRUE(sees("bg_select"));
}

struct KoreanGuide : EventGuide {
  KoreanGuide() { language = "kr"; }
};

TEST_F(KoreanGuide, ItsPagesFit) {
  for (const int32_t kind : {Kind::ROCK_PAPER_SCISSORS, Kind::STEPPING_STONE, Kind::CONNECT_REWARD,
                             Kind::TENTEN, Kind::MISSION_REWARD, Kind::ITEM_MISSION_REWARD}) {
    openAt(kind);
    picture("kr_" + std::to_string(kind));
    back();
    pass(0.5);
  }
  open(PopupType::DROP_REWARD);
  pass(1);
  picture("kr_drops");
  back();
  pass(0.5);
  tap("guide_mission/btn_link");
  pass(1);
  picture("kr_week");
  tap("PI_ITEM");
  pass(0.7);
  picture("kr_week_reward");
}

struct KoreanEventGames : EventGuide {
  KoreanEventGames() { language = "kr"; }
};

TEST_F(KoreanEventGames, FitTheirPages) {
  for (const int32_t kind : {Kind::LUCKY_DRAW, Kind::MATCHING_CARD, Kind::GP_GACHA, Kind::UPDOWN}) {
    openAt(kind);
    picture("korean_game_" + std::to_string(kind));
    back();
  }
  openAt(Kind::UPDOWN);
  tap("btn_tooltip");
  pass(0.5);
  picture("korean_updown_rules");
  back();
  tap("btn_use_ticket");
  pass(1.2);
  tap("slot_01");
  pass(2);
  picture("korean_updown_hint");
}

}  // namespace
