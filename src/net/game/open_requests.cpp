#include "net/game/open_requests.h"

#include "engine/log.h"
#include "engine/world.h"
#include "net/game/dispatch.h"
#include "net/game/error_names.h"
#include "net/game/request_kinds.h"
#include "net/messages/packet_ids.h"

using namespace net::requests;
using Stage = net::Sent::Stage;

namespace {

using Request = OpenRequests::Request;
using State = OpenRequests::State;

constexpr double secondsToAnswer = 4;  // that servers usually need at most
constexpr double longestLock = 5;      // in seconds, for what the game can do without
constexpr double longestHang = 90;     // in seconds, after which a late refusal is no longer expected

double age(const Request& request) { return engine::realTime() - request.sent.state()->leftAt; }
RequestKind kindOf(const Request& request) { return request.kind->request; }
bool isLocked(const Request& request) { return request.kind->isLocked; }
bool isOfAMatch(const Request& request) {
  const int32_t id = request.kind->id;
  return id > Packet_CG::CG_GAME_PACKET_TYPE_BEGIN && id < Packet_CG::CG_GAME_PACKET_TYPE_END;
}

// Whether the game can do without the answer. Of what the player claims, some costs something.
bool mayHang(const Request& request) {
  const RequestKind kind = kindOf(request);
  const bool isReport = kind == RequestKind::report, isQuestion = kind == RequestKind::question;
  if (isLocked(request)) return isReport || (request.isPlayers ? isQuestion : costsNothing(kind));
  return request.isRepeatable && !isKeptUnanswered(kind) && !isOfAMatch(request);
}

// What a hanging service was asked for the player, only they ask again. Claims are made anew by who makes them.
bool isSentAgain(const Request& request) {
  const bool isWanted = request.state == State::hanging ? !request.isPlayers : request.state != State::open;
  return isWanted && request.isRepeatable;
}

}  // namespace

bool OpenRequests::answer(int32_t message) {
  heardAt_ = engine::realTime();
  bool isUnnoticed = false;
  const MessageKind* const reply = findMessageKind(message);
  const MessageKind* kind = nullptr;  // of the last one: there may be thousands of a kind
  bool isOfThis = false;
  const auto isAnswered = [&](const Request& one) {
    if (std::exchange(kind, one.kind) != one.kind) isOfThis = reply && answers(*reply, *one.kind);
    return isOfThis;
  };
  for (const Request& one : requests_ | std::views::filter(isAnswered)) {
    isUnnoticed |= one.isUnnoticed;
    if (one.question) one.question->isAnswered = true;
  }
  std::erase_if(requests_, isAnswered);
  return isUnnoticed;
}

void OpenRequests::refuse(bool isLock, int32_t errorCode) {
  const bool isInDoubt = someHang();
  if (!isLock) ++refusals_;
  for (Request& one : requests_) {
    if (isLocked(one) != isLock) continue;
    if (isLock || one.isRepeatable) one.sent.state()->stage = Stage::failed;
    if (one.state == State::hanging || one.state == State::resting) continue;
    one.state = State::refused;
    one.againAt = engine::realTime() + secondsToAnswer;
  }
  // What may be paid all the same stays, so that a second tap doesn't pay again. Many errors are named after what they
  // refuse.
  std::erase_if(requests_, [&](const Request& one) {
    const std::string ownError = "ERROR_" + std::string(one.kind->name.substr(std::strlen("P_CG_")));
    const bool mayBePaid = isInDoubt && !costsNothing(kindOf(one)) && net::errorName(errorCode) != ownError;
    return isLock && isLocked(one) && one.state == State::refused && !one.isRepeatable && !mayBePaid;
  });
}

void OpenRequests::update() {
  // Without a lock, a question may be the one that was refused. Until it is answered or asked again, all others are still
  // waited for: some cost something, and a second tap would pay again.
  const auto isRefused = [](const Request& one) { return one.state == State::refused && !isLocked(one); };
  auto refused = requests_ | std::views::filter(isRefused);
  if (refusals_ > std::ranges::count_if(refused, mayHang)) {
    for (const Request& one : refused) one.sent.state()->stage = Stage::failed;
    refusals_ = 0;
  }

  std::erase_if(requests_, [](const Request& one) { return age(one) >= longestHang && !isSentAgain(one); });
  for (;;) {
    const auto late =
        std::ranges::find_if(requests_, [this](const Request& one) { return hangsFor(answerTimeOut, one); });
    if (late == requests_.end()) return;
    late->state = State::hanging;
    late->isUnnoticed = true;
    late->repeats = 1;
    late->againAt = engine::realTime() + late->pauses.next();
    const int32_t id = late->kind->id;
    engine::logWarning("the game server does not answer " + net::messageName(id));
    remainsOpen(id);
  }
}

