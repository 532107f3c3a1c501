#include "collection/goods/enchant_panel.h"

#include "app/application.h"
#include "collection/goods/gui_goods.h"
#include "collection/shared/sale.h"
#include "collection/shared/upgrade_result.h"
#include "commerce/offers/smart_popup_store.h"
#include "core/sound_manager.h"
#include "items/owned/development.h"
#include "items/owned/inventory.h"
#include "items/purchase_dialogs.h"
#include "items/wallet_checks.h"
#include "net/messages/equipment.h"
#include "session/disconnected.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/kit.h"
#include "ui/replies.h"

using enum GOODS_STATE;
using Enchant = GoodsEnchant_Enchant;

namespace {

const TemplateClass<GUIGoodsEnchant> host{"GUIGoodsEnchant", "GOODS_UI_ENCHANT"};
const TemplateClass<Enchant> enchant{"GoodsEnchant_Enchant", "goods_enchant"};

ExpGauge::Levels levelsOf(int32_t id) {
  return [id](int64_t exp) {
    const int32_t level = Goods::ExpToLevel(id, exp);
    return ExpGauge::Level{level, Goods::LevelToExpMin(id, level), Goods::LevelToExpMax(id, level),
                           level >= Goods::MaxLevel(id)};
  };
}

Refusal whyNotSmeltNow(const Goods& goods) {
  if (goods.IsEquipped()) return Refusal::toast("s_goods_enchant_equip");
  return goods.IsTermLimitGoods() ? Refusal::toast("s_goods_enchant_term") : whyBanned(goods);
}

}  // namespace

void GUIGoodsEnchant::Show(GOODS_STATE state) {
  leadToGuide(*btnGuide_, *this, GoodsGuidePage::ENCHANT);
  _enchantStateObj->Clear();
  emptyStateObj_->setActive(state == ENCHANT_SELECT);
  _enchantStateObj->object().setActive(state == ENCHANT_SELECT_MATERIAL);
  smeltStateObj_->object().setActive(state == SMELT);
  if (state == ENCHANT_SELECT_MATERIAL) _enchantStateObj->Initialize(owner().step._selectGoods);
  if (state == SMELT) smeltStateObj_->Initialize();
}

void GUIGoodsEnchant::OnLargeItemClick(const GoodsPtr& goods) {
  GUIgoods& screen = owner();
  if (screen._State() == ENCHANT_SELECT) {
    screen.step._selectGoods = goods;
    screen.SetState(goods->CanSmelt() ? SMELT : ENCHANT_SELECT_MATERIAL);
  } else if (screen._State() == SMELT) {
    smeltStateObj_->chooseKit(goods);
  } else if (_enchantStateObj->AddList(goods)) {
    screen.takeFromList(goods);
  }
}

engine::RoutineHandle GUIGoodsEnchant::showOutcome(int32_t enchantType) {
  hideOutcome();
  SoundManager::PlayEffect("FX_Goods_BuildEnd");
  return stamp_ = start(stamp(enchantType));
}

engine::Routine GUIGoodsEnchant::stamp(int32_t enchantType) {
  co_await collection::showOutcome(outcome_, collection::outcomeOf(enchantType));
}

// --- choosing materials

void Enchant::Initialize(GoodsPtr goods) {
  work_ = {std::move(goods), {}};
  rows_.tapped = [this](const GoodsPtr& material) {
    std::erase(work_.materials, material);
    owner().AddGoods_RemovedGoods(material);
    Refresh();
  };
  enchant_.onTap([this] { start(OnButton_btn_enchant()); });
  items::onTap(*skip_, *this, [this] { rising_.end(); });
  gauge_->levelPassed = [this](int32_t level) { lblLevel_->setText(text::of("LV_MAX1", level)); };
  on<P_GC_ENCHANT_GOODS>(*this, [this](const P_GC_ENCHANT_GOODS& reply) {
    OnReceive_GC_ENCHANT_GOODS(reply.userItemInfo.seq, reply.enchantType, true);
  });
  SetInfo();
}

void Enchant::Clear() {
  show_.end();
  rising_.end();
  work_.materials.clear();
}

void Enchant::SetInfo() {
  const Goods& goods = *work_.target;
  items::hide(doors_, goEnchantEffect_, skip_);
  target_.show(work_.target, [this] { owner().SetState(ENCHANT_SELECT); });
  lblMaxInfo_->setText(
      strings().GetGoodsMaxInfo(goods._id(), goods._level(), goods._transcendGrade(), false));
  gauge_->show(levelsOf(goods._id()), goods._exp());
  Refresh();
}

