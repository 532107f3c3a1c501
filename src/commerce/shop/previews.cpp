// A look before buying: a character's skin in motion, and the cards that an offer brings.
#include "commerce/shop/wallet_mall.h"
#include "core/context.h"
#include "core/object_trees.h"
#include "data/records/rows_character.h"
#include "data/records/rows_item.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "engine/log.h"
#include "items/cards/large_card.h"
#include "items/characters/large_portrait.h"
#include "match/pieces/character_model.h"
#include "match/team_colors.h"
#include "rules/play_rules.h"
#include "ui/item_models.h"
#include "ui/kit.h"
#include "ui/presentation_parts.h"

namespace {

using items::Part;
using Label = Bound<widget::Label>;

class POPUP_shop_popup_preview_character_skin_info : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { loop_.end(), Accept(); });
    const auto* context = std::any_cast<Context>(&_PopupInfo.arg);
    if (!context) return;
    const DataManager& tables = DataManager::get();
    const auto* skin = tables.DecorationItems.find(context->GetValue<int32_t>("Id", -1));
    if (const auto* character =
            skin ? tables.GetItemInfo<ITEM_CHARACTER>(skin->characterSkinID) : tables.DefaultItemCharacter())
      UpdateContent(*character);
  }

 private:
  void UpdateContent(const ITEM_CHARACTER& character) {
    constexpr int portraitDepth = 25;
    GUICharacterLargePrefab::Create(character.itemInfoID, *_imagePivot, portraitDepth);
    _characterName->setText(text::of(character.nameIndex.view()));
    const bool isSolid = character.use3D >= 1;
    const std::string path = (isSolid ? "Character/" : "Prefab/") + character.prefabName.str();
    const auto model =
        engine::assets::instantiate(util::GetCharacterResourceObject(path).path, _characterPivot.get());
    if (!model) return;
    model->setLayer(_characterPivot->layer(), true);
    start(bringToFront(model));
    const auto solid = isSolid ? model->find("main_3d") : nullptr;
    if (const engine::Vec3 size = model->scale(); solid)
      util::FlipMesh(*model, true, {-size.x, size.y, size.z});
    if (const auto flipper = model->get<FlipSpriteActivator>()) flipper->Flip_Active = true;
    util::SetSDCharacterColor(model, util::GetRandomNum(0, 3));
    loop_ = start(perform(solid ? solid : model, solid != nullptr));
  }

  // The model is no widget, so it is told to lie over what the popup's panel draws.
  engine::Routine bringToFront(engine::Ref<engine::Object> model) const {
    for (;; co_await engine::nextFrame())
      for (const auto& part : model->allInChildren<engine::Renderer>())
        part->material().queue = stage_->firstQueue() + stage_->queueCount();
  }

  static engine::Routine perform(engine::Ref<engine::Object> body, bool isSolid) {
    std::vector<std::string> _aniNames{"idle", "in_turn", "build", "good", "bad", "win", "lose"};
    if (isSolid) _aniNames.insert(_aniNames.begin() + 1, "idle_random");
    const std::string prefix = isSolid ? "" : "ingame_character_";
    auto& _animation = body->getOrAdd<engine::ClipPlayer>();
    const auto _idleSelector = body->get<CharacterIdleAnimationSelector>();
    for (bool rests = true;; rests = !rests) {
      std::string clip = rests || !_idleSelector ? "" : _idleSelector->GetRandomIdleAnimation();
      if (clip.empty())
        clip = prefix + _aniNames[rests ? 0 : util::GetRandomNum(0, int32_t(_aniNames.size()) - 1, 0)];
      co_await _animation.run(clip);
      co_await engine::nextFrame();  // a model may lack its clips
    }
  }

  Part _characterPivot{this, "SDCharacterPivot/CharacterPivot"}, _imagePivot{this, "panelCharacter"};
  Bound<widget::Panel> stage_{this, "SDCharacterPivot"};
  Label _characterName{this, "name/label"};
  engine::RoutineHandle loop_;
};

struct OfferedCard : ListRow<std::shared_ptr<SkillCard>> {
  void Show(const std::shared_ptr<SkillCard>& card) override {
    ITEM_skillcard_large_list_new::at(*place).Initialize(card);
  }
  Part place{this, "card"};
};

class POPUP_shop_popup_skillcard_info : public PopupWith<SkillCardOfferArg> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack();
    const DataManager& tables = DataManager::get();
    std::vector<int32_t> ids;
    if (arg()._itemType == Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD_SUBSCRIPTION) {
      ids = arg().cards;
      title_->setText(text::of("popup_change_skill_list_title"));
      description_.until(tables.GetEndTime(int32_t{Define::ENDTIME_TYPE::CHANGE_SKILL_TIME}),
                         [](int64_t left) {
                           return text::of("popup_change_skill_list_desc", Countdown::daysOrClock(left));
                         });
    } else if (arg()._itemType != Define::ITEM_TYPE::ITEM_TYPE_DAY_PASS_SKILLCARD_TERM) {
      engine::logError(
          text::format("POPUP_shop_popup_skillcard_info selectionBox id null : {0}", arg()._itemType));
    } else if (const auto* box = tables._itemSelectionBoxMap.find(arg().selectionBox)) {
      for (const auto& choice : tables.GetSelectionBoxProbMap(box->itemInfoID))
        ids.push_back(choice.rewardItemInfo.reward_iteminfoID);
    }
    std::vector<std::shared_ptr<SkillCard>> cards;
    for (const int32_t id : ids)
      if (auto card = SkillCard::Create(id)) cards.push_back(std::move(card));
    _lstSkillCard.set(std::move(cards));
  }

 private:
  Label title_{this, "Anchor/title/label"};
  Countdown description_{this, "label_desc"};
  Rows<OfferedCard> _lstSkillCard{this, "ScrollView", "cell"};
};

const Popup<POPUP_shop_popup_preview_character_skin_info> skin{
    "POPUP_shop_popup_preview_character_skin_info"};
const Popup<POPUP_shop_popup_skillcard_info> cards{"POPUP_shop_popup_skillcard_info"};

}  // namespace
