// What went wrong, on each of the three protocols. The sockets write these themselves when a connection
// fails.
#pragma once

#include "net/game/packet_base.h"

struct P_GC_ERROR : PACKET_BASE {
  static constexpr int ID = 20002;
  P_GC_ERROR() { type = ID; }
  int32_t errorCode = 0;  // a PACKET_ERROR_CODE
  int32_t errorValue = 0;
  bool isLock = false;  // also ends the wait for an answer
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(errorCode, errorValue, isLock);
  }
};

struct P_HC_ERROR : PACKET_BASE {
  static constexpr int ID = 40002;
  P_HC_ERROR() { type = ID; }
  int32_t errorCode = 0;
  int32_t errorValue = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(errorCode, errorValue);
  }
};

struct P_OC_ERROR : PACKET_BASE {
  static constexpr int ID = 100003;
  P_OC_ERROR() { type = ID; }
  int32_t errorCode = 0;
  int32_t errorValue = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(errorCode, errorValue);
  }
};
