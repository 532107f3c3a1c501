/*
 * Keeps one pending answer for the players of this device and gives it once the match is calm. The
 * messages that the controller has played reach note(), which stores the fitting controller call;
 * a later message may replace it. update() lets the thinking time pass and then makes the call
 * once. The choices draw from one seeded generator, so an added or dropped draw changes those that
 * follow.
 */
#include "match/local/chance_player.h"

#include "engine/world.h"
#include "match/aiming/target_rules.h"
#include "match/core/calm.h"
#include "match/core/held_cards.h"
#include "match/core/ingame_main.h"
#include "net/messages/match_board.h"
#include "net/messages/match_cards.h"
#include "net/messages/match_money.h"
#include "net/messages/match_turn.h"

namespace {
const engine::ComponentClass<ChancePlayer> registered{"ChancePlayer"};
}

void ChancePlayer::Init(ingame_main& main, uint64_t seed) {
  main_ = &main;
  chance_.seed(seed);
  // note() hears only what is played from here on, so a turn that is already running gets its roll
  // here.
  if (main.IsOwnerTurn() && !main._isPausedTurn) answer_ = [this] { main_->OnDiceButton(0, false); };
  main.played.listen(*this, &ChancePlayer::note);
}

void ChancePlayer::note(const PACKET_GAME_BASE& message) {
  if (!main_->IsLocalPlayer(message.playerID)) return;
  switch (message.type) {
    case P_GC_PAUSE_TURN::ID:
      if (!message.as<P_GC_PAUSE_TURN>().bIs) answer_ = [this] { main_->OnDiceButton(0, false); };
      return;
    case P_GC_SKILL_STATE::ID: {
      // A card can only take the place of an answer that already waits, normally the roll. If the
      // drawn place is restricted, or yes() says no, that answer stays.
      const size_t place = chance_() % Hand::size;
      if (answer_ && message.as<P_GC_SKILL_STATE>().useRestriction[place] == 0 && yes())
        answer_ = [this, place] { useCard(place); };
      return;
    }
    case P_GC_USE_SKILLCARD::ID:  // a refused card leaves the turn as it was
      if (message.as<P_GC_USE_SKILLCARD>().result == P_GC_USE_SKILLCARD::Result::RC_ERROR)
        answer_ = [this] { main_->OnDiceButton(0, false); };
      return;
    case P_GC_TAKE_SKILLCARD::ID:
      if (handOf(*main_, message.playerID).cards.size() > Hand::size)
        answer_ = [this] { main_->OnRemoveSkillCard(static_cast<int32_t>(chance_() % (Hand::size + 1))); };
      return;
    case P_GC_SELECT_PRISON_BREAK_WAY::ID:
      answer_ = [this] { main_->OnPrisonBreak(yes()); };
      return;
    case P_GC_LOAN::ID:
      // Two draws make acceptance likelier: 1/2 + 1/2 * 1/2, or three times in four.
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

void ChancePlayer::useCard(size_t place) {
  const HeldCard& card = *handOf(*main_, main_->ViewerID()).cards.at(place);
  Aim aim;
  // The rows share one aim, so what an earlier row picked is known when the targets of a later one
  // are looked up. A row without targets leaves the aim as it is.
  for (const SKILL_SCRIPT& row : card.CurrentScriptListSkill()) {
    if (!IsPickRow(row)) continue;
    const Targets targets = targetsOf(*main_, row, {.skillType = card.type()}, aim);
    if (!targets.players.empty()) aim.playerId = targets.players[chance_() % targets.players.size()];
    if (!targets.blocks.empty()) aim.blockId = targets.blocks[chance_() % targets.blocks.size()];
  }
  main_->OnUseSkillCard(static_cast<int32_t>(place), card.skillId, aim.blockId, aim.playerId, false, false);
}

void ChancePlayer::update() {
  if (!answer_ || !main_ || !isCalm(*main_)) return;
  thought_ += engine::World::current().time.frame;
  if (thought_ < thinkingTime) return;
  thought_ = 0;
  // Emptied before the call, so that a message which the call brings about can store the next
  // answer without its being lost.
  const auto answer = std::exchange(answer_, {});
  answer();
}
