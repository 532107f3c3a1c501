// Pets.
#pragma once

#include "data/records/mail_records.h"
#include "data/records/mall_records.h"
#include "data/records/pet_records.h"
#include "data/records/user_account.h"
#include "data/records/user_items.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_PET_LIST : net::Question<Packet_CG::CG_PET_LIST> {
  int32_t reqPageNum = 0;
  void fields(auto&& f) { FIELDS(reqPageNum); }
};

struct P_CG_PET_EQUIP : net::Claim<Packet_CG::CG_PET_EQUIP> {
  int64_t petSeq = 0;
  void fields(auto&& f) { FIELDS(petSeq); }
};

struct P_CG_PET_EQUIP_INFO : net::Question<Packet_CG::CG_PET_EQUIP_INFO> {};

struct P_CG_PET_HATCHING : net::Request<Packet_CG::CG_PET_HATCHING> {
  int64_t eggSeq = 0;
  void fields(auto&& f) { FIELDS(eggSeq); }
};

struct P_CG_PET_FOOD : net::Request<Packet_CG::CG_PET_FOOD> {
  int64_t petSeq = 0;
  int64_t foodSeq = 0;
  int32_t cnt = 0;
  void fields(auto&& f) { FIELDS(petSeq, foodSeq, cnt); }
};

struct P_CG_PET_TOY : net::Request<Packet_CG::CG_PET_TOY> {
  int64_t petSeq = 0;
  int64_t toySeq = 0;
  int32_t cnt = 0;
  void fields(auto&& f) { FIELDS(petSeq, toySeq, cnt); }
};

struct P_CG_PET_ITEM_SELL : net::Request<Packet_CG::CG_PET_ITEM_SELL> {
  int64_t itemSeq = 0;
  int32_t cnt = 0;
  void fields(auto&& f) { FIELDS(itemSeq, cnt); }
};

struct P_CG_PET_TRAINING : net::Request<Packet_CG::CG_PET_TRAINING> {
  int64_t petSeq = 0;
  int32_t healthCnt = 0;
  int32_t agilityCnt = 0;
  int32_t inteligenceCnt = 0;
  bool useCash = false;
  void fields(auto&& f) { FIELDS(petSeq, healthCnt, agilityCnt, inteligenceCnt, useCash); }
};

struct P_CG_PET_TRAINING_RESULT : net::Request<Packet_CG::CG_PET_TRAINING_RESULT> {
  int64_t petSeq = 0;
  bool useCash = false;
  void fields(auto&& f) { FIELDS(petSeq, useCash); }
};

struct P_CG_PET_EDUCATION : net::Request<Packet_CG::CG_PET_EDUCATION> {
  int64_t petSeq = 0;
  int64_t bookSeq = 0;
  int32_t slot = 0;
  bool useCash = false;
  void fields(auto&& f) { FIELDS(petSeq, bookSeq, slot, useCash); }
};

struct P_CG_PET_EDUCATION_RESULT : net::Request<Packet_CG::CG_PET_EDUCATION_RESULT> {
  int64_t petSeq = 0;
  bool useCash = false;
  void fields(auto&& f) { FIELDS(petSeq, useCash); }
};

struct P_CG_PET_NICKNAME_CHANGE : net::Request<Packet_CG::CG_PET_NICKNAME_CHANGE> {
  int64_t petSeq = 0;
  data::Name nickName;
  void fields(auto&& f) { FIELDS(petSeq, nickName); }
};

struct P_CG_PET_KILL : net::Request<Packet_CG::CG_PET_KILL> {
  int64_t petSeq = 0;
  void fields(auto&& f) { FIELDS(petSeq); }
};

struct P_CG_PET_LOBBY_FIX : net::Request<Packet_CG::CG_PET_LOBBY_FIX> {
  int64_t petSeq = 0;
  void fields(auto&& f) { FIELDS(petSeq); }
};

struct P_CG_PET_HEART_REWARD : net::Claim<Packet_CG::CG_PET_HEART_REWARD> {
  int64_t petSeq = 0;
  void fields(auto&& f) { FIELDS(petSeq); }
};

struct P_CG_PET_LOBBY_REWARD : net::Claim<Packet_CG::CG_PET_LOBBY_REWARD> {};

struct P_CG_EQUIP_PET_LANG : net::Request<Packet_CG::CG_EQUIP_PET_LANG> {
  int64_t petSeq = 0;
  int64_t langSeq = 0;
  int32_t slotIdx = 0;
  void fields(auto&& f) { FIELDS(petSeq, langSeq, slotIdx); }
};

struct P_GC_EQUIP_PET_LANG : net::Message<Packet_GC::GC_EQUIP_PET_LANG> {
  int64_t petSeq = 0;
  int32_t equipSlotIdx = 0;
  std::array<int32_t, 3> onTriggerAbilityIds{};
  USER_ITEM_OTHER userItemInfo;
  void fields(auto&& f) { FIELDS(petSeq, equipSlotIdx, onTriggerAbilityIds, userItemInfo); }
};

struct P_GC_PET_EQUIP_INFO : net::Message<Packet_GC::GC_PET_EQUIP_INFO> {
  USER_PET_EQUIP_INFO info;
  void fields(auto&& f) { FIELDS(info); }
};

struct P_GC_PET_LIST : net::Message<Packet_GC::GC_PET_LIST> {
  int32_t reqPageNum = 0;
  int32_t maxPageNum = 0;
  std::array<USER_PET_INFO, 16> info;
  void fields(auto&& f) { FIELDS(reqPageNum, maxPageNum, info); }
};

