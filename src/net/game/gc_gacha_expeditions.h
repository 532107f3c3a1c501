// What the game server says: transcendence, select gacha, stamps, play boxes, expeditions and mini-game
// rankings.
#pragma once

#include "data/records/account_progress.h"
#include "data/records/expedition_records.h"
#include "data/records/item_base.h"
#include "data/records/mail_records.h"
#include "data/records/match_history.h"
#include "data/records/playbox_records.h"
#include "data/records/user_account.h"
#include "data/records/user_items.h"
#include "net/game/packet_base.h"

// Lobby replies and notices

struct P_GC_TRANSCEND_GOODS : PACKET_BASE {
  static constexpr int ID = 20344;
  USER_ITEM_GOODS userItemInfo;
  std::array<int64_t, 20> seq_list{};
  WALLET_INFO walletInfo;
  bool success = false;
  bool advanceEnchant = false;
  int32_t beforeGrade = 0;
  USER_ITEM_OTHER userItemMasteryInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemInfo, seq_list, walletInfo, success, advanceEnchant, beforeGrade, userItemMasteryInfo);
  }
};

struct P_GC_TRANSCEND_ABILITY_CHANGE_GOODS : PACKET_BASE {
  static constexpr int ID = 20345;
  USER_ITEM_GOODS userItemInfo;
  WALLET_INFO walletInfo;
  USER_ITEM_OTHER userItemOther;
  USER_ITEM_OTHER userItemMasteryInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemInfo, walletInfo, userItemOther, userItemMasteryInfo);
  }
};

struct P_GC_LIBERATION_GUILD_SKIN : PACKET_BASE {
  static constexpr int ID = 20346;
  int64_t missionSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(missionSeq);
  }
};

struct P_GC_NTF_RIZODUV_AUCTION_STATE : PACKET_BASE {
  static constexpr int ID = 20095;
  int32_t auction_id = 0;
  int32_t auction_state = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(auction_id, auction_state);
  }
};

struct P_GC_NTF_WAR_STATE : PACKET_BASE {
  static constexpr int ID = 20096;
  int32_t season_id = 0;
  int32_t state = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(season_id, state);
  }
};

struct P_GC_UPDATE_SELECT_GACHA_INFO : PACKET_BASE {
  static constexpr int ID = 20347;
  int32_t _result = 0;
  USER_SELECT_GACHA_INFO _gachaInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_result, _gachaInfo);
  }
};

struct P_GC_RUN_SELECT_GACHA : PACKET_BASE {
  static constexpr int ID = 20348;
  int32_t _result = 0;
  USER_SELECT_GACHA_INFO _gachaInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_result, _gachaInfo);
  }
};

struct P_GC_REFRESH_SELECT_GACHA : PACKET_BASE {
  static constexpr int ID = 20352;
  int32_t _result = 0;
  USER_SELECT_GACHA_INFO _gachaInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_result, _gachaInfo);
  }
};

struct P_GC_RECIEVE_FREE_SELECT_GACHA : PACKET_BASE {
  static constexpr int ID = 20349;
  int32_t _result = 0;
  USER_SELECT_GACHA_INFO _gachaInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_result, _gachaInfo);
  }
};

struct P_GC_USER_GAMBLER_INFO : PACKET_BASE {
  static constexpr int ID = 20098;
  int64_t accountSeq = 0;
  USER_GAMBLER_INFO userGamblerInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(accountSeq, userGamblerInfo);
  }
};

struct P_GC_VEY_RECOVERY_BY_CASH : PACKET_BASE {
  static constexpr int ID = 20350;
  WALLET_INFO walletInfo;
  USER_GAME_RECORD gameRecordInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(walletInfo, gameRecordInfo);
  }
};

struct P_GC_VEY_RECOVERY_BY_CASH_CANCEL : PACKET_BASE {
  static constexpr int ID = 20351;
  USER_GAME_RECORD gameRecordInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(gameRecordInfo);
  }
};

struct P_GC_SKILLCARD_SELL : PACKET_BASE {
  static constexpr int ID = 20353;
  std::array<int64_t, 10> userItemSeq{};
  WALLET_INFO walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeq, walletInfo);
  }
};

struct P_GC_REFRESH_STORE_SUBSCRIPTION : PACKET_BASE {
  static constexpr int ID = 20354;
  std::array<USER_STORE_SUBSCRIPTION_INFO, 10> userStoreSubscription;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userStoreSubscription);
  }
};

struct P_GC_DICE_REWARD_LEVEL : PACKET_BASE {
  static constexpr int ID = 20355;
  int64_t nextDiceRewardLevelReceiveTime = 0;
  REWARD_ITEM_INFO rewardItem;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(nextDiceRewardLevelReceiveTime, rewardItem);
  }
};

