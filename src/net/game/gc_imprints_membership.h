// What the game server says: other mail, world run, tournament equipment, imprints, membership, mastery and
// direct rooms.
#pragma once

#include "data/records/account_progress.h"
#include "data/records/codec.h"
#include "data/records/guild_records.h"
#include "data/records/item_base.h"
#include "data/records/mail_records.h"
#include "data/records/mall_records.h"
#include "data/records/mastery_records.h"
#include "data/records/match_extras.h"
#include "data/records/match_history.h"
#include "data/records/match_player.h"
#include "data/records/membership_records.h"
#include "data/records/research_records.h"
#include "data/records/room_records.h"
#include "data/records/season_schedules.h"
#include "data/records/tournament_records.h"
#include "data/records/user_account.h"
#include "data/records/user_equip.h"
#include "data/records/user_items.h"
#include "data/records/world_run.h"
#include "net/game/packet_base.h"

struct P_GC_TRANSCEND_CHARACTER_FIX : PACKET_BASE {
  static constexpr int ID = 20388;
  USER_ITEM_CHARACTER resultUserItemCharacter;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(resultUserItemCharacter);
  }
};

// One page of a longer list: the page number, the number of the last page and 20 fixed slots. At
// 20 a page, 45 entries would take three pages, with 5 slots used on the last.
struct P_GC_USER_MAIL_ETC_LIST : PACKET_BASE {
  static constexpr int ID = 20152;
  int32_t reqPageNum = 0;
  int32_t maxPageNum = 0;
  std::array<USER_MAIL_ETC_INFO, 20> info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(reqPageNum, maxPageNum, info);
  }
};

// mailSeq travels next to the full mail record, so a handler can read the number without looking
// inside the record.
struct P_GC_RECEIVE_MAIL_ETC : PACKET_BASE {
  static constexpr int ID = 20389;
  int64_t mailSeq = 0;
  USER_MAIL_ETC_INFO userMail;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mailSeq, userMail);
  }
};

struct P_GC_REFRESH_WORLD_RUN_SCHEDULE : PACKET_BASE {
  static constexpr int ID = 20137;
  WORLD_RUN_SCHEDULE info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info);
  }
};

struct P_GC_WORLD_RUN_REWARD : PACKET_BASE {
  static constexpr int ID = 20391;
  int32_t rank = 0;
  USER_WORLD_RUN_INFO info;
  WORLD_RUN_SCHEDULE scheduleInfo;
  // This and rankRewardITem have the same type and length, so only their order in FIELDS keeps
  // stage and rank rewards apart.
  std::array<REWARD_ITEM_INFO, 5> stageRewardItem;
  std::array<REWARD_ITEM_INFO, 5> rankRewardITem;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(rank, info, scheduleInfo, stageRewardItem, rankRewardITem);
  }
};

// Adds no members and no fields() of its own, so the inherited one sends just the base part; the
// arrival of this ID is the whole message. The equipment itself has a separate packet,
// P_GC_USER_TOURNAMENT_EQUIP_INFO.
struct P_GC_USER_TOURNAMENT_EQUIP : PACKET_BASE {
  static constexpr int ID = 20392;
};

struct P_GC_USER_LEAGUE_TOURNAMENT_EQUIP : PACKET_BASE {
  static constexpr int ID = 20393;
};

struct P_GC_USER_TOURNAMENT_EQUIP_INFO : PACKET_BASE {
  static constexpr int ID = 20435;
  // Four entries here but three in the league and final variants, so code shared between them
  // should take the length from the array and not assume four.
  std::array<USER_TOURNAMENT_EQUIP_INFO, 4> equipInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(equipInfo);
  }
};

struct P_GC_USER_LEAGUE_TOURNAMENT_EQUIP_INFO : PACKET_BASE {
  static constexpr int ID = 20436;
  std::array<USER_TOURNAMENT_EQUIP_INFO, 3> equipInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(equipInfo);
  }
};

struct P_GC_SUBSCRIPTION_SKILLCARD_EQUIP : PACKET_BASE {
  static constexpr int ID = 20401;
  USER_PRIVILEGE_INFO priviligeInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(priviligeInfo);
  }
};

