#include "match/core/match_booking.h"

#include "app/game_global.h"
#include "app/interleague_manager.h"
#include "app/player_status.h"
#include "core/game_state.h"
#include "data/records/jackpot_data.h"
#include "data/records/match_player.h"
#include "items/owned/inventory.h"
#include "rules/play_type_helper.h"

namespace {

// Goods on trial last for `updateCount` more matches.
void UpdateGoodsUseCount(int64_t seq, int64_t updateCount) {
  if (const auto goods = inventory().GetGoods(seq); goods && updateCount >= 0)
    goods->_userItemGoods.trialtime = updateCount;
}

// The service tells it too, but only in the lobby, and another match may follow before that.
void countWarLoss() {
  const int32_t playType = global().RoomInfo.playType;
  int32_t& losses = InterleagueManager::instance()._isEnableWar;
  const bool isOfSeason =
      PlayTypeHelper::IsPlayNationalWar(playType) || PlayTypeHelper::IsPlayTypeMatchUpArena(playType);
  if (isOfSeason && losses >= 0) ++losses;
}

}  // namespace

void bookResult(const BATTLE_RESULT_PLAYER_INFO& result) {
  if (!result._isWin) countWarLoss();
  global().ownRecords().OwnerInfo.exp += result._exp;
  if (result._useSecondDiceBoostBonusCount > 0) ++global().ownRecords().EquipInfo.boostBonusTotalCount;
  for (size_t i = 0; i < result._goodsSeqs.size(); ++i)
    UpdateGoodsUseCount(result._goodsSeqs[i], result._goodsUseCount[i]);
  JACKPOT_DATA& jackpot = gameState<JACKPOT_DATA>();
  gameState<JackpotBeforeMatch>().points = jackpot.UserJackpotInfo()._jackpotPoint;
  jackpot.UpdateAccumedVey(result._jackpotAccumedVey);
  jackpot.UpdateUserJackpotInfo(result._jackpotInfo, util::IsNormalStampUser());
}
