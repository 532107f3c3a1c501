// Requests: guild emblems, time boxes, item locks, skill enchanting, tournaments, card packs, hall of fame
// and mini-games.
#pragma once

#include "net/game/packet_base.h"

// Guild emblem and guild coin

struct P_CG_USE_GUILD_EMBLEM : PACKET_BASE {
  // The number is a compile-time constant that can be read without an object. The constructor
  // copies it into the packet, so it is written down in one place only.
  static constexpr int ID = 10259;
  // `type` belongs to the base, which an initializer list here cannot reach, so the body assigns
  // it. Having this constructor also means the struct is no aggregate: a sender creates it first
  // and then sets the members.
  P_CG_USE_GUILD_EMBLEM() { type = ID; }
  int32_t emblemID = 0;
  int32_t level = 0;
  // `f` can be of whatever type the caller passes, so this one list serves every such visitor.
  void fields(auto&& f) {
    // The base's part goes first. The call must name the base, because this `fields` hides the
    // inherited one and an unqualified call would call itself without end.
    PACKET_BASE::fields(f);
    // The order of this list counts, not that of the declarations. A member that is declared but
    // not added here is not passed on.
    FIELDS(emblemID, level);
  }
};

struct P_CG_DONATE_GUILD_COIN : PACKET_BASE {
  static constexpr int ID = 10260;
  P_CG_DONATE_GUILD_COIN() { type = ID; }
  int64_t userItemSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeq);
  }
};

// Time boxes

struct P_CG_USE_TIMEBOX : PACKET_BASE {
  static constexpr int ID = 10249;
  P_CG_USE_TIMEBOX() { type = ID; }
  int64_t userItemOther_seq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemOther_seq);
  }
};

struct P_CG_REWARD_TIMEBOX : PACKET_BASE {
  static constexpr int ID = 10250;
  P_CG_REWARD_TIMEBOX() { type = ID; }
  int32_t slotNo = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(slotNo);
  }
};

struct P_CG_USE_GIFTPOINT_TIMEBOX : PACKET_BASE {
  static constexpr int ID = 10251;
  // With no `fields` of its own, this request uses the inherited one, so only the base's part is
  // passed on. A member added here needs a `fields` that lists it.
  P_CG_USE_GIFTPOINT_TIMEBOX() { type = ID; }
};

// Item locks and skill-card enchanting

struct P_CG_LOCK_USER_ITEM_SKILL : PACKET_BASE {
  static constexpr int ID = 10252;
  P_CG_LOCK_USER_ITEM_SKILL() { type = ID; }
  int64_t userItemSeq = 0;
  // One request type carries both values of the flag. It is false unless the sender sets it.
  bool isLock = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeq, isLock);
  }
};

struct P_CG_LOCK_USER_ITEM_CHARACTER : PACKET_BASE {
  // The members match those of the skill request, so only the ID tells the three kinds of lock
  // apart: 10252, 10253 and 10254.
  static constexpr int ID = 10253;
  P_CG_LOCK_USER_ITEM_CHARACTER() { type = ID; }
  int64_t userItemSeq = 0;
  bool isLock = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeq, isLock);
  }
};

struct P_CG_LOCK_USER_ITEM_GOODS : PACKET_BASE {
  static constexpr int ID = 10254;
  P_CG_LOCK_USER_ITEM_GOODS() { type = ID; }
  int64_t userItemSeq = 0;
  bool isLock = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeq, isLock);
  }
};

struct P_CG_ENCHANT_SKILL : PACKET_BASE {
  static constexpr int ID = 10261;
  P_CG_ENCHANT_SKILL() { type = ID; }
  int64_t userItemSeq = 0;
  // There are always six entries, 6 * 8 = 48 bytes in memory, and no count beside them. The braces
  // zero them, so an entry that is not filled in stays 0.
  std::array<int64_t, 6> seq_list{};
  bool useMembership = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    // The flag comes after the whole array, so another array length would also change how much
    // precedes the flag.
    FIELDS(userItemSeq, seq_list, useMembership);
  }
};

struct P_CG_ENCHANT_SKILL_ABILITY_CHANGE : PACKET_BASE {
  static constexpr int ID = 10262;
  P_CG_ENCHANT_SKILL_ABILITY_CHANGE() { type = ID; }
  int64_t userItemSeq = 0;
  int64_t userItemOtherSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    // Both values are int64_t, so swapping them here would still compile and give each the other's
    // meaning.
    FIELDS(userItemSeq, userItemOtherSeq);
  }
};

