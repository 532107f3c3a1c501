// What the game server says: gacha mileage, research, event draws, guild dispatch, rankings and the duelist
// pass.
#pragma once

#include "data/records/account_progress.h"
#include "data/records/guild_records.h"
#include "data/records/item_base.h"
#include "data/records/lobby_events.h"
#include "data/records/mail_records.h"
#include "data/records/membership_records.h"
#include "data/records/mission_records.h"
#include "data/records/research_records.h"
#include "data/records/season_schedules.h"
#include "data/records/tournament_records.h"
#include "data/records/user_account.h"
#include "data/records/user_items.h"
#include "net/game/packet_base.h"

// Lobby replies and notices

struct P_GC_REFRESH_GACHA_TICKET_INFO_LIST : PACKET_BASE {
  // Both ends pick the struct by this number. Several messages below share one field layout, so
  // the payload alone would not tell them apart.
  static constexpr int ID = 20122;
  // Paging fields come ahead of the rows, so a long list is spread over several messages, each one
  // naming its page.
  int32_t reqPageNum = 0;
  int32_t maxPageNum = 0;
  // All 16 rows are visited whatever their contents. The struct adds no row count, so a page that
  // is not full has to be recognised from the rows themselves.
  std::array<USER_GACHA_TICKET_INFO, 16> productList;
  // One template serves both directions, because the visitor f decides whether members are read or
  // written. The base goes first, then the members in the order named in FIELDS. That order is the
  // message layout, so moving a name there changes what the other end sees.
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(reqPageNum, maxPageNum, productList);
  }
};

// Laid out like the ticket list above, with only the row type changed; the numbers 20122 and 20123
// keep the two apart.
struct P_GC_REFRESH_GACHA_MILEAGE_INFO_LIST : PACKET_BASE {
  static constexpr int ID = 20123;
  int32_t reqPageNum = 0;
  int32_t maxPageNum = 0;
  std::array<USER_GACHA_MILEAGE_INFO, 16> productList;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(reqPageNum, maxPageNum, productList);
  }
};

struct P_GC_REWARD_GACHA_MILEAGE : PACKET_BASE {
  static constexpr int ID = 20365;
  // A single record here against the 16 of the paged list: the reply covers just the mileage entry
  // that was rewarded.
  USER_GACHA_MILEAGE_INFO gachaMileageInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(gachaMileageInfo);
  }
};

struct P_GC_USER_CAPSULE : PACKET_BASE {
  static constexpr int ID = 20124;
  std::vector<USER_RESEARCH_CAPSULE> listCapsules;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    // The struct holds no count of its own. list() gets just the vector and has to deal with its
    // length, unlike the paged messages with their fixed 16 rows.
    f.list(listCapsules);
  }
};

struct P_GC_RECEIVE_MAIL_CAPSULE : PACKET_BASE {
  static constexpr int ID = 20366;
  // Names the mail the capsule came from, so the receiver can match the reply to an entry in its
  // mailbox.
  int64_t mailSeq = 0;
  USER_RESEARCH_CAPSULE capsule;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mailSeq, capsule);
  }
};

struct P_GC_USER_RESEARCH_NOTE : PACKET_BASE {
  static constexpr int ID = 20125;
  std::vector<USER_RESEARCH_NOTE_INFO> listNotes;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    f.list(listNotes);
  }
};

struct P_GC_USER_RESEARCH_LOCKED : PACKET_BASE {
  static constexpr int ID = 20126;
  // These are play count records, not the USER_RESEARCH_NOTE_INFO rows of the message before, so
  // the two lists cannot share a handler.
  std::vector<USER_RESEARCH_PLAYCOUNT_INFO> listNotesLockInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    f.list(listNotesLockInfo);
  }
};

struct P_GC_USE_CAPSULE : PACKET_BASE {
  static constexpr int ID = 20367;
  // Sits ahead of the wallet and says which currency was involved; the wallet itself arrives as a
  // complete record, not as a difference.
  int32_t currency_type = 0;
  WALLET_INFO wallet_info;
  USER_RESEARCH_CAPSULE capsule;
  USER_RESEARCH_NOTE_INFO user_note_info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(currency_type, wallet_info, capsule, user_note_info);
  }
};

struct P_GC_GET_REWARD_RESEARCH : PACKET_BASE {
  static constexpr int ID = 20368;
  // Chapter and index are two plain integers side by side. Swapping them in FIELDS would still
  // compile and would silently exchange their meaning.
  int32_t chapter_id = 0;
  int32_t idx = 0;
  USER_RESEARCH_NOTE_INFO user_note;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(chapter_id, idx, user_note);
  }
};

