// A panel of the pet screen: a tab, or a part of one. It belongs to a pet, which its owner chooses.
//
//   class GUIPet_House : public GUIPetChildPanel { ... };
//   const PetTab<GUIPet_House> house{Define::PET_TAB_TYPES::House, "Anchor/contents/house"};
#pragma once

#include <map>

#include "pets/shared/pet_manager.h"
#include "ui/ui_root_ex.h"

class GUIPetChildPanel : public engine::Component {
 public:
  // Null when none was chosen, or when it has left.
  const USER_PET_INFO* SelectedPet() const { return pets().holds(seq_) ? &pets().GetPet(seq_) : nullptr; }
  virtual void SelectPet(int64_t seq) { seq_ = seq; }  // 0 for none
  virtual void OnShow() {}
  virtual void OnHide() {}
  virtual void Initialize() = 0;  // once for each visit of the screen
  virtual void Release() = 0;
  virtual void UpdateContent() {}

  bool IsVisible() const { return object().active(); }
  void SetVisible(bool visible) {  // calls OnShow each time, so showing a visible panel refreshes it
    object().setActive(visible);
    if (visible)
      OnShow();
    else
      OnHide();
  }

 private:
  int64_t seq_ = 0;
};

struct PetTabEntry {
  std::string_view path;  // of the panel, in the screen's template
  GUIPetChildPanel& (*make)(engine::Object& place);

  static std::map<int32_t, PetTabEntry>& all() {  // by Define::PET_TAB_TYPES
    static std::map<int32_t, PetTabEntry> entries;
    return entries;
  }
};

template <class Panel>
struct PetTab {
  PetTab(int32_t tabType, std::string_view path) {
    PetTabEntry::all()[tabType] = {
        path, [](engine::Object& place) -> GUIPetChildPanel& { return place.getOrAdd<Panel>(); }};
  }
};
