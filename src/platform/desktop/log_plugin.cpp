// The log SDK's native side on a desktop: its calls go to the SDK's own collector.
#include "engine/device.h"
#include "platform/desktop/back_end.h"
#include "platform/log/collector.h"

namespace desktop {

namespace {

namespace collector = Brevant::CommonLog::BrevantCommonLogEtcHelper;
using namespace Brevant::CommonLog;

constexpr int32_t noValue = -1;

int32_t number(const Call& call, size_t place) { return static_cast<int32_t>(call.integer(place)); }

Method method(const std::string& name, Handler handler) {
  return {"BrevantCommonLogPlugin." + name, std::move(handler)};
}

Method action(const std::string& name, std::function<void(const Call&)> act) {
  return method(name, [act](const Call& call) {
    act(call);
    return Reply();
  });
}

Method funnel(const std::string& step, int32_t id, const char* name) {
  return action("trackerEventFunnel" + step,
                [=](const Call&) { collector::TrackerEventFunnelKpi(id, name); });
}

// The names of the sign-ins, which stand at 4, are not collected.
void initialize(const Call& call) {
  collector::Initialize(number(call, 0), number(call, 1), number(call, 2), number(call, 3),
                        LOG_SERVER{number(call, 5)});
}

void changeUser(const Call& call) {
  const int32_t level = number(call, 2);
  collector::TrackerEventChangeUserInfo({number(call, 0), call.text(1),
                                         level == noValue ? std::nullopt : std::optional(level), call.text(3),
                                         call.text(4), call.text(5)});
}

const Method methods[] = {
    action("initialize", initialize),
    action("setTracker", [](const Call& call) { collector::SetTracker(number(call, 0), call.text(1)); }),
    action("setSecondTracker",
           [](const Call& call) { collector::SetSecondTracker(number(call, 0), call.text(1)); }),
    action("setGameBulidVersion", [](const Call& call) { collector::SetGameBuildVersion(call.text(0)); }),

    funnel("InstallGame", 1000, "install game"),
    funnel("InitializeStart", 2000, "initialize start"),
    funnel("DownloadStart", 2100, "download start"),
    funnel("DownloadEnd", 2200, "download end"),
    funnel("InitializeEnd", 3000, "initialize end"),
    funnel("PolicyStart", 3700, "policy start"),
    funnel("PolicyShowUI", 900000, "policy ui show"),
    funnel("PolicyEnd", 3800, "policy end"),
    funnel("AuthStart", 3900, "auth start"),
    funnel("AuthShowUI", 900001, "login ui show"),
    funnel("AuthEnd", 4000, "auth end"),
    funnel("InGame", 4500, "access"),
    funnel("TutorialStart", 5000, "tutorial start"),
    funnel("TutorialEnd", 6000, "tutorial end"),
    action("trackerEventFunnelKpi",
           [](const Call& call) { collector::TrackerEventFunnelKpi(number(call, 0), call.text(1)); }),

    action("trackerEventChangeUserInfo", changeUser),
    action("trackerEventGamePlayStart", [](const Call&) { collector::TrackerEventGamePlayStart(); }),
    action("trackerEventGamePlayEnd", [](const Call&) { collector::TrackerEventGamePlayEnd(); }),
    action("trackerEventLogout", [](const Call&) { collector::TrackerEventLogout(); }),

    method("getPlatformDeviceType", returns(static_cast<int32_t>(collector::PLATFORM_DEVICE_TYPE))),
    method("getTrackerID", [](const Call&) { return returns(collector::GetTrackerID()); }),
    method("getMMPType", [](const Call&) { return returns(collector::GetMMPType().value_or(noValue)); }),
    method("getDeviceOsVersion", [](const Call&) { return returns(engine::device::operatingSystem()); }),
    method("getDeviceModel", [](const Call&) { return returns(engine::device::model()); }),
    method("getDeviceUDID", [](const Call&) { return returns(collector::GetDeviceUDID()); }),
};

}  // namespace

}  // namespace desktop
