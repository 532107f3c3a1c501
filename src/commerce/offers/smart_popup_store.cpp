#include "commerce/offers/smart_popup_store.h"

#include "app/application.h"
#include "app/game_global.h"
#include "app/player_status.h"
#include "commerce/adverts/spot_ads.h"
#include "commerce/billing/billing_requests.h"
#include "commerce/shop/account_requests.h"
#include "core/mlog.h"
#include "core/time_manager.h"
#include "data/records/rows_character.h"
#include "data/records/rows_collection.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "items/owned/book_rules.h"
#include "items/owned/inventory.h"
#include "net/game/handler_order.h"
#include "net/messages/offers.h"
#include "net/messages/owned_items.h"
#include "text/format.h"
#include "ui/news.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

using Ctrl = SmartPopupStoreCtrl;
using Package = Ctrl::Package;
using enum Define::ITEM_TYPE::Type;

namespace {

void CheckSpotAds(SpotAdsCtrl::EState action) { spotAds().CheckSpotAds(action, 1); }

const SMART_POPUP_STORE_CONFIG_INFO& config() { return *tables().SmartPopupStoreConfigInfo; }

bool isBanned(ItemKind itemType, int32_t itemInfoID) {
  return std::ranges::any_of(tables().SmartPopupStoreBanInfos,
                             [&](const auto& ban) { return ban.type == itemType && ban.id == itemInfoID; });
}

// What is done with the first entries of each book brings no offer.
bool isAmongFirst(const auto& book, int32_t count, auto isIt) {
  return std::any_of(book.begin(), book.begin() + std::clamp<int64_t>(count, 0, std::ssize(book)), isIt);
}

bool isBannedInBook(const USER_ITEM_CHARACTER& character) {
  return isAmongFirst(
      tables()._characterBookInfoList, config().characterBookBanCount,
      [&](const CharacterBookInfo& entry) { return entry.iteminfo_id == character.iteminfo_char_ID; });
}
bool isBannedInBook(const USER_ITEM_DICE& dice) {
  auto all = data::allWhere(tables()._itemDiceMap, [](const ITEM_DICE&) { return true; });
  std::ranges::stable_sort(all, {}, [](const ITEM_DICE* row) { return row->displayOrder; });
  return isAmongFirst(all, config().diceBookBanCount,
                      [&](const ITEM_DICE* row) { return row->itemInfoID == dice.iteminfo_dice_ID; });
}
bool isBannedInBook(const USER_ITEM_GOODS& goods) {
  const auto* row = tables().GetItemInfo<ITEM_GOODS>(goods.iteminfo_ID);
  return row && isAmongFirst(tables()._goodsBookInfoList, config().goodsBookBanCount,
                             [&](const GoodsBookInfo& entry) { return entry.type == row->type; });
}
bool isBannedInBook(const USER_ITEM_SKILL& card) {
  const auto* row = tables().GetItemInfo<ITEM_SKILLCARD>(card.iteminfo_skill_ID);
  return row && isAmongFirst(tables()._skillCardBookInfoList, config().skillCardBookBanCount,
                             [&](const SkillCardBookInfo& entry) { return entry.equip_group == row->type; });
}

// The row of a card whose season has offers.
const ITEM_SKILLCARD* coveredRow(int32_t cardId) {
  const auto* row = tables().GetItemInfo<ITEM_SKILLCARD>(cardId);
  return row && std::ranges::count(*config().skillCardSeasonList, row->season) > 0 ? row : nullptr;
}

engine::Routine openIfAvailable(int32_t packageID, int32_t targetItemID, PopupInfo offer) {
  if (co_await billing::SendCheckAvailableSmartPopupStore(packageID, targetItemID))
    showResult(std::move(offer));
}

// Returns true, so that callers look for no other offer. Whether this one opens depends on the reply.
bool request(const Package& package, int32_t targetItemID, PopupType::Type popupType, std::any arg) {
  engine::startFree(
      openIfAvailable(package.id, targetItemID, {.popupType = popupType, .arg = std::move(arg)}),
      "SmartPopupStore");
  return true;
}

const net::OnMessage told{[](const P_GC_USER_SMART_POPUPSTORE_INFO& reply) {
  smartPopupStore().userSmartPopupStoreInfo = reply.popupstoreInfo;
}};

// The server sends this together with other messages that tell more.
const net::OnMessage passedOver{[](const P_GC_UPDATE_USER_SMART_POPUPSTORE_INFO&) {}};

const net::OnMessage equipped{
    [](const P_GC_EQUIP_USER_ITEM_SKILLCARD&) { smartPopupStore().OnEquipSkillCard(); }, net::afterOthers};

}  // namespace

