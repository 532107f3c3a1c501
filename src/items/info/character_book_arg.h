// What the card of the characters' book is told (popup type CHARACTER_BOOK_INFO). The request's `okAction`
// runs once it has closed.
#pragma once

#include "items/owned/character.h"

struct CharacterBookCardArg {
  std::shared_ptr<Character> character = {};
  bool IsCheckMovieUrl = true;      // offers the character's movie
  bool IsShowCurrentGrade = false;  // begins at the character's own grade, not at the highest
  bool isPartOfBook = false;        // arrows lead through all grades
};
