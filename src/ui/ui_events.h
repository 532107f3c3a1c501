// Notices between screens that do not know each other. They go through the common broker, at once and only
// to those who listen at that moment:
//
//   publish(EVENT_UPDATE_PET_TAB{Define::PET_TAB_TYPES::Shop});
//   listen(engine::Broker::common().received<EVENT_UPDATE_PET_TAB>(), &GUIPet::showTab);
//
// Those that only one feature tells and hears are in its folder.
#pragma once

#include "app/popup_type.h"
#include "data/records/mission_records.h"
#include "data/records/user_account.h"
#include "engine/broker.h"

void publish(const auto& event) { engine::Broker::common().publish(event); }

// --- lobby

struct EVENT_MEMBERSHIP_REFRESH {
  bool isRefresh = false;
};
struct EVENT_BASE_HUD_UPDATE {
  WALLET_INFO walletInfo;
  // Of the server's message that has told the wallet; 0: only what is shown beside it changed.
  int32_t messageId = 0;
};
struct EVENT_CLOSED_POPUP {
  ::PopupType::Type PopupType{};
};
struct EVENT_FAKE_UPDATE_GUILD_TOKEN_COUNT {
  int64_t FakeCount = 0;  // before the server confirms it
};
struct EVENT_TOURNAMENT_EQUIP_ITEM_DRAG {
  bool IsDragging = false;
};
struct EVENT_ACTIVE_HARDCORE_MODE {};

// --- missions

struct EVENT_UPDATE_USER_MISSION_INFO {
  USER_MISSION_INFO MissionInfo;
  bool IsForce = false;
};
struct EVENT_COMPLETED_GUIDE_MISSION {};

// --- pets

enum class PetShopMenuTypes { Egg, Food, Toy, Skillbook, Lang };

struct EVENT_UPDATE_PET_TAB {
  int32_t TabIndex = 0;  // Define::PET_TAB_TYPES
};
struct EVENT_UPDATE_PET_SHOP_TAB {
  PetShopMenuTypes TabIndex = PetShopMenuTypes::Egg;
};