struct P_GC_REFRESH_DICE_REWARD_LEVEL : PACKET_BASE {
  static constexpr int ID = 20115;
  int32_t userDiceRewardLevel = 0;
  int64_t userDiceRewardLevelReceiveTime = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userDiceRewardLevel, userDiceRewardLevelReceiveTime);
  }
};

struct P_GC_USER_SMART_POPUPSTORE_INFO : PACKET_BASE {
  static constexpr int ID = 20099;
  USER_SMART_POPUPSTORE_INFO popupstoreInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(popupstoreInfo);
  }
};

struct P_GC_UPDATE_USER_SMART_POPUPSTORE_INFO : PACKET_BASE {
  static constexpr int ID = 20100;
  USER_SMART_POPUPSTORE_INFO popupstoreInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(popupstoreInfo);
  }
};

struct P_GC_USER_CONNECT_KEEP_REWARD_INFO : PACKET_BASE {
  static constexpr int ID = 20102;
  USER_CONNECT_KEEP_REWARD info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info);
  }
};

struct P_GC_USER_CONNECT_KEEP_REWARD : PACKET_BASE {
  static constexpr int ID = 20101;
  USER_CONNECT_KEEP_REWARD info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info);
  }
};

struct P_GC_USE_WEEK_STAMP : PACKET_BASE {
  static constexpr int ID = 20103;
  USER_WEEK_STAMP_INFO info;
  USER_MONTH_STAMP_ATTEND_BONUS monthAttendBonusInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info, monthAttendBonusInfo);
  }
};

struct P_GC_USE_MONTH_STAMP_ATTEND_BONUS : PACKET_BASE {
  static constexpr int ID = 20104;
  USER_MONTH_STAMP_ATTEND_BONUS info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info);
  }
};

struct P_GC_MONTH_STAMP_ATTEND_BONUS_INFO : PACKET_BASE {
  static constexpr int ID = 20105;
  USER_MONTH_STAMP_ATTEND_BONUS info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info);
  }
};

struct P_GC_TRANSCEND_SKILLCARD : PACKET_BASE {
  static constexpr int ID = 20106;
  USER_ITEM_SKILL userItemInfo;
  std::array<int64_t, 10> seq_list{};
  WALLET_INFO walletInfo;
  bool isNewAbility = false;
  USER_ITEM_OTHER userItemMasteryInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemInfo, seq_list, walletInfo, isNewAbility, userItemMasteryInfo);
  }
};

struct P_GC_TRANSCEND_SKILL_ABILITY_CHANGE : PACKET_BASE {
  static constexpr int ID = 20107;
  USER_ITEM_SKILL userItemInfo;
  USER_ITEM_OTHER userItemOther;
  USER_ITEM_OTHER userItemMasteryInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemInfo, userItemOther, userItemMasteryInfo);
  }
};

struct P_GC_TRANSCEND_SKILL_ABILITY_SELECT : PACKET_BASE {
  static constexpr int ID = 20108;
  USER_ITEM_SKILL userItemInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemInfo);
  }
};

struct P_GC_TRANSCEND_SKILL_BUY_TICKET : PACKET_BASE {
  static constexpr int ID = 20109;
  USER_ITEM_OTHER userItemInfo;
  WALLET_INFO walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemInfo, walletInfo);
  }
};

struct P_GC_REFRESH_STAMP_INFO : PACKET_BASE {
  static constexpr int ID = 20110;
  USER_STAMP_INFO userStampInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userStampInfo);
  }
};

struct P_GC_DICE_HOLE_PUNCHING : PACKET_BASE {
  static constexpr int ID = 20358;
  USER_ITEM_DICE dice;
  USER_ITEM_OTHER dice_dust;
  USER_ITEM_OTHER userItemMasteryInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(dice, dice_dust, userItemMasteryInfo);
  }
};

struct P_GC_DICE_HOLE_UPDATE : PACKET_BASE {
  static constexpr int ID = 20359;
  USER_ITEM_DICE dice;
  WALLET_INFO wallet;
  int64_t second_dice_seq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(dice, wallet, second_dice_seq);
  }
};

// The play boxes that there are, and what their keys cost.
struct P_GC_PLAYBOX_DATA : PACKET_BASE {
  static constexpr int ID = 20111;
  std::array<int64_t, 4> configDic{};  // by PLAYBOX_CONFIG_KEY
  std::array<ITEM_PLAYBOX_KEY_PRICE_INFO, 10> itemPlayBoxKeyPriceInfoArray;
  std::vector<ITEM_PLAYBOX_INFO> itemPlayBoxInfoArray;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    ConfigTexts config = f.reading ? ConfigTexts() : configTexts();
    int32_t boxCount = std::ssize(itemPlayBoxInfoArray);
    FIELDS(config);
    if (f.reading) readConfig(config, f.at() - sizeof config);
    FIELDS(itemPlayBoxKeyPriceInfoArray, boxCount);
    f.sized(itemPlayBoxInfoArray, boxCount);
  }

 private:
  using ConfigTexts = std::array<data::Text<32>, 4>;  // the values travel as decimal text
  ConfigTexts configTexts() const;
  void readConfig(const ConfigTexts& texts, size_t at);
};

