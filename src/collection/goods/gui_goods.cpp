/*
 * Runs the equipment screen, where a tab tap, a list tap or a server reply ends in a change of
 * state or in a rebuilt list. Opening a tab leads to `enter`, which swaps the left panel and goes
 * to the tab's first step through `SetState`. `SetState` resets the choices in `step`, shows the
 * panel and only then builds the list, because `buildList` leaves out what the panel holds as
 * chosen. Replies refresh the list from the inventory, and smelting and the draw add a result
 * popup.
 */
#include "collection/goods/gui_goods.h"

#include <set>

#include "app/game_global.h"
#include "collection/goods/goods_args.h"
#include "collection/shared/capacity.h"
#include "items/corner_widgets.h"
#include "items/owned/equipping.h"
#include "items/owned/inventory.h"
#include "items/owned/sales.h"
#include "lobby/notices/extend_inventory.h"
#include "net/messages/crafting.h"
#include "net/messages/equipment.h"
#include "net/messages/gacha.h"
#include "net/messages/membership.h"
#include "net/messages/owned_items.h"
#include "platform/front/share.h"
#include "ui/kit.h"
#include "ui/membership_balloon.h"
#include "ui/popup_types.h"
#include "ui/replies.h"

namespace {

using enum GOODS_STATE;
using Tab = GUIgoods::Tab;

const TemplateClass<GUIgoods> registered{"GUIgoods", "GOODS_UI_ROOT"};

// States not named here fall through to the equip tab, so EQUIP_LOCK counts as part of it.
Tab tabOf(GOODS_STATE state) {
  if (isAnyOf(state, ENCHANT_SELECT, ENCHANT_SELECT_MATERIAL, SMELT)) return Tab::enchant;
  if (isAnyOf(state, TRANSCEND_SELECT, TRANSCEND, TRANSCEND_FULL)) return Tab::transcend;
  if (isAnyOf(state, IMPRINT_SELECT, IMPRINT_SELECT_MATERIAL)) return Tab::imprint;
  return isAnyOf(state, SELL, DECOMPOSITION, DECOMPOSITION_DETAIL) ? Tab::sell : Tab::equip;
}

// The array follows the order of `Tab`, so a new tab needs its entry at the same place.
// Tab::transcend, for example, has the value 2 and gives TRANSCEND_SELECT.
GOODS_STATE firstStepOf(Tab tab) {
  return std::array{EQUIP, ENCHANT_SELECT, TRANSCEND_SELECT, IMPRINT_SELECT, SELL}.at(size_t(tab));
}

}  // namespace

void GUIgoods::Initialize() {
  UIRootEx::Initialize();
  InitBack([this] {
    // In the lock mode, going back only ends that mode; the screen itself stays.
    if (_State() == EQUIP_LOCK) return setLockMode(false);
    global().ClearPrevScene();
    global().PrevScene();
  });
  items::onTap(*goBtnExtend_, *this, [] { offerMoreRoom(InventoryKind::GOODS); });
  for (const auto& exit : lockExits_) items::onTap(*exit, *this, [this] { setLockMode(false); });
  auto& corner = corner_->getOrAdd<UICaptureOrGuideButton>();
  corner.OnCaptureClick = [this] {
    ShareController::instance().Share(shareLogo_, SNS_REWARD_TYPE::SNS_REWARD_GOODS, shareReward_);
  };
  corner.Initialize();
  guideCtrl_->Init([this] { return guideContent(); }, object(), guideButton_.get());
  smelting_->setActive(false);

  right_->Initialize();
  right_->rows.decorate = [this](ITEM_goods_large_list& row) { OnGridItemActive(row); };
  right_->rows.tapped = [this](const GoodsPtr& goods) { OnLargeItemClick(goods); };
  // A second tap on the open tab takes the same path as opening it. This has to be set before
  // `openTab` at the end.
  tabs_.opened = tabs_.tappedAgain = [this](Tab tab) { enter(tab); };
  hearReplies();

  step = {};
  sortState_ = UIDefine::SORT_STATE::GRADE_DESCENDING;
  openTab(Tab::equip);
}

void GUIgoods::Release() {
  popupGacha_.close();
  UIRootEx::Release();
  // The member is emptied before `Hide` runs, and `step` is reset last, so the panel can still
  // read the old state while it hides.
  if (const auto left = std::exchange(shownPanel_, nullptr)) left->Hide();
  step = {};
}

