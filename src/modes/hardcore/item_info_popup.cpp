// What an item of the hardcore mode is at each level of its slot. Nothing is sent from here.
#include "data/records/rows_character.h"
#include "data/records/rows_dice.h"
#include "data/tables/data_manager.h"
#include "items/cards/large_card.h"
#include "items/dice_rows/dice_holes.h"
#include "items/goods_rows/small_goods.h"
#include "items/info/character_card.h"
#include "items/info/dice_info.h"
#include "items/owned/character.h"
#include "modes/hardcore/hardcore_slots.h"
#include "rules/dice_rules.h"
#include "text/display_names.h"
#include "text/string_manager.h"
#include "ui/guide_popup.h"
#include "ui/kit.h"
#include "ui/pavlek_localize.h"

namespace {

using enum Define::ITEM_TYPE::Type;
using items::Part;
using Label = Bound<widget::Label>;

// --- a character

struct ITEM_char_ability_detail_book_info : ListRow<const CHARACTER_STATS*> {
  // The title takes the ability's name with the flag false. The text takes the description, or the
  // name with the flag true when that description is empty, so a row does not stand there with a
  // blank body.
  void Show(const CHARACTER_STATS* const& stat) override {
    const std::string description = strings().GetAbilityDesc(stat->abilityType, true);
    title->setText(util::GetCharacterAbilityName(stat, false));
    text->setText(description.empty() ? util::GetCharacterAbilityName(stat, true) : description);
  }
  Label title{this, "title"}, text{this, "desc"};
};

// Everything here is derived from the item id and grade of the equip, so the slot's level matters
// only through the entry that SetTab picked. SetTab calls show again for each level tab, so show
// has to overwrite whatever the previous level left, including the open view.
class CharacterPage : public engine::Component {
 public:
  void show(const HardcoreEquip& equip);

 private:
  // Switches between the stats on the card and the ability rows; exactly one of the two is active
  // afterwards.
  void toggle(bool showsAbilities);

  Part card_{this, "card"}, stats_{this, "card/Character_stat"}, abilities_{this, "abilities"},
      skill_{this, "skill/PI_SKILL"}, noSkill_{this, "skill/no_card"}, toggle_{this, "btn_ability"};
  Label description_{this, "desc"};
  Bound<PavlekLocalize> toggleText_{this, "btn_ability/label"};
  Rows<ITEM_char_ability_detail_book_info> rows_{this, "abilities/ScrollView", "abilities/row"};
  bool isViewCharAbilities_ = false;
};

// Shows the character at the highest level of its grade.
void CharacterPage::show(const HardcoreEquip& equip) {
  const int32_t level = Character::MaxLevel(equip.grade);
  auto& card = card_->getOrAdd<POPUP_complete_popup_character_alert_info>();
  card._PopupInfo.arg =
      CharacterArgData{._char_item_info_id = equip.itemId, ._grade = equip.grade, ._level = level};
  card.Refresh();
  // The row is used without a null check. SetTab guarantees it by testing _itemCharacterMap for
  // this id before it calls show.
  description_->setText(text::of(tables()._itemCharacterMap.find(equip.itemId)->explainIndex.view()));

  // An id below 1 means that there is no skill, so no card is created for it. A null card is
  // handled the same way, and the two objects below are exact opposites: either the card or the
  // no_card picture is active.
  const int32_t skill = Character::GetCharacterSkillID(equip.itemId, equip.grade);
  const auto skillCard = skill > 0 ? SkillCard::Create(skill) : nullptr;
  skill_->setActive(skillCard != nullptr);
  noSkill_->setActive(!skillCard);
  if (skillCard) {
    auto& cell = ITEM_skillcard_large_list_new::at(*skill_);
    cell.Initialize(skillCard);
    cell.IsOnlyCardInfo = true;
  }

  // Filled by GetStatInfo for the same level that the card shows, then moved into the rows; stats
  // must not be read after that.
  Character::StatRows stats;
  Character::GetStatInfo(equip.itemId, equip.grade, level, stats);
  rows_.set(std::move(stats));
  // The flag is read at the moment of the tap, not when the handler is set, so one handler flips
  // the view both ways.
  items::onTap(*toggle_, *this, [this] { toggle(!isViewCharAbilities_); });
  // A new level starts on the stats, even if the abilities were open for the previous one.
  toggle(false);
}

void CharacterPage::toggle(bool showsAbilities) {
  isViewCharAbilities_ = showsAbilities;
  abilities_->setActive(showsAbilities);
  stats_->setActive(!showsAbilities);
  // The key belongs to the view that the next tap leads to: btn_ca_stat while the abilities are
  // shown, btn_ca_detail while the stats are.
  toggleText_->SetTextKey(showsAbilities ? "btn_ca_stat" : "btn_ca_detail");
}

// --- a dice

class DicePage : public engine::Component {
 public:
  void show(const ITEM_DICE& row, int32_t grade);

