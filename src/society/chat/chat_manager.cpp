#include "society/chat/chat_manager.h"

#include "app/game_global.h"
#include "app/mission_link.h"
#include "core/mlog.h"
#include "core/resource_manager.h"
#include "data/records/define.h"
#include "engine/random.h"
#include "match/talk/ingame_chat.h"
#include "net/messages/chat.h"
#include "rules/chat_line.h"
#include "society/chat/chat_requests.h"
#include "society/chat/hidden_words.h"
#include "text/text_of.h"
#include "ui/chat_window.h"
#include "ui/popup_manager.h"

using namespace NetworkProcess;
using SCENE = GameGlobal::SCENE;

namespace {

bool isIn(int32_t scene) { return GameGlobal::Instance().currentScene == scene; }

std::string_view ownLanguage() { return ResourceManager::GetLanguage(ResourceManager::LangType()); }

bool hasRoom(const ChatServerInfo& server, int64_t roomID) {
  return std::ranges::any_of(server._lstRoomInfo, [roomID](const ChatServerInfo::RoomInfo& rooms) {
    return rooms.startRoomID <= roomID && roomID <= rooms.endRoomID;
  });
}

void tell(std::string line) {
  if (ChatWindow* const chat = ChatWindow::current()) chat->AddChat(std::move(line));
}

}  // namespace

void UpdateHudChat(const std::string& msg) {
  if (!isIn(SCENE::SCENE_GAME))
    latestLines().world(msg);
  else if (const auto inMatch = ingame_chat::current())
    inMatch->UpdateHudChat(msg);
}

// --- servers

web::Sent<ReceiveGetChatServerInfo> ChatManager::request() const {
  return WebNetworkMgr::SendGetChatServerInfo();
}
bool ChatManager::sendLogin(std::string_view authData) const { return Send_CH_LOGIN(authData); }

const ChatServerInfo* ChatManager::GetChatServerInfo(int64_t roomID) const {
  const auto found = std::ranges::find_if(
      _lstChatServerInfo, [roomID](const ChatServerInfo& server) { return hasRoom(server, roomID); });
  return found == _lstChatServerInfo.end() ? nullptr : &*found;
}

int ChatManager::GetChatServerIndexByLangType(std::string_view langType) const {
  for (const std::string_view wanted : {langType, std::string_view("empty")})
    for (int index = 0; index < std::ssize(_lstChatServerInfo); ++index)
      if (_lstChatServerInfo[index].HasLangType(wanted)) return index;
  return 0;
}

int32_t ChatManager::GetMaxRoomID() const {
  int32_t highest = -1;
  for (const ChatServerInfo& server : _lstChatServerInfo) highest = std::max(highest, server.GetMaxRoomID());
  return highest;
}

int32_t ChatManager::GetRandomRoomID(int32_t serverID) const {
  for (const ChatServerInfo& server : _lstChatServerInfo) {
    const auto* rooms = server.serverID == serverID ? server.GetRoomInfo(ownLanguage()) : nullptr;
    if (rooms) return engine::random::range(rooms->startRoomID, rooms->endRoomID + 1);
  }
  MLog::LogError("Cannot find serverID: " + std::to_string(serverID));
  return -1;
}

void ChatManager::ConnectServer() {
  if (_lstChatServerInfo.empty()) {
    _curRoomID = noRoom;
    return askForServers();
  }
  if (_curConnectServerIndex < 0) _curConnectServerIndex = GetChatServerIndexByLangType(ownLanguage());
  if (const ChatServerInfo* const server = GetChatServerInfoByIndex(_curConnectServerIndex))
    return connectTo(*server);
  MLog::LogError("Cannot find idle chat server index");
  PopupManager::ShowToastID("r_chat_error");
}

void ChatManager::use(const ChatServerInfo& server) {
  _curServerID = server.serverID;
  const auto first = std::ranges::find(_lstChatServerInfo, server.serverID, &ChatServerInfo::serverID);
  _curConnectServerIndex = static_cast<int>(first - _lstChatServerInfo.begin());
}

// --- rooms

void ChatManager::On_HC_LOGIN() {
  if (_state == State::JOIN_ROOM) return JoinRoom(_curRoomID);
  if (_state != State::CONNECT_SERVER) return;
  if (_curRoomID > 0) {
    Send_CH_JOIN_ROOM(_curRoomID);
  } else if (const ChatServerInfo* const server = GetChatServerInfoByIndex(_curConnectServerIndex)) {
    if (const int32_t room = GetRandomRoomID(server->serverID); room != noRoom) JoinRoom(room);
  }
}

