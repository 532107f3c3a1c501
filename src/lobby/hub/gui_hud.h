// The strip at the top right of every screen between the login and the match: what the player can pay with,
// the line to the server, the chat and the settings. It stands beside the screens and outlasts their changes.
#pragma once

#include "ui/ui_root_ex.h"

struct WALLET_INFO;
enum class Purses;

class GUIhud : public UIRootEx {
 public:
  static GUIhud* current();  // null where there is none
  static GUIhud* MakeHud();  // null in the match and the world run
  static void UpdateBaseHud();
  static void DestroyBaseHud();
  static void SetActiveHUD(bool isShown);  // a screen that hides it shows it again itself
  static void UpdateHudChat(std::string_view msg);
  static void UpdateHudGuildChat(std::string_view msg);

  void Initialize() override;
  void lateUpdate() override;
  void SetWalletInfo(const WALLET_INFO& walletInfo);
  void UpdateLatency(int64_t latency);
  void RefreshAds();
  void SetChatLabel(std::string_view msg);
  void SetGuildNotice(std::string_view msg);

 private:
  void bindButtons();
  void show(Purses asked);
  engine::Routine InvokeRefreshAdsList(int64_t time);
  engine::Routine CoCloseGuildNotice();
  engine::Routine CoCloseChat();

  Bound<engine::Object> panel_{this, "AnchorTopRight/Panel"};
  Bound<engine::Object> diamondGo_{this, "AnchorTopRight/Panel/diamond"};
  Bound<engine::Object> goGuildNotice_{this, "AnchorTopRight/Panel/NoticeGuild"};
  Bound<widget::Label> lblChat_{this, "AnchorTopRight/Panel/Notice/label"};
  Bound<widget::Sprite> ping_{this, "AnchorTopRight/Panel/ping", mayBeMissing};
  bool isOutdated_ = false;
};
