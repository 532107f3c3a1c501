#include "net/messages/play_boxes.h"

#include "data/records/converted.h"
#include "net/messages/message_registry.h"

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

namespace {
REGISTER_MESSAGES(P_CG_PLAYBOX_KEY_REFRESH, P_CG_PLAYBOX_CHARGE_GAUGE, P_CG_PLAYBOX_OPEN, P_CG_USE_TIMEBOX,
                  P_CG_REWARD_TIMEBOX, P_CG_USE_GIFTPOINT_TIMEBOX, P_GC_PLAYBOX_DATA, P_GC_PLAYBOX_USER_DATA,
                  P_GC_PLAYBOX_KEY_USER_DATA, P_GC_PLAYBOX_CHARGE_GAUGE, P_GC_PLAYBOX_OPEN,
                  P_GC_PLAYBOX_KEY_REFRESH, P_GC_USE_TIMEBOX, P_GC_REWARD_TIMEBOX, P_GC_USE_GIFTPOINT_TIMEBOX,
                  P_GC_USER_TIMEBOX_INFO)
}
