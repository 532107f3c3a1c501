#include "guild/emblems/emblem_widget.h"

#include "app/guild_manager.h"
#include "core/time_manager.h"
#include "data/records/rows_guild.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "guild/guild_texts.h"
#include "guild/shared/guild_requests.h"
#include "text/string_manager.h"
#include "ui/find.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/questions.h"

namespace {

constexpr engine::Color lacking{1, 0, 0, 1}, enough{184 / 255.0F, 131 / 255.0F, 1, 1},
    asleep{56 / 255.0F, 56 / 255.0F, 56 / 255.0F, 1};

}  // namespace

int64_t emblemPoints() { return guild()._guildEmblemInfo ? guild()._guildEmblemInfo->emblemChargePoint : 0; }

int32_t GUIGuildEmblemInfo::emblemID() const { return emblemInfo_->emblemID; }

std::string GUIGuildEmblemInfo::effect() const { return emblemBuffText(guild().emblemBuff(emblemID())); }

void GUIGuildEmblemInfo::Initialize(const GUILD_EMBLEM_INFO& emblem, engine::Object& bubble) {
  emblemInfo_ = &emblem;
  goEmblemInfo_ = &bubble;
  items::onTap(object(), *this, [this] { goEmblemInfo_->setActive(!goEmblemInfo_->active()); });
  items::onTap(*goBtnInfo_, *this, [this] {
    PopupManager::ShowPopupEx({.popupType = PopupType::GUILD_POPUP_EMBLEM_INFO, .arg = *emblemInfo_});
  });
  items::onTap(*goBtnOn_, *this, [this] { OnButton_btn_ActiveEmblem(); });
  SetInfo();
}

void GUIGuildEmblemInfo::SetInfo() {
  spriteGauge_->setFillAmount(0);
  textureIcon_->setPath(
      StringManager::GetFullTextureName(UITEXTURE_PATH_TYPE::SHOP, emblemInfo_->iconResource.view()));
  lblActivePoint_->setText(std::to_string(emblemInfo_->activePoint));
  lblActivePoint_->setColor(emblemPoints() < emblemInfo_->activePoint ? lacking : enough);
  goEmblemInfo_->setActive(false);
  util::GetComponent<widget::Label>(*goEmblemInfo_, "title")->setText(text::of(emblemInfo_->nameStringIndex));
  util::GetComponent<widget::Label>(*goEmblemInfo_, "label")->setText(effect());

  stop("CoGuildEmblemActive");
  const bool isActive = guild().IsEmblemActive(emblemID());
  goBtnOn_->setActive(!isActive);
  for (const items::Part* part : {&goActiveCount_, &goFxLoop_, &goConnectGauge_})
    (*part)->setActive(isActive);
  textureIcon_->setColor(isActive ? engine::Color{1, 1, 1, 1} : asleep);
  if (isActive) start(CoGuildEmblemActive(guild().emblemEnd(emblemID())), "CoGuildEmblemActive");
}

engine::Routine GUIGuildEmblemInfo::CoGuildEmblemActive(int64_t limitTime) {
  const int64_t whole = emblemInfo_->activeTime * TimeManager::MIN_SEC;
  for (int64_t left = limitTime - now(); left > 0; left = limitTime - now()) {
    lblActiveTime_->setText(strings().TimeToStr(left, true));
    spriteGauge_->setFillAmount(whole > 0 ? std::min(1.0F, float(left) / float(whole)) : 0);
    co_await engine::seconds(0.5);
  }
  SetInfo();
}

void GUIGuildEmblemInfo::SetFX_Active() {
  goFxActive_->setActive(false);
  goFxActive_->setActive(true);
}

Refusal GUIGuildEmblemInfo::whyNotActive() const {
  if (Refusal tooEarly = guild().whyNoActivity()) return tooEarly;
  if (guild().GetOwnerGrade() > tables().GetUiDefineValue(UIDefine::GUILD_EMBLEM_ACTIVE_GRADE))
    return Refusal::toast("emblem_active_authority");
  return emblemPoints() < emblemInfo_->activePoint ? Refusal::toast("s_guild_emblem_lack") : Refusal();
}

// Asks until this account has used such an emblem once.
void GUIGuildEmblemInfo::OnButton_btn_ActiveEmblem() {
  if (refused(whyNotActive())) return;
  if (emblemWasWoken.of(emblemID())) return SendGuildEmblemUse();
  PopupManager::ShowPopupEx(
      {.popupType = PopupType::OKCANCEL,
       .message = text::of("s_guild_emblem_active_check", text::of(emblemInfo_->nameStringIndex),
                           emblemInfo_->activePoint, effect(),
                           strings().TimeToStrHourMin(emblemInfo_->activeTime * TimeManager::MIN_SEC)),
       .okAction = [self = engine::Ref<GUIGuildEmblemInfo>(this)] {
         if (self) self->SendGuildEmblemUse();
       }});
}

void GUIGuildEmblemInfo::SendGuildEmblemUse() const {
  NetworkProcess::Send_CG_USE_GUILD_EMBLEM(emblemID(), guild().GetGuildLevel());
}
