// Founding, joining and running a guild.
#pragma once

#include "data/records/guild_records.h"
#include "data/records/mail_records.h"
#include "data/records/mission_records.h"
#include "data/records/user_account.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

// Carries the life of a guild: founding, joining, leaving and dissolving it, banishing members,
// changing its name and skin, and its missions, events and rewards. Guilds, people, missions and
// events are named by 64-bit numbers. Mission and event lists come in blocks of 20, and the client
// sends the last number it has to get on. Answers to actions bring the changed records, such as
// wallet, guild or mail, for the client to take over.
struct P_CG_USER_GUILD_MISSION_LIST : net::Question<Packet_CG::CG_USER_GUILD_MISSION_LIST> {
  // Starts as 0 in a new question; the answer's nextMissionSeq gives a number to go on with.
  int64_t lastMissionSeq = 0;
  void fields(auto&& f) { FIELDS(lastMissionSeq); }
};

struct P_CG_LIBERATION_GUILD_SKIN : net::Request<Packet_CG::CG_LIBERATION_GUILD_SKIN> {
  int64_t missionSeq = 0;
  void fields(auto&& f) { FIELDS(missionSeq); }
};

struct P_CG_CREATE_GUILD : net::Request<Packet_CG::CG_CREATE_GUILD> {
  data::Name guildName;
  int32_t mcc = 0;
  void fields(auto&& f) { FIELDS(guildName, mcc); }
};

struct P_CG_JOIN_GUILD : net::Request<Packet_CG::CG_JOIN_GUILD> {
  int64_t guildSeq = 0;
  // A second number beside the guild's own, for a guild event; it stays 0 unless the sender sets
  // it.
  int64_t guildeventSeq = 0;
  bool bypass = false;
  void fields(auto&& f) { FIELDS(guildSeq, guildeventSeq, bypass); }
};

struct P_CG_LEAVE_GUILD : net::Request<Packet_CG::CG_LEAVE_GUILD> {
  int64_t guildSeq = 0;
  void fields(auto&& f) { FIELDS(guildSeq); }
};

struct P_CG_DELETE_GUILD : net::Request<Packet_CG::CG_DELETE_GUILD> {
  int64_t guildSeq = 0;
  void fields(auto&& f) { FIELDS(guildSeq); }
};

struct P_CG_BANISH_GUILD : net::Request<Packet_CG::CG_BANISH_GUILD> {
  int64_t guildSeq = 0;
  int32_t mcc = 0;
  // The target is sent both as a number and as a name, and the answer repeats only the number.
  int64_t targetSeq = 0;
  data::Name targetName;
  void fields(auto&& f) { FIELDS(guildSeq, mcc, targetSeq, targetName); }
};

struct P_CG_USE_RANK_REWARD_GUILD : net::Claim<Packet_CG::CG_USE_RANK_REWARD_GUILD> {
  // The one claim here that names its reward by text; the guild co-op claim uses a number and a
  // grade.
  data::Text<51> week_rankname;
  void fields(auto&& f) { FIELDS(week_rankname); }
};

struct P_CG_CHANGE_GUILDNAME : net::Request<Packet_CG::CG_CHANGE_GUILDNAME> {
  data::Name guildName;
  void fields(auto&& f) { FIELDS(guildName); }
};

struct P_CG_CHANGE_GUILD_SKIN : net::Request<Packet_CG::CG_CHANGE_GUILD_SKIN> {
  int32_t skinID = 0;
  void fields(auto&& f) { FIELDS(skinID); }
};

struct P_CG_USER_GUILD_EVENT_LIST : net::Question<Packet_CG::CG_USER_GUILD_EVENT_LIST> {
  int64_t lastSeq = 0;
  void fields(auto&& f) { FIELDS(lastSeq); }
};

// Derives from net::Note, unlike the other client messages here, which are questions, requests or
// claims. Changing the base would change how the message is treated when sent.
struct P_CG_DELETE_USER_GUILD_EVENT : net::Note<Packet_CG::CG_DELETE_USER_GUILD_EVENT> {
  int64_t seq = 0;
  void fields(auto&& f) { FIELDS(seq); }
};

struct P_CG_UPDATE_USER_GUILD_INFO : net::Question<Packet_CG::CG_UPDATE_USER_GUILD_INFO> {};

struct P_CG_REWARD_GUILD_COOP : net::Claim<Packet_CG::CG_REWARD_GUILD_COOP> {
  int64_t guildSeq = 0;
  int32_t rewardCoopGrade = 0;
  void fields(auto&& f) { FIELDS(guildSeq, rewardCoopGrade); }
};

