// How many of something to buy: as many as the player can pay.
#include "core/context.h"
#include "data/records/item_base.h"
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
    items::onTap(*minus_, *this, [this] { SetCount(_itemBuyCount - 1); });
    items::onTap(*plus_, *this, [this] { SetCount(_itemBuyCount + 1); });
    items::onTap(*ok_, *this, [this] { OnConfirm(); });
    _inputCurrentValue->validation = widget::TextInput::Validation::digits;
    _inputCurrentValue->changed.set([this] { OnTyped(); }, this);
    _itemInfo = arg().GetValue("ItemInfo", REWARD_ITEM_INFO());
    _priceType = arg().GetValue("PriceType", 0);
    priceIcon_->setPath(StringManager::GetTextureNameFromItemType(_priceType, 0));
    _priceUnit = arg().GetValue("PriceUnit", int64_t{0});
    _maxItemCount = affordable();
    SetCount(1);
  }

 private:
  static constexpr int32_t most = 9999;  // what the input has room for

  int32_t affordable() const {
    int32_t from = 0, to = most;
    while (from < to) {
      const int32_t middle = (from + to + 1) / 2;
      util::CheckWalletCost(_priceType, _priceUnit * middle) ? from = middle : to = middle - 1;
    }
    return from;
  }
  void OnTyped() {
    int32_t typed = 0;
    const std::string& digits = _inputCurrentValue->value();
    std::from_chars(digits.data(), digits.data() + digits.size(), typed);
    if (typed != _itemBuyCount) SetCount(typed);
  }
  void SetCount(int32_t count) {
    _itemBuyCount = std::min(std::max(count, 1), _maxItemCount);
    if (const std::string shown = std::to_string(_itemBuyCount); _inputCurrentValue->value() != shown)
      _inputCurrentValue->setValue(shown);
    noLess_->setActive(_itemBuyCount <= 1), noMore_->setActive(_itemBuyCount == _maxItemCount);
    _lblPriceValue->setText(
        StringManager::Instance().GetCountStringFromItemType(_priceType, _priceUnit * _itemBuyCount));
    _mlDesc->setText(
        text::of("pet_buy_amount", StringManager::GetDisplayString("", _itemInfo), _itemBuyCount));
  }
  void OnConfirm() {
    if (_itemBuyCount > 0 && _PopupInfo.okActionContext) {
      Context answer;
      answer.AddContextData("BuyCount", _itemBuyCount);
      _PopupInfo.okActionContext(answer);
    }
    Close();
  }

  Bound<widget::Label> _mlDesc{this, "GameObject/label_quantity_used"},
      _lblPriceValue{this, "GameObject/price/label"};
  Bound<widget::Texture> priceIcon_{this, "GameObject/price/icon"};
  Bound<widget::TextInput> _inputCurrentValue{this, "GameObject/quantity/Input"};
  items::Part minus_{this, "GameObject/quantity/btn_minus"}, plus_{this, "GameObject/quantity/btn_plus"},
      noLess_{this, "GameObject/quantity/btn_minus/dim"}, noMore_{this, "GameObject/quantity/btn_plus/dim"},
      ok_{this, "Btn/btn_ok"}, cancel_{this, "Btn/btn_cancel"};
  REWARD_ITEM_INFO _itemInfo;
  int32_t _itemBuyCount = 0, _maxItemCount = 0, _priceType = 0;
  int64_t _priceUnit = 0;
};
const Popup<POPUP_pet_item_buy> registered{"POPUP_pet_item_buy"};

}  // namespace
