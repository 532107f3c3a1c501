// Finding a match, invitations, and the start.
#pragma once

#include "data/records/account_progress.h"
#include "data/records/guild_records.h"
#include "data/records/league_records.h"
#include "data/records/match_extras.h"
#include "data/records/match_history.h"
#include "data/records/match_player.h"
#include "data/records/mode_records.h"
#include "data/records/research_records.h"
#include "data/records/room_records.h"
#include "data/records/user_account.h"
#include "data/records/user_equip.h"
#include "data/records/user_items.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

// Describes the messages by which a client asks for a match and the server answers, up to the
// start with the records of four players. The base of a client's message brings the KIND and
// LOCKED that the registry copies, so choosing between Request, Question, Claim and Setting has an
// effect beyond the name. `fields` lists the members in the order of the bytes, without padding
// and behind a header of 8 bytes. Most lists are arrays of fixed length that are sent whole. Only
// the story mode start converts something on the way, between a map and an array.
struct P_CG_USE_VEY_SHIELD : net::Request<Packet_CG::CG_USE_VEY_SHIELD> {};

struct P_CG_UPDATE_GAME_RECORD_INFO : net::Question<Packet_CG::CG_UPDATE_GAME_RECORD_INFO> {};

struct P_CG_INVITE_GUEST : net::Request<Packet_CG::CG_INVITE_GUEST> {
  int32_t pt = 0;
  int32_t mapID = 0;
  int64_t accountSeq = 0;
  int32_t slot = 0;
  int64_t userItemSeq_ticket = 0;
  // Eight ids are sent however many are in use, which makes a body of 60 bytes.
  std::array<int32_t, 8> mapPresetID{};
  void fields(auto&& f) { FIELDS(pt, mapID, accountSeq, slot, userItemSeq_ticket, mapPresetID); }
};

struct P_CG_JOIN_HOST : net::Request<Packet_CG::CG_JOIN_HOST> {
  // As far as slot the body has the layout of P_GC_SUGGEST_GUEST, so the values of a suggestion
  // can be handed back one for one.
  int32_t pt = 0;
  int32_t mapID = 0;
  int32_t hostGS = 0;
  int64_t hostID = 0;
  int32_t slot = 0;
  std::array<int32_t, 4> itemInfoID{};
  std::array<int64_t, 4> userItemSeq_instance{};
  int64_t guildCoinSeq = 0;
  int32_t guildLevel = 0;
  // The lengths of these arrays are part of the protocol. A sixth place here would move all that
  // follows by 4 bytes, and the reader would still accept numbers from the wrong places.
  std::array<int32_t, 5> guildItemBuyID{};
  std::array<int64_t, 5> guildItemUseSeq{};
  int64_t userItemSeq_ticket = 0;
  std::array<int32_t, 8> mapPreset{};
  // The body adds up to 184 bytes: 24 as far as slot, 48 for the items, 72 for the guild, 8 for
  // the ticket and 32 for the presets. With the header that is 192.
  void fields(auto&& f) {
    FIELDS(pt, mapID, hostGS, hostID, slot, itemInfoID, userItemSeq_instance, guildCoinSeq, guildLevel,
           guildItemBuyID, guildItemUseSeq, userItemSeq_ticket, mapPreset);
  }
};

struct P_CG_LEAVE_MATCH : net::Request<Packet_CG::CG_LEAVE_MATCH> {};

struct P_CG_AUTO_MATCH : net::Request<Packet_CG::CG_AUTO_MATCH> {
  int32_t playType = 0;
  int32_t mapID = 0;
  std::array<int32_t, 4> itemInfoID{};
  std::array<int64_t, 4> userItemSeq_instance{};
  int64_t guildCoinSeq = 0;
  int32_t guildLevel = 0;
  std::array<int32_t, 5> guildItemBuyID{};
  std::array<int64_t, 5> guildItemUseSeq{};
  int64_t userItemSeq_ticket = 0;
  int32_t dayMapState = 0;
  int32_t rankLadderGroup = 0;
  int32_t rankLadderGroupIndex = 0;
  std::array<int32_t, 8> mapPresetID{};
  int32_t fullAutoMatch = 0;
  bool isHardcore = false;
  // The flag at the end takes a single byte, which makes the length odd: 8 + 184 + 1 = 193.
  void fields(auto&& f) {
    FIELDS(playType, mapID, itemInfoID, userItemSeq_instance, guildCoinSeq, guildLevel, guildItemBuyID,
           guildItemUseSeq, userItemSeq_ticket, dayMapState, rankLadderGroup, rankLadderGroupIndex,
           mapPresetID, fullAutoMatch, isHardcore);
  }
};

