// What common.h is to the game, this is to the tests.
#pragma once

#include <gmock/gmock.h>

#include "common.h"
