#include "items/info/dice_info.h"

#include "app/application.h"
#include "app/game_global.h"
#include "core/time_manager.h"
#include "data/records/records.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_tip.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "items/dice_rows/dice_3d.h"
#include "items/dice_rows/dice_holes.h"
#include "items/dice_rows/dice_settings.h"
#include "items/owned/equipping.h"
#include "items/owned/inventory.h"
#include "items/owned/mastery_manager.h"
#include "items/owned/research_holdings.h"
#include "rules/dice_grades.h"
#include "rules/dice_rules.h"
#include "rules/held_items.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/movies/ui_video_player.h"
#include "ui/popup_manager.h"
#include "ui/questions.h"
#include "ui/show_only.h"
#include "ui/template_class.h"

using Owned = POPUP_common_popup_dice_info;
using Kind = POPUP_dice_popup_info;

namespace {

const Popup<Owned> ownedPopup{"POPUP_common_popup_dice_info"};
const Popup<Kind> kindPopup{"POPUP_dice_popup_info",
                            {{"OnButton_btn_hiddenDice", &Kind::OnButton_btn_hiddenDice},
                             {"OnButton_btn_hidden_unequip", &Kind::OnButton_btn_hidden_unequip},
                             {"OnButton_btn_unable_hiddee", &Kind::OnButton_btn_unable_hiddee}}};

constexpr int32_t mainSlot = 0, secondSlot = 1;

std::string percent(int64_t value) { return text::format("{0}%", value); }

}  // namespace

DiceTables::Ability items::abilityOf(const ITEM_DICE& kind, int32_t rowIndex, int32_t grade,
                                     const USER_ITEM_DICE* owned) {
  DiceTables::Ability ability = tables().GetDiceAbility(kind.abilityIndex, rowIndex, grade);
  const int64_t now = ::now();
  if (ability.value > 0)
    ability.value += owned ? tables().GetDiceEventStatBuff(ability.type, *owned, now)
                           : tables().GetDiceEventStatBuff(ability.type, kind.itemInfoID, grade + 1, now);
  return ability;
}

USER_ITEM_DICE items::diceToShow(int32_t id, int32_t enchantValue) {
  USER_ITEM_DICE dice;
  dice.iteminfo_dice_ID = id;
  dice.enchant_value = enchantValue;
  return dice;
}

OwnedDiceArg items::ownDiceInfo(const USER_ITEM_DICE& dice, bool isSecondDice) {
  return {._userItemDice = dice,
          ._isSecondDice = isSecondDice,
          .listResearchNote = research::notesOf(dice),
          .masteryEquipInfo =
              masteries().GetUserMasteryEquipInfo(Define::MASTERY_TYPE::DICE, dice.iteminfo_dice_ID)};
}

Refusal items::whyNoDice() {
  return Refusal::offer([] { leaveFor(GameGlobal::SCENE::SCENE_DICE); }, "do_go_equip_second_dice");
}

void DiceGradeMarks::show(int64_t enchantValue, const USER_ITEM_DICE* carved) const {
  const bool isCarved = carved && ExtensionDefine::HaveWorkmanship(*carved);
  carved_->setActive(isCarved);
  if (isCarved) step_->setText(util::GetDiceHoleCountString(*carved));
  showOnly(stars_, isCarved ? -1 : enchantValue);
}

// --- as somebody owns it

void Owned::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack([this] { Close(); }, "background/btn_close");
  items::onTap(*goBtnMove_, *this, [] { items::leaveFor(GameGlobal::SCENE::SCENE_DICE); });
  Refresh();
}

void Owned::Refresh() {
  const USER_ITEM_DICE& dice = arg()._userItemDice;
  const ITEM_DICE* row = tables()._itemDiceMap.find(dice.iteminfo_dice_ID);
  if (!row) return engine::logError(text::format("There is no dice {0}", dice.iteminfo_dice_ID));
  goBtnMove_->setActive(arg()._showChangeSceneBtn);
  lblName_->setText(text::of(row->nameIndex.view()));
  GUI3DDice::at(*preview_).SetDice3D_Model(*row);
  grade_.show(dice.enchant_value, &dice);
  SetAbility(*row);
  goSecondDiceAbilityNotice_->setActive(arg()._isSecondDice);
  ITEM_dice_icon::at(*badges_).Initialize({abilities_, dice, arg().listResearchNote, arg().masteryEquipInfo},
                                          *badgeButton_);
}

