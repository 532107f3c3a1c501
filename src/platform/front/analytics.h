// What the game reports of a player's way through it: to the install attribution, and to the maker's log.
//
//   RUVPluginHelper::SendEvent(InAppLog::Into_Lobby);
//   RUVPluginHelper::SendEvent(InAppLog::Tutorial, "tutorial_cards");
#pragma once

#include <map>
#include <variant>

#include "core/named_constants.h"
#include "engine/component.h"
#include "engine/event.h"

// clang-format off
struct InAppLog {
  NAMED_CONSTANTS(
    App_Launch, Policy_Accept_Start, Policy_Accept_UI_Show, Policy_Accept_End, First_Download_Start,
    First_Download_Complete, Additional_Download_Start, Additional_Download_Complete, Init_Load_Start,
    Init_Load_Complete, Registration, Login_Start, Login_UI_Show, Login_Complete, Enter_Lobby, Tutorial,
    Tutorial_Exit, InGameTutorial_Start, Level, AdClick, AdView, Purchase, Into_Lobby,
    Guide_First_Game_Complete, Guide_First_Reward_Start, Guide_First_Reward_Complete, Guide_Lobby_Game_Start,
    Guide_Vs_Mode_Start, Guide_First_Game_Start, Hardcore_Game_Start)
};
// clang-format on

namespace RUVPluginHelper {

struct PurchaseInfo {
  std::string paymentKey, productId;
  double revenue = 0;
  std::string currency;
};
// Level takes a number, an advert its ADVERTISING_TYPE, Purchase its record, the others a text or nothing.
using Parameter = std::variant<std::string, int32_t, PurchaseInfo>;

// Nothing is sent before there is an AttributionController.
void SendEvent(InAppLog::Type log, const Parameter& param = {});
void SendEvent_LevelUp(int32_t level);  // reports only certain levels

int32_t LocalUserKey();  // both 0 without a user
int32_t LocalJoinType();
bool IsLocalGuest();

// These last as long as the program.
inline bool IsInitTracker = false;           // the splash scene has started the log SDK
inline bool isTesslyTrackerSession = false;  // from the lobby to the logout

}  // namespace RUVPluginHelper

// Collects the events for the attribution service. That has no library for this device, so they only go into
// `sent` and the log.
class AttributionController : public engine::Component {
 public:
  using Values = std::map<std::string, std::string>;

  static AttributionController* instance();  // null until the splash scene has made it
  static AttributionController& make();      // returns the existing one, if there is one; it outlives scenes

  void Init();
  std::string installId() const;  // empty before `Init`
  void setCustomerId(std::string id) { customerId_ = std::move(id); }
  const std::string& customerId() const { return customerId_; }

  void Event(std::string eventName, const Values& eventValues = {});
  engine::Event<std::string, Values> sent;

  // --- what the service tells
  static void onConversionDataSuccess(const std::string& conversionData);
  static void onConversionDataFail(const std::string& error);
  static void onAppOpenAttribution(const std::string& data);
  static void onAppOpenAttributionFailure(const std::string& error);

  void created() override;

 private:
  engine::Routine convert();
  bool isStarted_ = false;
  std::string customerId_;
};
