#include "engine/clip.h"

#include <pugixml.hpp>

#include "engine/budget.h"
#include "engine/call.h"
#include "engine/numbers.h"
#include "engine/repeated.h"
#include "engine/text_error.h"

namespace engine {

namespace {

const std::string_view wrapNames[] = {"once", "loop"};
constexpr size_t largest = 4 << 20;     // a clip on its own
constexpr size_t lettersOfTrack = 100;  // what a track takes besides its keys
constexpr size_t mostPoses = 100'000;   // tracks for each event, which sees the pose of its own time

float seconds(const pugi::xml_attribute& attribute) {
  if (const auto number = exactNumber<float>(attribute.value())) return *number;
  throw std::invalid_argument(std::string(attribute.name()) + "=\"" + attribute.value() + "\": no time");
}

void parseEvent(const pugi::xml_node& element, Clip& clip) {
  const std::string method = element.attribute("method").value();
  if (method.empty()) throw std::invalid_argument("an event names no method");
  if (!element.attribute("time"))
    throw std::invalid_argument("event " + method + " has no time: time=\"0.2\"");
  clip.events.push_back(
      {seconds(element.attribute("time")), method, parseArgument(element.attribute("argument").value())});
}

void parseTracks(const pugi::xml_node& element, Clip& clip, Budget& budget) {
  const std::string path = element.attribute("path").value();
  const auto names = repeated(path, budget);
  for (const pugi::xml_attribute& attribute : element.attributes()) {
    const std::string field = attribute.name();
    if (field == "path") continue;
    // A switch flips at its key, not halfway there.
    const std::string keys = std::string(field == "active" ? "step " : "") + attribute.value();
    budget.take(names.size() * (path.size() + keys.size() + lettersOfTrack));
    try {
      const std::vector<Curve> parts = Curve::parseParts(keys);
      for (const auto& [name, choice] : names) clip.tracks.push_back({name == "." ? "" : name, field, parts});
    } catch (const std::invalid_argument& problem) {
      throw std::invalid_argument(path + ' ' + field + "=\"" + attribute.value() + "\": " + problem.what());
    }
  }
}

}  // namespace

ClipPtr Clip::parse(const pugi::xml_node& element, ptrdiff_t* readsAt) {
  Budget budget(largest);
  return parseClip(element, budget, readsAt);
}

ClipPtr parseClip(const pugi::xml_node& element, Budget& budget, ptrdiff_t* readsAt) {
  auto clip = std::make_shared<Clip>();
  clip->name = element.attribute("name").value();
  const std::string wrap = element.attribute("wrap").as_string("once");
  const auto known = std::find(std::begin(wrapNames), std::end(wrapNames), wrap);
  if (known == std::end(wrapNames)) throw std::invalid_argument("wrap=\"" + wrap + "\": once or loop");
  clip->wrap = static_cast<Wrap>(known - wrapNames);
  for (const pugi::xml_node& child : element.children()) {
    const std::string_view kind = child.name();
    budget.take(kind.size());
    if (readsAt != nullptr) *readsAt = child.offset_debug();
    if (kind == "event")
      parseEvent(child, *clip);
    else if (kind == "move")
      parseTracks(child, *clip, budget);
    else if (child.type() == pugi::node_element)
      throw std::invalid_argument("a clip has no <" + std::string(kind) + ">: move or event");
  }
  if (clip->events.size() * (clip->tracks.size() + 1) > mostPoses)
    throw std::invalid_argument("the clip has too many events");
  std::ranges::stable_sort(clip->events, {}, &Clip::Event::time);
  float end = clip->events.empty() ? 0 : clip->events.back().time;
  for (const Clip::Track& track : clip->tracks)
    for (const Curve& part : track.parts) end = std::max(end, part.end());
  clip->length = element.attribute("length") ? seconds(element.attribute("length")) : end;
  if (!clip->events.empty() && clip->events.back().time > clip->length)
    throw std::invalid_argument("event " + clip->events.back().method + " comes after the clip's end");
  return clip;
}

ClipPtr Clip::parse(std::string_view text) {
  pugi::xml_document document;
  const pugi::xml_parse_result result = document.load_buffer(text.data(), text.size());
  if (!result) throw TextError(result.description(), lineOf(text, result.offset));
  ptrdiff_t at = 0;
  try {
    return parse(document.document_element(), &at);
  } catch (const std::invalid_argument& error) {
    throw TextError(error.what(), lineOf(text, at));
  }
}

}  // namespace engine
