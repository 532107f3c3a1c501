// HTTP requests. They run in the background and are completed on the main thread:
//
//   Transfer reply = Transfer::start({.address = url, .budget = webReply, .form = {{"userKey", "7"}}});
//   co_await reply;
//   if (reply.ending() == Ending::whole) read(reply.text());
//   else if (reply.ending() == Ending::nothingCame) tellTimeOut();
//   else tellError(reply.error());
#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/routine.h"

namespace engine {

struct TransferJob;

// Those that players choose don't lead to the device or into its own network, unless the game's servers are
// there.
enum class AddressFrom { servers, players };

// What a transfer may bring and take. It has no default, so that whoever starts one has to choose.
struct TransferBudget {
  constexpr TransferBudget(size_t bytes, float seconds, AddressFrom from)
      : bytes(bytes), seconds(seconds), from(from) {}
  constexpr TransferBudget within(float other) const { return {bytes, other, from}; }

  size_t bytes;   // in memory or in a file; a longer reply is an error
  float seconds;  // for all of it
  AddressFrom from;
};
constexpr TransferBudget webReply{32 << 20, 60, AddressFrom::servers};  // read as JSON
constexpr TransferBudget receipt{1 << 20, 15, AddressFrom::servers};    // for what is only reported
constexpr TransferBudget serverPicture{12 << 20, 60, AddressFrom::servers};
constexpr TransferBudget playerPicture{3 << 20, 60, AddressFrom::players};
constexpr TransferBudget movieFile{200 << 20, 60, AddressFrom::servers};
// The game's content, for which a slow line may take as long as it needs.
constexpr TransferBudget contentList{32 << 20, 24 * 3600, AddressFrom::servers};
constexpr TransferBudget contentFile{1 << 30, 24 * 3600, AddressFrom::servers};

struct Request {
  using Fields = std::vector<std::pair<std::string, std::string>>;

  std::string address;  // http or https
  TransferBudget budget;
  Fields headers = {};
  Fields form = {};       // posted, as fields of a web form
  std::string body = {};  // posted as it is; its type stands in the headers
  enum class Method { get, head, post } method = Method::get;  // with a form or a body always post
  // Where the reply goes, in place of memory. Only a whole one replaces a file. After a broken line the next transfer
  // of the same file fetches the rest, if the server can tell that it is still the same one. A web page in its place
  // goes into memory and counts as a broken line.
  std::string file = {};
  float patience = 0;  // seconds of the game without a byte after which it is given up; 0 is no limit
  // A question may reach the server twice, if a kept connection ends before the reply. What changes something never
  // does, so it takes a connection of its own. Unless this says otherwise, whatever is posted is no question.
  std::optional<bool> isQuestion = {};
};

enum class Ending {
  whole,
  nothingCame,    // no server was reached, or it stayed silent
  brokenOff,      // before all had come
  refused,        // with a status of 400 to 499
  serverFailed,   // with one of 500 and above
  certificate,    // the server's doesn't count
  tooLong,        // for its budget
  wronglyPacked,  // other than its header says
  disk            // which doesn't take the file
};

// A handle on a transfer that was started. Copies stand for the same transfer.
class Transfer : public Pending {
 public:
  static Transfer start(Request request);
  static inline float leniency = 1;  // times as long as its budget a transfer may take
  Transfer() = default;
  void cancel() const;

  // While it runs only `progress` says anything. All of it stays readable afterwards.
  float progress() const;  // 0 to 1 of the reply
  Ending ending() const;
  int status() const;                // 200, 404, ...; 0 without a reply
  const std::string& error() const;  // empty when all went well; also set for a status of 400 and above
  size_t kept() const;               // bytes of the file with which the next transfer goes on
  const std::string& text() const;   // the reply's body
  std::span<const uint8_t> bytes() const;
  std::string header(std::string_view name) const;  // letter case does not matter

 private:
  explicit Transfer(PendingState* state) : Pending(state) {}
  TransferJob& job() const;
};

// Who isn't signed in to a hotel's network, say, gets its page in place of whatever was asked for.
bool isWebPage(std::string_view reply);

// The text as the fields of a form are written: characters with a meaning become % and two hexadecimal
// digits.
std::string escapedField(std::string_view text);

}  // namespace engine
