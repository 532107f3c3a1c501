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

namespace {

constexpr std::string_view allOthers = "empty";  // rooms for the languages that have none of their own

std::string_view ownLanguage() { return ResourceManager::GetLanguage(ResourceManager::LangType()); }

bool hasRoom(const ChatServerInfo& server, int64_t roomID) {
  return std::ranges::any_of(server._lstRoomInfo, [roomID](const ChatServerInfo::RoomInfo& rooms) {
    return rooms.startRoomID <= roomID && roomID <= rooms.endRoomID;
  });
}

}  // namespace

void UpdateHudChat(const std::string& msg) {
  if (!global().isInMatch())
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
      lstChatServerInfo_, [roomID](const ChatServerInfo& server) { return hasRoom(server, roomID); });
  return found == lstChatServerInfo_.end() ? nullptr : &*found;
}

int ChatManager::GetChatServerIndexByLangType(std::string_view langType) const {
  for (const std::string_view wanted : {langType, allOthers})
    for (int index = 0; index < std::ssize(lstChatServerInfo_); ++index)
      if (lstChatServerInfo_[index].HasLangType(wanted)) return index;
  return 0;
}

int32_t ChatManager::GetMaxRoomID() const {
  int32_t highest = -1;
  for (const ChatServerInfo& server : lstChatServerInfo_) highest = std::max(highest, server.GetMaxRoomID());
  return highest;
}

int32_t ChatManager::GetRandomRoomID(int32_t serverID) const {
  for (const std::string_view wanted : {ownLanguage(), allOthers})
    for (const ChatServerInfo& server : lstChatServerInfo_) {
      const auto* rooms = server.serverID == serverID ? server.GetRoomInfo(wanted) : nullptr;
      if (rooms) return engine::random::range(rooms->startRoomID, rooms->endRoomID + 1);
    }
  MLog::LogError("Cannot find serverID: " + std::to_string(serverID));
  return -1;
}

void ChatManager::ConnectServer() {
  if (lstChatServerInfo_.empty()) {
    curRoomID_ = noRoom;
    return askForServers();
  }
  if (curConnectServerIndex_ < 0) curConnectServerIndex_ = GetChatServerIndexByLangType(ownLanguage());
  if (const ChatServerInfo* const server = GetChatServerInfoByIndex(curConnectServerIndex_))
    return connectTo(*server);
  MLog::LogError("Cannot find idle chat server index");
  PopupManager::ShowToastID("r_chat_error");
}

void ChatManager::use(const ChatServerInfo& server) {
  curServerID_ = server.serverID;
  const auto first = std::ranges::find(lstChatServerInfo_, server.serverID, &ChatServerInfo::serverID);
  curConnectServerIndex_ = static_cast<int>(first - lstChatServerInfo_.begin());
}

// --- rooms

void ChatManager::On_HC_LOGIN() {
  if (state_ == State::JOIN_ROOM) return JoinRoom(curRoomID_);
  if (state_ != State::CONNECT_SERVER) return;
  if (curRoomID_ > 0) {
    Send_CH_JOIN_ROOM(curRoomID_);
  } else if (const ChatServerInfo* const server = GetChatServerInfoByIndex(curConnectServerIndex_)) {
    if (const int32_t room = GetRandomRoomID(server->serverID); room != noRoom) JoinRoom(room);
  }
}

void ChatManager::JoinRoom(int64_t roomID) {
  if (joined_ && roomID == curRoomID_) return;
  const ChatServerInfo* const server = GetChatServerInfo(roomID);
  if (!server) {
    MLog::LogWarning("no chat server has the room " + std::to_string(roomID));
    return PopupManager::ShowToastID("r_chat_error3");
  }
  state_ = State::JOIN_ROOM;
  const ChatServerInfo* const here = this->server(curServerID_);
  const bool isElsewhere = here && !hasRoom(*here, roomID);
  if (!joined_ && isElsewhere) close();  // there is no room to leave first
  if (!isConnected()) {
    use(*server);
    connectTo(*server);
  } else if (joined_) {
    if (server->serverID != curServerID_) {
      use(*server);
      state_ = State::JOIN_ROOM_CHANGE_SERVER;
    }
    Send_CH_LEAVE_ROOM(curRoomID_);  // On_HC_LEAVE_ROOM joins the new one
  } else {
    Send_CH_JOIN_ROOM(roomID);
  }
  curRoomID_ = roomID;
}

void ChatManager::LeaveRoom() {
  state_ = State::LEAVE_ROOM;
  Send_CH_LEAVE_ROOM(curRoomID_);
}

void ChatManager::On_HC_JOIN_ROOM(const P_HC_JOIN_ROOM& joined) {
  curRoomID_ = joined.roomID;
  hasJoined();
  if (!global().isInMatch()) DisplayRoomInfo();
}

void ChatManager::On_HC_LEAVE_ROOM(const P_HC_LEAVE_ROOM& left) {
  joined_ = false;
  if (state_ == State::JOIN_ROOM_CHANGE_SERVER) {
    close();
    state_ = State::NONE;
    if (const ChatServerInfo* const server = GetChatServerInfo(curRoomID_)) connectTo(*server);
  } else if (state_ == State::JOIN_ROOM) {
    Send_CH_JOIN_ROOM(curRoomID_);
  }
  if (global().isInMatch()) return;
  if (ChatWindow* const chat = ChatWindow::current()) {
    chat->AddChat(text::of("s_chat_message2", left.roomID));
    chat->SetRoomID(noRoom);
  }
}

void ChatManager::DisplayRoomInfo() const {
  ChatWindow* const chat = ChatWindow::current();
  if (!chat) return;
  if (joined_) chat->AddChat(text::of("s_chat_message1", curRoomID_));
  chat->SetRoomID(joined_ ? curRoomID_ : noRoom);
}

void ChatManager::lost() {
  const bool isOnItsWay = state_ == State::JOIN_ROOM || state_ == State::JOIN_ROOM_CHANGE_SERVER;
  if (isOnItsWay && curRoomID_ != noRoom) JoinRoom(curRoomID_);
}

void ChatManager::couldNotJoin() {
  joined_ = false;
  curRoomID_ = noRoom;
}

void ChatManager::couldNotLeave() {
  joined_ = false;
  if (state_ == State::JOIN_ROOM_CHANGE_SERVER) close();  // the room is not on this one
  lost();
}

// --- lines

void ChatManager::send(std::string_view line) const { Send_CH_CHAT(line); }

void ChatManager::tell(std::string line) const {
  if (ChatWindow* const chat = ChatWindow::current()) chat->AddChat(std::move(line));
}

void ChatManager::SendChat(std::string_view text) {
  if (text.empty() || !ProcessCanSendChat()) return;
  ProcessChatWordReward(text);
  say(cleanedChat(text, text.size()));
  MissionLink::get().notice(Define::MISSION_LOG_TYPE::MLT_CHAT_NORMAL_INPUT);
  limit_.spend();
}

void ChatManager::On_HC_CHAT(const P_HC_CHAT& said) {
  wasHeard(said.accountSeq, said.chatData.c_str());
  if (global().isInMatch() || global().isIn(GameGlobal::SCENE::SCENE_LOGIN)) return;
  const std::string line = MakeChatString(said.chatData.c_str(), said.nickName, said.vipGrade, said.sex);
  tell(line);
  UpdateHudChat(line);
}
