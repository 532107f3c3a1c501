/*
 * Compiles an expression once and then looks for it anywhere in a text.
 */
#include "core/pattern.h"

#include <re2/re2.h>

#include "engine/log.h"

Pattern::Pattern(std::string_view expression)
    : expression_(std::make_unique<re2::RE2>(re2::StringPiece(expression.data(), expression.size()),
                                             re2::RE2::Quiet)) {
  // RE2 itself is told to be quiet, so a faulty expression is reported here.
  if (!expression_->ok())
    engine::logError("no pattern: " + std::string(expression) + ": " + expression_->error());
}

Pattern::~Pattern() = default;

bool Pattern::isFoundIn(std::string_view text) const {
  return expression_->ok() &&
         re2::RE2::PartialMatch(re2::StringPiece(text.data(), text.size()), *expression_);
}
