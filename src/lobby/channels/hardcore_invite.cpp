#include "lobby/channels/hardcore_invite.h"

#include <cmath>

#include "app/content_records.h"
#include "app/game_global.h"
#include "app/input_hold.h"
#include "app/schedules.h"
#include "core/time_manager.h"
#include "data/records/rows_mode.h"
#include "data/tables/data_manager.h"
#include "items/owned/inventory.h"
#include "modes/hardcore/hardcore_slots.h"
#include "net/messages/hardcore.h"
#include "rules/event_times.h"
#include "rules/hardcore_rules.h"
#include "text/money_texts.h"
#include "ui/kit.h"
#include "ui/replies.h"

using Invite = GUIChannelMatchHardcoreInvite;

namespace {

std::string money(int64_t vey) { return MoneyTexts::GetStringFromMoney(vey, false); }

// The mode's season lasts as long as the ladder's, with all its rounds.
std::string seasonLeft() {
  const auto& last = std::ranges::max(schedules()._geniusSchedule, {}, &Schedules::Round::endTime);
  return util::GetRemainTime(last.endTime - now(), "SKILL_EVENT_TIME");
}

int64_t heldVey() { return global().WalletInfo.vey_value; }

}  // namespace

int32_t hardcoreTickets() {
  return inventory().GetOtherItemCount(Define::ITEM_TYPE::ITEM_TYPE_HARDCORE_TICKET, -1);
}

// Each payment makes the next one dearer, until no wallet could hold the price.
Invite::Price Invite::Price::current() {
  constexpr int64_t unit = 1'000'000'000'000, most = std::numeric_limits<int64_t>::max() / 4;
  const HARDCORE_CONFIG& config = *tables().HardcoreConfig;
  const auto inVey = [](double units) {
    return units >= double(most / unit) ? most : static_cast<int64_t>(units) * unit;
  };
  const float factor = std::trunc(std::pow(static_cast<float>(config.ticketBuyRate / 10),
                                           static_cast<float>(hardcore().UserHardcoreInfo.useVeyCnt)));
  return {inVey(double(config.ticketBuyLimitVey)), inVey(double(config.ticketBuyCost) * factor)};
}

void Invite::Show(bool isUseTicket) {
  isUseTicket_ = isUseTicket;
  isClosing_ = false;
  items::onTap(*cancel_, *this, [this] { Close(); });
  items::onTap(*ok_, *this, [this] { start(OnButton_btn_ok(), "ok"); });
  goUseTicket_->setActive(isUseTicket);
  goUseVey_->setActive(!isUseTicket);
  mlWarn_->object().setActive(!isUseTicket);
  card_->setActive(false);
  if (isUseTicket)
    showTickets();
  else
    showVey(Price::current());
  object().setActive(true);
  BackButtonController::Remove(backKey_);
  backKey_ = BackButtonController::AddComponentEvent(*this, &Invite::Close);
  restart(CoShow(), "show");
}

void Invite::showTickets() {
  const int32_t count = hardcoreTickets();
  tickets_->setText(heldTowardsCost(std::to_string(count), count > 0) + "/1");
  lblDesc_->setText(text::of("hardcore_popup_use_ticket", seasonLeft()));
  dim_->setActive(false);
}

void Invite::showVey(const Price& price) {
  const int64_t free = std::max<int64_t>(heldVey() - price.reserve, 0);
  veyPrice_->setText(heldTowardsCost(money(free), free >= price.cost) + "/" + money(price.cost));
  dim_->setActive(free < price.cost);
  lblDesc_->setText(text::of("hardcore_popup_buy_ticket", seasonLeft()));
  mlWarn_->Set({money(price.reserve)});
}

engine::Routine Invite::CoShow() {
  object().setScale({0, 0, 1});
  co_await playHeld(object(), "channel_ui_root_new_hardcore_init");
  co_await playHeld(object(), "common_popup_in");
}

engine::Routine Invite::closeWith(std::string clip) {
  isClosing_ = true;
  BackButtonController::Remove(backKey_);
  co_await playHeld(object(), clip);
  CloseImmediately();
}

void Invite::Close() {
  if (!isClosing_) start(closeWith("common_popup_out"));
}

// ActiveHardcoreMode closes this, as the server also switches the mode on when another screen has asked.
engine::Routine Invite::OnButton_btn_ok() {
  if (refused(whyNotPlayHardcore())) co_return Close();  // the round may have ended meanwhile
  const Price price = Price::current();
  if (!isUseTicket_ && heldVey() <= price.reserve + price.cost) {
    PopupManager::ShowToastID("r_low_vey2");
    co_return;
  }
  const InputHold untilAnswered;
  co_await reply<P_GC_HARDCORE_ACTIVE>(NetworkProcess::Send_CG_HARDCORE_ACTIVE());
}

void Invite::ActiveHardcoreMode() {
  if (object().activeInHierarchy() && !isClosing_) start(closeWith("channel_ui_root_new_hardcore_open"));
}
