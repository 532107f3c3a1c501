#include "match/popups/card_face.h"

#include "items/cards/large_card.h"
#include "items/owned/skill_card.h"

bool showCardFace(engine::Object& place, int32_t skillID) {
  USER_ITEM_SKILL record;
  record.seq = -1;
  record.iteminfo_skill_ID = skillID;
  record.limittime = -1;
  const auto card = SkillCard::Create(record);
  if (!card) return false;
  auto& face = ITEM_skillcard_large_list_new::at(place);
  face.Initialize(card);
  face.SetColliderEnable(false);
  face.ActiveTransformBtn(false);
  return true;
}
