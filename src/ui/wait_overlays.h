// What covers the screen while the program waits for an answer. Part of PopupManager.
#pragma once

struct WaitOverlays {
  // For a request that must be answered before anything else. Each call also locks the input; the overlay
  // stays until the last request is over.
  static void ShowWaitLockPacket();
  static void HideWaitLockPacket();
  static void SetLockPacketLoadingImage(bool shown);

  static void ShowWaitShopPopup();  // while something is being bought
  static void HideWaitShopPopup();
};
