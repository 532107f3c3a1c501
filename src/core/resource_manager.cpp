#include "core/resource_manager.h"

#include "core/bundles.h"
#include "core/program_state.h"
#include "core/stored_setting_keys.h"
#include "engine/assets.h"
#include "engine/log.h"
#include "engine/settings.h"
#include "engine/world.h"
#include "widgets/font.h"

namespace {

struct Language {
  std::string_view inFiles, inAddresses;
};
constexpr Language languages[] = {{"kr", "ko"}, {"en", "en"}, {"jp", "ja"}, {"cs", "zh"}, {"ct", "zt"},
                                  {"vi", "en"}, {"th", "en"}, {"id", "en"}, {"ms", "en"}, {"ru", "en"}};

const Language& language(int32_t type) {
  using Types = ResourceManager::LANGUAGE_TYPE;
  return languages[type >= 0 && type < Types::LT_MAX ? type : Types::LT_ENGLISH];
}

int32_t current = ResourceManager::LANGUAGE_TYPE::LT_KOREAN;
const ProgramState forgotten{[] {
  current = ResourceManager::LANGUAGE_TYPE::LT_KOREAN;
  widget::Font::setLanguage({});
}};

}  // namespace

int32_t ResourceManager::LangType() { return current; }

void ResourceManager::UseStoredLanguage() {
  const std::string stored = engine::settings::getText(StoredSettingKeys::LOCAL_LANGUAGE, "en");
  const auto* found = std::ranges::find(languages, stored, &Language::inFiles);
  current =
      found == std::end(languages) ? LANGUAGE_TYPE::LT_ENGLISH : static_cast<int32_t>(found - languages);
  widget::Font::setLanguage(util::GetResourceLanguage());
}

void ResourceManager::SetLangType(int32_t langType) {
  current = langType >= 0 && langType <= LANGUAGE_TYPE::LT_MAX ? langType : LANGUAGE_TYPE::LT_KOREAN;
  engine::settings::setText(StoredSettingKeys::LOCAL_LANGUAGE, GetLanguage(current));
  widget::Font::setLanguage(util::GetResourceLanguage());
}

std::string_view ResourceManager::GetLanguage(int32_t langType) { return language(langType).inFiles; }
std::string_view ResourceManager::GetURLLangType(int32_t langType) { return language(langType).inAddresses; }

std::string_view ResourceManager::GetFont(bool isNull) {
  using Types = LANGUAGE_TYPE;
  constexpr std::string_view everyLetter = "ExcludeAssetBundle/Font/arialuni";
  const bool chinese = current == Types::LT_CHINESE || current == Types::LT_TAIWAN;
  if (engine::World::exists() && engine::World::current().sceneName() == "scene_update")
    return chinese ? everyLetter : "ExcludeAssetBundle/Font/arial";
  if (isNull) return everyLetter;
  if (current == Types::LT_JAPANESE) return "Font_TTF/font_tessly_jp";
  if (chinese) return current == Types::LT_CHINESE ? "Font_TTF/font_tessly_cs" : "Font_TTF/font_tessly_ct";
  return "Font_TTF/font_tessly";
}

bool ResourceManager::Has(std::string_view path) { return !path.empty() && engine::assets::exists(path); }

bool ResourceManager::HasBytes(std::string_view path) { return !path.empty() && util::hasDataFile(path); }

std::optional<std::vector<uint8_t>> ResourceManager::LoadByte(std::string_view path, std::string_view ext) {
  auto bytes = util::readDataFile(path, ext);
  if (!bytes) engine::logError("LoadByte: " + util::GetBytesPath(path, ext) + " null");
  return bytes;
}

int32_t util::GetResourceLangType() {
  using Types = ResourceManager::LANGUAGE_TYPE;
  return current >= Types::LT_VIETNAMESE ? Types::LT_ENGLISH : current;
}

std::string_view util::GetResourceLanguage() { return ResourceManager::GetLanguage(GetResourceLangType()); }
