// The player looks back on their last matches.
#include "servers/match_log.h"

#include <boost/json/value.hpp>

#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "data/tables/test_rows.h"
#include "society/match_log/recorded_items.h"
#include "testing/playing.h"
#include "widgets/label.h"

namespace {

struct LastGames : Playing {
  // The player has just used the card 1 against "JustPlayed".
  void playAt(int64_t start) {
    GameRecordHistory match{.room = {.mapId = 1, .roomStartTime = start, .firstPlayerId = player().id}};
    match.players = {servers::recordOf(player(), player().equip),
                     servers::recordOf(servers().person(5), servers().person(5).equip)};
    match.players[1].nickName = "JustPlayed";
    match.players[1].slotIndex = match.players[0].isWin = 1;
    match.use_items = {{.gameCycle = 3,
                        .currentPlayerId = player().id,
                        .triggerPlayerId = player().id,
                        .itemType = Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD,
                        .skillCard = SkillCardRecord{.skillId = 1}}};
    player().state<servers::MatchLog>().add(match);
  }
};

TEST_F(LastGames, ShowWhoUsedWhat) {
  tap("btn_menu");
  tap("btn_game_record");
  EXPECT_TRUE(shows("ranked matches"));
  picture("last_games");
  tap("btn_tooltip");
  EXPECT_TRUE(shows("@last_games_hint"));
  picture("last_games_hint");
  tap("btn_tooltip");
  tap("Item_Upper/ITEM_ALLTYPE_ICON");
  picture("last_games_card");
  EXPECT_TRUE(sees("COMMON_POPUP_SKILL_LARGE"));
  back();
  back();  // the first one closes only the tooltip
  dragBy("Item_Upper/ITEM_ALLTYPE_ICON", {-200, 0});
  picture("last_games_dragged");
  tap("User_info_R/CHARACTER_SMALL_LIST");
  EXPECT_TRUE(sees("CHARACTER_POPUP_BOOK_INFO"));
  back();
  dragBy("Item_Upper/ITEM_ALLTYPE_ICON", {20, 250});
  picture("last_games_below");
  tap("Panel/btn_close");
  EXPECT_EQ(popups(), 0);
}

TEST_F(LastGames, ACardKeepsItsAscension) {
  const auto card = recordedCard({}, {.skillCard = SkillCardRecord{.skillId = 1, .transcendLevel = 2}});
  EXPECT_EQ(card->GetTranscendLevel(), 2);
}

TEST_F(LastGames, BeginWithWhatWasJustPlayed) {
  playAt(now());
  tap("btn_menu");
  tap("btn_game_record");
  pass(0.5);
  picture("last_games_own");
  const sight::Objects opponents = sight::find("User_info_R/INFO/user_info/user_name/label");
  ASSERT_FALSE(opponents.empty());
  EXPECT_EQ(opponents.front()->get<widget::Label>()->text(), "JustPlayed");
}

TEST_F(LastGames, ShowACardAsItWasThen) {
  auto& row = edit(*tables()._itemSkillCardMap.find(1));
  row.hologramTime = now() - 50;
  row.hologramString = "card_market_day_change";
  playAt(now() - 100);
  tap("btn_menu");
  tap("btn_game_record");
  pass(0.5);
  tap("Item_Upper/ITEM_ALLTYPE_ICON");
  picture("last_games_hologram");
  EXPECT_TRUE(sees("COMMON_POPUP_SKILL_LARGE/ico_hologram"));
  EXPECT_TRUE(sees("title_hologram"));
}

struct LastGamesInKorean : Playing {
  LastGamesInKorean() { language = "kr"; }
};
TEST_F(LastGamesInKorean, TellWhatTheirRowsMean) {
  tap("btn_menu");
  tap("btn_game_record");
  tap("btn_tooltip");
  EXPECT_TRUE(shows("턴마다 사용한 아이템이에요"));
  picture("last_games_kr");
}

// One match, whose record lacks the opponent and has twelve cards in one turn.
struct OddRecord : Playing {
  void SetUp() override {
    Playing::SetUp();
    std::string uses;
    for (int i = 0; i < 12; ++i)
      uses += std::string(i > 0 ? "," : "") +
              R"({"gameCycle":1,"currentPlayerId":"7","triggerPlayerId":"8","itemType":9,"skillId":1})";
    const std::string match =
        R"({"room":{"mapId":1,"firstPlayerId":"7"},"use_items":[)" + uses +
        R"(],"players":[{"playerId":"7","nickName":"Ann","character":{"charId":10},"dice":{"diceId":1}}]})";
    servers().replace("/friend/GetGameRecordList", [match](const auto&) {
      const boost::json::object record{{"recordStr", match}};
      return servers::success({{"lstGameRecord", boost::json::array{record}}});
    });
    tap("btn_menu");
    tap("btn_game_record");
    pass(0.5);
  }
};

TEST_F(OddRecord, ShowsNobodyInTheOpponentsPlace) {
  picture("last_games_alone");
  EXPECT_TRUE(sees("User_info_L"));
  EXPECT_FALSE(sees("User_info_R"));
}

TEST_F(OddRecord, CanBeDraggedBetweenItsIcons) {
  const float before = the("Scroll View/Table").worldPosition().x;
  dragBy("Scroll View/Table/touch", {-200, 0});
  picture("last_games_alone_dragged");
  EXPECT_LT(the("Scroll View/Table").worldPosition().x, before);
}

}  // namespace
