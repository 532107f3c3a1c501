// How many of an item to sell, and how many to use.
#include "data/records/define.h"
#include "data/records/rows_pet.h"
#include "data/tables/data_manager.h"
#include "items/icons/pet_language_icon.h"
#include "pets/house/item_amount.h"
#include "pets/pet_item_row.h"
#include "pets/shared/popup_args.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/template_class.h"

namespace {

int32_t countOf(const USER_ITEM_OTHER& item) {
  return static_cast<int32_t>(std::clamp<int64_t>(item.value, 0, std::numeric_limits<int32_t>::max()));
}

class POPUP_pet_item_sell : public PopupWith<PetItemArg> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); });
    items::onTap(*sell_, *this, [this] { OnSell(); });
    showItem();
    amount_.changed = [this] { showPrice(); };
    amount_.offer(countOf(arg().item), arg().most);
  }

 private:
  void showItem() {
    const USER_ITEM_OTHER& item = arg().item;
    const bool isLanguage = item.itemtype == Define::ITEM_TYPE::ITEM_TYPE_PET_LANGUAGE;
    const PET_LANG_INFO* language = isLanguage ? tables().PetLangInfo.find(item.iteminfo_ID) : nullptr;
    spIcon_->object().setActive(isLanguage);
    icon_->object().setActive(!isLanguage);
    if (language) spIcon_->setName(util::GetPetLangSpriteName(language->langType));
    if (!isLanguage)
      icon_->setPath(StringManager::GetTextureNameFromItemType(item.itemtype, item.iteminfo_ID));
    name_->setText(petItemNameOf(item));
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
    if (amount_.amount() > 0 && arg().chosen && _PopupInfo.isWanted()) arg().chosen(amount_.amount());
    Close();
  }

  Bound<widget::Texture> icon_{this, "item/item_icon"}, priceIcon_{this, "item/Price/GameObject/ico"},
      totalIcon_{this, "GameObject/price/ico"};
  Bound<widget::Sprite> spIcon_{this, "item/item_spIcon"};
  Bound<widget::Label> name_{this, "item/top/lblName"}, price_{this, "item/Price/GameObject/lblPrice"},
      total_{this, "GameObject/price/label"};
  items::Part sell_{this, "btn_sell"};
  ItemAmount amount_{this, "GameObject/"};
};
const Popup<POPUP_pet_item_sell> sale{"POPUP_pet_item_sell"};

// Nothing in the game opens it: things are used one at a time.
class POPUP_pet_use_item : public PopupWith<PetItemArg> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); });
    items::onTap(*max_, *this, [this] { amount_.set(amount_.limit()); });
    items::onTap(*confirm_, *this, [this] { OnConfirm(); });
    auto& row = item_->getOrAdd<ITEM_pet_inventory_item>();
    row.Initialize(arg().item);
    row.SetSelected(false);
    amount_.roundsUp = true;
    amount_.offer(countOf(arg().item), arg().most);
  }

 private:
  void OnConfirm() {
    if (amount_.amount() < 1) return;
    if (arg().chosen && _PopupInfo.isWanted()) arg().chosen(amount_.amount());
    Accept();
  }

  items::Part item_{this, "PET_ITEM"}, max_{this, "quantity/btn_max"}, confirm_{this, "btn_confirm"};
  ItemAmount amount_{this, ""};
};
const Popup<POPUP_pet_use_item> use{"POPUP_pet_use_item"};

}  // namespace
