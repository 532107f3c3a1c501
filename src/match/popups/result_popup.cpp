#include "match/popups/result_popup.h"

#include "app/game_global.h"
#include "match/core/ingame_main.h"
#include "match/local/local_match.h"
#include "match/popups/ingame_popup_manager.h"
#include "widgets/listener.h"

namespace {

const TemplateClass<popup_result> registered{"popup_result", "INGAME_RESULT_FREE_WIN"};
const TemplateUseOf<popup_result> lost{"INGAME_RESULT_FREE_LOSE"};

}  // namespace

void popup_result::Init(ingame_main& main, bool isWin, const std::string& title) {
  _main = main;
  ingame_popup_manager::of(main).ActiveBaseUI(false);
  _win->setActive(isWin);
  _lose->setActive(!isWin);
  if (!title.empty()) _winTitle->setText(title);
  _autoMatchObj->setActive(false);
  _share->setActive(false);  // there is nobody yet to share it with
  _quickStart->clicked.set([this] { QuickStart(); }, this);
  start(CloseByTap());
  _backButtonEvent = BackButtonController::AddComponentEvent(*this, &popup_result::Close);
}

// Not by a tap that was still meant for the match.
engine::Routine popup_result::CloseByTap() {
  co_await engine::seconds(1);
  for (const engine::Ref<engine::Object>& place :
       {engine::Ref<engine::Object>(object()), object().find("touch")})
    if (place) widget::Listener::of(*place).click.set([this](engine::Object&) { Close(); }, this);
}

void popup_result::QuickStart() {
  if (_main->UseDummyServer) return playLocalMatchAgain();
  ingame_popup_manager::of(*_main).Show(INGAME_POPUP_TYPE::QUICK_START);
}

void popup_result::Close() {
  ingame_popup_manager::of(*_main).ActiveBaseUI(true);
  GameGlobal::Instance().OutMatchRoom();
  GameGlobal::Instance().ChangeScene(GameGlobal::SCENE::SCENE_LOBBY);
  object().setActive(false);
  object().destroy();
}

void popup_result::destroyed() { BackButtonController::Remove(_backButtonEvent); }
