#include "app/patch_version.h"

#include "app/game_global.h"
#include "core/deployment.h"
#include "data/records/converted.h"
#include "engine/settings.h"
#include "platform/sdk/aes.h"
#include "platform/sdk/json.h"

using namespace StoredSettingKeys;
using engine::settings::getInt;

namespace util {

bool IsAdditionalVersion() { return global().patch_additional_version >= global().patch_version; }

bool CanAdditionalVersion() {
  return IsAdditionalVersion() && GetSavedPatchVersion() < global().patch_additional_version;
}

int32_t GetPatchVersion() {
  const int32_t announced = global().patch_version, saved = getInt(SAVED_PATCH_VERSION);
  if (!IsAdditionalVersion()) return announced;
  for (const char* key : {REQUEST_ADDITIONAL_VERSION, SAVED_ADDITIONAL_VERSION})
    if (getInt(key) > announced) return std::max(getInt(key), saved);
  return std::max(saved, announced);
}

int32_t GetSavedPatchVersion() {
  const int32_t saved = getInt(SAVED_PATCH_VERSION);
  return IsAdditionalVersion() ? std::max(saved, getInt(SAVED_ADDITIONAL_VERSION)) : saved;
}

void SetSavedPatchVersion(int32_t version) {
  if (IsAdditionalVersion()) engine::settings::setInt(SAVED_ADDITIONAL_VERSION, version);
  engine::settings::setInt(SAVED_PATCH_VERSION, version);
  engine::settings::remove(REQUEST_ADDITIONAL_VERSION);
}

void ForgetAdditionalVersion() {
  if (GetPatchVersion() == global().patch_version) return;
  for (const char* key : {REQUEST_ADDITIONAL_VERSION, SAVED_ADDITIONAL_VERSION, SAVED_PATCH_VERSION})
    engine::settings::remove(key);
}

std::optional<std::string> decode_data(std::string_view input) {
  return aes::decryptByPhrase(input, deployment().text("version_key"), deployment().text("version_iv"));
}

std::string plainVersionReply(const std::string& reply) {
  return reply.find("client_version") != reply.npos ? reply : decode_data(reply).value_or("");
}

std::optional<int32_t> announcedPatchVersion(const std::string& plainReply) {
  const Tessly::Json root = Tessly::Json::parse(plainReply);
  return data::integer(root[global().isLive ? "live" : "review"]["patch_version"].text());
}

}  // namespace util
