/*
 * Registers the server messages declared in its header and converts the story mode AI numbers
 * between two shapes: four integers in seat order in the message, and a map by account number in
 * memory. Writing spreads the map over the seats. Reading folds the seats back into the map, which
 * needs userInfo to be filled in first, since the seats' accounts become the keys.
 */
#include "net/game/gc_tournaments_pets.h"

#include "data/records/define.h"
#include "net/game/message_registry.h"

namespace {
// A message added to the header needs its name here to be registered; the list follows the order
// of declaration.
REGISTER_MESSAGES(P_GC_TOURNAMENT_INFO, P_GC_TOURNAMENT_PLAYER_INFO, P_GC_TOURNAMENT_MATCHTABLE_INFO,
                  P_GC_TOURNAMENT_NOTICE_DEFAULT_WIN, P_GC_TOURNAMENT_NOTICE_WINNER, P_GC_TOURNAMENT_APPLY,
                  P_GC_TOURNAMENT_MATCHTABLE_IN_GROUP, P_GC_TOURNAMENT_WINNER, P_GC_TOURNAMENT_GET_OPPONENT,
                  P_GC_TOURNAMENT_CANCEL, P_GC_TOURNAMENT_TOP_RECORD, P_GC_TOURNAMENT_REWARD,
                  P_GC_SKILLMIX_MILEAGE_REWARD, P_GC_USE_MY_CARD_PACK, P_GC_HALL_OF_FAME_REWARD_LIST,
                  P_GC_HALL_OF_FAME_REWARD, P_GC_MINIGAME_REWARD, P_GC_MINIGAME_PAUSE, P_GC_MINIGAME_START,
                  P_GC_MINIGAME_END, P_GC_MINIGAME_SCORE, P_GC_USER_GUILD_MISSION_LIST, P_GC_USER_POPUPSTORE,
                  P_GC_USER_POPUPSTORE_LIST, P_GC_STORYMODE_GAME_START, P_GC_WAIT_MATCH_TIME,
                  P_GC_UPDATE_TITLE_INFO, P_GC_STORYMODE_LIST, P_GC_LEAGUE_TOURNAMENT_INFO,
                  P_GC_LEAGUE_TOURNAMENT_PLAYER_INFO, P_GC_LEAGUE_TOURNAMENT_MATCHTABLE_INFO,
                  P_GC_LEAGUE_TOURNAMENT_NOTICE_DEFAULT_WIN, P_GC_LEAGUE_TOURNAMENT_NOTICE_WINNER,
                  P_GC_LEAGUE_TOURNAMENT_APPLY, P_GC_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP,
                  P_GC_LEAGUE_TOURNAMENT_GET_OPPONENT, P_GC_TOURNAMENT_GET_CHARACTER_INFO,
                  P_GC_LEAGUE_TOURNAMENT_GET_CHARACTER_INFO, P_GC_LEAGUE_TOURNAMENT_RANK_LADDER_INFO,
                  P_GC_LEAGUE_TOURNAMENT_CANCEL, P_GC_INTERLEAGUE_NATION_SELECT,
                  P_GC_INTERLEAGUE_NATION_CHANGE, P_GC_INTERLEAGUE_RECORD_UPDATED, P_GC_INTERLEAGUE_INFO,
                  P_GC_INTERLEAGUE_NEW_NATION_RANKING, P_GC_PET_EQUIP_INFO, P_GC_PET_LIST,
                  P_GC_RECEIVE_MAIL_PET, P_GC_PET_HATCHING, P_GC_PET_FOOD, P_GC_PET_ITEM_SELL, P_GC_PET_TOY,
                  P_GC_PET_TRAINING, P_GC_PET_TRAINING_RESULT, P_GC_PET_EQUIP, P_GC_PET_KILL,
                  P_GC_PET_NICKNAME_CHANGE, P_GC_PET_HEART_REWARD, P_GC_PET_LOBBY_FIX, P_GC_PET_EDUCATION,
                  P_GC_PET_EDUCATION_RESULT, P_GC_PET_INFO, P_GC_PET_BUY_RECOMMEND_MALL,
                  P_GC_PET_LOBBY_REWARD, P_GC_DECO_EQUIP_INFO, P_GC_DECO_MONTHLY_FREE, P_GC_DECO_EQUIP)
}

std::array<int32_t, 4> P_GC_STORYMODE_GAME_START::aiUsersBySlot() const {
  std::array<int32_t, 4> users{};
  for (size_t slot = 0; slot < users.size(); ++slot) {
    const auto found = mapStoryModeAiUserSeq.find(userInfo[slot].accountSeq);
    // An account without an entry leaves its seat at 0, and an entry whose account has no seat is
    // not sent.
    if (found != mapStoryModeAiUserSeq.end()) users[slot] = found->second;
  }
  return users;
}

// Accounts 501, 0, 502, 0 with numbers 4, 7, 3, 0 give {501: 4, 502: 3}; the 7 belongs to an empty
// seat and is dropped.
void P_GC_STORYMODE_GAME_START::assignAiUsers(const std::array<int32_t, 4>& bySlot, size_t at) {
  // Reading into a used object must not keep old entries, or emplace would refuse an account
  // seated before.
  mapStoryModeAiUserSeq.clear();
  for (size_t slot = 0; slot < bySlot.size(); ++slot) {
    const int64_t account = userInfo[slot].accountSeq;
    if (account == 0 || account == Define::NULL_VALUE) continue;  // an empty seat
    // emplace reports false for a key already present, so a repeated account raises an error
    // instead of losing one seat's number. Earlier seats stay in the map.
    if (!mapStoryModeAiUserSeq.emplace(account, bySlot[slot]).second)
      throw data::CodecError(
          "seats the account " + std::to_string(account) + " twice before offset " + std::to_string(at), at);
  }
}
