// Notices between screens that do not know each other. They go through the common broker, at once and only
// to those who listen at that moment:
//
//   publish(EVENT_PET_HATCHING{seq});
//   listen(engine::Broker::common().received<EVENT_PET_HATCHING>(), &GUIPetHouse::hatch);
#pragma once

#include "data/records/item_base.h"
#include "data/records/mission_records.h"
#include "data/records/pet_records.h"
#include "data/records/user_account.h"
#include "engine/broker.h"

void publish(const auto& event) { engine::Broker::common().publish(event); }

// --- lobby

struct EVENT_MEMBERSHIP_REFRESH {
  bool isRefresh = false;
};
struct EVENT_BASE_HUD_UPDATE {
  WALLET_INFO walletInfo;
  int32_t messageId =
      0;  // of the server's message that has told the wallet; 0: only what is shown beside it changed
};
struct EVENT_MATCHING_CARD_INFO {
  int32_t slotId = 0, openCount = 0;
  bool isFirstReward = false, isReward = false;
};
struct EVENT_REFRESH_UPDOWN {
  std::array<ITEM_BASE, 2> _reward{};
  bool isImmediate = false;
};
struct EVENT_USER_LEVELUP_BONUS_ITEM {
  int32_t Level = 0;
};
struct EVENT_CLOSED_POPUP {
  int32_t PopupType = 0;
};
struct EVENT_FAKE_UPDATE_GUILD_TOKEN_COUNT {
  int64_t FakeCount = 0;  // before the server confirms it
};
struct EVENT_TOURNAMENT_EQUIP_ITEM_DRAG {
  bool IsDragging = false;
};
struct EVENT_INVITE_HARDCORE_MODE {
  bool IsUseTicket = false;
};
struct EVENT_ACTIVE_HARDCORE_MODE {};

// --- missions

struct EVENT_MISSION_BETTING_POPUP_CLOSE {};
struct EVENT_UPDATE_USER_MISSION_INFO {
  USER_MISSION_INFO MissionInfo;
  bool IsForce = false;
};
struct EVENT_COMPLETED_GUIDE_MISSION {};

// --- mastery

struct EVENT_MASTERY_INFO {
  bool IsClear = false, IsMasteryComplete = false;
  int32_t MasteryType = 0;
};
struct EVENT_MASTERY_UPDATE_CONTENT {};
struct EVENT_MASTERY_GUI_REFRESH {};
struct EVENT_UPDATE_MASTERY_MILEAGE_POPUP {
  enum class RewardState { Active, Disable, DeActive, Completed };
  std::vector<RewardState> RewardStateList;
  int32_t RewardIndex = 0;
};

// --- pets

enum class PetItemState { None, Selected, Apply };
enum class PetShopMenuTypes { Egg, Food, Toy, Skillbook, Lang };

struct EVENT_UPDATE_PET_TAB {
  int32_t TabIndex = 0;  // Define::PET_TAB_TYPES
};
struct EVENT_UPDATE_PET {
  USER_PET_INFO PetInfo;
};
struct EVENT_UPDATE_PET_ALL {};
struct EVENT_PET_HATCHING {
  int64_t Seq = 0;
};
struct EVENT_UPDATE_PET_INVENTORY {
  int32_t TabIndex = 0;  // Define::PET_TAB_TYPES
  std::vector<USER_PET_INFO> PetList;
};
struct EVENT_TRAINING_PET_SKILL {
  PetItemState State = PetItemState::None;
};
struct EVENT_TRAINING_PET_STATUS {
  USER_PET_INFO PetInfo;
};
struct EVENT_TRAINING_PET_STATUS_RESULT {
  USER_PET_INFO BeforePetInfo, AfterPetInfo;
};
struct EVENT_PET_EDUCATION {
  USER_PET_INFO PetInfo;
};
struct EVENT_SEND_CG_PET_EDUCATION {
  int64_t PetSeq = 0, ItemSeq = 0;
  bool IsCash = false;
};
struct EVENT_SKILL_TRAINING_CANCEL {};
struct EVENT_UPDATE_PET_SHOP_TAB {
  PetShopMenuTypes TabIndex = PetShopMenuTypes::Egg;
};
struct EVENT_UPDATE_PET_SHOP_DATA {};
struct EVENT_UPDATE_PET_LEVEL_UP {
  USER_PET_INFO PetInfo;
};
struct EVENT_UPDATE_PET_HEART_UP {
  USER_PET_INFO PetInfo;
};
struct EVENT_EQUIP_PET_LANG {
  int32_t equipSlotIdx = -1;
};
