// The player's landmarks, and behind them those that can still be drawn.
#include "data/records/define.h"
#include "data/records/rows_map_tuning.h"
#include "data/records/rows_plain.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "items/icons/item_parts.h"
#include "items/owned/inventory.h"
#include "items/purchase_dialogs.h"
#include "items/wallet_checks.h"
#include "net/messages/map_tuning.h"
#include "rules/landmark_texts.h"
#include "text/string_manager.h"
#include "tuning/map/gui_map_tuning.h"
#include "tuning/map/landmark_look.h"
#include "tuning/map/tuning_state.h"
#include "ui/awaited_motions.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/tab_binders.h"
#include "widgets/progress_bar.h"
#include "widgets/scroll_view.h"
#include "widgets/sprite.h"

namespace {

using engine::Object;
using engine::Ref;
using ITEM = Define::ITEM_TYPE;
using Sort = UIDefine::SORT_STATE;
using items::Part;
using Label = Bound<widget::Label>;

struct USER_LANDMARK_INFO {
  std::optional<USER_ITEM_LANDMARK> userItemLandmark;  // none: not owned
  const ITEM_LANDMARK* itemLandmark = nullptr;

  int32_t level() const { return userItemLandmark ? std::max(userItemLandmark->level, 1) : 1; }
  int32_t steps() const { return userItemLandmark ? userItemLandmark->breakthrough_level() : 0; }
  int64_t pieces() const {
    return inventory().GetOtherItemCount(ITEM::ITEM_TYPE_LANDMARK_PIECE, itemLandmark->type);
  }
};

// What the next level or breakthrough takes; none at the last one.
struct Cost {
  int64_t need = 0, held = 0;
  int32_t priceType = 0;
  int64_t price = 0;
};
template <class Row>
std::optional<Cost> costOf(const Row* row, int32_t step, int32_t last, int64_t held) {
  if (!row || step < 0 || step >= last) return {};
  return Cost{row->exps[step], held, row->costPriceType, row->prices[step]};
}
std::optional<Cost> levelUpCost(const USER_LANDMARK_INFO& one) {
  return costOf(tables().LandmarkLevelUpExpInfo.find(one.itemLandmark->grade), one.level() - 1,
                tuning::maxLandmarkLevel - 1,
                inventory().GetOtherItemCount(ITEM::ITEM_TYPE_LANDMARK_EXP, -1));
}
std::optional<Cost> breakthroughCost(const USER_LANDMARK_INFO& one) {
  return costOf(tables().LandmarkBreakThroughExpInfo.find(one.itemLandmark->grade), one.steps(),
                tuning::maxBreakthrough, one.pieces());
}

// --- a row

class ITEM_maptuning_landmark_list : public ListRow<USER_LANDMARK_INFO> {
 public:
  void Show(const USER_LANDMARK_INFO& one) override;
  void SetSelect(bool on) { items::show(select_, on); }

 private:
  void showPieces(const USER_LANDMARK_INFO& one);

