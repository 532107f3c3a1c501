// What the game server says: team tag tournament, guild raid, damage ladder, block enhancement, landmarks,
// arena and jackpot.
#pragma once

#include "data/records/account_progress.h"
#include "data/records/guild_records.h"
#include "data/records/item_base.h"
#include "data/records/jackpot_records.h"
#include "data/records/lobby_events.h"
#include "data/records/mail_records.h"
#include "data/records/mall_records.h"
#include "data/records/match_extras.h"
#include "data/records/match_history.h"
#include "data/records/match_player.h"
#include "data/records/mode_presets.h"
#include "data/records/research_records.h"
#include "data/records/room_records.h"
#include "data/records/season_schedules.h"
#include "data/records/team_tag_records.h"
#include "data/records/user_account.h"
#include "data/records/user_equip.h"
#include "data/records/user_items.h"
#include "net/game/packet_base.h"

// Defines further server messages, mostly state refreshes and replies for features around the
// match, as data without logic. Each struct extends PACKET_BASE rather than PACKET_GAME_BASE;
// where it adds members, its fields method passes the base members to the visitor and then its own
// in declaration order. Much of the payload is nested records, so the visitor must accept those
// and arrays of them as well as scalars. The arena and jackpot structs at the end also store their
// ID in the inherited type member on construction; the others do not do so here.
struct P_GC_JOIN_TEAM_TAG_ROOM : PACKET_BASE {
  static constexpr int ID = 20438;
  TEAM_TAG_TOURNAMENT_GROUP_INFO _info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_info);
  }
};

struct P_GC_SCHEDULE_TEAM_TAG_TOURNAMENT : PACKET_BASE {
  // IDs in this header do not rise with declaration order: 20438 is followed by 20176, 20177 and
  // 20433. Search for a number before giving it to a new packet, since its neighbours say little
  // about what is taken.
  static constexpr int ID = 20176;
  TEAM_TAG_INFO _teamTagInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_teamTagInfo);
  }
};

struct P_GC_TEAM_TAG_TOURNAMENT_USER_INFO : PACKET_BASE {
  static constexpr int ID = 20177;
  // Starts at -1 so that an untouched flag differs from 0; the group packet that follows does the
  // same.
  int32_t _flag = -1;
  TEAM_TAG_USER_INFO _info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_flag, _info);
  }
};

struct P_GC_TEAM_TAG_TOURNAMENT_GROUP_INFO : PACKET_BASE {
  static constexpr int ID = 20433;
  int32_t _flag = -1;
  TEAM_TAG_TOURNAMENT_GROUP_INFO _info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_flag, _info);
  }
};

struct P_GC_TEAM_TAG_TOURNAMENT_REWARD : PACKET_BASE {
  static constexpr int ID = 20434;
  // Always five entries on the visitor's side. With fewer rewards, the remaining entries travel in
  // whatever state ITEM_BASE starts with.
  std::array<ITEM_BASE, 5> _rewardInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_rewardInfo);
  }
};

struct P_GC_TEAM_TAG_TOURNAMENT_NOTICE_DEFAULT_WIN : PACKET_BASE {
  static constexpr int ID = 20179;
};

struct P_GC_TEAM_TAG_TOURNAMENT_APPLY : PACKET_BASE {
  static constexpr int ID = 20431;
  // Starts at false, so a successful application has to be stated explicitly and an untouched
  // packet reads as a refusal.
  bool _result = false;
  WALLET_INFO _walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_result, _walletInfo);
  }
};

// Carries nothing beyond the base members; the equipment data itself is in
// P_GC_USER_TEAM_TAG_TOURNAMENT_EQUIP_INFO.
struct P_GC_USER_TEAM_TAG_TOURNAMENT_EQUIP : PACKET_BASE {
  static constexpr int ID = 20432;
};

struct P_GC_USER_TEAM_TAG_TOURNAMENT_EQUIP_INFO : PACKET_BASE {
  static constexpr int ID = 20441;
  USER_TOURNAMENT_EQUIP_INFO _equipInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_equipInfo);
  }
};

