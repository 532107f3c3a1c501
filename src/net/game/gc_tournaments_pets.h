// What the game server says: tournaments, hall of fame, mini-games, popup stores, story mode, interleague,
// pets and decorations.
#pragma once

#include <map>

#include "data/records/account_progress.h"
#include "data/records/codec.h"
#include "data/records/item_base.h"
#include "data/records/league_records.h"
#include "data/records/mail_records.h"
#include "data/records/mall_records.h"
#include "data/records/match_history.h"
#include "data/records/match_player.h"
#include "data/records/mission_records.h"
#include "data/records/mode_records.h"
#include "data/records/pet_records.h"
#include "data/records/tournament_records.h"
#include "data/records/user_account.h"
#include "data/records/user_equip.h"
#include "data/records/user_items.h"
#include "net/game/packet_base.h"

struct P_GC_TOURNAMENT_INFO : PACKET_BASE {
  static constexpr int ID = 20056;
  // A plain integer here, while the league version identifies its tournament with a Text<32>; the
  // two keys cannot share a variable.
  int32_t tournamentID = 0;
  int32_t maxPlayerCount = 0;
  int32_t maxStageCount = 0;
  int32_t state = 0;
  int32_t stage = 0;
  int32_t mapID = 0;
  int32_t characterSubCnt = 0;
  data::Text<32> sName;  // this and the next two are keys of the string tables
  data::Text<32> sDescription;
  data::Text<32> sRule;
  int64_t timestampForRegistrationBegin = 0;
  int64_t timestampForRegistrationEnd = 0;
  int64_t timestampForDoingMatchBegin = 0;
  int64_t timestampForDoingMatchEnd = 0;
  int64_t timestampForShowResultBegin = 0;
  int64_t timestampForShowResultEnd = 0;
  // Begin, wait and end lie in parallel arrays, so the values of one stage share one index from 0
  // to 7. The braces zero the entries that are never set.
  std::array<int64_t, 8> timestampForStageBegin{};
  std::array<int32_t, 8> timeForWaiting{};
  std::array<int64_t, 8> timestampForStageEnd{};
  // Nine rows of five items, 45 in all. That is one row more than the eight stages, so a loop over
  // stages alone would miss rewards[8].
  std::array<std::array<ITEM_BASE, 5>, 9> rewards;
  // Sixteen separate bytes here, but a single int32_t of the same name in P_GC_TOURNAMENT_WINNER.
  // The two cannot be copied into each other directly.
  std::array<uint8_t, 16> mcc{};
  std::array<int32_t, 8> stageGroups{};
  int32_t roundBettingType = 0;
  // Named like a time but only 32 bits wide, unlike the four int64_t values after it. Widening it
  // to match them would move every later field of the message.
  int32_t timestampRoundBettingRound = 0;
  int64_t timestampRoundBettingStartBegin = 0;
  int64_t timestampRoundBettingStartEnd = 0;
  int64_t timestampRoundBettingResultBegin = 0;
  int64_t timestampRoundBettingResultEnd = 0;
  // The winner betting block mirrors the round betting block: type, 32-bit round, then begin and
  // end for the start and the result.
  int32_t winnerBettingType = 0;
  int32_t timestampWinnerBettingStartRound = 0;
  int64_t timestampWinnerBettingStartBegin = 0;
  int64_t timestampWinnerBettingStartEnd = 0;
  int64_t timestampWinnerBettingResultBegin = 0;
  int64_t timestampWinnerBettingResultEnd = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    // The list must name the members in the agreed order. Leaving one out still compiles, but the
    // member keeps its default on a read and the ones after it take the wrong data.
    FIELDS(tournamentID, maxPlayerCount, maxStageCount, state, stage, mapID, characterSubCnt, sName,
           sDescription, sRule, timestampForRegistrationBegin, timestampForRegistrationEnd,
           timestampForDoingMatchBegin, timestampForDoingMatchEnd, timestampForShowResultBegin,
           timestampForShowResultEnd, timestampForStageBegin, timeForWaiting, timestampForStageEnd, rewards,
           mcc, stageGroups, roundBettingType, timestampRoundBettingRound, timestampRoundBettingStartBegin,
           timestampRoundBettingStartEnd, timestampRoundBettingResultBegin, timestampRoundBettingResultEnd,
           winnerBettingType, timestampWinnerBettingStartRound, timestampWinnerBettingStartBegin,
           timestampWinnerBettingStartEnd, timestampWinnerBettingResultBegin,
           timestampWinnerBettingResultEnd);
  }
};

