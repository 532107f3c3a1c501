#include "net/game/request_kinds.h"

#include "net/messages/packet_ids.h"

namespace {

struct NamedOtherwise {
  int32_t request, reply;
};
constexpr NamedOtherwise namedOtherwise[] = {
    {Packet_CG::CG_CREATE_USER, Packet_GC::GC_LOGIN_USER_INFO},
    {Packet_CG::CG_AUTO_MATCH, Packet_GC::GC_GAME_START},
    {Packet_CG::CG_SINGLE_MATCH, Packet_GC::GC_AUTO_MATCH},
    {Packet_CG::CG_TESTMODE_MATCH, Packet_GC::GC_AUTO_MATCH},
    {Packet_CG::CG_TRIAL_MATCH, Packet_GC::GC_AUTO_MATCH},
    {Packet_CG::CG_GUILD_RAID_MATCH, Packet_GC::GC_AUTO_MATCH},
    {Packet_CG::CG_STORYMODE_MATCH, Packet_GC::GC_STORYMODE_GAME_START},
    {Packet_CG::CG_INVITE_GUEST, Packet_GC::GC_MATCHING_NOTICE},
    {Packet_CG::CG_JOIN_HOST, Packet_GC::GC_AUTO_MATCH},
    {Packet_CG::CG_LEAVE_MATCH, Packet_GC::GC_MATCHING_NOTICE},
    {Packet_CG::CG_CONTINUE_INGAME, Packet_GC::GC_CONTINUE_DATA_INFO},
    {Packet_CG::CG_EQUIP_USER_CHARACTER, Packet_GC::GC_EQUIP_USER_ITEM_CHARACTER},
    {Packet_CG::CG_EQUIP_USER_DICE, Packet_GC::GC_EQUIP_USER_ITEM_DICE},
    {Packet_CG::CG_EQUIP_USER_SKILLCARD, Packet_GC::GC_EQUIP_USER_ITEM_SKILLCARD},
    {Packet_CG::CG_EQUIP_USER_SKILLCARD_DECK, Packet_GC::GC_EQUIP_USER_ITEM_SKILLCARD_DECK},
    {Packet_CG::CG_EQUIP_USER_GOODS, Packet_GC::GC_EQUIP_USER_ITEM_GOODS},
    {Packet_CG::CG_SEMLT_CHARACTER_MATERIAL, Packet_GC::GC_SMELT_CHARACTER_MATERIAL},
    {Packet_CG::CG_TRANSCEND_SKILLCARD_ABILITY_CHANGE, Packet_GC::GC_TRANSCEND_SKILLCARD_ABILITY_CHANGE},
    {Packet_CG::CG_TRANSCEND_SKILLCARD_ABILITY_SELECT, Packet_GC::GC_TRANSCEND_SKILLCARD_ABILITY_SELECT},
    {Packet_CG::CG_TRANSCEND_SKILLCARD_BUY_ITEM_OTHER, Packet_GC::GC_TRANSCEND_SKILLCARD_BUY_TICKET},
    {Packet_CG::CG_RECIEVE_FREE_SELECT_GACHA, Packet_GC::GC_RECIEVE_FREE_SELECT_GACHA},
    {Packet_CG::CG_USER_MISSION_GUIDE_EXTRA_REWARD_REQ, Packet_GC::GC_USER_MISSION_GUIDE_EXTRA_REWARD_REP},
    {Packet_CG::CG_USER_NATION_CHANGE, Packet_GC::GC_UPDATE_USER_MCC},
    {Packet_CG::CG_USER_ENABLE_POPUPSTORE, Packet_GC::GC_USER_POPUPSTORE},
    {Packet_CG::CG_REFRESH_LP_BURNNING_SCHEDULE, Packet_GC::GC_REFRESH_LP_BURNING_SCHEDULE},
    {Packet_CG::CG_EXPEDITION_REDUCE, Packet_GC::GC_EXPEDITION_DISPATCH},
    {Packet_CG::CG_EXPEDITION_REDUCE, Packet_GC::GC_EXPEDITION_INFO},
    {Packet_CG::CG_GUILD_RAID_EQUIP, Packet_GC::GC_GUILD_RAID_EQUIP_INFO},
    {Packet_CG::CG_TOURNAMENT_GET_CHARACTER_INFO, Packet_GC::GC_TOURNAMENT_GET_CHARACTER_INFO},
    {Packet_CG::CG_TOURNAMENT_ROUND_REWARD, Packet_GC::GC_TOURNAMENT_ROUND_BETTING_REWARD},
    {Packet_CG::CG_TOURNAMENT_WINNER_REWARD, Packet_GC::GC_TOURNAMENT_WINNER_BETTING_REWARD},
    {Packet_CG::CG_TEAM_TAG_TOURNAMENT_EQUIP, Packet_GC::GC_USER_TEAM_TAG_TOURNAMENT_EQUIP},
    {Packet_CG::CG_TEAM_TAG_TOURNAMENT_EQUIP_INFO, Packet_GC::GC_USER_TEAM_TAG_TOURNAMENT_EQUIP_INFO},
};

// Each kind of thing comes in a message of its own, such as GC_BUY_ITEM_DICE.
constexpr int32_t answeredByThing[] = {Packet_CG::CG_RECEIVE_MAIL, Packet_CG::CG_BUY_ITEM,
                                       Packet_CG::CG_BUY_GACHA_MALL};

}  // namespace

// GC_PET_FOOD answers CG_PET_FOOD; only what is listed above goes by other names.
bool net::requests::answers(const MessageKind& reply, const MessageKind& request) {
  if (reply.direction() != "GC") return false;
  const auto isListed = [&](const NamedOtherwise& one) {
    return one.request == request.id && one.reply == reply.id;
  };
  if (std::ranges::any_of(namedOtherwise, isListed)) return true;
  constexpr size_t prefix = std::string_view("P_GC_").size();
  const std::string_view name = reply.name.substr(prefix), asked = request.name.substr(prefix);
  if (name == asked) return true;
  return std::ranges::count(answeredByThing, request.id) > 0 && name.starts_with(asked) &&
         name[asked.size()] == '_';
}

// Looked up once for each, because a login asks for long lists page by page.
bool net::requests::hasOwnReply(const MessageKind& request) {
  static std::map<int, bool> known;
  const auto [entry, isNew] = known.try_emplace(request.id);
  if (isNew)
    entry->second = std::ranges::any_of(allMessageKinds(),
                                        [&](const MessageKind* kind) { return answers(*kind, request); });
  return entry->second;
}

bool net::requests::canBeRepeated(const MessageKind& request) {
  return isKeptUnanswered(request.request) ||
         (request.request == RequestKind::question && hasOwnReply(request));
}
