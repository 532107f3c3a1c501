// Requests: team tag tournament, guild raid, mission betting, pets, decorations, arena, block enhancement,
// trial and hardcore mode.
#pragma once

#include "data/records/mode_presets.h"
#include "data/records/user_equip.h"
#include "net/game/packet_base.h"

// Team tag tournament and slot goods

struct P_CG_SCHEDULE_TEAM_TAG_TOURNAMENT : PACKET_BASE {
  // A compile-time constant that belongs to the type, so it can serve as a switch label or
  // template argument without building a request. This struct adds no members of its own, so the
  // number is what tells it apart from the other requests without fields.
  static constexpr int ID = 10135;
  // The type member is inherited, so it cannot appear in this constructor's initializer list. It
  // is assigned in the body, after the PACKET_BASE constructor has run, and replaces whatever that
  // constructor left there.
  P_CG_SCHEDULE_TEAM_TAG_TOURNAMENT() { type = ID; }
};

struct P_CG_TEAM_TAG_TOURNAMENT_USER_INFO : PACKET_BASE {
  static constexpr int ID = 10136;
  P_CG_TEAM_TAG_TOURNAMENT_USER_INFO() { type = ID; }
  // Starts at -1, while _flag in the group info request starts at 0, so the two requests differ if
  // the caller leaves the flag alone.
  int32_t _flag = -1;
  // A template on the visitor, so one member list serves whatever f does with the members. A
  // member template cannot be virtual: calling fields through a PACKET_BASE reference would reach
  // the base's members and miss _flag.
  void fields(auto&& f) {
    // This declaration hides the inherited fields, so the base's version has to be called by name.
    // It comes first, which puts the base's members ahead of this request's own.
    PACKET_BASE::fields(f);
    // The order in this list is the order in which the visitor meets the members. A new member
    // must be added here as well as declared, and both ends of the connection need the same order.
    FIELDS(_flag);
  }
};

// Declares no fields of its own, so a call to fields on it uses the inherited one and visits just
// the base's members.
struct P_CG_TEAM_TAG_TOURNAMENT_APPLY : PACKET_BASE {
  static constexpr int ID = 10347;
  P_CG_TEAM_TAG_TOURNAMENT_APPLY() { type = ID; }
};

struct P_CG_TEAM_TAG_TOURNAMENT_GROUP_INFO : PACKET_BASE {
  static constexpr int ID = 10349;
  P_CG_TEAM_TAG_TOURNAMENT_GROUP_INFO() { type = ID; }
  int32_t _flag = 0;
  // Starts at -1, so a request whose group was never set does not name group 0 by accident.
  int32_t _groupID = -1;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_flag, _groupID);
  }
};

struct P_CG_TEAM_TAG_TOURNAMENT_EQUIP : PACKET_BASE {
  static constexpr int ID = 10348;
  P_CG_TEAM_TAG_TOURNAMENT_EQUIP() { type = ID; }
  // Declared without an initializer, so its starting contents come from the record's own member
  // initializers. A change to that record also changes the layout of this message.
  USER_TOURNAMENT_EQUIP_INFO _equipInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_equipInfo);
  }
};

// Shares most of its name with the equip request 10348 but carries no equipment record, so the two
// cannot stand in for each other.
struct P_CG_TEAM_TAG_TOURNAMENT_EQUIP_INFO : PACKET_BASE {
  static constexpr int ID = 10356;
  P_CG_TEAM_TAG_TOURNAMENT_EQUIP_INFO() { type = ID; }
};

struct P_CG_BUY_SLOT_GOODS : PACKET_BASE {
  static constexpr int ID = 10357;
  P_CG_BUY_SLOT_GOODS() { type = ID; }
};

// Guild raid, with a team tag reward

struct P_CG_GUILD_RAID_SCHEDULE : PACKET_BASE {
  static constexpr int ID = 10358;
  P_CG_GUILD_RAID_SCHEDULE() { type = ID; }
};

