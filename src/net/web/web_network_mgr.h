// Sends requests to the web services. Any number may be under way; each ends in one reply or one failure.
//
//   if (const auto reply = co_await web::send(request, web::locked)) show(reply->lstUserInfo);
//   web::send(request, web::unlocked, [](const web::Outcome<ReceiveX>& reply) { ... });  // stores it
//
// A request goes on when whoever waits for it is gone. At a reset, or when a reply ends the
// game, it just ends: no callback runs, and a routine that waits is cancelled.
//
// A question that the program asks by itself (engine/cause.h) is asked until it is answered. Who waits, and the
// callback, hear of its first failure; after that the callback also hears the answer. So it only stores, and refers to
// no screen.
#pragma once

#include "engine/cause.h"
#include "engine/task.h"
#include "engine/transfer.h"
#include "net/web/web_packets.h"

namespace web {

inline constexpr bool locked = true, unlocked = false;  // behind the waiting overlay, or not
inline constexpr float _timeOutSeconds = 15;            // without a byte

// What a request came to. The player has been told of a bad result, unless the reply says
// `isNoShowErrorLog`, and of a locked request's lost answer, unless its sender does so (`tellsOwnFailure`);
// but not of a service without an address.
template <class Reply>
struct Outcome {
  bool Success = false;  // never true for the NuboServer, whose results mean nothing: look at its reply
  WWW_ERROR_CODE::Type _wwwErrorCode = WWW_ERROR_CODE::OK;
  std::shared_ptr<Reply> ReceivePacket;  // set also when the result is not 0

  explicit operator bool() const { return Success; }
  Reply& operator*() const {
    if (!ReceivePacket) throw std::logic_error("the web request has no reply");
    return *ReceivePacket;
  }
  Reply* operator->() const { return &**this; }
};

template <class Reply>
using Sent = engine::Answer<Outcome<Reply>>;
template <class Reply>
using Finished = std::function<void(const Outcome<Reply>&)>;

struct OwnQuestion;

// A request that is under way, without its class.
struct PacketWrapper {
  BaseSendPacket SendPacket;
  bool isLock = false;
  Fields fields = {};
  std::string json = {};  // the middleware's body

  std::string replyName = {};
  BaseReceivePacket* (*makeReply)() = nullptr;
  Finished<BaseReceivePacket> FinishCb = {};
  std::function<void()> ended = {};  // comes last, with or without FinishCb

  const std::type_info* store = nullptr;  // the callback's class: it tells one place that asks from another
  std::shared_ptr<OwnQuestion> question = {};
  int turn = 0;  // of the question
  engine::Cause cause = engine::cause();
  bool isRepeat = false;  // nobody waits for it any more
  bool isQuiet = false;   // the player has been told
};

void start(PacketWrapper wrapper);

// `finishCb` runs first, then those who wait go on. When the request cannot be sent, it runs before `send`
// returns.
template <class Request, class Reply = typename Request::Reply>
Sent<Reply> send(Request request, bool isLock = unlocked,
                 std::type_identity_t<Finished<Reply>> finishCb = {}) {
  PacketWrapper wrapper{request, isLock};
  if constexpr (requires { request.body(); }) {
    wrapper.json = request.body();
  } else {
    FormWriter form(wrapper.fields);
    request.fields(form);
    request.roleFields(form);
  }
  const Sent<Reply> sent;
  if (finishCb) wrapper.store = &finishCb.target_type();
  wrapper.replyName = engine::detail::typeName(typeid(Reply));
  wrapper.makeReply = []() -> BaseReceivePacket* { return new Reply; };
  wrapper.FinishCb = [sent, finishCb](const Outcome<BaseReceivePacket>& any) {
    const Outcome<Reply> outcome{any.Success, any._wwwErrorCode,
                                 std::static_pointer_cast<Reply>(any.ReceivePacket)};
    if (finishCb) engine::guarded("the receiver of a web reply", [&] { finishCb(outcome); });
    sent.complete(outcome);
  };
  wrapper.ended = [sent] { sent.cancel(); };
  start(std::move(wrapper));
  return sent;
}

// Ends when all have ended, and is cancelled when one of them was.
template <class... Reply>
engine::Routine WhenAllWeb(Sent<Reply>... all) {
  (co_await all, ...);
}

// For calls with a form of their own (login, version, platform): it has the same time-out and overlay, and
// nothing else. It ends with the routine that waits for it.
engine::Task<engine::Transfer> transfer(engine::Request request, bool isLock = unlocked);

// Asks at once what the game has asked in vain by itself, the game server too. For each screen that opens and may show it.
void askWhatFailed();

int transfersUnderWay();  // of `send` and `transfer`
void DoReset();           // ends all that `send` began

WWW_ERROR_CODE::Type GetWWWErrorCode(std::string_view errorText);

// Whether the values of a key or field of this name stay out of the log.
bool isSecret(std::string_view key);
// A reply for the log, with the values of secret keys hidden. Of a very long one, and of what is no
// JSON, only the length is told.
std::string masked(std::string_view replyText);

// What the player sees of the requests. It is implemented in ui/.
class Display {
 public:
  virtual std::shared_ptr<void> showWait() { return {}; }  // the overlay, for as long as this is kept
  virtual void showToast(const std::string& text) {}
  virtual void showRestartPopup() {}
  virtual void ShowErrorPopup(const std::string& packetName, int32_t errorCode) {}
  virtual void ShowWWWErrorPopupForGuild(WWW_ERROR_CODE::Type errorCode) {}
  // For a request behind the overlay.
  virtual void showNotReached(bool mayBeDone) {}
  virtual void hasCaughtUp() {}  // a record has come after all

 protected:
  ~Display() = default;
};
struct UseDisplay {
  explicit UseDisplay(Display& display);
};

// What answers the requests that are marked for the fake server: a reply's text, or none for an unknown one.
struct UseFakeServer {
  using Make = std::function<std::string()>;
  explicit UseFakeServer(Make (*find)(SendType::Type name, const Fields& fields));
};

}  // namespace web
