#include "commerce/reveals/reveal_parts.h"

#include "app/all_mall.h"
#include "commerce/shared/draw_state.h"
#include "core/sound_manager.h"
#include "data/records/card_stars.h"
#include "data/records/rows_mall.h"
#include "data/records/rows_skillcard.h"
#include "items/bonus_toasts.h"
#include "items/cards/large_card.h"
#include "text/string_manager.h"
#include "ui/kit.h"

namespace reveals {

QuietMusic::QuietMusic() { SoundManager::SetVolume(0.2f, true); }
QuietMusic::~QuietMusic() { SoundManager::SetVolume(musicVolume, true); }

void PricedButton::show(ItemKind itemType, int64_t value, int32_t itemId) const {
  price->setText(StringManager::GetStringThousandMarking(value));
  icon->setPath(StringManager::GetTextureNameFromItemType(itemType, itemId));
}

int32_t starsOf(const SkillCard& card) { return std::max(starsOfCard(card.skillCardInfo()->level), 1); }

void showFace(engine::Object& place, std::shared_ptr<SkillCard> card) {
  auto& face = ITEM_skillcard_large_list_new::at(place);
  face.Initialize(std::move(card));
  face.SetColliderEnable(false);
  face.SetSpecialEffect();
}

int32_t buyCountOf(int32_t mallIndex, int32_t productID) {
  const MALL_INFO* entry = allMall().GetMallInfo(Define::MALL_TYPE::MALL_TYPE_GACHA, mallIndex, productID);
  return entry ? allMall().userInfo(*entry).buyCount : 0;
}

int64_t nextCardPrice(const GACHA_MALL_INFO& product) {
  return product.GetBuyValue(buyCountOf(GACHA_MALL_INDEX_SKILLCARD, product.productID));
}

void showBonusToasts(int32_t mallIndex, int32_t productID) {
  constexpr int32_t fullRound = 3;  // the count of such a product starts again from 0 after three purchases
  if (productID < 1) return;
  int32_t count = buyCountOf(mallIndex, productID);
  if (count == 0 && draws::IsCounting(draws::GetRewardType(mallIndex), productID)) count = fullRound;
  const auto bonuses =
      allMall().bonusesOf(Define::PRODUCT_TYPE::PRODUCT_TYPE_GACHA_MALL, mallIndex, productID);
  const auto bonus = std::ranges::find(bonuses, count, &PRODUCT_BONUS_INFO::buyCount);
  if (bonus != bonuses.end()) ::showBonusToasts(*bonus);
}

}  // namespace reveals