struct P_CG_GUILD_RAID_USER_INFO : PACKET_BASE {
  static constexpr int ID = 10359;
  P_CG_GUILD_RAID_USER_INFO() { type = ID; }
};

struct P_CG_GUILD_RAID_EQUIP_INFO : PACKET_BASE {
  static constexpr int ID = 10360;
  P_CG_GUILD_RAID_EQUIP_INFO() { type = ID; }
};

struct P_CG_GUILD_RAID_SUPPORT_ITEM : PACKET_BASE {
  static constexpr int ID = 10362;
  P_CG_GUILD_RAID_SUPPORT_ITEM() { type = ID; }
  // Both numbers are 64-bit and sit side by side, so swapping them here or in the list below still
  // compiles and silently exchanges card and goods.
  int64_t skillcardSeq = 0;
  int64_t goodsSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(skillcardSeq, goodsSeq);
  }
};

struct P_CG_GUILD_RAID_BUY_TICKET : PACKET_BASE {
  // Numbers do not follow the order of declaration: 10364 stands before 10363, and 10350 and 10361
  // come next. A free number therefore cannot be read off the neighbouring struct; search the
  // other requests first.
  static constexpr int ID = 10364;
  P_CG_GUILD_RAID_BUY_TICKET() { type = ID; }
};

struct P_CG_GUILD_RAID_REWARD : PACKET_BASE {
  static constexpr int ID = 10363;
  P_CG_GUILD_RAID_REWARD() { type = ID; }
};

struct P_CG_TEAM_TAG_TOURNAMENT_REWARD : PACKET_BASE {
  static constexpr int ID = 10350;
  P_CG_TEAM_TAG_TOURNAMENT_REWARD() { type = ID; }
};

struct P_CG_GUILD_RAID_EQUIP : PACKET_BASE {
  static constexpr int ID = 10361;
  P_CG_GUILD_RAID_EQUIP() { type = ID; }
  // Four records travel together, where the team tag request sends one. The length is part of the
  // type and no count is sent with it, so changing the 4 changes the message for both ends.
  std::array<USER_GUILD_RAID_EQUIP_INFO, 4> _equipInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_equipInfo);
  }
};

// Room entry and mission betting

struct P_CG_JOIN_DIRECT_ROOM : PACKET_BASE {
  static constexpr int ID = 10345;
  P_CG_JOIN_DIRECT_ROOM() { type = ID; }
};

struct P_CG_JOIN_TEAM_TAG_ROOM : PACKET_BASE {
  static constexpr int ID = 10346;
  P_CG_JOIN_TEAM_TAG_ROOM() { type = ID; }
  // As with _groupID in the group info request, -1 marks a group that was not filled in.
  int32_t groupId = -1;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(groupId);
  }
};

struct P_CG_REFRESH_MISSION_BETTING_SCHEDULE : PACKET_BASE {
  static constexpr int ID = 10138;
  P_CG_REFRESH_MISSION_BETTING_SCHEDULE() { type = ID; }
};

struct P_CG_REFRESH_USER_MISSION_BETTING_LIST : PACKET_BASE {
  static constexpr int ID = 10139;
  P_CG_REFRESH_USER_MISSION_BETTING_LIST() { type = ID; }
};

struct P_CG_MISSION_BETTING_RUN : PACKET_BASE {
  static constexpr int ID = 10351;
  P_CG_MISSION_BETTING_RUN() { type = ID; }
  int32_t slot = 0;
  // An int32_t followed by an int64_t usually leaves four bytes of padding in memory. The list
  // below names members, not raw bytes, so the struct's size in memory is no guide to the size of
  // the message.
  int64_t vey = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(slot, vey);
  }
};

struct P_CG_MISSION_BETTING_REWARD : PACKET_BASE {
  static constexpr int ID = 10352;
  P_CG_MISSION_BETTING_REWARD() { type = ID; }
};

// Box gacha and advertisement level-up