// Tournaments

struct P_CG_TOURNAMENT_INFO : PACKET_BASE {
  static constexpr int ID = 10045;
  P_CG_TOURNAMENT_INFO() { type = ID; }
};

struct P_CG_TOURNAMENT_PLAYER_INFO : PACKET_BASE {
  static constexpr int ID = 10046;
  P_CG_TOURNAMENT_PLAYER_INFO() { type = ID; }
};

struct P_CG_TOURNAMENT_MATCHTABLE_INFO : PACKET_BASE {
  static constexpr int ID = 10047;
  P_CG_TOURNAMENT_MATCHTABLE_INFO() { type = ID; }
  int32_t stage = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(stage);
  }
};

struct P_CG_TOURNAMENT_APPLY : PACKET_BASE {
  static constexpr int ID = 10048;
  P_CG_TOURNAMENT_APPLY() { type = ID; }
};

struct P_CG_TOURNAMENT_MATCHTABLE_IN_GROUP : PACKET_BASE {
  static constexpr int ID = 10049;
  P_CG_TOURNAMENT_MATCHTABLE_IN_GROUP() { type = ID; }
  int32_t stage = 0;
  int32_t group = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    // The stage goes first, as in the request that has a stage alone; the group is added behind
    // it.
    FIELDS(stage, group);
  }
};

struct P_CG_TOURNAMENT_WINNER : PACKET_BASE {
  static constexpr int ID = 10050;
  P_CG_TOURNAMENT_WINNER() { type = ID; }
};

struct P_CG_TOURNAMENT_GET_OPPONENT : PACKET_BASE {
  static constexpr int ID = 10051;
  P_CG_TOURNAMENT_GET_OPPONENT() { type = ID; }
};

struct P_CG_TOURNAMENT_TOP_RECORD : PACKET_BASE {
  static constexpr int ID = 10052;
  P_CG_TOURNAMENT_TOP_RECORD() { type = ID; }
  int64_t lastTournamentID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(lastTournamentID);
  }
};

// League tournaments and tournament character lists

struct P_CG_LEAGUE_TOURNAMENT_INFO : PACKET_BASE {
  // The first seven league IDs are each 25 above their plain counterpart: 10045 becomes 10070, and
  // 10051 becomes 10076. The pattern ends there, since 10077 is the rank ladder and not a top
  // record.
  static constexpr int ID = 10070;
  P_CG_LEAGUE_TOURNAMENT_INFO() { type = ID; }
};

struct P_CG_LEAGUE_TOURNAMENT_PLAYER_INFO : PACKET_BASE {
  static constexpr int ID = 10071;
  P_CG_LEAGUE_TOURNAMENT_PLAYER_INFO() { type = ID; }
};

struct P_CG_LEAGUE_TOURNAMENT_MATCHTABLE_INFO : PACKET_BASE {
  static constexpr int ID = 10072;
  P_CG_LEAGUE_TOURNAMENT_MATCHTABLE_INFO() { type = ID; }
  int32_t stage = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(stage);
  }
};

struct P_CG_LEAGUE_TOURNAMENT_APPLY : PACKET_BASE {
  static constexpr int ID = 10073;
  P_CG_LEAGUE_TOURNAMENT_APPLY() { type = ID; }
};

struct P_CG_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP : PACKET_BASE {
  static constexpr int ID = 10074;
  P_CG_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP() { type = ID; }
  int32_t stage = 0;
  int32_t group = 0;
  int32_t tournamentGroupNumber = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    // The first two values are those of the plain request. `tournamentGroupNumber` is a value of
    // its own beside `group`, and goes last.
    FIELDS(stage, group, tournamentGroupNumber);
  }
};

struct P_CG_LEAGUE_TOURNAMENT_WINNER : PACKET_BASE {
  static constexpr int ID = 10075;
  P_CG_LEAGUE_TOURNAMENT_WINNER() { type = ID; }
  // The plain winner request has no member for this. If the sender leaves it alone, 0 is passed
  // on.
  int32_t rankLadderGrade = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(rankLadderGrade);
  }
};

