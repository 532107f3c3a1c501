/*
 * Draws the small square of a piece of equipment and keeps its timed marks current, and builds on
 * it a slot that swaps by dragging, a card with a description and a slot for the match. Each fill
 * of the square first clears what the last one left, then turns on the parts that apply. Two named
 * routines, "hologram" and "term", write to it over time; they are stopped before new content
 * appears and started again from enabled(). A term outranks the hologram, so it is applied after
 * it.
 */
#include "items/goods_rows/small_goods.h"

#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/research_records.h"
#include "data/records/rows_event.h"
#include "data/tables/data_manager.h"
#include "engine/broker.h"
#include "items/small_star.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/template_class.h"
#include "ui/ui_events.h"
#include "widgets/make.h"

using Row = ITEM_goods_small_list;
using Draggable = ITEM_goods_small_list_dragdrop;
using Kind = Define::ITEM_TYPE;
using items::hide;

namespace {
const TemplateClass<Row> small{"ITEM_goods_small_list", "ITEM_GOODS_SMALL"};
const TemplateClass<ITEM_GoodsBasic> basic{"ITEM_GoodsBasic", "ITEM_GOODS_BASIC"};
const TemplateClass<ITEM_GoodsHud> hud{"ITEM_GoodsHud", "ITEM_GOODS_HUD"};
const engine::ComponentClass<Draggable> draggable{"ITEM_goods_small_list_dragdrop"};

// Sleeps until the remaining time would read differently, then draws again. It ends when the mark
// is destroyed or no buff applies any more. The mark is drawn before the buff is looked up, so the
// last pass still updates it after the buff has run out.
engine::Routine CheckHologramTime(engine::Ref<engine::Object> mark, int32_t id, int32_t star) {
  while (mark) {
    util::ShowBuffStatGoods(*mark, id, star);
    const int64_t now = ::now();
    const auto* buff = tables().GetGoodsEventStatBuff(id, star, now);
    if (!buff) break;
    co_await items::untilTimeTextChanges(TimeManager::ToUTCTime(buff->end_time.view()) - now);
  }
}
}  // namespace

// A trial takes precedence over an event's buff and starts no routine. For a buff the routine
// starts only if the mark was turned on and the row can be seen; a hidden row gets it later from
// enabled().
void showGoodsHologram(engine::Component& row, engine::Object& mark, const Goods& goods) {
  if (goods.IsTrialTime()) return util::ShowTrialGoods(mark, goods._userItemGoods);
  util::ShowBuffStatGoods(mark, goods._id(), goods._star());
  // Asks the row whether it can be seen: while that is being shown again, its mark still counts as hidden.
  if (mark.active() && row.object().activeInHierarchy())
    row.start(CheckHologramTime(mark, goods._id(), goods._star()), "hologram");
}

std::shared_ptr<Goods> hardcoreGoods(int32_t goodsId, int32_t slotLevel) {
  constexpr int32_t lowestGrade = 2;
  // The slot's level is added to the lowest grade, so level 0 gives grade 2 and level 3 gives
  // grade 5. The full experience puts the goods at their last level.
  return Goods::Create(
      {.iteminfo_ID = goodsId, .grade = lowestGrade + slotLevel, .exp = Goods::MaxExp(goodsId)});
}

std::string goodsLevelText(const Goods& goods) {
  return goods.IsMaxExp() ? text::of("LV_MAX2") : std::to_string(goods._level());
}

// A count of -1 shows the mark and hides the number, though the number's text is still written. A
// count of 0 is an ordinary number and shows as "0".
void showActiveCount(widget::Label& number, engine::Object& unlimitedMark, int32_t count) {
  unlimitedMark.setActive(count == ITEM_GoodsHud::unlimited);
  number.object().setActive(count != ITEM_GoodsHud::unlimited);
  number.setText(std::to_string(count));
}

// Brings a reused square back to a blank state. The routines stop first, since one left running
// would write the old equipment's time over the new content. The tap looks up _clickCb when it
// happens, so the callback may be set after filling.
void Row::clear() {
  stop("hologram");
  stop("term");
  items::onTap(object(), *this, [this] {
    if (const auto click = _clickCb) click(*this);
  });
  hide(goRareEffect_, goShuffleEff_, DecreaseEffect, SealEffect, goHardcoreSelect_, goHardcoreDim_, goNew_,
       goSmelt_, goEquip_, goLevel_, goImprint_, goEdition_, goStarTranscend_, goEffTranscend_, goHologram_,
       goLockIcon_, goLockSlot_, goBlind_, goSelect_, goEmpty_, goIngameEmpty_, goCustomFrame_,
       goCustomFrame_info_, goTextureRoot_);
  showStar(0);
  // SetTermTimeLimit turns this frame on without choosing a sprite, so the one set by earlier
  // equipment has to be replaced here.
  customFrame_->set("item/icon_frame_1");  // the default frame of equipment with a term
}