struct P_CG_SINGLE_MATCH : net::Request<Packet_CG::CG_SINGLE_MATCH> {
  int32_t playType = 0;
  int32_t mapID = 0;
  // Both are spelled out, as {-1} would leave the second at 0, and 0 is not the default meant
  // here.
  std::array<int32_t, 2> npcIdx{-1, -1};
  void fields(auto&& f) { FIELDS(playType, mapID, npcIdx); }
};

// The guild coin and guild level come before the items here, but behind them in P_CG_AUTO_MATCH.
// The two share no common run of bytes, although their fields have the same names.
struct P_CG_GUILD_RAID_MATCH : net::Request<Packet_CG::CG_GUILD_RAID_MATCH> {
  int32_t bossID = 0;
  int32_t presetId = 0;
  int64_t guildCoinSeq = 0;
  int32_t guildLevel = 0;
  std::array<int32_t, 4> itemInfoID{};
  std::array<int64_t, 4> userItemSeq_instance{};
  std::array<int32_t, 5> guildItemBuyID{};
  std::array<int64_t, 5> guildItemUseSeq{};
  int64_t supportGoodsOwnerAccountSeq = 0;
  int64_t supportSkillOwnerAccountSeq = 0;
  USER_ITEM_SKILL supportSkill;
  USER_ITEM_GOODS supportGoods;
  // The owner of the goods is sent before the owner of the skill, yet the skill itself before the
  // goods. The numbers take 144 bytes and the two records 140, which with the header gives 292.
  void fields(auto&& f) {
    FIELDS(bossID, presetId, guildCoinSeq, guildLevel, itemInfoID, userItemSeq_instance, guildItemBuyID,
           guildItemUseSeq, supportGoodsOwnerAccountSeq, supportSkillOwnerAccountSeq, supportSkill,
           supportGoods);
  }
};

struct P_CG_AUTOPLAY_OPTION : net::Setting<Packet_CG::CG_AUTOPLAY_OPTION> {
  USER_AUTOPLAY_OPTION option;
  void fields(auto&& f) { FIELDS(option); }
};

struct P_CG_TESTMODE_MATCH : net::Request<Packet_CG::CG_TESTMODE_MATCH> {
  int32_t mapID = 0;
  int32_t rankerModeValue = 0;
  USER_TEST_EQUIP_INFO testEquipInfo;
  void fields(auto&& f) { FIELDS(mapID, rankerModeValue, testEquipInfo); }
};

struct P_CG_MATCH_CHANNEL_STATS : net::Request<Packet_CG::CG_MATCH_CHANNEL_STATS> {};

struct P_CG_CLEAR_LAST_GAME_RECORD : net::Request<Packet_CG::CG_CLEAR_LAST_GAME_RECORD> {};

struct P_CG_MAP_PRESET_EQUIP : net::Claim<Packet_CG::CG_MAP_PRESET_EQUIP> {
  // Eight rows of two numbers, 64 bytes. P_GC_MAP_PRESET_EQUIP has the same layout, so both have
  // to change together.
  std::array<std::array<int32_t, 2>, 8> mapPresetInfo{};
  void fields(auto&& f) { FIELDS(mapPresetInfo); }
};

struct P_CG_MINIGAME_START : net::Request<Packet_CG::CG_MINIGAME_START> {
  int32_t miniGameType = 0;
  // Three places, as many as there are characters in P_GC_MINIGAME_START.
  std::array<int64_t, 3> userCharSeq{};
  void fields(auto&& f) { FIELDS(miniGameType, userCharSeq); }
};

struct P_GC_MATCH_CHANNEL_STATS : net::Message<Packet_GC::GC_MATCH_CHANNEL_STATS> {
  int32_t count = 0;
  std::vector<MATCH_CHANNEL_STATS> matchChannelStats;
  void fields(auto&& f) {
    // The count goes first, since a reader needs it to size the vector. A count of -1 is refused,
    // and one too large for the bytes that came fails at offset 12, just behind the header and the
    // count.
    FIELDS(count);
    f.sized(matchChannelStats, count);
  }
};

