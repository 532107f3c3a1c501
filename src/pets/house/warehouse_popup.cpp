// The pets' store-room: what they eat, play with and learn from. Opened for a pet it offers only food, or only
// toys, and first what is made for that pet; else things can be looked at and sold.
#include "data/records/define.h"
#include "data/records/rows_pet.h"
#include "data/tables/data_manager.h"
#include "items/owned/inventory.h"
#include "net/messages/pets.h"
#include "pets/pet_item_row.h"
#include "pets/shared/pet_requests.h"
#include "pets/shared/popup_args.h"
#include "rules/pet_rules.h"
#include "ui/kit.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/template_class.h"

namespace {

using ITEM = Define::ITEM_TYPE;

constexpr std::array<int32_t, PetWarehouseArg::Max> itemTypes{
    ITEM::ITEM_TYPE_PET_FOOD, ITEM::ITEM_TYPE_PET_TOY, ITEM::ITEM_TYPE_PET_SKILLBOOK,
    ITEM::ITEM_TYPE_PET_LANGUAGE};

class POPUP_pet_warehouse : public PopupWith<PetWarehouseArg> {
 public:
  void OnInitialized() override;

 private:
  void InitializeDatas();
  void SelectedTab(int32_t tab);
  void OnShowItemUsePopup(const USER_ITEM_OTHER& item);
  void OnShowSellPopup(const USER_ITEM_OTHER& item);
  bool isFavourite(const USER_ITEM_OTHER& item);
  void decorate(ITEM_pet_inventory_item& row);

  Tabs<int32_t> tabs_{this,
                      {{PetWarehouseArg::Food, "top_tab/black_box/tabs/btn_tab_food"},
                       {PetWarehouseArg::Toy, "top_tab/black_box/tabs/btn_tab_toy"},
                       {PetWarehouseArg::SKill, "top_tab/black_box/tabs/btn_tab_skill"},
                       {PetWarehouseArg::Lang, "top_tab/black_box/tabs/btn_tab_lang"}}};
  Rows<ITEM_pet_inventory_item> rows_{this, "ScrollView", "Prefab/GUI/Pet/PET_ITEM"};

  std::array<std::vector<USER_ITEM_OTHER>, PetWarehouseArg::Max> datas_;
  int64_t selected_ = 0;  // the item's serial number
};
const Popup<POPUP_pet_warehouse> warehouse{"POPUP_pet_warehouse"};

void POPUP_pet_warehouse::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack([this] { Close(); });
  const int32_t opened = arg().tab;
  InitializeDatas();
  if (arg().pet)
    std::ranges::stable_sort(datas_[opened], {}, [this](const USER_ITEM_OTHER& item) {
      return std::tuple(!isFavourite(item), -item.value, -item.iteminfo_ID);
    });

  tabs_.opened = tabs_.tappedAgain = [this](int32_t tab) { SelectedTab(tab); };
  tabs_.whyNot = [this](int32_t) {
    if (!arg().pet) return Refusal();
    if (tabs_.current() == PetWarehouseArg::Toy) return Refusal::toast("warehouse_lock_toast2");
    if (tabs_.current() == PetWarehouseArg::Food) return Refusal::toast("warehouse_lock_toast1");
    return Refusal::silent();
  };
  for (int32_t tab = 0; tab < PetWarehouseArg::Max; ++tab) tabs_.lock(tab, arg().pet && tab != opened);
  rows_.decorate = [this](ITEM_pet_inventory_item& row) { decorate(row); };
  rows_.tapped = [this](const USER_ITEM_OTHER& item) {
    selected_ = item.seq;
    rows_.refresh();
  };
  tabs_.open(opened);

  on<P_GC_PET_FOOD>(*this, [this](const P_GC_PET_FOOD&) { Accept(); });
  on<P_GC_PET_TOY>(*this, [this](const P_GC_PET_TOY&) { Accept(); });
  on<P_GC_PET_ITEM_SELL>(*this, [this](const P_GC_PET_ITEM_SELL&) {
    PopupManager::ShowToastID("petiem_sale_toast");
    InitializeDatas();
    rows_.update(datas_[tabs_.current()]);
  });
}

void POPUP_pet_warehouse::InitializeDatas() {
  for (size_t tab = 0; tab < itemTypes.size(); ++tab) {
    datas_[tab].clear();
    for (const OtherItem* item : inventory().GetOtherItemList(itemTypes[tab])) datas_[tab].push_back(*item);
  }
}

void POPUP_pet_warehouse::SelectedTab(int32_t tab) {
  selected_ = 0;
  rows_.set(datas_.at(tab));
}

bool POPUP_pet_warehouse::isFavourite(const USER_ITEM_OTHER& item) {
  const PET_ITEM_DATA* row = tables().PetItems.find(item.iteminfo_ID);
  return row && arg().pet && row->exclusivePetID == arg().pet->id;
}

void POPUP_pet_warehouse::decorate(ITEM_pet_inventory_item& row) {
  row.SetUseItem(arg().pet.has_value());
  row.SetSelected(row.item().seq == selected_);
  row.OnUsedClick = [this, item = row.item()] { OnShowItemUsePopup(item); };
  row.OnSellClick = [this, item = row.item()] { OnShowSellPopup(item); };
  if (isFavourite(row.item())) row.MarkAsFavourite();
}

void POPUP_pet_warehouse::OnShowItemUsePopup(const USER_ITEM_OTHER& item) {
  if (!arg().pet) return;
  if (item.itemtype == ITEM::ITEM_TYPE_PET_TOY)
    NetworkProcess::Send_CG_PET_TOY(arg().pet->seq, item.seq, 1);
  else if (item.itemtype == ITEM::ITEM_TYPE_PET_FOOD)
    NetworkProcess::Send_CG_PET_FOOD(arg().pet->seq, item.seq, 1);
}

void POPUP_pet_warehouse::OnShowSellPopup(const USER_ITEM_OTHER& item) {
  open({.popupType = PopupType::PET_ITEM_SELL,
        .arg = PetItemArg{.item = item, .chosen = [seq = item.seq](int32_t amount) {
                            NetworkProcess::Send_CG_PET_ITEM_SELL(seq, amount);
                          }}});
}

}  // namespace
