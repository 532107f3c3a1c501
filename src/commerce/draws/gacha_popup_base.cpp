/*
 * Runs a shop popup in which the player picks a group of draws from a list and buys one of its two
 * offers. Opening it wires the buttons, then fills the list; choosing a row stores a copy of its
 * group in currentScrollButton_, from which the stage and the purchase both start. A purchase is a
 * coroutine: it checks room and payment, asks the derived shop's questions, and sends its request
 * only after the last yes. Meanwhile update() rebuilds the list when an offer goes off sale or the
 * select draw's time runs out.
 */
#include "commerce/draws/gacha_popup_base.h"

#include "app/application.h"
#include "app/game_global.h"
#include "app/player_status.h"
#include "commerce/shared/mall_requests.h"
#include "commerce/shared/mall_rules.h"
#include "core/time_manager.h"
#include "data/records/rows_gacha.h"
#include "items/item_info.h"
#include "items/purchase_dialogs.h"
#include "items/wallet_checks.h"
#include "platform/sdk/platform_requests.h"
#include "rules/alert_marks.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/direct_move_manager.h"
#include "ui/gui_manager.h"
#include "ui/popup_types.h"
#include "ui/scene_message_ex.h"

using draws::Group;
using Move = UIDefine::DIRECT_MOVE_TYPE;

namespace {

// Callers may pass an event of a Kind unchecked, since 0 sends nothing.
void track(int32_t event, std::string_view label = "none") {
  if (event != 0) web::SendPostTesslyTrackerGameLog(event, label, 0, 0, "none");
}

// Always returns false, so that a check can tell the player the reason and fail in one return
// statement.
bool refuse(const char* key) {
  PopupManager::ShowToastID(key);
  return false;
}

// The fields are filled by position, so their order must match that of GACHA_INFO. confirmPurchase
// adds the VIP flag and the handler for ten draws afterwards.
POPUP_common_popup_resize_yes_no::GACHA_INFO oddsOf(const draws::Offer& offer) {
  return {offer.entry.mallIndex, offer.entry.productID, offer.product->gachaValue, offer.product->probOpenID};
}

}  // namespace

// --- opening and closing

void GachaPopupBase::OnInitialized() {
  const DirectMoveManager& way = DirectMoveManager::Instance();
  // The pointer form of any_cast gives null instead of throwing when the argument is empty or of
  // another type. The move's own starting scene is used then.
  const auto* visitBegan = std::any_cast<SceneKind>(&way.popupArg());
  beganIn_ = !way.HasWork() ? global().currentScene : visitBegan ? *visitBegan : way.from();
  // Must come before MakeScrollButtons, which calls the tapped handler that is set here.
  InitComponent();
  track(kind_.opened);
  start(Co_WaitHideLock());
  MakeScrollButtons();
  // MakeScrollButtons may just have closed the shop for want of draws, so the guide depends on the
  // object still being active.
  if (object().active()) guideCtrl_->Show();
}

void GachaPopupBase::InitComponent() {
  InitBack([this] { OnButton_btn_back(); });
  guideCtrl_->Init([this] { return kind_.guide; }, object(), guideButton_.get());
  selectGachaButton_->Initialize(*this);
  listen(allMall().loaded, [this] { MakeScrollButtons(); });

  scrollButtonList_.decorate = [this](draws::ScrollButton& row) {
    row.SetState(currentScrollButton_ && currentScrollButton_->group == row.item().group);
  };
  // The select draw has no offer, so choosing it reports nothing to the tracker.
  scrollButtonList_.tapped = [this](const Group& group) {
    if (const Offer* offer = group.preferring(Group::PACK))
      track(kind_.rowChosen, offer->product->scroll_index1);
    SelectScrollButton(group);
  };
  for (const Group::Slot slot : {Group::PACK, Group::ONCE})
    items::onTap(*purchaseButton_[slot]->button, *this, [this, slot] { start(CheckCondition(slot)); });
  for (int32_t mallIndex = 0; mallIndex < std::ssize(tabs_); ++mallIndex)
    items::onTap(*tabs_[mallIndex], *this, [this, mallIndex] { goToShop(mallIndex); });
  items::onTap(*goBtnLuxury_, *this,
               [] { util::ShowPopupItemGetInfo(Define::ITEM_TYPE::ITEM_TYPE_MILEAGE_POINT, 0); });
  // Asks for the book of imprints when the chosen group is from another mall than the shop's own;
  // with no group chosen, for the ordinary one.
  items::onTap(*goBtnBook_, *this,
               [this] { open(book(currentScrollButton_ && currentScrollButton_->mallIndex != ownMall())); });
  if (extend_) items::onTap(*extend_, *this, [this] { offerMoreRoom(kind_.inventory); });
  if (advert_) items::onTap(*advert_, *this, [this] { OnButton_btn_show_ad(); });
  items::onTap(*goMileage_->button, *this, [this] {
    if (!goMileage_->steps().empty())
      open({.popupType = PopupType::GACHA_MILEAGE, .arg = goMileage_->steps()});
  });
}

