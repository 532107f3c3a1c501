// What the game server says: friends, guilds, item making, powder mall, ladder rewards, lobby state, time
// boxes and locks.
#pragma once

#include <map>

#include "data/records/guild_records.h"
#include "data/records/mail_records.h"
#include "data/records/mall_records.h"
#include "data/records/match_history.h"
#include "data/records/mission_records.h"
#include "data/records/room_records.h"
#include "data/records/user_account.h"
#include "data/records/user_items.h"
#include "net/game/packet_base.h"

// One fields() method serves both directions, here and in the packets below: the visitor f either
// writes the members or fills them in. The order in FIELDS is therefore the wire layout, and
// reordering, inserting or retyping a member breaks the exchange with a peer that still uses the
// old layout.
struct P_GC_SEND_FRIEND_SPOINT : PACKET_BASE {
  static constexpr int ID = 20296;
  int64_t friend_accountSeq = 0;
  int64_t sendTime = 0;
  void fields(auto&& f) {
    // The base's members come before the packet's own, so this call has to stay first for both
    // sides to agree on where the rest begins.
    PACKET_BASE::fields(f);
    FIELDS(friend_accountSeq, sendTime);
  }
};

struct P_GC_USE_SNS_REWARD : PACKET_BASE {
  static constexpr int ID = 20297;
  USER_CHARGE_INFO chargeInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(chargeInfo);
  }
};

struct P_GC_USE_CHAT_EVENT : PACKET_BASE {
  static constexpr int ID = 20298;
  int32_t chateventIndex = 0;
  USER_MAIL_INFO userMailInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(chateventIndex, userMailInfo);
  }
};

// Differs from P_GC_JOIN_GUILD by the wallet record, which sits between the name and the guild
// record, so the two bodies can't be read as one another.
struct P_GC_CREATE_GUILD : PACKET_BASE {
  static constexpr int ID = 20303;
  int64_t guildSeq = 0;
  // A fixed block instead of a growing string: the 61 counts bytes, not characters.
  data::Text<61> guildName;
  WALLET_INFO walletInfo;
  USER_GUILD_INFO userGuildInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(guildSeq, guildName, walletInfo, userGuildInfo);
  }
};

struct P_GC_JOIN_GUILD : PACKET_BASE {
  static constexpr int ID = 20304;
  int64_t guildSeq = 0;
  data::Text<61> guildName;
  USER_GUILD_INFO userGuildInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(guildSeq, guildName, userGuildInfo);
  }
};

// Has the same one-number body as P_GC_DELETE_GUILD, so the contents alone don't tell the two
// apart; the ID does.
struct P_GC_LEAVE_GUILD : PACKET_BASE {
  static constexpr int ID = 20305;
  int64_t guildSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(guildSeq);
  }
};

struct P_GC_DELETE_GUILD : PACKET_BASE {
  static constexpr int ID = 20306;
  int64_t guildSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(guildSeq);
  }
};

// Both numbers are int64_t, so swapping them in FIELDS would still compile and show up only as
// wrong values at the other end.
struct P_GC_BANISH_GUILD : PACKET_BASE {
  static constexpr int ID = 20307;
  int64_t guildSeq = 0;
  int64_t targetSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(guildSeq, targetSeq);
  }
};

struct P_GC_USE_VIP_PRIVILEGE : PACKET_BASE {
  static constexpr int ID = 20299;
  int32_t vipPrivilegeType = 0;
  int32_t minRateGoodsId = 0;
  int32_t lowestGoodsId = 0;
  // The braces zero the plain integers; without them a packet declared with no initializer could
  // hold indeterminate values.
  std::array<int32_t, 10> rareItemState{};
  USER_PRIVILEGE_INFO privilegeInfo;
  // Each item kind has its own array because the record types differ. All three are listed in
  // full, 10 + 10 + 10 = 30 records, and no count of used entries goes with them.
  std::array<USER_ITEM_CHARACTER, 10> userItemInfo_Character;
  std::array<USER_ITEM_SKILL, 10> userItemInfo_Skill;
  std::array<USER_ITEM_GOODS, 10> userItemInfo_goods;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(vipPrivilegeType, minRateGoodsId, lowestGoodsId, rareItemState, privilegeInfo,
           userItemInfo_Character, userItemInfo_Skill, userItemInfo_goods);
  }
};

