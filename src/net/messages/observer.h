// The relay through which a match is watched. It also passes on the game server's own messages about the
// match.
#pragma once

#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CO_PONG : net::Message<Packet_CO::CO_PONG> {};

struct P_CO_LOGIN : net::Message<Packet_CO::CO_LOGIN> {
  int32_t version_CO = Packet_CO::PACKET_VERSION_CO;
  int32_t version_OC = Packet_OC::PACKET_VERSION_OC;
  int64_t accountSeq = 0;
  int32_t checkSum = 0;
  data::Text<1024> authdata;
  bool startReplayFromBeginning = false;
  void fields(auto&& f) {
    FIELDS(version_CO, version_OC, accountSeq, checkSum, authdata, startReplayFromBeginning);
  }
};

struct P_CO_JOIN_ROOM : net::Message<Packet_CO::CO_JOIN_ROOM> {
  int32_t gameServerID = 0;
  int64_t gameRoomStartTime = 0;
  int64_t gameRoomID = 0;
  void fields(auto&& f) { FIELDS(gameServerID, gameRoomStartTime, gameRoomID); }
};

struct P_CO_LEAVE_ROOM : net::Message<Packet_CO::CO_LEAVE_ROOM> {};

struct P_CO_CHAT : net::Message<Packet_CO::CO_CHAT> {
  std::string chatData;
  void fields(auto&& f) {
    int32_t chatSize = std::ssize(chatData);
    FIELDS(chatSize);
    f.text(chatData, chatSize);
  }
};

struct P_CO_EMOTICON : net::Message<Packet_CO::CO_EMOTICON> {
  int32_t emoticon = 0;
  void fields(auto&& f) { FIELDS(emoticon); }
};

struct P_CO_INGAME_ROOM_INFO : net::Message<Packet_CO::CO_INGAME_ROOM_INFO> {};

struct P_CO_INGAME_CONTINUE_DATA : net::Message<Packet_CO::CO_INGAME_CONTINUE_DATA> {};

struct P_CO_INGAME_DATA : net::Message<Packet_CO::CO_INGAME_DATA> {
  int32_t seq = 0;
  void fields(auto&& f) { FIELDS(seq); }
};

struct P_OC_PING : net::Message<Packet_OC::OC_PING> {};

struct P_OC_CONNECT_OK : net::Message<Packet_OC::OC_CONNECT_OK> {
  int32_t connectedObserverServerID = 0;
  void fields(auto&& f) { FIELDS(connectedObserverServerID); }
};

struct P_OC_LOGIN : net::Message<Packet_OC::OC_LOGIN> {};

struct P_OC_JOIN_ROOM : net::Message<Packet_OC::OC_JOIN_ROOM> {};

struct P_OC_LEAVE_ROOM : net::Message<Packet_OC::OC_LEAVE_ROOM> {
  bool isBreak = false;
  void fields(auto&& f) { FIELDS(isBreak); }
};

struct P_OC_CONTINUE_DATA_END : net::Message<Packet_OC::OC_CONTINUE_DATA_END> {};

struct P_OC_INGAME_DATA_END : net::Message<Packet_OC::OC_INGAME_DATA_END> {};

struct P_OC_CHAT : net::Message<Packet_OC::OC_CHAT> {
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

struct P_OC_EMOTICON : net::Message<Packet_OC::OC_EMOTICON> {
  int32_t emoticon = 0;
  int64_t accountSeq = 0;
  int32_t vipGrade = 0;
  int32_t sex = 0;
  data::Name nickName;
  void fields(auto&& f) { FIELDS(emoticon, accountSeq, vipGrade, sex, nickName); }
};
