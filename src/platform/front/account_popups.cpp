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
#include "ui/popup_types.h"

using engine::Object;
using widget::Button;

// After a failed logout the account stays, so the next start must not ask for another.
void util::logOutToChooseAgain(std::function<void()> then) {
  StoredSettingKeys::ORDER_ACCOUNT.set(true);
  TesslyController::instance().Logout(std::move(then), [] {
    StoredSettingKeys::ORDER_ACCOUNT.forget();
    PopupManager::ShowToastID("logout_failed");
  });
}

namespace {

class POPUP_common_popup_logout : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack(
        [this] {
          PopupManager::ShowPopupEx({.popupType = PopupType::OPTION});
          Close();
        },
        "btn_cancel");
    goClose_->setActive(false);
    uiButtonAccount_->clicked.set([this] {
      TesslyController::instance().OpenTesslyMain();
      Close();
    });
    uiButtonLogout_->clicked.set([this] {
      _PopupInfo.endAniOkAction = [] { util::logOutToChooseAgain(); };
      Close(PopupInfo::EVENT_TYPE::OK);
    });
  }

 private:
  Bound<Button> uiButtonAccount_{this, "btn_account"}, uiButtonLogout_{this, "btn_logout"};
  Bound<Object> goClose_{this, "btn_close"};
};
const Popup<POPUP_common_popup_logout> logout{"POPUP_common_popup_logout"};

class POPUP_other_account : public engine::Component {
 public:
  void enabled() override {
    close_->clicked.set([this] { Close(); });
    prev_->clicked.set([this] { show((index_ + pages - 1) % pages); });
    next_->clicked.set([this] { show((index_ + 1) % pages); });
    ok_->clicked.set([this] {
      if (isClosing_) return;
      NetworkProcess::Send_CG_LOG_OTHER_LOGIN();
      util::logOutToChooseAgain();
      Close();
    });
    backButtonEvent_ = BackButtonController::AddComponentEvent(*this, &POPUP_other_account::Close);
    show(0);
    util::WaitAnimation(object(), "common_popup_in");
  }
  void disabled() override { BackButtonController::Remove(backButtonEvent_); }

 private:
  static constexpr int pages = 3;

  void show(int page) {
    index_ = page;
    uiSpriteGuide_->set(text::format("start/account_guide_img_0{0}", page + 1));
    uiLabelGuide_->setText(text::of(text::format("Account_tip{0}", page + 1)));
  }
  void Close() {
    if (!std::exchange(isClosing_, true)) start(vanish());
  }
  engine::Routine vanish() {
    co_await util::WaitAnimation(object(), "common_popup_out");
    object().destroy();
  }

  int index_ = 0;
  bool isClosing_ = false;
  BackButtonController::Item backButtonEvent_;
  Bound<widget::Sprite> uiSpriteGuide_{this, "img_tip"};
  Bound<widget::Label> uiLabelGuide_{this, "label_box/Label"};
  Bound<Button> close_{this, "btn_close"}, prev_{this, "btn_prev"}, next_{this, "btn_next"},
      ok_{this, "btn_ok"};
};
const TemplateClass<POPUP_other_account> otherAccount{"POPUP_other_account", "POPUP_other_account"};

// The place for what lies above everything else in a match. Outside of matches GUIManager has such a place.
engine::Ref<Object> topAnchorOfMatch() {
  engine::Ref<Object> anchor;
  for (const auto& root : engine::World::current().roots())
    root->forEach([&anchor](Object& one) {
      if (!anchor && one.name() == "AlwaysOnTop") anchor = one;
    });
  return anchor;
}

}  // namespace

void util::ShowOtherAccountPopup() {
  GUIManager* const gui = global().isInMatch() ? nullptr : GUIManager::Instance();
  const engine::Ref<Object> anchor = gui ? gui->_PivotAlwaysOnTop : topAnchorOfMatch();
  if (!anchor) return;
  if (const engine::Ref<Object> shownBefore = anchor->find("POPUP_other_account"))
    return shownBefore->setActive(true);

  const engine::Ref<Object> guide = engine::assets::instantiate("Prefab/POPUP_other_account", anchor.get());
  if (!guide) return;
  constexpr int inFront = 450;  // of everything that a lesson shows
  if (gui)
    gui->SetAlwaysOnTop(*guide);
  else
    guide->getOrAdd<widget::Panel>().setDepth(inFront);
  guide->getOrAdd<POPUP_other_account>();
  guide->setActive(true);
}
