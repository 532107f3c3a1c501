#include "modes/world_run/board/run_packet_controller.h"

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
#include "ui/replies.h"

using engine::Routine;
using EState = RunController::EState;
using ETiming = RunDirectionCtrl::ETiming;
using Direction = WORLD_RUN_DIRECTION;
using Mission = MISSION_RUN_INFO::Mission;
using Type = BLOCK_RUN_INFO::Type;

namespace {

const engine::ComponentClass<RunPacketController> registered{"RunPacketController"};

constexpr double beforeNextMove = 0.2, afterWarpClip = 0.01;
constexpr int32_t longestWalk = 4 * USER_WORLD_RUN_INFO_RX::blockCount;

USER_WORLD_RUN_INFO_RX& state() { return worldRun().userWorldRunInfo; }

// The first of its kind: cards of one kind are all the same.
void takeFromHand(CARD_RUN_DATA card) {
  auto& hand = state().cardRunDatas;
  if (const auto found = std::ranges::find(hand, card); found != hand.end()) hand.erase(found);
}

}  // namespace

// --- one after the other -----------------------------------------------------------------------------------

template <class Message>
void RunPacketController::plays(Routine (RunPacketController::*update)(Message)) {
  on<Message>(*this, [this, update](const Message& packet) {
    _packetQueue.push_back({Message::ID, [this, update, packet] { return (this->*update)(packet); }});
  });
}

void RunPacketController::created() {
  _runCtrl = object().get<RunController>();
  _runDirectionCtrl = object().getOrAdd<RunDirectionCtrl>();
}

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
    _packetQueue.push_back({P_GC_ERROR::ID, [this, error] { return P_GC_WORLD_RUN_ERROR_Update(error); }});
  });
  start(ExcutePacket(), "ExcutePacket");
}

Routine RunPacketController::ExcutePacket() {
  for (;; co_await engine::nextFrame()) {
    if (_packetQueue.empty()) continue;
    const Waiting next = std::move(_packetQueue.front());
    _packetQueue.pop_front();
    engine::log("UpdatePacket : " + net::messageName(next.id));
    // What can't be played is left out; the run goes on with the next message.
    try {
      co_await next.play();
    } catch (const engine::Cancelled&) {
      throw;
    } catch (...) {
      engine::logCaught(net::messageName(next.id).c_str());
    }
  }
}

// --- cards -------------------------------------------------------------------------------------------------

Routine RunPacketController::P_GC_WORLD_RUN_GET_CARD_Update(P_GC_WORLD_RUN_GET_CARD packet) {
  state().cardRunDatas.push_back(packet.cardRunData);
  _runCtrl->events.powerChanged();
  if (packet.eDirection == Direction::BLOCK_ANGEL)
    co_await _runCtrl->events.luckyCardDrawn(packet.cardRunData);
  else
    _runCtrl->events.cardDrawn(packet.cardRunData);
}

Routine RunPacketController::P_GC_WORLD_RUN_USE_CARD_Update(P_GC_WORLD_RUN_USE_CARD packet) {
  comboMoveCharacterCount = 0;
  takeFromHand(packet.cardRunData);
  _runCtrl->ShowBlockFocusEffect();
  if (const CARD_RUN_INFO* card = run::cardInfo(packet.cardRunData.cardRunInfoID);
      card && run::isMovable(*card))
    SoundManager::PlayEffect("Run_15_MoveCard");
  _runCtrl->events.cardUsed(packet.cardRunData);
  _runCtrl->RemoveCharacterArrow();
  co_return;
}

Routine RunPacketController::P_GC_WORLD_RUN_REMOVE_CARD_Update(P_GC_WORLD_RUN_REMOVE_CARD packet) {
  if (packet.cardRunData.cardRunInfoID == -1) {
    PopupManager::ShowToastByStringManager("worldrun_no_dump_card");
    co_return;
  }
  takeFromHand(packet.cardRunData);
  co_await _runCtrl->events.cardRemoved(packet.cardRunData);
}

Routine RunPacketController::P_GC_WORLD_RUN_CHANGE_CARD_Update(P_GC_WORLD_RUN_CHANGE_CARD packet) {
  co_await _runCtrl->events.handSwapped();
  state().cardRunDatas.clear();
  const int32_t before = state().powerCount;
  state().powerChargeTime = packet.powerChargeTime;
  state().powerCount = packet.powerCount;
  _runCtrl->events.powerGained(packet.powerCount - before);
}

// --- ways --------------------------------------------------------------------------------------------------

