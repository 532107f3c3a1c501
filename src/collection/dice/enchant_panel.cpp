/*
 * Drives the panel where a dice is composed or, once owned, enchanted with dust and gold. Show()
 * sets the empty state and wires the buttons; SelectDice() then fills the panel from one
 * dice::NextStep, so price, dust and grade agree. A tap on the price button works out the step
 * afresh and sends a request, and Refresh() redraws the same kind and can play the result.
 * selectDice_ links these steps and is null until a dice is chosen.
 */
#include "collection/dice/enchant_panel.h"

#include "collection/dice/dice_requests.h"
#include "collection/dice/gui_dice.h"
#include "data/records/define.h"
#include "data/tables/data_manager.h"
#include "engine/clip.h"
#include "items/wallet_checks.h"
#include "rules/dice_grades.h"
#include "text/dust_need.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/template_class.h"

using Panel = GUIDiceEnchant;

namespace {

const TemplateClass<Panel> registered{"GUIDiceEnchant", "DICE_UI_ENCHNAT"};

constexpr int32_t gold = Define::ITEM_TYPE::ITEM_TYPE_GOLD;

// Needs at least one row, as the grid is found through the first. It is laid out last because
// SetInfo() switches rows on and off.
void showAbilities(const BoundList<engine::Object>& rows, const ITEM_DICE& kind, const USER_ITEM_DICE& dice) {
  for (int32_t index = 0; index < std::ssize(rows); ++index)
    rows[index]->getOrAdd<ITEM_dice_ability_list>().SetInfo(kind, index, dice);
  if (const auto grid = rows[0]->inParents<widget::Grid>()) grid->reposition();
}

}  // namespace

void ITEM_dice_ability_list::SetInfo(const ITEM_DICE& kind, int32_t rowIndex, const USER_ITEM_DICE& dice) {
  const auto grade = static_cast<int32_t>(dice.enchant_value);
  const auto [type, value] = items::abilityOf(kind, rowIndex, grade, &dice);
  object().setActive(type >= 0);
  // A negative type means the kind has no ability for this row, so the row stays hidden.
  if (type < 0) return;
  // The value at the highest grade; if that grade is unknown, the current one is used and both
  // labels show the same number.
  const int64_t top =
      items::abilityOf(kind, rowIndex, highestDiceGrade(kind.itemInfoID).value_or(grade), &dice).value;
  goBlackCover_->setActive(value < 1);
  lblName_->setText(strings().GetAbilityName(type));
  lblCurrentValue_->setText(text::of("s_dice_currentAbility", text::format("{0}%", value)));
  lblMaxValue_->setText(text::of("s_dice_maxAbility", text::format("{0}%", top)));
  if (lblDesc_) lblDesc_->setText(strings().GetAbilityDesc(type, false));
}

void Panel::Show(GUIdice& owner) {
  owner_ = owner;
  selectDice_ = nullptr;
  isDetail_ = false;
  // Both buttons share one handler, which picks the request by whether the dice is owned.
  for (const PriceButton* button : {&enchant_, &compose_}) button->onTap([this] { OnButton_btn_compose(); });
  items::onTap(*goBtnPlay_, *this, [this] { OnButton_btn_play(); });
  items::onTap(*goDetailInfo_, *this, [this] { start(OnButton_btn_DetailInfo()); });
  goEmpty_->setActive(true);
  goDiceAbility_->setActive(true);
  compose_.setActive(true);
  items::hide(goDice_, goDiceAbilityDetail_, enchant_.button);
  compose_.show(gold, 0);
  compose_.dim(true);
  showReady(false);
}

void Panel::SelectDice(const ITEM_DICE& kind) {
  selectDice_ = &kind;
  goDice_->setActive(true);
  items::hide(goEmpty_, goEffLight_);
  textureSelectDice_->setPath(items::pictureOf(kind));
  textureSelectDiceDust_->setPath(dice::dustPictureOf(kind));
  lblName_->setText(dice::nameOf(kind));

  const dice::NextStep step(kind);
  showPrice(step);
  showDust(step);
  // A dice not yet owned is drawn from an item made for the step's grade, so stars and abilities
  // have something to read.
  const USER_ITEM_DICE shown = step.owned ? *step.owned : items::diceToShow(kind.itemInfoID, step.grade);
  grade_.show(step.grade, &shown);
  // Grades count from 0 and clips from 1: grade 2 plays Star_Stand_03_ani.
  playStars(ExtensionDefine::HaveWorkmanship(shown) ? ""
                                                    : text::format("Star_Stand_0{0}_ani", step.grade + 1));
  showAbilities(arrayItemDiceAbility_, kind, shown);
  showAbilities(arrayItemDiceAbilityDetail_, kind, shown);
}

