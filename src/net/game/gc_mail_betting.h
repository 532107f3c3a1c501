// What the game server says: lobby events, mission betting, box gacha, tournament betting and the contents of
// received mail.
#pragma once

#include "data/records/account_progress.h"
#include "data/records/box_gacha.h"
#include "data/records/guild_records.h"
#include "data/records/lobby_events.h"
#include "data/records/mail_records.h"
#include "data/records/mall_records.h"
#include "data/records/mission_betting.h"
#include "data/records/mission_records.h"
#include "data/records/tournament_records.h"
#include "data/records/user_account.h"
#include "data/records/user_items.h"
#include "net/game/packet_base.h"

// Guild, events, web refresh, UI locks, time boxes and gambler level

struct P_GC_UPDATE_USER_GUILD_INFO : PACKET_BASE {
  // This constant is not named in FIELDS, so it identifies the type without being visited as data.
  // Two packets given the same number could not be told apart by it.
  static constexpr int ID = 20048;
  USER_GUILD_INFO guildInfo;
  // Accepts any visitor, because auto&& makes this a member template. Such a method cannot be
  // virtual, so a call through a PACKET_BASE reference walks the base part alone; the caller has
  // to hold the concrete packet type.
  void fields(auto&& f) {
    // The base part goes first and has to be asked for by name, since this fields hides the
    // inherited one. Without the call the base data would be skipped and what follows would move
    // up.
    PACKET_BASE::fields(f);
    // The macro is not handed the visitor and picks it up by name, so the parameter must stay
    // called f. The order of the names here, not the order of declaration, is the order of the
    // visit, and writer and reader must agree on it.
    FIELDS(guildInfo);
  }
};

struct P_GC_CUSTOM_EVENT_REWARD : PACKET_BASE {
  static constexpr int ID = 20049;
  USER_CUSTOM_EVENT_INFO customEventInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(customEventInfo);
  }
};

struct P_GC_LOTTERY_EVENT_REWARD : PACKET_BASE {
  static constexpr int ID = 20050;
  USER_MAIL_INFO userMailInfo;
  data::Text<32> strIndexTitle;
  data::Text<32> strIndexContents;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userMailInfo, strIndexTitle, strIndexContents);
  }
};

struct P_GC_REFRESH_WEB_DATA : PACKET_BASE {
  static constexpr int ID = 20052;
  // Held as a plain integer, so a value that matches no enumerator can still arrive; a handler
  // that switches on it needs a default branch.
  int32_t webRefreshType = 0;  // a Define::WEB_REFRESH_TYPE
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(webRefreshType);
  }
};

struct P_GC_UI_LOCK_INFO : PACKET_BASE {
  static constexpr int ID = 20053;
  // The flags are told apart by index alone, 0 to 37, so inserting one in the middle would change
  // the meaning of those after it. The braces start them all as false.
  std::array<bool, 38> isLock{};
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(isLock);
  }
};

struct P_GC_USER_TIMEBOX_INFO : PACKET_BASE {
  static constexpr int ID = 20054;
  USER_EQUIP_TIMEBOX userEquipTimeBox;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userEquipTimeBox);
  }
};

struct P_GC_USER_GAMBLER_LEVEL_UP : PACKET_BASE {
  static constexpr int ID = 20097;
  int32_t level = 0;
  USER_GAMBLER_INFO userGamblerInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(level, userGamblerInfo);
  }
};

// Mission betting, box gacha and advert level-up

struct P_GC_REFRESH_MISSION_BETTING_SCHEDULE : PACKET_BASE {
  static constexpr int ID = 20180;
  MISSION_BETTING_SCHEDULE scheduleInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(scheduleInfo);
  }
};

struct P_GC_MISSION_BETTING_RUN : PACKET_BASE {
  static constexpr int ID = 20439;
  USER_MISSION_BETTING_INFO info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info);
  }
};

struct P_GC_MISSION_BETTING_REWARD : PACKET_BASE {
  static constexpr int ID = 20440;
  // Has as many entries as the list in P_GC_REFRESH_USER_MISSION_BETTING_LIST. The braces matter:
  // without them the integers of a default-created packet would be indeterminate.
  std::array<int64_t, 8> slot{};
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(slot);
  }
};

struct P_GC_REFRESH_USER_MISSION_BETTING_LIST : PACKET_BASE {
  // The numbers do not follow the order of declaration: 20181 stands after 20440. Check a new
  // packet's number against the whole set instead of adding one to its neighbour's.
  static constexpr int ID = 20181;
  std::array<USER_MISSION_BETTING_INFO, 8> info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info);
  }
};

