// The lists of what the player owns, what is equipped and what is locked.
#pragma once

#include "data/records/account_progress.h"
#include "data/records/user_account.h"
#include "data/records/user_items.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_UPDATE_TITLE_INFO : net::Question<Packet_CG::CG_UPDATE_TITLE_INFO> {
  int64_t accountSeq = 0;
  std::vector<int32_t> titleIDList;
  void fields(auto&& f) {
    FIELDS(accountSeq);
    f.list(titleIDList);
  }
};

struct P_CG_UPDATE_WALLET_INFO : net::Question<Packet_CG::CG_UPDATE_WALLET_INFO> {};

struct P_CG_EQUIP_USER_CHARACTER : net::Claim<Packet_CG::CG_EQUIP_USER_CHARACTER> {
  int64_t userItemSeq = 0;
  void fields(auto&& f) { FIELDS(userItemSeq); }
};

struct P_CG_EQUIP_USER_DICE : net::Claim<Packet_CG::CG_EQUIP_USER_DICE> {
  int64_t userItemSeq = 0;
  int32_t equipSlot = 0;
  void fields(auto&& f) { FIELDS(userItemSeq, equipSlot); }
};

struct P_CG_EQUIP_USER_SKILLCARD : net::Claim<Packet_CG::CG_EQUIP_USER_SKILLCARD> {
  int32_t index = 0;
  void fields(auto&& f) { FIELDS(index); }
};

struct P_CG_EQUIP_USER_SKILLCARD_DECK : net::Claim<Packet_CG::CG_EQUIP_USER_SKILLCARD_DECK> {
  int32_t index = 0;
  std::array<int64_t, 9> userItemSeq{};
  void fields(auto&& f) { FIELDS(index, userItemSeq); }
};

struct P_CG_EQUIP_USER_GOODS : net::Claim<Packet_CG::CG_EQUIP_USER_GOODS> {
  std::array<int64_t, 8> userItemSeq{};
  void fields(auto&& f) { FIELDS(userItemSeq); }
};

struct P_CG_EQUIP_CHARACTER_TITLE : net::Claim<Packet_CG::CG_EQUIP_CHARACTER_TITLE> {
  int32_t titleID = 0;
  void fields(auto&& f) { FIELDS(titleID); }
};

struct P_CG_EQUIP_CHARACTER_HIDDEN_CARD : net::Request<Packet_CG::CG_EQUIP_CHARACTER_HIDDEN_CARD> {
  int64_t userCharacterSeq = 0;
  int32_t hiddenCardID = 0;
  bool useMembership = false;
  void fields(auto&& f) { FIELDS(userCharacterSeq, hiddenCardID, useMembership); }
};

struct P_CG_UNLOCK_CHARACTER_HIDDEN_CARD : net::Report<Packet_CG::CG_UNLOCK_CHARACTER_HIDDEN_CARD> {
  int64_t userCharacterSeq = 0;
  int32_t hiddenCardID = 0;
  void fields(auto&& f) { FIELDS(userCharacterSeq, hiddenCardID); }
};

struct P_CG_UNLOCK_CHARACTER_TITLE : net::Report<Packet_CG::CG_UNLOCK_CHARACTER_TITLE> {
  int32_t titleID = 0;
  void fields(auto&& f) { FIELDS(titleID); }
};

struct P_CG_BUY_GOODS_INVENTORY : net::Request<Packet_CG::CG_BUY_GOODS_INVENTORY> {
  int32_t max_inventory = 0;
  void fields(auto&& f) { FIELDS(max_inventory); }
};

struct P_CG_BUY_CHARACTER_INVENTORY : net::Request<Packet_CG::CG_BUY_CHARACTER_INVENTORY> {
  int32_t max_inventory = 0;
  void fields(auto&& f) { FIELDS(max_inventory); }
};

struct P_CG_BUY_SKILLCARD_INVENTORY : net::Request<Packet_CG::CG_BUY_SKILLCARD_INVENTORY> {
  int32_t max_inventory = 0;
  void fields(auto&& f) { FIELDS(max_inventory); }
};

struct P_CG_USER_ITEM_CHARACTER_LIST : net::Question<Packet_CG::CG_USER_ITEM_CHARACTER_LIST> {
  int64_t lastSeq = 0;
  void fields(auto&& f) { FIELDS(lastSeq); }
};

