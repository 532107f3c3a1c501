#include "app/patch_version.h"

#include "app/game_global.h"
#include "core/deployment.h"
#include "data/records/converted.h"
#include "platform/sdk/aes.h"
#include "platform/sdk/json.h"

using namespace StoredSettingKeys;

namespace util {

bool IsAdditionalVersion() { return global().patch_additional_version >= global().patch_version; }

bool CanAdditionalVersion() {
  return IsAdditionalVersion() && GetSavedPatchVersion() < global().patch_additional_version;
}

int32_t GetPatchVersion() {
  const int32_t announced = global().patch_version, saved = SAVED_PATCH_VERSION;
  if (!IsAdditionalVersion()) return announced;
  for (const int32_t additional : {REQUEST_ADDITIONAL_VERSION.get(), SAVED_ADDITIONAL_VERSION.get()})
    if (additional > announced) return std::max(additional, saved);
  return std::max(saved, announced);
}

int32_t GetSavedPatchVersion() {
  const int32_t saved = SAVED_PATCH_VERSION;
  return IsAdditionalVersion() ? std::max(saved, SAVED_ADDITIONAL_VERSION.get()) : saved;
}

void SetSavedPatchVersion(int32_t version) {
  if (IsAdditionalVersion()) SAVED_ADDITIONAL_VERSION.set(version);
  SAVED_PATCH_VERSION.set(version);
  REQUEST_ADDITIONAL_VERSION.forget();
}

void ForgetAdditionalVersion() {
  if (GetPatchVersion() == global().patch_version) return;
  REQUEST_ADDITIONAL_VERSION.forget();
  SAVED_ADDITIONAL_VERSION.forget();
  SAVED_PATCH_VERSION.forget();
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
