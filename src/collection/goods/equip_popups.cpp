// Choosing the slot for a piece, and the question before one is taken off.
#include "collection/goods/equip_slot.h"
#include "collection/goods/goods_args.h"
#include "collection/goods/goods_rules.h"
#include "collection/goods/gui_goods.h"
#include "ui/direct_move_manager.h"
#include "ui/kit.h"
#include "ui/replies.h"

namespace {

class POPUP_goods_ui_equip_new : public PopupWith<GoodsPtr> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] {
      onScreen(&GUIgoods::SetState, GOODS_STATE::EQUIP);
      Close();
    });
    for (int slot = 0; slot < wearing::slots; ++slot)
      items::onTap(goodsEquipSlot_[slot]->object(), *this, [this, slot] { OnClickEquipSlot(slot); });
    on<P_GC_BUY_SLOT_GOODS>(*this, [this](const P_GC_BUY_SLOT_GOODS&) { Refresh(); });
    equipGoods_ = arg();
    Refresh();
  }

 private:
  bool accepts(int slot) const {
    if (!equipGoods_) return false;
    if (!wearing::canReplaceOnly(*equipGoods_)) return wearing::now()[slot] >= 0;
    const GoodsPtr worn = wearing::in(slot);
    return worn && wearing::excludes(*worn, *equipGoods_);
  }

  void Refresh() {
    goEquipObject_->setActive(equipGoods_ != nullptr);
    done_->setActive(!equipGoods_);
    if (equipGoods_) {
      auto& card = ITEM_goods_large_list::at(*card_);
      card.OnInitialized(equipGoods_);
      card.SetSelect(true);
    }
    const bool isRestricted = equipGoods_ && wearing::canReplaceOnly(*equipGoods_);
    hint_->setText(text::of(hintKey(isRestricted)));
    for (int slot = 0; slot < wearing::slots; ++slot) {
      GoodsEquipSlot& place = *goodsEquipSlot_[slot];
      place.show(slot);
      place.SetSelectable(accepts(slot));
      place.SetRestrict(isRestricted && !accepts(slot));
    }
    const wearing::Seqs worn = wearing::now();
    for (int line = 0; line < wearing::mainSlots; ++line)
      TabButton(lines_[line].get()).SetOn(worn[line] > 0 && worn[line + wearing::mainSlots] > 0);
  }

  const char* hintKey(bool isRestricted) const {
    if (!equipGoods_) return "goods_slot_done";
    return isRestricted ? "goods_slot_noti_03" : "goods_slot_choose";
  }

  void OnClickEquipSlot(int slot) {
    if (accepts(slot))
      start(SendEquip(slot));
    else
      goodsEquipSlot_[slot]->inspect([this, slot] { start(SendUnEquip(slot)); });
  }

  engine::Routine SendEquip(int slot) {
    if (!co_await putOn(equipGoods_, slot)) co_return;
    equipGoods_ = nullptr;
    Refresh();
    goodsEquipSlot_[slot]->playEquip();
  }

  engine::Routine SendUnEquip(int slot) {
    if (co_await takeOff(slot)) {
      equipGoods_ = nullptr;
      Refresh();
    }
  }

  BoundList<GoodsEquipSlot> goodsEquipSlot_{this, "equip_slot/slot_0{1..8}"};
  BoundList<engine::Object> lines_{this, "slot_line/slot_line_0{1..4}"};
  items::Part goEquipObject_{this, "large_slot"}, card_{this, "large_slot/ITEM_GOODS_LARGE"},
      done_{this, "done"};
  Bound<widget::Label> hint_{this, "lb_hint"};
  GoodsPtr equipGoods_;  // the piece to put on; null after a slot has changed
};
const Popup<POPUP_goods_ui_equip_new> slots{"POPUP_goods_ui_equip_new"};

class POPUP_goods_popup_unequip : public PopupWith<UnequipArg> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack();
    ITEM_GoodsBasic::at(*item_).Initialize(arg().goods, false);
    items::onTap(*unequip_, *this, [this] {
      const auto unequip = isOpen() && _PopupInfo.isWanted() ? arg().cbUnequip : nullptr;
      Close();
      if (unequip) unequip();
    });
  }

 private:
  items::Part item_{this, "item/PI_ITEM"}, unequip_{this, "btn_unequip"};
};
const Popup<POPUP_goods_popup_unequip> unequip{"POPUP_goods_popup_unequip"};

}  // namespace
