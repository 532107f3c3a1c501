#pragma once

#include "items/icons/item_parts.h"

class Countdown;
struct EVENT_CHARACTER_STAT_BUFF_INFO;
struct ITEM_GOODS;

// The ability that an event lends a character. `root` is shown for as long as there is one.
void showSpecialAbility(const EVENT_CHARACTER_STAT_BUFF_INFO* event, engine::Object& root,
                        widget::Label& title, widget::Label& description, Countdown& time);
std::string describeSpecialAbility(const ITEM_GOODS& ability);  // what it does
