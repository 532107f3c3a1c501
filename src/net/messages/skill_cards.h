// Improving and selling skill cards.
#pragma once

#include "data/records/account_progress.h"
#include "data/records/mail_records.h"
#include "data/records/mission_records.h"
#include "data/records/user_account.h"
#include "data/records/user_items.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_SKILLCARD_SELL : net::Request<Packet_CG::CG_SKILLCARD_SELL> {
  std::array<int64_t, 10> userItemSeq{};
  void fields(auto&& f) { FIELDS(userItemSeq); }
};

struct P_CG_TRANSCEND_SKILLCARD : net::Request<Packet_CG::CG_TRANSCEND_SKILLCARD> {
  int64_t userItemSeq = 0;
  std::array<int64_t, 10> seq_list{};
  bool useMembership = false;
  void fields(auto&& f) { FIELDS(userItemSeq, seq_list, useMembership); }
};

struct P_CG_TRANSCEND_SKILLCARD_ABILITY_SELECT
    : net::Request<Packet_CG::CG_TRANSCEND_SKILLCARD_ABILITY_SELECT> {
  int64_t userItemSeq = 0;
  int32_t slotType = 0;
  void fields(auto&& f) { FIELDS(userItemSeq, slotType); }
};

struct P_CG_TRANSCEND_SKILLCARD_ABILITY_CHANGE
    : net::Request<Packet_CG::CG_TRANSCEND_SKILLCARD_ABILITY_CHANGE> {
  int64_t userItemSeq = 0;
  int64_t userOtherItemSeq = 0;
  void fields(auto&& f) { FIELDS(userItemSeq, userOtherItemSeq); }
};

struct P_CG_TRANSCEND_SKILLCARD_BUY_ITEM_OTHER
    : net::Request<Packet_CG::CG_TRANSCEND_SKILLCARD_BUY_ITEM_OTHER> {};

struct P_CG_SELL_SKILL_ENCHANT_MATERIAL : net::Request<Packet_CG::CG_SELL_SKILL_ENCHANT_MATERIAL> {
  std::array<int64_t, 10> userItemSeqs{};
  void fields(auto&& f) { FIELDS(userItemSeqs); }
};

struct P_CG_MIX_SKILLCARD : net::Request<Packet_CG::CG_MIX_SKILLCARD> {
  int32_t mixID = 0;
  std::array<int64_t, 6> userItemSeq{};
  bool useMembership = false;
  int32_t enchantType = 0;
  int32_t ticketID = 0;
  void fields(auto&& f) { FIELDS(mixID, userItemSeq, useMembership, enchantType, ticketID); }
};

struct P_CG_SKILLMIX_FEVER_INFO : net::Question<Packet_CG::CG_SKILLMIX_FEVER_INFO> {};

struct P_CG_SCORING_SKILL_CARD : net::Request<Packet_CG::CG_SCORING_SKILL_CARD> {};

struct P_CG_USE_SKILLCARD_EDITION_ITEM : net::Request<Packet_CG::CG_USE_SKILLCARD_EDITION_ITEM> {
  data::Text<32> index;
  int32_t rewardSkillId = -1;
  std::array<std::array<USE_MAKE_ITEM_PARTS, 30>, 10> info;
  void fields(auto&& f) { FIELDS(index, rewardSkillId, info); }
};

struct P_CG_ENCHANT_SKILL : net::Request<Packet_CG::CG_ENCHANT_SKILL> {
  int64_t userItemSeq = 0;
  std::array<int64_t, 6> seq_list{};
  bool useMembership = false;
  void fields(auto&& f) { FIELDS(userItemSeq, seq_list, useMembership); }
};

struct P_CG_ENCHANT_SKILL_ABILITY_CHANGE : net::Request<Packet_CG::CG_ENCHANT_SKILL_ABILITY_CHANGE> {
  int64_t userItemSeq = 0;
  int64_t userItemOtherSeq = 0;
  void fields(auto&& f) { FIELDS(userItemSeq, userItemOtherSeq); }
};

struct P_CG_SKILLMIX_MILEAGE_REWARD : net::Request<Packet_CG::CG_SKILLMIX_MILEAGE_REWARD> {
  int32_t mixMileageID = 0;
  int32_t mixID = 0;
  void fields(auto&& f) { FIELDS(mixMileageID, mixID); }
};

struct P_CG_USE_MY_CARD_PACK : net::Request<Packet_CG::CG_USE_MY_CARD_PACK> {
  int32_t typeID = 0;
  std::array<int32_t, 8> skillcardIDs{};
  void fields(auto&& f) { FIELDS(typeID, skillcardIDs); }
};

struct P_GC_SKILLCARD_SELL : net::Message<Packet_GC::GC_SKILLCARD_SELL> {
  std::array<int64_t, 10> userItemSeq{};
  WALLET_INFO walletInfo;
  void fields(auto&& f) { FIELDS(userItemSeq, walletInfo); }
};

struct P_GC_TRANSCEND_SKILLCARD : net::Message<Packet_GC::GC_TRANSCEND_SKILLCARD> {
  USER_ITEM_SKILL userItemInfo;
  std::array<int64_t, 10> seq_list{};
  WALLET_INFO walletInfo;
  bool isNewAbility = false;
  USER_ITEM_OTHER userItemMasteryInfo;
  void fields(auto&& f) { FIELDS(userItemInfo, seq_list, walletInfo, isNewAbility, userItemMasteryInfo); }
};