void GUIgoods::hearReplies() {
  on<P_GC_LOCK_USER_ITEM_GOODS>(*this, [this](const P_GC_LOCK_USER_ITEM_GOODS& reply) {
    RefreshGoods();
    // Looked up after the refresh, since the rebuild can move the piece to another index. A piece
    // without a row gets no animation.
    const auto index =
        right_->rows.find([&](const GoodsPtr& goods) { return goods->_seq() == reply.userItemSeq; });
    if (const auto row = index ? right_->rows.row(*index) : nullptr) row->PlayLockAni(reply.isLock);
  });
  on<P_GC_BUY_GOODS_INVENTORY>(*this, [this](const P_GC_BUY_GOODS_INVENTORY& reply) {
    collection::announceMoreRoom(reply.max_inventory);
    RefreshGoods();
    refreshDraw();
  });
  on<P_GC_RESELL_GOODS>(*this, [this](const P_GC_RESELL_GOODS&) {
    // The draw can be open over the sell tab, so the state alone doesn't tell whose sale this was.
    const bool isOfTheTab = _State() == SELL && !IsEnableGachaPopup();
    if (isOfTheTab) return;  // the sell tab handles the reply itself
    // Otherwise pieces of a draw were sold.
    RefreshGoods();
    PopupManager::ShowToastResellResult(sales().goods.price, sales().goods.currency, -1);
  });

  // Remembers the old piece before the reply changes the inventory; `CoDirectionSmelt` needs its
  // picture later.
  onBeforeStores<P_GC_SMELT_GOODS>(
      *this, [this](const P_GC_SMELT_GOODS& reply) { smelted_ = inventory().GetGoods(reply.smeltGoodsSeq); });
  on<P_GC_SMELT_GOODS>(*this, [this](const P_GC_SMELT_GOODS& reply) {
    start(CoDirectionSmelt(reply.userItemInfo.seq, false));
  });
  on<P_GC_USE_MAKE_GOODS_RANKER_EDITION>(*this, [this](const P_GC_USE_MAKE_GOODS_RANKER_EDITION& reply) {
    start(CoDirectionSmelt(reply.goods.seq, true));
  });

  on<P_GC_BUY_GACHA_MALL_GOODS>(*this, [this](const P_GC_BUY_GACHA_MALL_GOODS& reply) {
    OnFinishGacha(reply.userItemInfo, reply.minRateGoodsId, reply.lowestGoodsId);
  });
  on<P_GC_USE_VIP_PRIVILEGE>(*this, [this](const P_GC_USE_VIP_PRIVILEGE& reply) {
    OnFinishGacha(reply.userItemInfo_goods, reply.minRateGoodsId, reply.lowestGoodsId);
  });
  on<P_GC_BUY_GACHA_MALL_IMPRINT>(*this, [this](const P_GC_BUY_GACHA_MALL_IMPRINT&) {
    RefreshGoods();
    refreshDraw();
    open({.popupType = PopupType::IMPRINT_GACHA_RESULT});
  });
}

// --- tabs and their steps

void GUIgoods::enter(Tab tab) {
  const engine::Ref<GoodsPanel> left = shownPanel_;
  shownPanel_ = panel();
  // Hidden before `SetState`, so the old panel has let go of its pieces when the new list is
  // built. On a second tap both are the same panel, and it stays.
  if (left && left != shownPanel_) left->Hide();
  SetState(firstStepOf(tab));
  // `SetState` does nothing if the tab is already at its first step, so a panel gets its own
  // chance to react to the tap.
  if (shownPanel_) shownPanel_->OnTabTapped();
  scrollToTop();
}

void GUIgoods::SetState(GOODS_STATE state) {
  // Opening another tab runs `enter`, which calls `SetState` again for that tab's first step.
  // Going from EQUIP to TRANSCEND thus passes through TRANSCEND_SELECT, which clears
  // `_selectGoods`, so a piece chosen before such a jump is lost.
  if (!tabs_.isOpen(tabOf(state))) openTab(tabOf(state));
  if (state == _State()) return;
  step.state = state;
  step._selectSmeltGoodsKit = nullptr;
  step.sellCurrency = {};
  // Later steps keep the piece, because panels set it just before they call `SetState`.
  if (state == firstStepOf(tabOf(state))) step._selectGoods = nullptr;
  goLockMessage_->setActive(state == EQUIP_LOCK);
  // Back to the usual rows before `Show`, as a panel may put another grid in their place.
  right_->SetGridPrefab_ItemGoodslarge();
  right_->Refresh();
  if (shownPanel_) shownPanel_->Show(state);
  buildList(state == ENCHANT_SELECT_MATERIAL);
  scrollToTop();
  SetParentMembershipBalloon();
  guideCtrl_->Show();
}

