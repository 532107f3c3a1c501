// A page of the event guide: what stands beside its list while an entry of that kind is chosen.
//
//   class BANNER_Lucky_Draw : public GuidePage {
//     void Show(const USER_GUIDE_POPUP&) override { ... }  // each time that its entry is chosen
//   };
//   const GuidePageClass<BANNER_Lucky_Draw> page{Define::USER_GUIDE_POPUP::LUCKY_DRAW, "BANNER_Lucky_Draw"};
//
// Its template has the class's name in capitals: content/ui/<topic>/GUI/Lobby/BANNER_LUCKY_DRAW.xml. It has
// 810 by 440 around its middle. Routines and `on<...>` end or rest while another page is shown. The guide
// lists the entry while its event runs (missions/guide/entries.h), and its "new" mark follows the event's
// messages.
#pragma once

#include "data/records/banners.h"
#include "engine/component.h"
#include "ui/template_class.h"

class GuidePage : public engine::Component {
 public:
  // What a page may ask of the guide that it stands in.
  class Host {
   public:
    virtual void Close() = 0;
    virtual void RefreshList() = 0;  // another page opens only if this one's entry has gone
    virtual void RefreshMark() = 0;  // of the chosen entry

   protected:
    ~Host() = default;
  };

  virtual void Show(const USER_GUIDE_POPUP& entry) = 0;
  // Another entry is chosen, or the guide is closed in whatever way.
  virtual void Leave() {}
  void disabled() final { Leave(); }

  void setHost(Host& host) { host_ = &host; }

  using Maker = GuidePage& (*)(engine::Object& page);
  static constexpr int32_t group = -1;  // in place of a kind: for all entries that belong to a banner group
  static Maker of(int32_t naviType);    // null for a kind without a page

 protected:
  Host& guide() const { return *host_; }
  static void enter(int32_t naviType, Maker page);

 private:
  template <class>
  friend struct GuidePageClass;
  friend struct GuidePageKind;
  Host* host_ = nullptr;
};

template <class T>
struct GuidePageClass : TemplateClass<T> {
  GuidePageClass(int32_t naviType, std::string_view className, std::string_view templateName = {})
      : TemplateClass<T>(className, templateName.empty() ? className : templateName) {
    GuidePage::enter(naviType, [](engine::Object& page) -> GuidePage& { return page.getOrAdd<T>(); });
  }
};

// Another kind of entries that the same page shows.
struct GuidePageKind {
  GuidePageKind(int32_t naviType, int32_t like) { GuidePage::enter(naviType, GuidePage::of(like)); }
};