struct P_GC_USE_MISSION_COMPLETE_ITEM : PACKET_BASE {
  static constexpr int ID = 20300;
  WALLET_INFO userWalletInfo;
  USER_MISSION_COMPLETE_ITEM_INFO userCompleteInfo;
  // Ten rows of thirty parts, 300 records in all, with no count beside them. The same shape
  // appears in the edition and make-item packets below.
  std::array<std::array<USE_MAKE_ITEM_PARTS, 30>, 10> info;
  USER_MAIL_INFO userMailInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userWalletInfo, userCompleteInfo, info, userMailInfo);
  }
};

// Starts with the same three members as P_GC_USE_MISSION_COMPLETE_ITEM but ends with a skill item
// record where that packet has a mail record.
struct P_GC_USE_SKILLCARD_EDITION_ITEM : PACKET_BASE {
  static constexpr int ID = 20301;
  WALLET_INFO userWalletInfo;
  USER_MISSION_COMPLETE_ITEM_INFO userCompleteInfo;
  std::array<std::array<USE_MAKE_ITEM_PARTS, 30>, 10> info;
  USER_ITEM_SKILL userItemInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userWalletInfo, userCompleteInfo, info, userItemInfo);
  }
};

struct P_GC_USE_MAKE_ITEM : PACKET_BASE {
  static constexpr int ID = 20302;
  WALLET_INFO userWalletInfo;
  USER_MAKE_ITEM_INFO userMakeItemInfo;
  std::array<std::array<USE_MAKE_ITEM_PARTS, 30>, 10> info;
  USER_MAIL_INFO userMailInfo;
  // A second record of the same type as userMailInfo, so only its place at the end of FIELDS marks
  // it as the bonus.
  USER_MAIL_INFO bonusUserMailInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userWalletInfo, userMakeItemInfo, info, userMailInfo, bonusUserMailInfo);
  }
};

struct P_GC_USE_RANK_REWARD_GUILD : PACKET_BASE {
  static constexpr int ID = 20308;
  // Three records in one array, followed by the separate mvp record; a handler that walks only
  // this array misses the fourth mail.
  std::array<USER_MAIL_INFO, 3> userMailInfo_rank;
  USER_MAIL_INFO userMailInfo_mvp;
  int64_t commonCoin = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userMailInfo_rank, userMailInfo_mvp, commonCoin);
  }
};

struct P_GC_CHANGE_GUILDNAME : PACKET_BASE {
  static constexpr int ID = 20309;
  // Has the same 61-byte capacity as guildName in the create and join packets, so a name that fits
  // one fits the others.
  data::Text<61> nickName;
  WALLET_INFO userWalletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(nickName, userWalletInfo);
  }
};

struct P_GC_CHANGE_GUILD_SKIN : PACKET_BASE {
  static constexpr int ID = 20310;
  int32_t skinID = 0;
  int64_t resetTime = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(skinID, resetTime);
  }
};

// The wallet and mall records form the common core of the three powder mall packets: the slot
// purchase puts a slotIndex before them, and the item purchase also adds a mail record after them.
struct P_GC_REFRESH_POWDER_MALL : PACKET_BASE {
  static constexpr int ID = 20311;
  WALLET_INFO userWalletInfo;
  USER_POWDER_MALL_INFO userPowderMallInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userWalletInfo, userPowderMallInfo);
  }
};

struct P_GC_BUY_SLOT_POWDER_MALL : PACKET_BASE {
  static constexpr int ID = 20312;
  int32_t slotIndex = 0;
  WALLET_INFO userWalletInfo;
  USER_POWDER_MALL_INFO userPowderMallInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(slotIndex, userWalletInfo, userPowderMallInfo);
  }
};

