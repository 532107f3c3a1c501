// The player at this device, as the servers know them.
#pragma once

#include "data/records/account_progress.h"
#include "data/records/lobby_events.h"
#include "data/records/match_history.h"
#include "data/records/membership_records.h"
#include "data/records/mode_records.h"
#include "data/records/research_records.h"
#include "data/records/user_account.h"
#include "data/records/user_advertising.h"
#include "data/records/user_equip.h"

struct VIP_INFO;

struct OwnerState {
  int64_t account_Seq = 0;
  std::string ip;  // of the game server
  int32_t port = 0;
  int32_t gameDBNo = 0;
  int32_t connectedGameServerID = 0;

  USER_INFO OwnerInfo;
  WALLET_INFO WalletInfo;
  USER_EQUIP_INFO EquipInfo;
  USER_NOTE_INFO OwnAbilityNoteInfo;
  USER_TRIAL_INFO UserTrialInfo;
  USER_GAME_RECORD gameRecordInfo;
  USER_PRIVILEGE_INFO privilegeInfo;
  USER_STAMP_INFO userStampInfo;
  USER_MEMBERSHIP_INFO UserMembershipInfo;
  const VIP_INFO* curUserVipInfo = nullptr;  // a row of the tables; none before it is known
  Ads _ads;

  // --- when the events run, and how far the player has come
  MATCHING_CARD_SCHEDULE MatchingCardSchedule;
  LUCKY_DRAW_SCHEDULE LuckyDrawSchedule;
  BANNER_GUIDE_SCHEDULE SteppingStoneSchedule;
  Define::TRIAL_SCHEDULE TrialScheduleInfo;
  USER_STEPPING_STONE_INFO UserSteppingStoneInfo;

  bool IsOwner(int64_t playerId) const { return playerId == OwnerInfo.accountSeq; }
};