struct P_GC_BOX_GACHA_SCHEDULE : PACKET_BASE {
  static constexpr int ID = 20182;
  BOX_GACHA_INFO scheduleInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(scheduleInfo);
  }
};

struct P_GC_REFRESH_BOX_GACHA_INFO : PACKET_BASE {
  static constexpr int ID = 20183;
  USER_BOX_GACHA_INFO info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info);
  }
};

// Has the same payload type as the refresh above and the reset below, so the ID is what tells the
// three apart. Code that stores info can be shared, but the packet type must be kept for anything
// that depends on why it came.
struct P_GC_BOX_GACHA_RUN : PACKET_BASE {
  static constexpr int ID = 20454;
  USER_BOX_GACHA_INFO info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info);
  }
};

struct P_GC_BOX_GACHA_RESET : PACKET_BASE {
  static constexpr int ID = 20455;
  USER_BOX_GACHA_INFO info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info);
  }
};

struct P_GC_REFRESH_AD_LEVELUP_INFO : PACKET_BASE {
  static constexpr int ID = 20184;
  USER_AD_LEVELUP_INFO info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info);
  }
};

// Tournament betting

struct P_GC_TOURNAMENT_ROUND_BETTING_INFO : PACKET_BASE {
  static constexpr int ID = 20185;
  TOURNAMENT_BETTING_CONFIG config;
  std::array<TOURNAMENT_BETTING_ROUND_PLAYER_INFO, 2> playerInfo;
  TOURNAMENT_ROUND_BETTING_USER_INFO userInfo;
  int32_t group = 0;
  // Has two entries like playerInfo, and position is the only link between them: if one array is
  // reordered, the other must follow.
  std::array<int64_t, 2> betValues{};
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(config, playerInfo, userInfo, group, betValues);
  }
};

struct P_GC_TOURNAMENT_WINNER_BETTING_INFO : PACKET_BASE {
  static constexpr int ID = 20186;
  TOURNAMENT_BETTING_CONFIG config;
  std::array<TOURNAMENT_BETTING_WINNER_PLAYER_INFO, 16> playerInfo;
  TOURNAMENT_WINNER_BETTING_USER_INFO userInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(config, playerInfo, userInfo);
  }
};

struct P_GC_TOURNAMENT_WINLOSE_BETTING_INFO : PACKET_BASE {
  static constexpr int ID = 20187;
  TOURNAMENT_BETTING_CONFIG config;
  std::array<TOURNAMENT_BETTING_WINLOSE_PLAYER_INFO, 2> playerInfo;
  TOURNAMENT_WINLOSE_BETTING_USER_INFO userInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(config, playerInfo, userInfo);
  }
};

struct P_GC_TOURNAMENT_ROUND_BETTING_CHARGE : PACKET_BASE {
  // Numbers are grouped by action, then by kind in the order round, winner, win-lose. Charges take
  // 20456 to 20458, bets 20459 to 20461 and rewards 20462 to 20464, so the winner kind, second in
  // each group, has 20457, 20460 and 20463.
  static constexpr int ID = 20456;
  TOURNAMENT_ROUND_BETTING_USER_INFO bettingUserInfo;
  // A charge brings wallet, item and ladder points along with the betting state. The matching bet
  // packet has the item but no wallet or points, so its handler cannot refresh those.
  WALLET_INFO userWalletInfo;
  USER_ITEM_OTHER userItemInfo;
  int64_t ladderPoint = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(bettingUserInfo, userWalletInfo, userItemInfo, ladderPoint);
  }
};

struct P_GC_TOURNAMENT_ROUND_BET : PACKET_BASE {
  static constexpr int ID = 20459;
  TOURNAMENT_ROUND_BETTING_USER_INFO bettingUserInfo;
  USER_ITEM_OTHER userItemInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(bettingUserInfo, userItemInfo);
  }
};

struct P_GC_TOURNAMENT_ROUND_BETTING_REWARD : PACKET_BASE {
  static constexpr int ID = 20462;
  TOURNAMENT_ROUND_BETTING_USER_INFO bettingUserInfo;
  // An int32_t, while the winner and win-lose rewards use a bool under the same name. This one can
  // hold more than two outcomes, so code shared between them must not reduce it to true or false.
  int32_t resultState = 0;
  int64_t resultRate = 0;
  int32_t rewardType = 0;
  int64_t rewardValue = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(bettingUserInfo, resultState, resultRate, rewardType, rewardValue);
  }
};

