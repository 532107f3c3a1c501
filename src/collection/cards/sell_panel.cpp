// Selling cards: those that are tapped in the list are gathered here. All of one sale are paid in the same
// currency.
#include <set>

#include "collection/cards/card_requests.h"
#include "collection/cards/gui_skill.h"
#include "collection/shared/price_button.h"
#include "collection/shared/sale.h"
#include "items/owned/development.h"
#include "items/owned/sales.h"
#include "items/wallet_checks.h"
#include "net/messages/skill_cards.h"
#include "ui/kit.h"
#include "ui/replies.h"

namespace {

// Refers into the card's record without copying. Its itemType is the currency and its itemValue
// the price.
const ITEM_BASE& rewardOf(const SkillCard& card) { return card.skillCardInfo()->sellRewardInfo; }

struct CardForSale : ListRow<cards::Card> {
  // Has to be set before a row can be tapped, since calling an empty std::function throws. The
  // panel does so through rows_.decorate.
  std::function<void(const cards::Card&)> takeBack;

  void Show(const cards::Card& card) override {
    auto& row = object().getOrAdd<ITEM_skillcard_simple_list>();
    row.SetInfo(card, -1);
    row.SetIconBoxcollider(false);
    row.interactable = false;
    // Passes a copy of the card, because takeBack changes the list and updates the rows, which can
    // replace this row's item during the call.
    row._clickCb = [this](auto&) { takeBack(cards::Card(item())); };
  }
};

class GUISkillSell : public SkillPanel {
 public:
  void Initialize() override {
    goBtnSell_.onTap([this] { start(OnButton_btn_Sell()); });
    rows_.decorate = [this](CardForSale& row) {
      row.takeBack = [this](const cards::Card& card) {
        std::erase(lstSkillSellItem_, card);
        changed();
      };
    };
  }
  void Show() override {
    SkillPanel::Show();
    RefreshGrid();
  }
  // Drops the choice, so that the next visit starts empty. worth_ may stay, since lists() reads it
  // only while something is chosen.
  void Hide() override {
    lstSkillSellItem_.clear();
    chosen_.clear();
    SkillPanel::Hide();
  }

  // The first card may have any currency and settles it for the rest: after a card paid in gold,
  // only cards paid in gold are listed. Taking all of them back opens the choice again.
  bool lists(const SkillCard& card) const override {
    return !chosen_.contains(card.seq()) &&
           (lstSkillSellItem_.empty() || rewardOf(card).itemType == worth_.currency);
  }
  void OnListRefreshed() override { goRightEmpty_->setActive(screen().lacksCards()); }

  void ProcessItemClick(const cards::Card& card, GUIRuvDragDropItem&) override {
    // The tapped row may no longer be valid, for instance when a card is tapped twice quickly.
    // Without this check it would be added twice.
    if (!lists(*card)) return;
    lstSkillSellItem_.push_back(card);
    changed();
    // Comes after changed(), because the new last row exists only then.
    rows_.scrollTo(rows_.size() - 1, UIGridReuse::BOTTOM);
  }

 private:
  void changed() {
    // Must come before Sort, since lists() decides by chosen_ and worth_, which are renewed here.
    RefreshGrid();
    screen().Sort(false);
  }

  void RefreshGrid() {
    chosen_.clear();
    for (const cards::Card& card : lstSkillSellItem_) chosen_.insert(card->seq());
    worth_ = collection::worthOf(
        lstSkillSellItem_, [](const cards::Card& card) { return rewardOf(*card).itemType; },
        [](const cards::Card& card) { return rewardOf(*card).itemValue; });
    rows_.update(lstSkillSellItem_);
    goBtnSell_.show(worth_.currency, worth_.price);
    // The button is only dimmed and still takes taps, so OnButton_btn_Sell answers for an empty
    // choice itself.
    goBtnSell_.dim(lstSkillSellItem_.empty());
  }

  engine::Routine OnButton_btn_Sell() {
    if (!util::CanReceiveItem(worth_.currency, worth_.price)) co_return;
    if (lstSkillSellItem_.empty()) co_return PopupManager::ShowToastID("s_no_sell_skillcard");
    if (!co_await screen().confirm(util::askToGiveUp(
            text::of("s_skillcard_check_sell"), anyImproved(lstSkillSellItem_, &SkillCard::UserItemSkill))))
      co_return;
    // Starts the shared total afresh. After the loop it is read as the sum of all batches, so an
    // earlier sale must not remain in it.
    sales().skillCards = {};
    bool isStuck = false;
    while (!lstSkillSellItem_.empty() && !isStuck) {
      const auto batch = collection::nextBatch(lstSkillSellItem_, &SkillCard::seq);
      const auto sold = co_await reply<P_GC_SKILLCARD_SELL>(NetworkProcess::Send_CG_SKILLCARD_SELL(batch));
      // Without a reply the loop ends, but isStuck stays false, so no second error is shown from
      // here.
      if (!sold) break;
      // A reply that removes none of the chosen cards would lead to the same batch again without
      // end, so it stops the loop.
      isStuck = !collection::dropSold(lstSkillSellItem_, sold->userItemSeq, &SkillCard::seq);
      RefreshGrid();
    }
    // What was sold is told even when a later batch failed. The error appears only if nothing was
    // sold.
    if (const SaleTotal& total = sales().skillCards; total.price > 0)
      PopupManager::ShowToastResellResult(total.price, total.currency, -1);
    else if (isStuck)
      PopupManager::ShowToastID("ERROR_SKILLCARD_SELL");
    screen().RefreshSkillCard(true);
  }

  Rows<CardForSale> rows_{this, "ScrollView", ITEM_skillcard_simple_list::templatePath, "Label_Empty"};
  PriceButton goBtnSell_{this, "btn_sell"};
  items::Part goRightEmpty_{this, "skill_sell_empty"};

  cards::Cards lstSkillSellItem_;
  std::set<int64_t> chosen_;  // their serial numbers
  SaleTotal worth_;
};

// Does its work by being constructed at program start, so nothing here needs to use its name.
const SkillPanelAt<GUISkillSell> registered{
    "GUISkillSell", {"Prefab/GUI/Skill/SKILL_UI_SELL", "Anchor/Left/pivot_skill_mix", {SKILL_STATE::SELL}}};

}  // namespace