struct P_GC_TEAM_TAG_GAME_START : PACKET_BASE {
  static constexpr int ID = 20175;
  int64_t sendUser = 0;
  int32_t result = 0;
  int64_t startMoney = 0;
  int64_t gameMoney = 0;
  int32_t multiplyValue = 0;
  // The braces matter: without them the four ints would hold indeterminate values in a
  // default-constructed packet.
  std::array<int32_t, 4> warGroupID{};
  ROOM_INFO roomInfo;
  // The four-entry arrays from here on are parallel: userInfo[2], equipInfo[2] and playInfo[2]
  // belong to the same player. Sorting or compacting one of them alone would mix up the players'
  // data.
  std::array<USER_INFO, 4> userInfo;
  std::array<USER_EQUIP_INFO, 4> equipInfo;
  std::array<USER_PLAY_INFO, 4> playInfo;
  std::array<USER_GAME_RECORD, 4> gameRecordInfo;
  std::array<USER_GUILD_INFO, 4> guildInfo;
  std::array<USER_GAMBLER_INFO, 4> gamblerInfo;
  std::array<USER_NOTE_INFO, 4> noteInfo;
  std::array<USER_BOOST_DATA, 4> boostData;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(sendUser, result, startMoney, gameMoney, multiplyValue, warGroupID, roomInfo, userInfo, equipInfo,
           playInfo, gameRecordInfo, guildInfo, gamblerInfo, noteInfo, boostData);
  }
};

struct P_GC_MISSION_BETTING_SCHEDULE : PACKET_BASE {
  MATCHING_CARD_SCHEDULE scheduleInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(scheduleInfo);
  }
};

// This struct and the two after it add nothing to the base, yet they are distinct types, so
// overloads and templates can tell them apart although their contents are the same.
struct P_GC_USE_DUELIST_FREE_TICKET_CHARACTER : PACKET_BASE {};

struct P_GC_USE_DUELIST_FREE_TICKET_SKILLCARD : PACKET_BASE {};

struct P_GC_USE_DUELIST_FREE_TICKET_GOODS : PACKET_BASE {};

struct P_GC_BUY_SLOT_GOODS : PACKET_BASE {
  static constexpr int ID = 20442;
  int32_t openSlot = 0;
  USER_EQUIP_ITEM_GOODS goodsList;
  WALLET_INFO userWalletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(openSlot, goodsList, userWalletInfo);
  }
};

struct P_GC_GUILD_RAID_SCHEDULE : PACKET_BASE {
  static constexpr int ID = 20443;
  GUILD_RAID_SCHEDULE current;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    // prevBossID is a member of the nested record but is also listed on its own, after the record.
    // A visitor that reads in order stores it into current last, so this value is the one that
    // remains. Dropping it or moving it changes the message format.
    FIELDS(current, current.prevBossID);
  }
};

struct P_GC_GUILD_RAID_USER_INFO : PACKET_BASE {
  static constexpr int ID = 20444;
  USER_GUILD_RAID_INFO userInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userInfo);
  }
};

struct P_GC_GUILD_RAID_EQUIP_INFO : PACKET_BASE {
  static constexpr int ID = 20445;
  std::array<USER_GUILD_RAID_EQUIP_INFO, 4> equipInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(equipInfo);
  }
};

struct P_GC_GUILD_RAID_SUPPORT_ITEM : PACKET_BASE {
  static constexpr int ID = 20446;
  int64_t skillcardSeq = 0;
  int64_t goodsSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(skillcardSeq, goodsSeq);
  }
};

struct P_GC_GUILD_RAID_BUY_TICKET : PACKET_BASE {
  static constexpr int ID = 20448;
  USER_GUILD_RAID_INFO info;
  WALLET_INFO userWalletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info, userWalletInfo);
  }
};

struct P_GC_GUILD_RAID_REWARD : PACKET_BASE {
  static constexpr int ID = 20447;
  int32_t success = 0;
  int32_t season = 0;
  int64_t guildRank = 0;
  int64_t guildScore = 0;
  int64_t damageRank = 0;
  int64_t damageScore = 0;
  int64_t peopleCount = 0;
  USER_GUILD_RAID_INFO info;
  // Guild rank and damage rank have separate mail arrays of two entries each. All four records are
  // visited even if a rank earned no mail, so a receiver must be able to recognise an unused one.
  std::array<USER_MAIL_INFO, 2> userMailInfoGuildRank;
  std::array<USER_MAIL_INFO, 2> userMailInfoDamageRank;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(success, season, guildRank, guildScore, damageRank, damageScore, peopleCount, info,
           userMailInfoGuildRank, userMailInfoDamageRank);
  }
};

struct P_GC_USER_DAMAGE_LADDER_INFO : PACKET_BASE {
  static constexpr int ID = 20154;
  USER_DAMAGE_LADDER_INFO info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info);
  }
};

