/*
 * Shows one card transformation, lets the player fill its gauge with stones and then turns the
 * card into another. Show stores a schedule id and draws the entry that has it; each later step
 * looks the entry up again by this id. The taps bound in Initialize start coroutines that check,
 * ask and send a request. A fill awaits its own reply, while the answer to a transformation
 * arrives as a message that starts TransformSkill. Both end by calling `changed`; the panel itself
 * is redrawn only by another Show.
 */
#include "tuning/craft/valuation_panel.h"

#include "app/input_hold.h"
#include "collection/cards/card_alert_args.h"
#include "collection/cards/card_requests.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/tables/data_manager.h"
#include "items/info/reward_alerts.h"
#include "items/owned/book_rules.h"
#include "items/owned/development.h"
#include "items/owned/inventory.h"
#include "items/owned/transform_requests.h"
#include "net/messages/lobby_events.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "tuning/craft/complete_items.h"
#include "ui/awaited_motions.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/yes_no_dialog.h"

using enum Define::ITEM_TYPE::Type;

namespace {

bool isInBook(int32_t skillId) {
  const ITEM_SKILLCARD* card = tables()._itemSkillCardMap.find(skillId);
  // An id without a row in the card table counts as not in the book, so its transformation drops
  // out of offered().
  return card && util::IsOpenSkillCardInBook(card->id, card->equip_group, card->level, card->season);
}

void showCard(engine::Object& place, int32_t skillId, bool isTransformed) {
  auto& face = ITEM_skillcard_large_list_new::at(place);
  face.IsOnlyCardInfo = true;
  // The card is made from its table id alone, with -1 for sequence and time limit, so it stands
  // for a kind of card and not for a copy that the player owns.
  face.Initialize(
      SkillCard::Create(USER_ITEM_SKILL{.seq = -1, .iteminfo_skill_ID = skillId, .limittime = -1}));
  face.SetShowTransform(isTransformed);
  face.ActiveTransformBtn(false);
}

}  // namespace

// The pointers lead into the shared list of transformations, so use them at once and don't keep
// them across anything that may rebuild that list.
std::vector<const SkillTransform*> ValuationPanel::offered() {
  std::vector<const SkillTransform*> offered;
  for (const SkillTransform& transform : skillTransforms()._listTransformSkill)
    if (now() < transform._info->_limitTime && isInBook(transform._info->_itemID) &&
        isInBook(transform._info->_rewardItemID))
      offered.push_back(&transform);
  return offered;
}

std::vector<const SkillTransform*> ValuationPanel::current() {
  skillTransforms().RefreshSkillTransformCount();
  std::vector<const SkillTransform*> offered = ValuationPanel::offered();
  // The offer that ends soonest comes first. A finished one gets the endless key in place of its
  // own end, and entries with equal keys keep the order of the list.
  std::ranges::stable_sort(offered, {}, [](const SkillTransform* transform) {
    return transform->_isComplete() ? TimeWindow::endless : int64_t(transform->_info->_limitTime);
  });
  return offered;
}

const SkillTransform* ValuationPanel::transform() const {
  // A plain search at each call, so that a caller after a wait sees the list as it is now. It
  // gives null when no entry has the id.
  for (const SkillTransform& transform : skillTransforms()._listTransformSkill)
    if (transform._info->_id == scheduleId_) return &transform;
  return nullptr;
}

void ValuationPanel::hideEffects() {
  items::hide(goEffValuation_, goEffTransformSrc_, goEffTransformTarget_, goEffEnchantGood_,
              goEffEnchantGreat_, goEffEnchantExcellent_);
}

void ValuationPanel::Initialize(UIRootEx& screen) {
  screen_ = screen;
  hideEffects();
  items::onTap(*goValuationOn_, *this, [this] { start(OnButton_Btn_valuation_on()); });
  items::onTap(*goValuationOff_, *this, [this] { OnButton_Btn_valuation_off(); });
  items::onTap(*goTransformOn_, *this, [this] { start(OnButton_Btn_complete_on()); });
  items::onTap(*goTransformOff_, *this, [] { PopupManager::ShowToastID("cannot_craft_transform_alert"); });
  // The craft button only sends its request. What follows on success hangs on this message, so it
  // also plays when the request was sent from elsewhere while this panel lives.
  on<P_GC_REWARD_TRANSFORM_SKILL>(
      *this, [this](const P_GC_REWARD_TRANSFORM_SKILL&) { restart(TransformSkill(), "CoTransformSkill"); });
}

// --- what it shows

