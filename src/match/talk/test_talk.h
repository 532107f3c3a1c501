// For tests of what players say to each other.
#pragma once

#include "match/script/test_script.h"
#include "widgets/sprite.h"

struct TableTalk : ScriptedMatch {
  static std::string panel(int number) { return "HUD_0" + std::to_string(number) + "_emoticon_balloon"; }
  std::string said(int number) const {
    const auto label = shown(panel(number), "HUD_EMOTICON_BALLOON/label_emo/pivot/Label");
    if (label) return std::string(label->get<widget::Label>()->text());
    const auto face = shown(panel(number), "HUD_EMOTICON_BALLOON/img_emo/emo/position/rotation/scail/img");
    return face ? face->get<widget::Sprite>()->name() : "";
  }
  void open(std::string_view button) {
    tap(button);
    pass(0.3);
  }
  std::vector<std::string> sent() {
    auto all = requests();
    std::erase_if(all, [](const std::string& line) { return line.starts_with("CG_LOADING"); });
    return all;
  }
};