void Owned::SetAbility(const ITEM_DICE& row) {
  const USER_ITEM_DICE& dice = arg()._userItemDice;
  size_t slot = 0;
  for (int32_t index = 0; index < std::ssize(arrStatInfo_); ++index) {
    const auto [type, value] = items::abilityOf(row, index, int32_t(dice.enchant_value), &dice);
    if (type == Define::ABILITY_TYPE::ABILITY_DICE_CONTROL && arg()._isSecondDice) continue;
    arrStatInfo_[slot]->setActive(type >= 0);
    if (type >= 0) {
      names_[slot]->setText(strings().GetAbilityName(type));
      values_[slot]->setText(percent(value));
    }
    ++slot;
  }
}

// --- its kind

void Item_dice_ability::SetInfo(const ITEM_DICE& itemDice, int32_t rowIndex, int32_t curGrade,
                                const USER_ITEM_DICE* userItemDice) {
  const auto [type, value] = items::abilityOf(itemDice, rowIndex, curGrade, userItemDice);
  object().setActive(type >= 0);
  if (type < 0) return;
  isActiveAbility_ = value > 0;
  lblName_->setText(strings().GetAbilityName(type));
  lblAbilityValue_->setText(percent(value));
  lblDesc_->setText(strings().GetAbilityDesc(type, false));
  goDescBackCoverActive_->setActive(isActiveAbility_);
  goDescBackCoverDeactive_->setActive(!isActiveAbility_);
  ShowDesc(false);
}

void Item_dice_ability::ShowDesc(bool isShow) {
  goDesc_->setActive(isShow);
  goBackCoverActive_->setActive(!isShow || !isActiveAbility_);
  goBackCoverDeactive_->setActive(!isShow && !isActiveAbility_);
}

std::shared_ptr<USER_ITEM_DICE> Kind::owned() {
  return arg().isOpponentItem ? nullptr : inventory().GetDice(kind().itemInfoID);
}

void Kind::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack(&Kind::OnButton_btn_close);
  if (!arg().itemDiceInfo) return engine::logError("The dice's popup was given no dice");
  for (size_t i = 0; i < arrayItemDiceAbility_.size(); ++i)
    items::onTap(*arrayItemDiceAbility_[i], *this, [this, i] {
      cachedAbility_ = i;
      openAbility(i);
    });
  items::onTap(*btnLeft_, *this, [this] { OnPageMove(-1); });
  items::onTap(*btnRight_, *this, [this] { OnPageMove(1); });
  items::onTap(*goBtnMainEquip_, *this, [this] { OnButton_btn_equip(); });
  items::onTap(*btnPlay_, *this, [this] { GUI3DDice::at(*preview_).Play(); });
  items::onTap(*goBtnDesc_, *this, [this] {
    goDesc_->setActive(!goDesc_->active());
    goDiceObj_->setActive(!goDesc_->active());
  });
  SetInfo();
}

void Kind::SetInfo() {
  int32_t grade = arg().showGrade;
  if (grade < 0)
    grade = inventory().GetDiceEnchantGrade(kind().itemInfoID);
  else if (const auto range = gradesOfDice(kind().itemInfoID))
    grade = std::max(std::min(grade, range->highest), range->lowest);
  showGrade(grade);

  const char* usualTitle = arg().isDiceEnchant ? "dice_info_popup_title" : "dice_inven_tap_name_1";
  title_->setText(text::of(arg().titleNameKey.empty() ? usualTitle : arg().titleNameKey));
  lblName_->setText(text::of(kind().nameIndex.view()));
  lblDesc_->setText(text::of(kind().itemGetPlaceInfoDesc.view()));
  GUI3DDice::at(*preview_).SetDice3D_Model(kind());
  showButtons();
  showCarving();
  showMovie();
}

