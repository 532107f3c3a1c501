// The text that an input method is still composing, such as a Korean syllable that may get one more letter. It
// is shown where it will stand, but only what the method is done with arrives as typed (engine/input.h).
#pragma once

#include <string>
#include <string_view>

namespace engine {

class Composition {
 public:
  static Composition& get();

  const std::string& text() const { return text_; }
  void set(std::string_view text) { text_ = text; }  // what the window or a test reports
  // For who doesn't wait for the method, because the player goes on elsewhere: it has to forget the text.
  std::string take();
  bool forgetTaken();  // whether something was taken since the last call

 private:
  std::string text_;
  bool wasTaken_ = false;
};

}  // namespace engine
