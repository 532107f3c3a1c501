// Missions and their rewards.
#pragma once

#include "data/records/mail_records.h"
#include "data/records/mission_records.h"
#include "data/records/user_account.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_CLEAR_USER_GUIDE_MISSION : net::Request<Packet_CG::CG_CLEAR_USER_GUIDE_MISSION> {
  int64_t mlSeq = -1;
  void fields(auto&& f) { FIELDS(mlSeq); }
};

struct P_CG_NOTICE_USER_MISSION : net::Request<Packet_CG::CG_NOTICE_USER_MISSION> {
  int32_t mltType = 0;
  int64_t mlSeq = -1;
  int32_t mlSceneId = -1;
  int32_t mlThirdId = -1;
  void fields(auto&& f) { FIELDS(mltType, mlSeq, mlSceneId, mlThirdId); }
};

struct P_CG_USER_MISSION_LIST : net::Question<Packet_CG::CG_USER_MISSION_LIST> {
  int32_t lastMissionType = 0;
  int64_t lastMissionSeq = 0;
  void fields(auto&& f) { FIELDS(lastMissionType, lastMissionSeq); }
};

struct P_CG_USER_RESERVED_MISSION_LIST : net::Question<Packet_CG::CG_USER_RESERVED_MISSION_LIST> {
  int32_t lastMissionType = 0;
  int32_t lastCompleteType = 0;
  void fields(auto&& f) { FIELDS(lastMissionType, lastCompleteType); }
};

struct P_CG_USER_MISSION_GUIDE_EXTRA_REWARD : net::Question<Packet_CG::CG_USER_MISSION_GUIDE_EXTRA_REWARD> {};

struct P_CG_USER_MISSION_GUIDE_EXTRA_REWARD_REQ
    : net::Claim<Packet_CG::CG_USER_MISSION_GUIDE_EXTRA_REWARD_REQ> {
  int32_t missionType = 0;
  int64_t missionSeq = 0;
  void fields(auto&& f) { FIELDS(missionType, missionSeq); }
};

struct P_CG_USE_MISSION_COMPLETE_ITEM : net::Request<Packet_CG::CG_USE_MISSION_COMPLETE_ITEM> {
  data::Text<32> index;
  std::array<std::array<USE_MAKE_ITEM_PARTS, 30>, 10> info;  // what is handed in for each of ten requirements
  void fields(auto&& f) { FIELDS(index, info); }
};

struct P_CG_USER_MISSION_COMPLETE_ITEM_LIST : net::Question<Packet_CG::CG_USER_MISSION_COMPLETE_ITEM_LIST> {
  int64_t lastSeq = 0;
  void fields(auto&& f) { FIELDS(lastSeq); }
};

struct P_CG_REWARD_USER_MISSION : net::Claim<Packet_CG::CG_REWARD_USER_MISSION> {
  int32_t mission_type = 0;
  int64_t mission_seq = 0;
  void fields(auto&& f) { FIELDS(mission_type, mission_seq); }
};

struct P_CG_REWARD_USER_RESERVED_MISSION : net::Claim<Packet_CG::CG_REWARD_USER_RESERVED_MISSION> {
  int32_t mission_type = 0;
  int64_t mission_seq = 0;
  void fields(auto&& f) { FIELDS(mission_type, mission_seq); }
};

struct P_CG_REWARD_CONTENTS_USER_MISSION : net::Claim<Packet_CG::CG_REWARD_CONTENTS_USER_MISSION> {
  int64_t mission_seq = 0;
  bool isAdversiting = false;
  void fields(auto&& f) { FIELDS(mission_seq, isAdversiting); }
};

struct P_GC_USE_MISSION_COMPLETE_ITEM : net::Message<Packet_GC::GC_USE_MISSION_COMPLETE_ITEM> {
  WALLET_INFO userWalletInfo;
  USER_MISSION_COMPLETE_ITEM_INFO userCompleteInfo;
  std::array<std::array<USE_MAKE_ITEM_PARTS, 30>, 10> info;
  USER_MAIL_INFO userMailInfo;
  void fields(auto&& f) { FIELDS(userWalletInfo, userCompleteInfo, info, userMailInfo); }
};

struct P_GC_REWARD_USER_MISSION : net::Message<Packet_GC::GC_REWARD_USER_MISSION> {
  USER_MISSION_INFO userMissionInfo;
  void fields(auto&& f) { FIELDS(userMissionInfo); }
};

