// The connection and the login.
#pragma once

#include "data/records/account_progress.h"
#include "data/records/box_gacha.h"
#include "data/records/guild_records.h"
#include "data/records/mall_records.h"
#include "data/records/match_history.h"
#include "data/records/membership_records.h"
#include "data/records/mission_records.h"
#include "data/records/mode_records.h"
#include "data/records/user_account.h"
#include "data/records/user_equip.h"
#include "data/records/world_run.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_LOG_OTHER_LOGIN : net::Request<Packet_CG::CG_LOG_OTHER_LOGIN> {
  int64_t accountSeq = 0;
  DEVICE_ENVIRONMENT env;
  void fields(auto&& f) { FIELDS(accountSeq, env); }
};

struct P_CG_UPDATE_USER_MCC : net::Request<Packet_CG::CG_UPDATE_USER_MCC> {
  int32_t mcc = 0;
  void fields(auto&& f) { FIELDS(mcc); }
};

struct P_CG_PONG : net::Request<Packet_CG::CG_PONG> {
  int64_t time = 0;
  void fields(auto&& f) { FIELDS(time); }
};

struct P_CG_DELAYED_PINGPONG : net::Request<Packet_CG::CG_DELAYED_PINGPONG> {
  int32_t dealyedPingPong = 0;
  void fields(auto&& f) { FIELDS(dealyedPingPong); }
};

struct P_CG_LOGIN : net::Request<Packet_CG::CG_LOGIN> {
  int32_t version_CG = Packet_CG::PACKET_VERSION_CG;
  int32_t version_GC = Packet_GC::PACKET_VERSION_GC;
  int64_t accountSeq = 0;
  int32_t checkSum = 0;
  int32_t IAPType = 0;
  data::Text<513> picURL;
  DEVICE_ENVIRONMENT env;
  int32_t gameCode = 0;
  int64_t birthday = 0;
  void fields(auto&& f) {
    FIELDS(version_CG, version_GC, accountSeq, checkSum, IAPType, picURL, env, gameCode, birthday);
  }
};

struct P_CG_CREATE_USER : net::Request<Packet_CG::CG_CREATE_USER> {
  data::Name nickName;
  int32_t sex = 0;
  int32_t itemInfoID_Char = 0;
  int32_t checkSum = 0;
  void fields(auto&& f) { FIELDS(nickName, sex, itemInfoID_Char, checkSum); }
};

struct P_CG_ACCOUNT_WITHDRAWAL : net::Request<Packet_CG::CG_ACCOUNT_WITHDRAWAL> {};

struct P_CG_CHECK_NICKNAME : net::Request<Packet_CG::CG_CHECK_NICKNAME> {
  data::Name nickName;
  void fields(auto&& f) { FIELDS(nickName); }
};

struct P_CG_LOCALLOGIN : net::Request<Packet_CG::CG_LOCALLOGIN> {
  int32_t timezone = 0;
  void fields(auto&& f) { FIELDS(timezone); }
};

struct P_CG_SERVER_TIME : net::Question<Packet_CG::CG_SERVER_TIME> {};

struct P_GC_SERVER_TIME : net::Message<Packet_GC::GC_SERVER_TIME> {
  int64_t serverTime = 0;
  int64_t serverMilisecondTime = 0;
  int64_t resetTime_Gift = 0;
  int64_t resetTime_VeyShield = 0;
  void fields(auto&& f) { FIELDS(serverTime, serverMilisecondTime, resetTime_Gift, resetTime_VeyShield); }
};

struct P_GC_UPDATE_USER_MCC : net::Message<Packet_GC::GC_UPDATE_USER_MCC> {
  int32_t mcc = 0;
  void fields(auto&& f) { FIELDS(mcc); }
};

struct P_GC_PING : net::Message<Packet_GC::GC_PING> {
  int64_t time = 0;
  double accumLatency = 0;
  void fields(auto&& f) { FIELDS(time, accumLatency); }
};

struct P_GC_CONNECT_OK : net::Message<Packet_GC::GC_CONNECT_OK> {
  int32_t connectedGameServerID = 0;
  void fields(auto&& f) { FIELDS(connectedGameServerID); }
};