// The flag is kept in the object, not in the coroutine, so that Release can do the same duty if
// the shop goes before the half second is over.
engine::Routine GachaPopupBase::Co_WaitHideLock() {
  holdsLock_ = true;
  co_await engine::seconds(0.5f);
  hideLock();
}

// Clearing the flag while reading it lets both the timer and Release call this: only the first
// call that finds it set hides the overlay.
void GachaPopupBase::hideLock() {
  if (std::exchange(holdsLock_, false)) PopupManager::HideWaitShopPopup();
}

void GachaPopupBase::Release() {
  hideLock();
  DrawShop::Release();
}

// A shop opened over its starting scene only has to close, as in the tutorial. Otherwise it steps
// back if that scene is the previous one, and changes to it outright if not.
void GachaPopupBase::OnButton_btn_back() {
  track(kind_.closed);
  if (global().isIn(beganIn_) || IsGuideTutorialInProcess()) return ClosePopup();
  if (global().GetPrevScene() == beganIn_) return global().PrevScene();
  global().ChangeScene(beganIn_, true);
}

void GachaPopupBase::ClosePopup() { leave(); }

// Switches to another shop of draws, which removes the waiting overlay when it opens.
void GachaPopupBase::goToShop(int32_t mallIndex) {
  // Indexed by mall, in the same order as tabs_: character, skill, goods. Index 1, for example,
  // leads to SKILLCARD_DRAW.
  static constexpr Move::Type moves[] = {Move::CHARACTER_DRAW, Move::SKILLCARD_DRAW, Move::GOODS_DRAW};
  const Move::Type move = moves[mallIndex];
  // The free draw counts as seen even if the move is then refused, so the refusal has to redraw
  // the tabs and their "new" marks.
  draws::seeFreeDraw(mallIndex);
  marksChanged()();
  if (!DirectMoveManager::ProcessCanMove(move)) return showBalanceAndTabs();
  if (mallIndex != ownMall()) {
    // Gives up the duty to hide the overlay. Otherwise this shop's timer or Release would take
    // away the one that is now shown for the next shop.
    holdsLock_ = false;
    PopupManager::ShowWaitShopPopup();
  }
  DirectMoveManager::Instance().StartMove(DirectMoveManager::SHOP_NAVIGATION, move, {}, false, beganIn_);
}

// --- the list

void GachaPopupBase::MakeScrollButtons(bool isSelectGacha) {
  if (std::ranges::none_of(kind_.malls, [](int32_t mall) {
        return allMall().IsExistMallInfo(Define::MALL_TYPE::MALL_TYPE_GACHA, mall);
      })) {
    if (IsGuideTutorialInProcess()) SceneMessageEx::current()->BreakTutorial();
    ClosePopup();
    return util::tellNothingIsOnSale("s2840");
  }
  std::vector<Group> groups = draws::groupsOf(kind_.malls, IsGuideTutorialInProcess());
  const bool isFree =
      drawState().userSelectGachaInfo.selectGachaState == Define::SELECT_GACHA_STATE::FREE_POSSIBLE;
  // Only the paid select draw has an end to watch. For a free one, or none, this stays empty and
  // update() leaves it alone.
  selectDrawEnd_ = isSelectGacha && !isFree ? draws::paidSelectDrawEnd() : std::nullopt;
  if (isSelectGacha && (isFree || selectDrawEnd_)) groups.push_back({ownMall()});

  // A rebuild drops the player's choice, so no group from the old list can still be bought; the
  // first row is chosen instead.
  currentScrollButton_.reset();
  scrollButtonList_.set(std::move(groups));
  // Goes through the tap handler, so this choice is reported to the tracker like the player's own.
  if (!scrollButtonList_.empty()) scrollButtonList_.tapped(Group(scrollButtonList_[0]));
  Refresh();
}