struct P_GC_TOURNAMENT_PLAYER_INFO : PACKET_BASE {
  static constexpr int ID = 20057;
  // Starts at -1 rather than 0, so an object that has not been read does not point at the first
  // index.
  int32_t tindex = -1;
  bool isApplyed = false;
  int32_t group = 0;
  int32_t stage = 0;
  int32_t matchResult = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(tindex, isApplyed, group, stage, matchResult);
  }
};

struct P_GC_TOURNAMENT_MATCHTABLE_INFO : PACKET_BASE {
  static constexpr int ID = 20058;
  // Group count and group size are sent without any players; the rows themselves come one group at
  // a time in P_GC_TOURNAMENT_MATCHTABLE_IN_GROUP.
  int32_t groupCount = 0;
  int32_t playernumInGroup = 0;
  bool isPlayingGame = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(groupCount, playernumInGroup, isPlayingGame);
  }
};

struct P_GC_TOURNAMENT_NOTICE_DEFAULT_WIN : PACKET_BASE {
  static constexpr int ID = 20059;
  int32_t state = 0;
  int32_t stage = 0;
  // Follows state and stage, so the receiver knows which round the default win refers to.
  bool haveDefaultWin = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(state, stage, haveDefaultWin);
  }
};

struct P_GC_TOURNAMENT_NOTICE_WINNER : PACKET_BASE {
  static constexpr int ID = 20060;
  // Account and guild each pair a 64-bit number with a name. The guild fields are sent in any
  // case, with 0 as the default number.
  int64_t accountSeq = 0;
  data::Text<61> nickName;
  int64_t guildSeq = 0;
  data::Text<61> guildName;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(accountSeq, nickName, guildSeq, guildName);
  }
};

struct P_GC_TOURNAMENT_APPLY : PACKET_BASE {
  static constexpr int ID = 20061;
  // A bare yes or no. The league reply to the same request also carries grade, rank and wallet, so
  // the two need separate handling.
  bool result = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(result);
  }
};

struct P_GC_TOURNAMENT_MATCHTABLE_IN_GROUP : PACKET_BASE {
  static constexpr int ID = 20062;
  int32_t group = 0;
  // All eight rows are visited before playernumInGroup is known, so the number cannot shorten the
  // array; it can only tell the receiver how to use it.
  std::array<USER_TOURNAMENT_PLAYER_INFO, 8> players;
  int32_t playernumInGroup = 0;
  int32_t beginStage = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(group, players, playernumInGroup, beginStage);
  }
};

struct P_GC_TOURNAMENT_WINNER : PACKET_BASE {
  static constexpr int ID = 20063;
  int64_t accountSeq = 0;
  data::Text<61> nickName;
  int32_t mcc = 0;
  int64_t guildSeq = 0;
  data::Text<61> guildName;
  int32_t equiped_char_ID = 0;
  int32_t pin = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(accountSeq, nickName, mcc, guildSeq, guildName, equiped_char_ID, pin);
  }
};

struct P_GC_TOURNAMENT_GET_OPPONENT : PACKET_BASE {
  static constexpr int ID = 20064;
  // The league twin calls this field accountSeq. The layouts are otherwise alike: one 64-bit
  // number, then four integers.
  int64_t opponentSeq = 0;
  int32_t characterID = 0;
  int32_t characterGrade = 0;
  int32_t characterExp = 0;
  int32_t stage = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(opponentSeq, characterID, characterGrade, characterExp, stage);
  }
};