void ValuationPanel::Show(int32_t scheduleId) {
  scheduleId_ = scheduleId;
  const SkillTransform* shown = transform();
  // Without an entry the whole panel is switched off and its widgets keep their old content, which
  // is why nothing below may run.
  object().setActive(shown);
  if (!shown) return;
  const TRANSFORM_SKILL_SCHEDULE_INFO& info = *shown->_info;
  // The left and right cards are both the reward, first plain and then with its transformed look.
  // The card that is given up appears only at the gauge.
  showCard(*baseSkill_, info._rewardItemID, false);
  showCard(*targetSkill_, info._rewardItemID, true);
  showCard(*gaugeSkill_, info._itemID, false);
  // Progress that the player already has keeps the lock away, even when the entry isn't enabled.
  goNoneSrcLock_->setActive(!shown->_isEnable && !shown->_userTransformInfo);
  lockText_->setText(
      StringManager::GetDisplayString(info._lockStrKey.view(), ITEM_TYPE_SKILLCARD, info._itemID, -1));
  showGauge(*shown);
  showPrice(*shown);
}

void ValuationPanel::showGauge(const SkillTransform& transform) {
  const int32_t gauge = transform.gauge();
  const bool isFull = gauge >= SkillTransform::fullGauge, isDone = transform._isComplete();
  // The cast comes before the division, as whole numbers would give 0 until the gauge is full.
  pbGauge_->setValue(float(gauge) / SkillTransform::fullGauge);
  thumb_->setActive(gauge > 0 && !isFull);
  lblStatusValue_->setText(std::to_string(gauge));
  lblStatus_->setText(text::of(isFull ? "valuation_complete" : "valuation_condition"));
  goNoneSrc_->setActive(transform._userTransformInfo && transform._isEnable && !isFull);
  goTransformOn_->setActive(transform.isReady());
  // A finished transformation is kept out here, so that it shows its finish mark and not a greyed
  // button.
  goTransformOff_->setActive(!transform.isReady() && !isDone);
  goTransformComplete_->setActive(isDone);
}

void ValuationPanel::showPrice(const SkillTransform& transform) {
  // Without a price row the id is -1, so the icons can still be asked for; filling is then stopped
  // in the button's routine.
  const int32_t stone = transformPrice() ? transformPrice()->_reqItem.itemInfoID : -1;
  for (const auto& icon : stones_)
    icon->setPath(StringManager::GetTextureNameFromItemType(ITEM_TYPE_TRANSFROM_MATERIAL, stone));
  // Despite the name, these labels show how many stones the player owns, not what a fill costs.
  for (const auto& price : prices_) price->setText(std::to_string(ownedTransformStones()));
  const bool canFill = canValuate(transform) && transform.gauge() < SkillTransform::fullGauge;
  goValuationOn_->setActive(canFill);
  goValuationOff_->setActive(!canFill);
}

// --- filling the gauge

engine::Routine ValuationPanel::OnButton_Btn_valuation_on() {
  const SkillTransform* chosen = transform();
  if (!chosen || !screen_ || !transformPrice()) co_return;
  // What is needed after the waits is copied here, because the list may change while the dialog is
  // open or the reply is due. `chosen` must not be used past the first co_await.
  const int32_t id = scheduleId_, before = chosen->gauge();
  const int64_t card = chosen->_dummyTargetSeq;
  const int64_t eventEnd = *chosen->_info->_eventTime;
  const bool isEvent = now() < eventEnd;
  if (!co_await screen_->confirm(PopupInfo{
          .popupType = PopupType::OKCANCEL,
          .message = text::of(isEvent ? "valuation_check_pop_event_desc" : "valuation_check_popup_desc",
                              transformPrice()->_reqItem.itemValue),
          .arg = POPUP_common_popup_resize_yes_no::GACHA_INFO{._transformValuationProb = id}}))
    co_return;
  // A question asked during the event may be answered after it. With an end at 1000, asked at 990
  // and confirmed at 1000, nothing is sent and a toast tells why. Asked at 1000, isEvent is
  // already false and this check is passed.
  if (isEvent && now() >= eventEnd) co_return PopupManager::ShowToastID("end_event_alert_desc");
  const auto sent = NetworkProcess::Send_CG_VALUATION_TRANSFORM_SKILL(id, card);
  const auto filled = co_await reply<P_GC_VALUATION_TRANSFORM_SKILL>(sent);
  // Without a reply there is neither effect nor `changed`, so the panel stays as it was.
  if (!filled) co_return;

  // Input is held while the effect plays. It is released by hand further down, so that the toast
  // and `changed` come after the hold.
  InputHold hold;
  goEffValuation_->setActive(true);
  co_await util::WaitParticleEffectAlive(goEffValuation_);
  goEffValuation_->setActive(false);
  // The gain is the new gauge less the one from before the question: from 30 to 42 it is 12, which
  // praise() shows as great.
  praise(filled->info.gauge - before);
  hold.release();
  if (filled->info.gauge == SkillTransform::fullGauge) PopupManager::ShowToastID("complete_valuation_alert");
  if (changed) changed();
}