// Carries the capsule alone. The material sale that follows includes a wallet, so code handling
// both cannot expect a new balance from this one.
struct P_GC_SELL_CAPSULE : PACKET_BASE {
  static constexpr int ID = 20369;
  USER_RESEARCH_CAPSULE capsule;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(capsule);
  }
};

struct P_GC_SELL_SKILL_ENCHANT_MATERIAL : PACKET_BASE {
  static constexpr int ID = 20370;
  // The braces matter: a std::array of integers without them starts with indeterminate values, and
  // a partly filled message would send those. Zero marks the unused places instead.
  std::array<int64_t, 10> userItemSeqs{};
  std::array<USER_MAIL_INFO, 10> userMailInfos;
  WALLET_INFO walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeqs, userMailInfos, walletInfo);
  }
};

struct P_GC_SCHEDULE_INFO : PACKET_BASE {
  static constexpr int ID = 20127;
  int32_t leagueTournamentMapID = 0;
  int32_t leagueTournamentCharacterSubCnt = 0;
  bool leagueTournamentStop = false;
  // Five league entries stand against one each for the ordinary and the final tournament, and the
  // three kinds use different record types.
  std::array<SCHEDULE_LEAGUE_TOURNAMENT_TIME_INFO, 5> leagueTournamentTimeInfos;
  SCHEDULE_TOURNAMENT_TIME_INFO tournamentTimeInfo;
  SCHEDULE_FINAL_TOURNAMENT_TIME_INFO finalTournamentTimeInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(leagueTournamentMapID, leagueTournamentCharacterSubCnt, leagueTournamentStop,
           leagueTournamentTimeInfos, tournamentTimeInfo, finalTournamentTimeInfo);
  }
};

// Event data is split by how often it changes: the schedule here, the player's own state in 20167
// and the outcome of one turn in 20411. The lucky draw repeats the split with 20168, 20169 and
// 20413.
struct P_GC_MATCHING_CARD_SCHEDULE : PACKET_BASE {
  static constexpr int ID = 20166;
  MATCHING_CARD_SCHEDULE scheduleInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(scheduleInfo);
  }
};

struct P_GC_REFRESH_MATCHING_CARD_INFO : PACKET_BASE {
  static constexpr int ID = 20167;
  USER_MATCHING_CARD_INFO info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info);
  }
};

struct P_GC_MATCHING_CARD_RUN : PACKET_BASE {
  static constexpr int ID = 20411;
  int32_t slot = 0;
  int32_t id = 0;
  // Two separate flags, so a first reward and an ordinary one can be reported independently of
  // each other in the same reply.
  bool firstReward = false;
  bool reward = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(slot, id, firstReward, reward);
  }
};

struct P_GC_LUCKY_DRAW_SCHEDULE : PACKET_BASE {
  static constexpr int ID = 20168;
  LUCKY_DRAW_SCHEDULE scheduleInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(scheduleInfo);
  }
};

struct P_GC_REFRESH_LUCKY_DRAW_INFO : PACKET_BASE {
  static constexpr int ID = 20169;
  USER_LUCKY_DRAW_INFO _info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_info);
  }
};

struct P_GC_LUCKY_DRAW_RUN : PACKET_BASE {
  static constexpr int ID = 20413;
  int32_t _remainCount = 0;
  int32_t _runCount = 0;
  // Three picks, zeroed by the braces. The reward message has an array of the same size, which
  // lets the two be compared element by element.
  std::array<int32_t, 3> _selected{};
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_remainCount, _runCount, _selected);
  }
};

struct P_GC_LUCKY_DRAW_REWARD : PACKET_BASE {
  static constexpr int ID = 20414;
  int32_t _luckyId = 0;
  std::array<int32_t, 3> _selected{};
  // The run reply brings only counters and picks; here the complete player record follows, so the
  // stored state can be replaced as a whole.
  USER_LUCKY_DRAW_INFO _info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_luckyId, _selected, _info);
  }
};

struct P_GC_REFRESH_GP_GACHA_INFO : PACKET_BASE {
  static constexpr int ID = 20173;
  USER_GPGACHA_INFO _info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_info);
  }
};

struct P_GC_GP_GACHA_RUN : PACKET_BASE {
  static constexpr int ID = 20425;
  int32_t _resultTokenIndex = 0;
  USER_GPGACHA_INFO _info;
  // Present on a run but absent from the token reward below, which returns the gacha record alone.
  WALLET_INFO _walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_resultTokenIndex, _info, _walletInfo);
  }
};

struct P_GC_GP_GACHA_TOKEN_REWARD : PACKET_BASE {
  static constexpr int ID = 20426;
  USER_GPGACHA_INFO _info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_info);
  }
};

