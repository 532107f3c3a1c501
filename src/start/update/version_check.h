// What the version server says of this build: live, under a store's review, or outdated.
#pragma once

#include "engine/routine.h"

enum class VersionVerdict { none, accepted, newClientNeeded };

// Takes a reply into the global state. `none`: it lacks something, and nothing was taken.
VersionVerdict SetVersionInfo(const std::string& reply);
engine::Task<VersionVerdict> ApplicationVersionCheck();  // asks several times
// Whether the update scene has something to do or to tell since it was left. Otherwise a login goes on, and to
// the addresses that the reply names.
bool needsUpdate(const std::string& reply);
engine::Task<bool> CheckByPassIP();  // whether this device may play during maintenance

// Texts of the reply that VersionState and PatchAddresses don't keep.
struct VersionTexts {
  std::string patch_string, patch_SiegeUrl;
  std::map<std::string, std::string> storeLinks;  // by the reply's names
};
