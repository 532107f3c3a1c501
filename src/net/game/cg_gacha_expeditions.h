// Requests: story mode, popup stores, transcendence, select gacha, stamps, dice holes, tournament betting,
// play boxes, expeditions and capsules.
#pragma once

#include "data/records/expedition_records.h"
#include "data/records/user_account.h"
#include "net/game/packet_base.h"

// Guild missions, story mode, popup stores and titles

struct P_CG_USER_GUILD_MISSION_LIST : PACKET_BASE {
  static constexpr int ID = 10062;
  P_CG_USER_GUILD_MISSION_LIST() { type = ID; }
  int64_t lastMissionSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(lastMissionSeq);
  }
};

struct P_CG_STORYMODE_MATCH : PACKET_BASE {
  static constexpr int ID = 10063;
  P_CG_STORYMODE_MATCH() { type = ID; }
  int32_t storyID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(storyID);
  }
};

struct P_CG_STORYMODE_LIST : PACKET_BASE {
  static constexpr int ID = 10064;
  P_CG_STORYMODE_LIST() { type = ID; }
  int64_t lastSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(lastSeq);
  }
};

struct P_CG_USER_POPUPSTORE_LIST : PACKET_BASE {
  static constexpr int ID = 10065;
  P_CG_USER_POPUPSTORE_LIST() { type = ID; }
  int32_t lastID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(lastID);
  }
};

struct P_CG_USER_ENABLE_POPUPSTORE : PACKET_BASE {
  static constexpr int ID = 10066;
  P_CG_USER_ENABLE_POPUPSTORE() { type = ID; }
  int32_t popupstoreID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(popupstoreID);
  }
};

struct P_CG_USER_DISABLE_POPUPSTORE : PACKET_BASE {
  static constexpr int ID = 10067;
  P_CG_USER_DISABLE_POPUPSTORE() { type = ID; }
  int32_t popupstoreID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(popupstoreID);
  }
};

struct P_CG_USER_DISABLE_SMART_POPUPSTORE : PACKET_BASE {
  static constexpr int ID = 10068;
  P_CG_USER_DISABLE_SMART_POPUPSTORE() { type = ID; }
  int32_t popupstoreID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(popupstoreID);
  }
};

struct P_CG_UPDATE_TITLE_INFO : PACKET_BASE {
  static constexpr int ID = 10069;
  P_CG_UPDATE_TITLE_INFO() { type = ID; }
  int64_t accountSeq = 0;
  std::vector<int32_t> titleIDList;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(accountSeq);
    f.list(titleIDList);
  }
};

// Account log and nation

struct P_CG_LOG_OTHER_LOGIN : PACKET_BASE {
  static constexpr int ID = 10499;
  P_CG_LOG_OTHER_LOGIN() { type = ID; }
  int64_t accountSeq = 0;
  DEVICE_ENVIRONMENT env;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(accountSeq, env);
  }
};

struct P_CG_USER_NATION_CHANGE : PACKET_BASE {
  static constexpr int ID = 10306;
  P_CG_USER_NATION_CHANGE() { type = ID; }
  int32_t mcc = -1;
  int64_t accountSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mcc, accountSeq);
  }
};

// Goods transcendence, guild skin, wallet and guide missions

struct P_CG_TRANSCEND_GOODS : PACKET_BASE {
  static constexpr int ID = 10270;
  P_CG_TRANSCEND_GOODS() { type = ID; }
  int64_t userItemSeq = 0;
  bool advanceEnchant = false;
  std::array<int64_t, 20> seq_list{};
  bool useMembership = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeq, advanceEnchant, seq_list, useMembership);
  }
};

struct P_CG_TRANSCEND_ABILITY_CHANGE_GOODS : PACKET_BASE {
  static constexpr int ID = 10271;
  P_CG_TRANSCEND_ABILITY_CHANGE_GOODS() { type = ID; }
  int64_t userItemSeq = 0;
  int32_t itemType = 0;
  int32_t itemInfoID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeq, itemType, itemInfoID);
  }
};

