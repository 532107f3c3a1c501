// Why something is not allowed; an empty one allows it. One function answers for the button's look and for
// the tap:
//
//   Refusal PowderMall::whyNotBuy(int slot) const {
//     if (soldOut(slot)) return Refusal::toast("POWDERMALL_SOLD_OUT");
//     if (powder < price(slot)) return Refusal::dialog("POWDERMALL_LACK", price(slot));
//     return {};
//   }
//   buy->setUsable(!mall.whyNotBuy(slot));
//   if (refused(mall.whyNotBuy(slot))) return;  // ui/questions.h tells the player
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
