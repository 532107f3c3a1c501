#include "items/characters/grade_widgets.h"

#include "data/records/define.h"
#include "data/records/rows_character.h"
#include "data/records/stars_of_grade.h"
#include "items/owned/character.h"
#include "items/small_star.h"
#include "text/string_manager.h"
#include "ui/prefab_instance.h"
#include "ui/template_class.h"

namespace {

const TemplateClass<ITEM_Star> star{"ITEM_Star", "ITEM_STAR"};
const TemplateClass<GUICharacterSlot> slot{"GUICharacterSlot", "CHARACTER_SLOT"};
const engine::ComponentClass<CharacterHighGradeFrame> frame{"CharacterHighGradeFrame"};
const engine::ComponentClass<ITEM_character_star_info> starInfo{"ITEM_character_star_info"};

std::string metalOf(int32_t grade) {
  if (Character::IsGoldGrade(grade)) return "gold";
  if (Character::IsPlatinumGrade(grade)) return "platinum";
  return Character::IsDiamondGrade(grade) ? "diamond" : "";
}

}  // namespace

std::string_view gradeBoxSprite(int32_t grade) {
  constexpr std::array boxes{"bg_char_6star", "bg_char_6star_gold", "bg_char_6star_platinum",
                             "bg_char_6star_diamond"};
  return grade >= firstSixStarGrade && grade < firstSixStarGrade + std::ssize(boxes)
             ? boxes[grade - firstSixStarGrade]
             : "bg_char";
}

std::string gradeFrameSprite(int32_t grade) {
  return "icon_frame_" +
         std::to_string(std::clamp(starsOfGrade(grade), 1, Character::Is6Star(grade) ? 6 : 5));
}

std::string plusTexture(int32_t grade) {
  return items::starTexture((grade > firstSixStarGrade ? "common_icon_6star_" : "common_icon_star_") +
                            metalOf(grade) + "_PLUS");
}

void ITEM_Star::Initialize(int32_t type, int32_t grade, bool isPlus, bool isTranscend) {
  if (type == Define::ITEM_TYPE::ITEM_TYPE_CHARACTER) SetCharacterStar(grade, isPlus, isTranscend);
}

void ITEM_Star::Initialize(const Character& character) {
  SetCharacterStar(character.grade(), character._isPlus(), character._isTranscended());
}

void ITEM_Star::SetCharacterStar(int32_t grade, bool isPlus, bool isTranscend) {
  const bool isSix = grade == firstSixStarGrade;
  const bool isLarge = Character::IsHighGrade(grade) && (!isSix || isPlus);
  goSmall_->setActive(grade < 4 || (isSix && !isPlus));
  goLarge_->setActive(isLarge);
  if (!isLarge) {
    return items::showStars(*gridSmallStar_, starsOfGrade(std::clamp(grade, emptySlot, 4)),
                            items::smallStar(grade));
  }
  go6StarPlus_->setActive(isSix);
  spLargeStarGrade_->object().setActive(!isSix);
  texLargePlus_->object().setActive(isPlus && !isSix);
  texLargeStar_->setPath(items::starTexture(grade < firstSixStarGrade ? "common_icon_star_gold_5"
                                            : isTranscend && !isSix   ? "character_icon_star_transcend_6"
                                                                      : "common_icon_star_gold_6"));
  if (isSix) return;
  spLargeStarGrade_->setName("txt_grade_" + metalOf(grade) + (grade > firstSixStarGrade ? "_6star" : ""));
  texLargePlus_->setPath(plusTexture(grade));
}

void CharacterHighGradeFrame::Refresh() {
  const bool hasHiddenCard = arg_.hiddenCardID > 0;
  const bool hasSkill = hasHiddenCard || Character::GetCharacterSkillID(arg_.characterID, -1) >= 1;
  const bool canUseSkill = hasHiddenCard || Character::CanUseSkill(arg_.characterID, arg_.grade);
  if (arg_.goBgSkill) arg_.goBgSkill->setActive(canUseSkill);
  if (arg_.goBgNormal) arg_.goBgNormal->setActive(!canUseSkill);
  object().setActive(Character::IsHighGrade(arg_.grade));
  if (!object().active()) return;

  const std::string kind = arg_.grade == firstSixStarGrade  ? "6star"
                           : arg_.grade > firstSixStarGrade ? "6star_" + metalOf(arg_.grade)
                                                            : metalOf(arg_.grade);
  if (const auto sprite = object().get<widget::Sprite>())
    sprite->setName("frame_grade_" + (arg_.grade == firstSixStarGrade ? "diamond" : kind));
  const auto pivot = object().find("effect_pivot");
  if (!pivot) return;
  engine::Object& effects = items::pieceAt(*pivot, "Prefab/CHARACTER_GRADE_EFFECTS");
  for (size_t i = 0; i < effects.childCount(); ++i) {
    const std::string& name = effects.child(i).name();
    effects.child(i).setActive(arg_.showEffect &&
                               (name == "eff_character_skill" ? hasSkill : name == "eff_label_" + kind));
  }
}

void ITEM_character_star_info::Initialize(int32_t grade) {
  constexpr std::array pictures{"2star", "3star", "4star", "5star", "5gold", "5platinum", "5dia"};
  for (int32_t i = 0; i < std::ssize(pictures); ++i)
    if (const auto picture = object().find(pictures[i])) picture->setActive(i == grade);
}

void GUICharacterSlot::Initialize(const Character& character) {
  const int32_t grade = character.grade();
  lblLevel_->setText(std::to_string(character._level()));
  if (const ITEM_CHARACTER* row = character.characterInfo)
    spPortrait_->setPath(StringManager::GetTextureNameLargeCharacter(row->itemInfoID));
  goStar5_->setActive(grade == 3);
  goStar4_->setActive(grade == 2);
  engine::Object& few = gridStar3_->object();
  few.setActive(grade != 2 && grade != 3);
  for (size_t i = 0; i < few.childCount(); ++i) few.child(i).setActive(int32_t(i) < grade);
  gridStar3_->reposition();
}
