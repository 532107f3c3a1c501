// The lists of what the player owns, what is equipped and what is locked.
#pragma once

#include "data/records/account_progress.h"
#include "data/records/user_account.h"
#include "data/records/user_items.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_UPDATE_TITLE_INFO : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_UPDATE_TITLE_INFO;
  P_CG_UPDATE_TITLE_INFO() { type = ID; }
  int64_t accountSeq = 0;
  std::vector<int32_t> titleIDList;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(accountSeq);
    f.list(titleIDList);
  }
};

struct P_CG_UPDATE_WALLET_INFO : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_UPDATE_WALLET_INFO;
  P_CG_UPDATE_WALLET_INFO() { type = ID; }
};

struct P_CG_EQUIP_USER_CHARACTER : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_EQUIP_USER_CHARACTER;
  P_CG_EQUIP_USER_CHARACTER() { type = ID; }
  int64_t userItemSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeq);
  }
};

struct P_CG_EQUIP_USER_DICE : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_EQUIP_USER_DICE;
  P_CG_EQUIP_USER_DICE() { type = ID; }
  int64_t userItemSeq = 0;
  int32_t equipSlot = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeq, equipSlot);
  }
};

struct P_CG_EQUIP_USER_SKILLCARD : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_EQUIP_USER_SKILLCARD;
  P_CG_EQUIP_USER_SKILLCARD() { type = ID; }
  int32_t index = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(index);
  }
};

struct P_CG_EQUIP_USER_SKILLCARD_DECK : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_EQUIP_USER_SKILLCARD_DECK;
  P_CG_EQUIP_USER_SKILLCARD_DECK() { type = ID; }
  int32_t index = 0;
  std::array<int64_t, 9> userItemSeq{};
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(index, userItemSeq);
  }
};

struct P_CG_EQUIP_USER_GOODS : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_EQUIP_USER_GOODS;
  P_CG_EQUIP_USER_GOODS() { type = ID; }
  std::array<int64_t, 8> userItemSeq{};
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeq);
  }
};

struct P_CG_EQUIP_CHARACTER_TITLE : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_EQUIP_CHARACTER_TITLE;
  P_CG_EQUIP_CHARACTER_TITLE() { type = ID; }
  int32_t titleID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(titleID);
  }
};

struct P_CG_EQUIP_CHARACTER_HIDDEN_CARD : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_EQUIP_CHARACTER_HIDDEN_CARD;
  P_CG_EQUIP_CHARACTER_HIDDEN_CARD() { type = ID; }
  int64_t userCharacterSeq = 0;
  int32_t hiddenCardID = 0;
  bool useMembership = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userCharacterSeq, hiddenCardID, useMembership);
  }
};

struct P_CG_UNLOCK_CHARACTER_HIDDEN_CARD : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_UNLOCK_CHARACTER_HIDDEN_CARD;
  P_CG_UNLOCK_CHARACTER_HIDDEN_CARD() { type = ID; }
  int64_t userCharacterSeq = 0;
  int32_t hiddenCardID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userCharacterSeq, hiddenCardID);
  }
};

struct P_CG_UNLOCK_CHARACTER_TITLE : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_UNLOCK_CHARACTER_TITLE;
  P_CG_UNLOCK_CHARACTER_TITLE() { type = ID; }
  int32_t titleID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(titleID);
  }
};

struct P_CG_BUY_GOODS_INVENTORY : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_BUY_GOODS_INVENTORY;
  P_CG_BUY_GOODS_INVENTORY() { type = ID; }
  int32_t max_inventory = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(max_inventory);
  }
};

struct P_CG_BUY_CHARACTER_INVENTORY : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_BUY_CHARACTER_INVENTORY;
  P_CG_BUY_CHARACTER_INVENTORY() { type = ID; }
  int32_t max_inventory = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(max_inventory);
  }
};

struct P_CG_BUY_SKILLCARD_INVENTORY : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_BUY_SKILLCARD_INVENTORY;
  P_CG_BUY_SKILLCARD_INVENTORY() { type = ID; }
  int32_t max_inventory = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(max_inventory);
  }
};

struct P_CG_USER_ITEM_CHARACTER_LIST : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_USER_ITEM_CHARACTER_LIST;
  P_CG_USER_ITEM_CHARACTER_LIST() { type = ID; }
  int64_t lastSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(lastSeq);
  }
};

struct P_CG_USER_ITEM_HIDDEN_CARD_LIST : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_USER_ITEM_HIDDEN_CARD_LIST;
  P_CG_USER_ITEM_HIDDEN_CARD_LIST() { type = ID; }
  int64_t lastSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(lastSeq);
  }
};

struct P_CG_USER_ITEM_DICE_LIST : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_USER_ITEM_DICE_LIST;
  P_CG_USER_ITEM_DICE_LIST() { type = ID; }
  int64_t lastSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(lastSeq);
  }
};

struct P_CG_USER_ITEM_SKILLCARD_LIST : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_USER_ITEM_SKILLCARD_LIST;
  P_CG_USER_ITEM_SKILLCARD_LIST() { type = ID; }
  int64_t lastSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(lastSeq);
  }
};

