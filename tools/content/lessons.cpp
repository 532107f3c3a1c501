// "content/tutorials/<name>.json" is the lesson of that name (src/tutorial/lessons/tutorial_phase.h). Every
// text that one of its phases says has to be there.
#include <boost/algorithm/string/join.hpp>
#include <boost/json/parse.hpp>
#include <boost/json/serialize.hpp>

#include "content/output.h"

namespace content {

namespace {

using Keys = std::set<std::string, std::less<>>;

// The place of the text's key among the arguments of a phase. None if it says nothing.
std::optional<size_t> placeOfText(std::string_view type, const boost::json::array& args) {
  if (type == "SHOW_DIALOGUE" && args.size() > 1) return 2;  // in the match, after who speaks and the face
  if (type.starts_with("SHOW_DIALOGUE") && type != "SHOW_DIALOGUE_AD") return 0;
  const bool isToast = type == "GUIDE_TUTORIAL" && !args.empty() && args[0] == "TOAST";
  if (isToast || type == "SHOW_DIALOGUE_AD" || type.starts_with("MISSION_")) return 1;
  return {};
}

void check(const Output& output, const fs::path& file, const std::string& json, const Keys& keys) {
  boost::system::error_code error;
  const boost::json::value lesson = boost::json::parse(json, error);
  if (error) throw Problem(output.shortName(file) + ": " + error.message());
  if (!lesson.is_array()) throw Problem(output.shortName(file) + ": is no list of phases");
  for (const auto& phase : lesson.get_array()) {
    const auto* type = phase.is_object() ? phase.get_object().if_contains("type") : nullptr;
    if (type == nullptr || !type->is_string())
      throw Problem(output.shortName(file) + ": a phase has no type: " + serialize(phase));
    const auto* args = phase.get_object().if_contains("args");
    if (args == nullptr || !args->is_array() || args->get_array().empty()) continue;
    const auto place = placeOfText(type->get_string(), args->get_array());
    if (!place) continue;
    const auto* key = args->get_array().if_contains(*place);
    if (key == nullptr || !key->is_string() || !keys.contains(std::string_view(key->get_string())))
      throw Problem(output.shortName(file) + ": nobody has written the text of " + serialize(phase));
  }
}

}  // namespace

void makeLessons(Output& output) {
  const Keys keys = textKeys(output);
  const std::string allKeys = boost::algorithm::join(keys, "\n");
  for (const fs::path& file : output.sources("tutorials", ".json")) {
    const std::string json = readText(file), made = "Data/Tutorial/" + file.stem().string() + ".json";
    output.make({made}, json + allKeys, [&] {  // a text that is gone has every lesson checked
      check(output, file, json, keys);
      output.write(made, json);
    });
  }
}

}  // namespace content
