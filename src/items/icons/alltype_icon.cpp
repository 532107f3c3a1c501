#include "items/icons/alltype_icon.h"

#include "data/records/card_stars.h"
#include "data/records/records.h"
#include "data/records/rows_decoration.h"
#include "data/records/rows_map_tuning.h"
#include "data/records/rows_pet.h"
#include "data/records/rows_skillcard_upgrade.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "items/cards/card_features.h"
#include "items/characters/grade_widgets.h"
#include "items/dice_rows/dice_holes.h"
#include "items/dice_rows/dice_settings.h"
#include "items/icons/pet_language_icon.h"
#include "items/icons/reward_slots.h"
#include "items/item_info.h"
#include "items/owned/character.h"
#include "items/owned/goods.h"
#include "items/small_star.h"
#include "text/character_portrait.h"
#include "text/item_face.h"
#include "text/string_manager.h"
#include "ui/show_only.h"
#include "ui/template_class.h"

using Icon = ITEM_alltype_icon;
using Kind = Define::ITEM_TYPE;
using items::Part;
using widget::Label;
using widget::Sprite;
using widget::Texture;

namespace {

struct ITEM_alltype_icon_character : engine::Component {
  void Initialize(const Character& character) {
    const ITEM_CHARACTER& row = *character.characterInfo;
    picture->setPath(portraitOf(row));
    frame->setName(gradeFrameSprite(character.grade()));
    ITEM_Star::at(*stars).Initialize(character);
    stone->object().setActive(character.isEvolutionStone());
    if (character.isEvolutionStone()) stone->set(row.evolutionFlagName.view());
  }
  Bound<Texture> picture{this, "item_texture"};
  Bound<Sprite> frame{this, "frame"}, stone{this, "char_stone"};
  Part stars{this, "PI_STAR"};
};

struct ITEM_alltype_icon_skillcard : engine::Component {
  void Initialize(const SkillCard& card) {
    const ITEM_SKILLCARD& row = *card.skillCardInfo();
    grade->setName(cardIconFrame(row.level));
    customFrame->setActive(!row.customFrame.empty());
    if (!row.customFrame.empty()) customFrameSprite->set(row.customFrame.view());
    craft->setActive(isCraftCard(row));
    showCardArt(*art, *craftArt, isCraftCard(row), cardArt(row));
    transcend->setActive(card.IsTranscend());
    if (card.IsTranscend()) showTranscendFrame(*transcendFrame, row.id);
    enchantEffect->setActive(hasEnchantAbility(card));
    edition->setActive(card.IsEdition());
    waterMark->setActive(!row.water_mark_display.empty());
    if (waterMark->active()) waterMarkPicture->setPath(cardWaterMark(row.water_mark_display.view()));
    imprint->setActive(card.IsImprint());
    if (!card.IsImprint()) return;
    imprintIcon->setPath(cardImprintIcon(card.UserItemSkill().imprintID));
    imprintLevel->setText(std::to_string(card.UserItemSkill().imprintLevel));
  }
  Bound<Texture> art{this, "frame/item_texture"}, craftArt{this, "craft/IMG_SKILL_CRAFT"},
      waterMarkPicture{this, "water_mark/img_water_mark"}, imprintIcon{this, "imprint/icon"};
  Bound<Sprite> grade{this, "frame/grade"}, customFrameSprite{this, "frame/custom/frame"},
      transcendFrame{this, "frame/transcend/frame"};
  Bound<Label> imprintLevel{this, "imprint/num"};
  Part customFrame{this, "frame/custom"}, transcend{this, "frame/transcend"}, craft{this, "craft"},
      waterMark{this, "water_mark"}, enchantEffect{this, "eff_hologram"}, edition{this, "eff_ranker_edition"},
      imprint{this, "imprint"};
};

struct ITEM_alltype_icon_dice : engine::Component {
  void Initialize(const ITEM_DICE& dice) { picture->setPath(items::pictureOf(dice)); }
  Bound<Texture> picture{this, "Texture"};
};

struct ITEM_alltype_icon_goods : engine::Component {
  void Initialize(const Goods& goods) {
    picture.show(goods);
    const bool isCustom = !goods._customFrameName().empty(), isTranscended = goods._transcendGrade() >= 1;
    showOnly(starFrames, isCustom || isTranscended ? -1 : goods._grade());
    customFrame->setActive(isCustom);
    transcendFrame->setActive(isTranscended);
    if (isCustom) customFrameSprite->set(goods._customFrameName() + "_S");
  }
  GoodsPicture picture{this};
  BoundList<engine::Object> starFrames{this, "{2..6}star"};
  Part customFrame{this, "custom"}, transcendFrame{this, "transcend"};
  Bound<Sprite> customFrameSprite{this, "custom/frame"};
};

struct ITEM_alltype_icon_star : engine::Component {
  void Initialize(ItemKind itemType, int32_t star, std::string_view customStar, int32_t transcendLevel) {
    const auto isTranscended = [&](int32_t kind) { return itemType == kind && transcendLevel > 0; };
    cardStep->setActive(isTranscended(Kind::ITEM_TYPE_SKILLCARD));
    diceStep->setActive(isTranscended(Kind::ITEM_TYPE_DICE));
    goodsSteps->setActive(isTranscended(Kind::ITEM_TYPE_GOODS));
    cardStepText->setText(items::transcendBadge(transcendLevel));
    diceStepText->setText(diceStep->active() ? customStar : "");
    if (cardStep->active() || diceStep->active()) {
      star = 0;
      customStar = {};
    }
    showOnly(starRows, customStar.empty() ? star - 1 : -1);
    customStars->setActive(!customStar.empty());
    if (!customStar.empty()) items::showStars(*customStars, star, customStar);
    if (goodsSteps->active())
      items::showStars(*goodsSteps, transcendLevel, items::starTexture("common_icon_star_transcend"));
  }
  BoundList<engine::Object> starRows{this, "stars/{1..9}"};
  Part customStars{this, "custom_star"}, cardStep{this, "stars/transcend"},
      goodsSteps{this, "stars/goods_transcend"}, diceStep{this, "stars/dice_transcend"};
  Bound<Label> cardStepText{this, "stars/transcend/lb_step"},
      diceStepText{this, "stars/dice_transcend/lb_step"};
};

struct ITEM_icon_deco : engine::Component {
  void Initialize(const DECORATION_ITEM_DATA& data, int32_t shopType) {
    constexpr std::array kinds{"",    "skill_",     "cursor", "pin",
                               "mcc", "black_card", "char_",  "card_deck"};  // by DECO_TYPE
    constexpr std::array shops{"default", "shop", "rizoduv"};
    std::string name = data.type > 0 && data.type < std::ssize(kinds) ? kinds[data.type] : "";
    if (name.ends_with('_') && shopType >= 0 && shopType < std::ssize(shops)) name += shops[shopType];
    for (size_t i = 0; i < all->childCount(); ++i) {
      engine::Object& one = all->child(i);
      one.setActive(one.name() == "item_" + name);
      if (const auto image = one.inChildren<Texture>(true); image && one.active())
        image->setPath(data.IconPath());
    }
  }
  Part all{this, "item"};
};

const TemplateClass<Icon> icon{"ITEM_alltype_icon", "ITEM_ALLTYPE_ICON"};
const TemplateClass<ITEM_alltype_icon_character> character{"ITEM_alltype_icon_character",
                                                           "ITEM_ALLTYPE_ICON_CHARACTER"};
const TemplateClass<ITEM_alltype_icon_skillcard> skillCard{"ITEM_alltype_icon_skillcard",
                                                           "ITEM_ALLTYPE_ICON_SKILLCARD"};
const TemplateClass<ITEM_alltype_icon_dice> dice{"ITEM_alltype_icon_dice", "ITEM_ALLTYPE_ICON_DICE"};
const TemplateClass<ITEM_alltype_icon_goods> goods{"ITEM_alltype_icon_goods", "ITEM_ALLTYPE_ICON_GOODS"};
const TemplateClass<ITEM_alltype_icon_star> stars{"ITEM_alltype_icon_star", "ITEM_ALLTYPE_ICON_STAR"};
const TemplateClass<ITEM_icon_deco> deco{"ITEM_icon_deco", "ITEM_ALLTYPE_ICON_DECO"};

template <class SubIcon>
SubIcon& shown(const Part& anchor, std::string_view family) {
  anchor->setActive(true);
  return items::placed<SubIcon>(*anchor, "Prefab/ITEM_ALLTYPE_ICON_" + std::string(family));
}

void logUnknown(const char* kind, int32_t id) {
  engine::logError(text::format("{0} id {1} empty", kind, id));
}

}  // namespace

