/*
 * Takes a card from selection through the choice of materials and a confirmed request to the
 * played result. SetState decides which parts are visible, and the material panel calls
 * materialsChanged whenever its pick changes, so that state, price and expected gauge follow. The
 * button routines ask the player and send; the OnReceive handlers play or open the result, and
 * OnRefresh_Info then draws the card afresh. While a result with materials plays, isPlayingResult_
 * keeps the pick and the back button from disturbing it.
 */
#include "collection/cards/enchant_tab.h"

#include "app/player_status.h"
#include "collection/cards/card_alert_args.h"
#include "collection/shared/sale.h"
#include "commerce/adverts/spot_ads.h"
#include "commerce/offers/smart_popup_store.h"
#include "data/records/define.h"
#include "data/tables/data_manager.h"
#include "engine/world.h"
#include "items/owned/inventory.h"
#include "items/purchase_dialogs.h"
#include "items/wallet_checks.h"
#include "missions/duelist/guide_missions.h"
#include "ui/awaited_motions.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/scene_message_ex.h"

using enum GUISkillEnchant::ENCHANT_STATE;
using cards::Question;

namespace {

const SkillPanelAt<GUISkillEnchant> registered{
    "GUISkillEnchant",
    {"Prefab/GUI/Skill/SKILL_UI_SELECT_ENCHNAT", "Anchor/Left/pivot_skill_enchant", {SKILL_STATE::ENCHANT}}};

constexpr int32_t gold = Define::ITEM_TYPE::ITEM_TYPE_GOLD,
                  benefit = Define::MEMBERSHIP_BENEFITS_TYPE::SKILLCARD_ENCHANT;
constexpr float gaugeSpeed = 0.6f;  // of a whole one in a second

std::string titleOf(const SKILL_ENCHANT_ABILITY& ability) {
  return text::of(ability.titleStringIndex.view());
}

const OtherItem* firstTicket() {
  const auto tickets = inventory().GetOtherItemList(Define::ITEM_TYPE::ITEM_TYPE_SKILLENCHANT_TICKET);
  return tickets.empty() ? nullptr : tickets[0];
}

}  // namespace

void GUISkillEnchant::AbilityInfo::Show(const SKILL_ENCHANT_ABILITY* const& ability) {
  title->setText(titleOf(*ability));
  description->setText(describeEnchantment(*ability));
}

void GUISkillEnchant::Initialize() {
  cards::makeDropArea(*drop_area_, GUIRuvDragDropItem::Type::SKILL_ENCHANT);
  items::onTap(*btn_Desc_Info_, *this, [this] { screen().ShowEnchantTutorial(true); });
  // Both run the same routine, because SetEnchantButton shows at most one of them at a time.
  for (const PriceButton* button : {&btn_reinforce_on_, &btn_once_enchant_})
    button->onTap([this] { start(OnButton_Enchant()); });
  btn_ticket_.onTap([this] { start(OnButton_Change_Enchant()); });
  abilityList_.decorate = [this](AbilityInfo& row) {
    const bool isOwn = card_ && row.item()->id == card_->enchant_ability_id();
    row.own->setActive(isOwn);
    row.other->setActive(!isOwn);
  };
  on<P_GC_ENCHANT_SKILL>(*this, &GUISkillEnchant::OnReceive_Use_Enchant);
  on<P_GC_ENCHANT_SKILL_ABILITY_CHANGE>(*this, &GUISkillEnchant::OnReceive_Change_Enchant_Ability);
  on<P_GC_USE_MAKE_SKILLCARD_RANKER_EDITION>(*this, &GUISkillEnchant::OnReceive_Edition_Name);
}

