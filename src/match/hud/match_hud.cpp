#include "match/hud/match_hud.h"

#include "app/game_global.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "engine/assets.h"
#include "engine/reactive.h"
#include "match/board/match_stage.h"
#include "match/core/match_views.h"
#include "match/hud/auto_play_button.h"
#include "match/hud/buff_line.h"
#include "match/hud/clockwork_alert.h"
#include "match/hud/exit_menu.h"
#include "match/hud/ingame_hud.h"
#include "match/hud/money_control.h"
#include "match/hud/restrict_alerts.h"
#include "match/hud/start_money.h"
#include "match/pieces/dice_control.h"
#include "match/popups/ingame_popup_manager.h"
#include "net/messages/match_talk.h"
#include "rules/play_type_helper.h"
#include "ui/find.h"
#include "widgets/button.h"

namespace {

const engine::ComponentClass<MatchHud> registered{"MatchHud"};
const MatchView<MatchHud> matchView{200};

}  // namespace

void MatchHud::created() {
  _main = object().get<ingame_main>();
  _stage = object().get<MatchStage>();
  _money = object().add<money_control>();
  _main->boardLoaded.listen(*this, [this](engine::Object&) {
    _money->Init(*_stage, *this);
    for (const auto& block : _main->_blocks) {
      const auto changed = [this](auto&&...) { refreshCounters(); };
      block->msgGetBuilding.listen(*this, changed);
      block->msgGetResort.listen(*this, changed);
      block->msgClearOwner.listen(*this, changed);
    }
  });
  _main->joined.listen(*this, [this](Player& player) { join(player); });
  _main->loaded.listen(*this, &MatchHud::begin);
  _main->played.listen(*this, [this](const PACKET_GAME_BASE&) { refreshCounters(); });
  _main->after<P_GC_EFFECT_SCRIPT>(*this, [this](const P_GC_EFFECT_SCRIPT& message) {
    if (message._effectType != Define::EFFECT_SCRIPT_TYPE::EFFECT_WAR_RESTRICT)
      return engine::notBuilt("ingame_main.PlayEffectScript");
    const auto hud = Of(message.playerID);
    if (const auto place = hud ? hud->object().find("restrict_controller") : nullptr)
      place->getOrAdd<RestrictAlertController>().PushAlert(static_cast<int32_t>(message.addValues[0]));
  });
  ingame_popup_manager::of(*_main).liftHud.listen(*this, [this](bool up) {
    if (const auto own = Of(_main->ViewerID())) own->start(own->MoveMyHud(up));
  });
}

engine::Ref<UIIngameHud> MatchHud::Of(int64_t playerID) const {
  const auto found = _huds.find(playerID);
  return found == _huds.end() ? nullptr : found->second;
}

void MatchHud::join(Player& player) {
  const int32_t index = _stage->GetHUDIndex(player.PlayerID());
  const auto place =
      index >= 0 && _stage->_uiRoot ? _stage->_uiRoot->find(UIIngameHud::anchorName(index)) : nullptr;
  const auto made =
      place ? engine::assets::instantiate(UIIngameHud::templatePath(index), place.get()) : nullptr;
  if (!made) return;
  _stage->_hudMainUI.at(index) = made;
  auto& hud = made->getOrAdd<UIIngameHud>();
  hud.Init(*_main, player, index, _stage->GetColorIndex(player.PlayerID()));
  _huds[player.PlayerID()] = hud;
  _money->Listen(player);
  made->getOrAdd<BuffLine>().Init(*_stage, player);

  player.msgGetTurn.listen(hud, [&hud](Player&) { hud.OnGetTurn(); });
  player.msgLostTurn.listen(hud, [&hud](Player&) { hud.OnLostTurn(); });
  player.mapAbilityGradeChanged.listen(hud, [&hud](Player&) { hud.RefreshMapAbilityGrade(); });
  player.buyoutCountChanged.listen(hud, [&hud](Player&) { hud.RefreshBuyoutHUD(); });
  player.wentBankrupt.listen(hud, [&hud](Player&) { hud.RefreshMarks(); });
  player.exitChanged.listen(hud, [&hud](Player&) { hud.RefreshMarks(); });
}

void MatchHud::refreshCounters() {
  for (const auto& [id, hud] : _huds)
    if (hud) hud->RefreshOwnedBlockCount();
}

// Where nobody else would be left waiting, the way out is always shown.
void MatchHud::showExitButton() {
  const int32_t playType = GameGlobal::Instance().RoomInfo.playType;
  const bool alone = !_main->server().isOnline() || PlayTypeHelper::IsPlayTypeAI(playType);
  const bool watches = _main->IsWatcher() && !GameGlobal::Instance().isTeamTagObserver;
  const auto place = _stage->_uiRoot ? _stage->_uiRoot->find("AnchorTopRight/ai_mode_btn_exit") : nullptr;
  if (!place || !(alone || watches)) return;
  const auto made = engine::assets::instantiate("Prefab/tutorial/INGAME_TUTORIAL_BTN_EXIT", place.get());
  if (const auto button = made ? util::GetComponent<widget::Button>(*made, "btn_exit") : nullptr)
    button->clicked.set([this] { ingame_popup_manager::of(*_main).Show(INGAME_POPUP_TYPE::EXIT); }, this);
}

// New players are shown where to tap, during the first round.
void MatchHud::showRollGuide() {
  constexpr int32_t knowsByThen = 3;
  const auto place = _stage->_uiRoot ? _stage->_uiRoot->find("AnchorBottom/dice_button_guide") : nullptr;
  if (!place || !_main->server().isOnline() || GameGlobal::Instance().GetMyLevel() >= knowsByThen) return;
  const auto guide = engine::assets::instantiate("Prefab/tutorial/TOUTORIAL_TOUCH_EFFECT_NEW", place.get());
  if (!guide) return;
  place->setActive(true);
  engine::whenChanged([this] {
    return _main->IsFirstGameCycle() && _main->IsOwnerTurn() && !_main->IsAutoPlay &&
           _main->CurTurnPhase != ingame_main::TURN_PHASE::DICE_PHASE && _stage->_diceControl->IsActive();
  }).listen(*this, [guide](bool on) { guide->setActive(on); });
}

void MatchHud::begin() {
  _money->RefreshIngameRankUI();
  showExitButton();
  showRollGuide();
  object().getOrAdd<ExitMenu>().Init(*_stage);
  object().getOrAdd<AutoPlayButton>().Init(*_stage);
  const int32_t ability = _main->MapLogicInfo().mapAbilityID;
  if (ability == MAP_ABILITY_TYPE::MAT_8TH || ability == MAP_ABILITY_TYPE::MAT_8TH_EX)
    object().getOrAdd<ClockworkAlert>().Init(*_stage);
  auto& startMoney = object().getOrAdd<StartMoney>();
  startMoney.Init(*_stage, *this);
}