struct P_CG_USER_ITEM_HIDDEN_CARD_LIST : net::Question<Packet_CG::CG_USER_ITEM_HIDDEN_CARD_LIST> {
  int64_t lastSeq = 0;
  void fields(auto&& f) { FIELDS(lastSeq); }
};

struct P_CG_USER_ITEM_DICE_LIST : net::Question<Packet_CG::CG_USER_ITEM_DICE_LIST> {
  int64_t lastSeq = 0;
  void fields(auto&& f) { FIELDS(lastSeq); }
};

struct P_CG_USER_ITEM_SKILLCARD_LIST : net::Question<Packet_CG::CG_USER_ITEM_SKILLCARD_LIST> {
  int64_t lastSeq = 0;
  void fields(auto&& f) { FIELDS(lastSeq); }
};

struct P_CG_USER_ITEM_OTHER_LIST : net::Question<Packet_CG::CG_USER_ITEM_OTHER_LIST> {
  int64_t lastSeq = 0;
  void fields(auto&& f) { FIELDS(lastSeq); }
};

struct P_CG_USER_ITEM_GOODS_LIST : net::Question<Packet_CG::CG_USER_ITEM_GOODS_LIST> {
  int64_t lastSeq = 0;
  void fields(auto&& f) { FIELDS(lastSeq); }
};

struct P_CG_USER_ITEM_LANDMARK_LIST : net::Question<Packet_CG::CG_USER_ITEM_LANDMARK_LIST> {
  int64_t lastSeq = 0;
  void fields(auto&& f) { FIELDS(lastSeq); }
};

struct P_CG_USER_TITLE_LIST : net::Question<Packet_CG::CG_USER_TITLE_LIST> {
  int64_t lastSeq = 0;
  void fields(auto&& f) { FIELDS(lastSeq); }
};

struct P_CG_LOCK_USER_ITEM_SKILL : net::Request<Packet_CG::CG_LOCK_USER_ITEM_SKILL> {
  int64_t userItemSeq = 0;
  bool isLock = false;
  void fields(auto&& f) { FIELDS(userItemSeq, isLock); }
};

struct P_CG_LOCK_USER_ITEM_CHARACTER : net::Request<Packet_CG::CG_LOCK_USER_ITEM_CHARACTER> {
  int64_t userItemSeq = 0;
  bool isLock = false;
  void fields(auto&& f) { FIELDS(userItemSeq, isLock); }
};

struct P_CG_LOCK_USER_ITEM_GOODS : net::Request<Packet_CG::CG_LOCK_USER_ITEM_GOODS> {
  int64_t userItemSeq = 0;
  bool isLock = false;
  void fields(auto&& f) { FIELDS(userItemSeq, isLock); }
};

struct P_GC_UPDATE_INSTANCE_ITEM : net::Message<Packet_GC::GC_UPDATE_INSTANCE_ITEM> {
  std::array<USER_ITEM_OTHER, 4> otherItemInfo;
  void fields(auto&& f) { FIELDS(otherItemInfo); }
};

struct P_GC_UPDATE_OTHER_ITEM : net::Message<Packet_GC::GC_UPDATE_OTHER_ITEM> {
  USER_ITEM_OTHER otherItemInfo;
  void fields(auto&& f) { FIELDS(otherItemInfo); }
};

struct P_GC_UPDATE_WALLET_INFO : net::Message<Packet_GC::GC_UPDATE_WALLET_INFO> {
  WALLET_INFO walletInfo;
  void fields(auto&& f) { FIELDS(walletInfo); }
};

struct P_GC_LOCK_USER_ITEM_SKILL : net::Message<Packet_GC::GC_LOCK_USER_ITEM_SKILL> {
  int64_t userItemSeq = 0;
  bool isLock = false;
  void fields(auto&& f) { FIELDS(userItemSeq, isLock); }
};

struct P_GC_LOCK_USER_ITEM_CHARACTER : net::Message<Packet_GC::GC_LOCK_USER_ITEM_CHARACTER> {
  int64_t userItemSeq = 0;
  bool isLock = false;
  void fields(auto&& f) { FIELDS(userItemSeq, isLock); }
};

struct P_GC_LOCK_USER_ITEM_GOODS : net::Message<Packet_GC::GC_LOCK_USER_ITEM_GOODS> {
  int64_t userItemSeq = 0;
  bool isLock = false;
  void fields(auto&& f) { FIELDS(userItemSeq, isLock); }
};

