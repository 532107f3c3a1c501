#include "items/goods_rows/large_goods.h"

#include "items/item_info.h"
#include "items/owned/equipping.h"
#include "rules/item_locks.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/popup_manager.h"
#include "ui/template_class.h"

using Icon = ITEM_GoodsIcon;
using Large = ITEM_GoodsLarge;

namespace {

const TemplateClass<Icon> icon{"ITEM_GoodsIcon", "ITEM_GOODS_ICON"};
const TemplateClass<Large> large{"ITEM_GoodsLarge", "ITEM_GOODS_ROW"};

const char* whyNotSold(const USER_ITEM_GOODS& goods) {
  if (goods.locked) return "Item_Lock04";
  if (goods.expeditionLock) return "s_error_expedition_lock";
  if (ExtensionDefine::IsBanLock(goods)) return "s_error_ban_lock";
  return ExtensionDefine::IsRaidBan(goods) ? "preset_alert_02" : nullptr;
}

}  // namespace

void Icon::Initialize(std::shared_ptr<Goods> goods) {
  if (!goods) return;
  goods_ = std::move(goods);
  items::onTap(*_goViewList, *this, [this] {
    util::OnPackageOrItemGetInfo({Define::ITEM_TYPE::ITEM_TYPE_GOODS, goods_->_id(), 0, {}, {}});
  });
  for (size_t i = 0; i < _goStarParent->childCount(); ++i)
    _goStarParent->child(i).setActive(_goStarParent->child(i).name() == std::to_string(goods_->_star()));
  const int32_t count = goods_->_activeCount();
  _goActiveCountUnlimited->setActive(count == ITEM_GoodsHud::unlimited);
  _lblActiveCount->object().setActive(count != ITEM_GoodsHud::unlimited);
  _lblActiveCount->setText(std::to_string(count));
  _lblLevel->setText(goods_->IsMaxExp() ? text::of("LV_MAX2") : std::to_string(goods_->_level()));
  _texIco->setPath(goods_->_icoPath());
  SetHologram();
  stop("lock");
  _goLockIco->setActive(goods_->_isLock());
}

void Icon::SetClickCb(GoodsCallback cb) {
  items::onTap(object(), *this, [this, cb = std::move(cb)] {
    if (const auto goods = goods_; cb && goods) cb(goods);
  });
}

void Icon::SetFrame(bool enable) {
  _goLevel->setActive(enable), _goCount->setActive(enable), _goStarParent->setActive(enable);
}

void Icon::SetHologram() {
  stop("hologram");
  if (goods_) showGoodsHologram(*this, *_goHologram, *goods_);
}

void Icon::PlayLockAni(bool isLock) {
  stop("lock");
  start(playLock(isLock), "lock");
}

engine::Routine Icon::playLock(bool isLock) {
  co_await items::playLock(_goLockIco, isLock);
  _goLockIco->setActive(isLock);
}

void Large::Initialize(Mode type, CallbackInfo cbInfo, std::shared_ptr<Goods> goods) {
  if (!goods) return;
  _type = type, _cbInfo = std::move(cbInfo), _goods = std::move(goods);
  auto& summary = items::placed<ITEM_GoodsBasic>(*item_, "Prefab/GUI/Goods/ITEM_GOODS_BASIC");
  summary.Initialize(_goods, false);
  summary._itemSmallList()._clickCb = [this](ITEM_goods_small_list&) { tell(_cbInfo._cbClickIcon); };
  bindTaps(summary.object());
  _goEquipped->setActive(_goods->IsEquipped()), _goNew->setActive(_goods->_isNew);
  SetBtns();
}

void Large::bindTaps(engine::Object& summary) {
  const auto passOn = [this](engine::Object& button, GoodsCallback CallbackInfo::*callback) {
    items::onTap(button, *this, [this, callback] { tell(_cbInfo.*callback); });
  };
  passOn(summary, &CallbackInfo::_cbClickIcon), passOn(*_goBtnEnchant, &CallbackInfo::_cbClickEnchant);
  passOn(*_goBtnEquip, &CallbackInfo::_cbClickEquip), passOn(*_goBtnUnEquip, &CallbackInfo::_cbClickUnEquip);
  passOn(*_goBtnSelect, &CallbackInfo::_cbClickSelect),
      passOn(*_goBtnUnselect, &CallbackInfo::_cbClickUnselect);
  items::onTap(*_goBtnSell, *this, [this] { sell(); });
  items::onTap(*_goBtnSmelt, *this, [this] {
    _goods->IsEquipped() ? PopupManager::ShowToastID("GOODS_SMELT_ERROR1") : tell(_cbInfo._cbClickSmelt);
  });
  for (engine::Object* button : {&*_goBtnLock, &*_goBtnUnLock})
    items::onTap(*button, *this, [this] {
      NetworkProcess::Send_CG_LOCK_USER_ITEM_GOODS(_goods->_seq(), !_goods->_isLock());
    });
}

void Large::tell(GoodsCallback callback) const {
  if (callback) callback(std::shared_ptr(_goods));  // it may fill the row anew
}

void Large::sell() const {
  if (!_cbInfo._cbClickSell) return;
  const char* refusal = whyNotSold(_goods->_userItemGoods);
  refusal ? PopupManager::ShowToastID(refusal) : tell(_cbInfo._cbClickSell);
}

void Large::SetBtns() {
  const bool acts = _type == Mode::actions, isWorn = _goods->IsEquipped(), isGrown = _goods->IsMaxExp();
  _goBtnSell->setActive(acts && !isWorn), _goBtnEquip->setActive(acts && !isWorn);
  _goBtnEquipped->setActive(acts && isWorn), _goBtnUnEquip->setActive(acts && isWorn);
  _goBtnEnchant->setActive(acts && !isGrown);
  _goBtnSmelt->setActive(acts && isGrown && !_goods->IsMaxGrade());
  _goBtnEnchantMax->setActive(acts && isGrown && _goods->IsMaxGrade());
  if (_goBtnSell->active())
    _texSellType->setPath(StringManager::GetTextureNameFromItemType(_goods->_sellPriceType(), 0));
  PlayLockAni(_goods->_isLock());
}

void Large::PlayLockAni(bool isLock) {
  _goBtnLock->setActive(_type == Mode::locking && !isLock);
  _goBtnUnLock->setActive(_type == Mode::locking && isLock);
}
