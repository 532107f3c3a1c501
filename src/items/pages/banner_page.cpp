/*
 * Shows one item on a banner page: its picture, its movie and, on request, the popup with its
 * details. CreateIcon clears the group of the item's kind, lets draw fill it and then sets the
 * matching background. A movie needs InitComponent first, which finds or makes the player, and
 * then StartMovie. Loading ends later, so isMovieStart_ tells the callback whether the movie is
 * still wanted; StopCurrentMovie clears it.
 */
#include "items/pages/banner_page.h"

#include "app/game_global.h"
#include "core/plain_text.h"
#include "data/records/define.h"
#include "data/records/rows_character.h"
#include "data/records/rows_collection.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_goods.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "items/best_items.h"
#include "items/cards/large_card.h"
#include "items/characters/large_portrait.h"
#include "items/dice_rows/dice_holes.h"
#include "items/info/character_book_arg.h"
#include "items/info/dice_info.h"
#include "items/info/goods_info.h"
#include "items/info/skill_info.h"
#include "items/owned/goods.h"
#include "items/owned/inventory.h"
#include "items/owned/research_holdings.h"
#include "items/owned/skill_card.h"
#include "rules/dice_grades.h"
#include "text/string_manager.h"
#include "ui/parts/object_tools.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "widgets/make.h"

using Base = BANNER_PAGE_TEMPLATE_BASE;
using engine::Object;
using enum Define::ITEM_TYPE::Type;

int32_t Base::GetIconIndex(ItemKind itemType) {
  switch (itemType) {
    case ITEM_TYPE_SKILLCARD:
      return BANNER_ICON_TYPE::SKILLCARD;
    case ITEM_TYPE_DICE:
      return BANNER_ICON_TYPE::DICE;
    case ITEM_TYPE_GOODS:
      return BANNER_ICON_TYPE::GOODS;
    default:
      return BANNER_ICON_TYPE::CHARACTER;
  }
}

// itemMovie can be exchanged for another function, which is how the tests supply a movie of their
// own.
MovieUrlInfo Base::movieOf(ItemKind itemType, int32_t itemId) { return itemMovie(itemType, itemId); }

void Base::InitComponent() {
  // The player is looked up or made once and then kept. If the template cannot be made
  // videoPlayer_ stays null, which is why each use of it is preceded by a check.
  if (!videoPlayer_) {
    auto player = movieArea_->find("PlanVideoPlayer");
    if (!player) player = widget::addTemplate(*movieArea_, "ExcludeAssetBundle/PlanVideoPlayer");
    if (player) videoPlayer_ = player->getOrAdd<UIVideoPlayer>();
  }
  loadingObj_->setActive(false);
  if (videoPlayer_) videoPlayer_->SetVisible(false);
}

void Base::StartMovie(const MovieUrlInfo& urlInfo) {
  isMovieStart_ = true;
  loadingText_->setText("");
  if (!videoPlayer_) return;
  videoPlayer_->IsMute = videoPlayer_->IsLooping = true;
  // The page may be gone by the time the file has loaded, so the callback holds a Ref and tests it
  // before touching any member.
  videoPlayer_->Load(urlInfo.BaseUrl, urlInfo.FileName, [self = engine::Ref<Base>(*this)] {
    if (!self || !self->videoPlayer_) return;
    if (self->isMovieStart_) return self->videoPlayer_->Play();
    // Reached when StopCurrentMovie ran during loading: the movie is ended and hidden instead of
    // starting behind other content.
    self->videoPlayer_->Finished();
    self->videoPlayer_->SetVisible(false);
  });
}

void Base::StopCurrentMovie() {
  // Cleared even without a player, and before the reset, so that a load that is still under way
  // does not start playing.
  isMovieStart_ = false;
  if (!videoPlayer_) return;
  videoPlayer_->Reset();
  videoPlayer_->PauseVideo();
}

engine::Ref<Object> Base::CreateIcon(ItemKind itemType, int32_t id) {
  for (const IconInfo& one : iconInfoList_) one.group->setActive(false);
  const IconInfo& shown = icon(itemType);
  shown.group->setActive(true);
  Object& place = *shown.place;
  TransformEx::DestroyChildren(place);  // removes the picture of the item shown before
  // Dice and goods are drawn as a texture on the place itself, which destroying its children does
  // not remove.
  if (const auto old = place.get<widget::Texture>()) old->setTexture(nullptr);
  const engine::Ref<Object> made = draw(itemType, id, place);
  // Null means that a card's template could not be made; its group is hidden again and the
  // background stays as it was. An unknown item is not null: draw returns the empty place.
  if (!made) {
    shown.group->setActive(false);
    return nullptr;
  }
  // The group's name picks the file, so SKILLCARD leads to "Sprite/banner/banner_bg_skillcard".
  // Renaming a group in the prefab would need a new sprite name too.
  bg_->setPath("Sprite/banner/banner_bg_" + data::lowerCase(shown.group->name()));
  return made;
}

