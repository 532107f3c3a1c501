/*
 * Draws a six-sided slot and plays its motions. A piece comes in through one of the two
 * SetGoods(), which share show() for picture, level, name, stars and count and then add the
 * hologram in their own way. SetFillState() decides which face of the slot is seen and also drops
 * the piece when the slot is no longer filled.
 */
#include "items/goods_rows/hexa_goods.h"

#include "core/sound_manager.h"
#include "data/records/stars_of_grade.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"
#include "ui/show_only.h"
#include "ui/template_class.h"

using Hexa = ITEM_GoodsHexa;

static const TemplateClass<Hexa> registered{"ITEM_GoodsHexa", "ITEM_GOODS_HEXA"};

void Hexa::Initialize(std::function<void(Hexa&)> cbClick) {
  items::onTap(object(), *this, [this, cbClick = std::move(cbClick)] {
    if (cbClick) cbClick(*this);
  });
  SetGachaBack(-1);
  items::hide(goLock_, goEmpty_, goFill_, goSelectPossible_, goSelectImpossible_, goHologram_);
}

void Hexa::show(const Goods& goods, int32_t star, int32_t activeCount) {
  texIco_->setPath(goods._icoPath());
  lblLevel_->setText(text::of("LV_MAX1", goodsLevelText(goods)));
  lblName_->setText(goods._name());
  SetStar(star);
  SetActiveCount(activeCount);
  SetFillState(FILL_STATE::FILL);
}

void Hexa::SetGoods(std::shared_ptr<Goods> goods) {
  stop("hologram");
  goods_ = std::move(goods);
  // Null forgets the piece but leaves the picture; SetFillState() is what changes the face.
  if (!goods_) return;
  show(*goods_, goods_->_star(), goods_->_activeCount());
  showGoodsHologram(*this, *goHologram_, *goods_);
}

void Hexa::SetGoods(const USER_ITEM_GOODS& record) {
  const auto goods = Goods::Create(record);
  // A record that makes no piece leaves the slot as it was, with its hologram still running.
  if (!goods) return;
  stop("hologram");
  goods_ = goods;
  show(*goods, starsOfGrade(record.grade), goods->_itemGoods()->activeCount);
  if (goods->IsTrialTime()) return util::ShowTrialGoods(*goHologram_, record);
  util::ShowBuffStatGoods(*goHologram_, record.iteminfo_ID, starsOfGrade(record.grade), false);
}

// The list begins with the star of grade 0, so that star gives index 0 and the next one 1.
void Hexa::SetStar(int32_t star) { showOnly(dicGoStar_, star - starsOfGrade(0)); }

void Hexa::SetActiveCount(int32_t count) {
  showActiveCount(*lblActiveCount_, *goActiveCountUnlimited_, count);
}

void Hexa::SetFillState(FILL_STATE state) {
  fillState_ = state;
  goLock_->setActive(IsLock());
  goEmpty_->setActive(state == FILL_STATE::EMPTY);
  goFill_->setActive(state == FILL_STATE::FILL);
  if (state != FILL_STATE::FILL) goods_ = nullptr;
  // This comes after fillState_ is set, because SetSelectState() asks IsLock().
  if (IsLock()) SetSelectState(SELECT_STATE::NONE);
}

// On a locked slot the state is kept, but neither mark shows.
void Hexa::SetSelectState(SELECT_STATE state) {
  selectState_ = state;
  goSelectPossible_->setActive(CanSelect());
  goSelectImpossible_->setActive(!IsLock() && state == SELECT_STATE::IMPOSSIBLE);
}

void Hexa::SetSlotOpenLevel(int32_t level) {
  lblOpenLevel_->setText(text::of("GOODS_EQUIP_SLOT_LEVEL", level));
}

void Hexa::SetGachaBack(int32_t grade) { showOnly(go_gacha_back_, grade); }

void Hexa::PlayEnchantAnimation() { util::WaitAnimation(texIco_->object(), "common_shake_goods"); }

void Hexa::StopEnchantAnimation() {
  if (const auto player = texIco_->object().get<engine::ClipPlayer>()) {
    player->stop();
    // Stopping alone could leave the picture in the middle of a shake; sampling at 0 puts it back
    // to the start.
    player->sample("common_shake_goods", 0);
  }
}

void Hexa::PlayEquipAnimation() {
  SoundManager::PlayEffect("FX_Goods_Equip");
  util::WaitAnimation(*goFill_, "item_goods_hexa_equip");
}

void Hexa::PlayUnEquipAnimation(std::function<void()> cbFinish) {
  SoundManager::PlayEffect("FX_Goods_Remove");
  start(CoPlayUnEquipAnimation(std::move(cbFinish)));
}

engine::Routine Hexa::CoPlayUnEquipAnimation(std::function<void()> cbFinish) {
  co_await util::WaitAnimation(*goFill_, "item_goods_hexa_unequip");
  goFill_->setScale({1, 1, 1});  // the clip has shrunk it
  // Called last, when motion and scale are done, so the callback can empty the slot. The routine
  // itself leaves the piece in place.
  if (cbFinish) cbFinish();
}