struct P_GC_REFRESH_STEPPING_STONE_INFO : PACKET_BASE {
  static constexpr int ID = 20427;
  // Visited before the record. The run message has no such flag, so although both hold a
  // USER_STEPPING_STONE_INFO, it starts at a different place in each.
  bool _isReset = false;
  USER_STEPPING_STONE_INFO _info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_isReset, _info);
  }
};

struct P_GC_STEPPING_STONE_RUN : PACKET_BASE {
  static constexpr int ID = 20428;
  USER_STEPPING_STONE_INFO _info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_info);
  }
};

struct P_GC_STEPPING_STONE_SCHEDULE : PACKET_BASE {
  static constexpr int ID = 20153;
  // Borrows the banner guide's schedule record, so a field added to that record changes this
  // message as well.
  BANNER_GUIDE_SCHEDULE scheduleInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(scheduleInfo);
  }
};

struct P_GC_GUILD_DISPATCH_INFO : PACKET_BASE {
  static constexpr int ID = 20415;
  GUILD_DISPATCH_INFO info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info);
  }
};

struct P_GC_GUILD_DISPATCH_REWARD_INFO : PACKET_BASE {
  static constexpr int ID = 20416;
  // Five records under a singular name. Elsewhere in the dispatch group, info is one record, so
  // check the type before copying code between handlers.
  std::array<GUILD_DISPATCH_REWARD_INFO, 5> info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info);
  }
};

struct P_GC_GUILD_DISPATCH_SEND : PACKET_BASE {
  static constexpr int ID = 20417;
  // Sending updates two things at once: the dispatch itself and the reward entry tied to it.
  GUILD_DISPATCH_INFO info;
  GUILD_DISPATCH_REWARD_INFO rewardInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info, rewardInfo);
  }
};

struct P_GC_GUILD_DISPATCH_SUPPORT : PACKET_BASE {
  static constexpr int ID = 20418;
  GUILD_DISPATCH_REWARD_INFO info;
  USER_ITEM_OTHER itemInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info, itemInfo);
  }
};

struct P_GC_GUILD_DISPATCH_CHANGE_REWARD : PACKET_BASE {
  static constexpr int ID = 20419;
  GUILD_DISPATCH_REWARD_INFO info;
  // This counter is what sets the message apart from the free variant, 20422, which returns only
  // the reward record.
  int32_t changeDispatchCount = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info, changeDispatchCount);
  }
};

struct P_GC_GUILD_DISPATCH_REWARD : PACKET_BASE {
  static constexpr int ID = 20420;
  ITEM_BASE reward;
  GUILD_DISPATCH_USER_INFO info;
  // Three items separate from the single reward above. Both use ITEM_BASE, but the user record
  // lies between them in the layout.
  std::array<ITEM_BASE, 3> masterRewardInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(reward, info, masterRewardInfo);
  }
};

struct P_GC_GUILD_DISPATCH_USER_INFO : PACKET_BASE {
  static constexpr int ID = 20421;
  // The element type has nearly the same name as the message. GUILD_DISPATCH_USER_INFO is the
  // record, and the P_GC_ form is the packet holding five of them.
  std::array<GUILD_DISPATCH_USER_INFO, 5> info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info);
  }
};

struct P_GC_GUILD_DISPATCH_CHANGE_REWARD_FREE : PACKET_BASE {
  static constexpr int ID = 20422;
  GUILD_DISPATCH_REWARD_INFO info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info);
  }
};

struct P_GC_REFRESH_RPS_INFO : PACKET_BASE {
  static constexpr int ID = 20174;
  USER_RPS_INFO info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info);
  }
};

struct P_GC_PLAY_RPS : PACKET_BASE {
  static constexpr int ID = 20423;
  // Four integers of one type in a row: the compiler cannot catch a swap, so this order must stay
  // equal in FIELDS and at the other end.
  int32_t _selectValue = 0;
  int32_t _rpsValue = 0;
  int32_t _runCount = 0;
  int32_t _winStreak = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_selectValue, _rpsValue, _runCount, _winStreak);
  }
};

struct P_GC_REWARD_RPS_STREAK : PACKET_BASE {
  static constexpr int ID = 20424;
  int32_t _winStreakRewardId = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_winStreakRewardId);
  }
};

struct P_GC_REFRESH_ODD_RANK_USER_INFO : PACKET_BASE {
  static constexpr int ID = 20128;
  USER_ODD_RANK_INFO info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info);
  }
};

struct P_GC_REFRESH_ODD_RANK_SCHEDULE : PACKET_BASE {
  static constexpr int ID = 20129;
  ODD_RANK_SCHEDULE info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info);
  }
};

