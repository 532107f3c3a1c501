// What happens in a run, for the screen that lies over the board. The board and its messages know nothing of
// that screen's widgets: each of them listens to what concerns it, and tells the run where things are.
//
//   RunController& run = *RunController::current();
//   run.events.cardUsed.listen(*this, &UIRunCardController::RemoveSelectedCard);
//   run.hud.drawButton = button.object();
//
// Where an event is awaited, the next message waits until whatever the listeners began has ended.
#pragma once

#include "engine/draw.h"
#include "engine/event.h"
#include "net/messages/world_run.h"

class BlockRun;

struct RunEvents {
  // --- stages
  engine::Event<> stageSetUp;          // while the screen is still covered: all parts change to the new stage
  engine::Event<int32_t> stageBegins;  // with its mission's id, which is announced
  engine::Event<> missionChanged;      // its counter changes
  engine::Event<> missionGrows;        // plays the title's clip "ani_run_title"
  engine::Event<int32_t> moveCounted;  // how many in a row; plays "ani_run_move_title"
  engine::Event<> turnEnds;            // the marks show where the cards lead from here
  // Shows the result, which leads on to NextStage. `worldRun()` still has the stage that was cleared.
  engine::Event<> missionCleared;

  // --- cards; but for `handSwapped`, `worldRun()` has changed before
  engine::Event<CARD_RUN_DATA> cardDrawn;
  engine::Event<CARD_RUN_DATA> luckyCardDrawn;  // from an angel's block. Awaited
  engine::Event<CARD_RUN_DATA> reachGrows;      // a mark shows where this card leads
  engine::Event<CARD_RUN_DATA> cardUsed;
  engine::Event<CARD_RUN_DATA> cardRemoved;  // by a block. Awaited
  engine::Event<> handSwapped;               // all cards fly to the draw button. Awaited
  engine::Event<int32_t> powerGained;        // in exchange for the hand; may be 0 or less
  engine::Event<> powerChanged;
  engine::Event<int32_t> stepsShown;  // of the card that moves the character. Awaited

  // --- the board
  engine::Event<engine::Ref<BlockRun>> blockReached;  // its alert is shown
  engine::Event<engine::Ref<BlockRun>> blockTouched;  // what it does is shown
  // A picked-up thing flies to the mission's counter, where "ani_run_title" greets it. Awaited
  engine::Event<engine::SpritePtr> itemCollected;
};

struct RunHud {
  engine::Ref<engine::Object> center;        // effects over the board
  engine::Ref<engine::Object> effects;       // effects as large as the screen
  engine::Ref<engine::Object> missionCount;  // the number of the mission
  engine::Ref<engine::Object> drawButton;
  std::function<bool()> hasLiftedCard;  // a touch then puts the card back and asks about no block
};
