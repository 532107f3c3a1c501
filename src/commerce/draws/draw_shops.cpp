// The three shops of draws.
#include "commerce/draws/gacha_popup_base.h"
#include "data/records/rows_guide.h"
#include "data/records/rows_imprint.h"
#include "data/tables/ui_define.h"
#include "items/wallet_checks.h"
#include "net/messages/gacha.h"
#include "net/messages/membership.h"
#include "net/messages/owned_items.h"
#include "ui/popup_types.h"

namespace {

using enum Define::ITEM_TYPE::Type;
using Event = UIDefine::GAME_LOG_CATEGORY_TYPE;

// Draws from a single mall and asks about lost luxury points before it asks about the purchase.
class POPUP_character_ui_gacha : public GachaPopupBase {
 public:
  POPUP_character_ui_gacha()
      : GachaPopupBase({.malls = {GACHA_MALL_INDEX_CHARACTER},
                        .itemType = ITEM_TYPE_CHARACTER_TICKET,
                        .inventory = InventoryKind::CHARACTER,
                        .guide = EContent::GachaCharacter,
                        .opened = 0,
                        .rowChosen = Event::CHARACTER_GACHA_SELECT_ITEM,
                        .accepted = Event::CHARACTER_GACHA_BUY_ITEM,
                        .cancelled = Event::CHARACTER_GACHA_BUY_CANCEL_ITEM,
                        .closed = Event::CHARACTER_GACHA_CLOSE}) {}

 private:
  Answer askToBuy(Offer offer) override {
    // A free VIP draw goes past the warning. A no to the warning ends the matter here, without
    // passing through tracked.
    if (!offer.IsVipFree() && !co_await acceptsLostLuxuryPoints(offer, true)) co_return false;
    co_return tracked(co_await confirmPurchase(offer, true), offer);
  }
  // The argument is ignored, as this shop lists no mall of imprints.
  PopupInfo book(bool) const override { return {.popupType = PopupType::CHARACTER_BOOK}; }
};

// Lists two malls together, the plain goods and the imprints, which is why its book depends on the
// chosen row.
class POPUP_goods_ui_gacha : public GachaPopupBase {
 public:
  POPUP_goods_ui_gacha()
      : GachaPopupBase({.malls = {GACHA_MALL_INDEX_GOODS, GACHA_MALL_INDEX_IMPRINT_GOODS},
                        .itemType = ITEM_TYPE_GOODS,
                        .inventory = InventoryKind::GOODS,
                        .guide = EContent::GachaGoods,
                        .opened = Event::GOODS_GACHA,
                        .rowChosen = Event::GOODS_GACHA_SELECT_ITEM,
                        .accepted = Event::GOODS_GACHA_BUY_ITEM,
                        .cancelled = Event::GOODS_GACHA_BUY_CANCEL_ITEM,
                        .closed = Event::GOODS_GACHA_CLOSE}) {}

 private:
  Answer askToBuy(Offer offer) override {
    // The test for overfilling stands before the question, so tracked receives an answer only when
    // the warning applies. Here it is the answer to the warning that is tracked, not the one to
    // the purchase.
    if (!offer.IsVipFree() && offer.overfillsLuxuryPoints() &&
        !tracked(co_await acceptsLostLuxuryPoints(offer, true), offer))
      co_return false;
    co_return co_await confirmPurchase(offer);
  }
  PopupInfo book(bool ofImprints) const override {
    if (ofImprints) return {.popupType = PopupType::IMPRINT_BOOK, .arg = ImprintType::Goods};
    return {.popupType = PopupType::GOODS_BOOK};
  }
};

// Asks in the reverse order of the other two shops, first about the purchase and then about lost
// points. It can also draw again from the popup that shows the result.
class POPUP_skill_ui_gacha : public GachaPopupBase {
 public:
  POPUP_skill_ui_gacha()
      : GachaPopupBase({.malls = {GACHA_MALL_INDEX_SKILLCARD, GACHA_MALL_INDEX_IMPRINT_SKILLCARD},
                        .itemType = ITEM_TYPE_SKILLCARD,
                        .inventory = InventoryKind::SKILL,
                        .guide = EContent::GachaSkill,
                        .opened = Event::SKILLCARD_GACHA,
                        .rowChosen = Event::SKILLCARD_GACHA_SELECT_ITEM,
                        .accepted = Event::SKILLCARD_GACHA_BUY_ITEM,
                        .cancelled = Event::SKILLCARD_GACHA_BUY_CANCEL_ITEM,
                        .closed = Event::SKILLCARD_GACHA_CLOSE}) {}

