// The camp map.
#pragma once

#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_CAMP_EAT_FOOD : net::Request<Packet_CG::CG_CAMP_EAT_FOOD> {
  int32_t eat_food_id = 0;
  int32_t target_block_id = 0;
  int64_t target_player_id = 0;
  void fields(auto&& f) { FIELDS(eat_food_id, target_block_id, target_player_id); }
};

struct P_CG_CAMP_SELECT_FIRE : net::Request<Packet_CG::CG_CAMP_SELECT_FIRE> {
  int32_t fire_power = 0;
  void fields(auto&& f) { FIELDS(fire_power); }
};

struct P_CG_CAMP_CHANGE_FOOD : net::Request<Packet_CG::CG_CAMP_CHANGE_FOOD> {
  int32_t change_food_id = 0;
  void fields(auto&& f) { FIELDS(change_food_id); }
};

struct P_GC_CAMP_STATE : net::MatchMessage<Packet_GC::GC_CAMP_STATE> {
  int32_t infoType = 0;
  int32_t infoState = 0;
  int32_t infoBlockId = 0;
  int64_t infoPlayerId = 0;
  int32_t infoAdditionalValue = 0;
  void fields(auto&& f) { FIELDS(infoType, infoState, infoBlockId, infoPlayerId, infoAdditionalValue); }
};

struct P_GC_CAMP_MATCH_COOK_SEASONING_LIST : net::MatchMessage<Packet_GC::GC_CAMP_MATCH_COOK_SEASONING_LIST> {
  std::array<int32_t, 4> cook_id{};
  std::array<int32_t, 4> seasoning_id{};
  void fields(auto&& f) { FIELDS(cook_id, seasoning_id); }
};

struct P_GC_CAMP_COOK_DATA : net::MatchMessage<Packet_GC::GC_CAMP_COOK_DATA> {
  bool is_cooking = false;
  int32_t cook_id = 0;
  int32_t fire_power = 0;
  int32_t temperature = 0;
  int32_t cooking_remain_turn_count = 0;
  void fields(auto&& f) { FIELDS(is_cooking, cook_id, fire_power, temperature, cooking_remain_turn_count); }
};

struct P_GC_CAMP_SEASONING : net::MatchMessage<Packet_GC::GC_CAMP_SEASONING> {
  int32_t id = 0;
  int32_t have_count = 0;
  int32_t mission_count = 0;
  void fields(auto&& f) { FIELDS(id, have_count, mission_count); }
};

struct P_GC_CAMP_COMPLETE_COOK : net::MatchMessage<Packet_GC::GC_CAMP_COMPLETE_COOK> {
  int32_t cook_id = 0;
  int32_t cook_status = 0;
  int32_t temperature = 0;
  void fields(auto&& f) { FIELDS(cook_id, cook_status, temperature); }
};

struct P_GC_CAMP_NOTIFY_EAT_FOOD : net::MatchMessage<Packet_GC::GC_CAMP_NOTIFY_EAT_FOOD> {
  int32_t food_id = 0;
  int32_t food_status = 0;
  void fields(auto&& f) { FIELDS(food_id, food_status); }
};

struct P_GC_CAMP_ARRIVED_BLOCK : net::MatchMessage<Packet_GC::GC_CAMP_ARRIVED_BLOCK> {
  int32_t block_type = 0;
  void fields(auto&& f) { FIELDS(block_type); }
};

struct P_GC_CAMP_UPGRADE_COOK : net::MatchMessage<Packet_GC::GC_CAMP_UPGRADE_COOK> {
  int32_t cook_id = 0;
  void fields(auto&& f) { FIELDS(cook_id); }
};

struct P_GC_CAMP_UPDATE_TEMPERATURE : net::MatchMessage<Packet_GC::GC_CAMP_UPDATE_TEMPERATURE> {
  int32_t temperature = 0;
  void fields(auto&& f) { FIELDS(temperature); }
};
