// What the game server says: connection, login, matching and match start, lists of what the player owns,
// missions, trial and hardcore mode.
#pragma once

#include "data/records/account_progress.h"
#include "data/records/box_gacha.h"
#include "data/records/codec.h"
#include "data/records/define.h"
#include "data/records/guild_records.h"
#include "data/records/league_records.h"
#include "data/records/mail_records.h"
#include "data/records/mall_records.h"
#include "data/records/match_extras.h"
#include "data/records/match_history.h"
#include "data/records/match_player.h"
#include "data/records/membership_records.h"
#include "data/records/mission_records.h"
#include "data/records/mode_presets.h"
#include "data/records/mode_records.h"
#include "data/records/research_records.h"
#include "data/records/room_records.h"
#include "data/records/user_account.h"
#include "data/records/user_equip.h"
#include "data/records/user_items.h"
#include "data/records/world_run.h"
#include "net/game/packet_base.h"

// Connection, login and profiles

struct P_GC_PING : PACKET_BASE {
  static constexpr int ID = 20000;
  int64_t time = 0;
  // A floating-point value beside a 64-bit integer. Both usually take eight bytes, so reading them
  // in the wrong order would give nonsense and not a size error.
  double accumLatency = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(time, accumLatency);
  }
};

struct P_GC_CONNECT_OK : PACKET_BASE {
  static constexpr int ID = 20001;
  int32_t connectedGameServerID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(connectedGameServerID);
  }
};

struct P_GC_LOGIN : PACKET_BASE {
  static constexpr int ID = 20003;
  // The wrapping struct keeps the unscoped enumerators out of the packet's own scope; they are
  // reached as P_GC_LOGIN::Result::RC_CREATE_USER. P_GC_GAME_START can then have its own Result
  // with other values.
  struct Result {
    enum Type : int32_t { RC_CREATE_USER = 0, RC_CONTINUE_INGAME = 1 };
  };
  // Stored as a plain integer, so a number outside the enum survives unchanged. The default 0
  // equals RC_CREATE_USER, which means that a packet nobody filled already looks like that result.
  int32_t result = 0;  // a Result
  // Visited whatever result holds; neither value of the enum makes the packet shorter.
  int32_t reconnectGameServerID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(result, reconnectGameServerID);
  }
};

// Gathers the account state needed at login in one packet. There is no presence flag for the
// single records, so a part with nothing to report is still there as a default record.
struct P_GC_LOGIN_USER_INFO : PACKET_BASE {
  static constexpr int ID = 20004;
  bool createChar = false;
  int64_t serverTime = 0;
  int32_t guideMissionGroup = 0;
  int32_t comebackUserEquipSetting = 0;
  int32_t missionDuelistType = 0;
  int32_t missionDuelistGroup = 0;
  USER_INFO userInfo;
  USER_CHARGE_INFO userChargeInfo;
  WALLET_INFO walletInfo;
  USER_EQUIP_INFO equipInfo;
  USER_BUY_TICKET_INFO buyTicketInfo;
  USER_PRIVILEGE_INFO privilegeInfo;
  USER_INAPP_INFO inAppInfo;
  USER_GAME_RECORD gameRecordInfo;
  USER_EQUIP_ITEM_SKILL_LIST_DECK skillDeckInfo;
  USER_INVENTORY_COUNT inventoryCount;
  USER_POWDER_MALL_INFO powderMallInfo;
  USER_GUILD_INFO userGuildInfo;
  USER_CUSTOM_EVENT_INFO customeventInfo;
  USER_EQUIP_TIMEBOX userEquipTimeBox;
  USER_MINIGAME_INFO userMiniGameInfo;
  USER_AUTOPLAY_OPTION userAutoplayOption;
  // The extent of five matches the league array in P_GC_USER_INFO. The two are separate
  // declarations, so a new league slot has to be added in both.
  std::array<USER_INTER_LEAGUE_DATA, 5> userInterleagueDatas;
  USER_SELECT_GACHA_INFO userSelectGachaInfo;
  USER_GAMBLER_INFO userGamblerInfo;
  USER_STAMP_INFO userStampInfo;
  USER_WEEK_STAMP_INFO userWeekStampInfo;
  USER_MONTH_STAMP_ATTEND_BONUS userMonthStampAttendRewardInfo;
  std::array<USER_STORE_SUBSCRIPTION_INFO, 10> userStoreSubscription;
  USER_DUELIST_INFO userDuelistInfo;
  // Four mix records arrive at login, while P_GC_MIX_SKILLCARD later brings just one, so the
  // receiver has to find the entry that it replaces.
  std::array<USER_SKILLCARD_MIX_INFO, 4> userSkillcardMixInfo;
  USER_WORLD_RUN_INFO userWorldRunData;
  USER_AD_LEVELUP_INFO userAdLevelupInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    // With this many fields, position matters most: a field inserted in the middle shifts all
    // those behind it, and sender and receiver have to agree on the new order.
    FIELDS(createChar, serverTime, guideMissionGroup, comebackUserEquipSetting, missionDuelistType,
           missionDuelistGroup, userInfo, userChargeInfo, walletInfo, equipInfo, buyTicketInfo, privilegeInfo,
           inAppInfo, gameRecordInfo, skillDeckInfo, inventoryCount, powderMallInfo, userGuildInfo,
           customeventInfo, userEquipTimeBox, userMiniGameInfo, userAutoplayOption, userInterleagueDatas,
           userSelectGachaInfo, userGamblerInfo, userStampInfo, userWeekStampInfo,
           userMonthStampAttendRewardInfo, userStoreSubscription, userDuelistInfo, userSkillcardMixInfo,
           userWorldRunData, userAdLevelupInfo);
  }
};

