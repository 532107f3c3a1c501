#include "app/tessly_notice.h"

#include <boost/json/parse.hpp>

#include "app/game_global.h"
#include "core/deployment.h"
#include "core/resource_manager.h"
#include "platform/desktop/back_end.h"
#include "platform/sdk/auth.h"
#include "platform/sdk/info_settings.h"
#include "platform/sdk/tessly_helper.h"
#include "platform/sdk/user.h"
#include "testing/playing.h"

namespace {

using namespace Brevant;

struct PlatformNotices : Playing {
  PlatformNotices() { logsIn = false; }
  void SetUp() override {
    Playing::SetUp();
    auto& server = TesslyInfoSettings::Instance().Server;
    server.sys = server.push = servers().address();
  }

  void answer(const char* path, std::string body, int status = 200) {
    servers().replace(path, [=](const servers::WebRequest&) { return servers::WebReply{status, body}; });
  }
  bool succeeds(const std::function<void(RequestCallback)>& request) {
    std::optional<bool> outcome;
    request([&](bool success, const std::optional<Tessly::Result>&) { outcome = success; });
    waitUntil([&] { return outcome; });
    return *outcome;
  }
  bool fetches(engine::Pending (TesslyNotice::*get)(RequestCallback)) {
    return succeeds([&](RequestCallback callback) { (notice.*get)(callback); });
  }
  TesslyNotice& notice = TesslyNotice::Instance();
};

TEST_F(PlatformNotices, AreKeptInThePlayersLanguageUntilNewOnesCome) {
  answer("/notice/list", R"({"status":1,"result":{"count":4,"notice":[
      {"idx":1,"platform":0,"content":"{\"EN\":\"a\",\"KO\":\"b\"}"}, {"idx":2,"platform":2,"content":"{}"},
      {"idx":3,"platform":1,"content":"plain"}, {"idx":4,"platform":"1","content":"{\"EN\":\"c\"}"}]}})");
  const auto kept = [&] {
    std::string all;
    for (const NormalNotice& one : notice.normalNotice) all += std::to_string(one.idx) + one.content;
    return all;
  };
  using Language = ResourceManager::LANGUAGE_TYPE;
  for (const auto& [language, texts] :
       {std::pair(Language::LT_KOREAN, "1b4"), {Language::LT_VIETNAMESE, "1a4c"}}) {
    ResourceManager::SetLangType(language);
    EXPECT_TRUE(fetches(&TesslyNotice::GetNormalNotice));
    EXPECT_EQ(kept(), texts);
  }
  const servers::WebRequest request = servers().heard("/notice/list").back();
  EXPECT_EQ(request.text("gcode") + request.text("lan") + request.text("vip"), "67vi0");

  for (const auto& [body, status] : {std::pair("<html>", 200), {R"({"status":0})", 200}, {"", 500}}) {
    answer("/notice/list", body, status);
    EXPECT_FALSE(fetches(&TesslyNotice::GetNormalNotice));
    EXPECT_EQ(kept(), "1a4c");
  }
  servers().restore();
  EXPECT_TRUE(fetches(&TesslyNotice::GetNormalNotice) && notice.normalNotice.empty());
}

TEST_F(PlatformNotices, WithPicturesAreFilteredByPlatformAndBannersAreNot) {
  deployment().values = {{"account_key", std::string(32, 'a')}, {"account_iv", std::string(32, 'b')}};
  global().ownRecords().account_Seq = 1001;
  answer("/image-notice/list", R"({"status":1,"result":{"count":2,"imageNotice":[{"idx":1,"platform":2},
      {"idx":2,"platform":1,"title":"t","url":"u","image_path":"big","image_path2":"small","is_top":"3"}]}})");
  ASSERT_TRUE(fetches(&TesslyNotice::GetImageNotice) && notice.imageNotice.size() == 1);
  EXPECT_EQ(notice.imageNotice[0].ToString(),
            "\n idx=2\n title=t\n url=u\n image_path=big\n image_path2=small\n frequency=False"
            "\n frequency_time=0\n platform=1\n is_top=3");
  EXPECT_EQ(TesslyCrypto::AESDecrypt(servers().heard("/image-notice/list").at(0).text("uid")), "1001");

  answer("/banner/list", R"({"status":1,"result":{"count":1,"banner":[{"platform":2,"banner_path":"b"}]}})");
  ASSERT_TRUE(fetches(&TesslyNotice::GetBanner) && notice.banner.size() == 1);
  EXPECT_EQ(notice.banner[0].banner_path, "b");
  servers().restore();
  expectError("Banner is Nothing");
  EXPECT_TRUE(fetches(&TesslyNotice::GetBanner) && notice.banner.empty());
}

