// The game server says one thing otherwise than the stand-in does:
//
//   GC_EXPEDITION_INFO.info.currentState = 0
//   GC_EXPEDITION_INFO.info.* = -1               a whole record
//   GC_PLAYBOX_DATA late                         behind what follows; also "left out", "twice" and "empty"
#pragma once

#include "servers/answer.h"
#include "servers/connection.h"
#include "servers/network.h"
#include "servers/servers.h"
#include "testing/contrary/changes.h"

// --- what each player says

// The registry walks no long replies of the lobby. Those that the player hears are here.
using Walk = void (*)(PACKET_BASE&, data::NamedFields&);
extern const std::map<std::string_view, Walk> longReplies;
template <class... T>
std::map<std::string_view, Walk> walksOf(std::string_view names) {
  return {{takeListed(names), visitMessage<T, data::NamedFields>}...};
}
#define WALKS_OF(...) walksOf<__VA_ARGS__>(#__VA_ARGS__)

bool isMeant(const MessageKind& kind);  // whether it is said otherwise as a whole, too
bool isMeant(const MessageKind& kind, std::string_view field);

// --- the fields

// "list[3].id" as "list[].id": the entries of a list are changed together, but for the players of a match.
inline std::string nameOf(std::string_view field) {
  std::string name;
  for (const char c : field)
    if (!name.ends_with('[') || !std::isdigit(static_cast<uint8_t>(c))) name += c;
  constexpr std::string_view seats = "playInfo[";
  if (field.starts_with(seats)) name.insert(seats.size(), field[seats.size()] == '0' ? "me" : "rival");
  return name;
}

// What may stand for "none", and for a time that is over or far away.
inline std::vector<std::string> otherValues(const data::Field& field) {
  using enum data::Field::Kind;
  if (field.kind == text) return {""};
  if (field.kind == boolean) return {"0", "1"};
  constexpr int64_t firstTime = 1'500'000'000, lastTime = 2'100'000'000;
  const int64_t now = std::atoll(field.text().c_str());
  if (now < firstTime || now > lastTime) return {"0", "-1"};
  return {"0", "-1", std::to_string(firstTime), std::to_string(lastTime)};
}

inline void set(const data::Field& field, const std::string& value) {
  try {
    field.set(field.kind == data::Field::Kind::text ? "" : value);
  } catch (const std::invalid_argument&) {  // there is no room for it
  }
}

inline void changeFields(const MessageKind& kind, PACKET_BASE& message) {
  const std::string start = std::string(kind.name.substr(2)) + '.';
  const data::NamedFields::Each each = [&](const data::Field& field) {
    if (field.name == "size" || field.name == "type" || !isMeant(kind, field.name)) return;
    const std::string name = start + nameOf(field.name), old = field.text();
    for (const std::string& value : otherValues(field))
      if (value != old && isChanged(name + " = " + value)) set(field, value);
    for (size_t dot = name.find('.', start.size()); dot != name.npos; dot = name.find('.', dot + 1))
      for (const char* value : {"0", "-1"})
        if (isChanged(name.substr(0, dot) + ".* = " + value)) set(field, value);
  };
  data::NamedFields fields(each);
  const auto known = longReplies.find(kind.name);
  const Walk walk = known != longReplies.end() ? known->second : kind.walk;
  try {
    if (walk) walk(message, fields);
  } catch (const data::CodecError&) {  // it holds texts that have to be numbers
  }
}

// --- the line

class ChangedLine final : public servers::Socket {
 public:
  ChangedLine(servers::Clock& clock, std::shared_ptr<Socket> line) : clock_(clock), line_(std::move(line)) {}
  void close() override { line_->close(); }
  void cut() override { line_->cut(); }
  void write(std::span<const uint8_t> bytes) override {
    while (!bytes.empty()) {
      int32_t size = 0;
      std::memcpy(&size, bytes.data(), sizeof size);
      say({bytes.begin(), bytes.begin() + size});
      bytes = bytes.subspan(size);
    }
  }

 private:
  void say(const std::vector<uint8_t>& bytes) {
    const MessagePtr message = decodeMessage(bytes);
    const MessageKind& kind = messageKind(*message);
    const std::string name(kind.name.substr(2));
    if (isMeant(kind)) {
      if (isChanged(name + " left out")) return;
      if (isChanged(name + " late"))
        return void(clock_.after(0.5, [line = line_, bytes] { line->write(bytes); }));
      if (isChanged(name + " twice")) line_->write(bytes);
      if (isChanged(name + " empty")) return line_->write(servers::bytesOf(*kind.make()));
    }
    const bool isOther = isChangedWithin(name + '.');
    if (isOther) changeFields(kind, *message);
    line_->write(isOther && !changed.empty() ? servers::bytesOf(*message) : bytes);
  }

  servers::Clock& clock_;
  std::shared_ptr<Socket> line_;
};
const servers::OnConnect takeLine{[](servers::Connection& connection) {
  if (connection.service == servers::Service::game)
    connection.socket_ = std::make_shared<ChangedLine>(connection.servers.clock, connection.socket_);
}};
