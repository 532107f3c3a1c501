/*
 * Shows what happens on a block when a theme map's buff is added to it. The buff is wrapped
 * together with its stage and block, a row is looked up for it in a table, and the row's steps are
 * played as a routine. Rows choose by cause, by buff type and, where causes alone don't settle it,
 * by the map being played. Most steps name an effect or a look; frost and the knife need routines
 * of their own, which the table holds as actions.
 */
#include "maps/shared/theme_buffs.h"

#include "data/records/effect_types.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/buffs/lasting_looks.h"
#include "match/core/causes.h"
#include "match/core/match_rules.h"
#include "match/core/theme.h"
#include "ui/awaited_motions.h"

using engine::Routine;
using Step = BuffReaction::Step;
using enum BUFF_TYPE::Type;
using enum MAP_ABILITY_TYPE::Type;

namespace {

// A block that has been frozen before only shows its ice again.
Routine buildFrost(BuffArrival buff, std::string effect) {
  // The ice look's object name tells whether the block has had ice. If the block part is missing,
  // the effect is left out, but the ice is still put on below.
  const auto place = partOfBlock(buff.stage, buff.blockId, "block_ani");
  if (place && !place->find(lookOfBuff(BFT_ICE)->objectName()))
    co_await util::DelayDeactiveByEffectAlive(childFrom(*place, "eff_skill_Frost_Pre", effect), {}, true);
  // Not awaited, so this routine ends without waiting for the ice.
  putOn(buff.stage, buff.blockId, BFT_ICE, buff.info);
}
// An action gets nothing but the arrival, so each effect needs a small function that adds its
// path.
Routine freeze(BuffArrival buff) { return buildFrost(buff, "Effect/Prefab/skill/eff_skill_Frost_1"); }
Routine snowIn(BuffArrival buff) { return buildFrost(buff, "Effect/Prefab/map/eff_raid4_snowstorm"); }

Routine stickKnife(BuffArrival buff) {
  // Awaited, so that the block bounces only once the knife has been put on.
  co_await putOn(buff.stage, buff.blockId, BFT_PIRATE_KNIFE, buff.info);
  buff.stage.RegionAnimation(buff.blockId, pirateBounce(buff.blockId));
}

// The twin defaults to the map itself, so one argument is enough for a map without a second form.
// Each use is a plain function, whose address can stand in a row.
template <int32_t map, int32_t twin = map>
bool isOn(const BuffArrival& buff) {
  return isMap(buff.stage.main(), {map, twin});
}

// A step for an effect that the following ones need not wait for. Rows that write the effect in
// braces keep the step's own default.
Step started(const char* effect) { return {.effect = effect, .isAwaited = false}; }

class ThemeBuffs : public MatchTheme {
  // An empty result means that this theme has no answer. A row without steps still gives a
  // routine, and that is an answer too.
  std::optional<Routine> showBuff(int32_t blockId, const BUFF_INFO& buff, BuffMoment moment) override {
    // A creature is shown by its own map.
    if (moment != BuffMoment::added || buff.buffType == BFT_CREATURE) return {};
    const BuffArrival arrival{stage(), blockId, buff, 0};
    const BuffReaction* row = reactionTo(arrival, themeReactions());
    // The routine may run on after this call with the pointer it was given. That works because the
    // table is static and isn't changed once it is built.
    return row ? std::optional(play(row, arrival)) : std::nullopt;
  }
};
const Theme<ThemeBuffs> registered{[](const ingame_main&) { return true; }};

}  // namespace

