// The enchant tab beside the card: other characters are fed to the one shown there, which can evolve once it
// is at its last level.
#pragma once

#include "collection/characters/character_popups.h"
#include "collection/shared/exp_gauge.h"
#include "collection/shared/price_button.h"
#include "net/messages/characters.h"

class GUIcharacter;

class GUICharacterEnchant : public engine::Component {
 public:
  void Initialize(GUIcharacter& guiCharacter);
  void showTarget(bool isEnchantResult);

  void chooseTarget(const CharacterPtr& character);
  void AddOrRemoveEnchantFeed(CharacterPtr character);
  const Characters& feeds() const { return dicEnchantFeed_; }
  bool isFeed(const Character& character) const;
  void ClearEnchantFeed() { dicEnchantFeed_.clear(); }
  void RefreshEnchant();

  // Both run on the screen, so that they end with the visit.
  engine::Routine CoEnchantDirection(P_GC_ENCHANT_CHARACTER packet);
  engine::Routine CoEvolveDirection(int64_t seq, USER_ITEM_OTHER masteryItem);

 private:
  const CharacterPtr& target() const;
  const char* hintKey() const;
  void RefreshBtns();
  void showFixedEvolve();
  void showRandomEvolve();
  void RefreshEnchantPrice(const characters::Feeding& feeding);
  void SetStatForecast(int32_t level);
  void OnButton_btn_character_auto_select();
  engine::Routine OnButton_btn_enchant_confirm();
  bool ProcessCanEnchant() const;  // tells the player what is lacking
  engine::Routine runGauge(int64_t from, int64_t to);
  void afterEnchant(const Character& enchanted);
  void ShowPopupEvolve(bool isRandom);

  GUIcharacter* guiCharacter_ = nullptr;
  Characters dicEnchantFeed_;  // in the order chosen; never the target
  int32_t curLevelForStatForecast_ = 0;

  using Part = items::Part;
  using Label = Bound<widget::Label>;
  Part growing_{this, "growing"}, goMaxLevelNotice_{this, "max_Lv_Notice"};
  Label lblLevelEnchantTab_{this, "max_Lv/level"}, lblMaxLevelEnchantTab_{this, "max_Lv/max_lv"},
      lblEnchantNextLevel_{this, "growing/up_level"}, feedCount_{this, "growing/count"},
      evolveAbout_{this, "max_Lv_Notice/label"};
  BoundList<engine::Object> statUpgradeInfos_{this, "growing/grid/stat{01..07}"};
  Bound<ExpGauge> gauge_{this, "growing/progress"};
  Part goBtnAutoSelect_{this, "growing/btn_character_auto_select"},
      goEffectLevelUp_{this, "PI_IMG_TXT_LEVELUP"}, goSkipEnchantDirection_{this, "SkipEnchantDirection"};

  PriceButton feedSelect_{this, "btn_enchant_feed_select"}, confirm_{this, "btn_enchant_confirm"},
      evolve_{this, "btn_evolve"};
  Part goBtnEvolveFix_{this, "btn_evolve_fix"}, goBtnEvolveRandom_{this, "btn_evolve_random"},
      goDiscountVip_{this, "DiscountVIP"};
  Label lblEnchantDiscountVipPercent_{this, "DiscountVIP/num"};
  Bound<widget::Texture> texDiscountVipGrade_{this, "DiscountVIP/ico_vip"};
};

// Plays an evolution in the popup that has asked for it. The popup stays open until its caller closes it.
void showEvolveDirection(engine::Object& popup);
