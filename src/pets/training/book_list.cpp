#include "pets/training/book_list.h"

#include "data/records/define.h"
#include "data/records/rows_pet.h"
#include "data/tables/data_manager.h"
#include "items/owned/inventory.h"
#include "pets/pet_item_row.h"
#include "pets/training/learn_popup.h"
#include "pets/training/training_rules.h"
#include "text/display_names.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace {

const engine::ComponentClass<UIPetTraining_ItemInventory> registered{"UIPetTraining_ItemInventory"};

const PET_ITEM_DATA* rowOf(const USER_ITEM_OTHER& book) { return tables().PetItems.find(book.iteminfo_ID); }

// Why the pet can't be taught by the book: one of its values is too low, or it knows the skill already.
// None: it can.
std::optional<std::string> obstacle(const USER_PET_INFO& pet, const PET_ITEM_DATA& book) {
  if (pets().IsAbilityOverlap(pet, &book)) return text::of("pet_skillbook_restriction_3");
  const std::array values{pet.stamina, pet.agility, pet.inteligence};
  const int32_t stat = book.restrictionStat;
  const bool isKnownStat = stat >= 1 && stat <= std::ssize(values);
  if ((isKnownStat ? values[stat - 1] : 0) >= book.restrictionValue) return std::nullopt;
  return isKnownStat ? skillBookRestriction(stat, book.restrictionValue) : "";
}

}  // namespace

void UIPetTraining_ItemInventory::Initialize() {
  rows_.decorate = [this](ITEM_pet_item_icon& row) { decorate(row); };
  rows_.tapped = [this](const USER_ITEM_OTHER& item) { OnItemClick(item); };
  ResetData();
}

void UIPetTraining_ItemInventory::ResetData() {
  SelectedItemId = -1;
  selected_ = 0;
  state_ = PetItemState::None;
  selectedObj_->setActive(true);
  skillDetailObj_->setActive(false);
}

void UIPetTraining_ItemInventory::OnShow() {
  if (!rows_.empty()) rows_.scrollTo(0, UIGridReuse::TOP);
}

void UIPetTraining_ItemInventory::order(bool detail, const auto& key) {
  std::vector<USER_ITEM_OTHER> books;
  for (const OtherItem* item : inventory().GetOtherItemList(Define::ITEM_TYPE::ITEM_TYPE_PET_SKILLBOOK))
    books.push_back(*item);
  std::ranges::stable_sort(books, {}, [&](const USER_ITEM_OTHER& book) {
    const int32_t value = key(book);
    return detail ? -value : value;
  });
  ResetData();
  rows_.update(std::move(books));
}

void UIPetTraining_ItemInventory::OrderByValue(bool detail) {
  order(detail, [](const USER_ITEM_OTHER& book) { return rowOf(book) ? rowOf(book)->restrictionValue : 0; });
}
void UIPetTraining_ItemInventory::OrderById(bool detail) {
  order(detail, [](const USER_ITEM_OTHER& book) { return book.iteminfo_ID; });
}

void UIPetTraining_ItemInventory::changeState(PetItemState from, PetItemState to) {
  if (state_ == from) {
    state_ = to;
    rows_.refresh();
  }
}

void UIPetTraining_ItemInventory::decorate(ITEM_pet_item_icon& row) {
  const USER_ITEM_OTHER book = row.item();
  row.SetState(book.seq == selected_ ? state_ : PetItemState::None);
  row.OnClickSelected = [this, book] { OnItemSelected(book); };
  row.OnClickApply = [this, book] { OnItemApply(book); };
  const USER_PET_INFO* pet = SelectedPet();
  const PET_ITEM_DATA* data = rowOf(book);
  const auto reason = pet && data ? obstacle(*pet, *data) : std::nullopt;
  row.SetLock(reason.has_value(), reason.value_or(""));
}

void UIPetTraining_ItemInventory::OnItemClick(const USER_ITEM_OTHER& item) {
  const PET_ITEM_DATA* book = rowOf(item);
  const USER_PET_INFO* pet = SelectedPet();
  if (!book || !pet || obstacle(*pet, *book)) return PopupManager::ShowToastID("ERROR_USE_ITEM");
  if (OnItemClickCallback) OnItemClickCallback();
  selected_ = item.seq;
  state_ = PetItemState::Selected;
  rows_.refresh();
  selectedObj_->setActive(false);
  skillDetailObj_->setActive(true);
  trainingTimeLabel_->setText(strings().TimeToStr(book->educationTime, true));
  skillDesc_->setText(util::describePetItem(*book));
}

void UIPetTraining_ItemInventory::OnItemSelected(const USER_ITEM_OTHER& item) {
  SelectedItemId = item.iteminfo_ID;
  publish(EVENT_TRAINING_PET_SKILL{PetItemState::Selected});
}

void UIPetTraining_ItemInventory::OnItemApply(const USER_ITEM_OTHER& item) {
  const PET_ITEM_DATA* book = rowOf(item);
  const USER_PET_INFO* pet = SelectedPet();
  if (!book || !pet) return;
  PopupManager::ShowPopupEx(
      {.popupType = PopupType::PET_EDUCATION_START,
       .arg = PetLearnArg{.TrainingState = PetScreenTypes::PetTrainingState::Skill,
                          .RemainTime = book->educationTime,
                          .PriceType = tables().PetConfig->EducationJustCompleteReqItemType,
                          .PriceValue = pet_training::priceOfLesson(*book),
                          .forgotten = forgotten(),
                          .confirmed =
                              [petSeq = pet->seq, bookSeq = item.seq](bool useCash) {
                                publish(EVENT_SEND_CG_PET_EDUCATION{petSeq, bookSeq, useCash});
                              }},
       .use_two_label = pets().GetPetEquipInfo().equipPetSeq == pet->seq});
}
