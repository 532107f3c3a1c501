// The sockets of a dice: each is opened first, and can then hold another dice. Also pictures of dice and dust.
#pragma once

#include "engine/event.h"
#include "items/icons/item_parts.h"
#include "rules/dice_rules.h"

namespace items {
std::string pictureOf(const ITEM_DICE& dice);
std::string pictureOf(const ITEM_DICE_DUST& dust);
}  // namespace items

namespace dice {  // what a dice does once it is carved into another
std::string carveAbilityOf(const ITEM_DICE& kind);
void showCarving(widget::Label& ability, widget::Label& value, const ITEM_DICE& kind);
}  // namespace dice

enum class HOLE_STATE { LOCK = -1, OPEN, EQUIPPED_DICE };

struct DiceSocket {
  HOLE_STATE state = HOLE_STATE::LOCK;
  const ITEM_DICE* dice = nullptr;  // the dice in the socket

  static DiceSocket of(const USER_ITEM_DICE& host, size_t hole);
};
bool diceArePlain();  // in a league tournament that allows neither sockets nor mastery

struct ENEMY_DICE_HOLE_INFO {
  int64_t seq = -1, enchant_value = 0;
  int32_t itemInfoID = -1;
};

// Template "Prefab/GUI/Dice/ITEM_DICE_HOLE_LIST".
class ITEM_dice_hole_list : public engine::Component {
 public:
  using Callback = std::function<void(ITEM_dice_hole_list&)>;
  engine::Event<engine::Ref<ITEM_dice_hole_list>> OnSelect, OnClickHole;

  void Initialize(int32_t eDiceHole, DiceSocket socket);
  void Refresh();
  int32_t _eDiceHole() const { return hole_; }
  HOLE_STATE _eHoleState() const { return socket_.state; }
  const ITEM_DICE* _itemDiceInfo() const { return socket_.dice; }
  // --- only the dice: the state stays, and so does the picture until a refresh
  void Equip(const ITEM_DICE* dice) { socket_.dice = dice; }
  void UnEquip() { Equip(nullptr); }
  bool IsEquipped() const { return socket_.dice && socket_.dice->itemInfoID != 0; }

  void OnClick_Hole();
  void Select(bool on);
  bool isSelected() const { return selectGo_->active(); }
  void RefreshTexture();
  void SelectRightDice(const ITEM_DICE* candidate);  // shown only; the socket stays as it is
  void SetCollider(bool on) { items::setTouchable(object(), on); }
  void SetClickEvent(Callback onClick);  // in place of selecting
  void SetActive_Tooltip(bool on);

  void PlayBlind();
  void StopBlind();
  bool blinks() const;
  void PlayHoleAnimation(std::string_view name);
  void StopHoleAnimation();
  void Play_ImprintingEffect();

  void disabled() override { items::hide(tooltipGo_); }

 private:
  engine::Routine showTooltip();

  items::Part lockGo_{this, "Lock"}, openGo_{this, "Open"}, selectGo_{this, "select"},
      hiddenTagGo_{this, "hidden_tag"}, tooltipGo_{this, "tooltip_option"};
  Bound<widget::Sprite> lockBgSprite_{this, "Lock/bg"}, openBgSprite_{this, "Open/bg"},
      plus_{this, "Open/ico"};
  Bound<widget::Texture> equippedDiceTexture_{this, "Open/img_dice"};
  int32_t hole_ = DICE_HOLE::HOLE_NA;
  DiceSocket socket_;
};

// The three sockets of a dice in a row. Numbers outside of 0 to 2 are ignored.
class ITEM_dice_hole : public engine::Component {
 public:
  static ITEM_dice_hole& at(engine::Object& place) {
    return items::placed<ITEM_dice_hole>(place, "Prefab/GUI/Dice/ITEM_DICE_HOLE");
  }
  int32_t SelectedDiceHole = DICE_HOLE::HOLE_NA;

  // Without a record all are locked; without a row none is shown.
  void Initialize(const USER_ITEM_DICE* ownerUserItemDice, const ITEM_DICE* itemDiceInfo);
  void Initialize(const USER_ITEM_DICE* ownerUserItemDice, const ITEM_DICE* itemDiceInfo,
                  std::span<const ENEMY_DICE_HOLE_INFO> enemyDiceHoleInfo);
  void Refresh();
  ITEM_dice_hole_list* slot(int32_t hole);
  HOLE_STATE GetHoleState(int32_t hole) { return slot(hole) ? slot(hole)->_eHoleState() : HOLE_STATE::LOCK; }
  HOLE_STATE GetSelectedHoleState() { return GetHoleState(SelectedDiceHole); }

  void SetCollider(bool on);
  void SetClickEvent(const ITEM_dice_hole_list::Callback& onClick);
  void OnClick_Hole(int32_t hole);
  void SelectRightDice(const ITEM_DICE* candidate);
  void CloseTooltip();

  void Play_Blind(int32_t hole);
  void StopAll_Blind();
  void Play_HoleAnimation(int32_t hole, std::string_view animationName);
  void StopAll_HoleAnimation();
  void PlayEffect(std::string_view path, int32_t hole, std::function<void()> action);  // `action` at its end

 private:
  const std::vector<engine::Ref<ITEM_dice_hole_list>>& holes();
  void show(const ITEM_DICE* host, const std::function<DiceSocket(size_t)>& socketAt);
  void onSelect(const engine::Ref<ITEM_dice_hole_list>& clicked);

  std::vector<engine::Ref<ITEM_dice_hole_list>> holes_;
};

// Fills `sockets`, which no tap reaches then, or shows `none` for a dice that can't have any yet. `dice` may be
// null.
void showSockets(engine::Object& sockets, engine::Object& none, const USER_ITEM_DICE* dice);