Routine RunPacketController::restBetweenMoves() const {
  if (_packetQueue.empty()) co_return;
  const int32_t next = _packetQueue.front().id;
  if (next == P_GC_WORLD_RUN_MOVE::ID || next == P_GC_WORLD_RUN_TELEPORT::ID)
    co_await engine::seconds(beforeNextMove);
}

Routine RunPacketController::P_GC_WORLD_RUN_MOVE_Update(P_GC_WORLD_RUN_MOVE packet) {
  co_await _runDirectionCtrl->PlayDirection(packet.eDirection, ETiming::BeforeMove, packet.distance);
  if (packet.distance == 0) co_return;
  if (!run::isOnRing(packet.characterCurrentIndex)) co_return;
  if (packet.distance > longestWalk || packet.distance < -longestWalk) {
    engine::logError("nobody walks " + std::to_string(packet.distance) + " blocks");
    co_return;
  }
  state().currentcharacterBlockIndex = packet.characterCurrentIndex;
  _runCtrl->start(_runCtrl->AttachDestMarkToRegion(_runCtrl->GetCurrentBlockRun()), "AttachDestMarkToRegion");
  if (packet.byCard) co_await _runCtrl->events.stepsShown(packet.distance);
  if (packet.distance > 0)
    co_await _runCtrl->DirectionMoveForward(packet.distance);
  else
    co_await _runCtrl->DirectionMoveBackward(packet.distance);
  if (const auto walker = _runCtrl->_characterRunCtrl;
      walker && walker->CurrentBlockID() != packet.characterCurrentIndex) {
    engine::logError("a walk of " + std::to_string(packet.distance) + " does not end on block " +
                     std::to_string(packet.characterCurrentIndex));
    _runCtrl->Teleport(packet.characterCurrentIndex);
  }
  _runCtrl->events.blockReached(_runCtrl->GetCurrentBlockRun());
  co_await _runDirectionCtrl->PlayDirection(packet.eDirection, ETiming::AfterMove);
  co_await _runCtrl->ShowMissionNumberItemTwinkle();
  co_await restBetweenMoves();
}

Routine RunPacketController::P_GC_WORLD_RUN_TELEPORT_Update(P_GC_WORLD_RUN_TELEPORT packet) {
  if (!run::isOnRing(packet.targetBlockIndex)) co_return;
  co_await _runDirectionCtrl->PlayDirection(packet.eDirection, ETiming::BeforeTeleport);
  const auto preBlockRun = _runCtrl->GetCurrentBlockRun();
  state().currentcharacterBlockIndex = packet.targetBlockIndex;
  _runCtrl->start(_runCtrl->AttachDestMarkToRegion(_runCtrl->GetCurrentBlockRun()), "AttachDestMarkToRegion");
  const auto walker = _runCtrl->_characterRunCtrl;
  if (walker) {
    walker->ingameCharacter()->ActivePlayAni(false);
    co_await walker->ForcePlayAniAsync("warp_open");
  }
  co_await engine::seconds(afterWarpClip);
  _runCtrl->Teleport(packet.targetBlockIndex);
  co_await _runDirectionCtrl->PlayDirection(packet.eDirection, ETiming::BeforeWrapClose, 0, preBlockRun);
  _runCtrl->start(_runCtrl->DetachDestMarkFromRegion(), "DetachDestMarkFromRegion");
  if (walker) {
    walker->ingameCharacter()->ActivePlayAni(false);
    co_await walker->ForcePlayAniAsync("warp_close");
    walker->ingameCharacter()->ActivePlayAni(true);
  }
  co_await engine::seconds(afterWarpClip);
  if (packet.eDirection != Direction::BLOCK_TELEPORT)
    _runCtrl->events.blockReached(_runCtrl->GetCurrentBlockRun());
  co_await _runDirectionCtrl->PlayDirection(packet.eDirection, ETiming::AfterTeleport);
  co_await _runCtrl->ShowMissionNumberItemTwinkle();
  co_await restBetweenMoves();
}

Routine RunPacketController::P_GC_WORLD_RUN_HALFHALF_BLOCK_Update(P_GC_WORLD_RUN_HALFHALF_BLOCK packet) {
  if (!run::isOnRing(packet.blockIndex)) co_return;
  if (!run::blockInfo(packet.changedBlockId)) {  // it would vanish with the character on it
    engine::logError("no block of the world run is a " + std::to_string(packet.changedBlockId));
    co_return;
  }
  state().halfHalfBlocks[packet.blockIndex] = packet.changedBlockId;
  if (const auto block =
          _runCtrl->_worldMapRunCtrl->ReCreateByHalfHalf(packet.blockIndex, packet.changedBlockId))
    block->DirectionHalfHalf();
}