struct P_GC_TRANSCEND_SKILL_ABILITY_CHANGE : net::Message<Packet_GC::GC_TRANSCEND_SKILLCARD_ABILITY_CHANGE> {
  USER_ITEM_SKILL userItemInfo;
  USER_ITEM_OTHER userItemOther;
  USER_ITEM_OTHER userItemMasteryInfo;
  void fields(auto&& f) { FIELDS(userItemInfo, userItemOther, userItemMasteryInfo); }
};

struct P_GC_TRANSCEND_SKILL_ABILITY_SELECT : net::Message<Packet_GC::GC_TRANSCEND_SKILLCARD_ABILITY_SELECT> {
  USER_ITEM_SKILL userItemInfo;
  void fields(auto&& f) { FIELDS(userItemInfo); }
};

struct P_GC_TRANSCEND_SKILL_BUY_TICKET : net::Message<Packet_GC::GC_TRANSCEND_SKILLCARD_BUY_TICKET> {
  USER_ITEM_OTHER userItemInfo;
  WALLET_INFO walletInfo;
  void fields(auto&& f) { FIELDS(userItemInfo, walletInfo); }
};

struct P_GC_USE_SKILLCARD_EDITION_ITEM : net::Message<Packet_GC::GC_USE_SKILLCARD_EDITION_ITEM> {
  WALLET_INFO userWalletInfo;
  USER_MISSION_COMPLETE_ITEM_INFO userCompleteInfo;
  std::array<std::array<USE_MAKE_ITEM_PARTS, 30>, 10> info;
  USER_ITEM_SKILL userItemInfo;
  void fields(auto&& f) { FIELDS(userWalletInfo, userCompleteInfo, info, userItemInfo); }
};

struct P_GC_SKILLMIX_FEVER_INFO : net::Message<Packet_GC::GC_SKILLMIX_FEVER_INFO> {
  std::map<int64_t, SKILL_CARD_MIX_FEVER_CONFIG_ITEM> dicFeverData;  // by their `seq`
  void fields(auto&& f) {
    int32_t dataCount = std::ssize(dicFeverData);
    std::string entries = f.reading ? std::string() : packed();
    int32_t dataSize = std::ssize(entries);
    FIELDS(dataCount);
    FIELDS(dataSize);
    f.text(entries, dataSize);
    if (f.reading) unpack(entries, dataCount, f.at() - dataSize);
  }

 private:
  std::string packed() const;
  void unpack(std::string_view entries, int32_t count, size_t at);
};

struct P_GC_ENCHANT_SKILL : net::Message<Packet_GC::GC_ENCHANT_SKILL> {
  USER_ITEM_SKILL userItemInfo;
  std::array<int64_t, 6> seq_list{};
  WALLET_INFO walletInfo;
  std::array<int32_t, 6> enchantMultiply{};
  std::array<USER_ITEM_OTHER, 6> userItemOther;
  void fields(auto&& f) { FIELDS(userItemInfo, seq_list, walletInfo, enchantMultiply, userItemOther); }
};

struct P_GC_ENCHANT_SKILL_ABILITY_CHANGE : net::Message<Packet_GC::GC_ENCHANT_SKILL_ABILITY_CHANGE> {
  USER_ITEM_SKILL userItemInfo;
  USER_ITEM_OTHER userItemOther;
  void fields(auto&& f) { FIELDS(userItemInfo, userItemOther); }
};

struct P_GC_MIX_SKILLCARD : net::Message<Packet_GC::GC_MIX_SKILLCARD> {
  std::array<int64_t, 6> mixUserItemSeq{};
  USER_ITEM_SKILL userItemInfo;
  WALLET_INFO walletInfo;
  USER_SKILLCARD_MIX_INFO userSkillcardMixInfo;
  USER_ITEM_OTHER userItemTicketInfo;
  void fields(auto&& f) {
    FIELDS(mixUserItemSeq, userItemInfo, walletInfo, userSkillcardMixInfo, userItemTicketInfo);
  }
};

struct P_GC_SELL_SKILL_ENCHANT_MATERIAL : net::Message<Packet_GC::GC_SELL_SKILL_ENCHANT_MATERIAL> {
  std::array<int64_t, 10> userItemSeqs{};
  std::array<USER_MAIL_INFO, 10> userMailInfos;
  WALLET_INFO walletInfo;
  void fields(auto&& f) { FIELDS(userItemSeqs, userMailInfos, walletInfo); }
};

struct P_GC_SKILLMIX_MILEAGE_REWARD : net::Message<Packet_GC::GC_SKILLMIX_MILEAGE_REWARD> {
  USER_MAIL_INFO rewardMailInfo;
  USER_SKILLCARD_MIX_INFO userSkillcardMixInfo;
  void fields(auto&& f) { FIELDS(rewardMailInfo, userSkillcardMixInfo); }
};

struct P_GC_USE_MY_CARD_PACK : net::Message<Packet_GC::GC_USE_MY_CARD_PACK> {
  WALLET_INFO walletInfo;
  USER_ITEM_SKILL skillcard;
  void fields(auto&& f) { FIELDS(walletInfo, skillcard); }
};