  Part rare_{this, "Anchor/ItemInfo_Rare"}, uncommon_{this, "Anchor/ItemInfo_Uncommon"},
      notOwned_{this, "Anchor/ItemInfo_NoOwn"}, select_{this, "Anchor/frame_select"},
      placed_{this, "Anchor/owned"}, star_{this, "Anchor/ascension"},
      ready_{this, "Anchor/piece_info/enable_breakthrough"};
  Label rareName_{this, "Anchor/ItemInfo_Rare/ItemName/lblItemName"},
      uncommonName_{this, "Anchor/ItemInfo_Uncommon/ItemName/lblItemName"},
      level_{this, "Anchor/level/Label"}, steps_{this, "Anchor/ascension/Label"},
      count_{this, "Anchor/count/Label"};
  Bound<widget::Sprite> picture_{this, "Anchor/landmark"},
      piece_{this, "Anchor/piece_info/icon_piece/landmark"};
  Bound<widget::ProgressBar> common_{this, "Anchor/piece_info/gauge_common"},
      full_{this, "Anchor/piece_info/gauge_breakthrough"};
};
const TemplateClass<ITEM_maptuning_landmark_list> row{"ITEM_maptuning_landmark_list",
                                                      "MAPTUNING_LANDMARK_LIST"};

void ITEM_maptuning_landmark_list::Show(const USER_LANDMARK_INFO& one) {
  const ITEM_LANDMARK& landmark = *one.itemLandmark;
  items::show(rare_, landmark.grade == tuning::rare);
  items::show(uncommon_, landmark.grade == tuning::uncommon);
  for (const auto* label : {&rareName_, &uncommonName_})
    (*label)->setText(text::of(landmark.nameIndex.view()));
  items::show(notOwned_, !one.userItemLandmark);
  tuning::showPicture(*picture_, landmark);
  tuning::showPicture(*piece_, landmark);
  items::show(placed_, tuning::GetEquipLandmarkBlockInfo(landmark.itemInfoID) != nullptr);
  level_->setText(text::format("Lv.{0}", one.level()));
  items::show(star_, one.steps() > 0);
  steps_->setText(text::format("{0}", one.steps()));
  showPieces(one);
}

void ITEM_maptuning_landmark_list::showPieces(const USER_LANDMARK_INFO& one) {
  const auto cost = breakthroughCost(one);
  const bool isEnough = !cost || cost->held >= cost->need;
  count_->setText(cost ? tuning::heldOf(cost->held, cost->need, "ffd235", "") : "[ffd235]MAX[-]");
  items::show(ready_, cost && isEnough);
  common_->object().setActive(!isEnough);
  full_->object().setActive(isEnough);
  const float part = cost && cost->need > 0 ? std::min(1.0F, float(cost->held) / float(cost->need)) : 1.0F;
  common_->setValue(part);
  full_->setValue(part);
}

// --- the popup

class POPUP_maptuning_popup_landmark_inventory : public PopupWith<int32_t> {  // a block, or none
 public:
  POPUP_maptuning_popup_landmark_inventory() {
    for (int i = 0; i < tuning::maxBreakthrough; ++i)
      lines_.emplace_back(
          this, "main/landmark_info/breakthrough_info/ScrollView/grid/ascension" + std::to_string(i));
  }
  void OnInitialized() override;

 private:
  struct Step {
    Part line, desc, cover, descCover, effect;
    Label name, text;
    Step(POPUP_maptuning_popup_landmark_inventory* popup, const std::string& path)
        : line(popup, path),
          desc(popup, path + "/desc"),
          cover(popup, path + "/black_cover"),
          descCover(popup, path + "/desc/black_cover"),
          effect(popup, path + "/eff_breakthrough"),
          name(popup, path + "/lblName"),
          text(popup, path + "/desc/lblDesc") {}
  };
  struct CostButton {
    Part button, off;
    Label count, price;
    CostButton(POPUP_maptuning_popup_landmark_inventory* popup, const std::string& path,
               const std::string& color, const std::string& material)
        : button(popup, path),
          off(popup, path + "/off"),
          count(popup, path + "/" + color + "/group_resource_" + material + "/count"),
          price(popup, path + "/" + color + "/group_resource/count") {}
    void show(const std::optional<Cost>& cost, bool isOwned) const;
  };

  void wire();
  void SetInfo();
  void SetSort(int32_t sortState);
  void preselect(int32_t blockId);
  void SelectLandmark(int32_t itemInfoID);
  void UpdateLandmarkInfo();
  void showSteps(const USER_LANDMARK_INFO& one);
  void turnStep(size_t index);
  void MoveAbilityLine(int32_t lineIndex);
  const char* whyNothingToUse() const;
  bool refuses(const char* atTheLast, const std::optional<Cost>& cost, const char* tooFew) const;
  engine::Task<bool> agrees(bool& isFirst, std::string_view question, Cost cost);
  engine::Routine levelUp();
  engine::Routine breakThrough();
  void equip();
  engine::Routine unequip();
  bool take(const USER_ITEM_LANDMARK& landmark, const char* message);
  void CoLevelUpLandmark();
  engine::Routine CoBreakThroughLandmark();