struct P_GC_BUY_ITEM_POWDER_MALL : PACKET_BASE {
  static constexpr int ID = 20313;
  int32_t slotIndex = 0;
  WALLET_INFO userWalletInfo;
  USER_POWDER_MALL_INFO userPowderMallInfo;
  USER_MAIL_INFO userMailInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(slotIndex, userWalletInfo, userPowderMallInfo, userMailInfo);
  }
};

struct P_GC_RECOMMEND_USER : PACKET_BASE {
  static constexpr int ID = 20314;
  int64_t recommendee_account_Seq = 0;
  USER_MAIL_INFO userMailInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(recommendee_account_Seq, userMailInfo);
  }
};

struct P_GC_USER_RECOMMEND_INFO : PACKET_BASE {
  static constexpr int ID = 20071;
  int64_t recommendee_account_Seq = 0;
  // Both flags travel together, here and in P_GC_REWARD_RECOMMEND_ACHIEVE, so a receiver gets the
  // pair as a whole and not the number of one changed flag.
  std::array<bool, 2> achieved{};
  // A fixed table of 100 records; no member here says how many of them are filled.
  std::array<USER_RECOMMEND_INFO, 100> recommendInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(recommendee_account_Seq, achieved, recommendInfo);
  }
};

struct P_GC_REWARD_RECOMMEND_ACHIEVE : PACKET_BASE {
  static constexpr int ID = 20315;
  std::array<bool, 2> achieved{};
  USER_MAIL_INFO userMailInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(achieved, userMailInfo);
  }
};

struct P_GC_USE_RANK_REWARD_LADDER : PACKET_BASE {
  static constexpr int ID = 20316;
  int32_t success = 0;
  int32_t ladderType = 0;
  int32_t season = 0;
  // An int32_t, unlike the int64_t sendTime, resetTime and limitTime in other packets. Widening it
  // to match would shift every field after it on the wire.
  int32_t seasonStartTime = 0;
  int32_t grade = 0;
  int32_t round = 0;
  int64_t rank = 0;
  int64_t score = 0;
  int64_t peopleCount = 0;
  USER_GAME_RECORD gameRecord;
  // Separate from gameRecord and last in the layout, with room for five mails and no count of how
  // many are used.
  std::array<USER_MAIL_INFO, 5> userMailInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(success, ladderType, season, seasonStartTime, grade, round, rank, score, peopleCount, gameRecord,
           userMailInfo);
  }
};

struct P_GC_USE_RANK_SHIELD_LADDER : PACKET_BASE {
  static constexpr int ID = 20317;
  USER_GAME_RECORD gameRecord;
  WALLET_INFO userWalletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(gameRecord, userWalletInfo);
  }
};

struct P_GC_REWARD_USER_MISSION : PACKET_BASE {
  static constexpr int ID = 20318;
  USER_MISSION_INFO userMissionInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userMissionInfo);
  }
};

struct P_GC_SKILLMIX_FEVER_INFO : PACKET_BASE {
  static constexpr int ID = 20038;
  // The key repeats the item's own seq, so code that fills the map has to keep the two equal: only
  // the item is sent, and the receiver files it under item.seq.
  std::map<int64_t, SKILL_CARD_MIX_FEVER_CONFIG_ITEM> dicFeverData;  // by their `seq`
  // Sends the number of entries, the byte size of the block, then the block itself. When reading,
  // the two locals start with values from the current map and an empty string, and FIELDS
  // overwrites them with what was sent before they are used.
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    int32_t dataCount = std::ssize(dicFeverData);
    // Packing is skipped when reading, since f.text() is about to fill the string from the packet.
    std::string entries = f.reading ? std::string() : packed();
    int32_t dataSize = std::ssize(entries);
    FIELDS(dataCount);
    FIELDS(dataSize);
    f.text(entries, dataSize);
    // The visitor now stands just past the block, so going back dataSize bytes gives the block's
    // start, which unpack() needs for its error offsets. A block of 80 bytes that ends at offset
    // 100 starts at 20.
    if (f.reading) unpack(entries, dataCount, f.at() - dataSize);
  }

 private:
  std::string packed() const;
  // Replaces the map's contents. A throw halfway leaves the items read so far in the map, so a
  // packet that failed to read shouldn't be used.
  void unpack(std::string_view entries, int32_t count, size_t at);
};