// A small subset of the login data: profile, equipment, game record and the five league records,
// with no wallet or privileges.
struct P_GC_USER_INFO : PACKET_BASE {
  static constexpr int ID = 20005;
  USER_INFO userInfo;
  USER_EQUIP_INFO equipInfo;
  USER_GAME_RECORD gameRecordInfo;
  std::array<USER_INTER_LEAGUE_DATA, 5> interleageuDatas;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userInfo, equipInfo, gameRecordInfo, interleageuDatas);
  }
};

struct P_GC_USER_DETAIL_INFO : PACKET_BASE {
  static constexpr int ID = 20006;
  USER_INFO userInfo;
  USER_EQUIP_INFO equipInfo;
  USER_GAME_RECORD gameRecordInfo;
  // One record of a separate ranked type replaces the array of five in P_GC_USER_INFO, so league
  // code cannot be shared between the two packets without converting.
  USER_INTER_LEAGUE_DATA_RANK leagueDataWithRank;
  USER_GAMBLER_INFO gamblerInfo;
  USER_NOTE_INFO noteInfo;
  USER_BOOST_DATA boostData;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userInfo, equipInfo, gameRecordInfo, leagueDataWithRank, gamblerInfo, noteInfo, boostData);
  }
};

// Matching and match start

struct P_GC_MATCHING_NOTICE : PACKET_BASE {
  static constexpr int ID = 20007;
  int32_t cause = 0;  // a Define::MatchingNoticeCause
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(cause);
  }
};

struct P_GC_SUGGEST_GUEST : PACKET_BASE {
  static constexpr int ID = 20008;
  int32_t pt = 0;
  int32_t mapID = 0;
  int32_t hostServerID = 0;
  // The only 64-bit member among 32-bit ones. hostServerID before it is a different number of a
  // different width, and both are needed as they stand.
  int64_t hostID = 0;
  int32_t slot = 0;
  // Eight preset ids, zeroed by the braces. With no count beside them, unused entries can be
  // recognised only by their value.
  std::array<int32_t, 8> mapPresetID{};
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(pt, mapID, hostServerID, hostID, slot, mapPresetID);
  }
};

struct P_GC_FRIENDS_INFO : PACKET_BASE {
  static constexpr int ID = 20009;
  // A packet with two friends set holds two account numbers and two zeros, since the array starts
  // zeroed and always has four entries.
  std::array<int64_t, 4> friends{};
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(friends);
  }
};

struct P_GC_AUTO_MATCH : PACKET_BASE {
  static constexpr int ID = 20010;
  int64_t userId = 0;
  ROOM_INFO roomInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userId, roomInfo);
  }
};

