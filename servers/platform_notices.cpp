// The platform's notice and push services, on a day without news.
#include "net/messages/lobby.h"
#include "servers/servers.h"
#include "servers/strict.h"

namespace servers {
namespace {

WebAnswer::Run result(boost::json::object content = {}) {
  return [content](const WebRequest&) { return json({{"status", 1}, {"result", content}}); };
}

const WebAnswer urgent("/urgent-notice/info", result());
const WebAnswer notices("/notice/list", result({{"count", 0}}));
const WebAnswer pictures("/image-notice/list", result({{"count", 0}}));
const WebAnswer banners("/banner/list", result({{"count", 0}}));
const WebAnswer endingPopup("/ending-popup/info", result({{"exists", 0}}));

const Incident announcement{[](Player& player) {
  P_GC_NOTICE_CHAT notice;
  notice.chatData = R"({"market":"0","rare":"The servers rest tonight from eleven to twelve."})";
  player.send(notice);
}};

const WebAnswer token("/token/setting", result());
const WebAnswer alarmOn("/token/alarmOn", result());
const WebAnswer alarmOff("/token/alarmOff", result());

}  // namespace
}  // namespace servers