struct P_CG_LIBERATION_GUILD_SKIN : PACKET_BASE {
  static constexpr int ID = 10272;
  P_CG_LIBERATION_GUILD_SKIN() { type = ID; }
  int64_t missionSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(missionSeq);
  }
};

struct P_CG_UPDATE_WALLET_INFO : PACKET_BASE {
  static constexpr int ID = 10091;
  P_CG_UPDATE_WALLET_INFO() { type = ID; }
};

struct P_CG_CLEAR_USER_GUIDE_MISSION : PACKET_BASE {
  static constexpr int ID = 10079;
  P_CG_CLEAR_USER_GUIDE_MISSION() { type = ID; }
  int64_t mlSeq = -1;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mlSeq);
  }
};

// Select gacha, Vey recovery, card selling and store subscription

struct P_CG_UPDATE_SELECT_GACHA_INFO : PACKET_BASE {
  static constexpr int ID = 10273;
  P_CG_UPDATE_SELECT_GACHA_INFO() { type = ID; }
};

struct P_CG_RUN_SELECT_GACHA : PACKET_BASE {
  static constexpr int ID = 10274;
  P_CG_RUN_SELECT_GACHA() { type = ID; }
};

struct P_CG_REFRESH_SELECT_GACHA : PACKET_BASE {
  static constexpr int ID = 10278;
  P_CG_REFRESH_SELECT_GACHA() { type = ID; }
};

struct P_CG_RECEIVE_FREE_SELECT_GACHA : PACKET_BASE {
  static constexpr int ID = 10275;
  P_CG_RECEIVE_FREE_SELECT_GACHA() { type = ID; }
};

struct P_CG_VEY_RECOVERY_BY_CASH : PACKET_BASE {
  static constexpr int ID = 10276;
  P_CG_VEY_RECOVERY_BY_CASH() { type = ID; }
};

struct P_CG_VEY_RECOVERY_BY_CASH_CANCEL : PACKET_BASE {
  static constexpr int ID = 10277;
  P_CG_VEY_RECOVERY_BY_CASH_CANCEL() { type = ID; }
};

struct P_CG_SKILLCARD_SELL : PACKET_BASE {
  static constexpr int ID = 10279;
  P_CG_SKILLCARD_SELL() { type = ID; }
  std::array<int64_t, 10> userItemSeq{};
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeq);
  }
};

struct P_CG_REFRESH_STORE_SUBSCRIPTION : PACKET_BASE {
  static constexpr int ID = 10280;
  P_CG_REFRESH_STORE_SUBSCRIPTION() { type = ID; }
};

// Dice reward level, smart popup store, connection-keeping rewards and stamps

struct P_CG_DICE_REWARD_LEVEL : PACKET_BASE {
  static constexpr int ID = 10281;
  P_CG_DICE_REWARD_LEVEL() { type = ID; }
};

struct P_CG_REFRESH_DICE_REWARD_LEVEL : PACKET_BASE {
  static constexpr int ID = 10092;
  P_CG_REFRESH_DICE_REWARD_LEVEL() { type = ID; }
};

struct P_CG_USER_SMART_POPUPSTORE_INFO : PACKET_BASE {
  static constexpr int ID = 10080;
  P_CG_USER_SMART_POPUPSTORE_INFO() { type = ID; }
};

struct P_CG_USER_CONNECT_KEEP_REWARD : PACKET_BASE {
  static constexpr int ID = 10081;
  P_CG_USER_CONNECT_KEEP_REWARD() { type = ID; }
};

struct P_CG_USER_CONNECT_KEEP_REWARD_INFO : PACKET_BASE {
  static constexpr int ID = 10082;
  P_CG_USER_CONNECT_KEEP_REWARD_INFO() { type = ID; }
};

