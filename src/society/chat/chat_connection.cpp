#include "society/chat/chat_connection.h"

#include "app/game_global.h"
#include "core/mlog.h"
#include "data/tables/ui_define.h"
#include "engine/world.h"
#include "net/game/error_names.h"
#include "net/game/network_manager.h"
#include "net/messages/errors.h"
#include "text/format.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/chat_window.h"
#include "ui/lock_checks.h"
#include "ui/popup_manager.h"

namespace {

// The game comes back to a chat by itself, and nobody but its readers waits for that.
void tellReader(const char* key) {
  const ChatWindow* const chat = ChatWindow::current();
  if (chat && chat->object().active()) PopupManager::ShowToastID(key);
}

}  // namespace

// --- the way to a server

void ChatConnection::askForServers() {
  curServerID_ = curConnectServerIndex_ = -1;
  if (asking_.done()) asking_ = engine::startFree(OnReceiveGetChatServerInfo(), "GetChatServerInfo");
}

engine::Routine ChatConnection::OnReceiveGetChatServerInfo() {
  auto reply = co_await request();
  if (state_ != State::NONE) co_return;
  if (!reply) co_return MLog::LogWarning("Get chatting server list failed");
  lstChatServerInfo_ = std::move(reply->lstChatServerInfo);
  arrange(lstChatServerInfo_);
  for (const ChatServerInfo& server : lstChatServerInfo_)
    MLog::Log(text::format("chat server {0}: {1}:{2}", server.serverID, server.address, server.port));
  if (!lstChatServerInfo_.empty()) ConnectServer();
}

const ChatServerInfo* ChatConnection::GetChatServerInfoByIndex(int index) const {
  if (index >= 0 && index < std::ssize(lstChatServerInfo_)) return &lstChatServerInfo_[index];
  MLog::LogError("GetChatServerInfoByIndex failed. index : " + std::to_string(index));
  return nullptr;
}

const ChatServerInfo* ChatConnection::server(int32_t serverID) const {
  const auto found = std::ranges::find(lstChatServerInfo_, serverID, &ChatServerInfo::serverID);
  return found == lstChatServerInfo_.end() ? nullptr : &*found;
}

void ChatConnection::connectTo(const ChatServerInfo& server) {
  curServerID_ = server.serverID;
  NetworkManager& wire = NetworkManager::Instance();
  if (line_ == net::Line::chat)
    wire.Connect_Chat(server.address, server.port);
  else
    wire.Connect_GuildChat(server.address, server.port);
}

void ChatConnection::close() {
  NetworkManager& wire = NetworkManager::Instance();
  if (line_ == net::Line::chat)
    wire.Disconnect_Chat();
  else
    wire.Disconnect_GuildChat();
}

bool ChatConnection::ProcessCanSendChat() {
  if (!isReady()) {
    if (!isConnected()) ConnectServer();  // the game itself may wait long before it tries again
    PopupManager::ShowToastID("r_chat_error2");
    tell(text::of("s_chat_message3"));
    return false;
  }
  const int64_t wait = limit_.secondsToWait();
  if (wait > 0) tell(text::of("s_chat_message4", wait));
  return wait <= 0;
}

void ChatConnection::say(std::string line) {
  if (util::refusesLongChat(line)) return;
  send(line);
  unheard_.push_back({std::move(line), engine::realTime()});
}

// Lines come back in turn, so those before it were refused. One that isn't found has been changed by the servers.
void ChatConnection::wasHeard(int64_t speaker, std::string_view line) {
  if (!global().IsOwner(speaker) || unheard_.empty()) return;
  const auto said = std::ranges::find(unheard_, line, &Said::line);
  unheard_.erase(unheard_.begin(), (said == unheard_.end() ? unheard_.begin() : said) + 1);
}

void ChatConnection::hasJoined() {
  constexpr double topical = 180;  // seconds
  joined_ = true;
  state_ = State::JOIN_ROOM_FINISH;
  const bool wasLost = std::exchange(consecutivelyDisconnectCount_, 0) > 0;
  for (Said& one : std::exchange(unheard_, {}))
    if (wasLost && engine::realTime() - one.at < topical) say(std::move(one.line));
}

void ChatConnection::LoginServer() {
  const ChatServerInfo* const server = this->server(curServerID_);
  if (!server) {
    MLog::LogError("can't find chat server info. serverID: " + std::to_string(curServerID_));
    return PopupManager::ShowToastID("r_chat_error6");
  }
  joined_ = false;  // rooms are left with their connection, whoever has closed it
  if (sendLogin(server->authData)) state_ = State::CONNECT_SERVER;
}

// --- what goes wrong

void ChatConnection::On_HC_ERROR(const P_HC_ERROR& error) {
  MLog::LogWarning(text::format("On_HC_ERROR:{0}:{1}", net::errorName(error.errorCode), error.errorValue));
  switch (error.errorCode) {
    case PACKET_ERROR_CODE::ERROR_SERVER_DISCONNECT:
      if (state_ == State::NONE) return;
      close();
      return OnDisconnect();
    case PACKET_ERROR_CODE::ERROR_OVER_MAX_USERS:
    case PACKET_ERROR_CODE::ERROR_LOGIN_ERROR:
      if (state_ != State::CONNECT_SERVER) return;
      close();  // another try needs a new connection
      OnDisconnect();
      if (consecutivelyDisconnectCount_ < lossesInARow) ConnectServer();
      return;
    case PACKET_ERROR_CODE::ERROR_CHAT_JOIN_ROOM:
      tellReader("r_chat_error5");
      couldNotJoin();
      return close();
    case PACKET_ERROR_CODE::ERROR_CHAT_LEAVE_ROOM:
      return couldNotLeave();
    default:
      return;
  }
}

void ChatConnection::OnDisconnect() {
  MLog::Log("ChattingManger:OnDisconnect");
  joined_ = false;
  if (++consecutivelyDisconnectCount_ >= lossesInARow)
    tellReader("r_chat_error");
  else
    lost();
}

bool isBeforeLobby() { return global().isIn(SCENE::SCENE_LOGIN, SCENE::SCENE_CHARCREATE); }