// --- whether there is an offer, and which

bool Ctrl::CanShow() const {
  if (util::IsAppleReview() || IsGuideTutorialInProcess()) return false;
  if (!userSmartPopupStoreInfo || userSmartPopupStoreInfo->buyCount >= config().maxBuyCount) return false;
  const int32_t pause = util::IsNewbieStampUser() ? config().newbieCoolTime : config().normalCoolTime;
  return now() >= userSmartPopupStoreInfo->viewTime + pause;
}

const Package* Ctrl::GetPackage(EState eState, ItemKind itemType, int32_t itemInfoID, int32_t grade,
                                std::optional<int32_t> edition) const {
  if (isBanned(itemType, itemInfoID)) return nullptr;
  const bool isForAll =
      (eState == Enchant && itemType != ITEM_TYPE_DICE) ||
      (eState == Transcend && itemType != ITEM_TYPE_DICE && itemType != ITEM_TYPE_CHARACTER);
  if (!isForAll && util::IsNewbieStampUser())
    if (const Package* forNewbies = GetPackageNewbie(itemType, itemInfoID, grade)) return forNewbies;
  return data::firstWhere(tables().SmartPopupStorePackageInfos, [&](const Package& row) {
    return row.group == eState && row.type == itemType && row.grade == grade &&
           (!edition || row.edition == *edition);
  });
}

const Package* Ctrl::GetPackageNewbie(ItemKind itemType, int32_t itemInfoID, int32_t grade) {
  if (isBanned(itemType, itemInfoID)) return nullptr;
  return data::firstWhere(tables().SmartPopupStorePackageInfosNewbie, [&](const Package& row) {
    return row.type == itemType && row.grade == grade && row.group == itemInfoID;
  });
}

const Package* Ctrl::GetPackageById(int32_t id) {
  if (std::ranges::count(tables().SmartPopupStoreBanInfos, id, &SMART_POPUP_STORE_BAN_INFO::id) > 0)
    return nullptr;
  return data::firstWhere(tables().SmartPopupStorePackageInfos,
                          [id](const Package& row) { return row.id == id; });
}

// --- characters

void Ctrl::OnEnchantCharacter(const USER_ITEM_CHARACTER& character) {
  if (!CanShow() || !offerCharacter(character)) CheckSpotAds(SpotAdsCtrl::CHAR_ENCHANT);
}

bool Ctrl::offerCharacter(const USER_ITEM_CHARACTER& character) const {
  const int32_t id = character.iteminfo_char_ID, grade = character.grade;
  const auto offer = [&](EState eState, int32_t stone) {
    const Package* package = GetPackage(eState, ITEM_TYPE_CHARACTER, id, grade);
    return package && request(*package, id, PopupType::SMART_STORE_NEW_CHARACTER,
                              CharacterOfferArg{eState, package, character, stone});
  };
  if (character.exp < Character::MaxExp(id, grade)) return offer(Enchant, -1);
  const auto* row = tables().GetItemInfo<ITEM_CHARACTER>(id);
  if (isBannedInBook(character) || character.IsHologram() || (row && row->plus_flag == 1)) return false;
  const int32_t stone = tables().GetCharacterEvolveItem(id, grade);
  const auto isStone = [&](const auto& owned) { return owned.second->iteminfo_char_ID() == stone; };
  return stone != -1 && std::ranges::none_of(inventory()._characterList, isStone) && offer(GradeUp, stone);
}

