#include "missions/guide/entries.h"

#include "app/game_global.h"
#include "app/web_data_manager.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "missions/gift_machine/gift_machine.h"
#include "missions/guide/connect_reward.h"
#include "missions/guide/test_guide.h"
#include "missions/lucky_draw/lucky_draw.h"
#include "missions/matching_cards/matching_cards.h"
#include "missions/rps/rps.h"
#include "missions/stones/stones.h"
#include "missions/up_down/up_down.h"

namespace {

using Kind = Define::USER_GUIDE_POPUP;
using Entry = USER_GUIDE_POPUP;

void setPoints(int64_t points) {
  global().ownRecords().WalletInfo.social_value = points;
  giftMachine().UserGPGachaInfo = {};
}

void beOfMissions(Entry& entry, int64_t number) {
  entry.naviType = Kind::MISSION_REWARD;
  entry.missionType = Define::USER_MISSION_TYPE::MT_BUNDLE_MAIN;
  entry.missionSeq = number;
}

void beOfItem(Entry& entry, int64_t begun) {
  entry.naviType = Kind::ITEM_MISSION_REWARD;
  entry.missionType = Define::USER_MISSION_TYPE::MT_ITEM_MAIN;
  entry.missionSeq = 1600;
  entry.startDate = begun;
}

void beOfStaying(Entry& entry) {
  entry.naviType = Kind::CONNECT_REWARD;
  entry.userType = Define::USER_STAMP_TYPE::NORMAL;
}

TEST_F(EventGuide, TheLobbysMarkFollowsEachKindsOwnRule) {
  const int64_t now = ::now(), day = TimeManager::DAY_SEC;
  USER_LUCKY_DRAW_INFO& draws = luckyDraw().UserLuckyDrawInfo;
  const auto drawsEndIn = [&](int64_t seconds) {
    luckyDraw().LuckyDrawSchedule._startTime = now - day;
    luckyDraw().LuckyDrawSchedule._endTime = now + seconds;
    draws._remainCount = 0;
    draws._dailyReward = false;
  };
  USER_MATCHING_CARD_INFO& cards = matchingCards().UserMatchingCardInfo;
  USER_STEPPING_STONE_INFO& stones = steppingStones().UserSteppingStoneInfo;
  const struct {
    const char* what;
    std::function<void(Entry&)> change;
    bool isMarked;
  } cases[] = {
      {"a banner that was never opened", [](Entry&) {}, true},
      {"opened", [](Entry& one) { guide::markSeen(one); }, false},
      {"its last second", [=](Entry& one) { one.endDate = now; }, true},
      {"over", [=](Entry& one) { one.endDate = now - 1; }, false},
      {"ahead", [=](Entry& one) { one.startDate = now + 5; }, false},
      {"for other countries", [](Entry& one) { one.MCC = "998;999"; }, false},
      {"for all countries", [](Entry& one) { one.MCC = "998;-1"; }, true},
      {"for higher levels", [](Entry& one) { one.minLevel = 90; }, false},
      {"switched off", [](Entry& one) { one.isUse = false; }, false},
      {"a draw with a day left",
       [&](Entry& one) {
         one.naviType = Kind::LUCKY_DRAW;
         drawsEndIn(2 * day);
       },
       false},
      {"on its last day, with its daily present",
       [&](Entry& one) {
         one.naviType = Kind::LUCKY_DRAW;
         drawsEndIn(day / 2);
       },
       true},
      {"and taken, with picks that no day is left for",
       [&](Entry& one) {
         one.naviType = Kind::LUCKY_DRAW;
         drawsEndIn(day / 2);
         draws._remainCount = 3;
         draws._dailyReward = true;
       },
       false},
      {"that was yesterday, and today is not told yet",
       [&](Entry& one) {
         one.naviType = Kind::LUCKY_DRAW;
         drawsEndIn(day / 2);
         draws._remainCount = 3;
         draws._dailyReward = true;
         draws._resetTime = now;
       },
       true},
      {"challenges left",
       [](Entry& one) {
         one.naviType = Kind::ROCK_PAPER_SCISSORS;
         userRPSInfo().runCount = -1;
       },
       true},
      {"none left",
       [](Entry& one) {
         one.naviType = Kind::ROCK_PAPER_SCISSORS;
         userRPSInfo().runCount = 99;
       },
       false},
      {"a pair of cards to turn",
       [&](Entry& one) {
         one.naviType = Kind::MATCHING_CARD;
         cards.remainCount = 1;
         cards.state = {};
       },
       true},
      {"all cards turned",
       [&](Entry& one) {
         one.naviType = Kind::MATCHING_CARD;
         cards.state.fill(1);
       },
       false},
      {"a jump left",
       [&](Entry& one) {
         one.naviType = Kind::STEPPING_STONE;
         stones._remainCount = 1;
       },
       true},
      {"across",
       [&](Entry& one) {
         one.naviType = Kind::STEPPING_STONE;
         stones._curStep = steppingGoal;
       },
       false},
      {"too few points for a gift",
       [](Entry& one) {
         one.naviType = Kind::GP_GACHA;
         setPoints(0);
       },
       false},
      {"enough points",
       [](Entry& one) {
         one.naviType = Kind::GP_GACHA;
         setPoints(1000);
       },
       true},
      {"a step of staying that was reached",
       [](Entry& one) {
         beOfStaying(one);
         guide::markSeen(one);
       },
       true},
      {"one of those who have come back",
       [](Entry& one) {
         beOfStaying(one);
         one.userType = Define::USER_STAMP_TYPE::COMEBACK_ALL;
       },
       false},
      {"one for everybody",
       [](Entry& one) {
         beOfStaying(one);
         one.userType = Define::USER_STAMP_TYPE::ALL;
       },
       false},
      {"and taken",
       [](Entry& one) {
         beOfStaying(one);
         guide::markSeen(one);
         connectReward().info.rewardID = connectReward().reached();
       },
       false},
      {"a mission's reward",
       [](Entry& one) {
         beOfMissions(one, 1400);
         guide::markSeen(one);
       },
       true},
      {"missions that the player does not have", [](Entry& one) { beOfMissions(one, 1401); }, false},
      {"missions of an item that can still be had", [=](Entry& one) { beOfItem(one, now - 1); }, true},
      {"of one whose three days are over", [=](Entry& one) { beOfItem(one, now - 4 * day); }, false},
      {"the hidden number, which waits for rock, paper, scissors",
       [](Entry& one) {
         one.naviType = Kind::UPDOWN;
         userRPSInfo().runCount = -1;
       },
       false}};
  int64_t id = 900;
  for (const auto& one : cases) {
    Entry entry;
    entry.id = ++id;
    entry.maxLevel = entry.vip_maxLevel = 99;
    entry.startDate = entry.endDate = -1;
    entry.isUse = true;
    entry.userType = Define::USER_STAMP_TYPE::ALL;
    entry.MCC = "-1";
    one.change(entry);
    WebDataManager::instance()._lstUserGuidePopup = {entry};
    EXPECT_EQ(guide::isUserGuidePopupNew(), one.isMarked) << one.what;
  }
}

TEST_F(EventGuide, AnItemsMissionsChangeTheListAtTheFirstOfTheirTwoEnds) {
  const int64_t now = ::now(), day = TimeManager::DAY_SEC;
  auto& told = WebDataManager::instance()._lstUserGuidePopup;
  std::erase_if(told, [](const Entry& entry) { return entry.naviType != Kind::ITEM_MISSION_REWARD; });
  ASSERT_EQ(told.size(), 1u);
  told[0].startDate = now - 1;  // they are shown for three days
  for (const int64_t end : {now + day, now + 9 * day}) {
    told[0].endDate = end;
    EXPECT_EQ(guide::entries().nextChange, std::min(end, now - 1 + 3 * day));
  }
}

TEST_F(EventGuide, AGameRunsWithItsEntryWhichForUpDownMustHaveAnEnd) {
  const int64_t now = ::now();
  auto& told = WebDataManager::instance()._lstUserGuidePopup;
  told.clear();
  EXPECT_FALSE(util::CanRPS());
  told.emplace_back().naviType = Kind::ROCK_PAPER_SCISSORS;
  told.emplace_back().naviType = Kind::UPDOWN;
  EXPECT_TRUE(util::CanRPS() && !util::CanUpDown() && !util::CanGpGacha());
  told.emplace_back().naviType = Kind::GP_GACHA;
  EXPECT_TRUE(util::CanGpGacha());
  told[0].endDate = now;
  told[1].endDate = now + 1;
  EXPECT_TRUE(!util::CanRPS() && util::CanUpDown());
  told.emplace_back(told[0]).endDate = now + 1;
  EXPECT_TRUE(util::CanRPS()) << "last week's is still told, too";
}

}  // namespace
