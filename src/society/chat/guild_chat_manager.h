// The guild's chat: one room for each guild, whose number is the guild's.
#pragma once

#include "core/game_state.h"
#include "engine/event.h"
#include "society/chat/chat_connection.h"

struct P_HC_GUILD_CHAT;
struct P_HC_GUILD_NOTIFICATION_BANISH;
struct P_HC_GUILD_NOTIFICATION_LOGIN;
struct P_HC_GUILD_NOTIFICATION_LOGOUT;

class GuildChatManager final : public ChatConnection {
 public:
  static GuildChatManager& Instance() { return gameState<GuildChatManager>(); }
  GuildChatManager() : ChatConnection(net::Line::guildChat) {}

  void ConnectServer() override;            // nothing without a guild
  void noteAttempt() { wasTried_ = true; }  // to connect: it has succeeded or failed
  void DisconnectServer();                  // the player has left the guild
  bool isReady() const override { return isConnected() && joined_; }
  void DisplayRoomInfo() const;

  // Takes the text as it was typed. False when nothing can be said now: the chat's lines tell why.
  bool SendGuildChat(std::string_view text);

  void On_HC_GUILD_LOGIN() const;
  void On_HC_JOIN_ROOM();
  void On_HC_LEAVE_ROOM();
  void On_HC_GUILD_CHAT(const P_HC_GUILD_CHAT& said);
  void On_HC_GUILD_NOTIFICATION_BANISH(const P_HC_GUILD_NOTIFICATION_BANISH& told) const;
  void On_HC_GUILD_NOTIFICATION_LOGIN(const P_HC_GUILD_NOTIFICATION_LOGIN& told) const;
  void On_HC_GUILD_NOTIFICATION_LOGOUT(const P_HC_GUILD_NOTIFICATION_LOGOUT& told) const;

  // Events for the guild's headquarters. Members are named by their account numbers.
  engine::Event<P_HC_GUILD_CHAT> said;
  engine::Event<int64_t> cameOnline, wentOffline;

 private:
  web::Sent<ReceiveGetChatServerInfo> request() const override;
  bool sendLogin(std::string_view authData) const override;
  void arrange(std::vector<ChatServerInfo>& servers) const override;
  void send(std::string_view line) const override;
  void tell(std::string line) const override;
  void lost() override {}

  bool wasTried_ = false;  // the server of `curConnectServerIndex_`
};
