// The event guide's entries, the rewards for staying connected, rock-paper-scissors and the stepping stones. The
// guide's other games are in event_games.cpp.
#include "data/records/banners.h"
#include "data/records/define.h"
#include "data/records/rows_attendance.h"
#include "data/records/rows_lobby_event.h"
#include "data/records/rows_minigame.h"
#include "data/records/stepping_stones.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "net/messages/attendance.h"
#include "net/messages/lobby_events.h"
#include "net/messages/mini_games.h"
#include "servers/mailbox.h"
#include "servers/servers.h"
#include "servers/strict.h"

namespace servers {
namespace {

using Kind = Define::USER_GUIDE_POPUP;
using Move = UIDefine::DIRECT_MOVE_TYPE;

// --- what the guide lists

struct GuideEntry {
  int32_t kind;
  std::string_view top, bottom;
  int32_t look = 0;
  boost::json::object more = {};
};

int64_t nextMonday(const Clock& clock) { return firstMonday + (clock.weekNumber() + 1) * week; }

std::vector<GuideEntry> guideEntries() {
  using Mission = Define::USER_MISSION_TYPE;
  const auto mission = [](Mission::Type type, int32_t number) {
    return boost::json::object{{"missionType", int32_t{type}}, {"missionSeq", number}};
  };
  const auto newDice = [](int32_t bannerID) {
    return boost::json::object{{"itemType", int32_t{Define::ITEM_TYPE::ITEM_TYPE_DICE}},
                               {"itemId", 2},
                               {"bannerGroup", 1},
                               {"bannerID", bannerID}};
  };
  return {{Kind::ROCK_PAPER_SCISSORS, "guide_rps", "guide_rps_desc", 1},
          {Kind::STEPPING_STONE, "guide_stones", "", 1},
          {Kind::LUCKY_DRAW, "guide_lucky", "guide_lucky_desc"},
          {Kind::MATCHING_CARD, "guide_pairs", "guide_pairs_desc"},
          {Kind::GP_GACHA, "guide_points", "guide_points_desc"},
          {Kind::UPDOWN, "guide_updown", "guide_updown_desc"},
          {Kind::CONNECT_REWARD, "guide_connect", "guide_connect_desc", 0, {{"userType", 0}}},
          {Kind::TENTEN, "guide_tenten", "guide_tenten_desc"},
          {Kind::MISSION_REWARD, "guide_missions", "guide_missions_desc", 0,
           mission(Mission::MT_BUNDLE_MAIN, 1400)},
          {Kind::ITEM_MISSION_REWARD, "guide_item_missions", "guide_item_missions_desc", 0,
           mission(Mission::MT_ITEM_MAIN, 1600)},
          {Move::VEY_MALL, "guide_new_dice", "guide_new_dice_desc", 0, newDice(1)},
          {Move::SHOP, "guide_new_dice", "guide_new_dice_desc", 0, newDice(2)},
          {Move::SHOP, "guide_shop", "guide_shop_desc"}};
}

const WebAnswer entries("/misc/MiscUserGuidePopup", [](const WebRequest& request) {
  boost::json::array list;
  const Clock& clock = request.servers.clock;
  for (const GuideEntry& entry : guideEntries()) {
    const int64_t number = std::ssize(list) + 1;
    boost::json::object row{{"id", number},
                            {"minLevel", 1},
                            {"maxLevel", 999},
                            {"vip_minLevel", 0},
                            {"vip_maxLevel", 99},
                            {"StartDate", clock.today()},
                            {"EndDate", nextMonday(clock)},
                            {"naviType", entry.kind},
                            {"topText", entry.top},
                            {"bottomText", entry.bottom},
                            {"isUse", true},
                            {"userType", -1},
                            {"bannerID", 0},
                            {"displayType", entry.look},
                            {"displayOrder", number},
                            {"MCC", "-1"},
                            {"bannerGroup", -1}};
    for (const auto& [key, value] : entry.more) row[key] = value;
    list.push_back(row);
  }
  return success({{"lstUserGuidePopup", list}});
});

// --- rewards for staying connected

struct ConnectedTime {
  explicit ConnectedTime(Player& player) {
    info.group = 1;
    info.accumulateSecond = player.kind == AccountKind::newPlayer ? 0 : 1000;
    info.nextResetTime = player.servers.clock.tomorrow();
    counted = player.servers.clock.now();
  }
  // Adds the time since the last call. Each day begins anew.
  USER_CONNECT_KEEP_REWARD& update(Player& player) {
    const Clock& clock = player.servers.clock;
    const int64_t now = clock.now();
    if (now >= info.nextResetTime) {
      info = {.type = info.type, .group = info.group, .nextResetTime = clock.tomorrow()};
      counted = std::max(counted, clock.today());
    }
    info.accumulateSecond += now - counted;
    info.lastAccumulateTime = now;
    counted = now;
    return info;
  }
  USER_CONNECT_KEEP_REWARD info;
  int64_t counted;  // all time in the game until then is in `info`
};

const Answer connected{[](Player& player, const P_CG_USER_CONNECT_KEEP_REWARD_INFO&) {
  P_GC_USER_CONNECT_KEEP_REWARD_INFO reply;
  reply.info = player.state<ConnectedTime>().update(player);
  player.send(reply);
}};

const Answer connectReward{[](Player& player, const P_CG_USER_CONNECT_KEEP_REWARD&) {
  USER_CONNECT_KEEP_REWARD& info = player.state<ConnectedTime>().update(player);
  int32_t step = 0;
  for (const CONNECT_REWARD_INFO& row : tables()._connectRewardInfoNormalList) {
    if (row.count_Second > info.accumulateSecond) break;
    ++step;
    if (step > info.rewardID) mail(player, row.rewardItemInfo);
  }
  info.rewardID = std::max(info.rewardID, step);
  P_GC_USER_CONNECT_KEEP_REWARD reply;
  reply.info = info;
  player.send(reply);
}};

// --- rock, paper, scissors

struct Hands {
  explicit Hands(Player& player) {
    update(player);
    info.accumulateSecond = player.kind == AccountKind::newPlayer ? 0 : 2000;
  }
  // Each day begins anew.
  USER_RPS_INFO& update(Player& player) {
    const Clock& clock = player.servers.clock;
    if (clock.now() >= info.nextResetTime)
      info = {.season_id = 1, .lastAccumulateTime = clock.now(), .nextResetTime = clock.tomorrow()};
    return info;
  }
  USER_RPS_INFO info;
};

const Answer hands{[](Player& player, const P_CG_REFRESH_RPS_INFO&) {
  P_GC_REFRESH_RPS_INFO reply;
  reply.info = player.state<Hands>().update(player);
  player.send(reply);
}};

const Answer play{[](Player& player, const P_CG_PLAY_RPS& request) {
  constexpr int32_t handCount = 3;  // each is beaten by the next one: rock by paper, and so on
  enum Result { won = 1, drawn, lost };
  USER_RPS_INFO& info = player.state<Hands>().update(player);
  const int64_t gathered = info.accumulateSecond + player.servers.clock.now() - info.lastAccumulateTime;
  int32_t challenges = -info.runCount;
  for (const RPS_CONST_INFO& row : tables()._listRPSConstInfo)
    if (row._time <= gathered) challenges += row._count;
  if (challenges < 1 || request.selectValue < 0 || request.selectValue >= handCount)
    return player.refuse(PACKET_ERROR_CODE::ERROR_USER_RPS);

  P_GC_PLAY_RPS reply;
  reply._selectValue = request.selectValue;
  reply._rpsValue = int32_t(player.chance.between(0, handCount - 1));
  Result result = won;
  if (reply._rpsValue == request.selectValue) result = drawn;
  if (reply._rpsValue == (request.selectValue + 1) % handCount) result = lost;
  if (result == won) ++info.winStreak;
  if (result == lost) info.winStreak = 0;
  ++info.runCount;
  reply._runCount = info.runCount;
  reply._winStreak = info.winStreak;
  if (const REWARD_ITEM_INFO* reward = tables().GetRPSRewardInfo(result)) mail(player, *reward);
  player.send(reply);

  for (const RPS_BONUS_INFO& bonus : tables()._listRPSBonusInfo)
    if (bonus._winCount <= info.winStreak && bonus._id > info.winStreakRewardId) {
      info.winStreakRewardId = bonus._id;
      mail(player, bonus._rewardInfo);
      P_GC_REWARD_RPS_STREAK streak;
      streak._winStreakRewardId = bonus._id;
      player.send(streak);
    }
}};

// --- both rewards count only the time in the game

const OnLogin comes{[](Player& player) {
  const int64_t now = player.servers.clock.now();
  player.state<ConnectedTime>().counted = now;
  player.state<Hands>().info.lastAccumulateTime = now;
}};

const OnLogout goes{[](Player& player) {
  player.state<ConnectedTime>().update(player);
  USER_RPS_INFO& hands = player.state<Hands>().update(player);
  hands.accumulateSecond += player.servers.clock.now() - hands.lastAccumulateTime;
}};

// --- the stepping stones: in each row lie two, and only one of them holds

struct Stones {
  static constexpr int32_t lastRow = 5;

