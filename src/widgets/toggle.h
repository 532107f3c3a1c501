// On or off. A click flips it; in a group a click only switches it on, and the others go off. Only those that
// are shown count for their group.
#pragma once

#include "widgets/call_list.h"
#include "widgets/events.h"
#include "widgets/widget.h"

namespace widget {

class Toggle final : public Receiver {
 public:
  bool value() const { return value_; }
  void setValue(bool on, bool tell = true);  // by code also all of a group may be off

  int group = 0;             // 0: none
  engine::Ref<Widget> mark;  // seen while it is on
  CallList changed;

  Turn turn() const override { return Turn::state; }
  void onClick() override { setValue(group != 0 || !value_); }
  void fields(engine::FieldVisitor& f) override;
  void fieldsChanged() override { show(); }

 protected:
  void enlist(bool on) final;

 private:
  void show();
  bool value_ = false;
};

}  // namespace widget
