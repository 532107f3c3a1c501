// What nearly every screen and popup is made of; docs/the-kit.md shows it in use.
#pragma once

#include "app/input_hold.h"
#include "core/saved.h"
#include "core/time_window.h"
#include "text/text_of.h"
#include "ui/countdown.h"
#include "ui/picker.h"
#include "ui/popup_base.h"
#include "ui/popup_manager.h"
#include "ui/presentation.h"
#include "ui/questions.h"
#include "ui/rows.h"
#include "ui/tabs.h"
#include "ui/template_class.h"
#include "widgets/button.h"
#include "widgets/label.h"
