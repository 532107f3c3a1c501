#include "app/game_global.h"

#include "app/device_checks.h"
#include "app/lobby_state.h"
#include "core/build_setting.h"
#include "core/game_state.h"
#include "core/graphics.h"
#include "core/mlog.h"
#include "core/sound_manager.h"
#include "data/tables/data_manager.h"
#include "engine/app.h"
#include "engine/flag_text.h"
#include "engine/log.h"
#include "engine/world.h"
#include "platform/sdk/google_pc.h"

namespace {

std::unique_ptr<GameGlobal>& instance() {
  static std::unique_ptr<GameGlobal> instance;
  return instance;
}

// The PC edition shows the player what the keys do.
void nameKeys() {
  std::vector<Tessly::GoogleInputGroup> groups;
  for (const auto& group : InputSDKMappingProvider().OnProvideInputMap().groups) {
    auto& named = groups.emplace_back(Tessly::GoogleInputGroup{group.label, {}}).mGoogleInputActions;
    for (const auto& action : group.actions)
      named.push_back({action.label, action.id, action.keyCodes, action.mouseActions});
  }
  Tessly::GooglePC::SetInputKeyMapping(groups);
}

// Lives as long as the program, while scenes come and go.
class GameGlobalContainer : public engine::Component {
 public:
  void started() override {
    SoundManager::CheckPlayerPrefs();
    MLog::SetMaxLineLength(1024);
    const bool wasAskedFor = !loggedAccount.get().empty();
    if (BuildSetting::_isShowLog || wasAskedFor) MLog::SetLogEnable(true);
    if (util::IsGooglePlayPC()) nameKeys();
  }
  void paused(bool isPause) override {
    engine::log(std::string("OnApplicationPause(): ") + engine::flagText(isPause));
    lobbyState()._RestoreItemExecuted = false;  // something may have been bought in the store meanwhile
    stop("SoundWaitforSecond");
    if (isPause) {
      SoundManager::SetMuteBGM(true);
      SoundManager::SetMuteEffectSound(true);
    } else {
      start(SoundWaitforSecond(), "SoundWaitforSecond");
    }
  }

 private:
  engine::Routine SoundWaitforSecond() {
    co_await engine::seconds(1);
    SoundManager::CheckPlayerPrefs();
  }
};
const engine::ComponentClass<GameGlobalContainer> registered{"GameGlobalContainer"};

}  // namespace

GameGlobal& GameGlobal::Instance() {
  if (!instance()) instance().reset(new GameGlobal);
  return *instance();
}

void GameGlobal::DoReset() {
  dropGameState();
  instance().reset();
}

void GameGlobal::FollowApplication() {
  auto& container = engine::Object::create("GameGlobalContainer");
  container.keepAcrossScenes();
  container.add<GameGlobalContainer>();
}

void GameGlobal::SetFrameRate() {
  engine::App::setFrameRate(options::graphics.get() == options::Graphics::high ? 60 : 30);
}

int32_t GameGlobal::GetMyLevel() const { return DataManager::get().ExpToUserLevel(OwnerInfo.exp); }
