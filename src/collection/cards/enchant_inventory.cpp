/*
 * Keeps the list of enchant materials, the player's pick from it, and the cost and experience of
 * that pick. A tap on a row or a slot changes the picker, which asks whyNotAdd for a refusal and
 * reports changes to OnRefresh; that redraws slots and rows and hands over to
 * GUISkillEnchant::materialsChanged. The rules depend on the tab's card, so a card has to be
 * selected before Show runs.
 */
#include "collection/cards/enchant_tab.h"
#include "core/saved.h"
#include "core/sound_manager.h"
#include "data/settings/global_so.h"
#include "data/tables/data_manager.h"
#include "ui/find.h"
#include "ui/kit.h"

using Materials = GUISkillEnchantIventory;

namespace {

const SkillPanelAt<Materials> registered{"GUISkillEnchantIventory",
                                         {"Prefab/GUI/Skill/SKILL_UI_ENCHANT_MATERAIL_INVENTORY",
                                          "Anchor/pivot_enchant_inventory",
                                          {},
                                          {SKILL_STATE::ENCHANT}}};

const DeviceSaved<int32_t> savedOrder{"_eSort"};

// A material that has worked at a higher percentage shows it in a larger number.
std::string numberClip(int32_t percent) {
  // The wider range is tested first and the narrower one then overrides it: 80 gives 1, 250 gives
  // 2, and 400 or a negative number stays at 3.
  int size = 3;
  if (percent >= 0 && percent <= 300) size = 2;
  if (percent >= 0 && percent <= 100) size = 1;
  return "skill_ui_enchant_material_list_num_" + std::to_string(size);
}

}  // namespace

const SkillCard& Materials::card() const { return *screen().panel<GUISkillEnchant>().Selected_Card(); }

void Materials::Initialize() {
  shelf_.bind([this](MaterialShelf::Key key) {
    // A tap flips the direction that this key had last, even if the other key was in force
    // meanwhile, because each has its own entry in goesDown_.
    const bool turnsDown = !goesDown_[key];
    if (key == MaterialShelf::byKind)
      Sort(turnsDown ? TypeDown : TypeUp);
    else
      Sort(turnsDown ? TimeDown : TimeUp);
  });
  shelf_.rows.tapped = [this](const MaterialInfo& material) { chosen_.toggle(material); };
  shelf_.rows.decorate = [this](EnchantMaterialInfo& row) { row.SetToggle(chosen_.contains(row.item())); };
  select_material_.onTap([this](size_t slot) { chosen_.remove(MaterialInfo(chosen().at(slot))); });
  chosen_.whyNot = [this](const MaterialInfo& material) { return whyNotAdd(material); };
  chosen_.changed = [this] { OnRefresh(); };
  items::onTap(*autoButton_, *this, [this] { OnButton_Auto_Select(); });
}

void Materials::Show() {
  SkillPanel::Show();
  shelf_.slideIn();
  // The numbers of the last result can still be active, since RefreshSelectedMaterial ends them
  // with a clip and does not switch them off.
  for (const auto& number : numbers_) number->setActive(false);
  chosen_.clear();
  CreateMaterialInfo();
}

void Materials::update() {
  // Starting over empties the slots too. CreateMaterialInfo leaves out what has dried up, so the
  // shelf's next time limit lies ahead again and this does not repeat in each frame.
  if (shelf_.hasExpired() && !screen().panel<GUISkillEnchant>().IsTutorial) Show();
}

void Materials::CreateMaterialInfo() {
  const bool takesName =
      !card().IsEdition() && card().skillCardInfo()->level >= util::LoadSo<GlobalSo>().editionSkillGradeLimit;
  auto listed = MaterialInfo::owned();
  std::erase_if(listed, [&](const MaterialInfo& material) {
    return material.isExpired() || (material.isForEdition() && !takesName);
  });
  shelf_.set(std::move(listed));
  Sort(savedOrder);
}

void Materials::CreateTutorialMaterial(int32_t itemInfoId) {
  const auto owned = MaterialInfo::owned();
  const auto found =
      std::ranges::find(owned, itemInfoId, [](const auto& one) { return one.item.iteminfo_ID; });
  shelf_.set(found == owned.end() ? std::vector<MaterialInfo>() : std::vector{*found});
}

void Materials::Sort(int32_t order) {
  if (order < TypeUp || order > TimeDown) return shelf_.rows.sort({});
  const auto key = order < TimeUp ? MaterialShelf::byKind : MaterialShelf::byTime;
  goesDown_[key] = order == TypeDown || order == TimeDown;
  savedOrder.set(order);
  shelf_.showOrder(key, !goesDown_[MaterialShelf::byKind], !goesDown_[MaterialShelf::byTime]);
  // Plates come first in both directions, as false sorts before true. The factor is 1 for down, so
  // groups 1 and 2 are listed 1, 2, and -1 for up, which gives 2, 1. Being int64_t, it also makes
  // both tuples the same type.
  const auto rank = [key, way = int64_t(goesDown_[key] ? 1 : -1)](const MaterialInfo& one) {
    return key == MaterialShelf::byKind
               ? std::tuple(!one.isForEdition(), way * one.row->group, way * one.row->needGoldValue)
               : std::tuple(!one.isForEdition(), way * one.item.limittime, way * one.item.iteminfo_ID);
  };
  shelf_.rows.sort([rank](const MaterialInfo& a, const MaterialInfo& b) { return rank(a) < rank(b); });
}

