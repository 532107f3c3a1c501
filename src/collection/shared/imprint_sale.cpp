/*
 * Runs the sale of imprint materials as a basket that is filled from a shelf lent by the caller.
 * Tapping the shelf asks for a count and adds it to the basket, and tapping a basket row puts that
 * stack back. After a change the shelf is offered what is owned minus the basket, so the two lists
 * together show what the player has. Show must come before the rest, and Hide ends a running sale
 * and lets go of the shelf.
 */
#include "collection/shared/imprint_sale.h"

#include "collection/shared/imprint_args.h"
#include "collection/shared/imprint_requests.h"
#include "collection/shared/sale.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"

using imprint::Stack;

static const TemplateClass<ImprintSale> registered{"ImprintSale", "imprint_sale"};

void ImprintSale::Show(Setup setup, ImprintShelf& shelf) {
  object().setActive(true);
  setup_ = std::move(setup);
  shelf_ = shelf;
  basket_.clear();
  shelf.begin({[this](const Stack& stack) { OnClick_ImprintMaterialRight(stack); }, &Stack::limittime,
               "imprint_sale_nothing_left"});
  rows_.tapped = [this](const Stack& stack) {
    // The row carries the whole count in the basket, so the subtraction takes the stack out.
    imprint::MinusUserItemOther(basket_, stack);
    basketChanged();
  };
  items::onTap(*all_, *this, [this] { Sell_All(); });
  // The handle is kept so that Hide can end the sale while it still waits for an answer.
  sell_.onTap([this] { selling_ = start(OnClick_Sell()); });
  sell_.icon->setPath(setup_.kind->assistanceIcon());
  Refresh();
}

void ImprintSale::Hide() {
  selling_.end();
  shelf_ = nullptr;
  basket_.clear();
  object().setActive(false);
}

// The draws, which hide the sale, may have brought materials.
void ImprintSale::enabled() {
  if (shelf_) Refresh();
}

imprint::Stacks ImprintSale::remaining() const {
  imprint::Stacks stacks = setup_.kind->ownedMaterials();
  // Works on a fresh copy of what is owned, so the inventory itself is not reduced.
  for (const Stack& chosen : basket_) imprint::MinusUserItemOther(stacks, chosen);
  return stacks;
}

void ImprintSale::Refresh() {
  if (shelf_) shelf_->offer(remaining());
  rows_.update(basket_);
  sell_.amount->setText(std::to_string(imprint::saleValue(basket_)));
  sell_.dim(basket_.empty());
}

void ImprintSale::basketChanged() {
  Refresh();
  // Comes last because the callback may close the sale.
  if (basket_.empty() && setup_.emptied) setup_.emptied();
}

void ImprintSale::OnClick_ImprintMaterialRight(const Stack& stack) {
  // Holds its own copy of the stack, since the count arrives later, when the shelf may show other
  // rows.
  const auto take = [this, stack](int64_t count) {
    Stack part = stack;
    part.value = count;
    imprint::PlusUserItemOther(basket_, part);
    basketChanged();
  };
  object().inParents<UIRootEx>()->openChild(
      {.popupType = PopupType::IMPRINT_SELL_POPUP,
       .arg = ImprintArg{{*setup_.kind, {}, stack}, stack.value, take}});
}

void ImprintSale::Sell_All() {
  for (const Stack& stack : remaining()) imprint::PlusUserItemOther(basket_, stack);
  basketChanged();
}

// Sells ten stacks at a time. After a refusal, what is not sold yet stays in the basket.
engine::Routine ImprintSale::OnClick_Sell() {
  if (basket_.empty()) co_return PopupManager::ShowToastID(setup_.nothingChosen);
  if (!co_await object().inParents<UIRootEx>()->confirm(text::of(setup_.kind->saleQuestion))) co_return;
  const InputHold hold;
  while (!basket_.empty()) {
    const auto sold =
        co_await reply<P_GC_IMPRINT_MATERIAL_SELL>(NetworkProcess::Send_P_CG_IMPRINT_MATERIAL_SELL(basket_));
    if (!sold) break;
    // Without leaving here, a reply that clears nothing from the basket would have the same stacks
    // sent again.
    if (!collection::dropSold(basket_, sold->seq, &Stack::seq)) {
      PopupManager::ShowToastID("ERROR_IMPRINT_MATERIAL_SELL");
      break;
    }
    if (basket_.empty()) PopupManager::ShowToastID("s_complete_imprint_sell");
  }
  // Reached after success and refusal alike, so the rows show what is really left.
  basketChanged();
}
