#include "match/hud/match_hud.h"

#include "app/game_global.h"
#include "core/game_state.h"
#include "data/records/rows_map.h"
#include "engine/assets.h"
#include "engine/reactive.h"
#include "match/board/match_stage.h"
#include "match/core/match_views.h"
#include "match/core/room_rules.h"
#include "match/core/story_match.h"
#include "match/core/turn_dice.h"
#include "match/hud/auto_play_button.h"
#include "match/hud/buff_line.h"
#include "match/hud/exit_menu.h"
#include "match/hud/hud_identity.h"
#include "match/hud/ingame_hud.h"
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
const MatchView<MatchHud> matchView{ViewOrder::hud};

}  // namespace

void MatchHud::created() {
  main_ = ingame_main::of(*this);
  stage_ = object().get<MatchStage>();
  money_ = object().add<money_control>();
  main_->boardLoaded.listen(*this, [this](engine::Object&) {
    money_->Init(*stage_, *this);
    for (const auto& block : main_->_blocks)
      block->ownerSet.listen(*this, [this](const BoardBlock&, int64_t) { refreshCounters(); });
  });
  main_->joined.listen(*this, [this](const Player& player) { join(player); });
  main_->showState.listen(*this, &MatchHud::showState);
  main_->loaded.listen(*this, &MatchHud::begin);
  main_->played.listen(*this, [this](const PACKET_GAME_BASE&) { refreshCounters(); });
  main_->after<P_GC_EFFECT_SCRIPT>(*this, &MatchHud::tellRestriction);
  connection().latencyChanged.listen(*this, &MatchHud::UpdateLatency);
  using Lift = ingame_popup_manager::Lift;
  ingame_popup_manager::of(*main_).liftHud.listen(*this, [this](Lift lift,
                                                                engine::Ref<engine::Object> place) {
    const bool up = lift != Lift::back;
    if (up) lifted_ = Of(main_->ViewerID());  // the turn may be somebody else's when it goes back
    return lifted_ ? lifted_->MoveMyHud(up, std::move(place), lift == Lift::upWithVey) : engine::Pending();
  });
}

void MatchHud::tellRestriction(const P_GC_EFFECT_SCRIPT& message) const {
  if (message._effectType != Define::EFFECT_SCRIPT_TYPE::EFFECT_WAR_RESTRICT) return;
  const auto hud = Of(message.playerID);
  if (const auto place = hud ? hud->object().find("restrict_controller") : nullptr)
    place->getOrAdd<RestrictAlertController>().PushAlert(static_cast<int32_t>(message.addValues[0]));
}

void MatchHud::UpdateLatency(int64_t latency) const {
  for (const auto& [id, hud] : huds_)
    if (hud) hud->UpdateLatency(latency);
}

engine::Ref<UIIngameHud> MatchHud::Of(int64_t playerID) const {
  const auto found = huds_.find(playerID);
  return found == huds_.end() ? nullptr : found->second;
}

void MatchHud::join(const Player& player) {
  const int32_t index = stage_->GetHUDIndex(player.PlayerID());
  if (index < 0) {
    engine::logError("ERROR: unknown play type : " + std::to_string(global().RoomInfo.playType));
    return;
  }
  const auto place = stage_->_uiRoot ? stage_->_uiRoot->find(UIIngameHud::anchorName(index)) : nullptr;
  const auto made =
      place ? engine::assets::instantiate(UIIngameHud::templatePath(index), place.get()) : nullptr;
  if (!made) return;
  constexpr int32_t fourth = 3;
  if (const auto screen = stage_->_uiRoot->get<engine::ClipPlayer>(); screen && index == fourth)
    screen->sample("make_room_for_hud_04", 0);
  stage_->_hudMainUI.at(index) = made;
  auto& hud = made->getOrAdd<UIIngameHud>();
  hud.SetupPlayerHUD(*stage_, player, index);
  huds_[player.PlayerID()] = hud;
  money_->Listen(player);
  made->getOrAdd<BuffLine>().Init(*stage_, player);
  follow(player, hud);
}