void GachaPopupBase::update() {
  if (selectDrawEnd_ && *selectDrawEnd_ <= now()) return endSelectDraw();
  goEventBalloon_->setActive(currentScrollButton_ && currentScrollButton_->hasBonus(ownMall()));
  if (!util::knowsMalls()) return;  // it is being loaded anew, as after a lost connection
  // MakeScrollButtons sets the list anew, so the loop must end with it. One rebuild serves for all
  // expired offers.
  for (const Group& group : scrollButtonList_.all())
    for (const std::optional<Offer>& offer : group.offers)
      if (offer && !offer->isOnSale()) return MakeScrollButtons();
}

void GachaPopupBase::endSelectDraw() {
  // Without the argument the select draw is left out, and rebuilding the list also clears
  // selectDrawEnd_, which keeps update() from coming here again.
  MakeScrollButtons();
  if (POPUP_Base* set = PopupManager::GetPopupRoot(PopupType::SKILLCARD_GACHA_RESULT_UI)) set->Close();
  // While this is set, the select popup answers a dealt set by asking the server for the free one.
  drawState().isLastFreeSelectGacha = false;
  PopupManager::ShowPopupEx({.message = text::of("s_selectGacha_endtime")});
  global().ChangeScene(GameGlobal::SCENE::SCENE_LOBBY);
}

// Shows the stored group again without looking its offers up anew; that takes MakeScrollButtons.
// With nothing chosen, the buttons and mileage are emptied.
void GachaPopupBase::Refresh() {
  showBalanceAndTabs();
  stage_->setActive(currentScrollButton_.has_value());
  if (currentScrollButton_) return SelectScrollButton(*currentScrollButton_);
  for (const Group::Slot slot : {Group::PACK, Group::ONCE}) purchaseButton_[slot]->SetButton({}, slot);
  goMileage_->SetMileageInfo({});
  selectGachaButton_->object().setActive(false);
}

void GachaPopupBase::showBalanceAndTabs() {
  lblLuxury_->setText(StringManager::GetStringThousandMarking(global().WalletInfo.mileage_value));
  for (int32_t mallIndex = 0; mallIndex < std::ssize(tabs_); ++mallIndex) {
    const engine::Object& tab = *tabs_[mallIndex];
    tab.find("on")->setActive(mallIndex == ownMall());
    tab.find("off")->setActive(mallIndex != ownMall());
    tab.find("new")->setActive(draws::hasUnseenFreeDraw(mallIndex));
  }
}

// Takes the group by value, since Refresh passes currentScrollButton_ itself. It must be stored
// before the rows are refreshed, because their decorate handler compares against it.
void GachaPopupBase::SelectScrollButton(Group group) {
  currentScrollButton_ = group;
  scrollButtonList_.refresh();
  for (const Group::Slot slot : {Group::PACK, Group::ONCE})
    purchaseButton_[slot]->SetButton(group.offers[slot], slot);
  goMileage_->SetMileageInfo(group);
  selectGachaButton_->object().setActive(group.isSelectGacha());

  // No offer at all means the select draw, which takes its name, stage variant "2" and banner from
  // fixed choices below.
  const Offer* offer = group.preferring(Group::PACK);
  if (!offer) selectGachaButton_->Refresh();
  name_->setText(offer ? text::of(offer->product->scroll_index1) : text::of("select_gacha"));
  draws::showVariant(*stage_, "type_", offer ? std::string_view(offer->product->buttonType) : "2");
  prizes_->setActive(!offer || !offer->isImprint());
  banner_->SetBackground(ownMall(), offer ? group.group : draws::SelectGachaButton::bannerProduct());
}

// --- buying

engine::Routine GachaPopupBase::CheckCondition(Group::Slot slot) {
  if (!currentScrollButton_ || (slot == Group::ONCE && IsGuideTutorialInProcess())) co_return;
  // A copy, because update() may rebuild the list and reset the choice while the questions below
  // wait for an answer.
  const std::optional<Offer> offer = currentScrollButton_->offers[slot];
  // The first check that fails ends the purchase, so the player is told one reason, not several.
  if (!offer || !hasRoom(*offer, offer->product->gachaValue) || !mayPay(*offer)) co_return;
  if (co_await askToBuy(*offer) && co_await acceptsFullMileage(*offer)) SendBuyGachaMall(*offer);
}

bool GachaPopupBase::hasRoom(const Offer& offer, int64_t count) const {
  if (offer.isImprint() || util::CanReceiveItem(kind_.itemType, count, false)) return true;
  offerMoreRoom(kind_.inventory);
  return false;
}

// These shops have no adverts. The button only says when there would be no room for a prize.
void GachaPopupBase::OnButton_btn_show_ad() const {
  if (!util::CanReceiveItem(kind_.itemType, 1, false)) PopupManager::ShowToastID("ERROR_Advertising");
}