struct P_CG_BOX_GACHA_SCHEDULE : PACKET_BASE {
  static constexpr int ID = 10140;
  P_CG_BOX_GACHA_SCHEDULE() { type = ID; }
};

struct P_CG_REFRESH_BOX_GACHA_INFO : PACKET_BASE {
  static constexpr int ID = 10141;
  P_CG_REFRESH_BOX_GACHA_INFO() { type = ID; }
};

// Its number, 10370, follows directly on the run request's 10369, yet that one carries a count and
// this one has no members of its own. Mixing up the two numbers would also mix up the expected
// length.
struct P_CG_BOX_GACHA_RESET : PACKET_BASE {
  static constexpr int ID = 10370;
  P_CG_BOX_GACHA_RESET() { type = ID; }
};

struct P_CG_BOX_GACHA_RUN : PACKET_BASE {
  static constexpr int ID = 10369;
  P_CG_BOX_GACHA_RUN() { type = ID; }
  // Zero until the caller sets it, so a request sent as built asks for a count of 0.
  int32_t gachaCount = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(gachaCount);
  }
};

struct P_CG_REFRESH_AD_LEVELUP_INFO : PACKET_BASE {
  static constexpr int ID = 10142;
  P_CG_REFRESH_AD_LEVELUP_INFO() { type = ID; }
};

// Pets

struct P_CG_PET_LIST : PACKET_BASE {
  static constexpr int ID = 10381;
  P_CG_PET_LIST() { type = ID; }
  // The page number is the one thing the sender can choose; the request has no member for a page
  // size.
  int32_t reqPageNum = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(reqPageNum);
  }
};

struct P_CG_PET_EQUIP : PACKET_BASE {
  static constexpr int ID = 10382;
  P_CG_PET_EQUIP() { type = ID; }
  // The pet's number is all that is sent: no slot and no on or off flag goes with it.
  int64_t petSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(petSeq);
  }
};

struct P_CG_PET_EQUIP_INFO : PACKET_BASE {
  static constexpr int ID = 10147;
  P_CG_PET_EQUIP_INFO() { type = ID; }
};

struct P_CG_PET_HATCHING : PACKET_BASE {
  static constexpr int ID = 10383;
  P_CG_PET_HATCHING() { type = ID; }
  int64_t eggSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(eggSeq);
  }
};

// Has the same layout as the toy request: two 64-bit numbers and a 32-bit count. Only the type,
// 10386 here against 10394 there, tells the receiver whether the second number is foodSeq or
// toySeq.
struct P_CG_PET_FOOD : PACKET_BASE {
  static constexpr int ID = 10386;
  P_CG_PET_FOOD() { type = ID; }
  int64_t petSeq = 0;
  int64_t foodSeq = 0;
  int32_t cnt = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(petSeq, foodSeq, cnt);
  }
};

struct P_CG_PET_TOY : PACKET_BASE {
  static constexpr int ID = 10394;
  P_CG_PET_TOY() { type = ID; }
  int64_t petSeq = 0;
  int64_t toySeq = 0;
  int32_t cnt = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(petSeq, toySeq, cnt);
  }
};

struct P_CG_PET_ITEM_SELL : PACKET_BASE {
  static constexpr int ID = 10395;
  P_CG_PET_ITEM_SELL() { type = ID; }
  // One item and one count per message, so selling two different items takes two requests. The
  // landmark piece sale further down takes up to ten at a time.
  int64_t itemSeq = 0;
  int32_t cnt = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(itemSeq, cnt);
  }
};

struct P_CG_PET_TRAINING : PACKET_BASE {
  static constexpr int ID = 10384;
  P_CG_PET_TRAINING() { type = ID; }
  int64_t petSeq = 0;
  // The three counts are separate members and are visited even when zero. With healthCnt 2,
  // agilityCnt 0 and inteligenceCnt 1, the message holds 2, 0, 1 in that order; dropping the zero
  // would shift the 1 into agility's place.
  int32_t healthCnt = 0;
  int32_t agilityCnt = 0;
  int32_t inteligenceCnt = 0;
  bool useCash = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(petSeq, healthCnt, agilityCnt, inteligenceCnt, useCash);
  }
};

