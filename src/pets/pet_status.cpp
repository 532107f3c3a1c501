#include "pets/pet_status.h"

#include "data/records/rows_pet.h"
#include "data/tables/data_manager.h"
#include "rules/pet_names.h"
#include "text/text_of.h"

namespace {
const engine::ComponentClass<UIPetStatus> panel{"UIPetStatus"};
const engine::ComponentClass<UIPetStatusAdditional> additional{"UIPetStatusAdditional"};
}  // namespace

void UIPetStatus::Initialize() {
  for (size_t i = 0; const PetStat& stat : petStatsOf({})) items_[i++].title->setText(text::of(stat.name));
}

void UIPetStatus::UpdateContent() {
  const USER_PET_INFO* pet = SelectedPet();
  if (!pet || !tables().PetDatas.find(pet->id)) {
    for (const UIStatusItem& item : items_) item.SetStatusValue(0, 1);
    return;
  }
  const PET_DISPOSITION_DADA* disposition = tables().PetDisposition.find(pet->dispositionID);
  if (!disposition) return;
  for (size_t i = 0; const PetStat& stat : petStatsOf(*pet))
    items_[i++].SetStatusValue(stat.value, disposition->maxStatus);
}

void UIPetStatus::UIStatusItem::SetStatusValue(int32_t points, int32_t max) const {
  value->setText(std::to_string(points));
  gauge->setValue(static_cast<float>(points) / static_cast<float>(std::max(max, 1)));
}
