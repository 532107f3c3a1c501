// What covers the screen while the program waits for an answer. Part of PopupManager.
#pragma once

struct WaitOverlays {
  static void SetLockPacketLoadingImage(bool shown);  // of a WaitLock's overlay

  static void ShowWaitShopPopup();  // while one shop of draws takes the place of another
  static void HideWaitShopPopup();
};
