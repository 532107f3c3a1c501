// World chat and guild chat.
#pragma once

#include "net/game/packet_base.h"
#include "net/game/packet_ids.h"

struct P_CH_PONG : PACKET_BASE {
  // In this header the CH packets are numbered from 30000 and the HC packets from 40000, so a
  // number also tells which of the two groups a packet belongs to.
  static constexpr int ID = 30000;
  P_CH_PONG() { type = ID; }
};

struct P_CH_LOGIN : PACKET_BASE {
  static constexpr int ID = 30001;
  P_CH_LOGIN() { type = ID; }
  // Both versions are filled in when the packet is created, so the sender need not set them and
  // they follow the constants in packet_ids.h.
  int32_t version_CH = Packet_CH::PACKET_VERSION_CH;
  int32_t version_HC = Packet_HC::PACKET_VERSION_HC;
  int64_t accountSeq = 0;
  int32_t checkSum = 0;
  data::Text<1024> authdata;
  // The list has room for exactly 20 accounts, 160 bytes in memory, and no count. Unused entries
  // stay 0, and a longer list has to be cut before it is copied in.
  std::array<int64_t, 20> chatBlockAccountSeqs{};
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(version_CH, version_HC, accountSeq, checkSum, authdata, chatBlockAccountSeqs);
  }
};

struct P_CH_JOIN_ROOM : PACKET_BASE {
  static constexpr int ID = 30002;
  P_CH_JOIN_ROOM() { type = ID; }
  int64_t roomID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(roomID);
  }
};

struct P_CH_LEAVE_ROOM : PACKET_BASE {
  static constexpr int ID = 30003;
  P_CH_LEAVE_ROOM() { type = ID; }
  int64_t roomID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(roomID);
  }
};

struct P_CH_CHAT : PACKET_BASE {
  static constexpr int ID = 30004;
  P_CH_CHAT() { type = ID; }
  int64_t guildSeq = 0;
  std::string chatData;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    // The size is taken from the text on each call, so no stored size can disagree with it. It
    // counts bytes, not letters: "é" in UTF-8 counts as 2.
    int32_t chatSize = std::ssize(chatData);
    FIELDS(chatSize, guildSeq);
    // The text has no fixed length, so it goes last and takes the size that was listed before it.
    f.text(chatData, chatSize);
  }
};

struct P_CH_USER_MEGAPHONE : PACKET_BASE {
  static constexpr int ID = 30005;
  P_CH_USER_MEGAPHONE() { type = ID; }
  std::string chatData;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    int32_t chatSize = std::ssize(chatData);
    FIELDS(chatSize);
    f.text(chatData, chatSize);
  }
};

struct P_CH_GUILD_LOGIN : PACKET_BASE {
  static constexpr int ID = 30006;
  P_CH_GUILD_LOGIN() { type = ID; }
  int32_t version_CH = Packet_CH::PACKET_VERSION_CH;
  int32_t version_HC = Packet_HC::PACKET_VERSION_HC;
  int64_t accountSeq = 0;
  int64_t guildSeq = 0;
  int32_t checkSum = 0;
  data::Text<1024> authdata;
  std::array<int64_t, 20> chatBlockAccountSeqs{};
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    // The guild stands between the account and the checksum, so from there on the layout differs
    // from that of `P_CH_LOGIN`.
    FIELDS(version_CH, version_HC, accountSeq, guildSeq, checkSum, authdata, chatBlockAccountSeqs);
  }
};

struct P_CH_GUILD_CHAT : PACKET_BASE {
  static constexpr int ID = 30009;
  P_CH_GUILD_CHAT() { type = ID; }
  int64_t guildSeq = 0;
  std::string chatData;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    int32_t chatSize = std::ssize(chatData);
    // The guild goes before the size here, while `P_CH_CHAT` has the size first. The two lists
    // cannot be shared, although the members are the same.
    FIELDS(guildSeq, chatSize);
    f.text(chatData, chatSize);
  }
};

struct P_CH_GUILD_JOIN_ROOM : PACKET_BASE {
  // The numbers do not follow the order of declaration: 30009 stands above this one.
  static constexpr int ID = 30007;
  P_CH_GUILD_JOIN_ROOM() { type = ID; }
  int64_t roomID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(roomID);
  }
};

struct P_CH_GUILD_LEAVE_ROOM : PACKET_BASE {
  static constexpr int ID = 30008;
  P_CH_GUILD_LEAVE_ROOM() { type = ID; }
  int64_t roomID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(roomID);
  }
};

struct P_CH_USER_INFO_CHANGED : PACKET_BASE {
  static constexpr int ID = 30012;
  P_CH_USER_INFO_CHANGED() { type = ID; }
};

