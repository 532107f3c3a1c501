// Expeditions: the run, its loadout, its opponent, its shop.
#pragma once

#include "data/records/codec.h"

struct USER_EXPEDITION_EQUIP_INFO {
  std::array<int64_t, 9> skillcardSeq{};
  std::array<int64_t, 8> goodsSeq{};
  int64_t diceSeq = 0;
  int64_t characterSeq = 0;
  void fields(auto&& f) { FIELDS(skillcardSeq, goodsSeq, diceSeq, characterSeq); }
};

// The current opponent.
struct USER_EXPEDITION_VS_INFO {
  int64_t accountSeq = 0;
  data::Name nickName;
  int32_t iteminfo_char_ID = 0;
  int32_t grade = 0;
  int64_t exp = 0;
  int32_t score = 0;
  int32_t winState = 0;
  void fields(auto&& f) { FIELDS(accountSeq, nickName, iteminfo_char_ID, grade, exp, score, winState); }
};

// A run through rounds against opponents that the server picks.
struct USER_EXPEDITION_INFO {
  int32_t score = 0;
  int32_t currentRound = 0;
  int32_t continousWincount = 0;
  int64_t endTime = 0;
  int32_t currentShopID = 0;
  int32_t currentState = 0;
  USER_EXPEDITION_EQUIP_INFO equipInfo;
  USER_EXPEDITION_VS_INFO vsInfo;
  void fields(auto&& f) {
    FIELDS(score, currentRound, continousWincount, endTime, currentShopID, currentState, equipInfo, vsInfo);
  }
};

// How often a product was bought in this run.
struct USER_EXPEDITION_SHOP_INFO {
  int32_t productID = 0;
  int32_t buyCount = 0;
  void fields(auto&& f) { FIELDS(productID, buyCount); }
};