struct P_GC_TOURNAMENT_WINNER_BETTING_CHARGE : PACKET_BASE {
  static constexpr int ID = 20457;
  TOURNAMENT_WINNER_BETTING_USER_INFO bettingUserInfo;
  WALLET_INFO userWalletInfo;
  USER_ITEM_OTHER userItemInfo;
  int64_t ladderPoint = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(bettingUserInfo, userWalletInfo, userItemInfo, ladderPoint);
  }
};

struct P_GC_TOURNAMENT_WINNER_BET : PACKET_BASE {
  static constexpr int ID = 20460;
  TOURNAMENT_WINNER_BETTING_USER_INFO bettingUserInfo;
  USER_ITEM_OTHER userItemInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(bettingUserInfo, userItemInfo);
  }
};

struct P_GC_TOURNAMENT_WINNER_BETTING_REWARD : PACKET_BASE {
  static constexpr int ID = 20463;
  TOURNAMENT_WINNER_BETTING_USER_INFO bettingUserInfo;
  bool resultState = false;
  int64_t resultRate = 0;
  int32_t rewardType = 0;
  // The round reward has no such member. It shares its type with rewardValue, so swapping the two
  // in FIELDS would still compile while each side read the other's number.
  int64_t rewardSlot = 0;
  int64_t rewardValue = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(bettingUserInfo, resultState, resultRate, rewardType, rewardSlot, rewardValue);
  }
};

struct P_GC_TOURNAMENT_WINLOSE_BETTING_CHARGE : PACKET_BASE {
  static constexpr int ID = 20458;
  TOURNAMENT_WINLOSE_BETTING_USER_INFO bettingUserInfo;
  WALLET_INFO userWalletInfo;
  USER_ITEM_OTHER userItemInfo;
  int64_t ladderPoint = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(bettingUserInfo, userWalletInfo, userItemInfo, ladderPoint);
  }
};

struct P_GC_TOURNAMENT_WINLOSE_BET : PACKET_BASE {
  static constexpr int ID = 20461;
  TOURNAMENT_WINLOSE_BETTING_USER_INFO bettingUserInfo;
  USER_ITEM_OTHER userItemInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(bettingUserInfo, userItemInfo);
  }
};

struct P_GC_TOURNAMENT_WINLOSE_BETTING_REWARD : PACKET_BASE {
  static constexpr int ID = 20464;
  TOURNAMENT_WINLOSE_BETTING_USER_INFO bettingUserInfo;
  bool resultState = false;
  int64_t resultRate = 0;
  int32_t rewardType = 0;
  int64_t rewardSlot = 0;
  int64_t rewardValue = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(bettingUserInfo, resultState, resultRate, rewardType, rewardSlot, rewardValue);
  }
};

// Account

struct P_GC_ACCOUNT_WITHDRAWAL : PACKET_BASE {
  static constexpr int ID = 20224;
  bool success = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(success);
  }
};

struct P_GC_CHECK_NICKNAME : PACKET_BASE {
  static constexpr int ID = 20225;
  // True is the refusing answer here, the reverse of success above. A default-created withdrawal
  // packet reads as failed, while a default-created nickname packet reads as no clash.
  bool overlap = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(overlap);
  }
};

// Mail receipts

struct P_GC_RECEIVE_MAIL_CHARACTER : PACKET_BASE {
  static constexpr int ID = 20226;
  // The mail receipts from here on list mailSeq first among their own members, so a handler can
  // tie a receipt to its mail before it looks at the contents.
  int64_t mailSeq = 0;
  int32_t itemInfoIDFromTicket = 0;
  bool isInventory = false;
  // Ten entries are visited however many were filled, and no count goes with them. Unfilled
  // entries keep the defaults of their type, and the handler must recognise them by content.
  std::array<USER_ITEM_CHARACTER, 10> userItemInfo;
  USER_ITEM_OTHER userItemMasteryInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mailSeq, itemInfoIDFromTicket, isInventory, userItemInfo, userItemMasteryInfo);
  }
};

struct P_GC_RECEIVE_MAIL_SKILLCARD : PACKET_BASE {
  static constexpr int ID = 20227;
  int64_t mailSeq = 0;
  int32_t itemInfoIDFromTicket = 0;
  bool isInventory = false;
  std::array<USER_ITEM_SKILL, 10> userItemInfo;
  std::array<int32_t, 10> rareItemState{};
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mailSeq, itemInfoIDFromTicket, isInventory, userItemInfo, rareItemState);
  }
};

