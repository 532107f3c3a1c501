#include "match/rejoin/reconnect.h"

#include "app/game_global.h"
#include "app/match_entry.h"
#include "core/player_options.h"
#include "core/sound_manager.h"
#include "engine/assets.h"
#include "engine/world.h"
#include "match/board/match_stage.h"
#include "match/core/gold_cow.h"
#include "match/core/held_cards.h"
#include "match/core/match_views.h"
#include "match/rejoin/snapshot.h"
#include "net/messages/match_turn.h"
#include "session/disconnect.h"
#include "ui/awaited_motions.h"

using engine::Routine;

namespace {

// The board stays in sight, as far as it had come; whatever was half done goes with the old views.
Routine Disconnect(ingame_main& main) {
  engine::World::current().time.scale = 1;
  global().HideLoadingPopup();
  gameState<MatchEntry>().end();  // the next login tells whether the match still runs

  main.state<Rejoining>() = {.isAwaited = true, .isSilent = true};
  main.IsAutoPlay = false;
  forgetTurn(main);
  main.state<GoldCow>() = {};
  handOf(main, main.CurrentMyPlayerID).cards.clear();
  co_await main.ShowAnew();
  main.StartPlaying();
  NetworkProcess::ConnectGameServer();
}

// Runs on no component: it ends the handlers and the views, and one of them may have asked for it.
Routine beginDisconnect(engine::Ref<ingame_main> main) {
  co_await engine::nextFrame();
  if (!main) co_return NetworkProcess::DisconnectInLobby(true);
  main->StopPlaying();
  main->start(Disconnect(*main), "Disconnect");
}

class Reconnect : public engine::Component {
 public:
  void created() override {
    main_ = object().get<ingame_main>();
    if (!main_->_isLoadEnd) state().isAwaited = matchEntry().isContinueGame || main_->IsWatcher();
    setSilent(state().isSilent);
    main_->loaded.listen(*this, [this] {
      if (state().isAwaited) ShowReconnectedInfo();
    });
    main_->at<RestoredMatchSounds>(*this, [this](RestoredMatchSounds) {
      state().isSilent = false;
      setSilent(false);
    });
    main_->at<BackInMatch>(*this, &Reconnect::showSuccess);
    main_->before<P_GC_GIVE_TURN>(*this, [this](const P_GC_GIVE_TURN&) { dismiss(); });
    main_->before<P_GC_GAME_END>(*this, [this](const P_GC_GAME_END&) { dismiss(); });
    main_->onArrival<P_GC_EXIT_PLAY>(*this, [this](const P_GC_EXIT_PLAY& p) {
      if (main_->IsLocalPlayer(p.userId)) dismiss();
    });
    connection().reconnecting.listen(*this, &Reconnect::comeBack);
    connection().reconnectFailed.listen(*this, &Reconnect::dismiss);
  }
  void destroyed() override { setSilent(false); }

 private:
  Rejoining& state() const { return main_->state<Rejoining>(); }

  // A login that ends in the match brings no account and no room. Who lacks either goes by the title, and is
  // brought back from there.
  void comeBack() const {
    const bool canResume = main_->server().isOnline() && !main_->IsWatcher() && main_->_isLoadEnd &&
                           global()._lobbyPacketReceiveFinished;
    if (!canResume) return NetworkProcess::DisconnectInLobby(true);
    engine::startFree(beginDisconnect(main_), "Disconnect");
  }

  void setSilent(bool on) {
    if (std::exchange(isSilent_, on) == on) return;
    SoundManager::SetMuteEffectSound(on || options::effectsMuted);
  }

  void ShowReconnectedInfo() {
    const auto root = object().get<MatchStage>()->_uiRoot;
    if (!root) return;
    reconnectedInfo_ =
        engine::assets::instantiate("Prefab/COMMON_RECONNECTED", root->find("AlwaysOnTop/Panel").get());
    util::WaitAnimation(reconnectedInfo_, "common_reconnecting");
  }

  void endWait() {
    state() = {};
    setSilent(false);
  }
  void dismiss() {
    endWait();
    if (reconnectedInfo_) reconnectedInfo_->setActive(false);
  }
  Routine showSuccess(BackInMatch) {
    endWait();
    co_await util::DelayDeactiveByAnimation(
        reconnectedInfo_, main_->IsWatcher() ? "common_watching_success" : "common_reconnected_success");
  }

  engine::Ref<ingame_main> main_;
  engine::Ref<engine::Object> reconnectedInfo_;
  bool isSilent_ = false;
};
const engine::ComponentClass<Reconnect> registered{"Reconnect"};
const MatchView<Reconnect> view{ViewOrder::reconnect};

}  // namespace
