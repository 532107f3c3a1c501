#include "match/local/chance_player.h"

#include "engine/world.h"
#include "match/core/ingame_main.h"
#include "net/messages/match_board.h"
#include "net/messages/match_money.h"
#include "net/messages/match_turn.h"

namespace {
const engine::ComponentClass<ChancePlayer> registered{"ChancePlayer"};
}

void ChancePlayer::Init(ingame_main& main, uint64_t seed) {
  main_ = &main;
  chance_.seed(seed);
  if (main.IsOwnerTurn() && !main._isPausedTurn) answer_ = [this] { main_->OnDiceButton(0, false); };
  main.played.listen(*this, &ChancePlayer::note);
}

void ChancePlayer::note(const PACKET_GAME_BASE& message) {
  if (!main_->IsLocalPlayer(message.playerID)) return;
  switch (message.type) {
    case P_GC_PAUSE_TURN::ID:
      if (!message.as<P_GC_PAUSE_TURN>().bIs) answer_ = [this] { main_->OnDiceButton(0, false); };
      return;
    case P_GC_SELECT_PRISON_BREAK_WAY::ID:
      answer_ = [this] { main_->OnPrisonBreak(yes()); };
      return;
    case P_GC_LOAN::ID:
      answer_ = [this] { main_->OnUseLoan(yes() || yes(), -1); };
      return;
    case P_GC_BUYOUT::ID:
      answer_ = [this, block = message.as<P_GC_BUYOUT>().blockId] { main_->OnUseBuyout(yes(), block); };
      return;
    case P_GC_BETTING::ID:
      answer_ = [this, block = message.as<P_GC_BETTING>().blockId] {
        main_->OnUseBetting(static_cast<int32_t>(chance_() % 3), block);
      };
      return;
    case P_GC_ON_CROSS_BLOCK::ID:
      answer_ = [this] { main_->OnCrossBlock(yes()); };
      return;
    default:
      return;
  }
}

void ChancePlayer::update() {
  if (!answer_ || !main_ || !main_->isIdle() || main_->_curDirectionPlayCount > 0) return;
  thought_ += engine::World::current().time.frame;
  if (thought_ < thinkingTime) return;
  thought_ = 0;
  std::exchange(answer_, {})();
}
