/*
 * Fills two views of a piece of equipment: an icon, and a row with a summary and buttons. The
 * row's owner hands in a mode and a set of callbacks; the mode and the state of the piece decide
 * which buttons show, and taps go through tell() to the callbacks. Selling and smelting are
 * checked first, and locking is sent straight to the server.
 */
#include "items/goods_rows/large_goods.h"

#include "items/item_info.h"
#include "items/owned/equipping.h"
#include "rules/held_items.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/popup_manager.h"
#include "ui/questions.h"
#include "ui/template_class.h"

using Icon = ITEM_GoodsIcon;
using Large = ITEM_GoodsLarge;

namespace {

const TemplateClass<Icon> icon{"ITEM_GoodsIcon", "ITEM_GOODS_ICON"};
const TemplateClass<Large> large{"ITEM_GoodsLarge", "ITEM_GOODS_ROW"};

}  // namespace

void Icon::Initialize(std::shared_ptr<Goods> goods) {
  // Null leaves the icon as it was, with the old piece and its tap.
  if (!goods) return;
  goods_ = std::move(goods);
  items::onTap(*goViewList_, *this, [this] {
    util::OnPackageOrItemGetInfo({Define::ITEM_TYPE::ITEM_TYPE_GOODS, goods_->_id(), 0, {}, {}});
  });
  // The children are named by their number of stars, so a piece with 4 stars shows the child "4"
  // and hides the others.
  for (size_t i = 0; i < goStarParent_->childCount(); ++i)
    goStarParent_->child(i).setActive(goStarParent_->child(i).name() == std::to_string(goods_->_star()));
  showActiveCount(*lblActiveCount_, *goActiveCountUnlimited_, goods_->_activeCount());
  lblLevel_->setText(goodsLevelText(*goods_));
  texIco_->setPath(goods_->_icoPath());
  SetHologram();
  // A lock motion still running from the piece before would otherwise set the icon to its own
  // result.
  stop("lock");
  goLockIco_->setActive(goods_->_isLock());
}

void Icon::SetClickCb(GoodsCallback cb) {
  items::onTap(object(), *this, [this, cb = std::move(cb)] {
    // The local copy keeps the piece alive even if the callback gives the icon another one.
    if (const auto goods = goods_; cb && goods) cb(goods);
  });
}

void Icon::SetFrame(bool enable) {
  goLevel_->setActive(enable);
  goCount_->setActive(enable);
  goStarParent_->setActive(enable);
}

void Icon::SetHologram() {
  stop("hologram");
  if (goods_) showGoodsHologram(*this, *goHologram_, *goods_);
}

void Icon::PlayLockAni(bool isLock) { restart(playLock(isLock), "lock"); }

engine::Routine Icon::playLock(bool isLock) {
  co_await items::playLock(goLockIco_, isLock);
  goLockIco_->setActive(isLock);
}

void Large::Initialize(Mode type, CallbackInfo cbInfo, std::shared_ptr<Goods> goods) {
  if (!goods) return;
  type_ = type;
  cbInfo_ = std::move(cbInfo);
  goods_ = std::move(goods);
  auto& summary = ITEM_GoodsBasic::at(*item_);
  summary.Initialize(goods_, false);
  // The small icon inside the summary has its own tap, which is led to the same callback as the
  // summary's.
  summary._itemSmallList()._clickCb = [this](ITEM_goods_small_list&) { tell(cbInfo_._cbClickIcon); };
  bindTaps(summary.object());
  goEquipped_->setActive(goods_->IsEquipped());
  goNew_->setActive(goods_->_isNew);
  SetBtns();
}

void Large::bindTaps(engine::Object& summary) {
  // The handlers keep a pointer to the member and not the callback itself, so a tap uses what
  // cbInfo_ holds at that moment.
  const auto passOn = [this](engine::Object& button, GoodsCallback CallbackInfo::* callback) {
    items::onTap(button, *this, [this, callback] { tell(cbInfo_.*callback); });
  };
  passOn(summary, &CallbackInfo::_cbClickIcon);
  passOn(*goBtnEnchant_, &CallbackInfo::_cbClickEnchant);
  passOn(*goBtnEquip_, &CallbackInfo::_cbClickEquip);
  passOn(*goBtnUnEquip_, &CallbackInfo::_cbClickUnEquip);
  passOn(*goBtnSelect_, &CallbackInfo::_cbClickSelect);
  passOn(*goBtnUnselect_, &CallbackInfo::_cbClickUnselect);
  items::onTap(*goBtnSell_, *this, [this] { sell(); });
  items::onTap(*goBtnSmelt_, *this, [this] {
    if (goods_->IsEquipped()) return PopupManager::ShowToastID("GOODS_SMELT_ERROR1");
    tell(cbInfo_._cbClickSmelt);
  });
  for (engine::Object* button : {&*goBtnLock_, &*goBtnUnLock_})
    items::onTap(*button, *this, [this] {
      // One handler serves both buttons, as it asks for the opposite of the present state: an
      // unlocked piece sends true.
      NetworkProcess::Send_CG_LOCK_USER_ITEM_GOODS(goods_->_seq(), !goods_->_isLock());
    });
}

void Large::tell(GoodsCallback callback) const {
  if (callback) callback(std::shared_ptr(goods_));  // a copy: the callback may fill the row anew
}

void Large::sell() const {
  // The callback is tested first, so without one the player isn't told of a refusal either.
  if (cbInfo_._cbClickSell && !refused(ExtensionDefine::whyNotGivenAway(goods_->_userItemGoods)))
    tell(cbInfo_._cbClickSell);
}

void Large::SetBtns() {
  // For example, an unworn piece in the actions mode with full experience, but below the highest
  // grade, gets sell, equip and smelt. At the highest grade the mark for the maximum takes the
  // place of smelt.
  const bool acts = type_ == Mode::actions, isWorn = goods_->IsEquipped(), isGrown = goods_->IsMaxExp();
  goBtnSell_->setActive(acts && !isWorn);
  goBtnEquip_->setActive(acts && !isWorn);
  goBtnEquipped_->setActive(acts && isWorn);
  goBtnUnEquip_->setActive(acts && isWorn);
  goBtnEnchant_->setActive(acts && !isGrown);
  goBtnSmelt_->setActive(acts && isGrown && !goods_->IsMaxGrade());
  goBtnEnchantMax_->setActive(acts && isGrown && goods_->IsMaxGrade());
  if (goBtnSell_->active())
    texSellType_->setPath(StringManager::GetTextureNameFromItemType(goods_->_sellPriceType(), 0));
  PlayLockAni(goods_->_isLock());
}

// Plays nothing here: it swaps the two buttons. In the locking mode exactly one shows, in the
// other modes neither.
void Large::PlayLockAni(bool isLock) {
  goBtnLock_->setActive(type_ == Mode::locking && !isLock);
  goBtnUnLock_->setActive(type_ == Mode::locking && isLock);
}