// The common body of the four imprint replies below. It has no ID of its own; each derived struct
// adds one and inherits fields(), so a change to this layout changes all four messages at once.
struct P_GC_IMPRINT_BASE : PACKET_BASE {
  // Wrapping a plain enum in a struct keeps names such as Fail behind EResult:: while the values
  // still convert to int32_t without a cast.
  struct EResult {
    enum Type : int32_t { Fail = 0, Success = 1 };
  };
  struct EState {
    enum Type : int32_t { Imprint = 0, ReImprint = 1 };
  };
  int64_t userItemSeq = 0;
  int32_t imprintID = 0;
  int32_t imprintLevel = 0;
  int64_t userItemMaterialSeq = 0;
  int64_t userItemMaterialCount = 0;
  int64_t userItemAssistanceSeq = 0;
  int64_t userItemAssistanceCount = 0;
  // This and the next member are a second sequence and count pair for the assistance item, sent
  // alongside the first pair and not in place of it.
  int64_t returnUserItemAssistanceSeq = 0;
  int64_t returnUserItemAssistanceCount = 0;
  WALLET_INFO walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeq, imprintID, imprintLevel, userItemMaterialSeq, userItemMaterialCount,
           userItemAssistanceSeq, userItemAssistanceCount, returnUserItemAssistanceSeq,
           returnUserItemAssistanceCount, walletInfo);
  }

  // What the item was before the request tells what the reply means.
  EState::Type GetState(int32_t previousID) const {
    // An ID of 0 or below counts as having no imprint. A previous ID of 0 gives Imprint, and a
    // previous ID of 7 gives ReImprint; the reply's own imprintID plays no part.
    return previousID > 0 ? EState::ReImprint : EState::Imprint;
  }
  // Success needs a changed ID and a real imprint on at least one side. From 0 to 5 succeeds, 5 to
  // 5 fails, and 5 to 0 succeeds because the old imprint is gone. From 0 to -1 fails, since
  // neither ID is above zero. The caller must pass the ID it held before applying the reply.
  EResult::Type GetResult(int32_t previousID) const {
    return imprintID != previousID && (previousID > 0 || imprintID > 0) ? EResult::Success : EResult::Fail;
  }
};

struct P_GC_IMPRINT_SKILLCARD : P_GC_IMPRINT_BASE {
  static constexpr int ID = 20394;
};

// Same body as the plain imprint reply, but judged by level, since enchanting may leave imprintID
// as it was. GetState() is still the inherited one and still expects an ID.
struct P_GC_IMPRINT_SKILLCARD_ENCHANT : P_GC_IMPRINT_BASE {
  static constexpr int ID = 20395;
  // Hides the base's GetResult() without overriding it, as neither is virtual. Called through a
  // P_GC_IMPRINT_BASE reference, the base version would run and compare the level with imprintID.
  // Any difference counts, so 3 to 4 and 4 to 3 both give Success.
  EResult::Type GetResult(int32_t previousLevel) const {
    return imprintLevel != previousLevel ? EResult::Success : EResult::Fail;
  }
};

struct P_GC_IMPRINT_GOODS : P_GC_IMPRINT_BASE {
  static constexpr int ID = 20396;
};

struct P_GC_IMPRINT_GOODS_ENCHANT : P_GC_IMPRINT_BASE {
  static constexpr int ID = 20397;
  // Takes the level held before the reply, not the ID. Both are int32_t, so the compiler won't
  // catch a mix-up.
  EResult::Type GetResult(int32_t previousLevel) const {
    return imprintLevel != previousLevel ? EResult::Success : EResult::Fail;
  }
};

struct P_GC_IMPRINT_MATERIAL_SELL : PACKET_BASE {
  static constexpr int ID = 20398;
  // Ten sequence numbers are sent first and then ten values, as two whole arrays and not as pairs;
  // unfilled entries are 0 in both.
  std::array<int64_t, 10> seq{};
  std::array<int64_t, 10> value{};
  int64_t resultCount = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(seq, value, resultCount);
  }
};

// Matches P_GC_IMPRINT_GOODS_RECALL member for member except for the type of the first record, so
// the two can share handling of the material and the wallet but not of the item.
struct P_GC_IMPRINT_SKILLCARD_RECALL : PACKET_BASE {
  static constexpr int ID = 20451;
  USER_ITEM_SKILL userItemInfo;
  USER_ITEM_OTHER userItemMaterial;
  WALLET_INFO walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemInfo, userItemMaterial, walletInfo);
  }
};

struct P_GC_IMPRINT_GOODS_RECALL : PACKET_BASE {
  static constexpr int ID = 20452;
  USER_ITEM_GOODS userItemInfo;
  USER_ITEM_OTHER userItemMaterial;
  WALLET_INFO walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemInfo, userItemMaterial, walletInfo);
  }
};

