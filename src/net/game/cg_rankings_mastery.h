// Requests: odd rank, duelist, other mail, tournament equipment, imprints, lucky draw, guild dispatch and
// mastery.
#pragma once

#include "data/records/user_equip.h"
#include "net/game/packet_base.h"

// Schedules, odd rank, ladder and collection

struct P_CG_SCHEDULE_INFO : PACKET_BASE {
  // Known at compile time and tied to the struct, so code can dispatch on the number before it has
  // an object. As no members are added here, the number carries the whole meaning of the request.
  static constexpr int ID = 10101;
  P_CG_SCHEDULE_INFO() { type = ID; }
};

struct P_CG_REFRESH_ODD_RANK_USER_INFO : PACKET_BASE {
  static constexpr int ID = 10102;
  P_CG_REFRESH_ODD_RANK_USER_INFO() { type = ID; }
};

struct P_CG_REFRESH_ODD_RANK_SCHEDULE : PACKET_BASE {
  static constexpr int ID = 10103;
  P_CG_REFRESH_ODD_RANK_SCHEDULE() { type = ID; }
};

struct P_CG_ODD_RANK_REWARD : PACKET_BASE {
  static constexpr int ID = 10297;
  P_CG_ODD_RANK_REWARD() { type = ID; }
};

struct P_CG_USE_COLLECT_ITEM : PACKET_BASE {
  static constexpr int ID = 10302;
  P_CG_USE_COLLECT_ITEM() { type = ID; }
  // A 32-bit id ahead of a 64-bit item number. Reversing them in the list would change where each
  // value starts, though the total stays the same.
  int32_t id = 0;
  int64_t itemSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(id, itemSeq);
  }
};

struct P_CG_REFRESH_LADDER_RANK_SCHEDULE : PACKET_BASE {
  static constexpr int ID = 10106;
  P_CG_REFRESH_LADDER_RANK_SCHEDULE() { type = ID; }
};

struct P_CG_COLLECT_ITEM_LIST : PACKET_BASE {
  static constexpr int ID = 10104;
  P_CG_COLLECT_ITEM_LIST() { type = ID; }
  int32_t reqPageNum = 0;
  // Accepts any visitor. The call must be made on the concrete request type, since a template
  // cannot be virtual and the base's version knows nothing of reqPageNum.
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(reqPageNum);
  }
};

// Ranker editions and content missions

struct P_CG_USE_MAKE_SKILLCARD_RANKER_EDITION : PACKET_BASE {
  static constexpr int ID = 10303;
  P_CG_USE_MAKE_SKILLCARD_RANKER_EDITION() { type = ID; }
  int64_t skillcardSeq = 0;
  // The item to be used up is named by the caller next to the card. Both are 64-bit, so a swap is
  // not caught by the compiler and would offer the card as the consumed item.
  int64_t consumeItemSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(skillcardSeq, consumeItemSeq);
  }
};

// Mirrors the skill card request with goodsSeq in the first place. The layouts match, so 10304
// against 10303 is what says which kind of item is meant.
struct P_CG_USE_MAKE_GOODS_RANKER_EDITION : PACKET_BASE {
  static constexpr int ID = 10304;
  P_CG_USE_MAKE_GOODS_RANKER_EDITION() { type = ID; }
  int64_t goodsSeq = 0;
  int64_t consumeItemSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(goodsSeq, consumeItemSeq);
  }
};

struct P_CG_REWARD_CONTENTS_USER_MISSION : PACKET_BASE {
  static constexpr int ID = 10305;
  P_CG_REWARD_CONTENTS_USER_MISSION() { type = ID; }
  int64_t mission_seq = 0;
  // Visited last and false by default, so the caller has to set it on purpose.
  bool isAdversiting = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mission_seq, isAdversiting);
  }
};

// Duelist, transcendence, other mail and world run

struct P_CG_REFRESH_DUELIST_SCHEDULE : PACKET_BASE {
  static constexpr int ID = 10107;
  P_CG_REFRESH_DUELIST_SCHEDULE() { type = ID; }
};

struct P_CG_REFRESH_DUELIST_INFO : PACKET_BASE {
  static constexpr int ID = 10108;
  P_CG_REFRESH_DUELIST_INFO() { type = ID; }
};