struct P_GC_INIT_START_PACKAGE_POPUP : PACKET_BASE {
  static constexpr int ID = 20039;
  USER_PRIVILEGE_INFO privilegeInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(privilegeInfo);
  }
};

struct P_GC_MATCH_CHANNEL_STATS : PACKET_BASE {
  static constexpr int ID = 20040;
  // A stored member, not worked out from the vector the way dataCount is in the fever packet, so a
  // sender that fills matchChannelStats has to set this to match.
  int32_t count = 0;
  std::vector<MATCH_CHANNEL_STATS> matchChannelStats;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    // The count has to come first, because f.sized() takes it as the length that goes with the
    // vector.
    FIELDS(count);
    f.sized(matchChannelStats, count);
  }
};

struct P_GC_UPDATE_RANK_LADDER_GRADE : PACKET_BASE {
  static constexpr int ID = 20041;
  USER_GAME_RECORD gameRecord;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(gameRecord);
  }
};

struct P_GC_UPDATE_INSTANCE_ITEM : PACKET_BASE {
  static constexpr int ID = 20024;
  // Four records at once, where P_GC_UPDATE_OTHER_ITEM carries a single one of the same type.
  std::array<USER_ITEM_OTHER, 4> otherItemInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(otherItemInfo);
  }
};

struct P_GC_UPDATE_OTHER_ITEM : PACKET_BASE {
  static constexpr int ID = 20025;
  USER_ITEM_OTHER otherItemInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(otherItemInfo);
  }
};

struct P_GC_UPDATE_WALLET_INFO : PACKET_BASE {
  static constexpr int ID = 20026;
  WALLET_INFO walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(walletInfo);
  }
};

struct P_GC_SERVER_TIME : PACKET_BASE {
  static constexpr int ID = 20027;
  // This and serverMilisecondTime are independent members; nothing here works one out from the
  // other, so a sender has to set both.
  int64_t serverTime = 0;
  int64_t serverMilisecondTime = 0;
  int64_t resetTime_Gift = 0;
  int64_t resetTime_VeyShield = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(serverTime, serverMilisecondTime, resetTime_Gift, resetTime_VeyShield);
  }
};

struct P_GC_DAY_BUFF_EVENT : PACKET_BASE {
  static constexpr int ID = 20028;
  int64_t limitTime = 0;
  int32_t daySkillSetting = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(limitTime, daySkillSetting);
  }
};

struct P_GC_CHEAT_COMMAND : PACKET_BASE {
  static constexpr int ID = 20029;
  std::string command;  // at most 257 bytes
  // Sends the real length and then the text in a 257-byte field, so a three-byte command goes out
  // as the number 3 and the field. The length is what lets the reader tell the command from the
  // unused rest.
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    int32_t commandSize = std::ssize(command);
    // Built from command in both directions; when reading, it is only a target that FIELDS
    // overwrites, and command itself changes in take().
    data::Text<257> field = command;
    FIELDS(commandSize);
    FIELDS(field);
    // Runs only after both values have been read, because take() checks the length against the
    // field before it copies.
    if (f.reading) take(field, commandSize, f.at());
  }

 private:
  void take(const data::Text<257>& field, int32_t size, size_t at);
};

struct P_GC_NOTICE_CHAT : PACKET_BASE {
  static constexpr int ID = 20030;
  std::string chatData;
  // The text goes out at its own length, with no fixed field around it as in P_GC_CHEAT_COMMAND:
  // "hello" is sent as the number 5 and five bytes. When reading, chatSize is replaced by the sent
  // length before f.text() uses it.
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    int32_t chatSize = std::ssize(chatData);
    FIELDS(chatSize);
    f.text(chatData, chatSize);
  }
};

struct P_GC_RECEIVE_USER_MISSION_REWARD : PACKET_BASE {
  USER_MISSION_INFO userMissionInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userMissionInfo);
  }
};

