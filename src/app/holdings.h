// The smaller records of the player's account that several features read, as the login tells them.
#pragma once

#include "core/game_state.h"
#include "data/records/account_progress.h"
#include "data/records/guild_records.h"
#include "data/records/mall_records.h"
#include "data/records/user_account.h"
#include "data/records/user_equip.h"

struct Holdings {
  USER_EQUIP_ITEM_SKILL_LIST_DECK SkillDeckInfo;
  USER_INVENTORY_COUNT InventoryCount;  // how many items of each kind there is room for
  USER_GAMBLER_INFO GamblerInfo;
  USER_BUY_TICKET_INFO userBuyTicketInfo;
  USER_CHARGE_INFO userChargeInfo;
  USER_POWDER_MALL_INFO userPowderMallInfo;
  USER_GUILD_INFO userGuildInfo;

  WALLET_INFO PrevWalletInfo;  // before its last update
  int64_t ChargedVey = 0;      // what the free charge would add
  int32_t levelUp = 0;         // a level that was reached and is still to be celebrated
  int32_t _vipGrade_LastDisplayed = 0;
};
inline Holdings& holdings() { return gameState<Holdings>(); }