void GUISkillEnchant::Show() {
  SkillPanel::Show();
  auto* const scene = SceneMessageEx::current();
  // ProcessTutorial is called only when the mission allows the tutorial and there is a scene, and
  // its answer decides.
  IsTutorial = util::CanGuideMissionTutorial("tutorial_skillcard_enchant") && scene &&
               scene->ProcessTutorial("tutorial_skillcard_enchant");
  // A result cut short on an earlier visit would otherwise leave OnBack and materialsChanged
  // blocked.
  isPlayingResult_ = false;
  OnNotSelectState();
}

void GUISkillEnchant::Hide() {
  screen().ShowEnchantTutorial(false);
  SkillPanel::Hide();
}

// --- the card

void GUISkillEnchant::OnNotSelectState() {
  SetState(NOT_SELECT);
  materials().Hide();
  screen().ShowEnchantTutorial(false);
  screen()._guiSkillRight().Show();
  screen().RefreshSkillCard(false);
  screen().UpdateScrollBar();
}

bool GUISkillEnchant::OnBack() {
  if (state_ == NOT_SELECT) return false;
  // While a result plays, back is swallowed: true is returned but the card stays.
  if (!isPlayingResult_) OnNotSelectState();
  return true;
}

void GUISkillEnchant::OnListRefreshed() {
  emptyLabel_->setActive(state_ == NOT_SELECT && screen().lacksCards());
}

void GUISkillEnchant::OnSkillCardDrop(GUIRuvDragDropItem& srcItem, GUIRuvDragDropItem* targetItem) {
  if (cards::Card card = cards::droppedOn(*drop_area_, srcItem, targetItem)) select(std::move(card));
}

void GUISkillEnchant::select(cards::Card card) {
  // The card is set first, since SetState reads it for the buttons and the material panel reads it
  // in Show.
  card_ = std::move(card);
  SetState(SELECTED);
  OnRefresh_Info();
  materials().Show();
  screen()._guiSkillRight().Hide();
}

void GUISkillEnchant::SetState(ENCHANT_STATE state) {
  state_ = state;
  not_select_card_tip_->setActive(state == NOT_SELECT);
  selected_card_tip_->setActive(state != NOT_SELECT);
  btn_Desc_Info_->setActive(state != NOT_SELECT);
  naming_->setActive(state == EDITION_NAME);
  for (const Part* part : {&progress_, &abilities_, &listedAbilities_}) (*part)->setActive(state == SELECTED);
  SetEnchantButton();
}

void GUISkillEnchant::OnRefresh_Info() {
  if (state_ == NOT_SELECT) return;
  cards::showTarget(*cardPlace_, card_, [this] { OnNotSelectState(); });
  const std::string bonus = enchantGroupPicture(card_->enchant_material_bonus_group());
  bonus_material_icon_->object().setActive(!bonus.empty());
  if (!bonus.empty()) bonus_material_icon_->setPath(bonus);
  bonus_material_value_->setText(
      bonus.empty() ? "" : text::of("enchant_bonus", card_->enchant_material_bonus_multiply()));

  const float part = enchantGauge(*card_);
  // The running preview is ended first, or it would go on moving the gauge that is set here. Both
  // gauges start at the card's own experience; materialsChanged at the end adds the pick to it.
  update_exam_gauge_.end();
  enchant_exp_gauge_->setValue(part);
  exam_exp_gauge_->setValue(part);
  showPercent(part);
  effect_enchant_complete_->setActive(false);
  SetChangeAbilityCost();
  SetEnchantAblity();
  materialsChanged();
}

