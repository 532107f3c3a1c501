// The screen of the owned characters: equip, enchant, title, sell and transcend. It knows the step that the
// player is at and passes taps in the list, and the server's answers, to the panel of that step.
#pragma once

#include "collection/characters/character_enchant.h"
#include "collection/characters/character_equip.h"
#include "collection/characters/character_list.h"
#include "collection/characters/character_sell.h"
#include "collection/characters/character_transcend.h"
#include "collection/characters/title_book.h"
#include "collection/shared/collection_scene.h"
#include "items/draw_shop.h"
#include "ui/guide_ctrl.h"
#include "ui/ui_root_ex.h"

class GUIcharacter : public UIRootEx, public CharacterDropHost {
 public:
  using State = CharacterState;

  void Initialize() override;
  void Release() override {
    popupGacha_.close();
    UIRootEx::Release();
  }
  void SetState(State state, bool reset = false);
  State GetState() const { return state_; }
  bool GetStateFamily() const { return characters::isEquipFamily(state_); }  // true on the equip tab
  void showAnew();  // the open tab from its first step

  // --- for the panels
  void OnItemClick(CharacterPtr character);
  void OnItemDrop(GUIRuvDragDropItem& origin, GUIRuvDragDropItem* target) override;
  void showTarget(bool isEnchantResult);  // the card has another character, or none
  void ShowCompare(CharacterPtr left, CharacterPtr right);
  void ShowCharacterTitleGainPopup();
  engine::Routine present(CharacterDrawResultArg result);  // ends when the player has seen the result

  // --- the draw
  void ActiveGachaPopup(bool value);
  bool IsEnableGachaPopup() const { return popupGacha_.isOpen(); }
  void refreshGachaPopup() { popupGacha_.refresh(); }
  void OnFinishGacha(std::span<const USER_ITEM_CHARACTER> gachaCharacters, int32_t productID, bool isVip);

  Bound<GUICharacterList> list{this, "Anchor/Right"};
  Bound<GUICharacterEquip> card{this, "Anchor/Left/Default_character"};
  Bound<GUICharacterEnchant> enchant{this, "Anchor/Left/Character_Upgrade"};
  Bound<GUICharacterTranscend> transcend{this, "Anchor/Left/transcend"};
  Bound<GUICharacterSell> sell{this, "Anchor/Left/sell_character"};
  Bound<GUICharacterTitle> title{this, "Anchor/title"};
  items::Part resultPivot{this, "Anchor/Left/pivot_enchant_result_effect"};
  // A hidden card is being unlocked. The next popup for new titles is left out, and this is false again.
  bool _isUnlockHidden = false;

 private:
  void bindFrame();
  void hearReplies();
  void showMessages();
  void RefreshCharacterCount();
  void OnButton_btn_back();
  void OnReceive_GC_EQUIP_USER_ITEM_CHARACTER(int64_t seq);
  size_t openTab() const;

  State state_ = State::NONE;
  HostedDrawShop popupGacha_{this, "Prefab/CHARACTER_UI_GACHA"};
  std::optional<CharacterTranscendedArg> transcended_;
  engine::RoutineHandle presentation_;
  bool isUnderMatchSettings_ = false;

  using Part = items::Part;
  BoundList<engine::Object> tabs_{this, "Anchor/tab/btn_tab_{equip,enchant,title,sell,transcend}"};
  Bound<widget::Label> lblCharacterCount_{this, "AnchorTopLeft/char_count/ico_gold/lblCount"};
  Part goBtnExtend_{this, "AnchorTopLeft/char_count/btn_extend"},
      goBtnGuide_{this, "AnchorTopLeft/btn_guide"};
  Part goAnchorTopRight_{this, "AnchorTopRight"};
  Part goLeft_{this, "Anchor/Left"}, goEnchantTargetSelectMessage_{this, "Anchor/Left/EnchantMessage"},
      goTrsdTargetSelectMessage_{this, "Anchor/Left/TranscendMessage"},
      goLockMessage_{this, "Anchor/LockMessage"};
  BoundList<engine::Object> lockExits_{this, "Anchor/LockMessage/boxcollider{1..2}"};
  Part logo_{this, "Anchor/logo"}, shareReward_{this, "AnchorTopRight/cpature_reward"};
  Bound<GuideCtrl> guideCtrl_{this, "."};
};
