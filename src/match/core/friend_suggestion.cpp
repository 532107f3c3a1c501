/*
 * Remembers one human team-mate of the viewer, together with the pin they wear, in the game state;
 * where the play type does not fit, nothing is stored.
 */
#include "match/core/friend_suggestion.h"

#include "core/game_state.h"
#include "match/core/ingame_main.h"
#include "match/core/room_rules.h"
#include "rules/play_type_helper.h"

void suggestPartnerAsFriend(const ingame_main& main) {
  const auto* kind = PlayTypeHelper::GetPlayTypeCategory(playType());
  if (!kind || !kind->isTeam || IsTournamentMatch() || kind->isNationalWar ||
      kind->guildType != kind->NoGuild)
    return;
  for (const auto& player : main._players) {
    const int64_t id = player->PlayerID();
    if (ingame_main::IsComputer(id) || main.IsLocalPlayer(id) || !main.IsOnMySide(id)) continue;
    // The first fitting player in the order of _players is taken, and the rest are not looked at.
    gameState<FriendSuggestion>()._requestFriends = {
        player->UserInfo(), player->EquippedDecoration(Define::DECO_TYPE::PIN_BUTTON)};
    return;
  }
}
