// The guild's headquarters: its home with the members on it (agit_map.h), and around that what the guild is
// and does. In the skin mode the player tries on other looks of the home.
#pragma once

#include "guild/headquarters/agit_map.h"
#include "guild/headquarters/agit_members.h"
#include "ui/guide_ctrl.h"
#include "ui/kit.h"

struct GuildSkinGroup;
struct P_HC_GUILD_CHAT;

class GUIAgit : public UIRootEx {
 public:
  static GUIAgit* current();  // null anywhere else

  void Initialize() override;
  void Release() override;

  void RefreshUI();
  void SetGuildCoin(bool isEnabled);  // in place of the player's purses

  void enterSkinMode();
  const GuildSkinGroup* chosenSkins();  // of the list; null without any
  void showChosenSkin();                // another group was chosen
  void ChangeAgitMap(int32_t skinID, bool isRollBack = false);

  AgitMembers members;
  bool _sendGuildEmblemSuccess = false;
  bool _isSkinState = false;

 private:
  enum class TapState { INFO, MATCH, RAID };

  void showHome();
  bool LoadAgitMap(int32_t skinID);
  void removeMaps();
  engine::Routine load();
  engine::Routine loadMembers();
  engine::Routine loadEmblems();
  engine::Routine showNewSkins();
  engine::Routine SendGuildList(bool isLock = true);
  void refreshMap();
  engine::Routine fillMap(AgitMap& map);
  void noteWhoLeft();

  enum class Panels { usual, ofSkins };
  void showPanels(Panels shown);
  engine::Routine Co_ShowSkinMode();
  engine::Routine Co_HideSkinMode();
  engine::Routine Co_ChangeAgitMap(int32_t skinID);
  engine::Routine Co_RollBackAgitMap(int32_t skinID);
  void OnButton_btn_back();
  void showSidePanel(bool open, bool atOnce = false);
  engine::Routine Co_ShowSidePanel(bool open, bool atOnce);

  void hear(const P_HC_GUILD_CHAT& said);
  engine::Routine welcome(int64_t accountSeq);

  template <class Panel>
  Panel& panel(const Bound<engine::Object>& place) {
    return place->getOrAdd<Panel>();
  }

  engine::Ref<AgitMap> agitMap_;
  std::optional<engine::Vec3> rightPlace_;  // of the panel at the right side
  int transitions_ = 0;     // the number of animations that are running; "back" does nothing meanwhile
  bool isListing_ = false;  // the members are being asked for
  std::map<int64_t, int64_t> left_;  // who went offline during this visit, and when

  Bound<engine::Object> goTitle_{this, "AnchorTopLeft/title"}, goTitleSkin_{this, "AnchorTopLeft/title_skin"};
  Bound<widget::Button> backFromSkin_{this, "AnchorTopLeft/title_skin/btn_back"};
  Bound<engine::Object> matchButton_{this, "AnchorBottom"}, goMenu_{this, "AnchorBottomLeft/menu"},
      goMenuSkin_{this, "AnchorBottomLeft/menu_skin_inven"}, goRightMenu_{this, "AnchorRight/PivotRightAni"},
      goRightMenuSkin_{this, "AnchorRight/PivotRightAni_skin"};
  Bound<engine::Object> goMove_{this, "Anchor/move_alert"};
  Bound<engine::Object> goGuildCoin_{this, "AnchorTopRight/guild_coin"};
  Bound<widget::Label> lblGuildCoin_{this, "AnchorTopRight/guild_coin/Panel/token/label"},
      lblGuildUserCoin_{this, "AnchorTopRight/guild_coin/Panel/coin/label"},
      lblGuildCommonCoin_{this, "AnchorTopRight/guild_coin/Panel/common_coin/label"};
  Bound<widget::Button> open_{this, "AnchorRight/PivotRightAni/tap/btn_guild_area/btn_guild_area_open"},
      close_{this, "AnchorRight/PivotRightAni/tap/btn_guild_area/btn_guild_area_close"};
  Bound<engine::Object> info_{this, "AnchorRight/PivotRightAni/tap/guild_donation_notice/guild_info_area"},
      donation_{this, "AnchorRight/PivotRightAni/tap/guild_donation_notice"},
      match_{this, "AnchorRight/PivotRightAni/tap/guild_match_info"},
      raid_{this, "AnchorRight/PivotRightAni/tap/guild_raid_info"};
  Tabs<TapState> tabs_{this,
                       {{TapState::INFO, "AnchorRight/PivotRightAni/tap/tap_01",
                         "AnchorRight/PivotRightAni/tap/guild_donation_notice"},
                        {TapState::MATCH, "AnchorRight/PivotRightAni/tap/tap_02",
                         "AnchorRight/PivotRightAni/tap/guild_match_info"},
                        {TapState::RAID, "AnchorRight/PivotRightAni/tap/tap_03",
                         "AnchorRight/PivotRightAni/tap/guild_raid_info"}}};
  Bound<GuideCtrl> guide_{this, "AnchorBottomLeft/Guide"};
  Bound<widget::Button> guideButton_{this, "AnchorTopLeft/btn_guide"};
};
