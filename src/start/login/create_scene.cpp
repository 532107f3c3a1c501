// A new user is made without a question: name and character are chosen later.
#include "app/game_global.h"
#include "app/story_flow.h"
#include "core/mlog.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "net/messages/errors.h"
#include "net/messages/login.h"
#include "platform/front/player_helpers.h"
#include "session/ads_manager.h"
#include "session/disconnect.h"
#include "start/login/login.h"
#include "start/login/login_requests.h"
#include "ui/kit.h"
#include "ui/main_camera.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/scene_message_ex.h"

namespace {

// Sends the request for the new user as soon as the screen opens. The answer is not handled here:
// CreateSceneMessage takes over when the user's login info arrives.
class GUIcharcreate : public UIRootEx {
 public:
  void Initialize() override {
    UIRootEx::Initialize();
    // Only a login that has reached creatingUser may ask for a user; opened at another stage, the
    // screen sends nothing.
    if (loginState().stage != LoginState::Stage::creatingUser) return;
    const int32_t character = tables().GetUiDefineValue(UIDefine::START_CHARACTER_ID);
    // The name is left empty. If the request cannot be sent, no reply will come to move the scene
    // on, so the popup is shown at once.
    if (!NetworkProcess::Send_CG_CREATE_USER("", character, global().OwnerInfo.sex))
      NetworkProcess::ShowDisconnectPopup(PACKET_ERROR_CODE::ERROR_CREATE_USER, character, false);
  }
};
const TemplateClass<GUIcharcreate> screen{"GUIcharcreate", "CHARCREATE_UI_ROOT"};

class CreateSceneMessage : public SceneMessageEx {
 public:
  void Initialize() override {
    MLog::LogWarning("CharCreate Scene Loaded");
    SceneMessageEx::Initialize();
    on<P_GC_LOGIN_USER_INFO>(*this, &CreateSceneMessage::welcome);
  }

 private:
  // Brings the new user from the login info to the first real scene. The steps wait for one
  // another: the country is reported first, and the scene is left only when the lobby's packets
  // are complete.
  engine::Routine welcome(P_GC_LOGIN_USER_INFO info) {
    MLog::Log("mcc " + std::to_string(info.userInfo.mcc));
    (void)co_await reply<P_GC_UPDATE_USER_MCC>(NetworkProcess::Send_CG_UPDATE_USER_MCC(info.userInfo.mcc));
    if (POPUP_Base* video = PopupManager::GetPopupRoot(PopupType::OPTION_POPUP_VIDEO)) video->Close();
    AdsManager::Send_CG_ADVERTISING_LIST();
    // Both ways out come after this wait, so neither the lobby nor the tutorial starts with half
    // of the data.
    co_await engine::until([] { return global()._lobbyPacketReceiveFinished; });
    if (util::IsClearIngameTutorial())
      global().ChangeScene(SCENE::SCENE_LOBBY);
    else
      storyFlow.Start(storyTutorial, 1, false, false);
  }
};
const Scene<CreateSceneMessage> scene{SCENE::SCENE_CHARCREATE,
                                      "GUIcharcreate",
                                      "Prefab/CHARCREATE_UI_ROOT",
                                      {.ownMusic = true, .madeAnew = true}};
const engine::Scene engineScene{"scene_create", [] {
                                  addMainCamera();
                                  engine::Object::create("MainMessage").add<CreateSceneMessage>();
                                }};

// Keeps the country that the server confirms, not the one that was sent. It is registered outside
// the scene's class, which is why welcome can drop the reply it waits for.
const net::OnMessage countrySet{
    [](const P_GC_UPDATE_USER_MCC& reply) { global().ownRecords().OwnerInfo.mcc = reply.mcc; }};

}  // namespace
