// The search box of books and lists; "frames/search" is its template. It reports once the typing pauses:
//
//   search->OnSearch = [this](const std::string& word) {
//     cards.filter([matches = UISearchController::matcher(word)](const Card& c) { return matches(c.name); });
//   };
//   search->Initialize();
//   btn_search->clicked.set([this] { search->Show(); });
#pragma once

#include "engine/clip.h"
#include "widgets/text_input.h"

class UISearchController : public engine::Component {
 public:
  // Set by the template, or by the screen before `Initialize`.
  engine::Ref<widget::TextInput> Input;
  engine::Ref<widget::Label> Text;
  engine::Ref<engine::Object> DefaultTextObj, CloseObj;  // the hint of the empty field; the close button
  engine::Ref<engine::ClipPlayer> Animation;
  float SearchIntervalTime = 0.2f;  // seconds
  std::function<void(const std::string&)> OnSearch;
  std::function<void()> OnClose;

  void Initialize(widget::TextInput& input, widget::Label& label) {
    Input = input;
    Text = label;
    Initialize();
  }
  void Initialize();
  void Show();
  void CloseImmediately();    // reports nothing: the list stays as it was searched
  void CloseWithAnimation();  // reports an empty text first, so that the list shows everything again
  void ChangeSearch(std::string text);

  bool IsVisible() const { return visible_; }
  bool IsSearching() const { return Text && IsSearchString(Text->text()); }
  static bool IsSearchString(std::string_view value) { return !value.empty(); }

  // Whether a name is found by the word: in Korean by its initial consonants if it has any, else as a part of
  // the name, whatever the case of its Latin letters. Koreans write many names with a space or without one, so
  // there spaces don't count.
  static std::function<bool(std::string_view name)> matcher(std::string_view word);

  void fields(engine::FieldVisitor& f) override;
  void disabled() override { stop("report"); }

 private:
  engine::Routine report(std::string text);
  engine::Routine close();
  void empty();
  void showHint() const;

  bool initialized_ = false, visible_ = false;
};