  Rows<ITEM_maptuning_landmark_list> rows_{this, "main/landmark_list/ScrollView",
                                           "Prefab/GUI/MapTuning/MAPTUNING_LANDMARK_LIST"};
  Part byGrade_{this, "main/landmark_list/tab/btn_Sort"}, byAge_{this, "main/landmark_list/tab/btn_Latest"},
      guide_{this, "main/window_background/icon_info"},
      selected_{this, "main/landmark_info/info/landmark/select"},
      uncommon_{this, "main/landmark_info/info/landmark/select/card_uncommon"},
      rare_{this, "main/landmark_info/info/landmark/select/card_rare"},
      equip_{this, "main/landmark_info/info/landmark/btn_equip"},
      equipOff_{this, "main/landmark_info/info/landmark/btn_equip/off"},
      unequip_{this, "main/landmark_info/info/landmark/select/btn_unequip"},
      star_{this, "main/landmark_info/info/landmark/select/ascension/Sprite"},
      starGlow_{this, "main/landmark_info/info/landmark/select/ascension/Sprite/eff_star_glow"},
      levelUpEffect_{this, "main/landmark_info/info/landmark/eff_landmark_upgrade"};
  Bound<widget::Sprite> picture_{this, "main/landmark_info/info/landmark/select/landmark"},
      pieceIcon_{this, "main/btn_breakthrough/sprite_btn_violet/group_resource_piece/ico_piece"};
  Label level_{this, "main/landmark_info/info/landmark/select/level/Label"},
      steps_{this, "main/landmark_info/info/landmark/select/ascension/Label"},
      ability_{this, "main/landmark_info/info/landmark_info/ScrollView/Table/unique_desc"},
      condition_{this, "main/landmark_info/info/landmark_info/ScrollView/Table/active_desc"};
  Bound<widget::Table> texts_{this, "main/landmark_info/info/landmark_info/ScrollView/Table"},
      stepTable_{this, "main/landmark_info/breakthrough_info/ScrollView/grid"};
  Bound<widget::ScrollView> stepView_{this, "main/landmark_info/breakthrough_info/ScrollView"};
  std::vector<Step> lines_;
  CostButton breakthrough_{this, "main/btn_breakthrough", "sprite_btn_violet", "piece"},
      levelUp_{this, "main/btn_level_up", "sprite_btn_blue", "material"};
  UIDefine::SortButton gradeSort_, ageSort_;

