#include "tuning/craft/recipe_row.h"

#include "core/effect_sounds.h"
#include "core/sound_manager.h"
#include "data/records/define.h"
#include "engine/tween.h"
#include "items/icons/alltype_icon.h"
#include "items/info/reward_alerts.h"
#include "items/item_info.h"
#include "items/owned/inventory.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "text/time_left.h"
#include "tuning/craft/gui_complete.h"
#include "ui/awaited_motions.h"
#include "ui/kit.h"
#include "ui/parts/drag_items.h"
#include "ui/popup_types.h"
#include "ui/template_class.h"
#include "widgets/collider.h"
#include "widgets/progress_bar.h"
#include "widgets/scroll_view.h"

using enum Define::ITEM_TYPE::Type;

namespace {

const TemplateClass<COMPLETE_complete_item_main> once{"COMPLETE_complete_item_main", "COMPLETE_MAIN_LIST"};
const TemplateClass<COMPLETE_complete_item_main_continue> chained{"COMPLETE_complete_item_main_continue",
                                                                  "COMPLETE_MAIN_LIST_CONTINUE"};

constexpr const char* rewardSound = "FX_Craft_End";

}  // namespace

// --- what both share

RecipeRow::RecipeRow(engine::Component* row)
    : title_(row, "name/lblItemName"),
      subtitle_(row, "name/lblItemName_sub"),
      canClaim_(row, "name/btn_on"),
      cantClaim_(row, "name/btn_off"),
      row_(row),
      rewardText_(row, "name/desc_reward"),
      rewardIcon_(row, "reward_info/PI_ALLTYPE"),
      contents_(row, "reward_info/btn_view"),
      sparks_(row, "reward_info/eff_complete_list_main"),
      materials_(row, "item_list/complete_material_item_list", "Prefab/GUI/Complete/COMPLETE_ITEM_LIST") {
  // A touch on the strip of parts moves it sideways, and the list of recipes up and down.
  materials_.decorate = [](COMPLETE_complete_item& cell) {
    const auto strip = cell.object().inParents<widget::ScrollView>();
    for (const auto& touched : strip->object().allInChildren<widget::Collider>(true))
      touched->object().getOrAdd<UIDragScrollViewEx>();
  };
}

GUIcomplete* RecipeRow::screen() const { return items::hostOf<GUIcomplete>(*row_); }

void RecipeRow::fillMaterials() {
  parts()->UpdatePartsData();
  std::vector<CraftMaterial> materials;
  for (size_t part = 0; part < OwnedParts::count; ++part)
    if (const MAKE_ITEM_PARTS_INFO& wanted = parts()->wanted()[part]; wanted.itemType > 0)
      materials.push_back({wanted, parts()->GetPartsCount(part)});
  materials_.set(std::move(materials));
}

void RecipeRow::showReward(bool canBeClaimed, std::string_view messageIndex) {
  canClaim_->setActive(canBeClaimed);
  cantClaim_->setActive(!canBeClaimed);
  ITEM_alltype_icon& icon = ITEM_alltype_icon::at(*rewardIcon_);
  icon.Initialize(*reward());
  icon.OffBtnView();
  rewardText_->setText(messageIndex.empty() ? strings().GetItemCountString(*reward(), true)
                                            : StringManager::GetDisplayString(messageIndex, *reward()));
  contents_->setActive(util::hasContentsToView(*reward()));
  items::onTap(*contents_, *row_, [this] { util::OnPackageOrItemGetInfo(*reward()); });
}

void RecipeRow::showTimes(Bound<widget::Label>& times, const items::Part& endless, int32_t made,
                          int32_t limit) const {
  times->object().setActive(limit > 0);
  endless->setActive(limit <= 0);
  times->setText(text::of("Craft_MinMax_Count", made, limit));
}

Refusal RecipeRow::whyPartsAreLacking() {
  for (size_t part = 0; part < OwnedParts::count; ++part) {
    const MAKE_ITEM_PARTS_INFO& wanted = parts()->wanted()[part];
    if (wanted.itemType != ITEM_TYPE_SKILLCARD) continue;
    const int64_t free = std::ranges::count_if(
        (*parts())[part], [](const auto& card) { return !Inventory::isSeqInDeck(card.seq); });
    if (free < wanted.itemValue) return Refusal::toast("Craft_Skill_Mix_Error");
  }
  if (Refusal kept = whyPartsAreKept(*parts())) return kept;
  const bool losesWorn = usesUpParts() && hasWorn(partsToHandIn(*parts()));
  return losesWorn ? Refusal::toast("Craft_Worn_Error") : Refusal();
}

