// What went wrong, on each of the three protocols. When a connection breaks, the client makes one itself.
#pragma once

#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_GC_ERROR : net::Message<Packet_GC::GC_ERROR> {
  int32_t errorCode = 0;  // a PACKET_ERROR_CODE
  int32_t errorValue = 0;
  bool isLock = false;  // it refuses the locked request, which the server need not answer then
  void fields(auto&& f) { FIELDS(errorCode, errorValue, isLock); }
};

struct P_HC_ERROR : net::Message<Packet_HC::HC_ERROR> {
  int32_t errorCode = 0;
  int32_t errorValue = 0;
  void fields(auto&& f) { FIELDS(errorCode, errorValue); }
};

struct P_OC_ERROR : net::Message<Packet_OC::OC_ERROR> {
  int32_t errorCode = 0;
  int32_t errorValue = 0;
  void fields(auto&& f) { FIELDS(errorCode, errorValue); }
};
