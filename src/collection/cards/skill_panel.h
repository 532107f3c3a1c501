// A part of the cards' screen that comes and goes with its state: the deck, the sale, the page of a tab. It
// joins from its own file, is made at first use, and hears its replies itself with `on<>`. The root of its
// template is a <panel>, which lies above the screen's frames.
//
//   class GUISkillEquip : public SkillPanel { ... };
//   const SkillPanelAt<GUISkillEquip> registered{"GUISkillEquip",
//       {"Prefab/GUI/Skill/SKILL_UI_EQUIP", "Anchor/Left/pivot_skill_equip", {SKILL_STATE::INVEN}}};
//
//   screen().panel<GUISkillEnchantIventory>().Show();
#pragma once

#include "collection/cards/card_rules.h"
#include "engine/text_parts.h"
#include "ui/template_class.h"

class GUIRuvDragDropItem;
class GUIskill;

class SkillPanel : public engine::Component {
 public:
  struct Place {
    std::string_view templatePath, pivot;
    std::vector<SKILL_STATE> shownIn;
    // States in which another panel decides whether this one shows. In states that neither list names, the
    // screen hides it.
    std::vector<SKILL_STATE> keptIn = {};
  };

  virtual void Initialize() {}  // once, before it is first shown

  // `Show` or `Hide` is called whenever the screen is laid out, even if nothing has changed for this panel,
  // but neither in the states of `keptIn`. Leaving the screen calls `Hide`.
  virtual void Show() { object().setActive(true); }
  virtual void Hide() { object().setActive(false); }

  // --- asked of all panels that belong to the screen's state
  virtual bool lists(const SkillCard&) const { return true; }  // for cards that cards::isListedIn lets pass
  virtual void OnListRefreshed() {}
  virtual void ProcessItemClick(const cards::Card&, GUIRuvDragDropItem& /*row*/) {}  // large or simple
  virtual void OnSkillCardRelease(GUIRuvDragDropItem& /*item*/) {}
  // `targetItem` is null only when a card was dragged out of a mix and dropped on nothing.
  virtual void OnSkillCardDrop(GUIRuvDragDropItem& /*srcItem*/, GUIRuvDragDropItem* /*targetItem*/) {}
  virtual bool OnBack() { return false; }  // true: the panel has handled "back", so the screen does nothing
  virtual void OnTabAgain() {}             // the player has tapped the tab that is open

 protected:
  GUIskill& screen() const { return *screen_; }

 private:
  friend class GUIskill;
  GUIskill* screen_ = nullptr;  // the screen, which lives longer than this panel
};

struct SkillPanelKind {
  const engine::ComponentType* type;
  SkillPanel::Place place;
};
std::vector<SkillPanelKind>& skillPanelKinds();

template <class Panel>
struct SkillPanelAt : TemplateClass<Panel> {
  SkillPanelAt(std::string_view className, SkillPanel::Place place, std::vector<engine::Method> methods = {})
      : TemplateClass<Panel>(className, engine::lastPart(place.templatePath), std::move(methods)) {
    skillPanelKinds().push_back({&engine::componentType<Panel>(), std::move(place)});
  }
};
