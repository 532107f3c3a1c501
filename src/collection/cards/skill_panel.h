// A part of the cards' screen that comes and goes with its state: the deck, the sale, the page of a tab. It
// joins from its own file, is made at first use, and hears its replies itself with `on<>`. The root of its
// template is a <panel>, which lies above the screen's frames.
//
//   class GUISkillEnchant : public SkillPanel { ... };
//   const SkillPanelAt<GUISkillEnchant> registered{"GUISkillEnchant",
//       {"Prefab/GUI/Skill/SKILL_UI_ENCHANT", "Anchor/Left/pivot_skill_enchant", {SKILL_STATE::ENCHANT}}};
//
//   screen().panel<GUISkillEnchantIventory>().Show();
#pragma once

#include "collection/cards/card_rules.h"
#include "ui/template_class.h"

class GUIRuvDragDropItem;
class GUIskill;

class SkillPanel : public engine::Component {
 public:
  struct Place {
    std::string_view templatePath, pivot;
    std::vector<SKILL_STATE> shownIn;
    // In these another panel shows and hides it. In the states of neither list the screen hides it.
    std::vector<SKILL_STATE> keptIn = {};
  };

  virtual void Initialize() {}  // once, before it is first shown

  // One of them is called whenever the screen is laid out, even if nothing has changed for this panel.
  // Leaving the screen hides it.
  virtual void Show() { object().setActive(true); }
  virtual void Hide() { object().setActive(false); }

  // --- asked of all panels that belong to the screen's state
  virtual bool lists(const SkillCard&) const { return true; }  // for cards that cards::isListedIn lets pass
  virtual void OnListRefreshed() {}
  virtual void ProcessItemClick(const cards::Card&, GUIRuvDragDropItem& /*row*/) {}  // large or simple
  virtual void OnSkillCardRelease(GUIRuvDragDropItem& /*item*/) {}
  // Without a target only for a card that was dragged out of a mix.
  virtual void OnSkillCardDrop(GUIRuvDragDropItem& /*srcItem*/, GUIRuvDragDropItem* /*targetItem*/) {}
  virtual bool OnBack() { return false; }  // true: the panel has taken the step back, the screen takes none
  virtual void OnTabAgain() {}             // its tab was tapped in the state which that tab opens

 protected:
  GUIskill& screen() const { return *screen_; }

 private:
  friend class GUIskill;
  GUIskill* screen_ = nullptr;  // it hangs below this, and so goes first
};

struct SkillPanelKind {
  const engine::ComponentType* type;
  SkillPanel::Place place;
};
std::vector<SkillPanelKind>& skillPanelKinds();

template <class Panel>
struct SkillPanelAt : TemplateClass<Panel> {
  SkillPanelAt(std::string_view className, SkillPanel::Place place, std::vector<engine::Method> methods = {})
      : TemplateClass<Panel>(className, place.templatePath.substr(place.templatePath.rfind('/') + 1),
                             std::move(methods)) {
    skillPanelKinds().push_back({&engine::componentType<Panel>(), std::move(place)});
  }
};
