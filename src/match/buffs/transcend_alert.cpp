/*
 * Announces which skill cards have set off transcend abilities. `Show` finds or makes the panel,
 * ends an announcement still running, has the message sorted into groups and starts `CoPlayAlert`,
 * which shows one group after another and then hides the panel. The panel and its component are
 * reused, so texts and cards are written afresh each time.
 */
#include "match/buffs/transcend_alert.h"

#include "data/records/rows_skillcard_upgrade.h"
#include "data/records/user_equip.h"
#include "engine/log.h"
#include "items/cards/large_card.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/card_mastery.h"
#include "match/core/held_cards.h"
#include "net/messages/match_cards.h"
#include "text/format.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"

using Alert = ingame_alert_skillcard_transcend;

namespace {

const engine::ComponentClass<Alert> registered{"ingame_alert_skillcard_transcend"};

// The message's entries, the card places on the panel and the largest group are all bound by this
// number.
constexpr size_t places = 3;

}  // namespace

engine::Pending Alert::Show(MatchStage& stage, const P_GC_ACTIVE_SKILLCARD_TRANSCEND_ABILITY& p) {
  if (std::ranges::none_of(p._transcendId, [](int32_t id) { return id > 0; })) return {};
  const std::string name = "INGAME_ALERT_SKILLCARD_TRANSCEND";
  const auto place = childFrom(*stage._uiPopupPanel, name, "Prefab/" + name);
  if (!place) return {};
  place->setActive(true);
  Alert& alert = place->getOrAdd<Alert>();
  // The running routine walks through `groups_`, which is about to be cleared, so it has to end
  // first.
  if (alert.playing_.running()) alert.playing_.end();
  alert.stage_ = stage;
  alert.SetTranscendData(p);
  alert.playing_ = stage.start(alert.CoPlayAlert(), "CoPlayAlert");
  return alert.playing_;
}

void Alert::SetTranscendData(const P_GC_ACTIVE_SKILLCARD_TRANSCEND_ABILITY& p) {
  triggerPlayerId_ = p.playerID;
  groups_.clear();
  for (size_t i = 0; i < places; ++i) {
    // Zero or less marks a place without an ability.
    if (p._transcendId[i] <= 0) continue;
    const auto* row = SKILLCARD_TRANSCEND_ABILITY_TABLE::of(p._transcendId[i]);
    if (!row) {
      engine::logError(text::format("There is no transcend ability {0}", p._transcendId[i]));
      continue;
    }
    // Cards whose two ability types agree are shown together: if the first and third match and the
    // second does not, the groups are {1, 3} and {2}. Comparing with the front is enough, as a
    // group shares its types and is never empty.
    auto group = std::ranges::find_if(groups_, [&](const Group& one) {
      return one.front().ability1 == row->ability1.type && one.front().ability2 == row->ability2.type;
    });
    if (group == groups_.end()) group = groups_.emplace(group);
    group->push_back({p._skillId[i], row->id, row->ability1.type, row->ability2.type, row->shortDesc.str()});
  }
  std::string extra;
  if (p.isActiveInfinity)
    extra = strings().GetString("Ingame_infinity_alert_name");
  else if (p.isActiveUseDrawSkill)
    extra = strings().GetString("Skill_BlackCard_History");
  // Written even when empty, to clear what the last announcement left. If both flags are set, the
  // infinity text wins.
  writePart(object(), "lb_effect_02", extra);
}

engine::Routine Alert::CoPlayAlert() {
  for (const Group& group : groups_) {
    // Places beyond the group's size get null, which hides cards left from the group before.
    for (size_t i = 0; i < places; ++i) SetSkillInfo(i, i < group.size() ? &group[i] : nullptr);
    writePart(object(), "lb_effect", strings().GetString(group.back().shortStringKey));
    co_await util::WaitAnimation(object(), GetAniName(group.size()));
  }
  object().setActive(false);
}

// The place is hidden first and comes back on at the end, so a missing ability, player or card
// leaves it empty.
void Alert::SetSkillInfo(size_t index, const AbilityData* ability) const {
  const auto place = util::Find(object(), text::format("skillcard/skillcard_0{0}/pivot", index + 1));
  const Player* player = stage_->main().GetPlayer(triggerPlayerId_);
  if (!place) return;
  place->setActive(false);
  if (!ability || !player) return;

  // A card made up for display, not one of the player's own. Just its experience is taken from the
  // equipped card, if there is one.
  USER_ITEM_SKILL shown;
  shown.seq = shown.limittime = -1;
  shown.iteminfo_skill_ID = ability->skillId;
  shown.transcendAbilityID1 = ability->transcendId;
  if (const USER_ITEM_SKILL* own = equippedCard(*player, ability->skillId))
    shown.transcendExp = own->transcendExp;
  const auto mastery = GetSkillCardMastery(*player, shown);
  const auto card = SkillCard::Create(shown, player->ResearchNoteInfo(), mastery ? &*mastery : nullptr);
  if (!card) return;
  place->setActive(true);
  auto& face = ITEM_skillcard_large_list_new::at(*place);
  face.Initialize(card, -1, false);
  face.setEnabled(false);  // only to look at
}

// Two cards of one's own side give "INGAME_ALERT_SKILLCARD_TRANSCEND_02", two of the other side
// "INGAME_ALERT_SKILLCARD_TRANSCEND_enemy02".
std::string Alert::GetAniName(size_t applyCount) const {
  return text::format(stage_->main().IsOnMySide(triggerPlayerId_)
                          ? "INGAME_ALERT_SKILLCARD_TRANSCEND_0{0}"
                          : "INGAME_ALERT_SKILLCARD_TRANSCEND_enemy0{0}",
                      applyCount);
}