struct P_GC_TOURNAMENT_CANCEL : PACKET_BASE {
  static constexpr int ID = 20065;
  int32_t tournamentID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(tournamentID);
  }
};

struct P_GC_TOURNAMENT_TOP_RECORD : PACKET_BASE {
  static constexpr int ID = 20066;
  TOURNAMENT_TOP_RECORD record;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(record);
  }
};

struct P_GC_TOURNAMENT_REWARD : PACKET_BASE {
  static constexpr int ID = 20335;
  // Rewards arrive as mail records, up to five at once, and not as items placed straight into the
  // inventory fields.
  std::array<USER_MAIL_INFO, 5> rewardMailInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(rewardMailInfo);
  }
};

struct P_GC_SKILLMIX_MILEAGE_REWARD : PACKET_BASE {
  static constexpr int ID = 20338;
  USER_MAIL_INFO rewardMailInfo;
  // The mileage state travels with the reward mail, so the receiver can update both from one
  // reply.
  USER_SKILLCARD_MIX_INFO userSkillcardMixInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(rewardMailInfo, userSkillcardMixInfo);
  }
};

struct P_GC_USE_MY_CARD_PACK : PACKET_BASE {
  static constexpr int ID = 20339;
  WALLET_INFO walletInfo;
  USER_ITEM_SKILL skillcard;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(walletInfo, skillcard);
  }
};

struct P_GC_HALL_OF_FAME_REWARD_LIST : PACKET_BASE {
  static constexpr int ID = 20340;
  // Has to be visited before the list, because counted() is handed it. In the reverse order a read
  // would pass the old value, 0 in a fresh object.
  int32_t listCount = 0;
  std::vector<int32_t> rewardList;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(listCount);
    f.counted(rewardList, listCount);
  }
};

struct P_GC_HALL_OF_FAME_REWARD : PACKET_BASE {
  static constexpr int ID = 20341;
  // Says which tournament's reward was claimed, so that entry can be matched against the list sent
  // in 20340.
  int32_t tournamentID = 0;
  USER_MAIL_INFO rewardMailInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(tournamentID, rewardMailInfo);
  }
};

struct P_GC_MINIGAME_REWARD : PACKET_BASE {
  static constexpr int ID = 20067;
  // An intermediate step with its mail; the last one has its own message, P_GC_MINIGAME_END, with
  // the same pair of types.
  int32_t step = 0;
  USER_MAIL_INFO userMailInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(step, userMailInfo);
  }
};

struct P_GC_MINIGAME_PAUSE : PACKET_BASE {
  static constexpr int ID = 20068;
  // One message covers both pausing and resuming: the flag gives the new state, so no second
  // number is needed.
  bool isPause = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(isPause);
  }
};

struct P_GC_MINIGAME_START : PACKET_BASE {
  static constexpr int ID = 20337;
  // Three character records are sent in every start message, ahead of the player's mini-game state
  // and the penalty.
  std::array<USER_ITEM_CHARACTER, 3> userItemCharacter;
  USER_MINIGAME_INFO userMiniGameInfo;
  MINIGAME_PENALTY miniGamePenalty;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemCharacter, userMiniGameInfo, miniGamePenalty);
  }
};

struct P_GC_MINIGAME_END : PACKET_BASE {
  static constexpr int ID = 20069;
  int32_t finalStep = 0;
  USER_MAIL_INFO userMailInfo_finalReward;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(finalStep, userMailInfo_finalReward);
  }
};

struct P_GC_MINIGAME_SCORE : PACKET_BASE {
  static constexpr int ID = 20070;
  // Two scores in a fixed order, zeroed by the braces so that a fresh message does not carry
  // indeterminate numbers.
  std::array<int32_t, 2> score{};
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(score);
  }
};

struct P_GC_USER_GUILD_MISSION_LIST : PACKET_BASE {
  static constexpr int ID = 20073;
  std::array<USER_MISSION_INFO, 20> missionInfo;
  // Lies after the 20 fixed mission rows, outside the array, so it is not tied to one of them by
  // index.
  int64_t nextMissionSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(missionInfo, nextMissionSeq);
  }
};

