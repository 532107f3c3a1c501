// The pet screen: the house, training, the shop and the languages, each a panel that joins as a PetTab.
#pragma once

#include <array>

#include "data/records/define.h"
#include "items/icons/item_parts.h"
#include "pets/pet_panel.h"
#include "pets/pet_screen_types.h"
#include "pets/shared/pet_events.h"
#include "ui/guide_ctrl.h"
#include "ui/tabs.h"

class GUIPet : public UIRootEx, public PetScreenTypes {
 public:
  void Initialize() override;
  void Release() override;

  void SelectedTab(int32_t index);

 private:
  using Tabs = Define::PET_TAB_TYPES;
  void InitComponent();
  void tapTab(int32_t index);
  void UpdateContent();
  void showNews();  // the marks of the tabs
  void UpdateNotify(int32_t tabType, bool isNew);
  void OnUpdateSelectedPet(int64_t seq);
  void OnTrainingStatusResult(const EVENT_TRAINING_PET_STATUS_RESULT& result);
  void OnOpenInventory();
  void InitGuideCtrl();
  void ShowGuideCtrl();

  // The names in braces must follow the order of PET_TAB_TYPES, since InitComponent pairs button
  // and tab by index. A missing button is skipped there.
  BoundList<engine::Object> buttons_{this, "Anchor/tabs/btn_tab_{house,training,shop,lang,lock_2}",
                                     mayBeMissing};
  items::Part warehouse_{this, "AnchorTopLeft/btn_warehouse"}, guideButton_{this, "AnchorTopLeft/btn_guide"};
  Bound<GuideCtrl> guideCtrl_{this, "Anchor/contents/Guide"};

  // An entry whose button is missing is never initialized, and SelectedTab passes over it by
  // testing _Go.
  std::array<TabButton, Tabs::Max> tabBtns_;
  std::array<engine::Ref<GUIPetChildPanel>, Tabs::Max> childPanel_;
  // Written only by SelectedTab. It serves tapTab to ignore a repeated tap and the guide to choose
  // its page.
  int32_t tabIndex_ = Tabs::House;
};