void Ctrl::OnGetCharacter(const USER_ITEM_CHARACTER& character, bool isMail) {
  const int32_t id = character.iteminfo_char_ID;
  const Package* package = CanShow() && !isBannedInBook(character)
                               ? GetPackageNewbie(ITEM_TYPE_CHARACTER, id, character.grade)
                               : nullptr;
  if (package)
    request(*package, id, PopupType::SMART_STORE_NEW_CHARACTER, CharacterOfferArg{Get, package, character});
  else if (!isMail)
    CheckSpotAds(SpotAdsCtrl::GACHA_SHOP);
}

// --- dice

static engine::Routine offerLater(const Package* package, DiceOfferArg arg) {
  co_await engine::seconds(1);  // the result is still being shown
  request(*package, arg.itemDiceInfo->itemInfoID, PopupType::SMART_STORE_NEW_DICE, arg);
}

void Ctrl::offerDice(const USER_ITEM_DICE& dice, const Package* package) {
  const auto* row = tables().GetItemInfo<ITEM_DICE>(dice.iteminfo_dice_ID);
  if (!package || !row) return;
  dice_.end();
  dice_ = engine::startFree(offerLater(package, {package, row, int32_t(dice.enchant_value)}), "DiceOffer");
}

void Ctrl::OnEnchantDice(const USER_ITEM_DICE& dice) {
  const int32_t id = dice.iteminfo_dice_ID;
  if (!CanShow() || isBannedInBook(dice) || dice.IsHologram()) return;
  if (inventory().GetOwnDiceDustCount(id) < util::dustForNextGrade(id))
    offerDice(dice, GetPackage(GradeUp, ITEM_TYPE_DICE, id, dice.ShownGrade()));
}

void Ctrl::OnGetDice(const USER_ITEM_DICE& dice) {
  if (CanShow() && !isBannedInBook(dice) && !dice.IsHologram())
    offerDice(dice, GetPackageNewbie(ITEM_TYPE_DICE, dice.iteminfo_dice_ID, dice.ShownGrade()));
}

// --- equipment

void Ctrl::OnEnchantGoods(const USER_ITEM_GOODS& goods) {
  if (!CanShow() || isBannedInBook(goods) || goods.IsHologram() || !offerGoods(goods))
    CheckSpotAds(SpotAdsCtrl::GOODS_ENCHANT);
}

bool Ctrl::offerGoods(const USER_ITEM_GOODS& goods) const {
  if (goods.exp >= Goods::MaxExp(goods.iteminfo_ID)) return offerGradeUp(goods);
  const Package* package = GetPackage(Enchant, ITEM_TYPE_GOODS, goods.iteminfo_ID, goods.grade);
  return package && request(*package, goods.iteminfo_ID, PopupType::SMART_STORE_NEW_GOODS,
                            GoodsOfferArg{Enchant, package, goods});
}

// Offers a package with a kit for this piece. Of several, the one that makes the best edition.
bool Ctrl::offerGradeUp(const USER_ITEM_GOODS& goods) const {
  const auto owned = inventory().GetGoods(goods.seq);
  const ITEM_GOODS* row = owned ? owned->_itemGoods() : nullptr;
  if (!row) return false;
  const auto madeBy = [](const ITEM_GOODS& kit) {
    return tables().GetItemInfo<ITEM_GOODS>(kit.fixedSmeltResultID);
  };
  const auto editionOf = [&](const ITEM_GOODS* kit) { return madeBy(*kit)->edition; };
  auto kits = data::allWhere(tables()._itemGoodsMap,
                             [&](const ITEM_GOODS& kit) { return row->IsFixedSmeltKit(kit) && madeBy(kit); });
  std::ranges::stable_sort(kits, std::greater(), editionOf);
  for (const ITEM_GOODS* kit : kits) {
    const Package* package = data::firstWhere(tables().SmartPopupStorePackageInfos, [&](const Package& one) {
      return one.group == GradeUp && one.type == ITEM_TYPE_GOODS && one.grade == row->grade &&
             one.edition == editionOf(kit);
    });
    if (!package) continue;
    const auto isKit = [&](const auto& held) { return held->_id() == kit->itemInfoID; };
    return package->edition >= owned->_edition() && std::ranges::none_of(inventory()._lstGoods, isKit) &&
           request(*package, goods.iteminfo_ID, PopupType::SMART_STORE_NEW_GOODS,
                   GoodsOfferArg{GradeUp, package, goods, kit});
  }
  return false;
}