struct P_GC_USER_MISSION_COMPLETE_ITEM_LIST : PACKET_BASE {
  static constexpr int ID = 20032;
  // Travels as a number of its own; the array beside it is listed as 20 records whatever this
  // holds.
  int32_t maxCount = 0;
  std::array<USER_MISSION_COMPLETE_ITEM_INFO, 20> itemlList;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(maxCount, itemlList);
  }
};

struct P_GC_USER_MAKE_ITEM_LIST : PACKET_BASE {
  static constexpr int ID = 20033;
  int32_t maxCount = 0;
  std::array<USER_MAKE_ITEM_INFO, 20> itemlList;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(maxCount, itemlList);
  }
};

struct P_GC_REWARD_GUILD_COOP : PACKET_BASE {
  static constexpr int ID = 20319;
  USER_GUILD_INFO userGuildInfo;
  // Room for three mails, as in the rank array of P_GC_USE_RANK_REWARD_GUILD, but with no extra
  // mvp record after them.
  std::array<USER_MAIL_INFO, 3> userMailInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userGuildInfo, userMailInfo);
  }
};

struct P_GC_BUY_GUILD_PLAY_COUNT : PACKET_BASE {
  static constexpr int ID = 20320;
  USER_GUILD_INFO userGuildInfo;
  WALLET_INFO walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userGuildInfo, walletInfo);
  }
};

// The donation packets for shop, emblem and coin all end with an item record and a mail record,
// but their leading numbers differ in count and order, so each needs its own field list.
struct P_GC_DONATE_GUILD_SHOP : PACKET_BASE {
  static constexpr int ID = 20327;
  int64_t shopExp = 0;
  int64_t donate_Point = 0;
  USER_ITEM_OTHER userItemOther;
  USER_MAIL_INFO rewardMailInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(shopExp, donate_Point, userItemOther, rewardMailInfo);
  }
};

struct P_GC_BUY_GUILD_SHOP : PACKET_BASE {
  static constexpr int ID = 20328;
  int32_t guildShopType = 0;
  USER_ITEM_OTHER userItemInfo;
  USER_GUILD_SHOP userGuildShop;
  // Declared and sent between the shop record and the mail record, not beside guildShopType;
  // moving it up to tidy the struct and its FIELDS would change the layout.
  int32_t guildShopNormalID = 0;
  USER_MAIL_INFO userMailInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(guildShopType, userItemInfo, userGuildShop, guildShopNormalID, userMailInfo);
  }
};

struct P_GC_DONATE_GUILD_EMBLEM : PACKET_BASE {
  static constexpr int ID = 20329;
  int32_t emblemID = 0;
  int64_t emblemExp = 0;
  int64_t donate_point = 0;
  USER_ITEM_OTHER userItemInfo;
  USER_MAIL_INFO rewardMailInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(emblemID, emblemExp, donate_point, userItemInfo, rewardMailInfo);
  }
};

// Leads with the int64_t charge_point and then an int32_t count, the reverse of the emblem
// donation, which starts with its int32_t emblemID.
struct P_GC_CHARGE_GUILD_EMBLEM : PACKET_BASE {
  static constexpr int ID = 20330;
  int64_t charge_point = 0;
  int32_t count = 0;
  USER_ITEM_OTHER userItemInfo;
  USER_MAIL_INFO rewardMailInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(charge_point, count, userItemInfo, rewardMailInfo);
  }
};

struct P_GC_USE_GUILD_EMBLEM : PACKET_BASE {
  static constexpr int ID = 20331;
  int32_t emblemID = 0;
  int64_t charge_point = 0;
  int64_t limitTime = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(emblemID, charge_point, limitTime);
  }
};

struct P_GC_USER_GUILD_SHOP_INFO : PACKET_BASE {
  static constexpr int ID = 20055;
  // Five shop records in one message, where P_GC_BUY_GUILD_SHOP returns just one together with its
  // guildShopType.
  std::array<USER_GUILD_SHOP, 5> userGuildShop;
  USER_ITEM_OTHER guildCoinInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userGuildShop, guildCoinInfo);
  }
};

