// What the player sees before another character is equipped, and before valuable ones are fed.
#include "collection/characters/character_equip.h"
#include "collection/characters/character_list.h"
#include "collection/characters/character_popups.h"
#include "data/tables/data_manager.h"
#include "items/characters/stat_line.h"
#include "items/owned/equipping.h"
#include "ui/popup_base.h"
#include "ui/questions.h"
#include "ui/template_class.h"

namespace {

// Text for own value minus the other's, coloured by sign. 120 against 100 gives "[76e292]+20[-]",
// while 100 against 120 gives "[ee5757]-20[-]": the plus is written by hand, the minus comes with
// the number. Equal values give a bare "0" without colour.
std::string differenceText(int32_t difference) {
  if (difference > 0) return text::format("[76e292]+{0}[-]", difference);
  if (difference < 0) return text::format("[ee5757]{0}[-]", difference);
  return "0";
}

class POPUP_character_compare : public PopupWith<CharacterCompareArg> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack();
    items::onTap(*ok_, *this, [this] { OnButton_btn_ok(); });
    // Each side gets the other as its opponent, so one stat shows opposite differences: +20 on one
    // side means -20 on the other.
    equipStat_.show(arg().equip, arg().change);
    changeStat_.show(arg().change, arg().equip);
  }

  // Reached both by a tap on ok_ and by name through the registration below. Once the popup has
  // closed, a further call does nothing. A refusal stops only the request: the popup closes either
  // way.
  void OnButton_btn_ok() {
    const CharacterPtr change = arg().change;
    if (!isOpen()) return;
    // A character already equipped is refused first; whyIsAway is asked only about one that is
    // not.
    if (change && !refused(characters::isEquipped(*change) ? Refusal::toast("r_char_equip_data_error")
                                                           : characters::whyIsAway(*change, true)))
      NetworkProcess::Send_CG_EQUIP_USER_CHARACTER(change->seq());
    Close();
  }

 private:
  struct CharStat {
    CharStat(engine::Component* popup, const std::string& side)
        : cell(popup, side + "/char_pivot"),
          lines(popup, side + "/stat_{01..07}"),
          differences(popup, side + "/stat_{01..07}/lbl_num/label") {}

    // Fills one side. Without an own character the stat lines are hidden and the cell is left as
    // it was; without an opponent the stats still show, but their differences are hidden.
    void show(const CharacterPtr& own, const CharacterPtr& other) const {
      if (!own) {
        for (const auto& line : lines) line->setActive(false);
        return;
      }
      showStill(ITEM_character_small_list::at(*cell), own);
      const auto mine = characters::statsOf(*own);
      items::showStats(lines, mine);
      const auto theirs = other ? characters::statsOf(*other) : std::vector<Character::Stat>();
      // Bounded by the shorter list, so a stat beyond the last label gets no difference instead of
      // an index out of range.
      for (size_t i = 0; i < std::min(mine.size(), differences.size()); ++i) {
        // Stats are paired by ability type, not by position, since the same row may hold another
        // ability on the other side.
        const auto same = std::ranges::find(theirs, mine[i].row->abilityType,
                                            [](auto& stat) { return stat.row->abilityType; });
        // The label's parent is switched, so everything around the number goes too when the
        // opponent lacks this stat.
        differences[i]->object().parent()->setActive(same != theirs.end());
        if (same != theirs.end()) differences[i]->setText(differenceText(mine[i].value - same->value));
      }
    }

    items::Part cell;
    BoundList<engine::Object> lines;
    BoundList<widget::Label> differences;
  };

  CharStat equipStat_{this, "Anchor/equip"}, changeStat_{this, "Anchor/change"};
  items::Part ok_{this, "Anchor/btn_ok"};
};

class POPUP_character_enchant_list : public PopupWith<Characters> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack();
    // Nothing is sent from here: the two buttons only answer through Cancel or Accept.
    items::onTap(*cancel_, *this, [this] { Cancel(); });
    items::onTap(*ok_, *this, [this] { Accept(); });
    feeds_.decorate = [](CharacterRow& row) { row.cell().interactable = false; };
    feeds_.set(arg());
    // An empty message leaves the label with the text it already has.
    if (!_PopupInfo.message.empty()) ask_->setText(_PopupInfo.message);
  }

 private:
  Rows<CharacterRow> feeds_{this, "Anchor/ScrollView", CharacterRow::Cell::templatePath};
  Bound<widget::Label> ask_{this, "Anchor/label"};
  items::Part ok_{this, "Anchor/btn_ok"}, cancel_{this, "Anchor/btn_cancel"};
};

const Popup<POPUP_character_compare> compare{
    "POPUP_character_compare", {{"OnButton_btn_ok", &POPUP_character_compare::OnButton_btn_ok}}};
const Popup<POPUP_character_enchant_list> valuable{"POPUP_character_enchant_list"};

}  // namespace
