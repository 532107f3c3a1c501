/*
 * Keeps the player in the guild's chat room and carries lines in both directions. ConnectServer
 * needs a list of servers, then a connection, then a login. The answer to the login asks for the
 * room, and isReady holds only once that room is joined. Typed text leaves through SendGuildChat.
 * What arrives is made into a line for the chat window and the display outside it, and is then
 * raised as an event for other listeners.
 */
#include "society/chat/guild_chat_manager.h"

#include "app/game_global.h"
#include "app/guild_manager.h"
#include "app/mission_link.h"
#include "core/list_ex.h"
#include "core/player_options.h"
#include "data/records/define.h"
#include "match/talk/ingame_chat.h"
#include "net/messages/chat.h"
#include "rules/chat_line.h"
#include "society/chat/chat_manager.h"
#include "society/chat/chat_requests.h"
#include "text/text_of.h"
#include "ui/chat_window.h"

using namespace NetworkProcess;

namespace {

// The option silences only this display; the chat window gets its line regardless. The lobby takes
// the finished line, a match takes the message itself.
void UpdateHudGuildChat(const std::string& line, const P_HC_GUILD_CHAT& said) {
  if (!options::guildChatAlarm) return;
  if (!global().isInMatch())
    latestLines().guild(line);
  else if (const auto inMatch = ingame_chat::current())
    inMatch->UpdateHudGuildChat(said);
}

// Success and failure count alike, since either settles what became of the chosen server. Other
// connections are ignored.
void attemptEnded(net::Line line) {
  if (line == net::Line::guildChat) GuildChatManager::Instance().noteAttempt();
}
const net::At reached{net::Moment::connected, attemptEnded}, missed{net::Moment::connectFailed, attemptEnded};

}  // namespace

// --- the way there

web::Sent<ReceiveGetChatServerInfo> GuildChatManager::request() const {
  return WebNetworkMgr::SendGetGuildChatServerInfo();
}
bool GuildChatManager::sendLogin(std::string_view authData) const { return Send_CH_GUILD_LOGIN(authData); }

void GuildChatManager::arrange(std::vector<ChatServerInfo>& servers) const { ListEx::Shuffle(servers); }

// Each call takes the next step that is due. With three servers the index goes from -1 to 0, and
// after each settled attempt to 1, 2 and back to 0. Reading wasTried_ also clears it, so a second
// call before the outcome is known stays with the same server.
void GuildChatManager::ConnectServer() {
  if (!GuildManager::IsGuildJoin()) return;
  if (lstChatServerInfo_.empty()) return askForServers();
  if (isConnected()) return LoginServer();
  // Whoever needs another connection has lost the last server, or found it full or out of reach. Until that
  // is known, the same one is tried again.
  if (curConnectServerIndex_ < 0 || std::exchange(wasTried_, false))
    curConnectServerIndex_ = (curConnectServerIndex_ + 1) % static_cast<int>(lstChatServerInfo_.size());
  connectTo(lstChatServerInfo_[curConnectServerIndex_]);
}

void GuildChatManager::DisconnectServer() {
  // From here on isReady is false, whatever state the connection is in while closing.
  joined_ = false;
  close();
}

// A late answer is dropped when the connection has moved on, the room is already joined or the
// guild has been left meanwhile.
void GuildChatManager::On_HC_GUILD_LOGIN() const {
  if (state_ == State::CONNECT_SERVER && !joined_ && GuildManager::IsGuildJoin())
    Send_CH_GUILD_JOIN_ROOM(global().OwnerInfo.guildSeq);
}

void GuildChatManager::On_HC_JOIN_ROOM() {
  // DisplayRoomInfo chooses its words by joined_, so the joining has to be noted first.
  hasJoined();
  DisplayRoomInfo();
}

// Only the room is lost here; the connection is not closed.
void GuildChatManager::On_HC_LEAVE_ROOM() {
  joined_ = false;
  if (!global().isInMatch()) tell(text::of("s_guild_chat_message2"));
}

void GuildChatManager::DisplayRoomInfo() const {
  tell(text::of(joined_ ? "s_guild_chat_message1" : "s_entering_chat1"));
}

// --- lines

void GuildChatManager::send(std::string_view line) const { Send_CH_GUILD_CHAT(line); }

// Without a chat window the line is dropped, not kept for later.
void GuildChatManager::tell(std::string line) const {
  if (ChatWindow* const chat = ChatWindow::current()) chat->AddGuildChat(std::move(line));
}

// Empty text is reported as success but sends nothing, notes no mission and spends nothing of the
// limit.
bool GuildChatManager::SendGuildChat(std::string_view text) {
  if (text.empty()) return true;
  if (!ChatWindow::current() || !ProcessCanSendChat()) return false;
  say(cleanedChat(text, text.size()));
  MissionLink::get().notice(Define::MISSION_LOG_TYPE::MLT_CHAT_GUILD_INPUT);
  limit_.spend();
  return true;
}

void GuildChatManager::On_HC_GUILD_CHAT(const P_HC_GUILD_CHAT& chat) {
  // Comes before the check for the login scene, so it is done even for messages that are not
  // shown.
  wasHeard(chat.accountSeq, chat.chatData.c_str());
  if (global().isIn(GameGlobal::SCENE::SCENE_LOGIN)) return;
  const std::string line = MakeChatString(chat.chatData.c_str(), chat.nickName, chat.vipGrade, chat.sex);
  tell(line);
  UpdateHudGuildChat(line, chat);
  said(chat);
}

// --- news of the members

void GuildChatManager::On_HC_GUILD_NOTIFICATION_BANISH(const P_HC_GUILD_NOTIFICATION_BANISH& told) const {
  const std::string line = text::of("GUILD_CHAT_BANISH", told.nickName);
  tell(line);
  // Unlike news of logins and logouts, this is also passed on during a match.
  UpdateHudChat(line);
}

void GuildChatManager::On_HC_GUILD_NOTIFICATION_LOGIN(const P_HC_GUILD_NOTIFICATION_LOGIN& told) const {
  // This early neither the line nor the event cameOnline is produced.
  if (isBeforeLobby()) return;
  const std::string line = text::of("GUILD_CHAT_LOGIN", told.nickName);
  tell(line);
  if (ChatWindow* const chat = ChatWindow::current()) chat->AddMegaPhone(line);
  if (!global().isInMatch()) UpdateHudChat(line);
  cameOnline(told.accountSeq);
}

void GuildChatManager::On_HC_GUILD_NOTIFICATION_LOGOUT(const P_HC_GUILD_NOTIFICATION_LOGOUT& told) const {
  const std::string line = text::of("GUILD_CHAT_LOGOUT", told.nickName);
  tell(line);
  if (!global().isInMatch()) UpdateHudChat(line);
  wentOffline(told.accountSeq);
}