bool Materials::isGaugeFull() const {
  // With a maxExp of 1000, a card at 700 and chosen materials worth 300 count as full, so another
  // ink is refused; at 999 one more is still taken.
  return card().enchant_exp() + CalculateEnchantValue() >= tables()._skillEnchantInfo->maxExp;
}

// The gauge may be filled beyond its end by the last material, but not by more.
Refusal Materials::whyNotAdd(const MaterialInfo& material) const {
  // A plate goes in alone. That no ink joins it later is up to OnRefresh, which takes the other
  // kind out of the list.
  if (material.isForEdition()) {
    if (card().IsEdition()) return Refusal::toast("cannot_enchant_ranker_alert");
    return chosen_.empty() ? Refusal() : Refusal::toast("material_select_one_alert");
  }
  if (!screen().panel<GUISkillEnchant>().CheckAbleEnchant())
    return Refusal::toast("Skill_Enchant_NoMoreEnchant");
  if (chosen_.isFull()) return Refusal::toast("Skill_Enchant_CraftFull");
  return isGaugeFull() ? Refusal::toast("Skill_Enchant_NomoreCraft") : Refusal();
}

int32_t Materials::CalculateEnchantCost() const {
  int32_t gold = 0;
  for (const MaterialInfo& material : chosen()) gold += material.row->needGoldValue;
  return gold;
}

int32_t Materials::CalculateEnchantValue() const {
  int32_t exp = 0;
  for (const MaterialInfo& material : chosen()) exp += material.expFor(card());
  return exp;
}

void Materials::OnRefresh() {
  select_material_.show(chosen_.size(), [this](size_t slot, engine::Object& place) {
    const MaterialInfo& material = chosen()[slot];
    util::GetComponent<widget::Texture>(place, "img_item")->setPath(material.icon());
    util::Find(place, "Label_Bonus")->setActive(material.isBonusFor(card()));
    Countdown::on(*util::GetComponent<widget::Label>(place, "Label_limit_time"), *this,
                  material.item.limittime, materialTimeText);
  });
  // With nothing chosen, kind is empty and both kinds pass. Of 3 plates and 7 inks, the first ink
  // cuts the list from 10 rows to 7; a second one finds 7 and 7 and just refreshes them.
  const auto kind = chosen_.empty() ? std::nullopt : std::optional(chosen()[0].isForEdition());
  const auto passes = [kind](const MaterialInfo& one) { return !kind || one.isForEdition() == kind; };
  const size_t count = std::ranges::count_if(shelf_.rows.all(), passes);
  // Filtering scrolls the list back to its start, so it is filtered only when rows come or go.
  if (count == shelf_.rows.size())
    shelf_.rows.refresh();
  else
    shelf_.rows.filter(passes);
  screen().panel<GUISkillEnchant>().materialsChanged();
}

void Materials::OnButton_Auto_Select() {
  std::vector<MaterialInfo> listed;
  for (size_t i = 0; i < shelf_.rows.size(); ++i) listed.push_back(shelf_.rows[i]);
  const auto best = rankedFor(card(), std::move(listed));
  if (best.empty()) return PopupManager::ShowToastID("Skill_Enchant_SpecialCraftAlert");
  chosen_.clear();
  if (!screen().panel<GUISkillEnchant>().CheckAbleEnchant())
    return PopupManager::ShowToastID("Skill_Enchant_NoMoreEnchant");
  for (const MaterialInfo& material : best | std::views::take(slotCount)) {
    // The first material is tried even at a full gauge, so that whyNotAdd tells the player the
    // reason. With room for 600 and inks worth 300 each, two go in and the third is not tried.
    if (!chosen_.empty() && isGaugeFull())
      return;  // then `add` would refuse the next material with a message
    if (material.isForEdition() == best[0].isForEdition() && !chosen_.add(material)) return;
  }
}

// The percentages are taken by value because the routine reads them after its waits. Three
// materials take 3 * 0.3 + 0.6 = 1.5 seconds.
engine::Routine Materials::RefreshSelectedMaterial(std::vector<int32_t> multiplies) {
  constexpr float pause = 0.3f, lastLook = 0.6f;
  const size_t used = chosen_.size();
  select_material_.consume();
  for (size_t slot = 0; slot < used; ++slot) {
    SoundManager::PlayEffect("FX_SkillUpgrade_GemUse");
    if (slot < multiplies.size()) {
      engine::Object& number = *numbers_[slot];
      number.setActive(true);
      util::GetComponent<widget::Label>(number, "Label_gold")
          ->setText(std::to_string(multiplies[slot]) + "%");
      number.get<engine::ClipPlayer>()->play(numberClip(multiplies[slot]));
    }
    co_await engine::seconds(pause);
  }
  co_await engine::seconds(lastLook);
  for (const auto& number : numbers_)
    if (number->active()) number->get<engine::ClipPlayer>()->play("skill_ui_enchant_material_list_num_off");
  // Show would switch the numbers off before their closing clip has played and slide the shelf in
  // again, so only its last two steps are repeated here.
  chosen_.clear();
  CreateMaterialInfo();
}
