// The platform's notice and push services. The latest notices of each kind are kept for the whole run.
#pragma once

#include <deque>

#include "platform/sdk/notice_records.h"
#include "platform/sdk/platform_requests.h"

namespace Brevant {

class TesslyNotice {
 public:
  static TesslyNotice& Instance();
  static void DoReset();

  // Each may be waited for. A failure keeps the notices, but not the popup for leaving.
  engine::Pending GetUrgentNotice(RequestCallback callback);
  engine::Pending GetNormalNotice(RequestCallback callback);
  engine::Pending GetImageNotice(RequestCallback callback);
  engine::Pending GetBanner(RequestCallback callback);
  engine::Pending GetEndingPopup(RequestCallback callback);

  void ResponseNotice(const REQUEST_DESC& requestDesc, const Json& root);
  void ResponseEndingPopup(const REQUEST_DESC& requestDesc, const Json& root);
  void UpdateUrgentNotice(const Json& result);  // a reply without notice and maintenance clears the last
  void ClearUrgentNotice() { urgentNotice.reset(); }
  const EndingPopup_Info* GetEndingPopupInfo() const;  // picked at random; null when there is none

  std::optional<UrgentNotice> urgentNotice;
  std::deque<NormalNotice> normalNotice;
  std::deque<ImageNotice> imageNotice;
  std::deque<Banner> banner;

 private:
  void UpdateNormalNotice(const Json& result);
  void UpdateImageNotice(const Json& result);
  void UpdateBanner(const Json& result);

  std::vector<EndingPopup_Info> lstEndingPopup_;
};

// These functions send nothing and never call back while nobody is signed in.
namespace TesslyPush {
void SetTesslyPushToken(RequestCallback callback);
void AlarmOn(RequestCallback callback);
void AlarmOff(RequestCallback callback);
void Response(const REQUEST_DESC& requestDesc, const Json& root);
}  // namespace TesslyPush

}  // namespace Brevant
