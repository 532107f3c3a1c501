// The card of the characters' book: one character with its stats, its hidden card and itself in motion.
#include "app/mission_link.h"
#include "collection/books/book_character.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_collection.h"
#include "data/records/rows_event.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "items/cards/large_card.h"
#include "items/characters/grade_widgets.h"
#include "items/characters/large_portrait.h"
#include "items/characters/stat_buff_info.h"
#include "items/characters/stat_line.h"
#include "items/info/character_book_arg.h"
#include "items/owned/book_rules.h"
#include "items/owned/inventory.h"
#include "match/pieces/character_stage.h"
#include "platform/front/player_helpers.h"
#include "text/display_names.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/template_class.h"

namespace {

using items::Part;
using Label = Bound<widget::Label>;
constexpr int32_t characterType = Define::ITEM_TYPE::ITEM_TYPE_CHARACTER;

struct ITEM_char_ability_detail_book_info : ListRow<const CHARACTER_STATS*> {
  void Show(const CHARACTER_STATS* const& stat) override {
    title->setText(util::GetCharacterAbilityName(stat, false));
    // A stat without a description of its own gets the other form of its name, so the line is not
    // left blank.
    const std::string about = strings().GetAbilityDesc(stat->abilityType, true);
    description->setText(about.empty() ? util::GetCharacterAbilityName(stat, true) : about);
  }
  Label title{this, "lblTitle"}, description{this, "lblDesc"};
};

// InitCharacterList builds the list of grades once and picks the starting place. From then on
// selectIndex_ is the only thing that step changes, and Refresh redraws the whole card from it.
class POPUP_character_popup_book_info : public PopupWith<CharacterBookCardArg> {
 public:
  void OnInitialized() override;

 private:
  bool InitCharacterList();
  void Refresh();
  void showHiddenCard();
  void showStats();
  void SetViewAbilitiesVisible(bool visible);
  void step(int by);
  void leave();

  std::shared_ptr<Character> character_;
  std::vector<std::shared_ptr<Character>> characterList_;  // the line's characters, each at all its grades
  // statCount_ is how many stat places the present character fills; showStats writes it and
  // SetViewAbilitiesVisible reads it.
  size_t selectIndex_ = 0, statCount_ = 0;
  bool isViewAbilities_ = false;

  Label lblName_{this, "character_info/name"}, lblDesc_{this, "character_info/character_info"},
      abilityInfoLabel_{this, "character_info/btn_ability/label"};
  Part abilityButton_{this, "character_info/btn_ability"},
      goPivotCharacter_{this, "Card_back/pivotCharacter"}, itemStar_{this, "Card_back/PI_STAR"},
      highGrade_{this, "Card_back/frame_high_grade"}, goBgSkill_{this, "Card_back/bg_character_skill"};
  Part hidden_{this, "hidden card"}, noCard_{this, "hidden card/no card"},
      card_{this, "hidden card/PI_SKILL"}, lock_{this, "hidden card/lock_card"},
      goBtnSkill_{this, "hidden card/ico_info"};
  Part left_{this, "btn_left"}, right_{this, "btn_right"}, movieGuideButton_{this, "btn_movie_guide"};
  BoundList<engine::Object> statInfos_{this, "Character_stat/stat{01..07}"};
  Rows<ITEM_char_ability_detail_book_info> abilities_{this, "ScrollView", "row"};
  Part abilityList_{this, "ScrollView"};
  Part goCharSpecialAbilityRoot_{this, "Card_back/new_char_event_skill"};
  Label specialTitle_{this, "Card_back/new_char_event_skill/skill/title"},
      specialText_{this, "Card_back/new_char_event_skill/skill/sub"};
  Countdown specialTime_{this, "Card_back/new_char_event_skill/skill/num"};
  CharacterStage stage_{this};
};
const Popup<POPUP_character_popup_book_info> card{"POPUP_character_popup_book_info"};

void POPUP_character_popup_book_info::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack([this] { leave(); });
  // The grades rise towards the left.
  items::onTap(*right_, *this, [this] { step(-1); });
  items::onTap(*left_, *this, [this] { step(1); });
  items::onTap(*abilityButton_, *this, [this] { SetViewAbilitiesVisible(!isViewAbilities_); });
  // Reads character_ at the moment of the tap, so it follows the arrows without being set again.
  items::onTap(*goBtnSkill_, *this, [this] {
    openChild({.popupType = PopupType::CHARACTER_SKILL_INFO, .arg = character_->_skillID()});
  });
  // Must stop here on failure, since Refresh would call at() on an empty list and throw. Going
  // through leave also runs okAction, which the book waits for to allow dragging again.
  if (!InitCharacterList()) return leave();
  Refresh();
}