struct P_CG_USE_WEEK_STAMP : PACKET_BASE {
  static constexpr int ID = 10083;
  P_CG_USE_WEEK_STAMP() { type = ID; }
};

struct P_CG_USE_MONTH_STAMP_ATTEND_BONUS : PACKET_BASE {
  static constexpr int ID = 10084;
  P_CG_USE_MONTH_STAMP_ATTEND_BONUS() { type = ID; }
};

struct P_CG_MONTH_STAMP_ATTEND_BONUS_INFO : PACKET_BASE {
  static constexpr int ID = 10085;
  P_CG_MONTH_STAMP_ATTEND_BONUS_INFO() { type = ID; }
};

// Dice holes

struct P_CG_DICE_HOLE_PUNCHING : PACKET_BASE {
  static constexpr int ID = 10284;
  P_CG_DICE_HOLE_PUNCHING() { type = ID; }
  int64_t target_dice_seq = 0;
  int32_t target_hole_idx = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(target_dice_seq, target_hole_idx);
  }
};

struct P_CG_DICE_HOLE_UPDATE : PACKET_BASE {
  static constexpr int ID = 10285;
  P_CG_DICE_HOLE_UPDATE() { type = ID; }
  int64_t target_dice_seq = 0;
  int32_t target_hole_idx = 0;
  int64_t source_dice_seq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(target_dice_seq, target_hole_idx, source_dice_seq);
  }
};

// Skill-card transcendence and stamp refresh

struct P_CG_TRANSCEND_SKILLCARD : PACKET_BASE {
  static constexpr int ID = 10086;
  P_CG_TRANSCEND_SKILLCARD() { type = ID; }
  int64_t userItemSeq = 0;
  std::array<int64_t, 10> seq_list{};
  bool useMembership = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeq, seq_list, useMembership);
  }
};

struct P_CG_TRANSCEND_SKILLCARD_ABILITY_SELECT : PACKET_BASE {
  static constexpr int ID = 10143;
  P_CG_TRANSCEND_SKILLCARD_ABILITY_SELECT() { type = ID; }
  int64_t userItemSeq = 0;
  int32_t slotType = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeq, slotType);
  }
};

struct P_CG_TRANSCEND_SKILLCARD_ABILITY_CHANGE : PACKET_BASE {
  static constexpr int ID = 10087;
  P_CG_TRANSCEND_SKILLCARD_ABILITY_CHANGE() { type = ID; }
  int64_t userItemSeq = 0;
  int64_t userOtherItemSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeq, userOtherItemSeq);
  }
};

struct P_CG_TRANSCEND_SKILLCARD_BUY_ITEM_OTHER : PACKET_BASE {
  static constexpr int ID = 10088;
  P_CG_TRANSCEND_SKILLCARD_BUY_ITEM_OTHER() { type = ID; }
};

struct P_CG_REFRESH_STAMP_INFO : PACKET_BASE {
  static constexpr int ID = 10089;
  P_CG_REFRESH_STAMP_INFO() { type = ID; }
};

// Tournament betting

struct P_CG_TOURNAMENT_ROUND_BETTING_INFO : PACKET_BASE {
  static constexpr int ID = 10144;
  P_CG_TOURNAMENT_ROUND_BETTING_INFO() { type = ID; }
};

struct P_CG_TOURNAMENT_WINNER_BETTING_INFO : PACKET_BASE {
  static constexpr int ID = 10145;
  P_CG_TOURNAMENT_WINNER_BETTING_INFO() { type = ID; }
};

struct P_CG_TOURNAMENT_WINLOSE_BETTING_INFO : PACKET_BASE {
  static constexpr int ID = 10146;
  P_CG_TOURNAMENT_WINLOSE_BETTING_INFO() { type = ID; }
};

