// The strip at the top right of every screen between the login and the match: what the player can pay with,
// the line to the server, the chat and the settings. It stands beside the screens and outlasts their changes.
#pragma once

#include "ui/ui_root_ex.h"

struct WALLET_INFO;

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
  void SetWalletInfo(const WALLET_INFO& walletInfo);
  void UpdateLatency(int64_t latency);
  void RefreshAds();
  void SetChatLabel(std::string_view msg);
  void SetGuildNotice(std::string_view msg);

  // --- what it shows. A screen that changes this puts it back itself.
  void ShowMapTuningHud() {
    showPurses(usual | blockPieces);
    showTools(true);
  }
  void HideMapTuningHud() {
    showPurses(0);
    showTools(false);
  }
  void ShowTrialHud() {
    showPurses(anguish);
    showTools(true);
  }
  void ShowDefaultHUD() {
    showPurses(usual);
    showTools(true);
  }

 private:
  enum Purses { usual = 1, membership = 2, medals = 4, blockPieces = 8, anguish = 16 };
  void showPurses(int shown);
  void showTools(bool on);
  engine::Routine InvokeRefreshAdsList(int64_t time);
  engine::Routine CoCloseGuildNotice();

  Bound<engine::Object> panel_{this, "AnchorTopRight/Panel"};
  Bound<engine::Object> diamondGo_{this, "AnchorTopRight/Panel/diamond"};
  Bound<engine::Object> goGuildNotice_{this, "AnchorTopRight/Panel/NoticeGuild"};
  Bound<widget::Label> lblChat_{this, "AnchorTopRight/Panel/Notice/label"};
  Bound<widget::Sprite> ui_sprite_ping_{this, "AnchorTopRight/Panel/ping", mayBeMissing};
};