void RecipeRow::PlayReward() {
  if (!parts()) return;
  parts()->UpdatePartsData();
  isPlaying_ = true;
  row_->restart(play(), "PlayRewardEffect");
}

engine::Routine RecipeRow::play() {
  const double step = 1.0 / double(std::max<size_t>(1, materials_.size()));
  size_t place = 0;  // among the cells: a part that is not asked for has none
  for (size_t part = 0; part < OwnedParts::count; ++part) {
    if (parts()->wanted()[part].itemType < 1) continue;
    if (const auto cell = materials_.row(place))
      cell->PlayEffect(double(place) * step, parts()->GetPartsCount(part));
    ++place;
  }
  co_await engine::seconds(1);
  sparks_->setActive(true);
  SoundManager::PlayEffect(rewardSound);
  co_await util::WaitParticleEffectAlive(sparks_);
  endEffect();
}

void RecipeRow::endEffect() {
  sparks_->setActive(false);
  isPlaying_ = false;
}

void RecipeRow::SkipEffect() {
  if (!isPlaying_) return;
  row_->stop("PlayRewardEffect");
  stopEffect(rewardSound);
  for (size_t i = 0; i < materials_.size(); ++i)
    if (const auto cell = materials_.row(i)) cell->StopEffect();
  endEffect();
}

std::string RecipeRow::question(const HandedIn& given) {
  if (!usesUpParts()) return text::of("Craft_Go_Alert_kept");
  return text::of(losesImproved(given) ? "Craft_Go_Alert_enchant" : "Craft_Go_Alert");
}

PopupInfo rewardAlert(const REWARD_ITEM_INFO& reward, std::string_view messageIndex, bool isBonus) {
  return {
      .popupType = PopupType::COMPLETE_REWARD_INFO,
      .arg = RewardAlertArg{
          .reward = reward,
          .countFormat = messageIndex.empty() ? "" : StringManager::GetDisplayString(messageIndex, reward),
          .isBonus = isBonus}};
}

// --- a recipe that stands alone

void COMPLETE_complete_item_main::Show(const std::shared_ptr<CompleteInfo>& recipe) {
  const COMPLETE_ITEM_INFO& row = *recipe->_complete_item_info;
  for (const items::Part* button : {&canClaim_, &cantClaim_})
    items::onTap(**button, *this, [this] { start(OnButton_btn_reward()); });
  title_->setText(text::of(row.nameIndex.view()));
  subtitle_->setText(text::of(row.nameIndex2.view()));
  showTimes(count_, endless_, recipe->_success_count, row.limitCount);
  fillMaterials();
  if (recipe->canBeClaimed()) completeItems().AddConfirmList(row.index);
  showReward(recipe->canBeClaimed(), row.messageIndex.view());
  clear_->setActive(recipe->_isClear);
}

// Enchanted cards in a deck count, too, although they are not handed in.
bool COMPLETE_complete_item_main::losesImproved(const HandedIn& given) {
  for (size_t part = 0; part < OwnedParts::count; ++part)
    for (const USE_MAKE_ITEM_PARTS& owned : (*parts())[part])
      if (owned.itemType == ITEM_TYPE_SKILLCARD && Inventory::isSeqInDeck(owned.seq))
        if (const auto card = inventory().GetSkillCard(owned.seq); card && card->enchant_ability_id() > 0)
          return true;
  return hasImproved(given);
}

engine::Routine COMPLETE_complete_item_main::OnButton_btn_reward() {
  const std::shared_ptr<CompleteInfo> recipe = item();
  GUIcomplete* host = screen();
  if (recipe->_isClear || !host) co_return;
  recipe->UpdatePartsData();
  if (!canClaim_->active() || !recipe->IsComplete()) co_return PopupManager::ShowToastID("Craft_Low_Error");
  if (refused(whyPartsAreLacking())) co_return;
  const HandedIn given = partsToHandIn(*recipe);
  if (!co_await host->confirm(question(given))) co_return;
  NetworkProcess::Send_USE_MISSION_COMPLETE_ITEM(recipe->_complete_item_info->index, given);
}

