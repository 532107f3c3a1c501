// Facebook's SDK, through the platform's.
#pragma once

#include "platform/sdk/result.h"

namespace Tessly::Facebook {

// The macro keeps the constants' names as text next to their numbers, so renaming one changes its
// name at run time, and reordering shifts the numbers: SEND is 0, ASKFOR 1, TURN 2.
TESSLY_ENUM(OGActionType, SEND, ASKFOR, TURN)
TESSLY_ENUM(HTTPMethod, GET, POST, DELETE)

namespace FBAppEventName {
// Values for LogEvent's eventName. Only the string on the right is sent, and it often words things
// differently from the constant, so take it from here instead of deriving it from the name.
inline constexpr const char* AchievedLevel = "fb_mobile_level_achieved";
inline constexpr const char* ActivatedApp = "fb_mobile_activate_app";
inline constexpr const char* AddedPaymentInfo = "fb_mobile_add_payment_info";
inline constexpr const char* AddedToCart = "fb_mobile_add_to_cart";
inline constexpr const char* AddedToWishlist = "fb_mobile_add_to_wishlist";
inline constexpr const char* CompletedRegistration = "fb_mobile_complete_registration";
inline constexpr const char* CompletedTutorial = "fb_mobile_tutorial_completion";
inline constexpr const char* InitiatedCheckout = "fb_mobile_initiated_checkout";
// LogPurchase does not use this name; it sends the amount under its own key.
inline constexpr const char* Purchased = "fb_mobile_purchase";
inline constexpr const char* Rated = "fb_mobile_rate";
inline constexpr const char* Searched = "fb_mobile_search";
inline constexpr const char* SpentCredits = "fb_mobile_spent_credits";
inline constexpr const char* UnlockedAchievement = "fb_mobile_achievement_unlocked";
inline constexpr const char* ViewedContent = "fb_mobile_content_view";
}  // namespace FBAppEventName

namespace FBAppEventParameterName {
// Keys for the parameters object of LogEvent and LogPurchase, not event names.
inline constexpr const char* ContentID = "fb_content_id";
inline constexpr const char* ContentType = "fb_content_type";
// Separate from LogPurchase's currency argument, which travels beside the parameters and is not
// copied into them.
inline constexpr const char* Currency = "fb_currency";
inline constexpr const char* Description = "fb_description";
inline constexpr const char* Level = "fb_level";
inline constexpr const char* MaxRatingValue = "fb_max_rating_value";
inline constexpr const char* NumItems = "fb_num_items";
inline constexpr const char* PaymentInfoAvailable = "fb_payment_info_available";
inline constexpr const char* RegistrationMethod = "fb_registration_method";
inline constexpr const char* SearchString = "fb_search_string";
inline constexpr const char* Success = "fb_success";
}  // namespace FBAppEventParameterName

using Text = const std::string&;
using Parameters = std::optional<boost::json::object>;

// Hands its work to the UI thread. The other functions here do not switch threads themselves, so
// do not count on this one having run before a call that follows it.
void ActivateApp(Text facebookAppID);
void SetIsDebugEnabled(bool enable);
void AddPermissions(const std::vector<std::string>& permissions);

// The callbacks get the answer's data as JSON.
void ExecuteGraphRequest(Text graphPath, Callback<Text> callback);
// Without parameters pass std::nullopt; the argument has no default, which keeps this overload
// apart from the one above.
void ExecuteGraphRequest(Text graphQuery, const Parameters& parameters, HTTPMethod httpMethod,
                         Callback<Text> callback);
void OpenFriendFinderDialog(Callback<> callback);
void UploadImageToMediaLibrary(Callback<> callback);
void UploadVideoToMediaLibrary(Callback<> callback);

// The only overload that accepts a name alone. An optional Parameters value can be given only
// here, as the third argument.
void LogEvent(Text eventName, std::optional<double> valueToSum = {}, const Parameters& parameters = {});
// The explicit nullopt matters: with two arguments the call would choose this same overload again
// and never end.
inline void LogEvent(Text eventName, double valueToSum) { LogEvent(eventName, valueToSum, std::nullopt); }
// Lets a caller give parameters without a value to sum, since an object cannot stand in the second
// place of the first overload.
void LogEvent(Text eventName, const boost::json::object& parameters);
void LogPurchase(double purchaseAmount, Text currency, const Parameters& parameters = {});

// Other platforms' members: here they fail at once as not supported.
void AppRequest(Text message, OGActionType actionType, Text objectId,
                const std::optional<std::vector<std::string>>& recipients, Text data, Text title,
                Callback<Text> callback);
// The link is not read; only the callback is used.
void Share(Text link, Callback<> callback);

}  // namespace Tessly::Facebook
