// The shop of draws that a screen of the collection shows in place of its own content. The shops themselves
// are in commerce/draws.
#pragma once

#include "ui/ui_root_ex.h"

struct GACHA_MALL_INFO;

class DrawShop : public UIRootEx {
 public:
  virtual void OnInitialized() = 0;  // each time that it is shown
  virtual void Refresh() = 0;
  virtual void RedrawByPopupResult(const GACHA_MALL_INFO&) {}

  std::function<void()> leave;  // gives the screen back
};

// A screen's shop, made at first use.
class HostedDrawShop {
 public:
  HostedDrawShop(engine::Component* host, const char* templatePath) : host_(host), template_(templatePath) {}

  void open(std::function<void()> leave);
  void close();
  bool isOpen() const { return shop_ && shop_->object().active(); }
  void refresh() const;
  // To draw the same again. If the shop is closed, the player is told that the sale is over.
  void redraw(const GACHA_MALL_INFO& product) const;

  static void showOwnContent(engine::Object& screen, bool shown);

 private:
  engine::Component* host_;
  const char* template_;
  engine::Ref<DrawShop> shop_;
};