struct P_CG_USER_ITEM_OTHER_LIST : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_USER_ITEM_OTHER_LIST;
  P_CG_USER_ITEM_OTHER_LIST() { type = ID; }
  int64_t lastSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(lastSeq);
  }
};

struct P_CG_USER_ITEM_GOODS_LIST : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_USER_ITEM_GOODS_LIST;
  P_CG_USER_ITEM_GOODS_LIST() { type = ID; }
  int64_t lastSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(lastSeq);
  }
};

struct P_CG_USER_ITEM_LANDMARK_LIST : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_USER_ITEM_LANDMARK_LIST;
  P_CG_USER_ITEM_LANDMARK_LIST() { type = ID; }
  int64_t lastSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(lastSeq);
  }
};

struct P_CG_USER_TITLE_LIST : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_USER_TITLE_LIST;
  P_CG_USER_TITLE_LIST() { type = ID; }
  int64_t lastSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(lastSeq);
  }
};

struct P_CG_LOCK_USER_ITEM_SKILL : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_LOCK_USER_ITEM_SKILL;
  P_CG_LOCK_USER_ITEM_SKILL() { type = ID; }
  int64_t userItemSeq = 0;
  bool isLock = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeq, isLock);
  }
};

struct P_CG_LOCK_USER_ITEM_CHARACTER : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_LOCK_USER_ITEM_CHARACTER;
  P_CG_LOCK_USER_ITEM_CHARACTER() { type = ID; }
  int64_t userItemSeq = 0;
  bool isLock = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeq, isLock);
  }
};

struct P_CG_LOCK_USER_ITEM_GOODS : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_LOCK_USER_ITEM_GOODS;
  P_CG_LOCK_USER_ITEM_GOODS() { type = ID; }
  int64_t userItemSeq = 0;
  bool isLock = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeq, isLock);
  }
};

struct P_GC_UPDATE_INSTANCE_ITEM : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_UPDATE_INSTANCE_ITEM;
  std::array<USER_ITEM_OTHER, 4> otherItemInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(otherItemInfo);
  }
};

struct P_GC_UPDATE_OTHER_ITEM : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_UPDATE_OTHER_ITEM;
  USER_ITEM_OTHER otherItemInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(otherItemInfo);
  }
};

struct P_GC_UPDATE_WALLET_INFO : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_UPDATE_WALLET_INFO;
  WALLET_INFO walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(walletInfo);
  }
};

struct P_GC_LOCK_USER_ITEM_SKILL : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_LOCK_USER_ITEM_SKILL;
  int64_t userItemSeq = 0;
  bool isLock = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeq, isLock);
  }
};

struct P_GC_LOCK_USER_ITEM_CHARACTER : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_LOCK_USER_ITEM_CHARACTER;
  int64_t userItemSeq = 0;
  bool isLock = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeq, isLock);
  }
};

struct P_GC_LOCK_USER_ITEM_GOODS : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_LOCK_USER_ITEM_GOODS;
  int64_t userItemSeq = 0;
  bool isLock = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeq, isLock);
  }
};

struct P_GC_EQUIP_USER_ITEM_CHARACTER : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_EQUIP_USER_ITEM_CHARACTER;
  USER_ITEM_CHARACTER userItemInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemInfo);
  }
};

struct P_GC_EQUIP_USER_ITEM_DICE : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_EQUIP_USER_ITEM_DICE;
  USER_ITEM_DICE userItemInfo;
  USER_ITEM_DICE userItemSecondDiceInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemInfo, userItemSecondDiceInfo);
  }
};

struct P_GC_EQUIP_USER_ITEM_SKILLCARD : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_EQUIP_USER_ITEM_SKILLCARD;
  int32_t index = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(index);
  }
};

struct P_GC_EQUIP_USER_ITEM_SKILLCARD_DECK : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_EQUIP_USER_ITEM_SKILLCARD_DECK;
  int32_t index = 0;
  std::array<int64_t, 9> userItemSeq{};
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(index, userItemSeq);
  }
};

struct P_GC_EQUIP_USER_ITEM_GOODS : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_EQUIP_USER_ITEM_GOODS;
  std::array<int64_t, 8> userItemSeq{};
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeq);
  }
};

struct P_GC_EQUIP_USER_ITEM_GOODS_PRESET : PACKET_BASE {
  int32_t index = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(index);
  }
};

struct P_GC_EQUIP_USER_ITEM_GOODS_DECK : PACKET_BASE {
  int32_t index = 0;
  std::array<int64_t, 8> userItemSeq{};
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(index, userItemSeq);
  }
};

struct P_GC_EQUIP_CHARACTER_TITLE : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_EQUIP_CHARACTER_TITLE;
  int32_t titleID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(titleID);
  }
};

struct P_GC_EQUIP_CHARACTER_HIDDEN_CARD : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_EQUIP_CHARACTER_HIDDEN_CARD;
  int64_t userCharacterSeq = 0;
  int32_t hiddenCardID = 0;
  WALLET_INFO walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userCharacterSeq, hiddenCardID, walletInfo);
  }
};