void GoodsPicture::show(const Goods& goods) const {
  show(goods._icoPath(), goods._revolstonePath(), goods._waterMarkPath());
}

void GoodsPicture::show(std::string_view picture, std::string_view stone, std::string_view waterMark) const {
  item_->object().setActive(stone.empty());
  onStone_->object().setActive(!stone.empty());
  stone_->object().setActive(!stone.empty());
  (stone.empty() ? item_ : onStone_)->setPath(picture);
  if (!stone.empty()) stone_->set(stone);
  waterMark_->object().setActive(!waterMark.empty());
  if (waterMark.empty()) return;
  waterMark_->set(waterMark);
  if (const ITEM_GOODS* usual = tables().DefaultItemGoods(); usual && !waterMark_->valid()) {
    engine::log("Default Goods Water Mark Sprite");
    waterMark_->set(usual->waterMark_DisplayResource.view());
  }
}

void Icon::bind() {
  if (std::exchange(initialized_, true)) return;
  textureDepth_ = texItem_->depth();
  countPlace_ = lblCount_->object().position();
  SetCountText("");
  Initialize_OnClick();
}

void Icon::hideAll() {
  bind();
  items::hide(character_, skill_, dice_, goods_, deco_, star_, landmarkIcon_, petLangIcon_, frameObj_,
              skinIcon_, view_);
  texItem_->object().setActive(false);
}