void Kind::showGrade(int32_t grade) {
  diceGrade_ = grade;
  const auto own = owned();
  const auto highest = highestDiceGrade(kind().itemInfoID);
  grade_.show(grade, highest && grade >= *highest ? own.get() : nullptr);
  size_t last = 0;
  for (size_t i = 0; i < arrayItemDiceAbility_.size(); ++i) {
    arrayItemDiceAbility_[i]->getOrAdd<Item_dice_ability>().SetInfo(kind(), int32_t(i), grade, own.get());
    if (arrayItemDiceAbility_[i]->active()) last = i;
  }
  openAbility(cachedAbility_.value_or(last));
  const USER_ITEM_DICE shown = own && own->seq != 0 ? *own : items::diceToShow(kind().itemInfoID, grade);
  ITEM_dice_icon::at(*badges_).Initialize({stage_, shown, arg().listResearchNote, arg().masteryEquipInfo},
                                          *badgeButton_);
}

void Kind::openAbility(size_t index) {
  for (size_t i = 0; i < arrayItemDiceAbility_.size(); ++i)
    arrayItemDiceAbility_[i]->getOrAdd<Item_dice_ability>().ShowDesc(i == index);
  tblAbility_->reposition();
}

void Kind::showButtons() {
  const auto own = arg().isDiceEnchant ? nullptr : owned();
  const bool isWorn = own && own->seq == global().EquipInfo.dice.seq;
  goBtnMainEquip_->setActive(own && !isWorn);
  goBtnMainEquipped_->setActive(isWorn);
  btnRoot_->setActive(!arg().IsHideButtons);
}

void Kind::showCarving() {
  diceHoleAbilityGo_->setActive(ExtensionDefine::CanHole(kind()));
  if (!diceHoleAbilityGo_->active()) return;
  dice::showCarving(*carveName_, *carveValue_, kind());
  const auto own = owned();
  const bool isGrown = arg().isOpponentItem
                           ? ExtensionDefine::IsSatisfiedHoleGrade(
                                 items::diceToShow(kind().itemInfoID, arg().showGrade), kind())
                           : own && ExtensionDefine::IsSatisfiedHoleGrade(*own, kind());
  diceHoleAbilityBlindGo_->setActive(!isGrown);
}

void Kind::showMovie() {
  const MovieUrlInfo url = itemMovie(Define::ITEM_TYPE::ITEM_TYPE_DICE, kind().itemInfoID);
  const bool plays = arg().isCheckMovieUrl && url.IsVaild();
  movie_->setActive(plays);
  explanation_->setActive(!plays);
  goBtnDesc_->setActive(url.IsVaild());
  if (!plays) return explanationText_->setText(text::of(kind().explainIndex.view()));
  const engine::Ref<UIVideoPlayer> player =
      &items::placed<UIVideoPlayer>(*movie_, "ExcludeAssetBundle/PlanVideoPlayer");
  player->IsMute = player->IsLooping = true;
  player->Load(url.BaseUrl, url.FileName, [player] {
    if (player) player->Play();
  });
}

void Kind::OnPageMove(int32_t movement) {
  const auto range = gradesOfDice(kind().itemInfoID);
  if (!range) return;
  int32_t grade = diceGrade_ + movement;
  if (grade > range->highest) grade = range->lowest;
  if (grade < range->lowest) grade = movement > 0 ? range->lowest : range->highest;
  if (!arg().isOpponentItem)
    arg().listResearchNote = researchHoldings().notesFor(Define::NOTE_TYPE::DICE, kind().itemInfoID, grade);
  showGrade(grade);
}

void Kind::OnButton_btn_equip() {
  const auto own = owned();
  if (!own || IsGuideTutorialInProcess()) return;
  if (refused(ExtensionDefine::whyAway(*own))) return;
  NetworkProcess::Send_CG_EQUIP_USER_DICE(own->seq, mainSlot);
}

void Kind::OnButton_btn_hiddenDice() {
  if (const auto own = owned()) NetworkProcess::Send_CG_EQUIP_USER_DICE(own->seq, secondSlot);
}

void Kind::OnButton_btn_hidden_unequip() {
  if (!IsGuideTutorialInProcess()) NetworkProcess::Send_CG_EQUIP_USER_DICE(0, secondSlot);
}

void Kind::OnButton_btn_unable_hiddee() { PopupManager::ShowToastID("s_hidden_dice_equip_fail"); }

void Kind::OnButton_btn_close() {
  const engine::Ref<Kind> self = this;
  if (const auto action = std::exchange(_PopupInfo.okAction, {})) action();
  if (self) Close();
}
