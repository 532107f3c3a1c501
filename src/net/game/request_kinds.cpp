#include "net/game/request_kinds.h"

#include "net/messages/packet_ids.h"

// Replies are named after their request: GC_BUY_ITEM_WALLET answers CG_BUY_ITEM. What GC_..._BETTING_INFO tells
// answers no CG_..._BET.
bool net::requests::answers(const MessageKind& reply, const MessageKind& request) {
  constexpr std::pair<std::string_view, std::string_view> otherNames[] = {
      {"REFRESH_LP_BURNING_SCHEDULE", "REFRESH_LP_BURNNING_SCHEDULE"},
      {"TOURNAMENT_GET_CHARACTER_INFO", "TOURNAMENT_GETCHARACTER_INFO"},
      {"USER_TEAM_TAG_TOURNAMENT_EQUIP_INFO", "TEAM_TAG_TOURNAMENT_EQUIP_INFO"},
      {"EQUIP_USER_ITEM_GOODS", "EQUIP_USER_GOODS"},
      {"TOURNAMENT_ROUND_BETTING_REWARD", "TOURNAMENT_ROUND_REWARD"},
      {"TOURNAMENT_WINNER_BETTING_REWARD", "TOURNAMENT_WINNER_REWARD"},
      {"USER_POPUPSTORE", "USER_ENABLE_POPUPSTORE"}};
  constexpr size_t prefix = std::string_view("P_GC_").size();
  const std::string_view name = reply.name.substr(prefix), asked = request.name.substr(prefix);
  if (std::ranges::count(otherNames, std::pair(name, asked)) > 0) return true;
  return reply.direction() == "GC" && name.starts_with(asked) &&
         (name.size() == asked.size() || name[asked.size()] == '_');
}

bool net::requests::hasOwnReply(const MessageKind& request) {
  return std::ranges::any_of(allMessageKinds(),
                             [&](const MessageKind* kind) { return answers(*kind, request); });
}

bool net::requests::isQuestion(const MessageKind& request) {
  constexpr std::string_view endings[] = {"_INFO",
                                          "_LIST",
                                          "_SCHEDULE",
                                          "_REFRESH_DICE_REWARD_LEVEL",
                                          "_EXTRA_REWARD",
                                          "_EXISTS_REWARD",
                                          "_BUFF_EVENT",
                                          "_SCHEDULE_TEAM_TAG_TOURNAMENT",
                                          "_SERVER_TIME",
                                          "_GET_OPPONENT",
                                          "_MINIGAME_RANKING",
                                          "_REFRESH_SELECT_GACHA",
                                          "_REFRESH_STORE_SUBSCRIPTION"};
  // A player's moves in a match may have such names, too. Only who watches asks there.
  if (request.id > Packet_CG::CG_GAME_PACKET_TYPE_BEGIN)
    return request.id == Packet_CG::CG_DIRECT_OBSERVE_DATA_INFO;
  return std::ranges::any_of(endings, [&](auto ending) { return request.name.ends_with(ending); });
}

// Choices that the server keeps without an answer. Each tells all of them, so only the last one counts.
bool net::requests::isSetting(int32_t request) {
  return request == Packet_CG::CG_UPDATE_USER_INFO || request == Packet_CG::CG_AUTOPLAY_OPTION;
}

// Often no answer tells that it has arrived, and the same once more changes nothing.
bool net::requests::isKeptUnanswered(int32_t request) {
  return isSetting(request) || request == Packet_CG::CG_SKIP_TUTORIAL ||
         request == Packet_CG::CG_DELETE_USER_GUILD_EVENT || request == Packet_CG::CG_USER_ENABLE_POPUPSTORE;
}

bool net::requests::canBeRepeated(int32_t request) {
  const MessageKind& kind = *findMessageKind(request);
  return isKeptUnanswered(request) || (isQuestion(kind) && hasOwnReply(kind));
}

// Tells what the player has done, for offers to come, because a lesson is over, or for a new character's title and card.
// The game goes on without an answer.
bool net::requests::isReport(int32_t request) {
  return request == Packet_CG::CG_AD_MISSION_VIEW || request == Packet_CG::CG_AD_MISSION_OPEN ||
         request == Packet_CG::CG_USE_TUTORIAL || request == Packet_CG::CG_UNLOCK_CHARACTER_TITLE ||
         request == Packet_CG::CG_UNLOCK_CHARACTER_HIDDEN_CARD;
}

// A claim is paid once, however often it is made, and an expedition is over once. What is worn is only a choice.
bool net::requests::costsNothing(const MessageKind& request) {
  return isQuestion(request) || request.id == Packet_CG::CG_EXPEDITION_COMPLETE ||
         request.name.find("_REWARD") != request.name.npos ||
         request.name.find("_EQUIP") != request.name.npos;
}