void Icon::Initialize(const Item& item) {
  item_ = item;
  hideAll();
  if (showOwnIcon()) return placeCount();
  SetCustomItemTexture(StringManager::GetTextureNameFromItemType(item.itemType, item.itemInfoID));
  texItem_->setDepth(textureDepth_ + std::max(item.addDepth, 0));
  view_->setActive(util::hasContentsToView({item.itemType, item.itemInfoID, 0, {}, {}}));
  placeCount();
}

void Icon::Initialize(const REWARD_ITEM_INFO& reward, int addDepth, bool isMail, int32_t enterShopType) {
  const bool isCharacter = reward.reward_ItemType == Kind::ITEM_TYPE_CHARACTER;  // its value is its grade
  Initialize(Item{.itemType = reward.reward_ItemType,
                  .itemInfoID = reward.reward_iteminfoID,
                  .grade = isCharacter ? int32_t(reward.reward_iteminfo_value) : -1,
                  .addDepth = addDepth,
                  .isMail = isMail && !isCharacter,
                  .enterShopType = enterShopType});
}

void Icon::Initialize(const USER_MAIL_INFO& mail, int32_t enterShopType) {
  Initialize(items::rewardOf(mail), 0, true, enterShopType);
}

void Icon::Initialize(const USER_MAIL_ETC_INFO& mail, int32_t enterShopType) {
  Initialize(REWARD_ITEM_INFO{mail.itemType, mail.iteminfo_ID, mail.itemValue, {}, {}}, 0, false,
             enterShopType);
}

void Icon::Initialize(const ITEM_BASE& item) { Initialize(items::rewardOf(item)); }

void Icon::Initialize(std::string_view resPath) {
  item_ = {};
  SetCustomItemTexture(resPath);
}

void Icon::SetCustomItemTexture(std::string_view texturePath) {
  hideAll();
  texItem_->object().setActive(true);
  texItem_->setPath(texturePath);
}