struct P_CG_REWARD_DUELIST : PACKET_BASE {
  static constexpr int ID = 10307;
  P_CG_REWARD_DUELIST() { type = ID; }
  int32_t id = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(id);
  }
};

// Takes no id, unlike the reward request above it, so the sender cannot pick a particular entry.
struct P_CG_LEVELUP_DUELIST : PACKET_BASE {
  static constexpr int ID = 10308;
  P_CG_LEVELUP_DUELIST() { type = ID; }
};

struct P_CG_TRANSCEND_CHARACTER : PACKET_BASE {
  static constexpr int ID = 10309;
  P_CG_TRANSCEND_CHARACTER() { type = ID; }
  int64_t userItemSeq = 0;
  // The enchant type and the ticket are both 32-bit and start at 0. Their order after userItemSeq
  // must stay as listed, because nothing in the values shows which is which.
  int32_t enchantType = 0;
  int32_t ticketID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeq, enchantType, ticketID);
  }
};

// Sends only the item, not the enchant type or ticket, so those details of a transcend request are
// not repeated here.
struct P_CG_TRANSCEND_CHARACTER_FIX : PACKET_BASE {
  static constexpr int ID = 10310;
  P_CG_TRANSCEND_CHARACTER_FIX() { type = ID; }
  int64_t userItemSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeq);
  }
};

struct P_CG_USER_MAIL_ETC_LIST : PACKET_BASE {
  static constexpr int ID = 10115;
  P_CG_USER_MAIL_ETC_LIST() { type = ID; }
  int32_t reqPageNum = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(reqPageNum);
  }
};

struct P_CG_RECEIVE_MAIL_ETC : PACKET_BASE {
  static constexpr int ID = 10311;
  P_CG_RECEIVE_MAIL_ETC() { type = ID; }
  // Starts at -1 where other 64-bit numbers in these requests start at 0, so a mail that was never
  // chosen differs from one numbered 0.
  int64_t mailSeq = -1;
  int32_t selectItemType = 0;
  int32_t selectItemID = 0;
  // 64-bit, between the two 32-bit selection members and sendTime. Narrowing it to match its
  // neighbours would move whatever follows in the message.
  int64_t selectItemValue = 0;
  int64_t sendTime = 0;
  // Five choices with a fixed length and no count. The braces make them 0, and all five are
  // visited, so an entry left alone arrives as 0 and not as missing.
  std::array<int32_t, 5> selectIndex{};
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mailSeq, selectItemType, selectItemID, selectItemValue, sendTime, selectIndex);
  }
};

struct P_CG_REFRESH_WORLD_RUN_SCHEDULE : PACKET_BASE {
  static constexpr int ID = 10110;
  P_CG_REFRESH_WORLD_RUN_SCHEDULE() { type = ID; }
};

struct P_CG_WORLD_RUN_REWARD : PACKET_BASE {
  static constexpr int ID = 10312;
  P_CG_WORLD_RUN_REWARD() { type = ID; }
};

// Tournament and league equipment

struct P_CG_USER_TOURNAMENT_EQUIP : PACKET_BASE {
  static constexpr int ID = 10313;
  P_CG_USER_TOURNAMENT_EQUIP() { type = ID; }
  // Four records, against three in the league and final requests, so the arrays are different
  // types and cannot be assigned to one another. There are no braces: the starting values are
  // those the record's own type gives.
  std::array<USER_TOURNAMENT_EQUIP_INFO, 4> equipInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(equipInfo);
  }
};

// Same record type as the tournament request, but three of them. Sending this body under 10313
// would leave the receiver one record short.
struct P_CG_USER_LEAGUE_TOURNAMENT_EQUIP : PACKET_BASE {
  static constexpr int ID = 10314;
  P_CG_USER_LEAGUE_TOURNAMENT_EQUIP() { type = ID; }
  std::array<USER_TOURNAMENT_EQUIP_INFO, 3> equipInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(equipInfo);
  }
};

struct P_CG_USER_TOURNAMENT_EQUIP_INFO : PACKET_BASE {
  static constexpr int ID = 10353;
  P_CG_USER_TOURNAMENT_EQUIP_INFO() { type = ID; }
  // Four integers, as many as the tournament equip request has records. They start at 0 through
  // the braces and are sent in full even if only some are filled.
  std::array<int32_t, 4> stages{};
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(stages);
  }
};

