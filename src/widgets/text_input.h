// A line of text that the player types. A tap selects it, a tap elsewhere ends the typing. What is typed
// first into a field for a number takes the place of the one that it holds.
#pragma once

#include "widgets/call_list.h"
#include "widgets/events.h"
#include "widgets/label.h"

namespace widget {

class TextInput final : public Receiver {
 public:
  // names: ASCII letters and digits, single blanks, and every character beyond ASCII
  enum class Validation { none, digits, names };

  const std::string& value() const { return value_; }
  void setValue(std::string_view value);  // what is not allowed is left out

  engine::Ref<Label> label;  // shows the value; none: the first label at or below its object
  std::string placeholder;   // shown while there is no value
  int characterLimit = 0;    // 0: none
  Validation validation = Validation::none;
  CallList changed, submitted;  // each change, after the label shows it; the enter key

  bool selected() const { return selected_; }
  void setSelected(bool on);

  // --- editing; the caret counts in bytes and stands between characters
  void setCaret(size_t caret);
  void insert(std::string_view text);
  void erase(bool before);  // the character before or behind the caret
  void move(int characters);

  Turn turn() const override { return Turn::state; }
  void onSelect(bool on) override;
  void update() override;
  void fields(engine::FieldVisitor& f) override;
  void fieldsChanged() override;
  void disabled() override { setSelected(false); }

 private:
  void change(std::string value, size_t caret);
  void show();
  void showCaret();
  bool allows(std::string_view character, std::string_view before) const;
  // `before` with those characters of `text` behind it that are allowed, as many as there is room for.
  std::string admitted(std::string before, std::string_view text, int room) const;

  std::string value_;
  size_t caret_ = 0;
  bool selected_ = false;
  bool isWholeMarked_ = false;  // the next character replaces all
  engine::Ref<Widget> caretMark_;
  double typedAt_ = 0;
};
constexpr const char* valueNames(TextInput::Validation) { return "none digits names"; }

}  // namespace widget