  explicit Stones(Player& player) { reset(player); }
  void reset(Player& player) {
    info._season = 1;
    info._resetTime = player.servers.clock.tomorrow();
    info._remainCount = 10;
    info._rewardId = 1;
    info._curStep = info._lastStep = 0;
    info._steps.fill(1);
    for (bool& left : holdsLeft) left = player.chance.between(0, 1) == 0;
  }
  int32_t nextRow() const { return (info._curStep + 1) / 2; }
  void stepOn(int32_t stone) {
    const bool isLeft = stone % 2 == 1;
    if (holdsLeft[nextRow()] == isLeft) {
      info._curStep = nextRow() == lastRow ? steppingGoal : stone;
      info._lastStep = std::max(info._lastStep, info._curStep);
    } else {
      info._steps[stone] = 0;
      info._curStep = 0;
      --info._remainCount;
    }
  }
  USER_STEPPING_STONE_INFO info;
  std::array<bool, lastRow + 1> holdsLeft{};
};

const Answer stoneTimes{[](Player& player, const P_CG_STEPPING_STONE_SCHEDULE&) {
  P_GC_STEPPING_STONE_SCHEDULE reply;
  const Clock& clock = player.servers.clock;
  reply.scheduleInfo = {1, clock.today(), eventEnd(player.servers, nextMonday(clock))};
  player.send(reply);
}};

const Answer stones{[](Player& player, const P_CG_REFRESH_STEPPING_STONE_INFO&) {
  Stones& board = player.state<Stones>();
  P_GC_REFRESH_STEPPING_STONE_INFO reply;
  reply._isReset = player.servers.clock.now() >= board.info._resetTime;
  if (reply._isReset) board.reset(player);
  reply._info = board.info;
  player.send(reply);
}};

const Answer step{[](Player& player, const P_CG_STEPPING_STONE_RUN& request) {
  Stones& board = player.state<Stones>();
  const int32_t stone = request._stepId;
  if (board.info._curStep >= steppingGoal || stone < 1 || (stone - 1) / 2 != board.nextRow())
    return player.refuse(PACKET_ERROR_CODE::ERROR_USER_STEPPING_STONE);
  // Without a try left nothing moves, and the client tells why.
  if (board.info._remainCount > 0) board.stepOn(stone);
  const auto* reward = tables().GetSteppingStoneReward(board.info._rewardId);
  if (reward && board.info._curStep == steppingGoal) mail(player, reward->rewardInfo);
  P_GC_STEPPING_STONE_RUN reply;
  reply._info = board.info;
  player.send(reply);
}};

}  // namespace
}  // namespace servers
