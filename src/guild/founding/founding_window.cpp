#include "guild/founding/founding_window.h"

#include "app/game_global.h"
#include "data/records/rows_guild.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "guild/shared/guild_requests.h"
#include "items/player_display.h"
#include "items/purchase_dialogs.h"
#include "items/wallet_checks.h"
#include "rules/name_rules.h"
#include "society/profiles/national_flag_arg.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/keyboard_room.h"
#include "ui/lock_checks.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/touch_blocker.h"
#include "widgets/text_input.h"

namespace {

const GUILD_CREATE_INFO& terms() { return *tables()._guildCreateInfo; }

}  // namespace

void GUIguild_create_popup_create::Initialize() {
  if (std::exchange(isOpen_, true)) return;
  stop("CoClose");
  object().setActive(true);
  if (!backdrop_) backdrop_ = &util::AddLockBack(object());
  items::setAlpha(*backdrop_, 0.7F);
  items::onTap(*backdrop_, *this, [this] { Close(); });
  items::onTap(*close_, *this, [this] { Close(); });
  items::onTap(*flagButton_, *this, [this] { OnButton_btn_flag(); });
  items::onTap(*ok_, *this, [this] { OnButton_btn_ok(); });
  backButtonEvent_ = BackButtonController::Keep(*this, [this] { Close(); });
  selectedMCC_ = global().OwnerInfo.mcc;
  uiInput_->placeholder = text::of("guild_found_placeholder");
  uiInput_->setValue("");
  Refresh();
  util::WaitAnimation(object(), "common_popup_in");
  start(util::makeRoomForKeyboard(*content_, *uiInput_, *pivotTop_, *pivotCenter_), "CoSticker");
}

void GUIguild_create_popup_create::Refresh() {
  lblNameLimit_->setText(text::of("GUILD_CREATE_NAME_LIMIT", UIDefine::GuildNameMin, mostGuildLetters()));
  util::SetNationalFlag(*texNationalFlag_, selectedMCC_, false);
  lblPrice_->setText(text::format("{0:N0}", terms().iteminfo_value));
  util::SetPriceIco(*texPriceIco_, terms().itemType);
}

void GUIguild_create_popup_create::OnButton_btn_flag() {
  const auto chosen = [self = engine::Ref<GUIguild_create_popup_create>(this)](int32_t mcc) {
    if (!self) return;
    self->selectedMCC_ = mcc;
    self->Refresh();
  };
  PopupManager::ShowPopupEx({.popupType = PopupType::NATIONAL_FLAG_SETTING,
                             .arg = NationalFlagArg{NationalFlagArg::TYPE::GUILD, chosen}});
}

bool GUIguild_create_popup_create::ProcessCanSend() const {
  return util::IsPossibleGuildName(uiInput_->value()) &&
         util::CheckWallet(terms().itemType, terms().iteminfo_value);
}

void GUIguild_create_popup_create::OnButton_btn_ok() {
  if (!ProcessCanSend()) return;
  PopupManager::ShowPopupEx(
      {.popupType = PopupType::OKCANCEL,
       .message = util::withPrice(text::of("GUILD_CREATE_CONFIRM"), terms().itemType, terms().iteminfo_value),
       .okAction = [name = uiInput_->value(), mcc = selectedMCC_] {
         NetworkProcess::Send_CG_CREATE_GUILD(name, mcc);
       }});
}

void GUIguild_create_popup_create::Close() {
  if (!std::exchange(isOpen_, false)) return;
  BackButtonController::Remove(std::exchange(backButtonEvent_, {}));
  stop("CoSticker");
  start(CoClose(), "CoClose");
}

void GUIguild_create_popup_create::disabled() {
  isOpen_ = false;
  BackButtonController::Remove(std::exchange(backButtonEvent_, {}));
  stop("CoSticker");
}

engine::Routine GUIguild_create_popup_create::CoClose() {
  co_await util::WaitAnimation(object(), "common_popup_out");
  object().setActive(false);
}
