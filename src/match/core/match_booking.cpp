#include "match/core/match_booking.h"

#include "app/game_global.h"
#include "core/game_state.h"
#include "data/records/jackpot_data.h"
#include "data/records/match_player.h"

void bookResult(const BATTLE_RESULT_PLAYER_INFO& result) {
  GameGlobal& global = GameGlobal::Instance();
  global.OwnerInfo.exp += result._exp;
  if (result._useSecondDiceBoostBonusCount > 0) ++global.EquipInfo.boostBonusTotalCount;
  if (std::ranges::any_of(result._goodsSeqs, [](int64_t seq) { return seq > 0; }))
    engine::notBuilt("ingame_main.UpdateGoodsUseCount");
  JACKPOT_DATA& jackpot = gameState<JACKPOT_DATA>();
  jackpot.UpdateAccumedVey(result._jackpotAccumedVey);
  jackpot.UpdateUserJackpotInfo(result._jackpotInfo, false);  // no account has the normal attendance stamp
}
