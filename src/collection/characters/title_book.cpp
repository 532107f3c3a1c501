/*
 * Groups the title table into families by type and shows each as a row in which the player can
 * step through its titles and put one on or take it off. The tab keeps the full list of families
 * and derives the visible rows from it by filter, search word and sorting. Rows and tab share the
 * family objects, so a step made in a row outlasts a refresh, until the tab is shown again and the
 * families are rebuilt. Initialize has to run before Show, since it binds the handlers and the
 * owner that opens the choosers. A separate popup announces newly gained titles.
 */
#include "collection/characters/title_book.h"

#include "app/game_global.h"
#include "collection/characters/ability_filter.h"
#include "collection/characters/character_screen.h"
#include "core/sound_manager.h"
#include "data/tables/data_manager.h"
#include "items/characters/title_badge.h"
#include "items/owned/book_rules.h"
#include "items/owned/character_titles.h"
#include "items/owned/equipping.h"
#include "text/string_manager.h"
#include "ui/popup_base.h"
#include "ui/popup_types.h"
#include "ui/template_class.h"

using Title = CHARACTER_TITLE_DETAIL_INFO;
using Row = ITEM_character_title_list;

namespace {

const TemplateClass<GUICharacterTitle> book{"GUICharacterTitle", "CHARACTER_UI_TITLE"};
const TemplateClass<Row> row{"ITEM_character_title_list", "CHARACTER_TITLE_LIST"};

int32_t wornTitle() { return global().EquipInfo.titleID; }
bool isEarned(const Title& title) { return inventory()._hsCharacterTitle.contains(title.index); }

// An empty place, with an id of 0 or less, asks for nothing. An unlocked title passes for all its
// places, whatever characters the player has now; otherwise the character wanted at this place is
// checked.
bool isMet(const Title& title, size_t place) {
  return title.characterInfo[place].itemInfoID <= 0 || titles::isUnlocked(title.index) ||
         titles::HasUserCharacter(title, place);
}

// One unmet place is enough to refuse. A title whose places are all empty can be equipped.
bool CanEquip(const Title& title) {
  for (size_t place = 0; place < title.characterInfo.size(); ++place)
    if (!isMet(title, place)) return false;
  return true;
}

// Character names come from the family's first title alone, while the names of all its titles are
// tried. Reading front() needs a family with at least one title, which titleFamilies ensures.
bool isFoundBy(const TitleFamily& family, const std::function<bool(std::string_view)>& matches) {
  for (const CHARACTER_TITLE_INFO& wanted : family._lst.front()->characterInfo)
    if (const ITEM_CHARACTER* character = tables()._itemCharacterMap.find(wanted.itemInfoID))
      if (matches(text::of(character->nameIndex.view()))) return true;
  return std::ranges::any_of(family._lst,
                             [&](const Title* title) { return matches(text::of(title->nameStrID.view())); });
}

// Announces new titles, one after another.
class POPUP_character_title_gain : public PopupWith<std::vector<int32_t>> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack(&POPUP_character_title_gain::OnButton_btn_ok, "btn_ok");
    Refresh();
  }

 private:
  // The next title that the table knows; none when all are announced.
  const Title* next() {
    // Stops on the title it returns without stepping past it; the OK button does that. For {7, 99,
    // 12} with 99 unknown, 7 is shown, OK moves to 99, the loop skips it and 12 follows. The next
    // OK reaches the end.
    for (; curInfoIndex_ < arg().size(); ++curInfoIndex_)
      if (const Title* title = tables().GetCharacterTitleInfo(arg()[curInfoIndex_])) return title;
    return nullptr;
  }

  void Refresh() {
    const Title* title = next();
    if (!title) {
      // The list of new titles is cleared when the last one has been passed, not as each is shown.
      titles::ClearNewCharacterTitle();
      return Close();
    }
    ITEM_character_title::at(*itemCharacterTitle_).Initialize(title);
    ITEM_character_title::at(*itemCharacterTitle_).ShowToolTipOnClick(false);
    lblActivity_->setText(strings().GetCharacterTitleDesc(title->index));
    SoundManager::PlayEffect("FX_Upgrade_Great");
  }
  void OnButton_btn_ok() {
    // The increment is what moves the announcement on, so it happens even without a clip player.
    // The entrance clip is replayed just while entries remain.
    if (++curInfoIndex_ < arg().size())
      if (const auto player = object().get<engine::ClipPlayer>()) player->play("common_popup_in");
    Refresh();
  }

  Bound<widget::Label> lblActivity_{this, "Label_reward"};
  items::Part itemCharacterTitle_{this, "ITEM_TITLE"};
  size_t curInfoIndex_ = 0;
};
const Popup<POPUP_character_title_gain> gain{"POPUP_character_title_gain"};

}  // namespace

