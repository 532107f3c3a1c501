#include "collection/goods/smelt_panel.h"

#include "app/application.h"
#include "collection/goods/goods_rules.h"
#include "collection/goods/gui_goods.h"
#include "items/owned/inventory.h"
#include "ui/kit.h"
#include "ui/popup_types.h"

using Smelt = GoodsEnchant_Smelt;

static const TemplateClass<Smelt> registered{"GoodsEnchant_Smelt", "goods_smelt"};

const GoodsPtr& Smelt::target() const { return owner().step._selectGoods; }
const GoodsPtr& Smelt::kit() const { return owner().step._selectSmeltGoodsKit; }
bool Smelt::seals() const {
  return kit() && kit()->_equipFlag() == Define::GOODS_EQUIP_FLAG::EDITION_NAME_KIT;
}

void Smelt::Initialize() {
  const Goods& goods = *target();
  target_.show(target(), [this] { owner().SetState(GOODS_STATE::ENCHANT_SELECT); });
  items::onTap(*go1BtnSetSmelt_, *this, [this] { OnButton_btn_random_smelt(); });
  items::onTap(*random_, *this, [this] { OnButton_btn_random_smelt(); });
  items::onTap(*fixed_, *this, [this] { start(OnButton_btn_fix_smelt()); });
  const bool hasKit = (takesNameSeal(goods) && inventory().HaveGoodsEditionNameKit()) ||
                      inventory().IsExistFixedSmeltKit(goods);
  go1BtnSet_->setActive(!hasKit);
  go2BtnSet_->setActive(hasKit);
  showGoodsAt(*own_, target());
  showGoodsAt(*any_, nullptr).OnInitialized(starsAfterSmelt(goods));
  lblSmeltInfo_->setText(text::of("s_goods_smelt_fixinfo", starsAfterSmelt(goods)));
  Refresh();
}

void Smelt::chooseKit(GoodsPtr chosen) {
  owner().step._selectSmeltGoodsKit = std::move(chosen);
  Refresh();
  owner().RefreshGoods();
}

void Smelt::Refresh() {
  const bool hasKit = kit() != nullptr;
  kit_->setActive(hasKit);
  result_->setActive(hasKit);
  noRandom_->setActive(hasKit);
  noFixed_->setActive(!hasKit);
  go2BtnSetFixSmeltLabel_->setText(text::of(seals() ? "rank_name_seal_result" : "b1358"));
  if (!hasKit) return;
  const Goods& goods = *target();
  showGoodsAt(*kit_, kit(), [this] { chooseKit(nullptr); });
  showGoodsAt(*result_,
              MakeGoods(seals() ? goods._id() : kit()->fixedSmeltResultID(), goods._transcendGrade(),
                        goods._transcendAbility(), seals() ? 1 : goods.nameTagID()));
}

void Smelt::OnButton_btn_random_smelt() {
  if (target()->_isLock()) return PopupManager::ShowToastID("s_goods_enchant_lock");
  if (!kit()) owner().open({.popupType = PopupType::GOODS_SMELT_RANDOM, .arg = target()});
}

engine::Routine Smelt::OnButton_btn_fix_smelt() {
  if (!kit() || IsGuideTutorialInProcess()) co_return;
  if (target()->_isLock() || kit()->_isLock()) co_return PopupManager::ShowToastID("s_goods_enchant_lock");
  const int64_t goodsSeq = target()->_seq(), kitSeq = kit()->_seq();
  if (seals()) {
    if (co_await owner().confirm(text::of("rank_name_seal_confirm")))
      NetworkProcess::Send_CG_USE_MAKE_GOODS_RANKER_EDITION(goodsSeq, kitSeq);
  } else if (!refused(whyBanned(*target()))) {
    if (co_await owner().confirm(text::of("fix_smelt_confirm")))
      NetworkProcess::Send_CG_SMELT_GOODS(goodsSeq, kitSeq);
  }
}