struct P_GC_EQUIP_USER_ITEM_CHARACTER : net::Message<Packet_GC::GC_EQUIP_USER_ITEM_CHARACTER> {
  USER_ITEM_CHARACTER userItemInfo;
  void fields(auto&& f) { FIELDS(userItemInfo); }
};

struct P_GC_EQUIP_USER_ITEM_DICE : net::Message<Packet_GC::GC_EQUIP_USER_ITEM_DICE> {
  USER_ITEM_DICE userItemInfo;
  USER_ITEM_DICE userItemSecondDiceInfo;
  void fields(auto&& f) { FIELDS(userItemInfo, userItemSecondDiceInfo); }
};

struct P_GC_EQUIP_USER_ITEM_SKILLCARD : net::Message<Packet_GC::GC_EQUIP_USER_ITEM_SKILLCARD> {
  int32_t index = 0;
  void fields(auto&& f) { FIELDS(index); }
};

struct P_GC_EQUIP_USER_ITEM_SKILLCARD_DECK : net::Message<Packet_GC::GC_EQUIP_USER_ITEM_SKILLCARD_DECK> {
  int32_t index = 0;
  std::array<int64_t, 9> userItemSeq{};
  void fields(auto&& f) { FIELDS(index, userItemSeq); }
};

struct P_GC_EQUIP_USER_ITEM_GOODS : net::Message<Packet_GC::GC_EQUIP_USER_ITEM_GOODS> {
  std::array<int64_t, 8> userItemSeq{};
  void fields(auto&& f) { FIELDS(userItemSeq); }
};

struct P_GC_EQUIP_USER_ITEM_GOODS_PRESET : PACKET_BASE {
  int32_t index = 0;
  void fields(auto&& f) { FIELDS(index); }
};

struct P_GC_EQUIP_USER_ITEM_GOODS_DECK : PACKET_BASE {
  int32_t index = 0;
  std::array<int64_t, 8> userItemSeq{};
  void fields(auto&& f) { FIELDS(index, userItemSeq); }
};

struct P_GC_EQUIP_CHARACTER_TITLE : net::Message<Packet_GC::GC_EQUIP_CHARACTER_TITLE> {
  int32_t titleID = 0;
  void fields(auto&& f) { FIELDS(titleID); }
};

struct P_GC_EQUIP_CHARACTER_HIDDEN_CARD : net::Message<Packet_GC::GC_EQUIP_CHARACTER_HIDDEN_CARD> {
  int64_t userCharacterSeq = 0;
  int32_t hiddenCardID = 0;
  WALLET_INFO walletInfo;
  void fields(auto&& f) { FIELDS(userCharacterSeq, hiddenCardID, walletInfo); }
};

struct P_GC_UNLOCK_CHARACTER_HIDDEN_CARD : net::Message<Packet_GC::GC_UNLOCK_CHARACTER_HIDDEN_CARD> {
  USER_HIDDEN_CARD userhiddenCard;
  void fields(auto&& f) { FIELDS(userhiddenCard); }
};

struct P_GC_UNLOCK_CHARACTER_TITLE : net::Message<Packet_GC::GC_UNLOCK_CHARACTER_TITLE> {
  USER_TITLE userTitle;
  void fields(auto&& f) { FIELDS(userTitle); }
};

struct P_GC_BUY_GOODS_INVENTORY : net::Message<Packet_GC::GC_BUY_GOODS_INVENTORY> {
  int32_t max_inventory = 0;
  USER_INVENTORY_COUNT inventoryCount;
  WALLET_INFO walletInfo;
  void fields(auto&& f) { FIELDS(max_inventory, inventoryCount, walletInfo); }
};

struct P_GC_BUY_CHARACTER_INVENTORY : net::Message<Packet_GC::GC_BUY_CHARACTER_INVENTORY> {
  int32_t max_inventory = 0;
  USER_INVENTORY_COUNT inventoryCount;
  WALLET_INFO walletInfo;
  void fields(auto&& f) { FIELDS(max_inventory, inventoryCount, walletInfo); }
};

struct P_GC_BUY_SKILLCARD_INVENTORY : net::Message<Packet_GC::GC_BUY_SKILLCARD_INVENTORY> {
  int32_t max_inventory = 0;
  USER_INVENTORY_COUNT inventoryCount;
  WALLET_INFO walletInfo;
  void fields(auto&& f) { FIELDS(max_inventory, inventoryCount, walletInfo); }
};

