/*
 * Gives a label the text and font size of a string; size 0 keeps the label's own.
 */
#include "text/string_tables.h"
#include "widgets/label.h"

void StringTables::FillLabel(widget::Label& label, std::string_view index) const {
  const StringInfo info = GetStringInfo(index);
  if (info.fontSize != 0) label.setFontSize(info.fontSize);
  label.setText(info.text.value_or(""));
}