// Unlike its tournament counterpart, it has no stages to choose from and adds nothing to the
// base's fields.
struct P_CG_USER_LEAGUE_TOURNAMENT_EQUIP_INFO : PACKET_BASE {
  static constexpr int ID = 10354;
  P_CG_USER_LEAGUE_TOURNAMENT_EQUIP_INFO() { type = ID; }
};

// Imprint

struct P_CG_IMPRINT_BASE : PACKET_BASE {
  // There is no ID in this struct, so the name is looked up in PACKET_BASE or an enclosing scope.
  // The value is provisional for the derived requests, whose constructors run later and overwrite
  // it.
  P_CG_IMPRINT_BASE() { type = ID; }
  int64_t userItemSeq = 0;
  int64_t userItemMaterialSeq = 0;
  // Material and assistance each pair a 64-bit item number with a 32-bit count. Each count follows
  // its own number in the list, so keep the pairs together when adding another.
  int32_t userItemMaterialCount = 0;
  int64_t userItemAssistanceSeq = 0;
  int32_t userItemAssistanceCount = 0;
  // Off unless the caller turns it on. As the last entry in the list, it is the place after which
  // a new member would shift none of the existing ones.
  bool useMembership = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    // One list serves the four imprint requests below, none of which declares fields again. Any
    // change here alters all four messages at once.
    FIELDS(userItemSeq, userItemMaterialSeq, userItemMaterialCount, userItemAssistanceSeq,
           userItemAssistanceCount, useMembership);
  }
};

struct P_CG_IMPRINT_SKILLCARD : P_CG_IMPRINT_BASE {
  static constexpr int ID = 10315;
  // The body runs once the base constructors are done, so type finishes as 10315 and not as the
  // value P_CG_IMPRINT_BASE assigned.
  P_CG_IMPRINT_SKILLCARD() { type = ID; }
};

// Same members as the skill card request. Which kind of item userItemSeq refers to is expressed by
// the number alone.
struct P_CG_IMPRINT_GOODS : P_CG_IMPRINT_BASE {
  static constexpr int ID = 10317;
  P_CG_IMPRINT_GOODS() { type = ID; }
};

struct P_CG_IMPRINT_SKILLCARD_ENCHANT : P_CG_IMPRINT_BASE {
  // Each enchant number directly follows its plain counterpart: 10315 and 10316 for skill cards,
  // 10317 and 10318 for goods. The declarations are in another order, so take care when copying
  // one.
  static constexpr int ID = 10316;
  P_CG_IMPRINT_SKILLCARD_ENCHANT() { type = ID; }
};

struct P_CG_IMPRINT_GOODS_ENCHANT : P_CG_IMPRINT_BASE {
  static constexpr int ID = 10318;
  P_CG_IMPRINT_GOODS_ENCHANT() { type = ID; }
};

struct P_CG_IMPRINT_MATERIAL_SELL : PACKET_BASE {
  static constexpr int ID = 10319;
  P_CG_IMPRINT_MATERIAL_SELL() { type = ID; }
  // Entry i of value goes with entry i of seq, for ten pairs at most; more items need another
  // request. The braces clear the unused pairs to 0.
  std::array<int64_t, 10> seq{};
  std::array<int64_t, 10> value{};
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    // Visits the ten item numbers first and the ten values after them, not pair by pair. Any other
    // code that handles this message must use the same arrangement.
    FIELDS(seq, value);
  }
};

struct P_CG_IMPRINT_SKILLCARD_RECALL : PACKET_BASE {
  static constexpr int ID = 10366;
  P_CG_IMPRINT_SKILLCARD_RECALL() { type = ID; }
  int64_t skillCardSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(skillCardSeq);
  }
};

// Same shape as the skill card recall, one 64-bit number, so the type alone keeps a goods number
// from being taken for a card.
struct P_CG_IMPRINT_GOODS_RECALL : PACKET_BASE {
  static constexpr int ID = 10367;
  P_CG_IMPRINT_GOODS_RECALL() { type = ID; }
  int64_t goodSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(goodSeq);
  }
};

// Subscription skill card, transformation skills and map presets

