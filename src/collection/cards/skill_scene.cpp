// The scene of the skill cards, and the shortcuts that lead into it.
#include "app/scene_flow.h"
#include "collection/cards/gui_skill.h"
#include "collection/shared/collection_scene.h"
#include "engine/log.h"
#include "ui/direct_move_manager.h"

namespace {

using Move = UIDefine::DIRECT_MOVE_TYPE;

class SkillSceneMessage : public CollectionScene {
 public:
  void Initialize() override {
    CollectionScene::Initialize();
    if (!screen()) return engine::logError("guiSkill == null");
    screen()->GUIBind();
    screen()->GUIInitialize(IsPlayingTutorial());
    hearDrawNews();
    begin({"tutorial_skillcard_gacha", "tutorial_skillcard_equip"});
  }

 private:
  GUIskill* screen() const { return dynamic_cast<GUIskill*>(_CurrentRoot.get()); }
  bool isDrawOpen() const override { return screen()->IsEnableGachaPopup(); }
  void refreshDraw() override { screen()->refreshDraw(); }
  void closeDraw() override { screen()->ActiveGachaPopup(false); }
};

const Scene<SkillSceneMessage> scene{
    SCENE::SCENE_SKILL, "GUIskill", "Prefab/SKILL_UI_ROOT", {.tutorials = true, .looksAlike = true}};

template <SKILL_STATE first>
constexpr Shortcut::Steps toTab{.arrive = [] {
  onScreen(&GUIskill::ActiveGachaPopup, false);
  onScreen(&GUIskill::openTab, first);
}};

const Shortcut shortcuts[] = {
    {Move::SKILLCARD_EQUIP, toTab<SKILL_STATE::INVEN>},
    {Move::SKILLCARD_MIX_LIST, toTab<SKILL_STATE::MIX_LIST>},
    {Move::SKILLCARD_ENCHANT, toTab<SKILL_STATE::ENCHANT>},
    {Move::SKILLCARD_TRANSCEND, toTab<SKILL_STATE::TRANSCEND>},
    {Move::SKILLCARD_EDITION, toTab<SKILL_STATE::EDITION_MIX>},
    {Move::SKILLCARD_IMPRINT, toTab<SKILL_STATE::IMPRINT_SELECT>},
    {Move::SKILLCARD_DRAW, {.arrive = [] { onScreen(&GUIskill::ActiveGachaPopup, true); }}},
    {Move::SKILL_BOOK, {.arrive = openCardBook}},
};

}  // namespace
