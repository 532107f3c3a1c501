#include "items/info/skill_info.h"

#include "app/game_global.h"
#include "items/info/info_parts.h"
#include "ui/awaited_motions.h"
#include "ui/popup_manager.h"
#include "ui/popup_sounds.h"
#include "ui/popup_types.h"
#include "ui/template_class.h"
#include "ui/touch_blocker.h"
#include "widgets/measure.h"

using Large = POPUP_common_popup_skill_large;
using Page = POPUP_character_skill_info;

namespace {
const Popup<Large> large{"POPUP_common_popup_skill_large"};
const Popup<Page> page{"POPUP_character_skill_info"};
}  // namespace

engine::Ref<Large> Large::Show(std::shared_ptr<SkillCard> skillCard, const View& view) {
  const auto made = skillCard ? PopupManager::ShowPopupEx({.popupType = PopupType::SKILL_LARGE}) : nullptr;
  const auto popup = made ? made->get<Large>() : nullptr;
  if (popup) popup->Set(std::move(skillCard), view);
  return popup;
}

void Large::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack(&Large::OnButton_btn_close, "pivot/btn_close");
  items::onTap(*goBtnMove_, *this, [] { items::leaveFor(GameGlobal::SCENE::SCENE_SKILL); });
  util::WaitAnimation(goPivot_, "common_popup_in");
}

void Large::Set(std::shared_ptr<SkillCard> skillCard, const View& view) {
  goBtnMove_->setActive(view.showChangeSceneBtn);
  const bool transforms = view.isShowTransform && skillCard && skillCard->skillTransform();
  card().Initialize(std::move(skillCard));
  if (transforms) card().SetShowTransformAndButton(true);
  card().PlayEdition(view.nickName);
  goPivot_->setWorldPosition(view.goPivot
                                 ? widget::seenFrom(view.goPivot->worldPosition(), *view.goPivot, object())
                                 : object().worldPosition());
}

void Large::Set(std::shared_ptr<SkillCard> skillCard, const View& view, const Use& use) {
  card().UsedSkillParam = use.param;
  card().recordedTime = use.matchStart;
  Set(std::move(skillCard), view);
  card().SetShowTransformAndButton(use.isShowTransform);
  card().ActiveTransformBtn(!use.isHideTransformButton);
  card().ShowIconDesc(use.isShowTooltip);
}

void Large::OnButton_btn_close() {
  if (std::exchange(closing_, true)) return;
  const engine::Ref<Large> self = this;
  if (const auto closing = _cb) closing();
  util::PlayPopupOutSound();
  if (self) start(CoClose());
}

engine::Routine Large::CoClose() {
  co_await util::WaitAnimation(goPivot_, "common_popup_out");
  Close();
}

void Page::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack(&Page::OnButton_btn_close);
}

void Page::InitByIngame() {
  isInGame_ = true;
  InitBack(&Page::OnButton_btn_close);
  items::onTap(util::AddLockBack(object()), *this, [this] { OnButton_btn_close(); });
}

void Page::OnButton_btn_close() {
  if (!isInGame_) return Close();
  if (!object().activeInHierarchy()) return object().destroy();
  if (!std::exchange(_PopupInfo._isClosing, true)) start(CoClose());
}

engine::Routine Page::CoClose() {
  co_await util::WaitAnimation(engine::Ref<engine::Object>(object()), "common_popup_out");
  object().destroy();
}
