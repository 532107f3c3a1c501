#include "ui/empty_mark.h"

#include "text/text_of.h"
#include "ui/pavlek_localize.h"

void EmptyMark::update() {
  const bool isLoading = isKnown && !isKnown();
  if (isLoading != ownTexts_.empty()) return;
  if (isLoading)
    for (const auto& label : object().allInChildren<widget::Label>(true)) {
      ownTexts_.emplace_back(label, label->text());
      label->setText(text::of("loading"));
    }
  else
    for (const auto& [label, text] : std::exchange(ownTexts_, {})) {
      if (!label) continue;
      label->setText(text);
      const auto localize = label->object().get<PavlekLocalize>();
      if (localize && text == localize->key) localize->OnLocalize(true);  // it was not filled yet
    }
}
