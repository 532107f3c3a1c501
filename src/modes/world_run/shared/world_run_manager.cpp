#include "modes/world_run/shared/world_run_manager.h"

#include "app/game_global.h"
#include "app/rank_requests.h"
#include "app/schedules.h"
#include "core/mlog.h"
#include "core/time_manager.h"
#include "core/time_window.h"
#include "data/records/rows_item.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "net/game/after_login.h"
#include "net/game/handler_order.h"
#include "net/messages/login.h"
#include "net/messages/mail.h"
#include "rules/alert_marks.h"

using EState = WorldRunManager::EState;

namespace {

// --- what the servers tell

const net::AfterLogin atLogin{net::LoginStep::worldRun, [](const P_GC_LOGIN_USER_INFO& login) {
                                worldRun().userWorldRunInfo.Initialize(login.userWorldRunData);
                                worldRun().followTime();
                              }};

void setPower(int64_t chargeTime, int32_t count) {
  worldRun().userWorldRunInfo.powerChargeTime = chargeTime;
  worldRun().userWorldRunInfo.powerCount = count;
}
const net::OnMessage power{
    [](const P_GC_REFRESH_WORLD_RUN_POWER& told) { setPower(told.powerChargeTime, told.powerCount); }};
const net::OnMessage mailedPower{
    [](const P_GC_RECEIVE_WORLD_RUN_POWER& told) { setPower(told.powerChargeTime, told.powerCount); }};

const net::OnMessage reward{[](const P_GC_WORLD_RUN_REWARD& told) {
  worldRun().userWorldRunInfo.rewarded = told.info.rewarded;
  worldRun().Initialize_Rank(told.rank);
}};

// The player's record comes at the login and when a run begins. That of a season that has ended meanwhile says
// nothing about the next one.
void forgetOldSeason(int32_t season) {
  if (season < 1) return;  // between two of them, or not known yet
  struct Known {
    int32_t season = 0;
  };
  const int32_t known = std::exchange(gameState<Known>().season, season);
  if (known < 1 || known == season) return;
  USER_WORLD_RUN_INFO_RX& run = worldRun().userWorldRunInfo;
  run.stage = 1;
  run.rewarded = false;
  worldRun().userWorldRunRankInfo.Initialize({});
  worldRun().userWorldRunRankInfo.isKnown = false;
  run.OnRefresh();
}

const net::OnMessage ranking{
    [](const P_GC_REFRESH_WORLD_RUN_SCHEDULE& told) {
      forgetOldSeason(told.info.season);
      if (told.info.season < 1 || worldRun().userWorldRunScheduleInfo.eCurrentState() == EState::End) return;
      const auto keep = [](const auto& reply) {
        if (reply) worldRun().userWorldRunRankInfo.Initialize(reply->seasonRankInfo);
      };
      web::send(PacketSendGetWorldRunRankListPacket{.season = told.info.season}, web::unlocked, keep);
    },
    net::afterOthers};

const MarkSource redDot{Mark::worldRun, [] { return worldRun().userWorldRunScheduleInfo.EnableRedDot(); }};

}  // namespace

// --- the run

void USER_WORLD_RUN_INFO_RX::Initialize(const USER_WORLD_RUN_INFO& record) {
  stageGorupID = record.stageGorupID;
  mapID = record.mapID;
  missionID = record.missionID;
  turn = record.turn;
  currentcharacterBlockIndex =
      run::isOnRing(record.CurrentcharacterBlockIndex) ? record.CurrentcharacterBlockIndex : 0;
  powerChargeTime = record.powerChargeTime;
  powerCount = record.powerCount;
  stage = record.stage;
  missionPoint = record.missionPoint;
  missionPassStart = record.missionPassStart;
  rewarded = record.rewarded;
  cardRunDatas.clear();
  for (const int32_t id : record.cardRunDatas)
    if (id != 0) cardRunDatas.push_back({id});
  missionOrderNumbers.clear();
  AddMissionOrderNumber(record.missionOrderNumbers);
  blockIndexes.clear();
  std::ranges::copy_if(record.blockIndexes, std::back_inserter(blockIndexes),
                       [](int32_t index) { return index != -1; });
  halfHalfBlocks = record.halfHalfBlocks;
  missionEradicateDevilBlockIndex = record.missionEradicateDevilBlockIndex;
  missionMoveCharacterCount = record.missionMoveCharacterCount;
  missionEradicateDevilCount = record.missionEradicateDevilCount;
  OnRefresh();
}