struct P_CG_SUBSCRIPTION_SKILLCARD_EQUIP : PACKET_BASE {
  static constexpr int ID = 10320;
  P_CG_SUBSCRIPTION_SKILLCARD_EQUIP() { type = ID; }
  // A 32-bit item id, not the 64-bit item number that most imprint members use; the two cannot be
  // exchanged.
  int32_t itemID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(itemID);
  }
};

struct P_CG_TRANSFORM_SKILL_INFO_LIST : PACKET_BASE {
  static constexpr int ID = 10118;
  P_CG_TRANSFORM_SKILL_INFO_LIST() { type = ID; }
  int32_t reqPageNum = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(reqPageNum);
  }
};

struct P_CG_VALUATION_TRANSFORM_SKILL : PACKET_BASE {
  static constexpr int ID = 10321;
  P_CG_VALUATION_TRANSFORM_SKILL() { type = ID; }
  int32_t id = 0;
  int64_t itemSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(id, itemSeq);
  }
};

// Matches the valuation request member for member, so one sent in place of the other would be read
// without any error. Check the number, 10322 here and 10321 there, when copying.
struct P_CG_REWARD_TRANSFORM_SKILL : PACKET_BASE {
  static constexpr int ID = 10322;
  P_CG_REWARD_TRANSFORM_SKILL() { type = ID; }
  int32_t id = 0;
  int64_t itemSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(id, itemSeq);
  }
};

struct P_CG_MAP_PRESET_EQUIP : PACKET_BASE {
  static constexpr int ID = 10323;
  P_CG_MAP_PRESET_EQUIP() { type = ID; }
  // Eight rows of two integers, 16 values in all. The outer braces clear the inner arrays as well,
  // so a row that is not filled in is sent as 0, 0.
  std::array<std::array<int32_t, 2>, 8> mapPresetInfo{};
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mapPresetInfo);
  }
};

// Final tournament

struct P_CG_FINAL_TOURNAMENT_INFO : PACKET_BASE {
  static constexpr int ID = 10119;
  P_CG_FINAL_TOURNAMENT_INFO() { type = ID; }
};

struct P_CG_FINAL_TOURNAMENT_PLAYER_INFO : PACKET_BASE {
  static constexpr int ID = 10120;
  P_CG_FINAL_TOURNAMENT_PLAYER_INFO() { type = ID; }
};

struct P_CG_USER_FINAL_TOURNAMENT_EQUIP : PACKET_BASE {
  static constexpr int ID = 10327;
  P_CG_USER_FINAL_TOURNAMENT_EQUIP() { type = ID; }
  // Three records, the same array type as the league request, so the contents can be copied
  // between the two.
  std::array<USER_TOURNAMENT_EQUIP_INFO, 3> _equipInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_equipInfo);
  }
};

// Asks without parameters; the similarly named request above is the one that carries records.
struct P_CG_USER_FINAL_TOURNAMENT_EQUIP_INFO : PACKET_BASE {
  static constexpr int ID = 10355;
  P_CG_USER_FINAL_TOURNAMENT_EQUIP_INFO() { type = ID; }
};

// Membership, matching card and lucky draw

struct P_CG_REFRESH_MEMBERSHIP_SCHEDULE : PACKET_BASE {
  static constexpr int ID = 10122;
  P_CG_REFRESH_MEMBERSHIP_SCHEDULE() { type = ID; }
};

struct P_CG_USER_MEMBERSHIP_INFO : PACKET_BASE {
  static constexpr int ID = 10123;
  P_CG_USER_MEMBERSHIP_INFO() { type = ID; }
};

struct P_CG_USE_MEMBERSHIP_STAMP : PACKET_BASE {
  static constexpr int ID = 10328;
  P_CG_USE_MEMBERSHIP_STAMP() { type = ID; }
};

struct P_CG_MATCHING_CARD_RUN : PACKET_BASE {
  static constexpr int ID = 10329;
  P_CG_MATCHING_CARD_RUN() { type = ID; }
  // Zero by default, so an unset slot cannot be told from slot 0.
  int32_t slotId = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(slotId);
  }
};

struct P_CG_MATCHING_CARD_SCHEDULE : PACKET_BASE {
  static constexpr int ID = 10124;
  P_CG_MATCHING_CARD_SCHEDULE() { type = ID; }
};

