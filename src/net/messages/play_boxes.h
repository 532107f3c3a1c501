// Play boxes and time boxes.
#pragma once

#include "data/records/account_progress.h"
#include "data/records/mail_records.h"
#include "data/records/mall_records.h"
#include "data/records/playbox_records.h"
#include "data/records/user_account.h"
#include "data/records/user_items.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_PLAYBOX_KEY_REFRESH : net::Question<Packet_CG::CG_PLAYBOX_KEY_REFRESH> {};

struct P_CG_PLAYBOX_CHARGE_GAUGE : net::Request<Packet_CG::CG_PLAYBOX_CHARGE_GAUGE> {
  int64_t box_seq = 0;
  void fields(auto&& f) { FIELDS(box_seq); }
};

struct P_CG_PLAYBOX_OPEN : net::Request<Packet_CG::CG_PLAYBOX_OPEN> {
  int64_t box_seq = 0;
  void fields(auto&& f) { FIELDS(box_seq); }
};

struct P_CG_USE_TIMEBOX : net::Request<Packet_CG::CG_USE_TIMEBOX> {
  int64_t userItemOther_seq = 0;
  void fields(auto&& f) { FIELDS(userItemOther_seq); }
};

struct P_CG_REWARD_TIMEBOX : net::Claim<Packet_CG::CG_REWARD_TIMEBOX> {
  int32_t slotNo = 0;
  void fields(auto&& f) { FIELDS(slotNo); }
};

struct P_CG_USE_GIFTPOINT_TIMEBOX : net::Request<Packet_CG::CG_USE_GIFTPOINT_TIMEBOX> {};

// The play boxes that there are, and what their keys cost.
struct P_GC_PLAYBOX_DATA : net::Message<Packet_GC::GC_PLAYBOX_DATA> {
  std::array<int64_t, 4> configDic{};  // by PLAYBOX_CONFIG_KEY
  std::array<ITEM_PLAYBOX_KEY_PRICE_INFO, 10> itemPlayBoxKeyPriceInfoArray;
  std::vector<ITEM_PLAYBOX_INFO> itemPlayBoxInfoArray;
  void fields(auto&& f) {
    ConfigTexts config = f.reading ? ConfigTexts() : configTexts();
    int32_t boxCount = std::ssize(itemPlayBoxInfoArray);
    FIELDS(config);
    if (f.reading) readConfig(config, f.at() - sizeof config);
    FIELDS(itemPlayBoxKeyPriceInfoArray, boxCount);
    f.sized(itemPlayBoxInfoArray, boxCount);
  }

 private:
  using ConfigTexts = std::array<data::Text<32>, 4>;  // the values travel as decimal text
  ConfigTexts configTexts() const;
  void readConfig(const ConfigTexts& texts, size_t at);
};

struct P_GC_PLAYBOX_USER_DATA : net::Message<Packet_GC::GC_PLAYBOX_USER_DATA> {
  std::array<USER_ITEM_PLAYBOX, 4> userItemPlayBoxArray;
  void fields(auto&& f) { FIELDS(userItemPlayBoxArray); }
};

struct P_GC_PLAYBOX_KEY_USER_DATA : net::Message<Packet_GC::GC_PLAYBOX_KEY_USER_DATA> {
  std::array<USER_ITEM_PLAYBOX_KEY, 2> userItemPlayBoxKeyArray;
  void fields(auto&& f) { FIELDS(userItemPlayBoxKeyArray); }
};

struct P_GC_PLAYBOX_CHARGE_GAUGE : net::Message<Packet_GC::GC_PLAYBOX_CHARGE_GAUGE> {
  WALLET_INFO walletInfo;
  USER_ITEM_PLAYBOX userItemPlayBox;
  void fields(auto&& f) { FIELDS(walletInfo, userItemPlayBox); }
};

struct P_GC_PLAYBOX_OPEN : net::Message<Packet_GC::GC_PLAYBOX_OPEN> {
  std::array<USER_MAIL_INFO, 5> rewardMailInfo;
  void fields(auto&& f) { FIELDS(rewardMailInfo); }
};

struct P_GC_PLAYBOX_KEY_REFRESH : net::Message<Packet_GC::GC_PLAYBOX_KEY_REFRESH> {};

struct P_GC_USE_TIMEBOX : net::Message<Packet_GC::GC_USE_TIMEBOX> {
  int32_t slotNo = 0;
  USER_ITEM_OTHER userItemOther;
  USER_EQUIP_TIMEBOX userEquipTimeBox;
  void fields(auto&& f) { FIELDS(slotNo, userItemOther, userEquipTimeBox); }
};

struct P_GC_REWARD_TIMEBOX : net::Message<Packet_GC::GC_REWARD_TIMEBOX> {
  int32_t slotNo = 0;
  USER_EQUIP_TIMEBOX userEquipTimeBox;
  USER_MAIL_INFO rewardMailInfo;
  std::array<USER_MAIL_INFO, 3> bonusRewardMailInfo;
  void fields(auto&& f) { FIELDS(slotNo, userEquipTimeBox, rewardMailInfo, bonusRewardMailInfo); }
};

struct P_GC_USE_GIFTPOINT_TIMEBOX : net::Message<Packet_GC::GC_USE_GIFTPOINT_TIMEBOX> {
  int32_t slotNo = 0;
  int32_t reduceMin = 0;
  int32_t timeBoxEffectGrade = 0;
  WALLET_INFO userWalletInfo;
  USER_EQUIP_TIMEBOX userEquipTimeBox;
  void fields(auto&& f) { FIELDS(slotNo, reduceMin, timeBoxEffectGrade, userWalletInfo, userEquipTimeBox); }
};

struct P_GC_USER_TIMEBOX_INFO : net::Message<Packet_GC::GC_USER_TIMEBOX_INFO> {
  USER_EQUIP_TIMEBOX userEquipTimeBox;
  void fields(auto&& f) { FIELDS(userEquipTimeBox); }
};
