/*
 * Enters the lobby and guild messages in the registry and holds the codec steps of two packets
 * that need more than a field list. The fever packet keeps a map in memory but carries it as a
 * counted byte block, so packed() flattens the map for sending and unpack() rebuilds it after
 * reading. The command packet carries a length and a fixed field, which take() turns into a
 * string. Counts too large for the block, bad lengths and repeated keys end in a CodecError that
 * names the offset.
 */
#include "net/game/gc_guild_lobby.h"

#include "net/game/message_registry.h"

namespace {
REGISTER_MESSAGES(P_GC_SEND_FRIEND_SPOINT, P_GC_USE_SNS_REWARD, P_GC_USE_CHAT_EVENT, P_GC_CREATE_GUILD,
                  P_GC_JOIN_GUILD, P_GC_LEAVE_GUILD, P_GC_DELETE_GUILD, P_GC_BANISH_GUILD,
                  P_GC_USE_VIP_PRIVILEGE, P_GC_USE_MISSION_COMPLETE_ITEM, P_GC_USE_SKILLCARD_EDITION_ITEM,
                  P_GC_USE_MAKE_ITEM, P_GC_USE_RANK_REWARD_GUILD, P_GC_CHANGE_GUILDNAME,
                  P_GC_CHANGE_GUILD_SKIN, P_GC_REFRESH_POWDER_MALL, P_GC_BUY_SLOT_POWDER_MALL,
                  P_GC_BUY_ITEM_POWDER_MALL, P_GC_RECOMMEND_USER, P_GC_USER_RECOMMEND_INFO,
                  P_GC_REWARD_RECOMMEND_ACHIEVE, P_GC_USE_RANK_REWARD_LADDER, P_GC_USE_RANK_SHIELD_LADDER,
                  P_GC_REWARD_USER_MISSION, P_GC_SKILLMIX_FEVER_INFO, P_GC_INIT_START_PACKAGE_POPUP,
                  P_GC_MATCH_CHANNEL_STATS, P_GC_UPDATE_RANK_LADDER_GRADE, P_GC_UPDATE_INSTANCE_ITEM,
                  P_GC_UPDATE_OTHER_ITEM, P_GC_UPDATE_WALLET_INFO, P_GC_SERVER_TIME, P_GC_DAY_BUFF_EVENT,
                  P_GC_CHEAT_COMMAND, P_GC_NOTICE_CHAT, P_GC_RECEIVE_USER_MISSION_REWARD,
                  P_GC_USER_MISSION_COMPLETE_ITEM_LIST, P_GC_USER_MAKE_ITEM_LIST, P_GC_REWARD_GUILD_COOP,
                  P_GC_BUY_GUILD_PLAY_COUNT, P_GC_DONATE_GUILD_SHOP, P_GC_BUY_GUILD_SHOP,
                  P_GC_DONATE_GUILD_EMBLEM, P_GC_CHARGE_GUILD_EMBLEM, P_GC_USE_GUILD_EMBLEM,
                  P_GC_USER_GUILD_SHOP_INFO, P_GC_DONATE_GUILD_COIN, P_GC_USE_TIMEBOX, P_GC_REWARD_TIMEBOX,
                  P_GC_USE_GIFTPOINT_TIMEBOX, P_GC_LOCK_USER_ITEM_SKILL, P_GC_LOCK_USER_ITEM_CHARACTER,
                  P_GC_LOCK_USER_ITEM_GOODS, P_GC_ENCHANT_SKILL, P_GC_ENCHANT_SKILL_ABILITY_CHANGE,
                  P_GC_USER_CHAT_BLOCK_LIST)
}

std::string P_GC_SKILLMIX_FEVER_INFO::packed() const {
  std::vector<uint8_t> bytes;
  data::Writer writer(bytes);
  // Only the items go out, in ascending key order; unpack() takes each key back from the item's
  // own seq.
  for (auto [seq, item] : dicFeverData) writer(item);
  return {bytes.begin(), bytes.end()};
}

void P_GC_SKILLMIX_FEVER_INFO::unpack(std::string_view entries, int32_t count, size_t at) {
  dicFeverData.clear();
  // Dividing the block size avoids the overflow that multiplying count by the item size could
  // cause. If an item took 40 bytes, a 100-byte block would have room for 2, so a count of 3 would
  // throw.
  if (count > std::ssize(entries) / static_cast<int64_t>(data::wireSize<SKILL_CARD_MIX_FEVER_CONFIG_ITEM>()))
    throw data::CodecError(
        "has no room for " + std::to_string(count) + " periods at offset " + std::to_string(at), at);
  data::Reader reader({reinterpret_cast<const uint8_t*>(entries.data()), entries.size()});
  for (int32_t i = 0; i < count; ++i) {
    // Taken before the item is read, so the error below points at the start of the repeated item
    // within the packet, not at its end.
    const size_t start = at + reader.at();
    SKILL_CARD_MIX_FEVER_CONFIG_ITEM item;
    reader(item);
    // emplace() keeps the existing entry and reports false, so a second item with the same seq
    // throws instead of being dropped silently.
    if (!dicFeverData.emplace(item.seq, item).second)
      throw data::CodecError(
          "repeats the period " + std::to_string(item.seq) + " at offset " + std::to_string(start), start);
  }
}

void P_GC_CHEAT_COMMAND::take(const data::Text<257>& field, int32_t size, size_t at) {
  if (size < 0 || size > std::ssize(field.bytes))
    throw data::CodecError(
        "has a command of " + std::to_string(size) + " bytes before offset " + std::to_string(at), at);
  // Copies by the sent length, so no terminator is needed and the rest of the field is ignored; a
  // size of 0 gives an empty command.
  command.assign(field.bytes.data(), size);
}
