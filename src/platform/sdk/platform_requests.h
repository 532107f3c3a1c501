// The game's own requests to the platform's web services. The reply goes to the receiver of the request's
// category. So does a failure, as a reply whose "status" is 0.
#pragma once

#include "engine/routine.h"
#include "engine/transfer.h"
#include "platform/sdk/result.h"

namespace Brevant {

// clang-format off
struct eREQUEST_CATEGORY { NAMED_CONSTANTS(NONE, NOTICE, PUSH, ENDING_POPUP, PROMO_CODE) };
struct eREQUEST_NOTICE_CATEGORY { NAMED_CONSTANTS(NONE, URGENT, NORMAL, IMAGE, BANNER) };
struct eREQUEST_PUSH_CATEGORY { NAMED_CONSTANTS(NONE, SETTING_LOGIN, ALARM_ON, ALARM_OFF) };
// clang-format on

// The result is there only for a failure.
using RequestCallback = std::function<void(bool success, const std::optional<Tessly::Result>&)>;

struct REQUEST_DESC {
  void finish(bool success) const;  // calls back; a failure has no code and the message "error"

  int32_t category = eREQUEST_CATEGORY::NONE, subCategory = 0;
  RequestCallback functionCallback = {};
  bool isLock = true;  // behind the waiting overlay
};

}  // namespace Brevant
using Brevant::eREQUEST_CATEGORY;
using Brevant::REQUEST_DESC;

namespace web {

struct TesslyReceiver {
  TesslyReceiver(eREQUEST_CATEGORY::Type category, void (*receive)(const REQUEST_DESC&, const Tessly::Json&));
};

// They run whether or not somebody waits; the wait is over when the receiver has had the reply.
engine::Pending SendGetTessly(REQUEST_DESC requestDesc, std::string url);
engine::Pending SendPostTessly(REQUEST_DESC requestDesc, std::string url, engine::Request::Fields form);
// Sends nothing: the events that it is given are dropped.
inline void SendPostTesslyTrackerGameLog(int64_t category, std::string_view p1, int32_t p2, int32_t p3,
                                         std::string_view p4) {}

void OnResponseTessly(const REQUEST_DESC& requestDesc, std::string_view i_szRecv);
void OnErrorTessly(const REQUEST_DESC& requestDesc, std::string_view errorMsg);

std::string formText(const engine::Request::Fields& form);  // a=1&b=2

}  // namespace web