bool Icon::showOwnIcon() {
  const int32_t id = item_.itemInfoID;
  switch (item_.itemType) {
    case Kind::ITEM_TYPE_CHARACTER:
      SetCharacter(id, item_.grade);
      return true;
    case Kind::ITEM_TYPE_DICE:
      SetDice();
      return true;
    case Kind::ITEM_TYPE_SKILLCARD:
      SetSkill(item_);
      return true;
    case Kind::ITEM_TYPE_TIMEBOX:
      return true;  // it has no picture either
    case Kind::ITEM_TYPE_DECORATION:
      SetDecoration();
      return true;
    case Kind::ITEM_TYPE_LANDMARK:
      SetLandMark(false);
      return true;
    case Kind::ITEM_TYPE_LANDMARK_PIECE:
      SetLandMark(true);
      return true;
    case Kind::ITEM_TYPE_CHARACTER_TICKET: {
      const auto* ticket = ticketForOneCharacter(id);
      if (!ticket) return false;
      SetCharacter(ticket->itemCharacterID, ticket->itemCharacterGrade);
      return true;
    }
    case Kind::ITEM_TYPE_SKILLCARD_TICKET: {
      const auto* ticket = tables()._itemSkillcardTicketMap.find(id);
      if (!ticket || ticket->itemSkillcardID <= 0) return false;
      SetSkill({.itemInfoID = ticket->itemSkillcardID});
      return true;
    }
    case Kind::ITEM_TYPE_GOODS: {
      const ITEM_GOODS* row = tables()._itemGoodsMap.find(id);
      if (row)
        SetGoods(*row, item_.transcendLevel, item_.nameTagID);
      else
        logUnknown("goods", id);
      return true;
    }
    case Kind::ITEM_TYPE_PET_LANGUAGE: {
      const auto* row = tables().PetLangInfo.find(id);
      petLangIcon_->setActive(true);
      petLanguage_->setName(util::GetPetLangSpriteName(row ? row->langType : 0));
      return true;
    }
    default:
      return false;
  }
}

void Icon::SetCharacter(int32_t itemInfoID, int32_t grade) {
  if (!tables()._itemCharacterMap.contains(itemInfoID)) return logUnknown("character", itemInfoID);
  USER_ITEM_CHARACTER record;
  record.iteminfo_char_ID = itemInfoID;
  record.grade = grade;
  shown<ITEM_alltype_icon_character>(character_, "CHARACTER").Initialize(*Character::Create(record));
}

void Icon::SetSkill(const Item& item) {
  USER_ITEM_SKILL record;
  record.seq = -1;
  record.iteminfo_skill_ID = item.itemInfoID;
  record.nameTagID = item.nameTagID;
  record.enchantAbilityID = item.enchantAbilityId;
  record.imprintID = item.imprintID;
  record.imprintLevel = item.imprintLevel;
  for (const auto& step : tables()._skillCardTranscendRequireExpInfoList)
    if (step.level == item.transcendLevel) record.transcendExp = step.exp;
  const auto card = SkillCard::Create(record, item.ownerId);
  if (!card) return logUnknown("skill card", item.itemInfoID);
  shown<ITEM_alltype_icon_skillcard>(skill_, "SKILLCARD").Initialize(*card);
  SetStar(Kind::ITEM_TYPE_SKILLCARD, card->skillCardInfo()->level, card->skillCardInfo()->customStar.view(),
          item.transcendLevel);
}

void Icon::SetDice() {
  const ITEM_DICE* row = tables()._itemDiceMap.find(item_.itemInfoID);
  if (!row) return logUnknown("dice", item_.itemInfoID);
  const int32_t holes = item_.transcendLevel;
  std::string step;
  if (holes > 0) step = util::diceHoleText(row, holes);
  shown<ITEM_alltype_icon_dice>(dice_, "DICE").Initialize(*row);
  SetStar(Kind::ITEM_TYPE_DICE, item_.grade + 1, step, holes);
}