struct P_GC_BUY_GACHA_MALL_IMPRINT : PACKET_BASE {
  static constexpr int ID = 20399;
  int64_t mallSeq = 0;
  int32_t productID = 0;
  WALLET_INFO walletInfo;
  USER_MALL_INFO userMallInfo;
  // Ten item records of fixed length, with no member that tells how many were filled.
  std::array<USER_ITEM_OTHER, 10> userItemInfo;
  USER_GACHA_TICKET_INFO gachaTicketInfo;
  USER_GACHA_MILEAGE_INFO gachaMileageInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mallSeq, productID, walletInfo, userMallInfo, userItemInfo, gachaTicketInfo, gachaMileageInfo);
  }
};

struct P_GC_RECEIVE_MAIL_IMPRINT_TICKET : PACKET_BASE {
  static constexpr int ID = 20400;
  int64_t mailSeq = 0;
  // New and changed items come in separate arrays of the same type and length, so a handler has to
  // go through both; swapping them in FIELDS would still compile.
  std::array<USER_ITEM_OTHER, 10> createItem;
  std::array<USER_ITEM_OTHER, 10> updateItem;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mailSeq, createItem, updateItem);
  }
};

// Paged like P_GC_USER_MAIL_ETC_LIST but with 16 slots to a page, so 45 entries would again need
// three pages, the last with 13.
struct P_GC_TRANSFORM_SKILL_INFO_LIST : PACKET_BASE {
  static constexpr int ID = 20158;
  int32_t reqPageNum = 0;
  int32_t maxPageNum = 0;
  std::array<USER_TRANSFORM_SKILL_INFO, 16> itemList;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(reqPageNum, maxPageNum, itemList);
  }
};

// Returns the transform record with the item that was consumed, where P_GC_REWARD_TRANSFORM_SKILL
// returns the same kind of record with a skill item.
struct P_GC_VALUATION_TRANSFORM_SKILL : PACKET_BASE {
  static constexpr int ID = 20402;
  USER_TRANSFORM_SKILL_INFO info;
  USER_ITEM_OTHER consumedItem;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info, consumedItem);
  }
};

struct P_GC_REWARD_TRANSFORM_SKILL : PACKET_BASE {
  static constexpr int ID = 20403;
  USER_TRANSFORM_SKILL_INFO info;
  USER_ITEM_SKILL userIteminfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info, userIteminfo);
  }
};

struct P_GC_MAP_PRESET_EQUIP : PACKET_BASE {
  static constexpr int ID = 20404;
  // Eight rows of two numbers, 16 in all and zeroed by the braces, so a row that nobody fills
  // reads as 0, 0.
  std::array<std::array<int32_t, 2>, 8> mapPresetInfo{};
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mapPresetInfo);
  }
};

struct P_GC_FINAL_TOURNAMENT_INFO : PACKET_BASE {
  static constexpr int ID = 20160;
  int32_t state = 0;
  int32_t stage = 0;
  int32_t playerCount = 0;
  int32_t stageCount = 0;
  int32_t characterSubCnt = 0;
  std::array<int32_t, 3> mapID{};
  std::array<int64_t, 2> accountSeq{};
  data::Text<32> sName;  // this and the next two are keys of the string tables
  data::Text<32> sDescription;
  data::Text<32> sRule;
  // Four rows of five items, 20 records. The inner length is written first in the type, so the row
  // index runs to 3 and the item index to 4.
  std::array<std::array<ITEM_BASE, 5>, 4> rewardInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(state, stage, playerCount, stageCount, characterSubCnt, mapID, accountSeq, sName, sDescription,
           sRule, rewardInfo);
  }
};

struct P_GC_FINAL_TOURNAMENT_PLAYER_INFO : PACKET_BASE {
  static constexpr int ID = 20161;
  // Both players come in one array, and the single playerState, gameserverID and room values after
  // it are sent once for the pair.
  std::array<FINAL_TOURNAMENT_PLAYER_INFO, 2> players;
  int32_t playerState = 0;
  int32_t gameserverID = 0;
  int64_t roomStartTime = 0;
  int64_t gameroomID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(players, playerState, gameserverID, roomStartTime, gameroomID);
  }
};

struct P_GC_FINAL_TOURNAMENT_CANCEL : PACKET_BASE {
  static constexpr int ID = 20162;
};

struct P_GC_USER_FINAL_TOURNAMENT_EQUIP : PACKET_BASE {
  static constexpr int ID = 20408;
};

