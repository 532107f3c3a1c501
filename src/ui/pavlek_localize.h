// The text of a label by its key in the string tables: templates write text="@key" and get one of these.
// Texts that code computes go through it as well; from then on the key no longer fills the label.
#pragma once

#include "engine/component.h"
#include "text/format.h"
#include "widgets/label.h"

class PavlekLocalize final : public engine::Component {
 public:
  std::string key;  // empty: only code fills the label

  engine::Ref<widget::Label> label() const { return lbl_; }

  void Initialize();
  // Fills the label from its key, in the language's font. A text that code has written stays, unless `force`.
  void OnLocalize(bool force);
  void OnKey();  // shows the key itself

  void Set(text::Values args);
  void SetText(std::string_view text);
  void SetTextKey(std::string_view textKey) { SetTextKeyArg(textKey, {}); }
  void SetTextKeyArg(std::string_view textKey, text::Values args);

  void UpdateDebug();  // green while developers want to see which labels have keys

  void created() override;
  void enabled() override;
  void fields(engine::FieldVisitor& f) override { f("key", key); }

 private:
  bool initialized_ = false, isSet_ = false;
  engine::Ref<widget::Label> lbl_;
  std::string filled_;                        // what the key gave it
  std::optional<engine::Color> cachedColor_;  // while it is green
};
