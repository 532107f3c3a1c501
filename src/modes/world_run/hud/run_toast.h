// A few lines with a title, which grow in, stay and shrink away.
#pragma once

#include "items/icons/item_parts.h"

class UIRunToast : public engine::Component {
 public:
  engine::Routine Show(std::string message, std::string title, float seconds);  // keys of the string tables

 private:
  Bound<widget::Label> titlelabelLabel_{this, "Table/titlelabel"}, desclabelLabel_{this, "Table/desclabel"};
};
