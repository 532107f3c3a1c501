// The controller of a screen of the collection: characters, dice, equipment, skill cards.
//
//   struct GoodsSceneMessage : CollectionScene {
//     void Initialize() override {
//       CollectionScene::Initialize();
//       hearDrawNews();
//       begin({"tutorial_goods_gacha", "tutorial_goods_enchant"});
//     }
//   };
#pragma once

#include "ui/scene_message_ex.h"

class CollectionScene : public SceneMessageEx {
 protected:
  // Starts the first of these that the guide's mission names. Then closes the draw, and finishes the shortcut
  // that has led here.
  void begin(std::initializer_list<std::string_view> tutorials);
  static bool isNamedByGuideMission(std::string_view tutorialName);

  // --- the screen's draw
  void hearDrawNews();  // closes the draw when its prices have changed, and tells of a mileage reward
  virtual bool isDrawOpen() const { return false; }
  virtual void closeDraw() {}
  virtual void refreshDraw() {}
};