struct P_CG_TOURNAMENT_ROUND_BETTING_CHARGE : PACKET_BASE {
  static constexpr int ID = 10371;
  P_CG_TOURNAMENT_ROUND_BETTING_CHARGE() { type = ID; }
  int64_t value = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(value);
  }
};

struct P_CG_TOURNAMENT_WINNER_BETTING_CHARGE : PACKET_BASE {
  static constexpr int ID = 10372;
  P_CG_TOURNAMENT_WINNER_BETTING_CHARGE() { type = ID; }
  int64_t value = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(value);
  }
};

struct P_CG_TOURNAMENT_WINLOSE_BETTING_CHARGE : PACKET_BASE {
  static constexpr int ID = 10373;
  P_CG_TOURNAMENT_WINLOSE_BETTING_CHARGE() { type = ID; }
  int64_t value = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(value);
  }
};

struct P_CG_TOURNAMENT_WINNER_BET : PACKET_BASE {
  static constexpr int ID = 10375;
  P_CG_TOURNAMENT_WINNER_BET() { type = ID; }
  int32_t slot = 0;
  int64_t value = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(slot, value);
  }
};

struct P_CG_TOURNAMENT_WINLOSE_BET : PACKET_BASE {
  static constexpr int ID = 10376;
  P_CG_TOURNAMENT_WINLOSE_BET() { type = ID; }
  int32_t slot = 0;
  int64_t value = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(slot, value);
  }
};

struct P_CG_TOURNAMENT_ROUND_BET : PACKET_BASE {
  static constexpr int ID = 10374;
  P_CG_TOURNAMENT_ROUND_BET() { type = ID; }
  int32_t slot = 0;
  int64_t value = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(slot, value);
  }
};

struct P_CG_TOURNAMENT_WINNER_REWARD : PACKET_BASE {
  static constexpr int ID = 10378;
  P_CG_TOURNAMENT_WINNER_REWARD() { type = ID; }
};

struct P_CG_TOURNAMENT_ROUND_REWARD : PACKET_BASE {
  static constexpr int ID = 10377;
  P_CG_TOURNAMENT_ROUND_REWARD() { type = ID; }
};

// Play boxes

struct P_CG_PLAYBOX_KEY_REFRESH : PACKET_BASE {
  static constexpr int ID = 10090;
  P_CG_PLAYBOX_KEY_REFRESH() { type = ID; }
};

struct P_CG_PLAYBOX_CHARGE_GAUGE : PACKET_BASE {
  static constexpr int ID = 10282;
  P_CG_PLAYBOX_CHARGE_GAUGE() { type = ID; }
  int64_t box_seq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(box_seq);
  }
};

struct P_CG_PLAYBOX_OPEN : PACKET_BASE {
  static constexpr int ID = 10283;
  P_CG_PLAYBOX_OPEN() { type = ID; }
  int64_t box_seq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(box_seq);
  }
};

// Expeditions

struct P_CG_EXPEDITION_INFO : PACKET_BASE {
  static constexpr int ID = 10093;
  P_CG_EXPEDITION_INFO() { type = ID; }
};

struct P_CG_EXPEDITION_DISPATCH : PACKET_BASE {
  static constexpr int ID = 10289;
  P_CG_EXPEDITION_DISPATCH() { type = ID; }
};

struct P_CG_EXPEDITION_VS_INFO : PACKET_BASE {
  static constexpr int ID = 10094;
  P_CG_EXPEDITION_VS_INFO() { type = ID; }
};

struct P_CG_EXPEDITION_COMPLETE : PACKET_BASE {
  static constexpr int ID = 10287;
  P_CG_EXPEDITION_COMPLETE() { type = ID; }
};

struct P_CG_EXPEDITION_REWARD : PACKET_BASE {
  static constexpr int ID = 10288;
  P_CG_EXPEDITION_REWARD() { type = ID; }
};

struct P_CG_EXPEDITION_EQUIP : PACKET_BASE {
  static constexpr int ID = 10286;
  P_CG_EXPEDITION_EQUIP() { type = ID; }
  USER_EXPEDITION_EQUIP_INFO info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info);
  }
};