// Does not repeat the three counts of the training request. It names the pet and the cash choice,
// so the receiver must know from its own state what was trained.
struct P_CG_PET_TRAINING_RESULT : PACKET_BASE {
  static constexpr int ID = 10387;
  P_CG_PET_TRAINING_RESULT() { type = ID; }
  int64_t petSeq = 0;
  bool useCash = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(petSeq, useCash);
  }
};

struct P_CG_PET_EDUCATION : PACKET_BASE {
  static constexpr int ID = 10385;
  P_CG_PET_EDUCATION() { type = ID; }
  int64_t petSeq = 0;
  int64_t bookSeq = 0;
  int32_t slot = 0;
  // False by default, so cash is requested only where the caller sets it deliberately. The result
  // request has its own useCash, which is not filled in from this one.
  bool useCash = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(petSeq, bookSeq, slot, useCash);
  }
};

// Same layout as the training result request, and again without the details of the first step:
// bookSeq and slot are not sent a second time.
struct P_CG_PET_EDUCATION_RESULT : PACKET_BASE {
  static constexpr int ID = 10388;
  P_CG_PET_EDUCATION_RESULT() { type = ID; }
  int64_t petSeq = 0;
  bool useCash = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(petSeq, useCash);
  }
};

struct P_CG_PET_NICKNAME_CHANGE : PACKET_BASE {
  static constexpr int ID = 10390;
  P_CG_PET_NICKNAME_CHANGE() { type = ID; }
  int64_t petSeq = 0;
  // The 61 is part of the type and so of the message's definition. Changing it on one side alone
  // would make the two ends disagree about this field.
  data::Text<61> nickName;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(petSeq, nickName);
  }
};

// Equip, lobby fix and heart reward also send a lone petSeq, so the payload gives no hint of a
// mix-up. The type decides: 10389 here, 10391 for the lobby fix.
struct P_CG_PET_KILL : PACKET_BASE {
  static constexpr int ID = 10389;
  P_CG_PET_KILL() { type = ID; }
  int64_t petSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(petSeq);
  }
};

struct P_CG_PET_LOBBY_FIX : PACKET_BASE {
  static constexpr int ID = 10391;
  P_CG_PET_LOBBY_FIX() { type = ID; }
  int64_t petSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(petSeq);
  }
};

struct P_CG_PET_HEART_REWARD : PACKET_BASE {
  static constexpr int ID = 10393;
  P_CG_PET_HEART_REWARD() { type = ID; }
  int64_t petSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(petSeq);
  }
};

// Unlike the heart reward request, this one names no pet.
struct P_CG_PET_LOBBY_REWARD : PACKET_BASE {
  static constexpr int ID = 10392;
  P_CG_PET_LOBBY_REWARD() { type = ID; }
};

// Decorations, up-down, LP burning, match-up arena, jackpot and damage ladder

struct P_CG_DECO_EQUIP_INFO : PACKET_BASE {
  static constexpr int ID = 10148;
  P_CG_DECO_EQUIP_INFO() { type = ID; }
};

struct P_CG_DECO_EQUIP : PACKET_BASE {
  static constexpr int ID = 10396;
  P_CG_DECO_EQUIP() { type = ID; }
  // The type goes out beside the item number, and nothing here checks that they match. The caller
  // has to fill in both for the same decoration.
  int32_t decoType = 0;
  int64_t decoItemSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(decoType, decoItemSeq);
  }
};

struct P_CG_DECO_MONTHLY_FREE : PACKET_BASE {
  static constexpr int ID = 10404;
  P_CG_DECO_MONTHLY_FREE() { type = ID; }
  // Only the type is sent; there is no item number as in the equip request.
  int32_t decoType = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(decoType);
  }
};

struct P_CG_REFRESH_UP_DOWN_INFO : PACKET_BASE {
  static constexpr int ID = 10150;
  P_CG_REFRESH_UP_DOWN_INFO() { type = ID; }
};

