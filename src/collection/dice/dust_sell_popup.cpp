// Asks how much of one dust goes on the list of the sale.
#include "collection/dice/dust_sale.h"
#include "collection/shared/amount_slider.h"
#include "data/records/define.h"
#include "data/tables/data_manager.h"
#include "items/dice_rows/dice_holes.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/popup_base.h"
#include "ui/template_class.h"

namespace {

// Leaves the sale itself alone: the chosen amount goes back to the opener through the callback in
// the argument.
class POPUP_dice_dust_sell_popup : public PopupWith<DustSellArg> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Accept(); });
    const ITEM_DICE_DUST* dust = tables()._itemDiceDustMap.find(arg()._dicedustID);
    // Without a dust record the slider gets no range and the sell button no handler.
    if (!dust) return;
    lblDiceDustName_->setText(text::of(dust->nameIndex.view()));
    txtrDiceDust_->setPath(items::pictureOf(*dust));
    txtDiceDustSellIcon_->setPath(StringManager::GetTextureNameFromItemType(dust->resell_ItemType, 0));
    lblDiceDustPrice_->setText(StringManager::GetStringThousandMarking(dust->resell_value));
    // Mystic powder switches on the dust caption; any other currency gets the gold one.
    const bool paysPowder = dust->resell_ItemType == Define::ITEM_TYPE::ITEM_TYPE_MYSTIC_POWDER;
    goGainDust_->setActive(paysPowder);
    goGainGold_->setActive(!paysPowder);

    // Set before offer(), so that a change reported while the range is being set also reaches the
    // gain label. At a price of 20, a count of 3 shows 60.
    sellCount_.changed = [this, dust](int64_t count) {
      lblGainGold_->setText(StringManager::GetStringThousandMarking(count * dust->resell_value));
    };
    sellCount_.offer(arg().most);
    items::onTap(*sell_, *this, [this] { OnButton_btn_sell(); });
  }

 private:
  void OnButton_btn_sell() {
    // A zero amount keeps the popup open, and a tap that arrives once it is no longer open does
    // nothing.
    if (sellCount_.amount() < 1 || !isOpen()) return;
    // The callback is optional, and is skipped when the popup's result is no longer wanted; the
    // popup closes either way.
    if (arg().add && _PopupInfo.isWanted()) arg().add(sellCount_.amount());
    Close();
  }

  Bound<widget::Label> lblDiceDustName_{this, "DiceDustInfo/DiceDust/lblName"},
      lblDiceDustPrice_{this, "DiceDustInfo/Price/lblPrice"}, lblGainGold_{this, "GainGold/lblValue"};
  Bound<widget::Texture> txtrDiceDust_{this, "DiceDustInfo/DiceDust/txtrDiceDust"},
      txtDiceDustSellIcon_{this, "DiceDustInfo/Price/ico_gold"};
  items::Part goGainGold_{this, "GainGold/lblNameGold"}, goGainDust_{this, "GainGold/lblNameDust"},
      sell_{this, "btn_sell"};
  AmountSlider sellCount_{this, "DiceDustSell"};
};
const Popup<POPUP_dice_dust_sell_popup> registered{"POPUP_dice_dust_sell_popup"};

}  // namespace