// --- a chain

void COMPLETE_complete_item_main_continue::Show(const std::shared_ptr<MakeItemGroup>& chain) {
  for (const items::Part* button : {&canClaim_, &cantClaim_})
    items::onTap(**button, *this, [this] { start(OnButton_btn_reward()); });
  items::onTap(*goLeftArrow_, *this, [this] { page(-1); });
  items::onTap(*goRightArrow_, *this, [this] { page(1); });
  items::onTap(*bonus_, *this, [this] {
    PopupManager::ShowPopupEx(
        {.popupType = PopupType::MAKE_ITEM_BONUS_REWARD_INFO, .arg = item()->_makeItemInfo->clearRewardInfo});
  });
  if (!shown()) chain->_detailInfoViewIndex = chain->_makeItemDetailList.front()._makeItemDetailInfo->index;
  SetItem();
  showProgress(chain->stepsMade());
}

void COMPLETE_complete_item_main_continue::showProgress(size_t made) {
  const size_t steps = item()->_makeItemDetailList.size();
  progress_->setValue(float(made) / float(steps));
  progressText_->setText(text::format("{0} / {1}", made, steps));
}

void COMPLETE_complete_item_main_continue::SetItem() {
  const MakeItemGroup& chain = *item();
  const MAKE_ITEM_DETAIL_INFO& row = *shown()->_makeItemDetailInfo;
  title_->setText(text::of(row.nameIndex.view()));
  subtitle_->setText(text::of(row.nameIndex2.view()));
  showTimes(count_, endless_, chain._currentSuccessCount, chain._makeItemInfo->limitCount);

  const int64_t left = chain._makeItemInfo->endTime - now();
  goRemainTime_->setActive(left >= 0);
  remainTime_->setText(text::timeLeftToTheMinute(left));

  fillMaterials();
  const bool isNext = chain._nextOrderIndex == row.index, canBeClaimed = isNext && shown()->IsComplete();
  if (canBeClaimed) completeItems().AddConfirmList(chain._makeItemInfo->index);
  showReward(canBeClaimed, row.messageIndex.view());

  goLeftArrow_->setActive(&chain._makeItemDetailList.front() != shown());
  goRightArrow_->setActive(&chain._makeItemDetailList.back() != shown());
  goClose_->setActive(!isNext);
  goNext_->setActive(chain._nextOrderIndex < row.index);
  goClear_->setActive(row.index < chain._nextOrderIndex);
}

void COMPLETE_complete_item_main_continue::page(int by) {
  const auto& steps = item()->_makeItemDetailList;
  const int64_t to = shown() - steps.data() + by;
  if (to < 0 || to >= std::ssize(steps)) return;
  item()->_detailInfoViewIndex = steps[to]._makeItemDetailInfo->index;
  SetItem();
}

engine::Routine COMPLETE_complete_item_main_continue::OnButton_btn_reward() {
  const std::shared_ptr<MakeItemGroup> chain = item();
  GUIcomplete* host = screen();
  MakeItemData* step = shown();
  if (!step || !host) co_return;
  step->UpdatePartsData();
  const int32_t index = step->_makeItemDetailInfo->index, next = chain->_nextOrderIndex;
  if (next >= 1 && next != index)
    co_return PopupManager::ShowToastID(next < index ? "CONTINUOUS_NEXT_TOAST" : "CONTINUOUS_COMPLETE_TOAST");
  if (next < 1 || !canClaim_->active() || !step->IsComplete())
    co_return PopupManager::ShowToastID("Craft_Low_Error");
  if (refused(whyPartsAreLacking())) co_return;
  const HandedIn given = partsToHandIn(*step);
  if (!co_await host->confirm(question(given))) co_return;
  NetworkProcess::Send_CG_USE_MAKE_ITEM(chain->_makeItemInfo->index, index, given);
}

engine::Routine COMPLETE_complete_item_main_continue::advance(size_t stepsMade) {
  const float from = progress_->value(), to = float(stepsMade) / float(item()->_makeItemDetailList.size());
  if (from < to)
    co_await engine::Tween::value(from, to, 0.5f, [bar = engine::Ref(progress_.get())](float value) {
      if (bar) bar->setValue(value);
    }).ease(engine::Ease::linear);
  showProgress(stepsMade);
}