struct P_CG_UP_DOWN_THROW : PACKET_BASE {
  static constexpr int ID = 10397;
  P_CG_UP_DOWN_THROW() { type = ID; }
};

struct P_CG_UP_DOWN_SELECT : PACKET_BASE {
  static constexpr int ID = 10398;
  P_CG_UP_DOWN_SELECT() { type = ID; }
  int32_t _slot = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_slot);
  }
};

struct P_CG_REFRESH_LP_BURNNING_INFO : PACKET_BASE {
  static constexpr int ID = 10151;
  P_CG_REFRESH_LP_BURNNING_INFO() { type = ID; }
};

struct P_CG_REFRESH_LP_BURNNING_SCHEDULE : PACKET_BASE {
  static constexpr int ID = 10149;
  P_CG_REFRESH_LP_BURNNING_SCHEDULE() { type = ID; }
};

// Carries no wanted state, so the sender cannot say on or off. A repeated toggle looks exactly
// like a first one.
struct P_CG_LP_BURNNING_TOGGLE : PACKET_BASE {
  static constexpr int ID = 10399;
  P_CG_LP_BURNNING_TOGGLE() { type = ID; }
};

struct P_CG_MATCHUP_ARENA_EQUIP_INFO : PACKET_BASE {
  static constexpr int ID = 10152;
  P_CG_MATCHUP_ARENA_EQUIP_INFO() { type = ID; }
};

struct P_CG_MATCHUP_ARENA_EQUIP : PACKET_BASE {
  static constexpr int ID = 10400;
  P_CG_MATCHUP_ARENA_EQUIP() { type = ID; }
  // A single record, visited as one member. Its starting values are those its own type defines.
  USER_MATCHUP_ARENA_EQUIP_INFO _info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_info);
  }
};

struct P_CG_MATCHUP_ARENA_GIVEUP : PACKET_BASE {
  static constexpr int ID = 10401;
  P_CG_MATCHUP_ARENA_GIVEUP() { type = ID; }
};

struct P_CG_REFRESH_JACKPOT_INFO : PACKET_BASE {
  static constexpr int ID = 10153;
  P_CG_REFRESH_JACKPOT_INFO() { type = ID; }
};

struct P_CG_JACKPOT_BUY : PACKET_BASE {
  static constexpr int ID = 10402;
  P_CG_JACKPOT_BUY() { type = ID; }
};

struct P_CG_JACKPOT_RECEIVE_HISTORY_REWARD : PACKET_BASE {
  static constexpr int ID = 10403;
  P_CG_JACKPOT_RECEIVE_HISTORY_REWARD() { type = ID; }
  int32_t season = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(season);
  }
};

struct P_CG_USER_DAMAGE_LADDER_INFO : PACKET_BASE {
  static constexpr int ID = 10154;
  P_CG_USER_DAMAGE_LADDER_INFO() { type = ID; }
};

struct P_CG_USER_DAMAGE_LADDER_REWARD : PACKET_BASE {
  static constexpr int ID = 10405;
  P_CG_USER_DAMAGE_LADDER_REWARD() { type = ID; }
};

// Block enhancement and enhanced landmarks

struct P_CG_REFRESH_BLOCK_ENHANCE_INFO : PACKET_BASE {
  static constexpr int ID = 10155;
  P_CG_REFRESH_BLOCK_ENHANCE_INFO() { type = ID; }
};

struct P_CG_REFRESH_BLOCK_ENHANCE_SCHEDULE : PACKET_BASE {
  static constexpr int ID = 10156;
  P_CG_REFRESH_BLOCK_ENHANCE_SCHEDULE() { type = ID; }
};

struct P_CG_BLOCK_ENHANCE_UPGRADE : PACKET_BASE {
  static constexpr int ID = 10406;
  P_CG_BLOCK_ENHANCE_UPGRADE() { type = ID; }
  // Both ids are 32-bit, so exchanging them compiles without complaint. The block comes first,
  // then the ability, in the declaration and in the list alike.
  int32_t _blockId = 0;
  int32_t _blockAbilityId = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_blockId, _blockAbilityId);
  }
};