struct P_GC_GAME_START : PACKET_BASE {
  static constexpr int ID = 20011;
  // Success is 0, which is also the default of result. A sender reporting failure has to set
  // RC_ERROR explicitly, or the packet reads as a successful start.
  struct Result {
    enum Type : int32_t { RC_SUCCESS = 0, RC_ERROR = 1 };
  };
  int32_t result = 0;  // a Result
  // The arrays from here to warRestrict all have the extent 4. Changing the number of slots means
  // changing each of them, and the matching ones in the guild raid start.
  std::array<USER_INFO, 4> userInfo;
  std::array<USER_EQUIP_INFO, 4> equipInfo;
  std::array<USER_PLAY_INFO, 4> playInfo;
  std::array<USER_GAME_RECORD, 4> gameRecordInfo;
  std::array<USER_GUILD_INFO, 4> guildInfo;
  std::array<USER_GAMBLER_INFO, 4> gamblerInfo;
  std::array<WAR_SKILL, 4> war_skill;
  // The element type is USER_NOTE_INFO, the same record that P_GC_USER_DETAIL_INFO calls noteInfo,
  // so the field name alone is no guide to the type.
  std::array<USER_NOTE_INFO, 4> researchInfo;
  std::array<USER_BOOST_DATA, 4> boostData;
  std::array<int32_t, 4> warGroupID{};
  std::array<war_user_restrict_record, 4> warRestrict;
  // The two money values and the multiplier are single numbers for the whole packet, not one for
  // each of the four slots.
  int64_t startMoney = 0;
  int64_t gameMoney = 0;
  int32_t multiplyValue = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    // Whole arrays are passed in turn, so all four userInfo records come before the first
    // equipInfo. Data for slot 2 is spread over the packet and has to be collected by index.
    FIELDS(result, userInfo, equipInfo, playInfo, gameRecordInfo, guildInfo, gamblerInfo, war_skill,
           researchInfo, boostData, warGroupID, warRestrict, startMoney, gameMoney, multiplyValue);
  }
};

// Follows the normal start but leaves out the guild, war skill, war group and war restriction
// arrays and adds two support records. Reading it as P_GC_GAME_START would go wrong after
// gameRecordInfo.
struct P_GC_GUILD_RAID_GAME_START : PACKET_BASE {
  static constexpr int ID = 20449;
  struct Result {
    enum Type : int32_t { RC_SUCCESS = 0, RC_ERROR = 1 };
  };
  // What members of the guild lend for the raid.
  struct SupportSkillcard {
    USER_ITEM_SKILL skill;
    int64_t drawTime = 0;
    // A nested record, not a packet, so there is no base call here. It supplies its own fields so
    // that a visitor can descend into it when the raid packet lists it.
    void fields(auto&& f) { FIELDS(skill, drawTime); }
  };
  struct SupportGoods {
    USER_ITEM_GOODS goods;
    int32_t curGoodsActiveCount = 0;
    // A counter of its own next to curGoodsActiveCount; both start at 0 and have the same type, so
    // their order in the list is what distinguishes them.
    int32_t curGoodsRemainTurnByImprint = 0;
    void fields(auto&& f) { FIELDS(goods, curGoodsActiveCount, curGoodsRemainTurnByImprint); }
  };
  int32_t result = 0;  // a Result
  std::array<USER_INFO, 4> userInfo;
  std::array<USER_EQUIP_INFO, 4> equipInfo;
  std::array<USER_PLAY_INFO, 4> playInfo;
  std::array<USER_GAME_RECORD, 4> gameRecordInfo;
  std::array<USER_GAMBLER_INFO, 4> gamblerInfo;
  std::array<USER_NOTE_INFO, 4> researchInfo;
  std::array<USER_BOOST_DATA, 4> boostData;
  // There is a single supporting card and a single supporting item for the whole raid, in contrast
  // to the player arrays with four entries.
  SupportSkillcard supportSkillcard;
  SupportGoods supportGoods;
  int64_t startMoney = 0;
  int64_t gameMoney = 0;
  int32_t multiplyValue = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(result, userInfo, equipInfo, playInfo, gameRecordInfo, gamblerInfo, researchInfo, boostData,
           supportSkillcard, supportGoods, startMoney, gameMoney, multiplyValue);
  }
};

// Owned-item, mail and title lists (pages of 20)

struct P_GC_USER_MALL_INFO_LIST : PACKET_BASE {
  static constexpr int ID = 20012;
  int32_t maxCount = 0;
  // Twenty is the limit for one packet, so 45 records need three: 20, 20 and 5, the last with 15
  // default slots. No page number is carried, so a receiver cannot tell from the packet which page
  // it holds.
  std::array<USER_MALL_INFO, 20> mallInfoList;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(maxCount, mallInfoList);
  }
};

