// What the player's pet can say in a match: a button, and a tray with the faces of its kind. Those that it
// has not learnt yet are there, but pale.
#pragma once

#include "engine/event.h"
#include "ui/bound.h"
#include "widgets/button.h"

struct PET_EMOJI_DATA;
struct USER_EQUIP_INFO;

struct PetEmoji {
  const PET_EMOJI_DATA* row;
  bool isUnlocked;
};
// All faces of its kind, in their order; none without a pet, or when it has learnt none of them.
std::vector<PetEmoji> petEmojis(const USER_EQUIP_INFO& equipment);

class PetEmoticonPanel : public engine::Component {
 public:
  void Init(const USER_EQUIP_INFO& equipment);  // hidden when the pet has nothing to say

  engine::Event<> toggled;
  engine::Event<int32_t, bool> chosen;  // an EMOTION_TYPE, and whether the pet has learnt it

 private:
  Bound<widget::Button> button_{this, "btn_pet"};
  Bound<engine::Object> tray_{this, "emo_popup"}, sounds_{this, "emo_popup/emo_sound"};
  Bound<widget::Sprite> twoRows_{this, "emo_popup/back"}, threeRows_{this, "emo_popup/back_line3"};
  BoundList<widget::Button> faces_{this, "emo_popup/emo_img/emo_btn_{1..21}"};
};
