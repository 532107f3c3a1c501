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
  void clear();
  void showPicture(std::string_view name);
  void showBestThree(int32_t type);
  void SetSeasonRankerInfo();

  Bound<engine::Object> _goPanelNormal{this, "Camera/Panel"}, _goPanelStory{this, "Camera/Panel_story"};
  Bound<widget::Texture> _texBg{this, "Camera/Panel/icon_loading"};
  Bound<engine::Object> _pivotPrefab{this, "Camera/Panel/PivotPrefab"};
  Bound<widget::Label> _lblTip{this, "Camera/Panel/txt_tip"};
  Bound<engine::Object> _goInterleagueNation{this, "Camera/Panel/InterNation"};
  Bound<engine::Object> _goInterleaguePlayer{this, "Camera/Panel/InterPlayer"};
  Bound<engine::Object> _goRankInfo{this, "Camera/Panel/RankInfo"}, ranker_{this, "Camera/Panel/RankerInfo"};
  Bound<engine::Object> _goTitleSeasonRank{this, "Camera/Panel/RankInfo/Title_Season"};
  Bound<engine::Object> _goTitleAssetRank{this, "Camera/Panel/RankInfo/Title_Asset"};
  Bound<engine::Object> _goTitleGuildRank{this, "Camera/Panel/RankInfo/Title_Guild"};
  BoundList<engine::Object> _items{this, "Camera/Panel/RankInfo/mvp/{1..3}"};
  Bound<engine::Object> war_{this, "Camera/Panel/National_war/National_war", mayBeMissing};
  engine::Ref<engine::Object> tipTemplate_;
};