// False for a character that the book does not know.
bool POPUP_character_popup_book_info::InitCharacterList() {
  const auto& book = tables()._characterBookInfoList;
  // Without a character the id is -1, which is meant to match no row, so the card closes.
  const int32_t id = arg().character ? arg().character->iteminfo_char_ID() : -1;
  const auto* own = data::firstWhere(book, [id](auto& info) { return info.iteminfo_id == id; });
  if (!own) return false;
  constexpr int32_t highest = 20;  // whatever the table says
  // Each open character of the line adds one entry for each of its grades, with the range cut to 0
  // through 20: a row from -1 to 25 adds 21 entries, and a row whose minimum is above its maximum
  // adds none.
  for (const CharacterBookInfo& info : book)
    if (info.group == own->group && util::isPageOut(info.openTime))
      for (int32_t grade = std::min(info.max_grade, highest); grade >= std::max(info.min_grade, 0); --grade)
        characterList_.push_back(bookCharacter(info.iteminfo_id, grade));
  // The character may be in the table and the list still be empty, for instance when no character
  // of its line is open yet.
  if (characterList_.empty()) return false;
  // Turns falling grades into rising ones, as the arrows expect: a character with grades 3 to 5
  // went in as 5, 4, 3 and ends as 3, 4, 5. The order of the characters is turned round as well.
  std::ranges::reverse(characterList_);
  // Characters of one line may share grades.
  const int32_t wanted = arg().IsShowCurrentGrade ? arg().character->grade() : -1;
  // The wanted grade counts most, then the character itself, then the higher grade. If grade 5 is
  // wanted and both 101 and 102 have it, the one asked for wins; if only the other has it, that
  // other one is chosen. If nobody has it, the character's own highest grade is shown.
  const auto nearest = std::ranges::max_element(characterList_, {}, [&](const auto& one) {
    return std::tuple(one->grade() == wanted, one->iteminfo_char_ID() == id, one->grade());
  });
  selectIndex_ = nearest - characterList_.begin();
  return true;
}

void POPUP_character_popup_book_info::Refresh() {
  character_ = characterList_.at(selectIndex_);
  const int32_t id = character_->iteminfo_char_ID();
  const ITEM_CHARACTER* row = character_->characterInfo;
  if (!row) return;
  stage_.show(*row);
  lblName_->setText(text::of(row->nameIndex.view()));
  lblDesc_->setText(text::of(row->explainIndex.view()));
  GUICharacterLargePrefab::Create(id, *goPivotCharacter_, UIDefine::CharacterTemplateDepth);
  showSpecialAbility(tables().GetCharSpecialAbilityData(id, character_->grade(), now()),
                     *goCharSpecialAbilityRoot_, *specialTitle_, *specialText_, specialTime_);
  ITEM_Star::at(*itemStar_).Initialize(*character_);
  highGrade_->getOrAdd<CharacterHighGradeFrame>().Initialize(
      {.characterID = id, .grade = character_->grade(), .goBgSkill = goBgSkill_, .hiddenCardID = 0});
  showStats();
  showHiddenCard();
  // The movie is looked up only if the argument asks for it. Otherwise a default MovieUrlInfo
  // takes its place and goes through the same check.
  const MovieUrlInfo movie = arg().IsCheckMovieUrl ? util::GetMovieUrl(characterType, id) : MovieUrlInfo();
  movieGuideButton_->setActive(movie.IsVaild());
  items::onTap(*movieGuideButton_, *this, [movie] { util::OpenWebMovie(movie); });
  // Left leads to the higher index. With three entries, index 0 shows only the left arrow and
  // index 2 only the right one. Outside the book both are hidden and the card stays at its
  // starting entry.
  left_->setActive(arg().isPartOfBook && selectIndex_ + 1 < characterList_.size());
  right_->setActive(arg().isPartOfBook && selectIndex_ > 0);
}