void GUISkillEnchant::SetEnchantButton() {
  // A card at 0 of 5 gets the first-enchant button, at 2 of 5 the repeat and ticket buttons, at 5
  // of 5 the ticket button with the repeat one greyed. A maximum of 0 also counts as enchanted, as
  // nothing is left to use. Without a card, the first test keeps card_ from being read.
  const bool isEnchanted = state_ == SELECTED && (card_->enchant_count() != 0 || !CheckAbleEnchant());
  btn_once_enchant_.setActive(!isEnchanted);
  btn_ticket_.setActive(isEnchanted);
  btn_reinforce_on_.setActive(isEnchanted && CheckAbleEnchant());
  btn_reinforce_off_->setActive(isEnchanted && !CheckAbleEnchant());
  btn_once_enchant_.label->setText(text::of(state_ == EDITION_NAME ? "ranker_craft_btn" : "Skill_Enchant04"));
  if (isEnchanted) {
    const std::string count =
        card_->max_enchant_count() == 0
            ? ""
            : text::of("Skill_Enchant_Button1", card_->enchant_count(), card_->max_enchant_count());
    btn_reinforce_on_.label->setText(count);
    enchant_change_count_off_->setText(count);
  }
  const bool isReady = state_ != NOT_SELECT && !materials().chosen().empty();
  for (const PriceButton* button : {&btn_reinforce_on_, &btn_once_enchant_}) {
    button->show(gold, isReady ? materials().CalculateEnchantCost() : 0);
    button->dim(!isReady);
  }
  if (state_ == EDITION_NAME) {  // which costs only its plate
    // Element 0 exists because only materialsChanged enters EDITION_NAME, and only when the first
    // chosen material is a plate. This replaces the gold price set in the loop above.
    const USER_ITEM_OTHER& plate = materials().chosen()[0].item;
    btn_once_enchant_.show(plate.itemtype, 1, plate.iteminfo_ID);
  }
  // The balloon goes with the first enchant, the one for which enchant() offers points.
  screen().setMembershipBalloonVisible(!isEnchanted && state_ != EDITION_NAME && cards::hasBenefit(benefit));
}

void GUISkillEnchant::SetChangeAbilityCost() {
  const ITEM_BASE& cost = tables()._skillEnchantInfo->changeAbilityCost;
  // The number on the button is how many the player holds, not what a change costs.
  btn_ticket_.show(cost.itemType, inventory().GetOtherItemCount(cost.itemType, cost.itemInfoID),
                   cost.itemInfoID);
  btn_ticket_.dim(!firstTicket());
}

// Lists the abilities that the card can draw. The one that it has now comes first.
void GUISkillEnchant::SetEnchantAblity() {
  auto abilities = cards::enchantAbilitiesOf(*card_);
  const auto own = std::ranges::find(abilities, card_->enchant_ability_id(), &SKILL_ENCHANT_ABILITY::id);
  // A swap, not a rotation: with 3 as the card's own, abilities 1, 2, 3, 4 become 3, 2, 1, 4. A
  // card without an ability leaves the order alone.
  if (own != abilities.end()) std::iter_swap(abilities.begin(), own);
  abilityList_.set(std::move(abilities));
}

// --- the gauge

void GUISkillEnchant::materialsChanged() {
  const auto& chosen = materials().chosen();
  // RefreshSelectedMaterial empties the pick while the result plays. Acting on that would change
  // the state and start the preview in the middle of it.
  if (state_ == NOT_SELECT || isPlayingResult_) return;
  SetState(!chosen.empty() && chosen[0].isForEdition() ? EDITION_NAME : SELECTED);
  update_exam_gauge_.end();
  // The sum starts from the card's real gauge, not from the preview: 0.6 with materials worth 0.25
  // aims at 0.85, and 0.6 with 0.7 is cut to 1.
  const float expected = enchant_exp_gauge_->value() + enchantGauge(materials().CalculateEnchantValue());
  update_exam_gauge_ = start(UpdateProgressBar(*exam_exp_gauge_, std::min(expected, 1.f)));
}

void GUISkillEnchant::showPercent(float part) {
  enchant_exp_label_->setText(text::format("{0:F1}%", part * 100));
}

engine::Routine GUISkillEnchant::UpdateProgressBar(widget::ProgressBar& gauge, float target) {
  while (gauge.value() != target) {
    co_await engine::nextFrame();
    // Works upwards and downwards. At 0.05 seconds a frame the step is 0.03; from 0.50 to a target
    // of 0.52 the clamp yields exactly 0.52, which ends the loop. A target that the gauge cannot
    // hold would never be reached, so callers stay within 0 to 1.
    const float step = engine::World::current().time.frame * gaugeSpeed;
    gauge.setValue(std::clamp(target, gauge.value() - step, gauge.value() + step));
    showPercent(gauge.value());
  }
}

