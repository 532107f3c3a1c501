// Pets.
#pragma once

#include "data/records/mail_records.h"
#include "data/records/mall_records.h"
#include "data/records/pet_records.h"
#include "data/records/user_account.h"
#include "data/records/user_items.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_PET_LIST : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_PET_LIST;
  P_CG_PET_LIST() { type = ID; }
  int32_t reqPageNum = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(reqPageNum);
  }
};

struct P_CG_PET_EQUIP : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_PET_EQUIP;
  P_CG_PET_EQUIP() { type = ID; }
  int64_t petSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(petSeq);
  }
};

struct P_CG_PET_EQUIP_INFO : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_PET_EQUIP_INFO;
  P_CG_PET_EQUIP_INFO() { type = ID; }
};

struct P_CG_PET_HATCHING : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_PET_HATCHING;
  P_CG_PET_HATCHING() { type = ID; }
  int64_t eggSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(eggSeq);
  }
};

struct P_CG_PET_FOOD : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_PET_FOOD;
  P_CG_PET_FOOD() { type = ID; }
  int64_t petSeq = 0;
  int64_t foodSeq = 0;
  int32_t cnt = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(petSeq, foodSeq, cnt);
  }
};

struct P_CG_PET_TOY : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_PET_TOY;
  P_CG_PET_TOY() { type = ID; }
  int64_t petSeq = 0;
  int64_t toySeq = 0;
  int32_t cnt = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(petSeq, toySeq, cnt);
  }
};

struct P_CG_PET_ITEM_SELL : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_PET_ITEM_SELL;
  P_CG_PET_ITEM_SELL() { type = ID; }
  int64_t itemSeq = 0;
  int32_t cnt = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(itemSeq, cnt);
  }
};

struct P_CG_PET_TRAINING : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_PET_TRAINING;
  P_CG_PET_TRAINING() { type = ID; }
  int64_t petSeq = 0;
  int32_t healthCnt = 0;
  int32_t agilityCnt = 0;
  int32_t inteligenceCnt = 0;
  bool useCash = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(petSeq, healthCnt, agilityCnt, inteligenceCnt, useCash);
  }
};

struct P_CG_PET_TRAINING_RESULT : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_PET_TRAINING_RESULT;
  P_CG_PET_TRAINING_RESULT() { type = ID; }
  int64_t petSeq = 0;
  bool useCash = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(petSeq, useCash);
  }
};

struct P_CG_PET_EDUCATION : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_PET_EDUCATION;
  P_CG_PET_EDUCATION() { type = ID; }
  int64_t petSeq = 0;
  int64_t bookSeq = 0;
  int32_t slot = 0;
  bool useCash = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(petSeq, bookSeq, slot, useCash);
  }
};

struct P_CG_PET_EDUCATION_RESULT : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_PET_EDUCATION_RESULT;
  P_CG_PET_EDUCATION_RESULT() { type = ID; }
  int64_t petSeq = 0;
  bool useCash = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(petSeq, useCash);
  }
};

struct P_CG_PET_NICKNAME_CHANGE : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_PET_NICKNAME_CHANGE;
  P_CG_PET_NICKNAME_CHANGE() { type = ID; }
  int64_t petSeq = 0;
  data::Text<61> nickName;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(petSeq, nickName);
  }
};

struct P_CG_PET_KILL : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_PET_KILL;
  P_CG_PET_KILL() { type = ID; }
  int64_t petSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(petSeq);
  }
};

struct P_CG_PET_LOBBY_FIX : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_PET_LOBBY_FIX;
  P_CG_PET_LOBBY_FIX() { type = ID; }
  int64_t petSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(petSeq);
  }
};

struct P_CG_PET_HEART_REWARD : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_PET_HEART_REWARD;
  P_CG_PET_HEART_REWARD() { type = ID; }
  int64_t petSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(petSeq);
  }
};

struct P_CG_PET_LOBBY_REWARD : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_PET_LOBBY_REWARD;
  P_CG_PET_LOBBY_REWARD() { type = ID; }
};

struct P_CG_EQUIP_PET_LANG : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_EQUIP_PET_LANG;
  P_CG_EQUIP_PET_LANG() { type = ID; }
  int64_t petSeq = 0;
  int64_t langSeq = 0;
  int32_t slotIdx = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(petSeq, langSeq, slotIdx);
  }
};

struct P_GC_EQUIP_PET_LANG : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_EQUIP_PET_LANG;
  int64_t petSeq = 0;
  int32_t equipSlotIdx = 0;
  std::array<int32_t, 3> onTriggerAbilityIds{};
  USER_ITEM_OTHER userItemInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(petSeq, equipSlotIdx, onTriggerAbilityIds, userItemInfo);
  }
};

