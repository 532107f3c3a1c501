/*
 * Decides which servers the program is set up for. deployment() reads deployment.json when first
 * called and keeps the result; takeServerSwitch can then replace the server from the command line.
 * The switch's address and the file's server entries go through serverAddress, so that they can be
 * compared as plain texts.
 */
#include "core/deployment.h"

#include <boost/json/parse.hpp>
#include <boost/json/serialize.hpp>

#include "core/program_state.h"
#include "engine/device.h"
#include "engine/files.h"
#include "engine/letter_case.h"
#include "engine/log.h"
#include "engine/switches.h"
#include "engine/text_parts.h"

namespace {

// Empty until deployment() is called, and again after the reset below, which makes the next call
// read the file anew.
std::optional<Deployment> own;
const ProgramState forgotten{[] { own.reset(); }};

}  // namespace

// Brings an address into one form. Host:443/Files/, if not this machine's own, gets https, a host
// in small letters, no port and no slash at the end, while /Files keeps its capital.
std::string serverAddress(std::string_view written) {
  std::string address(engine::trimmed(written));
  while (address.ends_with('/')) address.pop_back();
  if (address.empty()) return address;
  if (address.find("://") == address.npos)
    address = (engine::device::isOwnAddress(address) ? "http://" : "https://") + address;
  const size_t scheme = address.find("://") + 3, path = std::min(address.find('/', scheme), address.size());
  // Without an @, rfind gives npos and adding 1 wraps to 0, so max picks the end of the scheme.
  const size_t host =
      std::max(scheme, address.rfind('@', path) + 1);  // a password before it keeps its letters
  // The lengths must not change here, because host and path are used again below.
  for (const auto& [from, to] : {std::pair(size_t{}, scheme), {host, path}})
    address.replace(from, to - from, engine::lowerCase(address.substr(from, to - from)));
  const std::string_view usualPort = address.starts_with("https:") ? ":443" : ":80";
  if (address.substr(host, path - host).ends_with(usualPort))
    address.erase(path - usualPort.size(), usualPort.size());
  return address;
}

Deployment Deployment::fromJson(std::string_view text) {
  // People write it by hand, with any editor.
  constexpr std::string_view byteOrderMark = "\xEF\xBB\xBF";
  if (text.starts_with(byteOrderMark)) text.remove_prefix(byteOrderMark.size());
  boost::json::parse_options options;
  options.allow_comments = options.allow_trailing_commas = true;
  boost::system::error_code error;
  const boost::json::value root = boost::json::parse(text, error, {}, options);
  // After a parse error the root is null, so this covers broken text too.
  if (!root.is_object()) {
    engine::logError("deployment.json is no object of texts, and is not used");
    return {};
  }
  Deployment read;
  // Numbers and booleans are kept as their JSON text: 7 is found as "7".
  for (const auto& [key, value] : root.get_object())
    if (value.is_string())
      read.values[key] = value.get_string();
    else if (value.is_number() || value.is_bool())
      read.values[key] = boost::json::serialize(value);
    else
      engine::logWarning("deployment.json: \"" + std::string(key) + "\" is no text, and is not used");
  for (const char* key : {"game_cdn", "bill", "sys", "push"})
    if (const auto found = read.values.find(key); found != read.values.end())
      found->second = serverAddress(found->second);
  read.game_cdn = read.text("game_cdn");
  return read;
}

std::string Deployment::text(std::string_view key, std::string_view otherwise) const {
  const auto found = values.find(key);
  return found == values.end() ? std::string(otherwise) : found->second;
}

bool Deployment::isOnThisMachine() const { return engine::device::isOwnAddress(game_cdn); }

Deployment& deployment() {
  // A missing file gives an empty Deployment, and that is kept as well.
  if (!own) {
    const auto file = engine::files::read(engine::files::persistentData() + "/deployment.json");
    own = file ? Deployment::fromJson(std::string(file->begin(), file->end())) : Deployment();
  }
  return *own;
}

void takeServerSwitch(std::vector<std::string>& switches) {
  const auto given = engine::takeValue(switches, "--server", "an address");
  if (!given) return;
  // Put into the common form before it is compared, so that a capital in the host or a slash at
  // the end doesn't make it another server.
  const std::string address = serverAddress(*given);
  if (address.empty()) throw std::invalid_argument("--server needs an address");
  // The secrets in the file must not be sent to another server.
  if (const std::string named = deployment().text("game_cdn", address); named != address) {
    engine::log("deployment.json is for " + named + " and is not used");
    // Assigned into own through the reference, so later calls return this empty one and don't read
    // the file again.
    deployment() = {};
  }
  deployment().game_cdn = deployment().values["services"] = address;
}
