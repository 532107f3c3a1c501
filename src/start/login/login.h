// From a user of the platform to a player in the lobby: the login server names a game server, and that one
// sends the player's record and then all that the features ask for (net/game/after_login.h).
#pragma once

#include "core/game_state.h"
#include "engine/event.h"

// What the login server is told.
struct LoginRequest {
  int64_t userKey = 0;
  std::string accessToken = {}, refreshToken = {};
  std::string contentUrl = {}, clientSecret = {};
  bool isGuest = false;
};

struct LoginResult {
  enum Outcome {
    inLobby,  // after a reconnect: in the screen where the player was
    inMatch,  // in a match that was still running
    newUser,  // the creation screen takes over

    // Nothing is shown for these; util::GetLastError tells them apart for the player.
    noReply,
    transferFailed,
    refused,  // see `result`
    incomplete,
    notConnected,

    ended  // by the game server or a lost connection; a popup says so
  } outcome;
  int32_t result = 0;  // as the login server gave it

  explicit operator bool() const { return outcome <= newUser; }
};

// Done when the scene that the login leads to is shown, or when it has failed.
engine::Task<LoginResult> logIn(LoginRequest request);
// The second half of a login: at the game server that GameGlobal names.
engine::Task<LoginResult> enterGameServer();

struct LoginState {
  enum class Stage { none, askingLoginServer, connecting, connected, receiving, creatingUser, inMatch, done };
  Stage stage = Stage::none;
  bool isFetching = false;  // the player's record has come, and the lists that it leads to are on their way

  // --- from the login server
  int32_t checkSum = 0;  // the game server knows the player by it
  std::string RealName, ServiceType;
  int32_t LoginAge = 0;
  int64_t BirthDay = -1;  // -1 for a guest, or if it isn't told

  // --- for developers
  bool _dbgAutoCreateUser = false;  // a new user skips the creation screen
  bool _DirectPractice = false;     // the login ends in a practice match
};
inline LoginState& loginState() { return gameState<LoginState>(); }
