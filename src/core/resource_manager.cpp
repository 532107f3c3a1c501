/*
 * Keeps the language in one variable and finds fonts and files. The language is Korean until
 * UseStoredLanguage or SetLangType runs. Both also tell the fonts which language to use, and that
 * is the one with art, so it can be English while the chosen one differs.
 */
#include "core/resource_manager.h"

#include "core/bundles.h"
#include "core/language.h"
#include "core/program_state.h"
#include "engine/assets.h"
#include "engine/log.h"
#include "engine/world.h"
#include "widgets/font.h"

namespace {

int32_t current = ResourceManager::LANGUAGE_TYPE::LT_KOREAN;
const ProgramState forgotten{[] {
  current = ResourceManager::LANGUAGE_TYPE::LT_KOREAN;
  widget::Font::setLanguage({});
}};

}  // namespace

int32_t ResourceManager::LangType() { return current; }

void ResourceManager::UseStoredLanguage() {
  const std::string stored = storedLanguage;
  // The loop does its work in its head: it stops at the language whose name in files is the stored
  // one, or at LT_MAX when none fits.
  for (current = 0; current < LANGUAGE_TYPE::LT_MAX && GetLanguage(current) != stored;) ++current;
  if (current == LANGUAGE_TYPE::LT_MAX) current = LANGUAGE_TYPE::LT_ENGLISH;
  widget::Font::setLanguage(util::GetResourceLanguage());
}

void ResourceManager::SetLangType(int32_t langType) {
  // A number out of range becomes Korean here, not English as above.
  current = langType >= 0 && langType <= LANGUAGE_TYPE::LT_MAX ? langType : LANGUAGE_TYPE::LT_KOREAN;
  storedLanguage.set(std::string(GetLanguage(current)));
  // Has to follow the change of current, which GetResourceLanguage reads.
  widget::Font::setLanguage(util::GetResourceLanguage());
}

std::string_view ResourceManager::GetLanguage(int32_t langType) { return Language::of(langType).inFiles; }
std::string_view ResourceManager::GetURLLangType(int32_t langType) {
  return Language::of(langType).inAddresses;
}

std::string_view ResourceManager::GetFont(bool isNull) {
  if (engine::World::exists() && engine::World::current().sceneName() == "scene_update")
    return Language::current().fontOfUpdate;
  return isNull ? "ExcludeAssetBundle/Font/arialuni" : Language::current().font;
}

bool ResourceManager::Has(std::string_view path) { return !path.empty() && engine::assets::exists(path); }

bool ResourceManager::HasBytes(std::string_view path) { return !path.empty() && util::hasDataFile(path); }

std::optional<std::vector<uint8_t>> ResourceManager::LoadByte(std::string_view path, std::string_view ext) {
  auto bytes = util::readDataFile(path, ext);
  // A failure is logged and still returned as an empty optional, so callers have to look before
  // they use the bytes.
  if (!bytes) engine::logError("LoadByte: " + util::GetBytesPath(path, ext) + " null");
  return bytes;
}

int32_t util::GetResourceLangType() {
  using Types = ResourceManager::LANGUAGE_TYPE;
  return current < Types::LT_MAX && Language::current().hasArt ? current : Types::LT_ENGLISH;
}

std::string_view util::GetResourceLanguage() { return ResourceManager::GetLanguage(GetResourceLangType()); }
