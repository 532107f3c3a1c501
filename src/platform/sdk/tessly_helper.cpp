#include "platform/sdk/tessly_helper.h"

#include "core/deployment.h"
#include "core/language.h"
#include "core/resource_manager.h"
#include "engine/log.h"
#include "platform/sdk/aes.h"
#include "platform/sdk/json.h"

namespace {

std::optional<aes::Cipher> accountCipher() {
  const aes::Cipher cipher{deployment().text("account_key"), deployment().text("account_iv")};
  if (cipher.isUsable()) return cipher;
  if (!cipher.key.empty() || !cipher.iv.empty())
    engine::logErrorOnce("account_key and account_iv must be 32 hexadecimal digits each");
  return std::nullopt;
}

}  // namespace

// `GetURLLangType` tells the language of the game's own pages, which is English from Vietnamese on. The
// platform's pages have these languages, under the codes that also stand in file names.
std::string_view TesslyHelper::languageCode(int32_t langType) {
  const Language& language = Language::of(langType);
  return language.hasArt ? language.inAddresses : language.inFiles;
}

std::string TesslyHelper::TesslyLanguage() { return std::string(languageCode(ResourceManager::LangType())); }

std::string_view TesslyHelper::NoticeLanguage() { return Language::ofArt().inNotices; }

std::string TesslyHelper::noticeText(std::string_view content) {
  const Tessly::Json texts = Tessly::Json::parse(content);
  for (const std::string_view language : {NoticeLanguage(), std::string_view("EN")})
    if (std::string text = texts[language].text(); !text.empty()) return text;
  return {};
}

std::string TesslyCrypto::AESEncrypt(std::string_view input) {
  const auto cipher = accountCipher();
  return cipher ? cipher->encrypt(input) : "";
}

std::string TesslyCrypto::AESDecrypt(std::string_view input) {
  const auto cipher = accountCipher();
  return cipher ? cipher->decrypt(input).value_or("") : "";
}
