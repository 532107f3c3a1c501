#include "match/board/sign_room.h"
#include "match/cards/test_hand.h"
#include "widgets/measure.h"

namespace {

using testing::IsEmpty;

struct PanelRoom : HandOfCards {
  // The parts of the players' panels, with their counters and lines, that it hides. A touch is none.
  std::vector<std::string> hiddenBy(const engine::Ref<engine::Object>& thing) const {
    constexpr float touch = 3;
    if (!thing) return {"nothing is shown"};
    const engine::Object* screen = stage()._uiRoot.get();
    const widget::Bounds over = widget::bounds(*thing, screen);
    std::vector<std::string> hidden;
    for (const auto& panel : stage()._hudMainUI)
      for (const auto& part :
           panel ? panel->allInChildren<BoardSign>() : std::vector<engine::Ref<BoardSign>>()) {
        const widget::Bounds box = widget::bounds(part->object(), screen);
        if (!box.empty && std::min(box.max.x, over.max.x) - std::max(box.min.x, over.min.x) > touch &&
            std::min(box.max.y, over.max.y) - std::max(box.min.y, over.min.y) > touch)
          hidden.push_back(part->object().parent()->name() + '/' + part->object().name());
      }
    return hidden;
  }
  void onEachShape(const std::function<void()>& look) {
    for (const int height : {576, 720, 960}) {
      SCOPED_TRACE(height);
      engine::Screen::resize(1280, height);
      pass(0.5);
      look();
    }
  }
};

TEST_F(PanelRoom, TheWaysOutOfABankruptPlayerLeaveTheOthersPanelsFree) {
  std::string others;
  for (const char* id : {"2", "3", "4"})
    others += text::format(
        "\nADD_BUFF_TO_CHAR playerID={0} targetPlayerID={0} triggerPlayerID={0} buffType=31 "
        "buffValue=50 turnCount=2 causeType=907",
        id);
  begin(
      "room seats=4\nseat 1 petInfo.seq=1 petInfo.id=2 petInfo.stamina=60 petInfo.onTriggerAbilityIds=1,2,3\n"
      "GIVE_TURN toId=1 remainedCycle=9\nBANKRUPT playerID=1 causeType=-1" +
      others + "\nwait 12");
  EXPECT_FALSE(shown("INGAME_BTN_PET_LANG")) << "it would lie over the button";
  onEachShape([this] {
    EXPECT_TRUE(shown("skill_status_infomation"));
    for (const auto& button :
         {shown("btn_exit", "main/btn_exit"), shown("btn_quick_start"), shown("btn_movable_tolls")})
      EXPECT_THAT(hiddenBy(button), IsEmpty()) << button->name();
    picture("bankrupt");
  });
}

TEST_F(PanelRoom, WhatStandsBelowAnOpenCardLeavesThePanelsFree) {
  sitDown();
  myTurn("138,0,138,0");
  onEachShape([this] {
    for (const size_t place : {0, 1, 2}) {
      touch(place);
      EXPECT_THAT(hiddenBy(shown(place == 1 ? "btn_use" : "SB")), IsEmpty()) << place;
      if (place == 1) EXPECT_THAT(hiddenBy(shown("SKILLCARD_POPUP_DESC_TOOLTIP", "left_bg")), IsEmpty());
      picture("open_card");
      touch(place);
    }
  });
}

TEST_F(PanelRoom, TheButtonsOfAThemesMapLeaveThePanelsFree) {
  std::string buffs;
  for (const char* id : {"1", "2", "3", "4"})
    buffs += text::format(
        "ADD_BUFF_TO_CHAR playerID={0} targetPlayerID={0} triggerPlayerID={0} buffType=31 "
        "buffValue=50 turnCount=2 causeType=907\n",
        id);
  begin("room seats=4 mapID=134\nGIVE_TURN toId=2 remainedCycle=9\n" + buffs + "wait 3");
  onEachShape([this] {
    for (const char* panel : {"HUD_02", "HUD_03", "HUD_04"})
      EXPECT_THAT(hiddenBy(shown(panel, "scroll_btn_point_badge/INGAME_BTN_SCHOOL_BADGE/face/btn_theme")),
                  testing::ElementsAre("face/btn_theme"))
          << panel;
    picture("theme_buttons");
  });
}

TEST_F(PanelRoom, ACharactersCardLeavesThePanelsFree) {
  sitDown("room seats=2\nmap ingameSkillHud=1", "character.iteminfo_char_ID=4 character.grade=6");
  myTurn();
  tap("btn_character_skill");
  pass(0.4);
  onEachShape([this] { EXPECT_THAT(hiddenBy(shown("btn_use")), IsEmpty()); });
  play("GIVE_TURN playerID=1 toId=2 diceNum=2 remainedCycle=19\nPAUSE_TURN playerID=2 bIs=false");
  onEachShape([this] {
    EXPECT_THAT(hiddenBy(shown("SB")), IsEmpty());
    picture("character_waits");
  });
}

}  // namespace