  void OnInitialized() override {
    // Each of these replies leads to a Refresh of the shop, while the refreshed select draw below
    // has the rows of the list built anew.
    refreshOn<P_GC_BUY_GACHA_MALL_SKILLCARD, P_GC_USE_VIP_PRIVILEGE, P_GC_BUY_GACHA_MALL_IMPRINT,
              P_GC_RUN_SELECT_GACHA, P_GC_BUY_SKILLCARD_INVENTORY, P_GC_UPDATE_SELECT_GACHA_INFO,
              P_GC_RECIEVE_FREE_SELECT_GACHA>();
    on<P_GC_REFRESH_SELECT_GACHA>(*this, [this](const P_GC_REFRESH_SELECT_GACHA&) { MakeScrollButtons(); });
    GachaPopupBase::OnInitialized();
  }

  void RedrawByPopupResult(const GACHA_MALL_INFO& product) override {
    // The result hands over just the table's row, so the offer is looked up again among the plain
    // cards. It may have left the catalogue while the result was on show, and then a toast ends
    // the attempt.
    const std::optional<Offer> offer = Offer::of(GACHA_MALL_INDEX_SKILLCARD, product.productID);
    if (!offer) return PopupManager::ShowToastID("shop_0980");
    // The routine takes its own copy of the offer, because it goes on after this method has
    // returned and the local one is gone.
    if (ProcessCanDraw(*offer)) start(drawAgain(*offer));
  }

 private:
  // The fold registers one handler for each type of reply in the list.
  template <class... Replies>
  void refreshOn() {
    (on<Replies>(*this, [this](const Replies&) { Refresh(); }), ...);
  }

  // The answer to the purchase is tracked before the warning is put. A draw that gives no luxury
  // points needs no warning and is accepted at once.
  Answer askToBuy(Offer offer) override {
    if (!tracked(co_await confirmPurchase(offer), offer)) co_return false;
    co_return offer.product->bonusLuckyPoint < 1 || co_await acceptsLostLuxuryPoints(offer, false);
  }

  // Room in the inventory is checked before the money, for as many cards as gachaValue says. A
  // free VIP draw skips the check of the currency.
  static bool ProcessCanDraw(const Offer& offer) {
    return util::CanReceiveItem(ITEM_TYPE_SKILLCARD_TICKET, offer.product->gachaValue) &&
           (offer.IsVipFree() || IsCheckCurrency(offer));
  }

  // The purchase itself is confirmed only when the draw gives no luxury points, and when no warning about the
  // mileage asks already.
  engine::Routine drawAgain(Offer offer) {
    // A bonus of 3 leads through the luxury warning to acceptsFullMileage. A bonus of 0 with
    // mileage short of the last step leads straight to confirmPurchase. A no at either question
    // sends nothing.
    const bool givesPoints = offer.product->bonusLuckyPoint > 0;
    if (givesPoints && !co_await acceptsLostLuxuryPoints(offer, false)) co_return;
    if (co_await (givesPoints || offer.fillsMileage() ? acceptsFullMileage(offer) : confirmPurchase(offer)))
      SendBuyGachaMall(offer);
  }

  PopupInfo book(bool ofImprints) const override {
    if (ofImprints) return {.popupType = PopupType::IMPRINT_BOOK, .arg = ImprintType::SkillCard};
    return {.popupType = PopupType::SKILL_BOOK};
  }
};

const TemplateClass<POPUP_character_ui_gacha> characters{"POPUP_character_ui_gacha", "CHARACTER_UI_GACHA"};
const TemplateClass<POPUP_goods_ui_gacha> goods{"POPUP_goods_ui_gacha", "GOODS_UI_GACHA"};
const TemplateClass<POPUP_skill_ui_gacha> cards{"POPUP_skill_ui_gacha", "SKILL_UI_GACHA"};

}  // namespace
