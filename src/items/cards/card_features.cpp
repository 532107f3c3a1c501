/*
 * Turns the facts about a skill card into the list of feature texts for its tooltip, and offers
 * small helpers that show a card's art, marks, season and enchantment. describeFeatures looks up
 * the card's row and hands it with the facts to a Describer, whose steps append their texts to one
 * shared list. The hologram and transformed states are fixed when the Describer is made and decide
 * which restrictions and scripts the steps read.
 */
#include "items/cards/card_features.h"

#include "core/resource_manager.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/equip_flag.h"
#include "data/records/rows_mastery.h"
#include "data/records/rows_skillcard.h"
#include "data/records/rows_skillcard_upgrade.h"
#include "data/records/skill_restriction_type.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "items/imprint_info.h"
#include "rules/skill_card_rules.h"
#include "text/grade_texts.h"
#include "text/string_manager.h"
#include "text/text_of.h"

namespace {

using Scripts = std::span<const SKILL_SCRIPT>;
using Ability = Define::ABILITY_TYPE;

using enum SKILL_USE_RESTRICTIONS_TYPE::Type;

// Gives the first restriction of the type, or null if the list has none.
const SKILL_USE_RESTRICTION* restrictionOf(std::span<const SKILL_USE_RESTRICTION> all, int32_t type) {
  return data::firstWhere(all, [type](const auto& one) { return one.type == type; });
}

std::string withTime(std::string_view key, int64_t seconds) {
  return text::of(key, strings().TimeToStr(seconds, true));
}

// Adds four spaces after each line break, so "a\nb" becomes "a\n    b". The first line gets none;
// the caller has to indent it.
std::string indented(std::string_view lines) {
  std::string out;
  for (const char letter : lines) out += letter == '\n' ? std::string("\n    ") : std::string(1, letter);
  return out;
}

// Works for one call: it keeps references to the facts and the row, so both must outlive it, and
// `all` moves the collected texts out.
class Describer {
 public:
  Describer(const SkillCardFacts& facts, const ITEM_SKILLCARD& row) : facts_(facts), row_(row) {}

  std::vector<SkillFeatureText> all() && {
    if (const int32_t group = tables().GetSkillCardEditionGroup(row_.edition))
      texts_.push_back(
          {SkillFeature::EDITION, {}, util::editionText(Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD, group)});
    // A card whose term has ended shows its edition and term, and none of its effects.
    if (facts_.hasTermEnded()) {
      term();
      return std::move(texts_);
    }
    // The order of these calls is the order of the texts in the result.
    transform();
    term();
    illusion();
    turns();
    hologram();
    goodsDecrease();
    options();
    if (facts_.imprintID > 0) add(SkillFeature::IMPIRNT, {});
    // A transcended card gets one text that holds its chances together with the transcendence, so
    // the separate chance texts are left out.
    if (facts_.transcendLevel > 0)
      transcend();
    else
      chances();
    if (isSubscriptionCard(row_))
      add(SkillFeature::SUBSCRIPTION,
          facts_.limitTime < facts_.termTimeLimit
              ? withTime("skill_tooltip_desc_subscription", facts_.termTimeLimit - facts_.limitTime)
              : text::of("subscriptionTimeLimitOver"));
    if (!facts_.listAbility.empty()) add(SkillFeature::RESEARCH, items::noteLines(facts_.listAbility));
    mastery();
    return std::move(texts_);
  }

 private:
  void add(int32_t type, std::string desc) { texts_.push_back({type, std::move(desc)}); }

  void addOption(int32_t type, std::string desc, std::string title, std::string icon) {
    // Where the card has this restriction, its two values fill the placeholders of the finished
    // text. The card's own list is read here even while it is transformed.
    if (const auto* numbers =
            restrictionOf(*row_.useRestrictionList, SUT_NOT_EXIST_BLOCKCOUNT_TEAM_CITY_TOLL_MULTIPLE))
      desc = text::format(desc, numbers->value, numbers->value2);
    texts_.push_back({type, std::move(desc), std::move(title), std::move(icon)});
  }

  // Needs a form: transform() checks for one first, and restrictions() comes here only when
  // isTransformed_ holds, which includes that check.
  const std::vector<SKILL_USE_RESTRICTION>& transformRestrictions() const {
    return isHologram_ ? *form_->useRestrictionListHologram : *form_->useRestrictionListTransform;
  }

