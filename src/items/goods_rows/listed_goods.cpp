/*
 * Fills a card by handing the equipment to the small square inside it, then adds the name, the
 * lock buttons and the marks that bar its use. OnInitialized comes first and hides those marks;
 * the Set methods then turn on the ones a screen asks for, reading the goods back from the square.
 * The card's own animation handle lets a new fill or a new animation end the one still running.
 */
#include "items/goods_rows/listed_goods.h"

#include "app/game_global.h"
#include "items/hold_marks.h"
#include "rules/item_locks.h"
#include "ui/parts/animators.h"
#include "ui/template_class.h"

using Row = ITEM_goods_large_list;

static const TemplateClass<Row> registered{"ITEM_goods_large_list", "ITEM_GOODS_LARGE"};

void Row::OnInitialized(std::shared_ptr<Goods> goods) {
  if (!goods) return;
  // A lock animation left from the previous equipment would set that one's lock icon when it
  // finishes, on top of the new content.
  lockMotion_.end();
  // Must come before the square is filled, because the square reads this flag while it works out
  // the text of a term.
  tile().tellsLifetime = false;
  tile().OnInitialized(goods);
  items::setTouchable(tile().object(), false);
  items::hide(goSelect_, goBtnLock_, goBtnUnLock_, goBanLock_, goRaidBanLock_, goMultiBanLock_);
  goExpeditionLock_->setActive(goods->_userItemGoods.expeditionLock);
  // The buttons hold the address of the member and not its function, so a callback set after this
  // call is still found at the tap. It is copied before it runs and may therefore replace itself.
  for (const auto [button, callback] :
       {std::pair(&*goBtnLock_, &Row::_clickLockPlusCb), std::pair(&*goBtnUnLock_, &Row::_clickLockMinusCb)})
    items::onTap(*button, *this, [this, callback] {
      if (const auto tell = this->*callback) tell(*this);
    });

  lblName_->setText(goods->_name());
  if (const auto pulse = lblName_->object().get<EditionTweenAlpha>())
    pulse->showNames(
        goods->IsEdition(), [goods] { return std::string(goods->_name()); },
        [goods] { return goods->IsEdition() ? global().OwnerInfo.nickName.str() : std::string(); });
}

void Row::SetBanLock(bool isActive) {
  // The argument only permits the mark; the equipment must be barred too. With false the goods are
  // not read, with true they must have been set.
  goBanLock_->setActive(isActive && ExtensionDefine::IsBanLock(_goods()->_userItemGoods));
}

void Row::SetRaidBanLock(bool isActive) {
  goRaidBanLock_->setActive(isActive && ExtensionDefine::IsRaidBan(_goods()->_userItemGoods));
}

void Row::SetMultiBanLock() { items::joinHoldMarks(*goBanLock_, *goRaidBanLock_, *goMultiBanLock_); }

void Row::SetLockBtns(bool flag) {
  // At most one of the two buttons shows: true with unlocked goods gives the one for locking, and
  // false hides both.
  goBtnLock_->setActive(flag && !IsLock());
  goBtnUnLock_->setActive(flag && IsLock());
}

void Row::PlayLockAni(bool isLock) {
  lockMotion_.end();
  lockMotion_ = start(tile().CoPlayLockAni(isLock));
}
