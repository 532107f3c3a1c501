#include "match/script/match_script.h"

#include <ranges>

#include "core/time_manager.h"
#include "net/messages/match_snapshot.h"
#include "net/messages/message_registry.h"

namespace {

constexpr std::string_view blanks = " \t\r";

std::string_view takeUntil(std::string_view& text, std::string_view ends) {
  const std::string_view taken = text.substr(0, text.find_first_of(ends));
  text.remove_prefix(taken.size());
  return taken;
}

const MessageKind* kindNamed(const std::string& name, std::string_view direction) {
  for (const MessageKind* kind : allMessageKinds())
    if (kind->id != 0 && kind->walk &&
        (kind->name == "P_" + name || kind->name == "P_" + std::string(direction) + '_' + name))
      return kind;
  return nullptr;
}

std::vector<std::pair<std::string, std::string>> fieldsOf(const MessageKind& kind, PACKET_BASE& message) {
  std::vector<std::pair<std::string, std::string>> fields;
  const data::NamedFields::Each each = [&](const data::Field& field) {
    fields.emplace_back(field.name, field.text());
  };
  data::NamedFields walk(each);
  if (kind.walk) kind.walk(message, walk);
  return fields;
}

// As takeQuoted() reads it.
std::string inQuotes(std::string_view value) {
  std::string text = "\"";
  for (const char letter : value) {
    if (letter == '"' || letter == '\\') text += '\\';
    text += letter;
  }
  return text + '"';
}

}  // namespace

// --- a line

ScriptLine::ScriptLine(std::string_view text, int number) : number_(number) {
  for (;;) {
    text.remove_prefix(std::min(text.find_first_not_of(blanks), text.size()));
    if (text.empty() || text.front() == '#') return;
    std::string key(takeUntil(text, " \t\r="));
    if (word.empty() && key.starts_with('@')) {
      audience_ = ',' + key.substr(1) + ',';
      continue;
    }
    if (!text.starts_with('=')) {
      if (!argument.empty() || !settings_.empty()) refuse('"' + key + "\" has no value");
      std::string& unnamed = word.empty() ? word : argument;
      unnamed = std::move(key);
      continue;
    }
    if (word.empty()) refuse("nothing says what " + key + " belongs to");
    text.remove_prefix(1);
    const bool isQuoted = text.starts_with('"');
    const std::string value = isQuoted ? takeQuoted(text, key) : std::string(takeUntil(text, blanks));
    add(std::move(key), value, isQuoted);
  }
}

// What stands between the quotes. After a backslash any character stands for itself.
std::string ScriptLine::takeQuoted(std::string_view& text, const std::string& key) const {
  std::string value;
  text.remove_prefix(1);
  while (!text.empty() && text.front() != '"') {
    if (text.front() == '\\' && text.size() > 1) text.remove_prefix(1);
    value += text.front();
    text.remove_prefix(1);
  }
  if (text.empty()) refuse("the text of " + key + " does not end");
  text.remove_prefix(1);
  return value;
}

void ScriptLine::add(std::string key, std::string_view value, bool isQuoted) {
  if (!isQuoted && value.find(',') != value.npos) {
    int index = 0;
    for (const auto item : std::views::split(value, ','))
      add(key + '[' + std::to_string(index++) + ']', {item.begin(), item.end()}, false);
    return;
  }
  if (!isQuoted && (value == "true" || value == "false")) value = value == "true" ? "1" : "0";
  if (std::ranges::count(settings_, key, &Setting::key) != 0) refuse(key + " stands twice");
  settings_.push_back({std::move(key), std::string(value)});
}

void ScriptLine::refuse(const std::string& why) const {
  throw std::invalid_argument("line " + std::to_string(number_) + ": " + why);
}

bool ScriptLine::isFor(std::string_view me) const {
  return audience_.empty() || audience_.find(',' + std::string(me) + ',') != std::string::npos;
}

bool ScriptLine::isCue() const {
  return word == "tap" || word == "tapBlock" || word == "shown" || word == "hidden" || word == "never" ||
         word == "picture";
}

std::string ScriptLine::where() const {
  return "line " + std::to_string(number_) + ": " + word + ' ' + argument;
}

double ScriptLine::number() const {
  const auto value = data::real(argument);
  if (!value || !(*value >= 0 && *value <= INT32_MAX)) refuse(word + " needs a number of 0 or more");
  return *value;
}

std::string ScriptLine::takeText(std::string_view key, std::string_view fallback) {
  const auto found = std::ranges::find(settings_, key, &Setting::key);
  if (found == settings_.end()) return std::string(fallback);
  std::string value = std::move(found->value);
  settings_.erase(found);
  return value;
}

