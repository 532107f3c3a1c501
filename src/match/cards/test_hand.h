// For tests of the hand and its cards in a scripted match.
#pragma once

#include "data/tables/test_rows.h"
#include "match/cards/skill_card_hud.h"
#include "match/cards/skill_card_view.h"
#include "match/pieces/dice_control.h"
#include "match/script/test_script.h"

// Sets up the hand of seat 1 and offers short ways to act on it. Call sitDown() first: the other
// helpers need a running match. Changes to table rows belong before it, since a card reads its row
// when it is filled.
struct HandOfCards : ScriptedMatch {
  // Seat 1 holds 4, 9 and 24, and has 15 in the deck.
  void sitDown(std::string_view room = "room seats=4", std::string_view more = "") {
    begin(std::string(room) +
          "\nseat 1 _skillCount=3 skillList.skillList[0].iteminfo_skill_ID=4 "
          "skillList.skillList[1].iteminfo_skill_ID=9 skillList.skillList[2].iteminfo_skill_ID=24 "
          "skillList.skillList[3].iteminfo_skill_ID=15 skillList.skillList[3].enchantAbilityID=1 " +
          std::string(more));
  }
  // Gives seat 1 the turn, lifts the pause, sends the restrictions and then waits until the hand
  // has settled.
  void myTurn(std::string_view restrictions = "0,0,0,0", int cycle = 25) {
    play("GIVE_TURN toId=1 diceNum=2 remainedCycle=" + std::to_string(cycle) +
         "\nPAUSE_TURN playerID=1 bIs=false");
    state("useRestriction=" + std::string(restrictions));
    pass(1.2);
  }
  // The transform flags default to 1, and a 0 lets the card at that place transform. Further
  // fields are appended as they are.
  void state(const std::string& fields, const std::string& transforms = "1,1,1,1") {
    play(
        "SKILL_STATE playerID=1 reinforceRestrictionTransform=1,1,1,1 "
        "useRestrictionTransformIgnoreSpecialState=1,1,1,1 useRestrictionTransform=" +
        transforms + ' ' + fields);
  }

  SkillCardHud& hand() const { return *SkillCardHud::of(main()); }
  UIMessageSkillCard& card(size_t place) const { return *hand().cards().at(place); }
  // The cards visible on screen, in the order of their views. held() reads the match's own list,
  // so the two can differ while a card is moving.
  std::vector<int32_t> seen() const {
    std::vector<int32_t> ids;
    for (const auto& one : hand().cards())
      if (one->object().activeInHierarchy()) ids.push_back(one->SkillID());
    return ids;
  }
  std::vector<int32_t> held() const {
    std::vector<int32_t> ids;
    for (const auto& one : handOf(main(), 1).cards) ids.push_back(one->skillId);
    return ids;
  }
  void touch(size_t place) {
    // tap() finds its target by name and the cards share one, so this card gets a unique name for
    // the tap and its usual one back after it.
    card(place).object().setName("touched");
    tap("touched", "main/img_SkillCard/txt_name");
    card(place).object().setName("card");
    pass(0.3);
  }
  // A hidden label reads as empty, so a test can check text and visibility in one go.
  std::string textOf(const UIMessageSkillCard& card, std::string_view part) const {
    const auto label = card.object().findDeep(part);
    return label->activeInHierarchy() ? label->get<widget::Label>()->text() : "";
  }
  static ITEM_SKILLCARD& rowOf(int32_t id) { return edit(*HeldCard{id}.row()); }
  bool isRollLocked() const { return stage()._diceControl->IsRollBtnLock; }
};