struct P_GC_USER_DAMAGE_LADDER_REWARD : PACKET_BASE {
  static constexpr int ID = 20494;
  int32_t success = 0;
  int32_t season = 0;
  int64_t rank = 0;
  int64_t score = 0;
  // The same record type that P_GC_USER_DAMAGE_LADDER_INFO carries, so a receiver can update its
  // stored ladder state from the reward message directly.
  USER_DAMAGE_LADDER_INFO info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(success, season, rank, score, info);
  }
};

struct P_GC_REFRESH_BLOCK_ENHANCE_INFO : PACKET_BASE {
  static constexpr int ID = 20195;
  // Each refresh carries all 32 records, even if a single block changed.
  // P_GC_BLOCK_ENHANCE_UPGRADE carries just one.
  std::array<USER_BLOCK_ENHANCE_INFO, 32> info;
  int32_t gachaPoint = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info, gachaPoint);
  }
};

struct P_GC_REFRESH_BLOCK_ENHANCE_SCHEDULE : PACKET_BASE {
  static constexpr int ID = 20196;
  BLOCK_ENHANCE_SCHEDULE current;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(current);
  }
};

struct P_GC_BLOCK_ENHANCE_UPGRADE : PACKET_BASE {
  static constexpr int ID = 20495;
  USER_BLOCK_ENHANCE_INFO info;
  USER_ITEM_OTHER itemInfo;
  WALLET_INFO walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info, itemInfo, walletInfo);
  }
};

struct P_GC_BLOCK_ENHANCE_CLEAR : PACKET_BASE {
  static constexpr int ID = 20496;
  // Identifies the block by number and sends no USER_BLOCK_ENHANCE_INFO, so the receiver has to
  // reset its own record for that block.
  int32_t blockId = 0;
  WALLET_INFO walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(blockId, walletInfo);
  }
};

// Lists no block ids, so nothing in its own members limits which blocks a receiver has to reset.
struct P_GC_BLOCK_ENHANCE_CLEAR_ALL : PACKET_BASE {
  static constexpr int ID = 20497;
  USER_ITEM_OTHER itemInfo;
  WALLET_INFO walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(itemInfo, walletInfo);
  }
};

struct P_GC_ENHANCED_LANDMARK_BUY : PACKET_BASE {
  static constexpr int ID = 20498;
  int32_t landMarkGachaPoint = 0;
  // Fixed at ten entries: a smaller result leaves the trailing ones in their starting state, and
  // the receiver has to tell those from real items.
  std::array<ITEM_BASE, 10> items;
  USER_ITEM_OTHER itemInfo;
  WALLET_INFO walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(landMarkGachaPoint, items, itemInfo, walletInfo);
  }
};

struct P_GC_ENHANCED_LANDMARK_UPGRADE : PACKET_BASE {
  static constexpr int ID = 20499;
  USER_ITEM_LANDMARK landmark;
  USER_ITEM_OTHER brick;
  WALLET_INFO walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(landmark, brick, walletInfo);
  }
};

struct P_GC_ENHANCED_LANDMARK_BREAKTHROUGH : PACKET_BASE {
  static constexpr int ID = 20500;
  USER_ITEM_LANDMARK landmark;
  USER_ITEM_OTHER piece;
  WALLET_INFO walletInfo;
  // P_GC_ENHANCED_LANDMARK_UPGRADE has no such member. Here the block's record comes along, so the
  // receiver can update landmark and block from one message.
  USER_BLOCK_ENHANCE_INFO blockEnhanceInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(landmark, piece, walletInfo, blockEnhanceInfo);
  }
};

struct P_GC_ENHANCED_LANDMARK_EQUIP : PACKET_BASE {
  static constexpr int ID = 20501;
  // Both members have the same type, so swapping them in an assignment or in the list would
  // compile and silently exchange the equipped with the unequipped block.
  USER_BLOCK_ENHANCE_INFO equipLandMark;
  USER_BLOCK_ENHANCE_INFO unequipLandMark;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(equipLandMark, unequipLandMark);
  }
};

struct P_GC_ENHANCED_LANDMARK_PIECE_SELL : PACKET_BASE {
  static constexpr int ID = 20502;
  // Room for ten piece records against a single brick record, so one message can report several
  // pieces sold at once.
  std::array<USER_ITEM_OTHER, 10> pieceItem;
  USER_ITEM_OTHER brickItem;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(pieceItem, brickItem);
  }
};

