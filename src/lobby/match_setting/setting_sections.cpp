#include "lobby/match_setting/setting_sections.h"

std::vector<engine::Ref<SettingSection>> makeSections(engine::Object& popup,
                                                      const std::function<void()>& drawerOpens) {
  std::vector<engine::Ref<SettingSection>> sections;
  for (const auto& [order, entry] : SectionEntry::all()) {
    const auto place = popup.find(entry.path);
    if (!place) continue;
    SettingSection& section = *sections.emplace_back(entry.make(*place));
    section.Initialize();
  }
  for (const auto& section : sections)
    section->drawerOpens = [sections, drawerOpens] {
      for (const auto& other : sections) other->closeDrawer();
      if (drawerOpens) drawerOpens();
    };
  return sections;
}

engine::Task<bool> canStart(std::vector<engine::Ref<SettingSection>> sections) {
  for (const auto& section : sections)
    if (!section->ProcessCanStart()) co_return false;
  for (const auto& section : sections)
    if (!co_await section->isStillAsShown()) co_return false;
  co_return true;
}