struct P_GC_USER_MAIL_LIST : PACKET_BASE {
  static constexpr int ID = 20013;
  int32_t maxCount = 0;
  std::array<USER_MAIL_INFO, 20> mailList;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(maxCount, mailList);
  }
};

// The array is called mailList as in the mail packet above, but its elements are
// USER_MAIL_SPOINT_INFO, so the two lists need separate handling.
struct P_GC_USER_SPOINT_LIST : PACKET_BASE {
  static constexpr int ID = 20014;
  int32_t maxCount = 0;
  std::array<USER_MAIL_SPOINT_INFO, 20> mailList;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(maxCount, mailList);
  }
};

struct P_GC_USER_ITEM_CHARACTER_LIST : PACKET_BASE {
  static constexpr int ID = 20015;
  int32_t maxCount = 0;
  // The spelling itemlList is shared by most of the item lists below, and generic code that
  // reaches the array by name depends on it.
  std::array<USER_ITEM_CHARACTER, 20> itemlList;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(maxCount, itemlList);
  }
};

struct P_GC_USER_ITEM_HIDDEN_CARD_LIST : PACKET_BASE {
  static constexpr int ID = 20016;
  int32_t maxCount = 0;
  std::array<USER_HIDDEN_CARD, 20> itemlList;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(maxCount, itemlList);
  }
};

struct P_GC_USER_ITEM_DICE_LIST : PACKET_BASE {
  static constexpr int ID = 20017;
  int32_t maxCount = 0;
  std::array<USER_ITEM_DICE, 20> itemlList;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(maxCount, itemlList);
  }
};

struct P_GC_USER_ITEM_SKILLCARD_LIST : PACKET_BASE {
  static constexpr int ID = 20018;
  int32_t maxCount = 0;
  std::array<USER_ITEM_SKILL, 20> itemlList;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(maxCount, itemlList);
  }
};

struct P_GC_USER_ITEM_OTHER_LIST : PACKET_BASE {
  static constexpr int ID = 20019;
  int32_t maxCount = 0;
  std::array<USER_ITEM_OTHER, 20> itemlList;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(maxCount, itemlList);
  }
};

// Differs from its sibling lists only in element type and ID. Since each list is written out
// separately, a change to the paging scheme has to be repeated in all of them.
struct P_GC_USER_ITEM_GOODS_LIST : PACKET_BASE {
  static constexpr int ID = 20020;
  int32_t maxCount = 0;
  std::array<USER_ITEM_GOODS, 20> itemlList;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(maxCount, itemlList);
  }
};

struct P_GC_USER_ITEM_LANDMARK_LIST : PACKET_BASE {
  static constexpr int ID = 20021;
  int32_t maxCount = 0;
  std::array<USER_ITEM_LANDMARK, 20> itemlList;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(maxCount, itemlList);
  }
};

struct P_GC_USER_TITLE_LIST : PACKET_BASE {
  static constexpr int ID = 20022;
  int32_t maxCount = 0;
  // Spelt itemList here, unlike the item lists above, so a template that accesses itemlList will
  // not compile for titles.
  std::array<USER_TITLE, 20> itemList;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(maxCount, itemList);
  }
};

struct P_GC_USER_GUILD_EVENT_LIST : PACKET_BASE {
  static constexpr int ID = 20031;
  int32_t maxCount = 0;
  std::array<USER_GUILD_EVENT_INFO, 20> itemlList;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(maxCount, itemlList);
  }
};

// Account notices

struct P_GC_USE_EMERGENCY_CHARGE : PACKET_BASE {
  static constexpr int ID = 20034;
  // Both fields are always visited, so an amount is present even when isFree is true, and a
  // handler should look at the flag as well.
  int64_t vey = 0;
  bool isFree = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(vey, isFree);
  }
};

// Adds no data and so needs no fields of its own; the inherited one covers the base. The arrival
// of this ID is the whole message.
struct P_GC_CONTINUOUS_LOSE_REWARD : PACKET_BASE {
  static constexpr int ID = 20035;
};

struct P_GC_DROP_REWARD : PACKET_BASE {
  static constexpr int ID = 20036;
  int32_t dropreward_repeat_value = 0;
  int32_t dropreward_accrue_value = 0;
  int32_t gainDropReward = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(dropreward_repeat_value, dropreward_accrue_value, gainDropReward);
  }
};

struct P_GC_USER_GAME_RECORD : PACKET_BASE {
  static constexpr int ID = 20037;
  USER_GAME_RECORD usergamerecord;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(usergamerecord);
  }
};