void ChatManager::JoinRoom(int64_t roomID) {
  if (_joined && roomID == _curRoomID) return;
  if (roomID != noRoom) _state = State::JOIN_ROOM;
  const ChatServerInfo* const server = GetChatServerInfo(roomID);
  if (!server) {
    MLog::LogWarning("no chat server has the room " + std::to_string(roomID));
    return PopupManager::ShowToastID("r_chat_error3");
  }
  const ChatServerInfo* const here = this->server(_curServerID);
  if (!_joined && here && !hasRoom(*here, roomID)) close();  // in no room, so there is none to leave
  if (!isConnected()) {
    use(*server);
    connectTo(*server);
  } else if (_joined) {
    if (server->serverID != _curServerID) {
      use(*server);
      _state = State::JOIN_ROOM_CHANGE_SERVER;
    }
    Send_CH_LEAVE_ROOM(_curRoomID);  // then On_HC_LEAVE_ROOM goes on
  } else {
    Send_CH_JOIN_ROOM(roomID);
  }
  _curRoomID = roomID;
}

void ChatManager::LeaveRoom() {
  _state = State::LEAVE_ROOM;
  Send_CH_LEAVE_ROOM(_curRoomID);
}

void ChatManager::On_HC_JOIN_ROOM(const P_HC_JOIN_ROOM& joined) {
  _consecutivelyDisconnectCount = 0;
  _curRoomID = joined.roomID;
  _joined = true;
  _state = State::JOIN_ROOM_FINISH;
  if (!isIn(SCENE::SCENE_GAME)) DisplayRoomInfo();
}

void ChatManager::On_HC_LEAVE_ROOM(const P_HC_LEAVE_ROOM& left) {
  _joined = false;
  if (_state == State::JOIN_ROOM_CHANGE_SERVER) {
    close();
    _state = State::NONE;
    if (const ChatServerInfo* const server = GetChatServerInfo(_curRoomID)) connectTo(*server);
  } else if (_state == State::JOIN_ROOM) {
    Send_CH_JOIN_ROOM(_curRoomID);
  }
  if (isIn(SCENE::SCENE_GAME)) return;
  if (ChatWindow* const chat = ChatWindow::current()) {
    chat->AddChat(text::of("s_chat_message2", left.roomID));
    chat->SetRoomID(noRoom);
  }
}

void ChatManager::DisplayRoomInfo() const {
  ChatWindow* const chat = ChatWindow::current();
  if (!chat) return;
  if (_joined) chat->AddChat(text::of("s_chat_message1", _curRoomID));
  chat->SetRoomID(_joined ? _curRoomID : noRoom);
}

void ChatManager::lost() {
  const bool isOnItsWay = _state == State::JOIN_ROOM || _state == State::JOIN_ROOM_CHANGE_SERVER;
  if (isOnItsWay && _curRoomID != noRoom) JoinRoom(_curRoomID);
}

void ChatManager::couldNotJoin() {
  _joined = false;
  _curRoomID = noRoom;
}

void ChatManager::couldNotLeave() {
  _joined = false;
  if (_state == State::JOIN_ROOM_CHANGE_SERVER) close();  // the room is not on this one
  lost();
}

// --- lines

bool ChatManager::ProcessCanSendChat() {
  if (!isReady()) {
    PopupManager::ShowToastID("r_chat_error2");
    tell(text::of("s_chat_message3"));
    return false;
  }
  const int64_t wait = limit_.secondsToWait();
  if (wait > 0) tell(text::of("s_chat_message4", wait));
  return wait <= 0;
}

void ChatManager::SendChat(std::string_view text) {
  if (text.empty() || !ProcessCanSendChat()) return;
  ProcessChatWordReward(text);
  Send_CH_CHAT(cleaned(text));
  MissionLink::get().notice(Define::MISSION_LOG_TYPE::MLT_CHAT_NORMAL_INPUT);
  limit_.spend();
}

void ChatManager::On_HC_CHAT(const P_HC_CHAT& said) {
  if (isIn(SCENE::SCENE_GAME) || isIn(SCENE::SCENE_LOGIN)) return;
  const std::string line = MakeChatString(said.chatData.c_str(), said.nickName, said.vipGrade, said.sex);
  tell(line);
  UpdateHudChat(line);
}
