// The panel over a book that tells more of one entry: its tabs list all items of the same kind.
#pragma once

#include "engine/routine.h"
#include "ui/tabs.h"

class BookDetail : public engine::Component {
 public:
  std::function<void(bool isShown)> shownChanged;

  bool isShown() const { return object().active(); }
  void Close();

 protected:
  using Entries = std::initializer_list<Tabs<int32_t>::Entry>;
  explicit BookDetail(Entries tabs) : tabs_(this, tabs) {}

  // Opens the first tab that has something in it, and hides those that have nothing.
  void appear(const std::vector<bool>& isFilled);

  virtual void arrived() {}  // the clip that brings it in is over

  Tabs<int32_t> tabs_;

 private:
  engine::Routine arrive();
  engine::Routine vanish();

  Bound<engine::Object> strip_{this, "Tap_Menu/tab"};
  engine::Ref<engine::Object> back_;
};