struct P_CG_REFRESH_MATCHING_CARD_INFO : PACKET_BASE {
  static constexpr int ID = 10125;
  P_CG_REFRESH_MATCHING_CARD_INFO() { type = ID; }
};

struct P_CG_LUCKY_DRAW_RUN : PACKET_BASE {
  static constexpr int ID = 10330;
  P_CG_LUCKY_DRAW_RUN() { type = ID; }
  int32_t _badgeId = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_badgeId);
  }
};

// Names no badge, although the run request does, so the receiver has to work out from its own
// state what is due.
struct P_CG_LUCKY_DRAW_REWARD : PACKET_BASE {
  static constexpr int ID = 10331;
  P_CG_LUCKY_DRAW_REWARD() { type = ID; }
};

struct P_CG_LUCKY_DRAW_SCHEDULE : PACKET_BASE {
  static constexpr int ID = 10126;
  P_CG_LUCKY_DRAW_SCHEDULE() { type = ID; }
};

struct P_CG_REFRESH_LUCKY_DRAW_INFO : PACKET_BASE {
  static constexpr int ID = 10127;
  P_CG_REFRESH_LUCKY_DRAW_INFO() { type = ID; }
};

// GP gacha

struct P_CG_GP_GACHA_RUN : PACKET_BASE {
  static constexpr int ID = 10342;
  P_CG_GP_GACHA_RUN() { type = ID; }
};

struct P_CG_GP_GACHA_TOKEN_REWARD : PACKET_BASE {
  static constexpr int ID = 10343;
  P_CG_GP_GACHA_TOKEN_REWARD() { type = ID; }
  // Without a stored count, an empty vector adds nothing to the message and reads back as no
  // tokens.
  std::vector<int32_t> _tokenIds;  // their number follows from the message's size
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    // Takes whatever remains after the base's fields, so it must stay last: a member visited after
    // it would find nothing left. With 12 bytes remaining and 4 bytes per id, that gives three
    // ids.
    f.rest(_tokenIds);
  }
};

struct P_CG_REFRESH_GP_GACHA_INFO : PACKET_BASE {
  static constexpr int ID = 10131;
  P_CG_REFRESH_GP_GACHA_INFO() { type = ID; }
};

// Guild dispatch

struct P_CG_GUILD_DISPATCH_INFO : PACKET_BASE {
  static constexpr int ID = 10332;
  P_CG_GUILD_DISPATCH_INFO() { type = ID; }
};

struct P_CG_GUILD_DISPATCH_SEND : PACKET_BASE {
  static constexpr int ID = 10334;
  P_CG_GUILD_DISPATCH_SEND() { type = ID; }
  // Three 32-bit members in a row, so the compiler will not notice a wrong order. The list below
  // fixes it as index, time preset, dispatch id.
  int32_t select_Index = 0;
  int32_t select_time_preset = 0;
  int32_t select_dispatch_id = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(select_Index, select_time_preset, select_dispatch_id);
  }
};

struct P_CG_GUILD_DISPATCH_SUPPORT : PACKET_BASE {
  static constexpr int ID = 10335;
  P_CG_GUILD_DISPATCH_SUPPORT() { type = ID; }
};

struct P_CG_GUILD_DISPATCH_REWARD : PACKET_BASE {
  static constexpr int ID = 10337;
  P_CG_GUILD_DISPATCH_REWARD() { type = ID; }
};

// The free variant has the same single index, and which of the two is meant depends only on the
// type: 10336 here, 10339 there.
struct P_CG_GUILD_DISPATCH_CHANGE_REWARD : PACKET_BASE {
  static constexpr int ID = 10336;
  P_CG_GUILD_DISPATCH_CHANGE_REWARD() { type = ID; }
  int32_t selectIndex = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(selectIndex);
  }
};

struct P_CG_GUILD_DISPATCH_REWARD_INFO : PACKET_BASE {
  static constexpr int ID = 10333;
  P_CG_GUILD_DISPATCH_REWARD_INFO() { type = ID; }
};

struct P_CG_GUILD_DISPATCH_USER_INFO : PACKET_BASE {
  static constexpr int ID = 10338;
  P_CG_GUILD_DISPATCH_USER_INFO() { type = ID; }
};

