// What the player sees of web requests: the overlay, and the popups of their failures. One of these is also
// for the game server's silence.
#include "app/application.h"
#include "app/device_checks.h"
#include "app/guild_manager.h"
#include "app/guild_screens.h"
#include "net/game/network_manager.h"
#include "net/web/middleware.h"
#include "net/web/web_network_mgr.h"
#include "rules/alert_marks.h"
#include "text/string_manager.h"
#include "ui/gui_manager.h"
#include "ui/popup_manager.h"
#include "ui/wait_lock.h"
#include "ui/while_allowed.h"

namespace {

struct ErrorText {
  int32_t code;
  const char* key;
  bool leavesGuild = false;
  const char* reply = "";  // a part of its name, for codes that mean something else in other replies
};
using Auction = middleware::code;
constexpr const char* bid = "rizoduv_auction_bidding";
constexpr ErrorText errorTexts[] = {
    {ResultType::ERROR_GUILD_REWARD_NOT_STAMP_YESTERDAY, "ERROR_GUILD_REWARD_NOT_STAMP_YESTERDAY", true},
    {ResultType::ERROR_ALREADY_GUILD_STAMP, "ERROR_ALREADY_GUILD_STAMP", true},
    {ResultType::ERROR_GUILD_STAMP, "ERROR_GUILD_STAMP", true},
    {ResultType::ERROR_NOT_GUILD_MEMBER, "ERROR_NOT_GUILD_MEMBER", true},
    {ResultType::ERROR_ALREADY_HAS_GUILD, "ERROR_ALREADY_HAS_GUILD", true},
    {ResultType::ERROR_INVALID_GUILD_GRADE, "ERROR_INVALID_GUILD_GRADE", true},
    {ResultType::ERROR_INVALID_GUILDKEY, "ERROR_INVALID_GUILDKEY", true},
    {ResultType::ERROR_NOT_RATED, "ERROR_NOT_RATED"},
    {ResultType::ERROR_ALREADY_RATED, "ERROR_ALREADY_RATED"},
    {ResultType::ERROR_MAX_FRIEND_COUNT_YOURS, "s1774"},
    {ResultType::ERROR_MAX_FRIEND_COUNT_MINE, "r_account_error_3"},
    {ResultType::MONTHLY_GEM_ALREADY_BOUGHT, "ERROR_MONTHLY_GEM_ALREADY_BOUGHT"},
    {Auction::rizoduv_auction_not_time_to_bid, "s_veymallbid_late", false, bid},
    {Auction::rizoduv_auction_exceeded_max_bid_count, "s_veymallbid_overcount", false, bid},
    {Auction::rizoduv_auction_bid_amount_is_invalid, "s_veymallbid_outbid", false, bid},
    {Auction::rizoduv_auction_bid_vey_rate_exceed, "s_veymallbid_overbid", false, bid},
    {Auction::rizoduv_auction_not_enough_point, "s_veymallbid_overbid", false, bid},
    {Auction::rizoduv_auction_vip_grade_is_low, "s_veymallbid_error_vip", false, bid},
    {Auction::rizoduv_auction_ladder_point_is_low, "s_veymallbid_error_lp", false, bid}};

std::string textOf(const char* key) { return strings().GetSpecialString(key); }

// The detail stands in the text for the support, whom the player may ask.
std::string serverError(const std::string& detail) {
  return strings().GetSpecialString("ERROR_SERVER2", detail);
}

// The guild service may hear of a new member later than the player.
bool isMemberUnknownYet(int32_t errorCode) {
  const bool isUnknown =
      errorCode == ResultType::ERROR_NOT_GUILD_MEMBER || errorCode == ResultType::ERROR_INVALID_GUILDKEY;
  return isUnknown && GuildManager::IsGuildJoin() && !guild()._ownerInfo;
}

// A lesson covers dialogs, and they its lit button. Between automatic matches nobody may be there to close them.
engine::Ref<engine::Object> tell(PopupInfo failure) {
  // Who turns out to be in no guild any more is told that by itself.
  const auto whyNot = [] {
    const bool isOut = global().isIn(SCENE::SCENE_GUILD_AGIT) && !GuildManager::IsGuildJoin();
    return isOut ? Refusal::silent() : Refusal();
  };
  if (!IsGuideTutorialInProcess() && !global().IsAutoMatch())
    return showWhileAllowed(whyNot, std::move(failure));
  PopupManager::ShowToast(failure.message);
  if (failure.okAction) failure.okAction();
  return {};
}

class Popups final : public web::Display {
  std::shared_ptr<void> showWait() override { return std::make_shared<WaitLock>(); }
  void showToast(const std::string& text) override { PopupManager::ShowToast(text); }

  void showRestartPopup() override {
    PopupManager::ShowPopupEx({.message = textOf("App_ReStart"), .okAction = util::ApplicationQuit});
  }

  void ShowErrorPopup(const std::string& packetName, int32_t errorCode) override {
    if (isMemberUnknownYet(errorCode)) {
      // For whoever has just founded or joined a guild, the game tries again by itself.
      if (!global().isIn(SCENE::SCENE_GUILD_CREATE)) PopupManager::ShowToastID("NONE_GUILD");
      return;
    }
    constexpr int32_t unnamedFault = -10002;
    PopupInfo popup;
    const auto known = std::ranges::find_if(errorTexts, [&](const ErrorText& one) {
      return one.code == errorCode && packetName.find(one.reply) != packetName.npos;
    });
    if (known != std::end(errorTexts)) {
      popup.message = textOf(known->key);
      if (known->leavesGuild) popup.okAction = leaveGuildScreens;
    } else {
      const bool namesReply = errorCode == ResultType::INVALID || errorCode == unnamedFault;
      popup.message = serverError((namesReply ? packetName + ':' : "") + std::to_string(errorCode));
    }
    tell(std::move(popup));
  }

  void ShowWWWErrorPopupForGuild(WWW_ERROR_CODE::Type errorCode) override {
    if (!isInGuildScreens()) return;
    PopupManager::ShowToastID(constantName(errorCode));
    leaveGuildScreens();
  }

  void hasCaughtUp() override { marksChanged()(); }

  void showNotReached(bool mayBeDone) override {
    if (isInGuildScreens()) return;  // they show a toast of their own
    if (mayBeDone && GUIManager::IsValidScene())
      tell({.message = textOf("web_perhaps_done")});
    else
      tellSilence();
  }

 public:
  // Tells that a server is silent. Not in a match, where nobody waited. One popup is enough for all requests
  // that fail together.
  void tellSilence() {
    if (!GUIManager::IsValidScene() || notReached_) return;
    notReached_ = tell({.message = textOf("web_not_reached")});
  }

 private:
  engine::Ref<engine::Object> notReached_;
};

Popups popups;
const web::UseDisplay used{popups};
const engine::Fill silence{NetworkManager::waitedInVain, [] { popups.tellSilence(); }};

}  // namespace
