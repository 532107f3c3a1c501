// Plays what the server tells of the run: one message after the other, each to its end.
#pragma once

#include <deque>

#include "engine/component.h"
#include "engine/routine.h"
#include "net/messages/errors.h"
#include "net/messages/world_run.h"

class RunController;
class RunDirectionCtrl;

// Has to share its object with a RunController, and begins to listen only in started().
class RunPacketController : public engine::Component {
 public:
  void created() override;
  void started() override;

 private:
  using Routine = engine::Routine;

  // The id stands beside the callable so that a waiting message can be named in the log, or
  // recognized as a move, without being played.
  struct Waiting {
    int32_t id;
    std::function<Routine()> play;
  };
  // Defined in the .cpp file, so it can be used only there.
  template <class Message>
  void plays(Routine (RunPacketController::*update)(Message));
  Routine ExcutePacket();
  // Called at the end of a move or teleport, while that message is already off the queue.
  Routine restBetweenMoves() const;

  // --- cards
  Routine P_GC_WORLD_RUN_GET_CARD_Update(P_GC_WORLD_RUN_GET_CARD packet);
  Routine P_GC_WORLD_RUN_USE_CARD_Update(P_GC_WORLD_RUN_USE_CARD packet);
  Routine P_GC_WORLD_RUN_REMOVE_CARD_Update(P_GC_WORLD_RUN_REMOVE_CARD packet);
  Routine P_GC_WORLD_RUN_CHANGE_CARD_Update(P_GC_WORLD_RUN_CHANGE_CARD packet);
  // --- ways
  Routine P_GC_WORLD_RUN_MOVE_Update(P_GC_WORLD_RUN_MOVE packet);
  Routine P_GC_WORLD_RUN_TELEPORT_Update(P_GC_WORLD_RUN_TELEPORT packet);
  Routine P_GC_WORLD_RUN_HALFHALF_BLOCK_Update(P_GC_WORLD_RUN_HALFHALF_BLOCK packet);
  // --- the mission
  Routine P_GC_WORLD_RUN_GET_ITEM_Update(P_GC_WORLD_RUN_GET_ITEM packet);
  Routine P_GC_REFRESH_CLEAR_MISSION_Update(P_GC_REFRESH_CLEAR_MISSION packet);
  Routine P_GC_WORLD_RUN_RESET_MISSION_Update(P_GC_WORLD_RUN_RESET_MISSION packet);
  Routine P_GC_WORLD_RUN_CLEAR_MISSION_Update(P_GC_WORLD_RUN_CLEAR_MISSION packet);
  Routine P_GC_WORLD_RUN_TURN_END_Update(P_GC_WORLD_RUN_TURN_END packet);
  Routine P_GC_WORLD_RUN_ERROR_Update(P_GC_ERROR packet);

  engine::Ref<RunController> runCtrl_;
  engine::Ref<RunDirectionCtrl> runDirectionCtrl_;
  // The front is played next; the message that is being played is no longer in here.
  std::deque<Waiting> packetQueue_;
  // Rises with a P_GC_REFRESH_CLEAR_MISSION whose missionMoveCharacterCount is at least 1.
  int32_t comboMoveCharacterCount_ = 0;  // since the last card
};