struct P_GC_BUY_BRICK_MALL : PACKET_BASE {
  static constexpr int ID = 20260;
  int64_t mallSeq = 0;
  int32_t productID = 0;
  REWARD_ITEM_INFO rewardItemInfo;
  USER_ITEM_OTHER brickItemInfo;
  USER_MALL_INFO userMallInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mallSeq, productID, rewardItemInfo, brickItemInfo, userMallInfo);
  }
};

struct P_GC_UPDATE_LANDMARK_ITEM : PACKET_BASE {
  static constexpr int ID = 20200;
  USER_ITEM_LANDMARK landMarkItemInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(landMarkItemInfo);
  }
};

struct P_GC_REFRESH_UP_DOWN_INFO : PACKET_BASE {
  static constexpr int ID = 20191;
  USER_UP_DOWN_INFO _info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_info);
  }
};

// Has the same payload as P_GC_REFRESH_UP_DOWN_INFO; only the ID, 20485 against 20191, separates a
// throw from a plain refresh.
struct P_GC_UP_DOWN_THROW : PACKET_BASE {
  static constexpr int ID = 20485;
  USER_UP_DOWN_INFO _info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_info);
  }
};

struct P_GC_UP_DOWN_SELECT : PACKET_BASE {
  static constexpr int ID = 20486;
  USER_UP_DOWN_INFO _info;
  std::array<ITEM_BASE, 2> _reward;
  // Visited last and independently of _reward, whose two entries travel even when this is false.
  // Check it before using them.
  bool _isSuccess = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_info, _reward, _isSuccess);
  }
};

struct P_GC_REFRESH_LP_BURNING_SCHEDULE : PACKET_BASE {
  static constexpr int ID = 20190;
  SCHEDULE_LP_BURNNING _scheduleInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_scheduleInfo);
  }
};

struct P_GC_REFRESH_LP_BURNNING_INFO : PACKET_BASE {
  static constexpr int ID = 20192;
  USER_LP_BURNING_INFO _info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_info);
  }
};

// Sends the whole record instead of just the changed setting, with the same layout as
// P_GC_REFRESH_LP_BURNNING_INFO, so a receiver can store both in the same way.
struct P_GC_LP_BURNNING_TOGGLE : PACKET_BASE {
  static constexpr int ID = 20487;
  USER_LP_BURNING_INFO _info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_info);
  }
};

struct P_GC_MATCHUP_ARENA_EQUIP : PACKET_BASE {
  static constexpr int ID = 20488;
  // The body runs after the base and the member initializers, so it overrides any type the base
  // has set. Having a constructor also means the struct is not an aggregate and cannot be filled
  // by listing its members in braces.
  P_GC_MATCHUP_ARENA_EQUIP() { type = ID; }
  USER_MATCHUP_ARENA_EQUIP_INFO _info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_info);
  }
};

struct P_GC_MATCHUP_ARENA_EQUIP_INFO : PACKET_BASE {
  static constexpr int ID = 20193;
  // ID resolves to this struct's own constant, here 20193, which is what separates it from
  // P_GC_MATCHUP_ARENA_EQUIP with its identical payload.
  P_GC_MATCHUP_ARENA_EQUIP_INFO() { type = ID; }
  USER_MATCHUP_ARENA_EQUIP_INFO _info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_info);
  }
};

struct P_GC_MATCHUP_ARENA_GIVEUP : PACKET_BASE {
  static constexpr int ID = 20489;
  P_GC_MATCHUP_ARENA_GIVEUP() { type = ID; }
  int32_t result = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(result);
  }
};

struct P_GC_REFRESH_JACKPOT_INFO : PACKET_BASE {
  static constexpr int ID = 20194;
  P_GC_REFRESH_JACKPOT_INFO() { type = ID; }
  USER_JACKPOT_INFO _info;
  int64_t _accumedVey = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_info, _accumedVey);
  }
};

struct P_GC_JACKPOT_BUY : PACKET_BASE {
  static constexpr int ID = 20491;
  P_GC_JACKPOT_BUY() { type = ID; }
  USER_JACKPOT_INFO _info;
  // Sits between the two members shared with P_GC_REFRESH_JACKPOT_INFO. A reader written for that
  // packet would therefore go wrong at the second member here.
  JACKPOT_INFO _jackpot;
  int64_t _accumedVey = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_info, _jackpot, _accumedVey);
  }
};

struct P_GC_JACKPOT_RECEIVE_HISTORY_REWARD : PACKET_BASE {
  static constexpr int ID = 20492;
  P_GC_JACKPOT_RECEIVE_HISTORY_REWARD() { type = ID; }
  // The season is all this reply adds to the base; the reward itself is not among its members.
  int32_t season = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(season);
  }
};
