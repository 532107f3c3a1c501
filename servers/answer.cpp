#include "servers/answer.h"

namespace servers {

namespace {

std::map<int, AnyAnswer>& answers() {
  static std::map<int, AnyAnswer> all;
  return all;
}

WebAnswer::Paths& webAnswers() {
  static WebAnswer::Paths all;
  return all;
}

}  // namespace

void Answer::add(AnyAnswer answer) {
  const int id = answer.id;
  if (!answers().emplace(id, std::move(answer)).second)
    throw std::logic_error("two answers to request " + std::to_string(id));
}

const AnyAnswer* Answer::find(int id) {
  const auto found = answers().find(id);
  return found == answers().end() ? nullptr : &found->second;
}

WebAnswer::WebAnswer(std::string path, Run run) {
  if (!webAnswers().emplace(path, std::move(run)).second) throw std::logic_error("two answers to " + path);
}

const WebAnswer::Paths& WebAnswer::all() { return webAnswers(); }

}  // namespace servers
