// Logging out, and the guide for coming back with another account.
#include "app/game_global.h"
#include "engine/assets.h"
#include "engine/world.h"
#include "platform/front/login_device.h"
#include "platform/front/player_helpers.h"
#include "platform/front/tessly_controller.h"
#include "ui/awaited_motions.h"
#include "ui/gui_manager.h"
#include "ui/kit.h"

using engine::Object;
using widget::Button;

namespace {

// A logout that failed must not sign somebody else in at the next start.
void logOutToChooseAgain() {
  engine::settings::setInt(StoredSettingKeys::ORDER_ACCOUNT, 1);
  TesslyController::instance().Logout({}, [] {
    engine::settings::remove(StoredSettingKeys::ORDER_ACCOUNT);
    PopupManager::ShowToastID("logout_failed");
  });
}

class POPUP_common_popup_logout : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { PopupManager::ShowPopupEx({.popupType = PopupType::OPTION}), Close(); }, "btn_cancel");
    _goClose->setActive(false);
    _uiButtonAccount->clicked.set([this] { TesslyController::instance().OpenTesslyMain(), Close(); });
    _uiButtonLogout->clicked.set([this] {
      _PopupInfo.endAniOkAction = logOutToChooseAgain;
      Close(PopupInfo::EVENT_TYPE::OK);
    });
  }

 private:
  Bound<Button> _uiButtonAccount{this, "btn_account"}, _uiButtonLogout{this, "btn_logout"};
  Bound<Object> _goClose{this, "btn_close"};
};
const Popup<POPUP_common_popup_logout> logout{"POPUP_common_popup_logout"};

class POPUP_other_account : public engine::Component {
 public:
  void enabled() override {
    _close->clicked.set([this] { Close(); });
    _prev->clicked.set([this] { show((_index + pages - 1) % pages); });
    _next->clicked.set([this] { show((_index + 1) % pages); });
    _ok->clicked.set([this] {
      if (isClosing_) return;
      NetworkProcess::Send_CG_LOG_OTHER_LOGIN();
      logOutToChooseAgain();
      Close();
    });
    _backButtonEvent = BackButtonController::AddComponentEvent(*this, &POPUP_other_account::Close);
    show(0);
    util::WaitAnimation(object(), "common_popup_in");
  }
  void disabled() override { BackButtonController::Remove(_backButtonEvent); }

 private:
  static constexpr int pages = 3;

  void show(int page) {
    _index = page;
    _uiSpriteGuide->set(text::format("start/account_guide_img_0{0}", page + 1));
    _uiLabelGuide->setText(text::of(text::format("Account_tip{0}", page + 1)));
  }
  void Close() {
    if (!std::exchange(isClosing_, true)) start(vanish());
  }
  engine::Routine vanish() {
    co_await util::WaitAnimation(object(), "common_popup_out");
    object().destroy();
  }

  int _index = 0;
  bool isClosing_ = false;
  BackButtonController::Item _backButtonEvent;
  Bound<widget::Sprite> _uiSpriteGuide{this, "img_tip"};
  Bound<widget::Label> _uiLabelGuide{this, "label_box/Label"};
  Bound<Button> _close{this, "btn_close"}, _prev{this, "btn_prev"}, _next{this, "btn_next"},
      _ok{this, "btn_ok"};
};
const TemplateClass<POPUP_other_account> otherAccount{"POPUP_other_account", "POPUP_other_account"};

}  // namespace

void util::ShowOtherAccountPopup() {
  constexpr auto name = "POPUP_other_account";
  const bool isInMatch = GameGlobal::Instance().currentScene == GameGlobal::SCENE::SCENE_GAME;
  GUIManager* const gui = isInMatch ? nullptr : GUIManager::Instance();
  engine::Ref<Object> anchor = gui ? gui->_PivotAlwaysOnTop : nullptr;
  if (isInMatch)
    for (const auto& root : engine::World::current().roots())
      root->forEach([&](Object& one) { anchor = !anchor && one.name() == "AlwaysOnTop" ? one : anchor; });
  if (!anchor) return;

  engine::Ref<Object> guide = anchor->find(name);
  if (!guide && (guide = engine::assets::instantiate("Prefab/POPUP_other_account", anchor.get()))) {
    if (gui) gui->SetAlwaysOnTop(*guide);
    guide->getOrAdd<POPUP_other_account>();
  }
  if (guide) guide->setActive(true);
}