// A ticket is used before any currency, so one ticket is enough whatever the wallet holds.
bool GachaPopupBase::IsCheckCurrency(const Offer& offer) {
  if (offer.ticketCount() > 0) return true;
  return offer.isTicketOnly() ? refuse("LOW_GACHA_TICKET")
                              : util::CheckWallet(offer.product->priceItemType, offer.price());
}

// A free VIP draw skips every other check. A ticket gets past a sold-out entry, but not past the
// VIP grade.
bool GachaPopupBase::mayPay(const Offer& offer) {
  if (offer.IsVipFree()) return true;
  if (util::vipGrade() < offer.product->vipGrade) return refuse("s2653");
  if (offer.ticketCount() < 1 && util::isSoldOut(offer.entry)) return refuse("s2841");
  return IsCheckCurrency(offer);
}

GachaPopupBase::Answer GachaPopupBase::confirmPurchase(Offer offer, bool tracksPack) {
  constexpr int32_t ticketsOfAPack = GACHA_TICKET_IMPROVEMENT_INFO::ticketsOfAPack;
  auto draw = oddsOf(offer);
  draw._isVip = offer.IsVipFree();
  // This button sends its purchase itself, without returning to CheckCondition, so it checks room
  // for its own number of draws. It captures a copy of the offer to outlast this call.
  draw._btn_x10 = [this, offer, tracksPack] {
    if (tracksPack) tracked(true, offer);
    if (hasRoom(offer, ticketsOfAPack)) SendBuyGachaMall(offer, ticketsOfAPack);
  };
  const bool takesTicket = offer.ticketCount() > 0 && !draw._isVip;
  std::string message = takesTicket ? text::of("desc_ticket_draw")
                                    : text::format("{0}\n{1}", text::of(offer.product->purchase_index),
                                                   text::of(draw._isVip ? "vip_free_gacha" : "s_buy_popup"));
  if (!takesTicket && !draw._isVip)
    message = util::withPrice(message, offer.product->priceItemType, offer.price());
  // The price after this purchase is mentioned only if it rises: at 100 now and 150 next the line
  // is added, at 100 and 100 it isn't.
  const int64_t next = offer.product->GetBuyValue(offer.buyCount() + 1);
  if (!takesTicket && !draw._isVip && next > offer.price())
    message += '\n' + text::of("draw_next_price", StringManager::GetStringThousandMarking(next));
  return confirm(
      PopupInfo{.popupType = PopupType::OKCANCEL, .message = message, .arg = draw, .isImmediately = true});
}

// True without a question when no points would be lost. The offer is taken by value because the
// coroutine may outlive the caller's reference.
GachaPopupBase::Answer GachaPopupBase::acceptsLostLuxuryPoints(Offer offer, bool showsOdds) {
  co_return !offer.overfillsLuxuryPoints() ||
      co_await confirm(PopupInfo{.popupType = PopupType::OKCANCEL,
                                 .message = text::of("OVER_MILEAGE_POINT_WARN"),
                                 .arg = showsOdds ? std::any(oddsOf(offer)) : std::any(),
                                 .isImmediately = true});
}

GachaPopupBase::Answer GachaPopupBase::acceptsFullMileage(Offer offer) {
  co_return !offer.fillsMileage() || co_await confirm(text::of("OVER_MIX_MILEAGE_POINT_GACHA"));
}

// Passes the answer through, so it can wrap a question's result. Purchases of imprints aren't
// reported.
bool GachaPopupBase::tracked(bool answer, const Offer& offer) const {
  if (!offer.isImprint()) track(answer ? kind_.accepted : kind_.cancelled, offer.product->purchase_index);
  return answer;
}

void GachaPopupBase::SendBuyGachaMall(const Offer& offer, int32_t ticketCount) {
  // Checked at the last moment, since the sale may have ended while a dialog was open.
  if (offer.IsOverTime()) return PopupManager::ShowToastID("shop_0980");
  // The privilege covers only the plain purchase, with a ticketCount of 0; ten draws by ticket are
  // sent as a purchase even when a free VIP draw is waiting.
  if (ticketCount == 0 && offer.IsVipFree())
    NetworkProcess::Send_CG_USE_VIP_PRIVILEGE(offer.entry.mallIndex);
  else
    NetworkProcess::Send_CG_BUY_GACHA_MALL(offer.entry.seq, offer.entry.productID, offer.ticketID(),
                                           ticketCount);
}
