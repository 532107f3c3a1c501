// One of the guild's emblems: its effect, how long that lasts, and the button that wakes it.
#pragma once

#include "core/saved.h"
#include "items/icons/item_parts.h"
#include "rules/refusal.h"

struct GUILD_EMBLEM_INFO;

inline const Saved<bool> emblemWasWoken{"GUILD_EMBLEM_ACTIVE_POPUP_VIEW_"};  // by its id

int64_t emblemPoints();  // the points in the guild's store

class GUIGuildEmblemInfo : public engine::Component {
 public:
  void Initialize(const GUILD_EMBLEM_INFO& emblem, engine::Object& bubble);
  void SetInfo();
  void SetFX_Active();
  int32_t emblemID() const;

 private:
  engine::Routine CoGuildEmblemActive(int64_t limitTime);
  std::string effect() const;  // at the guild's level
  Refusal whyNotActive() const;
  void OnButton_btn_ActiveEmblem();
  void SendGuildEmblemUse() const;

  const GUILD_EMBLEM_INFO* emblemInfo_ = nullptr;
  engine::Ref<engine::Object> goEmblemInfo_;  // the bubble that describes it
  items::Part goBtnOn_{this, "btn_on"}, goBtnInfo_{this, "btn_info"}, goActiveCount_{this, "count"},
      goConnectGauge_{this, "connect_gauge/gauge"}, goFxLoop_{this, "FX_On_Particle_Loop"},
      goFxActive_{this, "FX_active"};
  Bound<widget::Label> lblActivePoint_{this, "btn_on/label_num"}, lblActiveTime_{this, "count/label"};
  Bound<widget::Sprite> spriteGauge_{this, "gauge"};
  Bound<widget::Texture> textureIcon_{this, "icon"};
};
