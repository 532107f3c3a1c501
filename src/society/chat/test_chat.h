// For the tests of the chat: the player's own window, and somebody else at the chat servers.
#pragma once

#include "net/messages/chat.h"
#include "servers/test_client.h"
#include "testing/playing.h"

// Another player at the chat servers.
struct ChattingPlayer {
  ChattingPlayer(servers::Servers& servers, servers::Service service, int64_t guildSeq = 0)
      : client(servers, service) {
    servers::Player& player = servers.signIn("bob");
    player.userInfo.nickName = "Bob";
    player.userInfo.guildSeq = guildSeq;
    client.next<P_HC_CONNECT_OK>();
    if (service == servers::Service::chat) {
      P_CH_LOGIN login;
      login.accountSeq = player.id;
      login.checkSum = player.checkSum;
      client.ask<P_HC_LOGIN>(login);
    } else {
      P_CH_GUILD_LOGIN login;
      login.accountSeq = player.id;
      login.checkSum = player.checkSum;
      login.guildSeq = guildSeq;
      client.ask<P_HC_GUILD_LOGIN>(login);
      P_CH_GUILD_JOIN_ROOM join;
      join.roomID = guildSeq;
      client.ask<P_HC_JOIN_ROOM>(join);
    }
  }
  void enter(int64_t room) {
    P_CH_JOIN_ROOM join;
    join.roomID = room;
    client.ask<P_HC_JOIN_ROOM>(join);
  }
  void say(const std::string& text) {
    P_CH_CHAT line;
    line.chatData = text;
    client.send(line);
  }
  void sayToGuild(const std::string& text) {
    P_CH_GUILD_CHAT line;
    line.chatData = text;
    client.send(line);
  }
  servers::TestClient client;
};

struct Chat : Playing {
  int64_t room() { return servers().heard<P_CH_JOIN_ROOM>().back().roomID; }
  void say(std::string_view text) {
    type("COMMON_CHAT/Input", text);
    press(engine::Key::enter);
  }
};
