#include "match/buffs/buff_reactions.h"

#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "match/board/stage_parts.h"
#include "match/buffs/lasting_looks.h"
#include "match/buffs/test_buffs.h"
#include "match/core/causes.h"
#include "match/core/theme_trait.h"
#include "match/pieces/buff_effect_control.h"

namespace {

using enum BUFF_TYPE::Type;
using engine::Object;

TEST_F(Buffs, EveryRowIsReachedAndShowsItsEffects) {
  begin("room seats=2\nblock 5 owner=1 grade=1");
  const size_t blocks = main()._blocks.size();
  for (const auto& one : main()._blocks)  // every block gets the parts that the blocks of some maps have
    for (const char* mount : {"adventure_mount", "building_mount"})
      Object::create(mount).setParent(partOfBlock(stage(), one->Id(), "block_ani").get());
  struct Playing {
    const std::vector<BuffReaction::Step>* steps;
    int32_t blockId;
    engine::Pending over;
    std::set<std::string> seen = {};
  };
  std::vector<Playing> playing;
  const auto playOut = [&] {
    const bool ends = passUntil(
        [&] {
          for (Playing& one : playing)
            stage().GetRegion(one.blockId)->forEach([&](Object& part) {
              if (part.activeInHierarchy()) one.seen.insert(part.name());
            });
          return std::ranges::all_of(playing, [](const Playing& one) { return one.over.done(); });
        },
        6);
    EXPECT_TRUE(ends);
    for (const Playing& one : playing) {
      for (const BuffReaction::Step& step : *one.steps) {
        const LastingLook* look = lookOfBuff(step.look);
        std::string name = step.effect;
        if (look) name = look->slot == LastingLook::ownObject ? look->objectName() : look->effect;
        EXPECT_TRUE(step.action || one.seen.contains(name)) << name;
      }
      block(one.blockId).GetBuffControl()._attachedBuffInfoList.clear();
      for (int slot = 0; slot < buffEffect_control::slots; ++slot)
        stage().GetBlockEffect(one.blockId)->ClearBuffEffect(slot);
    }
    playing.clear();
  };

  const auto mapsWith = [](const BuffReaction& row) {
    std::vector<int32_t> maps;
    if (!row.ofTheme) maps.push_back(0);
    for (const auto& [map, looks] : ThemeTrait<BuffLooks>::all())
      if (row.ofTheme && !(looks.*row.ofTheme).empty()) maps.push_back(map);
    return maps;
  };
  for (const auto table : {cardReactions(), otherReactions()})
    for (const BuffReaction& row : table)
      for (const int32_t map : mapsWith(row)) {
        useMap(map);
        int32_t id = static_cast<int32_t>(playing.size());
        BuffArrival buff{stage(), id, {}, 0};
        buff.info.causeType = row.causes.empty() ? -1 : row.causes.back().last;
        buff.info.buffType = row.types.empty() ? BFT_INCREASE_TOLL_BY_GOODS : row.types.back().last;
        buff.info.triggerPlayerId = buff.info.targetPlayerId = 1;
        const auto first = [&] {
          const BuffReaction* card = reactionTo(buff, cardReactions());
          return card ? card : reactionTo(buff, otherReactions());
        };
        if (first() != &row) buff.info.value = buff.additionalData = 1;
        if (first() != &row) buff.info.triggerPlayerId = 2;
        ASSERT_EQ(first(), &row) << "an earlier row takes " << buff.info.causeType << ' '
                                 << buff.info.buffType;
        block(id).GetBuffControl().AddBuff(buff.info, false);
        main().CurTurnPhase = ingame_main::TURN_PHASE::SKILL_PHASE;
        playing.push_back({&row.stepsIn(main()), id, stage().start(react(buff))});
        if (playing.size() == blocks) playOut();
      }
  playOut();
}

TEST_F(Buffs, EveryCardAndThemeThatRaisesATollHasAReaction) {
  begin("room seats=2\nblock 5 owner=1 grade=1");
  const auto shows = [&](int32_t cause, int32_t type, std::span<const BuffReaction> table) {
    BuffArrival buff{stage(), 5, {}, 0};
    buff.info.causeType = cause;
    buff.info.buffType = type;
    const BuffReaction* row = reactionTo(buff, table);
    return row && !row->stepsIn(main()).empty();
  };
  int cards = 0;
  for (const ITEM_SKILLCARD& card : tables()._itemSkillCardMap) {
    const std::vector<SKILL_SCRIPT>& script = *card.scriptListWhenUseSkill;
    if (script.empty() || script.front().args.front() == "me") continue;  // its buff lies on the player
    for (const SKILL_SCRIPT& row : script)
      if (row.name == "buff") {
        ++cards;
        EXPECT_TRUE(shows(card.type, std::stoi(row.args.front()), cardReactions())) << card.id;
      }
  }
  EXPECT_GT(cards, 0);
  for (int32_t theme = 0; theme < MAP_ABILITY_TYPE::MAT_MAX; ++theme) {
    useMap(theme);
    EXPECT_TRUE(shows(cause::tollRaisedByMap, BFT_INCREASE_TOLL_BY_MAP_ABILITY, otherReactions())) << theme;
  }
}

}  // namespace
