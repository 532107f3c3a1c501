// On a player's panel: what the buff that the piece carries does, and over the piece its name, for a moment,
// and how long it lasts. A second line tells what transcendence has given the player, or else an enchantment.
#pragma once

#include "ui/bound.h"
#include "ui/parts/moving_texts.h"
#include "widgets/sprite.h"

class MatchStage;
class Player;
struct BUFF_INFO;
struct SKILLCARD_TRANSCEND_BUFF_INFO;

class BuffLine : public engine::Component {
 public:
  void Init(MatchStage& stage, const Player& player);

  // Whether players are told of it. One that collects what lies on the way is seen on the board only.
  static bool isTold(const BUFF_INFO& buff);
  // What the buff does, with its numbers.
  static std::string describe(const BUFF_INFO& buff, const std::string& triggerName);
  static std::string turnsOf(const BUFF_INFO& buff);
  // What an enchantment has given the player.
  static std::optional<std::string> enchantmentOf(const Player& player);
  static bool isBuff(const SKILLCARD_TRANSCEND_BUFF_INFO& transcendence);
  // The template of the sign at the piece; with "_DESTROY" that of its breaking.
  static std::string alertOf(bool isBuff) {
    return isBuff ? "INGAME_STATUS_ALERT_SKILL_BUFF" : "INGAME_STATUS_ALERT_SKILL_DEBUFF";
  }
  static const char* iconOf(bool isBuff) {
    return isBuff ? "skill_status_buff_icon" : "skill_status_debuff_icon";
  }

  void lateUpdate() override;
  void destroyed() override;

 private:
  engine::Pending refresh();
  engine::Routine RefreshPlayerBuffUI();
  engine::Routine breakAlert(bool isBuff);  // of the buff that a new one replaces
  void showBuff(const BUFF_INFO& buff);
  void RefreshPlayerAbilityBuffUI();
  void showLines();
  engine::Ref<engine::Object> alert(std::string_view name);  // made by the first call
  void placeAlert(const engine::Ref<engine::Object>& alert) const;

  engine::Ref<MatchStage> stage_;
  const Player* player_ = nullptr;
  int32_t curCharBuffType_ = 0;
  engine::Ref<engine::Object> curAlert_, destroyAlert_;
  std::map<std::string, engine::Ref<engine::Object>, std::less<>> alerts_;
  bool tellsBuff_ = false, tellsAbility_ = false;

  Bound<engine::Object> buff_{this, "skill_status_infomation"};
  Bound<engine::Object> buffIcon_{this, "skill_status_infomation/img_buff_icon"};
  Bound<engine::Object> debuffIcon_{this, "skill_status_infomation/img_debuff_icon"};
  Bound<ScrollText> buffText_{this, "skill_status_infomation/window"};
  Bound<engine::Object> ability_{this, "ability_status_infomation"};
  Bound<widget::Sprite> abilityIcon_{this, "ability_status_infomation/img_abilitybuff_icon"};
  Bound<ScrollText> abilityText_{this, "ability_status_infomation/window"};
};
