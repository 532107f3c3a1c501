#include "servers/match/hosted_match.h"

#include "data/records/define.h"
#include "data/records/effect_types.h"
#include "data/records/rows_mode.h"
#include "data/tables/data_manager.h"
#include "net/messages/map_fairy_tale.h"
#include "net/messages/map_raid.h"
#include "net/messages/map_space.h"
#include "net/messages/match_abilities.h"
#include "net/messages/match_board.h"
#include "net/messages/match_cards.h"
#include "net/messages/match_landmarks.h"
#include "net/messages/match_money.h"
#include "net/messages/match_snapshot.h"
#include "net/messages/match_story.h"
#include "net/messages/match_talk.h"
#include "net/messages/match_turn.h"
#include "rules/board/rounding.h"
#include "servers/gambler_season.h"
#include "servers/match/computer_player.h"
#include "servers/match/standing_landmarks.h"
#include "servers/pets.h"
#include "servers/servers.h"
#include "servers/shared_content.h"

namespace servers {

namespace {

using Waiting = BoardRules::Waiting;

constexpr int32_t loaded = 1, ready = 2;  // the first two meetings
constexpr int32_t patience = 2;           // decisions that somebody may miss before auto play begins
constexpr int32_t byStartItem = 3003;     // the cause of a change of owner

// The doubles of a first throw that don't lead straight into prison, by the number on each dice.
std::vector<int32_t> luckyDoubles(const Block& from) {
  std::vector<int32_t> numbers;
  const Block* block = from.NextAtFirst();
  for (int32_t number = 1; number <= 6; ++number) {
    block = block->Next();
    if (block->GetBlockType() != Block::BT_PRISON) numbers.push_back(number);
    block = block->Next();
  }
  return numbers;
}

}  // namespace

// --- going on

void HostedMatch::goOn() {
  servers_.clock.cancel(timer_);
  // Somebody who leaves may be starting the game again.
  if (!servers_.state<SharedContent>().isThere()) return after(0, &HostedMatch::goOn);
  const auto attends = [](const Attendee& one) { return one.isPresent || one.isAway; };
  while (!IsOver() && std::ranges::any_of(attendees_, attends)) {
    if (isMeeting_) {
      if (waitsForMeeting()) return;
      endMeeting();
      continue;
    }
    const Attendee& mover = attendees_[CurrentTurnSlot()];
    const bool rolls = waiting() == Waiting::roll;
    if (waiting() == Waiting::crossBlock) {  // the clients don't ask their players about that
      CrossBlockProcess(true);
    } else if (mover.isPresent && !mover.playsAuto) {
      const double shortTurn = rolls ? shortTurnOf(mover.id) : 0;
      double limit = rolls ? map_.playerTurnLimiTime : map_.normalPopupTime;
      double spare = mover.missedDecisions < patience && isWaitedFor(mover) ? grace : shortGrace;
      if (shortTurn > 0) {  // though the client shows more time
        limit = shortTurn;
        spare = shortGrace;
      }
      lateFrom_ = servers_.clock.running() + limit + grace / 3;
      return after(limit + spare, &HostedMatch::decideForLatecomer);
    } else {
      P_GC_DELAY_TIME thought;
      thought.time = rolls ? 0.7 : 1.5;  // a roll needs no thought
      say(thought, mover.id);
      playForMover();
    }
  }
}

// A slow device takes some seconds more than the others each turn. Who has taken far more holds them up on purpose.
bool HostedMatch::isWaitedFor(const Attendee& one) const {
  return one.delay < meetingTime + unwatchedTurn * meetings_;
}

// Loading may take a device as long as it likes.
double HostedMatch::lateness() const {
  return meetings_ > ready ? std::max(0.0, servers_.clock.running() - lateFrom_) : 0;
}

// Clients that have reported nothing since the meeting before, or whose player has left the app, are not waited
// for. Who was away and shows what they have missed is.
bool HostedMatch::waitsForMeeting() {
  bool isWatched = false, isComplete = true;
  for (const Attendee& one : attendees_) {
    if (!one.isPresent || one.isPaused || one.heardAt < meetings_ - 1 || !isWaitedFor(one)) continue;
    isWatched = true;
    isComplete = isComplete && one.meetings == meetings_;
  }
  if (isWatched && isComplete) return false;
  // Whatever else comes meanwhile, nobody holds the others up for longer.
  const double end = meetingBeganAt_ + (isWatched ? meetingTime : unwatchedTurn);
  after(std::max(end - servers_.clock.running(), 0.0), &HostedMatch::endMeeting);
  return true;
}

void HostedMatch::beginMeeting() {
  ++meetings_;
  isMeeting_ = true;
  meetingBeganAt_ = servers_.clock.running();
  lateFrom_ = HUGE_VAL;  // until the first one has come
}

void HostedMatch::endMeeting() {
  for (Attendee& one : attendees_)
    if (one.isPresent && one.meetings < meetings_) one.delay += lateness();
  if (meetings_ == loaded) {
    applyStartItems();
    return beginMeeting();
  }
  isMeeting_ = false;
  if (meetings_ != ready) return NextTurn();
  tellDiceControl();
  for (const Attendee& one : attendees_) spendThemeGifts(one.id);
  payStartMoney();
  giveStartCities();
  giveFirstTurn();
}

// The client shows the dice control that the server tells, and does not look it up in the tables.
void HostedMatch::tellDiceControl() {
  for (const Attendee& one : attendees_) {
    const int32_t control = diceControlOf(one);
    if (control == 0) continue;
    P_GC_INVOKE_ABILITY told;
    told.targetPlayerID = one.id;
    told.abilityType = Define::ABILITY_TYPE::ABILITY_DICE_CONTROL;
    told.arg = control;
    told.isDiceControlValue = true;
    say(told, one.id);
  }
}

// On two themes the clients begin with something to use. Their rules aren't played here, so it is used up.
void HostedMatch::spendThemeGifts(int64_t playerID) {
  using enum MAP_ABILITY_TYPE::Type;
  if (map_.mapAbilityID == MAT_FAIRY_TALE) {
    const auto wishes = std::make_shared<P_GC_FAIRY_TALE_CONTINUE_INFO>();
    wishes->playerID = playerID;
    wishes->character.currentBlockId = 0;
    wishes->abilityData.usedAbilityIds = {1, 2, 3};
    tellAlone(wishes);
  }
  if (map_.mapAbilityID == MAT_STARWARS || map_.mapAbilityID == MAT_STARWARS_EX) {
    const auto warps = std::make_shared<P_GC_CAN_INSTALL_WARP_COUNT>();
    warps->playerID = playerID;
    tellAlone(warps);
  }
}

void HostedMatch::giveStartCities() {
  for (const Attendee& one : attendees_) {
    if (!one.loadout.beginsWithCity || infoOf(one.id)._isBankrup) continue;
    std::vector<int32_t> free;
    for (const Block& block : Board())
      if (block.GetBlockType() == Block::BT_DEAL && block.GetOwner() == -1) free.push_back(block.GetId());
    if (free.empty()) return;
    Block& city = blockAt(free[draw(static_cast<int32_t>(free.size()))]);
    city.SetOwner(one.id);
    city.SetGrade(1);
    P_GC_CHANGE_BLOCK_OWNER change;
    change.newOwnerID = one.id;
    change.blockID = city.GetId();
    change.grade = city.GetGrade();
    change.causeType = byStartItem;
    say(change, one.id);
  }
}

void HostedMatch::decideForLatecomer() {
  Attendee& mover = attendees_[CurrentTurnSlot()];
  if (waiting() == Waiting::roll && shortTurnOf(mover.id) > 0)
    tellRestriction(mover.id, WAR_RESTRICT_TYPE::TIME_STOP);
  mover.delay += lateness();
  if (++mover.missedDecisions >= patience) return setAutoPlay(*mover.account, true);
  playForMover();
}

// The computer throws the first dice, because the second ones may cost diamonds.
void HostedMatch::playForMover() {
  Attendee& mover = attendees_[CurrentTurnSlot()];
  mover.secondDice.putBack();
  USER_AUTOPLAY_OPTION may = mover.isPerson ? mover.account->state<AutoPlay>().may : everything;
  // Who is only late has not handed over the game. Nothing is spent for them but the loan that keeps them in it.
  if (mover.isPresent && !mover.playsAuto) may = {.autoLoan = may.autoLoan};
  withStartItems([&] { decideAsComputer(*this, may); });
}

void HostedMatch::turnBegins(int64_t from) {
  // The second dice are still in the hand if the last turn ended with a card in place of a throw.
  attendees_[CurrentTurnSlot()].secondDice.putBack();
  tollRaisedBy_ = 0;
  CardRules::turnBegins(from);
  dropGifts();
  raiseLandmarks();
  runLandmarks();
}

int32_t HostedMatch::secondDiceStateOf(int64_t playerID) const {
  return attendees_.at(infoOf(playerID)._slotIndex).secondDice.state();
}

// The start item for a double fixes the dice of the player's first throw, unless a test has fixed them. It waits
// while the player throws the second dice, which follow the gauge.
void HostedMatch::withStartItems(const std::function<void()>& decision) {
  const Attendee& mover = attendees_[CurrentTurnSlot()];
  const bool isDue = mover.loadout.beginsWithDouble && !mover.secondDice.areTaken();
  if (!isDue || waiting() != Waiting::roll || diceNum1 > 0) return decision();
  const std::vector<int32_t> numbers = luckyDoubles(blockAt(currentInfo()._currentBlockId));
  diceNum1 = diceNum2 = numbers.at(draw(static_cast<int32_t>(numbers.size())));
  decision();
  diceNum1 = diceNum2 = 0;
}

void HostedMatch::after(double seconds, void (HostedMatch::*action)()) {
  timer_ = servers_.clock.after(seconds, [weak = weak_from_this(), action] {
    const auto match = weak.lock();
    if (!match) return;
    (*match.*action)();
    if (action != &HostedMatch::goOn) match->goOn();
  });
}

int32_t HostedMatch::draw(int32_t count) { return static_cast<int32_t>(chance_.between(0, count - 1)); }

int64_t HostedMatch::bettingFee(const Block& block, int32_t step) const {
  return util::GetMoneyFromDoubleType(static_cast<double>(block.highestToll()) *
                                      channel_.bettingPrice.at(step - 1) * 0.01);
}

// --- what the clients say

HostedMatch::Attendee& HostedMatch::attendee(int64_t id) { return attendees_.at(infoOf(id)._slotIndex); }

void HostedMatch::arrive(Player& player, int32_t request) {
  Attendee& one = attendee(player.id);
  const int32_t next = one.meetings + 1;
  int32_t expected = P_CG_FINISH_TURN::ID;
  if (next == loaded) expected = P_CG_LOADING_SUCCESS::ID;
  if (next == ready) expected = P_CG_READY_OK::ID;
  if (request != expected || next > meetings_ || one.isAway) return;
  one.meetings = next;
  one.heardAt = meetings_;
  if (!one.held.empty() && player.connection) player.connection->sendBytes(std::exchange(one.held, {}));
  if (IsOver()) return release(one);  // the others have left while this one was loading
  if (!isMeeting_ || next != meetings_) return;
  one.delay += lateness();
  lateFrom_ = std::min(lateFrom_, servers_.clock.running());
  goOn();
}

// A decision that comes too late, twice or from another seat changes nothing.
void HostedMatch::hear(Player& player, const PACKET_BASE& decision) {
  const double late = lateness();
  bool counts = false;
  withStartItems([&] { counts = take(player, decision); });
  if (!counts) return;
  attendee(player.id).missedDecisions = 0;
  attendee(player.id).delay += late;
  goOn();
}

bool HostedMatch::take(Player& player, const PACKET_BASE& decision) {
  switch (decision.type) {
    case P_CG_USE_SKILLCARD::ID:
      return useCard(player.id, decision.as<P_CG_USE_SKILLCARD>());
    case P_CG_REMOVE_SKILLCARD::ID:
      return discard(player.id, decision.as<P_CG_REMOVE_SKILLCARD>().skillIdx);
    case P_CG_USE_PET_LANG::ID:
      return letPetSpeak(player, decision.as<P_CG_USE_PET_LANG>().usePetSlot);
    case P_CG_THROW_DICE::ID:
      return !isMeeting_ && throwDice(player, decision.as<P_CG_THROW_DICE>());
    default:
      return !isMeeting_ && decide(player.id, decision);
  }
}

bool HostedMatch::letPetSpeak(Player& player, int32_t slot) {
  const USER_PET_INFO& pet = attendee(player.id).loadout.equip.petInfo;
  const int32_t effort = speak(player.id, pet, slot);
  if (effort > 0) tirePet(player, pet.seq, effort);
  return effort > 0;
}

// Taking up other dice is no decision, so the player does not get more time for it.
void HostedMatch::changeDice(Player& player, int32_t slot) {
  if (isMeeting_ || waiting() != Waiting::roll || player.id != CurrentPlayerID()) return;
  SecondDice& dice = attendee(player.id).secondDice;
  dice.choose(slot);
  P_GC_CHANGE_DICE answer;
  answer.isChangeSecondDice = dice.areTaken();
  answer.enableSecond = dice.state();
  answer.changeDiceId = dice.inHand();
  answer.activeMicroDiceCtrl = -1;
  say(answer, player.id);
}

void HostedMatch::setAutoPlay(Player& player, bool on, bool byPause) {
  Attendee& one = attendee(player.id);
  one.playsAuto = on;
  P_GC_AUTO_PLAY answer;
  answer.on = on;
  answer.byApplicationPause = byPause;
  say(answer, player.id);
  if (on && !isMeeting_ && player.id == CurrentPlayerID()) goOn();
}

void HostedMatch::setPaused(Player& player, bool isPaused) {
  attendee(player.id).isPaused = isPaused;
  if (isPaused) setAutoPlay(player, true, true);
  if (isMeeting_) goOn();
}

void HostedMatch::pass(Player& from, PACKET_GAME_BASE& message, const std::function<bool(int64_t)>& hears) {
  message.playerID = from.id;
  stamp(message);
  if (hears(-1)) showSpectators(message);
  for (Attendee& one : attendees_)
    if (hears(one.id)) deliver(one, message);
}

void HostedMatch::leave(Player& player, RankShield shield) {
  Attendee& one = attendee(player.id);
  release(one);
  one.isBooked = true;  // so that `GiveUp`, which may end the match, does not book it: that is done below
  infoOf(one.id)._isExit = true;
  P_GC_EXIT_PLAY exit;
  exit.userId = exit.playerID = exit.playResult._playerId = one.id;
  say(exit, one.id);
  const bool wasAsked = !isMeeting_ && one.id == CurrentPlayerID();
  GiveUp(one.id);

  one.isBooked = false;
  exit.playResult = book(one, shield);
  stamp(exit);
  player.send(exit);
  sendAccount(one);
  if (wasAsked || isMeeting_) goOn();
}

// --- a lost connection

void HostedMatch::lose(Player& player) {
  Attendee& one = attendee(player.id);
  if (IsOver()) return release(one);
  const bool wasWaitedFor = one.isPresent && (isMeeting_ || player.id == CurrentPlayerID());
  one.isPresent = one.isPaused = false;
  one.isAway = true;
  one.held.clear();
  if (wasWaitedFor) goOn();
}

void HostedMatch::welcomeBack(Player& player) { announce(attendee(player.id)); }

void HostedMatch::resume(Player& player) {
  Attendee& one = attendee(player.id);
  if (!one.isAway) return;
  P_GC_CONTINUE_DATA_INFO snapshot = snapshotFor(one.id);
  if (category()._isGrade) snapshot.ladderpoint = pointsFor(one, false);
  stamp(snapshot);
  player.send(snapshot);
  if (IsOver()) {
    player.connection->sendBytes(std::exchange(one.held, {}));
    sendAccount(one);
    return release(one);
  }
  one.isAway = false;
  one.isPresent = one.playsAuto = true;
  one.meetings = one.heardAt = meetings_;
  for (const auto& landmark : standingLandmarks(*recording_)) deliver(one, landmark);
  spendThemeGifts(one.id);
  if (story_) tellStoryProgress(one.id);
  if (wonFromBoss_ > 0) {
    P_GC_GUILD_RAID_PLAY_INFO won;
    won.playerID = one.id;
    won.achieveCurrency = wonFromBoss_;
    stamp(won);
    deliver(one, won);
  }
  if (isMeeting_) goOn();
}

// --- what the clients hear

void HostedMatch::tellStoryProgress(int64_t playerId) {
  P_GC_STORYMODE_QUEST quest;
  quest._storyModeQuestInfoList = story_->progress();
  quest.playerID = playerId;
  stamp(quest);
  for (Attendee& one : attendees_) deliver(one, quest);
}

// A stage of the story ends with its goals, and the client shows them in place of the usual result.
void HostedMatch::endStory(bool isOver) {
  P_GC_STORYMODE_END end;
  end.success = story_->areReached(isOver);
  end.storyModeQuestInfo = story_->progress();
  end.playerID = CurrentPlayerID();
  stamp(end);
  for (Attendee& one : attendees_) {
    if (!one.isPerson) continue;
    if (end.success) story_->reward(*one.account);
    deliver(one, end);
    if (one.isPresent) sendAccount(one);
    if (one.isPresent || one.isAway) release(one);
  }
}

void HostedMatch::tell(std::shared_ptr<PACKET_GAME_BASE> message) {
  // The board's rules tell with this notice that the richest player wins. In a story the goals decide.
  if (story_ && message->type == P_GC_SHOW_STRINGKEY_POPUP::ID) return;
  if (story_ && story_->count(*this, *message)) tellStoryProgress(message->playerID);
  if (story_ && message->type == P_GC_GAME_END::ID) return endStory(true);
  auto* const end = message->asIf<P_GC_GAME_END>();
  if (end) {
    end->trialStage = room_.trialStage;
    for (size_t slot = 0; slot < attendees_.size(); ++slot)
      end->playResultInfoList[slot] = book(attendees_[slot]);
    writeLogs(*end);
  }
  if (const auto* use = message->asIf<P_GC_USE_SKILLCARD>()) noteUse(*use);
  if (auto* const cards = message->asIf<P_GC_SKILL_STATE>())
    for (size_t index = 0; index < handOf(cards->playerID).size(); ++index)
      cards->useProbability.at(index) = isWorthPlaying(*this, index) ? 100 : 0;
  countRaid(*message);
  if (auto* const bankrupt = message->asIf<P_GC_BANKRUPT>()) {
    const Attendee& loser = attendee(bankrupt->playerID);
    bankrupt->exp += bankrupt->exp * moreExperienceFor(loser) / 100;
    if (category()._isGrade) bankrupt->ladderpoint = pointsFor(loser, false);
    tellCause(*bankrupt);
    USER_PLAY_INFO& info = infoOf(loser.id);  // tells who comes back
    info._bankruptCauseType = bankrupt->causeType;
    info._bankruptCauseID = bankrupt->causeID;
  }
  if (auto* const thrown = message->asIf<P_GC_THROW_DICE>()) {
    const bool staysInPrison =
        infoOf(thrown->playerID)._prisonRemainedCount > 0 && thrown->dice1 != thrown->dice2;
    thrown->successControl = followsGauge_ && !staysInPrison;
    auto& loadout = attendee(thrown->playerID).loadout;
    if (thrown->throwDiceId != loadout.equip.secondDice.iteminfo_dice_ID) loadout.beginsWithDouble = false;
  }
  if (const auto* toll = message->asIf<P_GC_PAY_TOLL>()) {
    int64_t& highest = attendee(toll->toId).highestToll;
    highest = std::max(highest, toll->amount);
  }
  if (message->type == P_GC_TURN_END::ID) beginMeeting();
  takeGifts();

  stamp(*message);
  showSpectators(*message);
  for (Attendee& one : attendees_) {
    deliver(one, *message);
    if (end) dismiss(one, *end);
  }
  if (story_ && message->type == P_GC_TURN_END::ID && story_->areReached(false)) endStory(false);
}

void HostedMatch::tellAlone(std::shared_ptr<PACKET_GAME_BASE> message) {
  stamp(*message);
  deliver(attendee(message->playerID), *message);
}

void HostedMatch::dismiss(Attendee& one, const P_GC_GAME_END& result) {
  if (one.isPresent) {
    sendAccount(one);
    if (one.meetings >= loaded) release(one);  // the client sends nothing more
  } else if (one.isAway && one.account->connection) {
    one.held = bytesOf(result);  // the player is logging in again, and gets it after the snapshot
  } else if (one.isAway) {
    release(one);
  }
}

void HostedMatch::stamp(PACKET_GAME_BASE& message) {
  if (message.type != P_GC_ENHANCED_LANDMARK_BUILD::ID)  // it names the landmark's block there
    message.currentBlockID = infoOf(message.playerID)._currentBlockId;
  message.recordingSeq = ++recordingSeq_;
  message.elapsedTimeSinceGameStart = elapsed();
}

int64_t HostedMatch::elapsed() const {
  return static_cast<int64_t>((servers_.clock.running() - beganAt_) * 1000);
}

void HostedMatch::deliver(Attendee& to, const PACKET_BASE& message) {
  if (!to.isPresent) return;
  if (to.meetings >= loaded) return to.account->send(message);
  std::ranges::copy(bytesOf(message), std::back_inserter(to.held));
}

}  // namespace servers
