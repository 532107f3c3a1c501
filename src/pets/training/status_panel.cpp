#include "pets/training/status_panel.h"

#include "data/records/rows_pet.h"
#include "data/tables/data_manager.h"
#include "items/purchase_dialogs.h"
#include "items/wallet_checks.h"
#include "pets/training/learn_popup.h"
#include "pets/training/training_rules.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace {

const engine::ComponentClass<UIPetTraining_Status> registered{"UIPetTraining_Status"};
const PET_CONFIG_DATA& rules() { return *tables().PetConfig; }

}  // namespace

void UIPetTraining_Status::StatusItem::UpdateText() const {
  label->setText(std::to_string(base + increase));
  label->setColor(engine::Color::hex(increase > 0 ? 0x2F8A35FF : 0x24345AFF));
}

void UIPetTraining_Status::Initialize() {
  for (StatusItem& item : statusCounts_) {
    items::onTap(*item.plus, *this, [this, &item] { UpdateStatus(item, 1, true); });
    items::onTap(*item.minus, *this, [this, &item] { UpdateStatus(item, -1, true); });
    items::onTap(*item.max, *this, [this, &item] { UpdateStatus(item, GetRemainerStatusPoint(), false); });
  }
  items::onTap(*atOnce_, *this, [this] { OnStartTraining(true); });
  items::onTap(*start_, *this, [this] { OnStartTraining(false); });
  priceIcon_->setPath(StringManager::GetTextureNameFromItemType(rules().EducationJustCompleteReqItemType, 0));
  showTotals();
}

void UIPetTraining_Status::UpdateContent() {
  const USER_PET_INFO* pet = SelectedPet();
  if (!pet) return;
  const std::array values{pet->health, pet->agility, pet->inteligence};
  for (size_t i = 0; i < values.size(); ++i) {
    statusCounts_[i].base = values[i];
    statusCounts_[i].increase = 0;
    statusCounts_[i].UpdateText();
  }
  showTotals();
}

void UIPetTraining_Status::OnHide() {
  for (StatusItem& item : statusCounts_) item.base = item.increase = 0;
}

int32_t UIPetTraining_Status::UsedStatusPoint() const {
  int32_t sum = 0;
  for (const StatusItem& item : statusCounts_) sum += item.increase;
  return sum;
}

int32_t UIPetTraining_Status::GetRemainerStatusPoint() const {
  return SelectedPet() ? SelectedPet()->currentStatPoint - UsedStatusPoint() : 0;
}

void UIPetTraining_Status::UpdateStatus(StatusItem& item, int32_t value, bool isWarning) {
  const USER_PET_INFO* pet = SelectedPet();
  if (!pet || GetRemainerStatusPoint() - value < 0) return;
  const PET_DISPOSITION_DADA* disposition = tables().PetDisposition.find(pet->dispositionID);
  if (!disposition) return;
  const int32_t room = std::max(0, disposition->maxStatus - item.base);
  const int32_t wanted = item.increase + value;
  if (wanted > room && isWarning) PopupManager::ShowToastID("toast_edu_maxstat");
  item.increase = std::clamp(wanted, 0, room);
  item.UpdateText();
  showTotals();
}

void UIPetTraining_Status::showTotals() {
  const int32_t used = UsedStatusPoint();
  petStatusPoint_->setText(std::to_string(SelectedPet() ? SelectedPet()->currentStatPoint : 0));
  availableStatusPoint_->setText(std::to_string(used));
  trainingTime_->setText(strings().TimeToStr(pet_training::secondsOfTraining(used), true));
  priceLabel_->setText(std::to_string(pet_training::priceOfTraining(used)));
  lockImmediateObj_->setActive(used < 1);
  lockStatusObj_->setActive(used < 1);
}

void UIPetTraining_Status::OnStartTraining(bool isImmediate) {
  const USER_PET_INFO* pet = SelectedPet();
  const int32_t used = UsedStatusPoint();
  if (!pet || used < 1) return;
  const auto& [health, agility, wits] = statusCounts_;
  const auto train = [seq = pet->seq, health = health.increase, agility = agility.increase,
                      wits = wits.increase](bool useCash) {
    pet_training::train(seq, health, agility, wits, useCash);
  };
  if (isImmediate) {
    const int32_t money = rules().EducationJustCompleteReqItemType;
    const int64_t price = pet_training::priceOfTraining(used);
    if (!util::CheckWallet(money, price, true)) return;
    PopupManager::ShowPopupEx({.popupType = PopupType::OKCANCEL,
                               .message = util::withPrice(text::of("popup_training_usecash"), money, price),
                               .okAction = [train] { train(true); },
                               .isImmediately = true});
    return;
  }
  PopupManager::ShowPopupEx({.popupType = PopupType::PET_EDUCATION_START,
                             .arg = PetLearnArg{.TrainingState = PetScreenTypes::PetTrainingState::Status,
                                                .RemainTime = pet_training::secondsOfTraining(used),
                                                .confirmed = train},
                             .use_two_label = pets().GetPetEquipInfo().equipPetSeq == pet->seq});
}