void GUIgoods::OnButton_btn_lock_message() {
  if (tabOf(_State()) != Tab::equip) return PopupManager::ShowToastID("s_skill_lock_error");
  setLockMode(_State() != EQUIP_LOCK);
}

// Doesn't use `SetState`, which would build the list again and scroll it to its start.
void GUIgoods::setLockMode(bool isOn) {
  step.state = isOn ? EQUIP_LOCK : EQUIP;
  goLockMessage_->setActive(isOn);
  right_->Refresh();
  // `OnGridItemActive` shows the lock buttons by the state, so the rows are drawn again once it
  // has changed.
  right_->rows.refresh();
}

int32_t GUIgoods::guideContent() const {
  using enum EContent::Type;
  // Decomposition belongs to the sell tab but has a guide of its own, so it is checked before the
  // lookup by tab.
  if (isAnyOf(_State(), DECOMPOSITION, DECOMPOSITION_DETAIL)) return MasteryGoodsDecomposition;
  return std::array{GoodsEquip, GoodsEnchantSmelt, GoodsTranscend, GoodsImprint, GoodsSell}.at(
      size_t(tabOf(_State())));
}

void GUIgoods::SetParentMembershipBalloon() {
  using Benefit = Define::MEMBERSHIP_BENEFITS_TYPE;
  const USER_MEMBERSHIP_INFO& membership = global().UserMembershipInfo;
  const bool imprints = tabOf(_State()) == Tab::imprint && membership.GetBenefits(Benefit::GOODS_IMPRINT);
  // TRANSCEND_FULL is on the same tab but shows no balloon.
  const bool transcends =
      isAnyOf(_State(), TRANSCEND_SELECT, TRANSCEND) && membership.GetBenefits(Benefit::GOODS_TRANSCEND);
  util::showMembershipBalloon(*goMembershipNormalPivot_, imprints);
  util::showMembershipBalloon(*goMembershipPivotTranscend_, transcends);
}

// --- the list

void GUIgoods::RefreshGoods() { buildList(false); }

void GUIgoods::buildList(bool enchantKitsFirst) {
  // Collected by sequence number: if the panel holds piece 7 of the pieces 4, 7 and 9, at most 4
  // and 9 are listed.
  std::set<int64_t> chosen;
  for (const GoodsPtr& goods : shownPanel_ ? shownPanel_->chosen() : GoodsList())
    chosen.insert(goods->_seq());
  GoodsList list;
  for (const GoodsPtr& goods : inventory()._lstGoods)
    if (!chosen.contains(goods->_seq()) && !(step.IsCheckedTrial() && goods->IsTrialTime()) &&
        step.offers(*goods))
      list.push_back(goods);
  step.sort(list, sortState_, enchantKitsFirst);
  right_->rows.update(std::move(list));
  showCount();
}

void GUIgoods::showCount() {
  // Counts the whole inventory, including pieces that the current step filters out.
  collection::showCapacity(*lblGoodsCount_, inventory()._lstGoods.size(), Goods::storageSize());
  corner_->getOrAdd<UICaptureOrGuideButton>().UpdateContents();
}

void GUIgoods::Sort(int32_t sortState) {
  sortState_ = sortState;
  RefreshGoods();
}

// Removes one piece without filtering or sorting again, so the others keep their order.
void GUIgoods::takeFromList(const GoodsPtr& goods) {
  GoodsList list = _lstGoods();
  std::erase(list, goods);
  right_->rows.update(std::move(list));
}

// The piece stays last until the next `buildList` sorts it in.
void GUIgoods::AddGoods_RemovedGoods(GoodsPtr goods) {
  GoodsList list = _lstGoods();
  list.push_back(std::move(goods));
  right_->rows.set(std::move(list));
}

