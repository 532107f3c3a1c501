// The abilities that transcending may bring, and the one that it has brought.
#include "collection/characters/character_list.h"
#include "collection/characters/character_popups.h"
#include "core/probability.h"
#include "core/sound_manager.h"
#include "data/records/rows_character_upgrade.h"
#include "data/tables/data_manager.h"
#include "items/mastery_fragments.h"
#include "text/display_names.h"
#include "ui/popup_manager.h"
#include "ui/presentation.h"
#include "ui/template_class.h"

namespace {

using characters::AbilityChance;
using items::Part;
using Label = Bound<widget::Label>;

// A row for one possible ability. The option popup uses it for the list and again, outside the
// list, for the ability the character has now.
struct POPUP_character_popup_transcend_option_list : ListRow<AbilityChance> {
  void Show(const AbilityChance& option) override {
    // An id without a table row gives null. The texts then become a dash, and the marks for rarity
    // and chance stay hidden.
    const auto* ability = tables().GetCharTrsdAbilityInfo(option.id);
    title->setText(ability ? text::of(ability->name.view()) : "-");
    desc->setText(ability ? util::describeTranscendence(*ability) : "-");
    rare->setActive(ability && ability->rareState >= 1);
    disable->setActive(option.isCurrent);
    // The label with the chance lies inside this part, so hiding the part hides the text that is
    // set below as well.
    probability->setActive(ability && option.chance > 0);
    chance->setText(util::GetProbValue(option.chance));
  }

  Label title{this, "lb_title"}, desc{this, "lb_desc"}, chance{this, "probability/label_probability"};
  Part disable{this, "disable"}, probability{this, "probability"}, rare{this, "rare"};
};

class POPUP_character_popup_transcend_option : public PopupWith<TranscendOptionsArg> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack();
    title_->setText(text::of("char_trsd_option_title", arg().charName));
    // Just the id is filled in here; the row looks up name and description from it, and the other
    // fields keep their defaults.
    current_->getOrAdd<Row>().Show({.id = arg().curAbilityId});
    options_.set(characters::abilityChances(arg().listAbility, arg().curAbilityId, arg().tryCount));
  }

 private:
  using Row = POPUP_character_popup_transcend_option_list;
  Label title_{this, "Anchor/title/label"};
  Part current_{this, "Anchor/current_option"};
  Rows<Row> options_{this, "Anchor/total_option/ScrollView",
                     "Prefab/GUI/Character/CHARACTER_POPUP_TRANSCEND_OPTION_LIST"};
};

class POPUP_character_popup_transcend : public PopupWith<CharacterTranscendedArg> {
 public:
  // Builds the card first and starts the animation last. Two checks can end it early: an unknown
  // character closes the popup at once, and a missing ability row closes it after logging.
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    if (!tables()._itemCharacterMap.contains(arg()._character.iteminfo_char_ID)) return Accept();
    const CharacterPtr character = Character::Create(arg()._character);
    // The card borrows the cell of the character list, so its level, its locks and its touch
    // handling are switched off to leave a plain picture.
    auto& cell = showStill(ITEM_character_small_list::at(*cell_), character);
    cell.SetActiveLevel(false);
    cell.SetActiveLock(false);
    cell.SetExpeditionLock(nullptr, false);
    items::setTouchable(cell.object(), false);
    const auto* ability = characters::abilityOf(*character);
    if (!ability) {
      engine::logError("CHAR_TRANSCEND_ABILITY_INFO null : " + std::to_string(arg()._character.transcendId));
      // finish() rather than Accept(), so that the player still hears of the fragments when there
      // is no ability to show.
      return finish();
    }
    plus_->setActive(character->_isPlus());
    name_->setText(text::of(ability->name.view()));
    desc_->setText(util::describeTranscendence(*ability));
    // Closing early during the animation takes the same way out, so the toast about fragments
    // isn't lost.
    InitBack([this] { finish(); }, "Background");
    start(CoPlayEffectAnimation(ability->rareState >= 1));
  }

 private:
  // Plays the result step by step, each co_await holding the next step back. A character whose
  // earlier transcendId was 0 sees the card's animation first and passes 0 to the fragments part;
  // one that had 3 starts with the ability and passes 1.
  engine::Routine CoPlayEffectAnimation(bool isRare) {
    const bool isFirst = arg()._beforeCharacter.transcendId < 1;
    if (isFirst) co_await playHeld(card_, "transcend_option_result");
    SoundManager::PlayEffect(isRare ? "FX_Upgrade_Great" : "FX_Upgrade_Success");
    co_await playHeld(option_, isRare ? "transcend_option_character" : "transcend_option_character_nomal");
    // The update runs before setActive, and its answer decides whether the part is shown.
    masteryFragments_->setActive(
        ITEM_TRANSCEND_MASTERY_FRAGMENTS::at(*masteryFragments_)
            .UpdateCharacterMasteryTranscend(isFirst ? 0 : 1, arg()._character.iteminfo_char_ID));
    hint_->setActive(true);
  }

  // The way out for both the back button and a missing ability. The check of isOpen() keeps a
  // second call from accepting twice or repeating the toast.
  void finish() {
    if (!isOpen()) return;
    // Copied before Accept(), because arg() belongs to the popup that is about to close.
    const int64_t fragments = arg().fragments;
    Accept();
    if (fragments > 0) PopupManager::ShowToastID("mastery_character_alert_result", {fragments});
  }

  Part card_{this, "card"}, cell_{this, "card/char_pivot"}, plus_{this, "card/plus"}, hint_{this, "hint"},
      option_{this, "option_info"}, masteryFragments_{this, "ITEM_TRANSCEND_MASTERY_FRAGMENTS"};
  Label name_{this, "option_info/plate/Label"}, desc_{this, "option_info/plate/lb_info"};
};

// The second name is also the last part of the prefab path from which options_ takes its rows, so
// the two must change together.
const TemplateClass<POPUP_character_popup_transcend_option_list> row{
    "POPUP_character_popup_transcend_option_list", "CHARACTER_POPUP_TRANSCEND_OPTION_LIST"};
const Popup<POPUP_character_popup_transcend_option> options{"POPUP_character_popup_transcend_option"};
const Popup<POPUP_character_popup_transcend> result{"POPUP_character_popup_transcend"};

}  // namespace