// --- the mission -------------------------------------------------------------------------------------------

Routine RunPacketController::P_GC_WORLD_RUN_GET_ITEM_Update(P_GC_WORLD_RUN_GET_ITEM packet) {
  if (!run::isOnRing(packet.blockIndex)) co_return;
  state().blockIndexes.push_back(packet.blockIndex);
  if (packet.WorldRunEnumBlock == BLOCK_RUN_INFO::BLOCK::BLOCK_REWARD) {
    _runCtrl->HideBlockRewardItem();
    co_return;
  }
  const auto block = _runCtrl->GetBlockRunByIndex(packet.blockIndex);
  if (!block || !block->_runMissionItem) co_return;
  block->_runMissionItem->Hide(*block);
  co_await _runCtrl->events.itemCollected(block->_runMissionItem->sprite());
}

Routine RunPacketController::P_GC_REFRESH_CLEAR_MISSION_Update(P_GC_REFRESH_CLEAR_MISSION packet) {
  USER_WORLD_RUN_INFO_RX& run = state();
  run.missionPoint = packet.missionPoint;
  run.missionPassStart = packet.missionPassStart;
  run.AddMissionOrderNumber(packet.missionOrderNumber);
  run.missionEradicateDevilBlockIndex = packet.missionEradicateDevilBlockIndex;
  run.missionEradicateDevilCount = packet.missionEradicateDevilCount;
  if (packet.missionEradicateDevilBlockIndex >= 1) {
    const auto block = _runCtrl->GetCurrentBlockRun();
    if (!block || !block->_runMissionItem) co_return;
    co_await util::WaitAnimation(block->_runMissionItem->ani(), "ani_run_devil_get");
    if (block->_runMissionItem) block->_runMissionItem->Hide(*block);
    _runCtrl->events.missionGrows();
    _runCtrl->start(_runCtrl->PlayNoHaveMissionItemAsync(), "PlayNoHaveMissionItemAsync");
  }
  state().missionMoveCharacterCount = packet.missionMoveCharacterCount;
  if (packet.missionMoveCharacterCount >= 1) _runCtrl->events.moveCounted(++comboMoveCharacterCount);
  _runCtrl->events.missionChanged();
  _runCtrl->eState = EState::Clear;
}

Routine RunPacketController::P_GC_WORLD_RUN_RESET_MISSION_Update(P_GC_WORLD_RUN_RESET_MISSION packet) {
  USER_WORLD_RUN_INFO_RX& run = state();
  const MISSION_RUN_INFO* mission = run.GetMissionInfo();
  if (!mission) co_return;
  const auto forget = [&](Type type) {
    _runCtrl->PlayHaveMissionItemAsync();
    std::erase_if(run.blockIndexes, [&](int32_t index) {
      const BLOCK_RUN_INFO* block = run.GetBlockInfo(index);
      return block && block->type == type;
    });
  };
  switch (packet.missionType == mission->mission ? packet.missionType : 0) {
    case Mission::Key:
      if (packet.blockIndex != -1) {
        const auto block = _runCtrl->GetBlockRunByIndex(packet.blockIndex);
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
      forget(Type::Point);
      run.missionPoint = 0;
      break;
    case Mission::Number:
      forget(Type::Number);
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
  _runCtrl->events.missionChanged();
}

Routine RunPacketController::P_GC_WORLD_RUN_CLEAR_MISSION_Update(P_GC_WORLD_RUN_CLEAR_MISSION packet) {
  worldRun().Initialize_Rank(packet.rank + 1);
  co_await engine::until([this] { return !_runCtrl->isFlag; });
  _runCtrl->events.missionCleared();
  state().Initialize(packet.worldRunData);
  if (_runCtrl->_characterRunCtrl) co_await _runCtrl->_characterRunCtrl->PlayAsync("win", true);
}

Routine RunPacketController::P_GC_WORLD_RUN_TURN_END_Update(P_GC_WORLD_RUN_TURN_END packet) {
  state().turn = packet.turn;
  const auto block = _runCtrl->GetCurrentBlockRun();
  const bool isBad =
      block && block->_blockRunInfo && block->_blockRunInfo->kind == BLOCK_RUN_INFO::Kind::Disturbance;
  if (_runCtrl->_characterRunCtrl) _runCtrl->_characterRunCtrl->PlayAsync(isBad ? "bad" : "in_turn", true);
  _runCtrl->events.turnEnds();
  _runCtrl->eState = EState::Idle;
  co_return;
}

Routine RunPacketController::P_GC_WORLD_RUN_ERROR_Update(P_GC_ERROR) {
  _runCtrl->eState = EState::Idle;
  co_return;
}
