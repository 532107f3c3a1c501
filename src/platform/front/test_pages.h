// For tests: the addresses of the web pages that the platform was asked to open, in their order.
#pragma once

#include "platform/desktop/back_end.h"

inline std::vector<std::string> pagesOpened() {
  std::vector<std::string> addresses;
  for (const desktop::Call& call : desktop::heard("CommonPlugin.ShowWebviewByUI"))
    addresses.push_back(call.text(1));
  return addresses;
}
