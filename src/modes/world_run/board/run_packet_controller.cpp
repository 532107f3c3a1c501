/*
 * Turns the server's messages about the run into queued routines and plays them one at a time, so
 * that what one message awaits is over before the next one changes the run. The routines write the
 * shared state behind ownRun() and drive the board, the character and the screen through
 * RunController, its events and RunDirectionCtrl. created() has to find these two before started()
 * subscribes and starts the loop. A cleared floor takes a second path beside the queue: it is kept
 * in the game state and applied from there when another scene is open.
 */
#include "modes/world_run/board/run_packet_controller.h"

#include "app/game_global.h"
#include "core/sound_manager.h"
#include "engine/broker.h"
#include "engine/log.h"
#include "modes/world_run/board/block_run.h"
#include "modes/world_run/board/character_run_ctrl.h"
#include "modes/world_run/board/run_controller.h"
#include "modes/world_run/board/run_direction_ctrl.h"
#include "modes/world_run/board/run_mission_item.h"
#include "modes/world_run/board/world_map_run_ctrl.h"
#include "modes/world_run/shared/world_run_manager.h"
#include "net/game/dispatch.h"
#include "ui/awaited_motions.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/scene_watch.h"

using engine::Routine;
using EState = RunController::EState;
using ETiming = RunDirectionCtrl::ETiming;
using Direction = WORLD_RUN_DIRECTION;
using Mission = MISSION_RUN_INFO::Mission;
using Type = BLOCK_RUN_INFO::Type;

namespace {

const engine::ComponentClass<RunPacketController> registered{"RunPacketController"};

constexpr double beforeNextMove = 0.2, afterWarpClip = 0.01;
// Four rounds of the ring, the longest walk that is accepted in either direction.
constexpr int32_t mostSteps = 4 * USER_WORLD_RUN_INFO_RX::blockCount;

// The first of its kind: cards of one kind are all the same.
void takeFromHand(CARD_RUN_DATA card) {
  // One call takes away one card, even if the hand holds two equal ones; a card that is not in the
  // hand changes nothing.
  auto& hand = ownRun().cardRunDatas;
  if (const auto found = std::ranges::find(hand, card); found != hand.end()) hand.erase(found);
}

// A floor that was reached counts also when the player was called away before the board has shown it.
struct ReachedFloor {
  // Empty when no floor waits to be applied. A newer message replaces an older one.
  std::optional<P_GC_WORLD_RUN_CLEAR_MISSION> unshown;
};
// On the board this does nothing and leaves the message for the queued routine to show. Elsewhere
// the exchange empties it before it is used, so that one message is applied once.
void enterFloorElsewhere() {
  if (global().isIn(GameGlobal::SCENE::SCENE_RUN)) return;
  const auto told = std::exchange(gameState<ReachedFloor>().unshown, {});
  if (!told) return;
  // The same step as in P_GC_WORLD_RUN_CLEAR_MISSION_Update: a told rank of 3 starts rank 4.
  worldRun().Initialize_Rank(told->rank + 1);
  ownRun().Initialize(told->worldRunData);
}
// Stored even while the board is open, because the queue may not get to this message before the
// player leaves.
const net::OnMessage reached{[](const P_GC_WORLD_RUN_CLEAR_MISSION& told) {
  gameState<ReachedFloor>().unshown = told;
  enterFloorElsewhere();
}};
// The second chance: when the scene has changed with a floor still unshown, it is applied now.
const SceneWatch elsewhere{[](SceneMessageEx&) { enterFloorElsewhere(); }};

}  // namespace

// --- one after the other

template <class Message>
void RunPacketController::plays(Routine (RunPacketController::*update)(Message)) {
  // The entry keeps its own copy of the packet, since the reference need not outlive this
  // callback. The update method takes it by value once more, so its coroutine does not depend on
  // the entry's copy either.
  on<Message>(*this, [this, update](const Message& packet) {
    packetQueue_.push_back({Message::ID, [this, update, packet] { return (this->*update)(packet); }});
  });
}

// RunController has to be on the same object already, while RunDirectionCtrl is added if it is
// missing.
void RunPacketController::created() {
  runCtrl_ = object().get<RunController>();
  runDirectionCtrl_ = object().getOrAdd<RunDirectionCtrl>();
}

