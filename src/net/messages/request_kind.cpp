#include "net/messages/request_kind.h"

#include <algorithm>

#include "net/messages/packet_ids.h"

namespace {

bool isAmong(int id, std::initializer_list<int> ids) { return std::ranges::count(ids, id) > 0; }

bool isQuestion(int id, std::string_view name) {
  // A player's moves in a match may have such names, too. Only who watches asks there.
  if (id > Packet_CG::CG_GAME_PACKET_TYPE_BEGIN) return id == Packet_CG::CG_DIRECT_OBSERVE_DATA_INFO;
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
  return std::ranges::any_of(endings, [&](auto ending) { return name.ends_with(ending); });
}

// An expedition is over once. What is worn is only a choice, unless its change has a price.
bool isFree(int id, std::string_view name) {
  const bool isPaid =
      isAmong(id, {Packet_CG::CG_EQUIP_CHARACTER_HIDDEN_CARD, Packet_CG::CG_REWARD_GACHA_MILEAGE,
                   Packet_CG::CG_SKILLMIX_MILEAGE_REWARD, Packet_CG::CG_GP_GACHA_TOKEN_REWARD,
                   Packet_CG::CG_REWARD_TRANSFORM_SKILL, Packet_CG::CG_GUILD_DISPATCH_CHANGE_REWARD});
  return !isPaid && (id == Packet_CG::CG_EXPEDITION_COMPLETE || name.find("_REWARD") != name.npos ||
                     name.find("_EQUIP") != name.npos);
}

}  // namespace

RequestKind formerRequest(int id, std::string_view name) {
  RequestKind kind;
  kind.isLocked = id >= Packet_CG::CG_PACKET_LOCK_TYPE_BEGIN && id <= Packet_CG::CG_PACKET_LOCK_TYPE_END;
  kind.isSetting = isAmong(id, {Packet_CG::CG_UPDATE_USER_INFO, Packet_CG::CG_AUTOPLAY_OPTION});
  kind.isKeptUnanswered =
      kind.isSetting || isAmong(id, {Packet_CG::CG_SKIP_TUTORIAL, Packet_CG::CG_DELETE_USER_GUILD_EVENT,
                                     Packet_CG::CG_USER_ENABLE_POPUPSTORE});
  kind.isQuestion = !kind.isSetting && isQuestion(id, name);
  kind.isFree = isFree(id, name);
  // For offers to come, because a lesson is over, for a new character's title and card, or which loadouts the player
  // takes into a contest.
  kind.isReport =
      isAmong(id, {Packet_CG::CG_AD_MISSION_VIEW, Packet_CG::CG_AD_MISSION_OPEN, Packet_CG::CG_USE_TUTORIAL,
                   Packet_CG::CG_UNLOCK_CHARACTER_TITLE, Packet_CG::CG_UNLOCK_CHARACTER_HIDDEN_CARD,
                   Packet_CG::CG_USER_TOURNAMENT_EQUIP, Packet_CG::CG_USER_LEAGUE_TOURNAMENT_EQUIP,
                   Packet_CG::CG_USER_FINAL_TOURNAMENT_EQUIP, Packet_CG::CG_TEAM_TAG_TOURNAMENT_EQUIP,
                   Packet_CG::CG_GUILD_RAID_EQUIP, Packet_CG::CG_MATCHUP_ARENA_EQUIP,
                   Packet_CG::CG_EXPEDITION_EQUIP});
  return kind;
}
