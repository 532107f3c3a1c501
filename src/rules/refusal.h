// Why something is not allowed; an empty one allows it. One function answers for the button's look and for
// the tap:
//
//   Refusal trials::whyNotEnter(int32_t level) {
//     return level == playableLevel() ? Refusal() : Refusal::toast("toast_unable_enter");
//   }
//   goEnterOff_->setActive(static_cast<bool>(trials::whyNotEnter(level)));
//   if (refused(trials::whyNotEnter(level))) return;  // ui/questions.h tells the player
#pragma once

#include <functional>
#include <string>

#include "text/text_of.h"

struct Refusal {
  enum class Way { allowed, silent, toast, dialog, offer };

  static Refusal silent() { return {Way::silent}; }
  static Refusal toast(std::string_view key, const auto&... values) {
    return {Way::toast, std::string(key), text::of(key, values...)};
  }
  static Refusal dialog(std::string_view key, const auto&... values) {
    return {Way::dialog, std::string(key), text::of(key, values...)};
  }
  // A question whose "yes" leads to what is lacking, the shop for instance. `remedy` may outlive the screen.
  static Refusal offer(std::function<void()> remedy, std::string_view key, const auto&... values) {
    return {Way::offer, std::string(key), text::of(key, values...), std::move(remedy)};
  }

  explicit operator bool() const { return way != Way::allowed; }

  Way way = Way::allowed;
  std::string key = {}, message = {};
  std::function<void()> remedy = {};
};
