#include "ui/tabs.h"

#include "engine/log.h"
#include "ui/pavlek_localize.h"
#include "widgets/label.h"
#include "widgets/listener.h"
#include "widgets/make.h"
#include "widgets/panel.h"

using engine::Object;
using engine::Ref;

// --- one button

void TabButton::Init(Object* go, std::function<void()> click, const engine::Component* owner) {
  _Go = go;
  SetNew(false);
  if (_Go && click) widget::Listener::of(*_Go).click.set([click](Object&) { click(); }, owner);
}

void TabButton::show(std::string_view path, bool shown) const {
  if (const auto found = part(path)) found->setActive(shown);
}

void TabButton::SetOn(bool on) const {
  show("on", on);
  show("off", !on);
}
bool TabButton::IsOn() const { return part("on") && part("on")->active(); }
bool TabButton::IsOnByHierarchy() const { return part("on") && part("on")->activeInHierarchy(); }
void TabButton::SetNew(bool isNew) const { show("new", isNew); }

void TabButton::SetLock(bool locked) {
  SetOn(!locked);
  ShowLock(locked);
}

void TabButton::ShowLock(bool locked) {
  isLock_ = locked;
  show("off/lock", locked);
  show("off/label", !locked);
}

void TabButton::SetLabel(std::string_view text) const {
  for (const char* path : {"on/label", "off/label"})
    if (const auto label = part(path)) {
      label->getOrAdd<widget::Label>().setText(text);
      // Otherwise the text of its key would come back.
      if (const auto keyed = label->get<PavlekLocalize>()) keyed->SetText(text);
    }
}

// --- the strip

void TabsBase::declare(int id, std::string_view button, std::string_view page, std::string_view panelTemplate,
                       std::string_view panelClass) {
  tabs_.push_back({id,
                   {owner_, button},
                   {owner_, page.empty() ? "." : page, page.empty()},
                   !page.empty(),
                   std::string(panelTemplate),
                   std::string(panelClass)});
}

// Not in the constructor, because the template's parts can't be looked up there yet.
void TabsBase::bindButtons() {
  for (Tab& tab : tabs_)
    if (!tab.button._Go) tab.button.Init(&*tab.place, [this, id = tab.id] { tap(id); }, owner_);
}

TabsBase::Tab* TabsBase::find(int id) {
  bindButtons();
  const auto found = std::ranges::find(tabs_, id, &Tab::id);
  if (found != tabs_.end()) return &*found;
  engine::logError(owner_->object().path() + " has no tab " + std::to_string(id));
  return nullptr;
}

Ref<Object> TabsBase::pageOf(int id, bool make) {
  Tab* const tab = find(id);
  if (tab == nullptr || !tab->hasPage) return {};
  if (tab->panelTemplate.empty()) return tab->page;
  if (tab->panel || !make) return tab->panel;

  tab->panel = widget::addTemplate(*tab->page, tab->panelTemplate);
  if (!tab->panel) {
    engine::logError("there is no template " + tab->panelTemplate);
    return {};
  }
  tab->panel->setLayer(tab->page->layer(), true);
  if (const auto around = tab->page->inParents<widget::Panel>())
    for (const auto& panel : tab->panel->allInChildren<widget::Panel>(true))
      panel->setDepth(panel->depth() + around->depth() + 1);
  if (!tab->panelClass.empty() && !tab->panel->addByName(tab->panelClass))
    engine::logError("there is no class " + tab->panelClass);
  return tab->panel;
}

bool TabsBase::show(int id) {
  if (find(id) == nullptr) return false;
  current_ = id;
  const Ref<Object> wanted = pageOf(id, false);
  for (Tab& tab : tabs_) {
    tab.button.SetOn(tab.id == id);
    if (const auto page = pageOf(tab.id, false); page && page != wanted) page->setActive(false);
  }
  if (const auto page = pageOf(id, true)) page->setActive(true);
  return true;
}
