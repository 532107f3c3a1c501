// The screen, the template and the usual first steps of every scene that the lobby leads to. A controller
// names only its scene, and adds what is its own:
//
//   struct ShopSceneMessage : CataloguedScene {
//     ShopSceneMessage() : CataloguedScene(SCENE::SCENE_SHOP) {}
//     void Initialize() override {
//       on<P_GC_BUY_ITEM>(*this, &ShopSceneMessage::bought);
//       CataloguedScene::Initialize();
//       Entry();
//     }
//   };
#pragma once

#include "app/scene_kind.h"
#include "ui/scene_message_ex.h"

// The offer that may open by itself at the entry of a scene, unless a shortcut has led there. The stores
// register theirs.
struct EntryOffer {
  explicit EntryOffer(void (*offer)()) { make = offer; }
  inline static void (*make)() = nullptr;
};

class CataloguedScene : public SceneMessageEx {
 public:
  void Initialize() override;
  bool ProcessTutorial(std::string_view tutorialName) override;
  bool ProcessTutorialLocal(std::string_view tutorialName) override;

 protected:
  explicit CataloguedScene(SceneKind scene);
  // Finishes the shortcut that has led here; without one a store may make its offer.
  static void Entry();

 private:
  unsigned steps_;
};
