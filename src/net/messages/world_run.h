// The world run.
#pragma once

#include "data/records/item_base.h"
#include "data/records/season_schedules.h"
#include "data/records/world_run.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

// Carries a run across the board: its schedule, its start, the cards, the steps that follow and
// the rewards. Start, cleared mission, turn end and reward bring a whole USER_WORLD_RUN_INFO,
// while the steps between them tell only what has changed. Since the client plays those steps one
// after the other, they have to be sent in the order in which they happened.
struct P_CG_REFRESH_WORLD_RUN_SCHEDULE : net::Question<Packet_CG::CG_REFRESH_WORLD_RUN_SCHEDULE> {};

struct P_CG_WORLD_RUN_REWARD : net::Claim<Packet_CG::CG_WORLD_RUN_REWARD> {};

// A card in the hand: the row of `worldrun_card_info`.
struct CARD_RUN_DATA {
  int32_t cardRunInfoID = 0;
  // Compares the row alone, so two cards of the same row are equal and a search through a hand
  // cannot tell them apart.
  bool operator==(const CARD_RUN_DATA&) const = default;
  void fields(auto&& f) { FIELDS(cardRunInfoID); }
};

// What has moved the character, or dealt the card.
struct WORLD_RUN_DIRECTION {
  // clang-format off
  enum Type : int32_t {
    // The values count up from 0 by position, which makes BLOCK_TWOFORWARD 1, CARD_TELEPORT_ALL 18
    // and MAX 24. They travel as plain numbers in eDirection, so a new entry belongs just before
    // MAX; anywhere else it would shift the meaning of those after it. BLOCK_TELEPORT is 22, in
    // the midst of the cards, so a range check cannot separate blocks from cards.
    WORLD_RUN_DIRECTION_NONE, BLOCK_TWOFORWARD, BLOCK_DOUBLE, BLOCK_JUMP, BLOCK_ACTIONPOINT, BLOCK_ANGEL,
    BLOCK_ROLLBACK, BLOCK_PRISON, BLOCK_TORNADO, BLOCK_ONEBACKWARD, BLOCK_POINT, BLOCK_KEY, BLOCK_NUMBER,
    BLOCK_EMPTY, BLOCK_START, BLOCK_PRECIPICE, BLOCK_PICKPOCKET, BLOCK_DEVIL, CARD_TELEPORT_ALL,
    CARD_TELEPORT_SIDE_3, CARD_FIND_BACK_NEAREST_HELP_BOCK, CARD_FIND_FORWARD_NEAREST_ITEM_BLOCK,
    BLOCK_TELEPORT, CARD_MOVE_1_TO_12, MAX
  };
  // clang-format on
};

struct P_CG_WORLD_RUN_START : net::Request<Packet_CG::CG_WORLD_RUN_START> {};

struct P_CG_WORLD_RUN_GET_CARD : net::Request<Packet_CG::CG_WORLD_RUN_GET_CARD> {};

struct P_CG_WORLD_RUN_USE_CARD : net::Request<Packet_CG::CG_WORLD_RUN_USE_CARD> {
  CARD_RUN_DATA cardRunData;
  // Stays at -1 for the other cards, since 0 would look like a block.
  int32_t targetBlockIndex = -1;  // for cards that ask where to
  void fields(auto&& f) { FIELDS(cardRunData, targetBlockIndex); }
};

struct P_GC_REFRESH_WORLD_RUN_SCHEDULE : net::Message<Packet_GC::GC_REFRESH_WORLD_RUN_SCHEDULE> {
  WORLD_RUN_SCHEDULE info;
  void fields(auto&& f) { FIELDS(info); }
};

struct P_GC_WORLD_RUN_REWARD : net::Message<Packet_GC::GC_WORLD_RUN_REWARD> {
  int32_t rank = 0;
  USER_WORLD_RUN_INFO info;
  WORLD_RUN_SCHEDULE scheduleInfo;
  // Stage and rank rewards are kept apart, five places each, with no count to say how many are
  // used.
  std::array<REWARD_ITEM_INFO, 5> stageRewardItem;
  std::array<REWARD_ITEM_INFO, 5> rankRewardITem;
  void fields(auto&& f) { FIELDS(rank, info, scheduleInfo, stageRewardItem, rankRewardITem); }
};

struct P_GC_WORLD_RUN_START : net::Message<Packet_GC::GC_WORLD_RUN_START> {
  USER_WORLD_RUN_INFO worldRunData;
  void fields(auto&& f) { FIELDS(worldRunData); }
};

// --- what happens in a run. The client plays these one after the other.

struct P_GC_WORLD_RUN_GET_CARD : net::Message<Packet_GC::GC_WORLD_RUN_GET_CARD> {
  CARD_RUN_DATA cardRunData;
  // A WORLD_RUN_DIRECTION::Type sent as a plain int32_t. The default 0 is
  // WORLD_RUN_DIRECTION_NONE.
  int32_t eDirection = 0;
  void fields(auto&& f) { FIELDS(cardRunData, eDirection); }
};

struct P_GC_WORLD_RUN_USE_CARD : net::Message<Packet_GC::GC_WORLD_RUN_USE_CARD> {
  CARD_RUN_DATA cardRunData;
  void fields(auto&& f) { FIELDS(cardRunData); }
};

