// The maps of magic cards and potions.
#pragma once

#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

// Declares the messages about magic cards, magic girl choices and potions as plain data. A request
// takes its id from Packet_CG and a match message from Packet_GC, both fixed at compile time
// through the base. Each struct gives its members a starting value of zero and names them in a
// fields template, so one visitor can walk any of them. A member left out of FIELDS is never
// visited, so a new one has to be added in both places.
struct P_CG_SELECT_MAGIC_CARD : net::Request<Packet_CG::CG_SELECT_MAGIC_CARD> {
  int32_t magicIndex = 0;
  void fields(auto&& f) { FIELDS(magicIndex); }
};

struct P_CG_USE_MAGICCARD : net::Request<Packet_CG::CG_USE_MAGICCARD> {
  int32_t targetBlockId = 0;
  int64_t targetPlayerId = 0;
  void fields(auto&& f) { FIELDS(targetBlockId, targetPlayerId); }
};

struct P_CG_SELECT_MAGIC_GIRL : net::Request<Packet_CG::CG_SELECT_MAGIC_GIRL> {
  int32_t selectIndex = 0;
  void fields(auto&& f) { FIELDS(selectIndex); }
};

struct P_CG_UPDATE_POTION : net::Request<Packet_CG::CG_UPDATE_POTION> {
  int32_t abilityId = 0;
  void fields(auto&& f) { FIELDS(abilityId); }
};

struct P_GC_SELECT_MAGIC_CARD : net::MatchMessage<Packet_GC::GC_SELECT_MAGIC_CARD> {
  int32_t specialId = 0;
  int32_t normalId = 0;
  int32_t spActiveTurn = 0;
  void fields(auto&& f) { FIELDS(specialId, normalId, spActiveTurn); }
};

struct P_GC_SET_MAGIC_CARD : net::MatchMessage<Packet_GC::GC_SET_MAGIC_CARD> {
  int32_t magicCardId = 0;
  int32_t magicCardState = 0;
  int32_t activeTurn = 0;
  void fields(auto&& f) { FIELDS(magicCardId, magicCardState, activeTurn); }
};

// Has the card id and state of P_GC_SET_MAGIC_CARD but no turn.
struct P_GC_USE_MAGIC_CARD : net::MatchMessage<Packet_GC::GC_USE_MAGIC_CARD> {
  int32_t magicCardId = 0;
  int32_t magicCardState = 0;
  void fields(auto&& f) { FIELDS(magicCardId, magicCardState); }
};

struct P_GC_SELECT_MAGIC_GIRL : net::MatchMessage<Packet_GC::GC_SELECT_MAGIC_GIRL> {
  int32_t leftIndex = 0;
  int32_t leftStack = 0;
  int32_t rightIndex = 0;
  int32_t rightStack = 0;
  void fields(auto&& f) { FIELDS(leftIndex, leftStack, rightIndex, rightStack); }
};

struct P_GC_UPDATE_POTION : net::MatchMessage<Packet_GC::GC_UPDATE_POTION> {
  int64_t playerGroupId = 0;
  // The empty braces zero the elements; without them a default-constructed message would hold
  // indeterminate numbers.
  std::array<int32_t, 4> abilityId{};
  std::array<int32_t, 4> itemId{};
  std::array<int32_t, 4> itemCount{};
  int32_t currentAbilityId = 0;
  void fields(auto&& f) { FIELDS(playerGroupId, abilityId, itemId, itemCount, currentAbilityId); }
};