struct P_GC_USER_POPUPSTORE : PACKET_BASE {
  static constexpr int ID = 20074;
  int32_t popupstoreID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(popupstoreID);
  }
};

struct P_GC_USER_POPUPSTORE_LIST : PACKET_BASE {
  static constexpr int ID = 20075;
  std::array<USER_POPUPSTORE_INFO, 20> popupstoreInfos;
  // Placed after the 20 rows, so it does not limit how many are read. Code using the array should
  // check it against 20 before taking it as a loop bound.
  int32_t count = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(popupstoreInfos, count);
  }
};

struct P_GC_STORYMODE_GAME_START : PACKET_BASE {
  static constexpr int ID = 20076;
  struct Result {
    // Wrapped in a struct to keep the RC_ names out of the global scope. The member below is a
    // plain int32_t, so a value outside the enum can still be held and written back.
    enum Type : int32_t { RC_SUCCESS = 0, RC_ERROR = 1 };
  };
  int32_t result = 0;  // a Result
  // The four arrays are indexed by seat: element 2 of each describes the same player. The
  // accountSeq in this one also decides which AI number belongs to whom.
  std::array<USER_INFO, 4> userInfo;
  std::array<USER_EQUIP_INFO, 4> equipInfo;
  std::array<USER_PLAY_INFO, 4> playInfo;
  std::array<USER_GAME_RECORD, 4> gameRecordInfo;
  int64_t startMoney = 0;
  int64_t gameMoney = 0;
  int32_t multiplyValue = 0;
  // Not visited directly. fields() sends four integers in seat order instead, so an entry reaches
  // the other end only if its account sits in userInfo.
  std::map<int64_t, int32_t> mapStoryModeAiUserSeq;  // by account number
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    // A read starts from zeros, since the content is about to be replaced. A write gathers the
    // numbers from the map now, before FIELDS visits them.
    std::array<int32_t, 4> aiUsers = f.reading ? decltype(aiUsers)() : aiUsersBySlot();
    FIELDS(result, userInfo, equipInfo, playInfo, gameRecordInfo, startMoney, gameMoney, multiplyValue,
           aiUsers);
    // Runs after FIELDS because it needs the userInfo just read. The visitor then stands behind
    // the four integers, 16 bytes, so a position of 4016 gives 4000, the start of that block, for
    // the error text.
    if (f.reading) assignAiUsers(aiUsers, f.at() - sizeof aiUsers);
  }

 private:
  // Both helpers are ordinary functions with bodies in the .cpp file, which keeps the map logic
  // out of the template above.
  std::array<int32_t, 4> aiUsersBySlot() const;
  void assignAiUsers(const std::array<int32_t, 4>& bySlot, size_t at);
};

struct P_GC_WAIT_MATCH_TIME : PACKET_BASE {
  static constexpr int ID = 20078;
  int32_t waitMatchTiemSec = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(waitMatchTiemSec);
  }
};

struct P_GC_UPDATE_TITLE_INFO : PACKET_BASE {
  static constexpr int ID = 20079;
  // Visited first so that sized() receives the count just read. It is a different visitor call
  // from the counted() of the hall of fame list, and the two should not be exchanged without
  // checking their rules.
  int32_t title_count = 0;
  std::vector<USER_TITLE> title_list;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(title_count);
    f.sized(title_list, title_count);
  }
};

struct P_GC_STORYMODE_LIST : PACKET_BASE {
  // The numbers do not follow the order of declaration: 20077 stands after 20078 and 20079. Look
  // for a free number across the whole file, not just at its end.
  static constexpr int ID = 20077;
  // Sent before the 20 fixed rows, the opposite of the popup store list, where the count follows
  // them.
  int32_t maxCount = 0;
  std::array<USER_STORYMODE_INFO, 20> substoryList;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(maxCount, substoryList);
  }
};

