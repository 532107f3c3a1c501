#include "ui/empty_mark.h"

#include "text/text_of.h"

void EmptyMark::update() {
  const bool isLoading = isKnown && !isKnown();
  if (isLoading != ownTexts_.empty()) return;
  if (isLoading)
    for (const auto& label : object().allInChildren<widget::Label>(true)) {
      ownTexts_.emplace_back(label, label->text());
      label->setText(text::of("loading"));
    }
  else
    for (const auto& [label, text] : std::exchange(ownTexts_, {}))
      if (label) label->setText(text);
}
