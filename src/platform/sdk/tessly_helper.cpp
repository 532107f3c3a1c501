#include "platform/sdk/tessly_helper.h"

#include "core/deployment.h"
#include "core/resource_manager.h"
#include "engine/log.h"
#include "platform/sdk/aes.h"

namespace {

std::optional<aes::Cipher> accountCipher() {
  const aes::Cipher cipher{deployment().text("account_key"), deployment().text("account_iv")};
  if (cipher.isUsable()) return cipher;
  if (!cipher.key.empty() || !cipher.iv.empty())
    engine::logErrorOnce("account_key and account_iv must be 32 hexadecimal digits each");
  return std::nullopt;
}

}  // namespace

std::string TesslyHelper::TesslyLanguage() {
  static constexpr std::array codes{"ko", "en", "ja", "zh", "zt", "vi", "th", "id", "ms", "ru"};
  const auto language = static_cast<size_t>(ResourceManager::LangType());
  return language < codes.size() ? codes[language] : "en";
}

std::string_view TesslyHelper::NoticeLanguage() {
  static constexpr std::array<std::string_view, 5> keys{"KO", "EN", "JP", "CN", "TW"};  // by LANGUAGE_TYPE
  const auto language = static_cast<size_t>(ResourceManager::LangType());
  return language < keys.size() ? keys[language] : "EN";
}

std::string TesslyCrypto::AESEncrypt(std::string_view input) {
  const auto cipher = accountCipher();
  return cipher ? cipher->encrypt(input) : "";
}

std::string TesslyCrypto::AESDecrypt(std::string_view input) {
  const auto cipher = accountCipher();
  return cipher ? cipher->decrypt(input).value_or("") : "";
}