// clang-format off
std::span<const BuffReaction> themeReactions() {
  constexpr auto after = CodeRange::after;
  // The bands differ in width, so a new one has to be checked against the start of the next.
  constexpr CodeRange castles = after(Define::START_5TH_IDX_FOR_CAUSE, 9999),
      magic = after(Define::START_MAGIC_CARD_IDX_FOR_CAUSE, 9999),
      beach = after(Define::START_SURF_IDX_FOR_CAUSE, 9999),
      circus = after(Define::START_CIRSCUS_IDX_FOR_CAUSE, 9999),
      adventurers = after(Define::START_RPG_IDX_FOR_CAUSE, 9999),
      idols = after(Define::START_MAGIC_GIRL_IDX_FOR_CAUSE, 9999),
      barrel = after(Define::START_PIRATE_ROULETTE_IDX_FOR_CAUSE, 9999),
      hackers = after(Define::START_DICE_FUNK_IDX_FOR_CAUSE, 999),
      phantoms = after(Define::START_PHANTOM_IDX_FOR_CAUSE, 998),
      clockwork = after(Define::START_8TH_IDX_FOR_CAUSE, 998),
      guardians = after(Define::START_4RUVS_IDX_FOR_CAUSE, 998),
      toys = after(Define::START_TOY_IDX_FOR_CAUSE, 998),
      fairies = after(Define::START_FAIRY_TALE_IDX_FOR_CAUSE, 9998);
  // Single causes, not bands: one card of the magic map, and one raid map's toll.
  constexpr int32_t magicCard = Define::START_MAGIC_CARD_IDX_FOR_CAUSE + 44,
      raidToll = cause::raidMap(4);
  constexpr int32_t inTime = BFT_INCREASE_TOLL_BY_MACT_SPECIFIC_TURN, toll = BFT_INCREASE_BLOCK_TOLL;
  // Built at the first call and kept until the program ends, so the span that is handed out stays
  // valid. The lambda runs on the spot, while the locals it refers to still exist.
  static const std::vector<BuffReaction> rows = [&] {
    // Left empty, it sets no condition, and serves for causes as well as for buff types.
    const BuffReaction::Among any;
    const Step magicTollUp = started("Effect/Prefab/ingame/eff_magic_tollup");
    // Rows for certain buffs stand before the row that takes any buff of the same causes. Keep a
    // new row above that one, or the general row may answer first. An example is the phantoms'
    // toll, which comes before their row without steps.
    std::vector<BuffReaction> all{
        {{castles}, {inTime}, {started("Effect/Prefab/ingame/eff_5th_tollup")}},
        {{castles}, {BFT_INCREASE_BLOCK_TOLL_BT_CANON}, {started("eff_skill_Draw_Tollup")}},
        {{castles, magic, fairies}, {BFT_GROWTH_PANDA_UPDATE}, {{.look = BFT_GROWTH_PANDA_UPDATE}}},
        {{magic}, {inTime}, {magicTollUp}},
        {{magicCard}, {BFT_INCREASE_TOLL_BY_MAP_ABILITY}, {magicTollUp}},
        {{beach}, {BFT_ICE}, {{"eff_skill_target_block"}, {.action = freeze}}},
        {{cause::raidSnowstorm}, any, {{.action = snowIn}}},
        {{raidToll}, any, {{"Effect/Prefab/ingame/eff_raid_tollup"}}},
        {{circus}, {BFT_INCREASE_TOLL_BY_MAP_ABILITY}, {started("Effect/Prefab/map/eff_toll_increase")}},
        {{circus}, {BFT_CIRCUS_TICKET}, {{.look = BFT_CIRCUS_TICKET}}},
        {{adventurers, idols, barrel}, {toll}, {{"Effect/Prefab/map/eff_6th_toll_increase", 3}}},
        {{idols}, {BFT_INCREASE_TOLL_SIGN}, {{"Effect/Prefab/map/eff_toll_increase_IdolLive", 3}}, {}, isOn<MAT_MAGIC_GIRL>},
        {{idols}, {BFT_INCREASE_TOLL_SIGN, inTime}, {{"Effect/Prefab/ingame/eff_roulette_tollup", 3}}, {}, isOn<MAT_PIRATE_ROULETTE, MAT_PIRATE_ROULETTE_EX>},
        {{barrel}, {BFT_PIRATE_KNIFE}, {{.action = stickKnife}}},
        {{hackers}, {toll}, {{"eff_skill_Draw_Tollup"}}},
        {{hackers}, {inTime}, {{"Effect/Prefab/ingame/eff_cyberpunk_tollup"}}},
        {{phantoms}, {BFT_INCREASE_TOLL_DONT_REMOVE}, {started("Effect/Prefab/ingame/eff_Exorcism_tollup")}, {}, isOn<MAT_PHANTOM, MAT_PHANTOM_EX>},
        {{phantoms}, any, {}, {}, isOn<MAT_PHANTOM, MAT_PHANTOM_EX>},
        {{clockwork}, {BFT_NAUGHTY_CAT}, {{.look = BFT_NAUGHTY_CAT}}},
        {{clockwork}, {toll}, {started("Effect/Prefab/ingame/eff_nutcracker_tollup")}},
        {{guardians}, {toll}, {started("Effect/Prefab/ingame/eff_4guardians_tollup")}},
        {{toys}, {inTime}, {started("Effect/Prefab/ingame/eff_toy_tollup")}},
        {{castles, magic, beach, circus, adventurers, idols, barrel, hackers, clockwork, guardians, toys}, any, {}},
        {any, {inTime}, {started("Effect/Prefab/ingame/eff_western_tollup")}, {}, isOn<MAT_WESTERN, MAT_WESTERN_EX>}};
    // Each of these five maps gets two rows with the same effect, bound to it by its map test. On
    // the camp map, "eff_camp_tollup" thus answers any buff whose cause is the map's toll raise,
    // and also a plain toll buff of any cause that no row above has taken. They are added last, so
    // the rows of the bands keep precedence.
    for (const auto& [isThere, effect] : {std::pair(&isOn<MAT_WESTERN, MAT_WESTERN_EX>, "Effect/Prefab/ingame/eff_western_tollup"),
                                          {isOn<MAT_STARWARS, MAT_STARWARS_EX>, "Effect/Prefab/ingame/eff_starwars_tollup"},
                                          {isOn<MAT_CAMP, MAT_CAMP_EX>, "Effect/Prefab/ingame/eff_camp_tollup"},
                                          {isOn<MAT_DIVE, MAT_DIVE_EX>, "Effect/Prefab/ingame/eff_dive_tollup"},
                                          {isOn<MAT_DRX, MAT_DRX_EX>, "Effect/Prefab/ingame/eff_drx_tollup"}}) {
      all.push_back({{cause::tollRaisedByMap}, any, {started(effect)}, {}, isThere});
      all.push_back({any, {toll}, {started(effect)}, {}, isThere});
    }
    return all;
  }();
  return rows;
}
// clang-format on
