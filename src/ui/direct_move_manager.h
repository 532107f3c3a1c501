// Shortcuts: any button may lead to a feature by its code, without knowing it.
//
//   DirectMoveManager::Instance().StartMove(DirectMoveManager::COMMON, Move::SHOP_GOLD);
//
// The manager knows each code's scene, and the popups that need nothing but opening. What happens on a
// feature's own screen, and what only the feature can judge, stands beside the feature:
//
//   const Shortcut smelting{Move::GOODS_SMELT, {.arrive = [] { onScreen(&GUIgoods::openSmelting); }}};
//   const Shortcut topaz{Move::SHOP_TOPAZ, {.isOpen = [] { return !topazOffers().empty(); }}};
//
// A move into another scene stays pending. That scene's controller, once its screen is up, calls `DoWork` in
// place of opening its own popups if `HasWork`.
#pragma once

#include <any>

#include "app/scene_kind.h"
#include "core/game_state.h"
#include "data/tables/ui_define.h"
#include "engine/object.h"

class DirectMoveManager {
 public:
  enum TYPE : int32_t { NONE, COMMON, SHOP_NAVIGATION, GUIDE_SHORT_CUT };  // who starts a move
  using Move = UIDefine::DIRECT_MOVE_TYPE::Type;

  static DirectMoveManager& Instance() { return gameState<DirectMoveManager>(); }

  // The toast shows when the move ends, unless the player was told why it is refused; a guide's move shows the
  // screen's guide in its place.
  void StartMove(TYPE type, Move moveType, std::string toastMessage = {}, bool isGuide = false,
                 std::any popupArg = {});
  void StartMove(TYPE type, int32_t placeId, std::string toastMessage);  // by a row of ITEM_GET_PLACE_INFO

  bool HasWork() const { return id_ > 0; }
  SceneKind from() const { return from_; }  // the scene in which the player set out
  const std::any& popupArg() const { return popupArg_; }
  void DoWork();
  void Clear();
  // The present scene is being left. Only a move that leads to the next one goes on.
  void leaveFor(SceneKind nextScene);

  // With `showErrorLog` the player is told why not, except for a code that leads nowhere.
  static bool CanMove(Move type, bool showErrorLog);
  static bool ProcessCanMove(Move type) { return CanMove(type, true); }
  static bool ProcessCanMove(int32_t placeId) { return CanMove(GetMoveType(placeId), true); }
  static Move GetMoveType(int32_t placeId);
  static SceneKind GetTargetScene(Move type);  // SCENE_NONE for a code that leads nowhere

  static engine::Ref<engine::Object> currentScreen();

 private:
  void SetIDFromMoveType(Move moveType);
  void setOut(Move moveType);

  int32_t id_ = 0;                  // of the place that the pending move leads to
  SceneKind from_ = 0, scene_ = 0;  // the scenes in which it began, and that it has changed to
  TYPE type_ = NONE;
  std::string toastMessage_;
  bool isGuide_ = false;
  std::any popupArg_;
};

// A feature's share of one code.
struct Shortcut {
  struct Steps {
    // Whether the move may start; else the player is told that it can't be used now.
    bool (*isOpen)() = nullptr;
    void (*arrive)() = nullptr;  // in the code's scene, in place of opening its popup
  };
  Shortcut(DirectMoveManager::Move code, Steps steps);
};

// Calls a method of the screen that is shown, or of a part of it, if that is there.
template <class Screen, class Result, class... Parameters>
void onScreen(Result (Screen::*method)(Parameters...), std::type_identity_t<Parameters>... values) {
  if (const auto root = DirectMoveManager::currentScreen())
    if (const auto screen = root->template inChildren<Screen>(true)) (screen.get()->*method)(values...);
}
