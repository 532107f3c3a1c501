// A look before buying: a character's skin in motion, and the cards that an offer brings.
#include "commerce/shop/wallet_mall.h"
#include "data/records/rows_character.h"
#include "data/records/rows_item.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "engine/log.h"
#include "items/cards/large_card.h"
#include "items/characters/large_portrait.h"
#include "match/pieces/character_stage.h"
#include "rules/worn_decorations.h"
#include "text/string_manager.h"
#include "ui/kit.h"

namespace {

using items::Part;
using Label = Bound<widget::Label>;

class POPUP_shop_popup_preview_character_skin_info : public PopupWith<int32_t> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Accept(); });
    const int32_t skin = characterOfSkin(arg());
    if (const auto* character =
            skin > 0 ? tables().GetItemInfo<ITEM_CHARACTER>(skin) : tables().DefaultItemCharacter())
      UpdateContent(*character);
  }

 private:
  void UpdateContent(const ITEM_CHARACTER& character) {
    GUICharacterLargePrefab::Create(character.itemInfoID, *imagePivot_, UIDefine::CharacterTemplateDepth);
    characterName_->setText(text::of(character.nameIndex.view()));
    stage_.show(character);
  }

  Part imagePivot_{this, "panelCharacter"};
  CharacterStage stage_{this};
  Label characterName_{this, "name/label"};
};

struct OfferedCard : ListRow<std::shared_ptr<SkillCard>> {
  void Show(const std::shared_ptr<SkillCard>& card) override {
    ITEM_skillcard_large_list_new::at(*place).Initialize(card);
  }
  Part place{this, "card"};
};

class POPUP_shop_popup_skillcard_info : public PopupWith<OfferedCardsArg> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack();
    std::vector<int32_t> ids;
    if (arg()._itemType == Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD_SUBSCRIPTION) {
      ids = arg().cards;
      title_->setText(text::of("popup_change_skill_list_title"));
      description_.until(tables().GetEndTime(Define::ENDTIME_TYPE::CHANGE_SKILL_TIME), [](int64_t left) {
        return text::of("popup_change_skill_list_desc", strings().TimeToStr(left, true));
      });
    } else if (arg()._itemType != Define::ITEM_TYPE::ITEM_TYPE_DAY_PASS_SKILLCARD_TERM) {
      engine::logError(
          text::format("POPUP_shop_popup_skillcard_info selectionBox id null : {0}", arg()._itemType));
    } else if (const auto* box = tables()._itemSelectionBoxMap.find(arg().selectionBox)) {
      for (const auto& choice : tables().GetSelectionBoxProbMap(box->itemInfoID))
        ids.push_back(choice.rewardItemInfo.reward_iteminfoID);
    }
    std::vector<std::shared_ptr<SkillCard>> cards;
    for (const int32_t id : ids)
      if (auto card = SkillCard::Create(id)) cards.push_back(std::move(card));
    lstSkillCard_.set(std::move(cards));
  }

 private:
  Label title_{this, "Anchor/title/label"};
  Countdown description_{this, "label_desc"};
  Rows<OfferedCard> lstSkillCard_{this, "ScrollView", "cell"};
};

const Popup<POPUP_shop_popup_preview_character_skin_info> skin{
    "POPUP_shop_popup_preview_character_skin_info"};
const Popup<POPUP_shop_popup_skillcard_info> cards{"POPUP_shop_popup_skillcard_info"};

}  // namespace