// A message type is played only if it has its line here. The type to listen for is deduced from
// the method's parameter.
void RunPacketController::started() {
  plays(&RunPacketController::P_GC_WORLD_RUN_GET_CARD_Update);
  plays(&RunPacketController::P_GC_WORLD_RUN_USE_CARD_Update);
  plays(&RunPacketController::P_GC_WORLD_RUN_REMOVE_CARD_Update);
  plays(&RunPacketController::P_GC_WORLD_RUN_CHANGE_CARD_Update);
  plays(&RunPacketController::P_GC_WORLD_RUN_MOVE_Update);
  plays(&RunPacketController::P_GC_WORLD_RUN_TELEPORT_Update);
  plays(&RunPacketController::P_GC_WORLD_RUN_HALFHALF_BLOCK_Update);
  plays(&RunPacketController::P_GC_WORLD_RUN_GET_ITEM_Update);
  plays(&RunPacketController::P_GC_REFRESH_CLEAR_MISSION_Update);
  plays(&RunPacketController::P_GC_WORLD_RUN_RESET_MISSION_Update);
  plays(&RunPacketController::P_GC_WORLD_RUN_CLEAR_MISSION_Update);
  plays(&RunPacketController::P_GC_WORLD_RUN_TURN_END_Update);
  // Only those errors are published that concern the run.
  engine::Broker::common().listen<P_GC_ERROR>(*this, [this](const P_GC_ERROR& error) {
    // Errors wait in the same queue, so the state returns to Idle only after the messages that
    // came before have been played.
    packetQueue_.push_back({P_GC_ERROR::ID, [this, error] { return P_GC_WORLD_RUN_ERROR_Update(error); }});
  });
  start(ExcutePacket(), "ExcutePacket");
}

// Runs until it is cancelled. Both an empty queue and a finished message lead to the next frame,
// so at most one message is begun per frame.
Routine RunPacketController::ExcutePacket() {
  for (;; co_await engine::nextFrame()) {
    if (packetQueue_.empty()) continue;
    // Moved out and popped before it plays: the routine then sees at the front what follows it,
    // which restBetweenMoves() relies on. The local also keeps the callable alive while its
    // routine runs.
    const Waiting next = std::move(packetQueue_.front());
    packetQueue_.pop_front();
    engine::log("UpdatePacket : " + net::messageName(next.id));
    // What can't be played is left out; the run goes on with the next message.
    try {
      co_await next.play();
    } catch (const engine::Cancelled&) {
      // Has to pass through; the handler below would otherwise swallow the cancellation and the
      // loop would go on.
      throw;
    } catch (...) {
      engine::logCaught(net::messageName(next.id).c_str());
    }
  }
}

// --- cards

Routine RunPacketController::P_GC_WORLD_RUN_GET_CARD_Update(P_GC_WORLD_RUN_GET_CARD packet) {
  // The card joins the hand before the events go out, so that their listeners already find it
  // there.
  ownRun().cardRunDatas.push_back(packet.cardRunData);
  runCtrl_->events.powerChanged();
  // Only a card from BLOCK_ANGEL holds up the queue until its event has been played; for others
  // the next message may follow at once.
  if (packet.eDirection == Direction::BLOCK_ANGEL)
    co_await runCtrl_->events.luckyCardDrawn(packet.cardRunData);
  else
    runCtrl_->events.cardDrawn(packet.cardRunData);
  runCtrl_->events.reachGrows(packet.cardRunData);
}

Routine RunPacketController::P_GC_WORLD_RUN_USE_CARD_Update(P_GC_WORLD_RUN_USE_CARD packet) {
  // A new card starts a new count of moves, which P_GC_REFRESH_CLEAR_MISSION_Update raises.
  comboMoveCharacterCount_ = 0;
  takeFromHand(packet.cardRunData);
  runCtrl_->ShowBlockFocusEffect();
  if (const CARD_RUN_INFO* card = run::cardInfo(packet.cardRunData.cardRunInfoID);
      card && run::isMovable(*card))
    SoundManager::PlayEffect("Run_15_MoveCard");
  runCtrl_->events.cardUsed(packet.cardRunData);
  runCtrl_->RemoveCharacterArrow();
  co_return;
}

Routine RunPacketController::P_GC_WORLD_RUN_REMOVE_CARD_Update(P_GC_WORLD_RUN_REMOVE_CARD packet) {
  // With -1 the server says that no card was dropped: a toast tells it and the hand stays as it
  // is.
  if (packet.cardRunData.cardRunInfoID == -1) {
    PopupManager::ShowToastByStringManager("worldrun_no_dump_card");
    co_return;
  }
  takeFromHand(packet.cardRunData);
  co_await runCtrl_->events.cardRemoved(packet.cardRunData);
}

