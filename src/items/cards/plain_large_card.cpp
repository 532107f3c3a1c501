#include "items/cards/plain_large_card.h"

#include "app/game_global.h"
#include "data/records/card_stars.h"
#include "engine/log.h"
#include "ui/template_class.h"

using Card = ITEM_skillcard_large_list;
using Full = ITEM_skillcard_large_list_new;

namespace {
const TemplateClass<Card, Full> registered{"ITEM_skillcard_large_list", "SKILLCARD_LARGE_LIST"};
}  // namespace

void Card::Initialize(std::shared_ptr<SkillCard> skillCard) {
  Full::Initialize(std::move(skillCard));
  if (!card_) return;
  items::hide(imprintEffect_, transformButton_);
  items::onTap(object(), *this, [this] {
    if (const Callback click = _clickCb) return click(*this);
    SkillCardFacts facts = SkillCardFacts::of(*card_);
    facts.isOnlyInfo = OnlyInfo;
    util::ShowSkillDesc(object(), std::move(facts), true);
  });
}

void Card::SetInfo() {
  constexpr int32_t fewestStars = 2;
  UsedSkillParam.reset();
  recordedTime = -1;
  isRare_ = isShowTransform_ = false;
  nickName_ = global().OwnerInfo.nickName.str();
  Full::SetInfo();
  if (!card_) return;
  stars_->setActive(false);
  for (size_t i = 0; i < dicGoStar_.size(); ++i) {
    dicGoStar_[i]->setActive(int32_t(i) + fewestStars == starsOfCard(row().level) && !card_->IsTranscend());
    starBacks_[i]->setActive(row().customFrame.empty());
  }
  if (row().level < fewestStars)
    engine::logError("_dicGoStart Not Key Found : " + std::to_string(row().level));
}

void Card::ProcessOnDragDropRelease(GUIRuvDragDropItem* targetItem) {
  const auto origin = OriginItem() ? OriginItem()->object().get<Card>() : nullptr;
  Full::ProcessOnDragDropRelease(targetItem);
  if (origin) items::hide(origin->banLock_, origin->raidLock_, origin->multiLock_);
}