TEST_F(PlatformNotices, ThatDoNotComeAreMissedAloudAfterAWait) {
  answer("/ending-popup/info", "", 500);
  EXPECT_FALSE(fetches(&TesslyNotice::GetEndingPopup));
  EXPECT_EQ(popups(), 0) << "nobody has waited";
  servers().delay("/ending-popup/info", servers::Servers::forever);
  notice.GetEndingPopup({});
  waitFor("@web_not_reached", 20);
  tap("OK");
  EXPECT_EQ(popups(), 0);
}

TEST_F(PlatformNotices, OfMaintenanceEndWithIt) {
  answer(
      "/urgent-notice/info",
      R"({"status":1,"result":{"tessly_check":{"flag":1,"bypass_userkey":"7,8"},"info":{"content":"Later"}}})");
  ASSERT_TRUE(fetches(&TesslyNotice::GetUrgentNotice) && notice.urgentNotice);
  EXPECT_THAT(notice.urgentNotice->bypassUserList, testing::ElementsAre("7", "8"));
  servers().restore();
  EXPECT_TRUE(fetches(&TesslyNotice::GetUrgentNotice));
  EXPECT_FALSE(notice.urgentNotice);
}

TEST_F(PlatformNotices, ForLeavingLastOnlyUntilTheNextReply) {
  for (const auto& [next, isSuccess] :
       {std::pair(R"({"status":0,"error":{"errorCode":-705}})", true), {"{}", false}}) {
    answer("/ending-popup/info", R"({"status":1,"result":{"exists":1,"info":{"link":"more"}}})");
    ASSERT_TRUE(fetches(&TesslyNotice::GetEndingPopup) && notice.GetEndingPopupInfo());
    EXPECT_EQ(notice.GetEndingPopupInfo()->gameMoreLinkUrl, "more");
    answer("/ending-popup/info", next);
    EXPECT_EQ(fetches(&TesslyNotice::GetEndingPopup), isSuccess);
    EXPECT_FALSE(notice.GetEndingPopupInfo());
  }
}

TEST_F(PlatformNotices, PushSettingsGoOutAsAFormOfTheSignedInUser) {
  TesslyPush::AlarmOn([](bool, const auto&) { ADD_FAILURE(); });
  Tessly::Auth::Login(Tessly::Auth::AuthType::GUEST, {});
  EXPECT_TRUE(succeeds(TesslyPush::AlarmOn));
  const auto heard = servers().heard("/token/alarmOn");
  ASSERT_EQ(heard.size(), 1u);
  EXPECT_EQ(heard[0].body, "uid=" + std::to_string(Tessly::User::LocalUser()->UserKey) + "&gcode=67");

  desktop::replace("MessagePlugin.GetPushToken", desktop::returns(R"({"push_token":"a&b=c"})"));
  EXPECT_TRUE(succeeds(TesslyPush::SetTesslyPushToken));
  const servers::WebRequest setting = servers().heard("/token/setting").at(0);
  EXPECT_EQ(setting.text("device") + setting.text("token") + setting.text("lan"), "1a&b=cen");
  answer("/token/alarmOff", "{}");
  EXPECT_FALSE(succeeds(TesslyPush::AlarmOff));
}

}  // namespace
