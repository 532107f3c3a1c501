/*
 * Fills a sliding list with the items offered for one place of a loadout. show() keeps the offer,
 * takes the worn item as the selected one, wires the callbacks and opens a page, and openPage()
 * hands that page's items to the rows. Tapping a row moves selected_ and refreshes the rows, but
 * equips nothing: that is left to the button inside the selected row, which passes its item to
 * equip.
 */
#include "items/loadouts/loadout_list.h"

#include "data/records/rows_character.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "items/icons/alltype_icon.h"
#include "rules/dice_rules.h"
#include "ui/kit.h"

using enum Define::ITEM_TYPE::Type;

namespace {
const TemplateClass<LoadoutItemRow> row{"LoadoutItemRow", "TESTMODE_ITEM_LIST"};
}

std::string_view listTitle(ItemKind itemType) {
  switch (itemType) {
    case ITEM_TYPE_CHARACTER:
      return "s_testMode_charLabel";
    case ITEM_TYPE_DICE:
      return "s_testMode_diceLabel";
    case ITEM_TYPE_GOODS:
      return "s_testMode_goodsLabel";
    default:
      return "s_testMode_skillcardLabel";
  }
}

// --- a row

void showInRow(const LoadoutItem& item, engine::Object& iconPlace, widget::Label& nameLabel) {
  ITEM_alltype_icon::Item face{.itemType = item.itemType};
  std::string name;
  // The kinds are tried in turn. An item that is none of them leaves an empty name and a face that
  // has just its type.
  if (const auto card = item.card()) {
    const USER_ITEM_SKILL& record = card->UserItemSkill();
    face.itemInfoID = card->iteminfo_skill_ID();
    face.transcendLevel = card->GetTranscendLevel();
    face.nameTagID = record.nameTagID;
    face.imprintID = record.imprintID;
    face.imprintLevel = record.imprintLevel;
    name = text::of(card->skillCardInfo()->nameStrID.view());
  } else if (const auto goods = item.goods()) {
    face.itemInfoID = goods->_id();
    face.transcendLevel = goods->_transcendGrade();
    face.nameTagID = goods->nameTagID();
    name = goods->_name();
  } else if (const auto character = item.character()) {
    face.itemInfoID = character->iteminfo_char_ID();
    face.grade = character->grade();
    name = text::of(character->characterInfo->nameIndex.view());
  } else if (const auto dice = item.dice()) {
    face.itemInfoID = dice->iteminfo_dice_ID;
    // For dice, enchant_value fills the place of the grade and the number of holes that of the
    // transcend level.
    face.grade = static_cast<int32_t>(dice->enchant_value);
    face.transcendLevel = ExtensionDefine::GetHoleCount(*dice);
    name = text::of(tables()._itemDiceMap.find(dice->iteminfo_dice_ID)->nameIndex.view());
  }
  auto& icon = ITEM_alltype_icon::at(iconPlace);
  icon.Initialize(face);
  items::setTouchable(icon.object(), false);
  nameLabel.setText(name);
}

void LoadoutItemRow::Show(const LoadoutItem& item) {
  showInRow(item, *icon_, *labelName_);
  goSelect_->setActive(false);
  // The empty text hides the note, so a row has one only if it is set after Show().
  note({});
  items::onTap(*goInfoBtn_, *this, [item] { item.tellAbout(); });
}

void LoadoutItemRow::note(std::string_view points) {
  goPowerpoint_->setActive(!points.empty());
  lblPowerPoint_->setText(points);
}

void LoadoutItemRow::select(bool on, std::function<void()> equip) {
  if (const auto clips = object().get<engine::ClipPlayer>(); clips && on) clips->play("testmode_btn_select");
  goSelect_->setActive(on);
  items::onTap(*goEquipBtn_, *this, std::move(equip));
}

// --- the list

void LoadoutList::show(LoadoutOffer offer) {
  offer_ = std::move(offer);
  selected_ = offer_.worn;
  // openPage() returns at once for the page that is already open, so without this a second show()
  // could keep the rows of the former offer.
  page_.reset();
  title_->setText(text::of(offer_.title));
  items::onTap(*close_, *this, [this] {
    if (closeTapped) closeTapped();
  });
  rows_.tapped = [this](const LoadoutItem& item) {
    selected_ = item;
    rows_.refresh();
  };
  rows_.decorate = [this](LoadoutItemRow& row) {
    if (offer_.note) row.note(offer_.note(row.item()));
    // The button captures a copy of the item, so it equips what the row was decorated for.
    row.select(row.item() == selected_, [this, item = row.item()] {
      if (isShown() && equip) equip(item);
    });
  };
  for (size_t i = 0; i < tabs_.size() && i < offer_.pages.size(); ++i)
    if (tabs_[i]) TabButton(tabs_[i].get()).Init(tabs_[i].get(), [this, i] { openPage(i); }, this);
  slideIn(object().name().ends_with("left") ? "testmode_popup_left" : "testmode_popup_right");
  // An item with a seq is looked for among the player's own, on the last page: with two pages that
  // is page 1. If there are no pages, the index is out of range either way and openPage() ignores
  // it.
  openPage(offer_.worn.seq > 0 ? offer_.pages.size() - 1 : 0);
}

void LoadoutList::openPage(size_t page) {
  if (page_ == page || page >= offer_.pages.size()) return;
  page_ = page;
  for (size_t i = 0; i < tabs_.size(); ++i)
    if (tabs_[i]) TabButton(tabs_[i].get()).SetOn(i == page);
  rows_.set(offer_.pages[page]);
  // The selected item may be on another page, and then nothing is scrolled to.
  if (const auto place = rows_.find([this](const LoadoutItem& item) { return item == selected_; }))
    rows_.scrollTo(*place);
}
