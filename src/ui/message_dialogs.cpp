#include "ui/message_dialogs.h"

#include "engine/log.h"
#include "text/string_manager.h"
#include "ui/popup_manager.h"
#include "ui/template_class.h"
#include "widgets/listener.h"
#include "widgets/panel.h"

using EVENT_TYPE = PopupInfo::EVENT_TYPE;

namespace {

const Popup<POPUP_common_popup_resize_ok> ok{"POPUP_common_popup_resize_ok"};
const Popup<POPUP_common_popup_resize_title_ok> titleOk{"POPUP_common_popup_resize_title_ok"};
const Popup<POPUP_common_popup_resize_yes_no> yesNo{"POPUP_common_popup_resize_yes_no"};

std::string caption(const std::string& key) { return StringManager::Instance().GetString(key); }

void run(const std::function<void()>& action) {
  if (action) action();
}

}  // namespace

// --- read

void POPUP_common_popup_resize_ok::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack(&POPUP_common_popup_resize_ok::OnButton_btn_ok, "Anchor/btn_ok");
  engine::log("OK popup OnInitialized: " + _PopupInfo.message);
  _lblOk->setText(caption(_PopupInfo.okBtnName));
  _lblMessage->setText(_PopupInfo.message);
}

void POPUP_common_popup_resize_ok::OnButton_btn_ok() {
  const engine::Ref<POPUP_Base> self(this);
  run(_PopupInfo.okAction);
  if (self) Close();
}

void POPUP_common_popup_resize_ok::SetDisconnectPopupMode() {
  object().getOrAdd<widget::Panel>().setDepth(1000);
  if (const auto board = object().find("back_board"))
    if (const auto panel = board->get<widget::Panel>()) panel->setDepth(999);
}

void POPUP_common_popup_resize_title_ok::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack(&POPUP_common_popup_resize_title_ok::OnButton_btn_ok, "Anchor/btn_ok");
  _lblTitle->setText(_PopupInfo.taskName);
  _lblOk->setText(caption(_PopupInfo.okBtnName));
  _lblMessage->setText(_PopupInfo.message);
}

void POPUP_common_popup_resize_title_ok::OnButton_btn_ok() {
  const engine::Ref<POPUP_Base> self(this);
  run(_PopupInfo.okAction);
  if (self) PopupManager::ClosePopupEx(&object());
}

// --- a question

void POPUP_common_popup_resize_yes_no::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack(&POPUP_common_popup_resize_yes_no::OnButton_btn_no, "Anchor/btn_cancel");
  if (const auto yes = object().find("Anchor/btn_ok"))
    widget::Listener::of(*yes).click.set([this](engine::Object&) { OnButton_btn_yes(); }, this);

  const bool two = _PopupInfo.use_two_label;
  _lblYes->setText(caption(_PopupInfo.okBtnName));
  _lblNo->setText(caption(_PopupInfo.cancelBtnName));
  _go_two_message_root->setActive(two);
  _lblMessage->object().setActive(!two);
  _lblMessage->setText(_PopupInfo.message);
  _lblTwoMessage[0]->setText(_PopupInfo.message);
  _lblTwoMessage[1]->setText(_PopupInfo.message2);

  // Purchases and upgrades ask with more on the dialog, and can show their odds.
  _goBtnProbability->setActive(false);
  if (_PopupInfo.arg.has_value()) engine::notBuilt("POPUP_common_popup_resize_yes_no.arg");
}

void POPUP_common_popup_resize_yes_no::OnButton_btn_yes() {
  const engine::Ref<POPUP_Base> self(this);
  run(_PopupInfo.okAction);
  if (self) Close(EVENT_TYPE::OK);
}

void POPUP_common_popup_resize_yes_no::OnButton_btn_no() {
  const engine::Ref<POPUP_Base> self(this);
  run(_PopupInfo.cancelAction);
  if (self) PopupManager::ClosePopupEx(&object(), EVENT_TYPE::CANCEL);
}

void POPUP_common_popup_resize_yes_no::SetYesLabel(std::string_view stringKey) {
  _lblYes->setText(caption(std::string(stringKey)));
}