struct P_GC_RECEIVE_USER_MISSION_REWARD : PACKET_BASE {
  USER_MISSION_INFO userMissionInfo;
  void fields(auto&& f) { FIELDS(userMissionInfo); }
};

struct P_GC_USER_MISSION_COMPLETE_ITEM_LIST : net::Message<Packet_GC::GC_USER_MISSION_COMPLETE_ITEM_LIST> {
  int32_t maxCount = 0;
  std::array<USER_MISSION_COMPLETE_ITEM_INFO, 20> itemlList;
  void fields(auto&& f) { FIELDS(maxCount, itemlList); }
};

struct P_GC_INSERT_USER_MISSION : net::Message<Packet_GC::GC_INSERT_USER_MISSION> {
  USER_MISSION_INFO userMissionInfo;
  void fields(auto&& f) { FIELDS(userMissionInfo, userMissionInfo.option_value); }
};

struct P_GC_UPDATE_USER_MISSION : net::Message<Packet_GC::GC_UPDATE_USER_MISSION> {
  USER_MISSION_INFO userMissionInfo;
  void fields(auto&& f) { FIELDS(userMissionInfo, userMissionInfo.option_value); }
};

struct P_GC_INSERT_USER_RESERVED_MISSION : net::Message<Packet_GC::GC_INSERT_USER_RESERVED_MISSION> {
  USER_RESERVED_MISSION_INFO userMissionInfo;
  void fields(auto&& f) { FIELDS(userMissionInfo, userMissionInfo.option_value); }
};

struct P_GC_UPDATE_USER_RESERVED_MISSION : net::Message<Packet_GC::GC_UPDATE_USER_RESERVED_MISSION> {
  USER_RESERVED_MISSION_INFO userMissionInfo;
  void fields(auto&& f) { FIELDS(userMissionInfo, userMissionInfo.option_value); }
};

struct P_GC_REWARD_USER_RESERVED_MISSION : net::Message<Packet_GC::GC_REWARD_USER_RESERVED_MISSION> {
  USER_RESERVED_MISSION_INFO userMissionInfo;
  int64_t mission_seq = 0;
  void fields(auto&& f) { FIELDS(userMissionInfo, mission_seq); }
};

struct P_GC_USER_RESERVED_MISSION_LIST : net::Message<Packet_GC::GC_USER_RESERVED_MISSION_LIST> {
  std::array<USER_RESERVED_MISSION_INFO, 20> missionInfo;
  int32_t nextMissionType = 0;
  int32_t nextCompleteType = 0;
  void fields(auto&& f) { FIELDS(missionInfo, nextMissionType, nextCompleteType); }
};

struct P_GC_REWARD_USER_MISSION_ACHIEVE : net::Message<Packet_GC::GC_REWARD_USER_MISSION_ACHIEVE> {
  data::Text<32> msg;
  data::Text<32> google;
  data::Text<32> apple;
  void fields(auto&& f) { FIELDS(msg, google, apple); }
};

struct P_GC_USER_MISSION_LIST : net::Message<Packet_GC::GC_USER_MISSION_LIST> {
  std::array<USER_MISSION_INFO, 20> missionInfo;
  int32_t nextMissionType = 0;
  int64_t nextMissionSeq = 0;
  void fields(auto&& f) { FIELDS(missionInfo, nextMissionType, nextMissionSeq); }
};

struct P_GC_USER_MISSION_GUIDE_EXTRA_REWARD : net::Message<Packet_GC::GC_USER_MISSION_GUIDE_EXTRA_REWARD> {
  std::array<USER_MISSION_GUIDE_EXTRA_REWARD, 20> rewardInfo;
  void fields(auto&& f) { FIELDS(rewardInfo); }
};

struct P_GC_USER_MISSION_GUIDE_EXTRA_REWARD_REP
    : net::Message<Packet_GC::GC_USER_MISSION_GUIDE_EXTRA_REWARD_REP> {
  USER_MISSION_GUIDE_EXTRA_REWARD rewardInfo;
  void fields(auto&& f) { FIELDS(rewardInfo); }
};

struct P_GC_REWARD_CONTENTS_USER_MISSION : net::Message<Packet_GC::GC_REWARD_CONTENTS_USER_MISSION> {
  USER_MISSION_INFO userMissionInfo;
  bool isAdversiting = false;
  void fields(auto&& f) { FIELDS(userMissionInfo, isAdversiting); }
};