void Row::showEmpty(bool inMatch) {
  // Without goods, enabled() finds nothing to time and leaves the routines stopped.
  goods_ = nullptr;
  clear();
  (inMatch ? goIngameEmpty_ : goEmpty_)->setActive(true);
}

// Goes through all the star groups, so that showing one also hides the others. Callers pass 0 to
// hide them all, as no group stands for 0 stars.
void Row::showStar(int32_t star, bool isTrial) {
  for (int32_t i = 0; i < std::ssize(dicGoStar_); ++i) {
    const bool isIt = starsOfGrade(i) == star;
    dicGoStar_[i]->setActive(isIt);
    if (isIt) items::showStars(*dicGoStar_[i], star, isTrial ? items::trialStar() : items::smallStar(i));
  }
}

void Row::OnInitialized(int32_t star) {
  clear();
  showStar(star);
  goTextureRoot_->setActive(true);
  picture_.show("Sprite/icon_group/icon_money/common_icon_goods_Upgrade_default_item");
}

// Null returns before clear(), so the square keeps its picture; the empty look comes from
// showEmpty. Otherwise the order matters: stars and level first, then the hologram, then the term,
// which takes away both stars and hologram, and last the frame that belongs to the goods
// themselves.
void Row::OnInitialized(std::shared_ptr<Goods> goods, bool checkTime, bool isRare) {
  goods_ = std::move(goods);
  if (!goods_) return;
  clear();
  goNew_->setActive(goods_->_isNew);
  SetLock(goods_->_isLock());
  // Only goods with a sequence number above 0 can bear this mark, whatever IsEquipped says.
  SetEquip(goods_->_seq() > 0 && goods_->IsEquipped());
  goTextureRoot_->setActive(true);
  picture_.show(*goods_);
  const std::string frame = goods_->_customFrameName();
  if (frame.empty()) showStar(goods_->_star());
  showLevelOrImprint();
  // Grade 0 keeps the hidden state from clear(). From 1 up the stars show, and the glow joins them
  // only at exactly MAX_TRANSCEND_GRADE.
  if (const int32_t grade = goods_->_transcendGrade(); grade >= 1) {
    goStarTranscend_->setActive(true);
    goEffTranscend_->setActive(grade == Define::MAX_TRANSCEND_GRADE);
    items::showStars(*goStarTranscend_, grade, items::starTexture("common_icon_star_transcend"));
  }
  if (checkTime) {
    showGoodsHologram(*this, *goHologram_, *goods_);
    SetTermTimeLimit();
  }
  // Follows the term so that this sprite replaces the default one: a frame named "x" loads "x_S".
  // Plain stars were left out above for such goods; those on trial get stars of the trial kind
  // here.
  if (!frame.empty()) {
    goCustomFrame_->setActive(true);
    customFrame_->set(frame + "_S");
    if (goods_->_trialTime() >= 0) showStar(goods_->_star(), true);
  }
  SetEditionEffect(true);
  goRareEffect_->setActive(isRare);
}

void Row::showLevelOrImprint() {
  using Flag = Define::GOODS_EQUIP_FLAG;
  // Kits show neither level nor imprint; clear() has already hidden both.
  if (goods_->_equipFlag() == Flag::KIT || goods_->_equipFlag() == Flag::EDITION_NAME_KIT) return;
  // The imprint takes the place of the level only when the experience is full. Goods with an
  // imprint but less experience still show their level.
  const bool showsImprint = goods_->IsImprint() && goods_->IsMaxExp();
  goLevel_->setActive(!showsImprint);
  goImprint_->setActive(showsImprint);
  if (!showsImprint) return lblLevel_->setText(std::to_string(goods_->_level()));
  // SetBlind turns off the icon itself and not just its parent, so it has to be turned on again
  // here.
  imprintIcon_->object().setActive(true);
  imprintIcon_->setPath(StringManager::GetTextureNameFromItemType(Kind::ITEM_TYPE_GOODS_IMPRINT,
                                                                  goods_->_userItemGoods.imprintID));
  lblImprintLevel_->setText(std::to_string(goods_->ImprintLevel()));
  items::showImprintColor(imprintIcon_->object(), goods_->ImprintLevel());
}

