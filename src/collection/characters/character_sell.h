// The sell tab: characters that are tapped in the list are gathered here, and sold ten in a request. All of
// one sale are paid in the same currency.
#pragma once

#include "collection/characters/character_list.h"
#include "collection/shared/price_button.h"
#include "items/owned/sales.h"

class GUICharacterSell : public engine::Component {
 public:
  void Initialize(GUIcharacter& guiCharacter);
  void Show();                                    // with nothing chosen
  bool offers(const Character& character) const;  // whether the list still shows it
  bool isSelling() const { return sale_.running(); }

  void AddSellItem(const CharacterPtr& character);
  void RemoveSellItem(int64_t seq);

 private:
  void Refresh();
  SaleTotal worth() const;
  void chooseAll(int32_t sellType, int32_t minGrade, int32_t maxGrade);
  engine::Routine OnButton_btn_sell();

  GUIcharacter* guiCharacter_ = nullptr;
  Characters lstSellCharacter_;  // in the order chosen
  std::set<int64_t> chosenSeqs_;
  engine::RoutineHandle sale_;

  Rows<CharacterRow> chosen_{this, "list/ScrollView", CharacterRow::Cell::templatePath};
  items::Part goList_{this, "list"}, goAutoSelect_{this, "auto_select"}, dropArea_{this, "drop"};
  BoundList<engine::Object> autoButtons_{this, "auto_select/btn/btn{1..4}"};
  Bound<widget::Label> count_{this, "count"};
  PriceButton sell_{this, "btn_sell"};
};
