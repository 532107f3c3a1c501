/*
 * Fills one of three forms of a question with a title and answers its buttons. The popup's
 * argument picks the form when it opens, and the other two are hidden. Yes runs the caller's
 * action, while the free button of the buying form leads to an advert. The number of tickets
 * already bought sets both the price and the limit, and the limit is looked at again on the tap.
 */
#include "ui/titled_question.h"

#include "app/game_global.h"
#include "app/tickets.h"
#include "data/records/rows_ads.h"
#include "data/records/rows_guild_activity.h"
#include "data/records/rows_item.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "rules/advert_views.h"
#include "text/text_of.h"
#include "ui/adverts.h"
#include "ui/lock_checks.h"
#include "ui/popup_manager.h"
#include "ui/template_class.h"

using Dialog = POPUP_common_popup_resize_title_yes_no;
using EVENT_TYPE = PopupInfo::EVENT_TYPE;

namespace {

const Popup<Dialog> registered{"POPUP_common_popup_resize_title_yes_no"};

constexpr int32_t advert = ADVERTISING_TYPE::AD_GUILD_RAID_TICKET;

bool hasBoughtAll() {
  return tickets().UserGuildRaidInfo.chargeCount >= setting(GLOBAL_DATA::MAX_GUILD_RAID_TICKET_CHARGE_COUNT);
}

const USER_ADVERTISING_INFO* watched() { return global()._ads.GetUserAdvertisingInfoOrNull(advert); }

}  // namespace

// The fee rises with each purchase and stays at the last entry: with three fees, the sixth
// purchase (chargeCount 5) still costs fees[2].
int64_t raidTicketPrice() {
  const auto& fees = tables().GuildRaidConfig->_chargeFee;
  return fees[std::clamp<int>(tickets().UserGuildRaidInfo.chargeCount, 0, std::ssize(fees) - 1)];
}

Dialog::Comp::Comp(engine::Component* owner, const std::string& root, const char* message, const char* yes)
    : _goRoot(owner, root),
      _lblTitle(owner, root + "/title"),
      _lblMessage(owner, root + message),
      _lblYes(owner, root + yes + "/label"),
      _lblNo(owner, root + "/btn_cancel/label"),
      _btnYes(owner, root + yes),
      _btnNo(owner, root + "/btn_cancel") {}

void Dialog::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack();
  const Comp& shown = comp_.at(static_cast<size_t>(arg()));
  // The forms are told apart by address, as shown refers to an element of comp_ itself.
  for (const Comp& comp : comp_) comp._goRoot->setActive(&comp == &shown);
  shown._btnYes->clicked.set(*this, &Dialog::OnButton_btn_yes);
  shown._btnNo->clicked.set(*this, &Dialog::Cancel);

  // This form gets only the number of tickets owned. Its title, message and button labels are left
  // as they are.
  if (arg() == ETYPE::USE_RAID_TICKET)
    return owned_->setText(std::to_string(tickets().UserGuildRaidInfo.ticketCnt));
  shown._lblTitle->setText(_PopupInfo.taskName);
  shown._lblMessage->setText(_PopupInfo.message);
  // The label of the buying button isn't set from okBtnName, and the price is shown instead.
  if (arg() == ETYPE::BUY_RAID_TICKET) return showRaidTicketOffer();
  shown._lblYes->setText(text::of(_PopupInfo.okBtnName));
  shown._lblNo->setText(text::of(_PopupInfo.cancelBtnName));
}

void Dialog::showRaidTicketOffer() {
  price_->setText(std::to_string(raidTicketPrice()));
  soldOut_->setActive(hasBoughtAll());

  const ADS_INFO* offered = tables().GetAdsInfo(advert);
  // Without an advert record the free button is hidden and the rest of its parts are left alone.
  free_->object().setActive(offered != nullptr);
  if (offered == nullptr) return;
  const AdvertViews views = viewsOf(offered);
  if (views.most == 0) engine::logError("the advert for raid tickets has the limit 0");
  freeCount_->setText(text::format("{0}/{1}", views.watched, views.most));
  freeUsedUp_->setActive(views.left() < 1);
  freeAdsIcon_.Initialize(*adIcon_, *noAdIcon_);
  freeAdsIcon_.Refresh();
  free_->clicked.set(*this, &Dialog::OnButton_btn_free);
}

void Dialog::OnButton_btn_yes() {
  // The action may destroy this popup, so the reference is asked before Close. The action is also
  // copied out of _PopupInfo first, so it outlives the popup while it runs.
  const engine::Ref<Dialog> self(this);
  if (arg() == ETYPE::BUY_RAID_TICKET && hasBoughtAll())
    PopupManager::ShowToastID("ticket_alert_02");
  else if (const auto action = _PopupInfo.okAction)
    action();
  if (self) Close(EVENT_TYPE::OK);
}

void Dialog::OnButton_btn_free() {
  if (util::IsRequestAdListFull()) return;
  const ADS_INFO* offered = tables().GetAdsInfo(advert);
  // The first reason that applies is the one told. Either of them also closes the popup, but a
  // full request list above leaves it open.
  const char* const whyNot = !adverts.isOffered(advert)                 ? "error_receive_AD"
                             : !tables().CanShowAds(offered, watched()) ? "ticket_alert_04"
                                                                        : nullptr;
  if (whyNot) {
    PopupManager::ShowToastID(whyNot);
    return Close(EVENT_TYPE::OK);
  }
  // The toast and the closing wait for the callback, so the popup stays open until then.
  adverts.watch(*this, advert, offered->value, [this] {
    PopupManager::ShowToastID("raid_ticket_bought");
    Close();
  });
}