struct P_CG_LEAGUE_TOURNAMENT_GET_OPPONENT : PACKET_BASE {
  static constexpr int ID = 10076;
  P_CG_LEAGUE_TOURNAMENT_GET_OPPONENT() { type = ID; }
  int32_t tournamentGroupNumber = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(tournamentGroupNumber);
  }
};

struct P_CG_TOURNAMENT_GETCHARACTER_INFO : PACKET_BASE {
  static constexpr int ID = 10116;
  P_CG_TOURNAMENT_GETCHARACTER_INFO() { type = ID; }
};

struct P_CC_LEAGUE_TOURNAMENT_GET_CHARACTER_INFO : PACKET_BASE {
  // The struct's prefix is P_CC_, unlike its neighbours, so a search for P_CG_ misses it. Its
  // number and constructor follow the same pattern as theirs.
  static constexpr int ID = 10117;
  P_CC_LEAGUE_TOURNAMENT_GET_CHARACTER_INFO() { type = ID; }
  int32_t tournamentGroupNumber = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(tournamentGroupNumber);
  }
};

struct P_CG_LEAGUE_TOURNAMENT_RANK_LADDER_INFO : PACKET_BASE {
  // This number continues the run that ended at 10076, although 10116 and 10117 are declared in
  // between.
  static constexpr int ID = 10077;
  P_CG_LEAGUE_TOURNAMENT_RANK_LADDER_INFO() { type = ID; }
};

// Skill-mix mileage, card packs and hall of fame

struct P_CG_SKILLMIX_MILEAGE_REWARD : PACKET_BASE {
  static constexpr int ID = 10264;
  P_CG_SKILLMIX_MILEAGE_REWARD() { type = ID; }
  int32_t mixMileageID = 0;
  int32_t mixID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mixMileageID, mixID);
  }
};

struct P_CG_USE_MY_CARD_PACK : PACKET_BASE {
  static constexpr int ID = 10265;
  P_CG_USE_MY_CARD_PACK() { type = ID; }
  int32_t typeID = 0;
  // Eight entries are held however many are used, 8 * 4 = 32 bytes in memory. Those not filled in
  // stay 0.
  std::array<int32_t, 8> skillcardIDs{};
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(typeID, skillcardIDs);
  }
};

struct P_CG_HALL_OF_FAME_REWARD_LIST : PACKET_BASE {
  static constexpr int ID = 10266;
  P_CG_HALL_OF_FAME_REWARD_LIST() { type = ID; }
  int64_t accountSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(accountSeq);
  }
};

struct P_CG_HALL_OF_FAME_REWARD : PACKET_BASE {
  static constexpr int ID = 10267;
  P_CG_HALL_OF_FAME_REWARD() { type = ID; }
  int64_t accountSeq = 0;
  // This has 32 bits, while `lastTournamentID` in the top-record request has 64, so a value taken
  // from there may not fit.
  int32_t tournamentID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(accountSeq, tournamentID);
  }
};

// Mini-games

struct P_CG_MINIGAME_REWARD : PACKET_BASE {
  static constexpr int ID = 10053;
  P_CG_MINIGAME_REWARD() { type = ID; }
  int32_t minigame_type = 0;
  int32_t step = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(minigame_type, step);
  }
};

struct P_CG_MINIGAME_PAUSE : PACKET_BASE {
  static constexpr int ID = 10054;
  P_CG_MINIGAME_PAUSE() { type = ID; }
  bool isPause = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(isPause);
  }
};

struct P_CG_MINIGAME_START : PACKET_BASE {
  // The other mini-game requests are numbered 10053 to 10056; this one stands apart, so the
  // numbers must not be treated as one range.
  static constexpr int ID = 10263;
  P_CG_MINIGAME_START() { type = ID; }
  int32_t miniGameType = 0;
  // There are three entries at all times, and those not filled in stay 0.
  std::array<int64_t, 3> userCharSeq{};
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(miniGameType, userCharSeq);
  }
};

struct P_CG_MINIGAME_END : PACKET_BASE {
  static constexpr int ID = 10055;
  P_CG_MINIGAME_END() { type = ID; }
  int32_t minigame_type = 0;
  int32_t finalStep = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(minigame_type, finalStep);
  }
};

struct P_CG_MINIGAME_SCORE : PACKET_BASE {
  static constexpr int ID = 10056;
  P_CG_MINIGAME_SCORE() { type = ID; }
};
