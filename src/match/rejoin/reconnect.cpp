#include "match/rejoin/reconnect.h"

#include "app/game_global.h"
#include "core/sound_manager.h"
#include "core/stored_setting_keys.h"
#include "engine/assets.h"
#include "engine/settings.h"
#include "engine/world.h"
#include "match/board/match_stage.h"
#include "match/core/gold_cow.h"
#include "match/core/held_cards.h"
#include "match/core/match_views.h"
#include "match/entry/match_making.h"
#include "match/rejoin/snapshot.h"
#include "net/messages/match_turn.h"
#include "session/disconnect.h"
#include "ui/awaited_motions.h"

using engine::Routine;

namespace {

// The board stays in sight, as far as it had come; whatever was half done goes with the old views.
Routine Disconnect(ingame_main& main) {
  GameGlobal& global = GameGlobal::Instance();
  engine::World::current().time.scale = 1;
  global.HideLoadingPopup();
  global.isContinueGame = false;  // the next login tells whether the match still runs
  matchMaking().awaitingStart.end();

  main.state<Rejoining>() = {.isAwaited = true, .isSilent = true};
  main.IsAutoPlay = false;
  forgetTurn(main);
  main.state<GoldCow>() = {};
  handOf(main, main.CurrentMyPlayerID).cards.clear();
  co_await main.ShowAnew();
  main.StartPlaying();
  NetworkProcess::ConnectGameServer();
}

// On no component: a handler may ask for it, and handlers and views end with it.
Routine beginDisconnect(engine::Ref<ingame_main> main) {
  co_await engine::nextFrame();
  if (!main) co_return NetworkProcess::DisconnectInLobby(true);
  main->StopPlaying();
  main->start(Disconnect(*main), "Disconnect");
}

class Reconnect : public engine::Component {
 public:
  void created() override {
    _main = object().get<ingame_main>();
    if (!_main->_isLoadEnd) state().isAwaited = GameGlobal::Instance().isContinueGame || _main->IsWatcher();
    setSilent(state().isSilent);
    _main->loaded.listen(*this, [this] {
      if (state().isAwaited) ShowReconnectedInfo();
    });
    _main->at<RestoredMatchSounds>(*this, [this](RestoredMatchSounds) {
      state().isSilent = false;
      setSilent(false);
    });
    _main->at<BackInMatch>(*this, &Reconnect::showSuccess);
    _main->before<P_GC_GIVE_TURN>(*this, [this](const P_GC_GIVE_TURN&) { dismiss(); });
    _main->before<P_GC_GAME_END>(*this, [this](const P_GC_GAME_END&) { dismiss(); });
    _main->onArrival<P_GC_EXIT_PLAY>(*this, [this](const P_GC_EXIT_PLAY& p) {
      if (_main->IsLocalPlayer(p.userId)) dismiss();
    });
    connection().reconnecting.listen(*this, &Reconnect::comeBack);
    connection().reconnectFailed.listen(*this, &Reconnect::dismiss);
  }
  void destroyed() override { setSilent(false); }

 private:
  Rejoining& state() const { return _main->state<Rejoining>(); }

  // A login that ends in the match brings no account and no room. Who lacks either goes by the title, and is
  // brought back from there.
  void comeBack() const {
    const bool canResume = _main->server().isOnline() && !_main->IsWatcher() && _main->_isLoadEnd &&
                           GameGlobal::Instance()._lobbyPacketReceiveFinished;
    if (!canResume) return NetworkProcess::DisconnectInLobby(true);
    engine::startFree(beginDisconnect(_main), "Disconnect");
  }

  void setSilent(bool on) {
    if (std::exchange(isSilent_, on) == on) return;
    SoundManager::SetMuteEffectSound(on || engine::settings::getInt(StoredSettingKeys::SOUND_SET) != 0);
  }

  void ShowReconnectedInfo() {
    const auto root = object().get<MatchStage>()->_uiRoot;
    if (!root) return;
    _reconnectedInfo =
        engine::assets::instantiate("Prefab/COMMON_RECONNECTED", root->find("AlwaysOnTop/Panel").get());
    util::WaitAnimation(_reconnectedInfo, "common_reconnecting");
  }

  void endWait() {
    state() = {};
    setSilent(false);
  }
  void dismiss() {
    endWait();
    if (_reconnectedInfo) _reconnectedInfo->setActive(false);
  }
  Routine showSuccess(BackInMatch) {
    endWait();
    co_await util::DelayDeactiveByAnimation(
        _reconnectedInfo, _main->IsWatcher() ? "common_watching_success" : "common_reconnected_success");
  }

  engine::Ref<ingame_main> _main;
  engine::Ref<engine::Object> _reconnectedInfo;
  bool isSilent_ = false;
};
const engine::ComponentClass<Reconnect> registered{"Reconnect"};
const MatchView<Reconnect> view{1400};

}  // namespace