struct P_GC_PLAYBOX_USER_DATA : PACKET_BASE {
  static constexpr int ID = 20112;
  std::array<USER_ITEM_PLAYBOX, 4> userItemPlayBoxArray;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemPlayBoxArray);
  }
};

struct P_GC_PLAYBOX_KEY_USER_DATA : PACKET_BASE {
  static constexpr int ID = 20113;
  std::array<USER_ITEM_PLAYBOX_KEY, 2> userItemPlayBoxKeyArray;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemPlayBoxKeyArray);
  }
};

struct P_GC_PLAYBOX_CHARGE_GAUGE : PACKET_BASE {
  static constexpr int ID = 20356;
  WALLET_INFO walletInfo;
  USER_ITEM_PLAYBOX userItemPlayBox;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(walletInfo, userItemPlayBox);
  }
};

struct P_GC_PLAYBOX_OPEN : PACKET_BASE {
  static constexpr int ID = 20357;
  std::array<USER_MAIL_INFO, 5> rewardMailInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(rewardMailInfo);
  }
};

struct P_GC_PLAYBOX_KEY_REFRESH : PACKET_BASE {
  static constexpr int ID = 20114;
};

struct P_GC_RECEIVE_MAIL_PLAYBOX_KEY : PACKET_BASE {
  static constexpr int ID = 20231;
  int64_t mailSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mailSeq);
  }
};

struct P_GC_EXPEDITION_INFO : PACKET_BASE {
  static constexpr int ID = 20116;
  USER_EXPEDITION_INFO info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info);
  }
};

struct P_GC_EXPEDITION_DISPATCH : PACKET_BASE {
  static constexpr int ID = 20363;
  USER_EXPEDITION_INFO info;
  std::array<USER_EXPEDITION_VS_INFO, 5> vsInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info, vsInfo);
  }
};

struct P_GC_EXPEDITION_REWARD : PACKET_BASE {
  static constexpr int ID = 20362;
  USER_EXPEDITION_INFO info;
  std::array<USER_EXPEDITION_VS_INFO, 5> vsInfo;
  REWARD_ITEM_INFO rewardItem;
  int32_t rewardRound = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info, vsInfo, rewardItem, rewardRound);
  }
};

struct P_GC_EXPEDITION_COMPLETE : PACKET_BASE {
  static constexpr int ID = 20361;
  USER_EXPEDITION_INFO info;
  std::array<USER_EXPEDITION_VS_INFO, 5> vsInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info, vsInfo);
  }
};

struct P_GC_EXPEDITION_VS_INFO : PACKET_BASE {
  static constexpr int ID = 20117;
  std::array<USER_EXPEDITION_VS_INFO, 5> vsInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(vsInfo);
  }
};

struct P_GC_EXPEDITION_EQUIP : PACKET_BASE {
  static constexpr int ID = 20360;
  USER_EXPEDITION_EQUIP_INFO info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info);
  }
};

struct P_GC_REFRESH_EXPEDITION_SHOP_BUY_LIST : PACKET_BASE {
  static constexpr int ID = 20118;
  int32_t reqPageNum = 0;
  int32_t maxPageNum = 0;
  std::array<USER_EXPEDITION_SHOP_INFO, 16> productList;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(reqPageNum, maxPageNum, productList);
  }
};

struct P_GC_BUY_EXPEDITION_SHOP : PACKET_BASE {
  static constexpr int ID = 20364;
  USER_EXPEDITION_SHOP_INFO info;
  USER_ITEM_OTHER other;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info, other);
  }
};

struct P_GC_MINIGAME_RANKING_EXISTS_REWARD : PACKET_BASE {
  static constexpr int ID = 20119;
  int64_t rank = 0;
  int64_t score = 0;
  bool reward_received = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(rank, score, reward_received);
  }
};

struct P_GC_MINIGAME_RANKING : PACKET_BASE {
  static constexpr int ID = 20120;
  int64_t my_rank = 0;
  std::array<int64_t, 3> rankers_account_seq{};
  std::array<int64_t, 3> rankers_account_score{};
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(my_rank, rankers_account_seq, rankers_account_score);
  }
};

struct P_GC_MINIGAME_RANKING_GET_REWARD : PACKET_BASE {
  static constexpr int ID = 20121;
  int64_t my_rank = 0;
  std::array<USER_MAIL_INFO, 3> mail;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(my_rank, mail);
  }
};

// In-match messages
