#include "lobby/notices/extend_inventory.h"

#include "app/holdings.h"
#include "data/records/rows_character.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_skillcard.h"
#include "items/owned/inventory.h"
#include "items/wallet_checks.h"
#include "net/messages/owned_items.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "widgets/texture.h"

namespace {

// The next enlargement of a storage, with its price.
struct Extension {
  int32_t current, next, most;
  bool isLargest;
  int32_t priceType;
  int64_t price;
  net::Sent (*buy)(int32_t slots);

  bool exists() const { return !isLargest && next > current; }
};

template <class Item, class Request>
Extension extensionOf() {
  return {Item::storageSize(),
          Item::GetNextLevelInventoryCount(),
          Item::GetMaxLevelInventory(),
          Item::IsMaxLevelInventory(),
          Item::_buyInvenPriceType(),
          Item::_buyInvenPrice(),
          [](int32_t slots) {
            Request request;
            request.max_inventory = slots;
            return net::send(request);
          }};
}

Extension CalcInventoryCount(InventoryKind kind) {
  if (kind == InventoryKind::GOODS) return extensionOf<Goods, P_CG_BUY_GOODS_INVENTORY>();
  if (kind == InventoryKind::CHARACTER) return extensionOf<Character, P_CG_BUY_CHARACTER_INVENTORY>();
  return extensionOf<SkillCard, P_CG_BUY_SKILLCARD_INVENTORY>();
}

template <class Reply>
void takeRoom(const Reply& reply) {
  holdings().InventoryCount = reply.inventoryCount;
}
const net::OnMessage goods{takeRoom<P_GC_BUY_GOODS_INVENTORY>};
const net::OnMessage characters{takeRoom<P_GC_BUY_CHARACTER_INVENTORY>};
const net::OnMessage cards{takeRoom<P_GC_BUY_SKILLCARD_INVENTORY>};

class POPUP_common_popup_extend_inventory : public PopupWith<InventoryKind> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); }, "btn_cancel");
    btnExtend_->clicked.set([this] { extend(); });
    const auto refresh = [this](const auto&) { Refresh(); };
    on<P_GC_BUY_GOODS_INVENTORY>(*this, refresh);
    on<P_GC_BUY_CHARACTER_INVENTORY>(*this, refresh);
    on<P_GC_BUY_SKILLCARD_INVENTORY>(*this, refresh);
    Refresh();
  }

 private:
  void Refresh() {
    const Extension step = CalcInventoryCount(arg());
    lblCurInvenCount_->setText(std::to_string(step.current));
    lblNextInvenCount_->setText(std::to_string(std::max(step.next, step.current)));
    lblPrice_->setText(step.exists() ? text::format("{0:N0}", step.price) : "-");
    texIco_->setPath(StringManager::GetTextureNameFromItemType(step.priceType, 0));
    btnExtend_->setUsable(step.exists());
  }

  void extend() {
    const Extension step = CalcInventoryCount(arg());
    if (!step.exists() || !util::CheckWallet(step.priceType, step.price)) return;
    step.buy(step.next);
    if (step.next >= step.most) Close();
  }

  Bound<widget::Button> btnExtend_{this, "btn_extend"};
  Bound<widget::Texture> texIco_{this, "btn_extend/sell/Texture"};
  Bound<widget::Label> lblPrice_{this, "btn_extend/sell/Label"};
  Bound<widget::Label> lblCurInvenCount_{this, "info/now/Count"}, lblNextInvenCount_{this, "info/add/Count"};
};
const Popup<POPUP_common_popup_extend_inventory> registered{"POPUP_common_popup_extend_inventory"};

}  // namespace

void offerMoreRoom(InventoryKind kind) {
  if (CalcInventoryCount(kind).isLargest) return PopupManager::ShowToastID("GOODS_EXTEND_INVEN_ERROR1");
  PopupManager::ShowPopupEx({.popupType = PopupType::EXTEND_INVENTORY, .arg = kind});
}
