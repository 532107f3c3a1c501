#include "collection/goods/equip_slot.h"

#include "collection/goods/goods_rules.h"
#include "core/sound_manager.h"
#include "items/owned/equipping.h"
#include "items/wallet_checks.h"
#include "net/messages/owned_items.h"
#include "text/goods_short_text.h"
#include "text/goods_texts.h"
#include "ui/awaited_motions.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"

namespace {

const TemplateClass<GoodsEquipSlot> registered{"GoodsEquipSlot", "goods_slot"};

engine::Task<bool> wear(wearing::Seqs seqs, std::string done, const char* sound) {
  if (!co_await reply<P_GC_EQUIP_USER_ITEM_GOODS>(NetworkProcess::Send_CG_EQUIP_USER_GOODS(seqs)))
    co_return false;
  SoundManager::PlayEffect(sound);
  PopupManager::ShowToast(done);
  co_return true;
}

}  // namespace

void GoodsEquipSlot::show(int slot) {
  index_ = slot;
  const GoodsPtr goods = wearing::in(slot);
  const bool isClosed = wearing::now()[slot] < 0;
  goLock_->setActive(isClosed);
  goEmpty_->setActive(!isClosed && !goods);
  goEquip_->setActive(goods != nullptr);
  items::hide(goSelect_, goRestrict_);
  if (!goods) return;
  showGoodsAt(*icon_, goods).SetEquip(false);
  if (name_) name_->setText(goods->_name());
  if (description_) description_->setText(goodsShortText(goods->description()));
}

void GoodsEquipSlot::SetRestrict(bool isRestrict) {
  goRestrict_->setActive(isRestrict);
  if (goEquip_->active()) ITEM_goods_small_list::at(*icon_).SetEditionEffect(!isRestrict);
}

void GoodsEquipSlot::playEquip() { util::WaitAnimation(object(), "equip"); }

void GoodsEquipSlot::inspect(std::function<void()> takeOff) const {
  if (const GoodsPtr goods = wearing::in(index_))
    showGoodsInfo(goods, std::move(takeOff), *this);
  else if (wearing::now()[index_] < 0)
    util::OpenGoodsSubSlot();
}

engine::Task<bool> takeOff(int slot) {
  return wear(wearing::without(slot), wearing::takenOffText(slot), "FX_Goods_Remove");
}

engine::Task<bool> putOn(GoodsPtr goods, int slot) {
  if (refused(wearing::whyNot(*goods, slot))) co_return false;
  wearing::Seqs seqs = wearing::now();
  seqs.at(slot) = goods->_seq();
  co_return co_await wear(seqs, text::of("CHANGE_GOODS", goods->_star(), goods->_name()), "FX_Goods_Equip");
}

void util::OpenGoodsSubSlot() {
  const int64_t price = wearing::nextSubSlotPrice();
  if (price < 1) return PopupManager::ShowToastID("cannot_open_slot");
  PopupManager::ShowPopupEx({.popupType = PopupType::GOODS_SUB_OPENSLOT,
                             .message = text::of("goods_slot_popup_01", wearing::openSubSlots() + 1),
                             .arg = price,
                             .okAction = [price] {
                               if (CheckWallet(Define::ITEM_TYPE::ITEM_TYPE_CASH, price))
                                 NetworkProcess::Send_CG_BUY_SLOT_GOODS();
                             }});
}
