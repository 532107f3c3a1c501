#include "net/game/after_login.h"

#include "engine/log.h"

namespace net {

namespace {

auto& steps() {
  static std::multimap<LoginStep, std::function<void(const P_GC_LOGIN_USER_INFO&)>> all;
  return all;
}

}  // namespace

AfterLogin::AfterLogin(LoginStep place, std::function<void(const P_GC_LOGIN_USER_INFO&)> step) {
  steps().emplace(place, std::move(step));
}

void runLoginSteps(const P_GC_LOGIN_USER_INFO& info) {
  for (const auto& [place, step] : steps()) engine::guarded("after login", [&] { step(info); });
}

}  // namespace net
