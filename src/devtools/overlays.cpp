#include "devtools/overlays.h"

#include <malloc.h>

#include "core/bundles.h"
#include "core/time_manager.h"
#include "engine/assets.h"
#include "engine/world.h"
#include "text/format.h"
#include "ui/bound.h"
#include "ui/template_class.h"
#include "widgets/label.h"

using widget::Label;

namespace {

class ShowFPS : public engine::Component {
 public:
  void update() override {
    const engine::Time& time = engine::World::current().time;
    if (time.frame <= 0) return;  // the game stands still
    timeLeft_ -= time.frame;
    sum_ += time.scale / time.frame;
    ++frames_;
    if (timeLeft_ > 0) return;
    lblFPS_->setText(text::format("{0:F2}", sum_ / static_cast<float>(frames_)));
    sum_ = 0;
    frames_ = 0;
    timeLeft_ = updateInterval;
  }

 private:
  static constexpr float updateInterval = 0.5f;  // seconds
  float sum_ = 0, timeLeft_ = updateInterval;
  int frames_ = 0;
  Bound<Label> lblFPS_{this, "Anchor-TopRight/lblFPS"};
};
const TemplateClass<ShowFPS> fps{"ShowFPS", "SHOW_FPS"};

class ShowMemory : public engine::Component {
 public:
  void update() override {
    constexpr double mega = 1 << 20;
    const struct mallinfo2 memory = mallinfo2();
    const size_t mapped = memory.hblkhd, reserved = memory.arena + mapped, used = memory.uordblks + mapped;
    lblMemory_->setText(text::format("{0:F2} MB Reserved\n{1:F2} MB Allocated",
                                     static_cast<double>(reserved) / mega, static_cast<double>(used) / mega));
  }

 private:
  Bound<Label> lblMemory_{this, "Anchor-TopRight/Memory"};
};
const TemplateClass<ShowMemory> memory{"ShowMemory", "SHOW_MEMORY"};

class ShowTime : public engine::Component {
 public:
  void update() override {
    const auto line = [](std::string_view name, const CalendarTime& time) {
      return text::format("{0} Time {1}-{2}-{3} {4}:{5}:{6}\n", name, time.year, time.month, time.day,
                          time.hour, time.minute, time.second);
    };
    lblTime_->setText(line("Local", TimeManager::GetCurrentLocalTime()) +
                      line("UTC", TimeManager::ToCalendarTime(now())));
  }

  void OnClick_Fold() { info_->setActive(!info_->active()); }
  void OnClick_Plus(int seconds) { TimeManager::AddTestAddTime(seconds); }
  void OnClick_Reset() { TimeManager::ResetestAddTime(); }

 private:
  Bound<engine::Object> info_{this, "Toggle/Info"};
  Bound<Label> lblTime_{this, "Toggle/Info/Time"};
};
const TemplateClass<ShowTime> theClock{"ShowTime",
                                       "SHOW_TIME",
                                       {{"OnClick_Fold", &ShowTime::OnClick_Fold},
                                        {"OnClick_Plus", &ShowTime::OnClick_Plus},
                                        {"OnClick_Reset", &ShowTime::OnClick_Reset}}};

template <class T>
void place(engine::Object& parent, std::string_view path) {
  if (const auto shown = engine::assets::instantiate(path, &parent)) shown->getOrAdd<T>();
}

const std::map<std::string_view, void (*)(engine::Object&)> overlays{
    {"fps", [](engine::Object& parent) { place<ShowFPS>(parent, "Prefab/SHOW_FPS"); }},
    {"memory", [](engine::Object& parent) { place<ShowMemory>(parent, "Prefab/SHOW_MEMORY"); }},
    {"clock", [](engine::Object& parent) { place<ShowTime>(parent, "Prefab/SHOW_TIME"); }}};

// Shows the overlays again whenever the game begins anew, because that removes them.
engine::Routine show(std::vector<std::string> names) {
  engine::Ref<engine::Object> root;
  for (;;) {
    co_await engine::until([&root] { return !root && bundles().IsReady(); });
    root = engine::assets::instantiate("Prefab/DEVELOPER_OVERLAYS");
    if (!root) co_return;
    root->keepAcrossScenes();
    for (const std::string& name : names) overlays.at(name)(*root);
  }
}

}  // namespace

bool devtools::isOverlay(std::string_view name) { return overlays.contains(name); }

std::string devtools::overlayNames() {
  std::string names;
  for (const auto& [name, show] : overlays) names.append(names.empty() ? "" : ", ").append(name);
  return names;
}

void devtools::showOverlays(std::vector<std::string> names) {
  if (!names.empty()) engine::startFree(show(std::move(names)), "overlays");
}