// Both views are fed from the same rows: the stat places with the event's stats taken into
// account, the ability list with the rows as they are. The event is looked up at the present time,
// so the numbers may differ between two visits.
void POPUP_character_popup_book_info::showStats() {
  const int32_t id = character_->iteminfo_char_ID(), grade = character_->grade();
  Character::StatRows rows;
  Character::GetStatInfo(id, grade, character_->_level(), rows);
  const auto stats =
      Character::stats(rows, grade, character_->_level(), tables().GetCharacterEventStat(id, grade, now()));
  statCount_ = stats.size();
  items::showStats(statInfos_, stats);
  abilities_.set(rows);
  // Must come after statCount_ is set, because it decides by that count which places to hide. It
  // also means that every step to another grade returns to the stats.
  SetViewAbilitiesVisible(false);
}

void POPUP_character_popup_book_info::SetViewAbilitiesVisible(bool visible) {
  isViewAbilities_ = visible;
  // With five stats, places 1 to 5 are shown and 6 and 7 hidden. A larger count than there are
  // places is harmless, as the loop ends with the places.
  for (size_t i = 0; i < statInfos_.size(); ++i) statInfos_[i]->setActive(!visible && i < statCount_);
  abilityList_->setActive(visible);
  abilityInfoLabel_->setText(text::of(visible ? "btn_ca_stat" : "btn_ca_detail"));
}

void POPUP_character_popup_book_info::showHiddenCard() {
  const int32_t skill = character_->_skillID();
  // A skill of 0 or less means that the character has no hidden card. Then only the sign for no
  // card is shown, and isLocked stays false, so a tap does nothing.
  const auto hidden = skill > 0 ? SkillCard::Create(skill) : nullptr;
  // A card the player lacks is still drawn, with the lock shown as well.
  const bool isLocked = hidden && !inventory().hasHiddenCard(skill);
  noCard_->setActive(!hidden);
  card_->setActive(hidden != nullptr);
  lock_->setActive(isLocked);
  goBtnSkill_->setActive(hidden != nullptr);
  if (hidden) {
    auto& large = ITEM_skillcard_large_list_new::at(*card_);
    large.IsOnlyCardInfo = true;
    large.interactable = false;
    large.Initialize(hidden);
    // The drawn card takes no touches itself; the tap is handled by hidden_, the object around it.
    items::setTouchable(large.object(), false);
  }
  items::onTap(*hidden_, *this, [isLocked] {
    if (isLocked) PopupManager::ShowToastID("_s_hidden_card_not_use");
  });
}

void POPUP_character_popup_book_info::step(int by) {
  // Signed on purpose: from index 0 a step of -1 gives -1 and is refused, where size_t would wrap
  // to a huge number.
  const auto next = static_cast<int64_t>(selectIndex_) + by;
  if (next < 0 || next >= std::ssize(characterList_)) return;
  selectIndex_ = next;
  Refresh();
}

void POPUP_character_popup_book_info::leave() {
  // Copied before Close, so that the callback does not depend on the popup's state once it is
  // closed. It runs after closing, when the pages below are to be used again.
  const auto closed = _PopupInfo.okAction;
  Close();
  if (closed) closed();
  MissionLink::get().notice(Define::MISSION_LOG_TYPE::MLT_CHARACTER_BOOK);
}

}  // namespace
