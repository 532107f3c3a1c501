// How many of something to buy: as many as the player can pay. No screen opens it yet.
#include "core/context.h"
#include "data/records/item_base.h"
#include "engine/numbers.h"
#include "items/icons/item_parts.h"
#include "items/wallet_checks.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/kit.h"
#include "widgets/text_input.h"

namespace {

// "ItemInfo", "PriceType" and "PriceUnit"; the answer is "BuyCount".
class POPUP_pet_item_buy : public PopupWith<Context> {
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
    itemInfo_ = arg().GetValue("ItemInfo", REWARD_ITEM_INFO());
    priceType_ = arg().GetValue("PriceType", 0);
    priceIcon_->setPath(StringManager::GetTextureNameFromItemType(priceType_, 0));
    priceUnit_ = arg().GetValue("PriceUnit", int64_t{0});
    maxItemCount_ = affordable();
    SetCount(1);
  }

 private:
  static constexpr int32_t most = 9999;  // what the input has room for

  int32_t affordable() const {
    int32_t from = 0, to = most;
    while (from < to) {
      const int32_t middle = (from + to + 1) / 2;
      if (util::CheckWalletCost(priceType_, priceUnit_ * middle))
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
    noLess_->setActive(itemBuyCount_ <= 1), noMore_->setActive(itemBuyCount_ == maxItemCount_);
    lblPriceValue_->setText(strings().GetCountStringFromItemType(priceType_, priceUnit_ * itemBuyCount_));
    mlDesc_->setText(
        text::of("pet_buy_amount", StringManager::GetDisplayString("", itemInfo_), itemBuyCount_));
  }
  void OnConfirm() {
    if (itemBuyCount_ > 0 && _PopupInfo.okActionContext) {
      Context answer;
      answer.AddContextData("BuyCount", itemBuyCount_);
      _PopupInfo.okActionContext(answer);
    }
    Close();
  }

  Bound<widget::Label> mlDesc_{this, "GameObject/label_quantity_used"},
      lblPriceValue_{this, "GameObject/price/label"};
  Bound<widget::Texture> priceIcon_{this, "GameObject/price/icon"};
  Bound<widget::TextInput> inputCurrentValue_{this, "GameObject/quantity/Input"};
  items::Part minus_{this, "GameObject/quantity/btn_minus"}, plus_{this, "GameObject/quantity/btn_plus"},
      noLess_{this, "GameObject/quantity/btn_minus/dim"}, noMore_{this, "GameObject/quantity/btn_plus/dim"},
      ok_{this, "Btn/btn_ok"}, cancel_{this, "Btn/btn_cancel"};
  REWARD_ITEM_INFO itemInfo_;
  int32_t itemBuyCount_ = 0, maxItemCount_ = 0, priceType_ = 0;
  int64_t priceUnit_ = 0;
};
const Popup<POPUP_pet_item_buy> registered{"POPUP_pet_item_buy"};

}  // namespace