struct P_GC_LOGIN : net::Message<Packet_GC::GC_LOGIN> {
  struct Result {
    enum Type : int32_t { RC_CREATE_USER = 0, RC_CONTINUE_INGAME = 1 };
  };
  int32_t result = 0;  // a Result
  int32_t reconnectGameServerID = 0;
  void fields(auto&& f) { FIELDS(result, reconnectGameServerID); }
};

struct P_GC_LOGIN_USER_INFO : net::Message<Packet_GC::GC_LOGIN_USER_INFO> {
  bool createChar = false;
  int64_t serverTime = 0;
  int32_t guideMissionGroup = 0;
  int32_t comebackUserEquipSetting = 0;
  int32_t missionDuelistType = 0;
  int32_t missionDuelistGroup = 0;
  USER_INFO userInfo;
  USER_CHARGE_INFO userChargeInfo;
  WALLET_INFO walletInfo;
  USER_EQUIP_INFO equipInfo;
  USER_BUY_TICKET_INFO buyTicketInfo;
  USER_PRIVILEGE_INFO privilegeInfo;
  USER_INAPP_INFO inAppInfo;
  USER_GAME_RECORD gameRecordInfo;
  USER_EQUIP_ITEM_SKILL_LIST_DECK skillDeckInfo;
  USER_INVENTORY_COUNT inventoryCount;
  USER_POWDER_MALL_INFO powderMallInfo;
  USER_GUILD_INFO userGuildInfo;
  USER_CUSTOM_EVENT_INFO customeventInfo;
  USER_EQUIP_TIMEBOX userEquipTimeBox;
  USER_MINIGAME_INFO userMiniGameInfo;
  USER_AUTOPLAY_OPTION userAutoplayOption;
  std::array<USER_INTER_LEAGUE_DATA, 5> userInterleagueDatas;
  USER_SELECT_GACHA_INFO userSelectGachaInfo;
  USER_GAMBLER_INFO userGamblerInfo;
  USER_STAMP_INFO userStampInfo;
  USER_WEEK_STAMP_INFO userWeekStampInfo;
  USER_MONTH_STAMP_ATTEND_BONUS userMonthStampAttendRewardInfo;
  std::array<USER_STORE_SUBSCRIPTION_INFO, 10> userStoreSubscription;
  USER_DUELIST_INFO userDuelistInfo;
  std::array<USER_SKILLCARD_MIX_INFO, 4> userSkillcardMixInfo;
  USER_WORLD_RUN_INFO userWorldRunData;
  USER_AD_LEVELUP_INFO userAdLevelupInfo;
  void fields(auto&& f) {
    FIELDS(createChar, serverTime, guideMissionGroup, comebackUserEquipSetting, missionDuelistType,
           missionDuelistGroup, userInfo, userChargeInfo, walletInfo, equipInfo, buyTicketInfo, privilegeInfo,
           inAppInfo, gameRecordInfo, skillDeckInfo, inventoryCount, powderMallInfo, userGuildInfo,
           customeventInfo, userEquipTimeBox, userMiniGameInfo, userAutoplayOption, userInterleagueDatas,
           userSelectGachaInfo, userGamblerInfo, userStampInfo, userWeekStampInfo,
           userMonthStampAttendRewardInfo, userStoreSubscription, userDuelistInfo, userSkillcardMixInfo,
           userWorldRunData, userAdLevelupInfo);
  }
};

struct P_GC_LOCALLOGIN : net::Message<Packet_GC::GC_LOCALLOGIN> {
  int32_t missionCount = 0;
  std::array<USER_MISSION_LOCALLOGIN_INFO, 20> missions;
  void fields(auto&& f) { FIELDS(missionCount, missions); }
};

struct P_GC_ACCOUNT_WITHDRAWAL : net::Message<Packet_GC::GC_ACCOUNT_WITHDRAWAL> {
  bool success = false;
  void fields(auto&& f) { FIELDS(success); }
};

struct P_GC_CHECK_NICKNAME : net::Message<Packet_GC::GC_CHECK_NICKNAME> {
  bool overlap = false;
  void fields(auto&& f) { FIELDS(overlap); }
};
