// For tests: a game server that keeps what it is asked and answers nothing.
#pragma once

#include "match/core/ingame_main.h"
#include "match/core/match_server.h"

class RecordingServer : public MatchServer {
 public:
  static RecordingServer& takeOver(ingame_main& main) {
    auto& server = main.object().add<RecordingServer>();
    main.useServer(server);
    return server;
  }

  void begin(ingame_main&) override {}
  bool hasProfiles() const override { return false; }
  bool hasOpening(const ingame_main&) const override { return false; }
  void send(const PACKET_BASE& request) override { requests.push_back(decodeMessage(request.Encoding())); }
  std::optional<int64_t> flatBettingFee() const override { return bettingFee; }

  template <class Request>
  std::vector<Request> sent() const {
    std::vector<Request> found;
    for (const auto& request : requests)
      if (request->type == Request::ID) found.push_back(request->as<Request>());
    return found;
  }

  std::vector<MessagePtr> requests;
  std::optional<int64_t> bettingFee;
};
