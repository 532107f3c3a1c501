#include "match/popups/match_end.h"

#include "app/game_global.h"
#include "core/sound_manager.h"
#include "data/records/effect_types.h"
#include "match/board/match_stage.h"
#include "match/core/emotion.h"
#include "match/core/leaving.h"
#include "match/core/match_rules.h"
#include "match/core/match_views.h"
#include "match/popups/block_info.h"
#include "match/popups/exit_popup.h"
#include "match/popups/ingame_popup_manager.h"
#include "match/popups/result_popup.h"
#include "match/popups/result_stage.h"
#include "net/messages/match_turn.h"
#include "rules/play_type_helper.h"
#include "text/string_manager.h"
#include "ui/popup_manager.h"
#include "widgets/make.h"
#include "widgets/panel.h"

namespace {

const engine::ComponentClass<MatchEnd> registered{"MatchEnd"};
const MatchView<MatchEnd> matchView{ViewOrder::end};

// The winner's name, where two people share the device. Elsewhere the result says "you".
std::string nameOfWinner(const ingame_main& main, std::span<const BATTLE_RESULT_PLAYER_INFO> results) {
  if (!main.server().isDeviceShared()) return {};
  const auto winner = std::ranges::find(results, true, &BATTLE_RESULT_PLAYER_INFO::_isWin);
  const Player* player = winner == results.end() ? nullptr : main.GetPlayer(winner->_playerId);
  return player ? player->NickName() : "";
}

}  // namespace

void MatchEnd::created() {
  main_ = ingame_main::of(*this);
  main_->after<P_GC_GAME_END>(*this, &MatchEnd::showResult);
  // An offer that is still open would keep the result waiting behind it.
  main_->at<OverForPlayer>(
      *this, [this](OverForPlayer) { ingame_popup_manager::of(*main_).CloseCurPopupForBattleResult(); });
  main_->onArrival<P_GC_EXIT_PLAY>(*this, &MatchEnd::showOwnResult);
}

void MatchEnd::closePopups() const {
  ingame_popup_manager::of(*main_).CloseCurPopupForBattleResult();
  if (const auto question = main_->notes<QuitQuestion>().shown) PopupManager::ClosePopupEx(question.get());
  if (const auto blockInfo = object().get<BlockInfo>()) blockInfo->HideBlockInfoPopup();
}

void MatchEnd::showFeelings(const P_GC_GAME_END& message) {
  if (const auto stage = object().get<MatchStage>())
    for (const BATTLE_RESULT_PLAYER_INFO& result : message.playResultInfoList)
      if (const Player* player = main_->GetPlayer(result._playerId); player && !player->Bankruptcy)
        start(stage->PlayCharAnimation(result._playerId, result._isWin ? "win" : "lose", true));
  for (const BATTLE_RESULT_PLAYER_INFO& result : message.playResultInfoList)
    main_->moment(
        Emotion{result._playerId, result._isWin ? EMOTION_TYPE::ET_HAPPY : EMOTION_TYPE::ET_SAD, true});
}

engine::Routine MatchEnd::showResult(P_GC_GAME_END message) {
  closePopups();
  showFeelings(message);
  co_await engine::seconds(5);  // until then the result does not cover the pieces
  SoundManager::StopBGM();

  const auto& results = message.playResultInfoList;
  const std::string winner = nameOfWinner(*main_, results);
  const auto mine =
      winner.empty()
          ? std::ranges::find(results, main_->CurrentMyPlayerID, &BATTLE_RESULT_PLAYER_INFO::_playerId)
          : std::ranges::find(results, true, &BATTLE_RESULT_PLAYER_INFO::_isWin);  // the winner is celebrated
  const auto myIdx = static_cast<int32_t>(mine == results.end() ? 0 : mine - results.begin());
  closePopups();
  popup_result* const shown =
      show({results.begin(), results.end()}, myIdx, message.playIngameQuestInfo[myIdx], message.trialStage);
  if (shown && !winner.empty()) shown->NameWinner(winner);
}

// Who leaves a match of national teams sees what it has brought so far.
void MatchEnd::showOwnResult(const P_GC_EXIT_PLAY& message) {
  if (!main_->IsLocalPlayer(message.userId) ||
      !PlayTypeHelper::IsPlayNationalWarTeam(global().RoomInfo.playType))
    return;
  closePopups();
  SoundManager::StopBGM();
  show({message.playResult}, 0, message.playIngameQuestInfo, 0);
}

popup_result* MatchEnd::show(std::vector<BATTLE_RESULT_PLAYER_INFO> results, int32_t myIdx,
                             const USER_INGAME_QUEST_INFO& quest, int32_t trialStage) {
  const std::string name = popup_result::TemplateFor(*main_, results[myIdx]._isWin, trialStage);
  const auto shown = ingame_popup_manager::of(*main_).AddToPanel("Prefab/" + name);
  if (!shown) return nullptr;
  result::playMusic(results[myIdx]._isWin || main_->IsWatcher());
  auto& popup = shown->add<popup_result>();
  popup.Init(*main_, std::move(results), myIdx, quest, trialStage);
  return &popup;
}
