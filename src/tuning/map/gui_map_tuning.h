// The season's board: its cities with what the player has built into them, and the way to landmarks and
// missions. While a landmark is being placed, the cities that can take it stand out.
#pragma once

#include "ui/ui_root_ex.h"

struct ITEM_LANDMARK;
struct USER_ITEM_LANDMARK;

// What the popup of a block is told.
struct EnhanceArg {
  int32_t _blockId = -1;
  engine::Ref<engine::Object> _goBlock;
};

class GUIMapTuning : public UIRootEx {
 public:
  static engine::Ref<GUIMapTuning> current();  // none while another screen is shown

  void Initialize() override;
  void Release() override;
  void lateUpdate() override { fitBoard(); }  // the window may be resized

  void SetLobbyNormalState();
  void SetLandmarkEquipState(const ITEM_LANDMARK& itemLandmark, const USER_ITEM_LANDMARK& userItemLandmark);
  void RefreshBlockEnhanceInfo(int32_t blockId);
  engine::Routine CoLandmarkGachaDirection(bool isExistRare);
  void SkipLandmarkGachaDirection();
  void showLandmarkMark();  // whether the player has landmarks that the list has not shown yet

 private:
  enum class EMapTuningState { Normal, EquipLandmark };
  struct City {
    engine::Ref<engine::Object> block;
    engine::Vec3 place;
    // Made when they are first shown.
    engine::Ref<engine::Object> icon = {};  // what is built there
    engine::Ref<engine::Object> line = {};  // says that the landmark can be placed there

    void placeMarks() const;
  };

  void wire();
  void fitBoard();
  void numberBlocks();
  void registerCity(int32_t id, engine::Object& block);
  engine::Ref<engine::Object> addTouch(engine::Object& block) const;
  void tapBlock(int32_t id);
  void UpdateBlockEnhanceInfo(int32_t id, City& city);
  void showLandmark(engine::Object& icon, engine::Object& mount, int32_t landmarkId) const;
  void showIdleEffect(engine::Object& mount, int32_t grade) const;
  void showCities();
  void showMapLevel();
  void showGachaMark();
  engine::Routine UpdateMissionNewIcon();
  void showSeason();
  void leavePlacing();
  void raiseFinishedCities();
  void turnInfo(const char* clip);

  template <class T>
  using Part = Bound<T>;
  using Object = engine::Object;
  Part<Object> blocks_{this, "Anchor/map/MapData/Blocks"}, enhanceInfo_{this, "Anchor/enhanceInfo"},
      bottom_{this, "Anchor_bottom"}, backButton_{this, "AnchorTopLeft/title_title/btn_back"},
      title_{this, "AnchorTopLeft/title_title/title_window"},
      guideButton_{this, "AnchorTopLeft/title_title/btn_guide"}, guidePage_{this, "AnchorTopRight/btn_guide"},
      notice_{this, "Anchor_top/pivot_02"}, guide_{this, "Anchor/Guide"};
  Part<widget::Label> mapLevel_{this, "Anchor_bottom/map_level/Label_Level"};
  Part<Object> gacha_{this, "Anchor_bottom/group_btn/btn_gacha"},
      landmark_{this, "Anchor_bottom/group_btn/btn_landmark"},
      mission_{this, "Anchor_bottom/group_btn/btn_mission"},
      gachaNew_{this, "Anchor_bottom/group_btn/btn_gacha/new"},
      landmarkNew_{this, "Anchor_bottom/group_btn/btn_landmark/new"},
      missionNew_{this, "Anchor_bottom/group_btn/btn_mission/new"};

  Part<Object> panel_{this, "AnchorBottomRight/Equip_Landmark"},
      info_{this, "AnchorBottomRight/Equip_Landmark/landmark_info"},
      cancel_{this, "AnchorBottomRight/Equip_Landmark/btn_cancel_equip"},
      card_{this, "AnchorBottomRight/Equip_Landmark/landmark/card"},
      openInfo_{this, "AnchorBottomRight/Equip_Landmark/landmark_info/disabled/btn_landmarkinfo"},
      closeInfo_{this, "AnchorBottomRight/Equip_Landmark/landmark_info/enable/btn_landmarkinfo"};
  Part<widget::Label> ability_{
      this, "AnchorBottomRight/Equip_Landmark/landmark_info/enable/Scroll View/landmark_info/unique_desc"},
      condition_{
          this,
          "AnchorBottomRight/Equip_Landmark/landmark_info/enable/Scroll View/landmark_info/active_desc"};

  Part<Object> direction_{this, "Anchor_top/MAPTUNING_GACHA_DIRECTION"},
      directionClips_{this, "Anchor_top/MAPTUNING_GACHA_DIRECTION/Landmark_Gacha"},
      skipArea_{this, "Anchor_top/MAPTUNING_GACHA_DIRECTION/art_cam_2/AnchorTop/Skip"},
      skip_{this, "Anchor_top/MAPTUNING_GACHA_DIRECTION/art_cam_2/AnchorTop/btn_skip"};

  float fittedHeight_ = 0;
  EMapTuningState curState_ = EMapTuningState::Normal;
  std::map<int32_t, City> cities_;  // by their number
  const ITEM_LANDMARK* landmarkEquipInfo_ = nullptr;
  BackButtonController::Item landmarkEquipBackButtonItem_, landmarkGachaDirectionBackButtonItem_;
};
