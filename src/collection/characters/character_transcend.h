// The transcend tab beside the card: a first ability for money, another one for tickets, and the plus form.
#pragma once

#include "collection/characters/character_rules.h"
#include "collection/shared/price_button.h"

class GUIcharacter;
struct CharacterTranscendedArg;

class GUICharacterTranscend : public engine::Component {
 public:
  void Initialize(GUIcharacter& guiCharacter);
  void RefreshTranscendCost();  // for the character of the card, or for none
  void chooseTarget(const CharacterPtr& character);
  void showResult(const CharacterTranscendedArg& result);

 private:
  const CharacterPtr& target() const;
  void showFirstPrice();
  void showTickets();
  void showDiscount(std::string_view usual, std::string_view gain, bool strikesOut);
  bool ProcessCanTranscend() const;  // tells the player what is lacking
  engine::Routine OnButton_btn_transcend();
  engine::Routine askForFirstAbility();
  engine::Routine askForOtherAbility();
  void OnButton_btn_transcend_evolve();
  void OnButton_btn_transcend_info();
  engine::Routine showPlusForm(CharacterPtr plus);
  void finish();

  GUIcharacter* guiCharacter_ = nullptr;

  using Part = items::Part;
  using Label = Bound<widget::Label>;
  Part goStarInfoTrsdEmpty_{this, "transcend_option"}, goStarInfoTrsdInfo_{this, "transcend_info"},
      goBtnOption_{this, "btn_option"};
  Label abilityName_{this, "transcend_info/skill/title"}, abilityText_{this, "transcend_info/skill/sub"};
  PriceButton transcend_{this, "btn_transcend"};
  Part goBtnTranscend_Evolve_{this, "btn_transcend_evolve"}, goTranscendPotion_{this, "TranscendPotion"};
  Label lblTranscendPotionCount_{this, "TranscendPotion/label"};
  Part goDiscount_{this, "btn_transcend/Discount"}, strike_{this, "btn_transcend/Discount/Sprite"};
  Label usual_{this, "btn_transcend/Discount/lbl_price"}, gain_{this, "btn_transcend/Discount/sale"};
};