struct P_CG_BLOCK_ENHANCE_CLEAR : PACKET_BASE {
  static constexpr int ID = 10407;
  P_CG_BLOCK_ENHANCE_CLEAR() { type = ID; }
  int32_t _blockId = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_blockId);
  }
};

// Clearing everything has its own number, 10408, and not a special _blockId in request 10407, so a
// block id left at 0 there does not select this request.
struct P_CG_BLOCK_ENHANCE_CLEAR_ALL : PACKET_BASE {
  static constexpr int ID = 10408;
  P_CG_BLOCK_ENHANCE_CLEAR_ALL() { type = ID; }
};

struct P_CG_ENHANCED_LANDMARK_BUY : PACKET_BASE {
  static constexpr int ID = 10409;
  P_CG_ENHANCED_LANDMARK_BUY() { type = ID; }
  int32_t buyCount = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(buyCount);
  }
};

struct P_CG_ENHANCED_LANDMARK_UPGRADE : PACKET_BASE {
  static constexpr int ID = 10410;
  P_CG_ENHANCED_LANDMARK_UPGRADE() { type = ID; }
  int64_t landmarkItemSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(landmarkItemSeq);
  }
};

// Identical in layout to the upgrade request. A landmark sent under 10411 instead of 10410 would
// be read without error as the other operation.
struct P_CG_ENHANCED_LANDMARK_BREAKTHROUGH : PACKET_BASE {
  static constexpr int ID = 10411;
  P_CG_ENHANCED_LANDMARK_BREAKTHROUGH() { type = ID; }
  int64_t landmarkItemSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(landmarkItemSeq);
  }
};

struct P_CG_ENHANCED_LANDMARK_EQUIP : PACKET_BASE {
  static constexpr int ID = 10412;
  P_CG_ENHANCED_LANDMARK_EQUIP() { type = ID; }
  int32_t blockId = 0;
  // A 32-bit id, whereas upgrade and breakthrough carry the 64-bit landmarkItemSeq. The two are
  // different kinds of number and must not be copied into each other.
  int32_t landmarkItemId = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(blockId, landmarkItemId);
  }
};

struct P_CG_ENHANCED_LANDMARK_PIECE_SELL : PACKET_BASE {
  static constexpr int ID = 10413;
  P_CG_ENHANCED_LANDMARK_PIECE_SELL() { type = ID; }
  // Two arrays of the same length, used as parallel columns: itemCnt[3] belongs to itemSeq[3]. The
  // empty braces set the entries to 0; without them the integers would start out indeterminate,
  // because the constructor does not set them.
  std::array<int64_t, 10> itemSeq{};
  std::array<int64_t, 10> itemCnt{};
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    // The whole itemSeq array is visited before itemCnt, so the first count comes after ten item
    // numbers and not beside its own item. Unused entries are visited too, as zeros.
    FIELDS(itemSeq, itemCnt);
  }
};

// Brick mall, reserved missions and trial

struct P_CG_BUY_BRICK_MALL : PACKET_BASE {
  static constexpr int ID = 10188;
  P_CG_BUY_BRICK_MALL() { type = ID; }
  // The mall entry is 64-bit and the product 32-bit, so their order in the list decides where the
  // second one begins.
  int64_t mallSeq = 0;
  int32_t productID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mallSeq, productID);
  }
};

struct P_CG_REWARD_USER_RESERVED_MISSION : PACKET_BASE {
  static constexpr int ID = 10414;
  P_CG_REWARD_USER_RESERVED_MISSION() { type = ID; }
  int32_t mission_type = 0;
  int64_t mission_seq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mission_type, mission_seq);
  }
};

struct P_CG_REFRESH_TRIAL_SCHEDULE : PACKET_BASE {
  static constexpr int ID = 10158;
  P_CG_REFRESH_TRIAL_SCHEDULE() { type = ID; }
};