struct P_GC_RECEIVE_MAIL_RANDOMBOX : PACKET_BASE {
  static constexpr int ID = 20228;
  int64_t mailSeq = 0;
  bool isInventory = false;
  // Ten rows of five, so 50 records are visited whether used or not. The row index comes first:
  // [2][3] is the fourth record of the third row, at 2 * 5 + 3 = 13 counted from 0 in memory.
  std::array<std::array<USER_MAIL_INFO, 5>, 10> userMailInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mailSeq, isInventory, userMailInfo);
  }
};

struct P_GC_RECEIVE_MAIL_SELECTBOX : PACKET_BASE {
  static constexpr int ID = 20229;
  int64_t mailSeq = 0;
  bool isInventory = false;
  std::array<USER_MAIL_INFO, 5> userMailInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mailSeq, isInventory, userMailInfo);
  }
};

struct P_GC_RECEIVE_MAIL_OTHER : PACKET_BASE {
  static constexpr int ID = 20230;
  int64_t mailSeq = 0;
  bool isInventory = false;
  int32_t createResult = 0;
  USER_ITEM_OTHER userItemInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mailSeq, isInventory, createResult, userItemInfo);
  }
};

struct P_GC_RECEIVE_MAIL_WALLET : PACKET_BASE {
  static constexpr int ID = 20232;
  int64_t mailSeq = 0;
  bool isInventory = false;
  WALLET_INFO walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mailSeq, isInventory, walletInfo);
  }
};

struct P_GC_RECEIVE_MAIL_SPOINT : PACKET_BASE {
  // The members and their order are those of the wallet receipt, so this number is what separates
  // the two. Decoding one as the other would raise no error.
  static constexpr int ID = 20233;
  int64_t mailSeq = 0;
  bool isInventory = false;
  WALLET_INFO walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mailSeq, isInventory, walletInfo);
  }
};

struct P_GC_RECEIVE_MAIL_GOODS : PACKET_BASE {
  static constexpr int ID = 20234;
  int64_t mailSeq = 0;
  bool isInventory = false;
  int32_t minRateGoodsId = 0;
  int32_t lowestGoodsId = 0;
  std::array<USER_ITEM_GOODS, 10> userItemInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mailSeq, isInventory, minRateGoodsId, lowestGoodsId, userItemInfo);
  }
};

struct P_GC_RECEIVE_MAIL_TIMEBOX : PACKET_BASE {
  static constexpr int ID = 20235;
  int64_t mailSeq = 0;
  bool isInventory = false;
  int32_t createResult = 0;
  std::array<USER_ITEM_OTHER, 10> userItemInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mailSeq, isInventory, createResult, userItemInfo);
  }
};

struct P_GC_RECEIVE_MAIL_SKILLENCHANT_MATERIAL : PACKET_BASE {
  static constexpr int ID = 20236;
  int64_t mailSeq = 0;
  bool isInventory = false;
  int32_t createResult = 0;
  std::array<USER_ITEM_OTHER, 10> userItemInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mailSeq, isInventory, createResult, userItemInfo);
  }
};

// From this receipt to the end there is no isInventory. Code written for receipts in general can
// rely on mailSeq but not on that flag.
struct P_GC_RECEIVE_MAIL_USER_EXP : PACKET_BASE {
  static constexpr int ID = 20237;
  int64_t mailSeq = 0;
  USER_INFO userInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mailSeq, userInfo);
  }
};

struct P_GC_RECEIVE_MAIL_MATCHING_CARD_POINT : PACKET_BASE {
  static constexpr int ID = 20412;
  int64_t mailSeq = 0;
  USER_MATCHING_CARD_INFO matchingCardInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mailSeq, matchingCardInfo);
  }
};

struct P_GC_RECEIVE_MAIL_USER_GAMBLER_EXP : PACKET_BASE {
  static constexpr int ID = 20238;
  // The sequence number is all this receipt adds. Unlike the user experience receipt, which brings
  // a USER_INFO, it holds no record to store; P_GC_USER_GAMBLER_LEVEL_UP is the packet that
  // carries a USER_GAMBLER_INFO.
  int64_t mailSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mailSeq);
  }
};

struct P_GC_RECEIVE_MAIL_GACHA_TICKET : PACKET_BASE {
  static constexpr int ID = 20239;
  int64_t mailSeq = 0;
  USER_GACHA_TICKET_INFO gachaInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mailSeq, gachaInfo);
  }
};

struct P_GC_RECEIVE_MAIL_LANDMARK : PACKET_BASE {
  static constexpr int ID = 20240;
  int64_t mailSeq = 0;
  USER_ITEM_LANDMARK userItemInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mailSeq, userItemInfo);
  }
};