// The place itself for a plain picture, and for an unknown item, which leaves it empty.
engine::Ref<Object> Base::draw(ItemKind itemType, int32_t id, Object& place) const {
  const auto showPicture = [&](const std::string& path) { place.getOrAdd<widget::Texture>().setPath(path); };
  switch (itemType) {
    case ITEM_TYPE_CHARACTER:
      if (tables()._itemCharacterMap.contains(id))
        if (const auto portrait = GUICharacterLargePrefab::Create(id, place, front()))
          return portrait->object();
      break;
    case ITEM_TYPE_DICE:
      if (const ITEM_DICE* dice = tables()._itemDiceMap.find(id)) showPicture(items::pictureOf(*dice));
      break;
    case ITEM_TYPE_SKILLCARD:
      if (tables()._itemSkillCardMap.contains(id)) return drawCard(id, place);
      break;
    case ITEM_TYPE_GOODS:
      if (tables()._itemGoodsMap.contains(id))
        showPicture(StringManager::GetTextureNameFromItemType(itemType, id));
      break;
    default:
      break;
  }
  return place;
}

engine::Ref<Object> Base::drawCard(int32_t id, Object& place) const {
  const auto made = widget::addTemplate(place, ITEM_skillcard_large_list_new::templatePath);
  if (!made) return nullptr;
  // A new card is put on the layer of its place, children included, and raised by front() to lie
  // over the page's picture.
  made->setLayer(place.layer(), true);
  widget::addDepth(*made, front());
  auto& card = made->getOrAdd<ITEM_skillcard_large_list_new>();
  card.Initialize(SkillCard::Create(id, global().OwnerInfo.accountSeq));
  card.ShowTooltipDescLeft();
  card.SetShowTransformAndButton(true);
  // The card is here to be looked at; its details open through the page's own view button.
  card.interactable = false;
  return made;
}

namespace {

void tellAboutCharacter(int32_t id) {
  if (!tables()._itemCharacterMap.contains(id)) return;
  USER_ITEM_CHARACTER record;
  // The record is made up from the id alone, and -1 marks that it is no character from the
  // inventory.
  record.seq = -1;
  record.iteminfo_char_ID = id;
  PopupManager::ShowPopupEx(
      {.popupType = PopupType::CHARACTER_BOOK_INFO,
       .arg = CharacterBookCardArg{.character = Character::Create(record), .IsCheckMovieUrl = false}});
}

// Opens the dice's information at its highest grade, with the notes that strengthen the player's own.
void tellAboutDice(int32_t id) {
  const ITEM_DICE* dice = tables()._itemDiceMap.find(id);
  if (!dice) return;
  const std::optional<int32_t> highest = highestDiceGrade(id);
  // A dice without a highest grade is treated as grade 0 for the notes and passed on with
  // showGrade -1.
  const int32_t own = highest ? inventory().GetDiceEnchantGrade(id) : 0;
  PopupManager::ShowPopupEx(
      {.popupType = PopupType::DICE_POPUP_INFO,
       .arg = DiceKindArg{.itemDiceInfo = dice,
                          .isDiceEnchant = true,
                          .listResearchNote = researchHoldings().notesFor(Define::NOTE_TYPE::DICE, id, own),
                          .isCheckMovieUrl = false,
                          .showGrade = highest.value_or(-1)}});
}

void tellAboutGoods(int32_t id) {
  if (!tables()._itemGoodsMap.contains(id)) return;
  const auto goods = Goods::Create(items::bestGoods(id));
  POPUP_goods_popup_info::Show(
      {._goods = goods, ._isOnlyOkBtn = true, .listResearchNote = research::notesOf(*goods)});
}

}  // namespace

void Base::ShowItemInfoPopup(ItemKind itemType, int32_t itemId) const {
  switch (itemType) {
    case ITEM_TYPE_CHARACTER:
      return tellAboutCharacter(itemId);
    case ITEM_TYPE_DICE:
      return tellAboutDice(itemId);
    case ITEM_TYPE_SKILLCARD:
      POPUP_common_popup_skill_large::Show(SkillCard::Create(itemId), {.isShowTransform = true});
      return;
    case ITEM_TYPE_GOODS:
      return tellAboutGoods(itemId);
    // Other kinds have no details here, so a tap does nothing, although GetIconIndex would show
    // them in the character's group.
    default:
      return;
  }
}
