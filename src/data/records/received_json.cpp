#include "data/records/received_json.h"

#include <boost/json/basic_parser_impl.hpp>
#include <boost/json/value_stack.hpp>

#include "engine/log.h"

namespace data {

namespace {

namespace json = boost::json;
using boost::system::error_code;

// Is told of each part of a text, and builds the value from those that the budget has room for.
class JsonBuilder {
 public:
  static constexpr size_t max_object_size = json::object::max_size(),
                          max_array_size = json::array::max_size(), max_key_size = json::string::max_size(),
                          max_string_size = json::string::max_size();

  explicit JsonBuilder(const JsonBudget& budget) : budget_(budget) { stack_.reset(); }
  json::value release() { return stack_.release(); }
  size_t leftOut() const { return leftOut_; }

  bool on_document_begin(error_code&) { return true; }
  bool on_document_end(error_code&) { return true; }
  bool on_object_begin(error_code& error) { return begin(false, error); }
  bool on_array_begin(error_code& error) { return begin(true, error); }
  bool on_object_end(size_t, error_code&) {
    return end([&](size_t members) { stack_.push_object(members); });
  }
  bool on_array_end(size_t, error_code&) {
    return end([&](size_t entries) { stack_.push_array(entries); });
  }

  bool on_key_part(std::string_view part, size_t, error_code&) {
    text_ += part;
    return true;
  }
  bool on_string_part(std::string_view part, size_t, error_code&) {
    text_ += part;
    return true;
  }
  bool on_key(std::string_view rest, size_t, error_code& error) {
    const std::string key = std::exchange(text_, {}).append(rest);
    if (unkept_ > 0) return true;
    // Names can be made up so that each is compared with all before it.
    constexpr size_t mostCompared = 100'000'000;
    if (compared_ + open_.back().size > mostCompared) return skipsMember_ = true;
    compared_ += open_.back().size;
    stack_.push_key(key);
    return spend(key.size(), error);
  }
  bool on_string(std::string_view rest, size_t, error_code& error) {
    const std::string text = std::exchange(text_, {}).append(rest);
    return add(text.size(), error, [&] { stack_.push_string(text); });
  }

  bool on_number_part(std::string_view, error_code&) { return true; }
  bool on_int64(int64_t value, std::string_view, error_code& error) {
    return add(0, error, [&] { stack_.push_int64(value); });
  }
  bool on_uint64(uint64_t value, std::string_view, error_code& error) {
    return add(0, error, [&] { stack_.push_uint64(value); });
  }
  bool on_double(double value, std::string_view, error_code& error) {
    return add(0, error, [&] { stack_.push_double(value); });
  }
  bool on_bool(bool value, error_code& error) {
    return add(0, error, [&] { stack_.push_bool(value); });
  }
  bool on_null(error_code& error) {
    return add(0, error, [&] { stack_.push_null(); });
  }
  bool on_comment_part(std::string_view, error_code&) { return true; }
  bool on_comment(std::string_view, error_code&) { return true; }

 private:
  struct Open {
    bool isList;
    size_t size = 0;
  };

  // Whether the value that begins here is kept.
  bool keeps() {
    if (unkept_ > 0 || open_.empty()) return unkept_ == 0;
    const bool isFull = open_.back().isList && open_.back().size == budget_.entries;
    if (std::exchange(skipsMember_, false) || isFull) {
      ++leftOut_;
      return false;
    }
    ++open_.back().size;
    return true;
  }
  bool spend(size_t bytes, error_code& error) {
    spent_ += bytes + sizeof(json::value);
    if (spent_ > budget_.bytes) error = json::error::array_too_large;
    return !error;
  }
  bool add(size_t textSize, error_code& error, auto&& push) {
    if (!keeps()) return true;
    push();
    return spend(textSize, error);
  }
  bool begin(bool isList, error_code& error) {
    constexpr size_t sizeOfRecord = 256;  // a usual one that is made of an object
    if (!keeps()) {
      ++unkept_;
      return true;
    }
    open_.push_back({isList});
    return spend(isList ? 0 : sizeOfRecord, error);
  }
  bool end(auto&& push) {
    if (unkept_ > 0) {
      --unkept_;
      return true;
    }
    push(open_.back().size);
    open_.pop_back();
    return true;
  }

  const JsonBudget budget_;
  json::value_stack stack_;
  std::vector<Open> open_;
  std::string text_;
  size_t unkept_ = 0;  // lists and objects that have begun inside an entry that is left out
  size_t leftOut_ = 0, spent_ = 0, compared_ = 0;
  bool skipsMember_ = false;  // the value that comes next is left out with its name
};

}  // namespace

json::value readJson(std::string_view text, const JsonBudget& budget) {
  constexpr std::string_view mark = "\xEF\xBB\xBF";
  if (text.starts_with(mark)) text.remove_prefix(mark.size());
  json::parse_options options;
  options.max_depth = budget.levels;
  options.allow_invalid_utf8 = true;
  options.allow_trailing_commas = true;  // some texts are written by hand
  json::basic_parser<JsonBuilder> parser(options, budget);
  error_code error;
  const size_t size = parser.write_some(false, text.data(), text.size(), error);
  if (error == json::error::array_too_large || error == json::error::too_deep)
    engine::logWarning("a text of " + std::to_string(text.size()) +
                       " bytes is not read, because it holds too much: " + error.message());
  if (error || size < text.size()) return nullptr;
  if (const size_t count = parser.handler().leftOut(); count > 0)
    engine::logWarning("of a list or record that is too long, the last " + std::to_string(count) +
                       " entries are left out");
  return parser.handler().release();
}

bool isNothing(const boost::json::value& value) {
  if (const auto* flag = value.if_bool()) return !*flag;
  if (const auto* text = value.if_string()) return text->empty();
  if (const auto* list = value.if_array()) return list->empty();
  if (const auto* object = value.if_object()) return object->empty();
  return value.is_null();
}

void Entries::leaveOut(const char* why) {
  if (leftOut_++ == 0) why_ = why;
}

Entries::~Entries() {
  if (leftOut_ > 0)
    engine::logWarning(std::to_string(leftOut_) + " entries of a list could not be read: " + why_);
}

}  // namespace data
