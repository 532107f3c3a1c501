// The version server and the content server. They offer what the content build has published; a test changes
// `servers.state<ContentServer>()`.
#pragma once

#include "servers/servers.h"

namespace servers {

struct ContentServer {
  explicit ContentServer(Servers& servers);

  boost::json::object reply;  // of the version server
  boost::json::object& live() { return reply["live"].as_object(); }

  // By its path below "published": "Data.zip", "android/sprite". There is one version of each.
  std::optional<std::string> file(const std::string& name) const;
  std::map<std::string, std::string> replaced;  // for tests: other bytes for a file
};

}  // namespace servers