struct P_GC_LEAGUE_TOURNAMENT_INFO : PACKET_BASE {
  static constexpr int ID = 20080;
  data::Text<32> tournamentID;
  int32_t state = 0;
  int32_t stage = 0;
  int32_t maxPlayerCount = 0;
  int32_t maxStageCount = 0;
  int32_t mapID = 0;
  int32_t characterSubCnt = 0;
  int32_t limitMode = 0;
  int64_t timestampForRegistrationBegin = 0;
  int64_t timestampForRegistrationEnd = 0;
  int64_t timestampForDoingMatchBegin = 0;
  int64_t timestampForDoingMatchEnd = 0;
  int64_t timestampForShowResultBegin = 0;
  int64_t timestampForShowResultEnd = 0;
  // Four stages here against eight in the ordinary tournament. A loop written for the other
  // message would run past the end of these arrays.
  std::array<int64_t, 4> timestampForStageBegin{};
  std::array<int32_t, 4> timeForWaiting{};
  std::array<int64_t, 4> timestampForStageEnd{};
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(tournamentID, state, stage, maxPlayerCount, maxStageCount, mapID, characterSubCnt, limitMode,
           timestampForRegistrationBegin, timestampForRegistrationEnd, timestampForDoingMatchBegin,
           timestampForDoingMatchEnd, timestampForShowResultBegin, timestampForShowResultEnd,
           timestampForStageBegin, timeForWaiting, timestampForStageEnd);
  }
};

struct P_GC_LEAGUE_TOURNAMENT_PLAYER_INFO : PACKET_BASE {
  static constexpr int ID = 20081;
  // Uses the same -1 default as the ordinary player info, whose five fields come first here in the
  // same order.
  int32_t tindex = -1;
  bool isApplyed = false;
  int32_t group = 0;
  int32_t stage = 0;
  int32_t matchResult = 0;
  int32_t ladderGrade = 0;
  int32_t tournamentGroupNumber = 0;
  // Rank and number of people are both 64 bits wide, and P_GC_LEAGUE_TOURNAMENT_APPLY repeats them
  // with the same types.
  int64_t rank = 0;
  int64_t peopleCount = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(tindex, isApplyed, group, stage, matchResult, ladderGrade, tournamentGroupNumber, rank,
           peopleCount);
  }
};

struct P_GC_LEAGUE_TOURNAMENT_MATCHTABLE_INFO : PACKET_BASE {
  static constexpr int ID = 20082;
  // Put ahead of the fields shared with the ordinary match table message, so a reader made for
  // that one would take this number for groupCount.
  int32_t tournamentGroupNumber = 0;
  int32_t groupCount = 0;
  int32_t playernumInGroup = 0;
  bool isPlayingGame = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(tournamentGroupNumber, groupCount, playernumInGroup, isPlayingGame);
  }
};

// Field for field the same as the ordinary default win notice; only the number, 20083 against
// 20059, says which tournament is meant.
struct P_GC_LEAGUE_TOURNAMENT_NOTICE_DEFAULT_WIN : PACKET_BASE {
  static constexpr int ID = 20083;
  int32_t state = 0;
  int32_t stage = 0;
  bool haveDefaultWin = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(state, stage, haveDefaultWin);
  }
};

struct P_GC_LEAGUE_TOURNAMENT_NOTICE_WINNER : PACKET_BASE {
  static constexpr int ID = 20084;
  int64_t accountSeq = 0;
  data::Text<61> nickName;
  int64_t guildSeq = 0;
  data::Text<61> guildName;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(accountSeq, nickName, guildSeq, guildName);
  }
};

struct P_GC_LEAGUE_TOURNAMENT_APPLY : PACKET_BASE {
  static constexpr int ID = 20085;
  bool result = false;
  int32_t ladderGrade = 0;
  int64_t rank = 0;
  int64_t peopleCount = 0;
  // The wallet is part of the reply whether result is true or false, since the layout has no
  // optional fields.
  WALLET_INFO walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(result, ladderGrade, rank, peopleCount, walletInfo);
  }
};