 private:
  // Adds the component to the grid object the first time it is asked for, so show and openAbility
  // can both use it without a separate setup step.
  Item_dice_ability& ability(size_t index) const { return abilities_[index]->getOrAdd<Item_dice_ability>(); }
  void openAbility(size_t opened);

  Label name_{this, "name"}, description_{this, "desc"}, carveName_{this, "ability4/ability_carve/lblName"},
      carveValue_{this, "ability4/ability_carve/lblNowAbility"};
  Bound<widget::Texture> picture_{this, "img"};
  DiceGradeMarks grade_{this, "star", "{1..6}"};
  // Place i of this list is ability i of the dice: show passes the same index to SetInfo and to
  // openAbility.
  BoundList<engine::Object> abilities_{this, "grid/ability{0..3}"};
  Bound<widget::Table> table_{this, "grid"};
  Part carve_{this, "ability4"}, badges_{this, "dice_icon/DICE_ICON"}, badgeButton_{this, "dice_icon/bg"};
};

void DicePage::show(const ITEM_DICE& row, int32_t grade) {
  name_->setText(text::of(row.nameIndex.view()));
  description_->setText(text::of(row.explainIndex.view()));
  picture_->setPath(items::pictureOf(row));
  // Grades above this are shown as this: a grade of 7 gives min(7, 5) = 5, a grade of 3 stays 3.
  constexpr int32_t highestMark = 5;
  grade_.show(std::min(grade, highestMark), nullptr);
  size_t last = 0;
  for (size_t i = 0; i < abilities_.size(); ++i) {
    ability(i).SetInfo(row, int32_t(i), grade, nullptr);
    // Read after SetInfo, so it reflects the state for this dice and grade. If abilities 0 to 2
    // are active and 3 is not, last ends as 2; if none is active, it stays 0.
    if (abilities_[i]->active()) last = i;
    items::onTap(*abilities_[i], *this, [this, i] { openAbility(i); });
  }
  openAbility(last);
  carve_->setActive(ExtensionDefine::CanHole(row));
  dice::showCarving(*carveName_, *carveValue_, row);
  ITEM_dice_icon::at(*badges_).Initialize({object(), items::diceToShow(row.itemInfoID, grade)},
                                          *badgeButton_);
}

// Opens one description and shuts the others. The table is laid out once at the end, when each
// ability has its final state; doing it earlier would place them by the old one.
void DicePage::openAbility(size_t opened) {
  for (size_t i = 0; i < abilities_.size(); ++i) ability(i).ShowDesc(i == opened);
  table_->reposition();
}

// --- equipment

class GoodsPage : public engine::Component {
 public:
  // Takes the slot level where the other pages take a grade or just an id: the goods object is
  // built for that level, and its name, text and use count come from it.
  void show(int32_t id, int32_t slotLevel) {
    const auto goods = hardcoreGoods(id, slotLevel);
    auto& icon = ITEM_goods_small_list::at(*icon_);
    icon.OnInitialized(goods);
    // Cleared after OnInitialized, so the icon on this page keeps no click callback.
    icon._clickCb = nullptr;
    name_->setText(goods->_name());
    description_->setText(goods->_desc());
    uses_->setText(strings().GetGoodsActiveCount(id, goods->_activeCount()));
  }

 private:
  Part icon_{this, "info/ITEM_GOODS_SMALL"};
  Label name_{this, "des/lb_name"}, description_{this, "des/lb_desc"}, uses_{this, "des/lb_num"};
};

// --- the popup

class POPUP_common_popup_hardcore_item_info : public PopupWith<HardcoreItem> {
 public:
  void OnInitialized() override;

 private:
  // Shows the item as it is at this slot level, or only a toast if the level can't be shown.
  void SetTab(int32_t slotLv);

