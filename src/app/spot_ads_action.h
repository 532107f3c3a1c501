// What the player may have done often enough for a spot offer (commerce/adverts/spot_ads.h), by the server's
// numbers.
#pragma once

#include "core/named_constants.h"

struct SpotAdsAction {
  // clang-format off
  NAMED_CONSTANTS(
    CHAR_ENCHANT = 1, GOODS_ENCHANT, USE_CASH, USE_TOPAZ, PLAY_INGAME, OPEN_PLAYBOX, GOODS_TRSD, SKILLCARD_TRSD,
    GO_EXPEDITION, WIN_GRADE_GAME = 11, BUY_RECOMMEND, GACHA_SHOP, MY_CARD_PACK, SEND_GP, BUY_RIZODUV,
    USE_LUCKY_POINT = 18, GET_ATTEND_REWARD, GET_CONNECT_REWARD, COMPLETE, CONTINUE_COMPLETE, GET_DUELIST_PASS,
    PLAY_TAPTAP, PENALTY, USE_GOLD, GET_GP, CHAR_TRSD, SKILL_ENCHANT, SKILL_MIX)
  // clang-format on
};
