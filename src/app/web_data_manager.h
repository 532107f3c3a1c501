// What the web services have told of the lobby's offers, guides and rankers. A request that fails leaves the
// list of its kind as it was. What a look-up points to holds until the next reply of that kind.
#pragma once

#include <map>
#include <optional>

#include "core/game_state.h"
#include "data/records/banners.h"
#include "data/records/kinds.h"
#include "data/records/rows_collection.h"
#include "data/records/web_mall.h"
#include "data/records/web_ranking.h"
#include "engine/routine.h"

struct WeekWinningItem {
  int32_t ItemType = 0, ItemGroup = 0, TotalWinRates = 0;
  std::string Descstring;
};

class WebDataManager {
 public:
  static WebDataManager& instance() { return gameState<WebDataManager>(); }

  // clang-format off
  struct ImageType {
    enum Type : int32_t {
      BannerVIP = 10001, BannerLimit, BannerIAP, GachaCharacter = 20001, GachaSkill, GachaGoods,
      MissionBanner = 30001, PeriodMissionBanner, PurchaseMissionBanner, LobbyPPLLarge = 40001, LobbyPPLSmall1,
      LobbyPPLSmall2, UserGuidePopup = 50001, UrgentPopupStore = 60001, EscalationMall = 70001, MonthlyGem,
      MonthlyGem_3Days, LandmarkGacha = 80001
    };
  };
  // clang-format on
  static int32_t GetImageType(int32_t mallType, int32_t index);  // of a mall's slot

  // --- loading; all but the last can be waited for
  engine::Pending LoadPromotionCharacterInfo();
  engine::Pending SendMiscPostDisplayImageList();
  engine::Pending SendGetSkillMixHottime();
  engine::Pending SendMyCardPackRank();
  engine::Pending SendItemGetInfo();
  engine::Pending SendUserGuidePopup();
  void SendGetLadderRankerInfo(int32_t season, int32_t round);  // also loads their names

  // --- look-ups
  bool IsPromotionCharacterShowTime() const;
  const MISC_DISPLAY_IMAGE_INFO* GetDisplayImageInfo(int32_t imageType, int32_t productId) const;
  const ITEM_GET_INFO* GetItemGetInfo(ItemKind itemType, int32_t itemInfoID) const;
  void InitUserGuidePopupGroup(const std::vector<USER_GUIDE_POPUP>& popups);
  const std::vector<USER_GUIDE_POPUP>* GetUserGuidePopupGroupList(int32_t group) const;
  int32_t EscalationMallInfoCount() const { return int32_t(_mapEscalationMallInfo.size()); }
  const ESCALATION_MALL_INFO* GetEscalationMallInfoByGroup(int32_t group) const;  // the next one to be bought
  static bool IsInTime(const ESCALATION_MALL_INFO& info);
  int32_t GetSkillCardWinningRate(int32_t type) const;
  int32_t GetGoodsWinningRate(int32_t type) const;

  std::vector<PromotionCharacterInfo> _lstPromotionCharacterInfo;
  std::vector<MISC_DISPLAY_IMAGE_INFO> _lstMiscDisplayImageInfo;
  std::vector<SKILLCARD_MIX_HOTTIME_INFO> _lstSkillMixHottime;
  std::vector<MISC_MYCARD_PACK_RANK_INFO> _lstMyCardPackRankInfo;
  std::vector<ITEM_GET_INFO> _lstItemGetInfo;
  std::vector<USER_GUIDE_POPUP> _lstUserGuidePopup;
  std::optional<LadderRankerInfo> _ladderRankerInfo;  // none while it is asked for, and out of season

  // --- filled by the shops' own requests
  std::map<int32_t, std::vector<ESCALATION_MALL_INFO>> _mapEscalationMallInfo;  // by group, as they came
  std::vector<ESCALATION_MALL_BUY_INFO> _lstEscalationMallBuyInfo;
  std::vector<EVENT_SHOP_BUY_INFO> _lstEventShopBuyInfo;
  std::vector<WeekWinningItem> _lstSkillWinningInfo, _lstGoodsWinningInfo;

 private:
  std::map<int32_t, std::vector<USER_GUIDE_POPUP>> dicUserGuidePopupGroup_;
};
