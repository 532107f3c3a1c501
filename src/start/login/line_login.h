// The login at the servers beside the game's own: those of the chats, and the relay of watched matches.
#pragma once

#include "app/game_global.h"
#include "core/mlog.h"
#include "net/game/wire.h"
#include "start/login/login.h"

// False for a key that is too long; it is logged.
template <class Request>
bool logInAt(net::Line line, Request request, std::string_view authData) {
  if (!decltype(request.authdata)::fits(authData)) {
    MLog::LogError("authData length is too long:" + std::to_string(authData.size()));
    return false;
  }
  request.accountSeq = global().account_Seq;
  request.checkSum = loginState().checkSum;
  request.authdata = authData;
  net::send(line, request);
  return true;
}