void USER_WORLD_RUN_INFO_RX::AddMissionOrderNumber(std::span<const int32_t> numbers) {
  std::ranges::copy_if(numbers, std::back_inserter(missionOrderNumbers),
                       [](int32_t number) { return number != 0; });
}

bool USER_WORLD_RUN_INFO_RX::IsCollected(int32_t blockIndex) const {
  return std::ranges::count(blockIndexes, blockIndex) != 0;
}

void USER_WORLD_RUN_INFO_RX::RefreshPowerCount() {
  using enum GLOBAL_DATA::Type;
  if (tables()._globalDataList.empty())
    return MLog::LogCritical("[RefreshPowerCount] _globalDataList.Count zero");
  const int64_t most = run::mostPower();
  if (powerCount >= most) return;
  const int64_t step = setting(WORLD_RUN_POWER_CHARGE_SECOND), elapsed = now() - powerChargeTime;
  if (step <= 0) return;
  const int64_t gain = setting(WORLD_RUN_CHARGE_VALUE) * (elapsed / step);
  if (gain < 1) return;
  const bool isFull = gain >= most - powerCount;
  powerChargeTime = isFull ? powerIsFull : now() - elapsed % step;
  powerCount = static_cast<int32_t>(isFull ? most : powerCount + gain);
  OnRefresh_PowerCount(powerCount);
}

const MAP_RUN_INFO* USER_WORLD_RUN_INFO_RX::GetMapInfo() const {
  return data::firstWhere(tables().MapRunInfos, [&](const MAP_RUN_INFO& row) { return row.ID == mapID; });
}

const MISSION_RUN_INFO* USER_WORLD_RUN_INFO_RX::GetMissionInfo() const { return run::missionInfo(missionID); }

const BLOCK_RUN_INFO* USER_WORLD_RUN_INFO_RX::GetBlockInfo(const MAP_RUN_INFO* map,
                                                           int32_t blockIndex) const {
  if (blockIndex < 0 || blockIndex >= blockCount) return nullptr;
  if (halfHalfBlocks[blockIndex] > 0) return run::blockInfo(halfHalfBlocks[blockIndex]);
  return map && blockIndex < std::ssize(map->blockRunIDs) ? run::blockInfo(map->blockRunIDs[blockIndex])
                                                          : nullptr;
}

int32_t USER_WORLD_RUN_INFO_RX::CountCollected(BLOCK_RUN_INFO::Type type) const {
  return static_cast<int32_t>(std::ranges::count_if(blockIndexes, [&](int32_t index) {
    const BLOCK_RUN_INFO* block = GetBlockInfo(index);
    return block && block->type == type;
  }));
}

bool run::isOnRing(int32_t blockIndex) {
  const bool is = blockIndex >= 0 && blockIndex < USER_WORLD_RUN_INFO_RX::blockCount;
  if (!is) engine::logError("the ring has no block " + std::to_string(blockIndex));
  return is;
}

// The numbers of those cards don't follow each other.
bool run::isMovable(const CARD_RUN_INFO& card) {
  using enum CARD_RUN_INFO::CARD::Type;
  return (card.ID >= CARD_MOVE_1 && card.ID <= CARD_MOVE_6) || card.ID == CARD_MOVE_12 ||
         (card.ID >= CARD_MOVE_7 && card.ID <= CARD_MOVE_11);
}

