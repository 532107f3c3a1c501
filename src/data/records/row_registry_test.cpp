#include "data/records/row_registry.h"

#include <gtest/gtest.h>

#include "testing/log_watch.h"

namespace data {
namespace {

// Gives every field a value of its own. Texts get `text`, which must suit those that are read as lists.
void fill(const TableRowType& type, void* row, std::string_view text) {
  int next = 1;
  type.fields(row, [&](const Field& field) {
    if (field.kind == Field::Kind::text)
      field.set(text.substr(0, field.size));
    else
      field.set(field.kind == Field::Kind::boolean ? "1" : std::to_string(next++ % 100));
  });
}

std::shared_ptr<void> sample(const TableRowType& type) {
  auto row = type.create();
  for (const char* text : {"-1", "1;2;3;4;5;6;7;8;9;10"}) try {
      fill(type, row.get(), text);
      return row;
    } catch (const std::invalid_argument&) {
    }
  fill(type, row.get(), "STORY");
  return row;
}

TEST(RowRegistry, EveryRowIsReadAsItWasWritten) {
  allowError("edition value wrong");
  EXPECT_GT(tableRowTypes().size(), 400u);
  for (const auto& [name, type] : tableRowTypes()) {
    SCOPED_TRACE(name);
    const auto bytes = type.write(sample(type).get());
    if (type.table.rowSize) EXPECT_EQ(bytes.size(), type.table.rowSize);

    const auto row = type.create();
    EXPECT_EQ(type.read(row.get(), bytes, 0), bytes.size());
    EXPECT_EQ(type.write(row.get()), bytes);
    for (size_t length : {size_t{0}, bytes.size() / 2, bytes.size() - 1})
      EXPECT_THROW(type.read(row.get(), std::span(bytes).first(length), 0), CodecError) << length;
  }
}

TEST(RowRegistry, EveryFileHasOneLayout) {
  for (const auto& [name, type] : tableRowTypes()) {
    for (const std::string_view pattern : type.table.names) {
      std::string file(pattern);
      for (const char* place : {"{0}", "{1}"})
        if (const size_t at = file.find(place); at != file.npos) file.replace(at, 3, "17");
      if (!file.empty()) EXPECT_EQ(tableRowTypeOf(file), &type) << file;
    }
  }
  EXPECT_EQ(tableRowTypeOf("Client/url_en")->name, "UrlInfo");
  EXPECT_EQ(tableRowTypeOf("Client/Prologue")->name, "STORY_MODE_SCRIPT");
  EXPECT_EQ(tableRowTypeOf("Item_Dices"), nullptr);
}

TEST(RowRegistry, EveryFieldHasANameOfItsOwn) {
  allowError("edition value wrong");
  for (const auto& [name, type] : tableRowTypes()) {
    std::set<std::string> names;
    size_t size = 0;
    type.fields(sample(type).get(), [&](const Field& field) {
      size += field.size;
      if (!field.name.empty())
        EXPECT_TRUE(names.insert(std::string(field.name)).second) << name << " " << field.name;
    });
    if (type.table.rowSize) EXPECT_EQ(size, type.table.rowSize) << name;
  }
}

}  // namespace
}  // namespace data