// Besides the rank and items, it repeats the records of 20128 and 20129, so user state and
// schedule can be renewed together with the reward.
struct P_GC_ODD_RANK_REWARD : PACKET_BASE {
  static constexpr int ID = 20371;
  int32_t rank = 0;
  USER_ODD_RANK_INFO rankInfo;
  ODD_RANK_SCHEDULE scheduleInfo;
  std::array<REWARD_ITEM_INFO, 5> rewardItem;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(rank, rankInfo, scheduleInfo, rewardItem);
  }
};

struct P_GC_USE_COLLECT_ITEM : PACKET_BASE {
  static constexpr int ID = 20380;
  int32_t id = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(id);
  }
};

struct P_GC_COLLECT_ITEM_LIST : PACKET_BASE {
  static constexpr int ID = 20130;
  int32_t reqPageNum = 0;
  int32_t maxPageNum = 0;
  // Same paging scheme as the gacha lists: 16 fixed rows after the two page numbers.
  std::array<USER_COLLECT_ITEM_INFO, 16> itemList;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(reqPageNum, maxPageNum, itemList);
  }
};

struct P_GC_REFRESH_LADDER_RANK_SCHEDULE : PACKET_BASE {
  static constexpr int ID = 20133;
  // Three schedules share one record type and differ only by position. With 10, 4 and 14 entries,
  // the first damage schedule is the 15th record of 28; changing a size shifts what follows.
  std::array<LADDER_SCHEDULE_INFO, 10> geniusSchedule;
  std::array<LADDER_SCHEDULE_INFO, 4> newbieSchedule;
  std::array<LADDER_SCHEDULE_INFO, 14> damageSchedule;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(geniusSchedule, newbieSchedule, damageSchedule);
  }
};

struct P_GC_USE_MAKE_SKILLCARD_RANKER_EDITION : PACKET_BASE {
  static constexpr int ID = 20381;
  USER_ITEM_SKILL skillcard;
  // The skill card edition consumes a USER_ITEM_OTHER, whereas the goods edition below consumes
  // another USER_ITEM_GOODS.
  USER_ITEM_OTHER consumedItem;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(skillcard, consumedItem);
  }
};

struct P_GC_USE_MAKE_GOODS_RANKER_EDITION : PACKET_BASE {
  static constexpr int ID = 20382;
  // Result and consumed item have the same type here, so only the order separates what was gained
  // from what was used up.
  USER_ITEM_GOODS goods;
  USER_ITEM_GOODS consumedItem;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(goods, consumedItem);
  }
};

struct P_GC_REWARD_CONTENTS_USER_MISSION : PACKET_BASE {
  static constexpr int ID = 20383;
  USER_MISSION_INFO userMissionInfo;
  // The misspelt name is repeated in FIELDS; rename both together.
  bool isAdversiting = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userMissionInfo, isAdversiting);
  }
};

struct P_GC_REFRESH_DUELIST_SCHEDULE : PACKET_BASE {
  static constexpr int ID = 20134;
  // Only an end is sent, as a 64-bit value; zero is the default before a message has been read.
  int64_t endTime = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(endTime);
  }
};

struct P_GC_REFRESH_DUELIST_INFO : PACKET_BASE {
  static constexpr int ID = 20135;
  USER_DUELIST_INFO userDuelistInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userDuelistInfo);
  }
};

struct P_GC_REWARD_DUELIST : PACKET_BASE {
  static constexpr int ID = 20385;
  ITEM_BASE rewardItem;
  USER_DUELIST_INFO userDuelistInfo;
  // Comes last, after both records, although it is the short key of the reply; FIELDS follows the
  // same order.
  int32_t id = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(rewardItem, userDuelistInfo, id);
  }
};

struct P_GC_LEVELUP_DUELIST : PACKET_BASE {
  static constexpr int ID = 20386;
  USER_DUELIST_INFO userDuelistInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userDuelistInfo);
  }
};

struct P_GC_TRANSCEND_CHARACTER : PACKET_BASE {
  static constexpr int ID = 20387;
  USER_ITEM_CHARACTER resultUserItemCharacter;
  // Three members of this message are USER_ITEM_OTHER. Material, ticket and mastery item are told
  // apart purely by position, with the wallet standing between the first and the other two.
  USER_ITEM_OTHER trsdMtrl;
  WALLET_INFO walletInfo;
  USER_ITEM_OTHER userItemTicketInfo;
  USER_ITEM_OTHER userItemMasteryInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(resultUserItemCharacter, trsdMtrl, walletInfo, userItemTicketInfo, userItemMasteryInfo);
  }
};

// In-match messages