  void transform() {
    // A form with an onlyUseHologramTime of 1 or more is described only while the hologram is on.
    if (!form_ || (form_->onlyUseHologramTime >= 1 && !isHologram_)) return;
    // Extra turns are added only to a real limit: 3 turns and an ability of 1 show 4, while a form
    // without a limit passes -1.
    const auto turns = turnsOf(transformRestrictions());
    add(SkillFeature::TRANSFORM,
        text::of(form_->transformSUTDesc.view(), turns ? *turns + facts_.sutTurnCountAbility : -1));
  }

  void term() {
    if (isTermCard(row_)) add(SkillFeature::TREM, termText());
  }

  // Before a card has an end, the length comes from the table. Later it is the rest of the term:
  // an end of 5000 at a limitTime of 2000 leaves 3000 seconds. Reaching the end exactly counts as
  // over, and so does a card without a row for its length.
  std::string termText() const {
    // Cards that nobody owns have no end yet. They show how long the card will last.
    if (facts_.isOnlyInfo || (facts_.termTimeLimit < 1 && !facts_.isIngame)) {
      if (const auto* limit = tables().GetItemSkillCardTimeLimit(row_.id))
        return withTime("skill_tooltip_desc_term_outgame", limit->daySec);
    } else if (facts_.termTimeLimit > 0 && facts_.limitTime < facts_.termTimeLimit) {
      return withTime("skill_tooltip_desc_term", facts_.termTimeLimit - facts_.limitTime);
    }
    return text::of("termTimeLimitOver");
  }

  void illusion() {
    const int64_t end = *row_.illusionTime;
    if (end > 0)
      add(SkillFeature::ILLUSION, facts_.limitTime < end
                                      ? withTime("skill_tooltip_desc_illusion", end - facts_.limitTime)
                                      : text::of("illusionTimeLimitOver"));
  }

  // A card that counts as transformed but has no form falls back to its usual list, even during a
  // hologram.
  const std::vector<SKILL_USE_RESTRICTION>& restrictions() const {
    if (isTransformed_) return transformRestrictions();
    return !facts_.isTransform && isHologram_ ? *row_.useRestrictionListWhenHologram
                                              : *row_.useRestrictionList;
  }

  void turns() {
    if (const auto turns = turnsOf(restrictions()))
      add(SkillFeature::TURN, text::of("skill_tooltip_desc_turn", *turns + facts_.sutTurnCountAbility));
  }

  void hologram() {
    if (!isHologram_) return;
    const CalendarTime end = TimeManager::ToCalendarTime(*row_.hologramTime);
    add(SkillFeature::HOLOGRAM,
        text::of("HologramLimit_info", end.month, end.day) + ' ' +
            text::of(isTransformed_ ? form_->hologramDesc.view() : row_.hologramString.view()));
  }

  void goodsDecrease() {
    // The scripts have to match the state of the card, since the weakening is searched for in
    // them.
    const auto buff =
        goodsDecreaseOf(row_, isTransformed_ ? *form_->scriptListTransform : *row_.scriptListWhenUseSkill);
    if (buff)
      addOption(SkillFeature::DECREASEGOODS, decreaseText(*buff), text::of("decrease_goods_tip_title"),
                "ico_term");
  }

  // Weakenings by the card itself have a text for each number of turns from firstText on:
  // firstText + 2 turns use the key ending in 2, which takes just the percentage. Other positive
  // turns, and those from a sub card, share one text that also takes the number of turns. The last
  // text is for a weakening without turns.
  static std::string decreaseText(const GoodsDecrease& buff) {
    constexpr int32_t firstText = SkillCardTables::GoodsWeakening::firstText;
    if (!buff.bySubCard && buff.turns >= firstText)
      return text::of(text::format("decrease_goods_tip_{0}", buff.turns - firstText), buff.percent);
    if (buff.turns > 0) return text::of("decrease_goods_tip_1", buff.turns, buff.percent);
    return text::of("decrease_goods_tip_0", buff.percent);
  }

  void options() {
    for (const SKILL_OPTION& option : isTransformed_ ? *form_->listOption : *row_.listOption) {
      const SkillCardOptionInfo* info = tables()._skillCardOptionInfoMap.find(option.id);
      if (!info) continue;
      // A negative buffType marks an option with a fixed text. From 0 on it counts as an
      // installation, but 0 has no script to search for and still ends up with the fixed text.
      const bool isPlain = info->buffType < 0;
      addOption(isPlain ? SkillFeature::OPTION : SkillFeature::INSTALLATION,
                isPlain ? text::of(info->contents.view()) : GetInstallationOption(*info),
                text::of(info->title.view()), info->icon.str());
    }
  }

