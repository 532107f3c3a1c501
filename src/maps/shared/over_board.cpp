/*
 * Puts a theme's templates over the board in two ways. Popups take their template's name, so a
 * later call finds the same object instead of making another. Centred templates carry a component
 * that places them anew at each update. Both ways throw when the template cannot be made, so the
 * caller gets an object or an exception.
 */
#include "maps/shared/over_board.h"

#include "engine/draw.h"
#include "items/icons/item_parts.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/pieces/alert_control.h"
#include "match/popups/ingame_popup_manager.h"
#include "widgets/make.h"

namespace {

struct OverBoardCentre : engine::Component {
  void update() override {
    const auto boardCamera = board ? engine::Camera::ofLayer(board->layer()) : nullptr;
    const auto ownCamera = engine::Camera::ofLayer(object().layer());
    if (!boardCamera || !ownCamera) return;
    // The board and the template may belong to different cameras, so the board's world origin goes
    // to the screen through one and back to the world through the other.
    const engine::Vec3 spot = ownCamera->screenToWorld(boardCamera->worldToScreen({}));
    object().setWorldPosition({spot.x, spot.y, 0});
  }

  engine::Ref<engine::Object> board;
};
const engine::ComponentClass<OverBoardCentre> registered{"OverBoardCentre"};

}  // namespace

engine::Ref<engine::Object> overBoard(const MatchStage& stage, const std::string& look) {
  if (const auto known = stage._uiPopupPanel->find(look)) return known;
  const auto made = ingame_popup_manager::of(stage.main()).AddToPanel("Prefab/" + look);
  if (!made) throw std::runtime_error("the template " + look + " is missing");
  made->setName(look);
  return made;
}

engine::Ref<engine::Object> addOverBoardCentre(const MatchStage& stage, const std::string& look) {
  const auto made = widget::addTemplate(*stage._uiRoot, "Prefab/" + look);
  if (!made) throw std::runtime_error("the map cannot be shown without its template " + look);
  made->add<OverBoardCentre>().board = stage._goMapBlock;
  return made;
}

void showWaitingSign(engine::Ref<engine::Object>& sign, const MatchStage& stage, const std::string& text,
                     std::string_view icon) {
  // An empty reference is filled here for the caller; later calls reuse that object and only renew
  // its text, icon and clips.
  if (!sign) sign = ingame_popup_manager::of(stage.main()).AddToPanel("Prefab/THEME_WAITING");
  sign->setActive(true);
  writePart(sign, "label", text);
  sign->findDeep("ico")->get<widget::Sprite>()->set(icon);
  playClips(sign, "sign_in", {"sign_idle"});
}

void endAlerts(const MatchStage& stage, std::string_view alert) {
  for (const auto& player : stage.main()._players)
    if (const auto alerts = stage.GetCharAlert(player->PlayerID())) alerts->Off(alert);
}