struct P_GC_USE_ITEM_CHARACTER_TICKET : PACKET_BASE {
  int32_t createResult = 0;
  int64_t reward_dust = 0;
  USER_ITEM_OTHER otherItemInfo;
  USER_ITEM_CHARACTER userItemInfo;
  void fields(auto&& f) { FIELDS(createResult, reward_dust, otherItemInfo, userItemInfo); }
};

struct P_GC_USE_ITEM_DICEDUST_TICKET : PACKET_BASE {
  USER_ITEM_OTHER userItemOther_DiceDustTicket;
  USER_ITEM_OTHER userItemOther_DiceDust;
  void fields(auto&& f) { FIELDS(userItemOther_DiceDustTicket, userItemOther_DiceDust); }
};

struct P_GC_USE_ITEM_SKILLCARD_TICKET : PACKET_BASE {
  USER_ITEM_OTHER otherItemInfo;
  USER_ITEM_SKILL skillItemInfo;
  USER_BUY_TICKET_INFO ticketInfo;
  void fields(auto&& f) { FIELDS(otherItemInfo, skillItemInfo, ticketInfo); }
};

struct P_GC_USER_ITEM_CHARACTER_LIST : net::Message<Packet_GC::GC_USER_ITEM_CHARACTER_LIST> {
  int32_t maxCount = 0;
  std::array<USER_ITEM_CHARACTER, 20> itemlList;
  void fields(auto&& f) { FIELDS(maxCount, itemlList); }
};

struct P_GC_USER_ITEM_HIDDEN_CARD_LIST : net::Message<Packet_GC::GC_USER_ITEM_HIDDEN_CARD_LIST> {
  int32_t maxCount = 0;
  std::array<USER_HIDDEN_CARD, 20> itemlList;
  void fields(auto&& f) { FIELDS(maxCount, itemlList); }
};

struct P_GC_USER_ITEM_DICE_LIST : net::Message<Packet_GC::GC_USER_ITEM_DICE_LIST> {
  int32_t maxCount = 0;
  std::array<USER_ITEM_DICE, 20> itemlList;
  void fields(auto&& f) { FIELDS(maxCount, itemlList); }
};

struct P_GC_USER_ITEM_SKILLCARD_LIST : net::Message<Packet_GC::GC_USER_ITEM_SKILLCARD_LIST> {
  int32_t maxCount = 0;
  std::array<USER_ITEM_SKILL, 20> itemlList;
  void fields(auto&& f) { FIELDS(maxCount, itemlList); }
};

struct P_GC_USER_ITEM_OTHER_LIST : net::Message<Packet_GC::GC_USER_ITEM_OTHER_LIST> {
  int32_t maxCount = 0;
  std::array<USER_ITEM_OTHER, 20> itemlList;
  void fields(auto&& f) { FIELDS(maxCount, itemlList); }
};

struct P_GC_USER_ITEM_GOODS_LIST : net::Message<Packet_GC::GC_USER_ITEM_GOODS_LIST> {
  int32_t maxCount = 0;
  std::array<USER_ITEM_GOODS, 20> itemlList;
  void fields(auto&& f) { FIELDS(maxCount, itemlList); }
};

struct P_GC_USER_ITEM_LANDMARK_LIST : net::Message<Packet_GC::GC_USER_ITEM_LANDMARK_LIST> {
  int32_t maxCount = 0;
  std::array<USER_ITEM_LANDMARK, 20> itemlList;
  void fields(auto&& f) { FIELDS(maxCount, itemlList); }
};

struct P_GC_USER_TITLE_LIST : net::Message<Packet_GC::GC_USER_TITLE_LIST> {
  int32_t maxCount = 0;
  std::array<USER_TITLE, 20> itemList;
  void fields(auto&& f) { FIELDS(maxCount, itemList); }
};

struct P_GC_UPDATE_LANDMARK_ITEM : net::Message<Packet_GC::GC_UPDATE_LANDMARK_ITEM> {
  USER_ITEM_LANDMARK landMarkItemInfo;
  void fields(auto&& f) { FIELDS(landMarkItemInfo); }
};

struct P_GC_UPDATE_TITLE_INFO : net::Message<Packet_GC::GC_UPDATE_TITLE_INFO> {
  int32_t title_count = 0;
  std::vector<USER_TITLE> title_list;
  void fields(auto&& f) {
    FIELDS(title_count);
    f.sized(title_list, title_count);
  }
};
