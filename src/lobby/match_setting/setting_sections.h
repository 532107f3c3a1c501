// The sections of the popup before a match. Each stands at its own object of the popup's template, and a
// feature adds its own beside its code:
//
//   class PetSection : public SettingSection { ... };
//   const SectionAt<PetSection> pet{SectionOrder::pet, "pet"};
#pragma once

#include <functional>

#include "engine/object.h"
#include "engine/task.h"
#include "lobby/match_setting/match_choice.h"

// They are made, refreshed and asked at the start in this order.
enum class SectionOrder {
  stake,
  map,
  todayCard,
  loadout,
  startItems,
  guildItems,
  guildEmblem,
  pet,
  warRestriction
};

class SettingSection : public engine::Component {
 public:
  virtual void Initialize() {}  // once
  virtual void Refresh(const MatchChoice&) {}
  virtual bool closeDrawer() { return false; }  // for the back key; false: none is open
  std::function<void()> drawerOpens;            // called first; closes the other drawers

  // --- at the start
  virtual bool ProcessCanStart() { return true; }  // if it returns false, it has told the player why
  // The same, but it asks the servers.
  virtual engine::Task<bool> isStillAsShown() { co_return true; }
  virtual void Register() {}  // hands what is chosen to the request
};

struct SectionEntry {
  using Make = SettingSection& (*)(engine::Object&);
  std::string_view path;
  Make make;

  static std::map<SectionOrder, SectionEntry>& all() {
    static std::map<SectionOrder, SectionEntry> entries;
    return entries;
  }
};

template <class Section>
struct SectionAt {
  SectionAt(SectionOrder order, std::string_view path) {
    SectionEntry::all()[order] = {path,
                                  [](engine::Object& at) -> SettingSection& { return at.add<Section>(); }};
  }
};

// Whether the match can be asked for with what is chosen. If not, the player has been told why.
engine::Task<bool> canStart(std::vector<engine::Ref<SettingSection>> sections);

// The sections for which this popup's template has a place. They are initialized, but not refreshed yet. With
// `drawerOpens` the popup closes drawers of its own.
std::vector<engine::Ref<SettingSection>> makeSections(engine::Object& popup,
                                                      const std::function<void()>& drawerOpens = {});
