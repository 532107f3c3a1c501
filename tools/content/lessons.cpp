// "content/tutorials/<name>.json" is the lesson of that name (src/tutorial/lessons/tutorial_phase.h). Every
// text that one of its phases says has to be there.
#include <boost/algorithm/string/join.hpp>
#include <boost/json/parse.hpp>
#include <boost/json/serialize.hpp>

#include "content/output.h"

namespace content {

namespace {

using Keys = std::set<std::string, std::less<>>;

void check(const Output& output, const fs::path& file, const std::string& json, const Keys& keys) {
  static const std::set<std::string, std::less<>> speaking{"SHOW_DIALOGUE", "SHOW_DIALOGUE_FLIP",
                                                           "SHOW_DIALOGUE_GUIDE", "MISSION_START"};
  boost::system::error_code error;
  const boost::json::value lesson = boost::json::parse(json, error);
  if (error) throw Problem(output.shortName(file) + ": " + error.message());
  if (!lesson.is_array()) throw Problem(output.shortName(file) + ": is no list of phases");
  for (const auto& phase : lesson.get_array()) {
    const auto* type = phase.is_object() ? phase.get_object().if_contains("type") : nullptr;
    if (type == nullptr || !type->is_string())
      throw Problem(output.shortName(file) + ": a phase has no type: " + serialize(phase));
    const auto* args = phase.get_object().if_contains("args");
    if (!speaking.contains(std::string_view(type->get_string())) || args == nullptr || !args->is_array())
      continue;
    const auto& words = args->get_array();
    const bool isKnown = words.empty() || std::ranges::any_of(words, [&](const auto& one) {
                           return one.is_string() && keys.contains(std::string_view(one.get_string()));
                         });
    if (!isKnown)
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