struct P_GC_PET_HATCHING : net::Message<Packet_GC::GC_PET_HATCHING> {
  USER_PET_INFO userPetInfo;
  void fields(auto&& f) { FIELDS(userPetInfo); }
};

struct P_GC_PET_FOOD : net::Message<Packet_GC::GC_PET_FOOD> {
  USER_PET_INFO userPetInfo;
  USER_ITEM_OTHER otherItemInfo;
  void fields(auto&& f) { FIELDS(userPetInfo, otherItemInfo); }
};

struct P_GC_PET_ITEM_SELL : net::Message<Packet_GC::GC_PET_ITEM_SELL> {
  USER_ITEM_OTHER otherItemInfo;
  WALLET_INFO walletInfo;
  void fields(auto&& f) { FIELDS(otherItemInfo, walletInfo); }
};

struct P_GC_PET_TOY : net::Message<Packet_GC::GC_PET_TOY> {
  USER_PET_INFO userPetInfo;
  USER_ITEM_OTHER otherItemInfo;
  void fields(auto&& f) { FIELDS(userPetInfo, otherItemInfo); }
};

struct P_GC_PET_TRAINING : net::Message<Packet_GC::GC_PET_TRAINING> {
  USER_PET_INFO userPetInfo;
  WALLET_INFO walletInfo;
  USER_PET_EQUIP_INFO userPetEquipInfo;
  void fields(auto&& f) { FIELDS(userPetInfo, walletInfo, userPetEquipInfo); }
};

struct P_GC_PET_TRAINING_RESULT : net::Message<Packet_GC::GC_PET_TRAINING_RESULT> {
  USER_PET_INFO userPetInfo;
  WALLET_INFO walletInfo;
  int32_t healthCnt = 0;
  int32_t agilCnt = 0;
  int32_t intCnt = 0;
  void fields(auto&& f) { FIELDS(userPetInfo, walletInfo, healthCnt, agilCnt, intCnt); }
};

struct P_GC_PET_EQUIP : net::Message<Packet_GC::GC_PET_EQUIP> {
  USER_PET_EQUIP_INFO userPetEquipInfo;
  void fields(auto&& f) { FIELDS(userPetEquipInfo); }
};

struct P_GC_PET_KILL : net::Message<Packet_GC::GC_PET_KILL> {
  int64_t petSeq = 0;
  USER_PET_EQUIP_INFO userPetEquipInfo;
  void fields(auto&& f) { FIELDS(petSeq, userPetEquipInfo); }
};

struct P_GC_PET_NICKNAME_CHANGE : net::Message<Packet_GC::GC_PET_NICKNAME_CHANGE> {
  USER_PET_INFO userPetInfo;
  WALLET_INFO walletInfo;
  void fields(auto&& f) { FIELDS(userPetInfo, walletInfo); }
};

struct P_GC_PET_HEART_REWARD : net::Message<Packet_GC::GC_PET_HEART_REWARD> {
  USER_PET_INFO userPetInfo;
  USER_PET_EQUIP_INFO userPetEquipInfo;
  int32_t rewardMissionID = 0;
  void fields(auto&& f) { FIELDS(userPetInfo, userPetEquipInfo, rewardMissionID); }
};

struct P_GC_PET_LOBBY_FIX : net::Message<Packet_GC::GC_PET_LOBBY_FIX> {
  USER_PET_EQUIP_INFO userPetEquipInfo;
  void fields(auto&& f) { FIELDS(userPetEquipInfo); }
};

struct P_GC_PET_EDUCATION : net::Message<Packet_GC::GC_PET_EDUCATION> {
  USER_PET_INFO userPetInfo;
  USER_ITEM_OTHER otherItemInfo;
  WALLET_INFO walletInfo;
  USER_PET_EQUIP_INFO userPetEquipInfo;
  void fields(auto&& f) { FIELDS(userPetInfo, otherItemInfo, walletInfo, userPetEquipInfo); }
};

struct P_GC_PET_EDUCATION_RESULT : net::Message<Packet_GC::GC_PET_EDUCATION_RESULT> {
  USER_PET_INFO userPetInfo;
  WALLET_INFO walletInfo;
  int32_t resultSlot = 0;
  int32_t resultAbility = 0;
  void fields(auto&& f) { FIELDS(userPetInfo, walletInfo, resultSlot, resultAbility); }
};

struct P_GC_PET_INFO : net::Message<Packet_GC::GC_PET_INFO> {
  USER_PET_INFO userPetInfo;
  void fields(auto&& f) { FIELDS(userPetInfo); }
};

struct P_GC_PET_BUY_RECOMMEND_MALL : net::Message<Packet_GC::GC_PET_BUY_RECOMMEND_MALL> {
  int64_t mallSeq = 0;
  int32_t productID = 0;
  WALLET_INFO walletInfo;
  USER_MALL_INFO userMallInfo;
  USER_PET_INFO userPetInfo;
  USER_ITEM_OTHER otherItemInfo;
  void fields(auto&& f) { FIELDS(mallSeq, productID, walletInfo, userMallInfo, userPetInfo, otherItemInfo); }
};

struct P_GC_PET_LOBBY_REWARD : net::Message<Packet_GC::GC_PET_LOBBY_REWARD> {
  USER_PET_EQUIP_INFO userPetEquipInfo;
  USER_MAIL_INFO userMailInfo;
  void fields(auto&& f) { FIELDS(userPetEquipInfo, userMailInfo); }
};