const CARD_RUN_INFO* run::cardInfo(int32_t id) {
  return data::firstWhere(tables().CardRunInfos, [id](const CARD_RUN_INFO& row) { return row.ID == id; });
}

const BLOCK_RUN_INFO* run::blockInfo(int32_t id) {
  return data::firstWhere(tables().BlockRunInfos, [id](const BLOCK_RUN_INFO& row) { return row.ID == id; });
}

int64_t run::mostPower() { return setting(GLOBAL_DATA::WORLD_RUN_MAX_AUTO_POWER_COUNT); }

const MISSION_RUN_INFO* run::missionInfo(int32_t id) {
  return data::firstWhere(tables().MissionRunInfos,
                          [id](const MISSION_RUN_INFO& row) { return row.ID == id; });
}

// --- the season

const WORLD_RUN_SCHEDULE& USER_WORLD_RUN_SCHEDULE_INFO_RX::info() { return schedules().worldRunSchedule; }

bool USER_WORLD_RUN_SCHEDULE_INFO_RX::IsKnown() { return info().runEndTime > 0 || info().rewardEndTime > 0; }

bool USER_WORLD_RUN_SCHEDULE_INFO_RX::IsDuration(int64_t start, int64_t end) {
  return TimeWindow{start, end}.isOpen(TimeWindow::withoutEnd);
}

std::pair<EState, int64_t> USER_WORLD_RUN_SCHEDULE_INFO_RX::GetStateAndRemainTime() const {
  const int64_t time = now();
  const WORLD_RUN_SCHEDULE& times = info();
  if (IsKnown()) {
    if (times.runStartTime <= time && time <= times.runEndTime)
      return {EState::Game, times.runEndTime - time};
    if (times.coolStartTime <= time && time <= times.coolEndTime)
      return {EState::Cool, times.coolEndTime - time};
    if (times.rewardStartTime <= time && time <= times.rewardEndTime)
      return {EState::Reward, times.rewardEndTime - time};
  }
  return {EState::End, INT64_MAX};
}

int64_t USER_WORLD_RUN_SCHEDULE_INFO_RX::GetRemainTime(EState state) const {
  if (!IsKnown() || state == EState::End) return -1;
  const int64_t ends[] = {info().runEndTime, info().coolEndTime, info().rewardEndTime};
  return ends[static_cast<int>(state)] - now();
}

bool USER_WORLD_RUN_SCHEDULE_INFO_RX::CanShowWorldRun() const {
  return !info().isStop && info().season > 0 && IsDuration(info().runStartTime, info().rewardEndTime);
}

bool USER_WORLD_RUN_SCHEDULE_INFO_RX::EnableRedDot() const {
  if (info().isStop || info().season <= 0) return false;
  if (IsDuration(info().runStartTime, info().runEndTime) && ownRun().powerCount > 0) return true;
  return IsDuration(info().rewardStartTime, info().rewardEndTime) && worldRun().isUnpaid();
}

// --- the ranking

namespace {
int64_t ownAccount() { return global().account_Seq; }
}  // namespace

void USER_WORLD_RUN_RANK_INFO_RX::Initialize(SeasonRankInfo rankInfo) {
  engine::log("Initialize USER_WORLD_RUN_RANK_INFO_RX");
  info = std::move(rankInfo);
  isKnown = true;
  const auto own = std::ranges::find(info.lstUserInfo, ownAccount(), &UserInfo::_userkey64);
  worldRun().Initialize_Rank(
      own == info.lstUserInfo.end() ? 0 : static_cast<int32_t>(own - info.lstUserInfo.begin()) + 1);
  told();
}

int32_t USER_WORLD_RUN_RANK_INFO_RX::MyRank() const {
  const int32_t rank = worldRun().userWorldRunRank;
  return tables().FindRankRewardRunInfo(rank) ? rank : 0;
}

