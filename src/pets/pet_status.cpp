#include "pets/pet_status.h"

#include "data/records/rows_pet.h"
#include "data/tables/data_manager.h"
#include "text/text_of.h"

namespace {
const engine::ComponentClass<UIPetStatus> panel{"UIPetStatus"};
const engine::ComponentClass<UIPetStatusAdditional> additional{"UIPetStatusAdditional"};
}  // namespace

void UIPetStatus::Initialize(const Context&) {
  for (size_t i = 0; const char* title : {"health_name", "agil_name", "inteli_name"})
    items_[i++]._title->setText(text::of(title));
}

void UIPetStatus::UpdateContent() {
  const DataManager& tables = DataManager::get();
  const USER_PET_INFO* pet = SelectedPet();
  if (!pet || !tables.PetDatas.find(pet->id)) {
    for (const UIStatusItem& item : items_) item.SetStatusValue(0, 1);
    return;
  }
  const PET_DISPOSITION_DADA* disposition = tables.PetDisposition.find(pet->dispositionID);
  if (!disposition) return;
  for (size_t i = 0; const int32_t value : {pet->health, pet->agility, pet->inteligence})
    items_[i++].SetStatusValue(value, disposition->maxStatus);
}

void UIPetStatus::UIStatusItem::SetStatusValue(int32_t value, int32_t max) const {
  _statusValue->setText(std::to_string(value));
  _progressBar->setValue(static_cast<float>(value) / static_cast<float>(std::max(max, 1)));
}
