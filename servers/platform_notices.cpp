// The platform's notice and push services, on a day without news.
#include "servers/servers.h"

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

const WebAnswer token("/token/setting", result());
const WebAnswer alarmOn("/token/alarmOn", result());
const WebAnswer alarmOff("/token/alarmOff", result());

}  // namespace
}  // namespace servers
