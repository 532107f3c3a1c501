// Where this copy of the game finds its servers. The client has no address built in: the first one comes with
// --server, and it and all others may stand in "deployment.json" in the game's home, an object of texts.
// docs/web-requests.md lists the keys.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

// The one way in which an address is written, however people type it: with its scheme, in small letters, without
// the usual port and without a slash at its end, because paths are appended. Without a scheme https is meant, for
// the player's tokens are sent there; only this machine gets http.
std::string serverAddress(std::string_view written);

struct Deployment {
  // Numbers and flags become texts. Anything else is left out, and logged.
  static Deployment fromJson(std::string_view text);

  std::string text(std::string_view key, std::string_view otherwise = {}) const;
  bool isOnThisMachine() const;  // so that no network is needed

  std::string game_cdn;  // the first address, without a slash at its end
  std::map<std::string, std::string, std::less<>> values;
};

// Read at first use. Like the stored settings it outlasts a soft restart.
Deployment& deployment();

// Takes "--server ADDRESS" out of the program's switches. Throws std::invalid_argument without an address.
void takeServerSwitch(std::vector<std::string>& switches);
