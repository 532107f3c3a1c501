#include "match/local/unseen_match.h"

#include "app/game_global.h"
#include "app/match_entry.h"
#include "match/core/ingame_main.h"
#include "match/entry/match_making.h"
#include "match/entry/match_start.h"
#include "match/local/chance_player.h"
#include "net/messages/match_turn.h"
#include "net/messages/matching.h"
#include "ui/replies.h"

namespace {

std::string lineOf(const ingame_main& main, const P_GC_GAME_END& end, int32_t throws) {
  std::vector<std::string> winners;
  for (const BATTLE_RESULT_PLAYER_INFO& result : end.playResultInfoList)
    if (const Player* player = main.GetPlayer(result._playerId); player && result._isWin)
      winners.push_back(player->NickName());
  std::string line = "Nobody wins";
  if (winners.size() == 1) line = winners[0] + " wins";
  if (winners.size() > 1) line = winners[0] + " and " + winners[1] + " win";
  line += " after " + std::to_string(throws) + " throws;";
  for (const auto& player : main._players)
    line += " " + player->NickName() + " has " + std::to_string(player->PlayMoney) + " and " +
            std::to_string(player->VeyMoney) + " in reserve;";
  line.back() = '.';
  return line;
}

}  // namespace

engine::Task<std::string> playUnseenMatch(PlayKind playType, uint64_t seed, int32_t mapID) {
  const MatchEntrance entrance;
  const auto start = co_await reply<P_GC_GAME_START>(NetworkProcess::Send_CG_AUTO_MATCH(playType, mapID));
  if (!start || !matchEntry().isInGameReady()) throw std::runtime_error("The match does not begin");

  // The scene itself is not loaded: it would bring the views.
  global().currentScene = GameGlobal::SCENE::SCENE_GAME;
  const engine::Ref<ingame_main> main(engine::Object::create("MainMessage").add<ingame_main>());
  main->object().add<ChancePlayer>().Init(*main, seed);
  int32_t throws = 0;
  std::optional<P_GC_GAME_END> end;
  engine::Subscriptions watching;
  watching += main->played.listen([&](const PACKET_GAME_BASE& message) {
    if (message.type == P_GC_THROW_DICE::ID) ++throws;
    if (message.type == P_GC_GAME_END::ID) end = message.as<P_GC_GAME_END>();
  });
  main->LoadGamePlayData();

  co_await engine::until([&] {
    return !main || global().Users.empty() || !net::isConnected() ||
           (end && main->_curDirectionPlayCount == 0);
  });
  if (!main || !end) throw std::runtime_error("The match is broken off");
  co_return lineOf(*main, *end, throws);
}
