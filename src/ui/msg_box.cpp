#include "ui/msg_box.h"

#include "engine/assets.h"
#include "engine/world.h"
#include "ui/awaited_motions.h"
#include "widgets/button.h"
#include "widgets/label.h"
#include "widgets/make.h"
#include "widgets/panel.h"

using engine::Object;
using engine::Ref;

namespace {

const engine::ComponentClass<MsgBox> registered{"MsgBox"};

void setLabel(const Object& box, std::string_view child, std::string_view text) {
  if (const auto part = box.findDeep(child))
    if (const auto label = part->get<widget::Label>()) label->setText(text);
}

}  // namespace

std::string MsgBox::GetMsgName(MSGTYPE popup, MSGSIZE popupSize) {
  if (popupSize < SIZE_L || popupSize > SIZE_S) return {};
  return std::string("UI_Prefab/Common_popup/popup_") + "LMS"[popupSize] + "_Type0" + std::to_string(popup);
}

MsgBox& MsgBox::Main() {
  const Ref<Object> found = engine::World::current().find("MainMessage");
  return (found ? *found : Object::create("MainMessage")).getOrAdd<MsgBox>();
}

Ref<Object> MsgBox::ShowMsg(MSGTYPE popup, MSGSIZE popupSize, std::string_view title, std::string_view msg,
                            MsgDelegate callBack, bool isLock) {
  const Ref<Object> parent = engine::World::current().find("UI Root/Camera");
  const Ref<Object> box = parent ? widget::addTemplate(*parent, GetMsgName(popup, popupSize)) : nullptr;
  if (!box) return {};
  widget::Collider& collider = widget::addWidgetCollider(*box);
  if (isLock) {
    collider.center = {};
    collider.size = {10000, 10000, 0};
    widget::Sprite& backdrop = widget::addSprite(*box, "CommonAtlas", "frame_blackBox_alpha");
    backdrop.setSize(10000, 10000);
    backdrop.setAlpha(0.6f);
  }
  box->getOrAdd<widget::Panel>().setDepth(100000);
  for (const auto& button : box->allInChildren<widget::Button>(true))
    button->clicked.add([this, box, name = button->object().name()] { OnClickBtn(*box, name); }, this);
  if (const auto player = box->get<engine::ClipPlayer>()) player->play("popup_in");
  delegateList_.try_emplace(box->id(), std::move(callBack));
  SetTitle(*box, title);
  SetMsg(*box, msg);
  return box;
}

void MsgBox::OnClickBtn(Object& box, const std::string& button) {
  const auto names = [&](const char* part) { return button.find(part) != button.npos; };
  if (!names("btn_close") && !names("btn_ok") && !names("btn_cancel")) return;
  const MSG answer = names("btn_close") ? MSG::CLOSE : names("btn_ok") ? MSG::YES : MSG::NO;
  const auto found = delegateList_.find(box.id());
  if (found == delegateList_.end() || !found->second) return CloseMsg(box);
  const MsgDelegate asked = found->second;  // it may close the box
  asked(box, answer);
}

void MsgBox::CloseMsg(Object& box) {
  delegateList_.erase(box.id());
  start(closing(box));
}

engine::Routine MsgBox::closing(Ref<Object> box) {
  co_await util::WaitAnimation(box, "popup_out");
  if (box) box->destroy();
}

void MsgBox::SetTitle(const Object& box, std::string_view title) { setLabel(box, "txt_title", title); }
void MsgBox::SetMsg(const Object& box, std::string_view msg) { setLabel(box, "txt_body", msg); }
