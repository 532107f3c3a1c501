// The map of colours.
#pragma once

#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_SELECT_COLORFUL_BLOCK : net::Request<Packet_CG::CG_SELECT_COLORFUL_BLOCK> {
  int32_t blockID = 0;
  void fields(auto&& f) { FIELDS(blockID); }
};

struct P_CG_SELECT_COLORFUL_BLOCK_ONOFF : net::Request<Packet_CG::CG_SELECT_COLORFUL_BLOCK_ONOFF> {
  int32_t selectOption = 0;
  void fields(auto&& f) { FIELDS(selectOption); }
};

struct P_GC_SELECT_COLORFUL_BLOCK_ONOFF : net::MatchMessage<Packet_GC::GC_SELECT_COLORFUL_BLOCK_ONOFF> {};

struct P_GC_SELECT_COLORFUL_BLOCK : net::MatchMessage<Packet_GC::GC_SELECT_COLORFUL_BLOCK> {};
