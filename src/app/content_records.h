// What the client keeps of the modes and passes that several features look at.
#pragma once

#include "core/game_state.h"
#include "data/records/account_progress.h"
#include "data/records/mail_records.h"
#include "data/records/membership_records.h"
#include "data/records/mission_records.h"
#include "data/records/mode_presets.h"
#include "data/records/mode_records.h"
#include "data/records/rows_story.h"
#include "engine/event.h"

// --- the story

struct GG_STORYMODE_INFO {
  void SetCompleteStoryModePhase();                             // takes the phases from _lstUserStoryMode
  int32_t GetCompletedStoryModePhase(int32_t mainPhase) const;  // its highest sub phase; 0 for none
  void Clear();                                                 // the selection stays

  int32_t selectedMainPhase = 1, selectedSubPhase = 1;
  int32_t _maxStoryCount = 0;
  std::vector<USER_STORYMODE_INFO> _lstUserStoryMode;
  std::map<int32_t, int32_t> dicCompletedStoryModePhase;
  STORYMODE_KEY unlockDirectionStorymodeKey{-1, 0};
};
inline GG_STORYMODE_INFO& storymodeInfo() { return gameState<GG_STORYMODE_INFO>(); }

// --- combining skill cards

// Promotions during which mixing skill cards succeeds more often.
struct SkillMixFeverData {
  const SKILL_CARD_MIX_FEVER_CONFIG_ITEM* GetFeverConfigItem(int64_t promoSeq) const;
  int32_t GetFeverProbVal(int64_t promoSeq) const;                   // 0 for an unknown promotion
  int64_t GetEndDateTime(int64_t promoSeq) const;                    // -1 for an unknown promotion
  std::span<const int32_t> GetSkillID_List(int64_t promoSeq) const;  // empty for an unknown promotion
  int64_t OpenedPromoSeq() const;                                    // -1 while none runs

  std::map<int64_t, SKILL_CARD_MIX_FEVER_CONFIG_ITEM> dicSkillMixFeverConfig;
};
inline SkillMixFeverData& skillMixFever() { return gameState<SkillMixFeverData>(); }

// The mileage of each kind of mix, and what it was before: its gauge runs from one to the other.
class SkillMixMileage {
 public:
  const USER_SKILLCARD_MIX_INFO* UserSkillMixInfo(int32_t id) const;
  const USER_SKILLCARD_MIX_INFO* PreUserSkillMixInfo(int32_t id) const;
  void SetUserSkillMixInfo(const USER_SKILLCARD_MIX_INFO& info);

 private:
  std::map<int32_t, USER_SKILLCARD_MIX_INFO> userSKillMixInfo_, preUserSKillMixInfo_;
};
inline SkillMixMileage& skillMixMileage() { return gameState<SkillMixMileage>(); }

// --- mini-games

struct MiniGameInfo {
  void Clear() {
    selectedSeq.clear();
    miniGamePenaltyData.reset();
  }

  std::vector<int64_t> selectedSeq;
  std::optional<MINIGAME_PENALTY> miniGamePenaltyData;
};

struct USER_MINIGAME_RANKING_EXISTS_REWARD {
  bool HaveReward() const;
  bool IsReceived() const { return reward_received; }

  int64_t rank = 0, score = 0;
  bool reward_received = false;
};

struct USER_MINIGAME_RANKING {
  int64_t my_rank = 0;
  std::array<int64_t, 3> rankers_account_seq{}, rankers_account_score{};
};

struct USER_MINIGAME_RANKING_GET_REWARD {
  bool HaveReward() const { return my_rank > 0; }

  int64_t my_rank = 0;
  std::array<USER_MAIL_INFO, 3> mail;
};

struct MiniGames {
  void SetMinigameScore(int32_t type, int32_t score) { _miniGameScore.at(type) = score; }
  int32_t MinigameScore(int32_t type) const { return _miniGameScore.at(type); }

  MiniGameInfo miniGameInfo;
  USER_MINIGAME_INFO userMiniGameInfo;
  std::array<int32_t, 2> _miniGameScore{};
  bool areScoresKnown = false;  // a shortcut leads past the lobby's button, which asks for them
  USER_MINIGAME_RANKING_EXISTS_REWARD userMiniGameRankingExistsReward;
  USER_MINIGAME_RANKING userMiniGameRanking;
  USER_MINIGAME_RANKING_GET_REWARD userMiniGameRankingGetReward;
  engine::Event<> OnChange_UserMiniGameRankingExistsReward, OnChange_UserMiniGameRanking;
};
inline MiniGames& miniGames() { return gameState<MiniGames>(); }

// --- the duelist pass

struct USER_DUELIST_SCHEDULE_INFO {
  int64_t endTime = 0;
};

struct DuelistPass {
  void SetUserDuelistInfo(const USER_DUELIST_INFO& info);

  USER_DUELIST_INFO UserDuelistInfo;
  USER_DUELIST_SCHEDULE_INFO UserDuelistScheduleInfo;
  engine::Event<> OnUpdateUserDuelistInfo;
};
inline DuelistPass& duelistPass() { return gameState<DuelistPass>(); }

// --- the hardcore mode

struct Hardcore {
  bool IsWaitHardcoreInfo = false, IsWaitHardcoreReward = false;
  USER_HARDCORE_INFO UserHardcoreInfo;
  USER_HARDCORE_EQUIP_INFO UserHardcoreEquipInfo;
};
inline Hardcore& hardcore() { return gameState<Hardcore>(); }