struct P_GC_USER_LEVEL_UP : PACKET_BASE {
  // The number lies below those of the packets just above it. Order in the file does not follow ID
  // order, so a search for a free number must cover all the declarations.
  static constexpr int ID = 20023;
  int32_t level = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(level);
  }
};

// Missions, reserved missions, trial and pet language

struct P_GC_INSERT_USER_MISSION : PACKET_BASE {
  static constexpr int ID = 20042;
  USER_MISSION_INFO userMissionInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    // option_value is named separately after its record, so the visitor receives it as an extra
    // entry at the end. Leaving it out would change the layout of this packet.
    FIELDS(userMissionInfo, userMissionInfo.option_value);
  }
};

// Has the same body as the insert packet; whether a mission is new or changed is known only from
// the ID, so both lists must be edited together.
struct P_GC_UPDATE_USER_MISSION : PACKET_BASE {
  static constexpr int ID = 20043;
  USER_MISSION_INFO userMissionInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userMissionInfo, userMissionInfo.option_value);
  }
};

// Uses the reserved mission record, a different type from the ordinary one, but keeps the habit of
// listing option_value after it.
struct P_GC_INSERT_USER_RESERVED_MISSION : PACKET_BASE {
  static constexpr int ID = 20197;
  USER_RESERVED_MISSION_INFO userMissionInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userMissionInfo, userMissionInfo.option_value);
  }
};

struct P_GC_UPDATE_USER_RESERVED_MISSION : PACKET_BASE {
  static constexpr int ID = 20198;
  USER_RESERVED_MISSION_INFO userMissionInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userMissionInfo, userMissionInfo.option_value);
  }
};

struct P_GC_REWARD_USER_RESERVED_MISSION : PACKET_BASE {
  static constexpr int ID = 20503;
  USER_RESERVED_MISSION_INFO userMissionInfo;
  int64_t mission_seq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    // Here the record is followed by mission_seq, and option_value is not listed separately as in
    // the insert and update packets. The three reserved mission packets therefore do not share a
    // tail.
    FIELDS(userMissionInfo, mission_seq);
  }
};

// The preset change, the reset and P_GC_USER_TRIAL_INFO all carry one complete USER_TRIAL_INFO. A
// receiver can store it the same way and use the ID only to know what caused it.
struct P_GC_TRIAL_PRESET_CHANGE : PACKET_BASE {
  static constexpr int ID = 20506;
  USER_TRIAL_INFO userInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userInfo);
  }
};

struct P_GC_EQUIP_PET_LANG : PACKET_BASE {
  static constexpr int ID = 20507;
  int64_t petSeq = 0;
  int32_t equipSlotIdx = 0;
  // Three ids, zeroed by the braces; equipSlotIdx is a separate field and is not tied to this
  // array by the struct.
  std::array<int32_t, 3> onTriggerAbilityIds{};
  USER_ITEM_OTHER userItemInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(petSeq, equipSlotIdx, onTriggerAbilityIds, userItemInfo);
  }
};

struct P_GC_TRIAL_RESET : PACKET_BASE {
  static constexpr int ID = 20505;
  USER_TRIAL_INFO userInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userInfo);
  }
};

struct P_GC_USER_RESERVED_MISSION_LIST : PACKET_BASE {
  static constexpr int ID = 20199;
  std::array<USER_RESERVED_MISSION_INFO, 20> missionInfo;
  // The reserved list ends with two 32-bit values, while P_GC_USER_MISSION_LIST ends with a 32-bit
  // type and a 64-bit sequence. Code that continues one list cannot be used for the other.
  int32_t nextMissionType = 0;
  int32_t nextCompleteType = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(missionInfo, nextMissionType, nextCompleteType);
  }
};

struct P_GC_REFRESH_TRIAL_SCHEDULE : PACKET_BASE {
  static constexpr int ID = 20201;
  // A record type from Define, not a number. It has no initialiser here, so its starting contents
  // depend on its own default construction.
  Define::TRIAL_SCHEDULE schedule;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(schedule);
  }
};

struct P_GC_USER_TRIAL_INFO : PACKET_BASE {
  static constexpr int ID = 20202;
  USER_TRIAL_INFO userInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userInfo);
  }
};

// Hardcore mode

struct P_GC_USER_HARDCORE_INFO : PACKET_BASE {
  static constexpr int ID = 20203;
  USER_HARDCORE_INFO userInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userInfo);
  }
};

