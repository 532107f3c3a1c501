// The loadouts for a tournament, while they are being set up: one for each stage.
#pragma once

#include "data/records/rows_tournament.h"
#include "net/game/wire.h"
#include "tournament/loadout/preset.h"
#include "tournament/shared/item_ban.h"

class PresetBook {
 public:
  // As the server has stored them, without what the player no longer owns.
  explicit PresetBook(TournamentItemBan::EContent content);

  size_t size() const { return presets_.size(); }  // 0: there is no tournament
  std::span<const preset::Preset> all() const { return presets_; }
  std::string title(size_t tab) const;
  std::string guide() const;
  int32_t limitMode() const;  // a LEAGUE_TOURNAMENT_LIMIT_MODE
  bool isComplete() const;
  bool isChanged() const;

  ShownLoadout shown(size_t tab) const;
  Refusal whyNotFill(size_t tab, LoadoutSlot slot) const;
  LoadoutOffer offer(size_t tab, LoadoutSlot slot) const;
  Refusal put(size_t tab, LoadoutSlot slot, const LoadoutItem& item);
  void swap(size_t tab, LoadoutSlot target, LoadoutSlot origin) {
    preset::swap(presets_[tab], target, origin);
  }
  void reset(size_t tab);
  void copyOwn(size_t tab);  // the everyday equipment, but for what another stage needs
  // With the best items. False when the character, the dice or one of the player's own cards is missing then.
  bool fillUp(size_t tab);
  Refusal fillUpAll();

  net::Sent save() const;

 private:
  bool lendsCards() const { return limitMode() == LEAGUE_TOURNAMENT_LIMIT_MODE::LG_SKILLCARD; }
  void dropLost(preset::Preset& preset) const;
  int32_t stageOf(size_t tab) const;

  TournamentItemBan::EContent content_;
  std::vector<preset::Preset> presets_, opened_;
  std::vector<int32_t> limitSkillCard_;  // lent cards that no stage has yet
};
