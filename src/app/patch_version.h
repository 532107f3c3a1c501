// Which version of the bundles is wanted, and which is on the device; deciphers the version server's reply.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "core/saved.h"

namespace StoredSettingKeys {
inline const DeviceSaved<int32_t> SAVED_PATCH_VERSION{"LAST_VERSION"};  // 0: never patched
// The version of the optional download that the player has agreed to.
inline const DeviceSaved<int32_t> REQUEST_ADDITIONAL_VERSION{"REQUEST_ADDITIONAL_VERSION"};
inline const DeviceSaved<int32_t> SAVED_ADDITIONAL_VERSION{"SAVED_ADDITIONAL_VERSION"};
// Versions of the data archive on the device, and of the one that is unpacked.
inline const DeviceSaved<int32_t> LAST_VERSION_BYTES{"LAST_VERSION_BYTES"}, SAVE_BYTES{"SAVE_BYTES"};
inline const DeviceSaved<bool> CHANGE_LOCAL{"CHANGE_LOCAL"};  // the player has changed the language
// Check for a new version before the next login.
inline const DeviceSaved<bool> CHECK_BUNDLE_VERSION{"CHECK_BUNDLE_VERSION"};
}  // namespace StoredSettingKeys

// How much the optional download is, as the last update has found.
inline const DeviceSaved<int64_t> additionalDownloadBytes{"ADDITIONAL_DOWNLOAD_BYTES"};

namespace util {

bool IsAdditionalVersion();   // the server offers an optional download
bool CanAdditionalVersion();  // there is an optional download that the device lacks
int32_t GetPatchVersion();    // names the content server's folder
int32_t GetSavedPatchVersion();
void SetSavedPatchVersion(int32_t version);
void ForgetAdditionalVersion();  // what everybody has is wanted again

// Base64 of AES-256 in CBC, by the deployment's "version_key" and "version_iv". None for anything else.
std::optional<std::string> decode_data(std::string_view input);
// The reply deciphered, unless it is plain already. Empty when that fails.
std::string plainVersionReply(const std::string& reply);
// The version of the bundles that the plain reply names for the servers in use.
std::optional<int32_t> announcedPatchVersion(const std::string& plainReply);

}  // namespace util