void MatchHud::follow(const Player& player, UIIngameHud& hud) {
  player.msgGetTurn.listen(hud, [this, &hud](const Player&) {
    hud.OnGetTurn();
    money_->RefreshIngameRankUI();
  });
  player.msgLostTurn.listen(hud, [&hud](const Player&) { hud.OnLostTurn(); });
  player.mapAbilityGradeChanged.listen(hud, [&hud](const Player&) { hud.RefreshMapAbilityGrade(); });
  player.buyoutCountChanged.listen(hud, [&hud](const Player&) { hud.RefreshBuyoutHUD(); });
  player.wentBankrupt.listen(hud, [this, &hud](const Player&) {
    hud.RefreshMarks();
    money_->RefreshIngameRankUI();
  });
  const auto showCountry = [this, &hud](const Player& p, int32_t mcc) {
    hud.identity().ShowCountry(p, mcc, main_->IsLocalPlayer(p.PlayerID()));
  };
  player.countryChanged.listen(hud, showCountry);
  player.exitChanged.listen(hud, [&hud, showCountry](const Player& p) {
    hud.RefreshMarks();
    showCountry(p, p.CountryCode());
  });
}

void MatchHud::refreshCounters() {
  for (const auto& [id, hud] : huds_) {
    if (!hud) continue;
    hud->RefreshOwnedBlockCount();
    hud->RefreshSkillCount();
  }
}

void MatchHud::showState() {
  UpdateLatency(util::latencyUntilKnown);
  refreshCounters();
  money_->RefreshIngameRankUI();
  money_->ShowMoneyBox();
  if (const auto mover = Of(main_->_currentTurnUserId)) mover->OnGetTurn();
  auto& startMoney = object().getOrAdd<StartMoney>();
  startMoney.Init(*stage_, *this);
  startMoney.showState();

  const Player* own = main_->Viewer();
  if (const auto pet = stage_->_uiRoot ? stage_->_uiRoot->find("AnchorRight/pet_emoticon") : nullptr;
      pet && own)
    pet->getOrAdd<PetEmoticonPanel>().Init(own->EquipInfo());
}

// Where nobody else would be left waiting, the way out is always shown.
void MatchHud::showExitButton() {
  if (global().isIngameTutorial) return;  // the lesson has its own
  const auto leaveBy = [this](const engine::Ref<engine::Object>& place) {
    if (const auto button = place ? place->inChildren<widget::Button>(true) : nullptr)
      button->clicked.set([this] { PopupOpeners::of(*main_).ShowExitPopup(); }, this);
  };
  if (!stage_->_uiRoot) return;
  if (gameState<StoryMatch>().isPlaying) {
    const auto button = stage_->_uiRoot->find(wayOutOfStory);
    if (button) button->setActive(util::IsClearIngameTutorial());
    return leaveBy(button);
  }
  const bool alone = !main_->server().isOnline() || IsAgainstComputer();
  const bool watches = main_->IsWatcher() && !global().isTeamTagObserver;
  const auto place = stage_->_uiRoot->find(usualWayOut);
  if (place && (alone || watches))
    leaveBy(engine::assets::instantiate("Prefab/tutorial/INGAME_TUTORIAL_BTN_EXIT", place.get()));
}

// New players are shown where to tap, during the first round.
void MatchHud::showRollGuide() {
  constexpr int32_t knowsByThen = 3;
  const auto place = stage_->_uiRoot ? stage_->_uiRoot->find("AnchorBottom/dice_button_guide") : nullptr;
  if (!place || !main_->server().isOnline() || gameState<StoryMatch>().isPlaying ||
      global().GetMyLevel() >= knowsByThen ||
      (global().IsAutoMatch() && main_->IsAutoMatchGame(global().RoomInfo.playType)))
    return;
  const auto guide = engine::assets::instantiate("Prefab/tutorial/TOUTORIAL_TOUCH_EFFECT_NEW", place.get());
  if (!guide) return;
  place->setActive(true);
  engine::whenChanged([this] {
    const dice_control& dice = *stage_->_diceControl;
    return main_->IsFirstGameCycle() && mayStillRoll(*main_) && dice.IsActive() && !dice.IsRollBtnLock;
  }).listen(*this, [guide](bool on) { guide->setActive(on); });
}

void MatchHud::begin() {
  showExitButton();
  showRollGuide();
  object().getOrAdd<ExitMenu>().Init(*stage_);
  object().getOrAdd<AutoPlayButton>().Init(*stage_);
}
