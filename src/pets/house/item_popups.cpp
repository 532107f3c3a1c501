// How many of an item to sell, and how many to use.
#include "core/context.h"
#include "data/records/define.h"
#include "data/records/rows_pet.h"
#include "data/tables/data_manager.h"
#include "items/icons/pet_language_icon.h"
#include "pets/house/item_amount.h"
#include "pets/pet_item_row.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/template_class.h"

namespace {

int32_t countOf(const USER_ITEM_OTHER& item) {
  return static_cast<int32_t>(std::clamp<int64_t>(item.value, 0, std::numeric_limits<int32_t>::max()));
}

class POPUP_pet_item_sell : public PopupWith<Context> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); });
    items::onTap(*sell_, *this, [this] { OnSell(); });
    userItem_ = arg().GetValue("Item", USER_ITEM_OTHER());
    showItem();
    amount_.changed = [this] { showPrice(); };
    amount_.offer(countOf(userItem_), countOf(userItem_));
  }

 private:
  void showItem() {
    const bool isLanguage = userItem_.itemtype == Define::ITEM_TYPE::ITEM_TYPE_PET_LANGUAGE;
    const PET_LANG_INFO* language = isLanguage ? tables().PetLangInfo.find(userItem_.iteminfo_ID) : nullptr;
    spIcon_->object().setActive(isLanguage), icon_->object().setActive(!isLanguage);
    if (language) spIcon_->setName(util::GetPetLangSpriteName(language->langType));
    if (!isLanguage)
      icon_->setPath(StringManager::GetTextureNameFromItemType(userItem_.itemtype, userItem_.iteminfo_ID));
    name_->setText(petItemNameOf(userItem_));
    const PET_CONFIG_DATA& rules = *tables().PetConfig;
    for (const auto* money : {&priceIcon_, &totalIcon_})
      (*money)->setPath(StringManager::GetTextureNameFromItemType(rules.PetItemSellPriceType, 0));
    price_->setText(std::to_string(rules.PetItemSellPriceValue));
  }
  void showPrice() {
    const PET_CONFIG_DATA& rules = *tables().PetConfig;
    total_->setText(strings().GetCountStringFromItemType(
        rules.PetItemSellPriceType, int64_t{rules.PetItemSellPriceValue} * amount_.amount()));
  }
  void OnSell() {
    if (amount_.amount() > 0 && _PopupInfo.okActionContext) {
      Context sale;
      sale.AddContextData("ItemSeq", userItem_.seq);
      sale.AddContextData("SellCount", amount_.amount());
      _PopupInfo.okActionContext(sale);
    }
    Close();
  }

  Bound<widget::Texture> icon_{this, "item/item_icon"}, priceIcon_{this, "item/Price/GameObject/ico"},
      totalIcon_{this, "GameObject/price/ico"};
  Bound<widget::Sprite> spIcon_{this, "item/item_spIcon"};
  Bound<widget::Label> name_{this, "item/top/lblName"}, price_{this, "item/Price/GameObject/lblPrice"},
      total_{this, "GameObject/price/label"};
  items::Part sell_{this, "btn_sell"};
  ItemAmount amount_{this, "GameObject/"};
  USER_ITEM_OTHER userItem_;
};
const Popup<POPUP_pet_item_sell> sale{"POPUP_pet_item_sell"};

class POPUP_pet_use_item : public PopupWith<Context> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); });
    items::onTap(*max_, *this, [this] { amount_.set(amount_.limit()); });
    items::onTap(*confirm_, *this, [this] { OnConfirm(); });
    userItem_ = arg().GetValue("Item", USER_ITEM_OTHER());
    auto& row = item_->getOrAdd<ITEM_pet_inventory_item>();
    row.Initialize(userItem_);
    row.SetSelected(false);
    amount_.roundsUp = true;
    amount_.offer(countOf(userItem_), arg().GetValue("MaxCount", 0));
  }

 private:
  void OnConfirm() {
    if (amount_.amount() < 1) return;
    if (_PopupInfo.okAction) _PopupInfo.okAction();
    if (_PopupInfo.okActionContext) {
      Context use;
      use.AddContextData("ItemSeq", userItem_.seq);
      use.AddContextData("ItemCount", amount_.amount());
      _PopupInfo.okActionContext(use);
    }
    Close();
  }

  items::Part item_{this, "PET_ITEM"}, max_{this, "quantity/btn_max"}, confirm_{this, "btn_confirm"};
  ItemAmount amount_{this, ""};
  USER_ITEM_OTHER userItem_;
};
const Popup<POPUP_pet_use_item> use{"POPUP_pet_use_item"};

}  // namespace