bool TitleFamily::asksFor(int32_t characterId) const {
  return std::ranges::count(_lst.front()->characterInfo, characterId, &CHARACTER_TITLE_INFO::itemInfoID) > 0;
}

std::vector<std::shared_ptr<TitleFamily>> titleFamilies() {
  // Empty places do not count against a title. A single wanted character that is not yet open in
  // the book drops the whole title.
  const auto isInBook = [](const CHARACTER_TITLE_INFO& wanted) {
    return wanted.itemInfoID <= 0 || util::IsOpenCharInBook(wanted.itemInfoID, wanted.grade);
  };
  std::vector<std::shared_ptr<TitleFamily>> families;
  for (const Title& title : tables()._characterTitleInfoMap) {
    if (!std::ranges::all_of(title.characterInfo, isInBook)) continue;
    // Calling current() is valid here because each new family receives its first title within the
    // same pass. Any of its titles would do for the comparison, as they share one type.
    auto found = std::ranges::find(families, title.type, [](auto& one) { return one->current().type; });
    if (found == families.end()) found = families.insert(found, std::make_shared<TitleFamily>());
    TitleFamily& family = **found;
    family._lst.push_back(&title);
    // Once the family stands at the worn title it stays there; until then each later earned title
    // moves it on. With titles 1 and 2 of three earned, wearing 1 leaves the index at 0, and
    // wearing none of them leaves it at 1.
    if (family.current().index != wornTitle() && (isEarned(title) || title.index == wornTitle()))
      family._curIndex = family._lst.size() - 1;
  }
  return families;
}

// --- a row

void Row::Show(const Item& family) {
  const Title& title = family->current();
  // These two values pick the button: equip, unequip or the disabled one. A worn title whose
  // conditions are not met shows none of the three.
  const bool can = CanEquip(title), isWorn = title.index == wornTitle();
  MakeCharacterList(title);
  goBtnEquip_->setActive(can && !isWorn);
  goBtnUnequip_->setActive(can && isWorn);
  goBtnEquipDisable_->setActive(!can && !isWorn);
  worn_->setActive(isWorn);
  auto& badge = ITEM_character_title::at(*itemCharacterTitle_);
  badge.Initialize(&title, !can, std::ranges::count(titles::GetNewCharacterTitleList(), title.index) > 0);
  badge.ShowToolTipOnClick(false);
  lblActivity_->setText(strings().GetCharacterTitleDesc(title.index));
  lblActivity_->setAlpha(can ? 1 : 0.6f);
  // Hiding the arrows at both ends is what keeps _curIndex within the list, as the handlers below
  // step without checking.
  goBtnLeft_->setActive(family->_curIndex > 0);
  goBtnRight_->setActive(family->_curIndex + 1 < family->_lst.size());
  goBtnRightEffect_->setActive(CanEquipNextGrade());

  items::onTap(*goBtnEquip_, *this,
               [id = title.index] { NetworkProcess::Send_CG_EQUIP_CHARACTER_TITLE(id); });
  // Title 0 stands for wearing none.
  items::onTap(*goBtnUnequip_, *this, [] { NetworkProcess::Send_CG_EQUIP_CHARACTER_TITLE(0); });
  // The step changes the shared family, and Show then redraws the row and sets the arrows for the
  // new position.
  items::onTap(*goBtnLeft_, *this, [this] {
    --item()->_curIndex;
    Show(item());
  });
  items::onTap(*goBtnRight_, *this, [this] {
    ++item()->_curIndex;
    Show(item());
  });
}

void Row::MakeCharacterList(const Title& info) {
  constexpr size_t fitting = 5;  // at their full size
  // Counts the slots used, apart from the place in the title, so that empty places leave no gaps:
  // with places 0 and 2 wanted, slots 0 and 1 are filled. isMet still needs the original place.
  size_t filled = 0;
  for (size_t place = 0; place < info.characterInfo.size(); ++place) {
    const CHARACTER_TITLE_INFO& wanted = info.characterInfo[place];
    if (wanted.itemInfoID <= 0) continue;
    auto& cell = showStill(ITEM_character_small_list::at(*places_[filled++]),
                           characters::sample(wanted.itemInfoID, wanted.grade, wanted.level));
    cell.SetNoHave(!isMet(info, place));
    items::setTouchable(cell.object(), false);
  }
  for (size_t i = 0; i < places_.size(); ++i) places_[i]->setActive(i < filled);
  // Up to five characters keep full size and more shrink together: 4 give 5/5 = 1, and 8 give 5/8
  // = 0.625.
  const float scale = float(fitting) / float(std::max(filled, fitting));
  cells_->setScale({scale, scale, 1});
}

// The right arrow glows when the player wears a title of this family and could equip the one after
// the title on display. The range is tested first, as the last condition indexes the list.
bool Row::CanEquipNextGrade() const {
  const TitleFamily& family = *item();
  const Title* worn = tables().GetCharacterTitleInfo(wornTitle());
  return family._curIndex + 1 < family._lst.size() && worn && worn->type == family.current().type &&
         CanEquip(*family._lst[family._curIndex + 1]);
}

