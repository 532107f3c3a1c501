// The loading screen between the lobby and a match: a picture, a tip, and with some tips the best players. It
// outlives the scenes that it covers.
#pragma once

#include "ui/bound.h"

struct LoadingTipInfo;

class IngameLoading : public engine::Component {
 public:
  void Show();
  void ShowNationalWar();
  void ShowRun();
  void SetLoadingTip(const LoadingTipInfo& tip);

 private:
  void showEmpty();
  void showPicture(std::string_view name);
  void showBestThree(int32_t type);
  void SetSeasonRankerInfo();

  Bound<engine::Object> goPanelNormal_{this, "Camera/Panel"}, goPanelStory_{this, "Camera/Panel_story"};
  Bound<widget::Texture> texBg_{this, "Camera/Panel/icon_loading"};
  Bound<engine::Object> pivotPrefab_{this, "Camera/Panel/PivotPrefab"};
  Bound<widget::Label> lblTip_{this, "Camera/Panel/txt_tip"};
  Bound<engine::Object> goInterleagueNation_{this, "Camera/Panel/InterNation"};
  Bound<engine::Object> goInterleaguePlayer_{this, "Camera/Panel/InterPlayer"};
  Bound<engine::Object> goRankInfo_{this, "Camera/Panel/RankInfo"}, ranker_{this, "Camera/Panel/RankerInfo"};
  Bound<engine::Object> goTitleSeasonRank_{this, "Camera/Panel/RankInfo/Title_Season"};
  Bound<engine::Object> goTitleAssetRank_{this, "Camera/Panel/RankInfo/Title_Asset"};
  Bound<engine::Object> goTitleGuildRank_{this, "Camera/Panel/RankInfo/Title_Guild"};
  BoundList<engine::Object> items_{this, "Camera/Panel/RankInfo/mvp/{1..3}"};
  Bound<engine::Object> war_{this, "Camera/Panel/National_war/National_war", mayBeMissing};
  engine::Ref<engine::Object> tipTemplate_;
};
