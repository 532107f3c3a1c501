// A part of the match's model: through a const match it is const, too.
#pragma once

#include <experimental/propagate_const>
#include <memory>

template <class T>
using Owned = std::experimental::propagate_const<std::unique_ptr<T>>;