  std::vector<USER_LANDMARK_INFO> userItemLandmarks_, itemLandmarks_;
  std::optional<USER_LANDMARK_INFO> curSelectItem_;
  int32_t curSortState_ = Sort::NONE;
  bool isOpenFirstPopupBreakthrough_ = true, isOpenFirstPopupLevelup_ = true;
};
const Popup<POPUP_maptuning_popup_landmark_inventory> registered{"POPUP_maptuning_popup_landmark_inventory"};
using Landmarks = POPUP_maptuning_popup_landmark_inventory;

void Landmarks::CostButton::show(const std::optional<Cost>& cost, bool isOwned) const {
  count->setText(cost ? tuning::heldOf(cost->held, cost->need) : "-");
  price->setText(cost ? strings().GetCountStringFromItemType(cost->priceType, cost->price) : "-");
  items::show(off, !cost || !isOwned || cost->held < cost->need ||
                       !util::CheckWalletCost(cost->priceType, cost->price));
}

void Landmarks::OnInitialized() {
  PopupWith::OnInitialized();
  InitBack({}, "main/btn_close");
  wire();
  tuning::markAsSeen(tuning::seenLandmarks, tuning::ownedLandmarkTypes());
  SetInfo();
  SetSort(Sort::GRADE_DESCENDING);
  if (arg() >= 1) preselect(arg());
}

void Landmarks::wire() {
  gradeSort_.Init(*byGrade_);
  ageSort_.Init(*byAge_);
  items::onTap(*byGrade_, *this, [this] {
    SetSort(curSortState_ == Sort::GRADE_ASCENDING ? Sort::GRADE_DESCENDING : Sort::GRADE_ASCENDING);
  });
  items::onTap(*byAge_, *this, [this] {
    SetSort(curSortState_ == Sort::NEW_ASCENDING ? Sort::NEW_DESCENDING : Sort::NEW_ASCENDING);
  });
  items::onTap(*guide_, *this,
               [this] { open({.popupType = PopupType::MAP_TUNING_LANDMARK_INVENTORY_GUIDE}); });
  items::onTap(*levelUp_.button, *this, [this] { start(levelUp()); });
  items::onTap(*breakthrough_.button, *this, [this] { start(breakThrough()); });
  items::onTap(*equip_, *this, [this] { equip(); });
  items::onTap(*unequip_, *this, [this] { start(unequip()); });
  for (size_t i = 0; i < lines_.size(); ++i) {
    items::hide(lines_[i].desc, lines_[i].effect);
    items::onTap(*lines_[i].line, *this, [this, i] { turnStep(i); });
  }
  items::hide(levelUpEffect_);
  rows_.tapped = [this](const USER_LANDMARK_INFO& one) { SelectLandmark(one.itemLandmark->itemInfoID); };
  rows_.decorate = [this](ITEM_maptuning_landmark_list& row) {
    row.SetSelect(curSelectItem_ && curSelectItem_->itemLandmark == row.item().itemLandmark);
  };

  on<P_GC_ENHANCED_LANDMARK_EQUIP>(*this, [this](const P_GC_ENHANCED_LANDMARK_EQUIP&) {
    UpdateLandmarkInfo();
    rows_.refresh();
  });
  on<P_GC_ENHANCED_LANDMARK_UPGRADE>(*this, [this](const P_GC_ENHANCED_LANDMARK_UPGRADE& reply) {
    if (take(reply.landmark, "GC_ENHANCED_LANDMARK_UPGRADE")) CoLevelUpLandmark();
  });
  on<P_GC_ENHANCED_LANDMARK_BREAKTHROUGH>(*this, [this](const P_GC_ENHANCED_LANDMARK_BREAKTHROUGH& reply) {
    if (take(reply.landmark, "GC_ENHANCED_LANDMARK_BREAKTHROUGH")) start(CoBreakThroughLandmark());
  });
}

// --- the list

void Landmarks::SetInfo() {
  std::set<int32_t> owned, drawable;
  for (const auto& [seq, one] : inventory()._landMarkItemList)
    if (const auto* form = tables().ItemLandmarks.find(one.iteminfo_ID)) {
      userItemLandmarks_.push_back({one, form});
      owned.insert(form->type);
    }
  for (const LandmarkGachaRow& one : tables().LandmarkGachaItems)
    if (const auto* form = tables().ItemLandmarks.find(one.itemId)) drawable.insert(form->type);
  std::map<int32_t, const ITEM_LANDMARK*> first;  // of each type: its lowest id
  for (const ITEM_LANDMARK& form : tables().ItemLandmarks) {
    if (owned.contains(form.type) || !drawable.contains(form.type)) continue;
    const ITEM_LANDMARK*& known = first[form.type];
    if (!known || form.itemInfoID < known->itemInfoID) known = &form;
  }
  for (const auto& [type, form] : first) itemLandmarks_.push_back({{}, form});
  UpdateLandmarkInfo();
}

void Landmarks::SetSort(int32_t sortState) {
  if (sortState == curSortState_) return;
  curSortState_ = sortState;
  const bool byGrade = sortState == Sort::GRADE_ASCENDING || sortState == Sort::GRADE_DESCENDING,
             isAscending = sortState == Sort::GRADE_ASCENDING || sortState == Sort::NEW_ASCENDING;
  // The direction changes only the order by the first key.
  const auto keys = [&](const USER_LANDMARK_INFO& one) {
    const int32_t grade = one.itemLandmark->grade, id = one.itemLandmark->itemInfoID,
                  first = byGrade ? grade : id;
    return std::tuple(isAscending ? -first : first, one.steps(), one.level(), byGrade ? id : grade);
  };
  std::vector<USER_LANDMARK_INFO> all;
  for (auto* part : {&userItemLandmarks_, &itemLandmarks_}) {
    std::vector<USER_LANDMARK_INFO> sorted = *part;
    std::ranges::stable_sort(sorted, std::greater(), keys);
    all.insert(all.end(), sorted.begin(), sorted.end());
  }
  rows_.set(std::move(all));
  gradeSort_.SetEnable(byGrade);
  ageSort_.SetEnable(!byGrade);
  gradeSort_.SetArrowUp(sortState == Sort::GRADE_ASCENDING);
  ageSort_.SetArrowUp(sortState == Sort::NEW_ASCENDING);
}

void Landmarks::preselect(int32_t blockId) {
  const auto* block = tuning::GetBlockEnhanceInfo(blockId);
  if (!block || block->landmarkId < 1) return;
  const auto at = rows_.find([&](const USER_LANDMARK_INFO& one) {
    return one.userItemLandmark && one.itemLandmark->itemInfoID == block->landmarkId;
  });
  if (!at) return;
  rows_.scrollTo(*at);
  SelectLandmark(block->landmarkId);
}

void Landmarks::SelectLandmark(int32_t itemInfoID) {
  const auto at =
      rows_.find([&](const USER_LANDMARK_INFO& one) { return one.itemLandmark->itemInfoID == itemInfoID; });
  if (!at) return;
  curSelectItem_ = rows_[*at];
  rows_.refresh();
  UpdateLandmarkInfo();
}

// --- the one that is selected

void Landmarks::UpdateLandmarkInfo() {
  items::show(selected_, curSelectItem_.has_value());
  if (!curSelectItem_) {
    items::show(equip_, true);
    items::show(equipOff_, true);
    ability_->setText(text::of("enhanced_landmark_select_toast"));
    condition_->setText("");
    texts_->reposition();
    for (const Step& line : lines_) items::hide(line.line);
    for (const CostButton* button : {&breakthrough_, &levelUp_}) button->show({}, false);
    return;
  }
  const USER_LANDMARK_INFO& one = *curSelectItem_;
  const ITEM_LANDMARK& form = *one.itemLandmark;
  items::show(uncommon_, form.grade == tuning::uncommon);
  items::show(rare_, form.grade == tuning::rare);
  tuning::showPicture(*picture_, form);
  tuning::showPicture(*pieceIcon_, form);
  level_->setText(text::format("Lv.{0}", one.level()));
  const bool isPlaced = tuning::GetEquipLandmarkBlockInfo(form.itemInfoID) != nullptr;
  items::show(equip_, !isPlaced);
  items::show(equipOff_, !one.userItemLandmark);
  items::show(unequip_, isPlaced);
  ability_->setText(tuning::abilityText(form, one.level()));
  condition_->setText(landmarkCondition(form));
  texts_->reposition();
  items::show(star_, one.steps() > 0);
  steps_->object().setActive(one.steps() > 0);
  steps_->setText(text::format("{0}", one.steps()));
  showSteps(one);
  breakthrough_.show(breakthroughCost(one), one.userItemLandmark.has_value());
  levelUp_.show(levelUpCost(one), one.userItemLandmark.has_value());
}

void Landmarks::showSteps(const USER_LANDMARK_INFO& one) {
  const auto forms = tables().GetBreakThroughInfo(one.itemLandmark->type);
  for (size_t i = 0; i < lines_.size(); ++i) {
    const ITEM_LANDMARK* form = i + 1 < forms.size() ? forms[i + 1] : nullptr;
    const Step& line = lines_[i];
    const bool isAhead = static_cast<int32_t>(i) >= one.steps();
    items::show(line.line, true);
    items::show(line.cover, isAhead);
    items::show(line.descCover, isAhead);
    line.name->setText(form ? text::of(form->breakthroughName.view()) : "-");
    line.text->setText(form ? text::of(form->breakthroughDesc.view(), form->breakThroughAbility->second)
                            : "-");
  }
  stepTable_->reposition();
}

void Landmarks::turnStep(size_t index) {
  for (size_t i = 0; i < lines_.size(); ++i)
    items::show(lines_[i].desc, i == index && !lines_[i].desc->active());
  stepTable_->reposition();
}

void Landmarks::MoveAbilityLine(int32_t lineIndex) {
  constexpr float height = 52;
  const auto panel = stepView_->panel();
  if (!panel) return;
  const auto shown = std::ranges::count_if(lines_, [](const Step& line) { return line.line->active(); });
  const float view = panel->clipSize().y, most = std::max(0.0F, float(shown) * height - view);
  const float target =
      float(std::min<int64_t>(lineIndex, std::max<int64_t>(shown - 1, 0))) * height - (view - height) / 2;
  stepView_->resetPosition();
  stepView_->moveBy({0, std::clamp(target, 0.0F, most)});
}

// --- growing

// None when a landmark is selected that the player owns.
const char* Landmarks::whyNothingToUse() const {
  if (!curSelectItem_) return "enhanced_landmark_select_toast";
  return curSelectItem_->userItemLandmark ? nullptr : "enhanced_landmark_dont_have_toast";
}

// Tells the player why not: `atTheLast` when there is no next step, `tooFew` when there is not enough
// material.
bool Landmarks::refuses(const char* atTheLast, const std::optional<Cost>& cost, const char* tooFew) const {
  const char* why = whyNothingToUse();
  if (!why && !cost) why = atTheLast;
  if (!why && cost->held < cost->need) why = tooFew;
  if (why) PopupManager::ShowToastID(why);
  return why || !util::CheckWallet(cost->priceType, cost->price);
}

// The player is asked only the first time.
engine::Task<bool> Landmarks::agrees(bool& isFirst, std::string_view question, Cost cost) {
  if (isFirst &&
      !co_await confirm(util::withPrice(text::of(question, cost.need), cost.priceType, cost.price)))
    co_return false;
  isFirst = false;
  co_return true;
}

engine::Routine Landmarks::levelUp() {
  const auto cost = curSelectItem_ ? levelUpCost(*curSelectItem_) : std::nullopt;
  if (refuses("already_level_is_max", cost, "not_enough_enhanced_material_toast")) co_return;
  if (!co_await agrees(isOpenFirstPopupLevelup_, "level_up_confirm_desc", *cost)) co_return;
  NetworkProcess::Send_CG_ENHANCED_LANDMARK_UPGRADE(curSelectItem_->userItemLandmark->seq);
}

engine::Routine Landmarks::breakThrough() {
  const auto cost = curSelectItem_ ? breakthroughCost(*curSelectItem_) : std::nullopt;
  if (refuses("already_breakthrough_is_max", cost, "not_enough_landmark_piece_toast")) co_return;
  if (!co_await agrees(isOpenFirstPopupBreakthrough_, "breakthrough_confirm_desc", *cost)) co_return;
  NetworkProcess::Send_CG_ENHANCED_LANDMARK_BREAKTHROUGH(curSelectItem_->userItemLandmark->seq);
}

// A breakthrough changes the id, never the type. The landmark keeps its place in the list.
bool Landmarks::take(const USER_ITEM_LANDMARK& landmark, const char* message) {
  const ITEM_LANDMARK* form = tables().ItemLandmarks.find(landmark.iteminfo_ID);
  if (!form) {
    engine::logError(text::format("[{0}] landmark id({1}) not found", message, landmark.iteminfo_ID));
    return false;
  }
  const auto renew = [&](USER_LANDMARK_INFO& one) {
    if (one.userItemLandmark && one.itemLandmark->type == form->type) one = {landmark, form};
  };
  std::vector<USER_LANDMARK_INFO> all = rows_.all();
  std::ranges::for_each(all, renew);
  std::ranges::for_each(userItemLandmarks_, renew);
  curSelectItem_ = USER_LANDMARK_INFO{landmark, form};
  rows_.update(std::move(all));
  return true;
}

void Landmarks::CoLevelUpLandmark() {
  UpdateLandmarkInfo();
  levelUpEffect_->setActive(false);
  util::DelayDeactiveByEffectAlive(Ref<Object>(levelUpEffect_), {}, true);
}

engine::Routine Landmarks::CoBreakThroughLandmark() {
  const InputHold held;
  for (const Step& line : lines_) items::hide(line.desc);
  stepTable_->reposition();
  co_await util::WaitAnimation(Ref<Object>(object()), "maptuning_popup_landmark_powerup_breakthrough");
  const int32_t steps = curSelectItem_->steps();
  if (steps == 1) {
    items::show(star_, true);
    util::WaitAnimation(Ref<Object>(star_), "maptuning_popup_landmark_powerup_star_created");
  } else {
    starGlow_->setActive(false);
    util::DelayDeactiveByEffectAlive(Ref<Object>(starGlow_));
  }
  MoveAbilityLine(steps);
  if (steps >= 1 && steps <= std::ssize(lines_)) {
    const Part& effect = lines_[steps - 1].effect;
    effect->setActive(false);
    co_await util::DelayDeactiveByEffectAlive(Ref<Object>(effect), {}, true);
  }
  UpdateLandmarkInfo();
}

// --- its place on the board

void Landmarks::equip() {
  const char* why = whyNothingToUse();
  if (!why && !tuning::CanEquipLandmark()) why = "enhanced_landmark_max_lv_toast";
  if (why) return PopupManager::ShowToastID(why);
  const auto screen = GUIMapTuning::current();
  if (!screen) return;
  screen->SetLandmarkEquipState(*curSelectItem_->itemLandmark, *curSelectItem_->userItemLandmark);
  Cancel();
}

engine::Routine Landmarks::unequip() {
  if (!co_await confirm(text::of("Landmark_Unequip_Confirm")) || !curSelectItem_) co_return;
  if (const auto* block = tuning::GetEquipLandmarkBlockInfo(curSelectItem_->itemLandmark->itemInfoID))
    NetworkProcess::Send_CG_ENHANCED_LANDMARK_EQUIP(block->blockId, 0);
}

}  // namespace