void Ctrl::OnTranscendGoods(const std::optional<USER_ITEM_GOODS>& goods) {
  const Package* package = nullptr;
  if (goods && CanShow() && !isBannedInBook(*goods) && !goods->IsHologram() && goods->transcend_ability < 1)
    package = GetPackage(Transcend, ITEM_TYPE_GOODS, goods->iteminfo_ID, goods->grade);
  if (package)
    request(*package, goods->iteminfo_ID, PopupType::SMART_STORE_NEW_GOODS,
            GoodsOfferArg{Transcend, package, *goods});
  else
    CheckSpotAds(SpotAdsCtrl::GOODS_TRSD);
}

void Ctrl::OnGetGoods(const USER_ITEM_GOODS& goods, bool isMail) {
  if (CanShow() && !isBannedInBook(goods)) {
    if (goods.IsHologram()) return CheckSpotAds(SpotAdsCtrl::GACHA_SHOP);
    if (const Package* package = GetPackageNewbie(ITEM_TYPE_GOODS, goods.iteminfo_ID, goods.grade))
      return void(request(*package, goods.iteminfo_ID, PopupType::SMART_STORE_NEW_GOODS,
                          GoodsOfferArg{Get, package, goods}));
  }
  if (!isMail) CheckSpotAds(SpotAdsCtrl::GACHA_SHOP);
}

void Ctrl::OnSmeltGoods(const USER_ITEM_GOODS& goods) {
  if (!CanShow() || isBannedInBook(goods) || goods.IsHologram()) return;
  if (const Package* package = GetPackageNewbie(ITEM_TYPE_GOODS, goods.iteminfo_ID, goods.grade))
    request(*package, goods.iteminfo_ID, PopupType::SMART_STORE_NEW_GOODS,
            GoodsOfferArg{Smelt, package, goods});
}

void Ctrl::ShowTrialGoods(int32_t packageID, bool isMail) {
  const Package* package = GetPackageById(packageID);
  if (!package) return;
  if (package->group != Trial)
    return MLog::Log(text::format("해당 Id는 판수제 애장품 그룹이 아닙니다 : {0}", packageID));
  if (!isMail) NetworkProcess::Send_CG_USER_ENABLE_POPUPSTORE(packageID);
  const auto rewards = package->GetRewardItemInfos();
  if (rewards.empty() || rewards[0].reward_ItemType != ITEM_TYPE_GOODS) return;
  const auto* row = tables().GetItemInfo<ITEM_GOODS>(rewards[0].reward_iteminfoID);
  if (!row) return;
  USER_ITEM_GOODS goods;
  goods.iteminfo_ID = row->itemInfoID;
  goods.grade = row->grade;
  PopupManager::ShowPopupEx(
      {.popupType = PopupType::SMART_STORE_NEW_GOODS, .arg = GoodsOfferArg{Trial, package, goods}});
}

// --- skill cards

bool Ctrl::offerForCard(EState eState, const USER_ITEM_SKILL& card, const Package* package) const {
  return package && request(*package, card.iteminfo_skill_ID, PopupType::SMART_STORE_NEW_SKILLCARD,
                            SkillCardOfferArg{eState, package, card});
}