// Kept as a type of its own, so the free change is chosen by building this struct and not by
// setting a flag in the ordinary one.
struct P_CG_GUILD_DISPATCH_CHANGE_REWARD_FREE : PACKET_BASE {
  static constexpr int ID = 10339;
  P_CG_GUILD_DISPATCH_CHANGE_REWARD_FREE() { type = ID; }
  int32_t selectIndex = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(selectIndex);
  }
};

// Rock-paper-scissors, mastery and stepping stone

struct P_CG_REFRESH_RPS_INFO : PACKET_BASE {
  static constexpr int ID = 10134;
  P_CG_REFRESH_RPS_INFO() { type = ID; }
};

struct P_CG_PLAY_RPS : PACKET_BASE {
  static constexpr int ID = 10340;
  P_CG_PLAY_RPS() { type = ID; }
  // The player's choice as a plain integer. Nothing here limits its range, and 0 is sent if it is
  // never set.
  int32_t selectValue = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(selectValue);
  }
};

struct P_CG_REWARD_RPS_STREAK : PACKET_BASE {
  static constexpr int ID = 10341;
  P_CG_REWARD_RPS_STREAK() { type = ID; }
};

struct P_CG_REFRESH_MASTERY_INFO : PACKET_BASE {
  static constexpr int ID = 10128;
  P_CG_REFRESH_MASTERY_INFO() { type = ID; }
  int32_t reqPageNum = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(reqPageNum);
  }
};

struct P_CG_MASTERY_FRAGMENT : PACKET_BASE {
  static constexpr int ID = 10129;
  P_CG_MASTERY_FRAGMENT() { type = ID; }
  int32_t masteryID = 0;
  // Sixteen places, visited in full whatever number is used. The braces leave the unfilled ones at
  // 0 instead of indeterminate.
  std::array<int64_t, 16> itemSeqs{};
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(masteryID, itemSeqs);
  }
};

struct P_CG_MASTERY_RUN : PACKET_BASE {
  static constexpr int ID = 10130;
  P_CG_MASTERY_RUN() { type = ID; }
  int32_t masteryID = 0;
  int32_t masteryType = 0;
  // Two independent switches, both off at the start. No rule here stops a caller from setting
  // both, and they are visited in this order after the two integers.
  bool useFragment = false;
  bool useMasterFragment = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(masteryID, masteryType, useFragment, useMasterFragment);
  }
};

struct P_CG_MASTERY_DICE_DUST_EXCHANGE : PACKET_BASE {
  static constexpr int ID = 10380;
  P_CG_MASTERY_DICE_DUST_EXCHANGE() { type = ID; }
  int32_t masteryID = 0;
  // The amount to exchange, 0 until set. It stands where the reward and ability requests have
  // masteryType, so those bodies look alike in size but not in meaning.
  int32_t cnt = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(masteryID, cnt);
  }
};

struct P_CG_MASTERY_REWARD : PACKET_BASE {
  static constexpr int ID = 10365;
  P_CG_MASTERY_REWARD() { type = ID; }
  int32_t masteryID = 0;
  int32_t masteryType = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(masteryID, masteryType);
  }
};

// Layout identical to the mastery reward request; only 10368 against 10365 shows whether a reward
// or an ability draw is wanted.
struct P_CG_MASTERY_ABILITY_GACHA : PACKET_BASE {
  static constexpr int ID = 10368;
  P_CG_MASTERY_ABILITY_GACHA() { type = ID; }
  int32_t masteryID = 0;
  int32_t masteryType = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(masteryID, masteryType);
  }
};

struct P_CG_STEPPING_STONE_SCHEDULE : PACKET_BASE {
  static constexpr int ID = 10132;
  P_CG_STEPPING_STONE_SCHEDULE() { type = ID; }
};

struct P_CG_REFRESH_STEPPING_STONE_INFO : PACKET_BASE {
  static constexpr int ID = 10133;
  P_CG_REFRESH_STEPPING_STONE_INFO() { type = ID; }
};

struct P_CG_STEPPING_STONE_RUN : PACKET_BASE {
  static constexpr int ID = 10344;
  P_CG_STEPPING_STONE_RUN() { type = ID; }
  // The caller names the step it wants. It is the one value added to the base's fields and starts
  // at 0.
  int32_t _stepId = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_stepId);
  }
};
