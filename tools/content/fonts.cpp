// "content/fonts/<path>.txt" become the fonts "<path>.font": the font files that letters are looked for in,
// one a line, with the number of the face where a file holds several.
#include "content/output.h"

namespace content {

void makeFonts(Output& output) {
  for (const fs::path& file : output.sources("fonts", ".txt")) {
    const fs::path made = file.lexically_relative(output.source / "fonts").replace_extension(".font");
    output.makeAsWritten(made.generic_string(), readText(file));
  }
}

}  // namespace content