  // Fills the option's text with arguments of the script that makes the buff. With orderedIndex
  // {1, 0} and arguments "7" and "30", the values are 30 and then 7. Without a script the plain
  // text is used.
  std::string GetInstallationOption(const SkillCardOptionInfo& info) const {
    const bool byHologram = isHologram_ && info.isUseHologramScript && facts_.isIngame;
    // Stays empty for a transformed card that has no form.
    Scripts scripts;
    if (!facts_.isTransform)
      scripts = byHologram ? *row_.scriptListWhenHologram : *row_.scriptListWhenUseSkill;
    else if (form_)
      scripts = byHologram ? *form_->scriptListHologram : *form_->scriptListTransform;
    const SKILL_SCRIPT* script = info.buffType != 0 ? DataManager::FindBuffSkillScript(
                                                          info.findBuffName.view(), info.buffType, scripts)
                                                    : nullptr;
    if (!script) return text::of(info.contents.view());
    // During a match, numbers are multiplied by the reinforce level, so 30 at level 2 shows 60;
    // arguments that aren't integers stay as they are. These texts have their own key, ending in
    // "_ingame".
    const bool grows = facts_.isIngame && info.isInGameCheck;
    std::vector<text::Value> values;
    for (const auto index : info.orderedIndex) {
      // An index outside the arguments is skipped, so the values after it move up one place.
      if (index < 0 || index >= std::ssize(script->args)) continue;
      const auto number = grows ? data::integer(script->args[index]) : std::nullopt;
      values.push_back(number ? text::Value(*number * facts_.reinforceLevel)
                              : text::Value(script->args[index]));
    }
    return strings().GetSpecialString2(info.contents.str() + (grows ? "_ingame" : ""), values);
  }

  // Adds up the enchantment's values whose type is among those asked for. Types and values belong
  // together by position: of values 3 and 5, only the 3 counts if just the first type is asked
  // for. Without an enchantment the loop doesn't run and the sum is 0.
  int32_t enchantBonus(std::initializer_list<int32_t> types) const {
    const auto* ability =
        facts_.enchantAbilityID > 0 ? tables().GetSkillEnchantAbility(facts_.enchantAbilityID) : nullptr;
    int32_t sum = 0;
    for (size_t i = 0; ability && i < ability->abilityType.size(); ++i)
      if (std::ranges::count(types, ability->abilityType[i])) sum += ability->abilityValue[i];
    return sum;
  }

  int32_t infinityChance() const {
    return row_.infinityProb + facts_.infinityProbChangeValue +
           enchantBonus({Ability::ABILITY_SKILL_BLACK_INFINITY, Ability::ABILITY_SKILL_INFINITY});
  }

  std::string drawDescription() const {
    return strings().GetSkillCardDesc(row_, {.useWhenDraw = true,
                                             .timeLimit = 0,
                                             .turnEnhance = facts_.turnEnhance,
                                             .reinforceLevel = facts_.reinforceLevel});
  }

  void chances() {
    // A chance of 10 in the row, a change of 2 and an enchantment of 3 show as 15.
    const int32_t draw = row_.activeProbWhenDraw + facts_.blackProbChangeValue +
                         enchantBonus({Ability::ABILITY_SKILL_PROB_INCREASE});
    if (!row_.scriptListWhenDrawSkill.empty())
      add(SkillFeature::BLACK,
          text::of("COMMON_DRAW_UI_Layout", text::of("COMMON_DRAW_UI", draw), drawDescription()));
    // The row's own chance decides whether the text appears: with 0 there, a bonus of 5 doesn't
    // bring it up.
    if (row_.infinityProb > 0)
      add(SkillFeature::INFINITY_, text::of(row_.infinityDesc.view(), infinityChance()));
  }

  // Both chances rise by the transcend level, so 20 at level 3 shows 23. The lines are indented by
  // two spaces and their details by four.
  void transcend() {
    const int32_t draw =
        row_.activeProbWhenDraw + facts_.blackProbChangeValue +
        enchantBonus({Ability::ABILITY_SKILL_BLACK_INFINITY, Ability::ABILITY_SKILL_PROB_INCREASE});
    const std::string returns = text::of("trsd_tooltip_infinity", infinityChance() + facts_.transcendLevel);
    // Most cards do nothing when they are drawn.
    std::string desc = row_.scriptListWhenDrawSkill.empty()
                           ? text::format("  {0}", returns)
                           : text::format("  {0}\n    {1}\n  {2}",
                                          text::of("trsd_tooltip_black", draw + facts_.transcendLevel),
                                          indented(drawDescription()), returns);
    // The ability is a further block below the chances, and an id below 1 means that there is
    // none.
    if (const int32_t id = facts_.transcendAbilityID; id >= 1)
      desc += text::format("\n  {0}\n    {1}",
                           text::of("trsd_tooltip_title", strings().GetSkillCardTranscendAbilityName(id)),
                           indented(strings().GetSkillCardTranscendAbilityDesc(id)));
    add(SkillFeature::TRANSCEND, desc);
  }