int32_t USER_WORLD_RUN_RANK_INFO_RX::GetRank(int64_t accountSeq) const {
  if (accountSeq == ownAccount()) return MyRank();
  const UserInfo* user = GetUserInfo(accountSeq);
  return user ? static_cast<int32_t>(user - info.lstUserInfo.data()) + 1 : 0;
}

const UserInfo* USER_WORLD_RUN_RANK_INFO_RX::GetUserInfo(int64_t accountSeq) const {
  const auto found = std::ranges::find(info.lstUserInfo, accountSeq, &UserInfo::_userkey64);
  return found == info.lstUserInfo.end() ? nullptr : &*found;
}

int32_t USER_WORLD_RUN_RANK_INFO_RX::GetStage(int64_t accountSeq) const {
  const UserInfo* user = GetUserInfo(accountSeq);
  return user ? static_cast<int32_t>(user->score) : -1;
}

int32_t USER_WORLD_RUN_RANK_INFO_RX::GetCanRankRewardStage() const {
  const int32_t last = tables().GetRankRewardRunLast();
  if (last == -1 || info.lstUserInfo.empty() || std::ssize(info.lstUserInfo) < last) return 1;
  return static_cast<int32_t>(info.lstUserInfo.back().score + 1);
}

// --- as time goes by

bool WorldRunManager::hasEarnedReward() const {
  return userWorldRunRankInfo.MyRank() > 0 || userWorldRunInfo.GetClearStage() > 0;
}

void WorldRunManager::followTime() {
  following_.end();
  following_ += engine::everyFrame().listen([this](uint64_t) { userWorldRunInfo.RefreshPowerCount(); });
  following_ += GetRefreshRedDotObservable().listen([](bool) { marksChanged()(); });
  following_ += GetCanShowWorldRunObservable().listen([](bool) { marksChanged()(); });  // the lobby's button
}

engine::Stream<int64_t> WorldRunManager::GetRemainTimeObservable(EState state) {
  return engine::whenChanged([state] { return worldRun().userWorldRunScheduleInfo.GetRemainTime(state); });
}

engine::Stream<bool> WorldRunManager::GetRefreshRedDotObservable() {
  return engine::whenChanged([] { return worldRun().userWorldRunScheduleInfo.EnableRedDot(); });
}

engine::Stream<bool> WorldRunManager::GetCanShowWorldRunObservable() {
  return engine::whenChanged([] { return worldRun().userWorldRunScheduleInfo.CanShowWorldRun(); });
}

engine::Stream<EState> WorldRunManager::GetScheduleWorldRunObservable() {
  return engine::whenChanged([] { return worldRun().userWorldRunScheduleInfo.eCurrentState(); });
}

int64_t WorldRunManager::GetPowerChargeRemainTime() const {
  const int64_t from = userWorldRunInfo.powerChargeTime;
  if (from == USER_WORLD_RUN_INFO_RX::powerIsFull) return 0;
  return setting(GLOBAL_DATA::WORLD_RUN_POWER_CHARGE_SECOND) + from - now();
}

// --- requests

net::Sent NetworkProcess::Send_P_CG_WORLD_RUN_START() { return net::send(P_CG_WORLD_RUN_START()); }
net::Sent NetworkProcess::Send_P_CG_WORLD_RUN_GET_CARD() { return net::send(P_CG_WORLD_RUN_GET_CARD()); }
net::Sent NetworkProcess::Send_P_CG_WORLD_RUN_REWARD() { return net::send(P_CG_WORLD_RUN_REWARD()); }

net::Sent NetworkProcess::Send_P_CG_WORLD_RUN_USE_CARD(CARD_RUN_DATA cardRunData, int32_t targetBlockIndex) {
  return net::send(P_CG_WORLD_RUN_USE_CARD{.cardRunData = cardRunData, .targetBlockIndex = targetBlockIndex});
}