void GUIgoods::OnGridItemActive(ITEM_goods_large_list& row) const {
  const Goods& goods = *row._goods();
  const bool bansCount = step.CanStateBanLock(goods);
  row.SetBanLock(bansCount);
  row.SetRaidBanLock(bansCount);
  row.SetMultiBanLock();
  // Both buttons ask for the opposite of the current lock. The row itself changes only when the
  // reply arrives.
  row._clickLockPlusCb = row._clickLockMinusCb = [](ITEM_goods_large_list& tapped) {
    NetworkProcess::Send_CG_LOCK_USER_ITEM_GOODS(tapped._goods()->_seq(), !tapped.IsLock());
  };
  row.SetLockBtns(_State() == EQUIP_LOCK);
  if (_State() != ENCHANT_SELECT) return;
  row.SetSmelt(true);
  if (goods.CanSmelt()) row.SetLevel(false);
}

void GUIgoods::OnLargeItemClick(const GoodsPtr& goods) {
  if (refused(step.whyNotTap(*goods))) return;
  if (shownPanel_) shownPanel_->OnLargeItemClick(goods);
}

// --- smelting

void GUIgoods::OnReceive_GC_SMELT_GOODS(int64_t oldSeq, const USER_ITEM_GOODS& userItemInfo) {
  // Keeps the order of the server path: remember the old piece, change the inventory, then play
  // the scene.
  smelted_ = inventory().GetGoods(oldSeq);
  takeSmelted(oldSeq, 0, userItemInfo);
  start(CoDirectionSmelt(userItemInfo.seq, false));
}

engine::Routine GUIgoods::CoDirectionSmelt(int64_t madeSeq, bool isEdition) {
  // Taking `smelted_` out empties it, so a later ranker edition, which sets no old piece, can't
  // show this one's picture.
  const GoodsPtr made = inventory().GetGoods(madeSeq), old = std::exchange(smelted_, nullptr);
  if (made) {
    for (const auto& picture : smeltPictures_) picture->setPath((old ? old : made)->_icoPath());
    smelting_->setActive(true);
    co_await playHeld(smelting_, "goods_pop_enchant_smelt");
    smelting_->setActive(false);
    open({.popupType = PopupType::GOODS_SMELT_RESULT, .arg = SmeltResultArg{made, isEdition}});
  } else {
    PopupManager::ShowToastID("goods_went_wrong");  // the inventory has logged which piece it did not know
  }
  // `SetState` returns at once when the state is unchanged, so here the list has to be rebuilt
  // directly.
  if (_State() == ENCHANT_SELECT)
    RefreshGoods();
  else
    SetState(ENCHANT_SELECT);
}

// --- the draw

void GUIgoods::ActiveGachaPopup(bool isActive) {
  // A shortcut can open the draw during the lock mode.
  if (isActive && _State() == EQUIP_LOCK) setLockMode(false);
  if (isActive)
    popupGacha_.open([this] { ActiveGachaPopup(false); });
  else
    popupGacha_.close();
}

void GUIgoods::OnFinishGacha(std::span<const USER_ITEM_GOODS> records, int32_t minRateId,
                             int32_t lowestRateId) {
  RefreshGoods();
  refreshDraw();
  GoodsDrawResultArg result{._minRateId = minRateId, ._lowestRateId = lowestRateId};
  // Records whose piece isn't in the inventory are skipped. With one unknown out of three, the
  // popup shows two; with none known, a toast takes its place.
  for (const USER_ITEM_GOODS& record : records)
    if (const GoodsPtr goods = inventory().GetGoods(record.seq)) result._goodsList.push_back(goods);
  if (result._goodsList.empty()) return PopupManager::ShowToastID("s1941");
  open({.popupType = PopupType::GOODS_GACHA_RESULT, .arg = std::move(result)});
}

// --- for tutorials

USER_ITEM_GOODS GUIgoods::AddDummyGoodsByForce(int64_t seq, int32_t id, int32_t grade, int64_t exp,
                                               int64_t limitTime, int32_t tutorialOrder) {
  // Goes straight into the inventory without a message to the server, and the list isn't rebuilt
  // here.
  const USER_ITEM_GOODS record{
      .seq = seq, .iteminfo_ID = id, .grade = grade, .exp = exp, .limittime = limitTime};
  inventory().AddOrUpdateGoods(record, false, tutorialOrder);
  return record;
}
