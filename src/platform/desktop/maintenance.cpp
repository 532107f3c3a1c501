// Maintenance, of which the platform's notice service tells.
#include "core/program_state.h"
#include "data/records/received_json.h"
#include "net/web/web_network_mgr.h"
#include "platform/desktop/back_end.h"
#include "platform/sdk/info_settings.h"
#include "platform/sdk/result.h"
#include "platform/sdk/tessly_helper.h"

namespace desktop {

namespace {

using Brevant::TesslyInfoSettings;
using PrivateTessly::TesslyErrorCode::CLIENT_ERROR_BASE;
using PrivateTessly::TesslyErrorCode::MAINTENANCE_NOT_INFO;
using Tessly::Json;

std::string notice;  // the last one; empty without a maintenance
const ProgramState forgotten{[] { notice.clear(); }};

engine::Routine ask(Call call) {
  const TesslyInfoSettings& own = TesslyInfoSettings::Instance();
  engine::Request request{.address = own.Server.sys + "/urgent-notice/info?gcode=" +
                                     std::to_string(TesslyInfoSettings::gameCode) +
                                     "&mcc=" + own.Account.mcc + "&lan=" + TesslyHelper::TesslyLanguage(),
                          .budget = engine::webReply};
  const engine::Transfer transfer = co_await web::transfer(std::move(request));
  const Json reply = Json::parse(transfer.text());
  if (reply["status"].toInt() != 1) {
    const Json code = reply["error"]["errorCode"];
    if (code.toInt() == MAINTENANCE_NOT_INFO) notice.clear();
    co_return answer(
        call, failure(code.exists() ? code.toInt() : CLIENT_ERROR_BASE, "The notice service has no answer"));
  }
  const Json told = reply["result"];
  notice = told.size() > 0 ? told.write() : "";
  const boost::json::value record = data::readJson(notice, data::smallJson);
  answer(call, success(record.is_object() ? record.get_object() : boost::json::object()));
}

const Method methods[] = {
    {"CommonPlugin.RequestMaintenanceInfo",
     [](const Call& call) -> Reply {
       if (!Brevant::knowsServices()) return success();
       engine::startFree(ask(call), "maintenance");
       return nothing;
     }},
    {"CommonPlugin.GetMaintenanceInfo", [](const Call&) { return returns(notice); }},
};

}  // namespace

}  // namespace desktop