struct P_GC_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP : PACKET_BASE {
  static constexpr int ID = 20086;
  int32_t tournamentGroupNumber = 0;
  // Two levels of grouping: tournamentGroupNumber comes first, then the group within it. Both are
  // int32_t, so mixing them up would go unnoticed by the compiler.
  int32_t group = 0;
  std::array<USER_TOURNAMENT_PLAYER_INFO, 8> players;
  int32_t playernumInGroup = 0;
  int32_t beginStage = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(tournamentGroupNumber, group, players, playernumInGroup, beginStage);
  }
};

struct P_GC_LEAGUE_TOURNAMENT_GET_OPPONENT : PACKET_BASE {
  static constexpr int ID = 20088;
  int64_t accountSeq = 0;
  int32_t characterID = 0;
  int32_t characterGrade = 0;
  int32_t characterExp = 0;
  int32_t stage = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(accountSeq, characterID, characterGrade, characterExp, stage);
  }
};

struct P_GC_TOURNAMENT_GET_CHARACTER_INFO : PACKET_BASE {
  static constexpr int ID = 20155;
  // Left and right repeat the same four fields, with account, character, grade and experience
  // together for one side before the other begins.
  int64_t leftAccountSeq = 0;
  int32_t leftCharacterID = 0;
  int32_t leftCharacterGrade = 0;
  int32_t leftCharacterExp = 0;
  int64_t rightAccountSeq = 0;
  int32_t rightCharacterID = 0;
  int32_t rightCharacterGrade = 0;
  int32_t rightCharacterExp = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(leftAccountSeq, leftCharacterID, leftCharacterGrade, leftCharacterExp, rightAccountSeq,
           rightCharacterID, rightCharacterGrade, rightCharacterExp);
  }
};

// The same layout as 20155 above. The types are still separate, so a handler can tell a league
// pairing from an ordinary one.
struct P_GC_LEAGUE_TOURNAMENT_GET_CHARACTER_INFO : PACKET_BASE {
  static constexpr int ID = 20156;
  int64_t leftAccountSeq = 0;
  int32_t leftCharacterID = 0;
  int32_t leftCharacterGrade = 0;
  int32_t leftCharacterExp = 0;
  int64_t rightAccountSeq = 0;
  int32_t rightCharacterID = 0;
  int32_t rightCharacterGrade = 0;
  int32_t rightCharacterExp = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(leftAccountSeq, leftCharacterID, leftCharacterGrade, leftCharacterExp, rightAccountSeq,
           rightCharacterID, rightCharacterGrade, rightCharacterExp);
  }
};

struct P_GC_LEAGUE_TOURNAMENT_RANK_LADDER_INFO : PACKET_BASE {
  static constexpr int ID = 20089;
  int32_t tournamentGroupNumber = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(tournamentGroupNumber);
  }
};

struct P_GC_LEAGUE_TOURNAMENT_CANCEL : PACKET_BASE {
  static constexpr int ID = 20090;
  // Text, matching the tournamentID of P_GC_LEAGUE_TOURNAMENT_INFO and unlike the integer in the
  // ordinary cancel message.
  data::Text<32> tournamentID;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(tournamentID);
  }
};

struct P_GC_INTERLEAGUE_NATION_SELECT : PACKET_BASE {
  static constexpr int ID = 20342;
  USER_INTER_LEAGUE_DATA _interleague_data;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_interleague_data);
  }
};

struct P_GC_INTERLEAGUE_NATION_CHANGE : PACKET_BASE {
  static constexpr int ID = 20343;
  USER_INTER_LEAGUE_DATA _interleague_data;
  // A change returns the wallet as well, while the first selection in 20342 returns the league
  // data alone.
  WALLET_INFO walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_interleague_data, walletInfo);
  }
};

struct P_GC_INTERLEAGUE_RECORD_UPDATED : PACKET_BASE {
  static constexpr int ID = 20091;
  // The same record as in the selection reply, so one routine can store it for both messages.
  USER_INTER_LEAGUE_DATA _interleague_data;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_interleague_data);
  }
};

