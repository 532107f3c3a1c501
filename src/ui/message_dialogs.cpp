#include "ui/message_dialogs.h"

#include "engine/log.h"
#include "text/text_of.h"
#include "ui/back_board.h"
#include "ui/template_class.h"
#include "widgets/button.h"
#include "widgets/panel.h"

using OkDialog = POPUP_common_popup_resize_ok;

namespace {

const Popup<OkDialog> ok{"POPUP_common_popup_resize_ok"};

// Calls an action of the request. False when the action has taken the popup away.
bool callBeforeClosing(POPUP_Base& popup, std::function<void()> action) {
  const engine::Ref<POPUP_Base> self(popup);
  if (action) action();
  return self.alive();
}

class POPUP_common_popup_resize_title_ok : public OkDialog {
 public:
  void OnInitialized() override {
    OkDialog::OnInitialized();
    lblTitle_->setText(_PopupInfo.taskName);
  }

 private:
  Bound<widget::Label> lblTitle_{this, "Anchor/title_Bg/label"};
};
const Popup<POPUP_common_popup_resize_title_ok> titleOk{"POPUP_common_popup_resize_title_ok"};

// Offers one more slot; its argument is the price in diamonds.
class POPUP_common_popup_resize_open_slot : public PopupWith<int64_t> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); }, "Anchor/btn_close");
    engine::log("OK popup OnInitialized: " + _PopupInfo.message);
    lblPrice_->setText(std::to_string(arg()));
    lblMessage_->setText(_PopupInfo.message);
    btnCrystal_->clicked.set([this] {
      if (callBeforeClosing(*this, _PopupInfo.okAction)) Close();
    });
  }

 private:
  Bound<widget::Label> lblMessage_{this, "Anchor/label_open"};
  Bound<widget::Button> btnCrystal_{this, "Anchor/btn_crystal"};
  Bound<widget::Label> lblPrice_{this, "Anchor/btn_crystal/crystal/lblPrice"};
};
const Popup<POPUP_common_popup_resize_open_slot> openSlot{"POPUP_common_popup_resize_open_slot"};

// Asks before something is broken down. The template has a question of its own.
class POPUP_common_popup_resize_yes_no_decom : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack({}, "Anchor/btn_cancel");
    btnYes_->clicked.set([this] { Accept(); });
    if (!_PopupInfo.message.empty()) question_->setText(_PopupInfo.message);
  }

 private:
  Bound<widget::Button> btnYes_{this, "Anchor/btn_ok"};
  Bound<widget::Label> question_{this, "Anchor/label"};
};
const Popup<POPUP_common_popup_resize_yes_no_decom> decomposition{"POPUP_common_popup_resize_yes_no_decom"};

}  // namespace

void OkDialog::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack(&OkDialog::OnButton_btn_ok, "Anchor/btn_ok");
  engine::log("OK popup OnInitialized: " + _PopupInfo.message);
  lblOk_->setText(text::of(_PopupInfo.okBtnName));
  lblMessage_->setText(_PopupInfo.message);
}

void OkDialog::OnButton_btn_ok() {
  if (callBeforeClosing(*this, _PopupInfo.okAction)) Close();
}

void OkDialog::SetDisconnectPopupMode() {
  object().getOrAdd<widget::Panel>().setDepth(1000);
  if (const auto board = backBoardOf(object()))
    if (const auto panel = board->get<widget::Panel>()) panel->setDepth(999);
}
