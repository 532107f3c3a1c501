// A page of the event guide: what stands beside its list while an entry of that kind is chosen.
//
//   class BANNER_Lucky_Draw : public GuidePage {
//     void Show(const USER_GUIDE_POPUP&) override { ... }  // each time that its entry is chosen
//   };
//   const GuidePageClass<BANNER_Lucky_Draw, P_GC_LUCKY_DRAW_RUN> page{
//       Define::USER_GUIDE_POPUP::LUCKY_DRAW, "BANNER_Lucky_Draw", {.runs = season, .canTake = hasPicks}};
//
// Its template has the class's name in capitals: content/ui/<topic>/GUI/Lobby/BANNER_LUCKY_DRAW.xml. It has
// 810 by 440 around its middle. Routines and `on<...>` end or rest while another page is shown. The messages behind the
// class are those that change the entry's marks or texts.
#pragma once

#include "core/time_window.h"
#include "data/records/banners.h"
#include "engine/component.h"
#include "net/game/handler_order.h"
#include "net/game/wire.h"
#include "rules/alert_marks.h"
#include "ui/template_class.h"

// What an event says of its entry. What it leaves out is as for a plain banner.
struct GuideEvent {
  TimeWindow (*runs)() = nullptr;           // in place of the dates that came with the entry
  bool (*isDone)() = [] { return false; };  // the player has all of it, and it is no longer listed
  bool (*canTake)() = nullptr;              // its red dot
  bool (*marksLobby)() = nullptr;           // that of the lobby's button, if it isn't the same
  std::string (*subtitle)() = [] { return std::string(); };  // empty: as it came

  bool isOpen() const { return runs == nullptr || runs().isOpen(TimeWindow::withEnd); }
};

class GuidePage : public engine::Component {
 public:
  virtual void Show(const USER_GUIDE_POPUP& entry) = 0;
  // Another entry is chosen, or the guide is closed in whatever way.
  virtual void Leave() {}
  void disabled() final { Leave(); }

  struct Kind {
    GuidePage& (*make)(engine::Object& page) = nullptr;  // null for a plain banner
    std::string templateName;
    GuideEvent event;
  };
  static constexpr int32_t group = -1;  // in place of a kind: for all entries that belong to a banner group
  static const Kind& of(int32_t naviType);

 protected:
  static void enter(int32_t naviType, Kind kind);
  template <class, class...>
  friend struct GuidePageClass;
  friend struct GuidePageKind;
};

template <class T, class... News>
struct GuidePageClass : TemplateClass<T> {
  GuidePageClass(int32_t naviType, std::string_view className, GuideEvent event = {},
                 std::string_view templateName = {})
      : TemplateClass<T>(className, templateName.empty() ? className : templateName) {
    GuidePage::enter(naviType, {[](engine::Object& page) -> GuidePage& { return page.getOrAdd<T>(); },
                                std::string(templateName.empty() ? className : templateName), event});
    (net::OnMessage([](const News&) { marksChanged()(); }, net::afterOthers), ...);
  }
};

// Another kind of entries that the same page shows.
struct GuidePageKind {
  GuidePageKind(int32_t naviType, int32_t like) { GuidePage::enter(naviType, GuidePage::of(like)); }
};
