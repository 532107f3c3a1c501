#include "net/game/gc_gacha_expeditions.h"

#include "data/records/converted.h"
#include "net/game/message_registry.h"

namespace {
REGISTER_MESSAGES(P_GC_TRANSCEND_GOODS, P_GC_TRANSCEND_ABILITY_CHANGE_GOODS, P_GC_LIBERATION_GUILD_SKIN,
                  P_GC_NTF_RIZODUV_AUCTION_STATE, P_GC_NTF_WAR_STATE, P_GC_UPDATE_SELECT_GACHA_INFO,
                  P_GC_RUN_SELECT_GACHA, P_GC_REFRESH_SELECT_GACHA, P_GC_RECIEVE_FREE_SELECT_GACHA,
                  P_GC_USER_GAMBLER_INFO, P_GC_VEY_RECOVERY_BY_CASH, P_GC_VEY_RECOVERY_BY_CASH_CANCEL,
                  P_GC_SKILLCARD_SELL, P_GC_REFRESH_STORE_SUBSCRIPTION, P_GC_DICE_REWARD_LEVEL,
                  P_GC_REFRESH_DICE_REWARD_LEVEL, P_GC_USER_SMART_POPUPSTORE_INFO,
                  P_GC_UPDATE_USER_SMART_POPUPSTORE_INFO, P_GC_USER_CONNECT_KEEP_REWARD_INFO,
                  P_GC_USER_CONNECT_KEEP_REWARD, P_GC_USE_WEEK_STAMP, P_GC_USE_MONTH_STAMP_ATTEND_BONUS,
                  P_GC_MONTH_STAMP_ATTEND_BONUS_INFO, P_GC_TRANSCEND_SKILLCARD,
                  P_GC_TRANSCEND_SKILL_ABILITY_CHANGE, P_GC_TRANSCEND_SKILL_ABILITY_SELECT,
                  P_GC_TRANSCEND_SKILL_BUY_TICKET, P_GC_REFRESH_STAMP_INFO, P_GC_DICE_HOLE_PUNCHING,
                  P_GC_DICE_HOLE_UPDATE, P_GC_PLAYBOX_DATA, P_GC_PLAYBOX_USER_DATA,
                  P_GC_PLAYBOX_KEY_USER_DATA, P_GC_PLAYBOX_CHARGE_GAUGE, P_GC_PLAYBOX_OPEN,
                  P_GC_PLAYBOX_KEY_REFRESH, P_GC_RECEIVE_MAIL_PLAYBOX_KEY, P_GC_EXPEDITION_INFO,
                  P_GC_EXPEDITION_DISPATCH, P_GC_EXPEDITION_REWARD, P_GC_EXPEDITION_COMPLETE,
                  P_GC_EXPEDITION_VS_INFO, P_GC_EXPEDITION_EQUIP, P_GC_REFRESH_EXPEDITION_SHOP_BUY_LIST,
                  P_GC_BUY_EXPEDITION_SHOP, P_GC_MINIGAME_RANKING_EXISTS_REWARD, P_GC_MINIGAME_RANKING,
                  P_GC_MINIGAME_RANKING_GET_REWARD)
}

P_GC_PLAYBOX_DATA::ConfigTexts P_GC_PLAYBOX_DATA::configTexts() const {
  ConfigTexts texts;
  for (size_t key = 0; key < texts.size(); ++key) texts[key] = std::to_string(configDic[key]);
  return texts;
}

void P_GC_PLAYBOX_DATA::readConfig(const ConfigTexts& texts, size_t at) {
  for (size_t key = 0; key < texts.size(); ++key, at += sizeof texts[key]) {
    const auto value = data::integer(texts[key].view());
    if (!value) throw data::CodecError("has a setting that is no number at offset " + std::to_string(at), at);
    configDic[key] = *value;
  }
}
