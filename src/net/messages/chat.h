// World chat and guild chat.
#pragma once

#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CH_PONG : net::Message<Packet_CH::CH_PONG> {};

struct P_CH_LOGIN : net::Message<Packet_CH::CH_LOGIN> {
  int32_t version_CH = Packet_CH::PACKET_VERSION_CH;
  int32_t version_HC = Packet_HC::PACKET_VERSION_HC;
  int64_t accountSeq = 0;
  int32_t checkSum = 0;
  data::Text<1024> authdata;
  std::array<int64_t, 20> chatBlockAccountSeqs{};
  void fields(auto&& f) {
    FIELDS(version_CH, version_HC, accountSeq, checkSum, authdata, chatBlockAccountSeqs);
  }
};

struct P_CH_JOIN_ROOM : net::Message<Packet_CH::CH_JOIN_ROOM> {
  int64_t roomID = 0;
  void fields(auto&& f) { FIELDS(roomID); }
};

struct P_CH_LEAVE_ROOM : net::Message<Packet_CH::CH_LEAVE_ROOM> {
  int64_t roomID = 0;
  void fields(auto&& f) { FIELDS(roomID); }
};

struct P_CH_CHAT : net::Message<Packet_CH::CH_CHAT> {
  int64_t guildSeq = 0;
  std::string chatData;
  void fields(auto&& f) {
    int32_t chatSize = std::ssize(chatData);
    FIELDS(chatSize, guildSeq);
    f.text(chatData, chatSize);
  }
};

struct P_CH_USER_MEGAPHONE : net::Message<Packet_CH::CH_USER_MEGAPHONE> {
  std::string chatData;
  void fields(auto&& f) {
    int32_t chatSize = std::ssize(chatData);
    FIELDS(chatSize);
    f.text(chatData, chatSize);
  }
};

struct P_CH_GUILD_LOGIN : net::Message<Packet_CH::CH_GUILD_LOGIN> {
  int32_t version_CH = Packet_CH::PACKET_VERSION_CH;
  int32_t version_HC = Packet_HC::PACKET_VERSION_HC;
  int64_t accountSeq = 0;
  int64_t guildSeq = 0;
  int32_t checkSum = 0;
  data::Text<1024> authdata;
  std::array<int64_t, 20> chatBlockAccountSeqs{};
  void fields(auto&& f) {
    FIELDS(version_CH, version_HC, accountSeq, guildSeq, checkSum, authdata, chatBlockAccountSeqs);
  }
};

struct P_CH_GUILD_CHAT : net::Message<Packet_CH::CH_GUILD_CHAT> {
  int64_t guildSeq = 0;
  std::string chatData;
  void fields(auto&& f) {
    int32_t chatSize = std::ssize(chatData);
    FIELDS(guildSeq, chatSize);
    f.text(chatData, chatSize);
  }
};

struct P_CH_GUILD_JOIN_ROOM : net::Message<Packet_CH::CH_GUILD_JOIN_ROOM> {
  int64_t roomID = 0;
  void fields(auto&& f) { FIELDS(roomID); }
};

struct P_CH_GUILD_LEAVE_ROOM : net::Message<Packet_CH::CH_GUILD_LEAVE_ROOM> {
  int64_t roomID = 0;
  void fields(auto&& f) { FIELDS(roomID); }
};

struct P_CH_USER_INFO_CHANGED : net::Message<Packet_CH::CH_USER_INFO_CHANGED> {};

struct P_HC_PING : net::Message<Packet_HC::HC_PING> {};

struct P_HC_CONNECT_OK : net::Message<Packet_HC::HC_CONNECT_OK> {
  int32_t connectedChatServerID = 0;
  void fields(auto&& f) { FIELDS(connectedChatServerID); }
};

struct P_HC_LOGIN : net::Message<Packet_HC::HC_LOGIN> {};

struct P_HC_JOIN_ROOM : net::Message<Packet_HC::HC_JOIN_ROOM> {
  int64_t roomID = 0;
  void fields(auto&& f) { FIELDS(roomID); }
};

struct P_HC_LEAVE_ROOM : net::Message<Packet_HC::HC_LEAVE_ROOM> {
  int64_t roomID = 0;
  void fields(auto&& f) { FIELDS(roomID); }
};

struct P_HC_CHAT : net::Message<Packet_HC::HC_CHAT> {
  int64_t accountSeq = 0;
  int32_t vipGrade = 0;
  int32_t sex = 0;
  int64_t guildSeq = 0;
  data::Name nickName;
  std::string chatData;
  void fields(auto&& f) {
    int32_t chatSize = std::ssize(chatData);
    FIELDS(chatSize, accountSeq, vipGrade, sex, guildSeq, nickName);
    f.text(chatData, chatSize);
  }
};

struct P_HC_USER_MEGAPHONE : net::Message<Packet_HC::HC_USER_MEGAPHONE> {
  std::string chatData;
  void fields(auto&& f) {
    int32_t chatSize = std::ssize(chatData);
    FIELDS(chatSize);
    f.text(chatData, chatSize);
  }
};

struct P_HC_NEW_MEGAPHONE : net::Message<Packet_HC::HC_NEW_MEGAPHONE> {
  data::Text<128> json;
  void fields(auto&& f) { FIELDS(json); }
};

struct P_HC_GUILD_LOGIN : net::Message<Packet_HC::HC_GUILD_LOGIN> {};

struct P_HC_GUILD_CHAT : net::Message<Packet_HC::HC_GUILD_CHAT> {
  int64_t accountSeq = 0;
  int32_t vipGrade = 0;
  int32_t sex = 0;
  data::Name nickName;
  std::string chatData;
  void fields(auto&& f) {
    int32_t chatSize = std::ssize(chatData);
    FIELDS(chatSize, accountSeq, vipGrade, sex, nickName);
    f.text(chatData, chatSize);
  }
};

struct P_HC_GUILD_NOTIFICATION_BASE : PACKET_BASE {
  int64_t accountSeq = 0;
  int32_t vipGrade = 0;
  int32_t sex = 0;
  data::Name nickName;
  void fields(auto&& f) { FIELDS(accountSeq, vipGrade, sex, nickName); }
};

struct P_HC_GUILD_NOTIFICATION_JOIN
    : net::Message<Packet_HC::HC_GUILD_NOTIFICATION_JOIN, P_HC_GUILD_NOTIFICATION_BASE> {};
struct P_HC_GUILD_NOTIFICATION_LEAVE
    : net::Message<Packet_HC::HC_GUILD_NOTIFICATION_LEAVE, P_HC_GUILD_NOTIFICATION_BASE> {};
struct P_HC_GUILD_NOTIFICATION_BANISH
    : net::Message<Packet_HC::HC_GUILD_NOTIFICATION_BANISH, P_HC_GUILD_NOTIFICATION_BASE> {};
struct P_HC_GUILD_NOTIFICATION_LOGIN
    : net::Message<Packet_HC::HC_GUILD_NOTIFICATION_LOGIN, P_HC_GUILD_NOTIFICATION_BASE> {};
struct P_HC_GUILD_NOTIFICATION_LOGOUT
    : net::Message<Packet_HC::HC_GUILD_NOTIFICATION_LOGOUT, P_HC_GUILD_NOTIFICATION_BASE> {};

struct HC_GUILD_NOTIFICATION_CHANGE_GUILDNAME
    : net::Message<Packet_HC::HC_GUILD_NOTIFICATION_CHANGE_GUILDNAME> {
  int64_t accountSeq = 0;
  data::Name nickName;
  void fields(auto&& f) { FIELDS(accountSeq, nickName); }
};