struct P_GC_UNLOCK_CHARACTER_HIDDEN_CARD : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_UNLOCK_CHARACTER_HIDDEN_CARD;
  USER_HIDDEN_CARD userhiddenCard;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userhiddenCard);
  }
};

struct P_GC_UNLOCK_CHARACTER_TITLE : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_UNLOCK_CHARACTER_TITLE;
  USER_TITLE userTitle;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userTitle);
  }
};

struct P_GC_BUY_GOODS_INVENTORY : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_BUY_GOODS_INVENTORY;
  int32_t max_inventory = 0;
  USER_INVENTORY_COUNT inventoryCount;
  WALLET_INFO walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(max_inventory, inventoryCount, walletInfo);
  }
};

struct P_GC_BUY_CHARACTER_INVENTORY : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_BUY_CHARACTER_INVENTORY;
  int32_t max_inventory = 0;
  USER_INVENTORY_COUNT inventoryCount;
  WALLET_INFO walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(max_inventory, inventoryCount, walletInfo);
  }
};

struct P_GC_BUY_SKILLCARD_INVENTORY : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_BUY_SKILLCARD_INVENTORY;
  int32_t max_inventory = 0;
  USER_INVENTORY_COUNT inventoryCount;
  WALLET_INFO walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(max_inventory, inventoryCount, walletInfo);
  }
};

struct P_GC_USE_ITEM_CHARACTER_TICKET : PACKET_BASE {
  int32_t createResult = 0;
  int64_t reward_dust = 0;
  USER_ITEM_OTHER otherItemInfo;
  USER_ITEM_CHARACTER userItemInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(createResult, reward_dust, otherItemInfo, userItemInfo);
  }
};

struct P_GC_USE_ITEM_DICEDUST_TICKET : PACKET_BASE {
  USER_ITEM_OTHER userItemOther_DiceDustTicket;
  USER_ITEM_OTHER userItemOther_DiceDust;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemOther_DiceDustTicket, userItemOther_DiceDust);
  }
};

struct P_GC_USE_ITEM_SKILLCARD_TICKET : PACKET_BASE {
  USER_ITEM_OTHER otherItemInfo;
  USER_ITEM_SKILL skillItemInfo;
  USER_BUY_TICKET_INFO ticketInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(otherItemInfo, skillItemInfo, ticketInfo);
  }
};

struct P_GC_USER_ITEM_CHARACTER_LIST : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_USER_ITEM_CHARACTER_LIST;
  int32_t maxCount = 0;
  std::array<USER_ITEM_CHARACTER, 20> itemlList;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(maxCount, itemlList);
  }
};

struct P_GC_USER_ITEM_HIDDEN_CARD_LIST : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_USER_ITEM_HIDDEN_CARD_LIST;
  int32_t maxCount = 0;
  std::array<USER_HIDDEN_CARD, 20> itemlList;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(maxCount, itemlList);
  }
};

struct P_GC_USER_ITEM_DICE_LIST : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_USER_ITEM_DICE_LIST;
  int32_t maxCount = 0;
  std::array<USER_ITEM_DICE, 20> itemlList;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(maxCount, itemlList);
  }
};

struct P_GC_USER_ITEM_SKILLCARD_LIST : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_USER_ITEM_SKILLCARD_LIST;
  int32_t maxCount = 0;
  std::array<USER_ITEM_SKILL, 20> itemlList;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(maxCount, itemlList);
  }
};

struct P_GC_USER_ITEM_OTHER_LIST : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_USER_ITEM_OTHER_LIST;
  int32_t maxCount = 0;
  std::array<USER_ITEM_OTHER, 20> itemlList;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(maxCount, itemlList);
  }
};

struct P_GC_USER_ITEM_GOODS_LIST : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_USER_ITEM_GOODS_LIST;
  int32_t maxCount = 0;
  std::array<USER_ITEM_GOODS, 20> itemlList;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(maxCount, itemlList);
  }
};

struct P_GC_USER_ITEM_LANDMARK_LIST : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_USER_ITEM_LANDMARK_LIST;
  int32_t maxCount = 0;
  std::array<USER_ITEM_LANDMARK, 20> itemlList;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(maxCount, itemlList);
  }
};

struct P_GC_USER_TITLE_LIST : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_USER_TITLE_LIST;
  int32_t maxCount = 0;
  std::array<USER_TITLE, 20> itemList;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(maxCount, itemList);
  }
};

struct P_GC_UPDATE_LANDMARK_ITEM : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_UPDATE_LANDMARK_ITEM;
  USER_ITEM_LANDMARK landMarkItemInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(landMarkItemInfo);
  }
};

struct P_GC_UPDATE_TITLE_INFO : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_UPDATE_TITLE_INFO;
  int32_t title_count = 0;
  std::vector<USER_TITLE> title_list;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(title_count);
    f.sized(title_list, title_count);
  }
};
