// Tells a logged-in client what other players choose: an input is a text, and each of its lines one message. The
// first letter says by which way it comes, the rest is what it says. "#101" begins a match on map 101, and "#" the lobby.
#include "engine/numbers.h"
#include "engine/text_parts.h"
#include "fuzz/client_kind.h"
#include "fuzz/history.h"
#include "fuzz/limits.h"
#include "match/entry/test_wild.h"
#include "net/messages/chat.h"
#include "net/messages/match_talk.h"
#include "net/messages/observer.h"

namespace {

using net::Line;

constexpr int32_t firstTheme = 101, themes = 61;

struct Listener : WildClient {
  // 0: stays in the lobby.
  explicit Listener(int32_t map)
      : WildClient(map != 0, map >= firstTheme && map < firstTheme + themes ? map : firstMap),
        isInMatch(map != 0) {}
  bool hasLeftMatch() const { return isInMatch && !main(); }

  void hear(Line line, PACKET_BASE&& message, int32_t id) { net::receive(line, id, message.Encoding()); }
  template <class Message>
  void say(Line line, std::string_view text) {
    Message message;
    message.accountSeq = accounts.back();
    message.nickName = message.nickName.cut(text.substr(0, text.find(' ')));
    message.chatData = text;
    hear(line, std::move(message), Message::ID);
  }

  void tell(char way, std::string_view text) {
    switch (way) {
      case 'c':
        return say<P_HC_CHAT>(Line::chat, text);
      case 'g':
        return say<P_HC_GUILD_CHAT>(Line::guildChat, text);
      case 'o':
        return say<P_OC_CHAT>(Line::observer, text);
      case 'm': {
        P_HC_USER_MEGAPHONE call;
        call.chatData = text;
        return hear(Line::chat, std::move(call), call.ID);
      }
      case 'a': {
        P_HC_NEW_MEGAPHONE call;
        call.json = call.json.cut(text);
        return hear(Line::chat, std::move(call), call.ID);
      }
      case 'i': {
        P_GC_INGAME_CHAT line;
        line.playerID = accounts.back();
        line.chat = line.chat.cut(text);
        return hear(Line::game, std::move(line), line.ID);
      }
      default: {
        P_GC_SHARED_STATUS told;
        told.playerID = accounts.back();
        told.status = told.status.cut(text);
        told.currentBlockID = static_cast<int32_t>(text.size() % 32);
        return hear(Line::game, std::move(told), told.ID);
      }
    }
  }

  const bool isInMatch;
};

void hear(std::string_view lines) {
  static History& history = *new History("talk");
  static Listener* client = nullptr;
  static int begun = 0;

  std::string place;
  if (lines.starts_with('#'))
    place = lines.substr(0, lines.find('\n'));
  else if (!client || history.isFull() || client->hasLeftMatch())
    place = begun % 2 == 0
                ? "#"
                : "#" + std::to_string(begun % 4 == 1 ? firstMap : firstTheme + begun * 23 % themes);
  if (!place.empty()) {
    ++begun;
    delete std::exchange(client, nullptr);
    history.begin();
    history.add(place + '\n');
    client = new Listener(engine::toNumber<int32_t>(place.substr(1)).value_or(0));
  }
  history.add(std::string(lines) + '\n');

  for (const std::string_view line : engine::filledParts(lines, "\n")) {
    if (line.starts_with('#')) continue;
    const TimeLimit limit(5);
    client->tell(line.front(), line.substr(1));
    client->frame(1);  // more often than 90 times a minute nobody is heard
  }
  const std::string message = client->stuckAt();
  need(message.empty(), "The match stands still: " + message);
  need(!client->staysLocked(), "The input stays locked");
}

const ClientKind talk{"talk", hear};

}  // namespace