struct P_GC_INTERLEAGUE_INFO : PACKET_BASE {
  static constexpr int ID = 20092;
  interleague_info data;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(data);
  }
};

struct P_GC_INTERLEAGUE_NEW_NATION_RANKING : PACKET_BASE {
  static constexpr int ID = 20093;
  // Sixteen rankings with no count beside them; the message is the same size however many are in
  // use.
  std::array<interleague_nation_ranking, 16> data;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(data);
  }
};

struct P_GC_PET_EQUIP_INFO : PACKET_BASE {
  static constexpr int ID = 20188;
  // The pet equipment record also forms the whole content of 20468 and 20477, so a change to it
  // affects those messages and the others that include it.
  USER_PET_EQUIP_INFO info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info);
  }
};

struct P_GC_PET_LIST : PACKET_BASE {
  static constexpr int ID = 20466;
  int32_t reqPageNum = 0;
  int32_t maxPageNum = 0;
  // Pages of 16 pets, with the page numbers ahead of the rows, as in the gacha lists.
  std::array<USER_PET_INFO, 16> info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(reqPageNum, maxPageNum, info);
  }
};

struct P_GC_RECEIVE_MAIL_PET : PACKET_BASE {
  static constexpr int ID = 20467;
  int64_t mailSeq = 0;
  // Visited between the mail number and the pet, so the receiver learns it before it handles the
  // pet record.
  bool isInventory = false;
  USER_PET_INFO userPetInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mailSeq, isInventory, userPetInfo);
  }
};

struct P_GC_PET_HATCHING : PACKET_BASE {
  static constexpr int ID = 20469;
  USER_PET_INFO userPetInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userPetInfo);
  }
};

struct P_GC_PET_FOOD : PACKET_BASE {
  static constexpr int ID = 20472;
  USER_PET_INFO userPetInfo;
  // The item follows the pet, so one reply covers both the fed pet and what was used; the toy
  // message has the same pair.
  USER_ITEM_OTHER otherItemInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userPetInfo, otherItemInfo);
  }
};

struct P_GC_PET_ITEM_SELL : PACKET_BASE {
  static constexpr int ID = 20481;
  // Selling involves no pet record: the item and the wallet are what the reply updates.
  USER_ITEM_OTHER otherItemInfo;
  WALLET_INFO walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(otherItemInfo, walletInfo);
  }
};

struct P_GC_PET_TOY : PACKET_BASE {
  static constexpr int ID = 20480;
  USER_PET_INFO userPetInfo;
  USER_ITEM_OTHER otherItemInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userPetInfo, otherItemInfo);
  }
};

struct P_GC_PET_TRAINING : PACKET_BASE {
  static constexpr int ID = 20470;
  USER_PET_INFO userPetInfo;
  WALLET_INFO walletInfo;
  // Training can touch pet, wallet and equipment, and each comes as a full record. The result
  // message drops the equipment and adds three counters.
  USER_PET_EQUIP_INFO userPetEquipInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userPetInfo, walletInfo, userPetEquipInfo);
  }
};

struct P_GC_PET_TRAINING_RESULT : PACKET_BASE {
  static constexpr int ID = 20473;
  USER_PET_INFO userPetInfo;
  WALLET_INFO walletInfo;
  // Three counters of one type; their order in FIELDS is all that keeps them apart.
  int32_t healthCnt = 0;
  int32_t agilCnt = 0;
  int32_t intCnt = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userPetInfo, walletInfo, healthCnt, agilCnt, intCnt);
  }
};

struct P_GC_PET_EQUIP : PACKET_BASE {
  static constexpr int ID = 20468;
  USER_PET_EQUIP_INFO userPetEquipInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userPetEquipInfo);
  }
};