  Part character_{this, "popup_detail/char"}, dice_{this, "popup_detail/dice"},
      card_{this, "popup_detail/skill"}, cardPlace_{this, "popup_detail/skill/SKILLCARD_LARGE_LIST_NEW"},
      goods_{this, "popup_detail/goods"};
  Tabs<int32_t> dicTabs_{this,
                         {{0, "popup_detail/Tap_Menu/tab/btn_tab_level_0"},
                          {1, "popup_detail/Tap_Menu/tab/btn_tab_level_1"},
                          {2, "popup_detail/Tap_Menu/tab/btn_tab_level_2"},
                          {3, "popup_detail/Tap_Menu/tab/btn_tab_level_3"},
                          {4, "popup_detail/Tap_Menu/tab/btn_tab_level_4"},
                          {5, "popup_detail/Tap_Menu/tab/btn_tab_level_5"}}};
  // The same six buttons as in dicTabs_, bound a second time as plain objects so that they can be
  // hidden. In both, the position equals the level.
  BoundList<engine::Object> tabs_{this, "popup_detail/Tap_Menu/tab/btn_tab_level_{0..5}"};
  Bound<widget::Grid> tabBar_{this, "popup_detail/Tap_Menu/tab"};
};
const Popup<POPUP_common_popup_hardcore_item_info> registered{"POPUP_common_popup_hardcore_item_info"};

void POPUP_common_popup_hardcore_item_info::OnInitialized() {
  PopupWith::OnInitialized();
  InitBack([this] { Close(); });
  const HardcoreItem item = arg();
  // The number of levels is asked of slot 0 of the item's kind; the item itself has no slot here.
  const int32_t highest = HardcoreSlot{item.itemType, 0}.highestLevel();
  // Leaves before a page or tab is touched. Past this line level 0 is within the range, which
  // open(0) below needs.
  if (!item.levels() || highest < 0) return Close();
  // Just the page of the item's own kind stays active; SetTab later fills that one and leaves the
  // others alone.
  for (const auto& [page, type] : {std::pair(&character_, ITEM_TYPE_CHARACTER),
                                   {&dice_, ITEM_TYPE_DICE},
                                   {&card_, ITEM_TYPE_SKILLCARD},
                                   {&goods_, ITEM_TYPE_GOODS}})
    (*page)->setActive(type == item.itemType);
  // With a highest level of 3, tabs 0 to 3 stay and tabs 4 and 5 go. The bar is laid out after
  // this loop, so that hidden tabs leave no gaps.
  for (int32_t level = 0; level < std::ssize(tabs_); ++level) tabs_[level]->setActive(level <= highest);
  tabBar_->reposition();
  // Set before open(0), which reaches SetTab through it and so fills the first page.
  dicTabs_.opened = [this](int32_t level) { SetTab(level); };
  dicTabs_.open(0);
}

// A level that the tables leave out keeps what was shown.
void POPUP_common_popup_hardcore_item_info::SetTab(int32_t slotLv) {
  const HardcoreItem item = arg();
  const HardcoreEquip* equip = item.at(slotLv);
  // Looked up whatever the kind is, but a null counts only for a dice; cards and goods pass the
  // test below without a dice row.
  const ITEM_DICE* dice = equip ? tables()._itemDiceMap.find(equip->itemId) : nullptr;
  // These tests are what the pages rely on: DicePage gets *dice, and CharacterPage dereferences
  // its row. A new kind whose page needs a table row has to be tested here as well.
  const bool isKnown =
      equip && (item.itemType != ITEM_TYPE_DICE || dice) &&
      (item.itemType != ITEM_TYPE_CHARACTER || tables()._itemCharacterMap.contains(equip->itemId));
  if (!isKnown) return PopupManager::ShowToastID("hardcore_no_such_level", {std::to_string(slotLv)});
  switch (item.itemType) {
    case ITEM_TYPE_CHARACTER:
      return character_->getOrAdd<CharacterPage>().show(*equip);
    case ITEM_TYPE_DICE:
      return dice_->getOrAdd<DicePage>().show(*dice, equip->grade);
    case ITEM_TYPE_SKILLCARD: {
      auto& card = ITEM_skillcard_large_list_new::at(*cardPlace_);
      // The grade and the level are not passed on: a card differs between levels only by the item
      // id that the equip entry holds.
      card.Initialize(SkillCard::Create(equip->itemId));
      card.IsOnlyCardInfo = true;
      return;
    }
    default:
      return goods_->getOrAdd<GoodsPage>().show(equip->itemId, slotLv);
  }
}

// --- the mode's guide

struct POPUP_hardcore_mode_guide : POPUP_GuideBase {};
// The type adds nothing to POPUP_GuideBase; it exists to give the guide a name of its own.
const Popup<POPUP_hardcore_mode_guide> guide{"POPUP_hardcore_mode_guide"};

}  // namespace
