// What happens when a message arrives, and when its turn comes.
#include "app/game_global.h"
#include "match/core/block_buff_handlers.h"
#include "match/core/ingame_main.h"
#include "match/core/leaving.h"
#include "match/core/relay_pull.h"
#include "match/core/theme.h"
#include "net/messages/match_buffs.h"
#include "net/messages/match_talk.h"
#include "net/messages/match_turn.h"
#include "net/messages/message_registry.h"
#include "net/messages/packet_ids.h"

void ingame_main::Receiver(MessagePtr packet) {
  auto* message = packet->asIf<PACKET_GAME_BASE>();
  if (!message) return receiveOther(*packet);
  if (global().isObserverMode) {
    const bool isSnapshot = message->type == Packet_GC::GC_CONTINUE_DATA_INFO;
    // One that comes late or twice must not have the relay send again what followed it.
    if (isSnapshot || message->recordingSeq > ReceivedRecordingSeq)
      ReceivedRecordingSeq = message->recordingSeq;
    state<RelayPull>().saidAt = message->elapsedTimeSinceGameStart / 1000.0;
    if (isSnapshot) {
      const int64_t wholeSeconds = message->elapsedTimeSinceGameStart / 1000;
      ElapsedTimeSinceGameStart = static_cast<float>(wholeSeconds);
    }
  }
  const bool isEnd = message->type == P_GC_GAME_END::ID || message->type == Packet_GC::GC_STORYMODE_END;
  const bool isOwnExit =
      message->type == P_GC_EXIT_PLAY::ID && IsLocalPlayer(message->as<P_GC_EXIT_PLAY>().userId);
  if (isOwnExit && _isGameEnd) return;  // the end has overtaken it, and its result leads out
  if (isOwnExit || (isEnd && !IsWatcher())) endForPlayer(*this);
  if (isOwnExit) {  // whoever hears of its arrival shows the result
    const auto& result = message->as<P_GC_EXIT_PLAY>().playResult;
    keepOwnLoss(result._exp, result._ladderpoint);
  }
  if (const auto arrived = arrived_.find(message->type); arrived != arrived_.end()) arrived->second(*message);

  switch (message->type) {
    case P_GC_EMOTICON::ID:
    case P_GC_INGAME_CHAT::ID:
      return;  // whoever shows it has heard of its arrival
    case P_GC_ADD_BUFF_TO_BLOCK::ID:
    case P_GC_MODIFY_BUFF_FROM_BLOCK::ID:
      PlayNeedHouseEffectAnimation(*this, *message);
      break;
    case P_GC_GIVE_TURN::ID: {
      const auto& turn = message->as<P_GC_GIVE_TURN>();
      _serverRemainedCycle = turn.remainedCycle;
      _serverCurPlayerID = turn.toId;
      break;
    }
    case P_GC_EXIT_PLAY::ID:
      // Who leaves does not wait for what is still to be shown.
      if (isOwnExit) return leave(message->as<P_GC_EXIT_PLAY>().playResult);
      break;
    case P_GC_GAME_END::ID:
      end(message->as<P_GC_GAME_END>());
      break;
    default:
      break;
  }
  _packetQueue.push_back(std::static_pointer_cast<PACKET_GAME_BASE>(packet));
}

// --- playing

void ingame_main::StartPlaying() {
  if (!isRunning()) messageLoop_ = start(DeferredRun(), "DeferredRun");
}

void ingame_main::StopPlaying() {
  stopAll();
  messageLoop_ = {};
  _packetQueue.clear();
  isPlaying_ = _isWaitProcessBankrupt = _isPausedTurnBySkill = false;
  _curDirectionPlayCount = 0;
  for (auto& block : _blocks) block->ClearBlockActions();
  moment(MatchForgotten{});
}

engine::Pending ingame_main::whenPiecePasses(int64_t playerID, int32_t blockId) const {
  const engine::Completion passed;
  ExpectBlock(blockId).AddBlockAction(playerID, [passed] { passed.complete(); });
  return passed;
}

engine::Routine ingame_main::whenOwnersSettled() const {
  co_await engine::until([this] { return _curDirectionPlayCount == 0; });
}

engine::Routine ingame_main::whenBankruptcyShown() const {
  co_await engine::until([this] { return !_isWaitProcessBankrupt; });
}

engine::Routine ingame_main::whenOrAfter(std::function<bool()> test, float seconds) const {
  const float end = ElapsedTimeSinceGameStart + seconds;
  co_await engine::until([&] { return test() || ElapsedTimeSinceGameStart > end; });
}

namespace {

struct SkippedTime {
  double seconds = 0;  // by which a watched match's messages are dated ahead
};

// Who watches sees everything at the pace at which it was played. A message from further ahead than any turn lasts
// is not waited for: the players had a pause, or it is dated wrongly.
engine::Routine whenDue(ingame_main& main, double time) {
  constexpr double longestTurn = 120;
  const auto isFar = [&](double due) { return due - main.ElapsedTimeSinceGameStart > longestTurn; };
  if (isFar(time)) {
    double& skipped = main.state<SkippedTime>().seconds;
    if (time < skipped || isFar(time - skipped)) skipped = time - main.ElapsedTimeSinceGameStart;
    time -= skipped;
  }
  co_await engine::until([&] { return main.ElapsedTimeSinceGameStart >= time; });
}

}  // namespace

engine::Routine ingame_main::DeferredRun() {
  for (;;) {
    isPlaying_ = false;
    co_await engine::until([this] { return !_packetQueue.empty(); });
    if (!global().isInMatch()) {
      _packetQueue.clear();
      co_return;
    }
    isPlaying_ = true;
    std::shared_ptr<PACKET_GAME_BASE> message = std::move(_packetQueue.front());
    _packetQueue.pop_front();
    if (global().isObserverMode) co_await whenDue(*this, message->elapsedTimeSinceGameStart / 1000.0);
    // A routine of its own: an error ends this message only.
    const std::string_view name = messageKind(*message).name;
    co_await start(play(*this, std::move(message)), name);
  }
}