// Offers an edition of the card that was just put into the deck. A card that is as good as the offer already
// stays remembered.
void Ctrl::OnEquipSkillCard() {
  if (!CanShow() || !saveUserItemSkill || isBannedInBook(*saveUserItemSkill))
    return saveUserItemSkill.reset();
  const USER_ITEM_SKILL saved = *saveUserItemSkill;
  if (saved.IsHologram()) return;
  const auto owned = inventory().GetSkillCard(saved.seq);
  const ITEM_SKILLCARD* row = owned ? coveredRow(owned->iteminfo_skill_ID()) : nullptr;
  const ITEM_SKILLCARD* kit = row ? Inventory::GetMaxSkillCardEditionKitItemSkillCard(*row) : nullptr;
  if (kit && !inventory().GetMaxSkillCardEditionKit(kit)) {
    if (row->edition >= kit->edition) return;
    const Package* package = GetPackage(GradeUp, ITEM_TYPE_SKILLCARD, row->id, row->level, kit->edition);
    if (package && row->edition > package->edition) return;
    if (package)
      request(*package, saved.iteminfo_skill_ID, PopupType::SMART_STORE_NEW_SKILLCARD,
              SkillCardOfferArg{GradeUp, package, saved, kit->id});
  }
  saveUserItemSkill.reset();
}

void Ctrl::OnEnchantSkillCard(const USER_ITEM_SKILL& card) {
  const ITEM_SKILLCARD* row = coveredRow(card.iteminfo_skill_ID);
  if (!CanShow() || isBannedInBook(card) || card.IsHologram() || card.enchantAbilityID < 1 || !row ||
      !offerForCard(Enchant, card, GetPackage(Enchant, ITEM_TYPE_SKILLCARD, row->id, row->level)))
    CheckSpotAds(SpotAdsCtrl::SKILL_ENCHANT);
}

void Ctrl::OnTranscendSkillCard(const USER_ITEM_SKILL& card) {
  const ITEM_SKILLCARD* row = coveredRow(card.iteminfo_skill_ID);
  if (!CanShow() || isBannedInBook(card) || card.IsHologram() || !row ||
      !offerForCard(Transcend, card, GetPackage(Transcend, ITEM_TYPE_SKILLCARD, row->id, row->level)))
    CheckSpotAds(SpotAdsCtrl::SKILLCARD_TRSD);
}

void Ctrl::OnGetSkillCard(const USER_ITEM_SKILL& card, bool isMail) {
  if (CanShow() && !isBannedInBook(card)) {
    if (card.IsHologram()) return CheckSpotAds(SpotAdsCtrl::GACHA_SHOP);
    const ITEM_SKILLCARD* row = coveredRow(card.iteminfo_skill_ID);
    if (row && offerForCard(Get, card, GetPackageNewbie(ITEM_TYPE_SKILLCARD, row->id, row->level))) return;
  }
  if (!isMail) CheckSpotAds(SpotAdsCtrl::GACHA_SHOP);
}

void Ctrl::OnMixSkillCard(const USER_ITEM_SKILL& card) {
  const ITEM_SKILLCARD* row = coveredRow(card.iteminfo_skill_ID);
  if (!util::IsNewbieStampUser() || !CanShow() || isBannedInBook(card) || card.IsHologram() || !row ||
      !offerForCard(Mix, card, GetPackageNewbie(ITEM_TYPE_SKILLCARD, row->id, row->level)))
    CheckSpotAds(SpotAdsCtrl::SKILL_MIX);
}

void offerAfterDraw(SceneKind drawScene, const std::function<void(bool isMail)>& offerForPrize) {
  const bool isAtHome = global().isIn(drawScene);
  if (offerForPrize && util::IsNewbieStampUser())
    offerForPrize(!isAtHome);
  else if (isAtHome)
    CheckSpotAds(SpotAdsCtrl::GACHA_SHOP);
}