struct P_GC_MAP_PRESET_EQUIP : net::Message<Packet_GC::GC_MAP_PRESET_EQUIP> {
  std::array<std::array<int32_t, 2>, 8> mapPresetInfo{};
  void fields(auto&& f) { FIELDS(mapPresetInfo); }
};

struct P_GC_USE_VEY_SHIELD : net::Message<Packet_GC::GC_USE_VEY_SHIELD> {
  USER_CHARGE_INFO chargeInfo;
  // The registry finds the wallet here because it is a direct field of the message. Its search
  // does not look into other records, so a wallet moved into one would no longer be told.
  WALLET_INFO walletInfo;
  void fields(auto&& f) { FIELDS(chargeInfo, walletInfo); }
};

struct P_GC_UPDATE_GAME_RECORD_INFO : net::Message<Packet_GC::GC_UPDATE_GAME_RECORD_INFO> {
  USER_GAME_RECORD gameRecord;
  void fields(auto&& f) { FIELDS(gameRecord); }
};

struct P_GC_MATCHING_NOTICE : net::Message<Packet_GC::GC_MATCHING_NOTICE> {
  int32_t cause = 0;  // a Define::MatchingNoticeCause
  void fields(auto&& f) { FIELDS(cause); }
};

struct P_GC_SUGGEST_GUEST : net::Message<Packet_GC::GC_SUGGEST_GUEST> {
  int32_t pt = 0;
  int32_t mapID = 0;
  int32_t hostServerID = 0;
  int64_t hostID = 0;
  int32_t slot = 0;
  std::array<int32_t, 8> mapPresetID{};
  void fields(auto&& f) { FIELDS(pt, mapID, hostServerID, hostID, slot, mapPresetID); }
};

struct P_GC_AUTO_MATCH : net::Message<Packet_GC::GC_AUTO_MATCH> {
  int64_t userId = 0;
  ROOM_INFO roomInfo;
  void fields(auto&& f) { FIELDS(userId, roomInfo); }
};

// The id is not that of a match message, though it starts a match, so it has the short header. As
// a long reply it also gets no `walk` in the registry, and scripts cannot name its fields.
struct P_GC_GAME_START : net::Message<Packet_GC::GC_GAME_START> {
  struct Result {
    enum Type : int32_t { RC_SUCCESS = 0, RC_ERROR = 1 };
  };
  // The reader keeps any number, not just the two of Result, so compare with RC_SUCCESS and do not
  // count on RC_ERROR for the rest.
  int32_t result = 0;  // a Result
  std::array<USER_INFO, 4> userInfo;
  std::array<USER_EQUIP_INFO, 4> equipInfo;
  std::array<USER_PLAY_INFO, 4> playInfo;
  std::array<USER_GAME_RECORD, 4> gameRecordInfo;
  std::array<USER_GUILD_INFO, 4> guildInfo;
  std::array<USER_GAMBLER_INFO, 4> gamblerInfo;
  std::array<WAR_SKILL, 4> war_skill;
  std::array<USER_NOTE_INFO, 4> researchInfo;
  std::array<USER_BOOST_DATA, 4> boostData;
  // The braces are needed for plain numbers. Without them a message that nobody filled would send
  // whatever was in memory.
  std::array<int32_t, 4> warGroupID{};
  std::array<war_user_restrict_record, 4> warRestrict;
  int64_t startMoney = 0;
  int64_t gameMoney = 0;
  int32_t multiplyValue = 0;
  void fields(auto&& f) {
    FIELDS(result, userInfo, equipInfo, playInfo, gameRecordInfo, guildInfo, gamblerInfo, war_skill,
           researchInfo, boostData, warGroupID, warRestrict, startMoney, gameMoney, multiplyValue);
  }
};