void ValuationPanel::praise(int32_t gain) {
  // Both bounds belong to the lower grade: 10 is good, 11 to 15 is great, and 16 is excellent.
  constexpr int32_t mostGood = 10, mostGreat = 15;
  // Switched off first, so that the same effect can play again.
  items::hide(goEffEnchantGood_, goEffEnchantGreat_, goEffEnchantExcellent_);
  if (gain <= mostGood)
    goEffEnchantGood_->setActive(true);
  else if (gain <= mostGreat)
    goEffEnchantGreat_->setActive(true);
  else
    goEffEnchantExcellent_->setActive(true);
}

void ValuationPanel::OnButton_Btn_valuation_off() const {
  const SkillTransform* chosen = transform();
  // The first reason that holds is told, so the order matters: a player without stones hears of
  // that even when the gauge is full. This initial text is left for an entry that is neither full,
  // complete nor enabled.
  const char* why = "cannot_find_tf_skill_material";
  if (!hasTransformStones())
    why = "lack_valuation_item_alert";
  else if (!chosen)
    why = "cannot_valuation_alert";
  else if (chosen->gauge() == SkillTransform::fullGauge)
    why = "complete_valuation_alert";
  else if (chosen->_isComplete())
    why = "complete_transform_alert";
  else if (chosen->_isEnable)
    why = "cannot_valuation_alert";
  PopupManager::ShowToastID(why);
}

// --- the transformation

engine::Routine ValuationPanel::OnButton_Btn_complete_on() {
  // The recount comes before the lookup, so that _targetSeq and the spare copies are read after
  // it.
  skillTransforms().RefreshSkillTransformCount();
  const SkillTransform* chosen = transform();
  if (!chosen || !screen_) co_return;
  const int32_t id = scheduleId_;
  const int64_t card = chosen->_targetSeq;
  if (card == -1) co_return PopupManager::ShowToastID("cannot_carft_transform_desc");
  auto copies = spareCopies(chosen->_info->_itemID);
  // With several copies the player picks one in another popup, and nothing is sent from here. The
  // list is moved into that popup, so this branch has to return before `copies` is read again
  // below.
  if (copies.size() > 1) {
    screen_->open({.popupType = PopupType::COMPLETE_POPUP_SELECT_SKILLCARD,
                   .arg = SelectSkillCardArg{.ScheduleId = id, .SkillCardList = std::move(copies)}});
    co_return;
  }
  if (co_await screen_->confirm(PopupInfo{
          .popupType = PopupType::OKCANCEL,
          .message = util::askToGiveUp(text::of("craft_transform_check_popup"),
                                       anyImproved(copies, &SkillCard::UserItemSkill), "improved_itself"),
          .alwaysOnTop = true}))
    NetworkProcess::Send_CG_REWARD_TRANSFORM_SKILL(id, card);
}

engine::Routine ValuationPanel::TransformSkill() {
  const SkillTransform* chosen = transform();
  if (!chosen || !screen_) co_return;
  // Read before the effects, since the entry may be gone from the list once they have played.
  const int32_t reward = chosen->_info->_rewardItemID;
  InputHold hold;
  // The effects play one after the other: the loop waits for the source's to end before the
  // target's is switched on.
  for (const Part* effect : {&goEffTransformSrc_, &goEffTransformTarget_}) {
    (*effect)->setActive(true);
    co_await util::WaitParticleEffectAlive(*effect);
    (*effect)->setActive(false);
  }
  hold.release();
  const auto popup =
      screen_->open({.popupType = PopupType::COMPLETE_REWARD_INFO,
                     .arg = RewardAlertArg{.reward = {ITEM_TYPE_SKILLCARD, reward, 1, {}, {}}}});
  // The popup may fail to open or carry no alert. Only its guide label depends on that; `changed`
  // is called in either case.
  if (popup)
    if (const auto alert = popup->get<POPUP_complete_popup_reward_alert>())
      alert->SelectGuildLabel(POPUP_complete_popup_reward_alert::Guide::TransformCard, true);
  if (changed) changed();
}
