// What is special about a skill card, as its icons and its tooltip tell it, and what its face shows alike in all sizes.
#pragma once

#include <optional>

#include "core/item_terms.h"
#include "data/tables/ui_define.h"
#include "items/icons/item_parts.h"
#include "items/owned/skill_card.h"

struct ITEM_SKILLCARD;
struct SKILL_ENCHANT_ABILITY;

using SkillFeature = UIDefine::SKILL_TOOLTIP_TYPE;

struct SkillCardFacts {
  int32_t skillcardID = 0, enchantAbilityID = 0;
  int64_t limitTime = 0;       // the time for which it is told: in a match, that of its start
  bool isRecorded = false;     // `limitTime` is that of a past match; else a tooltip tells the present
  int64_t termTimeLimit = -1;  // when the owner's card expires
  int32_t sutTurnCountAbility = 0;
  bool isIngame = false;
  bool isOnlyInfo = false;  // nobody owns the card
  int32_t transcendAbilityID = 0, transcendLevel = 0;
  items::Notes listAbility = {};
  int32_t imprintID = 0;
  int32_t imprintLevel = 0;  // GoodsImprintInfo::changedInMatch is added by an effect
  bool isTransform = false;
  int32_t turnEnhance = -1, reinforceLevel = 1;
  std::optional<SkillCard::MasteryData> mastery = {};
  int32_t infinityProbChangeValue = 0, blackProbChangeValue = 0;

  static SkillCardFacts of(const SkillCard& card);
  void controlImprintLevel(int32_t by);  // as an effect that raises or lowers it
  bool hasTermEnded() const { return hasEnded(termTimeLimit, limitTime); }
};

struct SkillFeatureText {
  int32_t type = 0;  // a SkillFeature
  std::string desc = {}, optionTitle = {}, optionIco = {};
};
std::vector<SkillFeatureText> describeFeatures(const SkillCardFacts& facts);

bool isTermCard(const ITEM_SKILLCARD& card);
bool isSubscriptionCard(const ITEM_SKILLCARD& card);
std::optional<int32_t> turnsOf(std::span<const SKILL_USE_RESTRICTION> restrictions);
// How the card weakens the opponent's equipment.
struct GoodsDecrease {
  int32_t turns = 0, percent = 0;
  bool bySubCard = false;
};
std::optional<GoodsDecrease> goodsDecreaseOf(const ITEM_SKILLCARD& card,
                                             std::span<const SKILL_SCRIPT> scripts);

// --- the face, alike in all sizes
bool isCraftCard(const ITEM_SKILLCARD& card);
void showCardArt(widget::Texture& main, widget::Texture& craft, bool isCraft, const std::string& art);
std::string cardArt(const ITEM_SKILLCARD& card);
std::string cardWaterMark(std::string_view display);
// In one of its four corners, counted clockwise from the top left.
void showWaterMark(engine::Object& mark, const BoundList<widget::Texture>& corners,
                   const ITEM_SKILLCARD& card);
std::string cardImprintIcon(int32_t imprintID);
// An imprinted card shows no season.
void showSeason(engine::Object& mark, widget::Label& number, const SkillCard& card);
void showTranscendFrame(widget::Sprite& frame, int32_t cardId);
bool hasEnchantAbility(const SkillCard& card);
std::string describeEnchantment(const SKILL_ENCHANT_ABILITY& ability);  // what it does
std::string transcendStepName(int32_t step);                            // its number, or that it is the last

// --- the gauge of its enchants, 0 to 1
float enchantGauge(int32_t exp);
float enchantGauge(const SkillCard& card);       // full, too, once the card takes no more enchants
std::string enchantGroupPicture(int32_t group);  // of a group of materials; empty for an unknown one