// Differs from P_GC_GAME_START in more than the support records: guildInfo, war_skill, warGroupID
// and warRestrict are not in it. Reading one as the other goes wrong from the fifth array on.
struct P_GC_GUILD_RAID_GAME_START : net::Message<Packet_GC::GC_GUILD_RAID_GAME_START> {
  struct Result {
    enum Type : int32_t { RC_SUCCESS = 0, RC_ERROR = 1 };
  };
  // What members of the guild lend for the raid.
  struct SupportSkillcard {
    // The record is visited through its own `fields`, so drawTime comes directly behind the last
    // byte of the skill.
    USER_ITEM_SKILL skill;
    int64_t drawTime = 0;
    void fields(auto&& f) { FIELDS(skill, drawTime); }
  };
  struct SupportGoods {
    USER_ITEM_GOODS goods;
    int32_t curGoodsActiveCount = 0;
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
  // These two stand between the arrays and the money. Their place in FIELDS counts, not their
  // place in the class.
  SupportSkillcard supportSkillcard;
  SupportGoods supportGoods;
  int64_t startMoney = 0;
  int64_t gameMoney = 0;
  int32_t multiplyValue = 0;
  void fields(auto&& f) {
    FIELDS(result, userInfo, equipInfo, playInfo, gameRecordInfo, gamblerInfo, researchInfo, boostData,
           supportSkillcard, supportGoods, startMoney, gameMoney, multiplyValue);
  }
};

struct P_GC_CONTINUOUS_LOSE_REWARD : net::Message<Packet_GC::GC_CONTINUOUS_LOSE_REWARD> {};

struct P_GC_USER_GAME_RECORD : net::Message<Packet_GC::GC_USER_GAME_RECORD> {
  USER_GAME_RECORD usergamerecord;
  void fields(auto&& f) { FIELDS(usergamerecord); }
};

struct P_GC_MINIGAME_START : net::Message<Packet_GC::GC_MINIGAME_START> {
  std::array<USER_ITEM_CHARACTER, 3> userItemCharacter;
  USER_MINIGAME_INFO userMiniGameInfo;
  MINIGAME_PENALTY miniGamePenalty;
  void fields(auto&& f) { FIELDS(userItemCharacter, userMiniGameInfo, miniGamePenalty); }
};

// What is sent last is not a member: four numbers, one for each seat, stand for the map of AI
// users. The map is built again from them and the accounts in userInfo. An entry whose account has
// no seat is therefore not sent, and an entry for account 0 is lost on reading.
struct P_GC_STORYMODE_GAME_START : net::Message<Packet_GC::GC_STORYMODE_GAME_START> {
  struct Result {
    enum Type : int32_t { RC_SUCCESS = 0, RC_ERROR = 1 };
  };
  int32_t result = 0;  // a Result
  std::array<USER_INFO, 4> userInfo;
  std::array<USER_EQUIP_INFO, 4> equipInfo;
  std::array<USER_PLAY_INFO, 4> playInfo;
  std::array<USER_GAME_RECORD, 4> gameRecordInfo;
  int64_t startMoney = 0;
  int64_t gameMoney = 0;
  int32_t multiplyValue = 0;
  std::map<int64_t, int32_t> mapStoryModeAiUserSeq;  // by account number
  void fields(auto&& f) {
    // A writer needs the numbers before FIELDS runs, so they are taken from the map here. A reader
    // starts with zeros and fills them in. Visitors that do not read get just this copy, and what
    // they change in it does not reach the map.
    std::array<int32_t, 4> aiUsers = f.reading ? decltype(aiUsers)() : aiUsersBySlot();
    FIELDS(result, userInfo, equipInfo, playInfo, gameRecordInfo, startMoney, gameMoney, multiplyValue,
           aiUsers);
    // Has to come after FIELDS, because it looks up the accounts in the userInfo that was read a
    // moment ago. Before it, the numbers would be filed under the accounts of an earlier reading.
    if (f.reading) assignAiUsers(aiUsers);
  }

 private:
  // Both go by userInfo[slot].accountSeq and rely on the array of four having the same seats as
  // userInfo.
  std::array<int32_t, 4> aiUsersBySlot() const;
  void assignAiUsers(const std::array<int32_t, 4>& bySlot);
};

struct P_GC_WAIT_MATCH_TIME : net::Message<Packet_GC::GC_WAIT_MATCH_TIME> {
  int32_t waitMatchTiemSec = 0;
  void fields(auto&& f) { FIELDS(waitMatchTiemSec); }
};