Routine RunPacketController::P_GC_WORLD_RUN_CHANGE_CARD_Update(P_GC_WORLD_RUN_CHANGE_CARD packet) {
  // Awaited before the hand is cleared, so that the old cards are still in the data while they are
  // swapped.
  co_await runCtrl_->events.handSwapped();
  ownRun().cardRunDatas.clear();
  // Read before it is overwritten, because listeners get the difference: from 2 to 5 they are told
  // 3, and from 5 to 2 they are told -3.
  const int32_t before = ownRun().powerCount;
  ownRun().powerChargeTime = packet.powerChargeTime;
  ownRun().powerCount = packet.powerCount;
  runCtrl_->events.powerGained(packet.powerCount - before);
}

// --- ways

Routine RunPacketController::restBetweenMoves() const {
  // The message being played has already left the queue, so the front is the one after it. The
  // pause is made only if that is another move or teleport; anything else follows without delay.
  if (packetQueue_.empty()) co_return;
  const int32_t next = packetQueue_.front().id;
  if (next == P_GC_WORLD_RUN_MOVE::ID || next == P_GC_WORLD_RUN_TELEPORT::ID)
    co_await engine::seconds(beforeNextMove);
}

Routine RunPacketController::P_GC_WORLD_RUN_MOVE_Update(P_GC_WORLD_RUN_MOVE packet) {
  // Comes before the checks, so that a message with distance 0 still shows its direction although
  // nobody walks.
  co_await runDirectionCtrl_->PlayDirection(packet.eDirection, ETiming::BeforeMove, packet.distance);
  if (packet.distance == 0) co_return;
  if (!run::isOnRing(packet.characterCurrentIndex)) co_return;
  if (packet.distance > mostSteps || packet.distance < -mostSteps) {
    engine::logError("nobody walks " + std::to_string(packet.distance) + " blocks");
    co_return;
  }
  // The data names the goal before the first step, because the destination mark below is attached
  // to the current block of the data, not to where the character still stands.
  ownRun().currentcharacterBlockIndex = packet.characterCurrentIndex;
  runCtrl_->start(runCtrl_->AttachDestMarkToRegion(runCtrl_->GetCurrentBlockRun()), "AttachDestMarkToRegion");
  if (packet.byCard) co_await runCtrl_->events.stepsShown(packet.distance);
  // The sign chooses the way: 3 walks forward and -3 backward, and the negative number is handed
  // on as it is.
  if (packet.distance > 0)
    co_await runCtrl_->DirectionMoveForward(packet.distance);
  else
    co_await runCtrl_->DirectionMoveBackward(packet.distance);
  // The server has the last word on the place. If it names block 7 but the steps ended on 6, the
  // character is put on 7, so that board and data agree before the block is reported as reached.
  if (const auto walker = runCtrl_->_characterRunCtrl;
      walker && walker->CurrentBlockID() != packet.characterCurrentIndex) {
    engine::logError("a walk of " + std::to_string(packet.distance) + " does not end on block " +
                     std::to_string(packet.characterCurrentIndex));
    runCtrl_->Teleport(packet.characterCurrentIndex);
  }
  runCtrl_->events.blockReached(runCtrl_->GetCurrentBlockRun());
  co_await runDirectionCtrl_->PlayDirection(packet.eDirection, ETiming::AfterMove);
  co_await runCtrl_->ShowMissionNumberItemTwinkle();
  co_await restBetweenMoves();
}

