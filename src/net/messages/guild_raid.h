// Guild raids.
#pragma once

#include "data/records/mail_records.h"
#include "data/records/mode_presets.h"
#include "data/records/season_schedules.h"
#include "data/records/user_account.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

// Carries the guild raid: its schedule, the user's standing, the equipment, support items, tickets
// and the final reward. The client reads the three parts with separate questions, and reports its
// equipment as one block of four records, the same shape in which it is read back. Buying a ticket
// and taking the reward both return the user's raid record, so it need not be asked for again.
struct P_CG_GUILD_RAID_SCHEDULE : net::Question<Packet_CG::CG_GUILD_RAID_SCHEDULE> {};

struct P_CG_GUILD_RAID_USER_INFO : net::Question<Packet_CG::CG_GUILD_RAID_USER_INFO> {};

struct P_CG_GUILD_RAID_EQUIP_INFO : net::Question<Packet_CG::CG_GUILD_RAID_EQUIP_INFO> {};

struct P_CG_GUILD_RAID_SUPPORT_ITEM : net::Request<Packet_CG::CG_GUILD_RAID_SUPPORT_ITEM> {
  // One skill card and one goods item go in the same request; the answer repeats both numbers.
  int64_t skillcardSeq = 0;
  int64_t goodsSeq = 0;
  void fields(auto&& f) { FIELDS(skillcardSeq, goodsSeq); }
};

struct P_CG_GUILD_RAID_BUY_TICKET : net::Request<Packet_CG::CG_GUILD_RAID_BUY_TICKET> {};

struct P_CG_GUILD_RAID_REWARD : net::Claim<Packet_CG::CG_GUILD_RAID_REWARD> {};

struct P_CG_GUILD_RAID_EQUIP : net::Report<Packet_CG::CG_GUILD_RAID_EQUIP> {
  std::array<USER_GUILD_RAID_EQUIP_INFO, 4> _equipInfo;
  void fields(auto&& f) { FIELDS(_equipInfo); }
};

struct P_GC_GUILD_RAID_SCHEDULE : net::Message<Packet_GC::GC_GUILD_RAID_SCHEDULE> {
  GUILD_RAID_SCHEDULE current;
  // Lists prevBossID on its own after the record it belongs to. The visitor therefore meets it as
  // a separate last field, and dropping it as a seeming repeat would change what is visited.
  void fields(auto&& f) { FIELDS(current, current.prevBossID); }
};

struct P_GC_GUILD_RAID_USER_INFO : net::Message<Packet_GC::GC_GUILD_RAID_USER_INFO> {
  USER_GUILD_RAID_INFO userInfo;
  void fields(auto&& f) { FIELDS(userInfo); }
};

struct P_GC_GUILD_RAID_EQUIP_INFO : net::Message<Packet_GC::GC_GUILD_RAID_EQUIP_INFO> {
  std::array<USER_GUILD_RAID_EQUIP_INFO, 4> equipInfo;
  void fields(auto&& f) { FIELDS(equipInfo); }
};

struct P_GC_GUILD_RAID_SUPPORT_ITEM : net::Message<Packet_GC::GC_GUILD_RAID_SUPPORT_ITEM> {
  int64_t skillcardSeq = 0;
  int64_t goodsSeq = 0;
  void fields(auto&& f) { FIELDS(skillcardSeq, goodsSeq); }
};

struct P_GC_GUILD_RAID_BUY_TICKET : net::Message<Packet_GC::GC_GUILD_RAID_BUY_TICKET> {
  USER_GUILD_RAID_INFO info;
  // The purchase returns the wallet next to the raid record, so money and tickets can be updated
  // in one step.
  WALLET_INFO userWalletInfo;
  void fields(auto&& f) { FIELDS(info, userWalletInfo); }
};

struct P_GC_GUILD_RAID_REWARD : net::Message<Packet_GC::GC_GUILD_RAID_REWARD> {
  int32_t success = 0;
  int32_t season = 0;
  // Ranks and scores are 64-bit, while success and season are 32-bit; code that copies them must
  // not narrow them.
  int64_t guildRank = 0;
  int64_t guildScore = 0;
  int64_t damageRank = 0;
  int64_t damageScore = 0;
  int64_t peopleCount = 0;
  USER_GUILD_RAID_INFO info;
  // Guild rank and damage rank have two mails each, so one claim can bring up to four.
  std::array<USER_MAIL_INFO, 2> userMailInfoGuildRank;
  std::array<USER_MAIL_INFO, 2> userMailInfoDamageRank;
  void fields(auto&& f) {
    FIELDS(success, season, guildRank, guildScore, damageRank, damageScore, peopleCount, info,
           userMailInfoGuildRank, userMailInfoDamageRank);
  }
};