// --- requests

Refusal GUISkillEnchant::whyNoMaterials() const {
  return materials().chosen().empty() ? Refusal::toast("Skill_Enchant_NoSelectCraft") : Refusal();
}

// The shop may be opened for what is lacking, and the player comes back to this tab.
bool GUISkillEnchant::checkPayment(bool withPoints) const {
  const bool can = withPoints ? util::CheckedMembershipPoint(benefit)
                              : util::CheckWallet(gold, materials().CalculateEnchantCost());
  if (!can && withPoints) PopupManager::ShowToastID("enchant_points_lack");
  if (!can) screen()._ReservedState = SKILL_STATE::ENCHANT;
  return can;
}

engine::Routine GUISkillEnchant::OnButton_Enchant() {
  if (IsTutorial) co_return;
  if (state_ == NOT_SELECT) co_return PopupManager::ShowToastID("Skill_Enchant_NoSelectCard");
  if (refused(whyNoMaterials())) co_return;
  if (state_ == EDITION_NAME)
    co_await writeName();
  else
    co_await enchant();
}

// Both routines check the materials again after the question, because some can dry up meanwhile.

engine::Routine GUISkillEnchant::writeName() {
  if (!co_await screen().confirm(text::of("pop_enchant_ranker_edition_skill"))) co_return;
  if (refused(whyNoMaterials())) co_return;
  NetworkProcess::Send_CG_USE_MAKE_SKILLCARD_RANKER_EDITION(card_->seq(), materials().chosen()[0].seq());
}

engine::Routine GUISkillEnchant::enchant() {
  const int32_t odds = card_->skillCardInfo()->GetEnchantProbID(), own = card_->enchant_ability_id();
  const std::string question = text::of(own > 0 ? "Skill_Enchant_DoAgain" : "Skill_Enchant_DoEnchant");
  const std::string asked = util::withPrice(question, gold, materials().CalculateEnchantCost());
  bool usesPoints = false;
  // Points are offered for a card's first enchant only. An empty answer means that the player
  // called it off, while its value tells whether points pay, so payment can be checked only
  // afterwards. With gold alone it is checked before the question.
  if (cards::hasBenefit(benefit) && card_->enchant_count() == 0) {
    const auto answer = co_await cards::askWithPoints(screen(), asked, {{}, benefit, odds, own, question});
    if (!answer || !checkPayment(*answer)) co_return;
    usesPoints = *answer;
  } else {
    if (!checkPayment(false)) co_return;
    if (!co_await screen().confirm(cards::question(asked, Question::SKILL_ENCHANT{odds, own}))) co_return;
  }
  if (refused(whyNoMaterials())) co_return;
  // The request names the card, the records to use up and the way of payment; it carries no price
  // and no experience.
  NetworkProcess::Send_CG_ENCHANT_SKILL(
      card_->seq(),
      collection::nextBatch<GUISkillEnchantIventory::slotCount>(materials().chosen(), &MaterialInfo::seq),
      usesPoints);
}

engine::Routine GUISkillEnchant::OnButton_Change_Enchant() {
  if (IsTutorial || state_ != SELECTED) co_return;
  if (!firstTicket()) co_return PopupManager::ShowToastID("Skill_Enchant_NeedTicket");
  const Question::SKILL_ENCHANT odds{card_->skillCardInfo()->GetEnchantProbID(), card_->enchant_ability_id()};
  // The ticket is looked up again after the question, because the inventory may have changed while
  // it was open.
  if (co_await screen().confirm(cards::question(text::of("Skill_Enchant_ChangeAbility"), odds)) &&
      firstTicket())
    NetworkProcess::Send_CG_ENCHANT_SKILL_ABILITY_CHANGE(card_->seq(), firstTicket()->seq);
}

