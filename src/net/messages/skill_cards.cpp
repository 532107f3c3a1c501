#include "net/messages/skill_cards.h"

#include "engine/log.h"
#include "net/messages/message_registry.h"

std::string P_GC_SKILLMIX_FEVER_INFO::packed() const {
  data::Writer writer;
  for (auto [seq, item] : dicFeverData) writer(item);
  const auto bytes = std::move(writer).bytes();
  return {bytes.begin(), bytes.end()};
}

void P_GC_SKILLMIX_FEVER_INFO::unpack(std::string_view entries, int32_t count, size_t at) {
  dicFeverData.clear();
  if (count > std::ssize(entries) / static_cast<int64_t>(data::wireSize<SKILL_CARD_MIX_FEVER_CONFIG_ITEM>()))
    throw data::CodecError(
        "has no room for " + std::to_string(count) + " periods at offset " + std::to_string(at), at);
  data::Reader reader({reinterpret_cast<const uint8_t*>(entries.data()), entries.size()});
  for (int32_t i = 0; i < count; ++i) {
    SKILL_CARD_MIX_FEVER_CONFIG_ITEM item;
    reader(item);
    if (!dicFeverData.emplace(item.seq, item).second)
      engine::logWarning("the period " + std::to_string(item.seq) + " came twice; the first one counts");
  }
}

namespace {
REGISTER_MESSAGES(P_CG_SKILLCARD_SELL, P_CG_TRANSCEND_SKILLCARD, P_CG_TRANSCEND_SKILLCARD_ABILITY_SELECT,
                  P_CG_TRANSCEND_SKILLCARD_ABILITY_CHANGE, P_CG_TRANSCEND_SKILLCARD_BUY_ITEM_OTHER,
                  P_CG_SELL_SKILL_ENCHANT_MATERIAL, P_CG_MIX_SKILLCARD, P_CG_SKILLMIX_FEVER_INFO,
                  P_CG_SCORING_SKILL_CARD, P_CG_USE_SKILLCARD_EDITION_ITEM, P_CG_ENCHANT_SKILL,
                  P_CG_ENCHANT_SKILL_ABILITY_CHANGE, P_CG_SKILLMIX_MILEAGE_REWARD, P_CG_USE_MY_CARD_PACK,
                  P_GC_SKILLCARD_SELL, P_GC_TRANSCEND_SKILLCARD, P_GC_TRANSCEND_SKILL_ABILITY_CHANGE,
                  P_GC_TRANSCEND_SKILL_ABILITY_SELECT, P_GC_TRANSCEND_SKILL_BUY_TICKET,
                  P_GC_USE_SKILLCARD_EDITION_ITEM, P_GC_SKILLMIX_FEVER_INFO, P_GC_ENCHANT_SKILL,
                  P_GC_ENCHANT_SKILL_ABILITY_CHANGE, P_GC_MIX_SKILLCARD, P_GC_SELL_SKILL_ENCHANT_MATERIAL,
                  P_GC_SKILLMIX_MILEAGE_REWARD, P_GC_USE_MY_CARD_PACK)
}
