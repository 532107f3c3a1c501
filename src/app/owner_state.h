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

struct OwnRecords {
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
  Define::TRIAL_SCHEDULE TrialScheduleInfo;
};

// All may read the records; who hears the servers writes them down.
class OwnerState {
 public:
  const int64_t& account_Seq = records_.account_Seq;
  const std::string& ip = records_.ip;
  const int32_t& port = records_.port;
  const int32_t& gameDBNo = records_.gameDBNo;
  const int32_t& connectedGameServerID = records_.connectedGameServerID;
  const USER_INFO& OwnerInfo = records_.OwnerInfo;
  const WALLET_INFO& WalletInfo = records_.WalletInfo;
  const USER_EQUIP_INFO& EquipInfo = records_.EquipInfo;
  const USER_NOTE_INFO& OwnAbilityNoteInfo = records_.OwnAbilityNoteInfo;
  const USER_TRIAL_INFO& UserTrialInfo = records_.UserTrialInfo;
  const USER_GAME_RECORD& gameRecordInfo = records_.gameRecordInfo;
  const USER_PRIVILEGE_INFO& privilegeInfo = records_.privilegeInfo;
  const USER_STAMP_INFO& userStampInfo = records_.userStampInfo;
  const USER_MEMBERSHIP_INFO& UserMembershipInfo = records_.UserMembershipInfo;
  const VIP_INFO* const& curUserVipInfo = records_.curUserVipInfo;
  const Ads& _ads = records_._ads;
  const Define::TRIAL_SCHEDULE& TrialScheduleInfo = records_.TrialScheduleInfo;

  OwnRecords& ownRecords() { return records_; }
  bool IsOwner(int64_t playerId) const { return playerId == OwnerInfo.accountSeq; }

  OwnerState() = default;
  OwnerState(const OwnerState&) = delete;  // the references above would show the original's
  OwnerState& operator=(const OwnerState&) = delete;

 private:
  OwnRecords records_;
};