Routine RunPacketController::P_GC_WORLD_RUN_TELEPORT_Update(P_GC_WORLD_RUN_TELEPORT packet) {
  if (!run::isOnRing(packet.targetBlockIndex)) co_return;
  co_await runDirectionCtrl_->PlayDirection(packet.eDirection, ETiming::BeforeTeleport);
  // Taken before the index changes, since the direction at BeforeWrapClose needs the block that
  // was left.
  const auto preBlockRun = runCtrl_->GetCurrentBlockRun();
  ownRun().currentcharacterBlockIndex = packet.targetBlockIndex;
  runCtrl_->start(runCtrl_->AttachDestMarkToRegion(runCtrl_->GetCurrentBlockRun()), "AttachDestMarkToRegion");
  const auto walker = runCtrl_->_characterRunCtrl;
  // Without a character the clips are left out, but the data, the marks and the directions go on
  // as usual.
  if (walker) {
    walker->ingameCharacter()->ActivePlayAni(false);
    co_await walker->ForcePlayAniAsync("warp_open");
  }
  co_await engine::seconds(afterWarpClip);
  // The jump lies between warp_open and warp_close, so the change of place falls between the two
  // clips.
  runCtrl_->Teleport(packet.targetBlockIndex);
  co_await runDirectionCtrl_->PlayDirection(packet.eDirection, ETiming::BeforeWrapClose, 0, preBlockRun);
  runCtrl_->start(runCtrl_->DetachDestMarkFromRegion(), "DetachDestMarkFromRegion");
  if (walker) {
    walker->ingameCharacter()->ActivePlayAni(false);
    co_await walker->ForcePlayAniAsync("warp_close");
    walker->ingameCharacter()->ActivePlayAni(true);
  }
  co_await engine::seconds(afterWarpClip);
  // A teleport by BLOCK_TELEPORT does not report its target block as reached; one with another
  // direction does.
  if (packet.eDirection != Direction::BLOCK_TELEPORT)
    runCtrl_->events.blockReached(runCtrl_->GetCurrentBlockRun());
  co_await runDirectionCtrl_->PlayDirection(packet.eDirection, ETiming::AfterTeleport);
  co_await runCtrl_->ShowMissionNumberItemTwinkle();
  co_await restBetweenMoves();
}

Routine RunPacketController::P_GC_WORLD_RUN_HALFHALF_BLOCK_Update(P_GC_WORLD_RUN_HALFHALF_BLOCK packet) {
  if (!run::isOnRing(packet.blockIndex)) co_return;
  if (!run::blockInfo(packet.changedBlockId)) {  // the block would vanish with the character on it
    engine::logError("no block of the world run is a " + std::to_string(packet.changedBlockId));
    co_return;
  }
  // Stored before the block is made anew, so the change stays in the data even if no block comes
  // back. PlayHalfHalf() later reads the same list.
  ownRun().halfHalfBlocks[packet.blockIndex] = packet.changedBlockId;
  if (const auto block =
          runCtrl_->_worldMapRunCtrl->ReCreateByHalfHalf(packet.blockIndex, packet.changedBlockId))
    block->DirectionHalfHalf();
}

// --- the mission

Routine RunPacketController::P_GC_WORLD_RUN_GET_ITEM_Update(P_GC_WORLD_RUN_GET_ITEM packet) {
  if (!run::isOnRing(packet.blockIndex)) co_return;
  // Has to come first: HideBlockRewardItem() does nothing as long as the reward block does not
  // count as collected.
  ownRun().blockIndexes.push_back(packet.blockIndex);
  if (packet.WorldRunEnumBlock == BLOCK_RUN_INFO::BLOCK::BLOCK_REWARD) {
    runCtrl_->HideBlockRewardItem();
    co_return;
  }
  const auto block = runCtrl_->GetBlockRunByIndex(packet.blockIndex);
  if (!block || !block->_runMissionItem) co_return;
  block->_runMissionItem->Hide(*block);
  co_await runCtrl_->events.itemCollected(block->_runMissionItem->sprite());
}

Routine RunPacketController::P_GC_REFRESH_CLEAR_MISSION_Update(P_GC_REFRESH_CLEAR_MISSION packet) {
  USER_WORLD_RUN_INFO_RX& run = ownRun();
  run.missionPoint = packet.missionPoint;
  run.missionPassStart = packet.missionPassStart;
  run.AddMissionOrderNumber(packet.missionOrderNumber);
  run.missionEradicateDevilBlockIndex = packet.missionEradicateDevilBlockIndex;
  run.missionEradicateDevilCount = packet.missionEradicateDevilCount;
  // From 1 on, the index names the block of a devil. The clip and the hiding concern the item on
  // the character's present block, not the one on the named block.
  if (packet.missionEradicateDevilBlockIndex >= 1) {
    const auto block = runCtrl_->GetCurrentBlockRun();
    if (!block || !block->_runMissionItem) co_return;
    co_await util::WaitAnimation(block->_runMissionItem->ani(), "ani_run_devil_get");
    // Looked up again, because the item may have gone while its clip was awaited.
    if (block->_runMissionItem) block->_runMissionItem->Hide(*block);
    runCtrl_->events.missionGrows();
    // Puts the devil on the block that was stored above. It is not awaited, so the rest of this
    // message does not wait for it.
    runCtrl_->start(runCtrl_->PlayNoHaveMissionItemAsync(), "PlayNoHaveMissionItemAsync");
  }
  ownRun().missionMoveCharacterCount = packet.missionMoveCharacterCount;
  if (packet.missionMoveCharacterCount >= 1) {
    // Counts messages, not blocks: three of them after one card report 1, 2 and 3.
    ++comboMoveCharacterCount_;
    runCtrl_->events.moveCounted(comboMoveCharacterCount_);
  }
  runCtrl_->events.missionChanged();
  runCtrl_->eState = EState::Clear;
}

