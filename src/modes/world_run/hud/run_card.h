// A card of the world run. Template "RUN_CARD".
#pragma once

#include "core/ks_tween.h"
#include "data/records/rows_world_run.h"
#include "items/icons/item_parts.h"
#include "net/messages/world_run.h"

namespace widget {
class Panel;
}

class UIRunCard : public engine::Component {
 public:
  CARD_RUN_DATA cardRunData;
  const CARD_RUN_INFO* cardRunInfo = nullptr;  // none for a card that the tables don't know
  int index = 0;                               // its place in the fan

  // The card begins its way where the pivot stands.
  void Initialize(CARD_RUN_DATA data, engine::Object* pivot);
  void whenUsed(std::function<void()> use);
  void SetDepth(int depth);
  void SetEnableUseBtn(bool on);
  void DisableUseBtn(bool isDisable);  // and tells why

  void Show();
  engine::Routine Hide();             // it is played
  engine::Routine RemoveDirection();  // a block takes it
  engine::Routine DisappearByChangeCardBlock(engine::Vec3 target);
  engine::Routine Arrive();         // from the draw button
  engine::Routine PlayLuckyCard();  // from an angel
  engine::Routine PlayGetSkillCard();
  void ShowLuckyEffect();  // events of its clip
  void DestroyLuckyEffect();

  void created() override;

 private:
  void RefreshUI();
  bool isNormal() const { return cardRunInfo && cardRunInfo->type == CARD_RUN_INFO::EType::Normal; }
  engine::Routine vanish(const items::Part* effect, double delay, float fade, double whole);

  Bound<widget::Sprite> FrameSprite_{this, "Frame"};
  Bound<widget::Texture> TempTextureTexture_{this, "TempTexture"};
  Bound<widget::Label> nameLabel_{this, "name"}, descLabel_{this, "desc"}, txt_tipLabel_{this, "SB/txt_tip"};
  items::Part useCardBtn_{this, "UseCardBtn"}, disable_{this, "btn_use/Disable"},
      get_skillcard_{this, "get_skillcard"}, skillcard_disappear_{this, "skillcard_disappear"},
      lucky_skillcard_disappear_{this, "lucky_skillcard_disappear"},
      skillcard_trap_delete_{this, "skillcard_trap_delete"};
  engine::Ref<widget::Panel> panel_;
  engine::Ref<engine::Object> luckyEffectGo_;
};