// --- results

// After an enchant that has filled the gauge, the card's experience begins at 0 again.
engine::Routine GUISkillEnchant::OnReceive_Use_Enchant(P_GC_ENCHANT_SKILL packet) {
  // The reply may come after the player has left the card; then there is nothing to play it on.
  if (state_ == NOT_SELECT) co_return;
  const InputHold hold;
  const USER_ITEM_SKILL& after = packet.userItemInfo;
  // An experience of 0 after the enchant means that the gauge was filled and begins anew, so it is
  // shown rising to its end. The same goes for a card with no enchants left.
  const float target = !CheckAbleEnchant() || after.enchant_exp == 0 ? 1 : enchantGauge(after.enchant_exp);
  isPlayingResult_ = true;
  update_exam_gauge_.end();
  exam_exp_gauge_->setValue(0);
  // Started without waiting, so that the gauge rises while the materials are used up. From 0.25 to
  // 1 it needs 0.75 / 0.6 = 1.25 seconds; the loop below waits if it takes longer than the
  // materials.
  const engine::RoutineHandle rising = start(UpdateProgressBar(*enchant_exp_gauge_, target));
  co_await materials().RefreshSelectedMaterial(
      {packet.enchantMultiply.begin(), packet.enchantMultiply.end()});
  while (rising.running()) co_await engine::nextFrame();
  // This has to come before OnRefresh_Info, whose call to materialsChanged would otherwise return
  // at once.
  isPlayingResult_ = false;
  if (target < 1) {
    spotAds().CheckSpotAds(SpotAdsCtrl::SKILL_ENCHANT, 1);
    co_return OnRefresh_Info();
  }
  // The gauge stays full behind the popup: only the buttons are updated now, and the rest waits
  // for the popup's okAction.
  SetEnchantButton();
  util::DelayDeactiveByEffectAlive(effect_enchant_complete_);
  ShowResultEnchantEffect(after);
}

void GUISkillEnchant::OnReceive_Change_Enchant_Ability(const P_GC_ENCHANT_SKILL_ABILITY_CHANGE& packet) {
  if (state_ == NOT_SELECT) return;
  ShowResultEnchantEffect(packet.userItemInfo);
  SetChangeAbilityCost();
}

void GUISkillEnchant::ShowResultEnchantEffect(const USER_ITEM_SKILL& skillInfo) {
  SkillEnchantResultArg result{skillInfo};
  if (const auto* ability = tables().GetSkillEnchantAbility(skillInfo.enchantAbilityID))
    result = {skillInfo, card_, titleOf(*ability), describeEnchantment(*ability)};
  // The last action copies skillInfo, because the reply that it refers to can be gone by the time
  // the popup ends.
  screen().open({.popupType = PopupType::SKILLCARD_ENCHANT_COMPLETE,
                 .arg = result,
                 .okAction = [this] { OnRefresh_Info(); },
                 .endAniOkAction = [skillInfo] { smartPopupStore().OnEnchantSkillCard(skillInfo); }});
}

engine::Routine GUISkillEnchant::OnReceive_Edition_Name(P_GC_USE_MAKE_SKILLCARD_RANKER_EDITION packet) {
  // A reply without a consumed item has no plate to play, and one that finds another state has
  // come too late.
  if (state_ != EDITION_NAME || packet.consumedItem.seq == 0) co_return;
  const InputHold hold;
  isPlayingResult_ = true;
  co_await materials().RefreshSelectedMaterial({});
  isPlayingResult_ = false;
  // With the plate used up the pick is empty, so this also leads from EDITION_NAME back to
  // SELECTED.
  OnRefresh_Info();
  screen().open({.popupType = PopupType::COMPLETE_POPUP_SKILLCARD_RANKER_NAME,
                 .arg = SkillEditionResultArg{packet.skillcard}});
}
