#include "modes/expedition/loadout_popup.h"

#include "items/loadouts/loadout_editor.h"
#include "modes/expedition/expedition_loadout.h"
#include "modes/expedition/expedition_manager.h"
#include "net/messages/expedition.h"
#include "ui/kit.h"
#include "ui/replies.h"

namespace {

class POPUP_common_popup_expedition_equip : public PopupWith<ExpeditionEquipArg> {
 public:
  void OnInitialized() override;

 private:
  LoadoutEditor& editor() { return object().getOrAdd<LoadoutEditor>(); }
  void SetEquipInfo(const expeditions::Loadout& loadout) {
    myEquipInfo_ = loadout;
    editor().Refresh();
  }
  engine::Routine OnButton_btn_ok();

  Bound<widget::Button> previous_{this, "btn_prev"}, ok_{this, "btn_ok"}, auto_{this, "btn_auto"},
      reset_{this, "btn_reset"};
  items::Part description_{this, "label_desc"}, panels_{this, "size"};
  expeditions::Loadout myEquipInfo_;  // nothing is kept until it is saved
};
using Equip = POPUP_common_popup_expedition_equip;
const Popup<Equip> registered{"POPUP_common_popup_expedition_equip"};

void Equip::OnInitialized() {
  PopupWith::OnInitialized();
  const bool isOwn = arg()._isMyItem;
  InitBack([this] {
    if (!editor().closeLists()) Close();
  });
  previous_->clicked.set([this] { Close(); }, this);
  for (const auto* button : {&ok_, &auto_, &reset_}) (*button)->object().setActive(isOwn);
  description_->setActive(isOwn);
  if (!isOwn) {
    auto& panels = panels_->getOrAdd<LoadoutPanels>();
    panels.tapped = [](LoadoutSlot) {};
    ShownLoadout rivals = expeditions::shown(arg()._enemyEquipInfo);
    rivals.isRivals = true;
    panels.show(rivals);
    return panels.ClearSelect();
  }
  ok_->clicked.set([this] { start(OnButton_btn_ok(), "save"); }, this);
  auto_->clicked.set(
      [this] {
        SetEquipInfo(expeditions::best());
        if (!expeditions::isComplete(myEquipInfo_)) PopupManager::ShowToastID("expedition_too_little");
      },
      this);
  reset_->clicked.set([this] { SetEquipInfo(expeditions::toEdit({})); }, this);
  editor().shown = [this] { return expeditions::shown(myEquipInfo_); };
  editor().whyNot = expeditions::whyNotFill;
  editor().offer = [this](LoadoutSlot slot) { return expeditions::offer(myEquipInfo_, slot); };
  editor().equip = [this](LoadoutSlot slot, const LoadoutItem& item) {
    const Refusal refusal = expeditions::put(myEquipInfo_, slot, item);
    if (!refusal) PopupManager::ShowToastID("l_expedition_equip");
    return refusal;
  };
  SetEquipInfo(expeditions::toEdit(arg()._myEquipInfo));
}

// A refusal leaves it open, so nothing that was chosen is lost.
engine::Routine Equip::OnButton_btn_ok() {
  if (co_await reply<P_GC_EXPEDITION_EQUIP>(NetworkProcess::Send_CG_EXPEDITION_EQUIP(myEquipInfo_))) Close();
}

}  // namespace
