// The facades against a native side that answers what each test gives it.
#include <gmock/gmock.h>

#include <boost/json/parse.hpp>

#include "engine/main_thread.h"
#include "platform/desktop/back_end.h"
#include "platform/sdk/android_permission.h"
#include "platform/sdk/auth.h"
#include "platform/sdk/common.h"
#include "platform/sdk/facebook.h"
#include "platform/sdk/google_pc.h"
#include "platform/sdk/iaa.h"
#include "platform/sdk/message.h"
#include "platform/sdk/play_game.h"
#include "platform/sdk/recommend.h"
#include "platform/sdk/referral.h"
#include "platform/sdk/user.h"
#include "testing/log_watch.h"

namespace {

using namespace Tessly;
using PrivateTessly::BaseResult;
using PrivateTessly::TesslyCallbackManager;

// Method(id, "text", 7, 7L, true)
std::string written(const bridge::Call& call) {
  // Tells both the kind and the value of each argument, so a test notices a number sent as text or
  // in the wrong width.
  std::vector<std::string> arguments;
  for (const bridge::Value& value : call.arguments) {
    // The id itself isn't shown, because it depends on how many callbacks were registered before.
    // Integers share the last branch, where only 64-bit ones get an L: 3 stays 3, while a 64-bit
    // 60 becomes 60L.
    if (std::holds_alternative<bridge::CallbackId>(value))
      arguments.push_back("id");
    else if (std::holds_alternative<std::string>(value))
      arguments.push_back("'" + bridge::text(value) + "'");
    else if (std::holds_alternative<bool>(value))
      arguments.push_back(bridge::flag(value) ? "true" : "false");
    else
      arguments.push_back(std::to_string(bridge::integer(value)) +
                          (std::holds_alternative<int64_t>(value) ? "L" : ""));
  }
  return call.plugin + "." + call.method + "(" + joined(arguments, ", ") + ")";
}

// What the callback of `call` gets when `method` answers with `data`, or fails for want of any.
template <class... Values>
std::tuple<Result, Values...> answered(const char* method, const char* data, auto call) {
  // Sets the native answer before the call is made. The data has to be a JSON object, as as_object
  // throws on anything else; a null pointer stands for a failure with code -1.
  desktop::replace(method,
                   data ? desktop::success(boost::json::parse(data).as_object()) : desktop::failure(-1));
  // Empty until the callback runs, which is how the checks below tell whether it has.
  std::optional<std::tuple<Result, Values...>> got;
  call([&](const Result& result, const Values&... values) { got.emplace(result, values...); });
  // The callback must not run inside the call itself, only when the main thread works through what
  // was handed over to it.
  EXPECT_FALSE(got) << method;
  engine::runHandedOver();
  // Throws if no callback came, so a lost answer fails the test instead of passing with default
  // values.
  return got.value();
}

TEST(PlatformAnswers, AreReadFromTheirEnvelope) {
  // Success needs the status 1, as text or number, together with a result; without a result the
  // default error -500 is told. Of two codes errorCode wins over error_code, so 1 and 2 give 2,
  // and errorType can serve as the message. A code that is no number, such as "x", is left empty
  // while its message is kept.
  const std::pair<const char*, const char*> cases[] = {
      {R"({"status":"1","result":{}})", "True, errorCode=, getErrorMessage="},
      {R"({"status":1})", "False, errorCode=-500, getErrorMessage=Default Error"},
      {R"({"status":2,"result":{"error":{"error_code":"-7","error_message":"m"}}})",
       "False, errorCode=-7, getErrorMessage=m"},
      {R"({"status":1,"result":{"error":{"error_code":1,"errorCode":2,"errorType":"t"}}})",
       "True, errorCode=2, getErrorMessage=t"},
      {R"({"status":0,"result":{"error":{"error_code":"x","error_message":"m"}}})",
       "False, errorCode=, getErrorMessage=m"},
      {R"({"status":0,"result":[3]})", "False, errorCode=, getErrorMessage="}};
  for (const auto& [answer, told] : cases)
    EXPECT_EQ(BaseResult(answer).TesslyResult.ToString(), std::string("[Tessly.Result : Success") + told);
}

TEST(PlatformAnswers, ReachTheirCallbackOnceUnlessItIsKept) {
  // Each pair holds what is added to the answer and how often the callback runs when that answer
  // comes twice. It is kept by the flag true, but also by "0", while "FALSE" lets it go after the
  // first. The native event receiver is kept by its method name alone.
  const std::pair<std::string, int> cases[] = {{"", 1},
                                               {R"(,"is_keep_callback":"FALSE")", 1},
                                               {R"(,"is_keep_callback":true)", 2},
                                               {R"(,"is_keep_callback":"0")", 2},
                                               {R"(,"method_name":"SetNativeEventReceiver")", 2}};
  TesslyCallbackManager& manager = TesslyCallbackManager::Instance();
  // An empty callback gets no id and uses up no number, so the first real one below is still 1.
  EXPECT_EQ(manager.addTesslyDelegate({}), "");
  // Ids are expected to count from 1 in the shared manager, so this test has to run before any
  // other that registers a callback.
  int id = 0;
  for (const auto& [more, times] : cases) {
    // Shared with the lambda because the manager goes on holding the kept callbacks after this
    // round of the loop has ended.
    const auto calls = std::make_shared<int>();
    EXPECT_EQ(manager.addTesslyDelegate([calls](const BaseResult&) { ++*calls; }), std::to_string(++id));
    const std::string answer = R"({"callback_id":)" + std::to_string(id) + more + "}";
    // The empty text and the object without an id come between the two real answers, and must
    // neither count as a call nor use up the callback.
    for (const std::string& text : {answer, std::string(), std::string("{}"), answer})
      manager.onComplete(text);
    EXPECT_EQ(*calls, times) << more;
  }
  // Only the log of a debug session tells of a stray answer.
  Settings::LogMode() = Common::LogLevel::DEBUG;
  expectError("[TLog] Not Finded callbackId!");
  // Id 1 belongs to the first case, whose callback was let go after one answer, so nobody is left
  // to take this one.
  manager.onComplete(R"({"callback_id":"1"})");
}

TEST(PlatformCalls, CarryTheirArgumentsInOrder) {
  // Each row pairs a call with the exact text of the native call it must cause. Numbers inside
  // JSON mostly travel as text, as with the level 12, but Facebook's amounts stay numbers, so 4.0
  // is written 4. Progress 100 goes over as the text '100'. The item id "7" is sent only when the
  // scope is "item"; for "user" it is left out.
  const std::pair<void (*)(), const char*> cases[] = {
      {[] { Auth::Login(Auth::AuthType::VTC, "t", {}); }, "AuthPlugin.LoginWithType(id, 38, 't')"},
      {[] { Auth::SetAuthProviders(std::nullopt); }, "AuthPlugin.SetAuthProviders('')"},
      {[] {
         // The providers are sent as one JSON text, with their types as strings. Giving no list at
         // all, as in the row above, sends an empty text. The spelling of the keys is part of what
         // is compared.
         Auth::SetAuthProviders(
             std::vector{Auth::AuthProviderFacebook("app", "key"), Auth::AuthProviderGamecenter()});
       },
       R"(AuthPlugin.SetAuthProviders('[{"auth_thpe_name":"FACEBOOK","auth_type":"4","facebook_app_id":"app",)"
       R"("facebook_app_client_token":"key"},{"auth_thpe_name":"GAMECENTER","auth_type":"-1"}]'))"},
      {[] { Auth::ManagementEmailAccount(Auth::EmailOperationType::EMAIL_FIND_PASSWD, "a\"b", "", {}); },
       R"(AuthPlugin.ManagementEmailAccount(id, '{"operationType":"EMAIL_FIND_PASSWD","email":"a\"b"}'))"},
      {[] { User::RequestUpdateFriendStatus(1234, User::FriendStatus::BLOCK, {}); },
       "UserPlugin.RequestUpdateFriendStatus(id, 1234, 2)"},
      {[] { User::RequestUpdateGameCharacter({"c", "s", "n", "", 12}, {}); },
       R"(UserPlugin.RequestUpdateGameCharacter(id, '{"character_id":"c","server_id":"s","name":"n","job":"",)"
       R"("level":"12","extra_info":""}'))"},
      {[] { Common::UpdateUserPolicy(TesslyUserPolicyInfo(PolicyType::SERVICE, false), {}); },
       R"(CommonPlugin.UpdateUserPolicy(id, '{"agreedPolicyList":[{"type":"SERVICE","agreed":"N"}]}'))"},
      {[] { Message::SendLocalPush(3, false, 60, "t", "c"); },
       "MessagePlugin.SendLocalPush(3, false, 60L, 't', 'c')"},
      {[] { Message::UpdatePushSettingInfo({{PushType::NIGHT, false, true}}, {}); },
       R"(MessagePlugin.UpdatePushSettingInfo(id, '{"push_setting_infos":[{"push_type":"NIGHT",)"
       R"("is_show_toast":"false","push_enable":"true"}]}'))"},
      {[] { AndroidPermission::ShowPermissionSnack("P", true, {}); },
       "PermissionPlugin.ShowPermissionSnack(id, 'P', true, 2000L)"},
      {[] { Facebook::LogEvent("e", 4.0); },
       R"(FacebookPlugin.LogAppEvent('{"logEvent":"e","valueToSum":4}'))"},
      {[] { Facebook::LogPurchase(1.99, ""); }, R"(FacebookPlugin.LogAppEvent('{"logPurchase":1.99}'))"},
      {[] { PlayGame::ReportProgress("a", 100, {}); }, "PlayGamePlugin.ReportProgress(id, 'a', '100')"},
      {[] { GooglePC::SetInputKeyMapping({{"g", {{"a", 0, {29, 30}}}}}); },
       R"(GooglePCPlugin.SetInputKeyMapping('[{"group_label":"g","input_actions":[{"action_label":"a",)"
       R"("unique_id":"0","key_events":"29,30","mouse_events":""}]}]'))"},
      {[] { Recommend::RequestInfo({{"user"}, "t", "", "7"}, {}); },
       R"(RecommendPlugin.RequestInfo('{"tag":"t","tag_sub":"","scope":["user"]}', id))"},
      {[] { Recommend::RequestInfo({{"item"}, "", "", "7"}, {}); },
       R"(RecommendPlugin.RequestInfo('{"tag":"","tag_sub":"","similar_item_id":"7","scope":["item"]}', id))"},
      {[] { Referral::RegisterCode(false, "ABC", {}); }, "ReferralPlugin.RegisterCode(id, false, 'ABC')"},
      {[] { IAA::TesslyRewardedAd(Json::parse(R"({"uniq_id":"u"})")).Show("p", {}); },
       "IAAPlugin.ShowRewardedAd(id, 'u', 'p')"}};

  // Static, so that the lambda below can write to it without capturing anything.
  static std::string last;
  // Replaces the native side for the whole table and keeps the former one, which has to be put
  // back at the end for the tests that follow.
  const bridge::NativeSide usual = bridge::useNativeSide([](const bridge::Call& call) {
    last = written(call);
    return bridge::Value();
  });
  for (const auto& [call, expected] : cases) {
    call();
    // Compared right after the call, so the native call has to be made before the facade returns.
    // A row that makes no call still fails, as the text of the row before it differs.
    EXPECT_EQ(last, expected);
  }
  bridge::useNativeSide(usual);
}

TEST(PlatformCalls, ThatCannotBeServedFail) {
  std::vector<int32_t> codes;
  // Takes any further values a callback may get, so the same lambda fits all the calls. A result
  // without a code is noted as 0, which the comparisons below would show.
  const auto note = [&](const Result& result, const auto&...) {
    codes.push_back(result.ErrorCode.value_or(0));
  };
  Auth::LoginWithSteam(note);
  Auth::ShowPccUI(note);
  Auth::RequestExistRealName("", note);
  Facebook::Share("", note);
  PlayGame::GetStat<float>("", note);
  PlayGame::AddStat("", 1, note);
  IAA::LoadImmersiveAd("", 1, 1, true, note);
  // With no native side at all, a request still has to answer its callback, and the plain question
  // about ads answers true.
  const bridge::NativeSide usual = bridge::useNativeSide(nullptr);
  PlayGame::SignIn(note);
  EXPECT_TRUE(IAA::CanRequestAds());
  bridge::useNativeSide(usual);
  // Seven refused calls and one without a native side make eight. They are compared before
  // anything handed over is run, so these callbacks were called directly. The parentheses matter:
  // they mean eight copies of -699, where braces would make a list of two numbers.
  EXPECT_EQ(codes, std::vector(8, -699));

  // With the usual native side back, two more calls fail with the same code, and by the time the
  // handed-over work has run the count is ten.
  PlayGame::SignIn(note);
  Recommend::ViewLog({}, note);
  engine::runHandedOver();
  EXPECT_EQ(codes, std::vector(10, -699));
  // A call that fails must not leave its callback behind in the manager.
  EXPECT_EQ(TesslyCallbackManager::Instance().waiting(), 0u);
}

TEST(PlatformAnswers, OfTheProfileScreenNeverWithdrawByMistake) {
  using enum Auth::ProfileUIState;
  // Only the exact name WITHDRAW may be read as that state. A number is accepted too, 1 being
  // DUPLICATE_ACCOUNT, but wrong case, a missing field and a failed call all end as CLOSED, the
  // state that asks for nothing.
  const std::pair<const char*, Auth::ProfileUIState> cases[] = {
      {R"({"profile_ui_state":"WITHDRAW"})", WITHDRAW},
      {R"({"profile_ui_state":1})", DUPLICATE_ACCOUNT},
      {R"({"profile_ui_state":"withdraw"})", CLOSED},
      {"{}", CLOSED},
      {nullptr, CLOSED}};
  for (const auto& [data, state] : cases)
    EXPECT_EQ(get<1>(answered<Auth::ProfileUIState, std::string>("AuthPlugin.ShowProfileByUI", data,
                                                                 Auth::ShowProfileByUI)),
              state);
}

TEST(PlatformAnswers, ThatCannotBeReadFailInsteadOfLeavingTheCallerWaiting) {
  // The first friend has no regdate and is dropped; the second has both dates, one as a number and
  // one as text, and is kept.
  const auto [result, friends] = answered<std::optional<User::Friends>>(
      "UserPlugin.RequestFriends", R"({"friends_game":[{"join_date":1},{"join_date":1,"regdate":"2"}]})",
      User::RequestFriends);
  EXPECT_TRUE(result.Success);
  EXPECT_EQ(friends.value().size(), 1u) << "one without its dates costs no other";

  using AndroidPermission::TesslyPermissionResult;
  // Element 1 of what answered returns is the first value after the Result, which is element 0.
  const auto permission = [](const char* data) {
    return answered<TesslyPermissionResult>("PermissionPlugin.ShowAlarmReminderSetting", data,
                                            AndroidPermission::ShowAlarmReminderSetting);
  };
  // The status may come as a number within text: "4" is read as the constant of that value.
  EXPECT_EQ(nameOf(get<1>(permission(R"({"permission_status":"4"})")).PermissionStatus),
            "USER_DENIED_DONT_ASK");
  // Has to be announced before the call that logs it. The native side reports success here, yet
  // the caller gets a failure because "MAYBE" names no status.
  expectError("no permission status");
  EXPECT_FALSE(get<0>(permission(R"({"permission_status":"MAYBE"})")).Success);
}

TEST(PlatformAnswers, OfTermsMaintenanceAndPushAreRead) {
  // The second entry is required and agreed, so it is the first, which has no answer, that turns
  // the flag to false, even though the list handed over doesn't contain it.
  const auto [result, allAgreed, policies] = answered<bool, Common::UserPolicies>(
      "CommonPlugin.CheckUserPolicy",
      R"({"policyList":[{"type":"privacy","required":"y"},{"type":"AD","required":"Y","agreed":"Y"}]})",
      Common::CheckUserPolicy);
  EXPECT_FALSE(allAgreed);
  ASSERT_EQ(policies.size(), 1u);
  EXPECT_EQ(policies[0].Type, PolicyType::AD);

  const auto maintenance = [](const char* data) {
    return get<1>(answered<std::optional<MaintenanceInfo>>("CommonPlugin.RequestMaintenanceInfo", data,
                                                           Common::RequestMaintenanceInfo));
  };
  // No maintenance and a failed request look the same in the record; only the Result tells them
  // apart.
  EXPECT_FALSE(maintenance("{}") || maintenance(nullptr));
  // Covers three rules at once: flag 1 selects the platform's maintenance, an empty entry between
  // commas is kept, and a null server list reads as an empty one.
  const auto info =
      maintenance(R"({"tessly_check":{"flag":1,"bypass_userkey":"1,,3"},"info":{"gserver":null}})").value();
  EXPECT_EQ(info.MaintenanceType, Maintenance::TesslyMaintenance);
  EXPECT_THAT(info.BypassUsers, testing::ElementsAre("1", "", "3"));
  EXPECT_TRUE(info.GameServers.empty());

  using Message::PushStatus;
  // The answer says nothing of the night setting, which then falls back to ShowAndActive.
  const auto [_, ad, night] =
      answered<PushStatus, PushStatus>("MessagePlugin.RequestPushSettingInfo", R"({"ad_push_status":"Hide"})",
                                       Message::RequestPushSettingInfo);
  EXPECT_EQ(nameOf(ad) + nameOf(night), "HideShowAndActive");
  // The status comes as the number 1 here, and the callback gets no value for it.
  EXPECT_FALSE(get<1>(answered<std::optional<Message::PUSH_STATUS>>(
      "MessagePlugin.RequestPushStatus", R"({"status":1})",
      [](auto callback) { Message::RequestPushStatus(callback); })));
}

// The record that `call` gets for `data`, on one line. A failure must give none.
template <class Record>
std::string recordOf(const char* method, const char* data, auto call) {
  // Asks twice: first with a failing native side, where the optional has to be empty, then with
  // the data.
  EXPECT_FALSE(get<1>(answered<std::optional<Record>>(method, nullptr, call))) << method;
  std::string text = get<1>(answered<std::optional<Record>>(method, data, call)).value().ToString();
  // ToString puts fields on separate lines; without the breaks the expected text can be written in
  // one piece.
  std::erase(text, '\n');
  return text;
}

TEST(PlatformAnswers, OfReferralsAreRead) {
  using namespace Referral;
  using testing::StartsWith;
  // The raw JSON shows that numbers are rewritten as text on the way in: 7 becomes "7".
  EXPECT_EQ(recordOf<ReferralCode>("ReferralPlugin.RequestCode", R"({"referral_code":7,"referral_url":"u"})",
                                   RequestCode),
            R"( Code=7 URL=u RawData={"referral_code":"7","referral_url":"u"})");
  // Flags that are missing read as False and a missing type prints as nothing, without disturbing
  // the fields that are there.
  EXPECT_THAT(recordOf<ReferralUserInfo>("ReferralPlugin.RequestUserInfo",
                                         R"({"is_cellPhone_verified":true,"userkey":5})", RequestUserInfo),
              StartsWith(" IsValid=False IsCellPhoneVerified=True IsExchange=False Type= UserKey=5"));
  // The unknown type "x" prints as nothing, and the balance after it is still read.
  EXPECT_THAT(recordOf<CreditInfo>("ReferralPlugin.RequestCredit", R"({"type":"x","balance_amount":"9"})",
                                   RequestCredit),
              StartsWith(" Type= BalanceAmount=9"));
  // The lambda fills in the two numbers that the request takes before its callback. The pattern
  // also checks the order: both details are written between the total and the paging flags.
  EXPECT_THAT(
      recordOf<CreditHistory>(
          "ReferralPlugin.RequestCreditHistory",
          R"({"total":12,"is_next":true,"account_details":[{"credit_amount":1},{"credit_amount":2}]})",
          [](auto callback) { RequestCreditHistory(1, 2, callback); }),
      testing::ContainsRegex("^ Total=12.*CreditAmount=1 .*CreditAmount=2 .*IsNext=True IsPrev=False"));
  // One mileage comes as text and one as a number. Their sum, 5000001500, is right only if they
  // are held in 64 bits.
  const auto members = get<1>(answered<std::vector<PaycoUserInfo>>(
      "ReferralPlugin.RequestPaycoUserInfo",
      R"({"paycoMemberList":[{"restMileage":"5000000000"},{"restMileage":1500}]})", RequestPaycoUserInfo));
  EXPECT_EQ(members.at(0).RestMileage + members.at(1).RestMileage, 5000001500);
}

TEST(PlatformAnswers, OfAccountsAndNoticesAreRead) {
  // 5 and "31" are read as GOOGLE and APPLE and set the flags of those names, while 77 has no name
  // and is printed as a number.
  EXPECT_THAT(recordOf<Auth::ExistUser>("AuthPlugin.CheckExistUserWithTDID", R"({"services":[5,"31",77]})",
                                        Auth::CheckExistUserWithTDID),
              testing::HasSubstr("GOOGLEAPPLE77 GOOGLE=True FACEBOOK=False EMAIL=False APPLE=True"));
  const auto users = get<1>(answered<std::vector<Auth::PGSUserInfo>>(
      "AuthPlugin.RequestUserKeyByPGS", R"({"pgs_user_infos":[{"userkey":12,"pgs_info_collect_date":"3"}]})",
      Auth::RequestUserKeyByPGS));
  // Fields missing from the answer show their defaults, 0 for the login type and an empty name.
  EXPECT_EQ(users.at(0).ToString(),
            "[ UserKey = 12, CollectedLoginType = 0, PGSDisplayName = , PGSInfoCollectDate = 3 ]");
  // Only 1 means that the number exists, so 2 is false. After a failure the callback gets back the
  // value that was asked about, "own", instead of an empty text.
  const std::tuple<const char*, bool, const char*> numbers[] = {{R"({"exists":1,"value":"v"})", true, "v"},
                                                                {R"({"exists":2,"value":"v"})", false, "v"},
                                                                {nullptr, false, "own"}};
  for (const auto& [data, exists, value] : numbers) {
    const auto got = answered<bool, std::string>(
        "AuthPlugin.CheckDuplicateExistChineseIDNumber", data,
        [](auto callback) { Auth::CheckDuplicateExistChineseIDNumber("own", callback); });
    EXPECT_EQ(get<1>(got), exists);
    EXPECT_EQ(get<2>(got), value);
  }

  // The answer has no banner list, which has to give an empty one. The end time is too large for
  // 32 bits on purpose, so a narrower field would show up in the text below.
  const auto notices = get<1>(answered<TesslyNoticeInfos>(
      "CommonPlugin.RequestNoticeInfos",
      R"({"noticeList":[{"frequency":1,"gserver":"a,b"}],"imageNoticeList":[{"end_time":5000000000}],)"
      R"("webviewNoticeList":[{"promotionType":4}]})",
      Common::RequestNoticeInfos));
  EXPECT_TRUE(notices.BannerNoticeInfos.empty());
  EXPECT_THAT(notices.ToString(), testing::ContainsRegex("Frequency=True.*GameServers=a,b,\n.*"
                                                         "EndTime=5000000000.*PromotionType=4"));
}

TEST(PlatformAnswers, OfAdsAndRecommendationsAreRead) {
  using namespace IAA;
  // A network can be told by name or by number, and "41" is read as MAX.
  const auto networks = get<1>(answered<std::vector<AdNetworkAdapterStatus>>(
      "IAAPlugin.Init",
      R"({"ad_network_adapter_statuses":[{"ad_network_type":"PLAYERWON"},{"ad_network_type":"41"}]})", Init));
  EXPECT_EQ(nameOf(networks.at(0).AdNetworkType) + nameOf(networks.at(1).AdNetworkType), "PLAYERWONMAX");
  const auto ad = get<1>(
      answered<std::optional<TesslyRewardedAd>>("IAAPlugin.LoadRewardedAd", R"({"uniq_id":"u"})",
                                                [](auto callback) { LoadRewardedAd("unit", callback); }));
  // The ad is shown through the record loaded above, and the count "3" has to arrive as a number.
  const auto reward = get<1>(
      answered<std::optional<RewardItem>>("IAAPlugin.ShowRewardedAd", R"({"item_id":"gold","count":"3"})",
                                          [&](auto callback) { ad.value().Show("p", callback); }));
  EXPECT_EQ(reward.value().ItemID + std::to_string(reward->Count), "gold3");
  ad->RewardDone();
  // The ad reports under the id it was loaded with, which ties the reward to that one ad.
  EXPECT_EQ(written(desktop::heard("IAAPlugin.RewardDone").at(0)), "IAAPlugin.RewardDone('u')");

  // No answer was set for this call, so the record is read from an empty object.
  EXPECT_EQ(Recommend::GetUserPurchasePower().RawData, "{}");
  // This method gives its items as the return value and not through a callback, so a plain return
  // is set in place of a success answer.
  desktop::replace("RecommendPlugin.GetItems",
                   desktop::returns(R"({"result":[{"type":2,"kind":"k","rank":1}]})"));
  // What the item was read with, type 2, kind k and rank 1, goes back with the log entry as text.
  // The quantity is 1 although neither the item nor the call names one.
  Recommend::GetItems(Recommend::ItemType::ITEM).at(0).Log(Recommend::LogType::BUY, {});
  EXPECT_EQ(written(desktop::heard("RecommendPlugin.Log").at(0)),
            R"(RecommendPlugin.Log(2, '{"item_view_position":"","quantity":"1","payment_key":"","type":"2",)"
            R"("tracking_id":"","kind":"k","rank":"1","method_type":"0"}', id))");
  // Runs what the log call handed over, so that none of it is left for a later test.
  engine::runHandedOver();
}

TEST(PlatformAnswers, OfNativeEventsKeepComing) {
  std::string heard;
  Common::SetNativeEventReceiver([&](const std::string& event) { heard += event; });
  // Both events are raised before the main thread runs, so neither may be lost and their order has
  // to hold. The number 2 reaches the receiver as the text "2".
  desktop::raiseNativeEvent({{"eventName", "a"}});
  desktop::raiseNativeEvent({{"eventValue", 2}});
  engine::runHandedOver();
  EXPECT_EQ(heard, R"({"eventName":"a"}{"eventValue":"2"})");
}

TEST(PlatformUser, IsReadWhateverItLacks) {
  const auto userWith = [](const std::string& more) {
    // Leaves the outer object open, so whatever is added has to be empty or begin with a comma;
    // the brace is closed below.
    const std::string dates =
        R"({"user_info":{"userkey":"12345","join_date":"5000000000","quit_date":0,"blocked_date":0})";
    desktop::replace("UserPlugin.GetTesslyLocalUser", desktop::returns(dates + more + "}"));
    return User::LocalUser();
  };
  // Mixes parts that can be read with parts that can't, to show that each is judged by itself.
  const auto user =
      userWith(R"(,"grade":3,"devices":[{"uid":7}],"ad_information_policy":{"agree_date":"x"},"pcc_info":{})")
          .value();
  EXPECT_EQ(user.UserKey, 12345);
  EXPECT_EQ(user.JoinDate, 5000000000);
  EXPECT_EQ(user.Devices.at(0).Uid, "7");
  // An empty pcc_info still counts as present. The grade is a bare number and the agree_date is no
  // number, so both of those parts are absent while the user is still read.
  EXPECT_TRUE(user.PccInfo && !user.GameGrade && !user.AdInformationPolicy);
  EXPECT_THAT(user.ToString(), testing::ContainsRegex("UserKey=12345.*Devices.*Uid=7.*UserInfoRaw="));
  // The two bytes at the end begin a three-byte UTF-8 character that never finishes. Such a name
  // must not cost the whole user. An ordinary string is used because a raw one would leave the
  // byte escapes unread.
  EXPECT_TRUE(userWith(",\"pcc_info\":{\"name\":\"cut short \xea\xb0\"}"));
  // An empty grade counts as none, and a device that is no object doesn't stop the user from being
  // read.
  EXPECT_FALSE(userWith(R"(,"grade":{},"devices":[7])").value().GameGrade);
}

}  // namespace