// The icon is set once more after the animation, so it ends up matching isLock. If the routine is
// ended early, this last step does not happen.
engine::Routine Row::CoPlayLockAni(bool isLock) {
  co_await items::playLock(goLockIcon_, isLock);
  SetLock(isLock);
}

// Uncovering removes only the cover. What was hidden beneath it stays hidden until the square is
// filled again or the part is set by itself.
void Row::SetBlind(bool isBlind) {
  goBlind_->setActive(isBlind);
  if (!isBlind) return;
  hide(goEmpty_, goIngameEmpty_, goRareEffect_, goSelectEff_, goEffTranscend_);
  imprintIcon_->object().setActive(false);
}

// The hologram is renewed only if its mark was on, so goods filled without checkTime do not gain
// one here. The term is looked up in any case and comes last, because it stops the hologram.
void Row::enabled() {
  stop("hologram");
  if (goods_ && goHologram_->active()) showGoodsHologram(*this, *goHologram_, *goods_);
  SetTermTimeLimit();
}

// Returns early for goods that have no entry in the table of terms, leaving stars and hologram
// alone. For the others the frame with the time takes their place.
void Row::SetTermTimeLimit() {
  stop("term");
  const auto* term = goods_ ? tables()._itemGoodsTimeLimitMap.find(goods_->_id()) : nullptr;
  if (!term) return;
  stop("hologram");
  hide(goHologram_);
  showStar(0);
  goCustomFrame_->setActive(true);
  goCustomFrame_info_->setActive(true);
  // An end below 1 means that the term has not begun. With tellsLifetime the full length is shown:
  // in days if it is longer than DAY_SEC, in hours if it is equal or shorter. Without it, the
  // routine finds no time left and shows the closing text at once. A hidden row starts no routine
  // and waits for enabled().
  if (const int64_t end = goods_->_userItemGoods.limittime; end < 1 && tellsLifetime)
    term_->setText(term->daySec > TimeManager::DAY_SEC
                       ? strings().TimeToStrDay(term->daySec, "AVAILABLE_TIME")
                       : text::of("REMAIN_TIME_HOUR", strings().TimeToStrHMS(term->daySec)));
  else if (object().activeInHierarchy())
    start(CheckTermLimitTime(end, term->descKey.str()), "term");
}

// Takes the key by value, because the routine outlives the call that passed it. With limitTime 100
// and a clock at 40 it shows 60 left; at 99 one is still left, and at 100 the loop ends and the
// closing text appears.
engine::Routine Row::CheckTermLimitTime(int64_t limitTime, std::string descKey) {
  while (true) {
    const int64_t left = limitTime - now();
    if (left < 1) break;
    term_->setText(items::timeLeftText(left));
    co_await items::untilTimeTextChanges(left);
  }
  term_->setText(text::of(descKey));
}

engine::Routine Row::PlayProtectionCo(bool isMasteryProtection, float delay) {
  // The routine runs on its caller, which may outlive this row.
  const engine::Ref<Row> self = this;
  // The old effect goes before the wait, so two never overlap. With isMasteryProtection false,
  // removing it is all that happens.
  HideProtection();
  co_await engine::seconds(delay);
  if (self && isMasteryProtection)
    protection_ = widget::addTemplate(object(), "Effect/Prefab/ingame/eff_goods_count_defense");
}

void Row::HideProtection() {
  if (protection_) protection_->destroy();
}

void Row::OnInitialized_HardcoreSlotEnhance(int32_t slotEnhanceLv) {
  // Only the slot's level is to be seen, so earlier goods are dropped; otherwise enabled() would
  // bring their term back.
  goods_ = nullptr;
  clear();
  hardcoreSlotEnhanceEquipInfo_.SetEnhanceInfo(Kind::ITEM_TYPE_GOODS, slotEnhanceLv);
}

void Row::OnInitialized_HardcoreSlotEquip(int32_t slotEnhanceLv, int32_t goodsId) {
  OnInitialized(hardcoreGoods(goodsId, slotEnhanceLv));
  hardcoreSlotEnhanceEquipInfo_.SetEquipInfo(slotEnhanceLv);
}

// Does nothing unless this object holds a row, an origin is given and a callback is set. The
// callback is copied first, so it may replace itself while it runs.
void Draggable::InvokeSwapCallback(Row* origin) {
  const Swap swap = onSwapCallback_;
  if (const auto own = object().get<Row>(); own && origin && swap) swap(*own, *origin);
}

