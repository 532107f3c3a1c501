#include "servers/world_run.h"

#include "data/records/define.h"
#include "data/records/rows_item.h"
#include "data/records/rows_world_run.h"
#include "data/tables/data_manager.h"
#include "net/messages/login.h"
#include "net/messages/world_run.h"
#include "servers/adverts.h"
#include "servers/friends.h"
#include "servers/mailbox.h"
#include "servers/servers.h"

namespace servers {

using Direction = WORLD_RUN_DIRECTION;
using BLOCK = BLOCK_RUN_INFO::BLOCK;
using CARD = CARD_RUN_INFO::CARD;
using Kind = BLOCK_RUN_INFO::Kind;
using Mission = MISSION_RUN_INFO::Mission;
using Type = BLOCK_RUN_INFO::Type;

namespace {

constexpr int32_t ring = USER_WORLD_RUN_INFO::MAX_BLOCK_COUNT;
constexpr int32_t refused = PACKET_ERROR_CODE::ERROR_WORLD_RUN;
constexpr int32_t others = 12;       // how many other people are in the ranking
constexpr int32_t longestChain = 5;  // then the character stays where it is

int32_t onRing(int32_t index) { return (index % ring + ring) % ring; }

template <class Rows>
auto* rowOf(const Rows& rows, int32_t id) {
  return data::firstWhere(rows, [id](const auto& row) { return row.ID == id; });
}

int32_t points(int32_t block) {
  switch (block) {
    case BLOCK::BLOCK_POINT_10:
      return 10;
    case BLOCK::BLOCK_POINT_20:
      return 20;
    case BLOCK::BLOCK_POINT_30:
      return 30;
    case BLOCK::BLOCK_POINT_40:
      return 40;
    case BLOCK::BLOCK_POINT_50:
      return 50;
    default:
      return 80;
  }
}

int32_t forwardSteps(int32_t block) {
  if (block == BLOCK::BLOCK_FORWARD_1) return 1;
  return block == BLOCK::BLOCK_FORWARD_2 ? 2 : 3;
}

int32_t rankOf(const Player& player) {  // from 0
  const auto all = worldRunRanking(player.servers);
  return static_cast<int32_t>(std::ranges::find(all, &player, [](const auto& one) { return one.first; }) -
                              all.begin());
}

}  // namespace

// --- the season

WorldRunSeason::WorldRunSeason(Servers& servers) : servers_(servers) {
  times.season = 1;
  times.runStartTime = servers.clock.today();
  times.runEndTime = times.coolStartTime = times.runStartTime + 5 * day;
  times.coolEndTime = times.rewardStartTime = times.runEndTime + hour;
  times.rewardEndTime = times.runStartTime + week;
}

void WorldRunSeason::begin(Phase phase) {
  const int64_t starts[] = {times.runStartTime, times.coolStartTime, times.rewardStartTime,
                            times.rewardEndTime};
  // For the client, the first second of a phase still belongs to the one before.
  const int64_t late = phase == run ? 0 : 1;
  const int64_t by = servers_.clock.now() - starts[phase] - late;
  for (int64_t* time : {&times.runStartTime, &times.runEndTime, &times.coolStartTime, &times.coolEndTime,
                        &times.rewardStartTime, &times.rewardEndTime})
    *time += by;
}

WorldRunSeason::Phase WorldRunSeason::phase() const {
  const int64_t now = servers_.clock.now();
  if (now < times.runEndTime) return run;
  if (now < times.coolEndTime) return cool;
  return now < times.rewardEndTime ? reward : over;
}

std::vector<std::pair<const Player*, int32_t>> worldRunRanking(Servers& servers) {
  std::vector<std::pair<const Player*, int32_t>> all;
  for (int32_t i = 0; i < others; ++i) all.emplace_back(&servers.person(i + 80), (others - i) * 2);
  for (Player* player : servers.accounts())
    if (const int32_t cleared = player->state<WorldRun>().info.stage - 1; cleared > 0)
      all.emplace_back(player, cleared);
  std::ranges::stable_sort(all, std::greater(), [](const auto& one) { return one.second; });
  return all;
}

// --- a run

struct WorldRun::Block {
  int32_t index;
  const BLOCK_RUN_INFO* row;
};

WorldRun::WorldRun(Player& player) : player_(player) {
  info.powerCount = static_cast<int32_t>(setting(GLOBAL_DATA::WORLD_RUN_MAX_AUTO_POWER_COUNT));
  info.powerChargeTime = INT64_MAX;
  beginStage(1);
}

void WorldRun::beginStage(int32_t stage) {
  info.stage = stage;
  const auto& maps = tables().MapRunInfos;
  if (maps.empty()) return;
  const MAP_RUN_INFO& map = maps[(stage - 1) % std::ssize(maps)];
  info.stageGorupID = 1;
  info.mapID = map.ID;
  info.missionID = map.missionRunID;
  info.CurrentcharacterBlockIndex = info.turn = turnBegan_ = 0;
  info.missionPoint = info.missionPassStart = info.missionMoveCharacterCount =
      info.missionEradicateDevilCount = 0;
  info.missionOrderNumbers.fill(0);
  info.blockIndexes.fill(-1);
  info.halfHalfBlocks.fill(0);
  info.missionEradicateDevilBlockIndex = std::max(0, another(int32_t(Type::EradicateDevil)));
}

WorldRun::Block WorldRun::at(int32_t index) const {
  const MAP_RUN_INFO* map = rowOf(tables().MapRunInfos, info.mapID);
  int32_t id = info.halfHalfBlocks[index];  // what a block has turned into
  if (id < 1 && map && index < std::ssize(map->blockRunIDs)) id = map->blockRunIDs[index];
  static const BLOCK_RUN_INFO nothing;
  const BLOCK_RUN_INFO* row = rowOf(tables().BlockRunInfos, id);
  return {index, row ? row : &nothing};
}

int32_t WorldRun::nearest(int32_t direction, int32_t kind) const {
  for (int32_t i = 1; i < ring; ++i) {
    const Block block = at(onRing(info.CurrentcharacterBlockIndex + i * direction));
    if (int32_t(block.row->kind) == kind) return block.index;
  }
  return -1;
}

int32_t WorldRun::another(int32_t type) const {
  std::vector<int32_t> found;
  for (int32_t i = 1; i < ring; ++i)
    if (i != info.CurrentcharacterBlockIndex && int32_t(at(i).row->type) == type) found.push_back(i);
  return found.empty() ? -1 : player_.chance.among(found);
}

// --- power and cards

void WorldRun::recharge() {
  const auto most = int32_t(setting(GLOBAL_DATA::WORLD_RUN_MAX_AUTO_POWER_COUNT));
  const int64_t step = setting(GLOBAL_DATA::WORLD_RUN_POWER_CHARGE_SECOND), now = player_.servers.clock.now();
  if (info.powerCount >= most || step <= 0 || info.powerChargeTime > now) return;
  const int64_t steps = (now - info.powerChargeTime) / step;
  info.powerChargeTime += steps * step;
  info.powerCount = int32_t(
      std::min<int64_t>(most, info.powerCount + steps * setting(GLOBAL_DATA::WORLD_RUN_CHARGE_VALUE)));
  if (info.powerCount == most) info.powerChargeTime = INT64_MAX;
}

void WorldRun::addPower(int32_t count) {
  recharge();
  info.powerCount += count;
  const bool isFull = info.powerCount >= setting(GLOBAL_DATA::WORLD_RUN_MAX_AUTO_POWER_COUNT);
  if (isFull)
    info.powerChargeTime = INT64_MAX;
  else if (info.powerChargeTime == INT64_MAX)
    info.powerChargeTime = player_.servers.clock.now();
}

void WorldRun::tellPower(int32_t change) const {
  P_GC_REFRESH_WORLD_RUN_POWER power;
  power.changePowerCount = change;
  power.powerCount = info.powerCount;
  power.powerChargeTime = info.powerChargeTime;
  player_.send(power);
}

// The cards behind it move up, so that the free places are at the end.
void WorldRun::take(int32_t cardId) {
  auto& hand = info.cardRunDatas;
  const auto place = std::ranges::find(hand, cardId);
  std::ranges::rotate(place, place + 1, hand.end());
  hand.back() = 0;
}

void WorldRun::deal(int32_t direction) {
  const CARD_RUN_INFO* card = player_.chance.weighted(tables().CardRunInfos, &CARD_RUN_INFO::prob);
  if (!card) return;
  *std::ranges::find(info.cardRunDatas, 0) = card->ID;
  P_GC_WORLD_RUN_GET_CARD reply;
  reply.cardRunData.cardRunInfoID = card->ID;
  reply.eDirection = direction;
  player_.send(reply);
}

bool WorldRun::draw() {
  recharge();
  if (info.powerCount < 1 || info.cardRunDatas.back() != 0) return false;
  addPower(-1);
  tellPower(-1);
  deal(Direction::WORLD_RUN_DIRECTION_NONE);
  return true;
}

bool WorldRun::play(int32_t cardId, int32_t target) {
  const CARD_RUN_INFO* card = rowOf(tables().CardRunInfos, cardId);
  if (!card || std::ranges::count(info.cardRunDatas, cardId) == 0) return false;
  const int32_t here = info.CurrentcharacterBlockIndex, ahead = onRing(target - here);
  int32_t direction = Direction::CARD_MOVE_1_TO_12;
  switch (cardId) {
    case CARD::CARD_TELEPORT_ALL:
    case CARD::CARD_TELEPORT_SIDE_3:
      if (target < 0 || target >= ring || ahead == 0) return false;
      if (cardId == CARD::CARD_TELEPORT_SIDE_3 && ahead > 3 && ahead < ring - 3) return false;
      direction =
          cardId == CARD::CARD_TELEPORT_ALL ? Direction::CARD_TELEPORT_ALL : Direction::CARD_TELEPORT_SIDE_3;
      break;
    case CARD::CARD_FIND_BACK_NEAREST_HELP_BOCK:
      target = nearest(-1, int32_t(Kind::Help));
      direction = Direction::CARD_FIND_BACK_NEAREST_HELP_BOCK;
      break;
    case CARD::CARD_FIND_FORWARD_NEAREST_ITEM_BLOCK:
      target = nearest(1, int32_t(Kind::Item));
      direction = Direction::CARD_FIND_FORWARD_NEAREST_ITEM_BLOCK;
      break;
    default:
      break;
  }
  if (direction != Direction::CARD_MOVE_1_TO_12 && target < 0) return false;

  take(cardId);
  P_GC_WORLD_RUN_USE_CARD used;
  used.cardRunData.cardRunInfoID = cardId;
  player_.send(used);
  turnBegan_ = here;
  chain_ = 0;
  steps_ = direction == Direction::CARD_MOVE_1_TO_12 ? card->value : 0;
  if (direction == Direction::CARD_MOVE_1_TO_12)
    walk(steps_, true, direction);
  else
    warp(target, direction);
  endTurn();
  return true;
}

// --- on the way

void WorldRun::walk(int32_t distance, bool byCard, int32_t direction) {
  const int32_t to = info.CurrentcharacterBlockIndex + distance;
  info.CurrentcharacterBlockIndex = onRing(to);
  P_GC_WORLD_RUN_MOVE move;
  move.distance = distance;
  move.characterCurrentIndex = info.CurrentcharacterBlockIndex;
  move.byCard = byCard;
  move.eDirection = direction;
  player_.send(move);
  const MISSION_RUN_INFO* mission = rowOf(tables().MissionRunInfos, info.missionID);
  if (mission && mission->mission == Mission::Start && to >= ring) {
    info.missionPassStart += to / ring;
    tellMission();
  } else if (mission && mission->mission == Mission::MoveCharacter) {
    ++info.missionMoveCharacterCount;
    tellMission();
  }
  arrive();
}

void WorldRun::warp(int32_t target, int32_t direction) {
  P_GC_WORLD_RUN_TELEPORT warp;
  warp.targetBlockIndex = warp.characterCurrentIndex = info.CurrentcharacterBlockIndex = target;
  warp.eDirection = direction;
  player_.send(warp);
  arrive();
}

void WorldRun::arrive() {
  Block block = at(info.CurrentcharacterBlockIndex);
  collect(block);
  if (block.row->type == Type::Halfhalf) {
    turnHalf(block);
    block = at(block.index);
  }
  const bool carries = ++chain_ <= longestChain;
  switch (block.row->type) {
    case Type::TwoForward:
      if (carries) walk(forwardSteps(block.row->ID), false, Direction::BLOCK_TWOFORWARD);
      break;
    case Type::OneBackWard:
      if (carries) walk(-1, false, Direction::BLOCK_ONEBACKWARD);
      break;
    case Type::Jump:
      if (carries) walk(4, false, Direction::BLOCK_JUMP);
      break;
    case Type::RollBack:
      if (carries && turnBegan_ != block.index)
        walk(-onRing(block.index - turnBegan_), false, Direction::BLOCK_ROLLBACK);
      break;
    case Type::Tornado:
      if (carries)
        warp(onRing(block.index + int32_t(player_.chance.between(1, ring - 1))), Direction::BLOCK_TORNADO);
      break;
    case Type::Precipice:
      if (carries) warp(0, Direction::BLOCK_PRECIPICE);
      break;
    case Type::Teleport: {
      // The second door does not lead back, so the chain ends with it.
      const int32_t door = another(int32_t(Type::Teleport));
      if (door > 0 && chain_ < longestChain) {
        chain_ = longestChain;
        warp(door, Direction::BLOCK_TELEPORT);
      }
      break;
    }
    case Type::Double:
      if (const int32_t again = std::exchange(steps_, 0); carries && again > 0)
        walk(again, false, Direction::BLOCK_DOUBLE);
      break;
    case Type::ActionPoint:
      addPower(1);
      tellPower(1);
      break;
    case Type::Angel:
      if (info.cardRunDatas.back() == 0) deal(Direction::BLOCK_ANGEL);
      break;
    case Type::Trap:
      loseCard();
      break;
    case Type::ChangeCard:
      changeCardsForPower();
      break;
    case Type::Pickpocket:
      reset(Mission::Point);
      break;
    case Type::ResetEradicateDevil:
      reset(Mission::EradicateDevil);
      break;
    case Type::Devil:
      if (const MISSION_RUN_INFO* mission = rowOf(tables().MissionRunInfos, info.missionID))
        reset(mission->mission);
      break;
    default:
      break;
  }
}

void WorldRun::turnHalf(const Block& block) {
  constexpr int32_t good[] = {BLOCK::BLOCK_POWER, BLOCK::BLOCK_ANGEL},
                    bad[] = {BLOCK::BLOCK_TRAP, BLOCK::BLOCK_STOP};
  P_GC_WORLD_RUN_HALFHALF_BLOCK turned;
  turned.blockIndex = block.index;
  turned.changedBlockId =
      player_.chance.between(0, 1) ? player_.chance.among(good) : player_.chance.among(bad);
  info.halfHalfBlocks[block.index] = turned.changedBlockId;
  player_.send(turned);
}

void WorldRun::loseCard() {
  const int32_t first = info.cardRunDatas.front();
  P_GC_WORLD_RUN_REMOVE_CARD lost;
  lost.cardRunData.cardRunInfoID = first == 0 ? -1 : first;
  if (first != 0) take(first);
  player_.send(lost);
}

void WorldRun::changeCardsForPower() {
  auto& hand = info.cardRunDatas;
  P_GC_WORLD_RUN_CHANGE_CARD swapped;
  swapped.changePowerCount = int32_t(std::ranges::count_if(hand, [](int32_t card) { return card != 0; }));
  hand.fill(0);
  addPower(swapped.changePowerCount);
  swapped.powerCount = info.powerCount;
  swapped.powerChargeTime = info.powerChargeTime;
  player_.send(swapped);
}

// --- the mission

void WorldRun::collect(const Block& block) {
  const MAP_RUN_INFO* map = rowOf(tables().MapRunInfos, info.mapID);
  const auto isCollected = [&] { return std::ranges::count(info.blockIndexes, block.index) != 0; };
  const auto pick = [&](int32_t what) {
    *std::ranges::find(info.blockIndexes, -1) = block.index;
    P_GC_WORLD_RUN_GET_ITEM item;
    item.blockIndex = block.index;
    item.WorldRunEnumBlock = what;
    player_.send(item);
  };
  if (map && map->rewardBlockIndex == block.index && !isCollected()) {
    if (const BLOCK_REWARD_RUN_INFO* gift = tables().FindBlockRewardRunInfo(info.stage))
      mail(player_, gift->rewardItemInfo);
    return pick(BLOCK::BLOCK_REWARD);
  }
  switch (block.row->type) {
    case Type::Point:
      if (isCollected()) return;
      info.missionPoint += points(block.row->ID) * (map && map->mapBuffID > 0 ? 2 : 1);
      break;
    case Type::Key:
      if (isCollected()) return;
      break;
    case Type::Number: {
      const int32_t number = block.row->ID - BLOCK::BLOCK_NUMBER_1 + 1;
      const auto next = std::ranges::find(info.missionOrderNumbers, 0);
      if (isCollected() || next - info.missionOrderNumbers.begin() != number - 1) return;
      *next = number;
      break;
    }
    case Type::EradicateDevil:
      if (info.missionEradicateDevilBlockIndex != block.index) return;
      ++info.missionEradicateDevilCount;
      info.missionEradicateDevilBlockIndex = std::max(0, another(int32_t(Type::EradicateDevil)));
      return tellMission();
    default:
      return;
  }
  pick(block.row->ID);
  tellMission();
}

void WorldRun::reset(int32_t mission) {
  const MISSION_RUN_INFO* own = rowOf(tables().MissionRunInfos, info.missionID);
  P_GC_WORLD_RUN_RESET_MISSION told;
  told.missionType = mission;
  const auto forget = [&](Type type) {
    for (int32_t& index : info.blockIndexes)
      if (index != -1 && at(index).row->type == type) index = -1;
  };
  if (own && own->mission == mission) {
    if (mission == Mission::Key) {  // the last one is lost
      for (int32_t& index : info.blockIndexes)
        if (index != -1 && at(index).row->type == Type::Key) told.blockIndex = index;
      std::ranges::replace(info.blockIndexes, told.blockIndex, -1);
    } else if (mission == Mission::Point) {
      forget(Type::Point);
      info.missionPoint = 0;
    } else if (mission == Mission::Number) {
      forget(Type::Number);
      info.missionOrderNumbers.fill(0);
    } else if (mission == Mission::EradicateDevil) {
      info.missionEradicateDevilCount = 0;
    } else if (mission == Mission::MoveCharacter) {
      info.missionMoveCharacterCount = 0;
    }
  }
  player_.send(told);
}

void WorldRun::tellMission() const {
  P_GC_REFRESH_CLEAR_MISSION told;
  told.missionPoint = info.missionPoint;
  told.missionPassStart = info.missionPassStart;
  told.missionOrderNumber = info.missionOrderNumbers;
  told.missionEradicateDevilBlockIndex = info.missionEradicateDevilBlockIndex;
  told.missionMoveCharacterCount = info.missionMoveCharacterCount;
  told.missionEradicateDevilCount = info.missionEradicateDevilCount;
  player_.send(told);
}

bool WorldRun::isCleared() const {
  const MISSION_RUN_INFO* mission = rowOf(tables().MissionRunInfos, info.missionID);
  if (!mission) return false;
  const int32_t wanted = data::toInt(mission->value.view());
  switch (mission->mission) {
    case Mission::Key:
      return wanted <= std::ranges::count_if(info.blockIndexes, [&](int32_t index) {
               return index != -1 && at(index).row->type == Type::Key;
             });
    case Mission::Point:
      return info.missionPoint >= wanted;
    case Mission::Start:
      return info.missionPassStart >= wanted;
    case Mission::Number:
      return info.missionOrderNumbers.back() != 0;
    case Mission::EradicateDevil:
      return info.missionEradicateDevilCount >= wanted;
    default:
      return info.missionMoveCharacterCount >= wanted;
  }
}

void WorldRun::endTurn() {
  if (isCleared()) {
    beginStage(info.stage + 1);
    P_GC_WORLD_RUN_CLEAR_MISSION cleared;
    cleared.worldRunData = info;
    cleared.rank = rankOf(player_);
    return player_.send(cleared);
  }
  P_GC_WORLD_RUN_TURN_END over;
  over.turn = ++info.turn;
  over.worldRunData = info;
  player_.send(over);
}

// --- answers

namespace {

WorldRun& of(Player& player) { return player.state<WorldRun>(); }
bool isSeasonOn(const Player& player) {
  return player.servers.state<WorldRunSeason>().phase() == WorldRunSeason::run;
}

const OnUserInfo tell{[](Player& player, P_GC_LOGIN_USER_INFO& login) {
  of(player).recharge();
  login.userWorldRunData = of(player).info;
}};

const Answer schedule{[](Player& player, const P_CG_REFRESH_WORLD_RUN_SCHEDULE&) {
  P_GC_REFRESH_WORLD_RUN_SCHEDULE reply;
  reply.info = player.servers.state<WorldRunSeason>().times;
  player.send(reply);
}};

const Answer start{[](Player& player, const P_CG_WORLD_RUN_START&) {
  if (!isSeasonOn(player)) return player.refuse(refused);
  of(player).recharge();
  P_GC_WORLD_RUN_START reply;
  reply.worldRunData = of(player).info;
  player.send(reply);
}};

const Answer draw{[](Player& player, const P_CG_WORLD_RUN_GET_CARD&) {
  if (!isSeasonOn(player) || !of(player).draw()) player.refuse(refused);
}};

const Answer play{[](Player& player, const P_CG_WORLD_RUN_USE_CARD& request) {
  if (!isSeasonOn(player) || !of(player).play(request.cardRunData.cardRunInfoID, request.targetBlockIndex))
    player.refuse(refused);
}};

const OnAdvertWatched morePower{[](Player& player, AdvertClaim& claim) {
  if (claim.request.advertisingType != ADVERTISING_TYPE::AD_WORLD_RUN_POWER) return;
  constexpr int32_t power = 3;
  of(player).addPower(power);
  of(player).tellPower(power);
}};

template <class Rewards>
void payOut(Player& player, const Rewards& rewards, Rewards& told) {
  told = rewards;
  for (const REWARD_ITEM_INFO& reward : rewards)
    if (reward.reward_iteminfo_value > 0) mail(player, reward);
}

const Answer reward{[](Player& player, const P_CG_WORLD_RUN_REWARD&) {
  WorldRun& run = of(player);
  const WorldRunSeason& season = player.servers.state<WorldRunSeason>();
  const int32_t cleared = run.info.stage - 1;
  if (season.phase() != WorldRunSeason::reward || run.info.rewarded || cleared < 1)
    return player.refuse(PACKET_ERROR_CODE::ERROR_WORLD_RUN_REWARD);
  run.info.rewarded = true;
  P_GC_WORLD_RUN_REWARD reply;
  reply.rank = rankOf(player) + 1;
  if (const auto* row = tables().FindStageRewardRunInfo(cleared))
    payOut(player, row->rewardItemInfos, reply.stageRewardItem);
  if (const auto* row = tables().FindRankRewardRunInfo(reply.rank))
    payOut(player, row->rewardItemInfos, reply.rankRewardITem);
  reply.info = run.info;
  reply.scheduleInfo = season.times;
  player.send(reply);
}};

const WebAnswer ranking("/friend/GetWorldRunRankList", [](const WebRequest& request) {
  boost::json::array list;
  for (const auto& [player, cleared] : worldRunRanking(request.servers)) {
    boost::json::object one = describe(*player);
    one["score"] = cleared;
    list.push_back(std::move(one));
  }
  return success({{"lstUserInfo", list}});
});

}  // namespace

}  // namespace servers