struct P_CG_REFRESH_EXPEDITION_SHOP_BUY_LIST : PACKET_BASE {
  static constexpr int ID = 10095;
  P_CG_REFRESH_EXPEDITION_SHOP_BUY_LIST() { type = ID; }
  int32_t reqPageNum = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(reqPageNum);
  }
};

struct P_CG_BUY_EXPEDITION_SHOP : PACKET_BASE {
  static constexpr int ID = 10290;
  P_CG_BUY_EXPEDITION_SHOP() { type = ID; }
  int32_t productID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(productID);
  }
};

struct P_CG_EXPEDITION_REDUCE : PACKET_BASE {
  static constexpr int ID = 10296;
  P_CG_EXPEDITION_REDUCE() { type = ID; }
};

// Mini-game ranking

struct P_CG_MINIGAME_RANKING_EXISTS_REWARD : PACKET_BASE {
  static constexpr int ID = 10096;
  P_CG_MINIGAME_RANKING_EXISTS_REWARD() { type = ID; }
};

struct P_CG_MINIGAME_RANKING : PACKET_BASE {
  static constexpr int ID = 10097;
  P_CG_MINIGAME_RANKING() { type = ID; }
};

struct P_CG_MINIGAME_RANKING_GET_REWARD : PACKET_BASE {
  static constexpr int ID = 10098;
  P_CG_MINIGAME_RANKING_GET_REWARD() { type = ID; }
};

// Gacha tickets and mileage, capsules, research and material selling

struct P_CG_REFRESH_GACHA_TICKET_INFO_LIST : PACKET_BASE {
  static constexpr int ID = 10099;
  P_CG_REFRESH_GACHA_TICKET_INFO_LIST() { type = ID; }
  int32_t reqPageNum = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(reqPageNum);
  }
};

struct P_CG_REFRESH_GACHA_MILEAGE_INFO_LIST : PACKET_BASE {
  static constexpr int ID = 10100;
  P_CG_REFRESH_GACHA_MILEAGE_INFO_LIST() { type = ID; }
  int32_t reqPageNum = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(reqPageNum);
  }
};

struct P_CG_REWARD_GACHA_MILEAGE : PACKET_BASE {
  static constexpr int ID = 10291;
  P_CG_REWARD_GACHA_MILEAGE() { type = ID; }
  int32_t gachaType = 0;
  int32_t gachaGroup = 0;
  int32_t selectPoint = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(gachaType, gachaGroup, selectPoint);
  }
};

struct P_CG_USE_CAPSULE : PACKET_BASE {
  static constexpr int ID = 10292;
  P_CG_USE_CAPSULE() { type = ID; }
  int32_t chapter_id = 0;
  int32_t use_currency_type = 0;
  int32_t capsule_id = 0;
  int32_t use_quantity = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(chapter_id, use_currency_type, capsule_id, use_quantity);
  }
};

struct P_CG_GET_REWARD_RESEARCH : PACKET_BASE {
  static constexpr int ID = 10293;
  P_CG_GET_REWARD_RESEARCH() { type = ID; }
  int32_t chapter_id = 0;
  int32_t idx = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(chapter_id, idx);
  }
};

struct P_CG_SELL_CAPSULE : PACKET_BASE {
  static constexpr int ID = 10294;
  P_CG_SELL_CAPSULE() { type = ID; }
  int32_t chapter_id = 0;
  int32_t quantity = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(chapter_id, quantity);
  }
};

struct P_CG_SELL_SKILL_ENCHANT_MATERIAL : PACKET_BASE {
  static constexpr int ID = 10295;
  P_CG_SELL_SKILL_ENCHANT_MATERIAL() { type = ID; }
  std::array<int64_t, 10> userItemSeqs{};
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeqs);
  }
};
