// What the world chat and the guild chat have in common: a list of servers, a connection to one of them, the
// login there, and how much somebody may say.
#pragma once

#include "app/server_lookups.h"
#include "engine/routine.h"
#include "net/game/wire.h"
#include "rules/chat_line.h"

struct P_HC_ERROR;

class ChatConnection {
 public:
  enum class State { NONE, CONNECT_SERVER, JOIN_ROOM, JOIN_ROOM_CHANGE_SERVER, JOIN_ROOM_FINISH, LEAVE_ROOM };

  // Asks for the servers first, if none are known yet.
  virtual void ConnectServer() = 0;
  bool isConnected() const { return net::isConnected(line_); }

  // --- what the server says
  void On_HC_CONNECT_OK() { LoginServer(); }
  void On_HC_ERROR(const P_HC_ERROR& error);

 protected:
  explicit ChatConnection(net::Line line) : line_(line) {}
  ChatConnection(const ChatConnection&) = delete;
  ~ChatConnection() { asking_.end(); }

  void askForServers();
  void connectTo(const ChatServerInfo& server);
  void LoginServer();  // at the server that `curServerID_` names
  void close();
  bool ProcessCanSendChat();  // tells the player why not
  // Everybody in the room hears a line, its speaker too. What the player doesn't hear before the connection is lost is
  // said again after it.
  void say(std::string line);
  void wasHeard(int64_t speaker, std::string_view line);
  void hasJoined();
  const ChatServerInfo* GetChatServerInfoByIndex(int index) const;
  const ChatServerInfo* server(int32_t serverID) const;  // the first with this id

  virtual web::Sent<ReceiveGetChatServerInfo> request() const = 0;
  virtual bool sendLogin(std::string_view authData) const = 0;
  virtual void send(std::string_view line) const = 0;
  virtual bool isReady() const = 0;               // the player can send lines
  virtual void tell(std::string line) const = 0;  // adds the line to this chat's lines, if the window exists
  // Sorts the servers into the order in which they are tried.
  virtual void arrange(std::vector<ChatServerInfo>&) const {}
  virtual void lost() = 0;  // called when the connection was lost for the first or second time in a row
  virtual void couldNotJoin() { joined_ = false; }
  virtual void couldNotLeave() { joined_ = false; }

  static constexpr int lossesInARow = 3;  // then a reader is told, and the next tries come ever more seldom

  State state_ = State::NONE;
  bool joined_ = false;
  int32_t curServerID_ = 0;
  int curConnectServerIndex_ = -1;        // of the list; -1: none is chosen
  int consecutivelyDisconnectCount_ = 0;  // since a room was joined
  std::vector<ChatServerInfo> lstChatServerInfo_;
  SendLimit limit_;

 private:
  struct Said {
    std::string line;
    double at;
  };

  void OnDisconnect();
  engine::Routine OnReceiveGetChatServerInfo();

  net::Line line_;
  std::deque<Said> unheard_;
  engine::RoutineHandle asking_;
};

void connectChats();  // leaves connections alone that are already there

bool isBeforeLobby();  // at the login, or while the first character is made
