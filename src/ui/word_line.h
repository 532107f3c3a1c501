// On a label whose lines end between words only: a word that does not fit moves to the next line as a whole.
#pragma once

#include "engine/component.h"
#include "widgets/label.h"

class PavlekWordLine : public engine::Component {
 public:
  void Refresh();
  void created() override;

 private:
  engine::Ref<widget::Label> label_;
  int width_ = 0;
};
