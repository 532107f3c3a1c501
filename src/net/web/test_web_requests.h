// For tests of web requests: the client without a login, and the services at the stand-in servers.
#pragma once

#include <gmock/gmock.h>

#include "app/game_global.h"
#include "data/records/web_user.h"
#include "engine/main_thread.h"
#include "net/web/web_define_url.h"
#include "net/web/web_network_mgr.h"
#include "servers/strict.h"
#include "testing/playing.h"

struct ReceiveUsers : BaseFriendReceivePacket {
  std::vector<UserInfo> lstUserInfo;
  void JsonToPacket(data::JsonNode root) override {
    BaseFriendReceivePacket::JsonToPacket(root);
    ParseUserInfoList(lstUserInfo, root);
  }
};

// Lends any packet type the Reply that SendRanks declares for itself.
template <class Base>
struct Bare : Base {
  using Reply = ReceiveUsers;
};

struct SendRanks : BaseFriendSendPacket {
  using Reply = ReceiveUsers;
  SendRanks() : BaseFriendSendPacket(SendType::GetRankList) {}
  int32_t minRank = 3, maxRank = 5;
  void fields(auto&& f) { FIELDS(minRank, maxRank); }
};

struct WebRequests : Playing {
  static constexpr const char* ranks = "/friend/GetRankList";  // where SendRanks goes

  WebRequests() { logsIn = false; }
  void SetUp() override {
    Playing::SetUp();
    WebDefineURL::UseServicesAt(servers.address());
    servers.state<servers::Strict>().seed.reset();  // a test says itself what comes late
  }
  // The listener appends to log through `this`, and log is destroyed once this body ends, so the
  // listener has to go first.
  ~WebRequests() override { engine::removeLogListener(listener); }

  void answer(const std::string& path, servers::WebReply reply) {
    servers.replace(path, [reply](const servers::WebRequest&) { return reply; });
  }
  // The game's time stands still while bytes are under way.
  void settle() {
    // The limit of 10000 rounds ends the loop even if something stays busy. frame(0) runs the
    // client without moving its clock.
    for (int i = 0; i < 10000 && engine::isBusyElsewhere(servers.heldBack()); ++i) {
      servers.wait(0.001);
      world().frame(0);
    }
  }
  void pass(double seconds) {
    // Settles once, then moves the client and after it the servers by a quarter second a step. A
    // remainder counts as a full step: pass(0.3) moves both by 0.5.
    for (settle(); seconds > 0; seconds -= 0.25) {
      world().frame(0.25);
      servers.step(0.25);
    }
  }
  template <class Reply>
  web::Outcome<Reply> outcome(const web::Sent<Reply>& sent) {
    // No game time passes here, so a reply that is due later needs pass() first.
    settle();
    return sent.value();
  }

  servers::Servers servers;
  std::string log;
  int listener = engine::addLogListener([this](const engine::LogEntry& entry) { log += entry.text + '\n'; });
};
