// How many of something to buy: as many as the player can pay. Nothing in the game opens it.
#include "engine/numbers.h"
#include "items/icons/item_parts.h"
#include "items/wallet_checks.h"
#include "pets/shared/popup_args.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/kit.h"
#include "widgets/text_input.h"

namespace {

class POPUP_pet_item_buy : public PopupWith<PetPurchaseArg> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); });
    items::onTap(*cancel_, *this, [this] { Close(); });
    items::onTap(*minus_, *this, [this] { SetCount(itemBuyCount_ - 1); });
    items::onTap(*plus_, *this, [this] { SetCount(itemBuyCount_ + 1); });
    items::onTap(*ok_, *this, [this] { OnConfirm(); });
    inputCurrentValue_->validation = widget::TextInput::Validation::digits;
    inputCurrentValue_->changed.set([this] { OnTyped(); }, this);
    priceIcon_->setPath(StringManager::GetTextureNameFromItemType(arg().priceType, 0));
    maxItemCount_ = affordable();
    SetCount(1);
  }

 private:
  static constexpr int32_t most = 9999;  // what the input has room for

  int32_t affordable() {
    int32_t from = 0, to = most;
    while (from < to) {
      const int32_t middle = (from + to + 1) / 2;
      if (util::CheckWalletCost(arg().priceType, arg().price * middle))
        from = middle;
      else
        to = middle - 1;
    }
    return from;
  }
  void OnTyped() {
    const int32_t typed = engine::toNumber<int32_t>(inputCurrentValue_->value()).value_or(0);
    if (typed != itemBuyCount_) SetCount(typed);
  }
  void SetCount(int32_t count) {
    itemBuyCount_ = std::min(std::max(count, 1), maxItemCount_);
    if (const std::string shown = std::to_string(itemBuyCount_); inputCurrentValue_->value() != shown)
      inputCurrentValue_->setValue(shown);
    noLess_->setActive(itemBuyCount_ <= 1);
    noMore_->setActive(itemBuyCount_ == maxItemCount_);
    lblPriceValue_->setText(
        strings().GetCountStringFromItemType(arg().priceType, arg().price * itemBuyCount_));
    mlDesc_->setText(
        text::of("pet_buy_amount", StringManager::GetDisplayString("", arg().item), itemBuyCount_));
  }
  void OnConfirm() {
    if (itemBuyCount_ > 0 && arg().chosen && _PopupInfo.isWanted()) arg().chosen(itemBuyCount_);
    Close();
  }

  Bound<widget::Label> mlDesc_{this, "GameObject/label_quantity_used"},
      lblPriceValue_{this, "GameObject/price/label"};
  Bound<widget::Texture> priceIcon_{this, "GameObject/price/icon"};
  Bound<widget::TextInput> inputCurrentValue_{this, "GameObject/quantity/Input"};
  items::Part minus_{this, "GameObject/quantity/btn_minus"}, plus_{this, "GameObject/quantity/btn_plus"},
      noLess_{this, "GameObject/quantity/btn_minus/dim"}, noMore_{this, "GameObject/quantity/btn_plus/dim"},
      ok_{this, "Btn/btn_ok"}, cancel_{this, "Btn/btn_cancel"};
  int32_t itemBuyCount_ = 0, maxItemCount_ = 0;
};
const Popup<POPUP_pet_item_buy> registered{"POPUP_pet_item_buy"};

}  // namespace