void OpenRequests::hurry() {
  constexpr double rest = 60;
  for (Request& one : requests_ | std::views::filter(isSentAgain))
    one.againAt = std::min(one.againAt, std::max(engine::realTime(), one.sent.state()->leftAt + rest));
}

std::optional<Request> OpenRequests::takeDue() {
  constexpr int mostRefusals = 3;
  const auto isDue = [](const Request& one) { return engine::realTime() >= one.againAt && isSentAgain(one); };
  for (;;) {
    const auto due = std::ranges::find_if(requests_, isDue);
    if (due == requests_.end()) return {};
    Request again = *due;
    const int32_t id = again.kind->id;
    // The player's own question doesn't stand for the game's, which is asked until it is answered.
    const bool isOutdated = std::any_of(due + 1, requests_.end(), [&](const Request& later) {
      return kindOf(again) == RequestKind::setting
                 ? later.kind == again.kind
                 : later.bytes == again.bytes && (again.isPlayers || !later.isPlayers);
    });
    requests_.erase(due);
    if (isOutdated) continue;
    again.sent = net::Sent(std::make_shared<net::Sent::State>(net::Sent::State{.type = id}));
    again.isPlayers = false;  // who has been told of the refusal
    again.isUnnoticed = true;
    ++again.repeats;
    const auto rest = [&] { again.againAt = engine::realTime() + again.pauses.next(); };
    if (again.state == State::hanging) {
      rest();
      return again;
    }
    const bool hasRested = std::exchange(again.state, State::open) == State::resting;
    if (hasRested || again.repeats <= mostRefusals || remainsOpen(id)) return again;
    engine::logWarning("the game server keeps refusing " + net::messageName(id));
    // A refusal that lasts is an answer, too.
    const bool isAnswered = again.pauses.areLong() && !net::Questions::isKept(again.question);
    if (kindOf(again) != RequestKind::question || isAnswered) continue;
    again.state = State::resting;
    rest();
    requests_.push_back(again);
  }
}

const Request* OpenRequests::onItsWay(const Request& request) const {
  const auto found = std::ranges::find_if(requests_, [&](const Request& one) {
    if (!isLocked(one) || one.bytes != request.bytes) return false;
    if (one.state == State::hanging)
      return !one.isRepeatable && !request.isPlayers && engine::realTime() < one.againAt;
    return age(one) < answerTimeOut && (one.state == State::open || !one.isRepeatable);
  });
  return found == requests_.end() ? nullptr : &*found;
}

bool OpenRequests::hangsFor(double seconds, const Request& one) const {
  return one.state == State::open && age(one) >= seconds && heardAt_ > one.sent.state()->leftAt &&
         mayHang(one);
}

bool OpenRequests::someHang() const {
  return std::ranges::any_of(requests_, [this](const Request& one) {
    return isLocked(one) && age(one) < longestHang &&
           (one.state == State::hanging || hangsFor(longestLock, one));
  });
}

bool OpenRequests::needsNoLock(const Request& request) const { return mayHang(request) && someHang(); }

// While a request holds the lock, an error of that kind means this one. Otherwise it may mean each of them.
bool OpenRequests::wouldRefuseOwn(bool isLock, const net::Sent& lock) const {
  bool mayBeOwn = false;
  for (const Request& one : requests_) {
    if (one.state == State::resting || isLocked(one) != isLock ||
        (isLock && lock && lock.state() != one.sent.state()))
      continue;
    const bool isRecent = age(one) < secondsToAnswer;
    if (!one.isPlayers && (one.state == State::hanging || one.isRepeatable))
      mayBeOwn |= isRecent || !isKeptUnanswered(kindOf(one));
    else if (one.state != State::hanging && (isLock || (one.isPlayers && isRecent)))
      return false;
  }
  return mayBeOwn;
}
