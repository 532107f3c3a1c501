// A developer's way straight to a game server, past the platform and the login server. Its panel is part of
// the title screen, and nothing switches it on.

#include "app/developer_switches.h"
#include "app/device_checks.h"
#include "app/game_global.h"
#include "core/mlog.h"
#include "core/saved.h"
#include "engine/numbers.h"
#include "net/web/web_define_url.h"
#include "session/ads_manager.h"
#include "start/login/login.h"
#include "start/login/login_scene.h"
#include "ui/kit.h"
#include "widgets/listener.h"
#include "widgets/text_input.h"
#include "widgets/toggle.h"

namespace {

using ConnectType = BuildSetting::ConnectType;
using WebDefineURL::GameServerList;

// What was typed at the last login on this device; it fills the fields when the panel starts.
const DeviceSaved<std::string> lastKey{"pavlek_userkey", "1234"}, lastIp{"pavlek_ip"},
    lastPort{"pavlek_port"};

// Leaves the number as it was when the text cannot be read, and logs the name of the field so that
// the developer knows which one to mend.
template <class Number>
bool read(const widget::TextInput& input, Number& number) {
  const auto typed = engine::toNumber<Number>(input.value());
  if (!typed) {
    MLog::LogError(input.object().name() + " holds no number");
    return false;
  }
  number = *typed;
  return true;
}

// The server buttons only fill in the address and port and remember the connection type; nothing
// is connected until the connect button is used. ProcessFakeLogin then copies the fields into the
// player's records and lets LoginSceneMessage connect from there.
class DeveloperLogin : public engine::Component {
 public:
  void started() override;

 private:
  void offer(const std::string& button, ConnectType::Type type, std::string address, const char* port,
             const char* toast = "WebServer:{0}");
  void pressConnect(bool isDown);
  engine::Routine CoWaitAndLogin();
  void ProcessFakeLogin();