Routine RunPacketController::P_GC_WORLD_RUN_RESET_MISSION_Update(P_GC_WORLD_RUN_RESET_MISSION packet) {
  USER_WORLD_RUN_INFO_RX& run = ownRun();
  const MISSION_RUN_INFO* mission = run.GetMissionInfo();
  if (!mission) co_return;
  // A reset for another kind of mission leaves the data alone and only has the display refreshed.
  if (packet.missionType != mission->mission) {
    runCtrl_->events.missionChanged();
    co_return;
  }
  // The items are shown before the erasing, because PlayHaveMissionItemAsync() goes through
  // blockIndexes and would find nothing afterwards. Blocks of other types stay collected.
  const auto bringBack = [&](Type type) {  // what was collected lies on its blocks again
    runCtrl_->PlayHaveMissionItemAsync();
    std::erase_if(run.blockIndexes, [&](int32_t index) {
      const BLOCK_RUN_INFO* block = run.GetBlockInfo(index);
      return block && block->type == type;
    });
  };
  switch (packet.missionType) {
    case Mission::Key:
      // With -1 there is no key to bring back, and only the display is refreshed.
      if (packet.blockIndex != -1) {
        const auto block = runCtrl_->GetBlockRunByIndex(packet.blockIndex);
        if (!block || !block->_runMissionItem) co_return;
        RunMissionItem& item = *block->_runMissionItem;
        item.SetActive(true);
        item.start(item.PlayStart(block), "PlayStart");
        if (const auto found = std::ranges::find(run.blockIndexes, packet.blockIndex);
            found != run.blockIndexes.end())
          run.blockIndexes.erase(found);
      }
      break;
    case Mission::Point:
      bringBack(Type::Point);
      run.missionPoint = 0;
      break;
    case Mission::Number:
      bringBack(Type::Number);
      // Filled with zeros instead of cleared, so the list keeps its length.
      std::ranges::fill(run.missionOrderNumbers, 0);
      break;
    case Mission::EradicateDevil:
      run.missionEradicateDevilCount = 0;
      break;
    case Mission::MoveCharacter:
      run.missionMoveCharacterCount = 0;
      break;
    default:
      break;
  }
  runCtrl_->events.missionChanged();
}

Routine RunPacketController::P_GC_WORLD_RUN_CLEAR_MISSION_Update(P_GC_WORLD_RUN_CLEAR_MISSION packet) {
  worldRun().Initialize_Rank(packet.rank + 1);
  // Lets the running show and a reward toast end first. Messages that come meanwhile stay in the
  // queue behind this one.
  co_await engine::until([this] {
    return !runCtrl_->isFlag && !PopupManager::GetPopupRoot(PopupType::INGAME_POPUP_EVENT_TOAST);
  });
  runCtrl_->events.missionCleared();
  // Follows the event, so that listeners to missionCleared still find the old floor's data.
  ownRun().Initialize(packet.worldRunData);
  // The floor has been applied now. If it stayed, leaving the scene would initialize the run from
  // this message again and undo what was played since.
  gameState<ReachedFloor>() = {};
  if (runCtrl_->_characterRunCtrl) co_await runCtrl_->_characterRunCtrl->PlayAsync("win", true);
}

Routine RunPacketController::P_GC_WORLD_RUN_TURN_END_Update(P_GC_WORLD_RUN_TURN_END packet) {
  ownRun().turn = packet.turn;
  const auto block = runCtrl_->GetCurrentBlockRun();
  const bool isBad = block && block->disturbs();
  if (runCtrl_->_characterRunCtrl) runCtrl_->_characterRunCtrl->PlayAsync(isBad ? "bad" : "in_turn", true);
  runCtrl_->events.turnEnds();
  // Opens the board for touches again, as RunController::update() takes them only while Idle.
  runCtrl_->eState = EState::Idle;
  co_return;
}

// A refused request brings no turn end of its own here, so the state is set back to Idle for the
// player to go on.
Routine RunPacketController::P_GC_WORLD_RUN_ERROR_Update(P_GC_ERROR) {
  runCtrl_->eState = EState::Idle;
  co_return;
}