void Enchant::Refresh() {
  rows_.update(work_.materials);
  if (!rows_.empty()) rows_.scrollTo(rows_.size() - 1, UIGridReuse::BOTTOM);
  lblMaterialCount_->setText(
      text::format("{0} / {1}", int64_t(rows_.size()), int64_t(Enchantment::mostMaterials)));
  enchant_.show(Goods::_enchantPriceType(), work_.price());
  enchant_.dim(rows_.empty());
  goDiscountIcon_->setActive(Enchantment::discount() > 0);
  lblDiscountPercent_->setText(text::format("{0}%", Enchantment::discount()));
  lblOriginalPrice_->setText(text::format("{0:N0}", work_.fullPrice()));
  lblLevel_->setText(text::of("LV_MAX1", work_.levelsAfter()));
  gauge_->forecast(work_.expAfter());
}

bool Enchant::AddList(GoodsPtr goods) {
  if (refused(work_.whyNoMore())) return false;
  work_.materials.push_back(std::move(goods));
  Refresh();
  return true;
}

engine::Routine Enchant::OnButton_btn_enchant() {
  if (IsGuideTutorialInProcess() || !util::CheckWallet(Goods::_enchantPriceType(), work_.price())) co_return;
  if (work_.materials.empty()) co_return PopupManager::ShowToastID("s_no_material_enchant");
  if (std::ranges::any_of(work_.materials, [](const GoodsPtr& goods) { return isValuable(*goods); })) {
    const std::string question = util::askToGiveUp(text::of("GOODS_ENCHANT_4STAR_CONFIRM"),
                                                   anyImproved(work_.materials, &Goods::_userItemGoods));
    const bool isAgreed =
        co_await owner().confirm(util::withPrice(question, Goods::_enchantPriceType(), work_.price()));
    if (!isAgreed || util::Disconnected(this)) co_return;
  }
  NetworkProcess::Send_CG_ENCHANT_GOODS(
      work_.target->_seq(), collection::nextBatch<Enchantment::mostMaterials>(work_.materials, &Goods::_seq));
}

// --- the show

void Enchant::OnReceive_GC_ENCHANT_GOODS(int64_t seq, int32_t enchantType, bool isFromServer) {
  const GoodsPtr enchanted = inventory().GetGoods(seq);
  if (!enchanted) {
    PopupManager::ShowToastID("goods_went_wrong");
    return owner().SetState(ENCHANT_SELECT);
  }
  show_.end();
  rising_.end();
  owner().step._selectGoods = enchanted;
  rising_ = start(CoEnchantDirection());
  show_ = start(CoEnchantDirectionFinal(enchanted, enchantType, isFromServer));
}

// The gauge rises as far as the forecast said. Experience that luck has added shows when the stamp falls.
engine::Routine Enchant::CoEnchantDirection() {
  skip_->setActive(true);
  doors_->setActive(true);
  const auto key = BackButtonController::Keep(*this, [this] { rising_.end(); });
  const engine::Subscription keyBack([key] { BackButtonController::Remove(key); });
  co_await util::WaitAnimation(doors_, "common_height_scale_goods");
  goEnchantEffect_->setActive(true);
  lblLevel_->setText(text::of("LV_MAX1", work_.target->_level()));
  co_await gauge_->run(work_.target->_exp(), work_.expAfter());
}

engine::Routine Enchant::CoEnchantDirectionFinal(GoodsPtr enchanted, int32_t enchantType, bool isFromServer) {
  co_await rising_;
  work_ = {enchanted, {}};
  SetInfo();
  doors_->setActive(true);
  co_await playHeld(doors_, "common_height_scale_goods_end");
  doors_->setActive(false);
  if (isFromServer) smartPopupStore().OnEnchantGoods(enchanted->_userItemGoods);
  owner().showCount();
  const engine::RoutineHandle outcome = owner().panel<GUIGoodsEnchant>()->showOutcome(enchantType);
  if (!enchanted->IsMaxExp()) co_return;
  co_await outcome;  // it would lie over the page that follows
  show_ = {};        // forgets this routine: the next line clears this panel, which ends `show_`
  goOnFromFull(enchanted);
}

void Enchant::goOnFromFull(const GoodsPtr& enchanted) {
  if (refused(whyNotSmeltNow(*enchanted))) return owner().SetState(ENCHANT_SELECT);
  PopupManager::ShowToastID("s_goods_enchant_maxLevel");
  owner().SetState(SMELT);
}
