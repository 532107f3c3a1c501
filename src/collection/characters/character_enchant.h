// The enchant tab beside the card: feeding other characters to the one shown, and evolving it once it is at
// its last level.
#pragma once

#include "collection/characters/character_popups.h"
#include "collection/shared/exp_gauge.h"
#include "collection/shared/price_button.h"
#include "net/messages/characters.h"

class GUIcharacter;

class GUICharacterEnchant : public engine::Component {
 public:
  void Initialize(GUIcharacter& guiCharacter);
  void showTarget(bool isEnchantResult);  // that of the card

  void chooseTarget(const CharacterPtr& character);
  void AddOrRemoveEnchantFeed(CharacterPtr character);
  const Characters& feeds() const { return _dicEnchantFeed; }
  bool isFeed(const Character& character) const;
  void ClearEnchantFeed() { _dicEnchantFeed.clear(); }
  void RefreshEnchant();

  // Both run on the screen, so that they end with the visit.
  engine::Routine CoEnchantDirection(P_GC_ENCHANT_CHARACTER packet);
  engine::Routine CoEvolveDirection(int64_t seq, USER_ITEM_OTHER masteryItem);

 private:
  const CharacterPtr& target() const;
  void RefreshBtns();
  void RefreshEnchantPrice(const characters::Feeding& feeding);
  void SetStatForecast(int32_t level);
  void OnButton_btn_character_auto_select();
  engine::Routine OnButton_btn_enchant_confirm();
  bool ProcessCanEnchant() const;
  engine::Routine runGauge(int64_t from, int64_t to);
  void afterEnchant(const Character& enchanted);
  void ShowPopupEvolve(bool isRandom);

  GUIcharacter* _guiCharacter = nullptr;
  Characters _dicEnchantFeed;  // in the order chosen; never the target
  int32_t _curLevelForStatForecast = 0;

  using Part = items::Part;
  using Label = Bound<widget::Label>;
  Part growing_{this, "growing"}, _goMaxLevelNotice{this, "max_Lv_Notice"};
  Label _lblLevelEnchantTab{this, "max_Lv/level"}, _lblMaxLevelEnchantTab{this, "max_Lv/max_lv"},
      _lblEnchantNextLevel{this, "growing/up_level"}, feedCount_{this, "growing/count"},
      evolveAbout_{this, "max_Lv_Notice/label"};
  BoundList<engine::Object> _statUpgradeInfos{this, "growing/grid/stat{01..07}"};
  Bound<ExpGauge> gauge_{this, "growing/progress"};
  Part _goBtnAutoSelect{this, "growing/btn_character_auto_select"},
      _goEffectLevelUp{this, "PI_IMG_TXT_LEVELUP"}, _goSkipEnchantDirection{this, "SkipEnchantDirection"};

  PriceButton feedSelect_{this, "btn_enchant_feed_select"}, confirm_{this, "btn_enchant_confirm"},
      evolve_{this, "btn_evolve"};
  Part _goBtnEvolveFix{this, "btn_evolve_fix"}, _goBtnEvolveRandom{this, "btn_evolve_random"},
      _goDiscountVip{this, "DiscountVIP"};
  Label _lblEnchantDiscountVipPercent{this, "DiscountVIP/num"};
  Bound<widget::Texture> _texDiscountVipGrade{this, "DiscountVIP/ico_vip"};
};

// The popup CHARACTER_EVOLVE_CONFIRM stays open until the result has been played.
void showEvolveDirection(engine::Object& popup);