// A block has taken a card; -1 when there was none to take.
struct P_GC_WORLD_RUN_REMOVE_CARD : net::Message<Packet_GC::GC_WORLD_RUN_REMOVE_CARD> {
  // A new CARD_RUN_DATA has the id 0, not -1, so the sender must set -1 itself when no card was
  // taken.
  CARD_RUN_DATA cardRunData;
  void fields(auto&& f) { FIELDS(cardRunData); }
};

// Has the same three members as P_GC_WORLD_RUN_CHANGE_CARD. Only the packet id tells the client
// whether the hand is gone as well.
struct P_GC_REFRESH_WORLD_RUN_POWER : net::Message<Packet_GC::GC_REFRESH_WORLD_RUN_POWER> {
  int32_t changePowerCount = 0;
  int64_t powerChargeTime = 0;
  int32_t powerCount = 0;
  void fields(auto&& f) { FIELDS(changePowerCount, powerChargeTime, powerCount); }
};

// A block has taken the whole hand and gives power for it.
struct P_GC_WORLD_RUN_CHANGE_CARD : net::Message<Packet_GC::GC_WORLD_RUN_CHANGE_CARD> {
  int32_t changePowerCount = 0;
  int64_t powerChargeTime = 0;
  int32_t powerCount = 0;
  void fields(auto&& f) { FIELDS(changePowerCount, powerChargeTime, powerCount); }
};

struct P_GC_WORLD_RUN_MOVE : net::Message<Packet_GC::GC_WORLD_RUN_MOVE> {
  int32_t distance = 0;  // below 0: backwards
  int32_t characterCurrentIndex = 0;
  // Tells cards from other causes without a look at eDirection, which names the exact one. The two
  // are set separately and have to agree.
  bool byCard = false;
  int32_t eDirection = 0;
  void fields(auto&& f) { FIELDS(distance, characterCurrentIndex, byCard, eDirection); }
};

struct P_GC_WORLD_RUN_TELEPORT : net::Message<Packet_GC::GC_WORLD_RUN_TELEPORT> {
  // Starts at -1 while characterCurrentIndex starts at 0, so a target that was never set stays
  // recognisable.
  int32_t targetBlockIndex = -1;
  int32_t characterCurrentIndex = 0;
  int32_t eDirection = 0;
  void fields(auto&& f) { FIELDS(targetBlockIndex, characterCurrentIndex, eDirection); }
};

struct P_GC_WORLD_RUN_HALFHALF_BLOCK : net::Message<Packet_GC::GC_WORLD_RUN_HALFHALF_BLOCK> {
  int32_t blockIndex = 0;
  int32_t changedBlockId = 0;
  void fields(auto&& f) { FIELDS(blockIndex, changedBlockId); }
};

struct P_GC_WORLD_RUN_GET_ITEM : net::Message<Packet_GC::GC_WORLD_RUN_GET_ITEM> {
  int32_t blockIndex = 0;
  int32_t WorldRunEnumBlock = 0;  // BLOCK_RUN_INFO::BLOCK
  void fields(auto&& f) { FIELDS(blockIndex, WorldRunEnumBlock); }
};

// How far the stage's mission is.
struct P_GC_REFRESH_CLEAR_MISSION : net::Message<Packet_GC::GC_REFRESH_CLEAR_MISSION> {
  int32_t changeMissionKey = 0;
  int32_t changeMissionPoint = 0;
  int32_t missionPoint = 0;
  int32_t changeMissionPassStart = 0;
  int32_t missionPassStart = 0;
  int32_t changeOrderNumberIndex = 0;
  // Takes its length from USER_WORLD_RUN_INFO, so this list and the one in the run cannot drift
  // apart in size. The braces start every number at 0.
  std::array<int32_t, USER_WORLD_RUN_INFO::MAX_MISSION_ORDER_NUMBER> missionOrderNumber{};
  int32_t missionEradicateDevilBlockIndex = 0;
  int32_t missionMoveCharacterCount = 0;
  int32_t missionEradicateDevilCount = 0;
  void fields(auto&& f) {
    FIELDS(changeMissionKey, changeMissionPoint, missionPoint, changeMissionPassStart, missionPassStart,
           changeOrderNumberIndex, missionOrderNumber, missionEradicateDevilBlockIndex,
           missionMoveCharacterCount, missionEradicateDevilCount);
  }
};

struct P_GC_WORLD_RUN_RESET_MISSION : net::Message<Packet_GC::GC_WORLD_RUN_RESET_MISSION> {
  int32_t missionType = 0;  // MISSION_RUN_INFO::Mission
  // Is -1 unless a block is set, because 0 would read as an index.
  int32_t blockIndex = -1;
  void fields(auto&& f) { FIELDS(missionType, blockIndex); }
};

// The answer to a cleared mission: the run as it is when the next stage begins.
struct P_GC_WORLD_RUN_CLEAR_MISSION : net::Message<Packet_GC::GC_WORLD_RUN_CLEAR_MISSION> {
  USER_WORLD_RUN_INFO worldRunData;
  int32_t rank = 0;  // counted from 0
  void fields(auto&& f) { FIELDS(worldRunData, rank); }
};

struct P_GC_WORLD_RUN_TURN_END : net::Message<Packet_GC::GC_WORLD_RUN_TURN_END> {
  int32_t turn = 0;
  // The whole run and not a difference, so the client can replace its copy once the steps of the
  // turn are played.
  USER_WORLD_RUN_INFO worldRunData;
  void fields(auto&& f) { FIELDS(turn, worldRunData); }
};
