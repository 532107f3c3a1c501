#include "app/web_pages.h"

#include "app/device_checks.h"
#include "app/own_keys.h"
#include "core/resource_manager.h"
#include "platform/sdk/common.h"
#include "platform/sdk/tessly_helper.h"

std::string util::encryptedAccount() { return TesslyCrypto::AESEncrypt(std::to_string(ownKey())); }

std::string_view util::addressInOwnLanguage(const std::array<std::string_view, 5>& addresses) {
  const std::string_view own = addresses.at(GetResourceLangType());
  return own == "-1" ? "" : own;
}

bool util::showWebPage(const std::string& address, Tessly::Callback<> closed) {
  if (IsGooglePlayPC()) {
    OpenURL(address);
    return false;
  }
  Tessly::Common::ShowWebviewByUI(true, address, std::move(closed));
  return true;
}