  ConnectType::Type webConnType_ = BuildSetting::WebConnectType;
  // Tells the release of the button that holding it has already begun the login.
  bool fakeConnectStarted_ = false;
  engine::RoutineHandle holding_;
  Bound<widget::TextInput> id_{this, "input_id"}, ip_{this, "input_ip"}, port_{this, "input_port"};
  Bound<widget::Toggle> tgCreate_{this, "input_create/btn_create"},
      tgIsChina_{this, "input_ischina/btn_ischina"};
  Bound<widget::Toggle> tgIsChinaReal_{this, "input_ischina_real/btn_ischina_realName"};
  Bound<widget::Toggle> tgIsChinaRealChild_{this, "input_ischina_realChild/btn_ischina_child"};
  Bound<engine::Object> connect_{this, "btn_inputLogin"};
};
const engine::ComponentClass<DeveloperLogin> registered{"DeveloperLogin"};

void DeveloperLogin::started() {
  id_->setValue(lastKey.get());
  ip_->setValue(lastIp.get());
  port_->setValue(lastPort.get());

  // For the servers whose address is listed under their own connection type.
  const auto listed = [this](const char* button, ConnectType::Type type, const char* port) {
    offer(button, type, GameServerList(type), port);
  };
  // Offers the local address but keeps the connection type of the build, so it does not go through
  // the helper above.
  offer("btn_custom", BuildSetting::WebConnectType, GameServerList(ConnectType::LOCAL), "2505");
  listed("btn_test_61", ConnectType::TEST_DEV, "2506");
  listed("btn_qa_trunk", ConnectType::EDITOR_DIRECT_QA_TRUNK, "2505");
  listed("btn_qa_trunk_local", ConnectType::EDITOR_DIRECT_QA_TRUNK_LOCAL, "2505");
  listed("btn_qa_branch", ConnectType::EDITOR_DIRECT_QA_BRANCH, "2505");
  listed("btn_qa_branch_local", ConnectType::EDITOR_DIRECT_QA_BRANCH_LOCAL, "2505");
  listed("btn_qa_branch_2", ConnectType::EDITOR_DIRECT_QA_BRANCH2, "2506");
  listed("btn_review", ConnectType::REVIEW, "2505");
  listed("btn_ai", ConnectType::AI, "2505");
  const std::string here = util::GetLocalIPAddress();
  offer("btn_ingamelocalotherdev", ConnectType::TEST_DEV, here.empty() ? "0.0.0.0" : here, "2506",
        "WebServer: {0}\nGameServer: Local");

  tgCreate_->changed.set([this] { loginState()._dbgAutoCreateUser = tgCreate_->value(); });
  tgIsChina_->changed.set([this] {  // this build has no such region
    tgIsChina_->setValue(false, false);
    ip_->setValue(GameServerList(webConnType_));
  });
  tgIsChinaReal_->changed.set([this] { developerSwitches().IsChinaReal = tgIsChinaReal_->value(); });
  tgIsChinaRealChild_->changed.set(
      [this] { developerSwitches().IsChinaRealChild = tgIsChinaRealChild_->value(); });
  // The listener reports both pressing and letting go, and pressConnect needs both to tell a tap
  // from a hold.
  widget::Listener::of(*connect_).press.set([this](engine::Object&, bool isDown) { pressConnect(isDown); },
                                            this);
}

// The handler keeps its own copy of the address, but of port and toast only the pointers, so these
// two must be literals or otherwise outlive the button.
void DeveloperLogin::offer(const std::string& button, ConnectType::Type type, std::string address,
                           const char* port, const char* toast) {
  object().find("Tab/" + button)->get<widget::Button>()->clicked.set([=, this] {
    webConnType_ = type;
    ip_->setValue(address);
    port_->setValue(port);
    PopupManager::ShowToast(text::format(toast, constantName(type)));
  });
}

// Holding the button skips the tutorials and the lobby's popups.
void DeveloperLogin::pressConnect(bool isDown) {
  // Ends the wait of CoWaitAndLogin in either case. Let go after 0.1 seconds, the button logs in
  // here and the hold never fires; let go after 1 second, the hold has set fakeConnectStarted_ at
  // 0.3 and nothing more happens.
  holding_.end();
  if (isDown) {
    // Clears what an earlier hold has switched on, so that a tap after it plays the tutorials and
    // popups again.
    developerSwitches().SkipTutorial = developerSwitches().SkipLobbyPopup = fakeConnectStarted_ = false;
    holding_ = start(CoWaitAndLogin());
  } else if (!fakeConnectStarted_) {
    ProcessFakeLogin();
  }
}

engine::Routine DeveloperLogin::CoWaitAndLogin() {
  co_await engine::seconds(0.3);
  // The switches are set before the login begins, so they already hold when the first scene asks
  // for them.
  developerSwitches().SkipTutorial = developerSwitches().SkipLobbyPopup = fakeConnectStarted_ = true;
  ProcessFakeLogin();
}

void DeveloperLogin::ProcessFakeLogin() {
  // The chosen type replaces the build's setting only now, not when a server button is clicked.
  BuildSetting::WebConnectType = webConnType_;
  LoginSceneMessage* const controller = LoginSceneMessage::current();
  // Only an idle title screen may begin a login, so a second press during an attempt changes no
  // records.
  if (!controller || controller->state() != LoginSceneMessage::Login_State::NONE) return;
  OwnRecords& own = global().ownRecords();
  // A field without a number ends the attempt before it connects or stores anything for the next
  // time.
  if (!read(*id_, own.account_Seq) || !read(*port_, own.port)) return;
  own.ip = ip_->value();
  controller->connectDirectly();

  lastKey.set(id_->value());
  lastIp.set(global().ip);
  lastPort.set(port_->value());
  engine::settings::setText("pavlek_webConnType", constantName(webConnType_));
  engine::settings::setInt("pavlek_ischina", 0);
  PopupManager::ShowToast("Connect WebServer to " + constantName(webConnType_));
  // The popup is not waited for: the connection is already under way when the warning appears.
  if (webConnType_ == ConnectType::RELEASE)
    PopupManager::ShowPopupEx({.message = text::of("developer_live_warning")});
  AdsManager::Initialize();
}

}  // namespace
