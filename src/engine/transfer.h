// HTTP requests. They run in the background and are completed on the main thread:
//
//   Transfer reply = Transfer::start({.address = url, .form = {{"userKey", "7"}}, .timeOut = 15});
//   co_await reply;
//   if (reply.error().empty()) read(reply.text());
//   else if (reply.progress() == 0) tellTimeOut();       // nothing came: time-out, refused, unknown host
//   else tellError(reply.error());
#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/routine.h"

namespace engine {

struct TransferJob;

struct Request {
  using Fields = std::vector<std::pair<std::string, std::string>>;

  std::string address;  // http or https
  Fields headers = {};
  Fields form = {};       // posted, as fields of a web form
  std::string body = {};  // posted as it is; its type stands in the headers
  enum class Method { get, head, post } method = Method::get;  // with a form or a body always post
  std::string file = {};         // where the reply goes, in place of memory; only a whole one replaces a file
  float timeOut = 0;             // seconds for all of it; 0: as long as it takes
  size_t mostBytes = 512 << 20;  // of a reply in memory; a longer one is an error
};

// A handle on a transfer that was started. Copies stand for the same transfer.
class Transfer : public Pending {
 public:
  static Transfer start(Request request);
  Transfer() = default;
  void cancel() const;

  // While it runs only `progress` says anything. All of it stays readable afterwards.
  float progress() const;            // 0 to 1 of the reply. Stays 0 when nothing came at all
  int status() const;                // 200, 404, ...; 0 without a reply
  const std::string& error() const;  // empty when all went well; also set for a status of 400 and above
  const std::string& text() const;   // the reply's body
  std::span<const uint8_t> bytes() const;
  std::string header(std::string_view name) const;  // letter case does not matter

 private:
  explicit Transfer(PendingState* state) : Pending(state) {}
  TransferJob& job() const;
};

// The text as the fields of a form are written: characters with a meaning become % and two hexadecimal
// digits.
std::string escapedField(std::string_view text);

}  // namespace engine