int64_t ScriptLine::take(std::string_view key, int64_t fallback) {
  const auto value = data::integer(takeText(key, std::to_string(fallback)));
  if (!value) refuse(std::string(key) + " needs a whole number");
  return *value;
}

size_t ScriptLine::lengthOf(std::string_view list) const {
  size_t length = 0;
  for (const Setting& setting : settings_) {
    std::string_view key = setting.key;
    if (!key.starts_with(std::string(list) + '[')) continue;
    key.remove_prefix(list.size() + 1);
    const int64_t index = data::integer(takeUntil(key, "]")).value_or(-1);
    if (index >= 0 && index < data::NamedFields::longestList) length = std::max<size_t>(length, index + 1);
  }
  return length;
}

void ScriptLine::fillWith(const std::function<void(data::NamedFields&)>& walk) {
  const data::NamedFields::Each each = [this](const data::Field& field) {
    const auto found = std::ranges::find(settings_, field.name, &Setting::key);
    if (found == settings_.end()) return;
    field.set(found->value);
    settings_.erase(found);
  };
  data::NamedFields fields(each);
  fields.lengthOf = [this](std::string_view list) { return lengthOf(list); };
  try {
    walk(fields);
  } catch (const std::exception& problem) {
    refuse(problem.what());
  }
}

void ScriptLine::finish() const {
  if (!settings_.empty()) refuse(word + " has no field " + settings_.front().key);
}

MessagePtr ScriptLine::message() const {
  const MessageKind* kind = kindNamed(word, "GC");
  if (!kind) refuse("there is no message " + word);
  if (!argument.empty()) refuse('"' + argument + "\" has no value");
  MessagePtr message = kind->make();
  ScriptLine rest = *this;
  for (Setting& setting : rest.settings_) {
    if (!setting.value.starts_with("now+")) continue;
    if (const auto ahead = data::integer(setting.value.substr(4)))
      setting.value = std::to_string(TimeManager::GetCurrentUTCMillisecondTime() + *ahead);
  }
  rest.fillWith([&](data::NamedFields& walk) { kind->walk(*message, walk); });
  rest.finish();
  return message;
}

bool ScriptLine::describes(const PACKET_BASE& request) const {
  if (request.type != requestAwaitedBy(*this)) return false;
  const MessageKind& kind = messageKind(request);
  const MessagePtr told = kind.make();
  told->Decoding(request.Encoding());
  ScriptLine rest = *this;
  rest.fillWith([&](data::NamedFields& walk) { kind.walk(*told, walk); });
  rest.finish();
  return scriptLineOf(*told) == scriptLineOf(request);
}

// --- the whole

namespace {

// Refuses a step that could not be taken.
void check(ScriptLine step) {
  const std::string& word = step.word;
  if (word == "await") {
    requestAwaitedBy(step);
    const MessageKind& kind = *kindNamed(step.argument, "CG");
    const MessagePtr request = kind.make();
    step.describes(*request);
  } else if (word == "snapshot") {
    P_GC_CONTINUE_DATA_INFO snapshot;
    step.fill(snapshot);
    step.finish();
  } else if (word == "wait" || word == "anew" || step.isCue()) {
    if (word == "tapBlock" || (word == "wait" && !step.argument.empty())) step.number();
    if (step.isCue() && step.argument.empty()) step.refuse(word + " needs a name");
    if (step.isCue()) step.takeText("text", "");
    step.finish();
  } else {
    step.message();
  }
}

}  // namespace

MatchScript::MatchScript(std::string_view text) {
  int number = 0;
  for (const auto part : std::views::split(text, '\n')) {
    ScriptLine line({part.begin(), part.end()}, ++number);
    const std::string& word = line.word;
    if (word.empty()) continue;
    if (word == "room" || word == "map" || word == "seat" || word == "block") {
      if (!steps.empty()) line.refuse(word + " belongs before the first message");
      head.push_back(std::move(line));
      continue;
    }
    check(line);
    steps.push_back(std::move(line));
  }
}

int32_t requestAwaitedBy(const ScriptLine& line) {
  const MessageKind* kind = kindNamed(line.argument, "CG");
  if (!kind) line.refuse("there is no request " + line.argument);
  return kind->id;
}

std::string scriptLineOf(const PACKET_BASE& message) {
  const MessageKind& kind = messageKind(message);
  const MessagePtr fresh = kind.make(), copy(kind.make());
  copy->Decoding(message.Encoding());  // what the server would read
  const auto defaults = fieldsOf(kind, *fresh);
  std::string line(kind.name.substr(2));
  for (const auto& field : fieldsOf(kind, *copy)) {
    const auto& [name, value] = field;
    if (name == "size" || name == "type" || std::ranges::count(defaults, field) != 0) continue;
    line += ' ' + name + '=' + (data::real(value) ? value : inQuotes(value));
  }
  return line;
}
