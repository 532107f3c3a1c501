// The world chat. Its players sit in numbered rooms, which several servers share out among themselves by
// language.
#pragma once

#include "core/game_state.h"
#include "society/chat/chat_connection.h"

struct P_HC_CHAT;
struct P_HC_JOIN_ROOM;
struct P_HC_LEAVE_ROOM;

class ChatManager final : public ChatConnection {
 public:
  static ChatManager& Instance() { return gameState<ChatManager>(); }
  ChatManager() : ChatConnection(net::Line::chat) {}

  void ConnectServer() override;
  void JoinRoom(int64_t roomID);  // the room may be on another server
  void LeaveRoom();
  int32_t GetMaxRoomID() const;  // -1 while no rooms are known
  void DisplayRoomInfo() const;
  // Also on the way to a room.
  bool isReady() const override { return isConnected() && curRoomID_ != noRoom; }

  void SendChat(std::string_view text);  // as it was typed

  void On_HC_LOGIN();
  void On_HC_JOIN_ROOM(const P_HC_JOIN_ROOM& joined);
  void On_HC_LEAVE_ROOM(const P_HC_LEAVE_ROOM& left);
  void On_HC_CHAT(const P_HC_CHAT& said);

 private:
  static constexpr int64_t noRoom = -1;

  web::Sent<ReceiveGetChatServerInfo> request() const override;
  bool sendLogin(std::string_view authData) const override;
  void send(std::string_view line) const override;
  void tell(std::string line) const override;
  void lost() override;
  void couldNotJoin() override;
  void couldNotLeave() override;

  const ChatServerInfo* GetChatServerInfo(int64_t roomID) const;  // the server that holds the room
  int GetChatServerIndexByLangType(std::string_view langType) const;
  // A room in the player's language, or else one for all others. -1: there is neither.
  int32_t GetRandomRoomID(int32_t serverID) const;
  void use(const ChatServerInfo& server);

  int64_t curRoomID_ = noRoom;  // where the player is or is about to be
};

// Shows a line where the player sees it without the chat's window: in the lobby's strip, or over the board.
void UpdateHudChat(const std::string& msg);