struct P_GC_USER_FINAL_TOURNAMENT_EQUIP_INFO : PACKET_BASE {
  static constexpr int ID = 20437;
  std::array<USER_TOURNAMENT_EQUIP_INFO, 3> equipInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(equipInfo);
  }
};

struct P_GC_REFRESH_MEMBERSHIP_SCHEDULE : PACKET_BASE {
  static constexpr int ID = 20164;
  USER_MEMBERSHIP_SCHEDULE scheduleInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(scheduleInfo);
  }
};

struct P_GC_USER_MEMBERSHIP_INFO : PACKET_BASE {
  static constexpr int ID = 20165;
  USER_MEMBERSHIP_INFO info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info);
  }
};

// Carries the same membership record as P_GC_USE_MEMBERSHIP_STAMP, preceded by the number of the
// mail it came from.
struct P_GC_RECEIVE_MAIL_MEMBERSHIP_POINT : PACKET_BASE {
  static constexpr int ID = 20409;
  int64_t mailSeq = 0;
  USER_MEMBERSHIP_INFO membershipInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mailSeq, membershipInfo);
  }
};

struct P_GC_USE_MEMBERSHIP_STAMP : PACKET_BASE {
  static constexpr int ID = 20410;
  USER_MEMBERSHIP_INFO membershipInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(membershipInfo);
  }
};

struct P_GC_REFRESH_MASTERY_INFO : PACKET_BASE {
  static constexpr int ID = 20170;
  int32_t reqPageNum = 0;
  int32_t maxPageNum = 0;
  // Holds 16 records to a page, like the transform skill list and unlike the 20 of the mail list.
  std::array<USER_MASTERY_INFO, 16> info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(reqPageNum, maxPageNum, info);
  }
};

struct P_GC_MASTERY_FRAGMENT : PACKET_BASE {
  static constexpr int ID = 20171;
  int32_t masteryID = 0;
  int64_t resultCount = 0;
  // Zeroed by the braces, so a short list ends in zeros; resultCount is a separate member that
  // nothing here ties to the number of filled entries.
  std::array<int64_t, 16> itemSeqs{};
  USER_ITEM_OTHER userItemOtherMasteryFragment;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(masteryID, resultCount, itemSeqs, userItemOtherMasteryFragment);
  }
};

struct P_GC_MASTERY_RUN : PACKET_BASE {
  static constexpr int ID = 20172;
  USER_ITEM_OTHER itemInfo;
  USER_MASTERY_INFO info;
  WALLET_INFO walletInfo;
  // Comes last, after the three records, whereas the slot numbers in the time box and powder mall
  // packets lead their layouts.
  int32_t slotIndex = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(itemInfo, info, walletInfo, slotIndex);
  }
};

// Two records of one type, so only their order tells them apart: itemInfo first, then the fragment
// record. Swapped, both would still decode without error.
struct P_GC_MASTERY_DICE_DUST_EXCHANGE : PACKET_BASE {
  static constexpr int ID = 20465;
  USER_ITEM_OTHER itemInfo;
  USER_ITEM_OTHER userItemOtherMasteryFragment;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(itemInfo, userItemOtherMasteryFragment);
  }
};

struct P_GC_MASTERY_REWARD : PACKET_BASE {
  static constexpr int ID = 20450;
  USER_MASTERY_INFO info;
  USER_MAIL_INFO userMailInfo;
  int32_t abilityReward = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info, userMailInfo, abilityReward);
  }
};

struct P_GC_MASTERY_ABILITY_GACHA : PACKET_BASE {
  static constexpr int ID = 20453;
  USER_MASTERY_INFO info;
  WALLET_INFO userWalletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info, userWalletInfo);
  }
};

// Sends a room's whole state in one message: scalar values first, then the room record, then the
// per-player records. The nine arrays all have four entries and go out array by array, so all four
// userInfo records come before the first equipInfo. No member here says how many of the four
// places are taken.
struct P_GC_JOIN_DIRECT_ROOM : PACKET_BASE {
  static constexpr int ID = 20430;
  int32_t result = 0;
  int64_t startMoney = 0;
  int64_t gameMoney = 0;
  int32_t multiplyValue = 0;
  std::array<int32_t, 4> warGroupID{};
  ROOM_INFO roomInfo;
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
    FIELDS(result, startMoney, gameMoney, multiplyValue, warGroupID, roomInfo, userInfo, equipInfo, playInfo,
           gameRecordInfo, guildInfo, gamblerInfo, noteInfo, boostData);
  }
};
