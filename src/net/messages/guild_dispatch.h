// The places that the guild visits, the supplies for them and the rewards.
#pragma once

#include "data/records/guild_records.h"
#include "data/records/item_base.h"
#include "data/records/user_items.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

// The `errorValue` with which the server refuses a request about them.
struct DISPATCH_REFUSAL {
  // Has the same int32_t type as errorValue and is unscoped, so the two compare without a cast: an
  // errorValue of -22 equals DISPATCH_REFUSAL::OUTDATED. The surrounding struct keeps the short
  // names out of the global scope.
  enum Type : int32_t { TOO_FEW_COINS = -2, REFUSED = -3, OUTDATED = -22 };
};

struct P_CG_GUILD_DISPATCH_INFO : net::Question<Packet_CG::CG_GUILD_DISPATCH_INFO> {};

struct P_CG_GUILD_DISPATCH_SEND : net::Request<Packet_CG::CG_GUILD_DISPATCH_SEND> {
  // A choice takes all three numbers: the index, the time preset and the dispatch id. As each
  // defaults to 0, a forgotten one goes out looking like a real choice of 0.
  int32_t select_Index = 0;
  int32_t select_time_preset = 0;
  int32_t select_dispatch_id = 0;
  void fields(auto&& f) { FIELDS(select_Index, select_time_preset, select_dispatch_id); }
};

struct P_CG_GUILD_DISPATCH_SUPPORT : net::Request<Packet_CG::CG_GUILD_DISPATCH_SUPPORT> {};

struct P_CG_GUILD_DISPATCH_REWARD : net::Claim<Packet_CG::CG_GUILD_DISPATCH_REWARD> {};

struct P_CG_GUILD_DISPATCH_CHANGE_REWARD : net::Request<Packet_CG::CG_GUILD_DISPATCH_CHANGE_REWARD> {
  int32_t selectIndex = 0;
  void fields(auto&& f) { FIELDS(selectIndex); }
};

struct P_CG_GUILD_DISPATCH_REWARD_INFO : net::Question<Packet_CG::CG_GUILD_DISPATCH_REWARD_INFO> {};

struct P_CG_GUILD_DISPATCH_USER_INFO : net::Question<Packet_CG::CG_GUILD_DISPATCH_USER_INFO> {};

// A claim, while the ordinary change of reward is a request, although both send just an index. The
// answers differ as well: only the ordinary one has changeDispatchCount.
struct P_CG_GUILD_DISPATCH_CHANGE_REWARD_FREE : net::Claim<Packet_CG::CG_GUILD_DISPATCH_CHANGE_REWARD_FREE> {
  int32_t selectIndex = 0;
  void fields(auto&& f) { FIELDS(selectIndex); }
};

struct P_GC_GUILD_DISPATCH_INFO : net::Message<Packet_GC::GC_GUILD_DISPATCH_INFO> {
  GUILD_DISPATCH_INFO info;
  void fields(auto&& f) { FIELDS(info); }
};

struct P_GC_GUILD_DISPATCH_REWARD_INFO : net::Message<Packet_GC::GC_GUILD_DISPATCH_REWARD_INFO> {
  // All five reward records come at once here; the answers to sending, support and changing bring
  // a single one.
  std::array<GUILD_DISPATCH_REWARD_INFO, 5> info;
  void fields(auto&& f) { FIELDS(info); }
};

struct P_GC_GUILD_DISPATCH_SEND : net::Message<Packet_GC::GC_GUILD_DISPATCH_SEND> {
  GUILD_DISPATCH_INFO info;
  // Sending changes both the dispatch and a reward, so both records return together and no further
  // question is needed.
  GUILD_DISPATCH_REWARD_INFO rewardInfo;
  void fields(auto&& f) { FIELDS(info, rewardInfo); }
};

struct P_GC_GUILD_DISPATCH_SUPPORT : net::Message<Packet_GC::GC_GUILD_DISPATCH_SUPPORT> {
  GUILD_DISPATCH_REWARD_INFO info;
  // The item record comes with the support answer so that the client's stock can follow the
  // change.
  USER_ITEM_OTHER itemInfo;
  void fields(auto&& f) { FIELDS(info, itemInfo); }
};

struct P_GC_GUILD_DISPATCH_CHANGE_REWARD : net::Message<Packet_GC::GC_GUILD_DISPATCH_CHANGE_REWARD> {
  GUILD_DISPATCH_REWARD_INFO info;
  int32_t changeDispatchCount = 0;
  void fields(auto&& f) { FIELDS(info, changeDispatchCount); }
};

struct P_GC_GUILD_DISPATCH_REWARD : net::Message<Packet_GC::GC_GUILD_DISPATCH_REWARD> {
  ITEM_BASE reward;
  GUILD_DISPATCH_USER_INFO info;
  // Separate from reward above: one item there, and up to three more here.
  std::array<ITEM_BASE, 3> masterRewardInfo;
  void fields(auto&& f) { FIELDS(reward, info, masterRewardInfo); }
};

struct P_GC_GUILD_DISPATCH_USER_INFO : net::Message<Packet_GC::GC_GUILD_DISPATCH_USER_INFO> {
  // Five records, where the reward answer brings only one of the same type.
  std::array<GUILD_DISPATCH_USER_INFO, 5> info;
  void fields(auto&& f) { FIELDS(info); }
};

struct P_GC_GUILD_DISPATCH_CHANGE_REWARD_FREE
    : net::Message<Packet_GC::GC_GUILD_DISPATCH_CHANGE_REWARD_FREE> {
  GUILD_DISPATCH_REWARD_INFO info;
  void fields(auto&& f) { FIELDS(info); }
};