struct P_GC_PET_EQUIP_INFO : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_PET_EQUIP_INFO;
  USER_PET_EQUIP_INFO info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info);
  }
};

struct P_GC_PET_LIST : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_PET_LIST;
  int32_t reqPageNum = 0;
  int32_t maxPageNum = 0;
  std::array<USER_PET_INFO, 16> info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(reqPageNum, maxPageNum, info);
  }
};

struct P_GC_PET_HATCHING : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_PET_HATCHING;
  USER_PET_INFO userPetInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userPetInfo);
  }
};

struct P_GC_PET_FOOD : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_PET_FOOD;
  USER_PET_INFO userPetInfo;
  USER_ITEM_OTHER otherItemInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userPetInfo, otherItemInfo);
  }
};

struct P_GC_PET_ITEM_SELL : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_PET_ITEM_SELL;
  USER_ITEM_OTHER otherItemInfo;
  WALLET_INFO walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(otherItemInfo, walletInfo);
  }
};

struct P_GC_PET_TOY : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_PET_TOY;
  USER_PET_INFO userPetInfo;
  USER_ITEM_OTHER otherItemInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userPetInfo, otherItemInfo);
  }
};

struct P_GC_PET_TRAINING : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_PET_TRAINING;
  USER_PET_INFO userPetInfo;
  WALLET_INFO walletInfo;
  USER_PET_EQUIP_INFO userPetEquipInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userPetInfo, walletInfo, userPetEquipInfo);
  }
};

struct P_GC_PET_TRAINING_RESULT : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_PET_TRAINING_RESULT;
  USER_PET_INFO userPetInfo;
  WALLET_INFO walletInfo;
  int32_t healthCnt = 0;
  int32_t agilCnt = 0;
  int32_t intCnt = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userPetInfo, walletInfo, healthCnt, agilCnt, intCnt);
  }
};

struct P_GC_PET_EQUIP : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_PET_EQUIP;
  USER_PET_EQUIP_INFO userPetEquipInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userPetEquipInfo);
  }
};

struct P_GC_PET_KILL : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_PET_KILL;
  int64_t petSeq = 0;
  USER_PET_EQUIP_INFO userPetEquipInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(petSeq, userPetEquipInfo);
  }
};

struct P_GC_PET_NICKNAME_CHANGE : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_PET_NICKNAME_CHANGE;
  USER_PET_INFO userPetInfo;
  WALLET_INFO walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userPetInfo, walletInfo);
  }
};

struct P_GC_PET_HEART_REWARD : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_PET_HEART_REWARD;
  USER_PET_INFO userPetInfo;
  USER_PET_EQUIP_INFO userPetEquipInfo;
  int32_t rewardMissionID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userPetInfo, userPetEquipInfo, rewardMissionID);
  }
};

struct P_GC_PET_LOBBY_FIX : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_PET_LOBBY_FIX;
  USER_PET_EQUIP_INFO userPetEquipInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userPetEquipInfo);
  }
};

struct P_GC_PET_EDUCATION : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_PET_EDUCATION;
  USER_PET_INFO userPetInfo;
  USER_ITEM_OTHER otherItemInfo;
  WALLET_INFO walletInfo;
  USER_PET_EQUIP_INFO userPetEquipInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userPetInfo, otherItemInfo, walletInfo, userPetEquipInfo);
  }
};

struct P_GC_PET_EDUCATION_RESULT : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_PET_EDUCATION_RESULT;
  USER_PET_INFO userPetInfo;
  WALLET_INFO walletInfo;
  int32_t resultSlot = 0;
  int32_t resultAbility = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userPetInfo, walletInfo, resultSlot, resultAbility);
  }
};

struct P_GC_PET_INFO : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_PET_INFO;
  USER_PET_INFO userPetInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userPetInfo);
  }
};

struct P_GC_PET_BUY_RECOMMEND_MALL : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_PET_BUY_RECOMMEND_MALL;
  int64_t mallSeq = 0;
  int32_t productID = 0;
  WALLET_INFO walletInfo;
  USER_MALL_INFO userMallInfo;
  USER_PET_INFO userPetInfo;
  USER_ITEM_OTHER otherItemInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mallSeq, productID, walletInfo, userMallInfo, userPetInfo, otherItemInfo);
  }
};

struct P_GC_PET_LOBBY_REWARD : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_PET_LOBBY_REWARD;
  USER_PET_EQUIP_INFO userPetEquipInfo;
  USER_MAIL_INFO userMailInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userPetEquipInfo, userMailInfo);
  }
};
