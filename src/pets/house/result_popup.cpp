// What a training has brought, and the guide of the pet house.
#include "data/records/rows_pet.h"
#include "data/settings/global_so.h"
#include "data/tables/data_manager.h"
#include "pets/pet_icon.h"
#include "pets/shared/popup_args.h"
#include "text/text_of.h"
#include "ui/guide_popup.h"
#include "ui/kit.h"
#include "ui/template_class.h"
#include "widgets/grid.h"
#include "widgets/progress_bar.h"

namespace {

class POPUP_pet_result : public PopupWith<TwoPetsArg> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); });
    for (const items::Part* button : {&ok_, &cancel_}) items::onTap(**button, *this, [this] { Close(); });
    const auto& [before, after] = arg();
    const PET_DISPOSITION_DADA* disposition = tables().PetDisposition.find(before.dispositionID);
    if (!disposition) return;
    maxStatus_ = std::max(disposition->maxStatus, 1);
    icon_->getOrAdd<ITEM_pet_icon>().showAlone(after);
    draw("stamina", before.health, after.health, before.healthTraining);
    draw("talent", before.agility, after.agility, before.agilityTraining);
    draw("iq", before.inteligence, after.inteligence, before.inteligenceTraining);
    if (const auto table = object().find(util::LoadSo<GlobalSo>().Pet.PetResultTablePath);
        table && table->get<widget::Table>())
      table->get<widget::Table>()->reposition();
  }

 private:
  void draw(const std::string& name, int32_t before, int32_t after, int32_t training) const {
    const auto row = object().find(util::LoadSo<GlobalSo>().Pet.PetResultStatusPath + "/" + name);
    if (!row) return;
    const int32_t bonus = after - before - training;
    fill(*row, "base_status_bar", before, std::to_string(before), true);
    fill(*row, "additional_status_bar", before + training, text::format("+{0}", training), training > 0);
    fill(*row, "bonus_status_bar", after, text::of("popup_pet_result_bonus", bonus), bonus > 0);
  }

  void fill(const engine::Object& row, std::string_view path, int32_t value, const std::string& text,
            bool isShown) const {
    const auto bar = row.find(path);
    if (!bar) return;
    bar->setActive(isShown);
    if (const auto progress = bar->get<widget::ProgressBar>())
      progress->setValue(static_cast<float>(value) / static_cast<float>(maxStatus_));
    if (const auto label = bar->find("status_value")) label->getOrAdd<widget::Label>().setText(text);
  }

  items::Part icon_{this, "PET_INVENTORY_ITEM"}, ok_{this, "Btn/btn_ok"}, cancel_{this, "Btn/btn_cancel"};
  int32_t maxStatus_ = 1;
};
const Popup<POPUP_pet_result> result{"POPUP_pet_result"};

struct POPUP_common_popup_pet_house_guide : POPUP_GuideBase {};
const Popup<POPUP_common_popup_pet_house_guide> guide{"POPUP_common_popup_pet_house_guide"};

}  // namespace
