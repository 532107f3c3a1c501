// Research notes and capsules.
#pragma once

#include "data/records/research_records.h"
#include "data/records/user_account.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_USE_CAPSULE : net::Request<Packet_CG::CG_USE_CAPSULE> {
  int32_t chapter_id = 0;
  int32_t use_currency_type = 0;
  int32_t capsule_id = 0;
  int32_t use_quantity = 0;
  void fields(auto&& f) { FIELDS(chapter_id, use_currency_type, capsule_id, use_quantity); }
};

struct P_CG_GET_REWARD_RESEARCH : net::Claim<Packet_CG::CG_GET_REWARD_RESEARCH> {
  int32_t chapter_id = 0;
  int32_t idx = 0;
  void fields(auto&& f) { FIELDS(chapter_id, idx); }
};

struct P_CG_SELL_CAPSULE : net::Request<Packet_CG::CG_SELL_CAPSULE> {
  int32_t chapter_id = 0;
  int32_t quantity = 0;
  void fields(auto&& f) { FIELDS(chapter_id, quantity); }
};

struct P_GC_USER_CAPSULE : net::Message<Packet_GC::GC_USER_CAPSULE> {
  std::vector<USER_RESEARCH_CAPSULE> listCapsules;
  void fields(auto&& f) { f.list(listCapsules); }
};

struct P_GC_USER_RESEARCH_NOTE : net::Message<Packet_GC::GC_USER_RESEARCH_NOTE> {
  std::vector<USER_RESEARCH_NOTE_INFO> listNotes;
  void fields(auto&& f) { f.list(listNotes); }
};

struct P_GC_USER_RESEARCH_LOCKED : net::Message<Packet_GC::GC_USER_RESEARCH_LOCKED> {
  std::vector<USER_RESEARCH_PLAYCOUNT_INFO> listNotesLockInfo;
  void fields(auto&& f) { f.list(listNotesLockInfo); }
};

struct P_GC_USE_CAPSULE : net::Message<Packet_GC::GC_USE_CAPSULE> {
  int32_t currency_type = 0;
  WALLET_INFO wallet_info;
  USER_RESEARCH_CAPSULE capsule;
  USER_RESEARCH_NOTE_INFO user_note_info;
  void fields(auto&& f) { FIELDS(currency_type, wallet_info, capsule, user_note_info); }
};

struct P_GC_GET_REWARD_RESEARCH : net::Message<Packet_GC::GC_GET_REWARD_RESEARCH> {
  int32_t chapter_id = 0;
  int32_t idx = 0;
  USER_RESEARCH_NOTE_INFO user_note;
  void fields(auto&& f) { FIELDS(chapter_id, idx, user_note); }
};

struct P_GC_SELL_CAPSULE : net::Message<Packet_GC::GC_SELL_CAPSULE> {
  USER_RESEARCH_CAPSULE capsule;
  void fields(auto&& f) { FIELDS(capsule); }
};