// Also serves as the base of P_GC_HARDCORE_EQUIP, so a field added here appears in that packet
// too.
struct P_GC_USER_HARDCORE_EQUIP_INFO : PACKET_BASE {
  static constexpr int ID = 20204;
  USER_HARDCORE_EQUIP_INFO userEquipInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userEquipInfo);
  }
};

struct P_GC_HARDCORE_ACTIVE : PACKET_BASE {
  static constexpr int ID = 20508;
  // Only the flag says which way the mode was switched; the item and wallet records are present in
  // both cases.
  bool isActive = false;
  USER_ITEM_OTHER userItemInfo;
  WALLET_INFO walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(isActive, userItemInfo, walletInfo);
  }
};

// Returns the full hardcore record, as the item open and plain info packets do, so the receiver
// replaces its copy and has no difference to apply.
struct P_GC_HARDCORE_ENCHANT : PACKET_BASE {
  static constexpr int ID = 20512;
  USER_HARDCORE_INFO userInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userInfo);
  }
};

struct P_GC_HARDCORE_ITEM_OPEN : PACKET_BASE {
  static constexpr int ID = 20511;
  USER_HARDCORE_INFO userInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userInfo);
  }
};

// Inherits the data and the fields method, so the body stays identical to that of the base.
struct P_GC_HARDCORE_EQUIP : P_GC_USER_HARDCORE_EQUIP_INFO {
  // Hides the inherited 20204. The lookup is static: code that handles the packet as its base type
  // gets 20204 and not this number.
  static constexpr int ID = 20510;
};

struct P_GC_HARDCORE_REWARD : PACKET_BASE {
  static constexpr int ID = 20509;
  // An integer and not a bool, with a default of 0. Which values count as success is not defined
  // here.
  int32_t success = 0;
  int32_t season = 0;
  // A 32-bit time, whereas serverTime in the login packet has 64 bits. Assigning from the wider
  // one would narrow the value.
  int32_t seasonStartTime = 0;
  int32_t round = 0;
  int64_t rank = 0;
  int64_t score = 0;
  int64_t peopleCount = 0;
  USER_HARDCORE_INFO userInfo;
  // Five mail slots with no count, so a reward of two mails leaves three default records behind
  // them.
  std::array<USER_MAIL_INFO, 5> userMailInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(success, season, seasonStartTime, round, rank, score, peopleCount, userInfo, userMailInfo);
  }
};

// Mission achievements, mission lists and log-in missions

struct P_GC_REWARD_USER_MISSION_ACHIEVE : PACKET_BASE {
  static constexpr int ID = 20044;
  // The three texts have the same type and capacity, so a swap of google and apple in the list
  // would compile and only show up in use.
  data::Text<32> msg;
  data::Text<32> google;
  data::Text<32> apple;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(msg, google, apple);
  }
};

struct P_GC_USER_MISSION_LIST : PACKET_BASE {
  static constexpr int ID = 20045;
  std::array<USER_MISSION_INFO, 20> missionInfo;
  int32_t nextMissionType = 0;
  // Needs 64 bits like other sequence numbers, and it belongs with nextMissionType just before it:
  // the pair is passed after the twenty missions.
  int64_t nextMissionSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(missionInfo, nextMissionType, nextMissionSeq);
  }
};

struct P_GC_USER_MISSION_GUIDE_EXTRA_REWARD : PACKET_BASE {
  static constexpr int ID = 20047;
  std::array<USER_MISSION_GUIDE_EXTRA_REWARD, 20> rewardInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(rewardInfo);
  }
};

// Holds one reward record where the packet above has twenty, so a receiver updates a single entry
// and must not treat this as a new full list.
struct P_GC_USER_MISSION_GUIDE_EXTRA_REWARD_REP : PACKET_BASE {
  static constexpr int ID = 20223;
  USER_MISSION_GUIDE_EXTRA_REWARD rewardInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(rewardInfo);
  }
};

struct P_GC_LOCALLOGIN : PACKET_BASE {
  static constexpr int ID = 20046;
  // Comes before the array but does not shorten it: all twenty slots are passed, unlike a list
  // given to f.counted. A loop over missions should stop at this count and never go past 20.
  int32_t missionCount = 0;
  std::array<USER_MISSION_LOCALLOGIN_INFO, 20> missions;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(missionCount, missions);
  }
};
