// Asks how much of one dust goes on the list of the sale.
#include "collection/dice/dust_sale.h"
#include "collection/shared/amount_slider.h"
#include "data/records/define.h"
#include "data/tables/data_manager.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/popup_base.h"
#include "ui/template_class.h"

namespace {

class POPUP_dice_dust_sell_popup : public PopupWith<DustSellArg> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Accept(); });
    const ITEM_DICE_DUST* dust = DataManager::get()._itemDiceDustMap.find(arg()._dicedustID);
    if (!dust) return;
    _lblDiceDustName->setText(text::of(dust->nameIndex.view()));
    _txtrDiceDust->setPath(
        StringManager::GetFullTextureName(UITEXTURE_PATH_TYPE::DICE_DUST, dust->prefabName.view()));
    _txtDiceDustSellIcon->setPath(StringManager::GetTextureNameFromItemType(dust->resell_ItemType, 0));
    _lblDiceDustPrice->setText(StringManager::GetStringThousandMarking(dust->resell_value));
    const bool paysPowder = dust->resell_ItemType == Define::ITEM_TYPE::ITEM_TYPE_MYSTIC_POWDER;
    _goGainDust->setActive(paysPowder), _goGainGold->setActive(!paysPowder);

    _sellCount.changed = [this, dust](int64_t count) {
      _lblGainGold->setText(StringManager::GetStringThousandMarking(count * dust->resell_value));
    };
    _sellCount.offer(arg().most);
    items::onTap(*sell_, *this, [this] { OnButton_btn_sell(); });
  }

 private:
  void OnButton_btn_sell() {
    if (_sellCount.amount() < 1 || !isOpen()) return;
    if (arg().add && _PopupInfo.isWanted()) arg().add(_sellCount.amount());
    Close();
  }

  Bound<widget::Label> _lblDiceDustName{this, "DiceDustInfo/DiceDust/lblName"},
      _lblDiceDustPrice{this, "DiceDustInfo/Price/lblPrice"}, _lblGainGold{this, "GainGold/lblValue"};
  Bound<widget::Texture> _txtrDiceDust{this, "DiceDustInfo/DiceDust/txtrDiceDust"},
      _txtDiceDustSellIcon{this, "DiceDustInfo/Price/ico_gold"};
  items::Part _goGainGold{this, "GainGold/lblNameGold"}, _goGainDust{this, "GainGold/lblNameDust"},
      sell_{this, "btn_sell"};
  AmountSlider _sellCount{this, "DiceDustSell"};
};
const Popup<POPUP_dice_dust_sell_popup> registered{"POPUP_dice_dust_sell_popup"};

}  // namespace