// Listeners get true here and false from onDragEnd, each after the base class has done its part.
void Draggable::onDragStart() {
  GUIRuvDragDropItem::onDragStart();
  publish(EVENT_TOURNAMENT_EQUIP_ITEM_DRAG{true});
}

void Draggable::onDragEnd() {
  GUIRuvDragDropItem::onDragEnd();
  publish(EVENT_TOURNAMENT_EQUIP_ITEM_DRAG{false});
}

void Draggable::onClone(engine::Object& original) {
  GUIRuvDragDropItem::onClone(original);
  // The dragged copy is half transparent; ProcessOnDragDropRelease sets full opacity again.
  items::setAlpha(object(), 0.5f);
}

// The hard-core mode's slots for cards are of the same kind, but take no equipment.
void Draggable::onRelease(engine::Ref<engine::Object> surface) {
  GUIRuvDragDropItem::onRelease(surface && surface->get<Draggable>() ? surface : nullptr);
}

void Draggable::ProcessOnDragDropRelease(GUIRuvDragDropItem* target) {
  // Fetched before the base class handles the release, so that the swap below does not depend on
  // what OriginItem() returns afterwards.
  const auto origin = OriginItem() ? OriginItem()->object().get<Row>() : nullptr;
  GUIRuvDragDropItem::ProcessOnDragDropRelease(target);
  items::setAlpha(object(), 1);
  // A drop on nothing, or on an item of another kind, makes the cast null, and no swap takes
  // place.
  if (auto* slot = dynamic_cast<Draggable*>(target)) slot->InvokeSwapCallback(origin.get());
}

void ITEM_GoodsBasic::Initialize(std::shared_ptr<Goods> goods, bool isGachaReward) {
  if (!goods) return;
  // The first fill with goods decides about the background for good; later calls ignore
  // isGachaReward. A null before that does not use up this first time.
  if (!std::exchange(initialized_, true)) background_->setActive(isGachaReward);
  if (lblTitle_) lblTitle_->setText(goods->_name());
  if (lblDesc_) lblDesc_->setText(goods->_desc());
  // The goods are moved away last, because the title and the description are read from them above.
  _itemSmallList().OnInitialized(std::move(goods));
}

// Comes before SetGoods, which reads the notes to choose the color of the count.
void ITEM_GoodsHud::Initialize(const USER_NOTE_INFO* notes, std::function<void(ITEM_GoodsHud&)> cbClick) {
  notes_ = notes;
  items::onTap(*goGoods_, *this, [this, cbClick = std::move(cbClick)] {
    if (cbClick) cbClick(*this);
  });
}

// Stores both values before calling UpdateGoodsCount, which compares against them. An id below 1
// shows the empty slot and skips the rest.
void ITEM_GoodsHud::SetGoods(int32_t goodsId, int32_t activeCount) {
  goodsId_ = goodsId;
  activeCount_ = activeCount;
  hide(goGoodsBlind_, goActiveCoverup_, goActiveCountZero_);
  goGoods_->setActive(goodsId >= 1);
  goGoodsEmpty_->setActive(goodsId < 1);
  if (goodsId < 1) return;
  texIco_->setPath(StringManager::GetTextureNameFromItemType(Kind::ITEM_TYPE_GOODS, goodsId));
  UpdateGoodsCount(goodsId, activeCount, false);
  const bool isRaised = notes_ && notes_->GetAbilityNote(Kind::ITEM_TYPE_GOODS, goodsId,
                                                         Define::ABILITY_TYPE::ABILITY_GOODS_ACTIVE_COUNT);
  // White is set as well, since the slot may have shown a raised count before.
  lblCount_->setColor(isRaised ? raisedCountColor : engine::Color{1, 1, 1, 1});
}

// Compares with the count given to SetGoods only to tell whether there is a limit. After
// SetGoods(5, 3), a call with (5, 0, false) writes "0" and shows the end frame, while (7, 0,
// false) leaves the number as it was.
void ITEM_GoodsHud::UpdateGoodsCount(int32_t goodsId, int32_t activeCount, bool isBlindCount) {
  if (goodsId == goodsId_ && activeCount_ != unlimited) {
    goActiveCountZero_->setActive(activeCount == 0);
    lblCount_->setText(std::to_string(activeCount));
  }
  goActiveCoverup_->setActive(isBlindCount);
  lblCount_->object().setActive(!isBlindCount && activeCount_ != unlimited);
  goActiveUnlimited_->setActive(!isBlindCount && activeCount_ == unlimited);
  // The end frame would give away a count of 0 that is meant to be covered, so it is hidden after
  // the lines above may have shown it.
  if (isBlindCount) hide(goActiveCountZero_);
}
