// Offers that come right after the player has done something with an item. Whoever shows the result tells it:
//
//   smartPopupStore().OnEnchantGoods(goods->_userItemGoods);
//
// and the rest happens here: an offer opens, or a reward advert is looked for, or nothing.
#pragma once

#include "app/scene_kind.h"
#include "core/game_state.h"
#include "data/records/account_progress.h"
#include "data/records/kinds.h"
#include "data/records/rows_popup_store.h"
#include "data/records/user_items.h"
#include "engine/routine.h"

struct ITEM_DICE;
struct ITEM_GOODS;

class SmartPopupStoreCtrl {
 public:
  using Package = SMART_POPUP_STORE_PACKAGE_INFO;
  enum EState : int32_t { Enchant = 1, GradeUp, Transcend, Get, Mix, Smelt, Trial };

  SmartPopupStoreCtrl() = default;
  SmartPopupStoreCtrl(const SmartPopupStoreCtrl&) = delete;
  ~SmartPopupStoreCtrl() { dice_.end(); }

  // --- what the player has done. `isMail`: the item came while another screen than its own was open.
  void OnEnchantCharacter(const USER_ITEM_CHARACTER& character);
  void OnEnchantDice(const USER_ITEM_DICE& dice);
  void OnEnchantGoods(const USER_ITEM_GOODS& goods);
  void OnTranscendGoods(const std::optional<USER_ITEM_GOODS>& goods);
  void OnEquipSkillCard();  // uses the card in `saveUserItemSkill`
  void OnEnchantSkillCard(const USER_ITEM_SKILL& card);
  void OnTranscendSkillCard(const USER_ITEM_SKILL& card);
  void OnMixSkillCard(const USER_ITEM_SKILL& card);
  // To be called for newcomers only.
  void OnGetCharacter(const USER_ITEM_CHARACTER& character, bool isMail);
  void OnGetDice(const USER_ITEM_DICE& dice);
  void OnGetGoods(const USER_ITEM_GOODS& goods, bool isMail);
  void OnGetSkillCard(const USER_ITEM_SKILL& card, bool isMail);
  void OnSmeltGoods(const USER_ITEM_GOODS& goods);
  // Offers the package that sells equipment after its trial. Unless the offer came by mail, the server is
  // told first.
  void ShowTrialGoods(int32_t packageID, bool isMail);

  // --- whether there is an offer, and which
  bool CanShow() const;
  const Package* GetPackage(EState eState, ItemKind itemType, int32_t itemInfoID, int32_t grade,
                            std::optional<int32_t> edition = {}) const;
  static const Package* GetPackageNewbie(ItemKind itemType, int32_t itemInfoID, int32_t grade);
  static const Package* GetPackageById(int32_t id);

  std::optional<USER_SMART_POPUPSTORE_INFO> userSmartPopupStoreInfo;  // without it there are no offers
  // The card that was put into the deck last, until `OnEquipSkillCard` has dealt with it.
  std::optional<USER_ITEM_SKILL> saveUserItemSkill;

 private:
  bool offerCharacter(const USER_ITEM_CHARACTER& character) const;
  bool offerGoods(const USER_ITEM_GOODS& goods) const;
  bool offerGradeUp(const USER_ITEM_GOODS& goods) const;
  bool offerForCard(EState eState, const USER_ITEM_SKILL& card, const Package* package) const;
  void offerDice(const USER_ITEM_DICE& dice, const Package* package);

  engine::RoutineHandle dice_;
};
inline SmartPopupStoreCtrl& smartPopupStore() { return gameState<SmartPopupStoreCtrl>(); }

// After a draw a newcomer may see the offer that `offerForPrize` asks for; it is empty when the player has
// kept nothing. Otherwise there may be an advert, but only in the scene `drawScene`.
void offerAfterDraw(SceneKind drawScene, const std::function<void(bool isMail)>& offerForPrize);

// --- what the offers are opened with

struct CharacterOfferArg {
  SmartPopupStoreCtrl::EState eState = SmartPopupStoreCtrl::Enchant;
  const SMART_POPUP_STORE_PACKAGE_INFO* packageInfo = nullptr;
  USER_ITEM_CHARACTER userItemCharacter = {};
  int32_t evolveID = -1;  // the stone with which it evolves
};
struct DiceOfferArg {
  const SMART_POPUP_STORE_PACKAGE_INFO* packageInfo = nullptr;
  const ITEM_DICE* itemDiceInfo = nullptr;
  int32_t diceGrade = 0;  // the dice's enchant value
};
struct GoodsOfferArg {
  SmartPopupStoreCtrl::EState eState = SmartPopupStoreCtrl::Enchant;
  const SMART_POPUP_STORE_PACKAGE_INFO* packageInfo = nullptr;
  USER_ITEM_GOODS userItemGoods = {};
  const ITEM_GOODS* itemGoodsMaxFixedSmeltKit = nullptr;
};
struct SkillCardOfferArg {
  SmartPopupStoreCtrl::EState eState = SmartPopupStoreCtrl::Enchant;
  const SMART_POPUP_STORE_PACKAGE_INFO* packageInfo = nullptr;
  USER_ITEM_SKILL userItemSkill = {};
  int32_t maxEditionKitItemInfoID = -1;
};
