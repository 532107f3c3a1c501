// Sharing a picture of the screen, and the reward for it.
#pragma once

#include "engine/draw.h"
#include "engine/object.h"
#include "net/game/wire.h"

struct SNS_REWARD_TYPE {
  enum Type : int32_t {
    SNS_REWARD_SKILL,
    SNS_REWARD_BATTLE_RESULT,
    SNS_REWARD_RANK,
    SNS_REWARD_CHARACTER,
    SNS_REWARD_GOODS,
    SNS_REWARD_TYPE_END
  };
};

namespace NetworkProcess {
// Sends nothing while that reward has to wait. Whether the one for a character has to, the server decides.
net::Sent Send_CG_USE_SNS_REWARD(int32_t type);
net::Sent Send_CG_FREE_CHARGE();
}  // namespace NetworkProcess

namespace ScreenCapture {
engine::TexturePtr Capture();
// `source` is in pixels from the bottom left, as is its place in the picture.
engine::TexturePtr Capture(engine::Rect source, int destX, int destY);
}  // namespace ScreenCapture

class ShareController : public engine::Component {
 public:
  enum class ShareType { SNS, VEY, END };  // what it earns: the sharing reward, a free charge, nothing

  static ShareController& instance();

  // `logo` is shown for the picture only; `indicator` has a ShareReward. Both may be null.
  void Share(engine::Ref<engine::Object> logo, int32_t type, engine::Ref<engine::Object> indicator);
  void Share(engine::Ref<engine::Object> logo, ShareType srType, engine::Ref<engine::Object> indicator);
  void SendShare(const engine::TexturePtr& tx);  // the player has agreed
  bool Processing() const { return !taking_.done(); }

 private:
  void begin(engine::Ref<engine::Object> logo, ShareType kind, int32_t rewardType,
             engine::Ref<engine::Object> indicator);
  engine::Routine ShareScreenshot(engine::Ref<engine::Object> logo);
  engine::Routine SaveAndShare(engine::Picture picture);
  std::string title() const;
  void RequestReward();

  engine::RoutineHandle taking_, saving_;  // the picture; an error ends them as well
  engine::Ref<engine::Object> goPopup_;
  int32_t rewardType_ = SNS_REWARD_TYPE::SNS_REWARD_TYPE_END;
  ShareType shareType_ = ShareType::END;
};

void shareScreen();  // all of it, for no reward

// Beside a share button: what sharing earns now.
class ShareReward : public engine::Component {
 public:
  int32_t sns_type = SNS_REWARD_TYPE::SNS_REWARD_TYPE_END;
  void SetOnOff(bool on);

  void fields(engine::FieldVisitor& f) override;
  void created() override;
  void enabled() override;

 private:
  engine::Ref<engine::Object> uiSpriteBG_, uiTexture_, uiLabel_;
};
