#include "items/goods_rows/listed_goods.h"

#include "app/game_global.h"
#include "rules/item_locks.h"
#include "ui/parts/animators.h"
#include "ui/template_class.h"

using Row = ITEM_goods_large_list;

static const TemplateClass<Row> registered{"ITEM_goods_large_list", "ITEM_GOODS_LARGE"};

void Row::OnInitialized(std::shared_ptr<Goods> goods) {
  if (!goods) return;
  lockMotion_.end();
  tile().tellsLifetime = false;
  tile().OnInitialized(goods);
  items::setTouchable(tile().object(), false);
  items::hide(_goSelect, _goBtnLock, _goBtnUnLock, _goBanLock, _goRaidBanLock, _goMultiBanLock);
  _goExpeditionLock->setActive(goods->_userItemGoods.expeditionLock);
  for (const auto [button, callback] :
       {std::pair(&*_goBtnLock, &Row::_clickLockPlusCb), std::pair(&*_goBtnUnLock, &Row::_clickLockMinusCb)})
    items::onTap(*button, *this, [this, callback] {
      if (const auto tell = this->*callback) tell(*this);
    });

  _lblName->setText(goods->_name());
  if (const auto pulse = _lblName->object().get<EditionTweenAlpha>())
    pulse->Initialize(
        goods->IsEdition(), [label = engine::Ref<widget::Label>(_lblName), goods](bool showsName) {
          if (!label || !goods->IsEdition()) return;
          label->setText(showsName ? goods->_name() : GameGlobal::Instance().OwnerInfo.nickName.str());
        });
}

void Row::SetBanLock(bool isActive) {
  _goBanLock->setActive(isActive && ExtensionDefine::IsBanLock(_goods()->_userItemGoods));
}

void Row::SetRaidBanLock(bool isActive) {
  _goRaidBanLock->setActive(isActive && ExtensionDefine::IsRaidBan(_goods()->_userItemGoods));
}

void Row::SetMultiBanLock() {
  const bool both = _goBanLock->active() && _goRaidBanLock->active();
  _goMultiBanLock->setActive(both);
  if (both) items::hide(_goBanLock, _goRaidBanLock);
}

void Row::SetLockBtns(bool flag) {
  _goBtnLock->setActive(flag && !IsLock()), _goBtnUnLock->setActive(flag && IsLock());
}

void Row::PlayLockAni(bool isLock) {
  lockMotion_.end();
  lockMotion_ = start(tile().CoPlayLockAni(isLock));
}