struct P_CG_USER_TRIAL_INFO : PACKET_BASE {
  static constexpr int ID = 10159;
  P_CG_USER_TRIAL_INFO() { type = ID; }
};

// Common part of the three trial requests below, which inherit value and fields and add only a
// number and a constructor.
struct P_CG_TRIAL_BASE : PACKET_BASE {
  // This struct declares no ID itself, so the name resolves to one from PACKET_BASE or an
  // enclosing scope. It never means the ID of a derived request, even while one is being built.
  P_CG_TRIAL_BASE() { type = ID; }
  // One number with a meaning that depends on the derived request. A new member added here would
  // lengthen the messages of all three.
  int32_t value = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(value);
  }
};

struct P_CG_TRIAL_PRESET_CHANGE : P_CG_TRIAL_BASE {
  static constexpr int ID = 10416;
  // Runs after the base constructors, so its assignment is the last one: type ends up as 10416.
  // Without this constructor, type would keep the value set by P_CG_TRIAL_BASE.
  P_CG_TRIAL_PRESET_CHANGE() { type = ID; }
};

struct P_CG_TRIAL_RESET : P_CG_TRIAL_BASE {
  static constexpr int ID = 10415;
  P_CG_TRIAL_RESET() { type = ID; }
};

struct P_CG_TRIAL_MATCH : P_CG_TRIAL_BASE {
  // Far from the 10415 and 10416 of its two siblings, so the group cannot be recognised by a range
  // of numbers.
  static constexpr int ID = 10160;
  P_CG_TRIAL_MATCH() { type = ID; }
};

// Pet languages and hardcore mode

struct P_CG_EQUIP_PET_LANG : PACKET_BASE {
  static constexpr int ID = 10417;
  P_CG_EQUIP_PET_LANG() { type = ID; }
  int64_t petSeq = 0;
  int64_t langSeq = 0;
  // Selects the slot on the pet. It starts at 0, so an unset slot looks the same as slot 0.
  int32_t slotIdx = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(petSeq, langSeq, slotIdx);
  }
};

struct P_CG_HARDCORE_EQUIP : PACKET_BASE {
  static constexpr int ID = 10420;
  P_CG_HARDCORE_EQUIP() { type = ID; }
  // The record is nested whole, so members added to its type become part of this request as soon
  // as that type visits them.
  USER_HARDCORE_EQUIP_INFO hardcoreEquip;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(hardcoreEquip);
  }
};

struct P_CG_USER_HARDCORE_INFO : PACKET_BASE {
  static constexpr int ID = 10161;
  P_CG_USER_HARDCORE_INFO() { type = ID; }
};

struct P_CG_USER_HARDCORE_EQUIP_INFO : PACKET_BASE {
  static constexpr int ID = 10162;
  P_CG_USER_HARDCORE_EQUIP_INFO() { type = ID; }
};

struct P_CG_HARDCORE_ACTIVE : PACKET_BASE {
  static constexpr int ID = 10418;
  P_CG_HARDCORE_ACTIVE() { type = ID; }
};

struct P_CG_HARDCORE_REWARD : PACKET_BASE {
  static constexpr int ID = 10419;
  P_CG_HARDCORE_REWARD() { type = ID; }
};

// Two 32-bit values like the enchant request, but the second is itemValue here and slot there.
// Only the type separates the two readings.
struct P_CG_HARDCORE_ITEM_OPEN : PACKET_BASE {
  static constexpr int ID = 10421;
  P_CG_HARDCORE_ITEM_OPEN() { type = ID; }
  int32_t itemType = 0;
  int32_t itemValue = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(itemType, itemValue);
  }
};

struct P_CG_HARDCORE_ENCHANT : PACKET_BASE {
  static constexpr int ID = 10422;
  P_CG_HARDCORE_ENCHANT() { type = ID; }
  int32_t itemType = 0;
  int32_t slot = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(itemType, slot);
  }
};