  void mastery() {
    if (!facts_.mastery || !facts_.mastery->IsValid) return;
    // Both rates are added and shown with one decimal: 12.5 and 2.5 give 15.0.
    std::string desc =
        text::of("Mastery_skillbuff_tooltip",
                 text::format("{0:F1}", facts_.mastery->ActiveRate + facts_.mastery->BuffActiveRate()));
    // An ability whose text is empty adds no line, which would otherwise leave an empty coloured
    // one.
    if (const auto* ability = tables().GetMasteryAbilityInfo(facts_.mastery->AbilityId))
      if (const std::string line = text::of(ability->desc.view(), ability->activeRate); !line.empty())
        desc += "\n[66ff00]" + line + "[-]";
    add(SkillFeature::MASTERY, desc);
  }

  const SkillCardFacts& facts_;
  const ITEM_SKILLCARD& row_;
  const SKILL_TRANSFORM* form_ = tables().GetSkillTransform(row_.id);
  const bool isHologram_ = tables().GetSkillHologram(row_.id, facts_.limitTime);
  // Has to be declared after form_, because members are initialized in the order of their
  // declaration.
  const bool isTransformed_ = facts_.isTransform && form_;
  std::vector<SkillFeatureText> texts_;
};

}  // namespace

// limitTime is the moment that the ends are compared with, while termTimeLimit is the end of this
// very card. What only a match knows, such as the reinforce level, isn't set here.
SkillCardFacts SkillCardFacts::of(const SkillCard& card) {
  const USER_ITEM_SKILL& owned = card.UserItemSkill();
  return {.skillcardID = owned.iteminfo_skill_ID,
          .enchantAbilityID = owned.enchantAbilityID,
          .limitTime = util::GetHologramLimitTime(),
          .termTimeLimit = owned.limittime,
          .transcendAbilityID = owned.transcendAbilityID1,
          .transcendLevel = card.GetTranscendLevel(true),
          .listAbility = card.GetResearchNoteAbilityList(),
          .imprintID = owned.imprintID,
          .imprintLevel = owned.imprintLevel,
          .mastery = card.Mastery};
}

// A level of -1 is left alone, and so is any level when the change is 0. Otherwise the new level
// stops at 0 and is stored on top of changedInMatch: level 2 changed by -3 becomes changedInMatch
// + 0.
void SkillCardFacts::controlImprintLevel(int32_t by) {
  if (by != 0 && imprintLevel != -1)
    imprintLevel = GoodsImprintInfo::changedInMatch + std::max(imprintLevel + by, 0);
}

// An unknown card id gives an empty list.
std::vector<SkillFeatureText> describeFeatures(const SkillCardFacts& facts) {
  const ITEM_SKILLCARD* row = tables()._itemSkillCardMap.find(facts.skillcardID);
  return row ? Describer(facts, *row).all() : std::vector<SkillFeatureText>();
}

// Certain season numbers mark kinds of cards instead of a real season, which is why showSeason
// hides the number for them.
bool isTermCard(const ITEM_SKILLCARD& card) { return card.season >= UIDefine::TERM_SKILL_SEASON; }
bool isSubscriptionCard(const ITEM_SKILLCARD& card) {
  return card.season == UIDefine::SUBSCRIPTION_SKILL_SEASON;
}
bool isCraftCard(const ITEM_SKILLCARD& card) { return card.equip_flag == EquipFlag::material; }

// No value means that there is no such limit, which differs from a limit of 0.
std::optional<int32_t> turnsOf(std::span<const SKILL_USE_RESTRICTION> restrictions) {
  const auto* turns = restrictionOf(restrictions, SUT_REMAINED_GAME_CYCLE_UP);
  return turns ? std::optional(turns->value) : std::nullopt;
}

// Looks in the given scripts first and then in those of a sub card. A percentage of -1 means that
// nothing was found.
std::optional<GoodsDecrease> goodsDecreaseOf(const ITEM_SKILLCARD& card, Scripts scripts) {
  if (const auto [turns, percent] = tables().GetDecreaseGoodsBuff(card.type, scripts); percent != -1)
    return GoodsDecrease{turns, percent};
  // The first argument of the first "reserved" script is the id of the sub card: "12" leads to sub
  // card 12. Without arguments, or with one that isn't an integer, there is no sub card to search.
  const auto* reserved = data::firstWhere(scripts, [](const auto& one) { return one.name == "reserved"; });
  const auto subId = reserved && !reserved->args.empty() ? data::integer(reserved->args[0]) : std::nullopt;
  if (const SKILLCARD_SUB* sub = subId ? tables().GetSkillCardSub(int32_t(*subId)) : nullptr)
    if (const auto [turns, percent] = tables().GetDecreaseGoodsBuff(card.type, *sub->script); percent != -1)
      return GoodsDecrease{turns, percent, true};
  return {};
}

