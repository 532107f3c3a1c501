// Keeps all panels of the world in order and brings up to date what changed, once a frame before it is drawn.
#pragma once

#include <cstdint>
#include <set>
#include <vector>

#include "widgets/panel.h"

namespace widget {

class Ui {
 public:
  static Ui& get();       // of the current world; made when first needed
  static Ui* existing();  // none while a world is torn down

  // Lays out and fills what changed, tells the handlers, and makes the triangles.
  void refresh();
  // Brings only the drawing order up to date.
  void sort();

  ~Ui();

 private:
  friend class Widget;
  friend class Panel;
  void list(Widget& widget);
  void alphaChanged(const engine::Object& top);
  void houseHomeless();
  void sortPanels();

  std::vector<Panel*> panels_;  // enabled ones, from back to front
  std::vector<engine::Ref<Widget>> stale_, homeless_;
  std::set<uint64_t> faded_;   // objects whose alpha changed, and with it all panels below them
  bool panelsStale_ = false;   // set when panels, their depths or their places in the tree have changed
  bool orderStale_ = false;    // that, or widgets of some panel
  bool pictureStale_ = false;  // that, or triangles of some panel
  bool refreshing_ = false;
};

}  // namespace widget
