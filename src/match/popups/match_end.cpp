#include "match/popups/match_end.h"

#include "app/game_global.h"
#include "core/sound_manager.h"
#include "match/board/match_stage.h"
#include "match/popups/ingame_popup_manager.h"
#include "match/popups/result_popup.h"
#include "net/game/gc_match_events.h"
#include "rules/play_type_helper.h"
#include "text/string_manager.h"
#include "widgets/make.h"
#include "widgets/panel.h"

namespace {

const engine::ComponentClass<MatchEnd> registered{"MatchEnd"};

// Where several people share the device, or nobody plays, "you" would be nobody in particular.
std::string nameOfWinner(const ingame_main& main, std::span<const BATTLE_RESULT_PLAYER_INFO> results) {
  if (!main.UseDummyServer || main.LocalPlayerCount() == 1) return {};
  const auto winner = std::ranges::find(results, true, &BATTLE_RESULT_PLAYER_INFO::_isWin);
  const Player* player = winner == results.end() ? nullptr : main.GetPlayer(winner->_playerId);
  return player ? player->NickName() : "";
}

}  // namespace

void MatchEnd::created() {
  _main = object().get<ingame_main>();
  _main->after<P_GC_GAME_END>(*this, &MatchEnd::showResult);
}

engine::Routine MatchEnd::showResult(P_GC_GAME_END message) {
  ingame_popup_manager& popups = ingame_popup_manager::of(*_main);
  popups.CloseCurPopupForBattleResult();
  // Winners and losers are looked at first.
  if (const auto stage = object().get<MatchStage>())
    for (const BATTLE_RESULT_PLAYER_INFO& result : message.playResultInfoList)
      if (const Player* player = _main->GetPlayer(result._playerId); player && !player->Bankruptcy)
        start(stage->PlayCharAnimation(result._playerId, result._isWin ? "win" : "lose", true));
  co_await engine::seconds(5);
  SoundManager::StopBGM();

  const bool free = PlayTypeHelper::IsPlayTypeFree(GameGlobal::Instance().RoomInfo.playType);
  if (!free || _main->IsWatcher() || message.trialStage != 0) {
    engine::notBuilt("popup_result of this kind of match");
    co_return;
  }
  const auto& results = message.playResultInfoList;
  const std::string winner = nameOfWinner(*_main, results);
  const auto mine =
      std::ranges::find(results, _main->CurrentMyPlayerID, &BATTLE_RESULT_PLAYER_INFO::_playerId);
  const bool isWin = !winner.empty() || (mine != results.end() && mine->_isWin);
  popups.CloseCurPopupForBattleResult();
  if (const auto shown =
          popups.AddToPanel(isWin ? "Prefab/INGAME_RESULT_FREE_WIN" : "Prefab/INGAME_RESULT_FREE_LOSE"))
    shown->add<popup_result>().Init(
        *_main, isWin, winner.empty() ? "" : StringManager::Instance().Format("match_win_name", {winner}));
}
