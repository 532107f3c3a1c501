// Guild raids.
#pragma once

#include "data/records/mail_records.h"
#include "data/records/mode_presets.h"
#include "data/records/season_schedules.h"
#include "data/records/user_account.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_GUILD_RAID_SCHEDULE : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_GUILD_RAID_SCHEDULE;
  P_CG_GUILD_RAID_SCHEDULE() { type = ID; }
};

struct P_CG_GUILD_RAID_USER_INFO : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_GUILD_RAID_USER_INFO;
  P_CG_GUILD_RAID_USER_INFO() { type = ID; }
};

struct P_CG_GUILD_RAID_EQUIP_INFO : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_GUILD_RAID_EQUIP_INFO;
  P_CG_GUILD_RAID_EQUIP_INFO() { type = ID; }
};

struct P_CG_GUILD_RAID_SUPPORT_ITEM : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_GUILD_RAID_SUPPORT_ITEM;
  P_CG_GUILD_RAID_SUPPORT_ITEM() { type = ID; }
  int64_t skillcardSeq = 0;
  int64_t goodsSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(skillcardSeq, goodsSeq);
  }
};

struct P_CG_GUILD_RAID_BUY_TICKET : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_GUILD_RAID_BUY_TICKET;
  P_CG_GUILD_RAID_BUY_TICKET() { type = ID; }
};

struct P_CG_GUILD_RAID_REWARD : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_GUILD_RAID_REWARD;
  P_CG_GUILD_RAID_REWARD() { type = ID; }
};

struct P_CG_GUILD_RAID_EQUIP : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_GUILD_RAID_EQUIP;
  P_CG_GUILD_RAID_EQUIP() { type = ID; }
  std::array<USER_GUILD_RAID_EQUIP_INFO, 4> _equipInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_equipInfo);
  }
};

struct P_GC_GUILD_RAID_SCHEDULE : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_GUILD_RAID_SCHEDULE;
  GUILD_RAID_SCHEDULE current;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(current, current.prevBossID);
  }
};

struct P_GC_GUILD_RAID_USER_INFO : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_GUILD_RAID_USER_INFO;
  USER_GUILD_RAID_INFO userInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userInfo);
  }
};

struct P_GC_GUILD_RAID_EQUIP_INFO : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_GUILD_RAID_EQUIP_INFO;
  std::array<USER_GUILD_RAID_EQUIP_INFO, 4> equipInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(equipInfo);
  }
};

struct P_GC_GUILD_RAID_SUPPORT_ITEM : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_GUILD_RAID_SUPPORT_ITEM;
  int64_t skillcardSeq = 0;
  int64_t goodsSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(skillcardSeq, goodsSeq);
  }
};

struct P_GC_GUILD_RAID_BUY_TICKET : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_GUILD_RAID_BUY_TICKET;
  USER_GUILD_RAID_INFO info;
  WALLET_INFO userWalletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info, userWalletInfo);
  }
};

struct P_GC_GUILD_RAID_REWARD : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_GUILD_RAID_REWARD;
  int32_t success = 0;
  int32_t season = 0;
  int64_t guildRank = 0;
  int64_t guildScore = 0;
  int64_t damageRank = 0;
  int64_t damageScore = 0;
  int64_t peopleCount = 0;
  USER_GUILD_RAID_INFO info;
  std::array<USER_MAIL_INFO, 2> userMailInfoGuildRank;
  std::array<USER_MAIL_INFO, 2> userMailInfoDamageRank;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(success, season, guildRank, guildScore, damageRank, damageScore, peopleCount, info,
           userMailInfoGuildRank, userMailInfoDamageRank);
  }
};
