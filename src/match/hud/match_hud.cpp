#include "match/hud/match_hud.h"

#include "app/game_global.h"
#include "core/game_state.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "engine/assets.h"
#include "engine/reactive.h"
#include "match/board/match_stage.h"
#include "match/core/match_views.h"
#include "match/core/room_rules.h"
#include "match/core/story_match.h"
#include "match/hud/auto_play_button.h"
#include "match/hud/buff_line.h"
#include "match/hud/exit_menu.h"
#include "match/hud/hud_identity.h"
#include "match/hud/ingame_hud.h"
#include "match/hud/map_mode_hud.h"
#include "match/hud/money_control.h"
#include "match/hud/pet_emoticon_panel.h"
#include "match/hud/restrict_alerts.h"
#include "match/hud/start_money.h"
#include "match/pieces/dice_control.h"
#include "match/popups/ingame_popup_manager.h"
#include "match/popups/popup_openers.h"
#include "net/messages/match_talk.h"
#include "platform/front/player_helpers.h"
#include "session/disconnect.h"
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
  MapModeHud::of(*_stage);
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
  _main->showState.listen(*this, &MatchHud::showState);
  _main->loaded.listen(*this, &MatchHud::begin);
  _main->played.listen(*this, [this](const PACKET_GAME_BASE&) { refreshCounters(); });
  _main->after<P_GC_EFFECT_SCRIPT>(*this, &MatchHud::playEffectScript);
  connection().latencyChanged.listen(*this, &MatchHud::UpdateLatency);
  ingame_popup_manager::of(*_main).liftHud.listen(*this, [this](bool up, engine::Ref<engine::Object> place) {
    if (up) _lifted = Of(_main->ViewerID());  // the turn may be somebody else's when it goes back
    return _lifted ? _lifted->MoveMyHud(up, std::move(place)) : engine::Pending();
  });
}

engine::Routine MatchHud::playEffectScript(P_GC_EFFECT_SCRIPT message) {
  using Type = Define::EFFECT_SCRIPT_TYPE;
  const int64_t value = message.addValues[0];
  if (message._effectType != Type::EFFECT_WAR_RESTRICT) co_return;
  const auto hud = Of(message.playerID);
  if (const auto place = hud ? hud->object().find("restrict_controller") : nullptr)
    place->getOrAdd<RestrictAlertController>().PushAlert(static_cast<int32_t>(value));
}

void MatchHud::UpdateLatency(int64_t latency) const {
  for (const auto& [id, hud] : _huds)
    if (hud) hud->UpdateLatency(latency);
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
  if (index < 0)
    engine::logError("ERROR: unknown play type : " +
                     std::to_string(GameGlobal::Instance().RoomInfo.playType));
  if (!made) return;
  if (const auto screen = _stage->_uiRoot->get<engine::ClipPlayer>(); screen && index == 3)
    screen->sample("make_room_for_hud_04", 0);
  _stage->_hudMainUI.at(index) = made;
  auto& hud = made->getOrAdd<UIIngameHud>();
  hud.SetupPlayerHUD(*_stage, player, index);
  _huds[player.PlayerID()] = hud;
  _money->Listen(player);
  made->getOrAdd<BuffLine>().Init(*_stage, player);

  player.msgGetTurn.listen(hud, [&hud](Player&) { hud.OnGetTurn(); });
  player.msgLostTurn.listen(hud, [&hud](Player&) { hud.OnLostTurn(); });
  player.mapAbilityGradeChanged.listen(hud, [&hud](Player&) { hud.RefreshMapAbilityGrade(); });
  player.buyoutCountChanged.listen(hud, [&hud](Player&) { hud.RefreshBuyoutHUD(); });
  player.wentBankrupt.listen(hud, [this, &hud](Player&) {
    hud.RefreshMarks();
    _money->RefreshIngameRankUI();
  });
  const auto showCountry = [this, &hud](Player& p, int32_t mcc) {
    hud.identity().ShowCountry(p, mcc, _main->IsLocalPlayer(p.PlayerID()));
  };
  player.countryChanged.listen(hud, showCountry);
  player.exitChanged.listen(hud, [&hud, showCountry](Player& p) {
    hud.RefreshMarks();
    showCountry(p, p.CountryCode());
  });
}

void MatchHud::refreshCounters() {
  for (const auto& [id, hud] : _huds) {
    if (!hud) continue;
    hud->RefreshOwnedBlockCount();
    hud->RefreshSkillCount();
  }
}

void MatchHud::showState() {
  constexpr int64_t latencyUntilKnown = 200;
  UpdateLatency(latencyUntilKnown);
  refreshCounters();
  _money->RefreshIngameRankUI();
  _money->ShowMoneyBox();
  if (const auto mover = Of(_main->_currentTurnUserId)) mover->OnGetTurn();
  auto& startMoney = object().getOrAdd<StartMoney>();
  startMoney.Init(*_stage, *this);
  startMoney.showState();

  const Player* own = _main->Viewer();
  if (const auto pet = _stage->_uiRoot ? _stage->_uiRoot->find("AnchorRight/pet_emoticon") : nullptr;
      pet && own)
    pet->getOrAdd<PetEmoticonPanel>().Init(own->EquipInfo());
}

// Where nobody else would be left waiting, the way out is always shown.
void MatchHud::showExitButton() {
  if (GameGlobal::Instance().isIngameTutorial) return;  // the lesson has its own
  const auto leaveBy = [this](const engine::Ref<engine::Object>& place) {
    if (const auto button = place ? place->inChildren<widget::Button>(true) : nullptr)
      button->clicked.set([this] { PopupOpeners::of(*_main).ShowExitPopup(); }, this);
  };
  if (!_stage->_uiRoot) return;
  if (gameState<StoryMatch>().isPlaying) {
    const auto button = _stage->_uiRoot->find("AnchorTopLeft/btn_story_mode_exit");
    if (button) button->setActive(util::IsClearIngameTutorial());
    return leaveBy(button);
  }
  const bool alone = !_main->server().isOnline() || IsAgainstComputer();
  const bool watches = _main->IsWatcher() && !GameGlobal::Instance().isTeamTagObserver;
  const auto place = _stage->_uiRoot->find("AnchorTopRight/ai_mode_btn_exit");
  if (place && (alone || watches))
    leaveBy(engine::assets::instantiate("Prefab/tutorial/INGAME_TUTORIAL_BTN_EXIT", place.get()));
}

// New players are shown where to tap, during the first round.
void MatchHud::showRollGuide() {
  constexpr int32_t knowsByThen = 3;
  const auto place = _stage->_uiRoot ? _stage->_uiRoot->find("AnchorBottom/dice_button_guide") : nullptr;
  if (!place || !_main->server().isOnline() || gameState<StoryMatch>().isPlaying ||
      GameGlobal::Instance().GetMyLevel() >= knowsByThen)
    return;
  const auto guide = engine::assets::instantiate("Prefab/tutorial/TOUTORIAL_TOUCH_EFFECT_NEW", place.get());
  if (!guide) return;
  place->setActive(true);
  engine::whenChanged([this] {
    return _main->IsFirstGameCycle() && _main->IsOwnerTurn() && !_main->IsAutoPlay &&
           _main->CurTurnPhase != ingame_main::TURN_PHASE::DICE_PHASE && _stage->_diceControl->IsActive();
  }).listen(*this, [guide](bool on) { guide->setActive(on); });
}

void MatchHud::begin() {
  showExitButton();
  showRollGuide();
  object().getOrAdd<ExitMenu>().Init(*_stage);
  object().getOrAdd<AutoPlayButton>().Init(*_stage);
}
