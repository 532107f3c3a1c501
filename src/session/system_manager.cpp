#include "session/system_manager.h"

#include "app/game_global.h"
#include "core/build_setting.h"
#include "core/debug_console.h"
#include "core/mlog.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_limit.h"
#include "engine/input.h"
#include "rules/tournament_rules.h"
#include "session/disconnect.h"
#include "text/text_of.h"

namespace {

// Counts the corner that the finger has reached, if it is the stroke's next one. True at the last. The stroke
// runs clockwise from the top left, or as the mirror image of that.
bool advance(int& passed, engine::Vec2 pixels, bool isMirrored) {
  constexpr float near = 0.2f, far = 0.8f;
  const float x = pixels.x / float(engine::Screen::width()), y = pixels.y / float(engine::Screen::height());
  const bool wantsLeft = (passed == 0 || passed == 3) != isMirrored, wantsTop = passed < 2;
  if (!(wantsLeft ? x <= near : x >= far) || !(wantsTop ? y >= far : y <= near)) return false;
  passed = (passed + 1) % 4;
  return passed == 0;
}

}  // namespace

SystemManager& SystemManager::Instance() {
  static engine::Ref<SystemManager> instance;
  if (!instance) {
    auto& container = engine::Object::create("SystemManagerContainer");
    container.keepAcrossScenes();
    instance = container.add<SystemManager>();
    DebugConsole::Instance().Init();
    MLog::Log("SystemManager was created");
  }
  return *instance;
}

void SystemManager::started() { engine::Input::get().setMultiTouch(false); }

void SystemManager::update() {
  if (tables().isLoad) watchIdleTime();
  const auto touches = engine::Input::get().touches();
  if (touches.size() != 1) return;
  lastTouchElapsed_ = 0;
  const engine::Touch& touch = touches.front();
  if (touch.phase != engine::TouchPhase::moved && touch.phase != engine::TouchPhase::stationary) {
    consoleCorners_ = showLogCorners_ = 0;
    return;
  }
  if (advance(consoleCorners_, touch.position, false)) DebugConsole::Instance().Open(false);
  if (advance(showLogCorners_, touch.position, true) && global().isIn(SCENE::SCENE_LOGIN)) {
    BuildSetting::_isShowLog = true;
    MLog::SetLogEnable(true);
    MLog::Log("Force Set isShowLog = true ");
  }
}

void SystemManager::watchIdleTime() {
  const bool mayRest = global().isIn(SCENE::SCENE_NONE, SCENE::SCENE_LOGIN, SCENE::SCENE_GAME);
  lastTouchElapsed_ = mayRest ? 0 : lastTouchElapsed_ + engine::World::current().time.frame;
  const int32_t timeOut = uiLimit(UIDefine::TIME_OUT);
  if (mayRest || lastTouchElapsed_ <= timeOut) return;
  lastTouchElapsed_ = 0;
  // Who is without a connection already has been told why. Without one, nobody is called to their match in a contest.
  if (global().IsAutoMatch() || connection()._showDisconnectPopup || util::isOwnMatchNear(timeOut)) return;
  // The screen behind the popup is of no use without a connection, so nothing that opens by itself may take its
  // place, and its OK begins anew.
  NetworkProcess::ShowDismissal(text::of("TIME_OUT_DISCONNECT"));
}
