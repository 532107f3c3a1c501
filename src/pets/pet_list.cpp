/*
 * Keeps the list of pets, its order and its marks. The rows hold copies of the records, so
 * `current` fetches them anew from the pet manager before an update or a sort. Each sort builds a
 * tuple per pet that is compared from left to right, smallest first. Taps only publish the wish;
 * the mark moves once the owner has passed the choice back.
 */
#include "pets/pet_list.h"

#include "data/records/define.h"
#include "pets/shared/pet_events.h"
#include "rules/pet_rules.h"
#include "ui/empty_mark.h"

namespace {

const engine::ComponentClass<UIPetHouseInventory> registered{"UIPetHouseInventory"};

using ExtensionDefine::isEgg;
using Pet = USER_PET_INFO;
bool isEquipped(const Pet& pet) {
  return pets().IsEquipped() && pet.seq == pets().GetPetEquipInfo().equipPetSeq;
}
bool isReady(const Pet& pet) { return pets().IsHatchingCompleted(pet.seq); }
bool isFinished(const Pet& pet) { return pets().IsTrainingCompleted(pet.seq); }
// Sorting is ascending, so negating turns it round: levels 3 and 7 become -3 and -7, and 7 comes
// first.
int64_t directed(int64_t value, bool detail) { return detail ? -value : value; }

}  // namespace

void UIPetHouseInventory::Initialize() {
  // Lets the mark for an empty list tell having no pets from not knowing them yet.
  EmptyMark::of(*empty_).isKnown = [] { return pets().isKnown; };
  rows_.decorate = [this](ITEM_pet_icon& row) {
    row.SetState(ItemState);
    row.SetEquipLabel(isEquipped(row.item()));
    row.SetSelected(SelectedPet() && SelectedPet()->seq == row.PetSeq());
    row.SetNotify(isNotify_ && pets().IsNew(row.PetSeq()));
  };
  rows_.tapped = [this](const Pet& pet) {
    if (!SelectedPet() || SelectedPet()->seq != pet.seq) publish(EVENT_UPDATE_PET{pet});
  };
}

std::vector<Pet> UIPetHouseInventory::current() const {
  std::vector<Pet> now;
  // Pets no longer held drop out, and the rest keep their places.
  for (const Pet& pet : rows_.all())
    if (pets().holds(pet.seq)) now.push_back(pets().GetPet(pet.seq));
  return now;
}

void UIPetHouseInventory::UpdateContent() { rows_.update(current()); }

void UIPetHouseInventory::AddInventory(int64_t seq) {
  std::vector<Pet> all = rows_.all();
  // A pet that is not held or already listed is ignored, so no `seq` appears twice.
  if (!pets().holds(seq) || std::ranges::count(all, seq, &Pet::seq) > 0) return;
  all.push_back(pets().GetPet(seq));
  rows_.update(std::move(all));
}

void UIPetHouseInventory::OnShow() {
  if (!rows_.empty()) rows_.scrollTo(0, UIGridReuse::TOP);
}

// Among equals the order stays as it was.
void UIPetHouseInventory::order(const auto& key) {
  std::vector<Pet> sorted = current();
  std::ranges::stable_sort(sorted, {}, key);
  rows_.update(std::move(sorted));
}

void UIPetHouseInventory::OrderByLevel(bool detail, int32_t tabType) {
  const bool isTraining = tabType == Define::PET_TAB_TYPES::Training;
  order([=](const Pet& pet) {
    // False sorts before true, hence the negations: the equipped pet gives false and leads.
    // Outside the training tab the fourth part is false for all and decides nothing.
    return std::tuple(!isEquipped(pet), !isReady(pet), !isFinished(pet), isTraining && !pet.isTraining(),
                      directed(pet.level, detail), isEgg(pet));
  });
}

void UIPetHouseInventory::OrderByStamina(bool detail) {
  order([=](const Pet& pet) {
    return std::tuple(!isEquipped(pet), !isReady(pet), !isFinished(pet), directed(pet.stamina, detail),
                      -pet.level, isEgg(pet));
  });
}

void UIPetHouseInventory::OrderByLatest(bool detail) {
  order([=](const Pet& pet) {
    return std::tuple(!isEquipped(pet), !isFinished(pet), !pet.isTraining(), directed(pet.id, detail));
  });
}

void UIPetHouseInventory::OrderByStatus(bool detail) {
  order([=](const Pet& pet) {
    return std::tuple(!isEquipped(pet), !isReady(pet), directed(pet.currentStatPoint, detail), isEgg(pet));
  });
}

void UIPetHouseInventory::OrderByTutorial() {
  // Eggs with the same hatching time are ordered by the higher `seq` first.
  order([](const Pet& pet) { return std::tuple(!isEgg(pet), pet.lifeTime, -pet.seq); });
}
