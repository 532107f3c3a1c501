// The tab that shows what is worn: the four main slots, or the four sub slots.
#include "collection/goods/equip_slot.h"
#include "collection/goods/goods_rules.h"
#include "collection/goods/gui_goods.h"
#include "net/messages/equipment.h"
#include "net/messages/owned_items.h"
#include "ui/awaited_motions.h"
#include "ui/replies.h"
#include "ui/template_class.h"

namespace {

using enum GOODS_STATE;

class GUIGoodsEquip : public GoodsPanel {
 public:
  void Show(GOODS_STATE) override {
    leadToGuide(*goGuide_, *this, GoodsGuidePage::EQUIP);
    items::onTap(*btnGacha_, *this, [this] { owner().ActiveGachaPopup(true); });
    items::onTap(*switch_, *this, [this] {
      firstSlot_ = wearing::mainSlots - firstSlot_;
      Refresh();
    });
    for (int i = 0; i < wearing::mainSlots; ++i)
      items::onTap(goodsEquipSlot_[i]->object(), *this, [this, i] {
        goodsEquipSlot_[i]->inspect([this, slot = firstSlot_ + i] { owner().start(SendUnEquip(slot)); });
      });
    on<P_GC_BUY_SLOT_GOODS>(*this, [this](const P_GC_BUY_SLOT_GOODS&) { Refresh(); });
    on<P_GC_LOCK_USER_ITEM_GOODS>(*this, [this](const P_GC_LOCK_USER_ITEM_GOODS&) { Refresh(); });
    on<P_GC_EQUIP_USER_ITEM_GOODS>(*this, [this](const P_GC_EQUIP_USER_ITEM_GOODS&) {
      Refresh();
      owner().RefreshGoods();
      owner().SetState(EQUIP);
    });
    Refresh();
  }

  void OnLargeItemClick(const GoodsPtr& goods) override {
    if (owner()._State() != EQUIP) return;
    const auto equipOrUnequip = [this, goods] {
      if (!goods->IsEquipped()) return owner().SetState(EQUIP_SELECT);  // the popup asks for the slot itself
      owner().start(SendUnEquip(goods->GetEquipSlotIndex()));
    };
    showGoodsInfo(goods, equipOrUnequip, *this);
  }

 private:
  void Refresh() {
    goSlotMain_->setActive(firstSlot_ == 0);
    goSlotSub_->setActive(firstSlot_ != 0);
    bool isFull = true;
    for (int i = 0; i < wearing::mainSlots; ++i) {
      const int slot = firstSlot_ + i;
      goodsEquipSlot_[i]->show(slot);
      if (!wearing::in(slot)) isFull = false;
    }
    const bool glowed = goEquipFx_->active() && isEquipFull_;
    goEquipFx_->setActive(isFull);
    const auto player = goEquipFx_->get<engine::ClipPlayer>();
    if (!isFull || !player || (glowed && player->playing())) return;
    if (!std::exchange(isEquipFull_, true)) player->play("eff_goods_equip_start");
    player->queue("eff_goods_equip_loop");
  }

  engine::Routine SendUnEquip(int slot) {
    if (co_await takeOff(slot)) isEquipFull_ = false;
  }

  items::Part btnGacha_{this, "Btn_gacha"}, switch_{this, "btn_switch"}, goGuide_{this, "btn_guide"},
      goEquipFx_{this, "fx_equip"}, goSlotMain_{this, "label_main"}, goSlotSub_{this, "label_sub"};
  BoundList<GoodsEquipSlot> goodsEquipSlot_{this, "equip_slot/slot_0{1..4}"};
  int firstSlot_ = 0;
  bool isEquipFull_ = false;  // the effect for a full set was played
};
const TemplateClass<GUIGoodsEquip> registered{"GUIGoodsEquip", "GOODS_UI_EQUIP"};

}  // namespace
