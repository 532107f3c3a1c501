/*
 * Keeps each player's coins as the server last told them and shows them on the players' panels.
 * Two messages carry the count and share one handler that stores it. The view shows the whole
 * store when the match is shown afresh, and Map4th_Coin answers for other code.
 */
#include "maps/fourth/coins.h"

#include "match/core/ingame_main.h"
#include "match/core/theme.h"
#include "match/hud/ingame_hud.h"
#include "match/hud/match_hud.h"
#include "net/messages/map_items.h"
#include "net/messages/match_board.h"

namespace {

struct Coins {
  std::map<int64_t, int32_t> byPlayer;
};

template <class Message>
engine::Routine storeCoins(ingame_main& main, Message p) {
  // The count replaces the old one and is not added to it. Ids that are no player's are left out.
  if (main.GetPlayer(p.playerID)) main.state<Coins>().byPlayer[p.playerID] = p._map4thCoin;
  co_return;
}
const MatchHandler atTurnStart{storeCoins<P_GC_SELECT_BLOCK_WHEN_START_TURN>};
const MatchHandler refreshed{storeCoins<P_GC_REFRESH_MAP_4TH_BUFF>};

// Shows how many coins each player has, on whichever map the server hands them out.
class CoinCounters : public MatchTheme {
  void created() override {
    main().showState.listen(*this, &CoinCounters::show);
    // This runs before the count is stored, so it has to show the number in the message; the store
    // still has the old one.
    main().before<P_GC_SELECT_BLOCK_WHEN_START_TURN>(
        *this, [this](const P_GC_SELECT_BLOCK_WHEN_START_TURN& p) { showCount(p.playerID, p._map4thCoin); });
    main().after<P_GC_REFRESH_MAP_4TH_BUFF>(*this, [this](const P_GC_REFRESH_MAP_4TH_BUFF&) { show(); });
  }
  void show() const {
    for (const auto& [playerID, coins] : main().state<Coins>().byPlayer) showCount(playerID, coins);
  }
  void showCount(int64_t playerID, int32_t coins) const {
    // A player without a panel is passed over.
    if (const auto panel = object().get<MatchHud>()->Of(playerID)) panel->RefreshCoinHUD(coins);
  }
};
const Theme<CoinCounters> registered{[](const ingame_main&) { return true; }};

}  // namespace

int32_t Map4th_Coin(const ingame_main& main, int64_t playerID) {
  const auto& coins = main.state<Coins>().byPlayer;
  // A player the server has told nothing about has 0 coins.
  return coins.contains(playerID) ? coins.at(playerID) : 0;
}
