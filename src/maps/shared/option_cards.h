// The cards of a theme's choice or panel: "option_1", "option_2", ... of its template, each as in
// "frames/theme_option". Below an object "row" they are set side by side in a frame that fits them.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/object.h"

// All its texts are as the player reads them.
struct ThemeOption {
  int32_t value = 0;  // what the server is told
  std::string title = {}, text = {};
  std::string icon = {};     // "atlas/sprite", or a picture below "Sprite/"
  std::string note = {};     // on its corner: a price, a count, a level
  std::string refusal = {};  // why it cannot be taken; it is locked then
  std::string hint = {};     // below the cards while it is selected
};

// Into the sprite "icon" or the texture "picture" of the holder, whichever kind the name is.
void showThemeIcon(engine::Object& holder, const std::string& icon);

class OptionCards {
 public:
  static constexpr int none = -1;
  void bind(engine::Component& owner, const std::function<void(int index)>& tapped);
  void show(std::vector<ThemeOption> options);  // those beyond the template's cards are logged and left out
  void select(int index);
  void leaveRoomForButtons(bool on) const;
  void play(std::string_view clip) const;      // on every card
  engine::Pending playTaken(int index) const;  // the card swells, the others fade

  const ThemeOption* at(int index) const;
  int indexOf(int32_t value) const;
  int selected() const { return selected_; }
  engine::Ref<engine::Object> card(int index) const;  // for what a theme adds to it

 private:
  void arrange() const;

  engine::Ref<engine::Object> root_;
  std::vector<engine::Ref<engine::Object>> cards_;
  std::vector<ThemeOption> options_;
  int selected_ = none;
};
