// A strip of tabs, each with its page:
//
//   enum class Tab { equip, sell };
//   Tabs<Tab> tabs{this, {{Tab::equip, "Anchor/tab/btn_equip", "Anchor/equip"},
//                         {Tab::sell, "Anchor/tab/btn_sell", "Anchor/pivot", "Prefab/SELL", "GUISell"}}};
//
//   tabs.opened = [this](Tab tab) { ... };
//   tabs.open(Tab::equip);
#pragma once

#include <deque>

#include "ui/bound.h"
#include "ui/questions.h"

// Every tab, page dot and two-faced button of the game. Of its children "on", "off", "new", "off/lock" and
// "off/label" it uses those that are there.
class TabButton {
 public:
  TabButton() = default;
  explicit TabButton(engine::Object* go) : _Go(go) {}
  // Hides the "new" mark. The click ends with its owner.
  void Init(engine::Object* go, std::function<void()> click = {}, const engine::Component* owner = nullptr);

  void SetOn(bool on) const;
  bool IsOn() const;
  bool IsOnByHierarchy() const;
  void SetNew(bool isNew) const;
  bool IsLock() const { return isLock_; }
  void SetLock(bool locked);                   // locks the button and switches it off; unlocked, it is on
  void ShowLock(bool locked);                  // only shows the lock, in place of the label
  void SetLabel(std::string_view text) const;  // of both faces

  engine::Ref<engine::Object> _Go;

 private:
  engine::Ref<engine::Object> part(std::string_view path) const { return _Go ? _Go->find(path) : nullptr; }
  void show(std::string_view path, bool shown) const;
  bool isLock_ = false;
};

class TabsBase {
 public:
  TabsBase(const TabsBase&) = delete;

 protected:
  struct Tab {
    int id;
    Bound<engine::Object> place, page;
    bool hasPage;
    std::string panelTemplate, panelClass;
    TabButton button = {};
    engine::Ref<engine::Object> panel = {};
  };
  explicit TabsBase(engine::Component* owner) : owner_(owner) {}
  virtual ~TabsBase() = default;
  virtual void tap(int id) = 0;
  void declare(int id, std::string_view button, std::string_view page, std::string_view panelTemplate,
               std::string_view panelClass);
  Tab* find(int id);  // logs one that is not there
  bool show(int id);
  engine::Ref<engine::Object> pageOf(int id, bool make);

  std::optional<int> current_;

 private:
  void bindButtons();

  engine::Component* owner_;
  std::deque<Tab> tabs_;
};

template <class Id>
class Tabs final : TabsBase {
 public:
  // `page` is shown while the tab is open; several tabs may share one, or have none. With `panelTemplate`,
  // the page is made below `page` when the tab is first opened, and gets a component of `panelClass`.
  struct Entry {
    Id id;
    std::string_view button, page = {}, panelTemplate = {}, panelClass = {};
  };
  Tabs(engine::Component* owner, std::initializer_list<Entry> entries) : TabsBase(owner) {
    for (const Entry& e : entries) declare(number(e.id), e.button, e.page, e.panelTemplate, e.panelClass);
  }

  std::function<void(Id)> opened;       // called when the tab's page is shown
  std::function<void(Id)> tappedAgain;  // a tap on the open tab does nothing else
  std::function<Refusal(Id)> whyNot;    // asked at a tap

  void open(Id id) {
    if (show(number(id)) && opened) opened(id);
  }
  Id current() const { return static_cast<Id>(current_.value_or(0)); }  // number 0 before the first is open
  bool isOpen(Id id) const { return current_ == number(id); }

  void mark(Id id, bool isNew) { button(id).SetNew(isNew); }
  void lock(Id id, bool locked) {  // changes only the look; `whyNot` decides whether the tab opens
    if (Tab* tab = find(number(id))) tab->button.ShowLock(locked);
  }
  TabButton button(Id id) {
    const Tab* tab = find(number(id));
    return tab ? tab->button : TabButton();
  }
  // The class of a page; none before it was first opened.
  template <class Panel>
  engine::Ref<Panel> panel(Id id) {
    const auto page = pageOf(number(id), false);
    return page ? page->template get<Panel>() : nullptr;
  }

 private:
  static int number(Id id) { return static_cast<int>(id); }
  void tap(int tapped) override;
};

template <class Id>
void Tabs<Id>::tap(int tapped) {
  const Id id = static_cast<Id>(tapped);
  if (isOpen(id)) {
    if (tappedAgain) tappedAgain(id);
  } else if (!whyNot || !refused(whyNot(id))) {
    open(id);
  }
}