void Panel::showPrice(const dice::NextStep& step) {
  enchant_.setActive(step.owned != nullptr);
  compose_.setActive(!step.owned);
  enchant_.dim(step.fullGold < 1);
  // Lifts the dimming that Show() put on the button while no dice was selected.
  compose_.dim(false);
  (step.owned ? enchant_ : compose_).show(gold, step.gold);
  goSale_->setActive(step.vipDiscount > 0 && step.gold > 0);
  if (!goSale_->active()) return;
  lblVipSale_->setText(text::format("{0}%", step.vipDiscount));
  textureVip_->setPath(StringManager::GetTextureNameVIP());
}

// With 30 held of 50 needed, 20 are missing and the bar stands at 0.6; with 80 held, none are
// missing and the bar stops at 1.
void Panel::showDust(const dice::NextStep& step) {
  lblCount_->setText(text::format("{0}/{1}", step.dustHeld, text::dustNeed(step.dustNeeded)));
  lblNeedDust_->setText(std::to_string(std::max<int64_t>(step.dustNeeded - step.dustHeld, 0)));
  // With no further step the bar is simply full, and the division is not reached.
  uiProgressBar_->setValue(step.exists() ? std::min(float(step.dustHeld) / float(step.dustNeeded), 1.f) : 1);
  showReady(step.hasDust);
}

void Panel::showReady(bool on) {
  for (const Part* effect : {&goProgressEff_, &goComposeBtnEff_, &goEnchantBtnEff_}) (*effect)->setActive(on);
}

void Panel::playStars(const std::string& clip) {
  const auto player = starAnimation_->get<engine::ClipPlayer>();
  if (!player) return;
  player->stop();
  // A clip stopped midway may leave the stars scaled, so the size is reset before the next one
  // starts.
  starAnimation_->setScale({1, 1, 1});
  if (player->has(clip)) player->play(clip);
}

// Checks run from selection to next step, dust and finally gold, and the first that fails ends the
// tap.
void Panel::OnButton_btn_compose() {
  if (!selectDice_) return PopupManager::ShowToastID("s_dice_enchant_unSelect");
  const dice::NextStep step(*selectDice_);
  if (!step.exists()) return PopupManager::ShowToastID("GOODS_SMELT_ERROR2");
  const USER_ITEM_OTHER* dust = dice::dustOf(selectDice_->itemInfoID);
  if (!dust || !step.hasDust) return PopupManager::ShowToastID("s_Dicedust_leak");
  if (!util::CheckWallet(gold, step.gold)) return;
  if (step.owned)
    NetworkProcess::Send_CG_ENCHANT_DICE(step.owned->seq, dust->seq);
  else
    NetworkProcess::Send_CG_BUY_ITEM_DICE(selectDice_->itemInfoID, dust->seq);
}

void Panel::Refresh(COMPOSE_RESULT_TOAST toast) {
  if (owner_) owner_->RefreshDice();
  if (!selectDice_) return;
  SelectDice(*selectDice_);
  if (toast == NONE) return;
  const dice::NextStep step(*selectDice_);
  const int32_t stars = step.grade + 1;
  const std::string name = dice::nameOf(*selectDice_);
  // Must follow SelectDice(), which starts the standing clip; playStars() stops whatever is
  // running, so the reverse order would cut off the upgrade clip.
  playStars(text::format("Star{0}_Upgrade_ani", stars));
  if (toast == CREATED) return PopupManager::ShowToastID("dice_create", {name});
  // The step was worked out after the redraw, so having none left means this upgrade reached the
  // top grade.
  PopupManager::ShowToastID(step.exists() ? "dice_upgrade" : "dice_maxupgrade", {name, stars});
}

void Panel::OnButton_btn_play() {
  DiceKindArg info = dice::infoOf(*selectDice_);
  info.isDiceEnchant = true;
  showReady(false);
  owner_->open({.popupType = PopupType::DICE_POPUP_INFO, .arg = std::move(info), .okAction = [this] {
                  // Worked out again instead of restored, since the selection or the dust may have
                  // changed while the popup was open.
                  showReady(selectDice_ && dice::NextStep(*selectDice_).hasDust);
                }});
}

engine::Routine Panel::OnButton_btn_DetailInfo() {
  isDetail_ = !isDetail_;
  goDiceAbility_->setActive(!isDetail_);
  // Switched on in both directions, because the closing clip needs the details visible until it
  // ends.
  goDiceAbilityDetail_->setActive(true);
  co_await util::WaitAnimation(engine::Ref<engine::Object>(animationDetail_),
                               isDetail_ ? "dice_detail_info_open" : "dice_detail_info_close");
  // Reads the member after the wait, so a tap made during the animation decides the final state.
  goDiceAbilityDetail_->setActive(isDetail_);
}