struct P_HC_PING : PACKET_BASE {
  // Unlike the CH packets, the HC ones have no constructor that copies `ID` into `type`. Creating
  // one does not mark it with its number.
  static constexpr int ID = 40000;
};

struct P_HC_CONNECT_OK : PACKET_BASE {
  static constexpr int ID = 40001;
  int32_t connectedChatServerID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(connectedChatServerID);
  }
};

struct P_HC_LOGIN : PACKET_BASE {
  static constexpr int ID = 40003;
};

struct P_HC_JOIN_ROOM : PACKET_BASE {
  static constexpr int ID = 40004;
  int64_t roomID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(roomID);
  }
};

struct P_HC_LEAVE_ROOM : PACKET_BASE {
  static constexpr int ID = 40005;
  int64_t roomID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(roomID);
  }
};

struct P_HC_CHAT : PACKET_BASE {
  static constexpr int ID = 40006;
  int64_t accountSeq = 0;
  int32_t vipGrade = 0;
  int32_t sex = 0;
  int64_t guildSeq = 0;
  data::Text<61> nickName;
  std::string chatData;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    int32_t chatSize = std::ssize(chatData);
    // The size is listed first but the text comes last, so five other values lie between the two.
    FIELDS(chatSize, accountSeq, vipGrade, sex, guildSeq, nickName);
    f.text(chatData, chatSize);
  }
};

struct P_HC_USER_MEGAPHONE : PACKET_BASE {
  static constexpr int ID = 40007;
  std::string chatData;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    int32_t chatSize = std::ssize(chatData);
    FIELDS(chatSize);
    f.text(chatData, chatSize);
  }
};

struct P_HC_NEW_MEGAPHONE : PACKET_BASE {
  static constexpr int ID = 40008;
  // This text is a member of a fixed type and is listed like a number, without the separate size
  // that `chatData` needs.
  data::Text<128> json;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(json);
  }
};

struct P_HC_GUILD_LOGIN : PACKET_BASE {
  static constexpr int ID = 40009;
};

struct P_HC_GUILD_CHAT : PACKET_BASE {
  static constexpr int ID = 40010;
  int64_t accountSeq = 0;
  int32_t vipGrade = 0;
  int32_t sex = 0;
  data::Text<61> nickName;
  std::string chatData;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    int32_t chatSize = std::ssize(chatData);
    // The list is that of `P_HC_CHAT` without `guildSeq`, so the name follows directly after
    // `sex`.
    FIELDS(chatSize, accountSeq, vipGrade, sex, nickName);
    f.text(chatData, chatSize);
  }
};

struct P_HC_GUILD_NOTIFICATION_JOIN : PACKET_BASE {
  // The five notifications from 40011 to 40015 have the same members in the same order. Only the
  // number tells what happened, so a change to one layout does not reach the other four.
  static constexpr int ID = 40011;
  int64_t accountSeq = 0;
  int32_t vipGrade = 0;
  int32_t sex = 0;
  data::Text<61> nickName;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(accountSeq, vipGrade, sex, nickName);
  }
};

struct P_HC_GUILD_NOTIFICATION_LEAVE : PACKET_BASE {
  static constexpr int ID = 40012;
  int64_t accountSeq = 0;
  int32_t vipGrade = 0;
  int32_t sex = 0;
  data::Text<61> nickName;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(accountSeq, vipGrade, sex, nickName);
  }
};

struct P_HC_GUILD_NOTIFICATION_BANISH : PACKET_BASE {
  static constexpr int ID = 40013;
  int64_t accountSeq = 0;
  int32_t vipGrade = 0;
  int32_t sex = 0;
  data::Text<61> nickName;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(accountSeq, vipGrade, sex, nickName);
  }
};

struct P_HC_GUILD_NOTIFICATION_LOGIN : PACKET_BASE {
  static constexpr int ID = 40014;
  int64_t accountSeq = 0;
  int32_t vipGrade = 0;
  int32_t sex = 0;
  data::Text<61> nickName;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(accountSeq, vipGrade, sex, nickName);
  }
};

struct P_HC_GUILD_NOTIFICATION_LOGOUT : PACKET_BASE {
  static constexpr int ID = 40015;
  int64_t accountSeq = 0;
  int32_t vipGrade = 0;
  int32_t sex = 0;
  data::Text<61> nickName;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(accountSeq, vipGrade, sex, nickName);
  }
};

struct HC_GUILD_NOTIFICATION_CHANGE_GUILDNAME : PACKET_BASE {
  // This one lacks the P_ prefix and also `vipGrade` and `sex`, so it cannot be handled with the
  // layout of the five before it.
  static constexpr int ID = 40016;
  int64_t accountSeq = 0;
  data::Text<61> nickName;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(accountSeq, nickName);
  }
};