struct P_GC_PET_KILL : PACKET_BASE {
  static constexpr int ID = 20475;
  // Just the number is sent, not a USER_PET_INFO, so the receiver has to find the pet by it. The
  // equipment record comes along because the pet may have been in use.
  int64_t petSeq = 0;
  USER_PET_EQUIP_INFO userPetEquipInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(petSeq, userPetEquipInfo);
  }
};

struct P_GC_PET_NICKNAME_CHANGE : PACKET_BASE {
  static constexpr int ID = 20476;
  USER_PET_INFO userPetInfo;
  WALLET_INFO walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userPetInfo, walletInfo);
  }
};

struct P_GC_PET_HEART_REWARD : PACKET_BASE {
  static constexpr int ID = 20479;
  USER_PET_INFO userPetInfo;
  USER_PET_EQUIP_INFO userPetEquipInfo;
  // Identifies the rewarded mission by number alone; no mail or item record is part of this
  // message.
  int32_t rewardMissionID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userPetInfo, userPetEquipInfo, rewardMissionID);
  }
};

struct P_GC_PET_LOBBY_FIX : PACKET_BASE {
  static constexpr int ID = 20477;
  USER_PET_EQUIP_INFO userPetEquipInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userPetEquipInfo);
  }
};

struct P_GC_PET_EDUCATION : PACKET_BASE {
  static constexpr int ID = 20471;
  USER_PET_INFO userPetInfo;
  // Education starts with the pet and item, as feeding does, and then adds wallet and equipment,
  // so its layout is a longer form of 20472.
  USER_ITEM_OTHER otherItemInfo;
  WALLET_INFO walletInfo;
  USER_PET_EQUIP_INFO userPetEquipInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userPetInfo, otherItemInfo, walletInfo, userPetEquipInfo);
  }
};

struct P_GC_PET_EDUCATION_RESULT : PACKET_BASE {
  static constexpr int ID = 20474;
  USER_PET_INFO userPetInfo;
  WALLET_INFO walletInfo;
  // Slot and ability are separate integers after the two records: one says where the result went,
  // the other what it was.
  int32_t resultSlot = 0;
  int32_t resultAbility = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userPetInfo, walletInfo, resultSlot, resultAbility);
  }
};

struct P_GC_PET_INFO : PACKET_BASE {
  static constexpr int ID = 20482;
  USER_PET_INFO userPetInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userPetInfo);
  }
};

struct P_GC_PET_BUY_RECOMMEND_MALL : PACKET_BASE {
  static constexpr int ID = 20483;
  // Mall number and product number differ in width, 64 against 32 bits. The four records after
  // them let one reply renew wallet, mall entry, pet and item together.
  int64_t mallSeq = 0;
  int32_t productID = 0;
  WALLET_INFO walletInfo;
  USER_MALL_INFO userMallInfo;
  USER_PET_INFO userPetInfo;
  USER_ITEM_OTHER otherItemInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mallSeq, productID, walletInfo, userMallInfo, userPetInfo, otherItemInfo);
  }
};

struct P_GC_PET_LOBBY_REWARD : PACKET_BASE {
  static constexpr int ID = 20478;
  USER_PET_EQUIP_INFO userPetEquipInfo;
  // The lobby reward is delivered as mail, next to the equipment record that is renewed with it.
  USER_MAIL_INFO userMailInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userPetEquipInfo, userMailInfo);
  }
};

struct P_GC_DECO_EQUIP_INFO : PACKET_BASE {
  static constexpr int ID = 20189;
  USER_DECO_EQUIP_INFO info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info);
  }
};

struct P_GC_DECO_MONTHLY_FREE : PACKET_BASE {
  static constexpr int ID = 20493;
  // Just the wallet, with no decoration record, so equipment shown on screen is not affected by
  // this reply.
  WALLET_INFO walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(walletInfo);
  }
};

struct P_GC_DECO_EQUIP : PACKET_BASE {
  static constexpr int ID = 20484;
  // Identical in content to P_GC_DECO_EQUIP_INFO; the separate number marks it as the equip
  // message, so a handler can treat the two differently.
  USER_DECO_EQUIP_INFO info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info);
  }
};
