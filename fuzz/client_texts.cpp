// Gives a text to all who read a whole one from outside: the bundle list, the version server's reply, match records.
#include "data/records/match_log.h"
#include "data/records/received_json.h"
#include "engine/log_output.h"
#include "engine/world.h"
#include "engine/zip.h"
#include "fuzz/client_kind.h"
#include "fuzz/limits.h"
#include "start/update/patch_list.h"
#include "start/update/version_check.h"

namespace {

const ClientKind texts{"texts", [](std::string_view input) {
                         const std::string text(input);
                         const TimeLimit limit(2);
                         engine::World world;
                         data::readJson(text, data::smallJson);
                         readMatchLog({text, text});
                         readPatchList(text.starts_with("PK")
                                           ? text
                                           : engine::Zip::pack(std::array{engine::Zip::File{"list", text}}));
                         // It would be fetched at once.
                         if (text.find("title_image") == text.npos) SetVersionInfo(text);
                         engine::forgetWhatWasLoggedOnce();
                       }};

}  // namespace