struct P_GC_DONATE_GUILD_COIN : PACKET_BASE {
  static constexpr int ID = 20332;
  int64_t guildExp = 0;
  int64_t donate_Point = 0;
  int32_t donate_Count = 0;
  USER_ITEM_OTHER userItemOther;
  USER_MAIL_INFO rewardMailInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(guildExp, donate_Point, donate_Count, userItemOther, rewardMailInfo);
  }
};

// The three time box packets each start with slotNo and carry one USER_EQUIP_TIMEBOX, so a handler
// can update a single slot from any of them. The record's position varies from packet to packet.
struct P_GC_USE_TIMEBOX : PACKET_BASE {
  static constexpr int ID = 20321;
  int32_t slotNo = 0;
  USER_ITEM_OTHER userItemOther;
  USER_EQUIP_TIMEBOX userEquipTimeBox;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(slotNo, userItemOther, userEquipTimeBox);
  }
};

struct P_GC_REWARD_TIMEBOX : PACKET_BASE {
  static constexpr int ID = 20322;
  int32_t slotNo = 0;
  USER_EQUIP_TIMEBOX userEquipTimeBox;
  USER_MAIL_INFO rewardMailInfo;
  // Kept apart from rewardMailInfo, which makes up to four mails in one message.
  std::array<USER_MAIL_INFO, 3> bonusRewardMailInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(slotNo, userEquipTimeBox, rewardMailInfo, bonusRewardMailInfo);
  }
};

struct P_GC_USE_GIFTPOINT_TIMEBOX : PACKET_BASE {
  static constexpr int ID = 20323;
  int32_t slotNo = 0;
  int32_t reduceMin = 0;
  int32_t timeBoxEffectGrade = 0;
  WALLET_INFO userWalletInfo;
  USER_EQUIP_TIMEBOX userEquipTimeBox;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(slotNo, reduceMin, timeBoxEffectGrade, userWalletInfo, userEquipTimeBox);
  }
};

// The three lock packets have identical bodies, a sequence number and a flag. Only the message
// type says whether userItemSeq belongs to a skill, a character or goods, so a shared handler must
// be told which kind it has.
struct P_GC_LOCK_USER_ITEM_SKILL : PACKET_BASE {
  static constexpr int ID = 20324;
  int64_t userItemSeq = 0;
  bool isLock = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeq, isLock);
  }
};

struct P_GC_LOCK_USER_ITEM_CHARACTER : PACKET_BASE {
  static constexpr int ID = 20325;
  int64_t userItemSeq = 0;
  bool isLock = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeq, isLock);
  }
};

struct P_GC_LOCK_USER_ITEM_GOODS : PACKET_BASE {
  static constexpr int ID = 20326;
  int64_t userItemSeq = 0;
  bool isLock = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeq, isLock);
  }
};

struct P_GC_ENCHANT_SKILL : PACKET_BASE {
  static constexpr int ID = 20333;
  USER_ITEM_SKILL userItemInfo;
  // One of three arrays of length six in this packet. They are sent one after another, with the
  // wallet between this one and enchantMultiply, not interleaved entry by entry.
  std::array<int64_t, 6> seq_list{};
  WALLET_INFO walletInfo;
  std::array<int32_t, 6> enchantMultiply{};
  std::array<USER_ITEM_OTHER, 6> userItemOther;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemInfo, seq_list, walletInfo, enchantMultiply, userItemOther);
  }
};

struct P_GC_ENCHANT_SKILL_ABILITY_CHANGE : PACKET_BASE {
  static constexpr int ID = 20334;
  USER_ITEM_SKILL userItemInfo;
  USER_ITEM_OTHER userItemOther;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemInfo, userItemOther);
  }
};

struct P_GC_USER_CHAT_BLOCK_LIST : PACKET_BASE {
  static constexpr int ID = 20051;
  // Always 20 numbers with no count; entries the sender doesn't fill stay 0 because of the braces.
  std::array<int64_t, 20> chatBlockAccountSeqs{};
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(chatBlockAccountSeqs);
  }
};
