// The player's world run: how it stands, when the season runs, and who is where in its ranking. The servers
// decide all of it; only the power grows here as well, so that the player sees it come.
#pragma once

#include "core/game_state.h"
#include "data/records/rows_world_run.h"
#include "data/records/web_ranking.h"
#include "engine/reactive.h"
#include "net/game/wire.h"
#include "net/messages/world_run.h"

struct USER_WORLD_RUN_INFO_RX {
  static constexpr int32_t blockCount = USER_WORLD_RUN_INFO::MAX_BLOCK_COUNT;
  static constexpr int64_t powerIsFull = INT64_MAX;

  engine::Property<int32_t> stageGorupID, mapID, missionID, turn;
  engine::Property<int32_t> currentcharacterBlockIndex;  // during a move already where it leads to
  engine::Property<int64_t> powerChargeTime;             // from when the next power is counted; powerIsFull
  engine::Property<int32_t> powerCount;                  // each card that is drawn costs one
  engine::Property<int32_t> stage;                       // the one that is played
  engine::Property<int32_t> missionPoint, missionPassStart;
  engine::Property<bool> rewarded;  // the season's reward was taken
  std::vector<CARD_RUN_DATA> cardRunDatas;
  std::vector<int32_t> missionOrderNumbers;
  std::vector<int32_t> blockIndexes;                 // where something was collected
  std::array<int32_t, blockCount> halfHalfBlocks{};  // what blocks have turned into; 0: they have not
  engine::Property<int32_t> missionEradicateDevilBlockIndex, missionMoveCharacterCount,
      missionEradicateDevilCount;
  engine::Event<> OnRefresh;                    // another record has taken its place
  engine::Event<int32_t> OnRefresh_PowerCount;  // the power has grown by time

  void Initialize(const USER_WORLD_RUN_INFO& record);
  int32_t GetClearStage() const { return stage - 1; }
  void AddMissionOrderNumber(std::span<const int32_t> numbers);  // 0 is none
  bool IsCollected(int32_t blockIndex) const;

  bool IsMaxCardCount() const {
    return std::ssize(cardRunDatas) >= USER_WORLD_RUN_INFO::MAX_WORLDRUN_CARD_COUNT;
  }
  bool IsEnoughPower() const { return GetCurrentBlockInfo() && powerCount > 0; }
  void RefreshPowerCount();  // adds the power that has come back since the last time

  // --- rows of the tables; null when there is none
  const MAP_RUN_INFO* GetMapInfo() const;
  const MISSION_RUN_INFO* GetMissionInfo() const;
  // What lies there now, in the run or if it were on another map.
  const BLOCK_RUN_INFO* GetBlockInfo(int32_t blockIndex) const {
    return GetBlockInfo(GetMapInfo(), blockIndex);
  }
  const BLOCK_RUN_INFO* GetBlockInfo(const MAP_RUN_INFO* map, int32_t blockIndex) const;
  const BLOCK_RUN_INFO* GetCurrentBlockInfo() const { return GetBlockInfo(currentcharacterBlockIndex); }

  // --- how many of a kind were collected
  int32_t GetKeyCount() const { return CountCollected(BLOCK_RUN_INFO::Type::Key); }
  int32_t GetNumberCount() const { return CountCollected(BLOCK_RUN_INFO::Type::Number); }
  int32_t GetDevilCount() const { return CountCollected(BLOCK_RUN_INFO::Type::EradicateDevil); }
  int32_t CountCollected(BLOCK_RUN_INFO::Type type) const;
};

// The season's time table (`schedules().worldRunSchedule`).
struct USER_WORLD_RUN_SCHEDULE_INFO_RX {
  enum class EState { Game, Cool, Reward, End };

  static const WORLD_RUN_SCHEDULE& info();
  static bool IsKnown();
  EState eCurrentState() const { return GetStateAndRemainTime().first; }
  std::pair<EState, int64_t> GetStateAndRemainTime() const;
  // To its end; below 0 after that, for `End` and without a season.
  int64_t GetRemainTime(EState state) const;
  bool CanShowWorldRun() const;
  bool EnableRedDot() const;
  static bool IsDuration(int64_t start, int64_t end);
};

struct USER_WORLD_RUN_RANK_INFO_RX {
  SeasonRankInfo info;
  bool isKnown = false;  // for the present season
  engine::Event<> told;

  void Initialize(SeasonRankInfo rankInfo);
  int32_t MyRank() const;  // 0: none that is rewarded
  // 0: not in the list, or for the player a rank that is not rewarded.
  int32_t GetRank(int64_t accountSeq) const;
  bool CanRankReward(int64_t accountSeq) const { return GetRank(accountSeq) > 0; }
  const UserInfo* GetUserInfo(int64_t accountSeq) const;
  int32_t GetStage(int64_t accountSeq) const;  // -1: not in the list
  int32_t GetCanRankRewardStage() const;       // to be cleared for a rank that is rewarded
};

class WorldRunManager {
 public:
  using EState = USER_WORLD_RUN_SCHEDULE_INFO_RX::EState;

  USER_WORLD_RUN_INFO_RX userWorldRunInfo;
  USER_WORLD_RUN_SCHEDULE_INFO_RX userWorldRunScheduleInfo;
  USER_WORLD_RUN_RANK_INFO_RX userWorldRunRankInfo;
  engine::Property<int32_t> userWorldRunRank;  // the player's own, also where nothing is paid; 0: none
  int32_t preRank = 0;                         // the rank before the stage that was cleared last

  void Initialize_Rank(int32_t rank) { userWorldRunRank = rank; }
  bool hasEarnedReward() const;  // for a rank that is paid, or for a cleared stage
  bool isUnpaid() const { return hasEarnedReward() && !userWorldRunInfo.rewarded; }
  void followTime();  // from the login on

  // Looked at in each frame, told when they change.
  static engine::Stream<int64_t> GetRemainTimeObservable(EState state);
  static engine::Stream<bool> GetRefreshRedDotObservable();
  static engine::Stream<bool> GetCanShowWorldRunObservable();
  static engine::Stream<EState> GetScheduleWorldRunObservable();
  int64_t GetPowerChargeRemainTime() const;  // seconds until the next power; 0: it is full

 private:
  engine::Subscriptions following_;
};
inline WorldRunManager& worldRun() { return gameState<WorldRunManager>(); }
inline USER_WORLD_RUN_INFO_RX& ownRun() { return worldRun().userWorldRunInfo; }

namespace NetworkProcess {

net::Sent Send_P_CG_WORLD_RUN_START();
net::Sent Send_P_CG_WORLD_RUN_GET_CARD();
net::Sent Send_P_CG_WORLD_RUN_USE_CARD(CARD_RUN_DATA cardRunData, int32_t targetBlockIndex);
net::Sent Send_P_CG_WORLD_RUN_REWARD();

}  // namespace NetworkProcess

namespace run {

bool isOnRing(int32_t blockIndex);  // false, and logged, for an index that it lacks

// Forwards or backwards by a number of blocks, at once.
bool isMovable(const CARD_RUN_INFO& card);
const CARD_RUN_INFO* cardInfo(int32_t id);
const BLOCK_RUN_INFO* blockInfo(int32_t id);
const MISSION_RUN_INFO* missionInfo(int32_t id);

int64_t mostPower();  // up to which power comes by itself

}  // namespace run