std::string cardArt(const ITEM_SKILLCARD& card) {
  return StringManager::GetFullTextureName(Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD, card.spriteName.view(),
                                           card.id);
}

// The art of a craft card goes into its own texture and the main one becomes the frame. For other
// cards the craft texture is left as it was.
void showCardArt(widget::Texture& main, widget::Texture& craft, bool isCraft, const std::string& art) {
  if (isCraft) craft.setPath(art);
  main.setPath(isCraft ? "Sprite/icon_group/img_skillcard/craft_skill_frame" : art);
}

// If the resource doesn't exist, the default card's mark takes its place. Without a default card
// the path is returned although nothing was found there.
std::string cardWaterMark(std::string_view display) {
  const std::string path = "Sprite" + std::string(display);
  if (ResourceManager::Has(path)) return path;
  const ITEM_SKILLCARD* usual = tables().DefaultItemSkillCard();
  return usual ? "Sprite" + usual->water_mark_display.str() : path;
}

void showWaterMark(engine::Object& mark, const BoundList<widget::Texture>& corners,
                   const ITEM_SKILLCARD& card) {
  mark.setActive(card.water_mark_pivot > 0 && !card.water_mark_display.empty());
  if (!mark.active()) return;
  for (size_t i = 0; i < corners.size(); ++i) {
    // The pivot counts the corners from 1, so a pivot of 2 shows corners[1] and hides the others.
    const bool isIts = static_cast<int32_t>(i) + 1 == card.water_mark_pivot;
    corners[i]->object().setActive(isIts);
    if (isIts) corners[i]->setPath(cardWaterMark(card.water_mark_display.view()));
  }
}

std::string cardImprintIcon(int32_t imprintID) {
  return StringManager::GetTextureNameFromItemType(Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD_IMPRINT, imprintID);
}

// The card must have a row. The number is set even while the mark is hidden.
void showSeason(engine::Object& mark, widget::Label& number, const SkillCard& card) {
  const ITEM_SKILLCARD& row = *card.skillCardInfo();
  mark.setActive(row.season > 0 && !card.IsImprint() && !isTermCard(row) && !isSubscriptionCard(row));
  number.setText("S" + std::to_string(row.season));
}

void showTranscendFrame(widget::Sprite& frame, int32_t cardId) {
  const SKILLCARD_TRANSCEND_CONST_INFO& constants = *tables()._skillCardTranscendConstInfo;
  frame.set(constants.TranscendFrameSpriteName(cardId));
  // Whether the card's own frame exists shows only after it has been set, so the common frame
  // replaces it afterwards.
  if (!frame.valid()) frame.set(constants.frameSpriteName.view());
}

// An id alone isn't enough; the table has to know the ability as well.
bool hasEnchantAbility(const SkillCard& card) {
  const int32_t id = card.UserItemSkill().enchantAbilityID;
  return id >= 1 && tables().GetSkillEnchantAbility(id);
}

// The ability needs at least two values, since the first two are passed to the text.
std::string describeEnchantment(const SKILL_ENCHANT_ABILITY& ability) {
  return text::of(ability.descStringIndex.view(), ability.abilityValue[0], ability.abilityValue[1]);
}

// With a highest level of 5, step 4 shows "4", and 5 or more shows the word for the maximum.
std::string transcendStepName(int32_t step) {
  return step < tables().SKILLCARDT_TRANSCEND_MAX_LEVEL() ? std::to_string(step)
                                                          : text::of("transcend_step_max");
}

// The share of the needed experience: 50 of 200 gives 0.25. The lower bound of 1 prevents a
// division by zero.
float enchantGauge(int32_t exp) {
  return engine::clamp01(float(exp) / float(std::max(tables()._skillEnchantInfo->maxExp, 1)));
}

// Once no enchantment is left to make, the gauge is full whatever the experience.
float enchantGauge(const SkillCard& card) {
  return card.enchant_count() < card.max_enchant_count() ? enchantGauge(card.enchant_exp()) : 1;
}

// An unknown group gives an empty path.
std::string enchantGroupPicture(int32_t group) {
  const auto* found = tables().GetEnchantMaterialGroup(group);
  return found ? "Sprite" + found->displayResource.str() : "";
}
