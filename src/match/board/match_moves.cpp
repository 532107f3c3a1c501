// What is seen of turns and moves beside the walk itself: who stands in front, where the camera looks, and
// who is bankrupt.
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/camera_control.h"
#include "match/core/match_rules.h"
#include "match/pieces/alert_control.h"
#include "match/pieces/dice_control.h"
#include "match/pieces/game_status_alert.h"
#include "match/pieces/ingame_character.h"
#include "match/team_colors.h"
#include "net/messages/match_board.h"
#include "net/messages/match_turn.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"

using engine::Routine;

namespace {

constexpr float nearView = 2.5f;      // how near the camera comes to a piece that walks
constexpr float beforeFollow = 0.7f;  // in seconds

}  // namespace

void MatchStage::watchTurns() {
  main_->before<P_GC_GIVE_TURN>(*this, [this](const P_GC_GIVE_TURN& turn) { SortCharacterPos(turn.toId); });
  main_->after<P_GC_GIVE_TURN>(*this, [this](const P_GC_GIVE_TURN& turn) {
    if (_gameStatusAlert)
      _gameStatusAlert->start(_gameStatusAlert->ChangeTurn(turn.remainedCycle), "ChangeTurn");
  });
  main_->after<P_GC_TURN_OVER>(*this, [this](const P_GC_TURN_OVER&) {
    if (_gameStatusAlert) _gameStatusAlert->start(_gameStatusAlert->ChangeTurn(0), "ChangeTurn");
    const auto finish = _uiRoot ? _uiRoot->findDeep("game_finish_alert") : nullptr;
    return start(util::DelayDeactiveByAnimation(finish, "ingame_alert"));
  });
  const auto follow = [this](const PACKET_GAME_BASE& move) { followPiece(move.playerID); };
  main_->before<P_GC_MOVE_FORWARD>(*this, follow);
  main_->before<P_GC_MOVE_BACKWARD>(*this, follow);
  const auto back = [this](const PACKET_GAME_BASE& move) { return endWalk(move.playerID); };
  main_->after<P_GC_MOVE_FORWARD>(*this, back);
  main_->after<P_GC_MOVE_BACKWARD>(*this, back);
  // Buildings rise all over the board when somebody comes over the start, so the camera keeps it in sight.
  main_->before<P_GC_PASS_START>(*this, [this](const P_GC_PASS_START&) { _isIgnoreCameraZoom = true; });
}

// --- the camera

bool MatchStage::followsWalkOf(int64_t playerID) const {
  return !_isIgnoreCameraZoom && main_->IsLocalPlayer(playerID) && !(isBoardBeingRead && isBoardBeingRead());
}

void MatchStage::followPiece(int64_t playerID) {
  const auto piece = GetIngameCharacter(playerID);
  if (!piece || !followsWalkOf(playerID)) return;
  if (_diceControl) _diceControl->AllHideDice();  // they would hide the piece that is followed
  _cameraControl->_targetObj = piece->object();
  _cameraControl->_targetSize = nearView;
  _cameraControl->start(_cameraControl->DelayTrace(beforeFollow), "DelayTrace");
}

Routine MatchStage::endWalk(int64_t playerID) {
  co_await seeWholeBoard();
  arrived(playerID);
}

Routine MatchStage::seeWholeBoard() {
  _isIgnoreCameraZoom = false;
  _cameraControl->stop("DelayTrace");  // a short walk ends before the camera sets off
  if (std::exchange(_cameraControl->_traceTarget, false))
    co_await _cameraControl->start(_cameraControl->ZoomOut(0.3f));
  _cameraControl->_targetObj = nullptr;
}

// --- bankruptcy

void MatchStage::showBankruptcy(const Player& player) {
  const int64_t id = player.PlayerID();
  const auto piece = GetIngameCharacter(id);
  if (!piece) return;
  piece->Bankrupt = true;
  if (const auto alerts = GetCharAlert(id)) {
    alerts->OffCurrentAlert(0, true);
    const auto alert = alerts->OnShowAlert("INGAME_STATUS_ALERT_BANKRUPTCY", 2.0f);
    writePart(alert, "text",
              text::of(loansLeft(*main_, player) < 1 ? "say_no_loans_left" : "say_bankruptcy"));
  }
  for (const auto& other : main_->_players) {
    if (other.get() == &player) continue;
    if (const auto alerts = GetCharAlert(other->PlayerID()))
      alerts->Off("INGAME_STATUS_ALERT_OVER_LIMIT_BETTING");
  }
  if (main_->IsLocalPlayer(id) && main_->_currentTurnUserId == id && _diceControl) {
    _diceControl->ButtonEnable(false);
    _diceControl->StopProcessLimitTime();
  }
  if (main_->_currentTurnUserId == id) start(DetachTurnMarkFromCharacter(), "DetachTurnMarkFromCharacter");
  start(PlayCharAnimation(id, "lose", true));
  start(ApplyCharacterFadeOut(piece->RenderObject(), 2));
}