struct P_GC_LIBERATION_GUILD_SKIN : net::Message<Packet_GC::GC_LIBERATION_GUILD_SKIN> {
  int64_t missionSeq = 0;
  void fields(auto&& f) { FIELDS(missionSeq); }
};

struct P_GC_CREATE_GUILD : net::Message<Packet_GC::GC_CREATE_GUILD> {
  int64_t guildSeq = 0;
  data::Name guildName;
  // Founding brings a wallet along with the new guild record; the otherwise similar answer to
  // joining has none.
  WALLET_INFO walletInfo;
  USER_GUILD_INFO userGuildInfo;
  void fields(auto&& f) { FIELDS(guildSeq, guildName, walletInfo, userGuildInfo); }
};

struct P_GC_JOIN_GUILD : net::Message<Packet_GC::GC_JOIN_GUILD> {
  int64_t guildSeq = 0;
  data::Name guildName;
  USER_GUILD_INFO userGuildInfo;
  void fields(auto&& f) { FIELDS(guildSeq, guildName, userGuildInfo); }
};

struct P_GC_LEAVE_GUILD : net::Message<Packet_GC::GC_LEAVE_GUILD> {
  int64_t guildSeq = 0;
  void fields(auto&& f) { FIELDS(guildSeq); }
};

struct P_GC_DELETE_GUILD : net::Message<Packet_GC::GC_DELETE_GUILD> {
  int64_t guildSeq = 0;
  void fields(auto&& f) { FIELDS(guildSeq); }
};

struct P_GC_BANISH_GUILD : net::Message<Packet_GC::GC_BANISH_GUILD> {
  int64_t guildSeq = 0;
  // Tells the handler which member to drop, since the guild stays the same and no new guild record
  // comes with it.
  int64_t targetSeq = 0;
  void fields(auto&& f) { FIELDS(guildSeq, targetSeq); }
};

struct P_GC_USE_RANK_REWARD_GUILD : net::Message<Packet_GC::GC_USE_RANK_REWARD_GUILD> {
  // Three mails for the rank and a separate one for the mvp, so up to four mails can come from one
  // claim.
  std::array<USER_MAIL_INFO, 3> userMailInfo_rank;
  USER_MAIL_INFO userMailInfo_mvp;
  int64_t commonCoin = 0;
  void fields(auto&& f) { FIELDS(userMailInfo_rank, userMailInfo_mvp, commonCoin); }
};

struct P_GC_CHANGE_GUILDNAME : net::Message<Packet_GC::GC_CHANGE_GUILDNAME> {
  // The request calls its member guildName, so the two structs cannot be read by the same member
  // name.
  data::Name nickName;
  WALLET_INFO userWalletInfo;
  void fields(auto&& f) { FIELDS(nickName, userWalletInfo); }
};

struct P_GC_CHANGE_GUILD_SKIN : net::Message<Packet_GC::GC_CHANGE_GUILD_SKIN> {
  int32_t skinID = 0;
  // Comes back with the skin as a 64-bit time, which the request has no counterpart for.
  int64_t resetTime = 0;
  void fields(auto&& f) { FIELDS(skinID, resetTime); }
};

struct P_GC_REWARD_GUILD_COOP : net::Message<Packet_GC::GC_REWARD_GUILD_COOP> {
  USER_GUILD_INFO userGuildInfo;
  std::array<USER_MAIL_INFO, 3> userMailInfo;
  void fields(auto&& f) { FIELDS(userGuildInfo, userMailInfo); }
};

struct P_GC_USER_GUILD_EVENT_LIST : net::Message<Packet_GC::GC_USER_GUILD_EVENT_LIST> {
  int32_t maxCount = 0;
  // One answer holds 20 events, so 45 would take three of them, with 20, 20 and 5 in use. The size
  // is the same as in the mission list, but each has its own constant.
  std::array<USER_GUILD_EVENT_INFO, 20> itemlList;
  void fields(auto&& f) { FIELDS(maxCount, itemlList); }
};

struct P_GC_UPDATE_USER_GUILD_INFO : net::Message<Packet_GC::GC_UPDATE_USER_GUILD_INFO> {
  USER_GUILD_INFO guildInfo;
  void fields(auto&& f) { FIELDS(guildInfo); }
};

struct P_GC_USER_GUILD_MISSION_LIST : net::Message<Packet_GC::GC_USER_GUILD_MISSION_LIST> {
  std::array<USER_MISSION_INFO, 20> missionInfo;
  // Feeds the next question as lastMissionSeq, which makes the mission list a chain that has to be
  // fetched in order.
  int64_t nextMissionSeq = 0;
  void fields(auto&& f) { FIELDS(missionInfo, nextMissionSeq); }
};
