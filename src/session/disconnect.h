// What the player sees when the game server's connection is gone, and the two ways back: straight into the
// running match, or through a new login. Nothing reconnects before the player has agreed.
#pragma once

#include "core/game_state.h"
#include "engine/event.h"

struct ConnectionState {
  bool _showDisconnectPopup = false;  // the popup is open; replies that still come are ignored
  // In a match: its connection is being restored, and the login leaves the room and the seats as they are.
  // At the title: the next login begins by itself. This is false again before it does.
  bool useDirectReconnectGame = false;
  // The server has refused this connection because of another login, and the player was told.
  bool isLoggedInElsewhere = false;

  int64_t _Latency = 0;          // as the game server last reported it
  int32_t _delayedPingPong = 0;  // seconds of silence announced since the last ping

  engine::Event<int64_t> latencyChanged;
  // The running match empties its queue and calls NetworkProcess::ConnectGameServer.
  engine::Event<> reconnecting;
  engine::Event<> reconnectFailed;  // the player is about to be asked

  engine::RoutineHandle disconnectPopup;  // shows the popup again when a scene takes it away
};
inline ConnectionState& connection() { return gameState<ConnectionState>(); }

namespace NetworkProcess {

void ConnectGameServer();  // the one that the login server has named
void DoDisconnect();       // closes all four connections, and forgets that one was lost

// Its OK leads to the title. With `useDirectReconnect` it leads back into the match, or the login at the
// title begins by itself.
void ShowDisconnectPopup(int32_t errorCode, int32_t errorValue, bool useDirectReconnect,
                         std::string_view msgStrIndex = {});
// Whether a connection was lost or left so lately that the server may still take the player for logged in.
bool mayHaveOldSession();
void ShowReconnectPopup();  // try the match again, or give it up
// The player was sent away, or has been away, so the next login is their own choice.
void ShowDismissal(std::string message);
// Keeps the player's only way on in sight, whatever else opens.
void tellInsistently(std::string message, std::function<void()> okAction);

void CloseIngameMatchPopup();  // the one that shows the search for a match

void DisconnectInGame();                          // restores the connection of the running match
void DisconnectInLobby(bool useDirectReconnect);  // forgets the player's data and starts anew
void returnToTitle();                             // disconnects, and leaves any other scene for the title

}  // namespace NetworkProcess