// --- the book

void GUICharacterTitle::Initialize(GUIcharacter& guiCharacter) {
  // Kept as a plain pointer and used later by the tap handlers, so the owner has to outlive this
  // tab.
  guiCharacter_ = &guiCharacter;
  searchController_->OnSearch = [this](const std::string& word) {
    word_ = word;
    // Emptying the search also drops a filter that no family passes, so that the list is not left empty.
    const auto passes = [this](const auto& family) { return filter_(*family); };
    if (word.empty() && filter_ && std::ranges::none_of(lstData_, passes)) filter_ = {};
    Refresh();
  };
  searchController_->Initialize();
  items::onTap(*btnSearch_, *this, [this] {
    if (!searchController_->IsVisible()) searchController_->Show();
  });
  items::onTap(*btnCharacter_, *this, [this] { chooseCharacter(); });
  items::onTap(*btnAbility_, *this, [this] {
    guiCharacter_->openChild(
        {.popupType = PopupType::ABILITY_CONDITIONS_POPUP_BOOK,
         .arg = AbilityFilterArg{abilityToggleState_, [this](const auto& marks) { OnAbilitySort(marks); }}});
  });
  items::onTap(*btnReset_, *this, [this] { OnConditionReset(); });
}

// Starts afresh on each opening: the families are rebuilt, which returns each to its worn or
// earned title, and word and filter are dropped.
void GUICharacterTitle::Show() {
  searchController_->CloseImmediately();
  word_.clear();
  lstData_ = titleFamilies();
  keep({});
}

// Changes of filter by character, ability or reset pass through here, so the list returns to its
// top. A search calls Refresh directly and does not ask for that scroll.
void GUICharacterTitle::keep(std::function<bool(const TitleFamily&)> passes) {
  filter_ = std::move(passes);
  Refresh();
  rows_.scrollTo(0, UIGridReuse::TOP);
}

// Filters and sorts a copy of the list, so lstData_ stays complete for the next filter. The
// families themselves are shared, not copied.
void GUICharacterTitle::Refresh() {
  const auto matches = UISearchController::matcher(word_);
  auto shown = lstData_;
  std::erase_if(shown, [&](const auto& family) {
    return (filter_ && !filter_(*family)) || (!word_.empty() && !isFoundBy(*family, matches));
  });
  // False sorts before true, so earned titles come first, then unlocked ones, then the rest, each
  // group by displayOrder. The title on display decides, so stepping through a family can move its
  // row at the next refresh.
  std::ranges::stable_sort(shown, {}, [](const auto& family) {
    const Title& title = family->current();
    return std::tuple(!isEarned(title), !titles::isUnlocked(title.index), family->_lst.front()->displayOrder);
  });
  rows_.update(std::move(shown));
}

void GUICharacterTitle::chooseCharacter() {
  CharacterChoiceArg choice{.OnItemClick = [this](int32_t id) { OnSelectedCharacter(id); }};
  // Offers just characters that some family asks for, each once and in table order. It reads the
  // full list, so a filter now in force does not narrow the choice.
  for (const ITEM_CHARACTER& character : tables()._itemCharacterMap)
    if (std::ranges::any_of(lstData_,
                            [&](const auto& family) { return family->asksFor(character.itemInfoID); }))
      choice.characterIds.push_back(character.itemInfoID);
  guiCharacter_->openChild({.popupType = PopupType::CHARACTER_CONDITIONS_POPUP_BOOK, .arg = choice});
}

void GUICharacterTitle::OnSelectedCharacter(int32_t characterId) {
  keep([characterId](const TitleFamily& family) { return family.asksFor(characterId); });
}

void GUICharacterTitle::OnAbilitySort(const std::vector<std::pair<int32_t, bool>>& abilityList) {
  // The marks are remembered for the next opening of the chooser, while the filter gets its own
  // copy of the ticked types, because it is kept and run after this method has ended.
  std::set<int32_t> ticked;
  for (const auto& [type, isOn] : abilityList) {
    abilityToggleState_[type] = isOn;
    if (isOn) ticked.insert(type);
  }
  // One ticked ability in any title of the family is enough, even if the title on display lacks
  // it. Negative types are passed over.
  keep([ticked](const TitleFamily& family) {
    for (const Title* title : family._lst)
      for (const TITLE_ABILILTY_INFO& ability : title->titleAbilityInfo)
        if (ability.abilityType >= 0 && ticked.contains(ability.abilityType)) return true;
    return false;
  });
}

// Unlike Show, this also forgets the ability marks but keeps the families, so the rows stay at the
// titles the player had stepped to.
void GUICharacterTitle::OnConditionReset() {
  searchController_->CloseImmediately();
  word_.clear();
  abilityToggleState_.clear();
  keep({});
}
