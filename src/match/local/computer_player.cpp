/*
 * Answers for the computer's seats whatever the rules are waiting for. In each frame update()
 * checks that a computer player is asked and that the controller is idle, lets a random time run
 * down and then calls Decide(), which makes the matching call on the server. Only the time left is
 * kept here, so a decision rests on the board and the money as they are at that moment.
 */
#include "match/local/computer_player.h"

#include "data/records/rows_map.h"
#include "engine/random.h"
#include "engine/world.h"
#include "match/core/ingame_main.h"
#include "match/local/dummy_server.h"

namespace {

using Waiting = dummy_server::Waiting;
const engine::ComponentClass<ComputerPlayer> registered{"ComputerPlayer"};

}  // namespace

void ComputerPlayer::Init(dummy_server& server, ingame_main& main) {
  server_ = &server;
  main_ = &main;
}

void ComputerPlayer::update() {
  // Relies on the order of Waiting: whatever needs a player's answer has to stand behind nextTurn.
  const bool isAsked = server_ && server_->waiting() > Waiting::nextTurn &&
                       MatchPlayers::IsComputer(server_->CurrentPlayerID()) && main_->isIdle();
  if (!isAsked) {
    thinking_ = 0;
    return;
  }
  // Zero means that no time has been drawn yet. When the question goes away, the time is reset,
  // and the next question gets a full one.
  if (thinking_ == 0)  // a roll needs no thought
    thinking_ = server_->waiting() == Waiting::roll ? engine::random::range(0.5F, 1.0F)
                                                    : engine::random::range(1.0F, 2.0F);
  thinking_ -= engine::World::current().time.frame;
  if (thinking_ > 0) return;
  thinking_ = 0;
  Decide();
}

void ComputerPlayer::Decide() {
  const Player& me = main_->ExpectPlayer(server_->CurrentPlayerID());
  switch (server_->waiting()) {
    case Waiting::roll:
      return server_->DiceProcess();
    case Waiting::prison:  // while it is cheap
      return server_->PrisonBreakResultProcess(me.PlayMoney >= 5 * server_->PrisonBreakCharge());
    case Waiting::loan:
      return server_->LoanResultProcess(true);
    case Waiting::buyout:
      return server_->BuyoutResultProcess(wantsToTakeOver(), server_->AskedAbout());
    case Waiting::betting:
      return server_->BettingResultProcess(bet(), server_->AskedAbout());
    case Waiting::crossBlock:
      return server_->CrossBlockProcess(true);
    default:
      return;
  }
}

// Take-overs are few: one is kept for a block that is worth it, or that completes a colour.
bool ComputerPlayer::wantsToTakeOver() const {
  const int64_t me = server_->CurrentPlayerID();
  const BoardBlock& block = main_->ExpectBlock(server_->AskedAbout());
  // Counts the blocks of the group that are not this player's, the one asked about included. With
  // two of three owned, lacking is 1 and the take-over completes the group.
  const auto lacking = std::ranges::count_if(
      main_->GetColorGroup(block.Group()), [&](int32_t id) { return main_->ExpectBlock(id).Owner() != me; });
  constexpr int32_t lastRounds = 8;
  return (block.BlockType() == BoardBlock::BT_DEAL && lacking == 1) || block.Grade() >= 2 ||
         main_->_remainedCycle <= lastRounds;
}

int32_t ComputerPlayer::bet() const {
  const BoardBlock& block = main_->ExpectBlock(server_->AskedAbout());
  const int64_t fee = main_->GetBettingFee(block, 1);
  const int64_t reserve = main_->ExpectPlayer(server_->CurrentPlayerID()).VeyMoney;
  // With a fee of 10,000,000 the toll has to be at least 2,000,000 and the reserve at least
  // 60,000,000; otherwise the answer is 0, which declines.
  const bool isWorthIt = main_->GetBlockCurrentToll(&block) * 5 >= fee;
  return isWorthIt && reserve >= 6 * fee ? 2 : 0;  // both bets cost the same here
}
