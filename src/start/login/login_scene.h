// The title's controller. An attempt looks for newer data, signs in at the platform between two looks at its
// maintenance notice, and logs in. However it fails, the login button works again.
#pragma once

#include "platform/front/tessly_controller.h"
#include "ui/scene_message_ex.h"

class GUIlogin;
struct LoginResult;

class LoginSceneMessage : public SceneMessageEx, public SignInScene {
 public:
  enum class Login_State {
    NONE,
    CONNECT_LOGIN_WAIT,
    CONNECT_LOGIN,
    CONNECT_SERVER,
    LOGIN_FAILED,
    LOGIN_SUCCESS
  };

  static LoginSceneMessage* current();  // null in any other scene

  Login_State state() const;
  void SendLoginProcessData();  // begins an attempt, in place of one that runs
  void connectDirectly();       // a developer's: to the game server that GameGlobal names

  void Initialize() override;
  void ResetState() override { isAttempting_ = false; }
  void ShowUrgentNotice() override;
  void ShowRestrictFacebook() override;

 private:
  GUIlogin& screen() const;
  engine::Routine Start();
  void begin(engine::Routine attempt);

  engine::Routine attempt(bool checksVersion);
  engine::Task<bool> CheckAssetBundleVersion();
  engine::Task<bool> TesslyLogin();
  engine::Task<bool> CheckUrgentNotice();
  engine::Routine LoginProcessData(int retriesLeft);
  engine::Routine enterDirectly();

  void offerLogin();
  void tellNoNetwork();
  void tellFailure(const LoginResult& result);
  void LoginFailed(const char* why);
  engine::Routine ProcessWithDrawOrBlock(bool isBlocked);
  engine::Routine ProcessRollBack();

  bool isAttempting_ = false, hasSignInFailed_ = false;
  int attempts_ = 0;
  const double madeAt_ = engine::realTime();  // just after the update has asked the version server
  engine::RoutineHandle attempt_;
};
