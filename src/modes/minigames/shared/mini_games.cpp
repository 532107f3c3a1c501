#include "modes/minigames/shared/mini_games.h"

#include "app/content_records.h"
#include "data/records/rows_character.h"
#include "items/owned/inventory.h"
#include "items/owned/mailbox.h"
#include "net/messages/matching.h"
#include "net/messages/mini_games.h"
#include "text/character_portrait.h"

namespace {

const net::OnMessage started{[](const P_GC_MINIGAME_START& told) {
  miniGames().userMiniGameInfo = told.userMiniGameInfo;
  const std::vector<int64_t>& players = miniGames().miniGameInfo.selectedSeq;
  for (size_t i = 0; i < std::min(players.size(), told.userItemCharacter.size()); ++i)
    if (const auto character = inventory().GetCharacter(players[i], true))
      character->userItemCharacter.minigame_limittime = told.userItemCharacter[i].minigame_limittime;
}};

const net::OnMessage rewarded{[](const P_GC_MINIGAME_REWARD& told) { mailbox().AddMail(told.userMailInfo); }};
const net::OnMessage ended{
    [](const P_GC_MINIGAME_END& told) { mailbox().AddMail(told.userMailInfo_finalReward); }};

}  // namespace

std::shared_ptr<Character> minigames::chosenCharacter(int32_t place) {
  const std::vector<int64_t>& chosen = miniGames().miniGameInfo.selectedSeq;
  return place < std::ssize(chosen) ? inventory().GetCharacter(chosen[place], true) : nullptr;
}

std::string minigames::portraitOf(const Character* character) {
  const ITEM_CHARACTER* row = character ? character->characterInfo : nullptr;
  return row ? ::portraitOf(*row) : "";
}

net::Sent NetworkProcess::Send_CG_MINIGAME_START(int32_t miniGameType) {
  P_CG_MINIGAME_START request;
  request.miniGameType = miniGameType;
  const std::vector<int64_t>& players = miniGames().miniGameInfo.selectedSeq;
  std::copy_n(players.begin(), std::min(players.size(), request.userCharSeq.size()),
              request.userCharSeq.begin());
  return net::send(request);
}
