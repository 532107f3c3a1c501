// What covers the screen while the program waits for an answer. Part of PopupManager.
#pragma once

struct WaitOverlays {
  // While a request must be answered first. Each one that waits also locks the input; the overlay stays until
  // the last of them is over.
  static void ShowWaitLockPacket();
  static void HideWaitLockPacket();
  static void SetLockPacketLoadingImage(bool shown);

  static void ShowWaitShopPopup();  // while something is being bought
  static void HideWaitShopPopup();
};