void Icon::SetGoods(const ITEM_GOODS& row, int32_t transcendLevel, int32_t nameTagID) {
  USER_ITEM_GOODS record;
  record.iteminfo_ID = row.itemInfoID;
  record.grade = row.grade;
  record.transcend_grade = transcendLevel;
  record.nameTagID = nameTagID;
  record.trial_IteminfoID = row.trialID;
  record.trialtime = row.trialTime;
  const auto goods = Goods::Create(record);
  shown<ITEM_alltype_icon_goods>(goods_, "GOODS").Initialize(*goods);
  if (row.customFrame.empty() || row.trialTime >= 1)
    SetStar(Kind::ITEM_TYPE_GOODS, goods->_star(), row.customFrame.empty() ? "" : items::trialStar(),
            transcendLevel);
}

void Icon::SetGoodsGroup(int32_t group, int32_t minGrade, int32_t maxGrade) {
  hideAll();
  const ITEM_GOODS* row = data::firstWhere(tables()._itemGoodsMap, [&](const ITEM_GOODS& one) {
    return one.group == group &&
           (minGrade == -1 || maxGrade == -1 || (minGrade <= one.grade && one.grade <= maxGrade));
  });
  if (!row) return logUnknown("goods group", group);
  item_.itemInfoID = row->itemInfoID;
  SetGoods(*row, 0, 0);
  star_->setActive(row->customFrame.empty());
}

void Icon::SetDecoration() {
  const DECORATION_ITEM_DATA* row = tables().DecorationItems.find(item_.itemInfoID);
  if (!row) return;
  const bool isBackground = row->type == Define::DECO_TYPE::BACKGROUND;
  if (isBackground && item_.isMail)
    SetCustomItemTexture(row->mailDisplayResource.view());
  else
    shown<ITEM_icon_deco>(deco_, "DECO").Initialize(*row, item_.enterShopType);
  frameObj_->setActive(isBackground);
  skinIcon_->setActive(item_.isMail && row->type == Define::DECO_TYPE::CHARACTER_SKIN);
}

void Icon::SetLandMark(bool isPiece) {
  const ITEM_LANDMARK* row = tables().ItemLandmarks.find(item_.itemInfoID);
  if (!row && isPiece) row = ITEM_LANDMARK::firstOfType(item_.itemInfoID);
  landmarkIcon_->setActive(true);
  pieceFrame_->setActive(isPiece);
  if (row) landmark_->setAtlas(row->atlasName.view());
  landmark_->setName(row ? row->atlasSpriteName.view() : "");
}

void Icon::SetStar(ItemKind itemType, int32_t star, std::string_view customStar, int32_t transcendLevel) {
  shown<ITEM_alltype_icon_star>(star_, "STAR").Initialize(itemType, star, customStar, transcendLevel);
}

void Icon::SetCountText(std::string_view countText, int addDepth) {
  bind();
  lblCount_->setText(countText);
  countAddDepth_ = std::max(addDepth, 0);
  placeCount();
}

// The count is drawn over the sub-icons, which are made when they are first needed, and beside their stars.
void Icon::placeCount() {
  if (lblCount_->text().empty()) return;
  constexpr engine::Vec3 besideTheStars{28, 18, 0};
  Label& count = *lblCount_;
  int top = textureDepth_;
  for (const auto& image : object().allInChildren<widget::Image>()) top = std::max(top, image->depth());
  count.setDepth(top + 1 + countAddDepth_);
  const bool hasStars = star_->active() || character_->active();
  count.object().setPosition(hasStars ? countPlace_ + besideTheStars : countPlace_);
}

void Icon::SetOnClick(std::function<void()> click) {
  bind();
  items::onTap(object(), *this, std::move(click));
}

void Icon::Initialize_OnClick() {
  SetOnClick([this] { OnButton_btn_click(); });
}

int Icon::GetCharacterDepth() const {
  const auto portrait = character_->inChildren<Texture>(true);
  return portrait ? portrait->depth() : 0;
}

void Icon::OnButton_btn_click() {
  if (!UseClick || item_.itemType < 1) return;
  const bool isGraded = item_.itemType == Kind::ITEM_TYPE_CHARACTER || item_.itemType == Kind::ITEM_TYPE_DICE;
  util::OnPackageOrItemGetInfo({item_.itemType, item_.itemInfoID, isGraded ? item_.grade : 0, {}, {}},
                               item_.ownerId);
}
